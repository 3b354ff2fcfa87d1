/*
 * Runs one way of the exploration, from buying it to taking what was brought. InfoUpdate is the
 * centre: it picks the way's record by the node's place, stops the old scene, and shows one of
 * three parts, for a locked, a free or a taken way. The buttons send requests or open popups, and
 * their success leads back to InfoUpdate, so that the view follows the data. p_unit and timeType
 * hold either the player's choice or what the record of a running exploration says, and the
 * amounts of the reward are worked out from them.
 */
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>One way of the exploration: locked, free, or with somebody on it who is still out there or back.</summary>
public sealed partial class ExploreInfoCtr : Component, IRenewed
{
    /// <summary>
    /// Stands for no length chosen; 0 cannot, being the first length.
    /// </summary>
    const int None = -1;

    /// <summary>
    /// In the order of explore_type, which counts from 1: type 2 takes the entry at 1.
    /// </summary>
    static readonly string[] Titles = ["ATTACK_EXPLORE", "DEFFENCE_EXPLORE", "HYBRID_EXPLORE"];
    static readonly SKColor Ink = new(93, 43, 1), Lack = new(226, 64, 75), Off = new(51, 51, 51), Go = new(255, 249, 234);

    ExploreCtr panel = null!;
    p_explore p_explore = null!;

    /// <summary>Which of the three lengths.</summary>
    int timeType;

    /// <summary>Who is on this way, or chosen for it.</summary>
    public p_unit? p_unit { get; private set; }

    /// <summary>
    /// The guard for what reads p_unit and timeType; r_unit, Stones and Waffles need a companion to
    /// be there.
    /// </summary>
    bool IsReady => p_unit != null && timeType != None;

    /// <summary>His bonuses as they are now.</summary>
    r_unit r_unit => Data.r_unit_list.Find(unit => unit.unit_id == p_unit!.unit_id)!;

    BigInteger Stones => ExploreRule.Stones(Data, r_unit, p_unit!.Enhance_Lv, timeType, Common.OptionValueSum(OPTION.EXPLORE_TIME_ADD_MEMORYSTONE));

    int Waffles => ExploreRule.Waffles(Data, r_unit, timeType);

    /// <summary>Seconds that a way takes now.</summary>
    /// <param name="time">Which of the three lengths.</param>
    public static int Seconds(int time) =>
        ExploreRule.Seconds(Data, time, Common.OptionValueSum(OPTION.EXPLORE_TIME_DOWN), Data.p_buff.Explore_buff >= Data.serverTime.Reset_Time);

    /// <summary>
    /// Wires the buttons and keeps the panel, through which the popups are reached; it has to run
    /// before a button can be used.
    /// </summary>
    public void UISetting(ExploreCtr panel)
    {
        this.panel = panel;
        OnClick("Lock/ButtonBuy", SlotBuy);
        OnClick("Open/UnitSelect", UnitSelectOpen);
        OnClick("Open/TimeSelect", TimeSelectOpen);
        OnClick("Open/GetReward/ButtonHelp", HelpOpen);
        OnClick("Open/ButtonStart", StartExplore);
        OnClick("Explore/ButtonStop", CancelExplore);
        OnClick("Explore/ButtonReward", GetExploreReward);
    }

    protected override void OnShown() => InfoUpdate();

    /// <summary>Shows the way as it is now. What was chosen for a free one is forgotten.</summary>
    public void InfoUpdate()
    {
        // A hidden way is left alone, since OnShown calls this again when it comes into sight.
        if (!Node.IsShown) return;
        // The node's place among its siblings picks the way: the node at 0 shows the lowest
        // explore_type. There must be a record for each node, or ElementAt throws.
        p_explore = Data.p_explore_list.OrderBy(way => way.explore_type).ElementAt(Node.Index);
        // Comes before the parts are switched, because StopScene asks whether the scene was
        // active, and before ShowExplore, which needs isComplete cleared.
        StopScene();
        // A lock outweighs the rest: explore is looked at when islock is not 1, so exactly one of
        // the three parts is shown.
        bool isLocked = p_explore.islock == 1, isFree = !isLocked && p_explore.explore == 0;
        (Child("Lock").Active, Child("Open").Active, Child("Explore").Active) = (isLocked, isFree, !isLocked && !isFree);
        Child<Label>("TitleLabel").Text = Message.GetMessage(Titles[p_explore.explore_type - 1]);
        if (isLocked) ShowPrice();
        else if (isFree) ShowChoice();
        else ShowExplore();
    }

