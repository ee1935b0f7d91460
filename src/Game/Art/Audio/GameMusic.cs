using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Art.Audio;

/// <summary>
/// Plays the music, one song at a time. When another song is wanted, the old one plays until the new one is ready. Then the old one
/// fades out, and the new one starts and fades in. Callers may repeat their request in every frame.
/// </summary>
public sealed class GameMusic : Component
{
    /// <summary>Volume of a song after it has faded in.</summary>
    public const float Vol = 0.45f;

    /// <summary>Seconds for a change of songs: one half to fade out, the other to fade in.</summary>
    public const float Fade = 1.2f;

    private AudioSource? source;
    private string? wantedSongKey;
    /// <summary>The song that stopped when the game lost the focus or the player switched music off. It continues afterwards.</summary>
    private string? songKeyToResume;
    private bool isPaused;

    private static GameMusic Instance => GameAudio.Host.GetOrAdd<GameMusic>();

    private bool CanPlay => !isPaused && UserDataManager.Instance.Data?.Option is not { BgmOn: false };

    private AudioSource Source => source ??= GameAudio.Child("BGM").Add<AudioSource>(static s => (s.IsLooping, s.Volume) = (true, 0));

    public static void Want(string? key) => Instance.SetWantedSong(key);

    /// <summary>Returns the key of the song for a region, or for the boss while it is awake. Null means silence.</summary>
    public static string? Pick(RegionId region, string? bossId, bool isBossAwake, bool isHard)
    {
        if (isBossAwake && !string.IsNullOrEmpty(bossId)) return bossId switch
        {
            "queen" => "bossQueen",
            "twins" when isHard => "bossTwinsHard",
            _ => "boss",
        };
        return region switch
        {
            RegionId.Camp => "camp",
            RegionId.Moss => "moss",
            RegionId.Hive => "hive",
            RegionId.Desert => "desert",
            RegionId.Ice => "ice",
            RegionId.Crystal => "crystal",
            RegionId.Hell => "hell",
            _ => null,
        };
    }

    private static bool IsBossSong(string key) => key.StartsWith("boss", StringComparison.Ordinal);

    protected override void OnPause(bool paused) => isPaused = paused;

    protected override void OnUpdate()
    {
        if (!CanPlay && wantedSongKey != null)
        {
            songKeyToResume = wantedSongKey;
            SetWantedSong(null);
        }
        else if (CanPlay && wantedSongKey == null && songKeyToResume != null)
        {
            var key = songKeyToResume;
            songKeyToResume = null;
            SetWantedSong(key);
        }
        // The volume must not jump after a frame that took very long.
        const float LongestFrameSeconds = 0.25f;
        var volumeStep = MathF.Min(Clock.UnscaledDeltaSeconds, LongestFrameSeconds) * Vol / (Fade / 2);
        ContinueFadeTo(GetWantedClip(), volumeStep);
    }

    private void SetWantedSong(string? key)
    {
        // While music is paused or off, only silence (null) can be requested: OnUpdate resumes the interrupted song later.
        if (key == wantedSongKey || (key != null && !CanPlay)) return;
        wantedSongKey = key;
    }

    /// <summary>Returns the clip of the wanted song. Until it is rendered, returns the old clip, so that there is no silence.</summary>
    private AudioClip? GetWantedClip()
    {
        if (wantedSongKey == null || Jukebox.GetClip(wantedSongKey) is not { IsFaulted: false } song) return null;
        if (song.IsCompleted) return song.Result;
        return Source.IsPlaying ? Source.Clip : null;
    }

    private void ContinueFadeTo(AudioClip? target, float volumeStep)
    {
        // Called in each frame. The old song gets a little softer each time. When it is silent, the new one starts and gets louder.
        var isTargetLoaded = target != null && Source.Clip == target;
        if (isTargetLoaded)
        {
            if (!Source.IsPlaying) Source.Play();
            Source.Volume = MathF.Min(Source.Volume + volumeStep, Vol);
            return;
        }
        if (IsAudible()) Source.Volume = MathF.Max(Source.Volume - volumeStep, 0);
        if (IsAudible()) return;
        // The old song is silent now.
        if (target != null) StartSilently(target);
        else if (Source.IsPlaying) Source.Pause();

        bool IsAudible() => Source.IsPlaying && Source.Volume > 0;
    }

    private void StartSilently(AudioClip song)
    {
        Source.Stop();
        Source.Clip = song;
        Source.Volume = 0;
        Source.Play();
        // Free the sprites of the previous region and the memory that was needed to render the song. Don't do this when a boss fight
        // starts, because it takes longer than a frame and the fight would stutter.
        if (!IsBossSong(song.Name)) AtlasManager.Instance.FreeMemory();
    }
}
