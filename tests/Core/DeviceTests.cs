/*
 * Plays one account from several devices, against servers whose clock the tests move. PlayTest is
 * the server, and Start opens a GameClient on it whose profile lies in a folder named after the
 * device, so a second start of the same device finds what the first one left there. Kill is a
 * whole visit: open, count, upload, perhaps sleep, close. Most tests then read the server's rows
 * or the client's Data to see that neither old local counts nor a wrong clock has changed what the
 * player has.
 */
namespace Tests;

/// <summary>
/// Whoever plays on two devices, on one that knows another server, or beside a clock that shows another time: he gets what he hasn't earned,
/// or misses what is his.
/// </summary>
public sealed class DeviceTests : IDisposable
{
    const string Laptop = "laptop-of-his", Tower = "tower-of-his";

    /// <summary>
    /// Both offers are looked up in the tables by what makes them free, an amount of zero here and
    /// the price type Ad below, so the tests don't depend on their ids.
    /// </summary>
    static readonly int FreeSummon = PlayTest.World.r_gacha_list.Find(g => g.gacha_origin_id == Summons.Attackers && g.item_amount == 0)!.gacha_id;
    static readonly int FreeDia = PlayTest.World.r_shop_list.Find(s => s.price_type == ShopRule.Ad)!.shop_id;

    /// <summary>
    /// It outlives each GameClient and goes only in Dispose. Without it a device would forget its
    /// counts between two visits.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("devices").FullName;
    readonly PlayTest test = PlayTest.Start();

    public DeviceTests() => test.Change("p_account", ("nickname", "Tavin"));

