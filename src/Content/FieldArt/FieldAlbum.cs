using Lampwarren.Content.Painting;

namespace Lampwarren.Content.FieldArt;

/// <summary>Walls, grounds, pools and all that stands, grows or hangs in the cave.</summary>
public static class FieldAlbum
{
    public static readonly Album Album = new("Field", ["FieldArt"],
    [
        .. WallArt.All.Select(look => (Func<IEnumerable<Sketch>>)(() => Walls(look))),
        Edges, Growth, Ores, Nests, Chests,
    ]);

    /// <summary>What shaders lay over the ground. They get textures of their own, so an atlas with these is never shown.</summary>
    public static readonly Album Floors = new("Floors", ["FieldArt"],
    [
        .. FloorArt.Regions.Select(g => (Func<IEnumerable<Sketch>>)(() => [Endless("ground-" + g.Name, FloorArt.Region(g))])),
        Pools,
    ]);

    private static IEnumerable<Sketch> Walls(WallArt.Look look) =>
    [
        Endless($"wall-{look.Name}-top", look.PaintTop(look)),
        .. Enumerable.Range(0, 3).Select(v => Tile($"wall-{look.Name}-front-{v}", WallArt.FrontFace(look, v))),
        .. look.Name == "lava" ? Enumerable.Range(0, 3).Select(v => Tile($"wall-lava-glow-{v}", WallArt.LavaGlow(v))) : [],
    ];

    private static IEnumerable<Sketch> Edges() =>
    [
        .. Enumerable.Range(1, 7).Select(open => Tile($"wall-top-outline-{open}", WallArt.TopOutline(open))),
        .. Enumerable.Range(0, 4).Select(open => Tile($"wall-front-outline-{open}", WallArt.FrontOutline(open))),
        Tile("wall-blend", DecoArt.BlendEdge()),
        Tile("wall-foot-shadow", WallArt.FootShadow()),
        Tile("wall-side-shadow", WallArt.SideShadow()),
    ];

    private static IEnumerable<Sketch> Pools() =>
    [
        .. FloorArt.Pools.SelectMany(p => (Sketch[])
        [
            Endless("floor-" + p.Name, FloorArt.Open(p)),
            Tile("shore-" + p.Name, FloorArt.Shore(p)),
        ]),
        Endless("floor-wood", FloorArt.Boards()),
        Tile("water-masks", FloorArt.ShoreSheet()),
    ];

    private static IEnumerable<Sketch> Growth() =>
    [
        .. Enumerable.Range(0, 4).Select(v => new Sketch($"moss-blob-{v}", Picture.Middle(DecoArt.MossBlob(v)))),
        new("moss-lip", Picture.Middle(DecoArt.MossLip())),
        .. Enumerable.Range(0, 4).Select(v => new Sketch($"vine-{v}", Picture.Top(DecoArt.Vine(v)))),
        .. Enumerable.Range(0, 4).Select(v => new Sketch($"honey-drip-{v}", Picture.Top(DecoArt.HoneyDrip(v)))),
        new("honey-drop", Picture.Middle(DecoArt.HoneyDrop())),
        new("honey-shine", Picture.Middle(DecoArt.HoneyShine())),
        .. Enumerable.Range(0, 3).Select(v => new Sketch($"icicle-{v}", Picture.Foot(DecoArt.IceSpike(v)))),
        .. Enumerable.Range(0, 3).Select(v => new Sketch($"ice-sparkle-{v}", Picture.Middle(DecoArt.Sparkle(v)))),
        new("hit-star", Picture.Middle(DecoArt.HitStar())),
        new("shadow", Picture.Middle(PropArt.Shadow(20))),
    ];

    private static IEnumerable<Sketch> Ores() => Metal.Ores.SelectMany(ore =>
        Enumerable.Range(0, 3).Select(v => new Sketch($"ore-{ore.Name}-{v}", Picture.Middle(DecoArt.Lump(ore, v)))));

    private static IEnumerable<Sketch> Nests() =>
    [
        new("bee-nest", Picture.Foot(PropArt.BeeNest())),
        new("nest-body", Picture.Foot(PropArt.Nest())),
        new("nest-glow", Picture.Foot(PropArt.NestGlow())),
        new("nest-white", Picture.Foot(PropArt.Nest().Silhouette(Palette.White))),
        .. Enumerable.Range(0, 3).Select(v => new Sketch($"nest-egg-{v}", Picture.Middle(PropArt.Egg(v)))),
    ];

    private static IEnumerable<Sketch> Chests() =>
    [
        .. PropArt.Chests.SelectMany(c => (Sketch[])
        [
            new($"chest-{c.Name}-closed-64", Picture.Foot(PropArt.ChestClosed(c))),
            new($"chest-{c.Name}-open-64", Picture.Foot(PropArt.ChestOpen(c))),
        ]),
        new("BG_Decor_Barrel1", Picture.Foot(PropArt.Barrel())),
        new("Dynamic_Icon_FruitBag", Picture.Foot(PropArt.LostBag())),
    ];

    /// <summary>Parts of a cell are measured in cells, from its lower left corner.</summary>
    private static Sketch Tile(string name, Picture art) => new(name, art) { Tiled = true, DotsPerUnit = WallArt.Cell };

    private static Sketch Tile(string name, Dots art) => Tile(name, new Picture(art, 0, art.H));

    private static Sketch Endless(string name, Dots art) => Tile(name, art) with { Endless = true };
}
