using Lampwarren.Content.Sounds;

namespace Lampwarren.Tests.Sound;

public sealed class SfxSynthTests
{
    private const int SamplesPerSecond = 44100, SamplesPerTenthOfSecond = SamplesPerSecond / 10;

    [Theory]
    // Without any tone, there are only the 0.02 seconds of silence with which every sound ends.
    [InlineData(0, 0.02f * SamplesPerSecond)]
    // A tone of 0.2 seconds, whose echo needs another 1.5 seconds.
    [InlineData(0.3f, (0.2f + 0.02f + 1.5f) * SamplesPerSecond)]
    public void ARenderedSoundIncludesItsEcho(float reverb, float samples)
    {
        var s = new SfxSynth(1);
        if (reverb > 0) s.Tone(start: 0, fromHz: 440, toHz: 440, duration: 0.2f, volume: 0.5f, reverb: reverb);
        Assert.Equal(samples, s.Render().Length, 1f);
    }

    // The sound lasts half a second. Its volume rises to 1 during the attack, and then falls until the sound is nearly silent.
    [Theory]
    [InlineData(-0.1f, 0.1f, 0)]
    [InlineData(0.05f, 0.1f, 0.5f)]
    [InlineData(0.5f, 0, 0.0008f)]
    [InlineData(0.51f, 0, 0.0008f)]
    public void AnEnvelopeRisesAndThenFalls(float seconds, float attack, float expectedVolume) =>
        Assert.Equal(expectedVolume, SfxSynth.Env(seconds, volume: 1, attack, duration: 0.5f), 0.00001f);

    [Fact]
    public void AToneHasTheRequestedVolumeAndPitch()
    {
        var s = new SfxSynth(1);
        s.Tone(start: 0, fromHz: 441, toHz: 441, duration: 10, volume: 1, attack: 0.001f);
        var tone = s.Render();
        // The tone is loudest at its beginning. All sounds are reduced to 0.55 of their volume.
        Assert.Equal(0.55f, tone[..2000].Max(), 0.01f);
        // 441 waves per second are 44 in a tenth of a second.
        Assert.Equal(44, CountWaves(tone[..SamplesPerTenthOfSecond]));
    }

    [Fact]
    public void ASweepNeverEndsBelow20Hz()
    {
        var s = new SfxSynth(1);
        s.Tone(start: 0, fromHz: 5000, toHz: 5, duration: 0.1f, volume: 1);
        s.Tone(start: 0.1f, fromHz: 5, toHz: 5, duration: 1, volume: 1);
        // The second tone rises from 5 to 20 Hz, so it has about 11 waves in its second. If it stayed at 5 Hz, it would have only 5.
        Assert.InRange(CountWaves(s.Render()[SamplesPerTenthOfSecond..]), 8, 22);
    }

    [Fact]
    public void NoiseHasTheRequestedPitchAndLastsHalfASecondAtMost()
    {
        var s = new SfxSynth(1);
        s.Noise(start: 0, duration: 0.9f, volume: 1, fromHz: 1000, toHz: 1000, filterSharpness: 10);
        var noise = s.Render();
        // Around 1000 Hz, a tenth of a second has about 100 waves.
        Assert.InRange(CountWaves(noise[..SamplesPerTenthOfSecond]), 80, 140);
        Assert.InRange(noise[(int)(0.55f * SamplesPerSecond)..].Max(), 0, 0.01f);
    }

    [Fact]
    public void ASoundLongerThanItsLoopContinuesAtTheLoopsStart()
    {
        // The tone lasts from 0.15 to 0.25 seconds, but the loop ends at 0.2. So the rest of the tone must be heard at the loop's start.
        var s = new SfxSynth(1);
        s.Tone(start: 0.15f, fromHz: 441, toHz: 441, duration: 0.1f, volume: 0.5f, attack: 0.05f);
        var loop = s.RenderLoop(0.2f);
        Assert.Equal(SamplesPerSecond / 5, loop.Length);
        Assert.InRange(loop[..400].Max(), 0.1f, 0.3f);
        // The last sample and the first one are close together, so the loop doesn't click.
        Assert.InRange(Math.Abs(loop[0] - loop[^1]), 0, 0.02f);
    }

    [Fact]
    public void EverySoundHasAMinimumTimeBeforeItRepeats()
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

    /// <summary>Counts how often the sound rises through zero, which happens once in each wave.</summary>
    private static int CountWaves(float[] samples) => samples.Zip(samples.Skip(1)).Count(p => p.First < 0 && p.Second >= 0);
}
