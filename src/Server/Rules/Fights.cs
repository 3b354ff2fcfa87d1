namespace Server;

/// <summary>Fights that a ticket has opened. The first result closes one, and only that result is paid.</summary>
static class Fights
{
    /// <summary>So many can wait for their result; of more, the oldest are forgotten.</summary>
    const int Most = 20;

    /// <summary>Opens a fight and gives its number.</summary>
    /// <param name="kind">The table of the place, and which of its rows.</param>
    public static int Open(Session s, string kind, int place)
    {
        var open = s.Rows("s_fight");
        foreach (var old in open.Take(open.Count - Most + 1)) Close(s, old);
        int number = s.Data.Next("battle_uid");
        s.Save(s.New("s_fight", number), ("kind", kind), ("place", place));
        return number;
    }

    /// <summary>Closes the fight with this number, or the oldest one at the place. False when none is open.</summary>
    public static bool Close(Session s, string kind, int place, int? number = null)
    {
        var fight = s.Rows("s_fight").Find(f => f.Text("kind") == kind && f.Int("place") == place && (number ?? f.Int("battle_uid")) == f.Int("battle_uid"));
        if (fight != null) Close(s, fight);
        return fight != null;
    }

    static void Close(Session s, SavedRow fight) => s.Data.Delete("s_fight", ("player_uid", s.Uid), ("battle_uid", fight["battle_uid"]));
}
