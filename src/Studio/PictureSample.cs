/*
 * Reads sample files and applies their lines to a layout's nodes. Read splits a file into states,
 * each a complete list of lines, and Fill carries out such a list from top to bottom. Fill keeps
 * two things between lines: the node that names are looked up in, and the list that is open, if
 * any. Single changes and the cells of a list both end in Change, which handles a few attributes
 * itself and leaves the others to Layouts.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace Studio;

/// <summary>Fills a pictured layout with what the game's code would show. <c>content/samples/README.md</c> describes the files.</summary>
sealed partial class PictureSample(Host host, Node root)
{
    readonly Layouts layouts = host.Service<Layouts>();
    readonly Bundles bundles = host.Service<Bundles>();

    /// <summary>The states of a sample, each with all its lines. The first has no name; the others add to it.</summary>
    public static IEnumerable<(string State, List<string> Lines)> Read(string file)
    {
        string[] lines = File.ReadAllLines(file);
        int[] states = [.. Enumerable.Range(0, lines.Length).Where(i => lines[i].StartsWith("= ", StringComparison.Ordinal)), lines.Length];
        // A "with" line is replaced by the first state of another file in the same folder. The
        // blank line added after it ends a list that may still be open there.
        var first = lines[..states[0]].SelectMany(line => line.StartsWith("with ", StringComparison.Ordinal)
            ? Read(Path.Combine(Path.GetDirectoryName(file)!, line[5..] + ".txt")).First().Lines.Append("") : [line]).ToList();
        yield return ("", first);
        // A state builds on the first one only, not on the states between.
        for (int i = 0; i < states.Length - 1; i++) yield return (lines[states[i]][2..], [.. first, "", .. lines[(states[i] + 1)..states[i + 1]]]);
    }

    public void Fill(IEnumerable<string> lines)
    {
        // Figures that a layout names by their id show themselves.
        foreach (FigureView figure in root.All<FigureView>()) Show(figure, figure.Node.Name, figure.Skin);
        Node within = root;
        Rows? rows = null;
        foreach (string line in lines.Where(l => !l.StartsWith('#')))
        {
            string[] words = line.Split(' ');
            try
            {
                // The order of these tests matters: while a list is open, each line is one of its
                // rows, even if it begins with "in", until a blank line closes it. The blank line
                // leaves the current node as it is.
                if (line == "") rows = null;
                else if (rows != null) rows.Add(line.Split('|', StringSplitOptions.TrimEntries), Change);
                else if (words[0] == "in") within = Shown(words[1]);
                else if (words[0] == "rows") rows = new Rows(within.Child(words[1]), words.Length > 2 ? within.Find(words[2]) ?? layouts.Make(words[2], new Node("")) : null);
                else
                    foreach (Match change in Changes().Matches(line[words[0].Length..]))
                        Change(words[0] == "." ? within : within.Child(words[0]), change.Groups[1].Value, change.Groups[2].Value.Trim('"'));
            }
            catch (Exception e) when (e is KeyNotFoundException or LayoutException) { throw new FormatException($"{line}\n{e.Message}"); }
        }
        // Done last, when the lists have all their rows.
        foreach (Table table in root.All<Table>().Reverse()) table.LayOut();
    }

    /// <summary>
    /// Starts from the root, not from the current node, and switches on each node along the path,
    /// since a hidden parent would hide the last one.
    /// </summary>
    Node Shown(string path)
    {
        Node node = root;
        foreach (string step in path.Split('/')) (node = node.Child(step)).Active = true;
        return node;
    }

    void Change(Node node, string attribute, string value)
    {
        switch (attribute)
        {
            case "figure":
                // Skin and animation are required, the scale is 1 if left out: "Unit/7 red Idle
                // 0.5" is drawn at half size.
                string[] words = value.Split(' ');
                Show(node.Get<FigureView>(), words[0], words[1], words[2], float.Parse(words.ElementAtOrDefault(3) ?? "1", CultureInfo.InvariantCulture));
                break;
            case "land":
                foreach (SceneryView view in node.All<SceneryView>()) view.Land = Scenery.Load(bundles.Find("BattleBackground"), value);
                break;
            case "atlas":
                string[] place = value.Split('/');
                node.Get<Sprite>().Atlas = bundles.Find(place[0])?.Atlas(place[1]);
                break;
            case "size" when value == "own":
                node.Get<Sprite>().MakePixelPerfect();
                break;
            default:
                layouts.Change(node, attribute, value.Replace("\\n", "\n"));
                break;
        }
    }

    void Show(FigureView view, string id, string skin, string animation = "Idle", float scale = 1)
    {
        string[] place = id.Split('/');
        SkeletonData? data = place.Length == 2 ? bundles.Find(place[0])?.Skeleton(place[1]) : bundles.Find("Costume")?.Skeleton(id) ?? bundles.Find("Unit")?.Skeleton(id);
        // An unknown id leaves the view as it is. Fill relies on this when it tries the node name
        // of each figure, which need not be an id.
        if (data == null) return;
        view.Show(data, skin, scale);
        view.Play(animation, loop: true);
    }

    /// <summary>A list: its first line names what each column changes, the others are the rows.</summary>
    sealed class Rows(Node table, Node? first)
    {
        string[]? columns;
        int count;

        public void Add(string[] cells, Action<Node, string, string> change)
        {
            if (columns == null)
            {
                columns = cells;
                return;
            }
            // Rows already in the table are used first, then copies are made: with two children,
            // the third line makes a copy. Without a template the table needs at least one child
            // to copy.
            Node row = count < table.Children.Count ? table.Children[count] : (first ?? table.Children[0]).Copy(table);
            row.Active = true;
            count++;
            foreach (var (column, cell) in columns.Zip(cells))
                if (cell != "")
                {
                    // "Icon atlas" changes the atlas of the row's child Icon; "text" alone has no
                    // blank and changes the row itself. An empty cell changes nothing.
                    int space = column.LastIndexOf(' ');
                    change(space < 0 ? row : row.Child(column[..space]), column[(space + 1)..], cell);
                }
        }
    }

    /// <summary>
    /// A value with blanks needs quotes; without them it ends at the next blank.
    /// </summary>
    [GeneratedRegex("(\\w+)=(\"[^\"]*\"|\\S+)")] private static partial Regex Changes();
}
