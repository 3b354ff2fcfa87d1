/*
 * Plays music, effects and voices from small bundles and checks which sources exist, play and
 * report their end. The constructor writes and opens the bundles before InitSoundManager(), and
 * the clips in them are silence of known length: one second for music and effects, half a second
 * for Voice_jp, a quarter for Voice. The waits in the tests are reckoned from these lengths, so
 * changing one in Pack() calls means changing the waits too.
 */
using static Game.SoundAutoDestroy;
using static Game.SoundManager;

namespace Tests;

/// <summary>What plays when, with bundles of short sounds.</summary>
public sealed class SoundManagerTests : CoreTest, IDisposable
{
    /// <summary>
    /// Line is only in Voice_jp, AnyLine in both voice bundles. The last test rests on that.
    /// </summary>
    const int Line = 121001011, AnyLine = 111001111;

    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public SoundManagerTests()
    {
        Pack("Audio", 1, 921001, 921002, 922001, 922006, 922011, 922018);
        Pack("Audio_1", 1, 921005);
        Pack("Voice_jp", 0.5, Line, AnyLine);
        Pack("Voice", 0.25, AnyLine);
        Sound.InitSoundManager();
    }

    /// <summary>
    /// Implemented explicitly, so that Dispose() here means the inherited one. It goes first,
    /// because opened bundles may still hold files in the folder.
    /// </summary>
    void IDisposable.Dispose()
    {
        Dispose();
        Directory.Delete(folder, recursive: true);
    }

    void Pack(string name, double seconds, params int[] clips)
    {
        var bundle = new BundleWriter();
        foreach (int clip in clips)
            bundle.Add(AssetKind.Sound, clip.ToString(), ClipWriter.Write([new Recording([new float[(int)(seconds * Recording.Rate)]])], 16000));
        string file = Path.Combine(folder, name + Bundle.Suffix);
        bundle.Save(file);
        host.Service<Bundles>().Open(file);
    }

    /// <summary>
    /// Looked up at each use, so null tells that the source is gone.
    /// </summary>
    static SoundSource? Music => Sound.Find<SoundSource>("BGM/PLAY_BGM");
    static SoundSource Effects => Sound.Child<SoundSource>("BGM");
    static SoundSource? Voice(int unit) => Sound.Find<SoundSource>($"Voice/Voice_{unit}");

    [Fact]
    public void Music_changes_only_to_another_piece_and_can_start_again()
    {
        Sound.PlayBGM(BGM_STATE.BGM_921005);
        SoundSource first = Music!;
        Assert.True(first is { Loop: true, IsPlaying: true, Volume: 0.5f });
        // The same object afterwards shows that asking for the running piece doesn't start it
        // over.
        Sound.PlayBGM(BGM_STATE.BGM_921005);
        Assert.Same(first, Music);

        Sound.PlayBGM(BGM_STATE.BGM_921002);
        Assert.False(first.IsPlaying);
        // At 1 the preference keeps a new piece from starting, and 921002 stays. Back at 0, that
        // same piece has to start again after StopBGM().
        host.Preferences.Set("sound_bgm", 1);
        Sound.PlayBGM(BGM_STATE.BGM_START);
        Assert.Equal("921002", Music!.Clip!.Name);

        Sound.StopBGM();
        Assert.Null(Music);
        host.Preferences.Set("sound_bgm", 0);
        Sound.PlayBGM(BGM_STATE.BGM_921002);
        Assert.True(Music!.IsPlaying);
    }

