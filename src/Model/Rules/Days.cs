namespace Model;

/// <summary>The days by which players live: they begin at five in the morning.</summary>
public static class Days
{
    const int Hour = 5;

    /// <summary>The next beginning of a day.</summary>
    public static DateTime Next(DateTime now) => now.AddHours(-Hour).Date.AddDays(1).AddHours(Hour);

    /// <summary>The next beginning of a week.</summary>
    public static DateTime NextMonday(DateTime now)
    {
        var day = Next(now);
        while (day.DayOfWeek != DayOfWeek.Monday) day = day.AddDays(1);
        return day;
    }
}
