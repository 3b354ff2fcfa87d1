/*
 * Keeps the score of a visit to the golems and shows it, driven by events. Joining sets the
 * quarry, the counts and the best visit so far; each kill raises a count and has InfoUpdate work
 * out the pay, redraw and store the standing; the end of the battle reports the result. The result
 * popup reads its figures from this panel, so they stay until the next visit begins. Joining must
 * come first, since the other steps need the quarry.
 */
using System.Numerics;

namespace Game;

/// <summary>While golems are fought: who has been met, what that has brought so far, and the player's best visit, which he wants to beat.</summary>
public sealed class GolemDungeonBattleCtr : OtherFightCtr, IPanel
{
    int dungeon_battle_uid;
    /// <summary>
    /// The pay for the counts so far, in the order of FightPay.GolemGifts; InfoUpdate replaces it
    /// as a whole.
    /// </summary>
    BigInteger[] amounts = [];

    public r_dungeon r_dungeon { get; private set; } = null!;
    public int golemKill { get; private set; }
    public int cristalGolemKill { get; private set; }

    /// <summary>How many were met on the best visit before this one.</summary>
    public int Best { get; private set; }

    public int AllKill => golemKill + cristalGolemKill;

    /// <summary>What the golems have given, as it is written.</summary>
    public IReadOnlyList<string> Rewards => [.. amounts.Select(amount => "x" + Num.MarkNum(amount))];

