namespace Game;

// What the whole stage does when a boss enters.
public sealed partial class BattleSceneManager
{
    const float Dusk = 0.55f, Shock = 14, Swings = 5;
    const double Trembling = 0.35, Clearing = 0.5;

    /// <summary>Walks shorter than this leave no time for a darkening sky: it would only flicker.</summary>
    const float LeastDusk = 0.5f;

    /// <summary>The land darkens for so many seconds.</summary>
    public void Darken(float seconds)
    {
        if (seconds < LeastDusk) return;
        Node dusk = Child("Dusk");
        Host.Tweens.Kill(dusk);
        (dusk.Active, dusk.Alpha) = (true, 0);
        dusk.FadeTo(Dusk, seconds).RealTime().OnDone(Clear);
    }

    /// <summary>The sky clears: the boss is there, or won't come.</summary>
    void Clear()
    {
        Node dusk = Child("Dusk");
        Host.Tweens.Kill(dusk);
        dusk.FadeTo(0, Clearing).RealTime().OnDone(() => dusk.Active = false);
    }

    /// <summary>Something heavy has landed.</summary>
    public void Tremble()
    {
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_BOSS_LANDS);
        Host.Tweens.Run(this, Trembling, part => Picture.Nudge = new(0, Shock * (1 - part) * MathF.Sin(part * Swings * MathF.Tau))).Eased(Ease.Linear).RealTime();
    }
}
