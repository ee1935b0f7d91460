using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Screens;

/// <summary>The colours of a control: its outline, its face, the bright line at the top and the dark edge at the bottom.</summary>
public readonly record struct Skin(string Name, SKColor Outline, SKColor Fill, SKColor Light, SKColor LowerEdge)
{
    public static readonly Skin[] ButtonSkins =
    [
        Create("green", "#2E6127", "#4E923F", "#86C46C", "#3B7A31"), Create("tan", "#C08A63", "#FFF3DC", "#FFFFFF", "#F0D0A0"),
        Create("red", "#9C3A30", "#E0604A", "#F79C84", "#C44A3C"), Create("gold", "#9A5E22", "#FFCC80", "#FFEBC2", "#E6A24E"),
        Create("off", "#CDBBAA", "#EEE5DC", "#F8F2EC", "#DDD0C3"), Create("hud", "#5A3A2E", "#FFCC80", "#FFE8BC", "#DE9C50"),
    ];

    private static Skin Create(string name, string outline, string fill, string light, string lowerEdge) =>
        new(name, Hex(outline), Hex(fill), Hex(light), Hex(lowerEdge));
}
