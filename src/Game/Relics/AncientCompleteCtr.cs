/*
 * Plays the feast in steps: the tools fly into a ring, then the sun bursts out and rays and words
 * fade in. Show makes the layout, Begin fills it and starts the coroutine Play, and Play sends off
 * each tool through Arrive. Play doesn't hear when the tools land; it waits for a time reckoned
 * from the same constants. Close serves both the tap and the back button, and refuses until Play
 * has reached its end.
 */
using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>The feast for a complete set of the old theatre's tools. It takes the whole screen until a tap ends it.</summary>
public sealed class AncientCompleteCtr : Component
{
    const float Far = 1100, Near = 420;
    const double Flight = 0.4, Rhythm = 0.16;

    /// <summary>
    /// Gathered must outlast the last flight. With 6 pieces, say, the last tool starts after 0.8
    /// seconds and lands at 1.2, and the wait ends at 1.36, one beat later.
    /// </summary>
    static readonly Wait Dark = Wait.RealSeconds(0.35), Gathered = Wait.RealSeconds(AncientRule.Pieces * Rhythm + Flight), Admired = Wait.RealSeconds(0.6);

    public static AncientCompleteCtr Show(r_ancient_equip_set set)
    {
        var feast = Host.Service<Layouts>().Make("AncientComplete", Scene.popup_top).Get<AncientCompleteCtr>();
        feast.Begin(set);
        return feast;
    }

    void Begin(r_ancient_equip_set set)
    {
        Child<Sprite>("Sun/Emblem").Image = $"{set.ancient_equip_set_id}";
        Child<Label>("Words/Name").Text = Message.GetMessage(set.tk);
        // Effects and lines are paired by position, and Zip stops at the shorter of the two.
        foreach ((AncientEffect effect, Node line) in AncientRule.EffectsOf(set).Zip(Child("Words/Gifts").Children))
            line.Get<Label>().Text = $"{Message.GetMessage(effect.Shown.option_text_tk)} {AncientEquipDetailCtr.Written(effect, AncientBonus.LevelsOf(set))}";
        foreach ((r_ancient_equip piece, Node tool) in AncientEquipCtr.PiecesOf(set).Zip(Child("Tools").Children))
            tool.Child<Sprite>("Icon").Image = $"{piece.ancient_equip_id}";
        // Spreads the rays evenly over the circle: 12 of them would stand 30 degrees apart.
        foreach ((int i, Node ray) in Child("Rays").Children.Index()) ray.Rotation = 360f * i / Child("Rays").Children.Count;
        Node.Alpha = 0.78f; // as dark as the veil behind the rewards, in whose place it comes
        Node.FadeTo(1, 0.3).RealTime();
        Scene.PushBack(Close);
        Run(Play());
    }

    IEnumerator Play()
    {
        Node sun = Child("Sun"), rays = Child("Rays"), words = Child("Words");
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_TREASURE_GACHA);
        yield return Dark;
        foreach ((int i, Node tool) in Child("Tools").Children.Index()) Arrive(tool, i);
        yield return Gathered;

        sun.ScaleTo(Vector2.One, 0.4).Eased(Ease.OutBack).RealTime();
        Child<Effect>("Burst").Play();
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ARENA_WIN);
        foreach (Node tool in Child("Tools").Children) tool.Bounce(0.3f, 0.4);
        rays.FadeTo(1, 0.3).RealTime();
        // One turn in 40 seconds, without end. Linear easing keeps the speed even where one turn
        // passes into the next.
        Host.Tweens.Run(rays, 40, part => rays.Rotation = 360 * part).Eased(Ease.Linear).RealTime().Loops(-1, Loop.Restart);
        words.FadeTo(1, 0.3).RealTime();
        yield return Admired;
        // This opens the way out: Close takes a null Clicked as the sign that the feast is still
        // playing.
        Child("Night").Clicked = Close;
    }

    /// <summary>A tool flies to its place in the ring, each a step higher than the one before.</summary>
    void Arrive(Node tool, int i)
    {
        // The first tool gets 90 degrees and each further one a Pieces-th of a turn less. With 6
        // pieces, say, that is 90, 30, -30 and so on.
        float angle = MathF.PI / 2 - i * MathF.Tau / AncientRule.Pieces;
        Vector2 way = new(MathF.Cos(angle), MathF.Sin(angle));
        // The start lies on the same ray as the place in the ring, so the tool flies straight
        // inwards from 1100 to 420.
        tool.Position = Far * way;
        Moves.After(tool, i * Rhythm, () =>
        {
            tool.Alpha = 1;
            tool.MoveTo(Near * way, Flight).Eased(Ease.OutCubic).RealTime().OnDone(() =>
            {
                tool.Bounce();
                Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_SUCCESS, SoundManager.Pitch(i));
            });
        }).RealTime();
    }

    void Close(Node? clicked)
    {
        // While the feast plays, the first test ends the call before Remove runs, and the back
        // button keeps its handler. Later Remove succeeds just once, so a second tap during the
        // fade can't destroy the node again.
        if (Child("Night").Clicked == null || !Scene.BackButtonList.Remove(Close)) return;
        Sound.Click();
        Node.FadeTo(0, 0.2).RealTime().OnDone(Node.Destroy);
    }
}
