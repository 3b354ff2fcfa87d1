namespace Game;

// What the player earns must reach a disk. While it doesn't he is told, everything stays in memory, and the game goes on trying.
public sealed partial class DataManager
{
    bool isRefused;

    /// <summary>The game's own server can't open its files. Set by the program.</summary>
    public bool IsProfileClosed { get; set; }

    /// <summary>Progress can't be saved at present.</summary>
    public bool IsUnsaved => isRefused || IsProfileClosed || Host.Preferences.IsUnsaved;

    /// <summary>Tells whether a request failed because the server can't save, and from then on tries with the whole progress until it can.</summary>
    public bool IsRefusal(Engine.WebRequest web)
    {
        if (web.Status != Packet.CannotSave) return false;
        isRefused = true;
        if (coTimer is { IsRunning: true } && upload is not { IsRunning: true }) RefreshPlayerData();
        return true;
    }
}
