using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Art.Audio;

/// <summary>Sound effects by name, and vibration. Callers hold nothing and hear nothing back.</summary>
public static class GameSfx
{
    public const int PoolSize = 10;

    private const float UsualGap = 0.05f;

    /// <summary>Frame times don't add up exactly, yet a name may sound again just when its gap has passed.</summary>
    private const float Rounding = 0.002f;

    private static readonly StaticReset Resets = new(Reset);
    private static readonly AudioSource?[] Pool = new AudioSource?[PoolSize];
    private static readonly Instant[] Started = new Instant[PoolSize];
    private static readonly Dictionary<string, Instant> Last = [];
    private static readonly Dictionary<string, IReadOnlyList<AudioClip>> Clips = [];
    private static readonly Dictionary<string, AudioClip> Beds = [];
    private static readonly Dictionary<string, AudioSource> Loops = [];
    private static readonly Dictionary<(string Word, bool Broke), string> WallNames = [];
    private static SfxBank? bank;

    /// <summary>How many effects sound now; loops don't count.</summary>
    public static int Busy => Pool.Count(static s => s is { IsPlaying: true });

    /// <summary>Lasting sounds that run.</summary>
    public static int Looping => Loops.Values.Count(static s => s.IsPlaying);

    private static OptionData? Opt => UserDataManager.Instance.Data?.Option;

    /// <summary>Plays one variant of an effect, unless the same name has only just sounded.</summary>
    public static void Play(string name, float power = 1)
    {
        if (Opt is { SfxOn: false } || !Ready() || !Clips.TryGetValue(name, out var variants)) return;
        var gap = SfxSynth.Sounds.TryGetValue(name, out var sound) ? sound.Gap : UsualGap;
        var now = Clock.UnscaledTime;
        if (Last.TryGetValue(name, out var last) && now - last < gap - Rounding) return;
        Last[name] = now;
        Start(Take(now), variants[Rand.Looks.NextInt(0, variants.Count)], power);
    }

    /// <summary>Whether the lasting sound of a name is to be heard now; may be said in every frame.</summary>
    public static void Loop(string name, bool on, float power = 1)
    {
        Loops.TryGetValue(name, out var source);
        if (!on || Opt is { SfxOn: false })
        {
            if (source is { IsPlaying: true }) source.Stop();
            return;
        }
        if (source is { IsPlaying: true } || !Ready() || !Beds.TryGetValue(name, out var bed)) return;
        if (source is not { IsAlive: true })
        {
            var home = GameAudio.Child("SFX Loops");
            home.GetOrAdd<LoopKeeper>();
            Loops[name] = source = home.Add<AudioSource>(static s => s.IsLooping = true);
        }
        Start(source, bed, power);
    }

    public static void StopLoops()
    {
        foreach (var source in Loops.Values) source.Stop();
    }

    /// <summary>
    /// While time stands still nobody says what lasts, so it rests; and whoever switches effects off wants silence now.
    /// </summary>
    private static void KeepLoops()
    {
        var off = Opt is { SfxOn: false };
        foreach (var source in Loops.Values)
        {
            if (off && source.IsPlaying) source.Stop();
            source.IsSuspended = Clock.TimeScale == 0;
        }
    }

    /// <summary>A pick hits or breaks a wall.</summary>
    public static void Wall(WallType type, bool ore, bool broke)
    {
        var word = SfxSynth.WallSound(type, ore);
        if (!WallNames.TryGetValue((word, broke), out var name))
            WallNames[(word, broke)] = name = (broke ? "break_" : "mine_") + word;
        Play(name);
    }

    /// <summary>Vibrates for the sum of these milliseconds, where there is something that can.</summary>
    public static void Buzz(params ReadOnlySpan<int> ms)
    {
        if (Opt is { VibrationOn: false }) return;
        var total = 0;
        foreach (var part in ms) total += part;
        if (total >= 1) Gamepads.Rumble(total);
    }

    private static void Start(AudioSource source, AudioClip clip, float power)
    {
        source.Clip = clip;
        source.Volume = Math.Clamp(power, 0.3f, 1.4f);
        source.Play();
    }

    /// <summary>A source that is free, else the one that has been playing longest.</summary>
    private static AudioSource Take(Instant now)
    {
        var taken = Array.FindIndex(Pool, static s => !s!.IsPlaying);
        if (taken < 0)
        {
            taken = 0;
            for (var i = 1; i < PoolSize; i++)
                if (Started[i] < Started[taken]) taken = i;
        }
        Started[taken] = now;
        return Pool[taken]!;
    }

    private static bool Ready()
    {
        if (Pool[0] is { IsAlive: true }) return true;
        bank ??= SfxBank.Load();
        if (bank == null) return false;
        var home = GameAudio.Child("SFX");
        for (var i = 0; i < PoolSize; i++) Pool[i] = home.Add<AudioSource>();
        Array.Fill(Started, Instant.LongAgo);
        Clips.Clear();
        foreach (var entry in bank.Sfx) Clips[entry.Name] = entry.Clips;
        foreach (var bed in bank.Beds) Beds[bed.Name] = bed;
        ClipFile.PreloadIntoCache(SfxBank.FilePath);
        return true;
    }

    private static void Reset()
    {
        Array.Clear(Pool);
        Last.Clear();
        Clips.Clear();
        Beds.Clear();
        Loops.Clear();
        bank = null;
    }

    private sealed class LoopKeeper : Component
    {
        protected override void OnUpdate() => KeepLoops();
    }
}
