/*
 * Turns small layout texts into nodes and checks the result. Make writes and builds one layout
 * through TestLayouts, and Place gives a node's place as text. The first tests cover measures,
 * mistakes, controller fields and templates. The later ones cover when things happen: hidden parts
 * that are made on demand, scenes that load in the background over several steps, and the first
 * picture after a scene appears.
 */
using SkiaSharp;

namespace Tests;

/// <summary>Layout files become nodes, in the right place, or an error that says where.</summary>
public sealed class LayoutTests : IDisposable
{
    readonly TestLayouts layouts = new();

    public void Dispose() => layouts.Dispose();

    /// <summary>
    /// Keeps what its fields held in OnCreated, so a test can tell that they were filled before
    /// that call and not just at some time.
    /// </summary>
    public sealed class ScreenCtr : Component
    {
        public Label? title;
        public Node? popup;
        public int page;
        public string Seen = "";
        protected override void OnCreated() => Seen = $"{title?.Text} {popup?.Name} {page}";
    }

    /// <summary>
    /// The names that layouts may use in "controller". Any other name is a mistake in the layout.
    /// </summary>
    static readonly Dictionary<string, Type> Controllers = new() { ["ScreenCtr"] = typeof(ScreenCtr) };

    Node Make(string layout) => layouts.Make(layout, Controllers);

    static string Place(Node node) => TestLayouts.Place(node);

    /// <summary>
    /// The ground is 1000 by 800. With inset 24, 952 by 752 are left: half of 952 less 10 is 466
    /// wide, and centred it stands at 24 + (952 - 466) / 2 = 267. The inset of four numbers goes
    /// left, top, right, bottom: 1000 - 24 - 16 = 960 and 800 - 120 - 8 = 672. No place means that
    /// the layout must be refused, here for a sum that ends in an operator.
    /// </summary>
    [Theory]
    [InlineData("", "0 0 1000 800")]
    [InlineData("at='20 30' size='200 row'", "20 30 200 112")]
    [InlineData("at='20 30'", "20 30 980 770")]
    [InlineData("size='50 40' anchor='bottom right' at='-20 -30'", "930 730 50 40")]
    [InlineData("size='* 40' anchor='bottom' pivot='bottom'", "0 760 1000 40")]
    [InlineData("inset='24 120 16 8'", "24 120 960 672")]
    [InlineData("inset='24' size='50%-10 60' anchor='center'", "267 370 466 60")]
    [InlineData("size='300 H-1820+gap*' ", null)]
    [InlineData("size='300 H-1820+gap'", "0 0 300 110")]
    public void An_element_stands_where_the_layout_says(string attributes, string? place)
    {
        string text = $"<Node {attributes}><Label name='Inner' at='5 6' size='7 8'/></Node>";
        if (place == null)
        {
            Assert.Throws<LayoutException>(() => Make(text));
            return;
        }
        Node node = Make(text);
        Assert.Equal(place, Place(node));
        // Children are measured from their parent's corner, so this one has the same place
        // wherever the parent stands.
        Assert.Equal("5 6 7 8", Place(node.Child("Inner")));
    }

    /// <summary>
    /// The mistakes stand on the second or third line, so a reader that always names the first is
    /// found out. Where the last column is empty, only file and line are checked.
    /// </summary>
    [Theory]
    [InlineData("<Node>\n<Spirte/></Node>", "It.xml(2)", "Spirte")]
    [InlineData("<Node>\n<Label name='A/><Node name='B'/></Node>", "It.xml(2)", "closed")]
    [InlineData("<Node>\n<Label name='A' name='B'/></Node>", "It.xml(2)", "second name")]
    [InlineData("<Node>\n\n<Sprite imgae='x'/></Node>", "It.xml(3)", "imgae")]
    [InlineData("<Node><Label name='A'/>\n<Node name='A'/></Node>", "It.xml(2)", "second \"A\"")]
    [InlineData("<Node>\n<Use template='PF_None'/></Node>", "It.xml(2)", "PF_None")]
    [InlineData("<Node>\n<Label style='Huge'/></Node>", "It.xml(2)", "Huge")]
    [InlineData("<Node>\n<Label colour='pink'/></Node>", "It.xml(2)", "pink")]
    [InlineData("<Node>\n<Node controller='NoCtr'/></Node>", "It.xml(2)", "NoCtr")]
    [InlineData("<Node>\n<Node controller='ScreenCtr' set.book='1'/></Node>", "It.xml(2)", "book")]
    [InlineData("<Node>\n<Node controller='ScreenCtr' set.popup='Gone'/></Node>", "It.xml(2)", "Gone")]
    [InlineData("<Node>\n<Use layout='It'/></Node>", "It.xml(2)", "uses itself")]
    [InlineData("<Node>\n<Node></Node>", "It.xml(2)", "")]
    [InlineData("<Node>\n<Node>hello</Node></Node>", "It.xml(2)", "hello")]
    public void A_mistake_is_an_error_with_file_and_line(string text, string place, string about)
    {
        string message = Assert.Throws<LayoutException>(() => Make(text)).Message;
        Assert.StartsWith(place, message);
        Assert.Contains(about, message);
        // A refused layout must not leave nodes behind that were made before the mistake was
        // found.
        Assert.Empty(layouts.Scene.Root.Child("Ground").Children);
    }

