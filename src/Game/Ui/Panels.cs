namespace Game;

/// <summary>A panel that must hear or do something before it is first shown.</summary>
public interface IPanel
{
    /// <summary>
    /// Once, at the main scene's first step. A hidden panel leaves its nodes alone here, so that they needn't be made yet:
    /// it finds them when it is created, which is when it is first shown.
    /// </summary>
    void Init();
}

/// <summary>A screen that a button of the frame opens. The button is locked as long as the scene has no such screen.</summary>
public interface IScreen
{
    void Open();
}

/// <summary>What a button of the bottom bar opens. One of the seven is open at a time.</summary>
public interface ITab : IScreen
{
    /// <summary>Opens at one of its pages.</summary>
    void Open(int page) => Open();

    void Close();

    /// <summary>The panel's upper edge when it opens, on a screen 1920 high. Fight and chat button stand above it.</summary>
    float Top => UIManager.PanelTop;

    /// <summary>Time has passed while it is open.</summary>
    void Refresh() { }
}

/// <summary>A tab whose panel can be raised. The chat button stands on its handle.</summary>
public interface IRisingTab : ITab
{
    float ITab.Top => UIManager.RisingPanelTop;

    void SetChatBtnAnchorTarget(Sprite chatBtn);
}

/// <summary>Shows what the player has, can pay or has reached. All of that changes also without this screen.</summary>
public interface IRenewed
{
    /// <summary>Some of it has changed while this is shown. It is filled from the records, which may happen every few seconds.</summary>
    void Renew();
}

/// <summary>Shows what only the server knows: other players, letters, a new day's offers.</summary>
public interface IReloaded
{
    /// <summary>A new day has begun, or the player is back, while this is shown.</summary>
    void Reload();
}

/// <summary>A screen whose button shows when something waits there.</summary>
public interface INews
{
    /// <summary>Worked out from the records: the screen may never have been shown.</summary>
    bool NewMarkCheck();
}
