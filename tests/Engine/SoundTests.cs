/*
 * Checks the mixer and its sound sources by what they put out. Most tests take the part of the
 * sound card and call Mixer.Mix themselves, then compare the samples with the sine from which Tone
 * made the clip. Others only step the host, to see sounds end by the game's clock while nobody
 * mixes. Click goes through SDL to a device that writes into a file. Source puts a sound into the
 * scene but leaves it to the test to play it.
 */
using System.Runtime.InteropServices;
using SDL;

namespace Tests;

/// <summary>What comes out of the mixer, sample by sample, and how sounds end when nobody hears them.</summary>
public sealed class SoundTests : IDisposable
{
    readonly Host host = new(new HostOptions { Seed = 1, StartTime = DateTime.UnixEpoch });

    public void Dispose() => host.End();

    SoundSource Source(SoundKind kind, Clip clip, bool loop = false)
    {
        var source = new SoundSource { Kind = kind, Clip = clip, Loop = loop };
        new Node("Sound", host.Stage.Root).Add(source);
        return source;
    }

    /// <summary>
    /// 330 waves a second with a peak of 0.4, from which the limits on loudness in the tests
    /// follow.
    /// </summary>
    static float Wave(double seconds) => 0.4f * (float)Math.Sin(2 * Math.PI * 330 * seconds);

    /// <summary>A steady tone whose loop fits its waves.</summary>
    static Clip Tone(double seconds, double loopStart = 0, double loopEnd = 0, int key = -1)
    {
        // Loops begin and end at multiples of half a second, which hold 165 whole waves, so the
        // tone runs on over the seam without a jump.
        var samples = new float[(int)(seconds * Recording.Rate)];
        for (int i = 0; i < samples.Length; i++) samples[i] = Wave((double)i / Recording.Rate);
        var take = new Recording([samples, samples], (int)(loopStart * Recording.Rate), (int)(loopEnd * Recording.Rate));
        return Clip.Read("tone", ClipWriter.Write([take], 96000, key))!;
    }

    float[] Mix(double seconds)
    {
        // Two floats for each moment, left and right. They are fetched in blocks of 960, the last
        // one shorter if need be.
        var heard = new float[(int)(seconds * Clip.Rate) * 2];
        for (int at = 0; at < heard.Length; at += 960) host.Mixer.Mix(heard.AsSpan(at, Math.Min(960, heard.Length - at)));
        return heard;
    }

    [Fact]
    public void A_long_loop_sounds_as_written_over_every_seam()
    {
        // The loop lasts 20 seconds, so 45 seconds cross its seam twice, at 21 and at 41.
        Source(SoundKind.Music, Tone(21.1, loopStart: 1, loopEnd: 21), loop: true).Play();
        float[] heard = Mix(45);
        double worst = 0;
        // The whole-number division gives both channels of a moment the same time.
        for (int i = 0; i < heard.Length; i++) worst = Math.Max(worst, Math.Abs(heard[i] - Wave(i / 2 / (double)Clip.Rate)));
        Assert.InRange(worst, 0, 0.02);
    }

    [Theory]
    [InlineData(1f, 1.0)]
    [InlineData(2f, 0.5)]
    public void A_sound_that_nobody_hears_ends_on_the_games_clock(float pitch, double seconds)
    {
        SoundSource source = Source(SoundKind.Voice, Tone(1));
        source.Pitch = pitch;
        source.Play();
        // Nobody calls Mix, so only the steps can end the sound. At pitch 2 it lasts half a
        // second: after 29 steps it must still play, after 32 it must be over.
        for (int i = 0; i < (int)(seconds * 60) - 1; i++) host.Step();
        Assert.True(source.IsPlaying);
        for (int i = 0; i < 3; i++) host.Step();
        Assert.False(source.IsPlaying);
    }

