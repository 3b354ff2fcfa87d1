using System.Numerics;

namespace Tests;

/// <summary>Who lets the machine sleep with the game open gets what he would have got by quitting and starting again.</summary>
public sealed class SleepTests : IDisposable
{
    /// <summary>Seconds by which two times away may differ: they begin with the last upload.</summary>
    const int Uploads = 150;

    /// <summary>An evening before the week in which the frog asks for waffles.</summary>
    static readonly DateTime Sunday = new(2026, 5, 17, 23, 0, 0);

    /// <summary>For how many hours he is gone, and what goes on as he leaves.</summary>
    static readonly Dictionary<string, (double Hours, Action<SleepTests, TimeSpan> Leave)> Cases = new()
    {
        ["a short while"] = (0.05, (t, time) => t.Leave(time)),
        ["into a new day and week"] = (9, (t, time) => t.Leave(time)),
        ["the line comes back late"] = (9, (t, time) => t.Leave(time, withoutLine: 70)),
        ["an upload waits for the server"] = (2, (t, time) => { t.game.Offline = true; t.game.Run(70); t.Leave(time, withoutLine: 8); }),
        ["a find is lost"] = (2, (t, time) => { Requests.SaveItem([new(Items.Dia, 5, false)]); t.Cut("SaveItemEX"); t.Leave(time); }),
        ["a coupon waits for the server"] = (2, (t, time) => { t.game.Offline = true; Requests.UseCoupon("none", _ => { }); t.Leave(time); }),
        ["he quits before the server has answered"] = (2, (t, time) => { t.Leave(time); t.sleeps = false; t.Leave(TimeSpan.Zero); }),
        ["the last reward isn't saved yet"] = (2, (t, time) => t.Twice(time, () => t.Cut("GetOfflineTimeEX", isAnswered: true))),
        ["the last waking isn't answered yet"] = (3.5, (t, time) => t.Twice(time, () => t.Delay("GetOfflineTimeEX"))),
    };

    public static TheoryData<string> Names => [.. Cases.Keys];

    readonly TaskCompletionSource isBack = new();
    PlayTest test = null!;
    GameClient game = null!;
    bool sleeps;
    int paid;

    [Theory]
    [MemberData(nameof(Names))]
    public void A_sleep_brings_what_a_new_start_brings(string name)
    {
        (int Paid, string Day) started = Play(name, sleeping: false);
        Dispose();
        (int Paid, string Day) woken = Play(name, sleeping: true);
        Assert.InRange(woken.Paid, started.Paid - Uploads, started.Paid + Uploads);
        Assert.Equal(started.Day, woken.Day);
    }

    [Fact]
    public void A_clock_that_is_put_forward_on_the_device_alone_brings_nothing()
    {
        Begin();
        game.Host.PauseAndResume(TimeSpan.FromHours(5));
        game.Run(10);
        Assert.Empty(Popups);
    }

    [Fact]
    public void Who_has_not_looked_for_some_sleeps_closes_one_popup_for_all()
    {
        Begin();
        for (int i = 0; i < 3; i++)
        {
            game.Sleep(TimeSpan.FromHours(2));
            game.Run(2);
        }
        Assert.StartsWith("06:00:", Assert.Single(Popups).Child<Label>("Panel/Time/Value").Text);
        TakeRewards();
    }

    /// <summary>What he watches for is all that the popup tells of by then.</summary>
    [Fact]
    public void Who_sleeps_in_the_middle_of_the_advertisement_is_paid_for_it()
    {
        Begin();
        BigInteger before = Elixir;
        game.Sleep(TimeSpan.FromHours(2));
        game.Run(2);
        var once = (double)(Elixir - before);
        Script.Play(game.Host, "click PF_OfflinePopup/Panel/AdButton\nwait 1");
        game.Sleep(TimeSpan.FromHours(2));
        game.Run(8);
        Assert.Single(Popups);
        Assert.InRange((double)(Elixir - before) / once, 3.9, 4.1);
        TakeRewards();
    }

    /// <summary>He has left the machine with something open, and an answer that comes late opens something else.</summary>
    [Fact]
    public void The_time_away_is_told_above_all_that_is_open()
    {
        Begin();
        UIManager ui = Scene.uiManager!;
        ui.itemGetPopUpCtr!.Open(false, [new(Items.Dia, 1, false)], ItemGetPopUpCtr.TITLE_TYPE.ITEM_GET);
        game.Sleep(TimeSpan.FromHours(2));
        game.Run(2);
        Node take = Popups.Single().Child("Panel/GetButton");
        Assert.True(Input.Hit(game.Host.Stage, GameClient.Middle(take))!.IsBelow(take));
        ui.settingCtr!.Open();
        Script.Play(game.Host, "back\nwait 0.4");
        Assert.Equal((0, true, true), (Popups.Count, ui.itemGetPopUpCtr.Node.IsShown, ui.settingCtr.Node.IsShown));
        Script.Play(game.Host, "back\nwait 0.4");
        Assert.Equal((false, true), (ui.itemGetPopUpCtr.Node.IsShown, ui.settingCtr.Node.IsShown));
    }

