namespace Game;

/// <summary>Everything that is heard: one piece of music, effects that overlap freely, and the companions' voices.</summary>
public sealed partial class SoundManager : Manager<SoundManager>
{
    /// <summary>From this speed on an effect would only rattle.</summary>
    const float TooFast = 3;

    /// <summary>Semitones of a scale in which everything sounds well together.</summary>
    static readonly int[] Steps = [0, 2, 4, 7, 9];

    readonly HashSet<int> missing = [];
    Node music = null!, effects = null!, voices = null!;
    SoundSource effectSource = null!;

    /// <summary>0 to 1, as the player has set them.</summary>
    public float bgmVolume { get; private set; }
    public float sfxVolume { get; private set; }
    public float voiceVolume { get; private set; }

    protected override void OnCreated()
    {
        music = new Node("BGM", Node);
        effects = new Node("SFX", Node);
        voices = new Node("Voice", Node);
        effectSource = music.Add<SoundSource>();
        InitSoundManager();
    }

    /// <summary>Takes the player's volumes; one that was never set, or that is none, gets its usual value.</summary>
    public void InitSoundManager()
    {
        sfxVolume = Volume("SETTING_SOUND_SFX", 0.5f);
        voiceVolume = Volume("SETTING_SOUND_VOICE", 1);
        bgmVolume = Volume("SETTING_SOUND_BGM", 0.5f);
    }

    static float Volume(string key, float usual)
    {
        if (Host.Preferences.Float(key, -1) is not (>= 0 and <= 1)) Host.Preferences.Set(key, usual);
        return Host.Preferences.Float(key);
    }

    /// <summary>Follows a changed volume: effects from the next one on, music and voices at once.</summary>
    public void SetSFX() => Apply(sfxVolume = Volume("SETTING_SOUND_SFX", 0.5f), effects);

    /// <inheritdoc cref="SetSFX"/>
    public void SetVoice() => Apply(voiceVolume = Volume("SETTING_SOUND_VOICE", 1), voices);

    /// <inheritdoc cref="SetSFX"/>
    public void SetBGM() => Apply(bgmVolume = Volume("SETTING_SOUND_BGM", 0.5f), music);

    static void Apply(float volume, Node channel)
    {
        foreach (Node child in channel.Children) child.Get<SoundSource>().Volume = volume;
    }

    /// <summary>The sound of a touched button.</summary>
    public void Click() => PlaySFX(SFX_STATE.SFX_CLICK_BTN);

    /// <summary>Plays an effect, faster and higher with more speed. The fight is silent behind an open screen.</summary>
    public void PlaySFX(SFX_STATE state, float speed = 1)
    {
        if (speed >= TooFast || Host.Preferences.Int("sound_sfx") != 0 || IsHiddenFight(state)) return;
        effectSource.Volume = sfxVolume;
        effectSource.Pitch = speed;
        effectSource.PlayOneShot(Find("Audio", (int)state) ?? Packaged((int)state));
    }

    /// <summary>The speed at which the sound of the next in a row is one step of a scale higher. The tenth would be too high to be heard and comes an octave lower.</summary>
    public static float Pitch(int i)
    {
        float pitch = MathF.Pow(2, (i / 5 * 12 + Steps[i % 5]) / 12f);
        return pitch < TooFast ? pitch : pitch / 2;
    }

    static bool IsHiddenFight(SFX_STATE state)
    {
        if (state is not (SFX_STATE.SFX_SWORD_EFFECT or SFX_STATE.SFX_SWORD_EFFECT_2 or SFX_STATE.SFX_TAKE_DAMAGE or SFX_STATE.SFX_USE_SKILL
            or SFX_STATE.SFX_REWARD_DROP or SFX_STATE.SFX_REWARD_DROP_10 or SFX_STATE.SFX_REWARD_GIFT or SFX_STATE.SFX_BOSS_LANDS)) return false;
        if (Host.Stage.SceneName != SceneManager.S_MAIN_SCENE || BattleSceneManager.Ins is { isArena: true } or { isDungeon: true } or { isExpedition: true })
            return false;
        return Scene.BackButtonList.Count > 0 || Scene.uiManager?.savingCtr is { isSavingOn: true };
    }

    static Clip? Find(string bundle, int id) => LoadAssetBundle.Ins.GetAudioClip(bundle, $"{id}");

    /// <summary>What comes with the program itself. A sound that isn't there either is named once in the log.</summary>
    Clip? Packaged(int id)
    {
        Clip? clip = Find("Sound", id);
        if (clip == null && missing.Add(id)) Host.Log.Info($"There is no sound {id}.");
        return clip;
    }
}
