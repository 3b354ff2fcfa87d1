/*
 * Clicks through the arena in a running client that talks to a test server. A test calls Start
 * first, which prepares the player on the server, creates the client and opens the arena; until
 * then there is no client to click in or dispose of. Challenge, Wait and Leave then follow in this
 * order for a whole fight. Leave also compares what client and server know.
 */
using Server;

namespace Tests;

/// <summary>From the contents tab into the arena, through a fight and back, at a real server.</summary>
public sealed class ArenaTourTests : IDisposable
{
    const string Opponents = "Arena/Battle/ScrollView/Table", Win = "ArenaBattle/Win", Lose = "ArenaBattle/Lose";

    /// <summary>
    /// The folder outlives a single client, so a second one can find what the first has stored.
    /// </summary>
    readonly string profile = Directory.CreateTempSubdirectory("profile").FullName;
    readonly PlayTest test = PlayTest.Start();
    FightClient fight = null!;

    public void Dispose()
    {
        // The client goes before the server it talks to, and the folder last, when both are done
        // with it.
        fight.Dispose();
        test.Dispose();
        Directory.Delete(profile, recursive: true);
    }

    void Start(int strength)
    {
        // Strength decides the fight: 1 leaves him at level 1 to lose, two million goes with level
        // 1500 to win. The rows change before the client exists, so it loads them at its start.
        test.Change("p_tavin", ("attack", strength), ("hp", strength), ("tavin_level", strength > 1 ? 1500 : 1));
        test.Change("p_account", ("player_level", 120));
        test.SetItem(Items.ArenaTicket, 5);
        fight = new FightClient(test, profile: profile);
        fight.Rest(2);
        Tap("BottomUI/Button/ButtonContents");
        Tap("Contents/List/Arena");
    }

    static Node Ui(string path) => Scene.uiManager!.Child(path);

    static string Text(string path) => Ui(path).Get<Label>().Text;

    void Tap(string path) => Tap(Ui(path));

    void Tap(Node button)
    {
        // Calling Clicked directly would work on a hidden button too, so this checks first that a
        // player could press it, and names the path if not.
        Assert.True(button is { IsShown: true, Touchable: true }, button.Path);
        button.Clicked!(button);
        fight.Rest(0.5);
    }

    /// <summary>Challenges the opponent who stands so many places above the last one.</summary>
    void Challenge(int above)
    {
        // Counted from the end, where the last row is the player's own place: above 1 takes the
        // third from the end, two places better than his, and above 3 the fifth, four places
        // better.
        Tap(Ui(Opponents).Children[^(above + 2)].Child("BattleButton"));
        Tap("Arena/BattlePopup/Popup/BattleButton");
        Assert.True(Ui("ArenaBattle").IsShown && !Ui("Arena").Active && !Ui("BottomUI").Active);
    }

    void Wait(string result)
    {
        // Gives the fight at most 90 rests of half a second, 45 seconds in all.
        for (int i = 0; i < 90 && !Ui(result).IsShown; i++) fight.Rest(0.5);
        Assert.True(Ui(result).IsShown);
    }

    void Leave(string result)
    {
        Tap(result + "/Result/OkButton");
        fight.Run(10);
        Assert.True(Ui("Arena").IsShown && Ui("BottomUI").IsShown && !Ui("ArenaBattle").Active && !Ui("TopUI/ArenaTopInfo").Active);
        Assert.Empty(SameState.Differences(test));
    }

    [Fact]
    public void A_page_stays_until_the_next_one_has_come()
    {
        Start(strength: 1);
        Node ranking = Ui("Arena/Button/ArenaRanking");
        // Clicked without Tap, which would rest and let the answer come before the old page could
        // be seen.
        ranking.Clicked!(ranking);
        Assert.True(Ui("Arena/Battle").IsShown);
        fight.Rest(0.5);
        Assert.True(Ui("Arena/Ranking").IsShown && !Ui("Arena/Battle").Active);
        Tap("Arena/CloseButton");
        Node arena = Ui("Contents/List/Arena");
        arena.Clicked!(arena); // as one left it, until there is news
        Assert.True(Ui("Arena/Ranking").IsShown);
    }

