using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Audio;

/// <summary>A finished sound: 16-bit samples, for two channels left and right by turns. Long ones stay packed while they play.</summary>
public sealed unsafe class AudioClip
{
    /// <summary>Samples a second of every clip.</summary>
    public const int Rate = 44100;

    private readonly short* samples;
    // Kept so that the samples stay where they are for as long as somebody may play them.
    private readonly object memory;
    private readonly byte[]? packed;

    internal AudioClip(string name, int channels, int frames, nint samples, object memory)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(frames, 1);
        (Name, Channels, Frames) = (name, channels, frames);
        this.samples = (short*)samples;
        this.memory = memory;
    }

    private AudioClip(string name, int channels, int frames, byte[] packed) : this(name, channels, frames, 0, packed) => this.packed = packed;

    public string Name { get; }

    /// <summary>One or two.</summary>
    public int Channels { get; }

    /// <summary>Samples of each channel.</summary>
    public int Frames { get; }

    public float Seconds => Frames / (float)Rate;

    /// <summary>All of them; those of a packed clip are unpacked each time.</summary>
    public ReadOnlySpan<short> Samples
    {
        get
        {
            if (packed == null) return new(samples, Frames * Channels);
            var room = new short[Room(Frames, Channels)];
            return Read(0, Frames, room);
        }
    }

    /// <summary>A clip with samples of its own.</summary>
    public static AudioClip Of(string name, int channels, ReadOnlySpan<short> samples)
    {
        var frames = samples.Length / channels;
        var own = GC.AllocateArray<short>(frames * channels, pinned: true);
        samples[..own.Length].CopyTo(own);
        return new AudioClip(name, channels, frames, Marshal.UnsafeAddrOfPinnedArrayElement(own, 0), own);
    }

    /// <summary>A packed clip.</summary>
    /// <param name="write">Writes the samples from a frame on.</param>
    public static AudioClip Pack(string name, int channels, int frames, WriteSamples write)
    {
        const int block = SamplePacker.Block;
        var packed = new byte[(frames + block - 1) / block * channels * SamplePacker.Bytes];
        Span<short> some = stackalloc short[block * channels];
        for (int at = 0, to = 0; at < frames; at += block)
        {
            some.Clear();
            write(at, some[..(Math.Min(block, frames - at) * channels)]);
            for (var channel = 0; channel < channels; channel++, to += SamplePacker.Bytes)
                SamplePacker.Pack(some[channel..], channels, packed.AsSpan(to, SamplePacker.Bytes));
        }
        return new AudioClip(name, channels, frames, packed);
    }

    /// <summary>How many samples the room for reading so many frames must hold.</summary>
    internal static int Room(int frames, int channels) => (frames + 2 * SamplePacker.Block) * channels;

    /// <summary>The samples of some frames; those of a packed clip are put into the room.</summary>
    internal ReadOnlySpan<short> Read(int at, int frames, Span<short> room)
    {
        if (packed == null) return new(samples + at * Channels, frames * Channels);
        const int block = SamplePacker.Block;
        var first = at / block;
        var to = room;
        for (var i = first; i * block < at + frames; i++, to = to[(block * Channels)..])
        {
            for (var channel = 0; channel < Channels; channel++)
                SamplePacker.Unpack(packed.AsSpan((i * Channels + channel) * SamplePacker.Bytes, SamplePacker.Bytes), to[channel..], Channels);
        }
        return room.Slice((at - first * block) * Channels, frames * Channels);
    }

    public delegate void WriteSamples(int at, Span<short> to);
}
