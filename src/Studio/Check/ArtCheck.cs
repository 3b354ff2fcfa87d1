/*
 * Collects complaints about the art files as lines of text. The first Faults loads the sources,
 * looks for names used twice and runs the second Faults on each source in parallel. That one
 * checks attributes and skin colours, draws every skin to gather the complaints of Drawing, and
 * for figures goes on to bones and animations.
 */
using System.Collections.Concurrent;
using System.Xml.Linq;

namespace Studio;

/// <summary>Finds in the art what does no harm when it is drawn and so would never be noticed: misspelt names, missing animations, twins by name.</summary>
static class ArtCheck
{
    /// <summary>
    /// Attributes allowed on a top element, whatever its kind.
    /// </summary>
    static readonly string[] Settings = ["id", "name", "rig", "role", "style", "face", "move", "frame", "eyes", "mouth", "fx", "size", "slice"];
    static readonly string[] Hero = ["Idle", "Idle_Basic", "Run", "Attack", "Attack_Critical", "Level_Up", "Damage", "Die"];
    static readonly string[] Others = ["Idle", "Run", "Attack", "Damage", "Die"];

    /// <summary>Milliseconds of each blow of the hero: the next monster waits until it is over.</summary>
    const int Swing = 560;

    public static IEnumerable<string> Faults()
    {
        var library = new ArtLibrary(Project.Content("art/lib"));
        var all = new[] { "figures", "icons", "interface", "scenery" }
            .SelectMany(folder => Directory.EnumerateFiles(Project.Content("art/" + folder), "*.xml")).SelectMany(ArtLibrary.Load).ToList();
        // Several threads add to this at once, so it must be a concurrent collection.
        var faults = new ConcurrentBag<string>();
        // Names are grouped together with their kind, so an icon and a figure may share one.
        foreach (var twins in all.SelectMany(e => Names(e).Select(id => (Kind: e.Name, Id: id))).GroupBy(n => n).Where(g => g.Count() > 1))
            faults.Add($"{twins.Key.Id}: {twins.Count()} times the name of a {twins.Key.Kind}");

        Parallel.ForEach(all, source =>
        {
            // Faults are yielded one by one, so those found before an exception are kept; the
            // exception becomes one more fault and ends the check of that source only.
            try { foreach (string fault in Faults(library, source)) faults.Add(fault); }
            catch (Exception e) when (e is FormatException or IndexOutOfRangeException) { faults.Add($"{source.Place()}: {e.Message}"); }
        });
        // Sorting gives the same output on each run, whatever order the threads finish in.
        return faults.Distinct().Order(StringComparer.Ordinal);
    }

    /// <summary>A sprite's skins are sprites with names of their own.</summary>
    static IEnumerable<string> Names(XElement e) => e.Name == "sprite" ? Drawing.SkinNames(e).Prepend(e.Need("id")) : [e.Need("id")];

    public static IEnumerable<string> Faults(ArtLibrary library, XElement source)
    {
        foreach (var odd in source.Attributes().Where(a => !Settings.Contains(a.Name.LocalName))) yield return $"{source.Place()}: <{source.Name}> has no {odd.Name}=";

        // Skins without a name declare the colour slots; those with a name may only set these or
        // the usual colours of the kind.
        var skins = source.Elements("skin").ToLookup(s => s.Attribute("name") != null);
        var slots = skins[false].SelectMany(s => s.Values()).Select(v => v.Key).ToHashSet();
        var usual = library.Colours(source.Name.LocalName);
        foreach (var skin in skins[true])
            foreach (var (slot, _) in skin.Values().Where(v => v.Key != "name" && !slots.Contains(v.Key) && !usual.Has(v.Key))) yield return $"{skin.Place()}: colour '{slot}' is not used";

        // The empty name stands for the source without a named skin. Bones are checked on that
        // pass alone, so a wrong one isn't reported again for every skin.
        foreach (string skin in Drawing.SkinNames(source).Prepend(""))
        {
            var drawing = new Drawing(library, source, [skin]);
            foreach (string complaint in drawing.Complaints) yield return $"{drawing.Id}: {complaint}";
            if (skin != "" || source.Name != "figure") continue;
            foreach (var bone in source.Elements("anim").Elements().Where(b => !drawing.Joints.ContainsKey(b.Name.LocalName))) yield return $"{bone.Place()}: no bone '{bone.Name}'";
        }
        if (source.Name != "figure") yield break;

        var animations = Motions.Of(library, source);
        var attacks = animations.Where(a => a.Name.StartsWith("Attack", StringComparison.Ordinal));
        string? role = source.Attribute("role")?.Value;
        // A missing or unknown role is held to the same list as Others.
        foreach (string name in role switch { "hero" => Hero, "companion" => [.. Others, "2_Music"], _ => Others })
            if (animations.All(a => a.Name != name)) yield return $"{source.Need("id")}: no animation {name}";
        foreach (var attack in attacks.Where(a => a.Events.All(e => e.Name != "Attack")))
            yield return $"{source.Need("id")}: {attack.Name} never hits, for it has no event Attack";
        // The duration must match exactly; a shorter blow is a fault as well.
        foreach (var attack in attacks.Where(a => role == "hero" && a.Duration != Swing))
            yield return $"{source.Need("id")}: {attack.Name} takes {attack.Duration} ms, and every blow of the hero {Swing}";
    }
}
