using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>The last seconds before an arena fight, counted while both sides look at each other.</summary>
public sealed class ArenaCountdownCtr : Component
{
    const int From = 3;

    static readonly Wait Second = Wait.Seconds(1);

    protected override void OnShown() => Run(Count());

    IEnumerator Count()
    {
        Node plate = Child("Plate");
        plate.Alpha = 0;
        // The curtain still opens.
        yield return Second;
        for (int left = From; left > 0; left--)
        {
            plate.Child<Label>("Label").Text = $"{left}";
            plate.Scale = new Vector2(1.7f);
            plate.ScaleTo(Vector2.One, 0.3).Eased(Ease.OutBack);
            plate.Alpha = 0.2f;
            plate.FadeTo(1, 0.15);
            Child<Effect>("Ring").Play();
            Sound.PlaySFX(SoundManager.SFX_STATE.SFX_CLICK_BTN, 1 + 0.15f * (From - left));
            yield return Second;
        }
    }
}
