using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Audio;

/// <summary>Brings the mix to the speakers. Its thread fetches the sound itself, so a slow frame never tears it.</summary>
public static unsafe class AudioDevice
{
    private static readonly float[] Block = GC.AllocateArray<float>(AudioMixer.BlockLength, pinned: true);
    private static SDL_AudioStream* stream;

    /// <summary>Starts the sound. Without a device the game is silent, and says so once.</summary>
    public static void Open()
    {
        if (stream != null) return;
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = AudioClip.Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &Fetch, 0);
        if (stream == null)
        {
            Log.Warn("no sound: " + SDL_GetError());
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            return;
        }
        SDL_ResumeAudioStreamDevice(stream);
    }

    public static void Close()
    {
        if (stream == null) return;
        SDL_DestroyAudioStream(stream);
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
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
