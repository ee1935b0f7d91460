/*
 * Writes a fixed header and then the samples of a clip in one block, so the sizes in the header
 * must be calculated before any sample is written.
 */
using System.Runtime.InteropServices;
using Lampwarren.Engine.Audio;

namespace Lampwarren.Bake.Checks;

/// <summary>Writes clips as WAV files, which any audio player can open.</summary>
public static class WavFile
{
    public static void Write(string path, AudioClip clip)
    {
        using var file = new BinaryWriter(File.Create(path));
        // Counts what follows the first size field, apart from the samples: 4 bytes for "WAVE", 8
        // + 16 for the format and 8 before the data.
        const int headerBytes = 36, formatBytes = 16;
        const short uncompressed = 1, bitsPerSample = 16;
        var dataBytes = clip.Samples.Length * 2;
        // A frame holds one sample of each channel: 4 bytes in stereo.
        var frameBytes = clip.ChannelCount * 2;
        file.Write("RIFF"u8);
        file.Write(headerBytes + dataBytes);
        file.Write("WAVEfmt "u8);
        file.Write(formatBytes);
        file.Write(uncompressed);
        file.Write((short)clip.ChannelCount);
        file.Write(AudioClip.SampleRate);
        file.Write(AudioClip.SampleRate * frameBytes);
        file.Write((short)frameBytes);
        file.Write(bitsPerSample);
        file.Write("data"u8);
        file.Write(dataBytes);
        file.Write(MemoryMarshal.AsBytes(clip.Samples));
    }
}
