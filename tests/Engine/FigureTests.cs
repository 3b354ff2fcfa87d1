/*
 * Checks how figures move: poses against a table of approved ones, curves that loop, changes from
 * one animation to the next, and the calls at hits and endings. Load makes a skeleton from the
 * drawn art, and a Figure plays it. Play sets the pose at once, Advance moves the time on in
 * seconds and calls Event and Completed on the way. The last test checks the whitening of pixels
 * without any figure.
 */
using System.Globalization;
using Studio;

namespace Tests;

public class FigureTests
{
    static readonly ArtLibrary Library = new(Project.Content("art/lib"));

    /// <summary>
    /// Takes the first figure in the file and joins it with the parts of the one skin asked for.
    /// </summary>
    static SkeletonData Load(string id, string skin = "") =>
        new(Jointed.Of(Library, ArtLibrary.Load(Project.Content($"art/figures/{id}.xml")).First(), [skin]).Skeleton);

    /// <summary>Figures as they were approved: bone, how it turned and stretched, where it went.</summary>
    [Fact]
    public void A_figure_stands_as_it_was_drawn_at_every_moment()
    {
        var lines = File.ReadLines(Path.Combine(Project.Root, "tests/Engine/FigurePoses.tsv")).Select(l => l.Split('\t'));
        // The columns are id, skin, animation, time in milliseconds, bone and six numbers. Lines
        // for the same moment are grouped, so a figure is posed once and then compared bone by
        // bone.
        foreach (var shot in lines.GroupBy(l => (Id: l[0], Skin: l[1], Animation: l[2], Time: l[3])))
        {
            var figure = new Figure(Load(shot.Key.Id, shot.Key.Skin));
            figure.Play(shot.Key.Animation, loop: shot.Key.Animation is "Run" or "Idle");
            figure.Advance(float.Parse(shot.Key.Time, CultureInfo.InvariantCulture) / 1000);
            foreach (var line in shot)
            {
                float[] n = [.. line[5].Split(' ').Select(w => float.Parse(w, CultureInfo.InvariantCulture))];
                var m = figure.PoseOf(line[4]);
                float[] turned = [m.M11, m.M12, m.M21, m.M22], moved = [m.M31, m.M32];
                // The first four numbers are turn and stretch, the last two the place. Zip stops
                // at the shorter list, so the first comparison leaves the place out. The place may
                // differ by up to .5, the rest by .004.
                Assert.True(turned.Zip(n).All(p => MathF.Abs(p.First - p.Second) < .004f) && moved.Zip(n[4..]).All(p => MathF.Abs(p.First - p.Second) < .5f),
                    $"{shot.Key} {line[4]}: {string.Join(' ', turned.Concat(moved))} instead of {line[5]}");
            }
        }
    }

    /// <summary>Its first key may come late, and its last one stand at the very end.</summary>
    [Fact]
    public void A_loop_begins_where_it_ends()
    {
        // The length is 500. In the second case the last key reaches 0 at the very end, so the
        // loop has to start at 0 and not hold the 1 of its first key at 100. In the third the
        // curve must be back at 3 after its last key, 5 at 250.
        foreach (CurveKey[] keys in (CurveKey[][])[[new(60, 14), new(190, 0), new(450, 8)], [new(100, 1), new(500, 0)], [new(0, 3), new(250, 5)]])
        {
            var curve = new Curve(keys, 500, loop: true);
            Assert.Equal(curve.At(499.99f), curve.At(0), .01f);
        }
    }

    [Fact]
    public void What_is_played_without_a_mix_stands_there_at_once()
    {
        var frog = new Figure(Load("frog"));
        frog.Play("E_Shop_Idle", loop: true);
        Assert.InRange(frog.PoseOf("hip").M11, .9f, 1.1f);
        frog.Play("E_Shop_Start", loop: false);
        // There is no Advance between Play and this look, so the hip must already be squeezed as
        // the new animation begins, without a trace of the idle pose.
        Assert.InRange(frog.PoseOf("hip").M11, 0, .3f);
    }

    [Fact]
    public void An_attack_hits_once_completes_and_passes_into_what_was_queued()
    {
        var figure = new Figure(Load("1000012"));
        var heard = new List<string>();
        (figure.Event, figure.Completed) = (heard.Add, heard.Add);
        figure.TimeScale = 3;
        figure.Play("Attack", loop: false, mix: .2f);
        figure.Queue("Idle", loop: true, mix: .2f);
        for (int i = 0; i < 30; i++) figure.Advance(1 / 60f);
        // 30 steps of 1/60 at triple speed are 1.5 seconds for the figure. Both callbacks write
        // into one list: the first "Attack" is the hit, the second the animation's end.
        Assert.Equal(["Attack", "Attack"], heard);
        Assert.Equal(("Idle", true), (figure.Current, figure.Looping));
    }

    [Fact]
    public void Every_pass_of_a_loop_hits_and_a_callback_may_start_something_else()
    {
        var figure = new Figure(Load("191001"));
        int hits = 0, passes = 0;
        figure.Event = _ => hits++;
        figure.Completed = name =>
        {
            // Starts another animation from within Advance, while the loop still has time left to
            // run through.
            if (name == "Attack" && ++passes == 3) figure.Play("Die", loop: false);
        };
        figure.Play("Attack", loop: true);
        figure.Advance(10);
        // One single step of 10 seconds has to go through the passes one by one. After the third,
        // the callback's "Die" takes over, and the rest of the time brings no more hits.
        Assert.Equal((3, 3, "Die"), (hits, passes, figure.Current));
        figure.Play("Level_Up", loop: false);
        Assert.Equal("Idle", figure.Current);
    }

    [Fact]
    public void The_stand_in_fights_like_anybody_else()
    {
        var figure = new Figure(StandIn.New(), "Char_3");
        var heard = new List<string>();
        (figure.Event, figure.Completed) = (heard.Add, heard.Add);
        foreach (string animation in new[] { "Attack", "Attack_Critical", "Die" })
        {
            Assert.True(figure.Data.HasAnimation(animation));
            figure.Play(animation, loop: false);
            figure.Advance(1);
        }
        // The hit is called "Attack" in both attacks and comes before the end, which carries the
        // animation's own name. Dying has no hit, so it adds only its end.
        Assert.Equal(["Attack", "Attack", "Attack", "Attack_Critical", "Die"], heard);
    }

    /// <summary>
    /// Colours move towards the pixel's alpha, here 0x80, and not towards 0xFF. At 128 of 256 they
    /// go half the way: 0x40 becomes 0x60, 0x20 becomes 0x50, 0x10 becomes 0x48. Alpha stays, so
    /// the edges do too.
    /// </summary>
    [Theory]
    [InlineData(0, 0x80402010)]
    [InlineData(128, 0x80605048)]
    [InlineData(256, 0x80808080)]
    public unsafe void A_hit_figure_shines_white_and_keeps_its_edges(int light, uint expected)
    {
        uint[] pixels = [0, 0x80402010, 0, 0];
        // One row of four pixels, 16 bytes long. The array is pinned only for this call.
        fixed (uint* start = pixels) Blitter.Whiten(new((nint)start, 16, 4, 1), light);
        Assert.Equal([0, expected, 0, 0], pixels);
    }
}
