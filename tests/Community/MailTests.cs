/*
 * Writes letters straight into p_mail and takes them singly or together, first by plain requests
 * and then through the mail window of a GameClient. The box is emptied before each test, so the
 * letters written there are the only ones. The order of loading and taking matters: taking all
 * concerns the letters that were loaded, not one that arrived later. What was paid is checked by
 * balances, by the rows left over and by the reward lines shown.
 */
using System.Numerics;
using Server;

namespace Tests;

/// <summary>Letters are paid once, however they are taken.</summary>
public sealed class MailTests : IDisposable
{
    const string One = "api/Mail/ReceiveMailEX", All = "api/Mail/ReceiveAllMailEX", List = "api/Mail/LoadMailEX";

    readonly PlayTest test = PlayTest.Start();

    public MailTests() => test.Data.Delete("p_mail", ("player_uid", test.Client.Uid));

    public void Dispose() => test.Dispose();

    void Write(int uid, params (int Item, int Amount)[] rewards) => Write(uid, test.Now.AddDays(1), rewards);

    void Write(int uid, DateTime expires, params (int Item, int Amount)[] rewards)
    {
        var mail = new SavedRow(Tables.Of("p_mail")) { ["player_uid"] = test.Client.Uid, ["mail_uid"] = uid, ["mail_title"] = "a letter", ["expire_time"] = expires };
        // Every one of the five reward places gets a value. With two rewards, places 1 and 2 hold
        // them and 3 to 5 hold 0 and 0.
        for (int i = 1; i <= 5; i++) (mail[$"reward{i}_id"], mail[$"reward{i}_amount"]) = i <= rewards.Length ? rewards[i - 1] : (0, 0);
        test.Data.Save(mail);
    }

    /// <summary>
    /// Sends the same amount of gold, as text, for all five places, and returns the server's
    /// answer, which is 0 for a letter that is gone or expired.
    /// </summary>
    int Take(int mail, int gold = 0) => test.Client.Play(One, [("mail_uid", mail), .. Enumerable.Range(1, 5).Select(i => ($"reward{i}_amount", (object?)$"{gold}"))]).Int("rt_type");

    [Fact]
    public void Many_hands_at_the_same_moment_get_each_letter_once()
    {
        for (int uid = 1; uid <= 5; uid++) Write(uid, (Items.Dia, 100), (Items.Cake, 1));
        // Loads the letters first, so that the requests for all of them have something to take.
        test.Client.Play(List);
        BigInteger before = test.Client.Balance(Items.Dia);
        // Of 24 calls, every fourth takes all and the others one letter: number 7 takes all,
        // number 8 takes letter 8 % 5 + 1 = 4. Which call wins is left to chance, so the single
        // answers are ignored and only the sum counts.
        Enumerable.Range(0, 24).AsParallel().WithDegreeOfParallelism(8)
            .ForAll(i => _ = i % 4 == 3 ? test.Client.Play(All, ("mail", Array.Empty<Fields>())).Int("RT") : Take(i % 5 + 1));
        // Five letters of 100 and one cake each. Any letter paid twice would go beyond 500 or 5.
        Assert.Equal((before + 500, 5), (test.Client.Balance(Items.Dia), test.Client.Balance(Items.Cake)));
        Assert.Equal(0, Take(1));
    }

    [Fact]
    public void What_comes_in_meanwhile_or_has_expired_stays()
    {
        Write(1, (Items.Gold, 100));
        // Expires at this very moment, which already counts as expired: the list does not show it.
        Write(2, test.Now, (Items.Dia, 100));
        Assert.Equal(1, test.Client.Play(List).Rows("p_mail").Single().Int("mail_uid"));
        // Written after the list was loaded, so taking all has to leave it in the box, and its
        // 5000 gold must not appear in the balance.
        Write(3, (Items.Gold, 5000));
        Assert.Equal(0, Take(2));
        var reply = test.Client.Play(All, ("mail", new[] { new Fields { ["reward_id"] = Items.Gold, ["reward_amount"] = "1100" } }));
        Assert.Equal(3, reply.Rows("p_mail").Single().Int("mail_uid"));
        Assert.Equal(1100, test.Client.Balance(Items.Gold));
    }

