using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>Paints the nine staffs.</summary>
// Coordinates are in texels, which are finer than pixels: one pixel of the art covers 4 × 4 texels. A staff is 240 texels high. Its shaft is
// in the middle of the drawing, with the grip 172 texels below the top. 6 texels on each side stay free for the outline. Spells start at
// (HeadX, HeadY), the middle of the staff's head.
public static class Staffs
{
    public sealed record Staff(string Name, int HeadX, int HeadY, SKColor Light, SKColor Core, SKColor Accent);

    private const int TexelsPerPixel = 4, BorderTexels = 6, HeightTexels = 240, GripFromTopTexels = 172;

    private static Staff CreateStaff(string name, int headX, int headY, string light, string core, string accent) =>
        new(name, headX, headY, Hex(light), Hex(core), Hex(accent));

    public static readonly Staff[] All =
    [
        CreateStaff("star", 56, 62, "#ffc93f", "#fff6c9", "#6fbfdc"),
        CreateStaff("fire", 69, 66, "#ff8a3a", "#ffe79c", "#ffc847"),
        CreateStaff("leaf", 82, 84, "#7cc354", "#e6ffc2", "#c8e66d"),
        CreateStaff("drop", 80, 46, "#62b4e6", "#e8f7ff", "#a9dcf5"),
        CreateStaff("butterfly", 80, 70, "#ff86ab", "#ffe4ee", "#ffc0d3"),
        CreateStaff("paw", 82, 64, "#ff7f9a", "#ffe1e6", "#ffb3c1"),
        CreateStaff("quill", 100, 52, "#a58fd8", "#efe8ff", "#6b5aa8"),
        CreateStaff("sun", 88, 62, "#ffbe2e", "#fff2b0", "#8a5a2b"),
        CreateStaff("bubble", 74, 56, "#5cc6c0", "#e6fffb", "#ff9e88"),
    ];

    /// <summary>Pixels of the art per world unit. A staff is one unit high.</summary>
    public const float PixelsPerUnit = (float)HeightTexels / TexelsPerPixel;

    private static Dots CreateCanvas(float w, float h)
    {
        var d = new Dots((int)MathF.Ceiling((w + 2 * BorderTexels) / TexelsPerPixel), (int)MathF.Ceiling((h + 2 * BorderTexels) / TexelsPerPixel));
        d.Canvas.Scale(1f / TexelsPerPixel);
        d.Canvas.Translate((d.Width * TexelsPerPixel - w) / 2, BorderTexels);
        return d;
    }

    /// <summary>Paints a staff with its pivot at the grip.</summary>
    public static Picture PaintStaff(Staff staff, bool withLoosePieces)
    {
        var d = CreateCanvas(2 * staff.HeadX, HeightTexels);
        if (withLoosePieces) PaintLoosePieces(d, staff);
        PaintShaftAndHead(d, staff);
        return new Picture(d.ShadeAndOutline(shadeWidth: 2, light: .2f, dark: .2f), d.Width / 2f, (GripFromTopTexels + BorderTexels) / (float)TexelsPerPixel);
    }

    /// <summary>Creates the staff that the mage of the camp holds, at the size that fits a paw.</summary>
    public static HeldArt.HeldItem CreateHeldItem(string name)
    {
        var staff = All.First(x => x.Name == name);
        // The paw holds the staff at the point (0, 0).
        const int heightPx = 66, shaftBelowPawPx = 20;
        const float scale = heightPx / (float)HeightTexels;
        float left = -staff.HeadX * scale, top = -GripFromTopTexels * scale;
        // The paw holds the shaft, which is in the middle of the staff's width.
        return new HeldArt.HeldItem("staff-" + name, new SKRect(left, top, right: -left, bottom: shaftBelowPawPx),
            d => d.PaintAt(left, top, degrees: 0, o => PaintShaftAndHead(o, staff), scaleX: scale, scaleY: scale));
    }

    /// <summary>Paints the head of the staff, tilted to the right. The lower end of the shaft is cut off.</summary>
    public static Dots PaintIcon(string name)
    {
        var staff = All.First(x => x.Name == name);
        var d = new Dots(32, 32);
        d.Canvas.Translate(19.5f, 12.5f);
        d.Canvas.RotateDegrees(40);
        // Wide heads are painted smaller, so that they fit into the icon.
        d.Canvas.Scale(name switch { "leaf" or "butterfly" => .17f, "drop" => .24f, _ => .2f });
        d.Canvas.Translate(-staff.HeadX, -staff.HeadY);
        PaintShaftAndHead(d, staff);
        PaintLoosePieces(d, staff);
        return d.ShadeAndOutline(shadeWidth: 1, light: .2f, dark: .16f);
    }

    public static bool HasLoosePieces(Staff staff) => GetLoosePieces(staff).Any();

    /// <summary>A loose piece that swings or flaps. It is painted around the point where it hangs; that point is given in texels of the staff.</summary>
    public sealed record LoosePiece(string Name, float HangPointX, float HangPointY, SKRect Bounds, Action<Dots> Paint);

