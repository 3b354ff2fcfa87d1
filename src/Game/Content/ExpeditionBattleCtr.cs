/*
 * Follows an expedition's fight from event to event and reports how it stands. EXPEDITION_JOIN
 * fixes the step and draws the reward's item, EXPEDITION_KILL brings the number of beaten bosses,
 * EXPEDITION_BATTLE_END brings the last number and leads to the result, and EXPEDITION_END
 * finishes. InfoUpdate works the reward out from that number and sends a report each time.
 * ExpeditionBattleResultCtr reads the step, the reward and the beaten bosses from this panel, so
 * they have to stay as they are until it has filled itself.
 */
using System.Numerics;

namespace Game;

/// <summary>While an expedition's three bosses are fought: how far the hero is, and what of the step's reward he has earned.</summary>
public sealed class ExpeditionBattleCtr : OtherFightCtr, IPanel
{
    public r_expedition r_expedition { get; private set; } = null!;

    /// <summary>One of the step's three items, and how much of it is earned.</summary>
    public reward reward { get; private set; } = null!;

    /// <summary>Bosses that are beaten.</summary>
    public int Beaten { get; private set; }

    public bool IsWon => Beaten == FightPay.Bosses;

    public void Init() => Events.AddListener(OnEvent,
        EVENT_TYPE.EXPEDITION_JOIN, EVENT_TYPE.EXPEDITION_BATTLE_END, EVENT_TYPE.EXPEDITION_KILL, EVENT_TYPE.EXPEDITION_END);

    void OnEvent(EVENT_TYPE type, Component? sender, object?[] values)
    {
        switch (type)
        {
            case EVENT_TYPE.EXPEDITION_JOIN:
                r_expedition = (r_expedition)values[0]!;
                JoinInfoUpdate();
                break;
            case EVENT_TYPE.EXPEDITION_KILL:
                // The value is the total beaten so far, not one more kill: InfoUpdate stores it as
                // it comes.
                InfoUpdate((int)values[0]!);
                Child("Reward/Item").Bounce();
                break;
            case EVENT_TYPE.EXPEDITION_BATTLE_END:
                // Comes before the report, because Outcome and the final result read Beaten and
                // the reward that are set here.
                InfoUpdate((int)values[0]!);
                Report(ExpeditionResult, Child<ExpeditionBattleResultCtr>("Popup/ExpeditionResult"), Outcome());
                break;
            case EVENT_TYPE.EXPEDITION_END:
                End();
                break;
        }
    }

    void ExpeditionResult(Action<int>? done) => Requests.ExpeditionResult(r_expedition.Expedition_Id, reward, IsWon ? 1 : 0, done);

    /// <summary>
    /// Winning the last step of the table has a text of its own. A loss names the percentage left,
    /// and at least 1, so that a remainder rounded to 0 doesn't read like a win.
    /// </summary>
    string Outcome() => IsWon ? Message.GetMessage(r_expedition == Data.r_expedition_list[^1] ? "UI_EXPEDITION_END" : "UI_EXPEDITION_WON")
        : Message.GetMessage("UI_EXPEDITION_LOST", [$"{Math.Max(1, Scene.uiManager!.stageInfoCtr!.percentLeft)}"]);

    void JoinInfoUpdate()
    {
        int[] items = [r_expedition.Get_Reward_1, r_expedition.Get_Reward_2, r_expedition.Get_Reward_3];
        // The item is drawn once for the whole fight; later kills change only its count.
        reward = new reward(items[Host.Random.Next(items.Length)], 0);
        Begin();
        Child("Boss").ShowBosses(r_expedition);
        Child<Sprite>("Reward/Item/Sprite").Image = $"{reward.Item_Id}";
        // Needs the step and the reward from above. It also sends the first report, with no boss
        // beaten.
        InfoUpdate(0);
    }

    void InfoUpdate(int beaten)
    {
        BigInteger whole = ExpeditionCtr.Reward(r_expedition);
        Beaten = beaten;
        // The count is replaced, not added to, so the same number arriving with the last kill and
        // again with the end of the battle doesn't pay twice.
        reward.SetItem_Count(FightPay.Part(whole, beaten));
        Child("Boss").MarkBosses(beaten);
        Child<Label>("RewardInfo/LabelAmount").Text = Message.GetMessage("EXPEDITION_REWARD_EXPLAIN", [$"{whole}"]);
        Child<Label>("Reward/LabelAmount").Text = Message.GetMessage("REWARD_GET_AMOUNT", [$"{reward.Item_Count}"]);
        // Goes last, since the report is made from the Beaten and the reward just set. At the last
        // boss it already says that the fight is won.
        ExpeditionResult(done: null);
    }
}

/// <summary>How an expedition has ended.</summary>
public sealed class ExpeditionBattleResultCtr : FightResultCtr
{
    protected override EVENT_TYPE Over => EVENT_TYPE.EXPEDITION_END;

    public override string Gifts => "Reward";

    protected override void Fill()
    {
        ExpeditionBattleCtr fight = Scene.uiManager!.Panel<ExpeditionBattleCtr>()!;
        Child<Label>("TitleLabel").Text = Message.GetMessage("GOLEM_DUNGEON_RESULT_TITLE", [Message.GetMessage(fight.r_expedition.expedition_name_tk)]);
        Child("Boss").ShowBosses(fight.r_expedition);
        Child("Boss").MarkBosses(fight.Beaten);
        Child<Sprite>("Reward/Sprite").Image = $"{fight.reward.Item_Id}";
        Child<Label>("Reward/Count/Label").Text = $"x{fight.reward.Item_Count}";
        Sound.PlaySFX(fight.IsWon ? SoundManager.SFX_STATE.SFX_ARENA_WIN : SoundManager.SFX_STATE.SFX_ARENA_LOSE);
    }
}
