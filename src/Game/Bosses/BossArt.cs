using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses;

/// <summary>Sprites for the fights: the slime king, effects and rocks. A sprite that the atlas doesn't contain is null and isn't drawn.</summary>
public sealed class BossArt
{
    /// <summary>Beginning of the names of all atlases that contain the body of a boss.</summary>
    public const string BodyAtlasPrefix = "Boss-";

    public Sprite? KingBody { get; init; } = Find("KingBody");
    public Sprite? KingBodyRage { get; init; } = Find("KingBodyRage");
    public Sprite? KingFace { get; init; } = Find("KingFace");
    public Sprite? KingFaceAngry { get; init; } = Find("KingFaceAngry");
    public Sprite? KingFaceAsleep { get; init; } = Find("KingFaceAsleep");
    public Sprite? KingFaceDying { get; init; } = Find("KingFaceShut");
    public Sprite? KingCrown { get; init; } = Find("KingCrown");

    /// <summary>Frames of a puff of smoke, from thick to thin.</summary>
    public IReadOnlyList<Sprite?> Smoke { get; init; } = [.. Enumerable.Range(0, 12).Select(static i => Find("boss-smoke-" + i))];

    /// <summary>Cloud of dust that is shown when the last hit of the hero's combo hits the boss.</summary>
    public Sprite? Dust { get; init; } = Find("boss-dust");

    /// <summary>Spark that is shown when an attack hits the boss.</summary>
    public Sprite? Hit { get; init; } = Find("boss-hit");

    public Sprite? RockTall { get; init; } = Find("boss-rock-tall");
    public Sprite? RockFlat { get; init; } = Find("boss-rock-flat");

    private static Sprite? Find(string name) => AtlasManager.Instance.Find(name);
}
