using Lampwarren.Content.Sounds;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Art.Audio;

/// <summary>All sounds of the game by name, as the build has rendered them.</summary>
public sealed class SfxBank
{
    public const string ResourcePath = "Audio/SfxBank";

    private static readonly StaticReset Resets = new(() => FilePath = BakedFiles.GetPath(ResourcePath));

    private SfxBank(IReadOnlyList<(string Group, AudioClip Clip)> clips)
    {
        var groups = clips.ToLookup(static c => c.Group, static c => c.Clip);
        Sfx = [.. groups[SfxClips.OneShotGroup].GroupBy(static c => c.Name).Select(static g => new Entry(g.Key, [.. g]))];
        Beds = [.. groups[SfxClips.LoopGroup]];
    }

    /// <summary>What sounds once.</summary>
    public IReadOnlyList<Entry> Sfx { get; }

    /// <summary>What goes round until it is stopped.</summary>
    public IReadOnlyList<AudioClip> Beds { get; }

    /// <summary>Tests put a small bank of their own here.</summary>
    internal static string FilePath { get; set; } = BakedFiles.GetPath(ResourcePath);

    /// <summary>The bank, or null when the build has none.</summary>
    public static SfxBank? Load() => File.Exists(FilePath) ? new SfxBank(ClipFile.Read(FilePath)) : null;

    /// <summary>One name and its variants, of which there is at least one.</summary>
    public sealed record Entry(string Name, IReadOnlyList<AudioClip> Clips);
}
