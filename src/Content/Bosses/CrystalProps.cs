using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>Paints the thorns and nuts that the boss "crystal", a cactus, throws.</summary>
public static class CrystalProps
{
    public static IEnumerable<AtlasSprite> PaintAll() =>
        [new("boss-spike", Picture.PivotInMiddle(PaintSpike())), new("boss-nut", Picture.PivotInMiddle(PaintCactusNut()))];

    /// <summary>Paints a thorn that points to the right.</summary>
    private static Dots PaintSpike() => new Dots(35, 17)
        .Path(White, "M1 1 L33 7 L33 10 L1 16 L7 8.5 Z")
        .PaintOnPainted(d => d.Rect(0, 7, 21, 3, Hex("#e2f5d6")).Path(Hex("#8fd19a"), "M0 10 L24 10 L33 9 L33 17 L0 17 Z"))
        .Outline(Hex("#3f6a52"));

    private static Dots PaintCactusNut()
    {
        var shell = Hex("#8a5a3a");
        return new Dots(22, 25)
            // A shell with a dark underside, a reflection and a seam, and two leaves on top
            .Oval(11, 17, 9.6f, 7.2f, shell)
            .PaintOnPainted(d => d.Path(shell.Darken(.24f), "M0 19 L5 21 L12 21.5 L22 18 L22 26 L0 26 Z")
                .Oval(8, 13.4f, 5, 2.2f, shell.Lighten(.45f))
                .Line(shell.Darken(.4f), 1, 3, 18, 8, 19.5f, 14, 19.5f, 19, 17.5f))
            .Path(Hex("#6ec98b"), "M10 10 L10 4 Q12 1 15 2 Q17 7 13 10 Z")
            .Path(Hex("#a6e0a0"), "M13 10 Q13 6 20 6 Q20 10 16 10.5 Z")
            .Outline();
    }
}
