using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Audio;

/// <summary>A finished sound: 16-bit samples, for two channels left and right by turns.</summary>
public sealed unsafe class AudioClip
{
    /// <summary>Samples a second of every clip.</summary>
    public const int Rate = 44100;

    private readonly short* samples;
    // Kept so that the samples stay where they are for as long as somebody may play them.
    private readonly object memory;

    internal AudioClip(string name, int channels, int frames, nint samples, object memory)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(frames, 1);
        (Name, Channels, Frames) = (name, channels, frames);
        this.samples = (short*)samples;
        this.memory = memory;
    }

    public string Name { get; }

    /// <summary>One or two.</summary>
    public int Channels { get; }

    /// <summary>Samples of each channel.</summary>
    public int Frames { get; }

    public float Seconds => Frames / (float)Rate;

    public ReadOnlySpan<short> Samples => new(samples, Frames * Channels);

    /// <summary>Fetches the first seconds from the disk on a worker, so that the sound's own thread needn't wait for it.</summary>
    public static void Warm(IEnumerable<AudioClip> clips)
    {
        const int page = 2048;
        AudioClip[] all = [.. clips];
        Task.Run(() =>
        {
            var sum = 0;
            foreach (var clip in all)
                for (var i = 0; i < Math.Min(clip.Samples.Length, 4 * Rate); i += page) sum += clip.Samples[i];
            return sum;
        });
    }

    /// <summary>A clip with samples of its own.</summary>
    public static AudioClip Of(string name, int channels, ReadOnlySpan<short> samples)
    {
        var clip = Make(name, channels, samples.Length / channels, out var own);
        samples[..own.Length].CopyTo(own);
        return clip;
    }

    /// <summary>A silent clip, whose samples whoever makes it writes before anybody plays it.</summary>
    public static AudioClip Make(string name, int channels, int frames, out Span<short> samples)
    {
        var own = GC.AllocateArray<short>(frames * channels, pinned: true);
        samples = own;
        return new AudioClip(name, channels, frames, Marshal.UnsafeAddrOfPinnedArrayElement(own, 0), own);
    }
}
