using System.Numerics;
using Engine;
using Game;
using Model;
using static Game.Here;

namespace Tests;

/// <summary>
/// A player who looks in now and then and buys what he can afford, with the same buttons as everybody: a little less than half for the
/// hero, the rest for the quests that pay back soonest, for which he also saves. Dia and tickets go into summons and, in turn with those,
/// equipment, which gets all essence, and relics, which get elixir; memory stones go into the two best companions, who walk with him. Then he
/// dares the boss again.
/// </summary>
public sealed partial class SimplePlayer(Fight fight)
{
    const double ForTheHero = 0.45, Patience = 60;
    const int MostTaps = 300;

    BigInteger onHero, onQuests;

    static UIManager Ui => Scene.uiManager!;

    static BigInteger Gold => Data.GetMarkItemAmount(Items.Gold);

    /// <summary>How often he has bought something.</summary>
    public int Purchases { get; private set; }

    /// <summary>The longest time without anything to buy, in seconds.</summary>
    public double LongestWait { get; set; }

    double lastPurchase;

    /// <summary>Lets the hero fight and looks in after each pause.</summary>
    public void Play(double seconds, double pause)
    {
        for (double end = fight.Host.Clock.Real + seconds; fight.Host.Clock.Real < end;)
        {
            Watch(pause);
            int before = Purchases;
            while (Purchases < before + MostTaps && !IsSaving() && (BuyHeroLevel() || BuyQuestLevel())) { }
            Unpack();
            MeetGolems();
            FollowGoal();
            TakeRewards();
            if (Purchases == before) Summon();
            CareForRelics();
            if (!Wants(State.TUTORIAL.TREASURE_ENHANCE)) Learn();
            if (!Wants(State.TUTORIAL.ATTACK_ANIMA_ENHANCE)) CareForCompanions();
            CareForEquipment();
            CareForCostumes();
            if (Purchases > before) PushOn();
        }
    }

    /// <summary>Taps what floats by.</summary>
    void Watch(double seconds)
    {
        const double glance = 5;
        Node gift = BattleSceneManager.Ins.Child("Unit/Gift");
        for (; seconds > 0; seconds -= glance)
        {
            fight.Run(Math.Min(seconds, glance));
            if (gift is { Active: true, Touchable: true }) gift.Clicked!(gift);
            if (Ui.Child("CenterUI/GiftAdsPopup/Popup/RewardButton") is { IsShown: true } more) Press(more, Interlude);
        }
    }

    bool IsSaving() => savesGold &= Data.r_quest_list.Select(Cost).First(cost => cost.quest_level == 0).cost > Gold;

    bool BuyHeroLevel()
    {
        if ((double)onHero > ForTheHero * (double)(onHero + onQuests)) return false;
        Ui.SaveInfoOpen();
        return Tap(Ui.Child("TavinInfo/Level/LevelUp/LevelUpButton_1"), "btn_lvUp_on", ref onHero);
    }

    bool BuyQuestLevel()
    {
        r_quest? best = Data.r_quest_list.Where(q => Cost(q).quest_level < q.quest_maxLevel && Wait(q) < Patience).MinBy(q => Wait(q) + PaysBackIn(q));
        if (best == null || Wait(best) > 0) return false;
        Ui.QuestOpen();
        return Tap(Ui.Child("Quest").All<QuestCtr>().ElementAt(Data.r_quest_list.IndexOf(best)).Child("ButtonLevelUp"), "btn_up_on", ref onQuests);
    }

    static r_quest_cost Cost(r_quest quest) => Data.r_quest_cost_list[quest.quest_id];

    /// <summary>Seconds until he can afford the next level.</summary>
    static double Wait(r_quest quest) => (double)BigInteger.Max(0, Cost(quest).cost - Gold) / (double)(BattleSceneManager.Ins.getGold + 1);

    /// <summary>Seconds in which the next level earns its price.</summary>
    static double PaysBackIn(r_quest quest)
    {
        r_quest_cost now = Cost(quest);
        double more = (double)now.reward * (now.quest_level == 0 ? 1 : quest.quest_reward_glowth - 1);
        return (double)now.cost / more * quest.quest_time;
    }

    bool Tap(Node button, string able, ref BigInteger spent)
    {
        if (!button.IsShown || button.Get<Sprite>().Image != able) return false;
        BigInteger before = Gold;
        button.Clicked!(button);
        fight.Rest(0.1);
        spent += BigInteger.Max(0, before - Gold);
        Bought();
        return true;
    }

