/*
 * Lists the items that a sweep has brought, each with its picture and amount.
 */
namespace Game;

/// <summary>Shows what repeating a step has brought.</summary>
public sealed class ExpeditionResultCtr : ScreenPopup
{
    protected override void OnCreated() => OnClick("ButtonConfirm", Close);

    public void Open(List<reward> rewards)
    {
        Show();
        // The sweep hands over all three items, and those that were never drawn have 0. This
        // shortens the caller's own list.
        rewards.RemoveAll(reward => reward.Item_Count.IsZero);
        Child<Table>("Reward").Fill(rewards, (row, reward) =>
        {
            row.Child<Sprite>("Sprite").Image = $"{reward.Item_Id}";
            row.Child<Label>("Count/Label").Text = "x" + Num.MarkNum(reward.Item_Count);
        });
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_GET_REWARD);
    }
}
