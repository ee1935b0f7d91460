using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>Paints the capes in two layers: the cloth behind the cat, and the collar over its shoulders. The pivot of both is at the neck.</summary>
// Coordinates are in pixels of the art, from the upper left of each image.
public static class Capes
{
    private enum Hem { Plain, Ragged, Scallop, Points, Flame }
    private enum Decoration { None, Patch, Border, Stars, Rays, Crystals, Moon, Feathers }
    private sealed record Cape(string Name, SKColor Cloth, SKColor Trim, SKColor Clasp, Hem Hem, Decoration Decoration);

    private static Cape CreateCape(string name, string cloth, string trim, string clasp, Hem hem, Decoration deco) =>
        new("cape-" + name, Hex(cloth), Hex(trim), Hex(clasp), hem, deco);

    private static readonly Cape[] AllCapes =
    [
        CreateCape("basic", "#3f8f9f", "#7fc4c4", "#f6c552", Hem.Plain, Decoration.None),
        CreateCape("stone", "#857f8c", "#b5aeb5", "#5f5868", Hem.Ragged, Decoration.Patch),
        CreateCape("copper", "#c4643c", "#f0a870", "#8a3a1e", Hem.Plain, Decoration.Border),
        CreateCape("iron", "#5f7394", "#d5dce8", "#f4f7fb", Hem.Plain, Decoration.Border),
        CreateCape("jade", "#2f9a68", "#a8efc4", "#f6c552", Hem.Scallop, Decoration.Border),
        CreateCape("ruby", "#c42f4a", "#f6c552", "#ffb3be", Hem.Points, Decoration.Border),
        CreateCape("frost", "#58b8e4", "#eafcff", "#ffffff", Hem.Points, Decoration.Crystals),
        CreateCape("amethyst", "#8a4fd0", "#dcbcff", "#efdcff", Hem.Points, Decoration.Crystals),
        CreateCape("moon", "#4a5fb4", "#dfe8ff", "#ffe9a0", Hem.Scallop, Decoration.Moon),
        CreateCape("fire", "#d33f3c", "#ffb04a", "#ffe08a", Hem.Flame, Decoration.None),
        CreateCape("nebula", "#55469c", "#7eddd8", "#ff9fe0", Hem.Points, Decoration.Stars),
        CreateCape("sun", "#f09a2f", "#ffe27a", "#fff6c0", Hem.Points, Decoration.Rays),
        CreateCape("starlight", "#5f7fd8", "#fff3b8", "#fffbe0", Hem.Scallop, Decoration.Stars),
        CreateCape("dawn", "#f48aa4", "#fff0cc", "#f6c552", Hem.Scallop, Decoration.Feathers),
    ];

    public static IEnumerable<string> Names => AllCapes.Select(cape => cape.Name);
    private static Cape Get(string name) => AllCapes.First(cape => cape.Name == name);

    private static string GetSvgOutline(Hem hem, int leftNeckCornerY = 3) => $"M12 {leftNeckCornerY} L26 3 C30 10 33 18 35 25 " + hem switch
    {
        Hem.Ragged => "L31 26 L29 23.5 L25 28 L21 25 L17 28 L13 24.5 L9 27 L7 24 L3 25",
        Hem.Scallop => "C34 30 28 30 27 26 C26 30.5 20 30.5 19 26.5 C18 30.5 12 30.5 11 26 C10 30 4 30 3 25",
        Hem.Points => "L32 29 L27 26 L23 30 L19 26.5 L15 30 L11 26 L6 29 L3 25",
        Hem.Flame => "C35 29 32 30 30 30 C31 27 28 25 27 25 C27 29 24 31 20 31 C23 28 20 26 18 25 C18 29 14 31 11 30 " +
            "C13 27 10 25 9 25 C8 28 6 29 4 29 C5 27 4 26 3 25",
        _ => "C30 28.5 24 29.5 19 29.5 C14 29.5 8 28.5 3 25",
    } + $" C5 18 8 10 12 {leftNeckCornerY} Z";

    private static void PaintPattern(Dots o, Cape cape)
    {
        switch (cape.Decoration)
        {
            case Decoration.Patch:
                o.Rect(9, 17, 5, 5, cape.Trim).Rect(24, 12, 4, 4, cape.Cloth.Darken());
                break;
            case Decoration.Stars:
                o.Star(12, 19, 3, cape.Trim).Star(26, 16, 2.4f, cape.Trim).Star(21, 23.5f, 2.4f, cape.Trim).Rect(17, 13, 1, 1, White).Rect(29, 22, 1, 1, White);
                break;
            case Decoration.Moon:
                o.Oval(19, 17, 4.6f, 4.6f, cape.Clasp).Oval(21, 16, 4, 4, cape.Cloth).Rect(10, 21, 1, 1, White).Rect(28, 20, 1, 1, White);
                break;
            case Decoration.Crystals:
                o.Path(cape.Trim, "M9 28 L11 19 L14 28 Z M16 30 L19 17 L22 30 Z M24 28 L27 19 L30 28 Z");
                break;
            case Decoration.Rays:
                o.Star(19, 16, 6.4f, cape.Trim, points: 8, innerShare: .55f).Oval(19, 16, 2.6f, 2.6f, Hex("#ff7a3a"));
                break;
            case Decoration.Feathers:
                o.Path(cape.Trim, "M19 12 C13 12 8 16 7 22 C12 22 17 20 19 15 C21 20 26 22 31 22 C30 16 25 12 19 12 Z");
                break;
        }
    }

