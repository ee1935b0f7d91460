using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Furnace;

/// <summary>
/// Paints the smelting furnace of the camp. There is a sprite for each of its four tiers. They are shown only when the atlas contains no painted furnace.
/// </summary>
public static partial class PixelFurnace
{
    /// <summary>Width and height of the sprite in pixels. Rows are counted from the top.</summary>
    public const int W = 34, H = 42;

    /// <summary>The row that touches the ground.</summary>
    public const int Foot = 39;

    /// <summary>Rows and centre column of the mouth, in which the fire burns.</summary>
    public const int MouthTop = 23, MouthBottom = 31, MouthCx = 17;

    /// <summary>Molten metal drips from row <see cref="DripY0"/> to row <see cref="DripY1"/>, where it forms an ingot.</summary>
    public const int DripY0 = 30, DripY1 = 36, IngotY = 36;

    /// <summary>Half the width of the mouth.</summary>
    public const float MouthRx = 4.2f;

    /// <summary>The column and row where smoke leaves the chimney.</summary>
    public static readonly Vector2 SmokeAt = new(16.5f, -0.5f);

    /// <summary>The middle of the ground line, as shares of the sprite's size from the lower left.</summary>
    public static readonly Vector2 Pivot = new(0.5f, 0.0761905f);

    /// <summary>X coordinates of the four pixels that show the ingot in its mould. Their row is <see cref="IngotY"/>.</summary>
    public static readonly IReadOnlyList<int> IngotX = [28, 29, 30, 31];

    private static readonly Dictionary<int, PixelGrid> GridsByTier = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(GridsByTier.Clear);

    public static int Tier(int campLv) => campLv switch
    {
        <= 5 => 1,
        <= 8 => 2,
        <= 10 => 3,
        _ => 4,
    };

    public static string SpriteName(int tier) => "px-furnace-" + tier;

    public static Sprite Get(int tier) => FxSprites.Get($"px-furnace-{tier}", tier, Make);

    public static Sprite Make(int tier)
    {
        var grid = GetGrid(tier);
        var texture = new Texture(W, H, SpriteName(tier)) { IsSmooth = false };
        // The grid begins at the top, the texture at the bottom.
        for (var y = 0; y < H; y++)
            for (var x = 0; x < W; x++)
                if (grid.Colors[x, y] >= 0) texture[x, H - 1 - y] = Rgb(grid.Colors[x, y]).ToPixel();
        return new Sprite(SpriteName(tier), texture, Pivot, PixelSprites.PixelsPerUnit);
    }

    public static IReadOnlyList<(int X, int Y)> GetFirePixels(int tier) => GetGrid(tier).FirePixels;

    /// <summary>The colours of a furnace by column and row, with row 0 at the top.</summary>
    private sealed class PixelGrid
    {
        public int[,] Colors { get; } = new int[W, H];

        public IReadOnlyList<(int X, int Y)> FirePixels { get; set; } = [];

        public PixelGrid()
        {
            for (var y = 0; y < H; y++)
                for (var x = 0; x < W; x++) Colors[x, y] = Transparent;
        }
    }
}
