/*
 * Drives the chat end to end: ChatPlayer connections, a bare ChatRoom, and a full GameClient with
 * its chat window speak and listen against the server held by the test field. xUnit makes a new
 * instance of the class for each test, so rows, clock and connections start afresh and Dispose
 * ends them. Nicknames and guild rows have to be saved before the players enter. What is heard
 * arrives later, so the tests poll with ChatPlayer.Until before they assert, and prove that a
 * message was withheld by waiting for a later one that does arrive.
 */
using Server;
using static Tests.ChatWindow;

namespace Tests;

/// <summary>The chat, with everything between one player's keys and another one's eyes.</summary>
public sealed class ChatTests : IDisposable
{
    /// <summary>
    /// Names of channels as a player enters them. In what is heard, a line begins with the
    /// channel's number instead: 1 for First, 100 for the guild of five.
    /// </summary>
    const string First = "TEST_1_0", Second = "TEST_2_0", GuildOfFive = "TEST_G_50";

    readonly PlayTest test = PlayTest.Start();

    public void Dispose() => test.Dispose();

    /// <summary>Who he is, what he may say and who hears it is the server's word.</summary>
    [Fact]
    public void Nobody_speaks_in_anothers_name_or_in_forbidden_words_or_where_he_does_not_belong()
    {
        Name(test.Client, "도토리");
        Join(guild: 5, test.Client, 0);
        TestClient member = test.Join("member"), stranger = test.Join("stranger");
        Join(guild: 5, member, 1);
        using var liar = ChatPlayer.Enter(test, test.Client, First, GuildOfFive);
        using var listener = ChatPlayer.Enter(test, member, First, Second, GuildOfFive);
        // The stranger has no row in p_guild_member, yet names the guild's channel on entering.
        // Entering with the name must not be enough to hear or speak there.
        using var outside = ChatPlayer.Enter(test, stranger, First, GuildOfFive);

        string forbidden = PlayTest.World.r_ng_word_chat_list[0].Word;
        // Five texts that must reach nobody: a colour tag, an ordinary blank, a wide blank, one
        // letter more than ChatRule.Longest, and a forbidden word hidden behind a harmless one. If
        // one got through, the exact counts awaited below would not fit.
        foreach (string text in (string[])["[FF0000]빨강", " ", "\u3000", new('a', ChatRule.Longest + 1), "이 " + forbidden]) liar.Say(text, First);
        liar.Say(First);
        liar.Say("こんにちは！", First);
        liar.Say("우리끼리", GuildOfFive);
        outside.Say("나도", GuildOfFive);
        // Sent after the guild message on the same connection, so its arrival shows that the
        // server has already dealt with the refused one.
        outside.Say("끝", First);
        // Two greetings in First and one in the guild make three for the members. The stranger
        // gets two, since the guild's message is not for him.
        ChatPlayer.Until(() => listener.Heard.Length == 3 && liar.Heard.Length == 3 && outside.Heard.Length == 2);
        Assert.Equal(["1 도토리: こんにちは！", "100 도토리: 우리끼리"], listener.Heard.Where(h => h.Contains("도토리")));
        Assert.DoesNotContain(outside.Heard, h => h.StartsWith("100", StringComparison.Ordinal));
        Assert.Equal((test.Client.Uid, Ids.UsualFace, test.Now, ""), (liar.Own.player_uid, liar.Own.char_icon, liar.Own.chat_time, liar.Own.guild_name));

        // Who comes later reads what was said; who was sent out of the guild hears nothing more.
        using var late = ChatPlayer.Enter(test, test.Join("late"), First);
        // Two, because only the messages in First count: the guild's was said in a channel that
        // the latecomer did not enter.
        ChatPlayer.Until(() => late.Heard.Length == 2);
        test.Data.Delete("p_guild_member", ("player_uid", member.Uid));
        // The guild message goes first on purpose. When the fourth line the former member hears is
        // the later one from First, the guild's has been held back and is not merely late.
        liar.Say("갔나요", GuildOfFive);
        liar.Say("갔네요", First);
        ChatPlayer.Until(() => listener.Heard.Length == 4);
        Assert.Equal("1 도토리: 갔네요", listener.Heard[^1]);
    }

