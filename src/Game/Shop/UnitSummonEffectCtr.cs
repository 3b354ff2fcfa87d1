using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>Companions arrive: a gate opens in the light of the best one, and they leap out one after the other, the best last.</summary>
public sealed class UnitSummonEffectCtr : Component, IArrival
{
    const float Shut = 0.6f, Wide = 1.3f;

    /// <summary>Ranks from which the gate opens in violet, and in all colours.</summary>
    const int Violet = 3, Rainbow = 5;

    /// <summary>Seconds between those who come, and before the best.</summary>
    const double FirstLeap = 0.05, Rhythm = 0.075, Beat = 0.2;

    /// <summary>How far the others stand from the best, and from each other.</summary>
    const float Aside = 185, Apart = 66;

    static readonly Wait Charging = Wait.Seconds(0.8), Arriving = Wait.Seconds(1.8);

    public double Opening => 0.2;

    public double Last => 0.5;

    public IEnumerator Play()
    {
        List<ArrivalCtr> came = Prepare();
        r_unit best = came[^1].Unit;
        Sprite cell = Child<Sprite>("Cell"), orb = Child<Sprite>("Orb");
        Light("Off");
        Look(cell, "gacha_cell1", Shut);
        Look(orb, "2_C", 1);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_UNIT_GACHA);
        cell.Node.ScaleTo(new(Shut * 0.8f), 0.6).After(0.2).Eased(Ease.InQuad);
        yield return Charging;

        string tint = best.Rare_Type >= Rainbow ? "_rainbow" : best.Rare_Type >= Violet ? "_purple" : "";
        Light(best.Rare_Type >= Rainbow ? "SRareEffect" : best.Rare_Type >= Violet ? "RareEffect" : "NormalEffect");
        Look(cell, "gacha_cell3" + tint, Shut);
        Look(orb, "2_C" + tint, 1);
        cell.Node.ScaleTo(new(Wide), 0.3).Eased(Ease.OutBack);
        Leap(came, Child("Arrivals").FromWorld(cell.Node.WorldPosition));
        yield return Arriving;
    }

    /// <summary>Gets those ready who will leap out; of many only the best.</summary>
    List<ArrivalCtr> Prepare()
    {
        var places = Child("Arrivals").Children;
        foreach (Node place in places) place.Active = false;
        List<gacha_unit_result> came = [.. Data.gacha_unit_result_list.TakeLast(places.Count)];
        List<ArrivalCtr> arrivals = [.. places.Take(came.Count).Select(place => place.Get<ArrivalCtr>())];
        for (int i = 0; i < came.Count; i++) arrivals[i].Init(came[i], isBest: i == came.Count - 1);
        return arrivals;
    }

    void Light(string name)
    {
        foreach (Node effect in Child("Effect").Children) effect.Active = effect.Name == name;
    }

    static void Look(Sprite sprite, string image, float scale)
    {
        Host.Tweens.Kill(sprite.Node);
        sprite.Image = image;
        sprite.MakePixelPerfect();
        sprite.Node.Scale = new(scale);
    }

    // Those who come first stand outside, left and right in turn.
    void Leap(List<ArrivalCtr> came, Vector2 from)
    {
        int others = came.Count - 1;
        for (int i = 0; i <= others; i++)
        {
            ArrivalCtr arrival = came[i];
            int place = (others - 1 - i) / 2;
            Vector2 to = i == others ? Vector2.Zero : new((i % 2 == 0 ? -1 : 1) * (Aside + place * Apart), place % 2 == 0 ? 20 : 70);
            float pitch = SoundManager.Pitch(i);
            Moves.After(this, FirstLeap + i * Rhythm + (i == others ? Beat : 0), () => arrival.Go(from, to, pitch));
        }
    }
}
