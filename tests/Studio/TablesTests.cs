/*
 * Builds the tables once and checks them in two ways: as they are they must pass DataCheck and
 * LayoutCheck, and after one deliberate damage DataCheck must name the place. The damaging tests
 * change the shared Tables and put the old cell or row back in a finally block; a new test must do
 * the same, or those after it see its damage. The last tests check the split between client and
 * server and the balance of some numbers.
 */
using System.Text.Json;
using Studio;

namespace Tests;

/// <summary>The world's data: made from the sheets in <c>content/</c>, without a fault, and any fault would be found.</summary>
public class TablesTests(TablesTests.World world) : IClassFixture<TablesTests.World>
{
    /// <summary>
    /// xUnit makes this fixture once for the class and hands the same one to each test, which saves
    /// a Build for every case. Tests of one class run one after another, so none of them meets a
    /// cell that another has changed for the moment.
    /// </summary>
    public sealed class World
    {
        public Tables Tables { get; } = Tables.Build();
    }

    [Fact]
    public void The_data_has_no_fault() => Assert.Empty(DataCheck.Faults(world.Tables));

    [Fact]
    public void The_layouts_have_no_fault() =>
        Assert.Empty(LayoutCheck.Faults(world.Tables, Engine.Layouts.ControllersOf(typeof(Game.UIManager).Assembly)));

    /// <summary>One wrong cell each: the check names its table and column.</summary>
    [Theory]
    [InlineData("r_unit", 3, "cost_num", 710199)]
    [InlineData("r_unit", 3, "grade", 2)]
    [InlineData("r_treasure", 0, "hold_effect", 271999)]
    [InlineData("r_story", 4, "need_stage_id", 31019999)]
    [InlineData("r_story", 10, "need_stage_id", 31010103)]
    [InlineData("r_shop", 20, "item1_id", 5)]
    [InlineData("r_shop", 20, "shop_id", 7811001)]
    [InlineData("r_item", 40, "box_reward_id", 8300)]
    [InlineData("r_voice", 10, "type", 1, "r_unit", "unit_id")]
    [InlineData("r_voice", 10, "voice_text_tk", "안녕")]
    [InlineData("r_translation", 5, "keyword", "SECOND")]
    [InlineData("r_translation", 5, "jp", "")]
    [InlineData("r_translation", 5, "jp", "#value1")]
    [InlineData("r_translation", 5, "jp", "등불")]
    [InlineData("r_mission", 8, "mission_name", "골드 벌기")]
    [InlineData("r_ng_word_name", 3, "word", "")]
    [InlineData("r_stage", 3, "foe7", 191999)]
    [InlineData("r_hot_time", 3, "close_time", "2024-02-30 19:00:00")]
    [InlineData("r_hot_time", 3, "open_time", "2024-01-13 20:00:00")]
    [InlineData("r_account_level", 50, "account_exp", 10)]
    [InlineData("r_stage", 17, "chapter", 9)]
    [InlineData("r_stage", 17, "get_soulstone", 3000)]
    [InlineData("r_quest", 9, "quest_cost_num", 0, "r_quest", "quest_cost")]
    [InlineData("r_gacha", 2, "rare1_appear", 56)]
    [InlineData("r_offline_reward", 2, "percentage", 13, "r_offline_reward", "percentage")]
    [InlineData("r_frog_shop_rank", 5, "min_value", 11)]
    [InlineData("r_arena_reward", 13, "day_reward1_value", 59)]
    [InlineData("r_equip_remodeling", 5, "cost", 3)]
    [InlineData("r_equip", 2, "equip_effect2_value", 0.01, "r_equip", "equip_effect2_glowth")]
    [InlineData("r_expedition", 7, "foe_hp", "1e9")]
    [InlineData("b_guild_system", 0, "group_mission2_count", 50, "b_guild_system", "group_mission3_count")]
    [InlineData("s_growth", 5, "stage", 282)]
    [InlineData("s_growth", 5, "defender", 121999)]
    [InlineData("r_treasure", 10, "hold_effect_glowth", 50, "r_option", "271013")]
    public void A_wrong_cell_is_found(string table, int row, string column, object value, string? faultyTable = null, string? faultyColumn = null)
    {
        // The row is a position in the built table, so a row added higher up makes a case hit
        // another one.
        var cells = world.Tables[table][row];
        object right = cells[column];
        cells[column] = value;
        try
        {
            // Where the damage shows elsewhere, the case names that place: a wrong type in r_voice
            // is reported for r_unit, with unit_id.
            Assert.Contains(DataCheck.Faults(world.Tables), fault =>
                fault.StartsWith(faultyTable ?? table, StringComparison.Ordinal) && fault.Contains(faultyColumn ?? column, StringComparison.Ordinal));
        }
        finally
        {
            cells[column] = right;
        }
    }

