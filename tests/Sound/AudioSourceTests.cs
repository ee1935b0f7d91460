using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Tests.Sound;

public sealed class AudioSourceTests : SoundTest
{
    private const short ToneLevel = 16000;

    private readonly AudioSource source;

    public AudioSourceTests() => source = SceneTree.SceneRoot.Add<AudioSource>();

    [Fact]
    public void ASoundPlaysOnceAndALoopRepeatsWithoutAGap()
    {
        // This tells the game that a device plays the sound. Without one, a sound would end at once.
        MixBlocks();
        // Two samples for the left ear and two for the right one, alternately.
        source.Clip = AudioClip.FromSamples("steps", channels: 2, [1000, 2000, 3000, 4000]);
        source.Play();
        Assert.True(source.IsPlaying);
        AssertLevels([1000, 2000, 3000, 4000, 0, 0], MixBlocks());
        Assert.False(source.IsPlaying);

        source.IsLooping = true;
        source.Play();
        // A loop fades in during its first block. The length of a block is a multiple of four, so each one begins with the first sample.
        MixBlocks();
        AssertLevels([1000, 2000, 3000, 4000, 1000, 2000], MixBlocks());
        AssertLevels([1000, 2000, 3000, 4000], MixBlocks());
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void VolumeChangesAndPausesNeverClick()
    {
        source.Clip = CreateConstantClip("tone", ToneLevel, seconds: 10);
        source.IsLooping = true;
        source.Play();
        MixBlocks();
        AssertSmooth(() => source.Volume = 0.3f, volumeAfter: 0.3f);
        AssertSmooth(source.Pause, volumeAfter: 0);
        AssertSmooth(source.Play, volumeAfter: 0.3f);
        AssertSmooth(() => SceneTree.NotifyPause(paused: true), volumeAfter: 0);
        AssertSmooth(() => SceneTree.NotifyPause(paused: false), volumeAfter: 0.3f);
        AssertSmooth(source.Stop, volumeAfter: 0);
    }

    [Fact]
    public void AReplacedSoundFadesOutUnderTheNextOne()
    {
        source.Clip = CreateConstantClip("old", level: 8000, seconds: 10);
        source.Play();
        MixBlocks();
        source.Clip = CreateConstantClip("new", level: 16000, seconds: 10);
        source.Play();
        // At the beginning of the block both sounds are heard, at its end only the new one.
        var block = MixBlocks();
        Assert.Equal(8000 + 16000, ToSixteenBitSample(block[0]), 100f);
        Assert.Equal(16000, ToSixteenBitSample(block[^1]), 100f);
    }

    [Fact]
    public void APausedSoundContinuesWhereItStopped()
    {
        // The samples count up, so their value tells the position in the sound.
        var counting = new short[30000];
        for (var i = 0; i < counting.Length; i++) counting[i] = (short)i;
        source.Clip = AudioClip.FromSamples("counting", channels: 1, counting);
        source.Play();
        MixBlocks();
        source.Pause();
        // The paused sound fades out during the first of these blocks. During the others, its position doesn't change.
        MixBlocks(20);
        source.Play();
        MixBlocks();
        var position = ToSixteenBitSample(MixBlocks()[^1]);
        // One block before the pause, one while it faded out, and two after the pause. Half of a block's samples are for each ear.
        Assert.Equal((1 + 1 + 2) * AudioMixer.BlockSamples / 2, position, 2f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SoundsThatCouldntBePlayedInTimeAreSkippedExceptLoops(bool isProgramPaused)
    {
        // Each sound has a level of its own, so the sum tells which of them are heard.
        var (interrupted, late, loop) = (source, SceneTree.SceneRoot.Add<AudioSource>(), SceneTree.SceneRoot.Add<AudioSource>());
        interrupted.Clip = CreateConstantClip("interrupted", level: 1000, seconds: 5);
        late.Clip = CreateConstantClip("late", level: 2000, seconds: 5);
        loop.Clip = CreateConstantClip("loop", level: 4000, seconds: 5);
        loop.IsLooping = true;
        interrupted.Play();
        loop.Play();
        Assert.Equal(1000 + 4000, ToSixteenBitSample(MixBlocks(2)[^1]), 1f);

        // No sound is mixed for a minute, because the program is paused or the device has stopped requesting samples. The game doesn't notice that
        // the device has stopped, so it starts another sound.
        if (isProgramPaused) SceneTree.NotifyPause(paused: true);
        else late.Play();
        ClockSource.Advance(60);
        if (isProgramPaused) SceneTree.NotifyPause(paused: false);
        // Only the loop continues. The other sounds would be heard a minute too late.
        Assert.Equal(4000, ToSixteenBitSample(MixBlocks(2)[^1]), 1f);
        Assert.False(interrupted.IsPlaying);
        Assert.False(late.IsPlaying);
        Assert.True(loop.IsPlaying);
        // New sounds are heard as usual.
        late.Play();
        Assert.Equal(2000 + 4000, ToSixteenBitSample(MixBlocks()[^1]), 1f);
    }

    [Fact]
    public void TenLoudSoundsAtOnceDontClip()
    {
        for (var i = 0; i < 10; i++)
        {
            var effect = SceneTree.SceneRoot.Add<AudioSource>();
            effect.Clip = CreateConstantClip("blow", level: 20000, seconds: 0.05f);
            effect.Volume = 1.4f;
            effect.Play();
        }
        // Together, the ten effects are far too loud, but the limiter keeps them below 1.
        Assert.InRange(MixBlocks().Max(), 0.9f, 0.99f);
        source.Clip = CreateConstantClip("after", level: 10000, seconds: 5);
        source.Play();
        // The limiter has returned to the normal volume.
        Assert.Equal(10000, ToSixteenBitSample(MixBlocks(100)[^1]), 50f);
    }

    private static void AssertLevels(short[] expected, float[] block) =>
        Assert.Equal(expected.Select(v => (float)v), block.Take(expected.Length).Select(ToSixteenBitSample));

    /// <summary>Makes a change while the tone plays, and checks that the level never jumps on its way to the new volume.</summary>
    private void AssertSmooth(Action change, float volumeAfter)
    {
        var before = MixBlocks()[^1];
        change();
        var block = MixBlocks();
        var last = before;
        // Samples for the left and the right ear alternate, so compare every second one. A larger difference than this would be heard as a click.
        for (var i = 0; i < block.Length; i += 2)
        {
            Assert.InRange(Math.Abs(block[i] - last), 0, 0.003f);
            last = block[i];
        }
        Assert.Equal(ToneLevel * volumeAfter, ToSixteenBitSample(MixBlocks()[0]), 50f);
    }
}