    public void Renew()
    {
        // The price alone depends on the purse here. A full InfoUpdate would start the scene anew
        // and forget what was chosen.
        if (p_explore.islock == 1) ShowPrice();
    }

    static bool CanPay => Data.GetMarkItemAmount(Items.Dia) >= ExploreRule.WayPrice;

    void ShowPrice()
    {
        // Tells about the diamonds alone; the level has its own text in the label. The button can
        // thus look able while the level is still too low.
        bool able = CanPay;
        Child<Label>("Lock/Label").Text = Data.p_account.Player_Level >= ExploreRule.MoreLevel
            ? Message.GetMessage("EXPLORE_WAY_BRINGS")
            : Message.GetMessage("PLAYER_LEVEL_CONDTIOIN", [$"{ExploreRule.MoreLevel}"]);
        Child<Sprite>("Lock/ButtonBuy").Image = able ? "enhance_btn" : "character_btn1_off";
        Child<Label>("Lock/ButtonBuy/LabelAmount").Colour = able ? Ink : Lack;
        Child<Label>("Lock/ButtonBuy/Label").Colour = able ? Ink : Off;
    }

    void SlotBuy(Node? button)
    {
        Sound.Click();
        // The question comes up when both level and diamonds suffice. Otherwise the request goes
        // out without it, and an answer other than 1 makes the label with the condition bounce.
        if (CanPay && Data.p_account.Player_Level >= ExploreRule.MoreLevel)
            PopupManager.Ins.AskToBuy(Titles[p_explore.explore_type - 1], Items.Dia, ExploreRule.WayPrice, () => Buy(button!));
        else Buy(button!);
    }

    void Buy(Node button) =>
        Requests.BuyExploreSlot(p_explore.explore_type, code =>
        {
            if (code == 1) InfoUpdate();
            else Child("Lock/Label").Bounce();
        }).Frees(button);

    void CancelExplore(Node? button)
    {
        if (!IsReady) return;
        Sound.Click();
        panel.Child<ExploreCancelCtr>("Popup/ExploreCancel").Open(InfoUpdate, p_explore.explore_type);
    }

    void GetExploreReward(Node? button)
    {
        if (!IsReady) return;
        Sound.Click();
        // Kept now, since p_unit may have changed by the time the answer comes, and the event must
        // name the one who came back.
        int unit_id = p_unit!.unit_id;
        (int find, int count) = ExploreRule.Find(Data, timeType, Common.OptionValueSum(OPTION.EXPLORE_TIME_ADDREWARD_APPEAR), Host.Random);
        // Worked out once, so that the popup and the missions get the same amounts as the request,
        // even if bonuses change meanwhile.
        reward_item stones = new(Items.MemoryStone, Stones, false), waffles = new(Items.Waffle, Waffles, false);
        // The stones go as the new total, the waffles as what is added: with 500 stones held, 20
        // stones and 3 waffles brought, 520 and 3 are sent.
        Requests.GetExploreReward(p_explore.explore_type, Data.GetMarkItemAmount(Items.MemoryStone) + stones.item_count, waffles.item_count, find, count, code =>
        {
            if (code != 1)
            {
                // After a refusal the server's time is fetched first, so that InfoUpdate judges by
                // it whether the way is over or the countdown goes on.
                Requests.GetServerTime(InfoUpdate);
                return;
            }
            reward_item[] brought = [stones, waffles, new(find, count, false)];
            // The popup needs the way in sight; missions and the event below follow in either
            // case.
            if (Node.IsShown) panel.Child<ExploreAddRewardPopupCtr>("Popup/RewardPopup_Add").Open(brought, InfoUpdate, Send);
            // A find of 0 pieces is left out here, though the popup is given all three entries.
            Data.CountMission([.. brought.Where(reward => reward.item_count > 0)]);
            Events.PostNotification(EVENT_TYPE.EXPLORE_END, this, unit_id);
        }).Frees(button!);
    }
}
