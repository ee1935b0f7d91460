using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses;

/// <summary>The pictures that all fights share; what is missing isn't drawn.</summary>
public sealed class BossArt
{
    /// <summary>The layers of the slime king, all on one canvas.</summary>
    public Sprite? KingBody { get; init; } = Find("KingBody");
    public Sprite? KingFace { get; init; } = Find("KingFace");
    public Sprite? KingFaceAngry { get; init; } = Find("KingFaceAngry");
    public Sprite? KingFlashMask { get; init; } = Find("KingFlashMask");
    public Sprite? KingCrown { get; init; } = Find("KingCrown");

    /// <summary>A puff, from thick to thin.</summary>
    public IReadOnlyList<Sprite?> Smoke { get; init; } = [.. Enumerable.Range(0, 12).Select(static i => Find("boss-smoke-" + i))];

    /// <summary>The cloud of a last blow.</summary>
    public Sprite? Dust { get; init; } = Find("boss-dust");

    /// <summary>A spark.</summary>
    public Sprite? Hit { get; init; } = Find("boss-hit");

    /// <summary>Falling rocks.</summary>
    public Sprite? RockTall { get; init; } = Find("boss-rock-tall");
    public Sprite? RockFlat { get; init; } = Find("boss-rock-flat");

    /// <summary>The crown isn't needed.</summary>
    public bool HasKingParts => this is { KingBody: not null, KingFace: not null, KingFaceAngry: not null, KingFlashMask: not null };

    private static Sprite? Find(string name) => AtlasManager.Instance.Find(name);
}
