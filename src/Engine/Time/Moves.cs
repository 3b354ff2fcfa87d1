using System.Numerics;

namespace Engine;

/// <summary>The usual movements of nodes as tweens; each belongs to its node.</summary>
public static class Moves
{
    static Tweens Tweens => Host.Current.Tweens;

    public static Tween MoveTo(this Node node, Vector2 to, double seconds) => Tweens.RunFrom(node, seconds, () =>
    {
        Vector2 from = node.Position;
        return part => node.Position = Vector2.Lerp(from, to, part);
    });

    public static Tween MoveXTo(this Node node, float to, double seconds) => Tweens.RunFrom(node, seconds, () =>
    {
        float from = node.X;
        return part => node.X = from + (to - from) * part;
    });

    public static Tween MoveYTo(this Node node, float to, double seconds) => Tweens.RunFrom(node, seconds, () =>
    {
        float from = node.Y;
        return part => node.Y = from + (to - from) * part;
    });

    /// <summary>Moves by a distance; several such moves on one node add up.</summary>
    public static Tween MoveBy(this Node node, Vector2 way, double seconds)
    {
        float gone = 0;
        return Tweens.Run(node, seconds, part =>
        {
            node.Position += way * (part - gone);
            gone = part;
        });
    }

    public static Tween ScaleTo(this Node node, Vector2 to, double seconds) => Tweens.RunFrom(node, seconds, () =>
    {
        Vector2 from = node.Scale;
        return part => node.Scale = Vector2.Lerp(from, to, part);
    });

    /// <summary>Springs up and back to its plain size: something has happened to it.</summary>
    public static Tween Bounce(this Node node, float by = 0.16f, double seconds = 0.2)
    {
        node.Scale = new(1 + by);
        return node.ScaleTo(Vector2.One, seconds).RealTime();
    }

    public static Tween FadeTo(this Node node, float to, double seconds) => Tweens.RunFrom(node, seconds, () =>
    {
        float from = node.Alpha;
        return part => node.Alpha = from + (to - from) * part;
    });

    public static Tween FillTo(this Sprite sprite, float to, double seconds) => Tweens.RunFrom(sprite.Node, seconds, () =>
    {
        float from = sprite.Fill;
        return part => sprite.Fill = from + (to - from) * part;
    });

    public static Tween HeightTo(this Node node, float to, double seconds) => Tweens.RunFrom(node, seconds, () =>
    {
        float from = node.Height;
        return part => node.Height = from + (to - from) * part;
    });

    /// <summary>Does nothing for a time, whatever is shown, and then calls back.</summary>
    public static Tween After(object? owner, double seconds, Action done) => Tweens.Run(owner, seconds, static _ => { }).OnDone(done);
}
