/*
 * Follows three gifts for being present through the game's own screens, and compares them with
 * what the server holds. Each test starts on the same Saturday evening, and game.Run then carries
 * the clock to the moment when something falls due, changes or ends. Screens are closed through
 * the last entry of Scene.BackButtonList before the next step.
 */
using System.Numerics;

namespace Tests;

/// <summary>What one is given for coming: the special gift, the days of attendance, the hot time.</summary>
public sealed class PresentTests : GameTest
{
    /// <summary>
    /// Half an hour before the hot time ends at 23:00, and six and a half hours before the day
    /// changes at 05:00. The running times in the tests are reckoned from here.
    /// </summary>
    static readonly DateTime Saturday = new(2026, 5, 16, 22, 30, 0);

    public PresentTests() : base(Saturday, isNamed: false) => Begin();

    /// <summary>
    /// Obeys Touchable as a finger would, so a tap on a button that has been switched off does
    /// nothing instead of calling its handler.
    /// </summary>
    void Tap(string button)
    {
        Node node = Ui.Child(button);
        if (node.Touchable) node.Clicked!(node);
    }

    /// <summary>
    /// Two taps follow each other in both rows, but one reward may come: 40 for the plain button or
    /// 80 with the advertisement, not the sum.
    /// </summary>
    [Theory]
    [InlineData("RewardButton", "AdsButton", 40)]
    [InlineData("AdsButton", "AdsButton", 80)]
    public void A_special_gift_comes_when_it_is_due_and_is_taken_once(string first, string second, int dia)
    {
        const string Popup = "CenterUI/SpecialRewardPopup";
        Data.p_buff.epi_sg_ad_buff = DateTime.MaxValue;
        game.MayDiffer = true;
        BigInteger before = Data.GetMarkItemAmount(Items.Dia);
        Tap("TopLeftUI/SpecialGift");
        Assert.False(Ui.Child(Popup).Active);
        // Asks the server itself as well, since the closed popup proves no more than that the game
        // holds back.
        Assert.Equal(0, test.Client.Play("api/Gift/SpecialRewardGiftEX", ("gift_id", 11), ("item_id", Items.Dia), ("item_amount", "0"), ("is_ads", "0")).Int("RT"));

        game.Run(3600);
        Tap("TopLeftUI/SpecialGift");
        Tap($"{Popup}/Popup/{first}");
        Tap($"{Popup}/Popup/{second}");
        game.Run(0.5);
        Assert.False(Ui.Child(Popup).Active);
        Assert.True(Ui.itemGetPopUpCtr!.Node.Active);
        Assert.Equal(before + dia, Data.GetMarkItemAmount(Items.Dia));
        Assert.Equal(before + dia, test.Client.Balance(Items.Dia));
        Assert.Equal(12, Data.p_special_gift.gift_id);
        // Taking gift 11 moves on to 12, due an hour later; the range allows for the time played
        // since.
        Assert.InRange(Data.SecondsUntil(Data.p_special_gift.reward_time), 3598, 3600);
    }

    /// <summary>A second day begins while the game runs, and is marked; its reward lies in the mailbox.</summary>
    [Fact]
    public void Each_day_of_attendance_is_marked_until_it_is_seen()
    {
        const string Dot = "TopRightUI/TopRightInfo/Button/Object/ButtonAttendance/Sprite";
        for (int day = 1; day <= 2; day++)
        {
            Assert.True(Ui.Child(Dot).Active);
            Ui.OpenScreen("Attendance");
            game.Run(0.2);
            Assert.False(Ui.Child(Dot).Active);
            var cells = Ui.Child("Attendance/Popup/Table").Children;
            // The days before today carry the check and today has its own mark: on day 2 that is
            // one check, and Today on the cell with index 1.
            Assert.Equal((day - 1, day), (cells.Count(cell => cell.Child("Check").Active), cells.Single(cell => cell.Child("Today").Active).Index + 1));
            Assert.Equal(day, test.Data.Rows("p_mail", ("player_uid", Data.player_uid)).Count);
            Scene.BackButtonList[^1](null);
            // 6.6 hours from 22:30 lead to 05:06, just after the new day has begun.
            if (day == 1) game.Run(6.6 * 3600);
        }
        Assert.Equal(2, game.Sent.Count(path => path == "api/User/ConfirmAttendanceEX"));
    }

    [Fact]
    public void The_hot_time_tells_when_it_ends()
    {
        Ui.OpenScreen("BuffInfo");
        Assert.Equal(("26-05-16 23:00까지", "골드 획득 증가 50%\n엘릭서 획득 증가 50%"),
            (Ui.Child<Label>("BuffInfo/Popup/EndTime").Text, Ui.Child<Label>("BuffInfo/Popup/Effect").Text));
        // Has to be closed here, or the last assertion would find the old screen still open.
        Scene.BackButtonList[^1](null);
        game.Run(1800);
        Ui.OpenScreen("BuffInfo");
        Assert.False(Ui.Child("BuffInfo").Active);
    }
}
