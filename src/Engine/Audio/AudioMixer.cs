using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Audio;

/// <summary>
/// Mixes all playing sources on the thread of the sound device, one block at a time. That thread must never wait, and allocates
/// nothing. If the main thread is changing a source at that moment, the change is heard one block later.
/// </summary>
public static class AudioMixer
{
    /// <summary>Number of samples in a block: 512 for each ear, alternately. They last 12 ms.</summary>
    public const int BlockSamples = 2 * 512;

    private const float MaxLevel = 0.98f;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reset);
    private static readonly Lock VoicesLock = new();
    private static Voice[] voices = [], voicesOfSoundThread = [];
    private static volatile bool hasOutputDevice;
    private static float recentPeak;

    /// <summary>True when a device plays the mix. Without one, sounds that aren't looped count as finished at once.</summary>
    public static bool HasOutputDevice => hasOutputDevice;

    public static void Mix(Span<float> block)
    {
        // Only a sound device calls this method, so there is one.
        hasOutputDevice = true;
        block.Clear();
        // Don't wait if the main thread is just changing a source. Then the voices continue as in the last block.
        if (VoicesLock.TryEnter())
        {
            voicesOfSoundThread = voices;
            var time = Clock.RealSecondsSinceStart;
            foreach (var voice in voicesOfSoundThread) voice.ApplyPlaybackRequests(time);
            VoicesLock.Exit();
        }
        foreach (var voice in voicesOfSoundThread) voice.AddTo(block);
        LimitVolume(block);
    }

    internal static void Add(Voice voice)
    {
        lock (VoicesLock) voices = [.. voices, voice];
    }

    internal static void Remove(Voice voice)
    {
        lock (VoicesLock) voices = [.. voices.Where(v => v != voice)];
    }

    internal static Lock.Scope LockVoices() => VoicesLock.EnterScope();

    /// <summary>Reduces the volume of the whole mix while it is too loud. Otherwise many sounds at once would crackle.</summary>
    private static void LimitVolume(Span<float> block)
    {
        // Remember the loudest recent sample, and let that value fall slowly, so that the volume returns without a jump.
        const float peakDecay = 0.9998f;
        // The samples for the left and the right ear alternate.
        for (var i = 0; i < block.Length; i += 2)
        {
            recentPeak = Math.Max(recentPeak * peakDecay, Math.Max(Math.Abs(block[i]), Math.Abs(block[i + 1])));
            if (recentPeak <= MaxLevel) continue;
            block[i] *= MaxLevel / recentPeak;
            block[i + 1] *= MaxLevel / recentPeak;
        }
    }

    private static void Reset()
    {
        lock (VoicesLock) voices = [];
        hasOutputDevice = false;
    }
}
