/*
 * Draws the rewards of one or more runs at once and sends them in a single request. Open fixes the
 * step and the number of runs; Sweep draws, sends and, on the answer 1, posts the list, which
 * ExpeditionCtr then shows.
 */
using System.Numerics;

namespace Game;

/// <summary>Repeats a step that the player knows. For each ticket one of the step's three items is drawn.</summary>
public sealed class ExpeditonSweepCtr : ScreenPopup
{
    r_expedition r_expedition = null!;
    int count;

    protected override void OnCreated()
    {
        OnClick("ButtonClose", Close);
        OnClick("ButtonSweep", Sweep);
    }

    public void Open(r_expedition step, int runs)
    {
        (r_expedition, count) = (step, runs);
        Show();
        Child<Label>("LabelMessage").Text = Message.GetMessage("EXPEDITION_SWEEP_MESSAGE", [Message.GetMessage(step.expedition_name_tk)]);
        Child<Label>("ButtonSweep/LabelAmount").SetText($"x{count}");
        Child<LabelTranslationCtr>("Reward/LabeAmount").SetTranslation("EXPEDITION_REWARD_EXPLAIN", [$"{ExpeditionCtr.Reward(step)}"]);
    }

    void Sweep(Node? button)
    {
        Sound.Click();
        // An item that isn't drawn stays in the list with 0, because SweepExpedition reads the
        // entries by index.
        List<reward> rewards = [new(r_expedition.Get_Reward_1, 0), new(r_expedition.Get_Reward_2, 0), new(r_expedition.Get_Reward_3, 0)];
        BigInteger each = ExpeditionCtr.Reward(r_expedition);
        for (int i = 0; i < count; i++)
        {
            // Each run gives the whole reward to one entry: ten runs at 50 may end as 200, 0 and
            // 300.
            reward drawn = rewards[Host.Random.Next(rewards.Count)];
            drawn.SetItem_Count(drawn.Item_Count + each);
        }
        Requests.SweepExpedition(r_expedition.Expedition_Id, Items.ExpeditionTicket, Data.GetMarkItemAmount(Items.ExpeditionTicket) - count, rewards, code =>
        {
            if (code != 1) return;
            Node.Active = false;
            Events.PostNotification(EVENT_TYPE.EXPEDITION_SWEEP_REULST, this, rewards);
        });
    }
}
