/*
 * Fills one mailbox row from a letter and takes that letter when the row's button is pressed. Init
 * has to run before a click, because Receive works on the letter it stored. A click sends a copy
 * in which each amount is a running total. Code 1 leads to Received, which tells the rest of the
 * game, and any other code goes to MailCtr.Renew.
 */
using System.Numerics;

namespace Game;

/// <summary>A letter in the mailbox.</summary>
public sealed class MailItemCtr : Component
{
    const int Hour = 3600, Day = 24 * Hour;

    p_mail p_mail = null!;

    protected override void OnCreated() => OnClick("ReceiveButton", Receive);

    public void Init(p_mail _p_mail)
    {
        p_mail = _p_mail;
        Child<Label>("Title").Text = Message.GetMessage(p_mail.mail_title);
        // The rest is cut off, not rounded: 90000 seconds read as 1 day and 7199 as 1 hour. Below
        // 3600, zero and negative values included, the under-hour text stands.
        Child<Label>("ReceiveButton/Remain").Text = SetRemain(Data.SecondsUntil(p_mail.expire_time));
        foreach ((int i, reward_item reward) in MailCtr.RewardsOf(p_mail).Index())
        {
            Node slot = Child($"Rewards/Reward{i + 1}");
            // An empty slot has id 0. It is hidden but still counted, so reward i stays with node
            // Reward{i + 1}.
            slot.Active = reward.Item_Id != 0;
            if (!slot.Active) continue;
            slot.Get<Sprite>().Image = ItemBoxCtr.BoxOf(reward.Item_Id);
            slot.Child<Sprite>("Sprite").Image = $"{reward.Item_Id}";
            slot.Child<Label>("Count/Label").Text = Message.GetMessage("COMMON_COUNT", [Num.MarkNum(reward.Item_Count)]);
        }
        Child<Table>("Rewards").LayOut();
    }

    /// <summary>How long it can still be taken, in whole days or hours.</summary>
    public static string SetRemain(int seconds) => seconds switch
    {
        >= Day => Message.GetMessage("MAIL_REMAIN_DAY", [$"{seconds / Day}"]),
        >= Hour => Message.GetMessage("MAIL_REMAIN_HOUR", [$"{seconds / Hour}"]),
        _ => Message.GetMessage("MAIL_REMAIN_UNDER_HOUR"),
    };

    void Receive(Node? button)
    {
        Sound.Click();
        // By the time it is taken, this row may show another one.
        List<reward_item> rewards = [.. MailCtr.RewardsOf(p_mail).Where(r => r.Item_Id != 0)];
        Requests.ReceiveMail(WithTotals(p_mail), code =>
        {
            if (code == 1) Received(rewards);
            else MailCtr.Renew(code);
        }).Frees(button!);
    }

    // What the player has of each item after each slot.
    static p_mail WithTotals(p_mail mail)
    {
        p_mail copy = new(mail);
        Dictionary<int, BigInteger> totals = [];
        foreach ((int i, reward_item reward) in MailCtr.RewardsOf(mail).Index())
        {
            int id = copy.arr_reward_id[i] = reward.Item_Id;
            // The owned amount is the start only when an item first appears. With 100 owned and
            // two slots of 10 and 5 of it, the slots get 110 and 115.
            if (id != 0) totals[id] = totals.GetValueOrDefault(id, Data.GetMarkItemAmount(id)) + reward.Item_Count;
            // An empty slot keeps its own amount, since ReceiveMail parses the amount of every
            // slot.
            copy.arr_reward_amount[i] = id == 0 ? mail.Arr_Reward_Amount[i] : $"{totals[id]}";
        }
        return copy;
    }

    void Received(List<reward_item> rewards)
    {
        Events.PostNotification(EVENT_TYPE.MAIL_REFRESH, this);
        if (rewards.Count > 0) Data.CountMission(rewards);
        MailCtr.Tell(rewards);
        // One gain event goes out per letter, the first that fits in this order: a letter with
        // both Dia and Gold posts only GET_DIA, and one without rewards posts GET_ITEM.
        Events.PostNotification(Has(Items.Dia) ? EVENT_TYPE.GET_DIA : Has(Items.Elixir) ? EVENT_TYPE.GET_ELIXIR
            : Has(Items.Gold) ? EVENT_TYPE.GET_GOLD : EVENT_TYPE.GET_ITEM, this);

        bool Has(int item) => rewards.Exists(r => r.Item_Id == item);
    }
}
