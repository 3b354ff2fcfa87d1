/*
 * Turns a figure's animation elements into finished animations. Of goes through them in the
 * library's order, keeps one Draft for each name and lets Refine lay every element over what is
 * there; Finish flattens the drafts at the end. Keys are words parted by spaces, which Timed reads
 * as time and name and Key as time, value and easing.
 */
using System.Globalization;
using System.Xml.Linq;
using Engine;

namespace Studio;

/// <summary>Reads animations. Later ones of the same name refine earlier ones bone by bone, or replace them when they give a duration.</summary>
static class Motions
{
    static readonly Dictionary<string, BoneChannel> Channels = new()
    {
        ["x"] = BoneChannel.X, ["y"] = BoneChannel.Y, ["r"] = BoneChannel.Turn, ["s"] = BoneChannel.Size, ["q"] = BoneChannel.Squash, ["a"] = BoneChannel.Alpha,
    };
    /// <summary>
    /// Attributes with a meaning of their own; Refine takes any other attribute of an animation as
    /// a slot with its timed states.
    /// </summary>
    static readonly string[] Own = ["name", "style", "dur", "loop", "event"];

    sealed class Draft(string name)
    {
        public float Duration = 1000;
        public bool Loop;
        public TimedName[] Events = [];
        public readonly Dictionary<string, BoneTrack[]> Bones = [];
        public readonly Dictionary<string, TimedName[]> States = [];

        public Animation Finish() => new(name, Duration, Loop, Events, [.. Bones.Values.SelectMany(b => b)], [.. States.Select(s => new StateTrack(s.Key, s.Value))]);
    }

    /// <summary>All animations of a figure, in the style it asks for.</summary>
    public static Animation[] Of(ArtLibrary library, XElement figure)
    {
        var drafts = new Dictionary<string, Draft>();
        foreach (var anim in library.Motions(figure))
        {
            if (anim.Attribute("style") is { } style && style.Value != figure.Attribute("style")?.Value) continue;
            string name = anim.Need("name");
            // A duration starts an empty draft, so bones, states, events and loop of earlier
            // elements are dropped; without one they stay.
            if (!drafts.TryGetValue(name, out var draft) || anim.Attribute("dur") != null) drafts[name] = draft = new(name);
            // A key that lacks its part after the colon fails by index, so both kinds of error are
            // caught and given the element's place.
            try { Refine(draft, anim); }
            catch (Exception e) when (e is FormatException or IndexOutOfRangeException) { throw new FormatException($"{anim.Place()}: {e.Message}"); }
        }
        return [.. drafts.Values.Select(d => d.Finish())];
    }

    static void Refine(Draft draft, XElement e)
    {
        if (e.Attribute("dur") is { } duration) draft.Duration = (float)duration;
        if (e.Attribute("loop") is { } loop) draft.Loop = (int)loop != 0;
        if (e.Attribute("event") is { } events) draft.Events = Timed(events.Value);
        foreach (var a in e.Attributes().Where(a => !Own.Contains(a.Name.LocalName))) draft.States[a.Name.LocalName] = Timed(a.Value);
        // A bone's tracks are replaced as a whole: if an earlier element gave x and r and this one
        // gives only r, x is gone.
        foreach (var bone in e.Elements())
            draft.Bones[bone.Name.LocalName] = [.. bone.Attributes().Select(a => new BoneTrack(bone.Name.LocalName,
                Channels.TryGetValue(a.Name.LocalName, out var channel) ? channel : throw new FormatException($"unknown channel '{a.Name}'"),
                [.. Words(a.Value).Select(Key)]))];
    }

    static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static TimedName[] Timed(string text) => [.. Words(text).Select(w => w.Split(':')).Select(p => new TimedName(float.Parse(p[0], CultureInfo.InvariantCulture), p[1]))];

    static CurveKey Key(string word)
    {
        string[] parts = word.Split(':');
        // The easing is an optional last letter: "200:15o" gives 15 with Way.Out, while "200:15"
        // ends in a digit and is smooth.
        char way = char.IsLetter(word[^1]) ? word[^1] : 's';
        return new(float.Parse(parts[0], CultureInfo.InvariantCulture), float.Parse(parts[1].TrimEnd(way), CultureInfo.InvariantCulture), way switch
        {
            's' => Way.Smooth, 'l' => Way.Even, 'i' => Way.In, 'o' => Way.Out, 'b' => Way.Back, 'h' => Way.Jump,
            _ => throw new FormatException($"unknown easing '{way}'"),
        });
    }
}
