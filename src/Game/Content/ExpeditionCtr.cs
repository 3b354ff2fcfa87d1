/*
 * Shows the step that the player has reached and the one below it, and opens the popups that spend
 * tickets on them. Refresh does the main work for both Open and Renew: it looks the two steps up,
 * shows or hides their panels and fills them. The popups send the requests themselves and answer
 * with events: a finished sweep updates the tickets here and opens its result, and the end of a
 * fight has the UI manager open the expedition again. The scenery is loaded when a step is shown
 * without one, and released when the screen is hidden.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Game;

/// <summary>The expedition's stairs: the step on which the player fights next, and the one below it, which he can repeat quickly.</summary>
public sealed class ExpeditionCtr : ScreenPopup, IPanel, IScreen, IRenewed
{
    /// <summary>
    /// The order matters: the first entry fills Top/Cost1, the fourth Top/Cost4.
    /// </summary>
    static readonly int[] Purses = [Items.ExpeditionTicket, Items.Plank, Items.Nail, Items.Brick];

    static readonly SKColor Ink = new(93, 43, 1), Lack = new(212, 44, 44);

    /// <summary>None when the player stands at the end of the stairs, or at their foot.</summary>
    r_expedition? r_expedition, r_before_expedition;

    static BigInteger Tickets => Data.GetMarkItemAmount(Items.ExpeditionTicket);

    /// <summary>The whole reward of a step.</summary>
    public static BigInteger Reward(r_expedition step) => FightPay.Of(step, Common.OptionValueSum(OPTION.EXPEDITION_MATERIAL_GET_UP));

    public void Init() => Events.AddListener(OnEvent, EVENT_TYPE.EXPEDITION_SWEEP_REULST, EVENT_TYPE.EXPEDITION_END);

    protected override void OnCreated()
    {
        OnClick("ButtonClose", Close);
        OnClick("CurExpedition/ButtonJoin", Join);
        OnClick("BeforeExpedition/ButtonSweep", _ => Sweep(1));
        OnClick("BeforeExpedition/ButtonSweep10", _ => Sweep(10));
    }

    public void Open()
    {
        Show();
        Scene.uiManager!.Raise(Node, UIManager.RaisedTop);
        BattleSceneManager.Ins.unitCtr_Player.SaveStrength();
        Refresh();
    }

    protected override void OnHidden()
    {
        base.OnHidden();
        foreach (SceneryView view in Child("CurExpedition/Place").All<SceneryView>())
        {
            view.Land?.Release();
            // InfoCurExpeditionUpdate loads scenery only where it finds none, so this makes the
            // next opening load it again.
            view.Land = null;
        }
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.EXPEDITION_END:
                Scene.uiManager!.ExpeditionOpen();
                break;
            case EVENT_TYPE.EXPEDITION_SWEEP_REULST:
                // The sweep has used up tickets, so the purses and buttons are brought up to date
                // before the result covers them.
                ButtonInfoUpdate();
                Child<ExpeditionResultCtr>("Popup/ExpeditionResult").Open((List<reward>)values[0]!);
                break;
        }
    }

    /// <summary>Also a result that has come late may have opened the next step.</summary>
    public void Renew() => Refresh();

    void Refresh()
    {
        int reached = Data.p_expedition.Expedition_Id;
        // Kept before the field is overwritten: the bosses and the open popups below depend on
        // whether the step has changed.
        r_expedition? before = r_expedition;
        r_expedition = Data.r_expedition_list.Find(e => e.Expedition_Id == reached);
        // With 5 reached, the two steps are 5 and 4. At the foot of the stairs nothing has the
        // lower number, so this is null and the panel is hidden; past the last step it is the line
        // above that finds nothing, and End is shown.
        r_before_expedition = Data.r_expedition_list.Find(e => e.Expedition_Id == reached - 1);
        Child("CurExpedition").Active = r_expedition != null;
        Child("End").Active = r_expedition == null;
        Child("BeforeExpedition").Active = r_before_expedition != null;
        if (r_expedition != null) InfoCurExpeditionUpdate(r_expedition, isOther: r_expedition != before);
        if (r_before_expedition != null) ShowStep("BeforeExpedition", r_before_expedition);
        ButtonInfoUpdate();
        // Renew may come while a popup is asking. If the step is the same, the question still
        // holds and stays open.
        if (before == null || r_expedition == before) return;
        Child("Popup/ExpeditionJoin").Active = Child("Popup/ExpeditionSweep").Active = false; // they ask about the steps of before
    }

    void InfoCurExpeditionUpdate(r_expedition step, bool isOther)
    {
        ShowStep("CurExpedition", step);
        // The hit points are kept as text and read as a BigInteger, in the invariant culture so
        // that the device's language has no say. Text that isn't a number throws.
        BigInteger hp = BigInteger.Parse(step.Foe_Hp, CultureInfo.InvariantCulture);
        Child<Label>("CurExpedition/LabelHp").Text = Num.MarkNum(Num.ReduceValue(hp, Common.OptionValueSum(OPTION.EXPEDITION_MONSTER_HP_REDUCE)));
        // One view answers for all of them, because they are set and cleared together. Scenery
        // that is still there is kept, so a refresh doesn't load it again.
        if (Child<SceneryView>("CurExpedition/Place/Behind").Land == null)
        {
            Scenery? land = BattleBackGroundCtr.Load(step.continent_id);
            foreach (SceneryView view in Child("CurExpedition/Place").All<SceneryView>()) view.Land = land;
        }
        // Bosses are set up only for a step that wasn't shown before; the first refresh counts as
        // such, since the field was null.
        if (isOther) Child("CurExpedition/Boss").ShowBosses(step);
    }

    void ShowStep(string where, r_expedition step)
    {
        Child<LabelTranslationCtr>(where + "/TitleLabel").SetTranslation(step.expedition_name_tk);
        Child<LabelTranslationCtr>(where + "/Reward/LabeAmount").SetTranslation("EXPEDITION_REWARD_EXPLAIN", [$"{Reward(step)}"]);
    }

    void ButtonInfoUpdate()
    {
        for (int i = 0; i < Purses.Length; i++) Child<Label>($"Top/Cost{i + 1}/Label").Text = Num.MarkNum(Data.GetMarkItemAmount(Purses[i]));
        // Each button is measured against its own price: with 4 tickets the fight and the single
        // sweep can be paid, the tenfold one can't.
        foreach ((string button, int price) in (ReadOnlySpan<(string, int)>)[("CurExpedition/ButtonJoin", 1), ("BeforeExpedition/ButtonSweep", 1), ("BeforeExpedition/ButtonSweep10", 10)])
            Child(button).ShowTickets(Tickets >= price, "ok_btn2", Ink, "ok_btn3", Lack);
    }

    void Join(Node? button)
    {
        if (Tickets < 1) return;
        Sound.Click();
        // The step can't be null here: the button lies in CurExpedition, which Refresh hides when
        // there is no step.
        Child<ExpeditonJoinCtr>("Popup/ExpeditionJoin").Open(r_expedition!);
    }

    void Sweep(int runs)
    {
        // With 9 tickets Sweep(1) goes on, while Sweep(10) ends here without a sound.
        if (Tickets < runs) return;
        Sound.Click();
        Child<ExpeditonSweepCtr>("Popup/ExpeditionSweep").Open(r_before_expedition!, runs);
    }

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        Scene.uiManager!.ContentsOpen();
    }
}
