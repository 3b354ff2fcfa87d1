/*
 * Plays the summon page and the bag through their buttons, with the game's requests answered by a
 * real server, so that what is shown, what the game holds and what the server stored can be
 * compared. The constructor fills the purse and then begins the game; a later change has to be
 * made on both sides, in test and in Data. Tap presses a node and lets the given seconds pass,
 * which is why many numbers here are moments in a scene. CloseRewards has to clear the reward
 * window before a test goes on, and AssertSame compares both sides.
 */
using System.Numerics;
using Server;

namespace Tests;

/// <summary>Summons and the bag in the game, against a real server.</summary>
public sealed class GachaTests : GameTest
{
    const int Tins = 710201, Memories = 710216;

    public GachaTests()
    {
        // Stored before Begin, so that the game finds these amounts when it loads.
        foreach (int item in (ReadOnlySpan<int>)[Items.Dia, Items.Elixir, Items.CompanionTicket, Items.AncientTicket, Tins, Memories]) test.SetItem(item, item == Items.Elixir ? 20_000 : 1_500);
        Begin();
    }

    Node Offers(string page) => Ui.Child($"Gacha/{page}/Summon");

    /// <summary>Closes what was received, hurrying everybody who is introduced.</summary>
    void CloseRewards()
    {
        Assert.True(Ui.itemGetPopUpCtr!.Node.Active);
        // The last entry of the list belongs to the topmost window. A tap may only hurry one
        // introduction, so several can be needed; the limit of 100 ends the loop if the window
        // stays open.
        for (int taps = 0; Ui.itemGetPopUpCtr.Node.Active && taps < 100; taps++)
        {
            Scene.BackButtonList[^1](null);
            game.Run(0.1);
        }
    }

    void AssertSame()
    {
        Assert.Empty(SameState.Differences(test));
        Assert.Equal(0, game.Host.Log.Errors);
    }

    [Fact]
    public void Every_offer_is_bought_shown_and_kept()
    {
        Ui.OpenScreen("Gacha");
        foreach ((string page, string tab) in ((string, string)[])[("AttackerSummon", "ButtonAttacker"), ("DeffenderSummon", "ButtonDeffender"), ("AcientSummon", "ButtonAncient")])
        {
            Tap(Ui.Child("Gacha/" + tab));
            foreach (string button in (ReadOnlySpan<string>)["One/ButtonDia", "One/ButtonTicket", "Thirty/ButtonTicket", "Ad/ButtonAds", "Elixir/ButtonElixir"])
            {
                // Summed over all origins, so the check works for every page; summons by
                // advertisement count as well.
                int before = Data.p_mileage_list.Sum(m => m.gacha_count);
                Tap(Offers(page).Child(button), 4);
                while (!Ui.itemGetPopUpCtr!.Node.Active) game.Run(1);
                game.Run(1);
                Assert.True(Data.p_mileage_list.Sum(m => m.gacha_count) > before, $"{page}/{button}");
                CloseRewards();
                AssertSame();
            }
            // One purchase with elixir has raised the price on this page, and the advertisement's
            // wait of three hours has just begun.
            Assert.Equal("6000", Offers(page).Child<Label>("Elixir/ButtonElixir/Label").Text);
            Assert.StartsWith("02 : 59", Offers(page).Child<Label>("Ad/Time").Text, StringComparison.Ordinal);
        }

        // The third elixir price is beyond the purse: a tap does nothing.
        int sent = game.Sent.Count;
        // The purse is emptied on both sides, because the game decides by its own list whether a
        // tap is worth a request.
        test.SetItem(Items.Elixir, 0);
        Data.item_list[Items.Elixir].SetAmountList(0);
        Tap(Offers("AcientSummon").Child("Elixir/ButtonElixir"));
        Assert.DoesNotContain("api/Gacha/GachaEX", game.Sent.Skip(sent));
    }

    /// <summary>The button that leads there is marked for it.</summary>
    [Fact]
    public void The_summons_open_where_an_advertisement_waits()
    {
        Ui.OpenScreen("Gacha");
        // The long wait covers the advertisement and the summon after it. With the attackers' one
        // spent, opening again must lead to the defenders.
        Tap(Offers("AttackerSummon").Child("Ad/ButtonAds"), 30);
        CloseRewards();
        Tap(Ui.Child("Gacha/Close"));
        Ui.OpenScreen("Gacha");
        Assert.True(Offers("DeffenderSummon").Child("Ad/ButtonAds/RedDot").IsShown);
    }

    /// <summary>The bright page would flash up between two dark scenes.</summary>
    [Fact]
    public void After_an_advertisement_the_summon_covers_the_page_at_once()
    {
        Ui.OpenScreen("Gacha");
        // One second in, the advertisement is still there. From then on time goes by single
        // frames, so the check falls on the first one without it.
        Tap(Offers("AttackerSummon").Child("Ad/ButtonAds"), 1);
        while (Scene.popup_top.Find("PF_Interlude") != null) game.Run(1 / 60.0);
        // Shown is not enough: at a smaller scale the page would still be visible around the
        // effect.
        Assert.Equal((true, Vector2.One), (Ui.Child("Gacha/UnitSummonEffect").IsShown, Ui.Child("Gacha/UnitSummonEffect").Scale));
    }

