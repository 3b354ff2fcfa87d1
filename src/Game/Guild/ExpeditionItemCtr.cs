/*
 * Shows one food gathering place with its owner, helper, remaining time and a companion who walks
 * across the picture. Init can be called again on the same row: it redraws both sides and restarts
 * Count, which refreshes the timer until the time is up and then calls Finish to offer the right
 * button. ActiveSupportButton comes after Init, because Init hides the help button. The taps
 * themselves are handed to FoodGatheringPanelCtr.
 */
using System.Collections;
using SkiaSharp;

namespace Game;

/// <summary>A place where somebody gathers food, or could: who is there, who helps, and how long it takes.</summary>
public sealed class ExpeditionItemCtr : Component
{
    const string Start = "Buttons/FoodGatheringButton", Help = "Buttons/GatheringSupportButton";
    const string TakeOwn = "Buttons/FoodGatheringCompleteButton", TakeShare = "Buttons/GatheringSupportCompleteButton";
    const string Owner = "State/FoodGathering", Helper = "State/GatheringSupport";

    /// <summary>Seconds in which taps on a row that has just changed don't count.</summary>
    const double Fresh = 0.3;

    /// <summary>Seconds that a companion takes from one side to the other, and how far beyond the picture he turns up again.</summary>
    const float Crossing = 11, Beyond = 110;

    /// <summary>From a companion's feet to the title: who needs more comes smaller.</summary>
    const float Headroom = 222;

    static readonly string[] TITLE_BG_NAME = ["guild_panel_4", "guild_panel_4_2", "guild_panel_4_3", "guild_panel_4_4"];
    static readonly SKColor Off = new(52, 52, 52), Brown = new(100, 34, 0), Cream = new(254, 238, 215);
    static readonly Wait Tick = Wait.RealSeconds(0.5);

    p_guild_product food = null!;
    FoodGatheringPanelCtr.EXPEDITION_PANAL_STATE state;
    Routine? countdown;
    Tween? walk;
    double initTime;
    float middle;

    static FoodGatheringPanelCtr Panel => Scene.uiManager!.Panel<GuildCtr>()!.Panel<FoodGatheringPanelCtr>();

    FigureView Friend => Child<FigureView>("ExpeditionStage/Friend");

    public static int SecondsLeft(p_guild_product food) => Data.SecondsUntil(food.product_start_time.AddMinutes(food.product_time));

    protected override void OnCreated()
    {
        // The companion's place as laid out, remembered before any walk moves him; StandStill
        // brings him back to it.
        middle = Friend.Node.X;
        // The lambdas read the field when tapped, so after another Init they act on the new place
        // without being set again.
        OnTap(Start, button => Panel.Start(food, button));
        OnTap(Help, button => Panel.Support(food, button));
        OnTap(TakeOwn, button => Panel.TakeHome(food, asHelper: false, button));
        OnTap(TakeShare, button => Panel.TakeHome(food, asHelper: true, button));
    }

    void OnTap(string path, Action<Node> act) => OnClick(path, button =>
    {
        if (Host.Clock.Real < initTime + Fresh) return;
        Sound.Click();
        act(button!);
    });

    /// <param name="index">Its place in the list, which gives its title a colour.</param>
    public void Init(int index, FoodGatheringPanelCtr.EXPEDITION_PANAL_STATE state, p_guild_product food)
    {
        // Must be read before the next line overwrites food. When the same place is only
        // refreshed, the companion walks on from where he is instead of jumping back to the
        // middle.
        bool walksOn = walk is { IsRunning: true } && this.food.product_uid == food.product_uid;
        (this.state, this.food, initTime) = (state, food, Host.Clock.Real);
        r_guild_product? place = Data.r_guild_product_list.Find(r => r.product_id == food.product_id);
        // The colours go round: index 5 leaves 1 and takes guild_panel_4_2.
        Child<Sprite>("Title").Image = TITLE_BG_NAME[index % TITLE_BG_NAME.Length];
        Child<Label>("Title/Label").Text = Message.GetMessage(place?.product_name);
        if (place != null) Child<Sprite>("ExpeditionStage/Grid/ExpeditionSprite").Image = $"{place.background}";
        Child(TakeOwn).Active = Child(TakeShare).Active = false;
        ShowOwner();
        ShowHelper();
        if (!walksOn)
        {
            StandStill();
            GuildCtr.SetFriend(Friend, food.unit_id, food.link);
            // Top is negative above the feet: a companion with -444 is scaled to 0.5, and one with
            // -222 keeps his size.
            if (Friend.Data is { } friend) Friend.Node.Scale = new(Headroom / -friend.Frame.Top);
        }
        // Otherwise the old count would go on writing to the same timer beside the new one.
        countdown?.Stop();
        countdown = Run(Count());
    }

