using System.Numerics;
using Engine;
using Model;
using SkiaSharp;

namespace Game;

/// <summary>One way of the exploration: locked, free, or with somebody on it who is still out there or back.</summary>
public sealed partial class ExploreInfoCtr : Component
{
    const int None = -1;

    static readonly string[] Titles = ["ATTACK_EXPLORE", "DEFFENCE_EXPLORE", "HYBRID_EXPLORE"];
    static readonly SKColor Ink = new(93, 43, 1), Lack = new(226, 64, 75), Off = new(51, 51, 51);

    ExploreCtr panel = null!;
    p_explore p_explore = null!;

    /// <summary>Which of the three lengths.</summary>
    int timeType;

    /// <summary>Who is on this way, or chosen for it.</summary>
    public p_unit? p_unit { get; private set; }

    bool IsReady => p_unit != null && timeType != None;

    /// <summary>His bonuses as they are now.</summary>
    r_unit r_unit => Data.r_unit_list.Find(unit => unit.unit_id == p_unit!.unit_id)!;

    BigInteger Stones => ExploreRule.Stones(Data, r_unit, p_unit!.Enhance_Lv, timeType, Common.OptionValueSum(OPTION.EXPLORE_TIME_ADD_MEMORYSTONE));

    int Waffles => ExploreRule.Waffles(Data, r_unit, timeType);

    /// <summary>Seconds that a way takes now.</summary>
    /// <param name="time">Which of the three lengths.</param>
    public static int Seconds(int time) =>
        ExploreRule.Seconds(Data, time, Common.OptionValueSum(OPTION.EXPLORE_TIME_DOWN), Data.p_buff.Explore_buff >= Data.serverTime.Reset_Time);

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
        if (!Node.IsShown) return;
        p_explore = Data.p_explore_list.OrderBy(way => way.explore_type).ElementAt(Node.Index);
        StopScene();
        bool isLocked = p_explore.islock == 1, isFree = !isLocked && p_explore.explore == 0;
        (Child("Lock").Active, Child("Open").Active, Child("Explore").Active) = (isLocked, isFree, !isLocked && !isFree);
        Child<Label>("TitleLabel").Text = Message.GetMessage(Titles[p_explore.explore_type - 1]);
        if (isLocked) ShowPrice();
        else if (isFree) ShowChoice();
        else ShowExplore();
    }

    void ShowPrice()
    {
        bool able = Data.GetMarkItemAmount(Items.Dia) >= ExploreRule.WayPrice;
        Child<Label>("Lock/Label").Text = Message.GetMessage("PLAYER_LEVEL_CONDTIOIN", [$"{ExploreRule.MoreLevel}"]);
        Child<Sprite>("Lock/ButtonBuy").Image = able ? "enhance_btn" : "character_btn1_off";
        Child<Label>("Lock/ButtonBuy/LabelAmount").Colour = able ? Ink : Lack;
        Child<Label>("Lock/ButtonBuy/Label").Colour = able ? Ink : Off;
    }

    void ShowChoice()
    {
        (p_unit, timeType) = (null, None);
        Child("Open/ButtonStart").Touchable = true;
        RewardUpdate();
    }

    void SlotBuy(Node? button)
    {
        Sound.Click();
        Requests.BuyExploreSlot(p_explore.explore_type, code =>
        {
            if (code != 1)
            {
                Child("Lock/Label").Bounce();
                return;
            }
            Events.PostNotification(EVENT_TYPE.GET_DIA, this);
            Events.PostNotification(EVENT_TYPE.CONSUM_DIA_EFFECT, this, (BigInteger)ExploreRule.WayPrice);
            InfoUpdate();
        }).Frees(button!);
    }

    void UnitSelectOpen(Node? button)
    {
        Sound.Click();
        panel.Child<ExploreUnitListCtr>("UnitList").Open(panel, p_explore.explore_type, unit =>
        {
            p_unit = unit;
            RewardUpdate();
        });
    }

    void TimeSelectOpen(Node? button)
    {
        Sound.Click();
        panel.Child<ExploreTimeSelectCtr>("Popup/TimeSelect").Open(time =>
        {
            timeType = time;
            RewardUpdate();
        });
    }

    /// <summary>Shows who and what is chosen, and what he would bring.</summary>
    void RewardUpdate()
    {
        (Child("Open/UnitSelect/Sprite").Active, Child("Open/UnitSelect/PF_Unit").Active) = (p_unit == null, p_unit != null);
        if (p_unit != null) Child<ExploreUnitInfoCtr>("Open/UnitSelect/PF_Unit").Init(r_unit, p_unit);

        Node time = Child("Open/TimeSelect");
        time.Child("Sprite").Active = timeType == None;
        time.Child("NameLabel").Active = time.Child("TimeLabel").Active = timeType != None;
        if (timeType != None)
        {
            int seconds = Seconds(timeType);
            time.Child<Label>("NameLabel").Text = Message.GetMessage($"EXPLORE_NAME{timeType + 1}");
            time.Child<Label>("TimeLabel").Text = $"{seconds / 3600:D2} : {seconds / 60 % 60:D2} : {seconds % 60:D2}";
        }

        Node rewards = Child("Open/GetReward");
        (rewards.Child("Sprite").Active, rewards.Child("Reward").Active) = (!IsReady, IsReady);
        if (!IsReady) return;
        bool isOne = Waffles == 0;
        rewards.Child<Label>("Reward/Reward1/Label").Text = $"x{Num.MarkNum(Stones)}";
        rewards.Child<Label>("Reward/Reward2/Label").Text = $"x{Waffles}";
        rewards.Child("Reward/Reward2").Active = !isOne;
        foreach (Node part in rewards.Child("Reward/Reward1").Children) part.Y = isOne ? -45 : 0;
    }

    void HelpOpen(Node? button)
    {
        Sound.Click();
        panel.Child<ExploreHelpCtr>("Popup/Help").Open();
    }

    // The server refuses only what has changed since the way was shown: it can't be sent again before that is shown anew.
    void StartExplore(Node? button)
    {
        if (!IsReady) return;
        button!.Touchable = false;
        Send();
    }

    void Send()
    {
        int unit_id = p_unit!.unit_id;
        Sound.Click();
        Requests.StartExplore(p_explore.explore_type, timeType, unit_id, Seconds(timeType), code =>
        {
            if (code != 1) return;
            Events.PostNotification(EVENT_TYPE.EXPLORE_START, this, unit_id);
            InfoUpdate();
        });
    }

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
        int unit_id = p_unit!.unit_id;
        (int find, int count) = ExploreRule.Find(Data, timeType, Common.OptionValueSum(OPTION.EXPLORE_TIME_ADDREWARD_APPEAR), Host.Random);
        reward_item stones = new(Items.MemoryStone, Stones, false), waffles = new(Items.Waffle, Waffles, false);
        Requests.GetExploreReward(p_explore.explore_type, Data.GetMarkItemAmount(Items.MemoryStone) + stones.item_count, waffles.item_count, find, count, code =>
        {
            if (code != 1)
            {
                Requests.GetServerTime(InfoUpdate);
                return;
            }
            if (Node.IsShown) panel.Child<ExploreAddRewardPopupCtr>("Popup/RewardPopup_Add").Open([stones, waffles, new(find, count, false)], InfoUpdate, Send);
            if (waffles.item_count > 0) Data.CountMission([waffles]);
            Events.PostNotification(EVENT_TYPE.EXPLORE_END, this, unit_id);
        }).Frees(button!);
    }
}
