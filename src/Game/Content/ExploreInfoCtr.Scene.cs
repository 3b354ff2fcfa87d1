/*
 * Plays the scene of a way on which somebody is out. ShowExplore, reached through InfoUpdate after
 * StopScene has cleared the last scene, sets up the two figures and then either starts the scene
 * or goes straight to its end. While time is left, two routines run side by side: one counts the
 * label down, the other repeats the fight. They meet in isComplete, which the countdown sets and
 * the fight reads between rounds, so a round that has begun is played out before the closing pose.
 */
using System.Collections;
using System.Numerics;

namespace Game;

// Who is on the way, and how he fares: he meets a monster again and again, until his time has come.
public sealed partial class ExploreInfoCtr
{
    const float FigureSize = 0.35f, Headroom = 310, Met = 150;

    static readonly Vector2 animaPos = new(-280, -105), monsterPos = new(200, -105), monsterFlyPos = new(380, 120);

    static readonly Wait Flight = Wait.Seconds(1), Meeting = Wait.Seconds(0.6), Rush = Wait.Seconds(0.25);

    /// <summary>The places where the three ways lead, and who lives there.</summary>
    static readonly (string Place, string Monster)[] Places = [("310111", "191150"), ("310112", "191197"), ("310113", "191191")];

    /// <summary>His time has come.</summary>
    bool isComplete;

    /// <summary>
    /// Kept so that StopScene can end them when the way is shown anew; otherwise an old countdown
    /// could finish the new scene.
    /// </summary>
    Routine? countdown, fights;

    FigureView Anima => Child<FigureView>("Explore/Anima");
    FigureView Monster => Child<FigureView>("Explore/Monster");

    void ShowExplore()
    {
        p_unit = Data.p_unit_list[p_explore.unit_id];
        int time = Array.IndexOf(Data.r_explore_list[0].time, p_explore.explore_time);
        // A length that is not in the table gives -1 and leaves timeType as it was; the Math.Max
        // below then turns None into the first place.
        if (time >= 0) timeType = time;
        (string place, string monster) = Places[Math.Max(0, timeType)];
        Child<Sprite>("Explore/BackSprite").Image = place;
        Show(Anima, $"{p_explore.unit_id}", p_unit.Link == 1 ? "Char_2" : "Char_1");
        Show(Monster, monster, "Char_1");
        // The end may have passed before the scene is shown; then no routine is started and the
        // closing pose comes at once.
        if (Data.SecondsUntil(p_explore.end_explore) <= 0) ExploreComplete();
        else Explore();
    }

    /// <summary>A tall one is shown smaller, so that his head stays in the picture even when he hops.</summary>
    static void Show(FigureView view, string id, string skin)
    {
        SkeletonData figure = LoadAssetBundle.GetSkeletonData("Unit", id) ?? StandIn.New();
        view.Show(figure, skin, FigureSize);
        // Covered.Top is negative above the feet, and it is read from the figure just shown, so
        // this must follow view.Show. A top of -400 gives 310 / 400 = 0.775; one of -250 gives 310
        // / 310 = 1, so a small one is not enlarged.
        figure.Scale *= Headroom / Math.Max(Headroom, -view.Figure!.Covered.Top);
    }

    void StopScene()
    {
        countdown?.Stop();
        fights?.Stop();
        // Must be false again before the next Explore, or the loop of fights would end before its
        // first round.
        isComplete = false;
        // InfoUpdate switches the three parts after this call, so Active still tells whether the
        // scene was in sight until now.
        if (Child("Explore").Active) Arrange();
    }

    void Explore()
    {
        (Child("Explore/ButtonStop").Active, Child("Explore/ButtonReward").Active) = (true, false);
        // Lasts through the first meeting; in later rounds he stands in the Idle that the end of
        // his run has started.
        Anima.Play("Attack", loop: true);
        countdown = Run(ExploreTimeUpdate());
        fights = Run(PlayExploreEffect());
    }

    void ExploreComplete()
    {
        (Child("Explore/ButtonStop").Active, Child("Explore/ButtonReward").Active) = (false, true);
        Child<Label>("Explore/TimePanel/Time/Label").ShowHours(0);
        isComplete = true;
        // With a round under way, PlayExploreEffect sees isComplete at its end and calls
        // CompleteEffect itself. Calling it here too would put both figures back in the middle of
        // the blow.
        if (fights is not { IsRunning: true }) CompleteEffect();
    }

    IEnumerator ExploreTimeUpdate()
    {
        yield return Child<Label>("Explore/TimePanel/Time/Label").CountDown(p_explore.end_explore);
        ExploreComplete();
    }

    IEnumerator PlayExploreEffect()
    {
        Curtain.Alpha = 1;
        // A round takes 0.6 + 0.25 + 1 + 0.6 = 2.45 seconds, so the closing pose can come about
        // that long after the time is up.
        while (!isComplete)
        {
            Arrange();
            Fade(Curtain, 0, 0.8);
            Monster.Play("Idle", loop: true);
            yield return Meeting;

            Anima.Play("Run", loop: true, mix: 0.1f);
            Child("Explore/Anima/dash").Active = true;
            Anima.Node.MoveXTo(Met, 0.3).Eased(Ease.OutCubic).OnDone(() => Anima.Play("Idle", loop: true, mix: 0.2f));
            // Shorter than the run of 0.3 seconds, so the blow lands just before he comes to a
            // stand.
            yield return Rush;

            Monster.Play("Damage");
            Monster.Node.MoveTo(monsterFlyPos, 0.6).Eased(Ease.OutCubic);
            Monster.Node.ScaleTo(Vector2.Zero, 0.6).Eased(Ease.OutCubic);
            Child("Explore/hit").Active = Child("Explore/star").Active = true;
            yield return Flight;

            // The curtain closes in the same 0.6 seconds that are waited, which hides the jump
            // back to the starting places in Arrange.
            Fade(Curtain, 1, 0.6);
            yield return Meeting;
        }
        fights = null;
        CompleteEffect();
    }

    /// <summary>He has beaten them all and is pleased.</summary>
    void CompleteEffect()
    {
        Arrange();
        Fade(Curtain, 0, 0.5);
        Anima.Play("2_Music", loop: true);
        Monster.Play("Die");
        Monster.Node.FadeTo(0, 0.4).After(0.8).Eased(Ease.OutCubic);
    }

    Node Curtain => Child("Explore/CurtainPanel/Black");

    /// <summary>Both stand where they meet, and nothing moves.</summary>
    void Arrange()
    {
        // Running tweens go first, as they would otherwise keep changing the positions, size and
        // alpha set below. The curtain's own alpha is left as it is, so that the next fade starts
        // from there.
        foreach (Node moving in (ReadOnlySpan<Node>)[Anima.Node, Monster.Node, Curtain]) Host.Tweens.Kill(moving);
        (Anima.Node.Position, Monster.Node.Position) = (animaPos, monsterPos);
        (Monster.Node.Scale, Monster.Node.Alpha) = (Vector2.One, 1);
        Child("Explore/Anima/dash").Active = Child("Explore/hit").Active = Child("Explore/star").Active = false;
    }

    static void Fade(Node node, float to, double seconds) => node.FadeTo(to, seconds).Eased(Ease.OutCubic);
}
