using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Painting;

/// <summary>Three colours of one material: the main colour, the lit side and the shaded side.</summary>
public readonly record struct Tone(SKColor Main, SKColor Light, SKColor Dark)
{
    public static Tone Of(string hex) => new(Hex(hex), Hex(hex).Lighten(.5f), Hex(hex).Darken(.32f));

    public static Tone Of(string main, string light, string dark) => new(Hex(main), Hex(light), Hex(dark));

    public static Tone Of(GearMaterial material) => new(material.Main, material.Light, material.Dark);
}
