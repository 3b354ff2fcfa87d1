/*
 * Checks how the record classes are built from a Row, refilled from another and written back as
 * JSON. Rows.Read supplies a row of the named table in which the given columns replace the
 * defaults, so each test states only the columns it is about. The first test finds the record
 * classes by reflection, and the others pin the rules of single records: amounts, levels, prices,
 * waiting times and the written form.
 */
using System.Numerics;

namespace Tests;

public sealed class RecordTests
{
    /// <summary>
    /// A record class is found by its public constructor that takes a Row and by an underscore as
    /// its second letter, so a new one is tested without being listed here.
    /// </summary>
    public static TheoryData<string> Tables => [.. typeof(Row).Assembly.GetTypes()
        .Where(type => type.GetConstructor([typeof(Row)]) != null && type.Name[1] == '_').Select(type => type.Name)];

    /// <summary>Also catches a column that was read under a name of its own invention.</summary>
    [Theory]
    [MemberData(nameof(Tables))]
    public void A_record_needs_each_of_its_columns_and_nothing_else(string table)
    {
        var type = typeof(Row).Assembly.GetType("Model." + table)!;
        // Invoke wraps what the constructor throws; it is unwrapped because Assert.Throws accepts
        // only the exact type InvalidDataException.
        object Make(Row row)
        {
            try { return type.GetConstructor([typeof(Row)])!.Invoke([row]); }
            catch (System.Reflection.TargetInvocationException e) { throw e.InnerException!; }
        }

        // The complete row must work first, or the failures below would not prove that the one
        // column set to null caused them.
        Make(Rows.Read(table));
        foreach (var column in Column.Of(table).Where(column => column.Required))
            Assert.Contains(column.Name, Assert.Throws<InvalidDataException>(() => Make(Rows.Read(table, (column.Name, null)))).Message, StringComparison.OrdinalIgnoreCase);
    }

    [Fact]
    public void Numbered_columns_fill_their_slots()
    {
        // Columns count from 1 and slots from 0, with the number at the end or inside the name:
        // cool_time_2 fills slot 1 and cost3_num slot 2.
        var equip = new r_equip(Rows.Read("r_equip", ("cool_time_2", 30), ("cost3_num", 710103), ("equip_effect1", 271001)));
        Assert.Equal((30, 710103, State.OPTION.ATTACK_UP), (equip.Cool_Time[1], equip.Cost_Num[2], equip.equip_effect[0]));
        Assert.Equal((2, 3, 10, 3), (
            new r_tavin_evolution(Rows.Read("r_tavin_evolution")).Ev_Section.Length, new r_tavin_enhance(Rows.Read("r_tavin_enhance")).Glowth.Length,
            new r_stage(Rows.Read("r_stage")).foe.Length, new r_stage(Rows.Read("r_stage")).foeboss.Length));
    }

    [Fact]
    public void An_item_holds_a_count_or_an_amount_without_bound()
    {
        // With item_mark 0 the amount goes to Amount. Otherwise AmountList is filled, from
        // amountList if it is there and else from amount, which is why plain ends with 5 there and
        // the 5 of big is passed over.
        var count = new p_item(Rows.Read("p_item", ("item_mark", 0), ("amount", 12)));
        var big = new p_item(Rows.Read("p_item", ("amount", 5), ("amountList", "900000000000")));
        var plain = new p_item(Rows.Read("p_item", ("amount", 5), ("amountList", null)));
        Assert.Equal([12, 0, 0, 900000000000, 0, 5], new[] { count, big, plain }.SelectMany(item => new[] { item.Amount, item.AmountList }));

        // A refill with item_mark 0 sets Amount and leaves AmountList as it was.
        big.SetItem(Rows.Read("p_item", ("item_mark", 0), ("amount", 3)));
        Assert.Equal((3, 900000000000), (big.Amount, big.AmountList));
        // The refill fails at amount, and item_id 9 must not have been taken over by then: a
        // record changes as a whole or not at all.
        Assert.Throws<InvalidDataException>(() => big.SetItem(Rows.Read("p_item", ("item_id", 9), ("amount", "x"))));
        Assert.Equal(1, big.Item_Id);
    }

