using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>The colours of one control: rim, face, the lit line on top and the lip below.</summary>
public readonly record struct Skin(string Name, SKColor Edge, SKColor Fill, SKColor Light, SKColor Lip)
{
    public static readonly Skin[] All =
    [
        Of("green", "#2E6127", "#4E923F", "#86C46C", "#3B7A31"), Of("tan", "#C08A63", "#FFF3DC", "#FFFFFF", "#F0D0A0"),
        Of("red", "#9C3A30", "#E0604A", "#F79C84", "#C44A3C"), Of("gold", "#9A5E22", "#FFCC80", "#FFEBC2", "#E6A24E"),
        Of("off", "#CDBBAA", "#EEE5DC", "#F8F2EC", "#DDD0C3"), Of("hud", "#5A3A2E", "#FFCC80", "#FFE8BC", "#DE9C50"),
    ];

    private static Skin Of(string name, string edge, string fill, string light, string lip) =>
        new(name, Hex(edge), Hex(fill), Hex(light), Hex(lip));
}
