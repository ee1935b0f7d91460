using Lampwarren.Content.FieldArt;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World.Floors;
using static Lampwarren.Game.World.Walls.FieldSkin;

namespace Lampwarren.Game.World.Walls;

/// <summary>Collects the sprites of the cave's walls and floors, and creates the material that draws the floors.</summary>
public static class CaveSkin
{
    /// <summary>The atlas of the floors. Its sprites are never drawn themselves, only copied into other textures.</summary>
    public const string FloorsAtlas = "Floors";

    /// <summary>Width and height of a wall's pattern in cells. After that it repeats.</summary>
    private const int PatternCellsPerSide = WallArt.PatternSizePx / WallArt.CellSizePx;

    /// <summary>The kinds of pools, in the order in which the shader counts them.</summary>
    private static readonly string[] PoolNames = ["water", "lava", "ice", "jelly"];
    private static readonly Sprite White = new("white", Texture.White, default, 1);

    /// <summary>A plain brown tile. It replaces pools and boards if the atlas doesn't contain their sprites.</summary>
    public static readonly Tile PlainFloorTile = new(White, Color.FromBytes(92, 74, 66));

    public static FieldSkin Create()
    {
        var skin = new FieldSkin
        {
            mossBlobs = FindVariants("moss-blob-{0}", count: 4),
            vines = FindVariants("vine-{0}", count: 4),
            honeyDrips = FindVariants("honey-drip-{0}", count: 4),
            icicles = FindVariants("icicle-{0}", count: 3),
            iceSparkles = FindVariants("ice-sparkle-{0}", count: 3),
            honeyDrop = FindSprite("honey-drop"),
            honeyShine = FindSprite("honey-shine"),
            mossOverhang = FindSprite("moss-lip"),
            topOutlines = FindVariants("wall-top-outline-{0}", count: 8),
            frontOutlines = FindVariants("wall-front-outline-{0}", count: 4),
            blendEdge = FindSprite("wall-blend"),
            shadowInFrontOfWall = FindSprite("wall-foot-shadow"),
            shadowRightOfWall = FindSprite("wall-side-shadow"),
            oreSpritesByTier = new Sprite?[MaterialCatalog.HighestOreTier + 1][],
        };
        for (var type = WallType.Dirt; type <= WallType.Plank; type++) skin.walls[(int)type] = CreateWall(GetLowerCaseName(type));
        for (var tier = 0; tier < skin.oreSpritesByTier.Length; tier++)
            skin.oreSpritesByTier[tier] = MaterialCatalog.Ore(tier) is { } ore ? FindVariants($"ore-{ore.Key}-{{0}}", count: 3) : [];
        for (var region = RegionId.Camp; region <= RegionId.Hell; region++)
            skin.regionFloors[(int)region].texture = FindSprite("ground-" + GetLowerCaseName(region)) is { } ground ? CreateRepeatingTexture(ground) : null;
        AddPoolsAndWoodFloor(skin);
        return skin;
    }

    private static Wall CreateWall(string name) => new()
    {
        // A pattern covers the tops of several walls. After patternN cells in each direction, it repeats.
        pattern = SplitIntoCells(FindSprite($"wall-{name}-top")),
        patternN = PatternCellsPerSide,
        // Each front has three variants. FindVariants replaces {0} by their numbers.
        fronts = FindVariants($"wall-{name}-front-{{0}}", count: 3),
        frontGlows = FindVariants($"wall-{name}-glow-{{0}}", count: 3),
    };

    public static Material CreateFloorMaterial(FieldSkin skin)
    {
        var material = new Material("Lampwarren/FloorTiles");
        // The shader of this material draws pools and wooden boards. waterVariants are the shapes that a pool can have in a cell. Without them, the floors
        // are plain.
        var poolShapes = skin.waterVariants;
        if (poolShapes.Length == 0) return material;
        // All shapes are in the same texture, so the first one is enough to find it.
        material.Set("_WaterMaskTex", poolShapes[0].sprite!.Texture);
        // The noise decides where ice grows first.
        material.Set("_PatchNoise", PatchNoise.Texture);
        // Each kind of pool has one sprite for its shore and one for its surface. Boards have only a surface.
        material.Set("_Shores", JoinSpritesBottomToTop("shore-{0}", PoolNames));
        material.Set("_Surfaces", JoinSpritesBottomToTop("floor-{0}", [.. PoolNames, "wood"]));
        return material;
    }

    private static void AddPoolsAndWoodFloor(FieldSkin skin)
    {
        if (FindSprite("water-masks") is not { } shapes) return;
        AddPoolCellShapes(skin, shapes);
        // This colour only tells the shader where wooden boards are. The shader paints boards over it, so players never see it.
        var markOfBoards = Color.FromBytes(0, 239, 111);
        skin.floors[(int)FloorKind.Wood] = new Tile(White, markOfBoards);
    }