    /// <summary>Also a cell that only a series reads is named with the place where people find it.</summary>
    [Theory]
    [InlineData("r_dungeon", "_chapter")]
    [InlineData("r_mission", "_targets")]
    [InlineData("r_stage", "_foes")]
    [InlineData("r_item", "item_id")]
    public void An_empty_cell_is_found(string table, string column)
    {
        var folder = Directory.CreateTempSubdirectory("sheet");
        try
        {
            string sheet = Path.Combine(folder.FullName, table + ".tsv");
            File.WriteAllText(sheet, $"{column}\tcontinent_id\n\t310101\n");
            // A table without a series of its own takes its rows as they are. ToList goes through
            // the whole result, since a series that yields its rows one by one would read the
            // empty cell only then.
            var fault = Assert.Throws<InvalidDataException>(() => Series.All.GetValueOrDefault(table, rows => rows)(Sheet.Read(sheet)).ToList());
            Assert.StartsWith($"{table}.tsv, line 2, {column}: ", fault.Message);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    [Theory]
    [InlineData("r_option", "271072")]
    [InlineData("r_costume", "1000028")]
    [InlineData("r_translation", "REVIEW_POPUP2")]
    [InlineData("s_mail", "coupon")]
    public void A_missing_row_is_found(string table, string name)
    {
        var rows = world.Tables[table];
        // The name is compared with the first column. If no row had it, the place would be -1 and
        // the next line would throw before anything is changed.
        int place = rows.FindIndex(row => row.Values.First().ToString() == name);
        var missing = rows[place];
        rows.RemoveAt(place);
        try
        {
            Assert.Contains(DataCheck.Faults(world.Tables), fault => fault.Contains(name, StringComparison.Ordinal));
        }
        finally
        {
            // Back to its old place and not to the end, because A_wrong_cell_is_found picks rows
            // by number.
            rows.Insert(place, missing);
        }
    }

    [Fact]
    public void The_client_gets_its_tables_in_order_and_the_server_the_rest()
    {
        using var client = JsonDocument.Parse(world.Tables.Reference);
        using var server = JsonDocument.Parse(world.Tables.Server);
        Assert.Equal(Tables.OfClient, client.RootElement.EnumerateObject().Select(table => table.Name));
        Assert.Equal(Tables.OfClient.Distinct(), Tables.OfClient);
        Assert.Equal(200, server.RootElement.GetProperty("b_guild_system")[0].GetProperty("guild_create_need_player_rank").GetInt32());
    }

    /// <summary>Bonuses of a kind add up, and those on attack soon to thousands of percent. What comes later must still change a number with four digits.</summary>
    [Fact]
    public void What_a_building_or_a_guilds_treasure_adds_can_be_seen()
    {
        Server.Reference data = PlayTest.World;
        var gifts = data.s_build_list.Select(build => ((State.OPTION)build.effect_id, build.effect_value, BuildRule.FirstLevel))
            .Concat(data.r_guild_treasure_list.Select(treasure => (treasure.effect_id, treasure.glowth_value, b_guild_system.FirstLevel)));
        // The limit of 0.0005 is half a unit of 1000, the smallest number with four digits. With
        // 1900 percent collected, a gift of 1 makes 1 / 2000 = 0.0005 and just passes.
        foreach (var (option, value, level) in gifts.Where(gift => data.r_option_list.Exists(o => o.option_id == gift.Item1 && o.option_value == 1)))
            foreach (Server.s_growth player in data.s_growth_list.Where(row => row.player_level >= level))
                Assert.True(value / (100 + player.option.GetValueOrDefault(option)) >= 0.0005, $"{option} +{value}% at account level {player.player_level}");
    }

    /// <summary>Frames of items begin with a plain one, so a rarity's colour is one further there.</summary>
    [Fact]
    public void What_calls_a_companion_wears_his_rarity()
    {
        Server.Reference data = PlayTest.World;
        // A call with a certain rarity has 100 at its place in rare_appear. At index 2 the ticket
        // must have frame 4: one more because places count from 0, and one for the plain frame.
        // Without a 100 IndexOf gives -1, and the plain frame 1 is expected.
        foreach ((r_item ticket, r_gacha call) in data.r_item_list.Join(data.r_gacha_list, item => item.box_reward_id, call => call.gacha_origin_id, (item, call) => (item, call)))
            Assert.Equal(Array.IndexOf(call.rare_appear, 100) + 2, ticket.item_rare);
    }
}
