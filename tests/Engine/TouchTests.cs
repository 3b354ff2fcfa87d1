using System.Numerics;

namespace Tests;

/// <summary>What a finger reaches, and when it clicks, drags or does nothing.</summary>
public sealed class TouchTests : IDisposable
{
    readonly TestScene scene = new();
    readonly List<string> log = [];

    public void Dispose() => scene.Dispose();

    Node Button(string name, float x, float y, Node? under = null)
    {
        Node node = scene.Add(name, x, y, 100, 100, under);
        node.Clicked = n => log.Add(n!.Name);
        return node;
    }

    [Fact]
    public void A_click_needs_a_free_button_under_the_finger_from_down_to_up()
    {
        Node button = Button("button", 0, 0);
        scene.Click(0, 0);
        scene.Touch(InputKind.Down, 0, 0);
        scene.Touch(InputKind.Up, 200, 0);
        button.Touchable = false;
        scene.Click(0, 0);
        button.Touchable = true;
        Node cover = scene.Add("cover", 0, 0, 500, 500);
        scene.Click(0, 0);
        cover.Blocks = true;
        scene.Click(0, 0);
        cover.Active = false;
        scene.Touch(InputKind.Down, 0, 0);
        button.Active = false;
        button.Active = true;
        scene.Touch(InputKind.Up, 0, 0);
        Assert.Equal(["button", "button", "button"], log);
    }

    /// <summary>It would buy what the first click only asks about, or press what lies below a popup that has just closed.</summary>
    [Fact]
    public void A_double_click_is_not_meant_for_what_has_come_up_under_it()
    {
        Node button = Button("button", 0, 0), question = Button("question", 0, 0);
        question.Active = false;
        scene.Click(0, 0);
        scene.Click(0, 0);
        question.Active = true;
        scene.Click(0, 0);
        Assert.Equal(["button", "button"], log);
        for (int i = 0; i < 20; i++) scene.Host.Step();
        scene.Click(0, 0);
        question.Active = false;
        scene.Click(0, 0);
        Assert.Equal(["button", "button", "question"], log);
        scene.Click(40, 0);
        Assert.Equal("button", log[^1]);
    }

    /// <summary>After a pause of 0.3 s, however long he has held the button, somebody knows what he does. Steps for which it is down, and up.</summary>
    [Theory]
    [InlineData(2, 19, true)]
    [InlineData(20, 19, true)]
    [InlineData(2, 17, false)]
    [InlineData(20, 17, false)]
    public void Two_buttons_in_one_place_can_be_clicked_one_after_the_other(int down, int up, bool counts)
    {
        Button("second", 0, 0);
        Node first = Button("first", 0, 0);
        first.Clicked += _ => first.Active = false;
        foreach (int pause in (int[])[up, 0])
        {
            scene.Touch(InputKind.Down, 0, 0);
            for (int i = 1; i < down; i++) scene.Host.Step();
            scene.Touch(InputKind.Up, 0, 0);
            for (int i = 1; i < pause; i++) scene.Host.Step();
        }
        Assert.Equal(counts ? "second" : "first", log[^1]);
    }

    /// <summary>Who hammers rewards away would buy the next summon. But in the end nothing would seem to answer any more.</summary>
    [Fact]
    public void Who_clicks_on_without_a_pause_gets_through_only_after_a_while()
    {
        Button("second", 0, 0);
        Node first = Button("first", 0, 0);
        first.Clicked += _ => first.Active = false;
        for (int i = 0; i < 6; i++)
        {
            Assert.DoesNotContain("second", log);
            scene.Click(0, 0);
            for (int step = 0; step < 10; step++) scene.Host.Step();
        }
        Assert.Equal(["first", "second"], log);
    }

    [Fact]
    public void A_button_that_gives_way_is_clicked_up_to_its_edge()
    {
        Button("button", 0, 0).Add<Button>();
        scene.Click(0, 48);
        scene.Click(0, -48);
        Assert.Equal(["button", "button"], log);
    }