    /// <summary>A land is fitted to the size in which it is drawn. For two sizes at once that would never end.</summary>
    [Fact]
    public void The_land_in_which_he_was_away_is_as_large_as_that_of_the_fight()
    {
        Begin();
        Script.Play(game.Host, "click ButtonQuest\nwait 1");
        game.Sleep(TimeSpan.FromHours(2));
        game.Run(2);
        Assert.Single(BattleSceneManager.Ins.Node.All<SceneryView>().Concat(Popups.Single().Node.All<SceneryView>()).Select(view => view.Node.World.M11).Distinct());
    }

    public void Dispose()
    {
        game.Dispose();
        test.Dispose();
    }

    static List<PF_OfflinePopupCtr> Popups => [.. Scene.popup_top.All<PF_OfflinePopupCtr>()];

    /// <summary>He has used up what the day gives.</summary>
    void Begin()
    {
        test = PlayTest.Start(at: Sunday, shared: true);
        test.Change("p_account", ("nickname", "Tavin"), ("player_exp", 5));
        test.Change("p_gift", ("amount", 5));
        test.SetItem(Items.GolemTicket, 0);
        foreach (r_shop goods in PlayTest.World.r_shop_list.Where(r => r.buy_limit > 0 && r.reset_type > 0))
            test.Give("p_shop", goods.shop_id, ("buy_amount", goods.buy_limit), ("remaining", 0));
        Start();
        game.Run(70);
    }

    /// <summary>Nobody fights: all that comes in is for the time away.</summary>
    void Start()
    {
        game = new GameClient(test);
        game.Run(1);
        BattleSceneManager.Ins.Node.Active = false;
    }

    /// <summary>Gives the seconds that are paid, and how the day stands.</summary>
    (int, string) Play(string name, bool sleeping)
    {
        (sleeps, paid) = (sleeping, 0);
        Begin();
        Cases[name].Leave(this, TimeSpan.FromHours(Cases[name].Hours));
        game.Run(20);
        CountPaid();
        TakeRewards();
        Assert.InRange(Data.SecondsUntil(test.Now), -5, 5);
        return (paid, $"waffles not counted: {Uncounted("p_mission")}, for the frog: {(test.Now > Days.Next(Sunday) ? Uncounted("p_mission_frog") : 0)}; "
            + $"day {Data.p_attendance.attendance_day}, gifts {Data.p_gift.amount}, tickets {Data.GetMarkItemAmount(Items.GolemTicket)}, goods {Data.p_shop_list.Sum(s => s.remaining)}");

        int Uncounted(string table) => (int)test.Client.Balance(Items.Waffle)
            - test.Data.Rows(table, ("player_uid", test.Client.Uid), ("mission_id", MissionId.Waffles)).Sum(row => int.Parse($"{row["current_count"]}", null));
    }

    void TakeRewards()
    {
        while (Popups.Count > 0) Script.Play(game.Host, "back\nwait 0.4");
        game.Run(3);
        Assert.Equal(Num.MarkNum(Data.GetMarkItemAmount(Items.Elixir)), Scene.uiManager!.Child<Label>("TopUI/TopInfo/Elixir/LabelAmount").Text);
    }

    static BigInteger Elixir => Data.GetMarkItemAmount(Items.Elixir);

    void CountPaid() => paid += Popups.Sum(popup => 2 * int.Parse(popup.Child<Label>("Panel/Kills/Value").Text, null));

    /// <param name="withoutLine">Seconds after his return in which the server can't be reached.</param>
    void Leave(TimeSpan time, double withoutLine = 0)
    {
        if (sleeps)
        {
            game.Sleep(time);
            isBack.TrySetResult();
            game.Offline = withoutLine > 0;
            game.Run(withoutLine);
            game.Offline = false;
            return;
        }
        CountPaid();
        game.Dispose();
        test.Now += time + TimeSpan.FromSeconds(withoutLine);
        Start();
    }

    /// <summary>The machine wakes for a moment by itself, which makes no difference to a game that has ended.</summary>
    void Twice(TimeSpan time, Action meanwhile)
    {
        if (sleeps)
        {
            game.Sleep(time);
            meanwhile();
        }
        Leave(sleeps ? time : 2 * time);
    }

    /// <summary>The line breaks with the next such request, or when its answer has come.</summary>
    void Cut(string action, bool isAnswered = false)
    {
        game.Way = (path, back) =>
        {
            if (back != isAnswered || !path.EndsWith(action, StringComparison.Ordinal)) return null;
            game.Offline = true;
            return isAnswered ? null : Task.FromException(new HttpRequestException("reset"));
        };
        game.Run(1);
        game.Way = null;
    }

    /// <summary>The next such answer comes when he is back.</summary>
    void Delay(string action)
    {
        game.Way = (path, back) => back && path.EndsWith(action, StringComparison.Ordinal) ? isBack.Task : null;
        game.Run(1);
        game.Way = null;
    }
}
