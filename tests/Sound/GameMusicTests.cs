using Lampwarren.Bake;
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Sound;

public sealed class GameMusicTests : SoundTest
{
    private static AudioSource Source => GameAudio.Child("BGM").Require<AudioSource>();

    public GameMusicTests() =>
        UseBank(("music", CreateConstantClip("camp", 1000, 60)), ("music", CreateConstantClip("moss", 2000, 60)), ("music", CreateConstantClip("boss", 3000, 60)));

    [Fact]
    public void TheOldTrackFadesOutBeforeTheNewOneFadesIn()
    {
        PlayTrack("camp", 0.7f);
        AssertPlays("camp", 0.45f);
        Clock.TimeScale = 0;
        PlayTrack("moss", 0.3f);
        AssertPlays("camp", 0.225f);
        PlayTrack("moss", 0.32f);
        AssertPlays("moss", 0);
        PlayTrack("moss", 0.3f);
        AssertPlays("moss", 0.225f);
        PlayTrack("moss", 0.4f);
        AssertPlays("moss", 0.45f);
        // A single long frame must not skip the fade.
        GameMusic.Want("camp");
        RunFrames(1, 1);
        AssertPlays("moss", 0.45f - 0.1875f);
        PlayTrack("no such track", 0.7f);
        Assert.False(Source.IsPlaying);
    }

    [Fact]
    public void TheOldSongContinuesUntilTheNewOneIsReady()
    {
        PlayTrack("camp", 0.7f);
        var moss = new TaskCompletionSource<AudioClip>();
        Jukebox.StartRendering = _ => moss.Task;
        PlayTrack("moss", 2);
        AssertPlays("camp", 0.45f);
        moss.SetResult(CreateConstantClip("moss", 2000, 60));
        PlayTrack("moss", 0.3f);
        AssertPlays("camp", 0.225f);
        PlayTrack("moss", 1);
        AssertPlays("moss", 0.45f);
    }

    [Fact]
    public void TheLastTwoSongsAreKept()
    {
        var (perform, performed) = (Jukebox.StartRendering, new List<string>());
        Jukebox.StartRendering = key =>
        {
            performed.Add(key);
            return perform(key);
        };
        foreach (var key in new[] { "camp", "boss", "camp", "moss", "camp", "boss" }) PlayTrack(key, 0.7f);
        Assert.Equal(["camp", "boss", "moss", "boss"], performed);
    }

    [Theory]
    [InlineData("moss", true)]
    [InlineData("boss", false)]
    public void MemoryIsFreedWhenTheSongOfARegionStartsButNotInABossFight(string song, bool isFreed)
    {
        var atlas = new Atlas(AtlasPacker.Pack("test-seldom", [new AtlasSprite("test-seldom", Picture.PivotInMiddle(new Dots(2, 2)))]), AtlasUse.Seldom);
        AssetLoader.Add("Atlas/test-seldom", () => atlas, AtlasManager.AtlasLabel);
        var loading = AtlasManager.Instance.Load();
        while (loading.MoveNext()) RunFrames();
        PlayTrack("camp", 0.7f);
        var texture = atlas.Find("test-seldom")!.Texture;
        SharedPages.Prepare(texture);
        PlayTrack(song, 0.7f);
        Assert.Equal(isFreed, SharedPages.WaitingForUnload.Contains(texture));
    }

    [Fact]
    public void ReturningDuringAFadeContinuesTheOldTrack()
    {
        var counting = new short[10 * AudioClip.SampleRate];
        for (var i = 0; i < counting.Length; i++) counting[i] = (short)(i / 64);
        UseBank(("music", AudioClip.FromSamples("camp", 1, counting)), ("music", CreateConstantClip("moss", 2000, 60)));
        PlayTrack("camp", 0.7f);
        PlayTrack("moss", 0.3f);
        PlayTrack("camp", 0.7f);
        // 1.7 seconds have passed, so this must be the position in the track.
        Assert.Equal(1.7f, MixBlocks(2)[^1] / 0.45f * 32768 * 64 / AudioClip.SampleRate, 0.08f);
    }

    [Fact]
    public void MusicThatIsSwitchedOffFadesOutAndLaterContinues()
    {
        TestSave.CreateInMemory();
        PlayTrack("camp", 0.7f);
        UserDataManager.Instance.Data.Option.BgmOn = false;
        PlayTrack("camp", 0.62f);
        Assert.False(Source.IsPlaying);
        PlayTrack("moss", 1);
        Assert.False(Source.IsPlaying);
        UserDataManager.Instance.Data.Option.BgmOn = true;
        RunFrames(30);
        AssertPlays("camp", 0.375f);
    }

    [Fact]
    public void PausingTheProgramPausesTheMusic()
    {
        PlayTrack("camp", 0.7f);
        SceneTree.NotifyPause(true);
        Assert.Equal(0, MixBlocks(2)[^1]);
        SceneTree.NotifyPause(false);
        RunFrames();
        Assert.Equal(450, MixBlocks(2)[^1] * 32768, 1f);
    }

    [Theory]
    [InlineData(RegionId.Hive, "twins", true, false, "boss")]
    [InlineData(RegionId.Hive, "twins", true, true, "bossTwinsHard")]
    [InlineData(RegionId.Hive, "twins", false, true, "hive")]
    [InlineData(RegionId.Moss, "queen", true, false, "bossQueen")]
    [InlineData(RegionId.Ice, "", true, false, "ice")]
    [InlineData((RegionId)9, null, false, false, null)]
    public void RegionAndFightDecideWhichTrackPlays(RegionId region, string? bossId, bool awake, bool hard, string? key) =>
        Assert.Equal(key, GameMusic.Pick(region, bossId, awake, hard));

    /// <summary>Requests a track in every frame, like the game does, and fetches the sound meanwhile.</summary>
    private void PlayTrack(string key, float seconds)
    {
        var blocks = 0;
        for (var frame = 1; frame <= MathF.Round(seconds * 60); frame++)
        {
            GameMusic.Want(key);
            RunFrames();
            for (; blocks * AudioMixer.BlockLength / 2 < frame * AudioClip.SampleRate / 60; blocks++) MixBlocks();
        }
    }

    private static void AssertPlays(string track, float volume)
    {
        Assert.Equal((track, true), (Source.Clip!.Name, Source.IsPlaying));
        Assert.Equal(volume, Source.Volume, 0.026f);
    }
}
