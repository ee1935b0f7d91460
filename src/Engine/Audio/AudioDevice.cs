using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Audio;

/// <summary>Brings the mix to the speakers. Its thread fetches the sound itself, so a slow frame never tears it.</summary>
public static unsafe class AudioDevice
{
    /// <summary>Seconds until SDL has moved on from a lost device.</summary>
    private const double Patience = 2;

    private static readonly float[] Block = GC.AllocateArray<float>(AudioMixer.BlockLength, pinned: true);
    private static SDL_AudioStream* stream;
    private static double nextLook = double.PositiveInfinity, lastFetch = double.PositiveInfinity;
    private static bool lost;

    /// <summary>
    /// Devices open beside the frames: it takes longer than one, and where the server hangs it may never end. Nothing is lost with it,
    /// so it's no work of <see cref="Background"/>.
    /// </summary>
    private static Task work = Task.CompletedTask;

    /// <summary>Starts the sound. Without a device the game is silent, and says so once.</summary>
    public static void Open() => Start(static opened =>
    {
        if (!opened) Log.Warn("no sound: " + SDL_GetError());
    });

    /// <summary>One device is gone, a headphone perhaps. SDL moves on to another, unless the sound server itself has ended.</summary>
    public static void DeviceGone()
    {
        if (stream != null) nextLook = Clock.RealTime + Patience;
    }

    /// <summary>Where there was none, SDL plays on a new device only once its sound is opened anew.</summary>
    public static void DeviceCame()
    {
        if (stream == null) nextLook = 0;
    }

    /// <summary>
    /// The player is back at the window. Looking for a server that has ended may take seconds: a fight can't wait for that, a
    /// pause can.
    /// </summary>
    public static void PlayerCame()
    {
        if (!AudioMixer.Heard || stream != null || lastFetch < double.PositiveInfinity) return;
        nextLook = 0;
        Watch();
    }

    /// <summary>Opens what has come, and looks twice for a sound server that begins anew; the loop calls this in each round.</summary>
    public static void Watch()
    {
        if (work.IsCompleted && Clock.RealTime > lastFetch + Patience)
        {
            lastFetch = Clock.RealTime;
            // PipeWire's driver doesn't tell of its server's end, but a device that opens finds the new one. Elsewhere one that stands
            // still is lent to another program perhaps, and goes on by itself.
            if (SDL_GetCurrentAudioDriver() == "pipewire") work = Task.Run(OpenDevice);
        }
        if (!work.IsCompleted || (!lost && Clock.RealTime < nextLook)) return;
        nextLook = double.PositiveInfinity;
        if (stream == null || lost) StartAnew();
        else work = Task.Run(static () => lost = !Answers());
    }

    internal static void FinishWork() => work.Wait();

    private static void StartAnew()
    {
        var again = lost;
        if (lost)
        {
            Log.Info("The sound server is gone.");
            // Any other driver would take the sound card, and the server couldn't have it back.
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        }
        Close();
        Start(opened =>
        {
            if (opened) Log.Info("There is sound now.");
            else if (again) nextLook = Clock.RealTime + 2 * Patience;
        });
    }

    /// <summary>The stream ends with all else. Where the server hangs this may never return.</summary>
    public static void Close()
    {
        FinishWork();
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        stream = null;
        lost = false;
        nextLook = lastFetch = double.PositiveInfinity;
    }

    /// <summary>SDL's sound itself may begin and end on the main thread only; a device opens on any.</summary>
    private static void Start(Action<bool> done)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            done(false);
            return;
        }
        // SDL tells when a device comes, and would first tell of those that are there.
        SDL_PumpEvents();
        SDL_FlushEvent((uint)SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED);
        work = Task.Run(() =>
        {
            OpenDevice();
            done(stream != null);
        });
    }

    private static void OpenDevice()
    {
        SDL_DestroyAudioStream(stream);
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = AudioClip.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &Fetch, 0);
        if (stream != null) SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Where the server has ended, no device is left, or none that opens.</summary>
    private static bool Answers()
    {
        int count;
        var devices = SDL_GetAudioPlaybackDevices(&count);
        var second = count > 0 ? SDL_OpenAudioDevice(devices[0], null) : 0;
        SDL_free(devices);
        if (second == 0) return false;
        SDL_CloseAudioDevice(second);
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fetch(nint data, SDL_AudioStream* stream, int needed, int total)
    {
        lastFetch = Clock.RealTime;
        for (; needed > 0; needed -= Block.Length * sizeof(float))
        {
            AudioMixer.Mix(Block);
            SDL_PutAudioStreamData(stream, Marshal.UnsafeAddrOfPinnedArrayElement(Block, 0), Block.Length * sizeof(float));
        }
    }
}
