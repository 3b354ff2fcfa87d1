using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Renderer
{
    /// <summary>A widget as it was painted last.</summary>
    struct Item
    {
        public Widget Widget;
        public Panel? Panel;
        public Matrix3x2 World;
        public SKRect Area;
        public float Alpha;
        public int Changes, Stirs;

        /// <summary>Where that was in it which moves by itself, in pixels.</summary>
        public List<SKRectI>? Stirring;

        /// <summary>Where it shows, in pixels.</summary>
        public SKRectI Bounds;

        /// <summary>Where nothing below it can be seen, in pixels.</summary>
        public SKRectI Solid;
        public Opening Window;

        /// <summary>Its window must be set before it is painted.</summary>
        public bool IsCut;
        public SKMatrix Matrix;
    }

    /// <summary>What a clipping panel leaves to see: an area of pixels, and the heights over which it fades at its upper and lower edge.</summary>
    readonly record struct Opening(SKRectI Area, Vector2 Fades)
    {
        public SKRectI Upper => Area with { Bottom = Area.Top + (int)MathF.Ceiling(Fades.X) };
        public SKRectI Lower => Area with { Top = Area.Bottom - (int)MathF.Ceiling(Fades.Y) };
        public SKRectI Clear => Area with { Top = Upper.Bottom, Bottom = Lower.Top };
    }

    Item[] items = [], older = [];
    readonly List<(int Index, SKRectI Area)> covers = [];
    int count;
    long order = -1;

    /// <summary>Compares every widget with what was painted, and notes the parts that look different.</summary>
    void Update()
    {
        if (order != stage.OrderVersion) Reorder();
        Panel? panel = null;
        Opening window = WindowOf(null);
        covers.Clear();
        for (int i = count - 1; i >= 0; i--)
        {
            ref Item item = ref items[i];
            try
            {
                if (item.Panel != panel) (window, panel) = (WindowOf(item.Panel), item.Panel);
                Update(ref item, window);
            }
            catch (Exception e)
            {
                Blame(item.Widget, e);
                AddSeen(item.Bounds);
                item.Bounds = item.Solid = default;
                item.Alpha = float.NaN; // what was odd for a moment is found to be new the next time
            }
            if (item.Solid.Width > 0 && item.Solid.Height > 0) covers.Add((i, item.Solid));
        }
    }

    void Update(ref Item item, Opening window)
    {
        Node node = item.Widget.Node;
        Matrix3x2 world = node.World;
        float alpha = node.ShownAlpha;
        bool isNew = item.Changes != item.Widget.Changes || item.Alpha != alpha || item.World != world || item.Area != node.Area || item.Window != window;
        if (isNew)
        {
            AddSeen(item.Bounds);
            (item.Changes, item.Alpha, item.World, item.Area, item.Window) = (item.Widget.Changes, alpha, world, node.Area, window);
            Place(ref item);
            AddSeen(item.Bounds);
        }
        if (isNew || item.Stirs != item.Widget.Stirs) Stir(ref item);
    }

    // What moves by itself must be painted anew where it was and where it is.
    void Stir(ref Item item)
    {
        item.Stirs = item.Widget.Stirs;
        ReadOnlySpan<SKRect> parts = item.Widget.Stirring;
        if (parts.IsEmpty && item.Stirring == null) return;
        item.Stirring ??= [];
        foreach (SKRectI before in item.Stirring) AddSeen(before);
        item.Stirring.Clear();
        foreach (SKRect part in parts)
        {
            item.Stirring.Add(SKRectI.Intersect(SKRectI.Ceiling(item.Matrix.MapRect(part), outwards: true), item.Bounds));
            AddSeen(item.Stirring[^1]);
        }
    }

    // What lies behind something solid needn't be painted when it changes: only what shows around it is.
    void AddSeen(SKRectI area, int from = 0)
    {
        if (area.Width <= 0 || area.Height <= 0) return; // each cover would make four of it
        for (int i = from; i < covers.Count; i++)
        {
            if (!covers[i].Area.IntersectsWith(area)) continue;
            foreach (SKRectI part in Damage.Around(area, covers[i].Area)) AddSeen(part, i + 1);
            return;
        }
        damage.Add(area);
    }

    /// <summary>The lowest widget that can be seen anywhere in an area.</summary>
    int FirstSeen(SKRectI area)
    {
        foreach ((int index, SKRectI cover) in covers)
            if (cover.Contains(area)) return index;
        return 0;
    }

    void Place(ref Item item)
    {
        Matrix3x2 place = Matrix3x2.CreateScale(1, -1) * item.World * toPixels;
        item.Matrix = new(place.M11, place.M21, place.M31, place.M12, place.M22, place.M32, 0, 0, 1);
        item.Bounds = item.Solid = default;
        if (item.Alpha <= 0.002f) return;
        SKRectI whole = SKRectI.Ceiling(item.Matrix.MapRect(item.Widget.Reach), outwards: true);
        item.IsCut = item.Window.Fades != default || !item.Window.Area.Contains(whole);
        item.Bounds = SKRectI.Intersect(whole, item.Window.Area);
        if (item.Alpha < 1 || item.Matrix.SkewX != 0 || item.Widget.Solid is not { Width: > 0 } solid) return;
        item.Solid = SKRectI.Intersect(SKRectI.Round(item.Matrix.MapRect(solid)), item.Window.Clear);
    }

    Opening WindowOf(Panel? panel)
    {
        var window = new Opening(screen, default);
        for (; panel != null; panel = panel.Outer)
        {
            SKRect area = panel.Node.Area;
            Matrix3x2 world = panel.Node.World * toPixels;
            Vector2 a = Vector2.Transform(new(area.Left, -area.Top), world), b = Vector2.Transform(new(area.Right, -area.Bottom), world);
            var own = SKRectI.Round(new(Math.Min(a.X, b.X), Math.Min(a.Y, b.Y), Math.Max(a.X, b.X), Math.Max(a.Y, b.Y)));
            window = new(SKRectI.Intersect(window.Area, own), window.Fades == default ? panel.Fades * Scale : window.Fades);
        }
        return window;
    }

    // What is new, gone or above something else than before looks different; the rest keeps what is known of it.
    void Reorder()
    {
        order = stage.OrderVersion;
        (items, older) = (older, items);
        int olderCount = count, highest = -1;
        count = 0;
        foreach (PaintOrder.Place place in stage.Order.Places)
            for (int i = 0; i < place.Node.Components.Count; i++)
            {
                if (place.Node.Components[i] is not Widget { Enabled: true } widget) continue;
                if (count == items.Length) Array.Resize(ref items, Math.Max(256, 2 * count));
                ref Item item = ref items[count];
                int slot = widget.Slot;
                if (slot < olderCount && older[slot].Widget == widget)
                {
                    item = older[slot];
                    older[slot].Widget = null!;
                    if (slot < highest) damage.Add(item.Bounds);
                    highest = Math.Max(highest, slot);
                }
                else item = new Item { Widget = widget, Changes = widget.Changes - 1 };
                item.Panel = place.Clip;
                widget.Slot = count++;
            }
        for (int i = 0; i < olderCount; i++)
            if (older[i].Widget != null) damage.Add(older[i].Bounds);
        Array.Clear(older, 0, olderCount);
    }
}
