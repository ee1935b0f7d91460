using Lampwarren.Content.Painting;

namespace Lampwarren.Content.FieldArt;

/// <summary>The sprites of the cave: walls, floors, pools, and everything that stands, grows or hangs there.</summary>
public static class FieldAlbum
{
    public static readonly Album Album = new("Field", ["FieldArt"],
    [
        .. WallArt.All.Select(look => (Func<IEnumerable<AtlasSprite>>)(() => Walls(look))),
        Edges, Growth, Ores, Nests, Chests,
    ]);

    /// <summary>
    /// Textures that shaders draw on the ground. The game loads each of them as a texture of its own, so this atlas is never drawn itself.
    /// </summary>
    public static readonly Album Floors = new("Floors", ["FieldArt"],
    [
        .. FloorArt.Regions.Select(g => (Func<IEnumerable<AtlasSprite>>)(() => [Endless("ground-" + g.Name, FloorArt.Region(g))])),
        Pools,
    ]);

    private static IEnumerable<AtlasSprite> Walls(WallArt.Look look) =>
    [
        Endless($"wall-{look.Name}-top", look.PaintTop(look)),
        .. Enumerable.Range(0, 3).Select(v => Tile($"wall-{look.Name}-front-{v}", WallArt.FrontFace(look, v))),
        .. look.Name == "lava" ? Enumerable.Range(0, 3).Select(v => Tile($"wall-lava-glow-{v}", WallArt.LavaGlow(v))) : [],
    ];

    private static IEnumerable<AtlasSprite> Edges() =>
    [
        .. Enumerable.Range(1, 7).Select(open => Tile($"wall-top-outline-{open}", WallArt.TopOutline(open))),
        .. Enumerable.Range(0, 4).Select(open => Tile($"wall-front-outline-{open}", WallArt.FrontOutline(open))),
        Tile("wall-blend", DecoArt.BlendEdge()),
        Tile("wall-foot-shadow", WallArt.FootShadow()),
        Tile("wall-side-shadow", WallArt.SideShadow()),
    ];

    private static IEnumerable<AtlasSprite> Pools() =>
    [
        .. FloorArt.Pools.SelectMany(p => (AtlasSprite[])
        [
            Endless("floor-" + p.Name, FloorArt.Open(p)),
            Tile("shore-" + p.Name, FloorArt.Shore(p)),
        ]),
        Endless("floor-wood", FloorArt.Boards()),
        Tile("water-masks", FloorArt.ShoreSheet()),
    ];

    private static IEnumerable<AtlasSprite> Growth() =>
    [
        .. Enumerable.Range(0, 4).Select(v => new AtlasSprite($"moss-blob-{v}", Picture.PivotInMiddle(DecoArt.MossBlob(v)))),
        new("moss-lip", Picture.PivotInMiddle(DecoArt.MossLip())),
        .. Enumerable.Range(0, 4).Select(v => new AtlasSprite($"vine-{v}", Picture.PivotAtTop(DecoArt.Vine(v)))),
        .. Enumerable.Range(0, 4).Select(v => new AtlasSprite($"honey-drip-{v}", Picture.PivotAtTop(DecoArt.HoneyDrip(v)))),
        new("honey-drop", Picture.PivotInMiddle(DecoArt.HoneyDrop())),
        new("honey-shine", Picture.PivotInMiddle(DecoArt.HoneyShine())),
        .. Enumerable.Range(0, 3).Select(v => new AtlasSprite($"icicle-{v}", Picture.PivotAtFoot(DecoArt.IceSpike(v)))),
        .. Enumerable.Range(0, 3).Select(v => new AtlasSprite($"ice-sparkle-{v}", Picture.PivotInMiddle(DecoArt.Sparkle(v)))),
        new("hit-star", Picture.PivotInMiddle(DecoArt.HitStar())),
        new("shadow", Picture.PivotInMiddle(PropArt.Shadow(20))),
    ];

    private static IEnumerable<AtlasSprite> Ores() => Metal.Ores.SelectMany(ore =>
        Enumerable.Range(0, 3).Select(v => new AtlasSprite($"ore-{ore.Name}-{v}", Picture.PivotInMiddle(DecoArt.Lump(ore, v)))));

    private static IEnumerable<AtlasSprite> Nests() =>
    [
        new("bee-nest", Picture.PivotAtFoot(PropArt.BeeNest())),
        new("nest-body", Picture.PivotAtFoot(PropArt.Nest())),
        new("nest-glow", Picture.PivotAtFoot(PropArt.NestGlow())),
        new("nest-white", Picture.PivotAtFoot(PropArt.Nest().Silhouette(Palette.White))),
        .. Enumerable.Range(0, 3).Select(v => new AtlasSprite($"nest-egg-{v}", Picture.PivotInMiddle(PropArt.Egg(v)))),
    ];

    private static IEnumerable<AtlasSprite> Chests() =>
    [
        .. PropArt.Chests.SelectMany(c => (AtlasSprite[])
        [
            new($"chest-{c.Name}-closed-64", Picture.PivotAtFoot(PropArt.ChestClosed(c))),
            new($"chest-{c.Name}-open-64", Picture.PivotAtFoot(PropArt.ChestOpen(c))),
        ]),
        new("BG_Decor_Barrel1", Picture.PivotAtFoot(PropArt.Barrel())),
        new("Dynamic_Icon_FruitBag", Picture.PivotAtFoot(PropArt.LostBag())),
    ];

    /// <summary>Creates a sprite whose size is measured in cells of the cave, with the pivot in the lower left corner of the cell.</summary>
    private static AtlasSprite Tile(string name, Picture art) => new(name, art) { IsTiled = true, PixelsPerUnit = WallArt.Cell };

    private static AtlasSprite Tile(string name, Dots art) => Tile(name, new Picture(art, 0, art.Height));

    private static AtlasSprite Endless(string name, Dots art) => Tile(name, art) with { IsEndless = true };
}
