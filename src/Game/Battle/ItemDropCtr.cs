/*
 * Rolls for an item at each ITEM_DROP event, saves what was found on the server and shows it once
 * the save has worked. ItemDropCheck puts finds into a queue, SaveNext sends them singly, and the
 * reply to one save calls for the next. Init has to run first, as Show writes to the widgets found
 * there.
 */
namespace Game;

/// <summary>What a monster leaves behind: now and then an item, whose name rises over the fight.</summary>
public sealed class ItemDropCtr : Component, IPanel
{
    readonly Queue<r_offline_reward> found = new();
    Sprite spriteIcon = null!;
    Label labelAmount = null!;
    ServerRequest? saving;

    public void Init()
    {
        spriteIcon = Child<Sprite>("Sprite");
        labelAmount = Child<Label>("Label");
        Events.AddListener(EVENT_TYPE.ITEM_DROP, (_, _, _) => ItemDropCheck());
    }

    public void ItemDropCheck()
    {
        if (MonsterDrop.Roll(MonsterDrop.Seen) is not { } drop) return;
        found.Enqueue(drop);
        SaveNext();
    }

    // One after the other: each new total builds on the one before.
    void SaveNext()
    {
        if (saving is { IsRunning: true } || !found.TryDequeue(out r_offline_reward? drop)) return;
        saving = Requests.SaveItem([new(drop.Reward_id, drop.Count, false)], result =>
        {
            // Only result 1 shows the item; the queue moves on after any other result too.
            if (result == 1) Show(drop.Reward_id, drop.Count);
            SaveNext();
        });
    }

    void Show(int item, int count)
    {
        Events.PostNotifications(this, EVENT_TYPE.GET_DIA, EVENT_TYPE.GET_ELIXIR, EVENT_TYPE.GET_GOLD);
        labelAmount.Text = $"{Message.GetMessage(Data.r_item_list.Find(i => i.item_id == item)?.item_name_tk)}\nx{count}";
        spriteIcon.Image = $"{item}";
        Data.CountMission([new(item, count, false)]);

        // The item before may still be rising or fading, and its tweens would carry on with the
        // new name.
        Host.Tweens.Kill(Node);
        (Node.Position, Node.Alpha) = (new(0, 160), 1);
        Node.MoveYTo(460, 0.4).Eased(Ease.OutSine).RealTime();
        // Fades from 0.35 to 0.45 seconds, across the end of the rise at 0.4.
        Node.FadeTo(0, 0.1).After(0.35).RealTime();
    }
}