    [Fact]
    public void The_back_key_closes_nothing_under_an_advertisement()
    {
        Ui.OpenScreen("Gacha");
        Tap(Offers("AttackerSummon").Child("Ad/ButtonAds"), 1);
        Script.Play(game.Host, "back\nwait 0.5");
        Assert.True(Ui.Child("Gacha").IsShown);
        // The advertisement runs to its end and must still bring its reward, although the back key
        // was pressed.
        game.Run(30);
        CloseRewards();
    }

    [Fact]
    public void The_very_first_who_comes_is_introduced_whatever_his_rank()
    {
        Ui.OpenScreen("Gacha");
        List<(bool IsRare, bool IsIntroduced)> came = [];
        // Goes on until two common newcomers have come: the first to come is introduced in any
        // case, so a second is needed to show that common ones otherwise are not.
        while (came.Count(one => !one.IsRare) < 2)
        {
            Tap(Offers("AttackerSummon").Child("One/ButtonDia"), 4);
            // Read before the rewards are closed, since closing also ends the introduction.
            bool isIntroduced = Ui.Panel<IUnitIntroduction>()!.IsOpen;
            // Only newcomers are noted; a copy of somebody already there says nothing about
            // introductions.
            if (Data.gacha_unit_result_list[^1] is { isNew: true } one) came.Add((Data.r_unit_list.Single(u => u.unit_id == one.unit_id).Rare_Type >= 5, isIntroduced));
            CloseRewards();
        }
        Assert.All(came.Index(), one => Assert.Equal(one.Index == 0 || one.Item.IsRare, one.Item.IsIntroduced));
    }

    [Fact]
    public void The_opening_keeps_its_time_and_covers_the_screen()
    {
        Ui.OpenScreen("Gacha");
        Node cover = Scene.Child("ClickPrevention"), gate = Ui.Child("Gacha/UnitSummonEffect");
        Tap(Offers("AttackerSummon").Child("Ten/ButtonDia"), 0.1);
        Assert.True(gate.Active && cover.Active);
        // At 2.6 seconds the rewards are still hidden; 0.3 later they are open and the cover is
        // gone.
        game.Run(2.5);
        Assert.False(Ui.itemGetPopUpCtr!.Node.Active);
        game.Run(0.3);
        Assert.True(Ui.itemGetPopUpCtr.Node.Active && !cover.Active);
        // The gate is still closing, so this press must not shut the window. After another 0.6
        // seconds it is gone and the rewards can be closed.
        Scene.BackButtonList[^1](null);
        Assert.True(Ui.itemGetPopUpCtr.Node.Active);
        game.Run(0.6);
        Assert.False(gate.Active);
        CloseRewards();
        // Only the page's own entry may remain, otherwise the back key would call a window that is
        // already closed.
        Assert.Single(Scene.BackButtonList);
    }

