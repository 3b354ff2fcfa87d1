/*
 * Builds the table of instruments from a text file and looks them up by name.
 */
namespace Studio;

/// <summary>All instruments of <c>content/sound/instruments.txt</c>. They keep the notes they have played, for the next piece.</summary>
sealed class Orchestra
{
    readonly Dictionary<string, Instrument> instruments = [];

    public Orchestra(string file)
    {
        Instrument? last = null;
        SoundText.Read(file, text =>
        {
            string[] words = SoundText.Words(text);
            // A layer line belongs to the nearest instrument above it, which has to be a drum or
            // this throws. The layer is handed this orchestra while it is still being filled, so
            // only instruments further up are in it yet.
            if (words[0] is "tone" or "noise") ((DrumSound)last!).Add(new SoundLayer(words, this));
            else instruments[words[1]] = last = Make(words);
        });
    }

    public Instrument this[string name] => instruments.TryGetValue(name, out Instrument? found) ? found : throw new FormatException($"no instrument {name}");

    static Instrument Make(string[] words) => words[0] switch
    {
        "string" => new StringSound(words),
        "bar" => new BarSound(words),
        "wave" => new WaveSound(words),
        "drum" => new DrumSound(words),
        _ => throw new FormatException($"no kind of instrument {words[0]}"),
    };
}
