/*
 * Shows the scene "Demo" from its layout file and lets scripts play it. The constructor builds the
 * host, loads the figure from the art bundle, shows the scene and only then connects the figure
 * and the lights, since the nodes must exist first. One test plays a whole script and checks the
 * tree and the picture it wrote, the other checks the message of a step that fails.
 */
using Studio;

namespace Tests;

/// <summary>A whole scene from a layout file, played by a script.</summary>
public sealed class DemoTests : IClassFixture<DemoTests.Art>, IDisposable
{
    /// <summary>
    /// A class fixture: the art is made once for the tests in this class and deleted after the last
    /// one, while the host and the folder are new for each test.
    /// </summary>
    public sealed class Art : IDisposable
    {
        public string File { get; } = BusyArt.Make();
        public void Dispose() => System.IO.File.Delete(File);
    }

    /// <summary>
    /// Seed and start time are fixed, so that the scene runs the same way each time.
    /// </summary>
    readonly Host host = new(new HostOptions { Seed = 1, StartTime = new DateTime(2026, 1, 1) });
    readonly string folder = Directory.CreateTempSubdirectory("demo").FullName;
    int lit;

    public DemoTests(Art art)
    {
        SkeletonData? hero = host.Service<Bundles>().Open(art.File).Skeleton("111001");
        string layouts = Path.Combine(Project.Root, "tests/Engine/Demo");
        Layouts.Provide(host, layouts, null, Styles.Read(Project.Content("layouts/styles.xml"))).ShowScene("Demo");
        Node scene = host.Stage.Scene!;
        scene.Child<FigureView>("Hero").Data = hero;
        scene.Child<FigureView>("Hero").Play("Run", loop: true);
        // The rows share one counter, so the plaque shows how many lights were clicked in all,
        // whichever row they are in.
        foreach (Node row in scene.Child("List/Table").Children)
            row.Child("Light").Clicked = _ =>
            {
                scene.Child<Label>("Plaque/Count").Text = $"등불 {++lit}";
                scene.Child("Sparks").Active = true;
            };
    }

    public void Dispose()
    {
        host.End();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_script_plays_the_scene_and_writes_what_it_sees()
    {
        // In a raw string \n stays two characters, and it is the script that has to make sense of
        // them.
        Script.Play(host, $"""
            click Row1/Light
            until Sparks
            # The list takes the finger from the button.
            drag Row4/Light 0 300
            wait 2
            click List/Table/Row6/Light
            click Word
            type 여우비\n
            drag Volume/Thumb 200 0
            tree {folder}/seen.txt
            shot {folder}/seen.png
            """);
        string seen = File.ReadAllText(folder + "/seen.txt");
        // Row1 counts 1 and Row6 counts 2. The drag begins on the light of Row4 but scrolls the
        // list. Had it counted as a click, the plaque would say 3.
        Assert.Contains("Count \"등불 2\"", seen);
        Assert.Contains("Label \"여우비\"", seen);
        // A range, because the value depends on where the thumb lands after a drag of 200.
        Assert.InRange(host.Stage.Scene!.Child<Bar>("Volume").Value, 0.6f, 0.75f);
        using var picture = SkiaSharp.SKBitmap.Decode(folder + "/seen.png");
        Assert.Equal((1080, 1920), (picture.Width, picture.Height));
        // For looking at the picture: the variable holds the path to copy it to, before Dispose
        // deletes the folder.
        if (Environment.GetEnvironmentVariable("KEEP_PICTURE") is string keep) File.Copy(folder + "/seen.png", keep, overwrite: true);
    }

    /// <summary>
    /// Lines count from 1. In the second and third case the first step makes Sparks visible, so the
    /// complaint is that it can't be touched, not that it is missing.
    /// </summary>
    [Theory]
    [InlineData("wait 1\nclick Nobody", "line 2", "no such node")]
    [InlineData("click Row1/Light\nclick Sparks", "line 2", "can't be touched")]
    [InlineData("tap Row1/Light\ntap Sparks", "line 2", "can't be touched")]
    [InlineData("until Nobody", "line 1", "in time")]
    [InlineData("type hello", "line 1", "no field")]
    [InlineData("press Handle", "line 1", "number")]
    [InlineData("dance", "line 1", "no such step")]
    public void A_step_that_can_not_be_done_says_which_and_why(string steps, string line, string why)
    {
        string message = Assert.Throws<InvalidOperationException>(() => Script.Play(host, steps)).Message;
        Assert.StartsWith(line, message);
        Assert.Contains(why, message);
    }
}
