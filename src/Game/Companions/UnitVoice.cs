namespace Game;

/// <summary>What companions say, and when.</summary>
static class UnitVoice
{
    public const int Get = 1, General = 11, Greet = 15, Link = 16, Growth = 17, Equip = 20, Etc = 25;

    /// <summary>One of the companion's lines for this moment; none when there is none.</summary>
    public static r_voice? Pick(int unit_id, int moment)
    {
        var lines = Data.r_voice_list.FindAll(v => v.unit_id == unit_id && v.type == moment);
        return lines.Count == 0 ? null : lines[Engine.Host.Current.Random.Next(lines.Count)];
    }

    /// <summary>Lets the companion say something unless somebody speaks already.</summary>
    public static void Speak(int unit_id, int moment)
    {
        if (Pick(unit_id, moment) is { } line) Sound.LoadAndVoiceSFX_OnlyOne(line.voice_id, unit_id, SoundAutoDestroy.SOUND_TYPE.NONE);
    }
}
