using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using SDL;
using static SDL.SDL3;

namespace Lampwarren.Engine.Audio;

// The sound device requests samples on its own thread, so a slow frame never interrupts the sound.
//
// Devices come and go while the game runs, and the system's sound server can end or hang:
// - A device was removed: SDL changes to another one by itself. If no device can be opened two seconds later, the server has ended.
// - A device was added while there was none: the game calls Restart, which ends SDL's sound system and starts it again.
// - The server has ended: the game calls Restart at once and, if there is still no sound, a second time four seconds later. After that,
//   it calls Restart only when a device is added or the player returns to the window.
//
// SDL's sound system must be started on the main thread. Opening a device may take long, so a worker thread does it (deviceOpeningTask).

/// <summary>Plays the sound of the <see cref="AudioMixer"/>.</summary>
public static unsafe class AudioDevice
{
    // When a device disappears, SDL needs at most this long to change to another one.
    private const double MaxSecondsToSwitchDevice = 2;

    private static readonly float[] MixedBlock = GC.AllocateArray<float>(AudioMixer.BlockSamples, pinned: true);
    private static SDL_AudioStream* stream;
    private static double nextSoundServerCheckTime = double.PositiveInfinity, lastSampleRequestTime = double.PositiveInfinity;
    private static bool isSoundServerLost;

    // This task never ends if the sound server hangs. BackgroundTasks doesn't run it, because the game waits for all BackgroundTasks before it ends.
    private static Task deviceOpeningTask = Task.CompletedTask;

    /// <summary>Starts the sound. If there is no device, the game stays silent and logs a warning.</summary>
    public static void Open() => StartSdlAndOpenDevice(static opened =>
    {
        if (!opened) Log.Warn("no sound: " + SDL_GetError());
    });

    public static void OnDeviceRemoved()
    {
        // Usually SDL changes to another device by itself, but not if the sound server has ended. So check after a while whether it still answers.
        if (stream != null) nextSoundServerCheckTime = Clock.RealSecondsSinceStart + MaxSecondsToSwitchDevice;
    }

    /// <summary>Called when a device was added. Without sound, SDL ignores the new device, so the next Update must restart SDL's sound.</summary>
    public static void OnDeviceAdded()
    {
        if (stream == null) nextSoundServerCheckTime = 0;
    }

    public static void OnPlayerReturnedToWindow()
    {
        // Try again to reach a sound server that had ended. The game may freeze for seconds, which disturbs less now than in a fight.
        var isReopeningDevice = lastSampleRequestTime < double.PositiveInfinity; // Then ReopenSilentDevice already retries every two seconds.
        if (!AudioMixer.HasOutputDevice || stream != null || isReopeningDevice) return;
        nextSoundServerCheckTime = 0;
        Update();
    }

    /// <summary>Checks whether the sound must be opened again. The main loop calls this in every frame.</summary>
    public static void Update()
    {
        if (deviceOpeningTask.IsCompleted) ReopenSilentDevice();
        if (deviceOpeningTask.IsCompleted) CheckSoundServerWhenDue();
    }

    private static void ReopenSilentDevice()
    {
        if (Clock.RealSecondsSinceStart <= lastSampleRequestTime + MaxSecondsToSwitchDevice) return;
        lastSampleRequestTime = Clock.RealSecondsSinceStart;
        // The device has stopped requesting samples. With PipeWire, its server may have ended, which SDL doesn't notice. Opening the device again
        // finds the new server. With other drivers, another program may be using the device, and the sound later continues by itself.
        if (SDL_GetCurrentAudioDriver() == "pipewire") deviceOpeningTask = Task.Run(OpenDevice);
    }

    /// <summary>When due, tests whether the sound server still answers. Restarts SDL's sound if the server has ended or no device is open.</summary>
    private static void CheckSoundServerWhenDue()
    {
        if (!isSoundServerLost && Clock.RealSecondsSinceStart < nextSoundServerCheckTime) return;
        nextSoundServerCheckTime = double.PositiveInfinity;
        if (stream == null || isSoundServerLost) RestartSdlAndOpenDevice();
        else deviceOpeningTask = Task.Run(static () => isSoundServerLost = !CanOpenDevice());
    }

    internal static void WaitForDeviceOpening() => deviceOpeningTask.Wait();

    private static void RestartSdlAndOpenDevice()
    {
        var wasServerLost = isSoundServerLost; // Close resets it.
        if (wasServerLost)
        {
            Log.Info("The sound server is gone.");
            // Keep the driver. Otherwise SDL may choose one that occupies the sound card, and a new sound server couldn't use the card.
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        }
        Close();
        // A new sound server may not be ready yet. If there is no sound now, Update makes a second attempt after this time.
        const double secondAttemptDelaySeconds = 4;
        StartSdlAndOpenDevice(opened =>
        {
            if (opened) Log.Info("There is sound now.");
            else if (wasServerLost) nextSoundServerCheckTime = Clock.RealSecondsSinceStart + secondAttemptDelaySeconds;
        });
    }

    /// <summary>Ends the sound and waits for the worker thread. May never return if the sound server hangs.</summary>
    public static void Close()
    {
        WaitForDeviceOpening();
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        stream = null;
        isSoundServerLost = false;
        nextSoundServerCheckTime = lastSampleRequestTime = double.PositiveInfinity;
    }

    /// <summary>Starts SDL's sound system, which is allowed only on the main thread, and then opens a device on a worker thread.</summary>
    private static void StartSdlAndOpenDevice(Action<bool> onDone)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            onDone(false);
            return;
        }
        // Remove SDL's first events. They report the devices that were there before, but the game should only notice new ones.
        SDL_PumpEvents();
        SDL_FlushEvent((uint)SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED);
        deviceOpeningTask = Task.Run(() =>
        {
            OpenDevice();
            onDone(stream != null);
        });
    }

    private static void OpenDevice()
    {
        SDL_DestroyAudioStream(stream);
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = AudioClip.SampleRate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &FillStream, 0);
        if (stream != null) SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>Returns whether a device can be opened. If not, the sound server has ended.</summary>
    private static bool CanOpenDevice()
    {
        // All devices belong to the same sound server, so it is enough to open one of them for a moment.
        int count;
        var devices = SDL_GetAudioPlaybackDevices(&count);
        var device = count > 0 ? SDL_OpenAudioDevice(devices[0], null) : 0;
        SDL_free(devices);
        if (device == 0) return false;
        SDL_CloseAudioDevice(device);
        return true;
    }

    /// <summary>SDL calls this on the sound thread when the device needs more samples.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void FillStream(nint userData, SDL_AudioStream* stream, int neededBytes, int totalBytes)
    {
        lastSampleRequestTime = Clock.RealSecondsSinceStart;
        for (; neededBytes > 0; neededBytes -= MixedBlock.Length * sizeof(float))
        {
            AudioMixer.Mix(MixedBlock);
            SDL_PutAudioStreamData(stream, Marshal.UnsafeAddrOfPinnedArrayElement(MixedBlock, 0), MixedBlock.Length * sizeof(float));
        }
    }
}
