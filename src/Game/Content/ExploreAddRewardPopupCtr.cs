using System.Collections;

namespace Game;

/// <summary>What a companion has brought. He may go again at once.</summary>
public sealed class ExploreAddRewardPopupCtr : ScreenPopup
{
    const float Alone = 200, WithMore = 330;

    ItemBoxCtr[] boxes = [];
    float side;
    Action closed = null!, retry = null!;

    protected override void OnCreated()
    {
        boxes = [Child<ItemBoxCtr>("BasicReward/PF_Item_box1"), Child<ItemBoxCtr>("BasicReward/PF_Item_box2"), Child<ItemBoxCtr>("AddReward/Found/PF_Item_box")];
        side = boxes[0].Node.X;
        OnClick("CloseButton", Close);
        OnClick("ReTryButton", Retry);
    }

    /// <param name="rewards">Stones, waffles, and what he has found besides; of both of these there may be none.</param>
    /// <param name="retry">Sends him again; nothing else is called then.</param>
    public void Open(reward_item[] rewards, Action closed, Action retry)
    {
        (this.closed, this.retry) = (closed, retry);
        Show();
        foreach ((ItemBoxCtr box, reward_item reward) in boxes.Zip(rewards)) box.Init(reward);
        boxes[1].Node.Active = rewards[1].item_count > 0;
        boxes[0].Node.X = boxes[1].Node.Active ? side : 0;
        bool hasMore = rewards[2].item_count > 0;
        Child("BasicReward").Y = hasMore ? WithMore : Alone;
        Child("AddReward").Active = hasMore;
        Run(Reveal());
    }

    IEnumerator Reveal()
    {
        foreach (ItemBoxCtr box in boxes.Where(box => box.Node.IsShown)) yield return box.GetEffect();
    }

    void Retry(Node? button)
    {
        Node.Active = false;
        retry();
    }

    protected override void Close(Node? clicked)
    {
        base.Close(clicked);
        closed();
    }
}
