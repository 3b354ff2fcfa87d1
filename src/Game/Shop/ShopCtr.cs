using System.Numerics;
using Engine;
using Model;

namespace Game;

/// <summary>The shop.</summary>
public sealed partial class ShopCtr : Component
{
    /// <summary>Gold that the quests earn each second.</summary>
    public BigInteger getGold { get; private set; }

    public void EventRegister() => Events.AddListener(EVENT_TYPE.GET_GOLD_UPDATE, (_, _, values) => getGold = (BigInteger)values[0]!);
}