    [Fact]
    public void Controllers_find_their_fields_filled_when_they_are_created()
    {
        // Paths start at the controller's own node, so "../It/Popup" goes up to the ground and
        // down again through "It". A field takes what its type asks for: the label, the node or a
        // number. The popup is found although it is hidden.
        Node node = Make("""
            <Node controller="ScreenCtr" set.title="Head/Title" set.popup="../It/Popup" set.page="3">
              <Node name="Head"><Label name="Title" text="Hello"/></Node>
              <Panel name="Popup" active="false"/>
            </Node>
            """);
        Assert.Equal("Hello Popup 3", node.Get<ScreenCtr>().Seen);
    }

    [Fact]
    public void A_template_takes_changes_and_additions_and_is_copied_as_it_was()
    {
        // PF_Row uses PF_Head before it is declared, so the order within the file must not matter.
        layouts.Write("Templates", """
            <Templates>
              <Node name="PF_Row" size="* row"> <Use name="Head" template="PF_Head"/> </Node>
              <Node name="PF_Head"> <Label name="Title" style="Title"/> <Node name="Star" repeat="5"/> </Node>
            </Templates>
            """);
        // "Head.Title.text" reaches through the inner template to its label, and "Extra" is added
        // to the children that the template brings.
        Node table = Make("""
            <Table gap="0 gap">
              <Use template="PF_Row" size="* 90" Head.Title.text="Quest"> <Node name="Extra"/> </Use>
            </Table>
            """);
        Node row = table.Child("PF_Row");
        row.Child<Label>("Head/Title").Text = "changed";
        Node copy = row.Copy(table);
        // A copy is made from what was written, with the changes made at the Use, not from the
        // row's present state. So it says "Quest" and not "changed".
        Assert.Equal("Quest", copy.Child<Label>("Head/Title").Text);
        Assert.NotNull(copy.Find("Extra"));
        Assert.NotNull(copy.Find("Head/Star5"));

        row.Copy(table);
        copy.Active = false;
        table.Get<Table>().LayOut();
        // A hidden row takes no room and no gap: the first row ends at 90, the gap is 10, and the
        // third child stands at 100. In all that makes 190.
        Assert.Equal("0 100 1000 90", Place(table.Children[2]));
        Assert.Equal("0 0 1000 190", Place(table));
    }

