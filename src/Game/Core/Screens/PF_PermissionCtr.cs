namespace Game;

/// <summary>What the device lets the game do, where it asks its user.</summary>
public interface IPermissionService
{
    bool IsGranted(string permission);

    /// <param name="answered">Runs on the game's thread once the user has decided.</param>
    void Ask(string permission, Action answered);
}

/// <summary>Makes sure that the game may read the device's storage. Where nobody has to be asked, it lets everybody pass.</summary>
public sealed class PF_PermissionCtr : Component
{
    const string Storage = "android.permission.READ_EXTERNAL_STORAGE";

    public IPermissionService? Service { get; set; }

    bool IsGranted => Service?.IsGranted(Storage) ?? true;

    /// <param name="action">Runs with the permission. Without it, the game ends.</param>
    public void init(Action action)
    {
        Node.Active = true;
        if (IsGranted) Pass(action);
        else Service!.Ask(Storage, () =>
        {
            if (IsGranted) Pass(action);
            else Requests.GameQuit();
        });
    }

    void Pass(Action action)
    {
        Node.Active = false;
        action();
    }
}
