using System.Collections;
using System.Globalization;
using System.Numerics;
using Engine;
using Model;

namespace Game;

// What is seen while somebody arrives: a gate that opens in the light of the best one, or a chest that falls onto the stage.
public sealed partial class GachaPopupCtr
{
    const float Shut = 0.6f, Wide = 1.3f;

    /// <summary>Ranks from which the gate opens in violet, and in all colours.</summary>
    const int Violet = 3, Rainbow = 5;

    /// <summary>Seconds between those who come, and before the best.</summary>
    const double FirstLeap = 0.05, Rhythm = 0.075, Beat = 0.2;

    /// <summary>Semitones of those who land, from the first to the best.</summary>
    static readonly int[] Scale = [0, 2, 4, 7, 9, 12, 14, 16, 19, 21];

    /// <summary>How large the best stands in front of the others, and how far these stand apart.</summary>
    const float Front = 1.4f, Behind = 0.7f, Apart = 115;

    static readonly Wait Charging = Wait.Seconds(0.8), Arriving = Wait.Seconds(1.8), Falls = Wait.Seconds(0.3), Opens = Wait.Seconds(2.9),
        Fades = Wait.Seconds(0.2), Last = Wait.Seconds(0.5), ChestLast = Wait.Seconds(1);

    /// <summary>Shows the arrival. The rewards open before it has quite gone, and can be closed after that.</summary>
    /// <param name="finish">Opens the rewards.</param>
    IEnumerator Summon(List<int> units, bool isAncient, Action finish)
    {
        ItemGetPopUpCtr rewards = Scene.uiManager!.itemGetPopUpCtr!;
        Node scene = Child(isAncient ? "AcientSummonEffect" : "UnitSummonEffect");
        bool covers = true;
        rewards.isGachaPlaying = true;
        Requests.Cover(true);
        try
        {
            (scene.Scale, scene.Alpha, scene.Active) = (new(1, 0), 1, true);
            scene.ScaleTo(Vector2.One, isAncient ? 0.3 : 0.2).Eased(Ease.InCubic);
            yield return isAncient ? Fall(scene) : OpenGate(scene, Data.r_unit_list.Where(u => units.Contains(u.unit_id)).MaxBy(u => (u.Rare_Type, u.Grade))!);
            scene.FadeTo(0, 0.3);
            yield return Fades;
            covers = false;
            Requests.Cover(false);
            finish();
            yield return isAncient ? ChestLast : Last;
        }
        finally
        {
            if (covers) Requests.Cover(false);
            rewards.isGachaPlaying = scene.Active = false;
        }
    }

    static IEnumerator OpenGate(Node scene, r_unit best)
    {
        Sprite cell = scene.Child<Sprite>("Cell"), orb = scene.Child<Sprite>("Orb");
        string light = best.Rare_Type >= Rainbow ? "SRareEffect" : best.Rare_Type >= Violet ? "RareEffect" : "NormalEffect";
        string tint = best.Rare_Type >= Rainbow ? "_rainbow" : best.Rare_Type >= Violet ? "_purple" : "";
        foreach (Node effect in scene.Child("Effect").Children) effect.Active = effect.Name == "Off";
        Look(cell, "gacha_cell1", Shut);
        Look(orb, "2_C", 1);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_UNIT_GACHA);
        cell.Node.ScaleTo(new(Shut * 0.8f), 0.6).After(0.2).Eased(Ease.InQuad);
        Action arrive = Prepare(scene.Child("Arrivals"), cell.Node);
        yield return Charging;

        foreach (Node effect in scene.Child("Effect").Children) effect.Active = effect.Name == light;
        Look(cell, "gacha_cell3" + tint, Shut);
        Look(orb, "2_C" + tint, 1);
        cell.Node.ScaleTo(new(Wide), 0.3).Eased(Ease.OutBack);
        arrive();
        yield return Arriving;
    }

    /// <summary>Gets those ready who will leap out of the gate, one after the other; the best stands in front.</summary>
    static Action Prepare(Node place, Node gate)
    {
        List<(r_unit Unit, bool IsSecret)> came = [.. Data.gacha_unit_result_list.TakeLast(place.Children.Count)
            .Select(one => (one.isNew, Unit: Data.r_unit_list.Find(u => u.unit_id == one.unit_id)!)).Select(one => (one.Unit, one.isNew && one.Unit.Rare_Type >= Rainbow))];
        int others = came.Count - 1;
        foreach ((int i, Node node) in place.Children.Index())
        {
            node.Active = false;
            if (i <= others) node.Get<ArrivalCtr>().Init(came[i].Unit, i == others ? Front : Behind);
        }
        return () =>
        {
            Vector2 from = place.FromWorld(gate.WorldPosition);
            for (int i = 0; i <= others; i++)
            {
                (ArrivalCtr arrival, bool isSecret) = (place.Children[i].Get<ArrivalCtr>(), came[i].IsSecret);
                Vector2 to = i == others ? Vector2.Zero : new((i - (others - 1) / 2f) * Apart, i % 2 == 0 ? 20 : 70);
                Moves.After(place, FirstLeap + i * Rhythm + (i == others ? Beat : 0), () => arrival.Go(from, to, isSecret, Pitch(i)));
            }
        };
    }

    static void Look(Sprite sprite, string image, float scale)
    {
        Host.Tweens.Kill(sprite.Node);
        sprite.Image = image;
        sprite.MakePixelPerfect();
        sprite.Node.Scale = new(scale);
    }

    /// <summary>A chest falls onto the stage, and what was in it leaps out.</summary>
    static IEnumerator Fall(Node scene)
    {
        Node chest = scene.Child("Box");
        var pieces = scene.Child("Pieces").Children;
        List<gacha_unit_result> came = [.. Data.gacha_unit_result_list.TakeLast(pieces.Count)];
        foreach (Node hidden in pieces) hidden.Active = false;
        chest.Active = false;
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_EQUIP_GACHA);
        yield return Falls;
        (chest.Position, chest.Active) = (new(0, 500), true);
        chest.MoveYTo(0, 0.5).Eased(Ease.OutBounce);
        for (int i = 0; i < came.Count; i++)
        {
            Node piece = pieces[i];
            piece.Get<Sprite>().Image = came[i].unit_id.ToString(CultureInfo.InvariantCulture);
            float pitch = Pitch(i), side = i % 2 == 0 ? -1 : 1;
            Vector2 to = new(side * (200 + i / 2 * 52), i / 2 % 2 * 80 + 10);
            Moves.After(piece, 0.8 + i * 0.12, () => LeapOut(piece, to, pitch));
        }
        yield return Opens;
    }

    // One step of a scale higher for everyone.
    static float Pitch(int i) => MathF.Pow(2, Scale[i % Scale.Length] / 12f);

    static void LeapOut(Node piece, Vector2 to, float pitch)
    {
        piece.Active = true;
        Host.Tweens.Run(piece, 0.5, part =>
        {
            piece.Position = new(to.X * part, to.Y * part + 4 * part * (1 - part) * 320);
            piece.Scale = new(0.4f + 0.6f * part);
        }).Eased(Ease.Linear).OnDone(() =>
        {
            piece.Bounce();
            Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_SUCCESS, pitch);
        });
    }
}
