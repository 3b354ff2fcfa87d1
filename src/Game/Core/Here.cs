global using Engine;
global using Model;
global using static Game.Here;
global using static Model.State;

namespace Game;

/// <summary>Short names for what every screen uses. They belong to the game of the calling thread.</summary>
public static class Here
{
    /// <summary>The player's records and the tables of the world.</summary>
    public static DataManager Data => DataManager.Ins;

    /// <summary>Everything that can be asked of the server.</summary>
    public static DataUpdateManager Requests => DataUpdateManager.Ins;

    /// <summary>The running scene's events.</summary>
    public static EventManager Events => EventManager.Ins;

    /// <summary>The running scene's back key, click cover and way to other scenes.</summary>
    public static SceneManager Scene => SceneManager.Ins;

    /// <summary>Music, effects and voices.</summary>
    public static SoundManager Sound => SoundManager.Ins;
}
