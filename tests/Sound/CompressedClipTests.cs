using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Tests.Sound;

public sealed class CompressedClipTests : SoundTest
{
    /// <summary>The sounds return the value of each sample by its index.</summary>
    public static TheoryData<string, Func<int, double>> Sounds => new()
    {
        { "a soft tone", static i => 300 * Math.Sin(i * 0.05) },
        { "a loud chord", static i => 12000 * Math.Sin(i * 0.031) + 9000 * Math.Sin(i * 0.4) + 6000 * Math.Sin(i * 0.9) },
        { "the whole range", static i => i / 50 % 2 == 0 ? short.MaxValue : short.MinValue },
        { "noise that rings out", static i => new Random(i).Next(-20000, 20000) * Math.Exp(-i / 900.0) },
        { "silence", static _ => 0 },
    };

    [Theory]
    [MemberData(nameof(Sounds))]
    public void ACompressedClipSoundsLikeTheOriginal(string name, Func<int, double> sound)
    {
        // At this length, the sound ends in the middle of a block, both of the compression and of the mixer.
        const int Length = 3001;
        // The right ear hears the same as the left one, but from another part of the sound.
        const int RightOffset = 700;
        var samples = new short[2 * Length];
        for (var i = 0; i < Length; i++)
        {
            samples[2 * i] = (short)sound(i);
            samples[2 * i + 1] = (short)sound(i + RightOffset);
        }
        var original = RecordClip(AudioClip.FromSamples(name, channels: 2, samples));
        // Compress requests the samples in several blocks. A frame is a pair of samples, one for each ear.
        var compressed = RecordClip(AudioClip.Compress(
            name, channels: 2, Length, (firstFrame, target) => samples.AsSpan(2 * firstFrame, target.Length).CopyTo(target)));

        // The error may have a thousandth of the sound's energy, which is 30 dB less.
        double signal = 0, error = 0;
        for (var i = 0; i < original.Length; i++)
        {
            signal += original[i] * original[i];
            error += Math.Pow(original[i] - compressed[i], 2);
        }
        Assert.True(error <= signal / 1000, $"{10 * Math.Log10(signal / error):0} dB");
    }

    /// <summary>Plays the clip as a loop, and returns the first ten blocks.</summary>
    private float[] RecordClip(AudioClip clip)
    {
        var source = SceneTree.SceneRoot.Add<AudioSource>();
        source.Clip = clip;
        source.IsLooping = true;
        source.Play();
        float[] recorded = [.. Enumerable.Range(0, 10).SelectMany(_ => MixBlocks().ToArray())];
        source.Stop();
        // Let the sound fade out, so that it isn't in the next recording.
        MixBlocks(3);
        return recorded;
    }
}
