namespace Game;

/// <summary>One of the panels and popups of the guild's screen. The back key closes those that show themselves with <see cref="ScreenPopup.Show"/>.</summary>
public abstract class GuildPanel : ScreenPopup
{
    /// <summary>The screen, through which the panels lead to each other.</summary>
    protected static GuildCtr Guild => Scene.uiManager!.Panel<GuildCtr>()!;
}
