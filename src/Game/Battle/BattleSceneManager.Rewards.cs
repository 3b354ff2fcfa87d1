using System.Collections;
using System.Numerics;

namespace Game;

// What a kill pays. The amounts are worked out whenever something changes them, not at each kill.
public sealed partial class BattleSceneManager
{
    const int LoudCoins = 20;

    static readonly Wait BetweenPayouts = Wait.Seconds(0.1);

    /// <summary>Gold that the quests earn each second, and what follows from it.</summary>
    public BigInteger getGold { get; private set; }
    KillPay gold, elixir;
    Effect? goldEffect, elixirEffect;

    void GetGoldInfoUpdate() => gold = KillPay.Gold(getGold, Common.OptionValueSum);

    void GetElixirInfoUpdate() => elixir = KillPay.Elixir(r_stage, Data.p_stage.Cur_Stage, Common.OptionValueSum);

    /// <summary>Gold counts four times.</summary>
    internal static bool IsGoldBuffed => Data.p_buff.Get_Gold_Unlimit == 1 || Data.p_buff.Get_Gold >= Data.serverTime.Reset_Time;

    void GetReward(battle_unit dead)
    {
        if (isDungeon || isExpedition)
        {
            CountKill(dead);
            return;
        }
        bool moreGold = IsLucky(gold), moreElixir = IsLucky(elixir);
        int coins = dead.playerType switch { PlAYER_TYPE.BOSS => 6, PlAYER_TYPE.GOLDGIA => 10, _ => 2 };
        BigInteger goldPaid = gold.Of(dead.playerType) * (moreGold ? FightRule.Tenfold : 1) * (IsGoldBuffed ? FightRule.GoldBuff : 1);
        // Before the first quest monsters have no gold: then no coins fly either.
        if (isArena || Host.Preferences.Int("SETTING_DIRECT_DROP", 1) == 1)
            PlayCoinEffect(goldPaid.IsZero ? 0 : moreGold ? LoudCoins : coins, moreElixir ? LoudCoins : coins);
        Data.AddGold(goldPaid, effect: !goldPaid.IsZero);
        Data.AddElixir(elixir.Of(dead.playerType) * (moreElixir ? FightRule.Tenfold : 1));
        Data.AddAccountExp(r_stage.Get_Account_Exp);
        Data.p_info.monster_kill++;
        Data.mission_count.CountMonsterKill(1);
        Data.InfoDataSave();
        GiftInfoUpdate();
        Events.PostNotification(EVENT_TYPE.ITEM_DROP, this);
        Events.PostNotification(EVENT_TYPE.TUTORIAL_CHECK, this, TUTORIAL.MONSTER_KILL, 1);
    }

    static bool IsLucky(in KillPay pay) => Percent() <= pay.Tenfold;

    /// <summary>Coins and elixir fly out of the place where monsters fall.</summary>
    public void PlayCoinEffect(int gold, int elixir)
    {
        Burst(goldEffect, gold);
        Burst(elixirEffect, elixir);
        if (gold > 0 || elixir > 0) Sound.PlaySFX(gold >= LoudCoins ? SoundManager.SFX_STATE.SFX_REWARD_DROP_10 : SoundManager.SFX_STATE.SFX_REWARD_DROP, 1);
    }

    static void Burst(Effect? effect, int count)
    {
        if (effect == null || count <= 0) return;
        effect.Burst = count;
        effect.Play();
    }

    // They travel with the ground until they turn to the purse.
    void MakeCoins()
    {
        if (PrefabManager.Ins.PF_CoinEffect?.Make(Node) is not { } coins) return;
        coins.Position = new(180, goUnit.Y + 90);
        goldEffect = Coins(coins.Children[0], "TopUI/TopInfo/Gold/Icon");
        elixirEffect = Coins(coins.Children[1], "TopUI/TopInfo/Elixir/Icon");
    }

    Effect Coins(Node node, string purse)
    {
        var effect = node.Get<Effect>();
        (effect.Space, effect.Goal) = (battleBackGroundCtr.GetBgTrn(), Scene.uiManager?.Find(purse));
        return effect;
    }

    IEnumerator BossKill20Get()
    {
        BigInteger goldEach = gold.EachOfTwenty * (IsGoldBuffed ? FightRule.GoldBuff : 1), elixirEach = elixir.EachOfTwenty;
        for (int i = 0; i < FightRule.PayoutBosses; i++)
        {
            if (i > 0) yield return BetweenPayouts;
            Data.AddGold(goldEach);
            Data.AddElixir(elixirEach);
        }
    }
}