    /// <summary>
    /// A level runs from its own experience to that of the next, and the last one ends where it
    /// begins. A treasure value is taken off the end, 250 - 30 = 220, but at least one point
    /// remains above the start, so 500 gives 101; a negative value changes nothing.
    /// </summary>
    [Theory]
    [InlineData(2, null, 100, 250)]
    [InlineData(3, null, 250, 250)]
    [InlineData(2, 30, 100, 220)]
    [InlineData(2, 500, 100, 101)]
    [InlineData(2, -10, 100, 250)]
    public void An_account_knows_where_its_level_ends(int level, int? treasure, long begins, long ends)
    {
        r_account_level[] levels = [.. new[] { (1, 0), (2, 100), (3, 250) }.Select(l =>
            new r_account_level(Rows.Read("r_account_level", ("account_lv", l.Item1), ("account_exp", l.Item2))))];
        // The level comes only as Player_Level here, with player_level null, so the record has to
        // accept the second spelling.
        var account = new p_account(Rows.Read("p_account", ("player_level", null), ("Player_Level", level)));
        if (treasure == null) account.NextExpSetting(levels);
        else account.NextExpSettingAddTreasure(levels, [new(Rows.Read("p_guild_treasure", ("treasure_id", 7105), ("treasure_value", treasure)))]);
        Assert.Equal((begins, ends, 3), (account.cur_exp, account.next_exp, account.maxLevel));
    }

    /// <summary>
    /// The refill works on the same object, and its null player_uid leaves the 7 in place.
    /// </summary>
    [Fact]
    public void A_refill_changes_the_record_that_screens_hold()
    {
        var costume = new p_costume(Rows.Read("p_costume", ("player_uid", 7)));
        costume.CostTumeSetting(Rows.Read("p_costume", ("player_uid", null), ("costume_level", 40)));
        Assert.Equal((7, 40), (costume.player_uid, costume.Costume_Level));
    }

    /// <summary>
    /// Exactly one piece must match: id 2 is there twice and id 3 not at all, and both are refused.
    /// </summary>
    [Fact]
    public void An_ancient_piece_finds_its_set()
    {
        var pieces = new[] { 1, 2, 2 }.Select(id => new r_ancient_equip(Rows.Read("r_ancient_equip", ("ancient_equip_id", id), ("ancient_equip_set_id", 9)))).ToList();
        p_ancient_equip Make(int id) => new(Rows.Read("p_ancient_equip", ("ancient_equip_id", id)), pieces);
        Assert.Equal(9, Make(1).Ancient_Equip_Set_Id);
        Assert.Throws<InvalidDataException>(() => Make(2));
        Assert.Throws<InvalidDataException>(() => Make(3));
    }

    /// <summary>
    /// The bound itself is still too early: after exactly three hours, or the 30 minutes handed to
    /// the shop, the answer is false, and one second later it is true.
    /// </summary>
    [Fact]
    public void Offers_are_ready_only_after_their_time()
    {
        var bought = Rows.Time("2024-01-01 12:00:00");
        var gacha = new p_gacha(Rows.Read("p_gacha", ("last_buy_time", bought)));
        var shop = new p_shop(Rows.Read("p_shop", ("buyTime", bought)));
        Assert.Equal([false, true, false, true], [
            gacha.CheckTime(bought.AddHours(3)), gacha.CheckTime(bought.AddHours(3).AddSeconds(1)),
            shop.CheckTime(30, bought.AddMinutes(30)), shop.CheckTime(30, bought.AddMinutes(30).AddSeconds(1))]);
    }

    /// <summary>
    /// A target of 5 with unit 1 means 5000. 4999 gives 0.99 instead of nearly 1, so an unfinished
    /// mission does not look complete, and 7000 gives 1.4 without a cap.
    /// </summary>
    [Theory]
    [InlineData("2500", 0.5f)]
    [InlineData("4999", 0.99f)]
    [InlineData("7000", 1.4f)]
    [InlineData("5000000000000000000000000", 1e21f)]
    public void A_mission_knows_its_progress(string count, float ratio)
    {
        var mission = new p_mission(Rows.Read("p_mission", ("target_count", 5), ("target_count_unit", 1), ("current_count", count)));
        // The tolerance grows with the ratio, as a float near 1e21 cannot be exact to a fixed
        // distance.
        Assert.Equal(ratio, mission.GetProgressRatio(), ratio / 1000);
    }

    /// <summary>
    /// After three purchases from 100, type 0 adds 20 each time and gives 160, while type 1
    /// multiplies by 2 each time and gives 800. A limit of 0 sets no bound; a limit of 2 lets only
    /// one increase count, giving 120 and 200.
    /// </summary>
    [Theory]
    [InlineData(0, 20, 0, 160)]
    [InlineData(1, 2, 0, 800)]
    [InlineData(0, 20, 2, 120)]
    [InlineData(1, 2, 2, 200)]
    public void Offers_grow_dearer_with_each_purchase(int type, int rate, int limit, int price)
    {
        var offer = new r_shop_price_up(Rows.Read("r_shop_price_up",
            ("goods_price_type", type), ("goods_price_rate", rate), ("limit_level", limit), ("goods_item_rate", 1.1f)));
        Assert.Equal(price, offer.PriceAfter(3, 100));
        // Goods follow the same limit: 1000 * 1.1 * 1.1 * 1.1 = 1331 without one, 1100 with a
        // limit of 2.
        Assert.Equal(limit == 0 ? 1331 : 1100, offer.GoodsAfter(3, 1000));
    }