    [Fact]
    public void Letters_are_taken_one_by_one_and_all_at_once()
    {
        Write(1, (Items.Dia, 30), (Items.CompanionTicket, 5), (Items.CompanionTicket, 5));
        Write(2, (Items.Gold, 100), (Items.Gold, 50), (Items.Dia, 50));
        Write(3, (Items.Elixir, 7), (Items.Gold, 100));
        using var game = new GameClient(test);
        game.Run(1);
        UIManager ui = Scene.uiManager!;
        // The battle is switched off before the balances are noted, because the checks below ask
        // for exact differences.
        BattleSceneManager.Ins.Node.Active = false;
        Assert.True(ui.Child("TopRightUI/TopRightInfo/Button/Object/ButtonMail/Sprite").Active);
        (BigInteger gold, BigInteger dia, BigInteger elixir, BigInteger tickets) = (Held(Items.Gold), Held(Items.Dia), Held(Items.Elixir), Held(Items.CompanionTicket));
        List<EVENT_TYPE> told = [];
        foreach (EVENT_TYPE type in (ReadOnlySpan<EVENT_TYPE>)[EVENT_TYPE.MAIL_REFRESH, EVENT_TYPE.GET_ITEM]) Events.AddListener(type, (type, _, _) => told.Add(type));

        ui.OpenScreen("Mail");
        game.Run(0.2);
        // The first row is the letter written last, as the 100 gold and 7 elixir below show.
        Node rows = ui.Child("Mail/Popup/ScrollView/Grid"), take = rows.Children[0].Child("ReceiveButton");
        take.Clicked!(take);
        // The second click comes before the game has run a frame, while the first request is still
        // open. It must neither pay twice nor take another letter.
        take.Clicked!(take);
        game.Run(0.5);
        Assert.Equal((gold + 100, elixir + 7, 2), (Held(Items.Gold), Held(Items.Elixir), rows.Children.Count(row => row.Active)));
        Assert.True(take.Touchable);
        Assert.Equal(2, ui.getRewardLineCtr!.Node.Children.Count(line => line.Active)); // what it was

        Node all = ui.Child("Mail/Popup/AllReceiveButton");
        // While this is set the answers do not reach the game. Once it is cleared, the game has
        // five seconds to recover, and the letters must still be paid only once.
        game.LosesAnswers = true;
        all.Clicked!(all);
        game.Run(2);
        game.LosesAnswers = false;
        game.Run(5);
        // Gold is 100 from the first letter taken plus 100 and 50 here; dia is 30 + 50, tickets 5
        // + 5. Several rewards of one kind in a letter are added up.
        Assert.Equal((gold + 250, dia + 80, tickets + 10), (Held(Items.Gold), Held(Items.Dia), Held(Items.CompanionTicket)));
        Assert.True(all.Touchable && ui.Child("Mail/Popup/NoMail").Active);
        Assert.Equal(EVENT_TYPE.GET_ITEM, told[^1]);
        Scene.BackButtonList[^1](null);
        game.Run(0.2);
        Assert.False(ui.Child("TopRightUI/TopRightInfo/Button/Object/ButtonMail/Sprite").Active);
        Assert.Equal(0, game.Host.Log.Errors);

        static BigInteger Held(int item) => Data.GetMarkItemAmount(item);
    }

    [Fact]
    public void A_letter_that_has_expired_before_the_eyes_brings_nothing()
    {
        Write(1, test.Now.AddSeconds(60), (Items.Dia, 5));
        Write(2, (Items.Essence, 5));
        using var game = new GameClient(test);
        game.Run(1);
        UIManager ui = Scene.uiManager!;
        BattleSceneManager.Ins.Node.Active = false;
        ui.OpenScreen("Mail");
        // Ten seconds longer than the first letter lives, with the window open all the while, so
        // its row was shown before it expired.
        game.Run(70);
        Node all = ui.Child("Mail/Popup/AllReceiveButton");
        all.Clicked!(all);
        game.Run(0.5);
        Assert.Equal([$"{Items.Essence}"], ui.getRewardLineCtr!.Node.Children.Where(line => line.Active).Select(line => line.Child<Sprite>("Icon").Image));
    }

    /// <summary>
    /// Whole units are counted and the rest is dropped: 86,461 seconds are a day and 61 seconds and
    /// give one day, 86,399 are a second short of it and give 23 hours. A time already past reads
    /// as less than an hour.
    /// </summary>
    [Theory]
    [InlineData(86_461, "1일 남음")]
    [InlineData(86_399, "23시간 남음")]
    [InlineData(3600, "1시간 남음")]
    [InlineData(-5, "1시간 미만")]
    public void A_letter_says_how_long_it_waits(int seconds, string text)
    {
        using var game = new GameClient(test);
        Assert.Equal(text, MailItemCtr.SetRemain(seconds));
    }
}
