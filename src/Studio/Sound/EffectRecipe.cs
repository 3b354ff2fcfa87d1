/*
 * Reads a sound effect from a text file and renders its variants. Read sends the head line to
 * ReadHead and makes a layer of every other line; Record then mixes the layers, adds the room and
 * hands the result to Master.
 */
using Engine;

namespace Studio;

/// <summary>A short sound made of layers, in several variants.</summary>
sealed class EffectRecipe
{
    readonly List<SoundLayer> layers = [];

    public string Id { get; private set; } = "";
    public int Variants { get; private set; } = 1;

    /// <summary>Decibels of the loudest tenth of a second, percent of the room, and milliseconds at most.</summary>
    public double Loud { get; private set; } = -24;
    public double Room { get; private set; } = 15;
    public double Longest { get; private set; } = 800;

    public static EffectRecipe Read(string file, Orchestra orchestra)
    {
        var effect = new EffectRecipe();
        SoundText.Read(file, text =>
        {
            string[] words = SoundText.Words(text);
            if (words[0] == "effect") effect.ReadHead(words);
            else effect.layers.Add(new SoundLayer(words, orchestra));
        });
        return effect.layers.Count > 0 ? effect : throw new FormatException($"{Path.GetFileName(file)} has no layers");
    }

    void ReadHead(string[] words)
    {
        Id = words[1];
        foreach (var (name, value) in SoundText.Settings(words))
            switch (name)
            {
                case "loud": Loud = SoundText.Number(value); break;
                case "room": Room = SoundText.Number(value); break;
                case "variants": Variants = int.Parse(value); break;
                case "longest": Longest = SoundText.Number(value); break;
                default: throw new FormatException($"no setting {name}");
            }
    }

    public Recording Record(int variant)
    {
        float[][] dry = SoundLayer.Mix(layers, variant, MusicKey.C);
        int length = (int)(Longest * Recording.Rate / 1000);
        // Cuts both channels or pads them with silence to one length, 800 ms by default. The
        // arrays do not grow afterwards, so the sound of the room has to fit in as well.
        Array.Resize(ref dry[0], length);
        Array.Resize(ref dry[1], length);
        // The room hears the mean of both channels times the percentage: with Room 15, that is
        // 0.075 of each. Studio.Room is written out below because Room alone is the property.
        float[] room = [.. dry[0].Zip(dry[1], (l, r) => (l + r) * (float)Room / 200)];
        Studio.Room.Sound(room, dry[0], dry[1], 0.7);
        return Master.FinishShort(dry[0], dry[1], Loud);
    }
}
