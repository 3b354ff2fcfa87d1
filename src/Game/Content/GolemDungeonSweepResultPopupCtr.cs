/*
 * Shows the quarry and the amounts, which must arrive as finished text, since ShowGifts hides the
 * third by comparing it with "x0".
 */
namespace Game;

/// <summary>Shows what quick visits have brought.</summary>
public sealed class GolemDungeonSweepResultPopupCtr : ScreenPopup
{
    protected override void OnCreated() => OnClick("ButtonConfirm", Close);

    public void Open(r_dungeon quarry, string[] rewards)
    {
        Show();
        Child("DungeonView/View").ShowQuarry(quarry);
        Table table = Child<Table>("RewardInfo/Reward");
        table.ShowGifts(rewards);
        Sound.PlaySFX(SoundManager.SFX_STATE.SFX_GET_REWARD);
    }
}
