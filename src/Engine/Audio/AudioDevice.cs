using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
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
    private static double nextLook = double.PositiveInfinity;

    /// <summary>Starts the sound. Without a device the game is silent, and says so once.</summary>
    public static void Open()
    {
        if (stream == null && !TryOpen()) Log.Warn("no sound: " + SDL_GetError());
    }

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
        if (!AudioMixer.Heard || stream != null) return;
        nextLook = 0;
        Watch();
    }

    /// <summary>Opens what has come, and looks twice for a sound server that begins anew; the loop calls this in each round.</summary>
    public static void Watch()
    {
        if (Clock.RealTime < nextLook) return;
        nextLook = double.PositiveInfinity;
        var lost = stream != null;
        if (lost)
        {
            if (Answers()) return;
            Log.Info("The sound server is gone.");
            // Any other driver would take the sound card, and the server couldn't have it back.
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        }
        Close();
        if (TryOpen()) Log.Info("There is sound now.");
        else if (lost) nextLook = Clock.RealTime + 2 * Patience;
    }

    /// <summary>The stream ends with all else: by itself it may wait forever for a server that has ended.</summary>
    public static void Close()
    {
        nextLook = double.PositiveInfinity;
        stream = null;
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    private static bool TryOpen()
    {
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = AudioClip.Rate };
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &Fetch, 0);
        if (stream != null)
        {
            SDL_ResumeAudioStreamDevice(stream);
            return true;
        }
        // SDL tells when a device comes, and would first tell of those that are there and don't open.
        SDL_PumpEvents();
        SDL_FlushEvent((uint)SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED);
        return false;
    }

    /// <summary>
    /// Where the server has ended, no device is left, or none that opens. Only a lost device asks: one that merely stands still,
    /// lent to another program perhaps, goes on by itself, and to close it would hold up the game until then.
    /// </summary>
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
        for (; needed > 0; needed -= Block.Length * sizeof(float))
        {
            AudioMixer.Mix(Block);
            SDL_PutAudioStreamData(stream, Marshal.UnsafeAddrOfPinnedArrayElement(Block, 0), Block.Length * sizeof(float));
        }
    }
}
