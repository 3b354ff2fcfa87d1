using Engine;

namespace Studio;

/// <summary>Makes what people edit in <c>content/</c> into what the game loads. The first word names the command.</summary>
static class Program
{
    static readonly Dictionary<string, Func<string[], int>> Commands = new()
    {
        ["make"] = ContentBuild.Run,
        ["update"] = _ => { ContentBuild.Update(); return 0; },
        ["large"] = ContentBuild.RunLarge,
        ["tables"] = TablesCommand.Run,
        ["sound"] = SoundCommand.Run,
        ["art"] = ArtCommand.Run,
        ["skeletons"] = ArtCommand.Skeletons,
        ["sheet"] = SheetCommand.Sheet,
        ["strip"] = SheetCommand.Strip,
        ["picture"] = PictureCommand.Run,
        ["check"] = CheckCommand.Run,
    };

    static int Main(string[] args)
    {
        if (args.Length == 0 || !Commands.TryGetValue(args[0], out var command))
        {
            Console.Error.WriteLine("Commands: " + string.Join(", ", Commands.Keys));
            return 2;
        }
        try { return command(args[1..]); }
        catch (Exception e) when (First(e) is FormatException or InvalidDataException or LayoutException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(First(e).Message);
            return 1;
        }
    }

    // What is made side by side also fails side by side.
    static Exception First(Exception e) => e is AggregateException all ? all.Flatten().InnerExceptions[0] : e;
}
