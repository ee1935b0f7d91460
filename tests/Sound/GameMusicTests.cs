using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Sound;

public sealed class GameMusicTests : SoundTest
{
    private static AudioSource Source => GameAudio.Child("BGM").Require<AudioSource>();

    public GameMusicTests() =>
        UseBank(("music", Steady("camp", 1000, 60)), ("music", Steady("moss", 2000, 60)), ("music", Steady("boss", 3000, 60)));

    [Fact]
    public void TracksChangeWithOneFadingOutAndTheNextFadingIn()
    {
        Wish("camp", 0.7f);
        AssertPlays("camp", 0.45f);
        Clock.TimeScale = 0;
        Wish("moss", 0.3f);
        AssertPlays("camp", 0.225f);
        Wish("moss", 0.32f);
        AssertPlays("moss", 0);
        Wish("moss", 0.3f);
        AssertPlays("moss", 0.225f);
        Wish("moss", 0.4f);
        AssertPlays("moss", 0.45f);
        // A hanging frame doesn't swallow the fade.
        GameMusic.Want("camp");
        Frames(1, 1);
        AssertPlays("moss", 0.45f - 0.1875f);
        Wish("no such track", 0.7f);
        Assert.False(Source.IsPlaying);
    }

    [Fact]
    public void TheOldSongPlaysOnUntilTheNewOneIsReady()
    {
        Wish("camp", 0.7f);
        var moss = new TaskCompletionSource<AudioClip>();
        Jukebox.Perform = _ => moss.Task;
        Wish("moss", 2);
        AssertPlays("camp", 0.45f);
        moss.SetResult(Steady("moss", 2000, 60));
        Wish("moss", 0.3f);
        AssertPlays("camp", 0.225f);
        Wish("moss", 1);
        AssertPlays("moss", 0.45f);
    }

    [Fact]
    public void TheLastTwoSongsAreKept()
    {
        var (perform, performed) = (Jukebox.Perform, new List<string>());
        Jukebox.Perform = key =>
        {
            performed.Add(key);
            return perform(key);
        };
        foreach (var key in new[] { "camp", "boss", "camp", "moss", "camp", "boss" }) Wish(key, 0.7f);
        Assert.Equal(["camp", "boss", "moss", "boss"], performed);
    }

    [Fact]
    public void GoingBackMidFadeTurnsTheFadeAroundWithoutARestart()
    {
        var counting = new short[10 * AudioClip.Rate];
        for (var i = 0; i < counting.Length; i++) counting[i] = (short)(i / 64);
        UseBank(("music", AudioClip.Of("camp", 1, counting)), ("music", Steady("moss", 2000, 60)));
        Wish("camp", 0.7f);
        Wish("moss", 0.3f);
        Wish("camp", 0.7f);
        // 1.7 s have passed, so the track stands 1.7 s after its beginning.
        Assert.Equal(1.7f, Hear(2)[^1] / 0.45f * 32768 * 64 / AudioClip.Rate, 0.08f);
    }

    [Fact]
    public void MusicSwitchedOffFadesOutAndLaterGoesOnWhereItWas()
    {
        TestSave.InMemory();
        Wish("camp", 0.7f);
        UserDataManager.Instance.Data.Option.BgmOn = false;
        Wish("camp", 0.62f);
        Assert.False(Source.IsPlaying);
        Wish("moss", 1);
        Assert.False(Source.IsPlaying);
        UserDataManager.Instance.Data.Option.BgmOn = true;
        Frames(30);
        AssertPlays("camp", 0.375f);
    }

    [Fact]
    public void TheProgramsPauseIsAPauseOfTheMusic()
    {
        Wish("camp", 0.7f);
        SceneTree.Pause(true);
        Assert.Equal(0, Hear(2)[^1]);
        SceneTree.Pause(false);
        Frames();
        Assert.Equal(450, Hear(2)[^1] * 32768, 1f);
    }

    [Theory]
    [InlineData(RegionId.Hive, "twins", true, false, "boss")]
    [InlineData(RegionId.Hive, "twins", true, true, "bossTwinsHard")]
    [InlineData(RegionId.Hive, "twins", false, true, "hive")]
    [InlineData(RegionId.Moss, "queen", true, false, "bossQueen")]
    [InlineData(RegionId.Ice, "", true, false, "ice")]
    [InlineData((RegionId)9, null, false, false, null)]
    public void PlaceAndFightChooseTheTrack(RegionId region, string? bossId, bool awake, bool hard, string? key) =>
        Assert.Equal(key, GameMusic.Pick(region, bossId, awake, hard));

    /// <summary>As the field does: a wish every frame, while the sound is fetched beside it.</summary>
    private void Wish(string key, float seconds)
    {
        var blocks = 0;
        for (var frame = 1; frame <= MathF.Round(seconds * 60); frame++)
        {
            GameMusic.Want(key);
            Frames();
            for (; blocks * AudioMixer.BlockLength / 2 < frame * AudioClip.Rate / 60; blocks++) Hear();
        }
    }

    private static void AssertPlays(string track, float volume)
    {
        Assert.Equal((track, true), (Source.Clip!.Name, Source.IsPlaying));
        Assert.Equal(volume, Source.Volume, 0.026f);
    }
}
