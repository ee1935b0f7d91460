using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Audio;

/// <summary>
/// Mixes all playing sources, block by block, on whichever thread fetches the sound. That thread allocates nothing and
/// waits for nobody: where the main thread is just changing something, the change is heard a block later.
/// </summary>
public static class AudioMixer
{
    /// <summary>Samples of a block, left and right by turns: 12 ms.</summary>
    public const int BlockLength = 2 * 512;

    private const float Loudest = 0.98f;

    private static readonly StaticReset Resets = new(Reset);
    private static readonly Lock Gate = new();
    private static Voice[] voices = [], mixing = [];
    private static volatile bool heard;
    private static float peak;

    /// <summary>Whether somebody fetches the sound. While nobody does, one-shot sounds count as over at once.</summary>
    public static bool Heard => heard;

    /// <summary>Fills a block with the next 512 moments of sound.</summary>
    public static void Mix(Span<float> block)
    {
        heard = true;
        block.Clear();
        if (Gate.TryEnter())
        {
            mixing = voices;
            var time = Clock.RealTime;
            foreach (var voice in mixing) voice.TakeWishes(time);
            Gate.Exit();
        }
        foreach (var voice in mixing) voice.AddTo(block);
        Limit(block);
    }

    internal static void Add(Voice voice)
    {
        lock (Gate) voices = [.. voices, voice];
    }

    internal static void Remove(Voice voice)
    {
        lock (Gate) voices = [.. voices.Where(v => v != voice)];
    }

    internal static Lock.Scope Change() => Gate.EnterScope();

    /// <summary>Turns the whole mix down while it would be too loud, so that ten blows at once don't crackle.</summary>
    private static void Limit(Span<float> block)
    {
        const float recover = 0.9998f;
        for (var i = 0; i < block.Length; i += 2)
        {
            peak = Math.Max(peak * recover, Math.Max(Math.Abs(block[i]), Math.Abs(block[i + 1])));
            if (peak <= Loudest) continue;
            block[i] *= Loudest / peak;
            block[i + 1] *= Loudest / peak;
        }
    }

    private static void Reset()
    {
        lock (Gate) voices = [];
        heard = false;
    }
}
