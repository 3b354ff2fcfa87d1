using System.Numerics;

namespace Tests;

/// <summary>
/// A player who looks in now and then and makes sensible use of everything, with the same buttons as everybody. Of his gold a little less than
/// half goes to the hero, the rest to the quests that pay back soonest, for which he also saves. A little more than half of his dia buys what
/// stays, the rest companions; elixir, essence and memory stones buy what brings most for its price. Then he dares the boss again.
/// </summary>
public sealed partial class SimplePlayer(Fight fight)
{
    const double ForTheHero = 0.45, Patience = 60, Boring = 9;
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
            SpendGold();
            Unpack();
            MeetGolems();
            FollowGoal();
            TakeRewards();
            BuyWishes();
            if (Purchases == before) Summon();
            GrowHero();
            Improve(Items.Elixir);
            Improve(Items.Essence);
            if (!Wants(State.TUTORIAL.ATTACK_ANIMA_ENHANCE)) Improve(Items.MemoryStone);
            if (Purchases > before) PushOn();
        }
    }

    void SpendGold()
    {
        for (int most = Purchases + MostTaps; Purchases < most && !IsSaving() && (BuyHeroLevel() || BuyQuestLevel());) { }
    }

    /// <summary>Taps what floats by.</summary>
    void Watch(double seconds)
    {
        const double glance = 5;
        Node gift = BattleSceneManager.Ins.Child("Unit/Gift");
        for (; seconds > 0; seconds -= glance)
        {
            fight.Run(Math.Min(seconds, glance));
            if (gift is { Active: true, Touchable: true }) Click(gift);
            if (Ui.Child("CenterUI/GiftAdsPopup/Popup/RewardButton") is { IsShown: true } more) Press(more, Interlude);
        }
    }

    bool IsSaving() => savesGold &= Data.r_quest_list.Select(Cost).FirstOrDefault(cost => cost.quest_level == 0)?.cost > Gold;

    bool BuyHeroLevel()
    {
        bool isBored = fight.Host.Clock.Real - lastPurchase > Boring && 10 * Data.r_tavin_level.CostAt(Data.p_tavin.Tavin_Level) < Gold;
        if (!isBored && !Wants(State.TUTORIAL.TAVIN_LEVEL_UP) && (double)onHero > ForTheHero * (double)(onHero + onQuests)) return false;
        Node button = Ui.Child("TavinInfo/Level/LevelUp/LevelUpButton_1");
        if (!button.IsShown) HeroPage("Level"); // he may have looked at the skills last
        return Pay(button, "btn_lvUp_on", ref onHero);
    }

    bool BuyQuestLevel()
    {
        r_quest? best = Data.r_quest_list.Where(q => Cost(q).quest_level < q.quest_maxLevel && Wait(q) < Patience).MinBy(q => Wait(q) + PaysBackIn(q));
        if (best == null || Wait(best) > 0) return false;
        Ui.QuestOpen();
        return Pay(Ui.Child("Quest").All<QuestCtr>().ElementAt(Data.r_quest_list.IndexOf(best)).Child("ButtonLevelUp"), "btn_up_on", ref onQuests);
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

    /// <summary>Taps a button that sells something for gold.</summary>
    bool Pay(Node button, string able, ref BigInteger spent)
    {
        BigInteger before = Gold;
        bool bought = Tap(button, able);
        spent += BigInteger.Max(0, before - Gold);
        return bought;
    }

    /// <summary>Taps a button that sells something, if it can.</summary>
    /// <param name="able">Its picture while it can; none for one that always does.</param>
    bool Tap(Node button, string? able = null)
    {
        if (!Reaches(button) || able != null && (!button.IsShown || button.Get<Sprite>().Image != able)) return false;
        Click(button);
        fight.Rest(0.1);
        Bought();
        return true;
    }

    /// <summary>Waits a moment for an answer that keeps him from touching the button.</summary>
    bool Reaches(Node button)
    {
        for (double patience = 2; patience > 0; patience -= 0.1)
        {
            if (button.Touchable && Scene.Find("ClickPrevention") is not { Active: true }) return true;
            fight.Rest(0.1);
        }
        return false;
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
        BigInteger dia = Data.GetMarkItemAmount(Items.Dia), tickets = Data.GetMarkItemAmount(Items.CompanionTicket);
        string? offer = tickets >= 10 ? "Ten/ButtonTicket" : tickets > 0 ? "One/ButtonTicket" : dia >= 380 && NextWish == null ? "Ten/ButtonDia" : dia >= 40 && Data.p_unit_list.Count < 4 ? "One/ButtonDia" : null;
        if (offer == null) return false;
        Ui.OpenScreen("Gacha");
        bool attacks = Wants(State.TUTORIAL.ATTACK_ANIMA_SUMMON) || summons++ % 2 == 0;
        Press(Ui.Child("Gacha/" + (attacks ? "ButtonAttacker" : "ButtonDeffender")), 0.05);
        Node button = Ui.Child($"Gacha/{(attacks ? "AttackerSummon" : "DeffenderSummon")}/Summon/{offer}");
        Click(button);
        fight.Rest(4);
        summoned += (double)(dia - Data.GetMarkItemAmount(Items.Dia));
        Close();
        Bought();
        return true;
    }

    int summons;

    /// <summary>Soul stones and essence make him stronger.</summary>
    void GrowHero()
    {
        HeroPage("Enhance");
        Node enhance = Ui.Child("TavinInfo/Enhance");
        while (Tap(enhance.Child("Enhance/ButtonEnhance"), "btn_up_on") || Tap(enhance.Child("Evolution/ButtonEvolution"), "btn_up_on")) { }
        HeroPage("Level");
    }

    static void PushOn()
    {
        if (Data.p_stage.boss_kill == 1) return;
        Data.StageBossKillChage(1);
        Events.PostNotification(EVENT_TYPE.BOSS_KILL_CHANGE, null);
    }
}
