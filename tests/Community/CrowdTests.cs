/*
 * Runs one long story on a single server: two full games, one on the test's thread and one on a
 * GameThread, and a hundred players who have only connections. The stages build on each other and
 * must keep their order: Talk renames the second player and leaves three messages, LookAndBlock
 * counts on both, and Fight finds the opponent by the new name. AllFight comes last because it
 * shuffles the arena's places. The games are compared through their windows, the arena also
 * through the server's saved rows.
 */
using Server;
using static Tests.ChatWindow;

namespace Tests;

/// <summary>Two games and a hundred players without one, all on one server.</summary>
public sealed class CrowdTests : IDisposable
{
    const string Hall = "TEST_1_0";

    readonly PlayTest test = PlayTest.Start();

    public void Dispose() => test.Dispose();

    [Fact]
    public void They_talk_fight_look_at_each_other_rename_and_block()
    {
        TestClient other = test.Join("second");
        // The order of entering fixes the places in the arena: the weak second player comes
        // directly before the strong first one, which Fight relies on. The strengths 1 and
        // 2,000,000 leave no doubt who wins.
        Enter(other, "한밤수프", strength: 1);
        Enter(test.Client, "불씨지기", strength: 2_000_000);
        List<TestClient> plain = [.. Enumerable.Range(0, 100).Select(i => test.Join($"player {i}"))];
        foreach ((int i, TestClient player) in plain.Index()) Enter(player, $"Plain{i}", strength: 1);
        using var game = new GameClient(test, bundles: [Studio.Project.Build("skeletons")]) { Chats = true };
        // Takes the account that joined as "second" above, so its name, strength and place are
        // already saved when this game starts.
        using var second = new GameThread(test, "second");
        List<ChatPlayer> crowd = [.. plain.Select(player => ChatPlayer.Enter(test, player, Hall))];

        Talk(game, second, crowd);
        LookAndBlock(game, second, crowd);
        Fight(game, second);
        AllFight(plain);
        Assert.Equal(0, game.Host.Log.Errors);
        crowd.ForEach(player => player.Dispose());
    }

    /// <summary>A named player who may enter the arena. He takes the last place there.</summary>
    void Enter(TestClient player, string name, int strength)
    {
        player.Play("api/User/SetNicknameGenderEX", ("nickname", name), ("gender", "0"));
        Set("p_account", [], ("player_level", 120));
        Set("p_tavin", [], ("attack", strength), ("hp", strength));
        Set("p_item", [Items.ArenaTicket], ("item_mark", 1), ("amount", 5));
        // Exactly what the change of name in Talk costs.
        Set("p_item", [Items.Dia], ("item_mark", 1), ("item_category", 1), ("amount", 300));
        // Has to come last: asking for the arena's data is what gives the player his place, and it
        // needs the level set above.
        player.Play("api/Arena/GetArenaDataEX");

        void Set(string table, object[] keys, params (string Column, object Value)[] values)
        {
            // Takes the saved row or makes one from the player and the last key. Tables called
            // with no further keys must already have a row for the player, since there would be no
            // last key to fill in.
            var row = test.Data.Find(table, [player.Uid, .. keys]) ?? new(Tables.Of(table)) { ["player_uid"] = player.Uid, [Tables.Of(table).Keys[^1]] = keys[^1] };
            foreach ((string column, object value) in values) row[column] = value;
            test.Data.Save(row);
        }
    }

    static void Talk(GameClient game, GameThread second, List<ChatPlayer> crowd)
    {
        Open(game);
        second.Do(Open);
        Say("안녕하세요 ♡");
        // The pattern asks for exactly one line, so a message delivered twice would fail here as
        // well.
        ChatPlayer.Until(() => crowd.TrueForAll(p => p.Heard is ["1 불씨지기: 안녕하세요 ♡"]));
        second.Do(g => Shows(g, "불씨지기: 안녕하세요 ♡"));
        // Do runs this on the other thread, where the same static call finds the second game's
        // window.
        second.Do(_ => Say("반가워요"));
        Shows(game, "한밤수프: 반가워요|불씨지기: 안녕하세요 ♡");
        second.Do(g =>
        {
            Requests.UpdateNickname(300, "새벽수프", _ => Data.MinusDia(300));
            // Lets the answer to the renaming come in before he speaks, so that the message
            // carries the new name. Rows already said keep the old one.
            g.Run(1);
            return Say("이름을 바꿨어요");
        });
        Shows(game, "새벽수프: 이름을 바꿨어요|한밤수프: 반가워요|불씨지기: 안녕하세요 ♡");
    }

