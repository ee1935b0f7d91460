using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>
/// Swords, picks and the townsfolk's tools. Each is drawn round its grip, which is also the point it turns about, with
/// the business end up.
/// </summary>
public static class HeldArt
{
    /// <summary>A thing to hold: how to paint it round (0, 0) and the box it fills.</summary>
    public sealed record Thing(string Name, SKRect Box, Action<Dots> Paint);

    public static readonly Thing[] Swords =
        [.. Metal.All.Select(m => new Thing("sword-" + m.Name, new(-9, -30, 9, 8), d => Sword(d, m)))];
    public static readonly Thing[] Picks =
        [.. Metal.CraftingOrder[1..].Select(m => new Thing("pick-" + m.Name, new(-13, -25, 13, 8), d => Pick(d, m)))];
    public static readonly Thing[] Tools =
    [
        new("hammer", new(-8, -17, 8, 7), d => d.Line(Hide, 2.6f, 0, 5, 0, -10)
            .Path(Hex("#8b93a8"), "M-7 -15 L6 -15 L7 -13.5 L7 -10 L6 -8.5 L-7 -8.5 Z")
            .PaintInside(o => o.Rect(-2, -16, 4, 9, Hex("#6a7188")))),
        new("key", new(-6, -14, 6, 5), d => d.Oval(0, 0, 3.6f, 3.6f, Metal.Gold.Main)
            .Rect(-1.2f, -13, 2.4f, 11, Metal.Gold.Main).Rect(0, -13, 4.4f, 2.2f, Metal.Gold.Main)
            .Rect(0, -9, 3.4f, 2.2f, Metal.Gold.Main)),
        new("bottle", new(-7, -15, 7, 4), d => d.Oval(0, -4, 5.6f, 5.4f, Hex("#bfeaf0"))
            .Rect(-2, -12, 4, 5, Hex("#bfeaf0")).Rect(-2.4f, -14, 4.8f, 2.6f, Hide)
            .PaintInside(o => o.Path(Hex("#f06a9a"), "M-7 -5 L7 -3.5 L7 3 L-7 3 Z").Rect(-3, -6, 1.6f, 2.4f, White))),
        new("lamp", new(-9, -3, 9, 23), d => Lanterns.Paint(d, 1)),
    ];

    public static Thing? Find(string? name) =>
        name?.StartsWith("staff-") == true ? Staffs.Thing(name[6..])
            : Swords.Concat(Picks).Concat(Tools).FirstOrDefault(t => t.Name == name);

    /// <summary>As it lies in the paw, turned by some degrees clockwise.</summary>
    public static Picture Held(Thing t, float turn = 0, float k = 1)
    {
        var reach = new SKPoint(MathF.Max(-t.Box.Left, t.Box.Right), MathF.Max(-t.Box.Top, t.Box.Bottom));
        var side = (int)MathF.Ceiling(reach.Length) + 1;
        var d = Dots.CreateScaled(side * 2, side * 2, k);
        d.Canvas.Translate(side, side);
        d.Canvas.RotateDegrees(turn);
        t.Paint(d);
        return new Picture(d.ShadeAndOutline(), side, side, k).Trimmed();
    }

    /// <summary>32 × 32 dots, the blade towards the upper right.</summary>
    public static Dots Icon(Thing t, float turn = 45, float fill = 1.12f)
    {
        var d = new Dots(32, 32);
        d.Canvas.Translate(16, 16);
        d.Canvas.RotateDegrees(turn);
        d.Canvas.Scale(fill);
        d.Canvas.Translate(-t.Box.MidX, -t.Box.MidY);
        t.Paint(d);
        return d.ShadeAndOutline();
    }

    private static void Grip(Dots d, SKColor wrap, SKColor metal, string? guard, float pommel = 2)
    {
        d.Line(wrap, 2.8f, 0, -3, 0, 4)
            .PaintInside(o => o.Rect(-2, -1, 4, 1, wrap.Darken(.3f)).Rect(-2, 2, 4, 1, wrap.Darken(.3f)));
        if (guard != null) d.Path(metal, guard);
        d.Oval(0, 5.4f, pommel, pommel, metal);
    }

    /// <summary>The blade with its lit half and its middle line.</summary>
    private static void Blade(Dots d, Metal m, string outline, float ridge = -22) =>
        d.Path(m.Main, outline).PaintInside(o =>
        {
            o.Canvas.ClipRect(new(-9, -30, 0, -3));
            o.Path(m.Light, outline);
        }).PaintInside(o => o.Line(Mix(m.Main, m.Dark, .35f), 1, .5f, -6, .5f, ridge));

