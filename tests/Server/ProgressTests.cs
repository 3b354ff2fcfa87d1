/*
 * Checks what the server accepts from a client that reports its own progress, and how it stores
 * and compares very big numbers. Uploads go through `Client.Play`, and the result is read from a
 * new login, a balance or a snapshot of all data. A request with one unsound value must be refused
 * as a whole, so the tests pair bad values with good ones. `Purse` builds the item list that an
 * upload carries.
 */
using System.Numerics;
using Server;

namespace Tests;

public class ProgressTests
{
    [Fact]
    public void Uploaded_progress_is_there_at_the_next_login_and_the_name_is_not_touched()
    {
        using var test = PlayTest.Start();
        // Three hundred digits fit neither long nor decimal, and a double would lose most of them,
        // so the amount must pass through upload, storage and login as a whole number of any
        // length.
        string gold = new('7', 300);
        var reply = test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("player_level", 7), ("player_exp", 5_000_000_000L),
            ("cur_stage", 42), ("stage", 42), ("nickname", "somebody else"), ("gold_get", "2000"), ("item", Purse(Items.Gold, gold))));
        Assert.Equal([1, 1, 1], [reply.Int("RT"), reply.Int("RT_Mail"), reply.Int("RT_Mission")]);

        test.Client.Login();
        var account = new p_account(test.Client.LoginReply.Rows("p_account").Single());
        // The experience lies above the range of an int. The nickname sent along is ignored, and
        // the account still shows its player_id there.
        Assert.Equal((7, 5_000_000_000L, account.player_id), (account.player_level, account.player_exp, account.nickname));
        Assert.Equal(42, new p_stage(test.Client.LoginReply.Rows("p_stage").Single()).cur_stage);
        Assert.Equal(BigInteger.Parse(gold), test.Client.Balance(Items.Gold));
    }

    /// <summary>
    /// Each pair spoils one field of an upload that is otherwise the usual one. Among them are
    /// values just past a limit, text that is no number, and purses that name items with amounts
    /// the server won't take.
    /// </summary>
    public static TheoryData<string, object> Unsound => new()
    {
        { "player_level", 0 }, { "player_exp", -1 }, { "cur_stage", 101 }, { "continent_id", 1 }, { "play_time", -1 }, { "monster_kill", "-1" },
        { "monster_kill", "many" }, { "gold_get", new string('9', 100_000) }, { "item", Purse(Items.Gold, "-1") }, { "item", Purse(Items.Dia, "999999") },
        { "item", Purse(Items.HighElixir, "9") }, { "item", "none" },
    };

    [Theory]
    [MemberData(nameof(Unsound), DisableDiscoveryEnumeration = true)]
    public void An_upload_with_one_unsound_value_changes_nothing(string key, object value)
    {
        using var test = PlayTest.Start();
        var before = test.Everything();
        var reply = test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("boss_kill", 0), (key, value)));
        Assert.Equal([0, 0, 0], [reply.Int("RT"), reply.Int("RT_Mail"), reply.Int("RT_Mission")]);
        Assert.Equal(before, test.Everything());
    }

    [Fact]
    public void Finds_are_counted_here_or_taken_as_totals()
    {
        using var test = PlayTest.Start();
        var dia = test.Client.Balance(Items.Dia);
        // Dia is counted by adding reward_amount_dia, so 5 raises the balance by 5. The others
        // send their new total in reward_amount, so "12345" becomes the balance itself.
        var reply = Save(Line(Items.Dia, 5, "0"), Line(Items.Elixir, 0, "12345"), Line(710201, 0, "3"));
        Assert.Equal([Items.Dia, Items.Elixir, 710201], reply.Rows("p_item").Select(row => row.Int("item_id")));
        Assert.Equal([dia + 5, 12345, 3], [test.Client.Balance(Items.Dia), test.Client.Balance(Items.Elixir), test.Client.Balance(710201)]);

        // A negative find, a total of 2 where 3 is already stored, a negative total, two
        // currencies that can't be reported this way, and an item 1.
        Fields[] unsound =
        [
            Line(Items.Dia, -5, "0"), Line(710201, 0, "2"), Line(Items.Gold, 0, "-1"),
            Line(Items.HighElixir, 0, "99"), Line(Items.GuildCoin, 0, "99"), Line(1, 0, "1"),
        ];
        // The sound line comes first each time. If the server took lines one by one, six Dia would
        // be added before the refusals, and the balance check would fail.
        foreach (var line in unsound)
            Assert.Empty(Save(Line(Items.Dia, 1, "0"), line).Rows("p_item"));
        Assert.Equal(dia + 5, test.Client.Balance(Items.Dia));

        Row Save(params Fields[] lines) => test.Client.Play("api/Inventory/SaveItemEX", ("item_list", lines));
        static Fields Line(int item, int dia, string total) =>
            new() { ["reward_id"] = item, ["reward_amount_dia"] = dia, ["reward_amount"] = total, ["log_reward_amount"] = "" };
    }

    [Theory]
    [InlineData(310101, 1, 1, 150)]
    [InlineData(310101, 1, 2, 162)]
    [InlineData(310101, 1, 101, null)]
    [InlineData(310199, 1, 1, null)]
    public void A_stage_has_its_strength(int continent, int chapter, int stage, int? strength)
    {
        using var test = PlayTest.Start();
        // A strength of null stands for a stage that doesn't exist, such as 101, and then the
        // reply must have no rows at all.
        Assert.Equal(strength is { } hp ? [hp] : [], Strengths(stage));
        // A gate is as strong as a later stage.
        if (strength == 150) Assert.Equal(Strengths(18), Strengths(10));

        IEnumerable<BigInteger> Strengths(int stage) => test.Client.Play("api/Value/GetStageHpEX", ("continent_id", continent), ("chapter", chapter), ("stage", stage))
            .Rows("r_stage_hp").Select(row => row.Big("hp"));
    }

    static Fields[] Purse(int item, string amount) =>
        [new() { ["item_id"] = item, ["item_mark"] = 1, ["item_category"] = 1, ["amount"] = amount }];

    [Fact]
    public void The_highest_rows_come_first_and_big_numbers_count_as_numbers()
    {
        using var test = PlayTest.Start();
        // Chosen so that text and number order differ: as text "9" and "300" would lead, as
        // numbers 1000 and 300 do.
        string[] amounts = ["9", "1000", "20", "300"];
        for (int i = 0; i < amounts.Length; i++)
            test.Data.Save(new SavedRow(Tables.Of("p_item")) { ["player_uid"] = 50 + i, ["item_id"] = 7, ["amount"] = amounts[i] });
        Assert.Equal(["1000", "300"], test.Data.Highest("p_item", "amount", 2, ("item_id", 7)).Select(row => row.Text("amount")));
        // Highest was limited to two rows, but Count must see all four, one for each of the
        // players 50 to 53.
        Assert.Equal(4, test.Data.Count("p_item", ("item_id", 7)));
    }
}