    private static void AddPoolCellShapes(FieldSkin skin, Sprite shapes)
    {
        // These are the shapes that a pool can have in a cell, depending on which neighbours belong to it. Copy them out of the atlas, because
        // WaterSurfaceDepth reads their pixels, and those of an atlas don't stay in memory.
        var texture = new Texture((int)shapes.Area.Width, (int)shapes.Area.Height, shapes.Name);
        CopyPixels(shapes).CopyTo(texture.Bytes);
        // Upload it now, even if no pool is near: textures share pages of graphics memory, and a large one fits in more easily before the small ones.
        texture.UploadSoon();
        skin.waterVariants = [.. FloorArt.NeighbourMaskPerPoolShape.Select((mask, i) => new WaterVariant
        {
            mask = (byte)mask,
            surfaceSlot = (byte)(i + 1), // 0 would mean that there is no shape
            sprite = new Sprite($"water {mask}", texture, GetShapeArea(i), relativePivot: default, pixelsPerUnit: 64),
        })];

        // The texture has eight shapes in each row, counted from the top. Around each one, a border of one pixel also belongs to the shape, so that smooth
        // sampling at its edge reads the right colour.
        Rect GetShapeArea(int i)
        {
            const int ShapesPerRow = 8, SlotSize = 68, ShapeSize = 64, Border = 1;
            int column = i % ShapesPerRow, row = i / ShapesPerRow;
            return new Rect(column * SlotSize + Border, texture.Height - row * SlotSize - Border - ShapeSize, ShapeSize, ShapeSize);
        }
    }

    private static Texture? JoinSpritesBottomToTop(string namePattern, string[] kinds)
    {
        // Put all sprites in one texture, the first at the bottom. So the shader can select one by its number.
        Sprite?[] parts = [.. kinds.Select(kind => FindSprite(string.Format(null, namePattern, kind)))];
        if (parts.Contains(null)) return null;
        var size = parts[0]!.Area.Size;
        // This texture isn't drawn as a sprite, but passed to a shader. So it needs no room on the pages that sprites share.
        return StartUpload(new Texture((int)size.X, (int)size.Y * parts.Length, namePattern)
        {
            IsKeptOffSharedPages = true, OpenSource = () => new MemoryStream([.. parts.SelectMany(static p => CopyPixels(p!))]),
        });
    }

    private static Sprite?[]? SplitIntoCells(Sprite? pattern)
    {
        if (pattern == null) return null;
        // The cells stay parts of one texture, so that no seam is seen where they meet.
        var cells = new Sprite?[PatternCellsPerSide * PatternCellsPerSide];
        var size = pattern.Area.Size / PatternCellsPerSide;
        for (var i = 0; i < cells.Length; i++)
        {
            // The first cell is at the upper left, but rows of pixels begin at the bottom.
            var corner = pattern.Area.Min + new Vector2(i % PatternCellsPerSide, PatternCellsPerSide - 1 - i / PatternCellsPerSide) * size;
            var area = new Rect(corner.X, corner.Y, size.X, size.Y);
            cells[i] = new Sprite($"{pattern.Name} {i}", pattern.Texture, area, relativePivot: default, pixelsPerUnit: size.X);
        }
        return cells;
    }

    private static Texture CreateRepeatingTexture(Sprite sprite)
    {
        // A texture can't repeat on a page that it shares with others.
        return StartUpload(new Texture((int)sprite.Area.Width, (int)sprite.Area.Height, sprite.Name)
        {
            IsKeptOffSharedPages = true, IsRepeating = true, OpenSource = () => new MemoryStream(CopyPixels(sprite)),
        });
    }

    private static Texture StartUpload(Texture texture)
    {
        texture.UploadSoon();
        return texture;
    }

    private static byte[] CopyPixels(Sprite sprite)
    {
        int left = (int)sprite.Area.X, bottom = (int)sprite.Area.Y, width = (int)sprite.Area.Width, height = (int)sprite.Area.Height;
        var from = sprite.Texture.Bytes;
        var cut = new byte[width * height * 4];
        for (var y = 0; y < height; y++)
            from.Slice(((bottom + y) * sprite.Texture.Width + left) * 4, width * 4).CopyTo(cut.AsSpan(y * width * 4));
        return cut;
    }

    private static Sprite?[] FindVariants(string namePattern, int count) =>
        [.. Enumerable.Range(0, count).Select(i => FindSprite(string.Format(null, namePattern, i)))];

    private static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);

    private static string GetLowerCaseName(Enum value) => value.ToString().ToLowerInvariant();
}
