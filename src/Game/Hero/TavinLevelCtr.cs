/*
 * Sells the hero's levels in steps of 1, 10 and 100 and keeps the panel in line with gold, bonuses
 * and the hero's stats. The first init wires the buttons and events; after that OnEvent picks what
 * to redraw for each event. LevelCostUpdate works out the prices and ends by recolouring the
 * buttons, so whatever changes a price or the level limit has to go through it. A click runs
 * LevelUp, which asks the server and takes the gold only once the answer is 1.
 */
using System.Numerics;

namespace Game;

/// <summary>The hero's level: his values, his picture, and the levels that gold buys.</summary>
public sealed partial class TavinLevelCtr : Component
{
    /// <summary>
    /// Has to be at least the largest step in steps, because the prices are looked up by number of
    /// levels in an array of this size plus one.
    /// </summary>
    const int LargestStep = 100;

    /// <summary>One of the buttons that sell levels.</summary>
    sealed class Step(int levels, Node buttons)
    {
        public readonly int Levels = levels;
        public readonly Node Button = buttons.Child($"LevelUpButton_{levels}"), Max = buttons.Child($"LevelUpButton_{levels}_Max");
        /// <summary>
        /// Price of all the step's levels together, valid as of the last LevelCostUpdate.
        /// </summary>
        public BigInteger Cost;
    }

    Step[] steps = [];

    static BigInteger Gold => Data.GetMarkItemAmount(Items.Gold);

    /// <summary>The highest level that can be bought; bonuses raise it.</summary>
    static int HighestLevel => Data.r_tavin_level.Max_Level
        + Math.Min(Num.OptionValueConversionInt(Common.OptionValueSum(OPTION.TAVIN_MAX_LEVEL_UP)), Data.r_tavin_level.Option_Max_Level);

    /// <summary>Shows everything anew.</summary>
    public void init()
    {
        UISetting();
        LevelCostUpdate();
        SetPlayer();
        TavinEvolutionInfoUpdate();
        Node.Active = true;
    }

    void UISetting()
    {
        // init may run again, but the listeners and click handlers must be attached only once;
        // filled steps mark that this is done.
        if (steps.Length > 0) return;
        Node buttons = Child("LevelUp");
        ink = Child<Label>("Stat/Attack/Label").Colour;
        steps = [new(1, buttons), new(10, buttons), new(100, buttons)];
        foreach (Step step in steps)
        {
            step.Button.Clicked = button => LevelUp(step, button);
            step.Button.Add<Repeating>();
        }
        Events.AddListener(OnEvent, EVENT_TYPE.GET_GOLD, EVENT_TYPE.TAVIN_INFO_UPDATE, EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION,
            EVENT_TYPE.TAVIN_INFO_UPDATE_LEVELUP, EVENT_TYPE.COSTUME_WEAR, EVENT_TYPE.GUILD_TREASURE_UPDATE);
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            // Gold changes no price, so recolouring the buttons is enough.
            case EVENT_TYPE.GET_GOLD: LevelButtonInfoUpdate(); return;
            case EVENT_TYPE.GUILD_TREASURE_UPDATE: LevelCostUpdate(); return;
            case EVENT_TYPE.COSTUME_WEAR: SetPlayer(); return;
        }
        // The remaining events carry the unit that changed; units other than the player's don't
        // concern this panel.
        if (values[0] is not battle_unit { playerType: PlAYER_TYPE.PLAYER } hero) return;
        // Null means that the event names no single option, and then both the level and the stats
        // are redrawn.
        OPTION? changed = type == EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION ? (OPTION)values[1]! : null;
        if (changed is null or OPTION.TAVIN_LEVEL_UP) TavinLevelInfoUpdate();
        if (changed is not { } option || Common.isOptionBattleStat(option)) TavinStatInfoUpdate(hero);
        // Cleared only after the stats above were written, since Say needs the strength to make
        // them leap; later updates then change quietly.
        if (type == EVENT_TYPE.TAVIN_INFO_UPDATE_LEVELUP) jump = 0;
        // A level-up event isn't priced here, because LevelUpResult does that itself.
        if (type == EVENT_TYPE.TAVIN_INFO_UPDATE || changed is OPTION.TAVIN_LEVEL_UP_COST_DOWN or OPTION.TAVIN_MAX_LEVEL_UP) LevelCostUpdate();
    }

    /// <summary>Works out the prices anew. Those of the levels ahead follow from the server's price for the next one.</summary>
    void LevelCostUpdate()
    {
        // Index n is the price of the next n levels together, so the array needs 101 places for n
        // = 100.
        var sums = new BigInteger[LargestStep + 1];
        Num.SumPrices(Data.r_tavin_level_cost.cost_gold, Data.r_tavin_level.Add_Gold_Rate, Common.OptionValueSum(OPTION.TAVIN_LEVEL_UP_COST_DOWN), sums);
        foreach (Step step in steps)
        {
            step.Cost = sums[step.Levels];
            step.Max.Active = !Fits(step);
            step.Button.Active = Fits(step);
            Label gold = step.Button.Child<Label>("LabelGold");
            gold.Text = Num.MarkNum(step.Cost);
            TextLine.Centre(step.Button.Child("Coin"), gold);
            step.Button.Child<LabelTranslationCtr>("Label").SetTranslation("UI_LEVEL_UP");
            TextLine.Centre(step.Button.Child("Label"), step.Button.Child<Label>("LabelLevel"));
        }
        LevelButtonInfoUpdate();
    }

    /// <summary>
    /// With level 95 and a highest level of 100, the step of 1 fits, while those of 10 and 100 give
    /// way to their Max nodes.
    /// </summary>
    static bool Fits(Step step) => Data.p_tavin.Tavin_Level + step.Levels <= HighestLevel;

    void LevelUp(Step step, Node? button)
    {
        // The price is held from the click on, because LevelCostUpdate may replace step.Cost
        // before the answer comes; the amount taken is then the one the request was reckoned with.
        BigInteger cost = step.Cost, left = Gold - cost;
        if (button == null || left < 0 || !Fits(step)) return;
        Sound.Click();
        Child("TavinBackSprite").Bounce(0.04f);
        Requests.TavinLevelUp(Data.p_tavin.Tavin_Level, step.Levels, left, code =>
        {
            if (code >= 1) (lights ??= new(this, AbovePanel)).Play(step.Button, Child("TavinBackSprite"), step.Levels);
            if (code != 1) return;
            // Must be set before LevelUpResult posts its events, so that stats redrawn in their
            // course can leap.
            jump = step.Levels switch { 1 => 0.12f, 10 => 0.28f, _ => 0.5f };
            LevelUpResult(cost);
        }).Frees(button, keepsTap: true);
    }

    void LevelUpResult(BigInteger cost)
    {
        // The gold goes first, so that the buttons recoloured by LevelCostUpdate are measured
        // against what is left.
        Data.MinusGold(cost, effect: false);
        Events.PostNotification(EVENT_TYPE.CONSUM_GOLD_EFFECT, this, cost);
        LevelCostUpdate();
        Events.PostNotification(EVENT_TYPE.TAVIN_LEVEL_UP, this);
        Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, this, TUTORIAL.TAVIN_LEVEL_UP, 0);
    }
}
