using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Audio;
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Art.Audio;

/// <summary>All sounds and all music of the game by name, as the build has rendered them.</summary>
public sealed class SfxBank
{
    public const string ResourcePath = "Audio/SfxBank";

    private static readonly StaticReset Resets = new(() => FilePath = BakedFiles.Path(ResourcePath));

    /// <summary>The groups of the file.</summary>
    public const string SfxGroup = "sfx", MusicGroup = "music";

    private SfxBank(IReadOnlyList<(string Group, AudioClip Clip)> clips)
    {
        Sfx = Entries(clips, SfxGroup);
        Music = Entries(clips, MusicGroup);
    }

    public IReadOnlyList<Entry> Sfx { get; }

    public IReadOnlyList<Entry> Music { get; }

    /// <summary>Tests put a small bank of their own here.</summary>
    internal static string FilePath { get; set; } = BakedFiles.Path(ResourcePath);

    /// <summary>The bank, or null when the build has none.</summary>
    public static SfxBank? Load() => File.Exists(FilePath) ? new SfxBank(ClipFile.Read(FilePath)) : null;

    /// <summary>The track of a music key, or null.</summary>
    public AudioClip? Track(string key) => Music.FirstOrDefault(e => e.Name == key)?.Clips[0];

    private static Entry[] Entries(IReadOnlyList<(string Group, AudioClip Clip)> clips, string group) =>
        [.. clips.Where(c => c.Group == group).GroupBy(c => c.Clip.Name, c => c.Clip).Select(g => new Entry(g.Key, [.. g]))];

    /// <summary>One name and its variants, of which there is at least one.</summary>
    public sealed record Entry(string Name, IReadOnlyList<AudioClip> Clips);
}
