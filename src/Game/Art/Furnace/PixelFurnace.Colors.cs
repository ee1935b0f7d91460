using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World;
using static Lampwarren.Game.Art.Sprites.PixelSprites;

namespace Lampwarren.Game.Art.Furnace;

// Colours as whole numbers, and the four tones of each material: light, plain, shade, dark.
public static partial class PixelFurnace
{
    private const int None = -1;
    private const int Light = 0, Plain = 1, Shady = 2, Dark = 3;

    private static readonly int[] StoneD = T("#5a5064"), Cop = T("#c87a40"), Iron = T("#5c6276"), IronD = T("#454a5c"),
        Gold = T("#f0c040"), Wood = T("#8a5a34"), Leather = T("#7a4a3a"), Coal = T("#34303c"), Gem = T("#7af0ff");

    private static readonly int[] Fire = [0x1c0e14, 0x6a1824, 0xc8322a, 0xf07a2a, 0xffc04a, 0xfff3b0];

    /// <summary>From "#rrggbb".</summary>
    public static int Hex(string s) => int.Parse(s.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);

    public static Color Rgb(int c) => Color.FromBytes(c >> 16 & 255, c >> 8 & 255, c & 255);

    public static int Mix(int a, int b, float k)
    {
        var mixed = 0;
        for (var shift = 16; shift >= 0; shift -= 8)
        {
            int from = a >> shift & 255, to = b >> shift & 255;
            mixed |= Math.Clamp(JsRound(from + (to - from) * k), 0, 255) << shift;
        }
        return mixed;
    }

    /// <summary>How bright it looks.</summary>
    public static float Lum(int c) => 0.3f * (c >> 16 & 255) + 0.59f * (c >> 8 & 255) + 0.11f * (c & 255);

    /// <summary>Of a flame, from its clear outside at 0 to its bright heart at 1; below 0 is clear.</summary>
    public static int FireCol(float v) => v switch
    {
        < 0.22f => None,
        < 0.4f => Fire[1],
        < 0.58f => Fire[2],
        < 0.74f => Fire[3],
        < 0.88f => Fire[4],
        _ => Fire[5],
    };

    /// <summary>0 to 1, always the same for the same three numbers.</summary>
    public static float Hash(int a, int b, int c) => CellHash.Of(a, b, c);

    private static int[] T(string hex)
    {
        var c = Hex(hex);
        return [Mix(c, 0xfff1d6, 0.3f), c, Mix(c, 0x2a1a34, 0.32f), Mix(c, 0x160c1e, 0.55f)];
    }
}
