/*
 * Shows one quarry and lets the player into it. The list calls init first, which sets the quarry
 * and draws both what is fixed and what depends on the player; later changes need PlayerInfoUpdate
 * alone. That method also keeps the record, the seconds and the chance, which a click then posts
 * as events, so the popups start from the figures that the card shows. The popups themselves
 * belong to the list, which listens to these events.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>One quarry of the list: how to get in, the player's best visit, and what it pays.</summary>
public sealed class GolemDungeonInfoCtr : Component
{
    const string Off = "equipment_btn4_b";

    static readonly SKColor JoinInk = new(93, 43, 1), SweepInk = new(65, 14, 100), Lack = new(206, 69, 69);

    r_dungeon r_dungeon = null!;
    /// <summary>
    /// Null until there is a record for this quarry; the counts then show 0 and no quick visit is
    /// possible.
    /// </summary>
    p_dungeon? p_dungeon;
    int battleTime;

    /// <summary>The chance of a crystal golem, in percent.</summary>
    float bossAppear;

    static BigInteger Tickets => Data.GetMarkItemAmount(Items.GolemTicket);

    protected override void OnCreated()
    {
        OnClick("ButtonJoin", ClickJoin);
        OnClick("ButtonSweep", _ => ClickSweep(1));
        OnClick("ButtonSweep10", _ => ClickSweep(10));
    }

    /// <summary>
    /// The chapter itself counts: a quarry that needs chapter 5 is open once last_chapter_id is 5.
    /// </summary>
    public static bool IsOpen(r_dungeon quarry) => Data.p_info.last_chapter_id >= quarry.Need_Chapter_Id;

    /// <summary>Says which chapter opens a quarry.</summary>
    public static string Condition(r_dungeon quarry)
    {
        // A chapter that is not found leaves need null. The search for the land then finds nothing
        // either, and the text is built with gaps instead of throwing.
        r_stage? need = Data.r_stage_list.Find(s => s.chapter_id == quarry.Need_Chapter_Id);
        string land = Message.GetMessage(Data.r_continent_list.Find(c => c.continent_id == need?.continent_id)?.continent_name_tk);
        return Message.GetMessage("DUNGEON_CONDITION", [land, $"{need?.chapter}"]);
    }

    public void init(r_dungeon quarry)
    {
        // Must be set before the two updates, which both read it.
        r_dungeon = quarry;
        RefInfoUpdate();
        PlayerInfoUpdate();
    }

    void RefInfoUpdate()
    {
        Child<Label>("Title").Text = Message.GetMessage(r_dungeon.dungeon_name_tk);
        Child("Place").ShowQuarry(r_dungeon);
        Child<Label>("Lock/Label").Text = Condition(r_dungeon);
    }

    /// <summary>Shows what the player's way, tickets, bonuses and visits have changed.</summary>
    public void PlayerInfoUpdate()
    {
        bool isOpen = IsOpen(r_dungeon);
        Child("Lock").Active = !isOpen;
        foreach (string button in (ReadOnlySpan<string>)["ButtonJoin", "ButtonSweep", "ButtonSweep10"]) Child(button).Active = isOpen;
        // Looked up at each update, as a reply may have put a new record into the list.
        p_dungeon = Data.p_dungeon_list.Find(d => d.dungeon_id == r_dungeon.dungeon_id);
        battleTime = FightPay.SecondsOf(r_dungeon, Common.OptionValueSum(OPTION.GOLEM_DUNGEON_TIME_UP));
        bossAppear = r_dungeon.Boss_Appear_Probability + Num.OptionValueConversionFloat(Common.OptionValueSum(OPTION.CRISTALGOLEM_APPEAR_UP));
        Child<Label>("GolemDungeonTime/Value").Text = Message.GetMessage("COOL_TIME_VALUE", [$"{battleTime}"]);
        // The invariant culture keeps the point in each language: 5.5 is written as 5.50%.
        Child<Label>("CristalGolemAppearRate/Value").Text = bossAppear.ToString("F2", CultureInfo.InvariantCulture) + "%";

        // Sample pay without crystal golems, with the player's bonuses. The first two gifts are
        // shown for one golem, the third for ten.
        BigInteger[] one = FightPay.Of(r_dungeon, 1, 0, Common.OptionValueSum), ten = FightPay.Of(r_dungeon, 10, 0, Common.OptionValueSum);
        Child<Label>("RewardInfo/Monster1KillReward/Reward1/Label").Text = "x" + Num.MarkNum(one[0]);
        Child<Label>("RewardInfo/Monster1KillReward/Reward2/Label").Text = "x" + Num.MarkNum(one[1]);
        Child<Label>("RewardInfo/Monster10KillReward/Reward1/Label").Text = "x" + Num.MarkNum(ten[2]);

        (int golems, int crystals) = (p_dungeon?.Max_Monster_Kill ?? 0, p_dungeon?.Max_Boss_Kill ?? 0);
        Child<Label>("BattleInfo/Info/AllKill/Value").SetText($"{golems + crystals}");
        Child<Label>("BattleInfo/Info/GolemKill/Value").SetText($"{golems}");
        Child<Label>("BattleInfo/Info/CristalGolemKill/Value").SetText($"{crystals}");

        Child("ButtonJoin").ShowTickets(Tickets >= 1, "equipment_btn4", JoinInk, Off, Lack);
        Child("ButtonSweep").ShowTickets(CanSweep(1), "equipment_btn6", SweepInk, Off, Lack);
        Child("ButtonSweep10").ShowTickets(CanSweep(10), "equipment_btn6", SweepInk, Off, Lack);
    }

    /// <summary>
    /// A quick visit needs earlier kills here and a ticket for each run: with 9 tickets one run is
    /// possible, ten are not.
    /// </summary>
    bool CanSweep(int runs) => p_dungeon is { HasKills: true } && Tickets >= runs;

    void ClickJoin(Node? button)
    {
        // Asked again at the click, as the tickets may have changed since the button was last
        // drawn.
        if (Tickets < 1) return;
        Sound.Click();
        Events.PostNotification(EVENT_TYPE.GOLEMDUNGEON_JOIN_POPUP_OPEN, this, r_dungeon, battleTime, bossAppear);
    }

    void ClickSweep(int runs)
    {
        if (!CanSweep(runs)) return;
        Sound.Click();
        // CanSweep has made sure that p_dungeon is not null, which the popup's opening relies on.
        Events.PostNotification(EVENT_TYPE.GOLEMDUNGEON_SWEEP_POPUP_OPEN, this, r_dungeon, p_dungeon, runs);
    }
}
