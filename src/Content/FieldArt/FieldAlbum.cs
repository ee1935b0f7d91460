/*
 * Lists the cave's sprites in two albums, each built from painter functions that return named
 * sprites. The painters take their pictures from the art classes and add a name and a pivot.
 * Ground-like pieces go through CreateTile or CreateEndlessTile, which measure them in cells,
 * while free-standing or hanging things are built directly with a pivot that suits them.
 */
using Lampwarren.Content.Painting;

namespace Lampwarren.Content.FieldArt;

/// <summary>The sprites of the cave: walls, floors, pools, and everything that stands, grows or hangs there.</summary>
public static class FieldAlbum
{
    /// <summary>
    /// Each wall look is wrapped in its own function, so building this list paints nothing by
    /// itself.
    /// </summary>
    public static readonly SpriteAlbum WallsAndObjects = new("Field", ["FieldArt"],
    [
        .. WallArt.All.Select(look => (Func<IEnumerable<AtlasSprite>>)(() => PaintWalls(look))),
        PaintWallEdges, PaintWallDecoration, PaintOres, PaintNests, PaintChests,
    ]);

    /// <summary>Pictures of floors and pools. The game copies them from this atlas into other textures, which shaders draw on the ground.</summary>
    public static readonly SpriteAlbum Floors = new("Floors", ["FieldArt"],
    [
        .. FloorArt.RegionGrounds.Select(g => (Func<IEnumerable<AtlasSprite>>)(() => [CreateEndlessTile("ground-" + g.Name, FloorArt.PaintRegionGround(g))])),
        PaintPools,
    ]);

    /// <summary>
    /// A look yields four sprites, a top and three fronts, but "lava" yields seven. The glow
    /// depends on that exact name, so renaming the look would drop it without an error.
    /// </summary>
    private static IEnumerable<AtlasSprite> PaintWalls(WallArt.Look look) =>
    [
        CreateEndlessTile($"wall-{look.Name}-top", look.PaintTop(look)),
        .. Enumerable.Range(0, 3).Select(v => CreateTile($"wall-{look.Name}-front-{v}", WallArt.PaintFrontFace(look, v))),
        .. look.Name == "lava" ? Enumerable.Range(0, 3).Select(v => CreateTile($"wall-lava-glow-{v}", WallArt.PaintLavaGlow(v))) : [],
    ];

    /// <summary>
    /// Range takes a start and a count: the top outlines run from 1 to 7, the front outlines from 0
    /// to 3. The number goes both to the painter and into the name.
    /// </summary>
    private static IEnumerable<AtlasSprite> PaintWallEdges() =>
    [
        .. Enumerable.Range(1, 7).Select(open => CreateTile($"wall-top-outline-{open}", WallArt.PaintTopOutline(open))),
        .. Enumerable.Range(0, 4).Select(open => CreateTile($"wall-front-outline-{open}", WallArt.PaintFrontOutline(open))),
        CreateTile("wall-blend", DecoArt.PaintRaggedWallEdge()),
        CreateTile("wall-foot-shadow", WallArt.PaintShadowInFrontOfWall()),
        CreateTile("wall-side-shadow", WallArt.PaintShadowRightOfWall()),
    ];

    /// <summary>
    /// The masks hold only distances, so one sheet serves all pools, and each pool adds its own
    /// strip of colours. Shape 10, for example, is in column 2 of row 1, at pixel (136, 68).
    /// </summary>
    private static IEnumerable<AtlasSprite> PaintPools() =>
    [
        .. FloorArt.Pools.SelectMany(p => (AtlasSprite[])
        [
            CreateEndlessTile("floor-" + p.Name, FloorArt.PaintPoolFarFromShore(p)),
            CreateTile("shore-" + p.Name, FloorArt.PaintShoreColours(p)),
        ]),
        CreateEndlessTile("floor-wood", FloorArt.PaintWoodenFloor()),
        CreateTile("water-masks", FloorArt.PaintShoreDistancesAsRed()),
    ];

