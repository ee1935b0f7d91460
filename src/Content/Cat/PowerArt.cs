using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>What the lanterns' powers throw and grow.</summary>
public static class PowerArt
{
    private static readonly SKColor Moss = Hex("#7fb848"), MossDark = Hex("#4f7f38"), MossLight = Hex("#c8e87a");

    public static IEnumerable<Sketch> All() =>
    [
        Small("fx-lantern-acorn", 16, d => d.Path(Hex("#c98a4a"), "M3 6 L13 6 Q13 12 8 15 Q3 12 3 6 Z")
            .Inside(o => o.Rect(4, 7, 2, 5, Hex("#f0c080"))).Path(Hex("#8a5840"), "M2 7 Q2 2 8 2 Q14 2 14 7 Q8 8.6 2 7 Z")
            .Rect(7, 0, 2, 3, Hex("#8a5840"))),
        Small("fx-lantern-moon", 18, d => d.Oval(9, 9, 7.4f, 7.4f, Hex("#ffe9a0"))
            .Hole("M6.4 7 A6 6 0 1 1 18.4 7 A6 6 0 1 1 6.4 7 Z").Rect(3, 7, 1, 3, White)),
        Small("fx-lantern-petal", 14, d => d.Path(Hex("#f0608a"), "M7 1 Q13 5 11 10 Q9 13 7 13 Q5 13 3 10 Q1 5 7 1 Z")
            .Inside(o => o.Path(Hex("#ffb0c8"), "M6 2 Q2 6 4 10 L6 11 Z"))),
        Small("fx-lantern-bee", 18, d => d.Oval(6, 4, 3.6f, 3, Hex("#dff4ff")).Oval(11, 4, 3, 2.6f, Hex("#dff4ff"))
            .Oval(9, 10.5f, 7, 5, Hex("#ffd84f")).Inside(o => o.Rect(5, 5, 2, 12, Night).Rect(9, 5, 2, 12, Night))
            .Rect(13, 9, 1, 2, Night)),
        Small("fx-lantern-pearl", 14, d => d.Oval(7, 7, 5.4f, 5.4f, Hex("#ffe4f0"))
            .Inside(o => o.Oval(9, 9.6f, 4, 3, Hex("#e0b8d8")).Rect(4, 4, 2, 2, White))),
        Small("fx-lantern-candy", 18, d => d.Path(Hex("#8fdcf4"), "M0 5 L5 8 L0 13 Z M18 5 L13 8 L18 13 Z")
            .Star(9, 9, 7.4f, Hex("#ff9fc4"), 5, .62f).Rect(7, 6, 2, 2, White)),
        Small("fx-lantern-seed", 12, d => d.Path(Hex("#f08a30"), "M6 1 Q11 5 10 8.6 Q8 11 6 11 Q4 11 2 8.6 Q1 5 6 1 Z")
            .Inside(o => o.Path(Hex("#ffd08a"), "M5 2 Q2 6 4 9 L5 9 Z"))),
        Growth("ready", 20, 26, 5), Growth("block", 30, 46, 9), Growth("recharge", 24, 44, 7),
        Small("fx-moss-leaf", 14, d => d.Path(Moss, "M1 11 Q2 2 13 2 Q12 12 1 11 Z").Line(MossDark, 1, 2, 10, 10, 4)),
    ];

    /// <summary>A tongue of moss leaves that lies along the cat's side.</summary>
    private static Sketch Growth(string name, int w, int h, int leaves)
    {
        var d = new Dots(w, h);
        for (var i = 0; i < leaves; i++)
        {
            float u = (i + .5f) / leaves, bulge = MathF.Sin(u * MathF.PI);
            float x = w * (.3f + .3f * bulge), y = h - 3 - u * (h - 9), r = 4.4f + 2.4f * bulge;
            d.Layer(o => o.Oval(x + (i % 2 == 0 ? -2 : 3), y, r, r * .8f, i % 2 == 0 ? Moss : Moss.Dim(.12f)), 1, .5f)
                .Rect(x + (i % 2 == 0 ? -4 : 1), y - r * .5f, 3, 1, MossLight);
        }
        return new Sketch("fx-moss-" + name, Picture.Middle(d.Outline(MossDark.Dim(.3f))));
    }

    private static Sketch Small(string name, int size, Action<Dots> paint)
    {
        var d = new Dots(size + 2, size + 2);
        d.C.Translate(1, 1);
        paint(d);
        return new Sketch(name, Picture.Middle(d.Outline()));
    }
}
