using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Art.Audio;

/// <summary>All sound effects, by name. The build renders them into a file.</summary>
public sealed class SfxBank
{
    public const string ResourcePath = "Audio/SfxBank";

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => FilePath = BakedFiles.GetPath(ResourcePath));

    private SfxBank(IReadOnlyList<(string Group, AudioClip Clip)> clips)
    {
        var groups = clips.ToLookup(static c => c.Group, static c => c.Clip);
        Sfx = [.. groups[SfxClips.OneShotBankGroup].GroupBy(static c => c.Name).Select(static g => new Entry(g.Key, [.. g]))];
        Loops = [.. groups[SfxClips.LoopBankGroup]];
    }

    /// <summary>Sounds that play once.</summary>
    public IReadOnlyList<Entry> Sfx { get; }

    /// <summary>Sounds that repeat until they are stopped.</summary>
    public IReadOnlyList<AudioClip> Loops { get; }

    /// <summary>Tests set the path of a small bank of their own.</summary>
    internal static string FilePath { get; set; } = BakedFiles.GetPath(ResourcePath);

    public static SfxBank? Load() => File.Exists(FilePath) ? new SfxBank(ClipFile.Read(FilePath)) : null;

    /// <summary>The name of a sound and its variants. There is at least one.</summary>
    public sealed record Entry(string Name, IReadOnlyList<AudioClip> Clips);
}
