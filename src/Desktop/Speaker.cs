using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using CoachHop.Engine;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>Plays the sound of a world on the system's audio device. Without a device, the game is silent.</summary>
sealed unsafe class Speaker : IDisposable
{
    readonly Mixer mixer;
    readonly float[] buffer = new float[4096];
    SDL_AudioStream* stream;
    GCHandle self;

    /// <param name="mixer">The source of the sound.</param>
    /// <param name="window">
    /// The window of the game. The audio device is opened only after the window has shown its first picture, because opening the device
    /// takes a while.
    /// </param>
    public Speaker(Mixer mixer, Window window)
    {
        this.mixer = mixer;
        window.FrameShown += Begin;

        void Begin()
        {
            window.FrameShown -= Begin;
            Open();
        }
    }

    void Open()
    {
        self = GCHandle.Alloc(this);

        // Sounds must follow a tap without a noticeable delay, so the buffer is short: 512 samples last 11 ms.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "512"u8);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.SampleRate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(self));
        if (stream == null)
        {
            Console.Error.WriteLine($"No sound: {SDL_GetError()}.");
            return;
        }
        mixer.HasDevice = true;
        SDL_ResumeAudioStreamDevice(stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(nint speaker, SDL_AudioStream* stream, int bytes, int total) =>
        ((Speaker)GCHandle.FromIntPtr(speaker).Target!).Feed(bytes);

    void Feed(int bytes)
    {
        for (var left = bytes / sizeof(float); left > 0; left -= buffer.Length)
        {
            var part = buffer.AsSpan(0, Math.Min(left, buffer.Length));
            mixer.Fill(part);
            fixed (float* samples = part)
                SDL_PutAudioStreamData(stream, (nint)samples, part.Length * sizeof(float));
        }
    }

    /// <summary>
    /// Closes the audio device, but waits at most half a second for that. If the system's sound server has gone, closing would never end.
    /// </summary>
    public void Dispose()
    {
        mixer.HasDevice = false;
        if (!self.IsAllocated)
            return;
        var end = new Thread(End) { Name = "End of sound", IsBackground = true };
        end.Start();
        end.Join(millisecondsTimeout: 500);
    }

    void End()
    {
        if (stream != null)
            SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        self.Free();
    }
}
