/*
 * Plays builders, bonuses and explorations against a server of its own for each test case. Most
 * tests send requests through Ask, which returns rt_type, and then compare the rows in test.Data
 * with what was promised or paid. Where a situation would take long to reach, they write the rows
 * themselves and let only the last request go through the server. The final test runs a whole game
 * instead, because it is about a page that opens too late.
 */
using Server;

namespace Tests;

/// <summary>The hide-out and the exploration at the server: what it sells, draws and refuses.</summary>
public sealed class HideOutTests : IDisposable
{
    const int Carpenter = 541001;

    readonly PlayTest test = PlayTest.Start();

    /// <summary>
    /// xUnit makes a new instance for each case, so nothing is carried over from one to the next.
    /// Level and stock are ample here, so a case that is to fail for want of either has to lower it
    /// first, as level:149 and poor do.
    /// </summary>
    public HideOutTests()
    {
        SetLevel(300);
        foreach (int item in (ReadOnlySpan<int>)[Items.Dia, Items.HalfSilver, Items.Plank, Items.Nail, Items.Brick]) test.SetItem(item, 10_000);
        test.Give("p_unit", 121001, ("enhance_lv", 1));
    }

    public void Dispose() => test.Dispose();

    void SetLevel(int level)
    {
        SavedRow account = test.Data.Find("p_account", test.Client.Uid)!;
        account["player_level"] = level;
        test.Data.Save(account);
    }

    /// <summary>
    /// Sends one common set of keys with every action, so that a test names only those it cares
    /// about. The caller's keys are appended, which puts explore_type 3 behind the default 1: the
    /// tests rely on the later one counting.
    /// </summary>
    int Ask(string action, params (string, object?)[] keys) => test.Client.Play($"api/{action}EX",
        [("builder_id", Carpenter), ("cost_amount", "0"), ("time", "1"), ("explore_type", 1), ("time_type", 0), ("totalSecond", 1), ("item1_amount", "999999"), ("item2_amount", 99), ("item3", 0), ("item3_amount", 0), .. keys]).Int("rt_type");

    /// <summary>
    /// Looked up at each use, so it shows what the last request has stored. Keep the row in a
    /// variable to change and save it.
    /// </summary>
    SavedRow Job => test.Data.Find("p_build_effect", test.Client.Uid, Carpenter)!;

    /// <summary>What happened before, each step with its keys after a colon, and what the server then refuses without changing anything.</summary>
    [Theory]
    [InlineData("", "Explore/BuyExploreSlot")] // open already
    [InlineData("level:149", "Explore/BuyExploreSlot:explore_type=2")]
    [InlineData("poor", "Explore/BuyExploreSlot:explore_type=2")]
    [InlineData("level:99", "Explore/StartExplore:unit_id=121001")]
    [InlineData("", "Explore/StartExplore:unit_id=111001")] // at the hero's side
    [InlineData("", "Explore/StartExplore:unit_id=121001")] // a defender
    [InlineData("", "Explore/StartExplore:unit_id=111002")] // nobody's
    [InlineData("", "Explore/StartExplore:unit_id=121001 explore_type=3")] // locked
    [InlineData("away", "Explore/StartExplore:unit_id=121001 explore_type=2")]
    [InlineData("away", "Unit/UnitJoin:unit_id=121001")]
    [InlineData("away", "Explore/GetExploreReward:explore_type=3")]
    [InlineData("away later", "Explore/GetExploreReward:explore_type=3 item3=710119 item3_amount=99")]
    [InlineData("away later", "Explore/CancelExplore:explore_type=3")] // what he brings would be lost
    [InlineData("away later Explore/GetExploreReward:explore_type=3", "Explore/GetExploreReward:explore_type=3")]
    [InlineData("level:149", "HideOut/BuyBuilder")]
    [InlineData("poor", "HideOut/BuyBuilder")]
    [InlineData("", "HideOut/StartBuild:cost_id=710115")]
    [InlineData("HideOut/BuyBuilder", "HideOut/BuyBuilder")]
    [InlineData("HideOut/BuyBuilder", "HideOut/EnhanceBuilder:cur_level=2")]
    [InlineData("HideOut/BuyBuilder", "HideOut/CompleteBuild")]
    [InlineData("HideOut/BuyBuilder", "HideOut/StartBuild:cost_id=710101")]
    [InlineData("HideOut/BuyBuilder HideOut/ChangeBuildMaterial:cost_id=0", "HideOut/ChangeBuildMaterial:cost_id=0")]
    [InlineData("HideOut/BuyBuilder start", "HideOut/CompleteBuild")]
    [InlineData("HideOut/BuyBuilder start", "HideOut/ChangeBuildGetEffect:cost_id=0")]
    [InlineData("HideOut/BuyBuilder start", "HideOut/NowCompleteBuild:cost_id=710115")]
    [InlineData("HideOut/BuyBuilder start later HideOut/CompleteBuild", "HideOut/CompleteBuild")]
    public void The_server_refuses_what_can_not_be(string before, string refused)
    {
        // Steps are parted by spaces, so a step in here can have one key at most; a second would
        // be taken for a step of its own. The refused request isn't split here and may have
        // several.
        string[] steps = before.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (string step in steps)
        {
            // A preparation that is itself refused fails the test, or the refusal checked below
            // could have the wrong reason. For "away" the two answers are multiplied, so a 0 from
            // either shows. "start" takes its cost from the builder's present job and therefore
            // needs BuyBuilder before it.
            if (step.StartsWith("level:", StringComparison.Ordinal)) SetLevel(int.Parse(step[6..]));
            else if (step == "poor") test.SetItem(Items.Dia, 99);
            else if (step == "later") test.Now = test.Now.AddHours(12);
            else Assert.Equal(1, step switch
            {
                "away" => Ask("Explore/BuyExploreSlot", ("explore_type", 3)) * Ask("Explore/StartExplore", ("explore_type", 3), ("unit_id", 121001)),
                "start" => Ask("HideOut/StartBuild", ("cost_id", Buildings.Rule(new(test.Server, test.Data, null!), Job).cost)),
                _ => AskStep(step),
            });
        }
        // Taken after the preparations, so that only the refused request can make a difference.
        string all = test.Everything();
        Assert.Equal(0, AskStep(refused));
        Assert.Equal(all, test.Everything());
    }

