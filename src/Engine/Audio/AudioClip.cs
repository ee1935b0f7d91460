using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Audio;

/// <summary>
/// A sound with 16-bit samples. Stereo clips store left and right samples alternately. Long clips stay compressed in memory, and
/// only the part that is being played is decompressed.
/// </summary>
public sealed unsafe class AudioClip
{
    /// <summary>Samples per second, the same for all clips.</summary>
    public const int SampleRate = 44100;

    private readonly short* samples;
    // Keeps the owner of the samples alive. Otherwise their memory could be freed while the clip is playing.
    private readonly object samplesOwner;
    private readonly byte[]? compressed;

    internal AudioClip(string name, int channels, int frames, nint samples, object samplesOwner)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(frames, 1);
        (Name, ChannelCount, FrameCount) = (name, channels, frames);
        this.samples = (short*)samples;
        this.samplesOwner = samplesOwner;
    }

    private AudioClip(string name, int channels, int frames, byte[] compressed) : this(name, channels, frames, 0, compressed) => this.compressed = compressed;

    public string Name { get; }

    /// <summary>1 for mono, 2 for stereo.</summary>
    public int ChannelCount { get; }

    /// <summary>Number of samples in each channel.</summary>
    public int FrameCount { get; }

    public float Seconds => FrameCount / (float)SampleRate;

    /// <summary>All samples. A compressed clip decompresses them each time, which is slow.</summary>
    public ReadOnlySpan<short> Samples
    {
        get
        {
            if (compressed == null) return new(samples, FrameCount * ChannelCount);
            return Read(firstFrame: 0, FrameCount, new short[GetReadBufferLength(FrameCount, ChannelCount)]);
        }
    }

    public static AudioClip FromSamples(string name, int channels, ReadOnlySpan<short> samples)
    {
        var frames = samples.Length / channels;
        var copy = GC.AllocateArray<short>(frames * channels, pinned: true);
        samples[..copy.Length].CopyTo(copy);
        return new AudioClip(name, channels, frames, Marshal.UnsafeAddrOfPinnedArrayElement(copy, 0), copy);
    }

    /// <summary>Creates a clip whose samples are compressed in memory.</summary>
    /// <param name="writeSamples">Called for each part of the clip. Fills the span with samples, beginning with the given frame.</param>
    public static AudioClip Compress(string name, int channels, int frames, WriteSamples writeSamples)
    {
        // A frame consists of one sample for each channel. A block contains the same number of frames each time.
        const int blockLength = SampleCompressor.BlockSamples, compressedLength = SampleCompressor.CompressedBlockBytes;
        var compressed = new byte[(frames + blockLength - 1) / blockLength * channels * compressedLength];
        var position = 0;
        Span<short> blockSamples = stackalloc short[blockLength * channels];
        for (var firstFrame = 0; firstFrame < frames; firstFrame += blockLength)
        {
            // Let the caller write the samples of this block. The last block may be shorter, and its rest is silent.
            blockSamples.Clear();
            var frameCount = Math.Min(blockLength, frames - firstFrame);
            writeSamples(firstFrame, blockSamples[..(frameCount * channels)]);
            // Compress each channel alone. The samples of the channels alternate, so those of one channel are "channels" apart.
            for (var channel = 0; channel < channels; channel++)
            {
                SampleCompressor.Compress(blockSamples[channel..], stride: channels, compressed.AsSpan(position, compressedLength));
                position += compressedLength;
            }
        }
        return new AudioClip(name, channels, frames, compressed);
    }

    /// <summary>Returns the length of the buffer for <see cref="Read"/>. It has room for two more blocks, because only whole ones are read.</summary>
    internal static int GetReadBufferLength(int frames, int channels) => (frames + 2 * SampleCompressor.BlockSamples) * channels;

    /// <summary>Returns the samples of some frames. A compressed clip decompresses them into the buffer.</summary>
    internal ReadOnlySpan<short> Read(int firstFrame, int frameCount, Span<short> buffer)
    {
        if (compressed == null) return new(samples + firstFrame * ChannelCount, frameCount * ChannelCount);
        // A frame consists of one sample for each channel. Decompress all blocks that contain these frames, each channel alone.
        const int blockLength = SampleCompressor.BlockSamples, compressedLength = SampleCompressor.CompressedBlockBytes;
        int firstBlock = firstFrame / blockLength, endFrame = firstFrame + frameCount;
        for (var block = firstBlock; block * blockLength < endFrame; block++)
        {
            var blockSamples = buffer[((block - firstBlock) * blockLength * ChannelCount)..];
            for (var channel = 0; channel < ChannelCount; channel++)
            {
                var compressedBlock = compressed.AsSpan((block * ChannelCount + channel) * compressedLength, compressedLength);
                // The samples of the channels alternate, so those of one channel are "Channels" apart.
                SampleCompressor.Decompress(compressedBlock, blockSamples[channel..], stride: ChannelCount);
            }
        }
        // The first block may begin before the first requested frame.
        var skippedFrames = firstFrame - firstBlock * blockLength;
        return buffer.Slice(skippedFrames * ChannelCount, frameCount * ChannelCount);
    }

    public delegate void WriteSamples(int firstFrame, Span<short> target);
}