    [Fact]
    public void Reports_of_several_players_silence_one_for_a_while()
    {
        var loud = test.Join("loud");
        using var speaker = ChatPlayer.Enter(test, loud, First);
        Assert.Equal(0, Report(test.Client)); // too new
        TestClient[] reporters = [test.Client, test.Join("another")];
        // The report of a moment ago was refused with 0 because of the level. Both reporters are
        // now raised to exactly ChatRule.ReportLevel, the lowest that counts.
        foreach (var reporter in reporters) test.Data.Save(With(test.Data.Find("p_account", reporter.Uid)!, "player_level", ChatRule.ReportLevel));
        // One reporter has three reports a day against the same player; the fourth is answered
        // with 0 and must not add to the count.
        Assert.Equal([1, 1, 1, 0], Enumerable.Range(0, 4).Select(_ => Report(reporters[0])));
        speaker.Say("아직", First);
        ChatPlayer.Until(() => speaker.Heard.Length == 1);
        // With the three from the first reporter this makes five from two players, and only now
        // does the silence begin.
        Assert.Equal([1, 1], Enumerable.Range(0, 2).Select(_ => Report(reporters[1])));
        speaker.Say("이제", First);
        // A silenced speaker is sent p_info instead of hearing his own words. Waiting for it makes
        // the following check for a single heard message meaningful.
        ChatPlayer.Until(() => speaker.News.Contains("p_info"));
        Assert.Single(speaker.Heard);
        // One second beyond three hours, so that the silence is over and not just ending.
        test.Now = test.Now.AddHours(3).AddSeconds(1);
        Assert.Equal(1, Report(reporters[1])); // the count has begun anew
        speaker.Say("다시", First);
        ChatPlayer.Until(() => speaker.Heard.Length == 2);

        int Report(TestClient by) => by.Play("api/Profile/ChatUserReportEX", ("target_uid", loud.Uid)).Int("RT");
    }

    [Fact]
    public void A_single_player_silences_nobody_however_often_he_reports()
    {
        var quiet = test.Join("quiet");
        DateTime start = test.Now;
        test.Change("p_account", ("player_level", ChatRule.ReportLevel));
        // The step of the loop moves the clock a day on and logs in again, which renews the three
        // daily reports: 4 days of 3 give the 12 expected below.
        for (int day = 0; day < 4; day++, test.Now = test.Now.AddDays(1), test.Client.Login())
            for (int i = 0; i < 3; i++) Assert.Equal(1, test.Client.Play("api/Profile/ChatUserReportEX", ("target_uid", quiet.Uid)).Int("RT"));
        SavedRow info = test.Data.Find("p_info", quiet.Uid)!;
        // All twelve are counted, but ban_end_time still lies before the start of the test, so no
        // silence was ever set. The start is kept in a variable because the loop moves test.Now.
        Assert.Equal((12, true), (info.Int("report_chat_count"), info.Date("ban_end_time") < start));
    }

    /// <summary>Those who have blocked him would find an empty channel when they come back.</summary>
    [Fact]
    public void Who_talks_on_and_on_drives_nobody_elses_words_out_of_the_room()
    {
        var room = new ChatRoom();
        var speaker = new Speaker("", "", "", 0, default);
        // Player 1 says 0 and 1, player 2 the other 298.
        for (int i = 0; i < 300; i++) room.Add(speaker.Says(player: i < 2 ? 1 : 2, $"{i}", channel: 1, test.Now));
        // The room holds 100 messages. Player 2 loses his own oldest, 2 to 201, and keeps 202 to
        // 299. Dropping simply the oldest would have left 200 to 299 and nothing of player 1.
        Assert.Equal([0, 1, .. Enumerable.Range(202, 98)], room.Said.Select(said => Row.Parse(said).Rows("chatSend").Single().Int("chat_text")));
    }

    [Fact]
    public void A_flood_is_slowed_and_only_the_device_that_plays_is_let_in()
    {
        using var flood = ChatPlayer.Enter(test, test.Client, First);
        for (int i = 0; i < 50; i++) flood.Say($"{i}", First);
        ChatPlayer.Until(() => flood.Heard.Length >= 8);
        // Until returns at the eighth message, so this pause gives surplus ones time to arrive.
        // Without it the upper bound would prove little.
        Thread.Sleep(300);
        Assert.InRange(flood.Heard.Length, 8, 15);

        // Who enters again and again would be told again and again what was said there.
        using var speaker = ChatPlayer.Enter(test, test.Join("speaker"), Second);
        speaker.Say("하나", Second);
        ChatPlayer.Until(() => speaker.Heard.Length == 1);
        // Enters the same channel fifty times. As one message was said there, the number of lines
        // heard tells how many of the entries were answered.
        using var restless = ChatPlayer.Enter(test, test.Join("restless"), [.. Enumerable.Repeat(Second, 50)]);
        ChatPlayer.Until(() => restless.Heard.Length >= 8);
        Thread.Sleep(300);
        Assert.InRange(restless.Heard.Length, 8, 15);

        // After this further login, the entry of test.Client brings the single news "refused".
        test.Join("first");
        using var old = ChatPlayer.Enter(test, test.Client);
        Assert.Equal(["refused"], old.News);
    }

