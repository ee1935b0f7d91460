/*
 * Tests effects and loops by listening to the mixed output. Each test fills the bank with clips of
 * constant level, starts them through GameSfx and mixes blocks. Levels of simultaneous sounds add
 * up, so one sample tells which clips play and how loudly, while Busy counts the effects without
 * the loops. The bank must be set before anything plays, and after sounds are switched off or the
 * time scale changes, a frame runs before the level is measured.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Sound;

public sealed class GameSfxTests : SoundTest
{
    [Fact]
    public void TheEleventhEffectStopsTheOldest()
    {
        // The level of each effect is a power of two, so their sum shows as a binary number which effects are playing.
        UseBank([.. Enumerable.Range(0, 12).Select(i => ("sfx", CreateConstantClip("e" + i, (short)(1 << i), seconds: 1)))]);
        for (var i = 0; i < 10; i++) GameSfx.Play("e" + i);
        Assert.Equal(10, GameSfx.Busy);
        // Clips e0 to e9 add up to 1 + 2 + ... + 512 = 1023, which is ten set bits.
        Assert.Equal(0b11_1111_1111, GetLevelOfPlayingSounds());
        RunFrames();
        GameSfx.Play("e10");
        Assert.Equal(10, GameSfx.Busy);
        // The lowest bit is gone and bit 10 is new: 1023 - 1 + 1024 = 2046. Busy alone couldn't
        // show which effect had to make room.
        Assert.Equal(0b111_1111_1110, GetLevelOfPlayingSounds());
        // Now the second effect is the oldest.
        GameSfx.Play("e11");
        Assert.Equal(0b1111_1111_1100, GetLevelOfPlayingSounds());
    }

    // Most effects can be repeated after 0.03 or 0.05 seconds.
    [Theory]
    [InlineData("hit", 0.02f, 1)]
    [InlineData("hit", 0.03f, 2)]
    [InlineData("stone", 0.04f, 1)]
    [InlineData("stone", 0.05f, 2)]
    [InlineData("missing", 1, 0)]
    public void TheSameEffectIsntRepeatedTooSoon(string name, float secondsBetween, int playingCount)
    {
        // No clip is called "missing", so that case expects a count of 0 even after a full second.
        UseBank(("sfx", CreateConstantClip("hit", level: 100, seconds: 1)), ("sfx", CreateConstantClip("stone", level: 100, seconds: 1)));
        // Also test this 9000 seconds after the start, when floats are less exact.
        RunFrames(1, step: 9000);
        GameSfx.Play(name);
        // The game is paused, but the time between two sounds goes on.
        Clock.TimeScale = 0;
        // One frame lasts exactly as long as the wait, so the second call comes at the tested
        // interval.
        RunFrames(1, step: secondsBetween);
        GameSfx.Play(name);
        // The clips last a second, so after these short waits the first one is still busy. A
        // refused repetition leaves 1, an accepted one makes 2.
        Assert.Equal(playingCount, GameSfx.Busy);
    }

    /// <summary>
    /// The volume is kept between 0.3 and 1.4. A request of 0 is still heard at level 300, 0.7
    /// passes unchanged as 700, and 2 is cut to 1400.
    /// </summary>
    [Theory]
    [InlineData(0, 0.3f)]
    [InlineData(0.7f, 0.7f)]
    [InlineData(2, 1.4f)]
    public void TheVolumeOfAnEffectIsLimited(float requestedVolume, float playedVolume)
    {
        UseBank(("sfx", CreateConstantClip("hit", level: 1000, seconds: 1)));
        GameSfx.Play("hit", requestedVolume);
        Assert.Equal(1000 * playedVolume, GetLevelOfPlayingSounds(), 1f);
    }

    [Fact]
    public void ALoopKeepsItsVolumeUntilItIsStopped()
    {
        // A clip of 0.01 seconds would soon run out if it played only once, so the later levels
        // depend on its repetition.
        UseBank(("loop", CreateConstantClip("wind", level: 1000, seconds: 0.01f)), ("loop", CreateConstantClip("fuse", level: 10, seconds: 0.01f)));
        GameSfx.Loop("wind", shouldPlay: true, volume: 0.5f);
        // The wind already plays, so this doesn't change its volume.
        GameSfx.Loop("wind", shouldPlay: true, volume: 1);
        GameSfx.Loop("fuse", shouldPlay: true);
        // Loops don't count as effects.
        Assert.Equal(0, GameSfx.Busy);
        // The wind gives 1000 * 0.5 and the fuse 10 at its default volume, together 510. If the
        // second call had changed the wind, the sum would be 1010.
        Assert.Equal(1000 / 2 + 10, GetLevelOfPlayingSounds());
        GameSfx.Loop("wind", shouldPlay: false);
        Assert.Equal(10, GetLevelOfPlayingSounds());
        GameSfx.StopLoops();
        Assert.Equal(0, GetLevelOfPlayingSounds());
    }

    [Fact]
    public void SwitchingSoundsOffStopsLoopsAndPreventsEffects()
    {
        UseBank(("sfx", CreateConstantClip("hit", level: 1000, seconds: 1)), ("loop", CreateConstantClip("wind", level: 100, seconds: 1)));
        // The switch for sounds is an option in the save data, so a save has to exist before the
        // test changes it.
        TestSave.CreateInMemory();
        GameSfx.Loop("wind", shouldPlay: true);
        UserDataManager.Instance.Data.Option.SfxOn = false;
        GameSfx.Play("hit");
        RunFrames();
        Assert.Equal(0, GetLevelOfPlayingSounds());
        // Requesting the loop again must not bring it back while sounds are off.
        GameSfx.Loop("wind", shouldPlay: true);
        Assert.Equal(0, GetLevelOfPlayingSounds());
        UserDataManager.Instance.Data.Option.SfxOn = true;
        GameSfx.Play("hit");
        GameSfx.Loop("wind", shouldPlay: true);
        // Both sounds were requested again after switching on, so their levels add up to 1000 +
        // 100.
        Assert.Equal(1100, GetLevelOfPlayingSounds());
    }

    [Fact]
    public void ALoopIsSilentWhileTheGameIsPausedAndThenContinues()
    {
        UseBank(("loop", CreateConstantClip("wind", level: 100, seconds: 1)), ("loop", CreateConstantClip("fuse", level: 10, seconds: 1)));
        GameSfx.Loop("wind", shouldPlay: true);
        GameSfx.Loop("fuse", shouldPlay: true);
        Assert.Equal(110, GetLevelOfPlayingSounds());
        Clock.TimeScale = 0;
        RunFrames();
        Assert.Equal(0, GetLevelOfPlayingSounds());
        // The fuse is stopped during the pause, so only the wind may return afterwards, with 100
        // instead of 110.
        GameSfx.Loop("fuse", shouldPlay: false);
        Clock.TimeScale = 1;
        RunFrames();
        Assert.Equal(100, GetLevelOfPlayingSounds());
    }

    /// <summary>
    /// Ore takes precedence over the wall's type, so dirt with ore gives "break_ore". The last flag
    /// chooses between a "break" and a "mine" sound.
    /// </summary>
    [Theory]
    [InlineData(WallType.Rock, false, true, "break_stone")]
    [InlineData(WallType.Plank, false, false, "mine_wood")]
    [InlineData(WallType.Dirt, true, true, "break_ore")]
    [InlineData(WallType.None, false, false, "mine_stone")]
    public void HittingAWallPlaysTheSoundOfItsMaterial(WallType type, bool ore, bool broke, string name)
    {
        string[] names = ["break_stone", "mine_wood", "break_ore", "mine_stone"];
        // Only the expected clip has level 1. A wrong clip would give 2, and an extra one at least
        // 3.
        UseBank([.. names.Select(n => ("sfx", CreateConstantClip(n, (short)(n == name ? 1 : 2), seconds: 1)))]);
        GameSfx.Wall(type, ore, broke);
        Assert.Equal(1, GetLevelOfPlayingSounds());
    }

    [Fact]
    public void WithoutASoundFileTheGameIsSilent()
    {
        // With no file at this path, effects, loops and music must all be ignored without an
        // exception.
        SfxBank.FilePath = "/nowhere";
        GameSfx.Play("hit");
        GameSfx.Loop("wind", shouldPlay: true);
        GameMusic.Want("camp");
        RunFrames(3);
        Assert.Equal(0, GameSfx.Busy);
        Assert.Equal(0, GetLevelOfPlayingSounds());
    }

    /// <summary>Returns the level of all playing sounds together, after fades have ended.</summary>
    private int GetLevelOfPlayingSounds() => (int)MathF.Round(ToSixteenBitSample(MixBlocks(2)[^1]));
}
