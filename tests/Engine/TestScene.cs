/*
 * Sets up a Host with a fixed seed and start time, so that runs repeat, and shows a root node as
 * large as the screen, under which the tests hang their nodes. Input is queued and then taken up
 * by a step of the host. Dispose ends the host.
 */
using System.Numerics;
using SkiaSharp;

namespace Tests;

/// <summary>A game without a window whose scene the test puts together. Places count from the screen's middle, y up.</summary>
public sealed class TestScene : IDisposable
{
    public Host Host { get; } = new(new HostOptions { Seed = 1, StartTime = new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc) });

    public Node Root { get; }

    public TestScene()
    {
        Root = new Node("Scene") { Size = Host.Screen.Size };
        Host.Stage.Show(Root, "Test");
    }

    public Node Add(string name, float x, float y, float width, float height, Node? under = null) =>
        new(name, under ?? Root) { Position = new(x, y), Size = new(width, height) };

    public Node AddPlain(string name, float x, float y, float width, float height, SKColor colour, Node? under = null)
    {
        Node node = Add(name, x, y, width, height, under);
        node.Add<Plain>().Colour = colour;
        return node;
    }

    public void Touch(InputKind kind, float x, float y, float wheel = 0)
    {
        Host.Input.Add(new(kind, new Vector2(x, y), Wheel: wheel));
        Host.Step();
    }

    public void Click(float x, float y)
    {
        // Press and release each take a step of their own, so a click moves the game on by two.
        Touch(InputKind.Down, x, y);
        Touch(InputKind.Up, x, y);
    }

    public void Dispose() => Host.End();
}