    /// <summary>
    /// Changes the row it is given and hands the same one back, so that it can stand inside a call
    /// of Save.
    /// </summary>
    static SavedRow With(SavedRow row, string column, object value)
    {
        row[column] = value;
        return row;
    }

    void Join(int guild, TestClient player, int member) =>
        test.Data.Save(new(Tables.Of("p_guild_member")) { ["member_uid"] = member, ["guild_uid"] = guild, ["player_uid"] = player.Uid });

    [Fact]
    public void After_sleep_or_a_new_start_of_the_server_the_game_is_in_the_chat_again()
    {
        Name(test.Client, "도토리");
        using var game = new GameClient(test);
        Open(game);
        Say("하나");
        Shows(game, "도토리: 하나");
        // Until is given a step that runs the game in small slices, because the connection is
        // taken up again only while the game runs.
        game.Host.PauseAndResume();
        ChatPlayer.Until(() => ChatManager.Ins.IsConnected, () => game.Run(0.02));
        Say("둘");
        // The newest stands first, and the older message is there once, not a second time after
        // the new connection.
        Shows(game, "도토리: 둘|도토리: 하나");

        string kept = Path.GetTempFileName();
        test.Server.Chat.Dispose();
        // Keep and Remember share this file across the restart: it must be written before Kill and
        // deleted only after Remember has read it.
        test.Server.Chat.Keep(kept);
        test.Kill();
        test.Server.Chat.Remember(kept);
        File.Delete(kept);
        ChatPlayer.Until(() => !ChatManager.Ins.IsConnected, () => game.Run(0.02));
        // Spoken while there is no connection. The words must stay in the field, so that the
        // player can send them later.
        Say("셋");
        Assert.Equal("셋", Scene.uiManager!.Child<Field>("Chatting/Input").Value); // not lost
        ChatPlayer.Until(() => ChatManager.Ins.IsConnected, () => game.Run(0.02));
        Say("셋");
        Shows(game, "도토리: 셋|도토리: 둘|도토리: 하나");
    }

    /// <summary>Also who clicks twice, and who writes with a Japanese keyboard.</summary>
    [Fact]
    public void Who_clicks_on_send_goes_on_writing()
    {
        using GameClient game = Write(out Node window);
        foreach (string text in (string[])["하나", "すごい！ｗｗｗ"])
        {
            // The field is not touched again before the second text. It arrives only if sending
            // has left the field ready for writing, and the second click on each text must add no
            // row.
            game.Host.Input.Add(new(InputKind.Text, Text: text));
            for (int i = 0; i < 2; i++) game.Touch(window.Child("SendButton"));
        }
        // Wide Latin letters are shown as narrow ones, while the wide exclamation mark stays as it
        // was typed.
        Shows(game, "도토리: すごい！www|도토리: 하나");
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("셋", true)]
    public void The_back_key_closes_the_chat_unless_something_is_written(string text, bool stays)
    {
        using GameClient game = Write(out Node window);
        game.Host.Input.Add(new(InputKind.Text, Text: text));
        // The same single press is tried with an empty field, where it closes the window, and with
        // a text, where the window has to stay.
        game.Host.Input.Add(new(InputKind.Back));
        game.Run(0.1);
        Assert.Equal(stays, window.Active);
    }

    /// <summary>A player has opened the chat and touched its field.</summary>
    GameClient Write(out Node window)
    {
        Name(test.Client, "도토리");
        var game = new GameClient(test);
        Open(game);
        game.Run(0.5);
        window = Scene.uiManager!.Child("Chatting");
        game.Touch(window.Child("Input"));
        return game;
    }

    static void Name(TestClient client, string name) => client.Play("api/User/SetNicknameGenderEX", ("nickname", name), ("gender", "0"));
}