    int AskStep(string step)
    {
        // "Explore/StartExplore:unit_id=121001 explore_type=2" becomes the action and two pairs.
        // Without a colon there are no pairs, and only whole numbers can be values.
        string[] parts = step.Split(':', ' ');
        return Ask(parts[0], [.. parts.Skip(1).Select(key => key.Split('=')).Select(key => (key[0], (object?)int.Parse(key[1])))]);
    }

    /// <summary>Another draw is another thing; a day's first one is free, and nobody pays for a build that has come to its end by itself.</summary>
    [Fact]
    public void A_builder_is_asked_to_think_again_and_paid_once()
    {
        Ask("HideOut/BuyBuilder");
        foreach ((string action, string drawn, int price) in (ReadOnlySpan<(string, string, int)>)[("ChangeBuildMaterial", "build_id", 10), ("ChangeBuildGetEffect", "effect_id", 20)])
        {
            var dia = test.Client.Balance(Items.Dia);
            // The first of five draws is sent with cost 0 and is free, the other four are paid: 4
            // * 10 = 40 dia for the material and 4 * 20 = 80 for the effect.
            for (int draw = 0; draw < 5; draw++)
            {
                int last = Job.Int(drawn);
                Assert.Equal(1, Ask("HideOut/" + action, ("cost_id", draw == 0 ? 0 : Items.Dia)));
                Assert.NotEqual(last, Job.Int(drawn));
            }
            Assert.Equal(dia - 4 * price, test.Client.Balance(Items.Dia));
        }
        r_build rule = PlayTest.World.r_build_list.Find(b => b.build_id == Job.Int("build_id"))!;
        foreach (bool isOver in (ReadOnlySpan<bool>)[false, true])
        {
            var silver = test.Client.Balance(Items.HalfSilver);
            // Looked up again in each round, because the build completed in the first one may have
            // changed the job's build and step.
            rule = PlayTest.World.r_build_list.Find(b => b.build_id == Job.Int("build_id") && b.build_lv == Job.Int("step_id"))!;
            Ask("HideOut/StartBuild", ("cost_id", rule.cost));
            // With the whole build time gone, finishing at once must cost nothing. The silver was
            // counted before the start, so the check would also notice if starting took any.
            if (isOver) test.Now = test.Now.AddMinutes(rule.build_time);
            Assert.Equal(1, Ask("HideOut/NowCompleteBuild", ("cost_id", Items.HalfSilver)));
            Assert.Equal(silver - (isOver ? 0 : rule.complete_cost2_count), test.Client.Balance(Items.HalfSilver));
        }
    }

