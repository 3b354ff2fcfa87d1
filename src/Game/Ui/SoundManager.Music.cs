namespace Game;

// The music: one piece at a time, over all scenes.
public sealed partial class SoundManager
{
    const string Player = "PLAY_BGM";

    /// <summary>The music that was started last.</summary>
    public BGM_STATE current_bgm { get; private set; }

    /// <summary>Changes to another piece; the one that plays already goes on. With the music switched off, nothing changes.</summary>
    public void PlayBGM(BGM_STATE state)
    {
        if (Host.Preferences.Int("sound_bgm") != 0) return;
        Node? old = music.Find(Player);
        if (old != null && current_bgm == state) return;
        old?.Destroy();
        current_bgm = state;
        var source = new SoundSource { Kind = SoundKind.Music, Clip = FindMusic((int)state), Volume = bgmVolume, Loop = true };
        new Node(Player, music).Add(source);
        source.Play();
    }

    /// <summary>Lets the music fall silent, for so many seconds in all, and come back.</summary>
    public void Hush(double seconds)
    {
        const double fall = 0.6, rise = 1.2;
        if (music.Find(Player)?.Get<SoundSource>() is not { } source) return;
        Host.Tweens.Kill(source);
        float from = source.Volume;
        Host.Tweens.Run(source, fall, part => source.Volume = from * (1 - part)).OnDone(() =>
            Host.Tweens.Run(source, rise, part => source.Volume = bgmVolume * part).After(Math.Max(0, seconds - fall)));
    }

    public void StopBGM()
    {
        music.Find(Player)?.Destroy();
        current_bgm = BGM_STATE.NONE_BGM;
    }

    Clip? FindMusic(int id)
    {
        Clip? clip = Find("Audio", id);
        for (int n = 1; clip == null && LoadAssetBundle.Ins.GetAssetBundle($"Audio_{n}") != null; n++) clip = Find($"Audio_{n}", id);
        return clip ?? Packaged(id);
    }
}
