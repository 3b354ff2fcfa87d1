using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>What is seen while somebody arrives.</summary>
interface IArrival
{
    /// <summary>Seconds in which its scene opens.</summary>
    double Opening { get; }

    /// <summary>Seconds for which it can still be seen after the rewards have opened.</summary>
    double Last { get; }

    /// <summary>Shows those who came.</summary>
    IEnumerator Play();
}

// From a summon to its rewards.
public sealed partial class GachaPopupCtr
{
    /// <summary>Shows who arrives. The rewards open over the scene while it fades, or the page would flash between them; they can be closed after that.</summary>
    /// <param name="finish">Opens the rewards.</param>
    IEnumerator Summon(bool isAncient, Action finish)
    {
        ItemGetPopUpCtr rewards = Scene.uiManager!.itemGetPopUpCtr!;
        Node scene = Child(isAncient ? "AcientSummonEffect" : "UnitSummonEffect");
        IArrival arrival = scene.TryGet<IArrival>()!;
        bool covers = true;
        rewards.isGachaPlaying = true;
        Requests.Cover(true);
        try
        {
            (scene.Scale, scene.Alpha, scene.Active) = (new(1, 0), 1, true);
            Host.Tweens.RunFrom(scene, arrival.Opening, () =>
            {
                float from = Entrance.IsWayFree ? 1 : 0; // the bright page would flash up between an interlude and the scene
                return part => scene.Scale = new(1, from + (1 - from) * part);
            }).Eased(Ease.InCubic);
            yield return arrival.Play();
            scene.FadeTo(0, 0.3);
            covers = false;
            Requests.Cover(false);
            finish();
            yield return Wait.Seconds(arrival.Last);
        }
        finally
        {
            if (covers) Requests.Cover(false);
            rewards.isGachaPlaying = scene.Active = false;
        }
    }
}
