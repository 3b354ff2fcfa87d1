/*
 * Feeds a Pacer made-up frame times and checks the steps it hands out: over a simulated hour their
 * sum must fit the step rate, and after a very long gap only one may come.
 */
namespace Tests;

/// <summary>How much logic runs for the time that has passed.</summary>
public class PacerTests
{
    [Theory]
    [InlineData(60, 60)]
    [InlineData(59.94, 60)]
    [InlineData(144, 60)]
    [InlineData(60, 30)]
    [InlineData(60, 45)]
    [InlineData(4, 60)]
    public void An_hour_of_wavering_frames_brings_an_hour_of_steps(double display, int rate)
    {
        var pacer = new Pacer();
        var random = new Random(1);
        double now = 0;
        long steps = 0, uneven = 0;
        for (double due = 0; now < 3600;)
        {
            due += 1 / display;
            // The wobble, up to a tenth of a frame either way, is left out of `due`, so it cannot
            // add up.
            double next = due + (random.NextDouble() - 0.5) * 0.2 / display;
            int more = pacer.Due(next - now, rate, out bool slept);
            Assert.False(slept);
            now = next;
            steps += more;
            if (more != 1) uneven++;
        }
        Assert.InRange(steps, now * rate - 1.5, now * rate + 1.5);
        // At 59.94 frames for 60 steps, about 216 frames in the hour must bring a second step.
        if (Math.Abs(display - rate) < 1) Assert.InRange(uneven, 0, 250);
    }

    [Fact]
    public void A_sleep_is_not_caught_up()
    {
        var pacer = new Pacer();
        Assert.Equal(540, pacer.Due(9, 60, out bool slept));
        Assert.False(slept);
        Assert.Equal(1, pacer.Due(3600, 60, out slept));
        Assert.True(slept);
    }
}