    [Fact]
    public void A_fight_leads_to_a_better_place_and_back_to_the_arena()
    {
        Start(strength: 2_000_000);
        int before = Own;
        Challenge(above: 3);
        Wait(Win);
        Assert.Equal(($"{before}", $"[ffffff]{before - 4}([8cfe39]+4[ffffff])"), (Text(Win + "/Result/Before"), Text(Win + "/Result/After")));
        Assert.Equal(before - 4, Own); // the arena behind has it already
        Leave(Win);
        // Checked again, because the return to the arena must not count the win twice.
        Assert.Equal(before - 4, Own);
        Tap("Arena/Button/ArenaRecord");
        Assert.Equal("win", Ui("Arena/Record/ScrollView/Table").Children[0].Child<Sprite>("Result").Image);
        Tap("Arena/CloseButton");
        // Nothing that was opened on the way may still wait for the back button.
        Assert.Empty(Scene.BackButtonList);
    }

    /// <summary>
    /// The place as the client knows it, not the server's row; Single fails if the player is
    /// missing from the list.
    /// </summary>
    static int Own => Data.p_arena_ranking_list.Single(r => r.player_uid == Data.player_uid).Ranking;

    /// <summary>The player goes on; his place and gains come when the server is back.</summary>
    [Fact]
    public void A_result_that_cannot_be_sent_is_kept_and_shows_its_rank_later()
    {
        Start(strength: 2_000_000);
        int before = Own;
        Challenge(above: 1);
        // The connection breaks after the challenge, so the server knows the fight but can't get
        // its result.
        fight.Game.Offline = true;
        Wait(Win);
        Assert.Equal(Message.GetMessage("ARENA_RANK_LATER"), Text(Win + "/Result/After"));
        fight.Game.Offline = false;
        // Time enough for the client to find the server and send the result by itself; nothing is
        // clicked.
        fight.Rest(12);
        Assert.Equal($"[ffffff]{before - 2}([8cfe39]+2[ffffff])", Text(Win + "/Result/After"));
        Assert.Equal("", fight.Game.Host.Preferences.Text("fight_results"));
        Leave(Win);
        Assert.Equal(before - 2, Own);
    }

    [Fact]
    public void Who_loses_is_paid_too_and_keeps_his_place()
    {
        Start(strength: 1);
        int before = Own;
        Challenge(above: 5);
        Wait(Lose);
        // The amount on the result page has to be what the server has really booked.
        Assert.Equal(Text(Lose + "/Result/Reward/Reward1/Label"), $"{test.Client.Balance(Data.r_arena_reward_list[0].Battle_Reward1)}");
        Leave(Lose);
        Assert.Equal(before, Own);
    }

    /// <summary>The arena opens at the page that was left.</summary>
    [Fact]
    public void The_ranking_opens_with_the_place_that_the_player_has_now()
    {
        Start(strength: 1);
        // Opening and closing the ranking makes it the page at which the arena opens next.
        Tap("Arena/Button/ArenaRanking");
        Tap("Arena/CloseButton");
        SavedRow better = test.Data.Rows("p_arena_ranking").First(row => row.Int("tier") == 2 && row.Int("ranking") == 7);
        // Swapped on the server alone. The client hears nothing of it, so the 7 on the badge can
        // only come from a fresh answer.
        ArenaPlaces.Swap(new(test.Server, test.Data, new Passwords()), test.Data.Find("p_arena_ranking", test.Client.Uid)!, better);
        Tap("Contents/List/Arena");
        Assert.Equal("7", Text("Arena/Ranking/Info/Rank/Badge/Label"));
    }

    [Fact]
    public void Another_tier_begins_at_its_first_place()
    {
        Start(strength: 1);
        Tap("Arena/Button/ArenaRanking");
        Scroll list = Ui("Arena/Ranking/ScrollView").Get<Scroll>();
        list.MoveTo(list.Most);
        // Shows that the list was really scrolled; in a short list the zero below would prove
        // nothing.
        Assert.True(list.Offset > 0);
        Tap("Arena/Ranking/Button/ButtonTier2");
        Assert.Equal(0, list.Offset);
    }

    [Fact]
    public void Who_closes_the_game_in_a_fight_has_lost_it()
    {
        // He is strong enough to win, so the defeat can only come from closing the game.
        Start(strength: 2_000_000);
        int before = Own;
        Challenge(above: 1);
        fight.Dispose();
        // The same profile as before, without which the new client would know nothing of the
        // broken fight.
        fight = new FightClient(test, profile: profile);
        fight.Rest(2);
        var record = test.Data.Rows("p_arena_record", ("player_uid", test.Client.Uid)).Single();
        Assert.Equal((0, before), (record.Int("battle_result"), record.Int("after_ranking")));
        // The defeat is still paid, with the least amount of the first reward.
        Assert.Equal(Data.r_arena_reward_list[0].Battle_Reward1_Min, test.Client.Balance(Data.r_arena_reward_list[0].Battle_Reward1));
    }
}
