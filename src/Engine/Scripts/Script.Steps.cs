/*
 * Carries out the steps of a script as iterators that Run advances one MoveNext at a time. Nothing
 * in such an iterator runs before its first MoveNext, so the path in rest is read only after Begin
 * has taken the numbers off its end. Steps act by queueing input events on the host and yielding
 * between them so that the game can go on. A StepFailed thrown on the way surfaces in Run, which
 * notes the line and ends the script.
 */
using System.Collections;
using System.Numerics;
using System.Text;
using SkiaSharp;

namespace Engine;

public sealed partial class Script
{
    static IEnumerator Pause(double seconds)
    {
        yield return Wait.Seconds(seconds);
    }

    IEnumerator Until(string path)
    {
        // The node is looked up anew each time round, so one that is made later is found too. If
        // it is shown already, the step ends without a yield.
        for (double end = host.Clock.Now + MostPatience; Find(path) is not { IsShown: true };)
        {
            if (host.Clock.Now > end) throw new StepFailed("it didn't appear in time");
            yield return null;
        }
    }

    // What still moves would slip from under the finger. Who has waited in vain presses all the same, and so learns what is in the way.
    IEnumerator Tap()
    {
        Vector2? before = null;
        for (double end = host.Clock.Now + MostPatience; host.Clock.Now <= end;)
        {
            Node? node = Find(rest);
            // No obstacle implies that the node exists, which Middle relies on. The place must be
            // the same in two looks running, so a tap yields at least once before it presses; an
            // obstacle in between resets the comparison.
            Vector2? at = Obstacle(node) == null ? Middle(node!) : null;
            if (at != null && at == before) break;
            before = at;
            yield return null;
        }
        // Advancing the press here lets its StepFailed pass through Tap to Run.
        for (IEnumerator press = Press(0); press.MoveNext();) yield return press.Current;
    }

    IEnumerator Press(double seconds)
    {
        // Reach comes before the first event, so a press that fails leaves no finger down. The
        // point is kept, and the finger lifts where it went down even if the node has moved.
        Vector2 at = Reach(rest);
        host.Input.Meant = null;
        host.Input.Add(new(InputKind.Down, at));
        yield return seconds > 0 ? Wait.Seconds(seconds) : null;
        host.Input.Add(new(InputKind.Up, at));
        yield return null;
    }

    IEnumerator Drag()
    {
        const int moves = 12;
        // Numbers come off the end of the line, so DY is taken before DX: "List 10 -200" gives y =
        // -200, then x = 10, and leaves "List" for Reach.
        float y = TakeNumber(), x = TakeNumber();
        Vector2 at = Reach(rest), way = new(x, y);
        host.Input.Add(new(InputKind.Down, at));
        for (int i = 1; i <= moves; i++)
        {
            yield return null;
            // Each move is measured from the start, so rounding doesn't add up: with DX 120 the
            // finger is 10 further after the first move and 120 after the twelfth.
            host.Input.Add(new(InputKind.Move, at + way * i / moves));
        }
        yield return null;
        host.Input.Add(new(InputKind.Up, at + way));
        yield return null;
    }

    IEnumerator Type(string text)
    {
        // Splits at a backslash followed by an n, not at a line break. "ab\ncd" becomes the text
        // ab, Enter, the text cd.
        string[] parts = text.Split("\\n");
        for (int i = 0; i < parts.Length; i++)
        {
            // Text that ends in \n leaves an empty last part; stopping here means no field is
            // needed after that last Enter.
            if (i > 0 && parts[i] == "") break;
            // Asked again for each part, as the Enter before it may have changed which field takes
            // text.
            if (host.Input.Field == null) throw new StepFailed("no field takes text now");
            if (parts[i] != "") host.Input.Add(new(InputKind.Text, Text: parts[i]));
            if (i < parts.Length - 1) host.Input.Add(new(InputKind.Key, Key: InputKey.Enter));
            yield return null;
        }
    }

    IEnumerator Send(InputEvent what)
    {
        host.Input.Add(what);
        yield return null;
    }

    IEnumerator Shoot(string file)
    {
        yield return Wait.EndOfStep;
        using SKImage picture = Renderer.Shoot(host);
        using SKData data = picture.Encode(SKEncodedImageFormat.Png, 100);
        using Stream stream = Create(file);
        data.SaveTo(stream);
    }

