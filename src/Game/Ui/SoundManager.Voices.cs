namespace Game;

// The companions' voices: one in the fight, and one on the screen of a companion.
public sealed partial class SoundManager
{
    /// <summary>Said when a line has no recording.</summary>
    const int AnyVoice = 111001111;

    Node? go_voice_once, go_voice_detail;

    /// <summary>Lets a companion speak unless one speaks already.</summary>
    /// <param name="char_id">The speaker; 0 for nobody.</param>
    public void LoadAndVoiceSFX_OnlyOne(int voice_id, int char_id, SoundAutoDestroy.SOUND_TYPE sound_type)
    {
        if (go_voice_once is null or { IsDestroyed: true }) go_voice_once = Speak(voice_id, char_id, sound_type);
    }

    /// <summary>Lets a companion speak on its own screen, instead of what is said there now.</summary>
    public void LoadAndVoiceSFX_OnlyOne_Detail(int voice_id, int char_id, SoundAutoDestroy.SOUND_TYPE sound_type)
    {
        StopDetailVoice();
        go_voice_detail = Speak(voice_id, char_id, sound_type);
    }

    Node? Speak(int voice_id, int char_id, SoundAutoDestroy.SOUND_TYPE sound_type)
    {
        string bundle = Host.Preferences.Int("SETTING_CHAR_VOICE", 1) != 0 ? "Voice_jp" : "Voice";
        if ((Find(bundle, voice_id) ?? Find(bundle, AnyVoice) ?? Packaged(voice_id)) is not Clip clip) return null;
        var voice = new Node(char_id == 0 ? "Voice" : $"Voice_{char_id}", voices);
        var source = new SoundSource { Kind = SoundKind.Voice, Clip = clip, Volume = voiceVolume };
        voice.Add(source);
        source.Play();
        if (sound_type == SoundAutoDestroy.SOUND_TYPE.FRIEND) (BattleSceneManager.Ins.isSpeaking, BattleSceneManager.Ins.speaker) = (true, char_id);
        voice.Add(new SoundAutoDestroy { sound_type = sound_type, lifeTime = source.Length });
        return voice;
    }

    /// <summary>Silences the companion in the fight, so that another may speak.</summary>
    public void StopVoice()
    {
        if (go_voice_once is null or { IsDestroyed: true }) return;
        go_voice_once.Destroy();
        EndSpeaking();
    }

    /// <summary>Silences the companion on its own screen. Nobody is told.</summary>
    public void StopDetailVoice() => go_voice_detail?.Destroy();

    /// <summary>Nobody speaks in the fight; the wait for the next voice may begin.</summary>
    internal static void EndSpeaking()
    {
        (BattleSceneManager.Ins.isSpeaking, BattleSceneManager.Ins.speaker) = (false, 0);
        Scene.vc?.Stop();
        Scene.vc = null;
    }
}
