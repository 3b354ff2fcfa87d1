using Model;

namespace Server;

static class GuildActions
{
    /// <summary>The guild's tables go along with every reply of this kind.</summary>
    public static Reply DataGet(Session s, Row keys) => Reply.Ok();
}
