using System.Globalization;
using Engine;
using Model;

namespace Game;

/// <summary>Shows what repeating a step has brought.</summary>
public sealed class ExpeditionResultCtr : ScreenPopup
{
    protected override void OnCreated() => OnClick("ButtonConfirm", Close);

    public void Open(List<reward> rewards)
    {
        Show();
        rewards.RemoveAll(reward => reward.Item_Count.IsZero);
        Table table = Child<Table>("Reward");
        for (int i = 0; i < table.Node.Children.Count; i++)
        {
            Node row = table.Node.Children[i];
            row.Active = i < rewards.Count;
            if (!row.Active) continue;
            row.Child<Sprite>("Sprite").Image = rewards[i].Item_Id.ToString(CultureInfo.InvariantCulture);
            row.Child<Label>("Count/Label").Text = "x" + Num.MarkNum(rewards[i].Item_Count);
        }
        table.LayOut();
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_GET_REWARD);
    }
}