    private static void Sword(Dots d, Metal m)
    {
        const string cross = "M-6 -5.5 L6 -5.5 L6 -3 L-6 -3 Z",
            cup = "M-6.5 -7.5 C-5 -4.5 5 -4.5 6.5 -7.5 L6 -3 C3 -1.6 -3 -1.6 -6 -3 Z";
        var gold = Metal.Gold.Main;
        switch (m.Name)
        {
            case "stick":
                d.Line(m.Main, 3.4f, -.5f, 6, .5f, -6, -.5f, -14, 1, -24).Line(m.Main, 2.2f, 0, -13, 4.5f, -18)
                    .PaintInside(o => o.Line(m.Light, 1, -1, 5, -.6f, -6, -1.4f, -14, 0, -23).Rect(0, -9, 2, 1, m.Dark)
                        .Rect(-1, 1, 2, 1, m.Dark));
                d.Path(Hex("#7cc354"), "M4 -18 C4 -23 7 -24 8 -23.5 C8.5 -20 7 -17.5 4 -18 Z");
                break;
            case "stone":
                Blade(d, m,
                    "M-3.5 -4 L-4.5 -12 L-3.6 -15 L-4.6 -20 L-1.5 -25 L2.5 -23.5 L4.6 -18 L3.6 -13 L4.4 -9 L3.5 -4 Z",
                    -16);
                d.PaintInside(o => o.Rect(-4, -18, 2, 2, m.Main).Rect(2, -12, 2, 2, m.Dark));
                Grip(d, Hide, Leather, "M-4.5 -6 L4.5 -5 L4.5 -2.5 L-4.5 -3.5 Z", 1.6f);
                break;
            case "copper":
                Blade(d, m, "M-3.4 -5 L-3.4 -20 L0 -25 L3.4 -20 L3.4 -5 Z", -19);
                Grip(d, Leather, m.Dark.Lighten(.25f), "M-5 -6 L5 -6 L5 -3 L-5 -3 Z");
                break;
            default: // iron, and every metal that has no shape of its own yet
                Blade(d, m, "M-3 -5 L-3 -23 L0 -28.5 L3 -23 L3 -5 Z");
                Grip(d, Hex("#4a6a98"), Hex("#8b93a8"), cross);
                break;
            case "jade":
                Blade(d, m, "M-2 -4 C-7 -11 -6 -20 0 -28 C6 -20 7 -11 2 -4 Z");
                Grip(d, Leather, gold, cup);
                break;
            case "ruby":
                Blade(d, m, "M-3 -5 L-5.4 -11 L-3 -14.5 L-5 -21 L0 -28.5 L5 -21 L3 -14.5 L5.4 -11 L3 -5 Z");
                Grip(d, Hex("#5a2436"), gold, cross);
                break;
            case "frost":
                Blade(d, m, "M-2.6 -5 L-7 -14 L-3.6 -12.5 L-4.4 -20 L0 -29 L4.4 -20 L3.6 -12.5 L7 -14 L2.6 -5 Z");
                Grip(d, Hex("#3f5f98"), Hex("#dff4ff"), "M-7 -7 L0 -5 L7 -7 L5 -3 L-5 -3 Z");
                break;
            case "amethyst":
                Blade(d, m, "M-3.4 -5 L-6.8 -13 L-4 -17 L-2 -28.5 L4 -22 L4 -15 L6.4 -11 L3.4 -5 Z");
                Grip(d, Hex("#4a3a6a"), Hex("#d8c8f0"), cup);
                break;
            case "moon":
                Blade(d, m, "M-3 -4 C-7 -13 -3 -25 7.5 -28.5 C3.4 -21 4.6 -12 3.4 -4 Z", -18);
                Grip(d, Hex("#3a4a88"), Hex("#ffe9a0"),
                    "M-7.5 -8 C-4 -4.6 4 -4.6 7.5 -8 C7 -2 3 -1.6 0 -1.6 C-3 -1.6 -7 -2 -7.5 -8 Z");
                break;
            case "fire":
                d.Path(m.Main,
                    "M-3 -4 C-9 -10 -3.4 -13 -6.6 -19 C-3.6 -18.4 -2.4 -23 -.5 -29 C1 -24 6.4 -21.6 4.6 -16.4 " +
                    "C8.4 -13 5.4 -8 3 -4 Z");
                d.PaintInside(o => o.Path(Hex("#ff8f3f"),
                        "M-1.6 -4 C-6 -10 -2 -13 -3.4 -17 C-1 -17 -.4 -20 .2 -24 C1 -20 4.4 -18 2.6 -14 C5 -11 3.4 -7 2 -4 Z")
                    .Path(m.Light, "M-.8 -4 C-3 -9 -.4 -11 -.4 -16 C2 -12 2.6 -8 1 -4 Z"));
                Grip(d, Hex("#4a2430"), gold, cup);
                break;
            case "nebula":
                Blade(d, m, "M-3 -5 L-5 -18 L0 -29 L5 -18 L3 -5 Z", -10);
                d.PaintInside(o => o.Path(Hex("#e87fd0"), "M0 -14 L6 -20 L6 -12 L0 -6 Z").Rect(-2, -20, 1, 1, White)
                    .Rect(2, -17, 1, 1, White).Rect(-2, -11, 1, 1, White));
                Grip(d, m.Dark, Hex("#ffd98a"),
                    "M-8.5 -10 C-6 -6 6 -6 8.5 -10 C8 -4 5 -2 0 -2 C-5 -2 -8 -4 -8.5 -10 Z");
                break;
            case "sun":
                Blade(d, m, "M-3.2 -5 L-3.8 -21 L0 -29 L3.8 -21 L3.2 -5 Z");
                Grip(d, Hex("#b8402f"), m.Main, null);
                d.Star(0, -5, 7.4f, m.Main, 8, .6f);
                d.Oval(0, -5, 2.6f, 2.6f, Hex("#ff7a3a"));
                break;
            case "starlight":
                Blade(d, m, "M-2.6 -5 L-4.6 -19 L0 -29 L4.6 -19 L2.6 -5 Z");
                Grip(d, Hex("#4a5aa8"), Hex("#ffe27a"), null);
                d.Star(0, -5.5f, 7.6f, Hex("#ffe27a"));
                break;
            case "dawn":
                Blade(d, m, "M-2.6 -5 C-6 -14 -4 -22 0 -29 C4 -22 6 -14 2.6 -5 Z");
                Grip(d, Hex("#b8568a"), Hex("#fff4e0"),
                    "M0 -6 C-3 -10 -7 -11 -8.6 -9 C-8 -5 -5 -2.6 0 -2.6 C5 -2.6 8 -5 8.6 -9 C7 -11 3 -10 0 -6 Z");
                d.Oval(0, -5, 1.6f, 1.6f, gold);
                break;
        }
    }

