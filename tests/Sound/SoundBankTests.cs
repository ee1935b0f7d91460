using Lampwarren.Bake.Checks;
using Lampwarren.Content.Songs;
using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Audio;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Sound;

public sealed class SoundBankTests
{
    private static readonly IReadOnlyList<(string Group, AudioClip Clip)> Clips = SoundCheck.GetAllSounds();

    [Fact]
    public void TheSoundFileContainsEverySoundOfTheGame()
    {
        var bank = SfxBank.Load()!;
        // Loops can also be played once, so they are effects, too. "stone", a heavy stone that rolls into a wall, is neither in Sounds nor in Loops.
        string[] effects = [.. SfxSynth.Sounds.Keys, .. SfxSynth.Loops.Keys, "stone"];
        Assert.Equal(effects.Order(), bank.Sfx.Select(e => e.Name).Order());
        Assert.Equal(SfxSynth.Loops.Keys.Order(), bank.Loops.Select(static b => b.Name).Order());
        string[] regionTracks = [.. Enum.GetValues<RegionId>().Select(region => GameMusic.Pick(region, bossId: null, isBossAwake: false, isHard: false)!)];
        string[] tracks = [.. regionTracks, "boss", "bossQueen", "bossTwinsHard"];
        Assert.Equal(Songs.All.Select(static s => s.Name).Order(), tracks.Order());
    }

    [Fact]
    public void NoSoundHasAFault() => Assert.Empty(SoundCheck.FindFaults(Clips));

    // A part of each sound is replaced by a buzz or by silence. The last column is a word of the message that the check must return.
    [Theory]
    [InlineData("hit", 1000, 2000, 32767, "clips")]
    [InlineData("campLevelUp", 8000, 25000, 0, "silent")]
    [InlineData("kill", 0, 50, 3000, "start or end")]
    [InlineData("wind", 0, 10, 9000, "loops")]
    [InlineData("wind", 20000, 24000, 0, "holes")]
    [InlineData("fuse", 0, 79000, 20, "drowns")]
    [InlineData("slam", 0, 9999, 300, "small speakers")]
    [InlineData("ice", 4_000_000, 4_200_000, 0, "silent")]
    [InlineData("ice", 4_000_000, 4_200_000, 30000, "bursts out")]
    public void TheCheckFindsEachKindOfFault(string name, int from, int to, short level, string fault)
    {
        var (group, clip) = Clips.Last(c => c.Clip.Name == name);
        Assert.Contains(SoundCheck.FindFaults([(group, ReplaceSamples(clip, from, to, level))]), f => f.StartsWith(name + " ") && f.Contains(fault));
    }

    [Fact]
    public void ATruncatedFileIsRefused()
    {
        using var folder = new Support.TestFolder();
        var path = folder.GetFilePath("bank");
        ClipFile.Write(path, [("sfx", AudioClip.FromSamples("one", channels: 1, [1, 2, 3]))]);
        Assert.Equal([1, 2, 3], ClipFile.Read(path).Single().Clip.Samples.ToArray());
        // Use another file, because some systems lock a file while it is mapped into memory.
        var broken = folder.GetFilePath("broken");
        File.WriteAllBytes(broken, File.ReadAllBytes(path)[..^2]);
        Assert.Throws<InvalidDataException>(() => ClipFile.Read(broken));
    }

    /// <summary>Replaces some samples by a buzz with this level, or by silence.</summary>
    private static AudioClip ReplaceSamples(AudioClip clip, int from, int to, short level)
    {
        var samples = clip.Samples.ToArray();
        for (var i = from; i < to; i++) samples[i] = (short)(i / 40 % 2 == 0 ? level : -level);
        return AudioClip.FromSamples(clip.Name, clip.ChannelCount, samples);
    }
}
