using Engine;

namespace Game;

/// <summary>Where the guild meets.</summary>
public sealed class GuildMainLobbyCtr : GuildPanel
{
    public void Open()
    {
        Node.Active = true;
        UpdateGuildInfo();
    }

    /// <summary>Shows the guild as it is now.</summary>
    public void UpdateGuildInfo()
    {
        if (!Node.IsShown || Data.Guild is not { } guild) return;
        Child<Label>("Info/GuildName/NameLabel").Text = guild.guild_name;
    }
}