    /// <summary>A sound device is there, and some seconds later a click is played: how loud it comes out. This device writes into a file.</summary>
    float Click(int secondsLater)
    {
        string file = Path.GetTempFileName();
        // The hints hold for the whole process and must be there before the mixer tries to open a
        // device.
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_AUDIO_DISK_OUTPUT_FILE, file, SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_AUDIO_DRIVER, "disk", SDL_HintPriority.SDL_HINT_OVERRIDE);
        // A step is a second only where the caller has set the clock's rate to 1.
        for (; secondsLater > 0; secondsLater--) host.Step();
        var samples = new float[Recording.Rate / 5];
        // Only the first hundredth of a second sounds, the rest is silence. If the beginning were
        // lost, nothing loud would reach the file.
        for (int i = 0; i < Recording.Rate / 100; i++) samples[i] = Wave((double)i / Recording.Rate);
        SoundSource source = Source(SoundKind.Effect, Clip.Read("click", ClipWriter.Write([new Recording([samples])], 96000))!);
        source.Play();
        do
        {
            host.Step();
            // The device takes its samples in real time on its own, so the steps must not rush
            // ahead of it.
            Thread.Sleep(1);
        }
        while (source.IsPlaying);
        // Closes the device, so that the file is complete before it is read.
        host.Mixer.Dispose();
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_AUDIO_DRIVER);
        byte[] heard = File.ReadAllBytes(file);
        File.Delete(file);
        // The added 0 keeps Max from throwing when nothing was written.
        return MemoryMarshal.Cast<byte, float>(heard).ToArray().Append(0).Max();
    }

    [Fact]
    public void The_first_sound_after_a_silence_is_heard_from_its_beginning()
    {
        host.Mixer.Aloud = true;
        Assert.InRange(Click(0), 0.3, 0.5);
    }

    [Fact]
    public void A_device_that_was_missing_for_hours_is_soon_found()
    {
        // No driver has this name, so opening a device fails until Click names one that exists.
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_AUDIO_DRIVER, "none", SDL_HintPriority.SDL_HINT_OVERRIDE);
        host.Mixer.Aloud = true;
        // One step now lasts a second, which makes the loop below five hours long.
        host.Clock.Rate = 1;
        Source(SoundKind.Music, Tone(2, 0, 1.5), loop: true).Play();
        for (int second = 0; second < 5 * 3600; second++) host.Step();
        // The mixer has 600 seconds to try again. The upper limit is 1, not 0.5, because the music
        // may sound along with the click.
        Assert.InRange(Click(600), 0.3, 1);
    }

    [Fact]
    public void Playing_on_allocates_nothing()
    {
        Source(SoundKind.Music, Tone(2, 0, 1.5), loop: true).Play();
        SoundSource effects = Source(SoundKind.Effect, Tone(0.1));
        var buffer = new float[960];
        // Lets the first blocks set up what they need before the counting begins.
        for (int i = 0; i < 200; i++) host.Mixer.Mix(buffer);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 200; i++) host.Mixer.Mix(buffer);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000); // the runtime may once take a little for itself; an object each time would be more
        Assert.False(effects.IsPlaying);
    }

    [Fact]
    public void Music_gives_way_softly_and_sounds_follow_its_key()
    {
        SoundSource old = Source(SoundKind.Music, Tone(5, key: 0), loop: true);
        old.Play();
        Mix(0.5);
        // The clip has no key of its own and follows the music: key 0 leaves it as it is, key 2
        // raises it by two semitones, a factor of about 1.122.
        Assert.Equal(1, host.Mixer.TuneOf(Tone(1)));
        old.Node.Destroy();
        // The source ends at once, but the mixer still fades out what was heard of it, as the
        // loudness at the start of `change` shows.
        Assert.False(old.IsPlaying);
        Source(SoundKind.Music, Tone(5, key: 2), loop: true).Play();
        Assert.Equal(Math.Pow(2, 2 / 12.0), host.Mixer.TuneOf(Tone(1)), 0.001);
        float[] change = Mix(1.6);
        // Seconds become positions in the samples, times two for the channels.
        float Loudest(double from, double to) => change[(int)(from * Clip.Rate * 2)..(int)(to * Clip.Rate * 2)].Max();
        Assert.InRange(Loudest(0, 0.1), 0.3, 0.41);
        // Near 0.9 seconds the old music is almost gone and the new one has hardly begun; by 1.5
        // it is at its full 0.4.
        Assert.InRange(Loudest(0.9, 0.98), 0.01, 0.1);
        Assert.InRange(Loudest(1.5, 1.6), 0.39, 0.41);
    }

    [Fact]
    public void A_damaged_sound_breaks_nothing()
    {
        byte[] file = ClipWriter.Write([new Recording([new float[Recording.Rate]])], 32000);
        var random = new Random(1);
        for (int i = 0; i < 60; i++)
        {
            byte[] damaged = file[..random.Next(file.Length)];
            // A cut may leave no bytes at all, and then there is none to flip.
            for (int flips = 0; flips < 5 && damaged.Length > 0; flips++) damaged[random.Next(damaged.Length)] ^= (byte)random.Next(256);
            // Read may refuse the bytes with null. If it accepts them, playing the clip must not
            // throw either.
            if (Clip.Read("damaged", damaged) is not Clip clip) continue;
            SoundSource source = Source(SoundKind.Voice, clip);
            source.Play();
            Mix(0.1);
            source.Node.Destroy();
        }
    }

    [Fact]
    public void A_sound_takes_no_more_memory_than_its_file_can_need()
    {
        // Twelve bytes whose last number claims ten million. Read must turn them down before it
        // reserves memory by that number.
        byte[] file = [.. "clip"u8, .. BitConverter.GetBytes(0), .. BitConverter.GetBytes(10_000_000)];
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Null(Clip.Read("damaged", file));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 100_000);
    }

    [Fact]
    public void The_sound_card_may_ask_while_the_game_starts_and_stops_sounds()
    {
        Clip clip = Tone(0.3);
        SoundSource source = Source(SoundKind.Voice, clip);
        // Shared by both threads, hence Interlocked and Volatile. `loudest` needs neither, as it
        // is read only after Join.
        int asked = 0;
        float loudest = 0;
        var card = new Thread(() =>
        {
            var buffer = new float[960];
            for (; asked < 500; Interlocked.Increment(ref asked))
            {
                host.Mixer.Mix(buffer);
                loudest = Math.Max(loudest, buffer.Max());
            }
        });
        source.PlayOneShot(clip);
        card.Start();
        for (int i = 1; Volatile.Read(ref asked) < 500; i++)
        {
            source.PlayOneShot(clip);
            if (i % 7 == 0) source.Stop();
            host.Step();
        }
        source.Stop();
        card.Join();
        Assert.False(source.IsPlaying);
        // Many shots of 0.4 overlap, and three of them added up could already reach 1.2, so the
        // mixer has to keep the sum within 1.
        Assert.InRange(loudest, 0.3, 1);
    }
}
