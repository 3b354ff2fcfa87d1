/*
 * Repeats the player's best visit a number of times, without a fight. Open keeps quarry, record
 * and runs, and InfoUpdate works out the amounts from them. Those same amounts are shown, added to
 * the balances by Sweep, and announced by SweepResult, so they must not change in between.
 */
using System.Numerics;

namespace Game;

/// <summary>Shows what the player's best visit would bring again, and takes it for tickets.</summary>
public sealed class GolemDungeonSweepPopupCtr : ScreenPopup
{
    p_dungeon p_dungeon = null!;
    int Count;
    BigInteger[] amounts = [];

    public r_dungeon Quarry { get; private set; } = null!;

    protected override void OnCreated()
    {
        OnClick("CloseButton", Close);
        OnClick("ButtonSweep", Sweep);
    }

    public void Open(r_dungeon quarry, p_dungeon record, int runs)
    {
        (Quarry, p_dungeon, Count) = (quarry, record, runs);
        Show();
        Child("DungeonView/View").ShowQuarry(quarry);
        InfoUpdate();
    }

    void InfoUpdate()
    {
        // The pay of one visit with the best kills, times the runs: 30 for one visit and 3 runs
        // make 90.
        amounts = [.. FightPay.Of(Quarry, p_dungeon.Max_Monster_Kill, p_dungeon.Max_Boss_Kill, Common.OptionValueSum).Select(amount => amount * Count)];
        for (int i = 0; i < amounts.Length; i++) Reward(i).Child<Label>("Label").Text = "x" + Num.MarkNum(amounts[i]);
        // Only the third gift is hidden at zero, and that before the row is laid out.
        Reward(2).Active = !amounts[2].IsZero;
        Child<Table>("Reward/Reward").LayOut();
        Child<Label>("ButtonSweep/Label").SetText($"x{Count}");
        Child<LabelTranslationCtr>("LabelMessage").SetTranslation("GOLEMDUNGEON_SWEEP_MESSAGE", [$"{Count}"]);
    }

    Node Reward(int i) => Child($"Reward/Reward/Reward{i + 1}");

    void Sweep(Node? button)
    {
        Sound.Click();
        // Pairs gifts and amounts by position, so both must keep the same order. The server gets
        // new balances: 100 held and 90 won are sent as 190.
        BigInteger[] totals = [.. FightPay.GolemGifts.Zip(amounts, (item, amount) => Data.GetMarkItemAmount(item) + amount)];
        Requests.GolemDungeonSweep(Quarry.dungeon_id, Count, Data.GetMarkItemAmount(Items.GolemTicket) - Count, totals, SweepResult);
    }

    void SweepResult(int code)
    {
        if (code != 1) return;
        Node.Active = false;
        string[] said = [.. amounts.Select(amount => "x" + Num.MarkNum(amount))];
        Events.PostNotification(EVENT_TYPE.GOLEMDUNGEON_SWEEP_RESULT_POPUP_OPEN, this, said[0], said[1], said[2]);
        Requests.MissionCheckPlus(MissionId.GolemVisits, Count);
        // Kills count for each run: a best of 40 monsters and 1 boss, swept 3 times, adds 123.
        Data.mission_count.CountGolemKill(Count * (p_dungeon.Max_Monster_Kill + p_dungeon.Max_Boss_Kill));
    }
}
