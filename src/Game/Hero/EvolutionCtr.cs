/*
 * Plays the full-screen scene of one evolution step. Show makes the layout, and Begin fills it
 * with the old rank and starts the coroutine Play, which shrinks the card, turns it to the new
 * rank and waits. Tweens and waits run in real time. The coroutine's end, a tap and the back
 * button all lead to Close.
 */
using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>The moment in which the hero evolves. It takes the whole screen, ends by itself, and a tap ends it sooner.</summary>
public sealed class EvolutionCtr : Component
{
    const double Gathering = 0.5, Turning = 0.13, Staying = 2.6;

    static readonly Wait Gathered = Wait.RealSeconds(Gathering), Turned = Wait.RealSeconds(Turning), Seen = Wait.RealSeconds(Staying);

    Node card = null!;
    FigureView hero = null!;

    /// <summary>Shows the step to an evolution.</summary>
    /// <param name="attack">The hero's attack before it. Afterwards he has the new one.</param>
    public static void Show(int evolution, BigInteger attack) =>
        Host.Service<Layouts>().Make("Evolution", Scene.popup_top).Get<EvolutionCtr>().Begin(evolution, attack);

    void Begin(int evolution, BigInteger attack)
    {
        card = Child("Card");
        // The number passed in is the step just reached, so the card starts one rank lower: for
        // evolution 1 it opens as n and turns to nr.
        card.Child<Sprite>("Rank").Image = "prop_characterRank_" + HeroRank.Of(evolution - 1);
        hero = card.Child<FigureView>("Hero");
        hero.Show(CostumeLook.Own(), "default", 0.53f);
        hero.Play("Idle_Basic", loop: true);
        Child<Sprite>("Words/Before").Image = "rare_" + HeroRank.Of(evolution - 1);
        Child<Sprite>("Words/After").Image = "rare_" + HeroRank.Of(evolution);
        IReadOnlyList<Node> rays = Child("Rays").Children;
        for (int i = 0; i < rays.Count; i++) rays[i].Rotation = 360f * i / rays.Count;

        Node.Alpha = 0.1f;
        Node.FadeTo(1, 0.15).RealTime();
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_USE_SKILL); // the fight's sounds are silent once a screen is open
        Scene.PushBack(Close);
        Run(Play(evolution, attack));
    }

    IEnumerator Play(int evolution, BigInteger attack)
    {
        card.ScaleTo(card.Scale * 0.92f, Gathering).Eased(Ease.InQuad).RealTime();
        yield return Gathered;

        Vector2 full = new(1.62f);
        // The width shrinks to zero before the picture is swapped, so the change of rank happens
        // while the card is edge-on.
        card.ScaleTo(new(0, full.Y), Turning).Eased(Ease.InQuad).RealTime();
        yield return Turned;
        card.Child<Sprite>("Rank").Image = "prop_characterRank_" + HeroRank.Of(evolution);
        card.ScaleTo(full, 2 * Turning).Eased(Ease.OutBack).RealTime();
        hero.Play("Level_Up", mix: 0.1f);
        hero.Queue("Idle_Basic", loop: true, mix: 0.2f);
        Child<Effect>("Burst").Play();
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_GET_REWARD);

        Node rays = Child("Rays"), words = Child("Words");
        rays.FadeTo(1, 0.3).RealTime();
        Host.Tweens.Run(rays, 30, part => rays.Rotation = 360 * part).Eased(Ease.Linear).RealTime();
        // The old attack came in as an argument, while the new one is read from the player's unit
        // only now, 0.63 seconds after the start.
        Child<Label>("Words/Attack").Text =
            $"{Message.GetMessage("UI_STAT_ATTACK")} {Num.MarkNum(attack)} → {Num.MarkNum(BattleSceneManager.Ins.unitCtr_Player.GetBattleUnit()!.Attack)}";
        words.FadeTo(1, 0.2).RealTime();
        words.Child("After").Bounce(0.8f, 0.4);
        // A tap can close the scene only from here on; the back button already could from Begin.
        Child("Night").Clicked = Close;
        yield return Seen;
        Close(null);
    }

    void Close(Node? clicked)
    {
        // The entry in the back list doubles as the guard: only the first call removes it, so the
        // coroutine's own call after a tap does nothing.
        if (!Scene.BackButtonList.Remove(Close)) return;
        if (clicked != null) Sound.Click();
        Node.FadeTo(0, 0.15).RealTime().OnDone(Node.Destroy);
    }
}