    static void LookAndBlock(GameClient game, GameThread second, List<ChatPlayer> crowd)
    {
        Click(game, "ScrollView/Table/PF_Chat/Other/IconArea", "UserInfo/Panel/BtnProfile");
        Node profile = Scene.uiManager!.Child("OtherProfile");
        Assert.True(profile.IsShown && profile.All<Label>().Any(l => l.Text == "새벽수프"));
        // The last entry of the list is what the back key would call; it closes the profile before
        // the next clicks.
        Scene.BackButtonList[^1](null);
        Click(game, "ScrollView/Table/PF_Chat/Other/IconArea", "UserInfo/Panel/banBtn", "UserInfo/chattingUserBanPopup/Panel/BtnConfirm");
        // Both of his messages vanish, though they stand under two different names: the block goes
        // by the player, not by the nickname.
        Shows(game, "불씨지기: 안녕하세요 ♡");
        second.Do(_ => Say("들려요?"));
        // Four lines are the greeting, his two messages and this one. Once the crowd has it, the
        // message was really sent, and its absence in the first game is due to the block.
        ChatPlayer.Until(() => crowd.TrueForAll(p => p.Heard.Length == 4));
        Shows(game, "불씨지기: 안녕하세요 ♡");
        Click(game, "BanListButton", "UserBanList/Panel/ScrollView/Grid/goBanlist/BtnBanCancel", "UserBanList/chattingUserBanCancelPopup/Panel/BtnConfirm");
        // Lifting the block also brings back what he said while it lasted.
        Shows(game, "새벽수프: 들려요?|새벽수프: 이름을 바꿨어요|한밤수프: 반가워요|불씨지기: 안녕하세요 ♡");
        Click(game, "UserBanList/Panel/BtnClose", "CloseButton");
    }

    /// <summary>One challenges the other, who stands before him. Both see the same result, and their places change.</summary>
    void Fight(GameClient game, GameThread second)
    {
        int own = Data.player_uid, other = second.Do(_ => Data.player_uid), place = Place(other);
        // A smaller number is the better place, so the challenger stands directly behind his
        // opponent.
        Assert.Equal(place + 1, Place(own));
        Tap(Ui("BottomUI/Button/ButtonContents"));
        Tap(Ui("Contents/List/Arena"));
        Node row = Ui("Arena/Battle/ScrollView/Table").Children.First(r => r.IsShown && r.All<Label>().Any(l => l.Text == "새벽수프"));
        Tap(row.Child("BattleButton"));
        Tap(Ui("Arena/BattlePopup/Popup/BattleButton"));
        // Runs until the victory is shown, for at most sixty rounds; a fight that never ends fails
        // in the next line instead of hanging.
        for (int i = 0; i < 60 && !Ui("ArenaBattle/Win").IsShown; i++) game.Run(1);
        Assert.Equal($"[ffffff]{place}([8cfe39]+1[ffffff])", Ui("ArenaBattle/Win/Result/After").Get<Label>().Text);
        Tap(Ui("ArenaBattle/Win/Result/OkButton"));
        Assert.Equal((place, place + 1), (Place(own), Place(other)));

        // The record is read in the game of the one who was attacked. Its places are his: he falls
        // from place to place + 1, while the result 1 stands for the attacker's victory.
        p_arena_record record = second.Do(g =>
        {
            Requests.GetArenaRecordData(() => { });
            g.Run(1);
            return Data.p_arena_record_list.Single();
        });
        Assert.Equal((own, 1, place, place + 1), (record.attacker_player_uid, record.battle_result, record.before_ranking, record.after_ranking));

        void Tap(Node button)
        {
            // The handler is called directly and would also run on a hidden button, so the button
            // has to be seen first.
            Assert.True(button.IsShown, button.Path);
            button.Clicked!(button);
            game.Run(0.5);
        }
    }

    static Node Ui(string path) => Scene.uiManager!.Child(path);

    /// <summary>All others challenge each other at the same time. However it ends, everybody has a place of his own and there is no gap.</summary>
    void AllFight(List<TestClient> plain)
    {
        Parallel.ForEach(plain, player =>
        {
            var near = player.Play("api/Arena/GetArenaDataEX").Table(row => new p_arena_ranking(row));
            int mine = near.Single(p => p.player_uid == player.Uid).Ranking;
            // The nearest one ahead: from place 7, with 4, 5 and 9 in the list, it picks 5. Others
            // are fighting meanwhile, so the place may have changed before the result is reported.
            int opponent = near.Where(p => p.Ranking < mine).MaxBy(p => p.Ranking)!.player_uid;
            int fight = player.Play("api/Arena/ArenaJoinEX", ("deffender_uid", opponent)).Int("rt_type");
            Assert.True(fight > 0);
            Assert.Equal(1, player.Play("api/Arena/ArenaResultEX", ("deffender_uid", opponent), ("battle_uid", fight), ("battle_result", 1),
                ("battle_reward1_amount", 0), ("battle_reward2_amount", 0), ("battle_reward3_amount", 0)).Int("rt_type"));
        });
        // Sorted, the places of a tier must be 1, 2, 3 and so on up to its size. Three players at
        // 1, 2, 2 or at 1, 2, 4 would both fail.
        foreach (var tier in test.Data.Rows("p_arena_ranking").GroupBy(p => p.Int("tier")))
            Assert.Equal(Enumerable.Range(1, tier.Count()), tier.Select(p => p.Int("ranking")).Order());
    }

    int Place(int player) => test.Data.Find("p_arena_ranking", player)!.Int("ranking");
}
