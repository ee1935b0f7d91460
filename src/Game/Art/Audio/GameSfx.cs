using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Art.Audio;

/// <summary>Plays sound effects by their names, and vibrates. Callers don't have to keep or stop anything, except loops.</summary>
public static class GameSfx
{
    /// <summary>Number of effects that can play at the same time.</summary>
    public const int PoolSize = 10;

    private const float DefaultMinSecondsBetweenPlays = 0.05f;
    private const float EarlyRepeatToleranceSeconds = 0.002f;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reset);
    private static readonly AudioSource?[] Pool = new AudioSource?[PoolSize];
    private static readonly Instant[] StartTimes = new Instant[PoolSize];
    private static readonly Dictionary<string, Instant> LastPlayTimes = [];
    private static readonly Dictionary<string, IReadOnlyList<AudioClip>> EffectClips = [];
    private static readonly Dictionary<string, AudioClip> LoopClips = [];
    private static readonly Dictionary<string, AudioSource> LoopSources = [];
    private static readonly Dictionary<(string Material, bool IsBroken), string> WallNames = [];
    private static SfxBank? bank;

    /// <summary>Number of effects that are playing, without loops.</summary>
    public static int Busy => Pool.Count(static s => s is { IsPlaying: true });

    public static int PlayingLoopCount => LoopSources.Values.Count(static s => s.IsPlaying);

    private static OptionData? Options => UserDataManager.Instance.Data?.Option;

    /// <summary>Plays one of the effect's variants, unless the same effect was played a moment ago.</summary>
    public static void Play(string name, float volume = 1)
    {
        if (Options is { SfxOn: false } || !TryLoadSounds() || !EffectClips.TryGetValue(name, out var variants)) return;
        // Don't play the same effect again too soon. The tolerance allows for frame times that don't add up exactly.
        var minSecondsBetweenPlays = SfxSynth.Sounds.TryGetValue(name, out var sound) ? sound.Gap : DefaultMinSecondsBetweenPlays;
        var now = Clock.UnscaledTime;
        if (LastPlayTimes.TryGetValue(name, out var last) && now - last < minSecondsBetweenPlays - EarlyRepeatToleranceSeconds) return;
        LastPlayTimes[name] = now;
        PlayClip(TakePooledSource(now), variants[Rand.Visuals.NextInt(0, variants.Count)], volume);
    }

    /// <summary>Starts or stops a looping sound. It may be called in every frame.</summary>
    public static void Loop(string name, bool shouldPlay, float volume = 1)
    {
        LoopSources.TryGetValue(name, out var source);
        if (!shouldPlay || Options is { SfxOn: false })
        {
            if (source is { IsPlaying: true }) source.Stop();
            return;
        }
        if (source is { IsPlaying: true }) return; // It continues.
        if (!TryLoadSounds() || !LoopClips.TryGetValue(name, out var clip)) return;
        if (source is not { IsAlive: true })
        {
            var parent = GameAudio.Child("SFX Loops");
            parent.GetOrAdd<LoopUpdater>();
            source = parent.Add<AudioSource>(static s => s.IsLooping = true);
            LoopSources[name] = source;
        }
        PlayClip(source, clip, volume);
    }

    public static void StopLoops()
    {
        foreach (var source in LoopSources.Values) source.Stop();
    }

    /// <summary>
    /// Suspends all loops while the game's time stands still, because nobody calls <see cref="Loop"/> then. Stops them as soon as the
    /// player switches sound effects off.
    /// </summary>
    private static void SilenceLoopsWhilePausedOrMuted()
    {
        var isSilenced = Options is { SfxOn: false };
        foreach (var source in LoopSources.Values)
        {
            if (isSilenced && source.IsPlaying) source.Stop();
            source.IsPausedWithGameTime = Clock.TimeScale == 0;
        }
    }

    /// <summary>Plays the sound of a pick that hits or breaks a wall.</summary>
    public static void Wall(WallType type, bool hasOre, bool isBroken)
    {
        var material = SfxSynth.WallSound(type, hasOre);
        if (!WallNames.TryGetValue((material, isBroken), out var name))
            WallNames[(material, isBroken)] = name = (isBroken ? "break_" : "mine_") + material;
        Play(name);
    }

    /// <summary>Vibrates the gamepad. It can't play a pattern such as (60, 40, 90) milliseconds, so it vibrates once for their sum.</summary>
    public static void Buzz(params ReadOnlySpan<int> milliseconds)
    {
        if (Options is { VibrationOn: false }) return;
        var total = 0;
        foreach (var part in milliseconds) total += part;
        if (total >= 1) Gamepads.Rumble(total);
    }

    private static void PlayClip(AudioSource source, AudioClip clip, float volume)
    {
        source.Clip = clip;
        source.Volume = Math.Clamp(volume, 0.3f, 1.4f);
        source.Play();
    }

    private static AudioSource TakePooledSource(Instant startTime)
    {
        var index = Array.FindIndex(Pool, static s => !s!.IsPlaying);
        if (index < 0)
        {
            // All sources are playing. Cut off the oldest sound.
            index = 0;
            for (var i = 1; i < PoolSize; i++)
                if (StartTimes[i] < StartTimes[index]) index = i;
        }
        StartTimes[index] = startTime;
        return Pool[index]!;
    }

    /// <summary>Loads the sounds and creates the sources at the first call. Returns false when there is no sound bank.</summary>
    private static bool TryLoadSounds()
    {
        var areSoundsLoaded = Pool[0] is { IsAlive: true };
        if (areSoundsLoaded) return true;
        bank ??= SfxBank.Load();
        if (bank == null) return false;
        var parent = GameAudio.Child("SFX");
        for (var i = 0; i < PoolSize; i++) Pool[i] = parent.Add<AudioSource>();
        Array.Fill(StartTimes, Instant.LongAgo);
        foreach (var entry in bank.Sfx) EffectClips[entry.Name] = entry.Clips;
        foreach (var clip in bank.Loops) LoopClips[clip.Name] = clip;
        // Clips read their samples from this file while they play. Load it in advance: otherwise the first sounds would wait for the disk.
        ClipFile.PreloadIntoCache(SfxBank.FilePath);
        return true;
    }

    private static void Reset()
    {
        Array.Clear(Pool);
        LastPlayTimes.Clear();
        EffectClips.Clear();
        LoopClips.Clear();
        LoopSources.Clear();
        bank = null;
    }

    private sealed class LoopUpdater : Component
    {
        protected override void OnUpdate() => SilenceLoopsWhilePausedOrMuted();
    }
}
