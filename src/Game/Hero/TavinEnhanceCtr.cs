/*
 * Decides when the hero may enhance or evolve and asks the server for it. A click checks the rule
 * and the balance and sends what would be left; on code 1 the result handler calls Refresh, which
 * works out the next costs and redraws, and then tells the other screens. UISetting has to come
 * before init, since it finds the nodes that Refresh draws on.
 */
using System.Numerics;

namespace Game;

/// <summary>
/// The hero's enhances and evolutions. Soul stones buy enhances up to the next multiple of ten; there an evolution is due, which costs
/// essence too.
/// </summary>
public sealed partial class TavinEnhanceCtr : Component
{
    /// <summary>
    /// The costs of the next step. At the highest level they keep their last value, so check the
    /// level before using them.
    /// </summary>
    BigInteger enhanceNeedSoulStone, evolutionNeedSoulStone, evolutionNeedEssence;

    static int Enhance => Data.p_tavin.Tavin_Enhance;
    static int Evolution => Data.p_tavin.Tavin_Evolution;
    static BigInteger SoulStones => Data.GetMarkItemAmount(Data.r_tavin_enhance.Item_Id);
    static BigInteger Essence => Data.GetMarkItemAmount(Data.r_tavin_evolution.Item_Id);

    static bool IsEvolutionDue => HeroGrowth.IsEvolutionDue(Enhance, Evolution);

    /// <summary>
    /// A due evolution blocks enhancing and is required for evolving, so CanEnhance and CanEvolve
    /// are never both true.
    /// </summary>
    static bool CanEnhance => Enhance < HeroGrowth.HighestEnhance && !IsEvolutionDue;
    static bool CanEvolve => Evolution < HeroGrowth.HighestEvolution && IsEvolutionDue;

    /// <summary>Before the hero's values are told for the first time.</summary>
    public void UISetting()
    {
        FindWidgets();
        buttonEnhance.Clicked = ClickEnhance;
        buttonEvolution.Clicked = ClickEvolution;
        Events.AddListener(OnEvent, EVENT_TYPE.TAVIN_INFO_UPDATE, EVENT_TYPE.TAVIN_INFO_UPDATE_OPTION, EVENT_TYPE.TAVIN_INFO_UPDATE_LEVELUP,
            EVENT_TYPE.GET_ITEM);
    }

    /// <summary>Shows everything anew.</summary>
    public void init()
    {
        Refresh();
        Node.Active = true;
    }

    void Refresh()
    {
        if (Enhance < HeroGrowth.HighestEnhance) enhanceNeedSoulStone = Data.r_tavin_enhance.CostAt(Enhance);
        if (Evolution < HeroGrowth.HighestEvolution)
        {
            evolutionNeedSoulStone = Data.r_tavin_enhance.EvolutionCostAt(Evolution);
            evolutionNeedEssence = Data.r_tavin_evolution.CostAt(Evolution);
        }
        TavinEnhanceInfoUpdate();
        TavinEvolutionInfoUpdate();
        BalanceUpdate();
    }

    void BalanceUpdate()
    {
        GetSoulStoneUpdate();
        GetEssenceUpdate();
        EnhanceCostUIInfoUpdate();
        EvolutionCostUIInfoUpdate();
    }

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        // An item changes only balances and costs, and a hidden page can wait, because init
        // redraws them. The other events carry a unit as their first value; the attack is drawn
        // from it even while hidden, since Refresh leaves the attack out.
        if (type == EVENT_TYPE.GET_ITEM)
        {
            if (Node.IsShown) BalanceUpdate();
        }
        else if (values[0] is battle_unit { playerType: PlAYER_TYPE.PLAYER } hero) TavinAttackInfoUpdate(hero);
    }

    void ClickEnhance(Node? button)
    {
        Sound.Click();
        // The server is sent the balance after the purchase, not the price: 120 stones at a cost
        // of 50 send 70.
        BigInteger left = SoulStones - enhanceNeedSoulStone;
        if (left < 0 || !CanEnhance) return;
        // Block 0 is the multiple of ten itself, so at +23 the next one, for +24, is block 4.
        NextBlock(levelBlocks, Enhance % 10 + 1).Bounce();
        Requests.TavinEnhance(Enhance, left, EnhanceResult).Frees(button!, keepsTap: true);
    }

    void ClickEvolution(Node? button)
    {
        Sound.Click();
        BigInteger stones = SoulStones - evolutionNeedSoulStone, essence = Essence - evolutionNeedEssence;
        if (stones < 0 || essence < 0 || !CanEvolve) return;
        // Blocks 0 to Evolution - 1 are lit, so this index is the first dark one.
        NextBlock(evolutionBlocks, Evolution).Bounce();
        Requests.TavinEvolution(Evolution, stones, essence, EvolutionResult).Frees(button!);
    }

    void EnhanceResult(int code)
    {
        if (code != 1) return;
        Refresh();
        // The level is already the new one. A full ten leaves a remainder of 0 but has just lit
        // the row's last block, so +30 celebrates block 10 and +23 block 3.
        Celebrate(levelBlocks, Enhance % 10 == 0 ? 10 : Enhance % 10);
        Events.PostNotification(EVENT_TYPE.TAVIN_ENHANCE_UP, this);
        Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, this, TUTORIAL.TAVIN_ENHANCE, 0);
    }

    void EvolutionResult(int code)
    {
        if (code != 1) return;
        // Taken before the refresh and the notification, because the scene needs the old attack;
        // it reads the new one itself later.
        BigInteger attack = BattleSceneManager.Ins.unitCtr_Player.GetBattleUnit()!.Attack;
        Refresh();
        Events.PostNotification(EVENT_TYPE.TAVIN_EVOLUTION, this);
        EvolutionCtr.Show(Evolution, attack);
    }
}