    private static void Pick(Dots d, Metal m)
    {
        var shaft = m.Name is "stone" or "copper" ? Metal.Wood.Main : m.Name is "iron" ? Hide : m.Dark.Lighten(.1f);
        d.Line(shaft, 3, 0, 6, 0, -19)
            .PaintInside(o => o.Rect(-2, 1, 4, 1, Leather).Rect(-2, 3, 4, 1, Leather));
        string head = m.Name switch
        {
            "stone" => "M-9.5 -13 L-10 -18 L-5 -22 L5 -22 L10 -18 L9.5 -13 L4 -16 L-4 -16 Z",
            "copper" =>
                "M-11 -12.5 C-9 -21 -4 -22.5 0 -22.5 C4 -22.5 9 -21 11 -12.5 C7 -16 4 -16.8 0 -16.8 " +
                "C-4 -16.8 -7 -16 -11 -12.5 Z",
            "iron" =>
                "M-12 -11.5 C-10 -20.5 -5 -23 0 -23 L9 -22 L10.5 -15 L6 -16.5 L0 -16.8 C-5 -16.8 -8 -15.5 -12 -11.5 Z",
            "jade" =>
                "M-12 -10.5 C-12 -19 -6 -23.5 0 -23.5 C6 -23.5 12 -19 12 -10.5 C9 -14 6 -13 5 -16.4 L-5 -16.4 " +
                "C-6 -13 -9 -14 -12 -10.5 Z",
            "ruby" => "M-12 -12 L-8 -20 L-3 -23.5 L3 -23.5 L8 -20 L12 -12 L6.5 -15 L3 -16 L-3 -16 L-6.5 -15 Z",
            "frost" => "M-12 -10 L-10 -18 L-7 -18 L-6 -22.5 L0 -24.5 L6 -22.5 L7 -18 L10 -18 L12 -10 L6 -15 L-6 -15 Z",
            "amethyst" => "M-12 -12 L-10.5 -20 L-5 -20 L-2 -24.5 L4 -22 L9 -22 L12 -11 L7 -15.5 L-7 -15.5 Z",
            "moon" =>
                "M-12 -8.5 C-13.5 -18 -7 -24 0 -24 C7 -24 13.5 -18 12 -8.5 C9.5 -14.5 5 -17 0 -17 " +
                "C-5 -17 -9.5 -14.5 -12 -8.5 Z",
            _ => "M-12 -10 C-13 -16 -9 -17 -9 -22 C-6 -20 -4 -22 -1 -24.6 C1 -22 5 -21 8 -24 C8 -19 13 -16 12 -10 "
                + "C8 -15 4 -15.6 0 -15.6 C-4 -15.6 -8 -15 -12 -10 Z",
        };
        d.Path(m.Main, head).PaintInside(o => { o.Canvas.ClipRect(new(-13, -25, 13, -19.4f)); o.Path(m.Light, head); });
        if (m.Name is "jade" or "ruby" or "frost" or "amethyst" or "moon" or "fire")
            d.Oval(0, -19, 2.6f, 2.6f, Metal.Gold.Main).Oval(0, -19, 1.4f, 1.4f, m.Dark);
        else d.Rect(-2.4f, -22.5f, 4.8f, 6.6f, m.Name == "iron" ? m.Dark.Lighten() : Leather);
    }
}