    [Fact]
    public void The_fight_is_silent_behind_an_open_screen_and_buttons_are_not()
    {
        bool Hears(SFX_STATE effect)
        {
            // Longer than the one-second clips, so what plays afterwards can only be the new
            // effect.
            Run(1.2);
            Sound.PlaySFX(effect);
            return Effects.IsPlaying;
        }
        Assert.True(Hears(SFX_STATE.SFX_SWORD_EFFECT));
        // A back handler alone counts as an open screen. The arena lifts the silence below
        // although the handler is still there.
        Scene.PushBack(_ => { });
        Assert.False(Hears(SFX_STATE.SFX_SWORD_EFFECT));
        Assert.False(Hears(SFX_STATE.SFX_BOSS_LANDS));
        Assert.True(Hears(SFX_STATE.SFX_CLICK_BTN));
        BattleSceneManager.Ins.isArena = true;
        Assert.True(Hears(SFX_STATE.SFX_SWORD_EFFECT));
        host.Preferences.Set("sound_sfx", 1);
        Assert.False(Hears(SFX_STATE.SFX_CLICK_BTN));
    }

    [Fact]
    public void An_evolution_begins_with_a_sound()
    {
        EvolutionCtr.Show(1, attack: 5);
        Assert.True(Effects.IsPlaying);
    }

    [Fact]
    public void One_companion_speaks_at_a_time_and_opening_a_screen_ends_it()
    {
        var fight = BattleSceneManager.Ins;
        Sound.LoadAndVoiceSFX_OnlyOne(Line, 121001, SOUND_TYPE.FRIEND);
        Sound.LoadAndVoiceSFX_OnlyOne(Line, 121002, SOUND_TYPE.FRIEND);
        Assert.Equal((true, 121001), (fight.isSpeaking, fight.speaker));
        Assert.Null(Voice(121002));

        // At double speed the half-second line still lasts 0.5 seconds: it goes on at 0.45 and is
        // over at 0.55. Counted in game time it would end at 0.25.
        host.Clock.Scale = 2;
        Run(0.45);
        Assert.True(fight.isSpeaking);
        Run(0.1);
        Assert.Equal((false, 0), (fight.isSpeaking, fight.speaker));
        Assert.Null(Voice(121001));

        Sound.LoadAndVoiceSFX_OnlyOne(Line, 121001, SOUND_TYPE.FRIEND);
        Sound.StopVoice();
        Assert.False(fight.isSpeaking);
        Assert.Null(Voice(121001));
    }

    [Fact]
    public void Only_a_voice_that_was_heard_to_its_end_says_so()
    {
        var heard = Heard(EVENT_TYPE.UNIT_DETAIL_VOICE_FINISH);
        Sound.LoadAndVoiceSFX_OnlyOne_Detail(Line, 121001, SOUND_TYPE.DETAIL);
        Run(0.3);
        Sound.LoadAndVoiceSFX_OnlyOne_Detail(Line, 121002, SOUND_TYPE.DETAIL);
        // The first line would have ended at 0.5 seconds but was cut off at 0.3. The second ends
        // at 0.8, so at 0.7 nothing is reported and at 0.9 one end is.
        Run(0.4);
        Assert.Empty(heard);
        Run(0.2);
        Assert.Single(heard);

        Sound.LoadAndVoiceSFX_OnlyOne_Detail(Line, 121001, SOUND_TYPE.DETAIL);
        Events.PostNotification(EVENT_TYPE.BACK_TO_START, null);
        Run(1);
        Assert.Single(heard);
    }

    [Fact]
    public void The_players_language_and_volume_hold_and_a_missing_line_has_a_stand_in()
    {
        host.Preferences.Set("SETTING_CHAR_VOICE", 0);
        host.Preferences.Set("SETTING_SOUND_VOICE", 0.3f);
        Sound.LoadAndVoiceSFX_OnlyOne(Line, 121001, SOUND_TYPE.FRIEND);
        SoundSource voice = Voice(121001)!;
        // A quarter of a second proves that the clip is AnyLine from Voice, as Line isn't in that
        // bundle. The volume of 0.3 takes hold only with SetVoice().
        Assert.Equal((0.25f, 1f), (voice.Clip!.Length, voice.Volume));
        Sound.SetVoice();
        Assert.Equal(0.3f, voice.Volume);
    }
}
