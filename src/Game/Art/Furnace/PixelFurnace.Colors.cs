using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World;
using static Lampwarren.Game.Art.Sprites.PixelSprites;

namespace Lampwarren.Game.Art.Furnace;

// Colours are whole numbers such as 0xff9434. Each material has four tones, from light to dark.
public static partial class PixelFurnace
{
    private const int Transparent = -1;

    // Indices of the tones.
    private const int Light = 0, Plain = 1, Shaded = 2, Dark = 3;

    private static readonly int[] DarkStone = CreateTones("#5a5064"),
        Copper = CreateTones("#c87a40"), Iron = CreateTones("#5c6276"), DarkIron = CreateTones("#454a5c"),
        Gold = CreateTones("#f0c040"), Wood = CreateTones("#8a5a34"), Leather = CreateTones("#7a4a3a"), Coal = CreateTones("#34303c"),
        GlowingBlue = CreateTones("#7af0ff");

    // From the dark background of the fire to its brightest part.
    private static readonly int[] FireColors = [0x1c0e14, 0x6a1824, 0xc8322a, 0xf07a2a, 0xffc04a, 0xfff3b0];

    /// <summary>Reads a colour such as "#ff9434".</summary>
    public static int Hex(string s) => int.Parse(s.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);

    public static Color Rgb(int c) => Color.FromBytes(c >> 16 & 255, c >> 8 & 255, c & 255);

    public static int Mix(int a, int b, float share)
    {
        // a and b are colours such as 0xff9434, with 8 bits each for red, green and blue. Mix these three parts one after another.
        var mixed = 0;
        for (var shift = 16; shift >= 0; shift -= 8)
        {
            int from = a >> shift & 255, to = b >> shift & 255;
            mixed |= Math.Clamp(RoundHalfUp(from + (to - from) * share), 0, 255) << shift;
        }
        return mixed;
    }

    /// <summary>Returns how bright a colour looks, 0 to 255.</summary>
    public static float Lum(int c) => 0.3f * (c >> 16 & 255) + 0.59f * (c >> 8 & 255) + 0.11f * (c & 255);

    /// <summary>Returns the colour of a flame for a heat from 0 to 1. Cool parts are transparent, which is a negative number.</summary>
    public static int FireCol(float v) => v switch
    {
        < 0.22f => Transparent,
        < 0.4f => FireColors[1],
        < 0.58f => FireColors[2],
        < 0.74f => FireColors[3],
        < 0.88f => FireColors[4],
        _ => FireColors[5],
    };

    /// <summary>Returns a number from 0 to 1 that looks random, but is always the same for the same arguments.</summary>
    public static float Hash(int a, int b, int seed) => CellHash.GetRandomShare(a, b, seed);

    /// <summary>Returns the light, plain, shaded and dark tone of a colour.</summary>
    private static int[] CreateTones(string hex)
    {
        var plain = Hex(hex);
        return [Mix(plain, 0xfff1d6, share: 0.3f), plain, Mix(plain, 0x2a1a34, share: 0.32f), Mix(plain, 0x160c1e, share: 0.55f)];
    }
}
