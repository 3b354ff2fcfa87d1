using Model;

namespace Server;

static class ProfileActions
{
    /// <summary>How long the player was away, asked when the game comes back to the front.</summary>
    public static Reply GetOfflineTime(Session s, Row keys) => Reply.Ok().With("OFFLINE_TIME", Away(s));

    /// <summary>Seconds since the player was last seen: at a login, an upload or this very question. Now he is seen again.</summary>
    public static int Away(Session s)
    {
        var player = s.Get("s_player");
        double away = (s.Now - player.Date("seen")).TotalSeconds;
        s.Save(player, ("seen", s.Now));
        return (int)Math.Clamp(away, 0, int.MaxValue);
    }
}
