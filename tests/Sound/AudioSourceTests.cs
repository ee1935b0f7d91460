using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Tests.Sound;

public sealed class AudioSourceTests : SoundTest
{
    private readonly AudioSource source;

    public AudioSourceTests() => source = SceneTree.Scene.Add<AudioSource>();

    [Fact]
    public void ASoundPlaysOnceToItsEndAndALoopGoesRoundWithoutASeam()
    {
        Hear();
        source.Clip = AudioClip.Of("steps", 2, [1000, 2000, 3000, 4000]);
        source.Play();
        Assert.True(source.IsPlaying);
        AssertLevels([1000, 2000, 3000, 4000, 0, 0], Hear());
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        // It swells for a block.
        Hear();
        AssertLevels([1000, 2000, 3000, 4000, 1000, 2000], Hear());
        AssertLevels([1000, 2000, 3000, 4000], Hear());
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void NothingEverJumpsExceptASoundThatStarts()
    {
        (source.Clip, source.Loop) = (Steady("tone", 16000, 10), true);
        source.Play();
        Hear();
        AssertSmooth(() => source.Volume = 0.3f, 0.3f);
        AssertSmooth(source.Pause, 0);
        AssertSmooth(source.Play, 0.3f);
        AssertSmooth(() => SceneTree.Pause(true), 0);
        AssertSmooth(() => SceneTree.Pause(false), 0.3f);
        AssertSmooth(source.Stop, 0);
    }

    [Fact]
    public void ASoundThatIsCutOffFadesUnderTheNextOne()
    {
        source.Clip = Steady("old", 8000, 10);
        source.Play();
        Hear();
        source.Clip = Steady("new", 16000, 10);
        source.Play();
        var block = Hear();
        Assert.Equal(24000, Level(block[0]), 100f);
        Assert.Equal(16000, Level(block[^1]), 100f);
    }

    [Fact]
    public void APausedSoundGoesOnWhereItWas()
    {
        var counting = new short[30000];
        for (var i = 0; i < counting.Length; i++) counting[i] = (short)i;
        source.Clip = AudioClip.Of("counting", 1, counting);
        source.Play();
        Hear();
        source.Pause();
        Hear(20);
        source.Play();
        Hear();
        var at = Level(Hear()[^1]);
        Assert.Equal(4 * AudioMixer.BlockLength / 2, at, 2f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatNobodyHeardInTimeIsForgottenExceptLoops(bool away)
    {
        var (cut, late, loop) = (source, SceneTree.Scene.Add<AudioSource>(), SceneTree.Scene.Add<AudioSource>());
        (cut.Clip, late.Clip, loop.Clip, loop.Loop) = (Steady("cut", 1000, 5), Steady("late", 2000, 5), Steady("loop", 4000, 5), true);
        cut.Play();
        loop.Play();
        Assert.Equal(5000, Level(Hear(2)[^1]), 1f);

        if (away) SceneTree.Pause(true);
        else late.Play();
        Calendar.Pass(60);
        if (away) SceneTree.Pause(false);
        Assert.Equal(4000, Level(Hear(2)[^1]), 1f);
        Assert.Equal((false, false, true), (cut.IsPlaying, late.IsPlaying, loop.IsPlaying));
        late.Play();
        Assert.Equal(6000, Level(Hear()[^1]), 1f);
    }

    [Fact]
    public void TenLoudBlowsAtOnceDontClip()
    {
        for (var i = 0; i < 10; i++)
        {
            var one = SceneTree.Scene.Add<AudioSource>();
            (one.Clip, one.Volume) = (Steady("blow", 20000, 0.05f), 1.4f);
            one.Play();
        }
        Assert.InRange(Hear().Max(), 0.9f, 0.99f);
        source.Clip = Steady("after", 10000, 5);
        source.Play();
        // The limiter lets go again.
        Assert.Equal(10000, Level(Hear(100)[^1]), 50f);
    }

    private static float Level(float sample) => sample * 32768;

    private static void AssertLevels(short[] expected, float[] block) =>
        Assert.Equal(expected.Select(v => (float)v), block.Take(expected.Length).Select(Level));

    private void AssertSmooth(Action change, float volumeAfter)
    {
        var before = Hear()[^1];
        change();
        var block = Hear();
        var last = before;
        for (var i = 0; i < block.Length; i += 2)
        {
            Assert.InRange(Math.Abs(block[i] - last), 0, 0.003f);
            last = block[i];
        }
        Assert.Equal(16000 * volumeAfter, Level(Hear()[0]), 50f);
    }
}
