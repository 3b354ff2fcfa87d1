using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's sound device, which asks the mixer for more whenever it runs low.</summary>
sealed unsafe class AudioOutput : IDisposable
{
    readonly Mixer mixer;
    readonly Log log;
    readonly float[] buffer = new float[1024];
    GCHandle self;
    SDL_AudioStream* stream;

    AudioOutput(Mixer mixer, Log log) => (this.mixer, this.log) = (mixer, log);

    /// <summary>Opens the device; none, and why, when there is none.</summary>
    public static AudioOutput? Open(Mixer mixer, Log log, out string problem)
    {
        var output = new AudioOutput(mixer, log);
        output.self = GCHandle.Alloc(output);
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048"); // with the usual half of it the sound breaks off whenever the machine is busy
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Clip.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            output.stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(output.self));
        if (output.stream != null && SDL_ResumeAudioStreamDevice(output.stream))
        {
            problem = "";
            return output;
        }
        problem = SDL_GetError() ?? "";
        output.Dispose();
        return null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(IntPtr self, SDL_AudioStream* stream, int wanted, int all)
    {
        var output = (AudioOutput)GCHandle.FromIntPtr(self).Target!;
        try { output.Feed(stream, wanted); }
        catch (Exception e) { output.log.Error("sound", e); } // on the system's thread it would end the game
    }

    void Feed(SDL_AudioStream* stream, int wanted)
    {
        fixed (float* first = buffer)
            for (; wanted > 0; wanted -= buffer.Length * sizeof(float))
            {
                mixer.Mix(buffer);
                SDL_PutAudioStreamData(stream, (IntPtr)first, buffer.Length * sizeof(float));
            }
    }

    public void Dispose()
    {
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        if (self.IsAllocated) self.Free();
    }
}