    void Bought()
    {
        Purchases++;
        double now = fight.Host.Clock.Real;
        (LongestWait, lastPurchase) = (Math.Max(LongestWait, now - lastPurchase), now);
    }

    /// <summary>Ten for a better price, or one for a ticket or when he is nearly alone.</summary>
    bool Summon()
    {
        BigInteger dia = Data.GetMarkItemAmount(Items.Dia);
        string? offer = dia >= 380 && !SavesForEquipment && !SavesForRelic && !SavesForCostume && !SavesForRemodeling ? "Ten/ButtonDia" : Data.GetMarkItemAmount(Items.CompanionTicket) > 0 ? "One/ButtonTicket"
            : dia >= 40 && Data.p_unit_list.Count < 4 ? "One/ButtonDia" : null;
        if (offer == null) return false;
        Ui.OpenScreen("Gacha");
        bool attacks = tens % 2 == 0 || offer[0] == 'O';
        Press(Ui.Child("Gacha/" + (attacks ? "ButtonAttacker" : "ButtonDeffender")), 0.05);
        Node button = Ui.Child($"Gacha/{(attacks ? "AttackerSummon" : "DeffenderSummon")}/Summon/{offer}");
        button.Clicked!(button);
        fight.Rest(4);
        if (offer[0] == 'T') tens++;
        Close();
        Bought();
        return true;
    }

    /// <summary>The best two get all memory stones; those that these can't use go to the others, who help by being there.</summary>
    /// <param name="all">He takes his time for everybody.</param>
    void CareForCompanions(bool all = false)
    {
        List<r_unit> best = [.. Data.r_unit_list.Where(u => Data.p_unit_list.ContainsKey(u.unit_id)).OrderByDescending(u => (u.rare_type, u.grade)).Take(all ? int.MaxValue : CompanionRule.Party)];
        Ui.UnitListOpen();
        foreach (r_unit unit in best)
        {
            Node popup = Ui.Child("UnitList/UnitPopup"), enhance = popup.Child("Enhance/ButtonEnhance"), join = popup.Child("Enhance/ButtonJoin");
            Events.PostNotification(EVENT_TYPE.UNIT_POPUP_OPEN, null, unit);
            if (all) Link(popup.Child("Enhance"));
            for (int taps = 0; taps < MostTaps && enhance.Get<Sprite>().Image == "enhance_btn"; taps++) Tap(enhance);
            if (best.IndexOf(unit) < CompanionRule.Party && join.Get<Sprite>().Image == "character_btn1") Tap(join);
            Events.PostNotification(EVENT_TYPE.UNIT_POPUP_CLOSE, null);
        }
    }

    /// <summary>Who can't grow any further alone is linked.</summary>
    void Link(Node page)
    {
        if (!page.Child("ButtonLink").IsShown) return;
        Press(page.Child("ButtonLink"), 0.05);
        Node link = page.Child("Link");
        Press(link.Child(link.Child<Sprite>("ButtonLink").Image == "enhance_btn2" ? "ButtonLink" : "ButtonClose"));
    }

    void Tap(Node button)
    {
        button.Clicked!(button);
        fight.Rest(0.1);
        Bought();
    }

    /// <summary>Elixir goes into skills, soul stones and essence into enhances.</summary>
    void Learn()
    {
        BigInteger gold = 0;
        Ui.SaveInfoOpen();
        Node hero = Ui.Child("TavinInfo"), enhance = hero.Child("Enhance");
        foreach (string page in (ReadOnlySpan<string>)["Enhance", "Skill"])
        {
            hero.Child("Button/" + page).Clicked!(hero.Child("Button/" + page));
            for (int before = -1; before < Purchases;)
            {
                before = Purchases;
                if (page == "Skill") foreach (Node row in hero.Child("Skill/Bottom/ScrollView/Grid").Children.ToList()) Tap(row.Child("UpButton"), "btn_up_on", ref gold);
                else if (!Tap(enhance.Child("Enhance/ButtonEnhance"), "btn_up_on", ref gold)) Tap(enhance.Child("Evolution/ButtonEvolution"), "btn_up_on", ref gold);
            }
        }
        hero.Child("Button/Level").Clicked!(hero.Child("Button/Level"));
    }

    static void PushOn()
    {
        if (Data.p_stage.boss_kill == 1) return;
        Data.StageBossKillChage(1);
        Events.PostNotification(EVENT_TYPE.BOSS_KILL_CHANGE, null);
    }
}
