/*
 * Turns four hex strings into the colour set that the paint methods take as a single parameter.
 */
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Monsters;

/// <summary>The four colours of a monster.</summary>
public readonly record struct Coat(SKColor Main, SKColor Deep, SKColor Pale, SKColor Accent)
{
    public static Coat Of(string main, string deep, string pale, string accent) => new(Hex(main), Hex(deep), Hex(pale), Hex(accent));
}