    public void Dispose()
    {
        test.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// With the battle switched off no fight adds kills of its own, and the tests can expect exact
    /// sums.
    /// </summary>
    GameClient Start(PlayTest server, string device)
    {
        var game = new GameClient(server, device: device, profile: Path.Combine(folder, device)) { MayDiffer = true };
        BattleSceneManager.Ins.Node.Active = false;
        game.Run(1);
        return game;
    }

    /// <summary>
    /// The client is disposed when the method returns, so two calls are two visits, one after the
    /// other. The kills after the sleep belong to the new day and are counted in the same open
    /// game.
    /// </summary>
    void Kill(int monsters, string device, TimeSpan sleep = default, int after = 1)
    {
        using GameClient game = Start(test, device);
        Data.mission_count.CountMonsterKill(monsters);
        Data.RefreshPlayerData();
        game.Run(1);
        // Without a sleep the visit ends here, and the value of after is not used.
        if (sleep == default) return;
        game.Sleep(sleep);
        game.Run(10);
        Data.mission_count.CountMonsterKill(after);
        Data.RefreshPlayerData();
        game.Run(1);
    }

    /// <summary>A friend has deleted his server and begun another one at the same address.</summary>
    [Fact]
    public void At_a_new_server_everybody_begins_at_the_beginning()
    {
        // The old server knows a player who is far ahead. The block below leaves traces of him in
        // the device's profile too: a count of Dia, and a mission step asked for while offline,
        // which the old server can't have received.
        test.Change("p_stage", ("cur_stage", 60));
        test.Change("p_info", ("stage", 60), ("monster_kill", "5000"), ("play_time", 9000));
        using (GameClient before = Start(test, Tower))
        {
            Data.StageDataSave();
            Data.mission_count.CountDiaGet(9000);
            before.Offline = true;
            Requests.MissionCheckPlus(MissionId.CommunityVisit, 1);
        }
        using PlayTest anew = PlayTest.Start(at: test.Now.AddDays(3));
        using GameClient game = Start(anew, Tower);
        // The same device name means the same profile, so anything above the starting values would
        // have come from the old server's player.
        Assert.Equal((1, 1, 0, 0), (Data.p_stage.cur_stage, Data.p_info.stage, (int)Data.p_info.monster_kill, (int)Data.mission_count.Total_dia_get_count));
        // Assert.All is also content when there is no such row yet. Only a row with a count other
        // than 0 fails.
        Assert.All(anew.Data.Rows("p_mission", ("player_uid", anew.Client.Uid), ("mission_id", MissionId.CommunityVisit)), mission => Assert.Equal("0", mission.Text("current_count")));
    }

    /// <param name="open">The first has stayed open over the night.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_he_did_yesterday_on_one_device_does_not_count_today_beside_another(bool open)
    {
        // The 150 are yesterday's in both cases. Left open, the game adds one more kill after the
        // night, so today has 1 + 10 + 5 = 16, otherwise 10 + 5 = 15.
        Kill(150, Tower, open ? TimeSpan.FromDays(1) : default);
        // Only a closed game needs this step, since Kill has already slept through the day with an
        // open one.
        if (!open) test.Now = test.Now.AddDays(1);
        Kill(10, Laptop);
        Kill(5, Tower);
        Assert.Equal(open ? "16" : "15", test.Data.Rows("p_mission", ("player_uid", test.Client.Uid), ("mission_id", MissionId.KillsToday)).Single().Text("current_count"));
    }

    /// <summary>Most leave the game open over the night, and close it some time.</summary>
    [Fact]
    public void After_a_night_with_the_game_open_todays_kills_go_on_where_they_were()
    {
        // The 20 fall away with the day. The 50 after the night and the 5 after a restart make 55.
        Kill(20, Tower, TimeSpan.FromDays(1), after: 50);
        Kill(5, Tower);
        Assert.Equal("55", test.Data.Rows("p_mission", ("player_uid", test.Client.Uid), ("mission_id", MissionId.KillsToday)).Single().Text("current_count"));
    }

    /// <summary>He comes home from a journey to the east, or the clock was a year ahead.</summary>
    [Theory]
    [InlineData(16)]
    [InlineData(365 * 24)]
    public void A_clock_that_was_ahead_takes_neither_a_free_offer_nor_the_voice(double hours)
    {
        DateTime right = test.Now;
        test.Now = right.AddHours(hours);
        Assert.Equal((1, 1), Take());
        test.Change("p_info", ("ban_end_time", test.Now.AddHours(3))); // others have reported him
        // The clock goes back, by 5 hours in the first case and by almost a year in the second, so
        // both offers were last taken at a time that now lies in the future. They have to be given
        // again all the same.
        test.Now = right.AddHours(11);
        Assert.Equal((1, 1), Take());
        // The ban was set to end three hours after the wrong time, 19 hours after the right one in
        // the first case. It must have been brought down to now or earlier.
        Assert.InRange(test.Data.Find("p_info", test.Client.Uid)!.Date("ban_end_time"), right, test.Now);

        (int Summon, int Dia) Take()
        {
            // Login and day reset come before the offers, as both may be taken again only if the
            // server has noticed that its day has changed.
            test.Client.Login();
            test.Client.Play("api/User/UserDayResetEX");
            Row summon = test.Client.Play("api/Gacha/GachaEX", ("gacha_id", FreeSummon), ("cost_item", Items.Dia), ("cost_amount", 0), ("reward_amount", 0));
            Row dia = test.Client.Play("api/Shop/BuyShopItemEX", ("shop_id", FreeDia), ("goods_id", ShopRule.Ad), ("goods_amount", 0),
                ("item_id_1", Items.Dia), ("item_amount_1", 0));
            return (summon.Int("rt_type"), dia.Int("rt_type"));
        }
    }

    [Fact]
    public void Where_it_is_earlier_at_the_server_nobody_is_told_of_a_gift_too_soon()
    {
        using GameClient game = Start(test, Tower);
        // The server's time is put nine hours behind the device's. The notice counts from the
        // server's Reset_Time, and one routine more after a tenth of a second shows that it is
        // still waiting.
        Data.serverTime.SetReset_Time(game.Host.Clock.UtcNow.ToLocalTime().AddHours(-9));
        int running = game.Host.Routines.Count;
        new TavinRise.SystemNotifications(game.Host).Schedule("", "", Data.serverTime.Reset_Time.AddHours(1));
        game.Run(0.1);
        Assert.Equal(running + 1, game.Host.Routines.Count);
    }

    /// <summary>What he asked last is answered when the line is back. His clock is behind by then.</summary>
    [Fact]
    public void Nothing_is_counted_for_an_account_that_was_left()
    {
        using GameClient game = Start(test, Tower);
        Data.StopClock();
        game.Run(20);
        Requests.AdsLoadFail("");
        game.Run(1);
        // Read after the late answer has come. If that answer had set the stopped clock going
        // again, the next three seconds would show in play_time.
        int played = Data.p_info.play_time;
        game.Run(3);
        Assert.Equal(played, Data.p_info.play_time);
    }

    /// <summary>By then he reads what another button asks.</summary>
    [Fact]
    public void A_logout_that_was_closed_before_the_server_came_back_does_not_happen()
    {
        using GameClient game = Start(test, Tower);
        Scene.uiManager!.settingCtr!.Open();
        game.Offline = true;
        Script.Play(game.Host, "click LogoutButton\nclick ConfirmPopup/Popup/ConfirmButton\nwait 1\nclick PF_CommonMsg/Panel/CloseButton");
        // The popup of the logout is closed and the one of the other button opened. The answer to
        // the logout arrives while this one is on the screen, and must not be taken for a yes to
        // it.
        Script.Play(game.Host, "click ConfirmPopup/Popup/CloseButton\nclick SecessButton");
        game.Offline = false;
        game.Run(10);
        Assert.Equal(SceneManager.S_MAIN_SCENE, game.Host.Stage.SceneName);
    }
}
