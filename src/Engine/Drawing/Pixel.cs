using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Drawing;

/// <summary>A colour as textures store it: one byte for each channel, not premultiplied by alpha.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Pixel(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Pixel White = new(255, 255, 255);
    public static readonly Pixel Clear;

    public Color ToColor() => new(R / 255f, G / 255f, B / 255f, A / 255f);
}