    /// <summary>The present flies on, and a popup still rises, while the finger is down.</summary>
    [Fact]
    public void What_moves_away_under_a_finger_has_been_clicked()
    {
        Node present = Button("present", 0, 0), veil = Button("veil", 0, 0);
        veil.Active = false;
        Fly();
        scene.Touch(InputKind.Up, 0, 0);
        Fly();
        scene.Touch(InputKind.Up, 120, 0);
        Fly();
        (veil.Size, veil.Active) = (new(1000), true);
        scene.Touch(InputKind.Up, 0, 0);
        veil.Active = false;
        Fly(at: 40);
        scene.Touch(InputKind.Up, 220, 0); // it has followed
        Assert.Equal(["present", "present"], log);

        void Fly(float at = 0)
        {
            present.X = 0;
            scene.Touch(InputKind.Down, at, 0);
            present.X = 180;
        }
    }

    /// <summary>"Press anywhere" holds for a whole wide window, and no popup can be closed beside the scene that hides it.</summary>
    [Fact]
    public void Beside_the_screen_a_click_reaches_only_what_fills_it()
    {
        Button("veil", 0, 0).Size = new(1240, 2160);
        Button("popup", 0, 0).Size = new(1060, 1900);
        scene.Click(900, 0);
        Button("scene", 0, 0).Size = scene.Host.Screen.Size;
        scene.Click(560, 0);
        Assert.Equal(["veil", "scene"], log);
    }

    /// <summary>A button that goes on while it is held would spend everything meanwhile.</summary>
    [Fact]
    public void Nothing_is_held_while_the_player_looks_into_another_window()
    {
        Node button = Button("button", 0, 0);
        button.Pressed = (_, down) => log.Add(down ? "held" : "free");
        scene.Touch(InputKind.Down, 0, 0);
        scene.Touch(InputKind.Away, 0, 0);
        Assert.False(scene.Host.Input.IsDown);
        scene.Touch(InputKind.Up, 0, 0);
        Assert.Equal(["held", "free"], log);
    }

    [Fact]
    public void A_list_takes_the_finger_from_its_button_and_a_short_way_still_clicks()
    {
        Node list = scene.Add("list", 0, 0, 400, 400);
        list.Add<Panel>().Clips = true;
        float moved = 0;
        list.Dragged = (_, way) => moved += way.Y;
        list.Pressed = (_, down) => log.Add(down ? "held" : "free");
        list.Wheeled = (_, steps) => log.Add("wheel " + steps);
        Node row = Button("row", 0, 0, list), below = Button("below", 0, -230, list);
        row.Pressed = (_, down) => log.Add(down ? "row down" : "row up");

        scene.Touch(InputKind.Down, 0, 0);
        scene.Touch(InputKind.Move, 0, 10);
        scene.Touch(InputKind.Up, 0, 10);
        Assert.Equal(["row down", "held", "free", "row up", "row"], log);
        log.Clear();
        scene.Touch(InputKind.Down, 0, 0);
        scene.Touch(InputKind.Move, 0, 40);
        scene.Touch(InputKind.Move, 0, 30);
        scene.Touch(InputKind.Up, 0, 30);
        Assert.Equal(["row down", "held", "row up", "free"], log);
        Assert.Equal(30, moved);
        log.Clear();
        scene.Touch(InputKind.Wheel, 0, 0, wheel: -1);
        scene.Click(0, -210);
        Assert.Equal(["wheel -1"], log);
        Assert.Equal("below", below.Name);
    }

    /// <summary>Who goes down a list with the pointer at rest would reach every third row.</summary>
    [Fact]
    public void A_quick_click_after_the_wheel_is_meant_for_what_that_has_brought()
    {
        Button("next", 0, 0);
        Node row = Button("row", 0, 0);
        scene.Click(0, 0);
        row.Y = 200;
        scene.Touch(InputKind.Wheel, 0, 0, wheel: -1);
        scene.Click(0, 0);
        Assert.Equal(["row", "next"], log);
    }