    /// <summary>Each lands a step higher than the one before, however quickly they come.</summary>
    [Theory]
    [InlineData("AttackerSummon", "ButtonAttacker")]
    [InlineData("AcientSummon", "ButtonAncient")]
    public void Each_of_ten_who_arrive_is_heard(string page, string tab)
    {
        var bundle = new BundleWriter();
        string folder = Directory.CreateTempSubdirectory().FullName, file = Path.Combine(folder, "Audio" + Bundle.Suffix);
        // Nine seconds of silence replace the sound. Each one started is then still playing when
        // they are counted after 3.2 seconds, so the number playing is the number heard.
        bundle.Add(AssetKind.Sound, $"{(int)SoundManager.SFX_STATE.SFX_ENHANCE_SUCCESS}", ClipWriter.Write([new Recording([new float[9 * Recording.Rate]])], 16000));
        bundle.Save(file);
        game.Host.Service<Bundles>().Open(file);
        Ui.OpenScreen("Gacha");
        Tap(Ui.Child("Gacha/" + tab));
        Tap(Offers(page).Child("Ten/ButtonDia"), 3.2);
        Assert.Equal(10, Sound.Child<SoundSource>("BGM").Playing);
        // The bundle has to let go of its file before the folder can be deleted everywhere.
        game.Host.Service<Bundles>().Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_lost_answer_brings_the_same_companions_for_one_price()
    {
        Ui.OpenScreen("Gacha");
        game.LosesAnswers = true;
        Tap(Offers("AttackerSummon").Child("Ten/ButtonDia"), 3);
        // What the server drew and stored while the game was left without an answer.
        var drawn = test.Data.Rows("p_unit", ("player_uid", test.Client.Uid)).Select(row => (row.Int("unit_id"), row.Int("amount"))).Order().ToList();
        // The server has already taken the 380, but the game still knows only its first companion.
        Assert.Equal((1_500 - 380, 1), ((int)test.Client.Balance(Items.Dia), Data.p_unit_list.Count));
        game.LosesAnswers = false;
        // Time for the game to ask again. A second draw would change the list and take another
        // 380.
        game.Run(10);
        Assert.Equal(drawn, Data.p_unit_list.Values.Select(u => (u.unit_id, u.amount)).Order());
        Assert.Equal(1_500 - 380, Data.GetMarkItemAmount(Items.Dia));
        CloseRewards();
    }

    [Fact]
    public void A_full_gauge_pays_and_begins_anew_after_the_last_reward()
    {
        // Set on the server and in the game alike, because the game loaded its own list before
        // this.
        test.Data.Save(new SavedRow(Tables.Of("p_mileage")) { ["player_uid"] = test.Client.Uid, ["gacha_origin_id"] = Summons.Attackers, ["gacha_count"] = 520 });
        Data.p_mileage_list.Add(new p_mileage(Row.Blank) { gacha_origin_id = Summons.Attackers, gacha_count = 520 });
        Ui.OpenScreen("Gacha");
        Node gauge = Ui.Child("Gacha/AttackerSummon/Mileage");
        List<string> said = [gauge.Child<Label>("Label").Text];
        // Each tap claims one step, at 30, 100, 200, 350 and 500. The last takes 500 off, and 20
        // is too little for the next; the limit of nine stops a gauge that never empties.
        while (gauge.Child("HighlightEffect").Active && said.Count < 9)
        {
            Tap(gauge, 1);
            CloseRewards();
            AssertSame();
            said.Add(gauge.Child<Label>("Label").Text);
        }
        Assert.Equal(["520/30", "520/100", "520/200", "520/350", "520/500", "20/30"], said);
    }

    [Fact]
    public void The_tables_say_the_chances_of_their_own_summons()
    {
        Ui.OpenScreen("Gacha");
        Node rows = Ui.Child("Gacha/UnitHelp/Page/ScrollView/Grid");
        foreach ((string help, string tab) in ((string, string)[])[("AttackerSummon/AtkHelp", "ButtonAttacker"), ("DeffenderSummon/DefHelp", "ButtonDeffender")])
        {
            Tap(Ui.Child("Gacha/" + tab));
            Tap(Ui.Child("Gacha/" + help));
            double sum = rows.Children.Where(row => row.Active).Sum(row => double.Parse(row.Child<Label>("Prob").Text.TrimEnd('%'), System.Globalization.CultureInfo.InvariantCulture));
            // The rows show rounded figures, so the sum is compared to three decimals only.
            Assert.Equal(100, sum, 3);
            Scene.BackButtonList[^1](null);
        }
        // The closed table still holds the defenders, who were opened last; its first row is a
        // frequent one and row 34 among the rarest.
        Assert.Equal(("20.9%", "0.0018%"), (rows.Children[0].Child<Label>("Prob").Text, rows.Children[34].Child<Label>("Prob").Text));
    }

    /// <summary>
    /// The steps are pairs of a button and the number expected after it. With tins, plus stays at
    /// 100 and minus stays at 1; with memories the number begins at all 1500, and the max button
    /// brings it to 100.
    /// </summary>
    [Theory]
    [InlineData(Tins, 100, "PlusBG 100 MinBG 1 MinusBG 1 PlusBG 2 MaxBG 100 MinusBG 99")]
    [InlineData(Memories, 1500, "PlusBG 1500 MaxBG 100 MinusBG 99 MinBG 1")]
    public void Things_of_the_bag_are_used_several_at_once(int item, int first, string steps)
    {
        Ui.OpenScreen("Inventory");
        Ui.Child<InventoryDetailCtr>("Inventory/Detail").Init(Data.r_item_list.Single(r => r.item_id == item));
        Node use = Ui.Child("Inventory/Detail/UsePanel");
        Label number = use.Child<Label>("Count/Amount/Label");
        Assert.Equal($"{first}", number.Text);
        string[] step = steps.Split(' ');
        for (int i = 0; i < step.Length; i += 2)
        {
            Tap(use.Child("Count/" + step[i]));
            Assert.Equal(step[i + 1], number.Text);
        }
        // Both are read before the use, which closes the panel. The steps end at 99 tins or 1
        // memory, and just that many must be gone.
        BigInteger held = Data.GetMarkItemAmount(item), count = int.Parse(number.Text, System.Globalization.CultureInfo.InvariantCulture);
        Tap(use.Child("Use"), 1);
        Assert.Equal(held - count, Data.GetMarkItemAmount(item));
        Assert.False(Ui.Child("Inventory/Detail").Active);
        CloseRewards();
        AssertSame();
    }
}
