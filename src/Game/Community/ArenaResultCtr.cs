/*
 * Shows the gains of a finished arena fight, in one variant for a win and one for a defeat. Open
 * fills the rewards, calls ShowRank, posts GET_DIA and then runs the variant's PlayEffect. Only
 * the win variant shows a rank, and ShowLate can fill it in when the answer comes after opening.
 * Closing posts ARENA_BATTLE_END, on which the arena opens again.
 */
using System.Collections;
using System.Numerics;

namespace Game;

/// <summary>How an arena fight has ended, and what it has brought. Closing it leads back to the arena.</summary>
public abstract class ArenaResultCtr : ScreenPopup
{
    protected override void OnCreated() => OnClick("Result/OkButton", Close);

    /// <param name="values">The three gains and the player's new rank, 0 as long as the server hasn't answered.</param>
    public void Open(object?[] values)
    {
        Show();
        r_arena_reward rule = Data.r_arena_reward_list[0];
        // The order must match the first three values, since both are read with the same index;
        // the item's id is also its picture's name.
        int[] items = [rule.Battle_Reward1, rule.Battle_Reward2, rule.Battle_Reward3];
        for (int i = 0; i < items.Length; i++)
        {
            Child<Sprite>($"Result/Reward/Reward{i + 1}/Icon").Image = $"{items[i]}";
            Child<Label>($"Result/Reward/Reward{i + 1}/Label").Text = $"{values[i]}";
        }
        ShowRank((int)values[3]!);
        Events.PostNotification(EVENT_TYPE.GET_DIA, this);
        Run(PlayEffect());
    }

    /// <summary>Shows the player's new rank, or that it isn't known yet.</summary>
    protected virtual void ShowRank(int ranking) { }

    protected abstract IEnumerator PlayEffect();

    /// <summary>
    /// The popup closes before the event goes out, because ArenaCtr opens the arena as soon as it
    /// hears it.
    /// </summary>
    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        Events.PostNotification(EVENT_TYPE.ARENA_BATTLE_END, this);
    }
}

public sealed class ArenaWinResultCtr : ArenaResultCtr
{
    static readonly Wait wts = Wait.Seconds(0.5), Entering = Wait.Seconds(0.2);

    /// <summary>The server has answered after all.</summary>
    public void ShowLate(int ranking)
    {
        // Once the popup is closed a late rank is dropped here.
        if (Node.IsShown) ShowRank(ranking);
    }

    protected override void ShowRank(int ranking)
    {
        // Own is the place loaded last, so it has to be read before the Reload below asks for a
        // new one. Without it the new rank stands in, and no rise is shown.
        int before = ArenaPieces.Own?.Ranking ?? ranking;
        Child<Label>("Result/Before").Text = $"{before}";
        // From 20 to 15 reads "15(+5)" apart from the colour marks; an equal or worse rank stands
        // alone, and 0 or less shows the waiting text.
        Child<Label>("Result/After").Text = ranking <= 0 ? Message.GetMessage("ARENA_RANK_LATER")
            : $"[ffffff]{ranking}" + (before > ranking ? $"([8cfe39]+{before - ranking}[ffffff])" : "");
        if (ranking > 0) Scene.uiManager!.Panel<ArenaCtr>()!.Reload(); // whoever goes back finds himself there at his new place
    }

    protected override IEnumerator PlayEffect()
    {
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ARENA_WIN);
        Node title = Child("Title"), star = Child("Deco/Effect");
        title.Scale = Vector2.Zero;
        title.ScaleTo(Vector2.One, 0.4).Eased(Ease.OutBack);
        star.Alpha = 0;
        yield return Entering;
        // Has no end of its own. The star fades in and out in 2 * 0.25 seconds, just the length of
        // wts, so it is dark again when it moves to the next of the three spots.
        for (int i = 0; ; i = (i + 1) % 3)
        {
            star.Position = Child($"Deco/{i + 1}").Position;
            star.FadeTo(1, 0.25).Eased(Ease.OutSine).Loops(2, Loop.Yoyo);
            yield return wts;
        }
    }
}

public sealed class ArenaLoseResultCtr : ArenaResultCtr
{
    const float Above = 100, Tilt = 2;

    static readonly Wait Entering = Wait.Seconds(0.3);

    protected override IEnumerator PlayEffect()
    {
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ARENA_LOSE);
        Node title = Child("Title");
        Node.Alpha = 0;
        Node.FadeTo(1, 0.4);
        Node.Y = Above;
        Node.MoveYTo(0, 0.5);
        yield return Entering;
        // Ten passes of 0.075 seconds tilt the title for 0.75 seconds; an even number of them
        // brings it back upright.
        Host.Tweens.Run(title, 0.075, part => title.Rotation = Tilt * part).Loops(10, Loop.Yoyo);
    }

    /// <summary>
    /// Finishes the running tweens first, so the popup isn't left half faded, shifted or tilted.
    /// The fade and the drop belong to Node and the tilt to the title, hence two calls.
    /// </summary>
    protected override void Close(Node? clicked)
    {
        Host.Tweens.Complete(Node);
        Host.Tweens.Complete(Child("Title"));
        base.Close(clicked);
    }
}