    [Fact]
    public void What_is_hidden_at_first_is_made_when_it_is_needed_and_stands_as_written()
    {
        const string popup = "<Node active='false' size='400 300' controller='ScreenCtr' set.popup='../Title'><Label name='Inner' anchor='bottom right' size='7 8'/><Node name='More' repeat='40'/></Node>";
        layouts.Write("Popup", popup);
        Node root = Make("<Node><Use layout='Popup' name='Seen'/><Use layout='Popup' name='Asked'/><Use layout='Popup' name='Prepared'/><Label name='Title'/></Node>");
        Node seen = root.Child("Seen"), asked = root.Child("Asked"), prepared = root.Child("Prepared");
        // MadeChildren only looks, whereas Child and Children make what is missing. Checking with
        // those would spoil the test.
        Assert.All([seen, asked, prepared], node => Assert.Empty(node.MadeChildren));
        // Changed while the inside doesn't exist yet. What is made later must still be laid out
        // for the written height of 300.
        foreach (Node node in (Node[])[seen, asked, prepared]) node.Height = 500;

        seen.Active = true;
        // 41 are the label and the 40 repeated nodes. The controller finds the title outside its
        // own layout.
        Assert.Equal(("Title", 41), (seen.Get<ScreenCtr>().popup!.Name, seen.MadeChildren.Count));
        // Positions count from the parent's centre to the child's, upwards. The corner is at 200,
        // -150, and half of 7 by 8 leads back inside. With the new height of 500 it would be -250
        // + 4.
        Assert.Equal(new(200 - 3.5f, -150 + 4), asked.Child("Inner").Position);
        // Makes at most ten nodes per call and tells whether more are left, so the work can be
        // spread over several steps.
        Assert.True(prepared.PrepareSome(10));
        Assert.Equal(10, prepared.MadeChildren.Count);
        Assert.Equal(41, prepared.Children.Count);
        // By now each of the three has been made in its own way, by showing, by Child and by
        // Children, so nothing is left to prepare.
        Assert.False(root.PrepareSome(10));
    }

    [Fact]
    public void A_scene_loads_in_the_background_and_waits_until_it_is_allowed()
    {
        // Enough rows that the scene can't be finished within the first two steps.
        string rows = string.Concat(Enumerable.Range(0, 500).Select(i => $"<Node name='Row{i}'/>"));
        layouts.Write("Quest", $"<Panel>{rows}</Panel>");
        layouts.Write("MainScene", "<Scene><Node name='UI' controller='ScreenCtr' set.popup='Quest'><Use layout='Quest'/></Node></Scene>");
        Layouts all = layouts.Load(Controllers);
        Stage stage = layouts.Scene.Host.Stage;
        void Steps(int count) { while (count-- > 0) layouts.Scene.Host.Step(); }

        SceneLoad load = all.LoadScene("MainScene");
        Steps(2);
        Assert.False(load.IsReady);
        Steps(10);
        Assert.True(load.IsReady);
        // Ready only means made. Until it is allowed, the stage must know nothing of the new
        // scene.
        Assert.Null(stage.FindFirst<ScreenCtr>());
        load.IsAllowed = true;
        Steps(2);
        Assert.Equal("MainScene", stage.SceneName);
        // No title was set, which leaves the text before the blank empty, and page keeps its 0.
        Assert.Equal(" Quest 0", stage.FindFirst<ScreenCtr>()!.Seen);

        SceneLoad late = all.LoadScene("MainScene", allowed: true);
        all.ShowScene("Quest");
        Steps(20);
        Assert.Equal("Quest", stage.SceneName);
        // Showing another scene gives up the load that was under way. The first one was ready
        // after 12 steps, so after 20 it would have finished if it still ran.
        Assert.False(late.IsReady);
    }

    sealed class LateCtr : Component
    {
        /// <summary>
        /// Changes the colour only in its first step, not when it is created, so a picture taken
        /// too early would still show the ink.
        /// </summary>
        protected override void OnFirstStep() => Node.Get<Plain>().Colour = SKColors.Green;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_picture_of_a_scene_already_shows_what_its_first_step_does(bool inBackground)
    {
        layouts.Write("MainScene", "<Scene><Plain anchor='fill' colour='ink' controller='LateCtr'/></Scene>");
        Layouts all = layouts.Load(new() { ["LateCtr"] = typeof(LateCtr) });
        Host host = layouts.Scene.Host;
        // Two ways into the scene: by a load in the background, or from the end of a tween, when a
        // step of the host is already under way.
        if (inBackground) all.LoadScene("MainScene", allowed: true);
        else host.Tweens.Run(host, 0.1, _ => { }).OnDone(() => all.ShowScene("MainScene"));
        while (host.Stage.SceneName != "MainScene") host.Step();
        using SKBitmap picture = SKBitmap.FromImage(Renderer.Shoot(host));
        // The middle of the picture, shot right after the step that brought the scene. A single
        // frame in the old colour would fail here.
        Assert.Equal(SKColors.Green, picture.GetPixel(540, 960));
    }
}
