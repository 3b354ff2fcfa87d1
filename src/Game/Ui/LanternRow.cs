/*
 * Being shown starts an endless routine that darkens the whole row, then fades the lanterns in by
 * turns, in child order.
 */
using System.Collections;

namespace Game;

/// <summary>Lights its lanterns one after the other, again and again.</summary>
public sealed class LanternRow : Component
{
    const double Step = 0.15;

    static readonly Wait Next = Wait.RealSeconds(Step);

    protected override void OnShown() => Run(Light());

    IEnumerator Light()
    {
        while (true)
        {
            foreach (Node lantern in Node.Children) lantern.Child("On").Alpha = 0;
            foreach (Node lantern in Node.Children)
            {
                // The fade takes as long as the wait after it, 0.15 seconds, so each lantern is
                // about fully lit when the next one starts.
                lantern.Child("On").FadeTo(1, Step).RealTime();
                yield return Next;
            }
        }
    }
}
