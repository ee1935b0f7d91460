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
    // A track fades out, and then the next one fades in. PlayTrack(…, seconds: 0.7f) completes a fade.
    private const float FadeSeconds = 0.6f, FullVolume = 0.45f;
    private const short CampTrackLevel = 1000;

    private static AudioSource Source => GameAudio.Child("BGM").Require<AudioSource>();

    public GameMusicTests() => UseBank(
        ("music", CreateConstantClip("camp", CampTrackLevel, seconds: 60)),
        ("music", CreateConstantClip("moss", level: 2000, seconds: 60)),
        ("music", CreateConstantClip("boss", level: 3000, seconds: 60)));

    [Fact]
    public void TheOldTrackFadesOutBeforeTheNewOneFadesIn()
    {
        PlayTrack("camp", seconds: 0.7f);
        AssertPlays("camp", FullVolume);
        // Music goes on while the game is paused.
        Clock.TimeScale = 0;
        // After 0.3 of 0.6 seconds, half of the volume is left.
        PlayTrack("moss", seconds: 0.3f);
        AssertPlays("camp", FullVolume / 2);
        PlayTrack("moss", seconds: 0.32f);
        AssertPlays("moss", volume: 0);
        PlayTrack("moss", seconds: 0.3f);
        AssertPlays("moss", FullVolume / 2);
        PlayTrack("moss", seconds: 0.4f);
        AssertPlays("moss", FullVolume);
        // A single long frame must not skip the fade. It counts as a quarter of a second.
        GameMusic.Want("camp");
        RunFrames(1, step: 1);
        AssertPlays("moss", FullVolume * (1 - 0.25f / FadeSeconds));
        PlayTrack("no such track", seconds: 0.7f);
        Assert.False(Source.IsPlaying);
    }

    [Fact]
    public void TheOldSongContinuesUntilTheNewOneIsReady()
    {
        PlayTrack("camp", seconds: 0.7f);
        // Songs are rendered when they are first needed. This one isn't ready yet.
        var moss = new TaskCompletionSource<AudioClip>();
        Jukebox.StartRendering = _ => moss.Task;
        PlayTrack("moss", seconds: 2);
        AssertPlays("camp", FullVolume);
        moss.SetResult(CreateConstantClip("moss", level: 2000, seconds: 60));
        PlayTrack("moss", seconds: 0.3f);
        AssertPlays("camp", FullVolume / 2);
        PlayTrack("moss", seconds: 1);
        AssertPlays("moss", FullVolume);
    }

    [Fact]
    public void TheLastTwoSongsAreKept()
    {
        var startRendering = Jukebox.StartRendering;
        var renderedSongs = new List<string>();
        Jukebox.StartRendering = key =>
        {
            renderedSongs.Add(key);
            return startRendering(key);
        };
        foreach (var key in new[] { "camp", "boss", "camp", "moss", "camp", "boss" }) PlayTrack(key, seconds: 0.7f);
        // Only two songs are kept, so "moss" has replaced "boss". That is why "boss" is rendered again.
        Assert.Equal(["camp", "boss", "moss", "boss"], renderedSongs);
    }

    /// <summary>Removing textures from the graphics card can cause a hitch. So the game waits until the hero comes to another region.</summary>
    [Theory]
    [InlineData("moss", true)]
    [InlineData("boss", false)]
    public void MemoryIsFreedWhenTheSongOfARegionStartsButNotInABossFight(string song, bool isFreed)
    {
        var texture = LoadTextureThatMayBeUnloaded();
        PlayTrack("camp", seconds: 0.7f);
        SharedPages.PlaceAndQueueUpload(texture);
        PlayTrack(song, seconds: 0.7f);
        Assert.Equal(isFreed, SharedPages.WaitingForUnload.Contains(texture));
    }

    [Fact]
    public void ReturningDuringAFadeContinuesTheOldTrack()
    {
        // The samples count up, so their value tells the position in the track. They have only 16 bits, so the value grows once every 64 samples.
        const int SamplesPerStep = 64;
        const float SecondsBefore = 0.7f, SecondsFadingOut = 0.3f, SecondsAfterReturn = 0.7f;
        var counting = new short[10 * AudioClip.SampleRate];
        for (var i = 0; i < counting.Length; i++) counting[i] = (short)(i / SamplesPerStep);
        UseBank(("music", AudioClip.FromSamples("camp", channels: 1, counting)), ("music", CreateConstantClip("moss", level: 2000, seconds: 60)));
        PlayTrack("camp", SecondsBefore);
        PlayTrack("moss", SecondsFadingOut);
        PlayTrack("camp", SecondsAfterReturn);
        // The music's volume has made the sample smaller.
        var sample = ToSixteenBitSample(MixBlocks(2)[^1]) / FullVolume;
        var positionInSeconds = sample * SamplesPerStep / AudioClip.SampleRate;
        // The track was heard all the time, also while it faded out and in again.
        Assert.Equal(SecondsBefore + SecondsFadingOut + SecondsAfterReturn, positionInSeconds, 0.08f);
    }

    [Fact]
    public void MusicThatIsSwitchedOffFadesOutAndLaterContinues()
    {
        TestSave.CreateInMemory();
        PlayTrack("camp", seconds: 0.7f);
        UserDataManager.Instance.Data.Option.BgmOn = false;
        PlayTrack("camp", seconds: 0.62f); // Slightly longer than the fade.
        Assert.False(Source.IsPlaying);
        // Requests for other tracks are ignored while the music is off. So the track from before continues later.
        PlayTrack("moss", seconds: 1);
        Assert.False(Source.IsPlaying);
        UserDataManager.Instance.Data.Option.BgmOn = true;
        // Half a second later, it hasn't faded in completely.
        RunFrames(30);
        AssertPlays("camp", FullVolume * 0.5f / FadeSeconds);
    }

    [Fact]
    public void PausingTheProgramPausesTheMusic()
    {
        PlayTrack("camp", seconds: 0.7f);
        SceneTree.NotifyPause(paused: true);
        Assert.Equal(0, MixBlocks(2)[^1]);
        SceneTree.NotifyPause(paused: false);
        RunFrames();
        Assert.Equal(CampTrackLevel * FullVolume, ToSixteenBitSample(MixBlocks(2)[^1]), 1f);
    }

    [Theory]
    [InlineData(RegionId.Hive, "twins", true, false, "boss")]
    [InlineData(RegionId.Hive, "twins", true, true, "bossTwinsHard")]
    [InlineData(RegionId.Hive, "twins", false, true, "hive")]
    [InlineData(RegionId.Moss, "queen", true, false, "bossQueen")]
    [InlineData(RegionId.Ice, "", true, false, "ice")]
    [InlineData((RegionId)9, null, false, false, null)]
    public void RegionAndFightDecideWhichTrackPlays(RegionId region, string? bossId, bool isBossAwake, bool isHardFight, string? expectedTrack) =>
        Assert.Equal(expectedTrack, GameMusic.Pick(region, bossId, isBossAwake, isHardFight));

    /// <summary>Loads a texture that the game may remove from the graphics card when the song of another region starts.</summary>
    private Texture LoadTextureThatMayBeUnloaded()
    {
        var sprite = new AtlasSprite("test-seldom", Picture.PivotInMiddle(new Dots(2, 2)));
        var atlas = new Atlas(AtlasPacker.Pack("test-seldom", [sprite]), AtlasUseFrequency.Seldom);
        AssetLoader.Add("Atlas/test-seldom", () => atlas, AtlasManager.AtlasLabel);
        var loading = AtlasManager.Instance.Load();
        while (loading.MoveNext()) RunFrames();
        return atlas.Find("test-seldom")!.Texture;
    }

    /// <summary>Requests a track in every frame, like the game does. After each frame, it mixes as much sound as the frame has lasted.</summary>
    private void PlayTrack(string key, float seconds)
    {
        // A block has samples for both ears, so it lasts as long as half of its samples.
        const int SamplesPerBlock = AudioMixer.BlockSamples / 2, SamplesPerFrame = AudioClip.SampleRate / 60;
        var mixedBlocks = 0;
        for (var frame = 1; frame <= MathF.Round(seconds * 60); frame++)
        {
            GameMusic.Want(key);
            RunFrames();
            for (; mixedBlocks * SamplesPerBlock < frame * SamplesPerFrame; mixedBlocks++) MixBlocks();
        }
    }

    private static void AssertPlays(string track, float volume)
    {
        Assert.Equal(track, Source.Clip!.Name);
        Assert.True(Source.IsPlaying);
        Assert.Equal(volume, Source.Volume, 0.026f);
    }
}
