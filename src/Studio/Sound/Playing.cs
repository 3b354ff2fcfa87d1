/*
 * Turns one player's written lines into timed notes, one section per call. Play has Read lay the
 * signs out as events in beats, looks up the harmony under each event, lets Pitches and BassNote
 * choose what sounds, and adds the notes to performance.Notes. The voicing and the last bass note
 * live in fields and carry over from call to call, so sections have to be played in order for
 * chords and bass to connect.
 */
namespace Studio;

/// <summary>One player at work: reads his lines and gives each note its moment, length and weight.</summary>
sealed class Playing(Performance performance, Player player)
{
    readonly Instrument instrument = player.Instrument;
    readonly int beatsInBar = performance.Score.Beats.Length;
    int[] voices = [];
    Chord? voiced;
    /// <summary>
    /// Zero until BassNote is first used; afterwards the last plain root, from which the next one
    /// is sought.
    /// </summary>
    int lastBass;

    public void Play(ScoreLine line, ScoreSection section, int firstBeat, int place)
    {
        // Each call has its own generator, seeded by section, player and place. Human is called
        // twice per sounded event, so an added or moved call changes the unevenness of the notes
        // after it.
        var random = new Random(SoundText.Seed(section.Name + player.Name + place));
        double Human() => (random.NextDouble() + random.NextDouble() + random.NextDouble() - 1.5) / 1.5;
        List<Event> events = Read(line, section.Chords.Length, firstBeat);
        double beats = section.Chords.Length * beatsInBar, mean = 0;
        // Forgetting the chord forces a new voicing in each section, while the old voices stay as
        // its starting point.
        voiced = null;
        for (int i = 0; i < events.Count; i++)
        {
            var (start, end, sign) = events[i];
            if (sign.Rest) continue;
            Harmony harmony = performance.HarmonyAt(start);
            if (line.Pattern && voiced != harmony.Chord)
            {
                voices = harmony.Chord.Voices(voices.Length == 0 ? null : voices, 12 * (line.Octave + 1) + 5);
                voiced = harmony.Chord;
            }

            Event? next = i + 1 < events.Count && !events[i + 1].Sign.Rest ? events[i + 1] : null;
            Event? before = i > 0 && !events[i - 1].Sign.Rest ? events[i - 1] : null;
            double metric = start % 1 > 0.01 ? -1.2 : ((int)start - firstBeat) % beatsInBar == 0 ? 1 : 0;
            double dynamic = section.DynamicFrom + (section.DynamicTo - section.DynamicFrom) * (start - firstBeat) / beats;
            double touch = metric + (sign.Accent ? 3 : 0) + Human() * 1.3 + (next != null || line.Pattern ? 0 : -1.2);
            double time = performance.TimeAt(start) + Human() * performance.Score.Human / 1000;
            double length = performance.TimeAt(end) - performance.TimeAt(start);
            double ring = line.Pattern && instrument.Rings ? Math.Max(length, performance.TimeAt(harmony.End - 1e-9) - performance.TimeAt(start)) : length;
            bool again = !line.Pattern && before?.Sign.Tones[0] == sign.Tones[0];   // a repeated note is tongued anew
            if (!line.Pattern && next?.Sign.Tones[0] == sign.Tones[0]) ring -= Math.Min(0.07, ring * 0.3);
            if (sign.Short) ring = Math.Min(length * 0.5, 0.16);

            List<int> pitches = [.. sign.Tones.SelectMany(tone => Pitches(tone, line, harmony))];
            if (instrument.Drum) touch += sign.Tones.Sum(tone => tone.What switch { 'X' => 3, 'o' => -7, _ => 0 });
            else if (!line.Pattern)
            {
                // The running mean starts at the first pitch and moves 15% towards each new one.
                // With a mean of 60, a 65 gains 1 and moves the mean to 60.75.
                if (mean == 0) mean = pitches[^1];
                touch += Math.Clamp((pitches[^1] - mean) * 0.2, -1.5, 1.5);   // a line swells as it climbs
                mean += (pitches[^1] - mean) * 0.15;
            }
            bool strummed = sign.Tones[0].What == 's' || (instrument.Rings && pitches.Count > 2);
            double loud = dynamic + touch + section.Level + line.Volume + player.Volume - 3 * Math.Log2(pitches.Count);
            for (int p = 0; p < pitches.Count; p++)
            {
                if (sign.Grace && p == 0 && !instrument.Drum)
                {
                    int above = pitches[p] + (harmony.Key.Has(pitches[p] + 2) ? 2 : 1);
                    performance.Notes.Add(new Note(player, above, time - 0.01, 0.07, loud - 4, 0.4, before != null, false, start, start));
                }
                double delay = (strummed ? p * 0.017 : 0) + (sign.Grace ? 0.055 : 0);
                performance.Notes.Add(new Note(player, pitches[p], Math.Max(0, time + delay), ring - delay, loud,
                    Math.Clamp(0.55 + (dynamic * 1.5 + touch) / 16, 0.1, 1), before != null && !again && !sign.Short, !line.Pattern, start, end));
            }
        }
    }