    /// <summary>
    /// Vines and drips hang from their pivot at the top, whereas icicles stand on theirs.
    /// </summary>
    private static IEnumerable<AtlasSprite> PaintWallDecoration() =>
    [
        .. Enumerable.Range(0, 4).Select(v => new AtlasSprite($"moss-blob-{v}", Picture.PivotInMiddle(DecoArt.PaintMossBlob(v)))),
        new("moss-lip", Picture.PivotInMiddle(DecoArt.PaintMossOverhang())),
        .. Enumerable.Range(0, 4).Select(v => new AtlasSprite($"vine-{v}", Picture.PivotAtTop(DecoArt.PaintVine(v)))),
        .. Enumerable.Range(0, 4).Select(v => new AtlasSprite($"honey-drip-{v}", Picture.PivotAtTop(DecoArt.PaintHoneyDrip(v)))),
        new("honey-drop", Picture.PivotInMiddle(DecoArt.PaintHoneyDrop())),
        new("honey-shine", Picture.PivotInMiddle(DecoArt.PaintHoneyShine())),
        .. Enumerable.Range(0, 3).Select(v => new AtlasSprite($"icicle-{v}", Picture.PivotAtFoot(DecoArt.PaintIceSpike(v)))),
        .. Enumerable.Range(0, 3).Select(v => new AtlasSprite($"ice-sparkle-{v}", Picture.PivotInMiddle(DecoArt.PaintSparkle(v)))),
        new("hit-star", Picture.PivotInMiddle(DecoArt.PaintHitStar())),
        new("shadow", Picture.PivotInMiddle(PropArt.PaintShadow(20))),
    ];

    /// <summary>
    /// Unlike the bracketed lists, this query is lazy: lumps are painted while it is enumerated,
    /// and again on a second pass.
    /// </summary>
    private static IEnumerable<AtlasSprite> PaintOres() => GearMaterial.Ores.SelectMany(ore =>
        Enumerable.Range(0, 3).Select(v => new AtlasSprite($"ore-{ore.Name}-{v}", Picture.PivotInMiddle(DecoArt.PaintOreLump(ore, v)))));

    /// <summary>
    /// Body, glow and white shape share a 36 × 30 canvas and a foot pivot, so they coincide when
    /// drawn at one position. Change them together.
    /// </summary>
    private static IEnumerable<AtlasSprite> PaintNests() =>
    [
        new("bee-nest", Picture.PivotAtFoot(PropArt.PaintBeeNest())),
        new("nest-body", Picture.PivotAtFoot(PropArt.PaintMonsterNest())),
        new("nest-glow", Picture.PivotAtFoot(PropArt.PaintNestGlow())),
        new("nest-white", Picture.PivotAtFoot(PropArt.PaintMonsterNest().ColourPaintedPixels(Palette.White))),
        .. Enumerable.Range(0, 3).Select(v => new AtlasSprite($"nest-egg-{v}", Picture.PivotInMiddle(PropArt.PaintEgg(v)))),
    ];

    /// <summary>
    /// Both states of a chest use a 34 × 33 canvas with the box at the same place, so it doesn't
    /// jump when the lid opens.
    /// </summary>
    private static IEnumerable<AtlasSprite> PaintChests() =>
    [
        .. PropArt.Chests.SelectMany(c => (AtlasSprite[])
        [
            new($"chest-{c.Name}-closed-64", Picture.PivotAtFoot(PropArt.PaintClosedChest(c))),
            new($"chest-{c.Name}-open-64", Picture.PivotAtFoot(PropArt.PaintOpenChest(c))),
        ]),
        new("BG_Decor_Barrel1", Picture.PivotAtFoot(PropArt.PaintBarrel())),
        new("Dynamic_Icon_FruitBag", Picture.PivotAtFoot(PropArt.PaintLostBag())),
    ];

    /// <summary>Creates a sprite whose size is measured in cells of the cave, with the pivot in the lower left corner of the cell.</summary>
    private static AtlasSprite CreateTile(string name, Picture art) => new(name, art) { HasRepeatedEdgePixels = true, PixelsPerUnit = WallArt.CellSizePx };

    /// <summary>
    /// Rows count downwards, so the pivot (0, Height) is the lower left corner.
    /// </summary>
    private static AtlasSprite CreateTile(string name, Dots art) => CreateTile(name, new Picture(art, 0, art.Height));

    /// <summary>
    /// The flag doesn't alter the pixels: opposite edges of the art must already match.
    /// </summary>
    private static AtlasSprite CreateEndlessTile(string name, Dots art) => CreateTile(name, art) with { RepeatsSeamlessly = true };
}