    public static readonly LoosePiece[] LoosePieces =
    [
        new("drop", 109, 85, new(-18, -6, 18, 48), d => d.Line(Hex("#c99a4a"), 5, 0, 0, 0, 10)
            .Path(Hex("#62b4e6"), "M0 6 C5 18 16 22 16 32 C16 41 8 46 0 46 C-8 46 -16 41 -16 32 C-16 22 -5 18 0 6 Z")
            .PaintOnPainted(o => o.Oval(-4, 32, 6, 7, Hex("#e8f7ff")))),
        new("butterfly-l", 74, 73, new(-66, -58, 6, 48), d => PaintButterflyWing(d, -1)),
        new("butterfly-r", 87, 73, new(-6, -58, 66, 48), d => PaintButterflyWing(d, 1)),
    ];

    public static Picture PaintLoosePiece(LoosePiece piece)
    {
        var d = CreateCanvas(piece.Bounds.Width, piece.Bounds.Height);
        d.Canvas.Translate(-piece.Bounds.Left, -piece.Bounds.Top);
        piece.Paint(d);
        return new(d.ShadeAndOutline(shadeWidth: 1), (d.Width * TexelsPerPixel - piece.Bounds.Width) / 2 / TexelsPerPixel - piece.Bounds.Left / TexelsPerPixel,
            (BorderTexels - piece.Bounds.Top) / TexelsPerPixel);
    }

    /// <summary>Paints the paw around the shaft. Each pixel becomes 6 × 6, because HeroStaffHold draws this sprite at a sixth of its size.</summary>
    public static Dots PaintGripPaw(SKColor fur)
    {
        var paw = new Dots(9, 9).Oval(4.5f, 4.5f, 3.6f, 3.6f, fur).ShadeAndOutline()
            .PaintOnPainted(o => o.Rect(5, 3, 2, 1, fur.Darken(.35f)).Rect(5, 5, 2, 1, fur.Darken(.35f)));
        return new Dots(54, 54).SetPixels((x, y) => paw[x / 6, y / 6]);
    }

    private static IEnumerable<LoosePiece> GetLoosePieces(Staff staff) => LoosePieces.Where(p => p.Name.StartsWith(staff.Name, StringComparison.Ordinal));

    private static void PaintLoosePieces(Dots d, Staff staff)
    {
        foreach (var piece in GetLoosePieces(staff))
        {
            d.Canvas.Save();
            d.Canvas.Translate(piece.HangPointX, piece.HangPointY);
            piece.Paint(d);
            d.Canvas.Restore();
        }
    }

    /// <summary>Paints a wing of the butterfly: the left one if the side is -1, the right one if it is 1.</summary>
    private static void PaintButterflyWing(Dots d, int side)
    {
        d.Canvas.Save();
        d.Canvas.Scale(side, 1);
        d.Path(Hex("#ff86ab"), "M0 -4 C10 -40 34 -58 56 -52 C66 -38 58 -12 34 -2 C48 2 54 20 42 36 C28 46 8 34 0 8 Z")
            .PaintOnPainted(o => o.Path(Hex("#ffc0d3"), "M4 -6 C14 -34 32 -46 48 -43 C54 -34 46 -14 26 -6 Z M6 6 C20 2 40 12 36 28 C28 34 14 26 6 6 Z")
                .Oval(44, -36, 6, 6, Hex("#fff6e0")).Oval(32, 24, 5, 5, Hex("#fff6e0")));
        d.Canvas.Restore();
    }

