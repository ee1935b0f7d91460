using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Sprites;

/// <summary>Sprites of the lumps and splinters that fly off broken walls. They are grey and get tinted with the wall's colours.</summary>
public static class DebrisSprites
{
    /// <summary>Pixels per world unit, as in the sprites of the walls.</summary>
    public const float PixelsPerUnit = 43;

    // The light comes from the upper left. o is a lit pixel, s a plain one, d a shaded one.
    private static readonly string[][] ChipRows = [["os", "sd"], ["oss", "sdd"], ["os", "ss", "dd"], ["s"], ["oss", "ssd", "sdd"]];

    private static readonly string[][] RockRows =
    [
        [".oos..", "oosss.", "osssss", "ssssdd", ".sddd."],
        [".oss.", "oosss", "ossss", "osssd", "sssdd", ".ddd."],
        ["..oos.", ".oosss", "oossss", "sssddd", ".ddd.."],
    ];

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => (chips, rocks) = (null, null));
    private static Sprite[]? chips, rocks;

    public static Sprite[] Chips => chips ??= MakeAll("px-chip", ChipRows);

    public static Sprite[] Rocks => rocks ??= MakeAll("px-rock", RockRows);

    private static Sprite[] MakeAll(string name, string[][] shapes) =>
        [.. shapes.Select((rows, i) => FxSprites.Get($"{name}-{i}", rows, static r => MakeSprite(r)))];

    private static Sprite MakeSprite(string[] rows)
    {
        var texture = new Texture(rows[0].Length, rows.Length, "debris") { IsSmooth = false };
        for (var y = 0; y < rows.Length; y++)
        {
            for (var x = 0; x < rows[y].Length; x++)
            {
                // Lit, plain and shaded pixels.
                var brightness = rows[y][x] switch { 'o' => 255, 's' => 215, 'd' => 150, _ => 0 };
                if (brightness > 0) texture[x, rows.Length - 1 - y] = new Pixel((byte)brightness, (byte)brightness, (byte)brightness);
            }
        }
        return new Sprite("debris", texture, Vector2.Zero, PixelsPerUnit);
    }
}
