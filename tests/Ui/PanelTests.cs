/*
 * Checks the main scene as a whole: which controllers stand in it, which hidden screens have
 * already made children, how panels rise past the chat panel's edge, and whether pictures stay
 * inside rounded window frames. The tests read and drive the scene through Ui, Run, Play and host,
 * which come from the base class. The frame check gathers siblings of each frame and leaves the
 * geometry to SticksOut and LowerLeft.
 */
using System.Numerics;

namespace Tests;

/// <summary>Every panel has its place in the main scene, and costs nothing before it is needed.</summary>
public sealed class PanelTests : MainSceneTest
{
    [Fact]
    public void Every_panel_and_screen_stands_in_the_main_scene()
    {
        var there = Ui.Node.All<Component>().Select(c => c.GetType()).ToHashSet();
        // Reflection finds the classes, so a new one that implements either interface fails here
        // until a node in the scene carries it.
        var forgotten = typeof(IPanel).Assembly.GetTypes().Where(t => t.IsClass && (t.IsAssignableTo(typeof(IPanel)) || t.IsAssignableTo(typeof(IScreen))) && !there.Contains(t));
        Assert.True(!forgotten.Any(), $"No node below Main.xml has controller=\"{string.Join("\" or \"", forgotten.Select(t => t.Name))}\".");
    }

    [Fact]
    public void Hidden_screens_are_made_when_they_are_opened()
    {
        Run(2);
        Assert.Equal([], Ui.Node.Children.Concat(Ui.trnCenterUI.Children).Where(panel => !panel.Active && panel.MadeChildren.Count > 0).Select(panel => panel.Name));
    }

    /// <summary>It stands on the panel's upper edge, and comes up with it.</summary>
    [Fact]
    public void The_chat_button_does_not_pass_over_a_panel_that_opens()
    {
        const float gap = 16;
        Ui.SaveInfoOpen();
        Run(1);
        Play("click TavinInfo/Button/Expedition");
        for (int i = 0; i < 20; i++)
        {
            // The panel's top may be at most 16 above the chat edge, checked before each of 20
            // frames, a third of a second in all.
            Assert.InRange(Ui.Child("TavinInfo").Y + UIManager.HeightOf(UIManager.RaisedTop), 0, Ui.Child("ChatPanel/PanelEdge").Y + gap);
            Run(1 / 60.0);
        }
        Play("click TavinInfo/Button/Level");
        float edge = Ui.Child("ChatPanel/PanelEdge").Y;
        Run(1);
        Assert.Equal(edge, Ui.Child("ChatPanel/PanelEdge").Y); // nor over the fight when a lower one takes its place
    }

    /// <summary>Otherwise the bare ground would be seen between the two.</summary>
    [Fact]
    public void A_taller_panel_comes_up_from_the_edge_of_the_one_before()
    {
        Ui.ContentsOpen();
        Run(1);
        float edge = Ui.Child("ChatPanel/PanelEdge").Y;
        Ui.AllClose();
        // No frame runs between closing and raising, so the assertion sees the position from which
        // the panel starts.
        Ui.Raise(Ui.Child("Explore"), UIManager.RaisedTop);
        Assert.Equal(edge, Ui.Child("Explore").Y + UIManager.HeightOf(UIManager.RaisedTop));
    }

    [Fact]
    public void No_corner_of_a_picture_sticks_out_of_its_frame()
    {
        var popups = new Node("Popups") { Active = false };
        Ui.Node.Add(popups);
        foreach (string name in host.Service<Layouts>().Names.Where(name => name.StartsWith("PF_", StringComparison.Ordinal))) host.Service<Layouts>().Make(name, popups);
        IEnumerable<Node> frames = Ui.Node.All<Sprite>().Where(sprite => sprite.Image == "ui_window").Select(sprite => sprite.Node);
        // TakeWhile stops at the frame, so only siblings listed before it are judged.
        var faults = frames.SelectMany(frame => frame.Parent!.Children.TakeWhile(node => node != frame).Where(node => SticksOut(node, frame)).Select(node => node.Path)).Distinct();
        Assert.True(!faults.Any(), string.Join("\n", faults));
    }

    static bool SticksOut(Node picture, Node frame)
    {
        const float radius = 17;
        // A picture without a sprite or image counts as "ui_" and passes, unless its panel clips.
        if (picture.TryGet<Panel>() is not { Clips: true } && (picture.TryGet<Sprite>()?.Image ?? "ui_") is var image && image.StartsWith("ui_", StringComparison.Ordinal)) return false;
        (Vector2 low, Vector2 high) = (LowerLeft(picture) - LowerLeft(frame), LowerLeft(frame) + frame.Size - LowerLeft(picture) - picture.Size * picture.Scale);
        // The four insets are the corners. Inset (0, 0) lies 24.04 from the arc's centre (17, 17)
        // and sticks out; (5, 5) lies 16.97 away and fits.
        return new[] { low, high, new(low.X, high.Y), new(high.X, low.Y) }.Any(inset => inset is { X: >= 0 and < radius, Y: >= 0 and < radius } && (inset - new Vector2(radius)).Length() > radius);
    }

    /// <summary>
    /// The result is in the parent's coordinates, so only siblings can be compared.
    /// </summary>
    static Vector2 LowerLeft(Node node) => node.Position + node.Corner * node.Scale;
}
