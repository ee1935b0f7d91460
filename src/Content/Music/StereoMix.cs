using System.Runtime.InteropServices;
using Lampwarren.Content.Sounds;

namespace Lampwarren.Content.Music;

// The mix is created block by block while it is read, so that it needs little memory. Three ring buffers hold only the part of the
// song that still changes: left, right, and the input of the reverb. GetRingIndex finds a sample in them.
//
// Mixing begins several seconds before sample 0, with the end of the song. So the end still rings at the beginning, and the loop
// has no seam. Samples before the loop have negative numbers.

/// <summary>Mixes the notes of a song into a stereo loop, with echo and reverb.</summary>
public sealed unsafe class StereoMix : IDisposable
{
    /// <summary>Number of samples that are mixed in one step.</summary>
    private const int BlockSamples = 4096;

    /// <summary>Length of the longest note that can be mixed: 6.5 seconds.</summary>
    private const int LongestNoteSamples = 13 * SfxSynth.Rate / 2;

    /// <summary>The reverb starts this long before the loop, so that the first notes already have the reverb of the last ones.</summary>
    private const int ReverbWarmUpSamples = 3 * SfxSynth.Rate;

    private const float ReverbVolume = 0.3f;

    /// <summary>Factor for the difference between left and right. Above 1, the instruments seem farther apart.</summary>
    private const float StereoWidth = 1.6f;

