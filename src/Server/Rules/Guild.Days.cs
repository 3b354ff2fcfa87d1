using Model;

namespace Server;

// How time passes in a guild: whenever somebody looks at it, all that has happened since the last look is worked out.
sealed partial class Guild
{
    /// <summary>Of a longer absence only the last days are lived through.</summary>
    const int LongestSleep = 30;

    static readonly TimeSpan Step = TimeSpan.FromMinutes(10);

    /// <summary>Brings the guild to the present.</summary>
    Guild Live()
    {
        DateTime last = row.Date("lived"), now = new(s.Now.Ticks - s.Now.Ticks % Step.Ticks);
        if (last == now) return this;
        Save(("lived", now));
        CompleteTreasures();
        Earn(0); // an update may have taken levels away, or made them longer
        if (last < now.AddDays(-LongestSleep)) last = now.AddDays(-LongestSleep);
        bool newDay = Days.Next(last) != Days.Next(now);
        // What lies ahead was lived through while the clock was wrong.
        if (last > now) last = now;

        var neighbours = Members.FindAll(m => NeighbourGuilds.IsNeighbour(s, m.Int("player_uid")));
        for (var day = Days.Next(last).AddDays(-1); day <= now; day = day.AddDays(1))
        {
            if (day > last && day.DayOfWeek == s.World.GuildSystem.Group_mission_reset_day) Save(("mission_clear_count", 0));
            LiveThrough(day, neighbours, last, now);
        }
        if (newDay) foreach (var member in Members) Wake(member, now);
        ShortenLog();
        return this;
    }

    /// <summary>A new day: the member may attend, gather and help again, and has new missions.</summary>
    void Wake(SavedRow member, DateTime now)
    {
        int player = member.Int("player_uid");
        bool isNeighbour = NeighbourGuilds.IsNeighbour(s, player), hasCome = isNeighbour && LastVisit(player, now) >= Days.Next(now).AddDays(-1);
        Store(s, member, ("attendance_normal", hasCome), ("attendance_special", 0), ("expedition_count", 0), ("expedition_support_count", 0));
        if (!isNeighbour) GiveMissions(player);
    }
}