    /// <summary>
    /// A unit costs the same at 0 and 1 and grows from 2 on. Its exceed cost starts at 100 and
    /// grows from 101, where 5.5 becomes 6. A skill already grows at 1, from a base of 1.5 with
    /// mark 1, which is 1500.
    /// </summary>
    [Fact]
    public void Prices_grow_from_the_second_step_on()
    {
        var unit = new r_unit(Rows.Read("r_unit", ("cost", 100), ("cost_glowth", 1.1f), ("exceed_cost", 5), ("exceed_cost_glowth", 1.1f)));
        Assert.Equal([100, 100, 110, 121, 5, 6], [unit.CostAt(0), unit.CostAt(1), unit.CostAt(2), unit.CostAt(3), unit.ExceedCostAt(100), unit.ExceedCostAt(101)]);
        var skill = new r_tavin_skill(Rows.Read("r_tavin_skill", ("cost", 1.5f), ("cost_mark", 1), ("cost_glowth", 2)));
        Assert.Equal([1500, 3000], [skill.CostAt(0), skill.CostAt(1)]);
    }

    /// <summary>
    /// The stored number starts with Sunday as 1 while DayOfWeek starts with 0, so the property
    /// shifts by one each way and Monday is stored as 2.
    /// </summary>
    [Fact]
    public void The_weekly_reset_day_counts_from_Sunday()
    {
        var rules = new b_guild_system(Rows.Read("b_guild_system"));
        Assert.Equal(DayOfWeek.Sunday, rules.Group_mission_reset_day);
        rules.Group_mission_reset_day = DayOfWeek.Monday;
        Assert.Equal(2, rules.group_mission_reset_day);
    }

    [Fact]
    public void Written_records_keep_their_form()
    {
        // The copy uses the property names, such as Cur_Stage, and not the column names it was
        // read from; the constructor must understand both, or a written record could not be read
        // again.
        var stage = new p_stage(Rows.Read("p_stage", ("chapter", 3), ("cur_stage", 5))) { player_uid = 7 };
        string copy = Json.Text(new Fields { ["p_stage"] = new[] { stage } });
        Assert.Equal("""{"p_stage":[{"Continent_Id":1,"Chapter":3,"Cur_Stage":5,"boss_kill":1,"player_uid":7}]}""", copy);
        Assert.Equal(5, new p_stage(Row.Parse(copy).Rows("p_stage").Single()).Cur_Stage);

        // Texts that were not set are written as "" and not as null, the date has its month first,
        // and Korean letters stay unescaped.
        var chat = new p_chat_data { player_uid = 7, chat_text = "안녕", chat_time = Rows.Time("2024-03-02 09:05:03"), isSystemMessage = 1 };
        Assert.Equal("""
            {"player_uid":7,"player_name":"","guild_name":"","intro_txt":"","char_icon":0,"chat_text":"안녕","chat_time":"03/02/2024 09:05:03","channel_num":0,"isSystemMessage":1}
            """, Json.Text(chat));

        // LogMarkNum shortens only log_reward_amount; reward_amount keeps all its digits.
        var gain = new ADD_MAIL_LIST_TABLE(710103, "1234567", "1234567", 0);
        gain.LogMarkNum();
        Assert.Equal("""{"reward_id":710103,"reward_amount_dia":0,"reward_amount":"1234567","log_reward_amount":"1.234b"}""", Json.Text(gain));
        // The whole text is searched, names and values alike, so any member written with these
        // letters in its name fails here.
        Assert.DoesNotContain("pw", Json.Text(new p_account(Rows.Read("p_account"))));
        Assert.DoesNotContain(nameof(p_tutorial_mission.Taken), Json.Text(new p_tutorial_mission(Rows.Read("p_tutorial_mission"))));
    }

    /// <summary>
    /// The copy passes through p_info_save and JSON text. 10^30 is far beyond a long, so the number
    /// must come back without a detour through a smaller type.
    /// </summary>
    [Fact]
    public void Info_survives_its_copy_on_the_device()
    {
        var info = new p_info(Rows.Read("p_info", ("monster_kill", BigInteger.Pow(10, 30)), ("ban_end_time", "2024-03-02 09:05:03")));
        var back = new p_info(Row.Parse(Json.Text(new p_info_save(info, 7))));
        Assert.Equal((info.monster_kill, info.ban_end_time), (back.monster_kill, back.ban_end_time));
    }
}
