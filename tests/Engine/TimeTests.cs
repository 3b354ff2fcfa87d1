/*
 * Drives a host by hand, step by step, and compares what has happened with the number of steps.
 * Time moves on with the steps, 60 to a second unless the clock's rate is changed, so hours pass
 * without waiting. Probes on the stage's root write down their callbacks and serve as owners of
 * tasks and tweens.
 */
using System.Collections;
using System.Numerics;

namespace Tests;

/// <summary>Steps, tasks, tweens and visibility, as the game relies on them.</summary>
public sealed class TimeTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new object for each test, so no test sees another's clock, tasks
    /// or tweens.
    /// </summary>
    readonly Host host = new(new HostOptions { Seed = 1, StartTime = new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc) });

    public void Dispose() => host.End();

    sealed class Probe : Component
    {
        public readonly List<string> Calls = [];
        protected override void OnCreated() => Calls.Add("created");
        protected override void OnFirstStep() => Calls.Add("first");
        protected override void OnStep() => Calls.Add("step");
        protected override void OnShown() => Calls.Add("shown");
        protected override void OnHidden() => Calls.Add("hidden");
        protected override void OnDestroyed() => Calls.Add("destroyed");
    }

    void Steps(int count)
    {
        for (int i = 0; i < count; i++) host.Step();
    }

    Probe NewProbe(bool active = true)
    {
        // Active is set before the node joins the stage, so a hidden probe is not shown for a
        // moment first.
        var node = new Node("a") { Active = active };
        host.Stage.Root.Add(node);
        return node.Add<Probe>();
    }

    [Fact]
    public void A_component_lives_through_its_steps_in_order()
    {
        Probe probe = NewProbe(active: false);
        Steps(1);
        Assert.Empty(probe.Calls);
        probe.Node.Active = true;
        Steps(1);
        // Off and on without a step between still gives "hidden shown", but no second "first".
        probe.Node.Active = false;
        probe.Node.Active = true;
        Steps(1);
        probe.Node.Destroy();
        Steps(1);
        Assert.Equal("created shown first step hidden shown step hidden destroyed", string.Join(' ', probe.Calls));
    }

    [Fact]
    public void A_clock_of_one_second_waits_loses_nothing_in_eight_hours()
    {
        int ticks = 0, quick = 0;
        IEnumerator Tick()
        {
            var second = Wait.Seconds(1);
            // The same wait object is yielded again and again, so it must begin anew each time.
            while (true) { yield return second; ticks++; }
        }
        IEnumerator Quick()
        {
            var wait = Wait.Seconds(0.01);
            while (true) { yield return wait; quick++; }
        }
        host.Clock.Rate = 45;
        host.Routines.Start(Tick());
        host.Routines.Start(Quick());
        Steps(8 * 3600 * 45);
        Assert.Equal(28800, ticks);
        // A wait of 0.01 s is shorter than a step of 1/45 s. It ends once in a step and does not
        // catch up: 28800 * 45 = 1296000 times.
        Assert.Equal(8 * 3600 * 45, quick);
    }

    [Fact]
    public void A_task_ends_when_its_owner_is_hidden_and_an_exception_ends_it_alone()
    {
        Probe probe = NewProbe();
        var seen = new List<string>();
        IEnumerator Inner() { seen.Add("inner"); yield return null; seen.Add("inner end"); }
        IEnumerator Outer()
        {
            try { yield return Inner(); yield return Wait.Seconds(5); seen.Add("never"); }
            finally { seen.Add("released"); }
        }
        IEnumerator Broken() { yield return null; throw new InvalidOperationException("on purpose"); }
        Routine outer = probe.Run(Outer());
        Routine broken = probe.Run(Broken());
        // Run goes to the first pause at once, into the nested task as well, before any step.
        Assert.Equal(["inner"], seen);
        Steps(2);
        Assert.True(outer.IsRunning);
        Assert.False(broken.IsRunning);
        Assert.Contains("on purpose", host.Log.FirstError);
        host.Log.ForgetErrors();
        // The parent is hidden, not the owner itself. The waiting task ends all the same, and its
        // finally block runs.
        probe.Node.Parent!.Active = false;
        Steps(1);
        Assert.Equal(["inner", "inner end", "released"], seen);
    }

    [Fact]
    public void A_chain_of_tweens_keeps_time_on_a_hidden_node()
    {
        Probe probe = NewProbe(active: false);
        int rounds = 0;
        void Next() => probe.Node.FadeTo(1, 0.1).OnDone(() => { rounds++; Next(); });
        Next();
        Steps(60 * 60);
        // 3600 steps are 60 s, or 600 tweens of six steps. Were one step lost between two tweens,
        // there would be about 514.
        Assert.InRange(rounds, 599, 600);
        Assert.Equal(1, host.Tweens.Count);
        probe.Node.Destroy();
        Steps(1);
        // Had the last tween still called OnDone, Next would have started another.
        Assert.Equal(0, host.Tweens.Count);
    }

    [Fact]
    public void Relative_moves_add_up_and_loops_turn_back()
    {
        Node node = NewProbe().Node;
        int legs = 0;
        node.MoveBy(new Vector2(100, 0), 1).Eased(Ease.InOutSine);
        node.MoveBy(new Vector2(0, 50), 0.5).Eased(Ease.Linear).Loops(2, Loop.Yoyo).OnLeg(() => legs++);
        Steps(30);
        // Half a second is one leg of the loop, so Y is at its far end.
        Assert.Equal(50, node.Y, 0.01);
        Steps(31);
        // Both tweens move one node at the same time, so each must add its own change and leave
        // the other's alone. One step more than a second leaves room for rounding.
        Assert.Equal(new Vector2(100, 0), node.Position, (a, b) => Vector2.Distance(a, b) < 0.01f);
        Assert.Equal(2, legs);
    }
}
