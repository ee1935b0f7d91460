using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Art.Audio;

/// <summary>
/// One track at a time: once the new one can play, the old one fades out, then the new one starts and fades in. Callers
/// say which one they wish for, as often as they like.
/// </summary>
public sealed class GameMusic : Component
{
    /// <summary>The volume of a track at rest.</summary>
    public const float Vol = 0.45f;

    /// <summary>Seconds of a whole change of track, half of it for each.</summary>
    public const float Fade = 1.2f;

    private AudioSource? src;
    private string? wantKey, lastKey;
    private bool paused;

    private static GameMusic I => GameAudio.Host.GetOrAdd<GameMusic>();

    private bool On => !paused && UserDataManager.Instance.Data?.Option is not { BgmOn: false };

    private AudioSource Src => src ??= GameAudio.Child("BGM").Add<AudioSource>(static s => (s.IsLooping, s.Volume) = (true, 0));

    /// <summary>Wishes for the track of a key, or for silence.</summary>
    public static void Want(string? key) => I.DoWant(key);

    /// <summary>The track that fits the place, or the fight while a boss is awake; null for silence.</summary>
    public static string? Pick(RegionId region, string? bossId, bool awake, bool hard)
    {
        if (awake && !string.IsNullOrEmpty(bossId)) return bossId switch
        {
            "queen" => "bossQueen",
            "twins" when hard => "bossTwinsHard",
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

    protected override void OnPause(bool paused) => this.paused = paused;

    protected override void OnUpdate()
    {
        if (!On && wantKey != null)
        {
            lastKey = wantKey;
            DoWant(null);
        }
        else if (On && wantKey == null && lastKey != null)
        {
            var key = lastKey;
            lastKey = null;
            DoWant(key);
        }
        Play(Wished(), MathF.Min(Clock.UnscaledDelta, 0.25f) * Vol / (Fade / 2));
    }

    private void DoWant(string? key)
    {
        // While music may not play, wishes are dropped; the next frame puts the present one aside.
        if (key == wantKey || (key != null && !On)) return;
        wantKey = key;
    }

    /// <summary>While the wished song is still being written into its clip, nobody waits in silence: the old one plays on.</summary>
    private AudioClip? Wished()
    {
        if (wantKey == null || Jukebox.Play(wantKey) is not { IsFaulted: false } song) return null;
        return song.IsCompleted ? song.Result : Src.IsPlaying ? Src.Clip : null;
    }

    private void Play(AudioClip? target, float step)
    {
        if (target != null && Src.Clip == target)
        {
            if (!Src.IsPlaying) Src.Play();
            Src.Volume = MathF.Min(Src.Volume + step, Vol);
            return;
        }
        if (Src.IsPlaying && Src.Volume > 0)
        {
            Src.Volume = MathF.Max(Src.Volume - step, 0);
            if (Src.Volume > 0) return;
        }
        if (target != null)
        {
            Src.Stop();
            Src.Clip = target;
            Src.Volume = 0;
            Src.Play();
            // Free the sprites of the previous region and the memory that was needed to render the song. This takes longer than a frame,
            // so it isn't done at the start of a boss fight, but when the region's song returns.
            if (!IsBossSong(target.Name)) AtlasManager.Instance.FreeMemory();
        }
        else if (Src.IsPlaying) Src.Pause();
    }
}
