using System.Numerics;

namespace Tests;

public sealed partial class SimplePlayer
{
    const double Interlude = 5;

    /// <summary>Comes back to the game: takes what has come while he was away, and does what is due once a visit.</summary>
    public void Arrive(Fight again)
    {
        (fight, lastPurchase, hasMetGolems) = (again, 0, false);
        fight.Rest(2);
        if (Ui.Node.All<PF_OfflinePopupCtr>().FirstOrDefault() is { } away)
        {
            Press(away.Child("Panel/AdButton"), Interlude);
            Press(away.Child("Panel/GetButton"));
        }
        if (Data.p_info.monster_kill < FirstMonsters) return; // the first visit is for the fight
        BigInteger nextQuest = Data.r_quest_list.Select(Cost).FirstOrDefault(cost => cost.quest_level == 0)?.cost ?? 0;
        savesGold = nextQuest > Gold && nextQuest < 4 * Gold;
        // The hero fights on while his player looks around, so he gets stronger first.
        SpendGold();
        Improve(Items.Elixir);
        PushOn();
        LookAround();
    }

    /// <summary>Does what is due now and then: gifts, summons, shops, all that others do for him, and the fights that tickets open.</summary>
    public void LookAround()
    {
        TakeGifts();
        SummonForNothing();
        LookAroundShops();
        FeedFrog();
        ReadStories();
        SendExplorers();
        Build();
        if (Data.p_account.Player_Level >= b_guild_system.FirstLevel) VisitGuild();
        FightInArena();
        Climb();
        for (int summons = 0; summons < MostSummons && Summon(); summons++) BuyWishes();
        UseHighElixir();
        CareForCompanions();
    }

    /// <summary>The next quest pays more than all others together: when a few visits pay for it, he keeps his gold until then.</summary>
    bool savesGold;

    const int FirstMonsters = 100, MostSummons = 50;

    void TakeGifts()
    {
        Ui.OpenScreen("Attendance");
        fight.Rest(0.3);
        Close();
        Press(Ui.Panel<TopLeftInfoCtr>()!.Child("SpecialGift"));
        Press(Ui.Child("CenterUI/SpecialRewardPopup/Popup/AdsButton"), Interlude);
        Ui.OpenScreen("Mail");
        fight.Rest(0.3);
        Press(Ui.Child("Mail/Popup/AllReceiveButton"));
        Close();
    }

    /// <summary>Whoever comes for an advertisement, a full gauge or a ticket of the old theatre.</summary>
    void SummonForNothing()
    {
        foreach ((string tab, string page) in ((string, string)[])[("ButtonAttacker", "AttackerSummon"), ("ButtonDeffender", "DeffenderSummon"), ("ButtonAncient", "AcientSummon")])
        {
            Ui.OpenScreen("Gacha");
            Press(Ui.Child("Gacha/" + tab));
            Node cards = Ui.Child("Gacha/" + page);
            if (cards.Child("Mileage/HighlightEffect").Active) Press(cards.Child("Mileage"), 1);
            Press(cards.Child("Summon/Ad/ButtonAds"), Interlude + 4);
            Close();
            for (int i = 0; i < MostTaps && page[0] == 'A' && page[1] == 'c' && Data.GetMarkItemAmount(Items.AncientTicket) is var tickets && tickets > 0; i++)
            {
                Ui.OpenScreen("Gacha");
                Press(Ui.Child("Gacha/" + tab));
                Press(cards.Child($"Summon/{(tickets >= 10 ? "Ten" : "One")}/ButtonTicket"), 4);
                Close();
            }
        }
    }

    void FeedFrog()
    {
        if (Data.GetMarkItemAmount(Items.Waffle) < 1) return;
        Ui.OpenScreen("FrogShop");
        fight.Rest(0.5);
        while (Data.GetMarkItemAmount(Items.Waffle) is var waffles && waffles >= 1)
        {
            Press(Ui.Child("FrogShop/Feed/" + (waffles >= 10 ? "TenButton" : "OneButton")), 0.5);
            if (Data.GetMarkItemAmount(Items.Waffle) == waffles) break;
        }
        Press(Ui.Child("FrogShop/Button/Store"));
        Node dia = Ui.Child("FrogShop/Exchange/ScrollView/Grid").Children[0].Child("BuyButton");
        for (int i = 0; i < MostTaps && dia.Get<Sprite>().Image == "btn_up_on"; i++)
        {
            Press(dia, 0.05);
            Press(Ui.Child("FrogShop/Confirm/Popup/BuyButton"));
        }
        Close();
    }

    void ReadStories()
    {
        if (!Ui.Panel<StoryCtr>()!.NewMarkCheck()) return;
        foreach (string shelf in (ReadOnlySpan<string>)["Main", "Side"])
        {
            Ui.OpenScreen("Story");
            Press(Ui.Child("Story/Select/" + shelf));
            foreach (Node story in Ui.Child("Story").All<StoryCtr.StoryButtonCtr>().Select(row => row.Node).Where(row => row.IsShown && row.Child("New").Active).ToList()) Press(story);
            Close();
        }
    }

    /// <summary>Presses a button and says yes to its question; what he was asked before he ignores.</summary>
    void Press(Node button, double wait = 0.2)
    {
        if (Question != null) PopupManager.Ins.DestroyPopUpOneBtn(null);
        if (!button.IsShown || !Reaches(button)) return;
        Click(button);
        if (Question is { } asked) Click(asked.Child("Panel/YesButton"));
        fight.Rest(wait);
    }

    static Node? Question => Scene.popup_top.Find("PF_CommonYesNo");

    static void Click(Node button) => button.Clicked!(button);
}