    /// <summary>A written sign with the beats on which it starts and ends.</summary>
    sealed record Event(double Start, double End, Sign Sign);

    List<Event> Read(ScoreLine line, int bars, int firstBeat)
    {
        var events = new List<Event>();
        for (int bar = 0; bar < bars; bar++)
        {
            List<Sign>[] groups = line.Bars[bar % line.Bars.Length];
            double groupLength = (double)beatsInBar / groups.Length;
            for (int g = 0; g < groups.Length; g++)
            {
                List<Sign> signs = groups[g];
                // With four beats and two groups of four signs, each sign lasts half a beat. A
                // hold makes no event but stretches the last one, even over a bar line; with
                // nothing before it in the section it is dropped.
                double each = groupLength / signs.Count, at = firstBeat + bar * beatsInBar + g * groupLength;
                for (int s = 0; s < signs.Count; s++)
                    if (!signs[s].Hold) events.Add(new(at + s * each, at + (s + 1) * each, signs[s]));
                    else if (events.Count > 0) events[^1] = events[^1] with { End = at + (s + 1) * each };
            }
        }
        if (!line.Pattern) return events;

        for (int i = 0; i < events.Count; i++)   // accompaniment follows the harmony even within a held sign
        {
            Event held = events[i];
            double change = performance.HarmonyAt(held.Start).End;
            // The remainder goes in as the next event and is examined in turn, so a sign held over
            // three chords becomes three events. Changes within 0.01 beat of the end are ignored,
            // so rounding leaves no slivers.
            if (held.Sign.Rest || change > held.End - 0.01) continue;
            events[i] = held with { End = change };
            events.Insert(i + 1, held with { Start = change });
        }
        return events;
    }

    IEnumerable<int> Pitches(Tone tone, ScoreLine line, Harmony harmony)
    {
        if (instrument.Drum) return [60];
        if (!line.Pattern && char.IsDigit(tone.What)) return [harmony.Key.At(tone.What - '0', tone.Accidental, line.Octave + tone.Octave)];
        int octave = 12 * tone.Octave, step = tone.What - '1';
        // A digit counts through the voices and goes on an octave higher: with three voices, 5 is
        // the second voice plus 12.
        IEnumerable<int> pitches = tone.What switch
        {
            >= '1' and <= '9' => [voices[step % voices.Length] + 12 * (step / voices.Length) + octave],
            'x' or 's' => voices.Select(v => v + octave),
            _ => [BassNote(tone.What, harmony, line.Octave) + octave],
        };
        // Accompaniment below the instrument's range goes up by as many octaves as it needs: with
        // Low at 40, a 30 becomes 42 and a 27 becomes 51. Melodies stay as written.
        return line.Pattern ? pitches.Select(p => p + 12 * Math.Max(0, (instrument.Low - p + 11) / 12)) : pitches;
    }

    /// <summary>r root, R its octave, f fifth, t third, a the step to the next root that is least sour in this chord.</summary>
    int BassNote(char what, Harmony harmony, int octave)
    {
        Chord chord = harmony.Chord;
        int centre = 12 * (octave + 1) + 4;
        int Near(int pitchClass, int goal)
        {
            int pitch = pitchClass + 12 * (int)Math.Round((goal - pitchClass) / 12.0);
            return pitch < centre - 7 ? pitch + 12 : pitch > centre + 8 ? pitch - 12 : pitch;
        }
        if (lastBass == 0) lastBass = centre;
        // Aiming halfway between the last bass and the centre keeps steps small without letting
        // the line drift away. Only the plain root updates lastBass; the other letters leave it
        // alone.
        int root = Near(chord.Bass, (lastBass + centre) / 2);
        return what switch
        {
            'R' => root + 12,
            'f' => Near(chord.Bass == chord.Tones[2] ? chord.Root : chord.Tones[2], root + 1),
            't' => Near(chord.Tones[1], root + 3),
            'a' => Approach(),
            _ => lastBass = root,
        };

        int Approach()
        {
            Harmony next = performance.HarmonyAfter(harmony);
            int goal = Near(next.Chord.Bass, root), from = goal >= root ? -1 : 1;
            // The lowest score wins. From C to F in C major, with roots 36 and 41, the candidates
            // 39, 40, 42 and 43 score 4.2, 0.1, 4.7 and 0.8, so the bass leads in from 40.
            double Sour(int pitch) => (chord.Tones.Contains(pitch % 12) ? 0 : chord.Tones.Any(t => Math.Abs(t - pitch % 12) is 1 or 11) ? 3 : 1)
                + (next.Key.Has(pitch) ? 0 : 1) + (Math.Sign(pitch - goal) == from ? 0 : 0.6) + Math.Abs(pitch - goal) * 0.1;
            return new[] { -2, -1, 1, 2 }.Select(step => goal + step).MinBy(Sour);
        }
    }
}
