/*
 * Shows one builder beside the hide-out, both as a slot with a label and as a figure before the
 * house. HideOutCtr calls Init on each refresh; it sets the pictures and keeps the end of a
 * running job in endTime. CountDown then runs the label's clock, and OnShown starts it again when
 * the slot comes back into view. A tap on the slot opens the list of builders.
 */
using System.Collections;
using SkiaSharp;

namespace Game;

/// <summary>A builder's place beside the hide-out: not there yet, ready, or at work.</summary>
public sealed class BuilderInfoCtr : Component
{
    const int BeforeFirst = 541000;

    static readonly SKColor colorOFF = new(13, 13, 13), colorON = new(208, 87, 30);

    /// <summary>When he is done; none while he builds nothing.</summary>
    DateTime? endTime;

    Routine? countdown;
    FigureView figure = null!;

    protected override void OnCreated() => Node.Clicked = _ => Events.PostNotification(EVENT_TYPE.BUILDER_POPUP_OPEN, this);

    protected override void OnShown() => CountDown();

    /// <param name="place">Where he stands before the house.</param>
    public void Init(r_builder r_builder, Node place)
    {
        bool isOwned = Data.p_builder_list.Exists(builder => builder.builder_id == r_builder.builder_id);
        // Only a running job counts; an idle offer leaves the builder shown as ready.
        p_build_effect? job = Data.p_build_effect_list.Find(job => job.builder_id == r_builder.builder_id && job.CheckComplete(BuildRule.Running));
        bool builds = isOwned && job != null;

        // Ids count up from just after BeforeFirst: 541001 gives number 1, the picture
        // myroom_slot1 and the first figure, at index 0.
        int number = r_builder.builder_id - BeforeFirst;
        Node.Get<Sprite>().Image = $"myroom_slot{number}{(isOwned ? "" : "_b")}";
        Child<Sprite>("Face").Image = $"{BuildPieces.Figures[number - 1]}_S";
        Child("Lock").Active = !isOwned;
        Child<Label>("Label").Colour = builds ? colorON : colorOFF;

        place.Active = isOwned;
        place.Child("Builder/Hammer").Active = builds;
        figure = place.Child<FigureView>("Builder");
        figure.Play("Idle", loop: true);

        endTime = builds ? job!.complete_time : null;
        CountDown();
        // While he builds, the countdown writes the label instead.
        if (!builds) Child<LabelTranslationCtr>("Label").SetTranslation(isOwned ? "BUILD_ABLE" : "COMMON_LOCK");
    }

    void CountDown()
    {
        countdown?.Stop();
        // Before the first Init there is no end time, so being shown starts nothing and the
        // missing figure isn't touched.
        if (endTime is { } end && Node.IsShown) countdown = Run(RemainTime(end));
    }

    IEnumerator RemainTime(DateTime endTime)
    {
        Label label = Child<Label>("Label");
        label.ShowHours(0);
        // A build that is already over skips the working animation and goes on to the done label.
        if (Data.SecondsUntil(endTime) > 0) figure.Play("Attack", loop: true);
        yield return label.CountDown(endTime);
        Child<LabelTranslationCtr>("Label").SetTranslation("UI_DONE");
        figure.Play("Idle", loop: true, mix: 0.2f);
    }
}
