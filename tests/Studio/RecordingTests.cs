/*
 * Plays small scores along the whole way from text to sound and measures what comes out. A test
 * writes its score to a temporary file, Score.Read takes it together with the project's
 * instruments, and Ensemble.Record turns the Performance into samples for SoundReport and
 * Spectrum. xUnit makes a new instance for every test, so each has its own file until Dispose.
 */
using Studio;

namespace Tests;

/// <summary>Scores and lines as they sound when they are recorded.</summary>
public sealed class RecordingTests : IDisposable
{
    readonly string file = Path.GetTempFileName();
    readonly Orchestra orchestra = new(Project.Content("sound/instruments.txt"));

    public void Dispose() => File.Delete(file);

    Performance Play(string text)
    {
        File.WriteAllText(file, text);
        return new Performance(Score.Read(file, orchestra));
    }

    [Fact]
    public void The_scores_and_voices_have_no_fault() => Assert.Empty(SoundCheck.Faults(Tables.Build()));

    [Fact]
    public void Music_is_recorded_as_written_and_loops_without_a_seam()
    {
        Recording sound = Ensemble.Record(Play("""
            music 1 Test
            set key=A-minor tempo=60 meter=4/4 human=0
            player flute flute oct=4
            section A
            chords | 1 | 1 |
            flute | 1 - - - | 3 - - . |
            form A *A
            """));
        // Two bars of four beats at 60 beats a minute last 8 seconds, so the loop must hold
        // exactly 8 * Rate samples.
        Assert.Equal(8 * Recording.Rate, sound.LoopEnd - sound.LoopStart);
        SoundReport report = SoundReport.Of(sound);
        Assert.InRange(report.Loud, -19, -17);
        Assert.InRange(report.Peak, -18, -1);
        Assert.InRange(report.Seam, -200, -60);
        // In A minor sign 1 is A (440 Hz) and sign 3 is C (523 Hz). Second 2 lies in the first
        // bar, second 6 on the last beat held before the rest.
        Assert.Equal(440, Loudest(sound, 2), 6.0);
        Assert.Equal(523, Loudest(sound, 6), 6.0);
    }

    static double Loudest(Recording sound, int second)
    {
        double[] power = Spectrum.Power(sound.Channels[0].AsSpan(second * Recording.Rate, 8192));
        return power.Index().MaxBy(p => p.Item).Index * (double)Recording.Rate / 8192;
    }

    [Theory]
    [InlineData("flute | 1 . . . | q . . . |", "line 6: no sign q")]
    [InlineData("flute | 1 . . . |", "line 6: flute has 1 bars, the chords 2")]
    [InlineData("oboe ~ 1", "line 6: no player oboe")]
    public void A_mistake_in_a_score_is_named_with_its_line(string line, string message)
    {
        var mistake = Assert.Throws<FormatException>(() => Play($"music 1\nset key=C-major\nplayer flute flute\nsection A\nchords | 1 | 5 |\n{line}\nform A"));
        Assert.Contains(message, mistake.Message);
    }

    [Fact]
    public void Companions_speak_each_in_their_own_voice()
    {
        var rules = Manner.ReadRules(Speaker.Rules);
        SoundReport Say(string text, string voice) => SoundReport.Of(Speech.Say(text, new Manner(voice, rules)));
        SoundReport small = Say("안녕하세요!", "high, fast, merry"), huge = Say("안녕하세요!", "deep, slow, grave");
        Assert.True(small.Centre > 1.3 * huge.Centre && huge.Seconds > 1.3 * small.Seconds, $"{small} / {huge}");
        Assert.InRange(Say("もうおわりです。", "calm, even, earnest").Loud, -24, -22);
    }
}
