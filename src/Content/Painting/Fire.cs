using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>The four colours of a fire, from its outer edge to its centre.</summary>
public readonly record struct Fire(SKColor Rim, SKColor Body, SKColor Warm, SKColor Heart)
{
    public static readonly Fire Ember = CreateFromHex("#e8502f", "#ff9434", "#ffcf52", "#fff4c0");
    public static readonly Fire Gold = CreateFromHex("#d98420", "#ffb52e", "#ffe067", "#fffbe0");
    public static readonly Fire Violet = CreateFromHex("#7a3fd0", "#b46cf2", "#e2a8ff", "#fff0ff");

    private static Fire CreateFromHex(string rim, string body, string warm, string heart) =>
        new(Palette.Hex(rim), Palette.Hex(body), Palette.Hex(warm), Palette.Hex(heart));
}
