/*
 * Sets monsters of several kinds in the ring and checks what is shown of them: the scale of the
 * figure, and the height of a leap that VectorInit cuts short.
 */
using static Model.State;

namespace Tests;

/// <summary>How large a boss is, and how he comes.</summary>
public sealed class BossTests : Ring
{
    /// <summary>Figure, kind, and its size against the drawn one.</summary>
    [Theory]
    [InlineData(191001, PlAYER_TYPE.MONSTER, 1)]
    [InlineData(191001, PlAYER_TYPE.BOSS, 1.5)]
    [InlineData(192001, PlAYER_TYPE.BOSS, 0.7)]
    [InlineData(192011, PlAYER_TYPE.GOLDGIA, 0.7)]
    public void Only_giants_are_shown_smaller_than_drawn(int figure, PlAYER_TYPE type, double size)
    {
        monster.SetUnit(10, type, figure, false);
        // A Scale of 0.4 counts as 1 here, so a boss at 1.5 has 0.6 and a giant at 0.7 has 0.28.
        Assert.Equal(size, monster.Node.Get<FigureView>().Data!.Scale / 0.4, 0.001);
    }

    [Fact]
    public void A_leap_that_something_interrupts_ends_on_the_ground()
    {
        Face(10, PlAYER_TYPE.BOSS);
        monster.MonsterMove(1);
        Run(0.5);
        Assert.InRange(monster.Node.Nudge.Y, 300, 500);
        monster.VectorInit();
        Assert.Equal(0, monster.Node.Nudge.Y);
        Run(1);
        Assert.Equal(0, monster.Node.Nudge.Y);
    }
}
