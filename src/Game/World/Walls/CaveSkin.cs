using Lampwarren.Content.FieldArt;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World.Floors;
using static Lampwarren.Game.World.Walls.FieldSkin;

namespace Lampwarren.Game.World.Walls;

/// <summary>The game's own walls and floors, put together from the painted sprites.</summary>
public static class CaveSkin
{
    /// <summary>Holds what lies on the ground; its pictures are cut out, never shown as they are.</summary>
    public const string FloorsAtlas = "Floors";

    /// <summary>Cells across a wall's pattern before it begins again.</summary>
    private const int PatternCells = WallArt.Pattern / WallArt.Cell;

    /// <summary>In the order in which the shader counts them.</summary>
    private static readonly string[] PoolNames = ["water", "lava", "ice", "jelly"];
    private static readonly Sprite White = new("white", Texture.White, default, 1);

    /// <summary>Where a floor has no picture.</summary>
    public static readonly Tile PlainFloor = new(White, Color.FromBytes(92, 74, 66));

    public static FieldSkin Make()
    {
        var skin = new FieldSkin
        {
            mossBlobs = FindVariants("moss-blob-{0}", 4),
            vines = FindVariants("vine-{0}", 4),
            honeyDrips = FindVariants("honey-drip-{0}", 4),
            icicles = FindVariants("icicle-{0}", 3),
            iceSparkles = FindVariants("ice-sparkle-{0}", 3),
            honeyDrop = FindSprite("honey-drop"),
            honeyShine = FindSprite("honey-shine"),
            mossLip = FindSprite("moss-lip"),
            topOutlines = FindVariants("wall-top-outline-{0}", 8),
            frontOutlines = FindVariants("wall-front-outline-{0}", 4),
            blendEdge = FindSprite("wall-blend"),
            footShadow = FindSprite("wall-foot-shadow"),
            sideShadow = FindSprite("wall-side-shadow"),
            ores = new Sprite?[MaterialCatalog.TopTier + 1][],
        };
        for (var type = WallType.Dirt; type <= WallType.Plank; type++) skin.walls[(int)type] = CreateWall(GetLowerCaseName(type));
        for (var tier = 0; tier < skin.ores.Length; tier++)
            skin.ores[tier] = MaterialCatalog.Ore(tier) is { } ore ? FindVariants($"ore-{ore.Key}-{{0}}", 3) : [];
        for (var region = RegionId.Camp; region <= RegionId.Hell; region++)
            skin.regionFloors[(int)region].texture = FindSprite("ground-" + GetLowerCaseName(region)) is { } ground ? CreateRepeatingTexture(ground) : null;
        AddFloors(skin);
        return skin;
    }

    private static Wall CreateWall(string name) => new()
    {
        pattern = SplitIntoCells(FindSprite($"wall-{name}-top")),
        patternN = PatternCells,
        fronts = FindVariants($"wall-{name}-front-{{0}}", 3),
        frontGlows = FindVariants($"wall-{name}-glow-{{0}}", 3),
    };

    /// <summary>For the tiles of the floor; it needs the shapes that <see cref="Make"/> cut.</summary>
    public static Material FloorMaterial(FieldSkin skin)
    {
        var material = new Material("Lampwarren/FloorTiles");
        if (skin.waterVariants.Length == 0) return material;
        material.Set("_WaterMaskTex", skin.waterVariants[0].sprite!.Texture);
        material.Set("_PatchNoise", PatchNoise.Texture);
        material.Set("_Shores", StackSprites("shore-{0}", PoolNames));
        material.Set("_Surfaces", StackSprites("floor-{0}", [.. PoolNames, "wood"]));
        return material;
    }

    private static void AddFloors(FieldSkin skin)
    {
        if (FindSprite("water-masks") is not { } masks) return;
        // The tiles of the floor show it too, so it lies on a page, and its shapes are read while somebody plays.
        var sheet = new Texture((int)masks.Area.Width, (int)masks.Area.Height, masks.Name);
        CopyPixels(masks).CopyTo(sheet.Bytes);
        // The first pool may be far away, and so large a picture finds its place more easily before the small ones.
        sheet.UploadSoon();
        skin.waterVariants = [.. FloorArt.Masks.Select((mask, i) => new WaterVariant
        {
            mask = (byte)mask,
            surfaceSlot = (byte)(i + 1),
            sprite = new Sprite($"water {mask}", sheet, GetShapeArea(i), default, 64),
        })];
        // The shader lays boards through all cells of this colour.
        skin.floors[(int)FloorKind.Wood] = new Tile(White, Color.FromBytes(0, 239, 111));

        // A slot shows one dot more on each side, for smooth reading at the rim.
        Rect GetShapeArea(int i) => new(i % 8 * 68 + 1, sheet.Height - i / 8 * 68 - 65, 64, 64);
    }

    /// <summary>Pictures of one size above each other, the first one lowest.</summary>
    private static Texture? StackSprites(string name, string[] kinds)
    {
        Sprite?[] parts = [.. kinds.Select(kind => FindSprite(string.Format(null, name, kind)))];
        if (parts.Contains(null)) return null;
        var size = parts[0]!.Area.Size;
        return StartUpload(new Texture((int)size.X, (int)size.Y * parts.Length, name)
        {
            IsKeptOffPages = true, Source = () => new MemoryStream([.. parts.SelectMany(static p => CopyPixels(p!))]),
        });
    }

    /// <summary>
    /// Each cell of a pattern for itself, row by row from the top. They stay parts of one picture, so that they meet
    /// without a seam.
    /// </summary>
    private static Sprite?[]? SplitIntoCells(Sprite? pattern)
    {
        if (pattern == null) return null;
        var cells = new Sprite?[PatternCells * PatternCells];
        var size = pattern.Area.Size / PatternCells;
        for (var i = 0; i < cells.Length; i++)
        {
            var corner = pattern.Area.Min + new Vector2(i % PatternCells, PatternCells - 1 - i / PatternCells) * size;
            var area = new Rect(corner.X, corner.Y, size.X, size.Y);
            cells[i] = new Sprite($"{pattern.Name} {i}", pattern.Texture, area, default, size.X);
        }
        return cells;
    }

    /// <summary>An endless texture of its own.</summary>
    private static Texture CreateRepeatingTexture(Sprite sprite) => StartUpload(
        new Texture((int)sprite.Area.Width, (int)sprite.Area.Height, sprite.Name) { IsKeptOffPages = true, IsRepeating = true, Source = () => new MemoryStream(CopyPixels(sprite)) });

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

    private static Sprite?[] FindVariants(string name, int count) =>
        [.. Enumerable.Range(0, count).Select(i => FindSprite(string.Format(null, name, i)))];

    private static Sprite? FindSprite(string name) => AtlasManager.Instance.Find(name);

    private static string GetLowerCaseName(Enum value) => value.ToString().ToLowerInvariant();
}
