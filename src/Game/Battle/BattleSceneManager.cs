namespace Game;

/// <summary>The fight that never ends.</summary>
public sealed partial class BattleSceneManager : Manager<BattleSceneManager>
{
    protected override bool Lasts => false;

    /// <summary>Which fight runs instead of the stage's.</summary>
    public bool isArena, isDungeon, isExpedition;

    /// <summary>A companion speaks, and which one.</summary>
    public bool isSpeaking;
    public int speaker;
}
