using System.Numerics;

namespace Game;

// Gains that are saved, but that the player still has to take: the counters leave them out until they pour in.
public sealed partial class TopInfoCtr
{
    const int Pours = 10;
    const double OnTheWay = 0.65, Arriving = 0.7;

    /// <summary>Leaves saved gains out of the counters until <see cref="Pour"/>.</summary>
    public void Keep(IEnumerable<reward_item> gains)
    {
        foreach (reward_item gain in gains)
            if (PurseOf(gain.Item_Id) is { } purse) purse.Counter.Kept += gain.Item_Count;
    }

    /// <summary>Lets so much of what was kept of an item fly out of a node into its counter.</summary>
    public void Pour(int item, BigInteger all, Node from)
    {
        if (PurseOf(item) is not { } purse || all.IsZero) return;
        Node icon = Child(purse.Icon), lights = Host.Service<Layouts>().Make("PF_Pour", Scene.uiManager!.trnCenterUI);
        lights.WorldPosition = from.WorldPosition;
        var effect = lights.Child<Effect>("Lights");
        (effect.Image, effect.Goal) = (purse.Picture, icon);
        effect.Play();

        int poured = 0;
        Host.Tweens.Run(lights, Arriving, part =>
        {
            int now = (int)(part * Pours);
            if (now == poured) return;
            purse.Counter.Kept -= all * now / Pours - all * poured / Pours;
            poured = now;
            UpdateResourceInfo();
            icon.Bounce(0.2f);
        }).Eased(Ease.Linear).After(OnTheWay).RealTime().OnDone(lights.Destroy);
    }

    (BalanceLabel Counter, string Icon, string Picture)? PurseOf(int item) => item switch
    {
        Items.Gold => (labelGoldAmount, "Gold/Icon", "fx_coin"),
        Items.Elixir => (labelElixirAmount, "Elixir/Icon", "fx_elixir"),
        Items.Dia => (labelDiaAmount, "Dia/Icon", "fx_gem"),
        _ => null,
    };
}
