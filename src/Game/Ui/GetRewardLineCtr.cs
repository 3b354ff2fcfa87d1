using System.Collections;

namespace Game;

/// <summary>Tells small gains in lines that stand over the fight for a moment. The newest three are seen.</summary>
public sealed class GetRewardLineCtr : Component, IPanel
{
    /// <summary>So many are seen at once.</summary>
    public const int Lines = 3;

    const float wait_time = 1.2f, Longer = 0.5f;

    /// <summary>The lines that are free, and those that are shown, the oldest first.</summary>
    readonly Queue<Node> objectQueue = new(), popedQueue = new();

    float count_float;

    /// <summary>Runs while lines are shown.</summary>
    public Routine? c { get; private set; }

    public void Init()
    {
        foreach (Node line in Node.Children) objectQueue.Enqueue(line);
    }

    /// <summary>Shows a gain. Each further one keeps all of them a little longer.</summary>
    public void GetObject(reward_item item)
    {
        if (Data.r_item_list.Find(r => r.item_id == item.item_id) is not { } r_item) return;
        if (objectQueue.Count == 0) Return(popedQueue.Dequeue());
        Node line = objectQueue.Dequeue();
        popedQueue.Enqueue(line);
        line.Child<Sprite>("Icon").Image = $"{item.item_id}";
        var text = line.Child<Label>("Label");
        text.Text = Message.GetMessage(item.item_id is >= Items.AttackCandy and <= Items.GoldPurse ? "GIFT_REWARD_RESULT" : "FROGSHOP_GET_REWARD",
            [Message.GetMessage(r_item.item_name_tk), Num.MarkNum(item.item_count)]);
        TextLine.Centre(line.Child("Icon"), text);
        Node.Add(line);
        line.Active = true;
        Node.Get<Table>().LayOut();
        line.Child("Icon").Bounce(0.3f);
        if (c == null) c = Run(Display());
        else count_float = Math.Max(0, count_float - Longer);
    }

    /// <summary>Hides all lines at once.</summary>
    public void InitEffect()
    {
        c?.Stop();
        c = null;
        count_float = 0;
        while (popedQueue.TryDequeue(out Node? line)) Return(line);
    }

    void Return(Node line)
    {
        line.Active = false;
        objectQueue.Enqueue(line);
    }

    IEnumerator Display()
    {
        while ((count_float += Host.Clock.RealDelta) < wait_time) yield return null;
        c = null;
        InitEffect();
    }
}
