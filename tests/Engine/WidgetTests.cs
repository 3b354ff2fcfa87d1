/*
 * Builds small layouts from markup, sends touches, wheel turns, keys and text to their host, and
 * checks places and values after some steps. The root is 1000 wide and 800 high. Places are
 * written as left, top, width and height from the parent's upper left corner, while touches and a
 * node's X and Y count from the middle, with Y upwards. Input that is added directly waits in the
 * host until the next step.
 */
namespace Tests;

/// <summary>Lists, bars and fields under the player's finger.</summary>
public sealed class WidgetTests : IDisposable
{
    readonly TestLayouts layouts = new();
    Host Host => layouts.Scene.Host;

    public void Dispose() => layouts.Dispose();

    /// <summary>
    /// Moves in eight equal parts and leaves the finger down, so that a test can look at the list
    /// while it is held. Who wants it thrown must send Up.
    /// </summary>
    void Drag(float fromY, float toY)
    {
        layouts.Scene.Touch(InputKind.Down, 0, fromY);
        for (int i = 1; i <= 8; i++) layouts.Scene.Touch(InputKind.Move, 0, fromY + (toY - fromY) * i / 8);
    }

    void Steps(int count)
    {
        while (count-- > 0) Host.Step();
    }

    [Fact]
    public void A_scroll_moves_as_far_as_its_content_reaches()
    {
        Node node = layouts.Make("""
            <Scroll inset="0 100"> <Table name="Table" at="0 20" gap="0 10"> <Node name="Row" repeat="20" size="* 90"/> </Table> </Scroll>
            """);
        var scroll = node.Get<Scroll>();
        Node table = node.Child("Table");
        Assert.Equal("0 20 1000 1990", TestLayouts.Place(table));
        // 20 rows of 90 and 19 gaps of 10 make 1990, and 20 above them 2010. The scroll shows 800
        // - 2 * 100 = 600 of it, which leaves 1410.
        Assert.Equal(1410, scroll.Most);

        Drag(-200, 200);
        float dragged = scroll.Offset;
        // The finger goes 400 up; a little of that may be lost before the list follows.
        Assert.InRange(dragged, 350, 400);
        layouts.Scene.Touch(InputKind.Up, 0, 200);
        Steps(30);
        Assert.True(scroll.Offset > dragged + 50, "It goes on when it is thrown.");
        Steps(600);
        Drag(-300, 300);
        Drag(-300, 300);
        Drag(-300, 300);
        layouts.Scene.Touch(InputKind.Up, 0, 300);
        Steps(600);
        // Three drags of 600 would lead beyond 1410, but the list comes to rest exactly at its
        // end.
        Assert.Equal(scroll.Most, scroll.Offset);

        // Three rows remain, 3 * 90 + 2 * 10 = 290 high. That is less than the scroll shows, so
        // the offset returns to 0 and a drag moves nothing, even while the finger is down.
        for (int i = 3; i < 20; i++) table.Children[i].Active = false;
        table.Get<Table>().LayOut();
        Steps(60);
        Assert.Equal(0, scroll.Offset);
        Drag(-200, 200);
        Assert.Equal("0 20 1000 290", TestLayouts.Place(table));
    }

    [Theory]
    [InlineData("", "0 0 90 40")]
    [InlineData("centers='true'", "55 0 90 40")]
    public void A_single_row_that_is_not_full_stands_like_any_other(string how, string first)
    {
        Node table = layouts.Make($"<Table size='310 0' columns='3' gap='20' {how}> <Node name='Cell' repeat='2' size='90 40'/> </Table>");
        Steps(1);
        // Three columns of 90 and two gaps of 20 fill the 310. Two cells take 200, so centred they
        // begin at (310 - 200) / 2 = 55.
        Assert.Equal(first, TestLayouts.Place(table.Children[0]));
    }

    [Fact]
    public void The_wheel_turns_towards_the_end_and_reset_leads_back()
    {
        Node node = layouts.Make("<Scroll> <Node name='Long' size='* 2000'/> </Scroll>");
        layouts.Scene.Touch(InputKind.Wheel, 0, 0, wheel: -1);
        Steps(60);
        Assert.InRange(node.Get<Scroll>().Offset, 100, 400);
        node.Get<Scroll>().Reset();
        // No step lies between, so Reset takes effect at once, without gliding.
        Assert.Equal("0 0 1000 2000", TestLayouts.Place(node.Child("Long")));
    }

