using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>Red, green, blue and straight alpha as floats; a tint may go above 1.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear;

    /// <summary>From channels of 0 to 255.</summary>
    public static Color Bytes(int r, int g, int b, int a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>"#RRGGBB" or "#RRGGBBAA"; anything else gives <paramref name="otherwise"/>, by default clear.</summary>
    public static Color Parse(string? text, Color otherwise = default) => TryParse(text, out var color) ? color : otherwise;

    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        if (text.Length is not (7 or 9) || text[0] != '#') return false;
        if (!uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits)) return false;
        if (text.Length == 7) bits = bits << 8 | 255;
        color = Bytes((int)(bits >> 24), (int)(bits >> 16 & 255), (int)(bits >> 8 & 255), (int)(bits & 255));
        return true;
    }

    public static Color Lerp(Color from, Color to, float share) =>
        FromVector(Vector4.Lerp(from.ToVector(), to.ToVector(), share));

    public static Color operator *(Color a, Color b) => FromVector(a.ToVector() * b.ToVector());

    public static Color FromVector(Vector4 vector) => Unsafe.BitCast<Vector4, Color>(vector);

    public bool Equals(Color other) => ToVector() == other.ToVector();

    public override int GetHashCode() => ToVector().GetHashCode();

    /// <summary>The same colour with its alpha multiplied.</summary>
    public Color Fade(float by) => this with { A = A * by };

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>Lighter or darker: red, green and blue multiplied.</summary>
    public Color Shade(float by) => new(R * by, G * by, B * by, A);

    /// <summary>Each channel × 255, rounded half to even, kept within 0 to 255.</summary>
    public Pixel ToPixel() => new(Byte(R), Byte(G), Byte(B), Byte(A));

    public Vector4 ToVector() => Unsafe.BitCast<Color, Vector4>(this);

    // NaN becomes 0.
    private static byte Byte(float value) => value > 0 ? (byte)Math.Min(MathF.Round(value * 255), 255) : (byte)0;
}
