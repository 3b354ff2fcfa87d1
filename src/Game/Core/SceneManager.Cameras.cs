namespace Game;

// What of the scene is drawn.
public sealed partial class SceneManager
{
    static readonly string[] GameCameras = ["Camera", "EffectCamera", "PopupCamera"];

    /// <summary>Draws the power-saving screen alone, or the game again.</summary>
    public void ShowOnly(bool saving)
    {
        foreach (string name in GameCameras) Switch(name, !saving);
        Switch("SavingCamera", saving);
    }

    void Switch(string name, bool on)
    {
        if (Node.Parent?.Find<Camera>(name) is Camera camera) camera.Enabled = on;
    }
}
