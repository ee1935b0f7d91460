using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>Red, green, blue and alpha as floats from 0 to 1. The colour isn't premultiplied by its alpha. Tints may go above 1 to brighten a sprite.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear;

    /// <summary>Creates a colour from channels between 0 and 255.</summary>
    public static Color FromBytes(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA". Returns <paramref name="otherwise"/> for any other text.</summary>
    public static Color Parse(string? text, Color otherwise = default) => TryParse(text, out var color) ? color : otherwise;

    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (text.Length is not (7 or 9) || text[0] != '#') return false;
        if (!uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits)) return false;
        // A colour without alpha is opaque.
        if (text.Length == 7) bits = bits << 8 | 255;
        color = FromBytes((int)(bits >> 24), (int)(bits >> 16 & 255), (int)(bits >> 8 & 255), (int)(bits & 255));
        return true;
    }

    public static Color Lerp(Color from, Color to, float amount) => FromVector(Vector4.Lerp(from.ToVector(), to.ToVector(), amount));

    public static Color operator *(Color a, Color b) => FromVector(a.ToVector() * b.ToVector());

    public static Color FromVector(Vector4 vector) => Unsafe.BitCast<Vector4, Color>(vector);

    public bool Equals(Color other) => ToVector() == other.ToVector();

    public override int GetHashCode() => ToVector().GetHashCode();

    public Color Fade(float factor) => this with { A = A * factor };

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>Returns the colour with red, green and blue multiplied by the factor. Below 1 it gets darker.</summary>
    public Color Shade(float factor) => new(R * factor, G * factor, B * factor, A);

    /// <summary>Converts each channel to a byte. Halves are rounded to the even neighbour, and values outside of 0 to 1 are clamped.</summary>
    public Pixel ToPixel() => new(ToByte(R), ToByte(G), ToByte(B), ToByte(A));

    public Vector4 ToVector() => Unsafe.BitCast<Color, Vector4>(this);

    // NaN becomes 0.
    private static byte ToByte(float value) => value > 0 ? (byte)Math.Min(MathF.Round(value * 255), 255) : (byte)0;
}