    /// <summary>Builds go on for ever, but no bonus grows beyond its cap.</summary>
    [Fact]
    public void No_bonus_outgrows_its_cap()
    {
        Ask("HideOut/BuyBuilder");
        // One below the cap, where any larger growth would overshoot if it weren't cut.
        foreach (s_build effect in PlayTest.World.s_build_list)
            test.Data.Save(new SavedRow(Tables.Of("p_build_effect_value")) { ["player_uid"] = test.Client.Uid, ["effect_id"] = effect.effect_id, ["effect_value"] = effect.cap - 1 });
        for (int build = 0; build < 60; build++)
        {
            // Marked as running by hand, the job can be completed at once, without a start, its
            // cost or its time.
            SavedRow job = Job;
            job["complete"] = BuildRule.Running;
            test.Data.Save(job);
            Assert.Equal(1, Ask("HideOut/CompleteBuild"));
        }
        Assert.All(PlayTest.World.s_build_list, effect => Assert.Equal(effect.cap, test.Data.Find("p_build_effect_value", test.Client.Uid, effect.effect_id)!.Int("effect_value")));
        // Builds are still counted when there is nothing left to grow.
        Assert.Equal(60, test.Data.Rows("p_build_effect_value").Sum(row => row.Int("build_count")));
    }

    /// <summary>Near a cap two builders may have the same bonus in mind. Both are paid, so both add what they said, as long as anything can grow.</summary>
    [Fact]
    public void Each_build_adds_what_its_builder_promised()
    {
        foreach (r_builder builder in PlayTest.World.r_builder_list) Ask("HideOut/BuyBuilder", ("builder_id", builder.builder_id));
        // Leaves room for exactly two builds of each bonus: with a cap of 100 and 5 a build it
        // starts at 90. Twice as many builds as there are bonuses must then fill them all, with
        // none wasted.
        foreach (s_build effect in PlayTest.World.s_build_list) test.Give("p_build_effect_value", effect.effect_id, ("effect_value", effect.cap - 2 * effect.effect_value));
        for (int build = 0; build < 2 * PlayTest.World.s_build_list.Count; build++)
        {
            int builder = PlayTest.World.r_builder_list[build % 3].builder_id;
            SavedRow job = test.Data.Find("p_build_effect", test.Client.Uid, builder)!;
            // Read before the request, since completing a build gives the builder another job in
            // the same row.
            int effect = job.Int("effect_id"), promised = job.Int("effect_value"), before = Built(effect);
            job["complete"] = BuildRule.Running;
            test.Data.Save(job);
            Assert.Equal(1, Ask("HideOut/CompleteBuild", ("builder_id", builder)));
            Assert.Equal(promised, Built(effect) - before);
        }
        Assert.All(PlayTest.World.s_build_list, effect => Assert.Equal(effect.cap, Built(effect.effect_id)));

        int Built(int effect) => test.Data.Find("p_build_effect_value", test.Client.Uid, effect)!.Int("effect_value");
    }

    /// <summary>So it was stored once, or an update has lowered the cap.</summary>
    [Fact]
    public void Two_who_have_promised_the_same_last_of_a_bonus_no_longer_do_after_a_login()
    {
        s_build last = PlayTest.World.s_build_list[0];
        // Room for one more build only, while every builder below gets a running job that promises
        // it.
        test.Give("p_build_effect_value", last.effect_id, ("effect_value", last.cap - last.effect_value));
        foreach (r_builder builder in PlayTest.World.r_builder_list)
        {
            Ask("HideOut/BuyBuilder", ("builder_id", builder.builder_id));
            test.Give("p_build_effect", builder.builder_id, ("effect_id", last.effect_id), ("effect_value", last.effect_value), ("complete", BuildRule.Running));
        }
        // The login has to sort this out: one builder keeps the promise, and the others get a
        // different bonus that can still grow, not an empty one.
        test.Client.Login();
        List<SavedRow> jobs = test.Data.Rows("p_build_effect");
        Assert.Single(jobs, job => job.Int("effect_id") == last.effect_id);
        Assert.All(jobs, job => Assert.True(job.Int("effect_value") > 0));
    }

    /// <summary>The server is away, and he thinks better of it: no page says then that nothing is built.</summary>
    [Fact]
    public void What_was_given_up_does_not_open()
    {
        test.Client.Play("api/User/SetNicknameGenderEX", ("gender", "1"), ("nickname", "Tavin"));
        using var game = new GameClient(test) { MayDiffer = true };
        game.Run(2);
        Scene.uiManager!.SaveInfoOpen();
        Node hero = Scene.uiManager.Child("TavinInfo");
        game.Touch(hero.Child("Button/Expedition"), 1);
        // The page is asked for while no answer can come, and Back is pressed during the wait.
        // Once the server can be reached again, the game runs on long enough for a late answer to
        // open the popup if the request were still alive.
        game.Offline = true;
        game.Touch(hero.Child("HideOut/ButtonHelp"), 3);
        game.Host.Input.Add(new(InputKind.Back));
        game.Run(1);
        game.Offline = false;
        game.Run(10);
        // Errors logged while the server was away are expected here and must not fail the test.
        game.Host.Log.ForgetErrors();
        Assert.False(hero.Child("HideOut/Popup/HideOutInfoPopup").IsShown);
    }
}