    [Fact]
    public void A_grid_fills_its_rows_and_stands_in_the_middle()
    {
        Node grid = layouts.Make("<Grid gap='10 20'> <Node name='Cell' repeat='7' size='240 100'/> </Grid>");
        // Four cells and three gaps take 990 of 1000, which leaves 5 on the left. The last row,
        // with three cells, begins at the same 5 and is not centred by itself.
        Assert.Equal(["5 0", "255 0", "505 0", "755 0", "5 120", "255 120", "505 120"],
            grid.Children.Select(c => TestLayouts.Place(c).Replace(" 240 100", "", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_bar_follows_the_finger_on_its_thumb()
    {
        Node node = layouts.Make("""
            <Bar size="400 40" anchor="center" value="0.25"> <Sprite name="Fore" anchor="fill"/> <Sprite name="Thumb" size="60" at="-30 -10"/> </Bar>
            """);
        var bar = node.Get<Bar>();
        var values = new List<float>();
        bar.ValueChanged += values.Add;
        // The bar reaches from -200 to 200, so a quarter is at -100.
        Assert.Equal(-100, node.Child("Thumb").X);
        layouts.Scene.Touch(InputKind.Down, 0, 0);
        layouts.Scene.Touch(InputKind.Move, 100, 0);
        layouts.Scene.Touch(InputKind.Move, 900, 0);
        // 900 lies far beyond the right end and counts as 1.
        Assert.Equal([0.5f, 0.75f, 1], values);
        bar.Value = 7;
        Assert.Equal(1, node.Child<Sprite>("Fore").Fill);
        // 7 is cut to 1, which the bar has already, and no change is told.
        Assert.Equal(3, values.Count);
    }

    [Fact]
    public void A_field_takes_text_and_submits_when_it_is_left()
    {
        Node node = layouts.Make("<Field size='400 80' anchor='center' limit='6'> <Label name='Label' text='your name'/> </Field>");
        var field = node.Get<Field>();
        var label = node.Child<Label>("Label");
        var log = new List<string>();
        field.ValueChanged += v => log.Add(v);
        field.Submitted += v => log.Add("! " + label.Text);
        void Key(InputKey key) { Host.Input.Add(new(InputKind.Key, Key: key)); Steps(1); }
        void Type(string text) { Host.Input.Add(new(InputKind.Text, Text: text)); Steps(1); }

        // Nobody has chosen the field yet, so this text goes nowhere.
        Type("lost");
        layouts.Scene.Click(0, 0);
        Assert.Equal("", label.Text);
        Type("여우");
        Host.Input.Add(new(InputKind.Compose, Text: "ㅂ"));
        Steps(1);
        // The label shows the syllable that is being composed, while the value waits for the
        // finished one.
        Assert.Equal(("여우ㅂ", "여우"), (label.Text, field.Value));
        Type("비abcdef");
        Key(InputKey.Left);
        Key(InputKey.Backspace);
        layouts.Scene.Click(400, 300);
        // Of "비abcdef" four letters fit after "여우", for the limit is 6. Left puts the caret before
        // "c", so Backspace takes "b". The click beside the field submits, and by then the label
        // shows the whole value.
        Assert.Equal(["여우", "여우비abc", "여우비ac", "! 여우비ac"], log);

        label.Text = "Lv.5";
        Steps(2);
        // While it is not chosen, the field leaves alone what others write into its label. Its
        // hint is kept apart, and comes back with an empty value.
        Assert.Equal("Lv.5", label.Text);
        field.Value = "";
        Assert.Equal("your name", label.Text);
    }

    /// <summary>The last syllable of a Korean word is being composed until the next key.</summary>
    [Fact]
    public void What_is_still_being_composed_stays_when_the_player_turns_to_something_else()
    {
        Node node = layouts.Make("<Field size='400 80' anchor='center' limit='6'> <Label name='Label'/> </Field>");
        var field = node.Get<Field>();
        string submitted = "";
        field.Submitted += v => submitted = v;
        field.Focus();
        Host.Input.Add(new(InputKind.Compose, Text: "안"));
        Host.Input.Add(new(InputKind.Away)); // he looks into another window
        Host.Input.Add(new(InputKind.Text, Text: "녕하세"));
        Host.Input.Add(new(InputKind.Compose, Text: "요"));
        // One step handles all four in their order. Looking away finishes "안" but does not leave
        // the field, so the next text is added to it; the click then finishes "요".
        Steps(1);
        layouts.Scene.Click(400, 300);
        Assert.Equal(("안녕하세요", "안녕하세요"), (field.Value, submitted));
    }

    /// <summary>A button that waits for a name of two letters is ready, and stays so when it is clicked or a third letter finds no room.</summary>
    [Fact]
    public void What_is_still_being_composed_counts()
    {
        Node node = layouts.Make("<Field size='400 80' anchor='center' limit='2' narrows='true'> <Label name='Label'/> </Field>");
        var field = node.Get<Field>();
        var log = new List<string>();
        field.ValueChanged += log.Add;
        field.Focus();
        void Compose(params string[] texts) { foreach (string text in texts) Host.Input.Add(new(InputKind.Compose, Text: text)); }
        // The composition is emptied just before the finished "민" arrives. The value must not seem
        // empty in between, nor "민" be told twice.
        Compose("미", "민", "");
        Host.Input.Add(new(InputKind.Text, Text: "민"));
        Compose("ㅅ", "수");
        Steps(1);
        // With narrows, syllables being composed are told as changes, unlike "ㅂ" in the field with
        // the limit of 6. The single consonant "ㅅ" is not told.
        Assert.Equal(["미", "민", "민수"], log);
        Compose("");
        Host.Input.Add(new(InputKind.Text, Text: "수"));
        Compose("진");
        layouts.Scene.Click(400, 300);
        Assert.Equal(3, log.Count);
    }

    /// <summary>The system's clipboard holds no text while it holds a picture.</summary>
    [Fact]
    public void What_is_pasted_takes_the_place_of_all_that_is_chosen_unless_it_is_nothing()
    {
        var field = layouts.Make("<Field size='400 80' anchor='center'> <Label name='Label'/> </Field>").Get<Field>();
        field.Value = "여우";
        field.Focus();
        // All is chosen once, before the loop. The empty paste must keep that choice, or "곰" would
        // be added to "여우" and not replace it.
        Host.Input.Add(new(InputKind.Key, Key: InputKey.SelectAll));
        foreach ((string copied, string value) in new[] { ("", "여우"), ("곰", "곰") })
        {
            Host.Input.Clipboard.Text = copied;
            Host.Input.Add(new(InputKind.Key, Key: InputKey.Paste));
            Steps(1);
            Assert.Equal(value, field.Value);
        }
    }

    /// <summary>As a keyword's text does.</summary>
    [Fact]
    public void A_hint_that_comes_later_than_its_field_stays()
    {
        Node node = layouts.Make("<Field size='400 80' anchor='center'> <Label name='Label'/> </Field>");
        var field = node.Get<Field>();
        field.Value = "";
        var label = node.Child<Label>("Label");
        // Hint and value share one label, so the field must have noticed this text by the time
        // Focus empties the label.
        label.Text = "your name";
        field.Focus();
        Assert.Equal("", label.Text);
        field.Unfocus();
        Assert.Equal("your name", label.Text);
    }

    [Fact]
    public void Anchors_keep_an_edge_at_another_node_while_it_moves()
    {
        Node node = layouts.Make("""
            <Node> <Node name="Handle" at="0 500" size="* 60"/> <Node name="Chat" size="* 68" bottom="../Handle top -16"/> </Node>
            """);
        Node chat = node.Child("Chat");
        // The handle's top is at 500. 16 above it is 484, and less the height of 68 that makes
        // 416.
        Assert.Equal("0 416 1000 68", TestLayouts.Place(chat));
        node.Child("Handle").MoveBy(new(0, 300), 0.2);
        // Six steps are half of the 0.2 s, so the handle is still on its way, and the chat may not
        // lag a step behind.
        Steps(6);
        // Y is a node's middle: 30 is half the handle's height, 34 half the chat's.
        float gap = node.Child("Handle").Y + 30 + 16 - (chat.Y - 34);
        Assert.Equal(0, gap, 0.01f);
    }
}
