using Lampwarren.Content.Sounds;

namespace Lampwarren.Tests.Sound;

public sealed class SfxSynthTests
{
    [Theory]
    [InlineData(0, 883)]
    [InlineData(0.3f, 75853)]
    public void ARenderedSoundIncludesItsEcho(float rev, int samples)
    {
        var s = new SfxSynth(1);
        if (rev > 0) s.Tone(0, 440, 440, 0.2f, 0.5f, reverb: rev);
        Assert.Equal(samples, s.Render().Length, 1f);
    }

    [Theory]
    [InlineData(-0.1f, 0.1f, 0)]
    [InlineData(0.05f, 0.1f, 0.5f)]
    [InlineData(0.5f, 0, 0.0008f)]
    [InlineData(0.51f, 0, 0.0008f)]
    public void AnEnvelopeRisesAndThenFalls(float t, float at, float level) =>
        Assert.Equal(level, SfxSynth.Env(t, 1, at, 0.5f), 0.00001f);

    [Fact]
    public void ToneAndNoiseHaveTheRequestedVolumeAndPitch()
    {
        var s = new SfxSynth(1);
        s.Tone(0, 441, 441, 10, 1, attack: 0.001f);
        var tone = s.Render();
        Assert.Equal(0.55f, tone[..2000].Max(), 0.01f);
        Assert.Equal(44, Crossings(tone[..4410]));

        // The frequency of a sweep never falls below 20 Hz.
        s = new SfxSynth(1);
        s.Tone(0, 5000, 5, 0.1f, 1);
        s.Tone(0.1f, 5, 5, 1, 1);
        Assert.InRange(Crossings(s.Render()[4410..]), 8, 22);

        s = new SfxSynth(1);
        s.Noise(0, 0.9f, 1, 1000, 1000, 10);
        var noise = s.Render();
        Assert.InRange(Crossings(noise[..4410]), 80, 140);
        // Noise lasts half a second at most.
        Assert.InRange(noise[(int)(0.55f * SfxSynth.Rate)..].Max(), 0, 0.01f);
    }

    [Fact]
    public void TheEchoAtTheEndOfALoopContinuesAtItsStart()
    {
        var s = new SfxSynth(1);
        s.Tone(0.15f, 441, 441, 0.1f, 0.5f, attack: 0.05f);
        var loop = s.RenderLoop(0.2f);
        Assert.Equal(8820, loop.Length);
        Assert.InRange(loop[..400].Max(), 0.1f, 0.3f);
        Assert.InRange(Math.Abs(loop[0] - loop[^1]), 0, 0.02f);
    }

    [Fact]
    public void EverySoundHasItsShortestTimeBetweenTwoPlays()
    {
        (float Gap, string Names)[] gaps =
        [
            (0.03f, "hit"),
            (0.05f, "hitBig kill pop spikeHit"),
            (0.06f, "swing toss fireDrop beamStrike starBoom icicle stingShot seedPop spit"),
            (0.07f, "magic"),
            (0.08f, "clank slam explode spikeUp fireShot fireBoom bloodDrop crystalRise spikeShot splat"),
            (0.1f, "killBig blinkOut blinkIn iceCrack beeBuzz beeDash honeyPop jump boing shrinePure"),
            (0.12f, "hurt"),
            (0.15f, "lockOn shockwave beam frost dash"),
            (0.2f, "slamBig batFlap batSwarm fireBoomBig ringPulse tick roll buzzWarn burst vine"),
            (0.3f, "windShift batScreech drain beamCharge iceBoom wingBuzz honeyCast inflate shrineClean"),
            (0.4f, "bigFlap iceCast snort missionReward"),
            (0.5f, "roar rumble windIn breathWarn judgeBeam campLevelUp forgeCraft lanternCraft"),
            (0.6f, "avalanche dizzy"),
            (0.8f, "chargeUp"),
            (1, "darkDrone eclipseBoom shrine bless"),
        ];
        var expected = gaps.SelectMany(g => g.Names.Split(' ').Select(n => (n, g.Gap))).ToDictionary();
        foreach (var word in "soil sand moss stone ice honey wood lava quartz ore".Split(' '))
            (expected["mine_" + word], expected["break_" + word]) = (0.04f, 0.05f);
        Assert.Equal(99, expected.Count);
        Assert.Equal(expected.OrderBy(e => e.Key), SfxSynth.Sounds.ToDictionary(s => s.Key, s => s.Value.Gap).OrderBy(e => e.Key));
    }

    private static int Crossings(float[] wave) => wave.Zip(wave.Skip(1)).Count(p => p.First < 0 && p.Second >= 0);
}