    IEnumerator Write(string file)
    {
        yield return Wait.EndOfStep;
        var text = new StringBuilder();
        // Starts at the root's children, so the root has no line of its own.
        foreach (Node child in host.Stage.Root.Children) Describe(child, "", text);
        using Stream stream = Create(file);
        stream.Write(Encoding.UTF8.GetBytes(text.ToString()));
    }

    /// <summary>
    /// Writes a node and what is below it, two spaces deeper a level. A hidden node drops its whole
    /// branch. One with neither name nor text gets no line and adds no indent, so its children move
    /// up to its level.
    /// </summary>
    static void Describe(Node node, string indent, StringBuilder text)
    {
        if (!node.IsShown) return;
        string? said = node.TryGet<Label>()?.Text;
        if (node.Name != "" || said != null)
        {
            text.Append(indent).Append(node.Name);
            // Line breaks in a text are written as \n to keep each node on one line.
            if (said != null) text.Append(" \"").Append(said.Replace("\n", "\\n", StringComparison.Ordinal)).Append('"');
            text.Append('\n');
            indent += "  ";
        }
        foreach (Node child in node.MadeChildren) Describe(child, indent, text);
    }

    static FileStream Create(string file)
    {
        if (file == "") throw new StepFailed("a file name is missing");
        try
        {
            // The full path gives even a bare file name a folder, which is made if missing. An
            // existing file is overwritten.
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            return File.Create(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { throw new StepFailed(e.Message); }
    }

    IEnumerator Quit()
    {
        host.Quit();
        yield return null;
    }

    /// <summary>The middle of a node, if a touch there reaches it.</summary>
    Vector2 Reach(string path)
    {
        Node? node = Find(path);
        return Obstacle(node) is string why ? throw new StepFailed(why) : Middle(node!);
    }

    /// <summary>Why a touch doesn't reach a node; none when it does.</summary>
    string? Obstacle(Node? node)
    {
        if (node == null) return "there is no such node";
        if (!node.IsShown) return $"{node.Path} is hidden";
        Node? hit = Input.Hit(host.Stage, Middle(node));
        // A hit on a relative up or down the tree counts as well: a label inside a button is
        // reached when the button takes the touch.
        return hit != null && (hit.IsBelow(node) || node.IsBelow(hit)) ? null : $"{node.Path} can't be touched{(hit == null ? "" : $": {hit.Path} takes the touch")}";
    }

    /// <summary>
    /// The middle is worked out in the node's own coordinates and then carried through World, so
    /// scaling and rotation are included.
    /// </summary>
    static Vector2 Middle(Node node) => Vector2.Transform(node.Corner + node.Size / 2, node.World);

    /// <summary>The first node at a path that begins anywhere, one that is shown before hidden ones.</summary>
    Node? Find(string path)
    {
        string[] names = path.Split('/');
        Node? hidden = null;
        foreach (Node start in Below(host.Stage.Root))
        {
            // Without a number above 1 any node of that name may be the start, not just the first
            // among its siblings. With #3 it must be the third in its parent. The root is not
            // among the candidates, so Parent is there to ask.
            if (start.Name != Plain(names[0], out int first) || first > 1 && NthOf(start.Parent!, names[0]) != start) continue;
            Node? at = start;
            for (int i = 1; at != null && i < names.Length; i++) at = NthOf(at, names[i]);
            if (at is { IsShown: true }) return at;
            // Remembers the first hidden match but searches on, because a later start may lead to
            // a shown one.
            hidden ??= at;
        }
        return hidden;
    }

    static Node? NthOf(Node parent, string name)
    {
        string plain = Plain(name, out int number);
        // Counts from 1 among children of the same name, shown or not.
        return parent.MadeChildren.Where(c => c.Name == plain).ElementAtOrDefault(number - 1);
    }

    static string Plain(string name, out int number)
    {
        int mark = name.LastIndexOf('#');
        number = 1;
        // "PF_Quest#3" gives "PF_Quest" and 3; a name without # keeps the number 1. A # at the
        // very beginning belongs to the name.
        return mark > 0 && int.TryParse(name.AsSpan(mark + 1), out number) ? name[..mark] : name;
    }

    /// <summary>
    /// Walks depth first, each parent before its children, and lazily, so Find can stop at its
    /// first shown match.
    /// </summary>
    static IEnumerable<Node> Below(Node node)
    {
        foreach (Node child in node.MadeChildren)
        {
            yield return child;
            foreach (Node further in Below(child)) yield return further;
        }
    }
}
