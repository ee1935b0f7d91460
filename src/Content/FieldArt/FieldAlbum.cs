using Lampwarren.Content.Painting;

namespace Lampwarren.Content.FieldArt;

/// <summary>Walls, grounds, pools and all that stands, grows or hangs in the cave.</summary>
public static class FieldAlbum
{
    public static readonly Album Album = new("Field", ["FieldArt"],
    [
        .. WallArt.All.Select(look => (Func<IEnumerable<Sketch>>)(() => Walls(look))),
        .. FloorArt.Regions.Select(g => (Func<IEnumerable<Sketch>>)(() => [Tile("ground-" + g.Name, FloorArt.Region(g))])),
        Edges, Pools, Growth, Ores, Nests, Chests,
    ]);

    private static IEnumerable<Sketch> Walls(WallArt.Look look) =>
    [
        .. WallArt.Tops(look).Select((top, i) => Tile($"wall-{look.Name}-top-{i}", top)),
        .. Enumerable.Range(0, 3).Select(v => Tile($"wall-{look.Name}-front-{v}", WallArt.FrontFace(look, v))),
        .. look.Name == "lava" ? Enumerable.Range(0, 3).Select(v => Tile($"wall-lava-glow-{v}", WallArt.LavaGlow(v))) : [],
    ];

    private static IEnumerable<Sketch> Edges() =>
    [
        .. Enumerable.Range(0, 8).Select(open => Tile($"wall-top-outline-{open}", WallArt.TopOutline(open))),
        .. Enumerable.Range(0, 4).Select(open => Tile($"wall-front-outline-{open}", WallArt.FrontOutline(open))),
        Tile("wall-blend", DecoArt.BlendEdge()),
        Tile("wall-foot-shadow", WallArt.FootShadow()),
        Tile("wall-side-shadow", WallArt.SideShadow()),
    ];

    private static IEnumerable<Sketch> Pools() =>
    [
        .. FloorArt.Pools.SelectMany(p => (Sketch[])
        [
            Tile("floor-" + p.Name, FloorArt.Open(p)),
            Tile("shore-" + p.Name, FloorArt.Shore(p)),
        ]),
        Tile("floor-wood", FloorArt.Boards()),
        Tile("water-masks", FloorArt.ShoreSheet(FloorArt.Pools[0])),
    ];

    private static IEnumerable<Sketch> Growth() =>
    [
        new("moss-blob", Picture.Middle(DecoArt.MossBlob())),
        new("moss-lip", Picture.Middle(DecoArt.MossLip())),
        .. Enumerable.Range(0, 4).Select(v => new Sketch($"vine-{v}", Picture.Top(DecoArt.Vine(v)))),
        .. Enumerable.Range(0, 4).Select(v => new Sketch($"honey-drip-{v}", Picture.Top(DecoArt.HoneyDrip(v)))),
        new("honey-drop", Picture.Middle(DecoArt.HoneyDrop())),
        new("honey-shine", Picture.Middle(DecoArt.HoneyShine())),
        .. Enumerable.Range(0, 3).Select(v => new Sketch($"icicle-{v}", Picture.Foot(DecoArt.IceSpike(v)))),
        new("ice-sparkle", Picture.Middle(DecoArt.Sparkle())),
        new("hit-star", Picture.Middle(DecoArt.HitStar())),
        new("shadow", Picture.Middle(PropArt.Shadow(20))),
    ];

    /// <summary>The lumps in the walls and the pieces in the bag: the same ore, larger.</summary>
    private static IEnumerable<Sketch> Ores() => Metal.Ores.SelectMany((ore, i) => (Sketch[])
    [
        new($"ore-chunk-{ore.Name}", Picture.Middle(DecoArt.Chunk(ore, 11))),
        new($"ore-chunk-{ore.Name}-small", Picture.Middle(DecoArt.Chunk(ore, 8))),
    ]);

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

    private static Sketch Tile(string name, Dots art) => new(name, Picture.Middle(art)) { Tiled = true };
}
