using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Tests.Sound;

public sealed class AudioSourceTests : SoundTest
{
    private readonly AudioSource source;

    public AudioSourceTests() => source = SceneTree.Scene.Add<AudioSource>();

    [Fact]
    public void ASoundPlaysOnceAndALoopRepeatsWithoutAGap()
    {
        MixBlocks();
        source.Clip = AudioClip.FromSamples("steps", 2, [1000, 2000, 3000, 4000]);
        source.Play();
        Assert.True(source.IsPlaying);
        AssertLevels([1000, 2000, 3000, 4000, 0, 0], MixBlocks());
        Assert.False(source.IsPlaying);

        source.IsLooping = true;
        source.Play();
        // A loop fades in during its first block.
        MixBlocks();
        AssertLevels([1000, 2000, 3000, 4000, 1000, 2000], MixBlocks());
        AssertLevels([1000, 2000, 3000, 4000], MixBlocks());
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void VolumeChangesAndPausesNeverClick()
    {
        (source.Clip, source.IsLooping) = (CreateConstantClip("tone", 16000, 10), true);
        source.Play();
        MixBlocks();
        AssertSmooth(() => source.Volume = 0.3f, 0.3f);
        AssertSmooth(source.Pause, 0);
        AssertSmooth(source.Play, 0.3f);
        AssertSmooth(() => SceneTree.NotifyPause(true), 0);
        AssertSmooth(() => SceneTree.NotifyPause(false), 0.3f);
        AssertSmooth(source.Stop, 0);
    }

    [Fact]
    public void AReplacedSoundFadesOutUnderTheNextOne()
    {
        source.Clip = CreateConstantClip("old", 8000, 10);
        source.Play();
        MixBlocks();
        source.Clip = CreateConstantClip("new", 16000, 10);
        source.Play();
        var block = MixBlocks();
        Assert.Equal(24000, ToSampleValue(block[0]), 100f);
        Assert.Equal(16000, ToSampleValue(block[^1]), 100f);
    }

    [Fact]
    public void APausedSoundContinuesWhereItStopped()
    {
        var counting = new short[30000];
        for (var i = 0; i < counting.Length; i++) counting[i] = (short)i;
        source.Clip = AudioClip.FromSamples("counting", 1, counting);
        source.Play();
        MixBlocks();
        source.Pause();
        MixBlocks(20);
        source.Play();
        MixBlocks();
        var at = ToSampleValue(MixBlocks()[^1]);
        Assert.Equal(4 * AudioMixer.BlockLength / 2, at, 2f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SoundsThatCouldntBePlayedInTimeAreSkippedExceptLoops(bool away)
    {
        var (cut, late, loop) = (source, SceneTree.Scene.Add<AudioSource>(), SceneTree.Scene.Add<AudioSource>());
        (cut.Clip, late.Clip, loop.Clip, loop.IsLooping) = (CreateConstantClip("cut", 1000, 5), CreateConstantClip("late", 2000, 5), CreateConstantClip("loop", 4000, 5), true);
        cut.Play();
        loop.Play();
        Assert.Equal(5000, ToSampleValue(MixBlocks(2)[^1]), 1f);

        if (away) SceneTree.NotifyPause(true);
        else late.Play();
        Calendar.Advance(60);
        if (away) SceneTree.NotifyPause(false);
        Assert.Equal(4000, ToSampleValue(MixBlocks(2)[^1]), 1f);
        Assert.Equal((false, false, true), (cut.IsPlaying, late.IsPlaying, loop.IsPlaying));
        late.Play();
        Assert.Equal(6000, ToSampleValue(MixBlocks()[^1]), 1f);
    }

    [Fact]
    public void TenLoudSoundsAtOnceDontClip()
    {
        for (var i = 0; i < 10; i++)
        {
            var one = SceneTree.Scene.Add<AudioSource>();
            (one.Clip, one.Volume) = (CreateConstantClip("blow", 20000, 0.05f), 1.4f);
            one.Play();
        }
        Assert.InRange(MixBlocks().Max(), 0.9f, 0.99f);
        source.Clip = CreateConstantClip("after", 10000, 5);
        source.Play();
        // The limiter has returned to the normal volume.
        Assert.Equal(10000, ToSampleValue(MixBlocks(100)[^1]), 50f);
    }

    private static float ToSampleValue(float sample) => sample * 32768;

    private static void AssertLevels(short[] expected, float[] block) =>
        Assert.Equal(expected.Select(v => (float)v), block.Take(expected.Length).Select(ToSampleValue));

    private void AssertSmooth(Action change, float volumeAfter)
    {
        var before = MixBlocks()[^1];
        change();
        var block = MixBlocks();
        var last = before;
        for (var i = 0; i < block.Length; i += 2)
        {
            Assert.InRange(Math.Abs(block[i] - last), 0, 0.003f);
            last = block[i];
        }
        Assert.Equal(16000 * volumeAfter, ToSampleValue(MixBlocks()[0]), 50f);
    }
}
