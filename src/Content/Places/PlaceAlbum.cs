/*
 * Collects what the painters of this namespace make into one album. Its list holds functions that
 * each return sprites: single pieces are wrapped by CreatePaintJob, while methods that return
 * several sprites are listed as they are. The start of a piece's name decides the prefix of its
 * sprite name, so renaming a piece can also move its sprite.
 */
using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Places;

/// <summary>The sprites of the camp, the hazards, the shrines and the gates.</summary>
public static class PlaceAlbum
{
    /// <summary>
    /// Building this list paints none of the pieces; that happens when a job is called.
    /// "shrine-leaf" keeps its name, while "crystal-torch" becomes "Field/crystal-torch".
    /// </summary>
    public static readonly SpriteAlbum Sprites = new("Places", ["Places"],
    [
        .. CampArt.All.Concat(CosyArt.All).Select(p =>
            CreatePaintJob(p.Name.StartsWith("campfire") || p.Name.StartsWith("fx-") ? p.Name : "camp-" + p.Name, p)),
        .. HazardArt.All.Select(p => CreatePaintJob(p.Name.StartsWith("moss-") ? "Field/MossHazards/" + p.Name : "Field/" + p.Name, p)),
        .. HazardArt.SpritesScaledInGame.Select(static p => (Func<IEnumerable<AtlasSprite>>)(() =>
            [new AtlasSprite("hz-" + p.Piece.Name, p.Piece.PaintPicture()) { PixelsPerUnit = AtlasSprite.NormalPixelsPerUnit * p.ScaleInGame }])),
        .. SanctumArt.All.Select(p => CreatePaintJob(p.Name.StartsWith("crystal-") || p.Name.StartsWith("hell-") ? "Field/" + p.Name : p.Name, p)),
        PaintCamp, PaintThorns, GateArt.PaintAll, BlessArt.PaintAll,
        .. BowlFires.Select(f => (Func<IEnumerable<AtlasSprite>>)(() => PaintFireAndSpirit(f.Name, f.Fire))),
    ]);

    /// <summary>
    /// As a property, this is evaluated at the moment Sprites asks for it. A static field in this
    /// place would still be null then, because static fields are initialised from top to bottom.
    /// </summary>
    private static (string Name, Fire Fire)[] BowlFires => [("ember", Fire.Ember), ("gold", Fire.Gold), ("violet", Fire.Violet)];

    /// <summary>
    /// Paints anew at each call of the returned function.
    /// </summary>
    private static Func<IEnumerable<AtlasSprite>> CreatePaintJob(string name, Piece piece) => () => [new AtlasSprite(name, piece.PaintPicture())];

    /// <summary>
    /// The second argument of Range is a count: furnaces have tiers 1 to 4, badges only 2 to 4.
    /// </summary>
    private static IEnumerable<AtlasSprite> PaintCamp() =>
    [
        .. Enumerable.Range(0, CampArt.FlameFrameCount).Select(f => new AtlasSprite($"campfire-flame-{f}", CampArt.PaintFlame(f))),
        .. Enumerable.Range(1, 4).Select(tier => new AtlasSprite($"furnace-lv{tier}", CampArt.PaintFurnace(tier))),
        .. Enumerable.Range(2, 3).Select(tier => new AtlasSprite($"camp-furnace-badge-{tier}", CampArt.PaintFurnaceBadge(tier))),
        new("Field/crystal-torch-icon", SanctumArt.PaintFireButtonIcon(isTorch: true)),
        new("Field/hell-brazier-icon", SanctumArt.PaintFireButtonIcon(isTorch: false)),
        new("camp-safe-line", Picture.PivotInMiddle(CampArt.PaintSafeAreaBorder())) { UnstretchedMarginsPx = new(9, 9, 9, 9) },
    ];

    /// <summary>
    /// The pivot (24, 42) repeats the origin set in PaintThornsRising, so change both together.
    /// </summary>
    private static IEnumerable<AtlasSprite> PaintThorns() => Enumerable.Range(0, 4)
        .Select(step => new AtlasSprite($"Field/MossHazards/moss-thorn-rise-64/{step}", new Picture(HazardArt.PaintThornsRising(step), 24, 42)));

    /// <summary>Paints 16 frames of a fire that burns in a bowl, and a fire spirit in the same colours: a small cat of flames.</summary>
    private static IEnumerable<AtlasSprite> PaintFireAndSpirit(string name, Fire fire) =>
    [
        .. Enumerable.Range(0, 16).Select(f => new AtlasSprite($"Field/hell-brazier-fire-{name}/{f}", SanctumArt.PaintBowlFire(f, fire))),
        new($"Field/hell-spirit-{name}-asleep", SanctumArt.PaintFireCat(fire, isAwake: false)),
        new($"Field/hell-spirit-{name}-awake", SanctumArt.PaintFireCat(fire, isAwake: true)),
    ];
}
