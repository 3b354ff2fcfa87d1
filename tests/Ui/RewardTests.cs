/*
 * Drives the reward popup, the reward lines and the tooltips of a simulated fight by taps and
 * elapsed seconds, and checks which nodes are active afterwards. The constructor runs three
 * seconds before it takes the UI manager from the static Scene, and xUnit builds a new instance
 * for each case, so no popup is left over from another one. Most tests open the popup directly and
 * then let time run, because what a tap does depends on how far the display has come.
 */
using System.Numerics;

namespace Tests;

/// <summary>How the player is shown what he has received.</summary>
public sealed class RewardTests : IDisposable
{
    readonly FightClient fight = new();
    readonly UIManager ui;

    public RewardTests()
    {
        fight.Run(3);
        ui = Scene.uiManager!;
    }

    public void Dispose() => fight.Dispose();

    static reward_item Gold(bool first = false) => new(Items.Gold, 5, first);

    static reward_item NewCompanion => new(Data.r_unit_list.Find(u => u.Rare_Type >= 5)!.unit_id, 1, true);

    [Fact]
    public void A_tap_closes_the_popup_but_only_hurries_what_is_new()
    {
        ItemGetPopUpCtr popup = ui.itemGetPopUpCtr!;
        Events.PostNotification(EVENT_TYPE.GET_SPECIALREWARD, null, new List<reward_item> { Gold(), Gold() });
        popup.ClickClose(popup.Child("BlackBG"));
        Assert.False(popup.Node.Active);

        // Eighteen rewards, of which only the companion is marked as new. That one makes the tap
        // after 0.5 seconds leave the popup open, while the two plain ones above closed at the
        // first tap.
        popup.Open(false, [NewCompanion, .. Enumerable.Repeat(Gold(), 17)], ItemGetPopUpCtr.TITLE_TYPE.UNIT_GET);
        fight.Run(0.5);
        popup.ClickClose(null);
        Assert.True(popup.Node.Active);
        fight.Run(0.1);

        // He is introduced first. In the dark before, a tap only hurries.
        IUnitIntroduction introduction = ui.Panel<IUnitIntroduction>()!;
        // The list is read anew for each tap, since its last entry belongs to whatever lies on top
        // at that moment.
        Scene.BackButtonList[^1](null);
        Assert.True(introduction.IsOpen);
        Scene.BackButtonList[^1](null);
        Assert.False(introduction.IsOpen);
        fight.Run(2);
        Assert.All(popup.Child("ScrollView/Grid").Children, box => Assert.Equal(1, box.Child("item").Alpha));
        popup.ClickClose(null);
        Assert.False(popup.Node.Active);
        Assert.Empty(Scene.BackButtonList);
    }

    /// <summary>A single one lies in the very middle.</summary>
    [Fact]
    public void A_tap_on_the_reward_itself_closes_the_popup()
    {
        ui.itemGetPopUpCtr!.Open(false, [Gold()], ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
        fight.Run(0.5);
        Script.Play(fight.Host, "click PF_Item_box/item");
        Assert.False(ui.itemGetPopUpCtr.Node.Active);
    }

    [Fact]
    public void The_reward_of_an_advertisement_has_one_way_out()
    {
        ItemGetPopUpCtr popup = ui.itemGetPopUpCtr!;
        popup.Open(true, [Gold()], ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
        // The first argument of Open() was true here, so the dark background must not close the
        // popup; only btnClose does.
        popup.ClickClose(popup.Child("BlackBG"));
        Assert.True(popup.Node.Active);
        popup.ClickClose(popup.Child("btnClose"));
        Assert.False(popup.Node.Active);
    }

    [Fact]
    public void Three_lines_tell_the_newest_gains()
    {
        GetRewardLineCtr lines = ui.getRewardLineCtr!;
        // A lazy query, so each use reads the lines as they are then. The last character is
        // enough, as the amounts stay below ten.
        IEnumerable<string> Shown() => lines.Node.Children.Where(l => l.Active).Select(l => l.Child<Label>("Label").Text[^1..]);
        for (int round = 0; round < 2; round++)
        {
            for (int i = 1; i <= 4; i++)
            {
                lines.GetObject(new(Items.Gold, i, false));
                fight.Run(0.3);
            }
            // The gains are now 1.2, 0.9, 0.6 and 0.3 seconds old, and the oldest is gone. A
            // second later the last one is 1.3 seconds old and no line is left. The second round
            // shows that lines can be used again.
            Assert.Equal(["2", "3", "4"], Shown());
            fight.Run(1);
            Assert.Empty(Shown());
        }
    }

    [Theory]
    [InlineData(0.4, false)]
    [InlineData(0.6, true)]
    public void An_icon_that_is_held_explains_itself(double seconds, bool explains)
    {
        ui.itemGetPopUpCtr!.Open(false, [Gold()], ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
        fight.Run(0.5);
        Vector2 at = ui.itemGetPopUpCtr.Child("ScrollView/Grid/PF_Item_box/item").WorldPosition;
        Host.Current.Input.Add(new(InputKind.Down, at));
        fight.Run(seconds);
        Assert.Equal(explains, ui.toolTipCtr!.Node.Active);
        // No time runs between hiding the popup and the check, so the tooltip has to vanish
        // together with the icon that opened it.
        ui.itemGetPopUpCtr.Node.Active = false;
        Assert.False(ui.toolTipCtr.Node.Active);
    }

    [Theory]
    [InlineData(0.1, true)]
    [InlineData(0.6, false)]
    public void A_tap_on_an_icon_is_its_buttons_and_who_holds_it_only_reads(double seconds, bool opens)
    {
        ui.OpenScreen("Inventory");
        Script.Play(Host.Current, $"wait 0.5\npress PF_InventoryItem/Icon {seconds}");
        Assert.Equal(opens, ui.Child("Inventory/Detail").IsShown);
    }
}
