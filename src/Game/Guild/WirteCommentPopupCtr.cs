namespace Game;

/// <summary>What the guild says of itself in the list of guilds.</summary>
public sealed class WirteCommentPopupCtr : GuildWritingPopup
{
    protected override int Kind => 2;

    protected override string Known => Data.Guild?.guild_comment ?? "";

    public void Open() => Open(Known);
}
