using System.Numerics;
using Server;
using static Model.State;

namespace Tests;

/// <summary>What a game can take that tells a shared server whatever it likes, and what one keeps that plays.</summary>
public sealed class EarningsTests : IDisposable
{
    static readonly string Endless = new('9', 300);

    readonly PlayTest test = PlayTest.Start(shared: true);

    public void Dispose() => test.Dispose();

    [Fact]
    public void An_hour_of_lies_brings_less_than_a_few_days_of_play()
    {
        r_stage end = PlayTest.World.r_stage_list[^1];
        test.Give("p_quest", PlayTest.World.r_quest_list[0].quest_id, ("quest_level", 10));
        BigInteger dia = test.Client.Balance(Items.Dia);
        for (int minute = 0; minute < 60; minute++)
        {
            test.Now = test.Now.AddMinutes(1);
            Assert.Equal(1, test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(
                ("player_level", 999), ("player_exp", long.MaxValue), ("today_monster_kill", Endless), ("last_chapter_id", end.chapter_id), ("stage", end.stage),
                ("continent_id", end.continent_id), ("chapter", end.chapter), ("cur_stage", end.stage),
                ("item", new[] { Total(Items.Gold), Total(Items.Elixir) }))).Int("RT"));
            Assert.Equal(1, test.Client.Play("api/Inventory/SaveItemEX", ("item_list", new[] { Find(Items.Dia), Find(710223), Find(Items.Gold) })).Int("RT"));
        }
        Assert.InRange(test.Client.Balance(Items.Gold), 1, 1_000_000_000);
        Assert.InRange(test.Client.Balance(Items.Elixir), 1, 30_000_000);
        Assert.InRange(test.Client.Balance(Items.Dia) - dia, 1, 200);
        Assert.InRange(test.Client.Balance(710223), 1, 40);
        Assert.InRange((long)test.Data.Rows("p_mission", ("mission_id", MissionId.KillsToday)).Single().Big("current_count"), 1, 20_000);
        Assert.InRange(test.Data.Find("p_account", test.Client.Uid)!.Int("player_level"), 2, 200);
        Assert.Equal((PlayTest.World.r_stage_list[0].chapter_id, 1), (test.Data.Find("p_info", test.Client.Uid)!.Int("last_chapter_id"), test.Data.Find("p_stage", test.Client.Uid)!.Int("chapter")));

