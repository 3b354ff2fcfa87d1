using System.Numerics;

namespace Tests;

/// <summary>A test scene whose nodes come from layouts written in the test.</summary>
public sealed class TestLayouts : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("layouts").FullName;

    public TestLayouts() => Write("styles", """
        <Styles>
          <Colour name="ink" value="#2A1838"/> <Size name="row" value="112"/> <Size name="gap" value="10"/> <Size name="touch" value="80"/>
          <Text name="Body" size="24"/> <Text name="Title" size="38" colour="ink"/>
        </Styles>
        """);

    public TestScene Scene { get; } = new();

    public void Write(string name, string text) => File.WriteAllText(Path.Combine(folder, name + ".xml"), text);

    public Layouts Load(Dictionary<string, Type>? controllers = null) => Layouts.Provide(Scene.Host, folder, controllers);

    /// <summary>The layout in the middle of the screen, in a parent of 1000 × 800.</summary>
    public Node Make(string layout, Dictionary<string, Type>? controllers = null)
    {
        Write("It", layout);
        return Load(controllers).Make("It", Scene.Root.Find("Ground") ?? Scene.Add("Ground", 0, 0, 1000, 800));
    }

    /// <summary>Upper left corner and size of a node, seen from the upper left of its parent.</summary>
    public static string Place(Node node)
    {
        Vector2 corner = node.Position + node.Corner - node.Parent!.Corner;
        return FormattableString.Invariant($"{corner.X} {node.Parent.Height - corner.Y - node.Height} {node.Width} {node.Height}");
    }

    public void Dispose()
    {
        Scene.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