    /// <summary>Lengths of the reverb's delay lines. They are prime numbers, so that the repetitions of two lines rarely coincide.</summary>
    private static readonly int[] ReverbDelaySamples = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];

    private readonly Note[] notes;
    private readonly int echoDelaySamples, ringBufferLength;

    // Native memory, because the managed heap would keep these megabytes for minutes after the song has been rendered.
    private readonly float* ringMemory;
    private float* noteMemory;
    private int longestNoteSoFar;

    // Sample numbers: the beginning of the repetition that is being played, the end of the mixed part, and the end of the part whose
    // memory was cleared for later samples.
    private int cycleStart, mixedUntil, clearedUntil;
    private int nextNoteIndex;

    private readonly float[][] delayLines = [.. ReverbDelaySamples.Select(static t => new float[t])];
    private readonly int[] delayPositions = new int[ReverbDelaySamples.Length];

    // The present output of each delay line: after its low-pass filter, and after it was made softer as well.
    private readonly float[] filtered = new float[ReverbDelaySamples.Length], outputs = new float[ReverbDelaySamples.Length];

    /// <param name="length">Length of the loop in samples.</param>
    /// <param name="notes">All notes of the song.</param>
    /// <param name="echo">Seconds from one echo to the next, or 0 for no echo.</param>
    public StereoMix(int length, IEnumerable<Note> notes, float echo)
    {
        LengthSamples = length;
        this.notes = [.. notes.OrderBy(static n => n.Start)];
        echoDelaySamples = (int)(echo * SfxSynth.Rate);
        ringBufferLength = 4 * echoDelaySamples + LongestNoteSamples + BlockSamples;
        ringMemory = (float*)NativeMemory.AllocZeroed((nuint)ringBufferLength * 3, sizeof(float));
        clearedUntil = mixedUntil = -ReverbWarmUpSamples - LongestNoteSamples;
        while (cycleStart > mixedUntil) cycleStart -= length;
        while (nextNoteIndex < this.notes.Length && GetSampleNumber(this.notes[nextNoteIndex].Start) < mixedUntil) nextNoteIndex++;
    }

    public int LengthSamples { get; }

    private Span<float> Left => new(ringMemory, ringBufferLength);

    private Span<float> Right => new(ringMemory + ringBufferLength, ringBufferLength);

    /// <summary>The sound that is sent to echo and reverb.</summary>
    private Span<float> ReverbInput => new(ringMemory + 2L * ringBufferLength, ringBufferLength);

    public void Dispose()
    {
        NativeMemory.Free(ringMemory);
        NativeMemory.Free(noteMemory);
    }

    /// <summary>Returns a buffer of zeros for the next note. All notes share the same memory, because a song has thousands of them.</summary>
    public Span<float> GetClearedBuffer(int samples)
    {
        if (longestNoteSoFar < samples)
        {
            longestNoteSoFar = samples;
            noteMemory = (float*)NativeMemory.Realloc(noteMemory, (nuint)samples * sizeof(float));
        }
        var buffer = new Span<float>(noteMemory, samples);
        buffer.Clear();
        return buffer;
    }

    /// <summary>Adds a rendered note. It starts at a time in seconds after the beginning of the song.</summary>
    public void Add(ReadOnlySpan<float> wave, float startSeconds, float volume, float pan, float reverb)
    {
        if (wave.Length > LongestNoteSamples) throw new ArgumentException("The note is too long.");
        var index = GetRingIndex(GetSampleNumber(startSeconds));
        while (!wave.IsEmpty)
        {
            var part = wave[..Math.Min(wave.Length, ringBufferLength - index)];
            AddScaled(Left[index..], part, volume * MathF.Sqrt(1 - pan));
            AddScaled(Right[index..], part, volume * MathF.Sqrt(1 + pan));
            AddScaled(ReverbInput[index..], part, volume * reverb);
            wave = wave[part.Length..];
            index = 0;
        }
    }

    /// <summary>
    /// Reads the next samples, beginning with sample "from". Left and right alternate. Rare peaks are softened instead of clipped.
    /// Each sample can be read only once, because its memory is used again.
    /// </summary>
    public void Read(int from, float gain, Span<short> samples)
    {
        var end = from + samples.Length / 2;
        while (mixedUntil < end)
        {
            ClearUntil(Math.Min(mixedUntil, from));
            MixUntil(mixedUntil < 0 ? Math.Min(mixedUntil + BlockSamples, 0) : Math.Min(mixedUntil + BlockSamples, LengthSamples));
        }
        Span<float> left = Left, right = Right;
        for (int i = from, to = 0; i < end; i++)
        {
            var index = GetRingIndex(i);
            // "middle" is what both channels have in common, "side" is their difference from it.
            float middle = (left[index] + right[index]) / 2, side = StereoWidth * (left[index] - middle);
            samples[to++] = (short)MathF.Round(SoftenPeak((middle + side) * gain) * short.MaxValue);
            samples[to++] = (short)MathF.Round(SoftenPeak((middle - side) * gain) * short.MaxValue);
        }
    }

    /// <summary>Returns the number of the sample at a time of the song. The time is in seconds, and the sample belongs to the current repetition.</summary>
    private int GetSampleNumber(float start) => cycleStart + (int)(start * SfxSynth.Rate);

    /// <summary>Returns the position of a sample in the ring buffers.</summary>
    private int GetRingIndex(int sample) => (sample % ringBufferLength + ringBufferLength) % ringBufferLength;

    /// <summary>Plays all notes that begin before a sample, then adds echo and reverb up to there.</summary>
    private void MixUntil(int end)
    {
        while (notes.Length > 0)
        {
            // After the last note, the song begins again.
            if (nextNoteIndex == notes.Length) (nextNoteIndex, cycleStart) = (0, cycleStart + LengthSamples);
            if (GetSampleNumber(notes[nextNoteIndex].Start) >= end) break;
            notes[nextNoteIndex].Instrument.Play(notes[nextNoteIndex], this);
            nextNoteIndex++;
        }
        for (; mixedUntil < end; mixedUntil++)
        {
            if (echoDelaySamples > 0) AddEcho(mixedUntil);
            if (mixedUntil >= -ReverbWarmUpSamples) AddReverb(GetRingIndex(mixedUntil));
        }
    }

    /// <summary>Adds four echoes. Each is softer than the one before, and they alternate between right and left.</summary>
    private void AddEcho(int sample)
    {
        var index = GetRingIndex(sample);
        for (var n = 1; n <= 4; n++)
        {
            var side = n % 2 == 1 ? Right : Left;
            side[index] += 0.55f / (1 << n) * ReverbInput[GetRingIndex(sample - n * echoDelaySamples)];
        }
    }

    /// <summary>Adds the reverb of a hall. It consists of eight delay lines, each of which also receives the output of the others.</summary>
    private void AddReverb(int index)
    {
        var sum = 0f;
        // Each repetition is softer and duller than the one before.
        for (var k = 0; k < outputs.Length; k++)
        {
            filtered[k] += 0.45f * (delayLines[k][delayPositions[k]] - filtered[k]);
            outputs[k] = filtered[k] * 0.84f;
            sum += outputs[k];
        }
        // Feed the outputs back into the delay lines, together with the new sound.
        for (var k = 0; k < outputs.Length; k++)
        {
            delayLines[k][delayPositions[k]] = ReverbInput[index] + outputs[k] - sum / 4;
            if (++delayPositions[k] == ReverbDelaySamples[k]) delayPositions[k] = 0;
        }
        // Half of the lines are heard on the left, the other half on the right.
        Left[index] += ReverbVolume * (outputs[0] - outputs[2] + outputs[4] - outputs[6]);
        Right[index] += ReverbVolume * (outputs[1] - outputs[3] + outputs[5] - outputs[7]);
    }

    /// <summary>Clears samples that have been read, so that their memory can be used again. The input of the reverb is kept longer, for the echo.</summary>
    private void ClearUntil(int end)
    {
        for (; clearedUntil < end; clearedUntil++)
        {
            var index = GetRingIndex(clearedUntil);
            Left[index] = Right[index] = ReverbInput[GetRingIndex(clearedUntil - 4 * echoDelaySamples)] = 0;
        }
    }

    /// <summary>Compresses values above 0.6, so that they stay below 0.95.</summary>
    private static float SoftenPeak(float value)
    {
        const float knee = 0.6f, limit = 0.95f;
        var volume = Math.Abs(value);
        return volume < knee ? value : MathF.CopySign(knee + (limit - knee) * MathF.Tanh((volume - knee) / (limit - knee)), value);
    }

    /// <summary>Adds a wave to a buffer. It calculates several samples at once, because most of the time is spent here.</summary>
    private static void AddScaled(Span<float> buffer, ReadOnlySpan<float> wave, float volume)
    {
        var i = 0;
        for (; i <= wave.Length - Vector<float>.Count; i += Vector<float>.Count)
        {
            var sum = new Vector<float>(buffer[i..]) + volume * new Vector<float>(wave[i..]);
            sum.CopyTo(buffer[i..]);
        }
        for (; i < wave.Length; i++) buffer[i] += volume * wave[i];
    }
}
