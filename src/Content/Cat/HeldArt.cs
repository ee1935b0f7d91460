/*
 * Keeps tables of items that cats hold, and paints one of them either as a held picture or as an
 * icon. An item carries only a name, a box and a paint function, so nothing is painted until
 * PaintHeld or PaintIcon sets up the canvas and calls that function. Both then shade and outline
 * the finished shape. Swords and pickaxes share one painter per kind, which picks its shape by the
 * material's name; staffs and the lamp are delegated to Staffs and Lanterns.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>Paints the swords, the pickaxes and the tools of the camp's cats.</summary>
// Coordinates are in pixels of the art. The origin is at the grip, which is also the pivot, and the blade or head points up.
public static class HeldArt
{
    /// <summary>An item for a paw: a function that paints it with the grip at (0, 0), and the box that it fills.</summary>
    public sealed record HeldItem(string Name, SKRect Bounds, Action<Dots> Paint);

    /// <summary>
    /// The box reads left, top, right, bottom: 30 pixels above the grip and 8 below. It is shared
    /// by all swords, so a new blade must stay inside it; the image size and the icon's centre are
    /// computed from it.
    /// </summary>
    public static readonly HeldItem[] Swords =
        [.. GearMaterial.All.Select(m => new HeldItem("sword-" + m.Name, new(-9, -30, 9, 8), d => PaintSword(d, m)))];
    /// <summary>
    /// The range [1..] leaves out the first material of the crafting order, which therefore has no
    /// pickaxe.
    /// </summary>
    public static readonly HeldItem[] Pickaxes =
        [.. GearMaterial.CraftingOrder[1..].Select(m => new HeldItem("pick-" + m.Name, new(-13, -25, 13, 8), d => PaintPickaxe(d, m)))];
    /// <summary>
    /// These names have no prefix, and each item has its own box. The lamp's box lies almost wholly
    /// below the grip, because a lantern hangs down from its ring at (0, 0). Index 1 is "miner" in
    /// Lanterns.Names.
    /// </summary>
    public static readonly HeldItem[] CampNpcItems =
    [
        new("hammer", new(-8, -17, 8, 7), d => d.Line(LightLeather, 2.6f, 0, 5, 0, -10)
            .Path(Hex("#8b93a8"), "M-7 -15 L6 -15 L7 -13.5 L7 -10 L6 -8.5 L-7 -8.5 Z").PaintOnPainted(o => o.Rect(-2, -16, 4, 9, Hex("#6a7188")))),
        new("key", new(-6, -14, 6, 5), d => d.Oval(0, 0, 3.6f, 3.6f, GearMaterial.SunGold.Main)
            .Rect(-1.2f, -13, 2.4f, 11, GearMaterial.SunGold.Main).Rect(0, -13, 4.4f, 2.2f, GearMaterial.SunGold.Main)
            .Rect(0, -9, 3.4f, 2.2f, GearMaterial.SunGold.Main)),
        new("bottle", new(-7, -15, 7, 4), d => d.Oval(0, -4, 5.6f, 5.4f, Hex("#bfeaf0"))
            .Rect(-2, -12, 4, 5, Hex("#bfeaf0")).Rect(-2.4f, -14, 4.8f, 2.6f, LightLeather)
            .PaintOnPainted(o => o.Path(Hex("#f06a9a"), "M-7 -5 L7 -3.5 L7 3 L-7 3 Z").Rect(-3, -6, 1.6f, 2.4f, White))),
        new("lamp", new(-9, -3, 9, 23), d => Lanterns.Paint(d, index: 1)),
    ];

    /// <summary>
    /// The prefix "staff-" has six letters, so name[6..] passes on only the rest. Other names must
    /// match in full. A null name fails the prefix test and matches no item, so the result is null,
    /// as for an unknown name.
    /// </summary>
    public static HeldItem? Find(string? name) => name?.StartsWith("staff-") == true ? Staffs.CreateHeldItem(name[6..])
        : Swords.Concat(Pickaxes).Concat(CampNpcItems).FirstOrDefault(t => t.Name == name);

    /// <summary>Paints the item as it is held in a paw, rotated clockwise by <paramref name="degrees"/> degrees.</summary>
    public static Picture PaintHeld(HeldItem item, float degrees = 0, float scale = 1)
    {
        // Make the image large enough for the item at every angle.
        var farthestCorner = new SKPoint(MathF.Max(-item.Bounds.Left, item.Bounds.Right), MathF.Max(-item.Bounds.Top, item.Bounds.Bottom));
        // The distance from the grip to the farthest corner, plus one spare pixel. For a sword
        // that is √(9² + 30²) ≈ 31.3, rounded up to 32, plus 1 = 33, so the image measures 66 × 66
        // pixels of the art.
        var radius = (int)MathF.Ceiling(farthestCorner.Length) + 1;
        var d = Dots.CreateScaled(radius * 2, radius * 2, scale);
        // The move must come before the rotation. Then the item turns around its grip in the
        // middle of the image; in the other order the offset itself would be rotated and the item
        // could leave the image.
        d.Canvas.Translate(radius, radius);
        d.Canvas.RotateDegrees(degrees);
        item.Paint(d);
        // Shading and outline come after the rotation and so follow the turned shape. The pivot is
        // the middle of the image, where the grip was placed.
        return new Picture(d.ShadeAndOutline(), radius, radius, scale).TrimTransparentMargin();
    }

    /// <summary>Paints an icon of 32 × 32 pixels on which the blade points to the upper right.</summary>
    public static Dots PaintIcon(HeldItem item, float turn = 45, float scale = 1.12f)
    {
        var d = new Dots(32, 32);
        // Read these four lines from the last to the first: centre the item, scale it, turn it, and move it to the middle of the icon.
        d.Canvas.Translate(16, 16);
        // An iron sword is about 36 pixels long, or 40 after scaling, which is more than the
        // icon's 32. Turned by 45 degrees it spans only about 28 in each direction, so it fits
        // along the diagonal.
        d.Canvas.RotateDegrees(turn);
        d.Canvas.Scale(scale);
        // The middle of the box is used here, not the grip. For a sword it is (0, -11), a point on
        // the blade.
        d.Canvas.Translate(-item.Bounds.MidX, -item.Bounds.MidY);
        item.Paint(d);
        return d.ShadeAndOutline();
    }

    /// <summary>
    /// Called after the blade is painted, so that the guard covers the blade's lower end. Pass null
    /// as the guard when the caller paints its own. The pommel reaches down to 5.4 plus its radius,
    /// by default 7.4, which is still inside the sword's box.
    /// </summary>
    private static void PaintGrip(Dots d, SKColor wrap, SKColor metal, string? guardOutline, float pommelRadius = 2)
    {
        // The dark bands are 4 wide on a grip of 2.8, and painting only on painted pixels cuts
        // them to its width.
        d.Line(wrap, 2.8f, 0, -3, 0, 4).PaintOnPainted(o => o.Rect(-2, -1, 4, 1, wrap.Darken(.3f)).Rect(-2, 2, 4, 1, wrap.Darken(.3f)));
        if (guardOutline != null) d.Path(metal, guardOutline);
        d.Oval(0, 5.4f, pommelRadius, pommelRadius, metal);
    }

    /// <summary>Paints a blade with a bright left half and a dark line along its middle, which ends at <paramref name="lineTopY"/>.</summary>
    private static void PaintBlade(Dots d, GearMaterial material, string outline, float lineTopY = -22) =>
        d.Path(material.Main, outline).PaintOnPainted(o =>
        {
            // The same outline is painted again in the light colour, but the clip ends at x = 0,
            // so only the left half changes. The middle line covers x from 0 to 1, outside this
            // clip, and therefore needs a PaintOnPainted call of its own.
            o.Canvas.ClipRect(new(-9, -30, 0, -3));
            o.Path(material.Light, outline);
        }).PaintOnPainted(o => o.Line(Mix(material.Main, material.Dark, .35f), 1, .5f, -6, .5f, lineTopY));

    /// <summary>
    /// Paints from back to front: blade, details on the blade, grip with guard, then any ornament
    /// over the guard. The material's name chooses the shape, its colours fill the blade.
    /// </summary>
    private static void PaintSword(Dots d, GearMaterial material)
    {
        // Guards that several materials share: a straight bar, and a curved one whose ends point
        // up.
        const string cross = "M-6 -5.5 L6 -5.5 L6 -3 L-6 -3 Z",
            cup = "M-6.5 -7.5 C-5 -4.5 5 -4.5 6.5 -7.5 L6 -3 C3 -1.6 -3 -1.6 -6 -3 Z";
        var gold = GearMaterial.SunGold.Main;
        switch (material.Name)
        {
            case "stick":
                // A stick has neither blade nor grip. It is one slightly bent line with a short
                // twig, followed by a streak of light and dark knots.
                d.Line(material.Main, 3.4f, -.5f, 6, .5f, -6, -.5f, -14, 1, -24).Line(material.Main, 2.2f, 0, -13, 4.5f, -18)
                    .PaintOnPainted(o => o.Line(material.Light, 1, -1, 5, -.6f, -6, -1.4f, -14, 0, -23).Rect(0, -9, 2, 1, material.Dark)
                        .Rect(-1, 1, 2, 1, material.Dark));
                // The leaf starts at (4, -18), near the twig's end at (4.5, -18).
                d.Path(Hex("#7cc354"), "M4 -18 C4 -23 7 -24 8 -23.5 C8.5 -20 7 -17.5 4 -18 Z");
                break;
            case "stone":
                // The middle line stops at -16 here, well below the broken tip at -25.
                PaintBlade(d, material, "M-3.5 -4 L-4.5 -12 L-3.6 -15 L-4.6 -20 L-1.5 -25 L2.5 -23.5 L4.6 -18 L3.6 -13 L4.4 -9 L3.5 -4 Z", -16);
                d.PaintOnPainted(o => o.Rect(-4, -18, 2, 2, material.Main).Rect(2, -12, 2, 2, material.Dark));
                PaintGrip(d, LightLeather, Leather, "M-4.5 -6 L4.5 -5 L4.5 -2.5 L-4.5 -3.5 Z", 1.6f);
                break;
            case "copper":
                PaintBlade(d, material, "M-3.4 -5 L-3.4 -20 L0 -25 L3.4 -20 L3.4 -5 Z", -19);
                PaintGrip(d, Leather, material.Dark.Lighten(.25f), "M-5 -6 L5 -6 L5 -3 L-5 -3 Z");
                break;
            // The default label may stand in the middle, since C# uses it only when none of the
            // cases matches, including those below it.
            default: // Iron, and every metal without a shape of its own.
                PaintBlade(d, material, "M-3 -5 L-3 -23 L0 -28.5 L3 -23 L3 -5 Z");
                PaintGrip(d, Hex("#4a6a98"), Hex("#8b93a8"), cross);
                break;
            case "jade":
                PaintBlade(d, material, "M-2 -4 C-7 -11 -6 -20 0 -28 C6 -20 7 -11 2 -4 Z");
                PaintGrip(d, Leather, gold, cup);
                break;
            case "ruby":
                PaintBlade(d, material, "M-3 -5 L-5.4 -11 L-3 -14.5 L-5 -21 L0 -28.5 L5 -21 L3 -14.5 L5.4 -11 L3 -5 Z");
                PaintGrip(d, Hex("#5a2436"), gold, cross);
                break;
            case "frost":
                PaintBlade(d, material, "M-2.6 -5 L-7 -14 L-3.6 -12.5 L-4.4 -20 L0 -29 L4.4 -20 L3.6 -12.5 L7 -14 L2.6 -5 Z");
                PaintGrip(d, Hex("#3f5f98"), Hex("#dff4ff"), "M-7 -7 L0 -5 L7 -7 L5 -3 L-5 -3 Z");
                break;
            case "amethyst":
                PaintBlade(d, material, "M-3.4 -5 L-6.8 -13 L-4 -17 L-2 -28.5 L4 -22 L4 -15 L6.4 -11 L3.4 -5 Z");
                PaintGrip(d, Hex("#4a3a6a"), Hex("#d8c8f0"), cup);
                break;
            case "moon":
                // The tip bends to x = 7.5, while the middle line stays at x = 0.5, so the line
                // ends early at -18.
                PaintBlade(d, material, "M-3 -4 C-7 -13 -3 -25 7.5 -28.5 C3.4 -21 4.6 -12 3.4 -4 Z", -18);
                PaintGrip(d, Hex("#3a4a88"), Hex("#ffe9a0"), "M-7.5 -8 C-4 -4.6 4 -4.6 7.5 -8 C7 -2 3 -1.6 0 -1.6 C-3 -1.6 -7 -2 -7.5 -8 Z");
                break;
            case "fire":
                // Three flames are nested instead of a blade with two halves. They go from the
                // largest to the smallest, as a later one covers what is beneath it.
                d.Path(material.Main, "M-3 -4 C-9 -10 -3.4 -13 -6.6 -19 C-3.6 -18.4 -2.4 -23 -.5 -29 C1 -24 6.4 -21.6 4.6 -16.4 " +
                    "C8.4 -13 5.4 -8 3 -4 Z");
                d.PaintOnPainted(o =>
                    o.Path(Hex("#ff8f3f"), "M-1.6 -4 C-6 -10 -2 -13 -3.4 -17 C-1 -17 -.4 -20 .2 -24 C1 -20 4.4 -18 2.6 -14 C5 -11 3.4 -7 2 -4 Z")
                    .Path(material.Light, "M-.8 -4 C-3 -9 -.4 -11 -.4 -16 C2 -12 2.6 -8 1 -4 Z"));
                PaintGrip(d, Hex("#4a2430"), gold, cup);
                break;
            case "nebula":
                // The short middle line ends at -10 and leaves the upper blade free for the pink
                // band and the white stars.
                PaintBlade(d, material, "M-3 -5 L-5 -18 L0 -29 L5 -18 L3 -5 Z", -10);
                d.PaintOnPainted(o => o.Path(Hex("#e87fd0"), "M0 -14 L6 -20 L6 -12 L0 -6 Z").Rect(-2, -20, 1, 1, White)
                    .Rect(2, -17, 1, 1, White).Rect(-2, -11, 1, 1, White));
                PaintGrip(d, material.Dark, Hex("#ffd98a"), "M-8.5 -10 C-6 -6 6 -6 8.5 -10 C8 -4 5 -2 0 -2 C-5 -2 -8 -4 -8.5 -10 Z");
                break;
            case "sun":
                PaintBlade(d, material, "M-3.2 -5 L-3.8 -21 L0 -29 L3.8 -21 L3.2 -5 Z");
                // No guard is passed, because the star below takes its place. It must be painted
                // after the grip to lie on top of it.
                PaintGrip(d, Hex("#b8402f"), material.Main, null);
                d.Star(0, -5, 7.4f, material.Main, points: 8, innerShare: .6f);
                d.Oval(0, -5, 2.6f, 2.6f, Hex("#ff7a3a"));
                break;
            case "starlight":
                PaintBlade(d, material, "M-2.6 -5 L-4.6 -19 L0 -29 L4.6 -19 L2.6 -5 Z");
                PaintGrip(d, Hex("#4a5aa8"), Hex("#ffe27a"), null);
                d.Star(0, -5.5f, 7.6f, Hex("#ffe27a"));
                break;
            case "dawn":
                PaintBlade(d, material, "M-2.6 -5 C-6 -14 -4 -22 0 -29 C4 -22 6 -14 2.6 -5 Z");
                PaintGrip(d, Hex("#b8568a"), Hex("#fff4e0"), "M0 -6 C-3 -10 -7 -11 -8.6 -9 C-8 -5 -5 -2.6 0 -2.6 C5 -2.6 8 -5 8.6 -9 C7 -11 3 -10 0 -6 Z");
                d.Oval(0, -5, 1.6f, 1.6f, gold);
                break;
        }
    }

    /// <summary>
    /// Paints the shaft first, then the head over its upper end, then the jewel or mount over both.
    /// </summary>
    private static void PaintPickaxe(Dots d, GearMaterial material)
    {
        // Stone and copper get a wooden shaft and iron a leather-coloured one; the others use
        // their own dark colour, slightly lighter.
        var shaft = material.Name is "stone" or "copper" ? GearMaterial.StickWood.Main : material.Name is "iron" ? LightLeather : material.Dark.Lighten(.1f);
        d.Line(shaft, 3, 0, 6, 0, -19).PaintOnPainted(o => o.Rect(-2, 1, 4, 1, Leather).Rect(-2, 3, 4, 1, Leather));
        // The outlines lie between y = -25 and the points of the head, and must stay inside the
        // box of the pickaxes, because the light part is clipped to that box's top and sides.
        string head = material.Name switch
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
            // Fire and nebula
            _ => "M-12 -10 C-13 -16 -9 -17 -9 -22 C-6 -20 -4 -22 -1 -24.6 C1 -22 5 -21 8 -24 C8 -19 13 -16 12 -10 "
                + "C8 -15 4 -15.6 0 -15.6 C-4 -15.6 -8 -15 -12 -10 Z",
        };
        // The upper part of the head is lit.
        d.Path(material.Main, head).PaintOnPainted(o => { o.Canvas.ClipRect(new(-13, -25, 13, -19.4f)); o.Path(material.Light, head); });
        // A jewel or a simple mount holds the head on the shaft.
        var hasJewel = material.Name is "jade" or "ruby" or "frost" or "amethyst" or "moon" or "fire";
        // Both fastenings cover the crossing of head and shaft near y = -19. Without a jewel, iron
        // gets a metal mount and the rest a leather one.
        if (hasJewel)
            d.Oval(0, -19, 2.6f, 2.6f, GearMaterial.SunGold.Main).Oval(0, -19, 1.4f, 1.4f, material.Dark);
        else d.Rect(-2.4f, -22.5f, 4.8f, 6.6f, material.Name == "iron" ? material.Dark.Lighten() : Leather);
    }
}
