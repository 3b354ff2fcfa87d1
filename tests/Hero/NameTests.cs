/*
 * Checks how a player gets a name and a gender, at three levels. NameRule.Check is asked directly,
 * then a touch script works the popups of a running game, and at last requests go straight to the
 * server and rt_type is read. Both longer tests first let a second player take a name, so that
 * there is one to collide with.
 */
namespace Tests;

/// <summary>The name and gender of a new player, and later changes.</summary>
public sealed class NameTests
{
    /// <summary>
    /// The lengths fit a width where Hangul and kana count two and Latin letters and digits one, up
    /// to 16: eight Hangul make 16, one more letter makes 17. The prompt is longer than that and
    /// still Blank, so blanks come before length. A banned word is found inside a name, but only in
    /// the same case.
    /// </summary>
    [Theory]
    [InlineData("등불지기등불지기", NameRule.Fits)]
    [InlineData("등불지기등불지기a", NameRule.TooLong)]
    [InlineData("Tavin7", NameRule.Fits)]
    [InlineData("12345678901234567", NameRule.TooLong)]
    [InlineData("불", NameRule.TooShort)]
    [InlineData("a b", NameRule.Blank)]
    [InlineData("a\u3000b", NameRule.Blank)]
    [InlineData("type a name, however long it is", NameRule.Blank)]
    [InlineData("a_b", NameRule.Forbidden)]
    [InlineData("ㄱㄴㄷ", NameRule.Forbidden)]
    [InlineData("星空ランタン々", NameRule.Fits)]
    [InlineData("はらぺこランタンa", NameRule.TooLong)]
    [InlineData("星、灯", NameRule.Forbidden)]
    [InlineData("xbadx", NameRule.Forbidden)]
    [InlineData("xBadx", NameRule.Fits)]
    public void A_name_follows_the_rule(string name, int verdict) =>
        Assert.Equal(verdict, NameRule.Check(name, "type a name, however long it is", [new r_ng_word_name(Row.Blank) { word = "bad" }]));

    [Fact]
    public void A_new_player_chooses_and_changes_his_mind_for_dia()
    {
        using var test = PlayTest.Start();
        Name(test.Join("second"), "Taken1");
        test.SetItem(Items.Dia, 600);
        using var game = new GameClient(test);

        Assert.Equal(UIManager.State.QUEST, Scene.uiManager!.state); // the only thing that he can pay for
        // Typing goes on where it stopped: Taken1 belongs to the second player, and the 2 typed
        // next makes it Taken12.
        Play(game, "click Boy; click Girl; click First/Select; click Input; type Taken1; click Popup/Weight; wait 1");
        Assert.Equal(Message.GetMessage("NICKNAME_BEFORE_USE"), Verdict);
        Play(game, "click Input; type 2\\n; wait 1; click First/Next; click First/Complete; wait 1");
        Assert.Equal(("Taken12", 1), (Data.p_account.nickname, Data.p_account.gender));
        Assert.Equal(1, Data.r_costume_list.Single(c => c.costume_id == Data.p_costume_list.Values.Single(worn => worn.Wear == 1).costume_id).gender);

        Data.p_account.SetPlayer_Exp(77);
        Scene.uiManager.changeCharNickCtr!.CharPopUpSetting(first: false);
        Play(game, "click Boy; click Change/Change; click Change/Complete; wait 1");
        Assert.Equal(0, Data.p_account.gender);
        Assert.True(Data.p_account.Player_Exp >= 77, "what the server doesn't know yet was lost");
        Scene.uiManager.changeCharNickCtr.NickPopUpSetting(first: false);
        Play(game, "click Input; type Third\\n; wait 1; click Change/Change; click Change/Complete; wait 1");
        Assert.Equal("Third", Data.p_account.nickname);
        Assert.Equal((0, 0), (Data.GetMarkItemAmount(Items.Dia), test.Client.Balance(Items.Dia)));

        // The two changes have used up all 600 dia, so a free name is still found usable but can't
        // be bought.
        Scene.uiManager.changeCharNickCtr.NickPopUpSetting(first: false);
        Play(game, "click Input; type Other\\n; wait 1");
        Assert.Equal(Message.GetMessage("NICKNAME_USABLE"), Verdict);
        Assert.False(Scene.uiManager.Child("ChangeCharNick/NickPopup/Popup/Change/Change").Touchable);
        Play(game, "back; back"); // the profile has opened again after the change
        Assert.Empty(Scene.BackButtonList);
    }

    static string Verdict => Scene.uiManager!.Child<Label>("ChangeCharNick/NickPopup/Popup/Verdict/Label").Text;

    [Fact]
    public void The_server_sells_only_what_can_be_had()
    {
        using var test = PlayTest.Start();
        Name(test.Join("second"), "Second");
        Name(test.Client, "First1");
        Assert.Equal(0, Name(test.Client, "First2"));
        Assert.Equal(2, test.Client.Play("api/User/CheckNicknameEX", ("nickname", "First1")).Int("rt_type"));
        Assert.Equal(0, Rename("a b"));
        Assert.Equal(-3, Rename("Second"));
        Assert.Equal(300, test.Client.Balance(Items.Dia));
        Assert.Equal(1, Rename("First3", price: 100));
        Assert.Equal(1, Rename("First3", price: 100)); // its answer got lost
        Assert.Equal(-2, Rename("First4"));
        Assert.Equal(200, test.Client.Balance(Items.Dia));

        // The request carries the balance that would remain, so First3 sends 300 - 100 = 200. Its
        // repetition sends 100 and gets 1 again, yet the balance stays at 200; First4 sends -100
        // and gets -2.
        int Rename(string name, int price = 300) =>
            test.Client.Play("api/User/UpdateNicknameEX", ("dia", test.Client.Balance(Items.Dia) - price), ("nickname", name)).Int("rt_type");
    }

    static int Name(TestClient client, string name) =>
        client.Play("api/User/SetNicknameGenderEX", ("gender", "0"), ("nickname", name)).Int("rt_type");

    /// <summary>
    /// Each step becomes a line of its own, so typed text can't contain a semicolon followed by a
    /// space.
    /// </summary>
    static void Play(GameClient game, string steps) => Script.Play(game.Host, steps.Replace("; ", "\n"));
}
