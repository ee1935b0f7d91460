using System.Runtime.InteropServices;
using Lampwarren.Content.Sounds;

namespace Lampwarren.Content.Music;

// The mix is created block by block while it is read, so that it needs little memory. Three ring buffers hold only the part of the
// song that still changes: left, right, and the input of the reverb. New samples take the place of those that were read.

/// <summary>Mixes the notes of a song into a stereo loop, with echo and reverb.</summary>
public sealed unsafe class StereoMix : IDisposable
{
    // A note may last 6.5 seconds. The reverb starts 3 seconds before the loop, so that the first notes already have the reverb of the last ones.
    private const int BlockSamples = 4096, LongestNoteSamples = 13 * SfxSynth.Rate / 2, ReverbWarmUpSamples = 3 * SfxSynth.Rate, EchoCount = 4;

    private const float ReverbVolume = 0.3f, StereoWidth = 1.6f;

    /// <summary>Lengths of the reverb's delay lines. They are prime numbers, so that the repetitions of two lines rarely coincide.</summary>
    private static readonly int[] ReverbDelaySamples = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];

    private readonly Note[] notes;
    private readonly int echoDelaySamples, ringBufferLength;

    // Native memory, because the managed heap would keep these megabytes for minutes after the song has been rendered.
    private readonly float* leftRightReverbBuffers;
    private float* noteBuffer;
    private int noteBufferLength;

    // Sample 0 is the first one that is heard. The current repetition of the song is the one whose notes are being added.
    private int repetitionStartSample, nextNoteIndex, mixedUntilSample, bufferClearedUntilSample;

    private readonly float[][] delayLines = [.. ReverbDelaySamples.Select(static t => new float[t])];
    private readonly int[] delayPositions = new int[ReverbDelaySamples.Length];

    // For each delay line: its latest sample after the low-pass filter, and that sample made softer for the next repetition
    private readonly float[] filteredReverb = new float[ReverbDelaySamples.Length], reverbOutputs = new float[ReverbDelaySamples.Length];

    /// <param name="echo">Seconds from one echo to the next, or 0 for no echo.</param>
    public StereoMix(int lengthSamples, IEnumerable<Note> notes, float echo)
    {
        LengthSamples = lengthSamples;
        this.notes = [.. notes.OrderBy(static n => n.Start)];
        echoDelaySamples = (int)(echo * SfxSynth.Rate);
        // The ring buffers must be long enough for the longest note and for the older samples that the echoes still repeat.
        ringBufferLength = EchoCount * echoDelaySamples + LongestNoteSamples + BlockSamples;
        // Left, right, and the input of the reverb
        const int bufferCount = 3;
        leftRightReverbBuffers = (float*)NativeMemory.AllocZeroed((nuint)ringBufferLength * bufferCount, sizeof(float));
        // The song repeats, so its last notes must still sound when it begins. Therefore start to mix before sample 0: early enough for the reverb,
        // and for the longest note that can still sound when the reverb starts.
        var firstMixedSample = -ReverbWarmUpSamples - LongestNoteSamples;
        (mixedUntilSample, bufferClearedUntilSample) = (firstMixedSample, firstMixedSample);
        // Find the repetition of the song that contains the first mixed sample, and the first note that begins after that sample.
        while (repetitionStartSample > firstMixedSample) repetitionStartSample -= LengthSamples;
        while (nextNoteIndex < this.notes.Length && GetSampleNumber(this.notes[nextNoteIndex].Start) < firstMixedSample) nextNoteIndex++;
    }

    public int LengthSamples { get; }

    private Span<float> Left => new(leftRightReverbBuffers, ringBufferLength);

    private Span<float> Right => new(leftRightReverbBuffers + ringBufferLength, ringBufferLength);

    /// <summary>The sound that is sent to echo and reverb.</summary>
    private Span<float> ReverbInput => new(leftRightReverbBuffers + 2L * ringBufferLength, ringBufferLength);

    public void Dispose()
    {
        NativeMemory.Free(leftRightReverbBuffers);
        NativeMemory.Free(noteBuffer);
    }

    /// <summary>Returns a buffer of zeros for a note. It is valid until the next call, because all the thousands of notes share its memory.</summary>
    public Span<float> GetClearedNoteBuffer(int samples)
    {
        if (noteBufferLength < samples)
        {
            noteBufferLength = samples;
            noteBuffer = (float*)NativeMemory.Realloc(noteBuffer, (nuint)samples * sizeof(float));
        }
        var buffer = new Span<float>(noteBuffer, samples);
        buffer.Clear();
        return buffer;
    }

    /// <summary>Adds a rendered note. The start is measured from the beginning of the song.</summary>
    public void Add(ReadOnlySpan<float> wave, float startSeconds, float volume, float pan, float reverb)
    {
        if (wave.Length > LongestNoteSamples) throw new ArgumentException("The note is too long.");
        var index = GetRingIndex(GetSampleNumber(startSeconds));
        // A note that reaches the end of the ring buffers continues at their beginning.
        while (!wave.IsEmpty)
        {
            var part = wave[..Math.Min(wave.Length, ringBufferLength - index)];
            // The pan is -1 for a note on the left and 1 for one on the right. With the square roots, a note is equally loud everywhere.
            AddScaled(Left[index..], part, volume * MathF.Sqrt(1 - pan));
            AddScaled(Right[index..], part, volume * MathF.Sqrt(1 + pan));
            AddScaled(ReverbInput[index..], part, volume * reverb);
            wave = wave[part.Length..];
            index = 0;
        }
    }

    /// <summary>Reads the next samples, beginning with sample "from". Each sample can be read only once, because its memory is used again.</summary>
    public void Read(int from, float gain, Span<short> samples)
    {
        // "samples" gets a value for the left and one for the right in turn.
        var end = from + samples.Length / 2;
        while (mixedUntilSample < end)
        {
            // New samples reuse the memory of old ones. So first clear the mixed samples before "from", because they aren't read again.
            ClearSamplesUntil(Math.Min(mixedUntilSample, from));
            MixSamplesUntil(GetNextBlockEndSample());
        }
        Span<float> left = Left, right = Right;
        for (int i = from, to = 0; i < end; i++)
        {
            var index = GetRingIndex(i);
            // "middle" is what both channels have in common, "side" their difference from it. A larger "side" makes the instruments seem farther apart.
            float middle = (left[index] + right[index]) / 2, side = StereoWidth * (left[index] - middle);
            samples[to++] = (short)MathF.Round(SoftenPeak((middle + side) * gain) * short.MaxValue);
            samples[to++] = (short)MathF.Round(SoftenPeak((middle - side) * gain) * short.MaxValue);
        }
    }

    private int GetNextBlockEndSample()
    {
        // No block contains samples of two repetitions of the song. Negative samples are the end of the previous repetition.
        var endOfRepetition = mixedUntilSample < 0 ? 0 : LengthSamples;
        return Math.Min(mixedUntilSample + BlockSamples, endOfRepetition);
    }

    /// <summary>Converts a time of the song, in seconds, to the number of a sample in the current repetition.</summary>
    private int GetSampleNumber(float seconds) => repetitionStartSample + (int)(seconds * SfxSynth.Rate);

    /// <summary>Returns the position of a sample in the ring buffers. The number of the sample may be negative.</summary>
    private int GetRingIndex(int sample) => (sample % ringBufferLength + ringBufferLength) % ringBufferLength;

    private void MixSamplesUntil(int endSample)
    {
        // Add the whole sound of each note that begins before "endSample". The rest of a long note waits in the buffers until its samples are read.
        while (notes.Length > 0)
        {
            // After the last note, the song begins again.
            if (nextNoteIndex == notes.Length) (nextNoteIndex, repetitionStartSample) = (0, repetitionStartSample + LengthSamples);
            if (GetSampleNumber(notes[nextNoteIndex].Start) >= endSample) break;
            notes[nextNoteIndex].Instrument.Play(notes[nextNoteIndex], this);
            nextNoteIndex++;
        }
        // Then add echo and reverb. Samples below 0 aren't heard. Their reverb only matters if it can still be heard when the loop begins.
        for (; mixedUntilSample < endSample; mixedUntilSample++)
        {
            if (echoDelaySamples > 0) AddEcho(mixedUntilSample);
            if (mixedUntilSample >= -ReverbWarmUpSamples) AddReverb(mixedUntilSample);
        }
    }

    private void AddEcho(int sample)
    {
        // Echoes come from the right and the left in turn. Each is half as loud as the one before. They repeat the sound that was sent to the reverb.
        var index = GetRingIndex(sample);
        for (var n = 1; n <= EchoCount; n++)
        {
            var side = n % 2 == 1 ? Right : Left;
            side[index] += 0.55f / (1 << n) * ReverbInput[GetRingIndex(sample - n * echoDelaySamples)];
        }
    }

    private void AddReverb(int sample)
    {
        var ringIndex = GetRingIndex(sample);
        // Eight delay lines repeat their sound again and again, like the walls of a hall. Each repetition is softer than the one before, and also
        // duller, because only a part of each change gets through. Audio engineers call this a feedback delay network.
        const float brightness = 0.45f, repeatedVolume = 0.84f;
        var sum = 0f;
        for (var k = 0; k < reverbOutputs.Length; k++)
        {
            filteredReverb[k] += brightness * (delayLines[k][delayPositions[k]] - filteredReverb[k]);
            reverbOutputs[k] = filteredReverb[k] * repeatedVolume;
            sum += reverbOutputs[k];
        }
        // Feed the outputs back into the delay lines, together with the new sound. Each line gets a mix of all eight, so that the repetitions
        // become dense. Subtracting 2/8 of the sum from each of the eight outputs keeps their total loudness the same.
        for (var k = 0; k < reverbOutputs.Length; k++)
        {
            delayLines[k][delayPositions[k]] = ReverbInput[ringIndex] + reverbOutputs[k] - sum / 4;
            if (++delayPositions[k] == ReverbDelaySamples[k]) delayPositions[k] = 0;
        }
        // Half of the lines are heard on the left, the other half on the right. Without the minus signs, very low frequencies would add up.
        Left[ringIndex] += ReverbVolume * (reverbOutputs[0] - reverbOutputs[2] + reverbOutputs[4] - reverbOutputs[6]);
        Right[ringIndex] += ReverbVolume * (reverbOutputs[1] - reverbOutputs[3] + reverbOutputs[5] - reverbOutputs[7]);
    }

    /// <summary>Clears samples that have been read, so that their memory can be used again. The input of the reverb is kept longer, for the echo.</summary>
    private void ClearSamplesUntil(int endSample)
    {
        for (; bufferClearedUntilSample < endSample; bufferClearedUntilSample++)
        {
            var index = GetRingIndex(bufferClearedUntilSample);
            Left[index] = Right[index] = ReverbInput[GetRingIndex(bufferClearedUntilSample - EchoCount * echoDelaySamples)] = 0;
        }
    }

    /// <summary>Compresses values above 0.6, so that they stay below 0.95.</summary>
    private static float SoftenPeak(float value)
    {
        const float knee = 0.6f, limit = 0.95f;
        var volume = Math.Abs(value);
        return volume < knee ? value : MathF.CopySign(knee + (limit - knee) * MathF.Tanh((volume - knee) / (limit - knee)), value);
    }

    private static void AddScaled(Span<float> buffer, ReadOnlySpan<float> wave, float volume)
    {
        // A Vector adds several samples at once. That matters, because most of the time is spent here. The rest follows one by one.
        var i = 0;
        for (; i <= wave.Length - Vector<float>.Count; i += Vector<float>.Count)
        {
            var sum = new Vector<float>(buffer[i..]) + volume * new Vector<float>(wave[i..]);
            sum.CopyTo(buffer[i..]);
        }
        for (; i < wave.Length; i++) buffer[i] += volume * wave[i];
    }
}
