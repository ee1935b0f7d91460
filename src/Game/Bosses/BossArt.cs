using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses;

/// <summary>The pictures that all fights share; what is missing isn't drawn.</summary>
public sealed class BossArt
{
    /// <summary>How the names of the atlases begin that hold the body of one boss.</summary>
    public const string BodyAtlas = "Boss-";

    /// <summary>The layers of the slime king.</summary>
    public Sprite? KingBody { get; init; } = Find("KingBody");
    public Sprite? KingBodyRage { get; init; } = Find("KingBodyRage");
    public Sprite? KingFace { get; init; } = Find("KingFace");
    public Sprite? KingFaceAngry { get; init; } = Find("KingFaceAngry");
    public Sprite? KingFaceAsleep { get; init; } = Find("KingFaceAsleep");
    public Sprite? KingFaceShut { get; init; } = Find("KingFaceShut");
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

    private static Sprite? Find(string name) => AtlasManager.Instance.Find(name);
}
