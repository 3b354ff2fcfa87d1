using Engine;

namespace Game;

/// <summary>The main scene's panel in the upper left.</summary>
public sealed partial class TopLeftInfoCtr : Component
{
    public HotTimeInfo hotTimeInfo { get; } = new();
}

/// <summary>The hours in which more gold and elixir is earned.</summary>
public sealed class HotTimeInfo
{
    public bool IsHotTime { get; set; }

    /// <summary>What gold is multiplied with; 0 without a hot time.</summary>
    public float Increase_Value1 { get; set; }

    /// <summary>What elixir is multiplied with; 0 without a hot time.</summary>
    public float Increase_Value2 { get; set; }
}
