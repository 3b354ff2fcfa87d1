using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's sound device, which asks the mixer for more whenever it runs low.</summary>
sealed unsafe class AudioOutput : IDisposable
{
    readonly Mixer mixer;
    readonly float[] buffer = new float[1024];
    GCHandle self;
    SDL_AudioStream* stream;

    AudioOutput(Mixer mixer) => this.mixer = mixer;

    /// <summary>Opens the device; none, and why, when there is none.</summary>
    public static AudioOutput? Open(Mixer mixer, out string problem)
    {
        var output = new AudioOutput(mixer);
        output.self = GCHandle.Alloc(output);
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
    static void Feed(IntPtr self, SDL_AudioStream* stream, int wanted, int all) =>
        ((AudioOutput)GCHandle.FromIntPtr(self).Target!).Feed(stream, wanted);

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