    private static void PaintCloth(Dots d, Cape cape)
    {
        var hasBorder = cape.Hem == Hem.Flame || cape.Decoration is Decoration.Border or Decoration.Rays or Decoration.Feathers;
        d.Path(hasBorder ? cape.Trim : cape.Cloth, GetSvgOutline(cape.Hem));
        d.PaintOnPainted(o =>
        {
            if (hasBorder)
            {
                // Paint the cloth three pixels higher than the trim, so that the trim remains visible as a border along the hem. Raise
                // the corner at the neck even more, because no border belongs there.
                o.Canvas.Save();
                o.Canvas.Translate(0, -3);
                o.Path(cape.Cloth, GetSvgOutline(cape.Hem, leftNeckCornerY: 0));
                o.Canvas.Restore();
            }
            // Three folds, which spread towards the hem
            foreach (float x in (float[])[10, 19, 28]) o.Line(cape.Cloth.Darken(.22f), 1.4f, 19 + (x - 19) * .5f, 8, x, 23);
            PaintPattern(o, cape);
        });
    }

    public static Picture PaintClothBehindCat(string name, float scale = 1)
    {
        var d = Dots.CreateScaled(38, 26, scale);
        d.Canvas.Scale(1, .78f);
        PaintCloth(d, Get(name));
        return new(d.ShadeAndOutline(shadeWidth: 2, light: .16f, dark: .24f), 19, 5, scale);
    }

    public static Picture PaintCollar(string name, float scale = 1)
    {
        var cape = Get(name);
        var d = Dots.CreateScaled(32, 16, scale);
        // The cloth that lies on both shoulders, and the trim along the neck
        d.Path(cape.Cloth, "M5 2 C11 5 21 5 27 2 C29.6 5 30.6 9 30 13 C26 14.6 21 12 16 11.6 C11 12 6 14.6 2 13 C1.4 9 2.4 5 5 2 Z");
        d.PaintOnPainted(o => o.Path(cape.Trim, "M4 3 C11 7 21 7 28 3 L28 5.6 C21 9 11 9 4 5.6 Z"));
        d.ShadeAndOutline(shadeWidth: 1, light: .2f, dark: .2f);
        return new(d.PaintOnPainted(o => o.Oval(16, 7.6f, 2.4f, 2.4f, Ink).Oval(16, 7.6f, 1.6f, 1.6f, cape.Clasp).Rect(15, 6.4f, 1, 1, White)), 16, 5, scale);
    }

    public static Dots PaintIcon(string name)
    {
        var cape = Get(name);
        // The icon shows the open cape from the front. First paint its lining, with the pattern that the cape has on its back.
        var d = new Dots(32, 32).Path(cape.Cloth.Darken(.5f), "M9 7 L23 7 L27 28 C20 26 12 26 5 28 Z").PaintOnPainted(o =>
        {
            // The pattern is made for the cloth on the back, whose middle is farther up and to the right.
            o.Canvas.Translate(-3, 2.5f);
            PaintPattern(o, cape);
        }).ShadeAndOutline(shadeWidth: 1, light: 0, dark: .2f);
        // The left half of the cape, with a fold, and with trim along the hem and along the opening. The right half is its mirror image.
        string leftHem = cape.Hem switch
        {
            Hem.Ragged => "L2.4 29 L4.4 27 L6 30.6 L9.4 28",
            Hem.Scallop => "C1.6 30 5.2 30.4 5.6 28 C6.4 30.8 9.4 30.6 9.6 28.4",
            Hem.Points => "L3.4 30.6 L5.6 27.4 L8 31 L9.6 28",
            Hem.Flame => "C1 29 3 30.6 5 30.6 C4 29 5 28 6 27.4 C6 29.6 8 31 9.6 30",
            _ => "C4 29.4 7 30.2 9.6 30",
        };
        string leftHalf = $"M16 4 C9 4 5.4 7 4.4 13 L1.4 26.6 {leftHem} C10.4 21 12.4 14.6 17 9.4 Z";
        foreach (bool isRight in (bool[])[false, true])
        {
            var half = new Dots(32, 32).MirrorFromNowOn(32, isRight).Path(cape.Cloth, leftHalf)
                .PaintOnPainted(o => o.Line(cape.Cloth.Darken(.25f), 1.2f, 10, 10, 5.6f, 25)
                    .Line(cape.Trim, 2, 0, 27.6f, 5, 29.4f, 10, 29.4f)
                    .Line(cape.Trim, 1.2f, 15.4f, 10.4f, 11.6f, 18, 9.6f, 29));
            d.Paste(half.ShadeAndOutline(shadeWidth: 1, light: .24f, dark: .2f), 0, 0);
        }
        var collar = new Dots(32, 32).Path(cape.Trim, "M10 3 C13 5.4 19 5.4 22 3 L24 6.4 C20 10 12 10 8 6.4 Z").ShadeAndOutline();
        return d.Paste(collar, 0, 0).Oval(16, 8.5f, 3, 3, Ink).Oval(16, 8.5f, 2, 2, cape.Clasp).Rect(15, 7, 1, 1, White);
    }
}
