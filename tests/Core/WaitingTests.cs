/*
 * Checks the cover that lies over the game while an answer is awaited. The constructor prepares an
 * account with enough level, money and tickets, then Begin starts the game. The tests touch
 * buttons and disturb the connection in three ways: Way holds a message up until a task is done,
 * Offline cuts the line, and LosesAnswers lets requests through but not their answers. What counts
 * at the end is how often something was sent, or what the player has paid and received.
 */
namespace Tests;

/// <summary>The cover: what the player can do while he waits, and what that costs him.</summary>
public sealed class WaitingTests : GameTest
{
    /// <summary>
    /// Ten and Sweep spend something, and Level raises the level, so a request that is dropped or
    /// doubled shows in the numbers.
    /// </summary>
    const string Ten = "Gacha/AttackerSummon/Summon/Ten/ButtonDia", Sweep = "GolemDungeon/Popup/DungeonSweep/ButtonSweep",
        Level = "TavinInfo/Level/LevelUp/LevelUpButton_1";

    public WaitingTests()
    {
        test.Change("p_account", ("player_level", 300));
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_dungeon_list[0].need_chapter_id));
        test.Give("p_dungeon", 1, ("max_monster_kill", 123));
        foreach (int item in (ReadOnlySpan<int>)[Items.Dia, Items.Gold]) test.SetItem(item, 1_000_000);
        // One sweep takes one ticket, so 19 are left after a single sweep and 18 would mean that
        // it was paid twice.
        test.SetItem(Items.GolemTicket, 20);
        Begin();
    }

    /// <summary>
    /// The cover and the sign are separate: the cover blocks touches, and the sign tells the player
    /// that he is waiting. The tests need cases where only the cover is there.
    /// </summary>
    static bool IsCovered => Scene.Child("ClickPrevention").IsShown;

    static bool ShowsSign => AdsManager.Ins.Node.Children.Any(sign => sign.IsShown);

    void Back(double wait = 0.3)
    {
        game.Host.Input.Add(new(InputKind.Back));
        game.Run(wait);
    }

    /// <summary>He closes the message that the connection is lost, if it is there, and touches the button.</summary>
    void Touch(string button, double wait = 0.5)
    {
        if (Scene.popup_top.Find("PF_CommonMsg/Panel/CloseButton") is { } close) game.Touch(close);
        game.Touch(Ui.Child(button), wait);
    }

    /// <summary>
    /// There are two buttons named ButtonSweep. The one in the list, touched here, only opens the
    /// popup, and the one in the popup, Sweep, sends the request.
    /// </summary>
    void OpenSweep()
    {
        Ui.OpenScreen("GolemDungeon");
        game.Run(0.5);
        Touch("GolemDungeon/ScrollView/Table/Dungeon/ButtonSweep");
    }

    /// <summary>
    /// Takes the action without prefix and ending: "Gacha/Gacha" counts the path
    /// "api/Gacha/GachaEX".
    /// </summary>
    int Sent(string action) => game.Sent.Count(path => path == $"api/{action}EX");

    [Fact]
    public void A_summon_is_seen_to_its_end_without_the_sign_and_the_back_key_closes_nothing_later()
    {
        var answer = new TaskCompletionSource();
        // Only the way back is held up. The request reaches the server at once, and the game waits
        // until the test sets the result.
        game.Way = (path, back) => back && path == "api/Gacha/GachaEX" ? answer.Task : null;
        Ui.OpenScreen("Gacha");
        Touch(Ten, 1);
        Back();
        Assert.True(ShowsSign);
        answer.SetResult();
        game.Run(1);
        Back();
        // The answer is there, but the summon is still playing: touches stay blocked, and the sign
        // must be gone.
        Assert.True(IsCovered && !ShowsSign);
        game.Run(5);
        // Back was pressed once during the wait and once during the summon. Neither press may be
        // saved up and close the result as soon as it opens.
        Assert.True(Ui.itemGetPopUpCtr!.Node.Active, "he never sees who came");
        while (Ui.itemGetPopUpCtr.Node.Active) Back();
        game.Run(90);
        Touch(Ten);
        Assert.Equal(2, Sent("Gacha/Gacha"));
    }

    [Fact]
    public void Trying_again_while_the_server_is_away_costs_one_ticket()
    {
        OpenSweep();
        game.Offline = true;
        // Touch closes the lost connection's message before it tries again, so these are three
        // real attempts by the player.
        for (int i = 0; i < 3; i++) Touch(Sweep);
        game.Offline = false;
        game.Run(10);
        // Three attempts, one sweep: 20 - 1 = 19.
        Assert.Equal(19, test.Client.Balance(Items.GolemTicket));
    }

    [Fact]
    public void While_the_server_is_away_any_button_gives_up_what_was_not_sent_and_the_server_is_still_looked_for()
    {
        Ui.SaveInfoOpen();
        game.Offline = true;
        Touch(Level);
        Assert.True(IsCovered);
        // Leaving for another screen drops the level-up, which has not gone out yet. The cover
        // goes and the other screen opens.
        Touch("BottomUI/Button/ButtonFriend");
        Assert.True(!IsCovered && Ui.Child("UnitList").IsShown && Ui.Child(Level).Touchable);
        game.Run(3);
        Assert.True(PopupManager.Ins.IsOpen && !Data.isConnectNetwork);
        game.Offline = false;
        game.Run(3);
        // Nobody touches anything here. The game has to notice by itself that the server is back
        // and close its message.
        Assert.True(!PopupManager.Ins.IsOpen && Data.isConnectNetwork);
        Assert.Equal(0, Sent("Tavin/TavinLevelUp"));
    }

    /// <summary>Who taps quickly doesn't wait for answers. Who taps because nothing happens doesn't want more.</summary>
    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 2)]
    public void A_second_tap_is_kept_unless_the_server_is_away(bool isAway, int level)
    {
        // Holds the first answer up, so that the second tap falls into the wait.
        var answer = new TaskCompletionSource();
        game.Way = (path, back) => back && path == "api/Tavin/TavinLevelUpEX" ? answer.Task : null;
        Ui.SaveInfoOpen();
        game.Offline = isAway;
        Touch(Level);
        Touch(Level);
        game.Offline = false;
        answer.SetResult();
        game.Run(5);
        // With the server there, both taps count and the level ends at 3. With the server away,
        // the second tap is taken as impatience, and one level-up leads to 2.
        Assert.Equal(level, Data.p_tavin.Tavin_Level);
    }

    /// <summary>The golems have paid, but the answer got lost, and then the line.</summary>
    [Fact]
    public void What_may_have_reached_the_server_is_waited_for_until_it_is_back()
    {
        OpenSweep();
        game.LosesAnswers = true;
        // The second of waiting lets the request get out before the line is cut. Otherwise the
        // sweep could simply be given up, as with a request that was never sent.
        Touch(Sweep, 1);
        game.Offline = true;
        game.Run(40);
        Back();
        Touch("GolemDungeon/Popup/DungeonSweep/CloseButton");
        // Neither the back key nor the close button may end this wait, because the ticket may
        // already be spent and the player would never see what he got for it.
        Assert.True(IsCovered && Ui.Child(Sweep).IsShown);
        game.Offline = game.LosesAnswers = false;
        game.Run(20);
        Assert.True(!IsCovered && Ui.Child("GolemDungeon/Popup/DungeonSweepResult").IsShown);
        // The result is shown and the ticket is paid once, although the game had to get the answer
        // again.
        Assert.Equal(19, Data.GetMarkItemAmount(Items.GolemTicket));
    }
}