        static Fields Total(int item) => new() { ["item_id"] = item, ["item_mark"] = 1, ["item_category"] = 1, ["amount"] = Endless };
        static Fields Find(int item) => new() { ["reward_id"] = item, ["reward_amount_dia"] = 150_000, ["reward_amount"] = Endless, ["log_reward_amount"] = "" };
    }

    /// <summary>Its treasure brings account levels nearer, and a login lifts everybody to the beginning of his.</summary>
    [Fact]
    public void A_guild_lifts_nobody_who_is_too_young_for_one()
    {
        Guild guild = GuildHome.Join(test);
        SavedRow calendar = test.Data.Rows("p_guild_treasure", ("guild_uid", guild.Uid), ("treasure_id", p_account.ExpTreasure)).Single();
        guild.SetLevel(calendar, 100);
        test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("player_level", 150), ("player_exp", 100L)));
        Assert.InRange(test.Data.Find("p_account", test.Client.Uid)!.Int("player_level"), 2, 5);
    }

    /// <summary>What is drawn beside the gold leaves so many draws for it. No fight has brought any.</summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(6, 7)]
    public void The_frogs_gold_counts_for_every_draw_that_can_have_brought_it(int cakes, int draws)
    {
        r_frog_shop gold = PlayTest.World.r_frog_shop_list.Single(p => p.item_id == Items.Gold);
        test.SetItem(Items.Waffle, 10);
        test.SetItem(Items.Gold, 0);
        test.Give("p_quest", PlayTest.World.r_quest_list[0].quest_id, ("quest_level", 10));
        test.Give("s_earned", Items.Gold, ("paid_until", test.Now));
        List<Fields> lines = [Line(Items.Gold), Line(Items.Gold)];
        if (cakes > 0) lines.Add(Line(Items.Cake));
        Assert.Equal(1, test.Client.Play("api/FrogShop/GachaFrogShopEX", ("count", 10), ("reward_list", lines)).Int("rt_type"));
        using var game = new GameClient(test);
        Assert.Equal(Data.CalcGoldShopItem(draws * gold.item_amount_max), test.Client.Balance(Items.Gold));

        Fields Line(int item) => new() { ["reward_id"] = item, ["reward_amount_dia"] = cakes, ["reward_amount"] = Endless, ["log_reward_amount"] = "" };
    }

    /// <summary>All others would wait while they are worked through.</summary>
    [Theory]
    [InlineData("api/Inventory/SaveItemEX", "item_list")]
    [InlineData("api/User/UpdateUserDataEX", "item")]
    [InlineData("api/Mail/ReceiveAllMailEX", "mail")]
    [InlineData("api/Mail/LoadMailEX", "since")]
    public void Nobody_names_thousands_of_things_at_once(string path, string list)
    {
        Fields[] gold = [.. Enumerable.Range(0, 2000).Select(i => new Fields { ["reward_id"] = Items.Gold, ["item_id"] = Items.Gold, ["reward_amount"] = i, ["amount"] = i })];
        Assert.Equal(1, Ask(gold[..1]));
        Assert.Equal(0, Ask(gold));

        int Ask(Fields[] rows) => test.Client.Play(path, test.Client.Progress((list, rows))).Int("rt_type");
    }

    [Fact]
    public void Invented_bonuses_and_golems_pay_nothing()
    {
        r_dungeon quarry = PlayTest.World.r_dungeon_list[0];
        test.Change("p_info", ("last_chapter_id", quarry.need_chapter_id));
        test.Client.Play("api/Common/SaveOptionInfoEX", ("attack_power", Endless), ("p_option",
            PlayTest.World.r_option_list.Select(option => new Fields { ["option_id"] = (int)option.option_id, ["value"] = Endless }).ToArray()));
        int fight = test.Client.Play("api/Dungeon/GolemDungeonJoinEX", ("dungeon_id", quarry.dungeon_id)).Int("rt_type");
        Assert.Equal(1, test.Client.Play("api/Dungeon/GolemDungeonResultEX", ("dungeon_battle_uid", fight), ("dungeon_id", quarry.dungeon_id),
            ("golem_kill", int.MaxValue), ("cristalgolem_kill", int.MaxValue)).Int("rt_type"));
        Assert.InRange(test.Client.Balance(Items.SoulStone), 1, 10 * quarry.battle_time * quarry.get_reward_1_count);
    }

    /// <summary>He claims everything twice, after a few deeds.</summary>
    [Fact]
    public void Only_what_was_done_counts_for_missions_and_for_the_frog()
    {
        test.SetItem(Items.Dia, 100_000);
        int horn = PlayTest.World.r_item_list.Find(i => Items.IsHorn(i.item_id))!.item_id;
        test.SetItem(horn, 5);
        r_gacha offer = PlayTest.World.r_gacha_list.Find(g => g.gacha_origin_id == Summons.Attackers && g.item == Items.Dia && g.item_amount > 0)!;
        Assert.Equal(1, test.Client.Play("api/Gacha/GachaEX", ("gacha_id", offer.gacha_id), ("cost_item", Items.Dia), ("cost_amount", 0), ("reward_amount", 0)).Int("rt_type"));
        Assert.Equal(1, test.Client.Play("api/Gacha/GachaSummonsEX", ("item_id", horn), ("count", 2), ("item_amount", 3), ("reward_amount", 0)).Int("rt_type"));
        for (int time = 0; time < 2; time++)
        {
            foreach (int mission in PlayTest.World.r_mission_list.Select(m => m.mission_id).Distinct())
            {
                test.Client.Play("api/Mission/MissionCheckPlusEX", ("mission_id", mission), ("count", int.MaxValue));
                test.Client.Play("api/Mission/MissionCheckEX", ("mission_id", mission), ("count", Endless));
            }
            test.Client.Play("api/User/UpdateUserDataEX", test.Client.Progress(("gold_get", Endless), ("dia_get", Endless), ("elixir_get", Endless)));
        }
        var counts = test.Data.Rows("p_mission").Where(row => row.Text("current_count") != "0").GroupBy(row => row.Int("mission_id")).ToDictionary(m => m.Key, m => m.Max(row => row.Big("current_count")));
        Assert.True(counts.Remove(MissionId.CommunityVisit));
        foreach (int mission in (int[])[MissionId.GoldGained, MissionId.ElixirGained])
        {
            counts.Remove(mission, out BigInteger earned);
            Assert.InRange(earned, 0, 10_000_000);
        }
        Assert.Equal(new()
        {
            [MissionId.AllDone] = 1, [MissionId.AttackersToday] = offer.gacha_count, [MissionId.AttackerSummons] = offer.gacha_count,
            [MissionId.AttackersCalled] = offer.gacha_count + 2, [MissionId.HornsUsed] = 2,
        }, counts);
        Assert.Empty(test.Data.Rows("p_mission_frog"));
    }

    [Theory]
    [InlineData("api/Quest/QuestLevelUpEX", "quest_id=410001 cur_level=0 level=100")]
    [InlineData("api/Tavin/TavinLevelUpEX", "tavin_level=1 levelUp=100")]
    public void Nobody_buys_for_gold_that_he_never_had(string purchase, string keys)
    {
        string before = test.Everything();
        Assert.Equal(0, test.Client.Play(purchase, [.. keys.Split(' ').Select(key => key.Split('=')).Select(key => (key[0], (object?)int.Parse(key[1]))), ("gold", Endless)]).Int("rt_type"));
        Assert.Equal(before, test.Everything());
    }

    [Fact]
    public void Levels_of_a_costume_cost_what_the_game_shows()
    {
        int worn = test.Data.Rows("p_costume", ("player_uid", test.Client.Uid))[0].Int("costume_id");
        BigInteger price = PlayTest.World.r_costume_list.Find(c => c.costume_id == worn)!.CostAt(1);
        test.SetItem(Items.Elixir, price);
        test.Give("s_earned", Items.Elixir, ("paid_until", test.Now)); // nothing has come in since
        Assert.Equal(0, Raise(100, left: price - 100));
        Assert.Equal((1, 0), (Raise(1, left: 0), test.Client.Balance(Items.Elixir)));

        int Raise(int levels, BigInteger left) => test.Client.Play("api/Costume/CostumeEnhanceEX", ("costume_id", worn), ("cur_level", 1), ("levelUp", levels),
            ("cost_id", Items.Elixir), ("cost", $"{left}")).Int("rt_type");
    }

    /// <summary>His hero has never fought. No luck would let him win.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(300, 40)]
    public void The_expedition_is_not_won_without_a_fight(int level, int step)
    {
        test.Change("p_account", ("player_level", level));
        test.Change("p_expedition", ("expedition_id", step));
        test.SetItem(Items.ExpeditionTicket, 1);
        Assert.Equal(1, test.Client.Play("api/Expedition/JoinExpeditionEX", ("expedition_id", step)).Int("rt_type"));
        test.Client.Play("api/Expedition/ExpeditionResultEX", ("expedition_id", step), ("reward_id", Items.Plank), ("reward_amount", Endless), ("isWin", 1));
        Assert.Equal((step, 0), (test.Data.Find("p_expedition", test.Client.Uid)!.Int("expedition_id"), test.Client.Balance(Items.Plank)));
    }

    /// <summary>He has no quest yet. Each kill is worth a coin all the same.</summary>
    [Fact]
    public void A_night_without_quests_pays_what_it_promises()
    {
        test.Change("p_account", ("nickname", "Tavin"));
        using var game = new GameClient(test);
        game.Run(2);
        game.Sleep(TimeSpan.FromSeconds(FightRule.LongestAway));
        game.Run(5);
        Assert.InRange(test.Client.Balance(Items.Gold), FightRule.LongestAway / 2, FightRule.LongestAway);
    }

    [Fact]
    public void A_day_counts_once_whatever_the_clock_does()
    {
        int before = test.Data.Rows("p_mail").Count;
        for (int i = 0; i < 10; i++)
        {
            test.Now = test.Now.AddDays(i % 2 == 0 ? 1 : -1);
            test.SetItem(Items.GolemTicket, 0);
            test.Client.Play("api/User/UserDayResetEX");
            Assert.Equal(i == 0, test.Client.Balance(Items.GolemTicket) > 0);
        }
        Assert.Equal(before + 1, test.Data.Rows("p_mail").Count);
    }

    /// <summary>He plays, is away for weeks and is paid for that twice, and the server's clock is set back.</summary>
    [Fact]
    public void Who_plays_stays_below_half_of_what_is_believed()
    {
        var honesty = new Honesty(test);
        Play(TimeSpan.Zero);
        Play(TimeSpan.FromDays(20));
        Play(TimeSpan.FromHours(-5));
        Assert.All(honesty.Room, earned => Assert.True(earned.Value >= 2, $"{earned.Key}: {earned.Value}"));

        void Play(TimeSpan away)
        {
            test.Now += away;
            using var fight = new FightClient(test);
            fight.Run(3);
            if (Host.Current.Stage.FindFirst<PF_OfflinePopupCtr>()?.Node is { } popup)
            {
                popup.Child("Panel/AdButton").Clicked!(null);
                fight.Run(6);
                popup.Child("Panel/GetButton").Clicked!(null);
            }
            var hour = new LongPlay(fight);
            hour.Play(1 / 6.0, pause: 5);
            Assert.Equal("", hour.Difference());
        }
    }

    [Fact]
    public void Game_and_server_work_out_the_same_bonuses()
    {
        ReferenceData world = PlayTest.World;
        foreach (r_unit unit in world.r_unit_list) test.Give("p_unit", unit.unit_id, ("enhance_lv", 120), ("link", unit.unit_id % 2), ("is_join", unit.unit_id % 3));
        foreach (r_treasure relic in world.r_treasure_list) test.Give("p_treasure", relic.treasure_id, ("level", 30));
        foreach (r_tavin_skill skill in world.r_tavin_skill_list) test.Give("p_tavin_skill", skill.skill_id, ("skill_level", 7));
        foreach (r_costume costume in world.r_costume_list) test.Give("p_costume", costume.costume_id, ("costume_level", 3));
        foreach (r_ancient_equip tool in world.r_ancient_equip_list) test.Give("p_ancient_equip", tool.ancient_equip_id, ("enhance_lv", 40));
        foreach (r_equip_remodeling remodeling in world.r_equip_remodeling_list) test.Give("p_equip_remodeling", remodeling.equip_remodeling_id, ("equip_remodeling_level", 4));
        test.Give("p_build_effect_value", (int)OPTION.ATTACK_UP, ("effect_value", 12));
        using var game = new GameClient(test);
        Requests.SaveOptionInfo(1);
        game.Run(1);
        foreach (r_option option in world.r_option_list)
            Assert.Equal((option.option_id, Common.OptionValueSum(option.option_id)), (option.option_id, test.Data.Find("p_option", test.Client.Uid, (int)option.option_id)?.Big("value") ?? 0));
    }
}
