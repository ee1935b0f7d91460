using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Furnace;

/// <summary>The smelting furnace: how it grows with the camp, and a picture of each of its four tiers.</summary>
public static partial class PixelFurnace
{
    public const int W = 34, H = 42;

    /// <summary>Rows and columns of the picture that others aim at, row 0 on top: where it stands, the middle and size of
    /// its mouth, where metal drips and lands.</summary>
    public const int Foot = 39, MouthTop = 23, MouthBottom = 31, MouthCx = 17, DripY0 = 30, DripY1 = 36, IngotY = 36;

    public const float MouthRx = 4.2f;

    /// <summary>Where smoke leaves the chimney.</summary>
    public static readonly Vector2 SmokeAt = new(16.5f, -0.5f);

    public static readonly Vector2 Pivot = new(0.5f, 0.0761905f);

    public static readonly IReadOnlyList<int> IngotX = [28, 29, 30, 31];

    private static readonly Dictionary<int, Grid> Cache = [];
    private static readonly StaticReset Resets = new(Cache.Clear);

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
        var grid = Build(tier);
        var texture = new Texture(W, H, SpriteName(tier)) { IsSmooth = false };
        for (var y = 0; y < H; y++)
            for (var x = 0; x < W; x++)
                if (grid.C[x, y] >= 0) texture[x, H - 1 - y] = Rgb(grid.C[x, y]).ToPixel();
        return new Sprite(SpriteName(tier), texture, Pivot, PixelSprites.DotsPerUnit);
    }

    /// <summary>The dots in which the fire burns.</summary>
    public static IReadOnlyList<(int X, int Y)> Mouth(int tier) => Build(tier).Mouth;

    /// <summary>Row 0 on top; below 0 is clear.</summary>
    private sealed class Grid
    {
        public int[,] C { get; } = new int[W, H];

        public IReadOnlyList<(int X, int Y)> Mouth { get; set; } = [];

        public Grid()
        {
            for (var y = 0; y < H; y++)
                for (var x = 0; x < W; x++) C[x, y] = None;
        }
    }
}
