using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Tests.Sound;

public sealed class CompressedClipTests : SoundTest
{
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
        // Choose a length at which the sound ends in the middle of a block, both of the compression and of the mixer.
        short[] plain = [.. Enumerable.Range(0, 2 * 3001).Select(i => (short)sound(i % 2 == 0 ? i / 2 : i / 2 + 700))];
        float[] want = RecordClip(AudioClip.FromSamples(name, 2, plain)), heard = RecordClip(AudioClip.Compress(name, 2, 3001, (at, to) => plain.AsSpan(2 * at, to.Length).CopyTo(to)));
        double loud = 0, off = 0;
        for (var i = 0; i < want.Length; i++) (loud, off) = (loud + want[i] * want[i], off + Math.Pow(want[i] - heard[i], 2));
        Assert.True(off <= loud / 1000, $"{10 * Math.Log10(loud / off):0} dB");
    }

    private float[] RecordClip(AudioClip clip)
    {
        var source = SceneTree.Scene.Add<AudioSource>();
        (source.Clip, source.IsLooping) = (clip, true);
        source.Play();
        float[] heard = [.. Enumerable.Range(0, 10).SelectMany(_ => MixBlocks().ToArray())];
        source.Stop();
        MixBlocks(3);
        return heard;
    }
}