    /// <summary>Some mice are touchpads themselves: each click may turn the wheel a little, or sideways. Fine wheels turn by little steps, too, but by many.</summary>
    [Theory]
    [InlineData(0, 5, "popup")]
    [InlineData(0.1f, 2, "popup")]
    [InlineData(0.0625f, 16, "below")]
    public void A_trembling_finger_does_not_part_a_double_click(float steps, int times, string clicked)
    {
        Button("below", 0, 0);
        Node popup = Button("popup", 0, 0);
        scene.Click(0, 0);
        popup.Active = false;
        for (int i = 0; i < times; i++) scene.Host.Input.Add(new(InputKind.Wheel, default, Wheel: steps));
        scene.Click(0, 0);
        Assert.Equal(clicked, log[^1]);
    }

    /// <summary>The window hears only numbers. Wheels of 1, 8, 12 and 16 steps to a notch; what a touchpad sent.</summary>
    [Theory]
    [InlineData(-1, 1)]
    [InlineData(2 / 8f, 1)]
    [InlineData(1 / 12f, 1)]
    [InlineData(7 / 120f, 1)]
    [InlineData(0.7328f, 3)]
    [InlineData(-0.0117f, 3)]
    public void A_touchpad_moves_a_list_no_further_than_a_wheel(float told, float less) =>
        Assert.Equal(OperatingSystem.IsLinux() ? told / less : told, GameWindow.Notches(told));

    /// <summary>Once the list has become so slow that one can aim, a tap counts.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(45, 1)]
    public void A_touch_that_stops_a_thrown_list_is_not_meant_for_what_passes_by(int pause, int taken)
    {
        Node list = scene.Add("list", 0, 0, 400, 400);
        Button("row", 0, 0, scene.Add("rows", 0, 0, 400, 9000, list)).Size = new(400, 9000);
        list.Add<Scroll>();
        scene.Touch(InputKind.Down, 0, -100);
        for (int way = 1; way <= 5; way++) scene.Touch(InputKind.Move, 0, 40 * way - 100);
        scene.Touch(InputKind.Up, 0, 100);
        for (int i = 0; i < pause; i++) scene.Host.Step();
        scene.Click(0, 0);
        Assert.Equal(taken, log.Count);
        scene.Click(0, 0);
        Assert.Equal(taken + 1, log.Count);
    }

    [Theory]
    [InlineData(45, "left")]
    [InlineData(65, "right")]
    [InlineData(-70, "left")]
    public void The_reach_beyond_an_edge_never_takes_a_touch_from_a_neighbour(float x, string hit)
    {
        Node left = Button("left", 0, 0), right = Button("right", 120, 0);
        left.TouchMargin = right.TouchMargin = new Vector2(30);
        scene.Click(x, 0);
        Assert.Equal([hit], log.Take(1));
    }

    // Milliseconds between the changes: down, up, down, up.
    [Theory]
    [InlineData(0, 0, 0, false)]
    [InlineData(0, 3, 0, false)]
    [InlineData(60, 3, 0, true)]
    [InlineData(0, 80, 0, true)]
    [InlineData(0, 0, 5, true)]
    public void A_click_without_length_that_is_told_twice_counts_once(ulong held, ulong pause, float away, bool counts)
    {
        const ulong start = 5_000_000_000, ms = 1_000_000;
        var echo = new ClickEcho();
        Assert.False(echo.Repeats(true, default, start) || echo.Repeats(false, default, start + held * ms));
        ulong again = start + (held + pause) * ms;
        Assert.Equal((!counts, !counts), (echo.Repeats(true, new(away, 0), again), echo.Repeats(false, new(away, 0), again)));
    }
}
