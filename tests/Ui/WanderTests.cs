/*
 * Random walks through the game's screens, driven by a seed. Wander fills an account, starts one
 * GameClient and then repeats the same round: a series of Tap calls, GoHome, and assertions that
 * no window is left open, the home bar can be reached and nothing was logged as an error. The game
 * is not restarted between walks, so each one begins in the state the last one left. Tap and
 * GoHome pass time only through the run field, which Wander must set before calling them.
 */
namespace Tests;

/// <summary>Somebody taps whatever he sees, quickly and for a long time, also where answers take up to ten seconds: nothing breaks, the back key always leads home, and in the end both sides agree.</summary>
public sealed class WanderTests : IDisposable
{
    const int Taps = 20;

    static readonly string[] Crosses = ["Close", "CloseButton", "ButtonClose", "CloseBtn", "Veil", "BlackBG"];

    /// <summary>
    /// xUnit builds a new instance for each test case, so no seed sees another's account or trail.
    /// </summary>
    readonly PlayTest test = PlayTest.Start();
    readonly List<string> trail = [];
    Action<double> run = null!;

    public void Dispose() => test.Dispose();

    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 10)]
    public void From_wherever_one_taps_the_back_key_leads_home(int seed, double slowestAnswer) => Wander(seed, slowestAnswer, walks: 12);

    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, 16)];

    [Theory]
    [Trait("Length", "long")]
    [MemberData(nameof(Seeds))]
    public void So_it_does_from_everywhere_when_the_server_is_slow(int seed) => Wander(seed, slowestAnswer: 10, walks: 60);

    void Wander(int seed, double slowestAnswer, int walks)
    {
        test.Change("p_account", ("nickname", "Somebody"), ("player_level", 300));
        foreach (r_item item in PlayTest.World.r_item_list.Where(i => i.item_id is not (Items.Gold or Items.Elixir))) test.SetItem(item.item_id, 50_000);
        test.Give("p_unit", Ids.FirstCompanion, ("enhance_lv", CompanionRule.LinkLevel));
        foreach (r_unit unit in PlayTest.World.r_unit_list.Take(12)) test.Give("p_unit", unit.unit_id, ("enhance_lv", CompanionRule.LinkLevel), ("amount", 500));
        foreach (r_builder builder in PlayTest.World.r_builder_list.Take(2)) test.Client.Play("api/HideOut/BuyBuilderEX", ("builder_id", builder.builder_id), ("cost_amount", "0"));
        test.Change("p_info", ("last_chapter_id", PlayTest.World.r_dungeon_list[1].need_chapter_id));
        test.Change("p_expedition", ("expedition_id", 3));
        test.Give("p_dungeon", 1, ("max_monster_kill", 123));
        using var game = new GameClient(test, bundles: [Studio.Project.Build("skeletons")]);
        game.Run(3);
        SlowWay? way = slowestAnswer > 0 ? new(game, seed, slowestAnswer) : null;
        // With a slowestAnswer of 0 the game runs directly; otherwise time passes through SlowWay,
        // and Tap and GoHome need not know which.
        run = way == null ? game.Run : way.Run;
        var random = new Random(seed);
        for (int walk = 0; walk < walks; walk++)
        {
            // The trail covers the current walk only, so the cause of a failure may lie in an
            // earlier walk that it doesn't show.
            trail.Clear();
            for (int i = 0; i < Taps; i++) Tap(game, random);
            GoHome(game);
            string? open = Buttons(game).FirstOrDefault(button => Crosses.Contains(button.Name))?.Path;
            Assert.True(open == null && IsHome(game), $"{open ?? "no way home"} after {string.Join(" > ", trail)}");
            Assert.True(game.Host.Log.Errors == 0, "an error after " + string.Join(" > ", trail));
        }
        way?.Settle();
    }

    void Tap(GameClient game, Random random)
    {
        // The game's end and the settings, which log out, would end the walk.
        List<Node> buttons = [.. Buttons(game).Where(button => !button.Path.Contains("GameQuit") && !button.Path.Contains("Setting"))];
        if (buttons.Count > 0)
        {
            // Whatever sells, starts or takes something says more than what closes.
            List<Node> deeds = buttons.FindAll(button => !Crosses.Contains(button.Name) && !button.Path.Contains("BottomUI"));
            // Three times in four the choice is narrowed to deeds; otherwise closing buttons and
            // the bottom bar stay in the draw.
            if (deeds.Count > 0 && random.Next(4) > 0) buttons = deeds;
            Node button = buttons[random.Next(buttons.Count)];
            trail.Add(button.Path);
            game.Host.Input.Add(new(InputKind.Down, GameClient.Middle(button)));
            run(0.05);
            // The middle is worked out again, because the button may have moved while the press
            // was held.
            game.Host.Input.Add(new(InputKind.Up, GameClient.Middle(button)));
        }
        // Half of the taps are followed by only 0.02, so the next one often lands while the last
        // is still taking effect.
        run(random.Next(4) switch { 0 => 2, 1 => 0.3, _ => 0.02 });
        if (random.Next(8) != 0) return;
        trail.Add("back");
        game.Host.Input.Add(new(InputKind.Back));
        run(0.1);
    }

    /// <summary>Waits for the end of fights and advertisements, and confirms what only a button closes.</summary>
    void GoHome(GameClient game)
    {
        // At most 200 rounds of 0.6, or 120 in game time. Running out raises nothing here;
        // Wander's assertions judge what is left.
        for (int i = 0; i < 200 && (Scene.BackButtonList.Count > 0 || !IsHome(game)); i++)
        {
            if (Scene.BackButtonList.Count > 0) game.Host.Input.Add(new(InputKind.Back));
            run(0.6);
            // Clicked is called directly, without a press and release, but Buttons has already
            // checked that a finger could reach it.
            if (Buttons(game).FirstOrDefault(b => b.Name == "ButtonConfirm" || b.Path.EndsWith("PF_CommonMsg/Panel/CloseButton", StringComparison.Ordinal)) is { } confirm)
                confirm.Clicked!(confirm);
        }
    }

    /// <summary>
    /// A bar covered by a window doesn't count, since Buttons drops whatever a touch would not hit.
    /// </summary>
    static bool IsHome(GameClient game) => Buttons(game).Any(button => button.Path.Contains("BottomUI"));

    /// <summary>What a finger would reach now.</summary>
    static IEnumerable<Node> Buttons(GameClient game) => game.Host.Stage.Root.All<Widget>().Select(widget => widget.Node).Distinct()
        .Where(node => node is { IsShown: true, Clicked: not null, Touchable: true } && Input.Hit(game.Host.Stage, GameClient.Middle(node)) is { } hit && hit.IsBelow(node));
}