    /// <summary>Paints shaft and head. The shaft is at x = 0.</summary>
    private static void PaintShaftAndHead(Dots d, Staff staff)
    {
        var wood = staff.Name switch
        {
            "leaf" or "quill" or "paw" => Hex("#a87848"),
            "sun" => staff.Accent,
            "star" or "drop" or "bubble" => Hex("#5f7fb8"),
            _ => Hex("#8a5a48"),
        };
        d.Canvas.Save();
        d.Canvas.Translate(staff.HeadX, 0);
        d.Line(wood, 11, 0, staff.HeadY, 0, 234)
            .PaintOnPainted(o => o.Line(wood.Lighten(.3f), 3, -3, staff.HeadY, -3, 234).Rect(-8, 158, 16, 30, Leather)
                .Rect(-8, 166, 16, 3, Gold).Rect(-8, 178, 16, 3, Gold)).Oval(0, 233, 8, 6, Gold);
        switch (staff.Name)
        {
            case "star":
                d.Path(Gold, "M-14 116 L14 116 L8 128 L-8 128 Z").Star(0, 62, 55, staff.Light, points: 5, innerShare: .52f)
                    .PaintOnPainted(o => o.Star(0, 62, 30, staff.Core, 5, .52f).Oval(0, 64, 9, 9, staff.Accent));
                break;
            case "fire":
                d.Path(Gold, "M-32 84 C-26 112 26 112 32 84 L22 116 L-22 116 Z")
                    .Path(staff.Light, "M0 4 C10 26 42 44 38 72 C34 96 16 104 0 104 C-16 104 -36 96 -38 72 C-40 54 -24 48 -22 30 C-12 36 -8 20 0 4 Z")
                    .PaintOnPainted(o => o.Path(staff.Accent, "M2 32 C10 48 26 56 24 76 C20 96 8 98 0 98 C-12 98 -24 92 -24 74 C-22 62 -4 54 2 32 Z")
                        .Oval(0, 82, 12, 15, staff.Core));
                break;
            case "leaf":
                d.Path(staff.Light, "M0 10 C46 30 50 78 0 122 C-50 78 -46 30 0 10 Z")
                    .Path(staff.Accent, "M4 128 C20 96 54 92 74 104 C62 128 30 138 4 128 Z M-4 128 C-20 96 -54 92 -74 104 C-62 128 -30 138 -4 128 Z")
                    .PaintOnPainted(o => o.Line(staff.Core, 5, 0, 26, 0, 120).Line(staff.Core, 4, -24, 52, 0, 70, 24, 52)
                        .Line(staff.Core, 4, -26, 76, 0, 94, 26, 76));
                break;
            case "drop":
                d.Line(Gold, 11, 0, 118, -14, 88, -20, 58, -8, 34, 14, 30, 28, 46, 29, 80)
                    .Oval(0, 60, 15, 17, staff.Light).PaintOnPainted(o => o.Oval(-4, 58, 6, 8, staff.Core));
                break;
            case "butterfly":
                d.Path(Gold, "M-12 108 L12 108 L7 122 L-7 122 Z").Oval(0, 76, 9, 32, Hex("#7a4a6a")).Oval(0, 42, 10, 10, Hex("#7a4a6a"))
                    .Line(Hex("#7a4a6a"), 4, -4, 36, -16, 14).Line(Hex("#7a4a6a"), 4, 4, 36, 16, 14)
                    .Oval(-17, 13, 5, 5, staff.Light).Oval(17, 13, 5, 5, staff.Light)
                    .PaintOnPainted(o => o.Rect(-9, 66, 18, 5, staff.Accent).Rect(-9, 82, 18, 5, staff.Accent));
                break;
            case "paw":
                d.Path(Gold, "M-20 106 L20 106 L10 124 L-10 124 Z").Oval(0, 70, 46, 42, Hex("#fff4e6"))
                    .Oval(-42, 52, 16, 20, Hex("#fff4e6")).Oval(-17, 28, 17, 21, Hex("#fff4e6"))
                    .Oval(17, 28, 17, 21, Hex("#fff4e6")).Oval(42, 52, 16, 20, Hex("#fff4e6"))
                    .PaintOnPainted(o => o.Path(staff.Light, "M0 58 C16 58 30 80 22 92 C12 100 -12 100 -22 92 C-30 80 -16 58 0 58 Z")
                        .Oval(-40, 52, 8, 11, staff.Light).Oval(-16, 30, 9, 12, staff.Light).Oval(16, 30, 9, 12, staff.Light).Oval(40, 52, 8, 11, staff.Light));
                break;
            case "quill":
                d.Path(staff.Light, "M0 146 C-22 138 -38 120 -40 104 L-28 106 C-44 86 -42 64 -36 54 L-26 62 " +
                        "C-28 34 -6 8 26 4 C44 22 48 48 40 66 L30 60 C40 84 36 104 26 116 L20 106 C22 124 12 140 0 146 Z")
                    .PaintOnPainted(o => o.Path(staff.Core, "M0 150 C-60 130 -60 20 26 0 C2 50 0 100 0 150 Z")
                        .Line(staff.Accent, 5, 0, 150, 0, 100, 6, 54, 20, 18).Line(staff.Accent, 4, 0, 110, -18, 88)
                        .Line(staff.Accent, 4, 2, 78, -16, 54).Line(staff.Accent, 4, 2, 92, 20, 74)).Path(Gold, "M-11 136 L11 136 L7 154 L-7 154 Z");
                break;
            case "sun":
                d.Star(0, 62, 60, staff.Light.Darken(.1f), 12, .72f).PaintOnPainted(o => o.Star(0, 62, 46, Hex("#ff9a2f"), 12, .9f))
                    .Oval(0, 62, 34, 34, staff.Light).PaintOnPainted(o => o.Oval(-4, 58, 20, 20, staff.Core)).Path(Gold, "M-14 116 L14 116 L8 130 L-8 130 Z");
                break;
            case "bubble":
                d.Path(staff.Accent, "M-40 84 C-30 118 30 118 40 84 L26 122 L-26 122 Z")
                    .Oval(0, 56, 44, 44, staff.Light)
                    .PaintOnPainted(o => o.Oval(2, 59, 35, 34, Hex("#a8ece4")).Oval(8, 66, 24, 22, staff.Core)
                        .Oval(-16, 38, 10, 8, White))
                    .Oval(50, 100, 12, 12, staff.Light).Oval(-54, 30, 9, 9, staff.Light)
                    .PaintOnPainted(o => o.Oval(48, 97, 4, 4, staff.Core).Oval(-55, 28, 3, 3, staff.Core));
                break;
        }
        d.Canvas.Restore();
    }
}
