using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Sprites;

/// <summary>What flies off broken walls: lumps and splinters of whole dots, to be tinted with the wall's colours.</summary>
public static class DebrisSprites
{
    /// <summary>Dots for each world unit, those of the walls.</summary>
    public const float Dots = 43;

    // Light falls from the upper left: o is lit, s is plain, d is shaded.
    private static readonly string[][] ChipRows = [["os", "sd"], ["oss", "sdd"], ["os", "ss", "dd"], ["s"], ["oss", "ssd", "sdd"]];

    private static readonly string[][] RockRows =
    [
        [".oos..", "oosss.", "osssss", "ssssdd", ".sddd."],
        [".oss.", "oosss", "ossss", "osssd", "sssdd", ".ddd."],
        ["..oos.", ".oosss", "oossss", "sssddd", ".ddd.."],
    ];

    private static readonly StaticReset Resets = new(() => (chips, rocks) = (null, null));
    private static Sprite[]? chips, rocks;

    public static Sprite[] Chips => chips ??= Make("px-chip", ChipRows);

    public static Sprite[] Rocks => rocks ??= Make("px-rock", RockRows);

    private static Sprite[] Make(string name, string[][] all) =>
        [.. all.Select((rows, i) => FxSprites.Get($"{name}-{i}", rows, static r => Draw(r)))];

    private static Sprite Draw(string[] rows)
    {
        var texture = new Texture(rows[0].Length, rows.Length, "debris") { IsSmooth = false };
        for (var y = 0; y < rows.Length; y++)
        {
            for (var x = 0; x < rows[y].Length; x++)
            {
                var light = rows[y][x] switch { 'o' => 255, 's' => 215, 'd' => 150, _ => 0 };
                if (light > 0) texture[x, rows.Length - 1 - y] = new Pixel((byte)light, (byte)light, (byte)light);
            }
        }
        return new Sprite("debris", texture, Vector2.Zero, Dots);
    }
}
