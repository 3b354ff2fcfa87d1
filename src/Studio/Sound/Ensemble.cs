using System.Numerics;
using Engine;

namespace Studio;

/// <summary>Plays a performance in a room and records it as a loop.</summary>
static class Ensemble
{
    const int Rate = Recording.Rate;

    /// <summary>Loudness of all music, as broadcasters measure it; effects and voices are set against it.</summary>
    public const double Loud = -18;

    /// <summary>Seconds that the beginning is played on after the end, so that all that still rings is in the loop.</summary>
    const double Overlap = 3;

    /// <summary>Seconds kept beyond the end of the loop, to see that what follows there is the same.</summary>
    const double Beyond = 0.06;

    public static Recording Record(Performance performance)
    {
        Score score = performance.Score;
        int Even(double seconds) => (int)(seconds * Rate / 2) * 2;   // so that the loop fits half as many samples too
        int start = Even(performance.LoopStart + Overlap), loop = Even(performance.End - performance.LoopStart);
        int length = start + loop + Even(Beyond);
        float[] left = new float[length], right = new float[length], room = new float[length];

        var notes = performance.Notes.Select(n => (Note: n, At: (int)(n.Time * Rate))).ToList();
        double from = performance.Parts[score.LoopFrom].Beat;
        notes.AddRange(notes.Where(n => n.Note.Start >= from && n.Note.Time < performance.LoopStart + Overlap + 0.2)
            .Select(n => (n.Note, n.At + loop)).ToList());
        Parallel.ForEach(notes.Select(n => n.Note).Distinct(), n => Samples(n));   // the orchestra keeps them
        foreach (var (note, at) in notes) Add(note, at);

        Room.Sound(room, left, right);
        Master.Finish(left, right, Loud);
        return new Recording([left, right], start, start + loop);

        void Add(Note note, int at)
        {
            double gain = Math.Pow(10, note.Loud / 20), wet = gain * note.Player.Room / 100 * score.Room / 100;
            if (!note.Player.Instrument.Wide)
            {
                Place(note, Samples(note), at, gain, note.Player.Pan / 100, wet);
                return;
            }
            Place(note, Samples(note), at, gain * 0.7, -0.8, wet * 0.7);
            Place(note, Samples(note, 1), at, gain * 0.7, 0.8, wet * 0.7);
        }

        void Place(Note note, float[] samples, int at, double gain, double pan, double wet)
        {
            double angle = (pan + 1) * Math.PI / 4;
            int late = (int)(pan * Rate / 3200);   // the far ear hears a little later
            AddNote(note, samples, left, at + Math.Max(0, late), gain * Math.Cos(angle) * 1.4142);
            AddNote(note, samples, right, at + Math.Max(0, -late), gain * Math.Sin(angle) * 1.4142);
            AddNote(note, samples, room, at, wet);
        }
    }

    static float[] Samples(Note note, int? variant = null)
    {
        Instrument instrument = note.Player.Instrument;
        int usual = instrument is WaveSound ? 0 : (SoundText.Seed(note.Player.Name) + (int)(note.Start * 4)) % 3;
        return instrument.Note(note.Pitch, note.Length, note.Force, note.Slurred, variant ?? usual);
    }

    /// <summary>Adds a note; one that rings is damped at its end.</summary>
    static void AddNote(Note note, float[] samples, float[] target, int at, double volume)
    {
        Instrument instrument = note.Player.Instrument;
        float gain = (float)volume;
        int room = target.Length - at, release = (int)(instrument.Damper * Rate);
        int hold = instrument.Rings ? Math.Min(samples.Length, (int)(note.Length * Rate)) : samples.Length;
        int i = 0, lanes = Vector<float>.Count;
        for (int end = Math.Min(hold, room) - lanes; i <= end; i += lanes)
            (new Vector<float>(target, at + i) + new Vector<float>(samples, i) * gain).CopyTo(target, at + i);
        for (int end = Math.Min(Math.Min(samples.Length, hold + release), room); i < end; i++)
        {
            float fade = i < hold ? 1 : 1 - (float)(i - hold) / release;
            target[at + i] += samples[i] * fade * fade * gain;
        }
    }
}
