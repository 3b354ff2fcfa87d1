namespace Tests;

/// <summary>Every panel has its place in the main scene, and costs nothing before it is needed.</summary>
public sealed class PanelTests : MainSceneTest
{
    [Fact]
    public void Every_panel_and_screen_stands_in_the_main_scene()
    {
        var there = Ui.Node.All<Component>().Select(c => c.GetType()).ToHashSet();
        var forgotten = typeof(IPanel).Assembly.GetTypes().Where(t => t.IsClass && (t.IsAssignableTo(typeof(IPanel)) || t.IsAssignableTo(typeof(IScreen))) && !there.Contains(t));
        Assert.True(!forgotten.Any(), $"No node below Main.xml has controller=\"{string.Join("\" or \"", forgotten.Select(t => t.Name))}\".");
    }

    [Fact]
    public void Hidden_screens_are_made_when_they_are_opened()
    {
        Run(2);
        Assert.Equal([], Ui.Node.Children.Concat(Ui.trnCenterUI.Children).Where(panel => !panel.Active && panel.MadeChildren.Count > 0).Select(panel => panel.Name));
    }
}
