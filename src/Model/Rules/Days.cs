namespace Model;

/// <summary>The days by which players live: they begin at five in the morning.</summary>
public static class Days
{
    const int Hour = 5;

    /// <summary>The next beginning of a day.</summary>
    public static DateTime Next(DateTime now) => now.AddHours(-Hour).Date.AddDays(1).AddHours(Hour);
}
