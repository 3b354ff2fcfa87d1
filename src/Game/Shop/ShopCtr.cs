using Engine;

namespace Game;

/// <summary>The shop.</summary>
public sealed partial class ShopCtr : Component;
