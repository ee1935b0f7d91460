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
    /// <summary>Seconds until SDL has moved on from a lost device, and between two tries to reach the sound server.</summary>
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

    /// <summary>Brings the sound back once an ended sound server is there again; the loop calls this in each round.</summary>
    public static void Watch()
    {
        if (Clock.RealTime < nextLook) return;
        nextLook = double.PositiveInfinity;
        if (stream != null)
        {
            if (Answers()) return;
            Log.Info("The sound server is gone.");
            // Any other driver would take the sound card, and the server couldn't have it back.
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
            Stop();
        }
        if (TryOpen()) Log.Info("The sound is back.");
        else nextLook = Clock.RealTime + Patience;
    }

    public static void Close()
    {
        nextLook = double.PositiveInfinity;
        if (stream != null) Stop();
    }

    private static bool TryOpen()
    {
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = AudioClip.Rate };
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &Fetch, 0);
        if (stream != null) SDL_ResumeAudioStreamDevice(stream);
        else SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        return stream != null;
    }

    /// <summary>The stream ends with all else: by itself it may wait forever for a server that has ended.</summary>
    private static void Stop()
    {
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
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