    void ShowOwner()
    {
        bool isOffered = food.product_state == 0;
        (Child(Start).Active, Child(Owner).Active) = (isOffered, !isOffered);
        Child<Label>(Owner + "/Label").Text = Message.GetMessage("GUILD_START_FOOD_GATHERING_COLON_NICKNAME", [NameOf(food.player_uid)]);
        // The bonus itself still passes: with a bonus of 2, counts of 0, 1 and 2 may start and 3
        // may not.
        Allow(Start, GuildCtr.Me.expedition_count <= Data.Guild!.box_product_bonus);
    }

    void ShowHelper()
    {
        (Child(Help).Active, Child(Helper).Active) = (false, true);
        Child<Label>(Helper + "/Label").Text = food.support_player_uid == 0 ? Message.GetMessage("GUILD_SUPPORT_ENABLE")
            : Message.GetMessage("GUILD_START_FOOD_GATHERING_SUPPORT_COLON_NICKNAME", [NameOf(food.support_player_uid)]);
    }

    /// <summary>
    /// A player who isn't in the member list gets an empty name.
    /// </summary>
    static string NameOf(int player) => Data.p_guild_member_list.Find(m => m.player_uid == player)?.player_name ?? "";

    void Allow(string button, bool may)
    {
        Child(button).Touchable = may;
        Child(button).Look(may ? "guild_btn3" : "guild_btn2", may ? Brown : Off, may ? Cream : SKColors.White);
    }

    /// <summary>The player has rested enough to help again.</summary>
    public void ActiveSupportButton()
    {
        // A place that has a helper already, or whose time is up, keeps its label.
        if (food.support_player_uid != 0 || SecondsLeft(food) <= 0) return;
        (Child(Help).Active, Child(Helper).Active) = (true, false);
        Allow(Help, GuildCtr.Me.expedition_support_count <= Data.Guild!.support_product_bonus);
    }

    IEnumerator Count()
    {
        Label timer = Child<Label>("Title/Time");
        if (food.product_state == 0)
        {
            timer.Text = Message.GetMessage("WATING");
            yield break;
        }
        // A walk that Init let go on is left alone; starting another would set him back to the
        // middle.
        if (SecondsLeft(food) > 0 && walk is not { IsRunning: true })
        {
            Friend.Play("Run", loop: true);
            Walk(from: middle);
        }
        // The time is worked out anew from the start time at each tick, so a late tick or a pause
        // adds no error.
        for (int left; (left = SecondsLeft(food)) > 0;)
        {
            timer.ShowHours(left);
            yield return Tick;
        }
        StandStill();
        if (Friend.Current != "Idle") Friend.Play("Idle", loop: true);
        timer.Text = Message.GetMessage("GUILD_EXPEDITION_FINISH");
        Finish();
    }

    void StandStill()
    {
        // The tween goes first, or it would move him away from the middle again.
        walk?.Kill();
        Friend.Node.X = middle;
    }

    // Past the whole place, and again from its beginning.
    void Walk(float from)
    {
        // The walk runs from -half to half. With a stage 500 wide, half is 360: a full crossing
        // takes 11 seconds, and the first leg from 0 takes 11 * 360 / 720 = 5.5, so the pace stays
        // the same.
        float half = Child("ExpeditionStage").Width / 2 + Beyond;
        Friend.Node.X = from;
        walk = Friend.Node.MoveXTo(half, Crossing * (half - from) / (2 * half)).Eased(Ease.Linear).OnDone(() =>
        {
            // On a hidden row the walk ends here, and the next Init finds no running tween and
            // starts afresh.
            if (Node.IsShown) Walk(-half);
        });
    }

    void Finish()
    {
        if (state == FoodGatheringPanelCtr.EXPEDITION_PANAL_STATE.GATHERING)
        {
            Child(TakeOwn).Active = true;
            Child(Start).Active = Child(Owner).Active = false;
            return;
        }
        // Outside GATHERING, support_player_uid alone decides: with a helper the share can be
        // taken, and without one the label says that it is over.
        bool isMine = food.support_player_uid != 0;
        Child(TakeShare).Active = isMine;
        Child(Help).Active = false;
        Child(Helper).Active = !isMine;
        if (!isMine) Child<Label>(Helper + "/Label").Text = Message.GetMessage("COMMON_QUIT");
    }
}
