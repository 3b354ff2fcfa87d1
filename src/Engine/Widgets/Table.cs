using System.Numerics;

namespace Engine;

/// <summary>
/// Lays out its shown children from the top, row after row, and takes their height. It does so by itself when
/// it is first shown; code that adds, shows or hides rows later asks for it anew.
/// </summary>
public class Table : Component
{
    bool laidOut;

    /// <summary>Children in a row; 0 for as many as fit.</summary>
    public int Columns { get; set; } = 1;

    /// <summary>Space between neighbours: beside and below.</summary>
    public Vector2 Gap { get; set; }

    /// <summary>A row that isn't full stands in the middle instead of at the left.</summary>
    public bool Centers { get; set; }

    /// <summary>No row is shown.</summary>
    public bool IsEmpty => !Node.Children.Any(static child => child.Active);

    protected override void OnAttached() => Node.Pivot = new(0.5f, 1);

    protected override void OnCreated()
    {
        if (!laidOut) LayOut();
    }

    /// <summary>The child at this place; where there is none yet, another copy of the first.</summary>
    public Node Row(int i) => i < Node.Children.Count ? Node.Children[i] : Node.Children[0].Copy(Node);

    /// <summary>Shows a row for each of these, no others, and lays out.</summary>
    /// <param name="show">Fills a row. It may hide it.</param>
    public void Fill<T>(IEnumerable<T> items, Action<Node, T> show)
    {
        int count = 0;
        foreach (T item in items)
        {
            Node row = Row(count++);
            row.Active = true;
            show(row, item);
        }
        for (; count < Node.Children.Count; count++) Node.Children[count].Active = false;
        LayOut();
    }

    /// <summary>Lays out now, also while hidden.</summary>
    public void LayOut()
    {
        laidOut = true;
        float widest = 0;
        for (int i = 0; i < Node.Children.Count;) widest = Math.Max(widest, Line(ref i, out _));
        // Also a single row that isn't full stands where it would if it were.
        if (!Centers && Columns > 1 && Node.Children.FirstOrDefault(static child => child.Active) is { } one) widest = Math.Max(widest, Columns * (SizeOf(one).X + Gap.X) - Gap.X);
        float left = -widest / 2 + (0.5f - Node.Pivot.X) * Node.Width, y = 0;
        for (int i = 0; i < Node.Children.Count;)
        {
            int first = i;
            float width = Line(ref i, out float height);
            if (width == 0) continue;
            if (y > 0) y += Gap.Y;
            float x = Centers ? left + (widest - width) / 2 : left;
            for (int at = first; at < i; at++)
            {
                Node child = Node.Children[at];
                if (!child.Active) continue;
                Vector2 size = SizeOf(child);
                child.Position = new(x + size.X * child.Pivot.X, -y - size.Y * (1 - child.Pivot.Y));
                x += size.X + Gap.X;
            }
            y += height;
        }
        Node.Height = y;
        if (Node.Pivot.Y != 1) foreach (Node child in Node.Children) if (child.Active) child.Y += y * (1 - Node.Pivot.Y);
    }

    // Moves on to the first child of the next row; gives the row's width, 0 when nothing of it is shown.
    float Line(ref int i, out float height)
    {
        float width = 0;
        height = 0;
        for (int count = 0; i < Node.Children.Count; i++)
        {
            Node child = Node.Children[i];
            if (!child.Active) continue;
            Vector2 size = SizeOf(child);
            float wider = count == 0 ? size.X : width + Gap.X + size.X;
            if (count > 0 && (Columns > 0 ? count == Columns : wider > Node.Width + 0.5f)) break;
            (width, height) = (wider, Math.Max(height, size.Y));
            count++;
        }
        return width;
    }

    static Vector2 SizeOf(Node child) => child.Size * Vector2.Abs(child.Scale);
}

/// <summary>A table with as many children in a row as fit.</summary>
public sealed class Grid : Table
{
    public Grid() => Columns = 0;
}