    public void Init() => Events.AddListener(OnEvent, EVENT_TYPE.GOLEMDUNGEON_JOIN, EVENT_TYPE.GOLEM_KILL, EVENT_TYPE.CRISTALGOLEM_KILL,
        EVENT_TYPE.GOLEMDUNGEON_BATTLE_END, EVENT_TYPE.GOLEMDUNGEON_END);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.GOLEMDUNGEON_JOIN:
                (r_dungeon, dungeon_battle_uid, golemKill, cristalGolemKill) = ((r_dungeon)values[0]!, (int)values[3]!, 0, 0);
                // Taken at the start, because the reply to the result replaces the record with one
                // that may already include this visit. A quarry without a record gives 0.
                Best = Data.p_dungeon_list.Find(d => d.dungeon_id == r_dungeon.dungeon_id) is { } best ? best.Max_Monster_Kill + best.Max_Boss_Kill : 0;
                Begin();
                InfoUpdate();
                break;
            case EVENT_TYPE.GOLEM_KILL:
                golemKill++;
                InfoUpdate("GolemKill");
                break;
            case EVENT_TYPE.CRISTALGOLEM_KILL:
                cristalGolemKill++;
                InfoUpdate("CristalGolemKill");
                break;
            case EVENT_TYPE.GOLEMDUNGEON_BATTLE_END:
                Report(GolemDungeonResult, Child<GolemDungeonResultCtr>("Popup/DungeonResult"), Message.GetMessage("UI_GOLEM_REWARD"));
                break;
            case EVENT_TYPE.GOLEMDUNGEON_END:
                End();
                break;
        }
    }

    /// <param name="met">Who has just been met.</param>
    void InfoUpdate(string? met = null)
    {
        // Worked out anew from the full counts rather than added up kill by kill. It must precede
        // the texts and GolemDungeonResult, which both read amounts.
        amounts = FightPay.Of(r_dungeon, golemKill, cristalGolemKill, Common.OptionValueSum);
        Node info = Child("BattleInfo/Info");
        ShowCounts(info, "CristalGolemKill");
        // To match the best is not to beat it: with a best of 12, the twelfth golem still shows
        // UI_GOLEM_TO_BEAT and the thirteenth UI_GOLEM_BEATEN.
        string toBeat = Best == 0 ? "UI_GOLEM_FIRST" : AllKill > Best ? "UI_GOLEM_BEATEN" : "UI_GOLEM_TO_BEAT";
        Child<Label>("BattleInfo/Best/Label").Text = Message.GetMessage(toBeat, [$"{Best}"]);
        // With a best of 12, 6 fill half and 15 are capped at 1. A best of 0 is set apart, as it
        // cannot be divided by.
        Child<Sprite>("BattleInfo/Best/ForeSprite").FillSmoothly(Best == 0 ? 0 : Math.Min(1, (float)AllKill / Best));
        for (int i = 0; i < amounts.Length; i++) Child<Label>($"RewardInfo/Reward/Reward{i + 1}/LabelBG/Label").Text = Rewards[i];
        // No callback means that the fight goes on: the standing is then kept on the device, so
        // that a game that ends now still has a result. It runs at the start too, with both counts
        // at 0.
        GolemDungeonResult(done: null);
        if (met == null) return;
        info.Child(met + "/LabelValue").Bounce();
        info.Child("AllKill/LabelValue").Bounce();
        // Reached right after a kill, so AllKill is at least 1 and this happens at 10, 20 and so
        // on.
        if (AllKill % 10 == 0) Child("RewardInfo/Reward/Reward3/Icon").Bounce(0.3f, 0.35);
        // True for a single kill of the visit, the one that passes the best: after 12, the
        // thirteenth. A first visit has nothing to pass.
        if (AllKill != Best + 1 || Best == 0) return;
        Child("BattleInfo/Best").Bounce(0.12f, 0.4);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_ENHANCE_SUCCESS);
    }

    /// <summary>Writes how many were met.</summary>
    /// <param name="crystals">The name of the crystal golems' place there.</param>
    public void ShowCounts(Node info, string crystals)
    {
        // The total and the golems have the same names in both views; the crystal golems' place
        // does not, so the caller names it.
        foreach ((string name, int count) in (ReadOnlySpan<(string, int)>)[("AllKill", AllKill), ("GolemKill", golemKill), (crystals, cristalGolemKill)])
            info.Child<Label>(name + "/LabelValue").Text = Message.GetMessage("GOLEM_KILLCOUNT2", [$"{count}"]);
    }

    /// <summary>
    /// Sends what the player will own, not what he gains: 100 held and 15 earned make 115. The
    /// pairing goes by place, so amounts must keep the order of GolemGifts.
    /// </summary>
    void GolemDungeonResult(Action<int>? done) => Requests.GolemDungeonResult(dungeon_battle_uid, r_dungeon.dungeon_id, golemKill, cristalGolemKill,
        [.. FightPay.GolemGifts.Zip(amounts, (item, amount) => Data.GetMarkItemAmount(item) + amount)], done);
}

/// <summary>What a visit to the golems has brought, and whether it was the best one.</summary>
public sealed class GolemDungeonResultCtr : FightResultCtr
{
    protected override EVENT_TYPE Over => EVENT_TYPE.GOLEMDUNGEON_END;

    public override string Gifts => "RewardInfo/Reward";

    protected override void Fill()
    {
        // The figures come from the fight's panel, which resets them when the next visit is joined
        // and not when this one ends.
        GolemDungeonBattleCtr fight = Scene.uiManager!.Panel<GolemDungeonBattleCtr>()!;
        Child<Label>("Title/Label").Text = Message.GetMessage("GOLEM_DUNGEON_RESULT_TITLE", [Message.GetMessage(fight.r_dungeon.dungeon_name_tk)]);
        Child("DungeonView/View").ShowQuarry(fight.r_dungeon);
        fight.ShowCounts(Child("BattleInfo/Info"), "CristalColemKill");
        Child<Table>("RewardInfo/Reward").ShowGifts(fight.Rewards);
        // A tie is no best visit. On a first visit one golem is enough, while none at all is not.
        bool isBest = fight.AllKill > fight.Best;
        Child("Best").Mark(isBest);
        Sound.PlaySFX(isBest ? SoundManager.SFX_STATE.SFX_ARENA_WIN : SoundManager.SFX_STATE.SFX_GET_REWARD);
    }
}
