/*
 * Plays the whole game through GameClient against a PlayTest server and compares what the game
 * holds in Data with what the server has stored. The game's time moves only with game.Run, so
 * hours pass quickly and a test decides what happens between two uploads. Each test starts its own
 * server first and then the game on it; the using declarations close them in the opposite order.
 * Lines are cut with Offline, answers dropped with LosesAnswers, and the paths in Sent show what
 * was asked.
 */
namespace Tests;

/// <summary>The game at a real server, over hours, outages and other devices.</summary>
public sealed class OnlineTests
{
    const string Upload = "api/User/UpdateUserDataEX";

    /// <summary>
    /// Eight hours are 28,800 seconds, and each must show in the play time and in the game's clock.
    /// An upload falls due every 61 seconds, so 28,800 / 61 gives 472 whole rounds, with 8 seconds
    /// left over.
    /// </summary>
    [Fact]
    public void Eight_hours_lose_no_second_and_upload_every_minute()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test);
        int before = Data.p_info.play_time;
        DateTime clock = Data.serverTime.reset_time;
        game.Run(8 * 3600);
        Assert.Equal(28_800, Data.p_info.play_time - before);
        Assert.Equal(clock.AddHours(8), Data.serverTime.reset_time);
        Assert.Equal(28_800 / 61, game.Sent.Count(s => s == Upload));
        Assert.Equal(0, game.Host.Log.Errors);
        Assert.Equal("MainScene", game.Host.Stage.SceneName);
    }

    [Fact]
    public void Ten_minutes_without_the_server_cost_nothing_and_few_tries()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test);
        game.Offline = true;
        int sent = game.Sent.Count;
        for (int minute = 0; minute < 10; minute++)
        {
            // New gold and a new kill in every minute keep something waiting to be sent, so the
            // count below measures the repeated tries. Ten rounds of 1,000 are also the 10,000
            // that must be there at the end.
            Data.AddGold(1000);
            Data.mission_count.CountMonsterKill(1);
            game.Run(60);
        }
        Assert.InRange(game.Sent.Count - sent, 10, 2 * 600 / 2.5); // the progress and the guild's kills, each every 2.5 s
        game.Offline = false;
        game.Run(10);
        Assert.Equal(Data.GetMarkItemAmount(Items.Gold), test.Client.Balance(Items.Gold));
        Assert.True(Data.GetMarkItemAmount(Items.Gold) >= 10_000);
        Assert.Equal("MainScene", game.Host.Stage.SceneName);
    }

    [Fact]
    public void What_was_just_earned_is_there_after_the_window_was_closed()
    {
        using var test = PlayTest.Start();
        // No time runs between earning and closing, so no regular upload can have carried the
        // gold; closing the game has to keep it for the next one.
        using (var game = new GameClient(test)) Data.AddGold(123_456_789);
        using var again = new GameClient(test);
        Assert.True(Data.GetMarkItemAmount(Items.Gold) >= 123_456_789);
    }

    [Fact]
    public void The_device_that_logs_in_last_plays_and_the_other_one_learns_why()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test);
        int uid = Data.player_uid, other = 0;
        var desk = new Thread(() =>
        {
            using var second = new GameClient(test, device: "another-device");
            other = Data.player_uid;
        });
        desk.Start();
        // Waiting for the thread makes sure that the second login is complete, and its player
        // number written, before the first game goes on.
        desk.Join();
        Assert.Equal(uid, other);
        // One second more than the 61 between two uploads, so the first game has to turn to the
        // server once with its outdated login.
        game.Run(62);
        Assert.Equal(SceneManager.S_START_SCENE, game.Host.Stage.SceneName);
        Node reason = game.Host.Stage.Scene!.Child("UI Root/PF_CommonMsg/Panel/Label");
        Assert.Equal(Message.GetMessage("MULTYDEVICE_GO_START"), reason.Get<Label>().Text);
    }

    /// <summary>A copy has taken the place of the server's data, and no token holds any more.</summary>
    [Fact]
    public void Who_is_sent_to_the_login_by_a_copy_hears_of_no_other_device()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test) { MayDiffer = true };
        // Changed behind the game's back: its next upload is refused as after a login elsewhere,
        // but the start scene must then show no message about another device.
        test.Change("s_player", ("token", ""));
        game.Run(62);
        Assert.Equal(SceneManager.S_START_SCENE, game.Host.Stage.SceneName);
        Assert.Null(game.Host.Stage.Scene!.Find("UI Root/PF_CommonMsg"));
    }

    [Fact]
    public void A_new_day_takes_nothing_that_the_server_does_not_know_yet()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test);
        Data.AddGold(5000);
        var gold = Data.GetMarkItemAmount(Items.Gold);
        DateTime reset = Data.p_reset.reset_time;
        // Uses only the remainder of the time until the reset: with 36,000 seconds to go, 36,000 %
        // 61 is 10, and the game runs for 15. The change of day itself is started by hand below.
        game.Run((reset - Data.serverTime.reset_time).TotalSeconds % 61 + 5); // between two uploads
        // Earned after the last run, so only the game knows of these 7,000 when the new day's data
        // arrive.
        Data.AddGold(7000);
        gold += 7000;
        game.Host.Routines.Start(Requests.CoNextDay());
        game.Run(1);
        Assert.Equal(gold, Data.GetMarkItemAmount(Items.Gold));
    }

    [Fact]
    public void Requests_of_the_core_reach_the_server()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test);
        var codes = new List<int>();
        // The balance is compared with 77 itself further down, so this has to be an item of which
        // the player has none yet.
        int found = PlayTest.World.r_offline_reward_list.First(r => !DataManager.CheckDBItem(r.reward_id) && r.reward_id > Items.HighElixir).reward_id;
        Requests.SaveItem([new(found, 77, false)], codes.Add);
        Requests.SaveOptionInfo(4321);
        Requests.MissionCheckPlus(810104, 5, codes.Add);
        // The same request once more on purpose: both must count, which makes 10 in the mission's
        // row.
        Requests.MissionCheckPlus(810104, 5, codes.Add);
        Requests.GetSaveStatInfo(() => codes.Add(40));
        Requests.GetStageHp(() => codes.Add(50));
        Requests.UseCoupon("no such coupon", codes.Add);
        game.Run(2);
        Requests.GetOfflineTime(codes.Add);
        game.Run(2);
        // Five callbacks receive a code, four times 1 and once -1; 40 and 50 are marks of the test
        // for the two callbacks without one. They are sorted because the order of the answers does
        // not matter here.
        Assert.Equal([-1, 1, 1, 1, 1, 40, 50], codes.Order());
        Assert.Equal(77, Data.GetMarkItemAmount(found));
        Assert.Equal("4321", Data.p_account.attack_power);
        Assert.Contains(test.Data.Rows("p_mission", ("mission_id", 810104)), row => row.Text("current_count") == "10");
    }

    /// <summary>
    /// The server has booked the 5 dia while the game has not heard of it. After 200 further
    /// requests the game must still get that answer, and the 5 must be added once, not twice.
    /// </summary>
    [Fact]
    public void An_answer_that_got_lost_is_not_forgotten_over_all_that_is_asked_meanwhile()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test);
        var dia = Data.GetMarkItemAmount(Items.Dia);
        game.LosesAnswers = true;
        Requests.SaveItem([new(Items.Dia, 5, false)]);
        game.Run(0.1);
        Assert.Equal((dia, dia + 5), (Data.GetMarkItemAmount(Items.Dia), test.Client.Balance(Items.Dia)));
        game.LosesAnswers = false;
        int heard = 0;
        for (int i = 0; i < 200; i++) Requests.MissionCheck(MissionId.GolemKills, i, _ => heard++);
        game.Run(10);
        Assert.Equal((dia + 5, 200), (Data.GetMarkItemAmount(Items.Dia), heard));
    }

    [Fact]
    public void A_deleted_account_leaves_no_trace_and_no_uploads()
    {
        using var test = PlayTest.Start();
        using var game = new GameClient(test);
        int? code = null;
        // The device's copies are deleted before the way back to the start, and nothing may write
        // them again later.
        Requests.AccountSecession(answer =>
        {
            code = answer;
            game.Host.Preferences.DeleteAll();
            Requests.MoveStart();
        });
        game.Run(1);
        int sent = game.Sent.Count(s => s == Upload);
        // Long enough for three uploads at 61 seconds each, if the game still sent them.
        game.Run(200);
        Assert.Equal((1, sent), (code, game.Sent.Count(s => s == Upload)));
        Assert.Equal("", game.Host.Preferences.Text("p_info"));
    }
}
