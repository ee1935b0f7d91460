using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>
/// Paints the slime king: a hill of jelly with a small proud face and the crown of somebody he swallowed. His layers have the same size;
/// the game squashes, shades and stacks them. The origin is the middle of the ground line, and one unit is one pixel.
/// </summary>
public static class SlimeKing
{
    private const int Width = 200, Height = 172;

    /// <summary>Pixels from a layer's lower edge up to its pivot. The ground pivot is in the middle of the ground that the king covers.</summary>
    private const int GroundPivotHeightPx = 26, CrownPivotHeightPx = 133;

    private static readonly SKColor Ruby = Hex("#f0607a");

    private static readonly Jelly Calm = new(Hex("#a6d46e"), Hex("#5f9c4e"), Hex("#e4f8a8")), Raging = new(Hex("#f28a4e"), Hex("#b03c46"), Hex("#ffe2a0"));

    public static Dots PaintBody(bool isRaging = false, Dots? canvas = null) => (canvas ?? CreateCanvas()).PaintLayer(o =>
    {
        var (jelly, deep, pale) = isRaging ? Raging : Calm;
        o.Path(jelly,
            "M-96 -22 Q-94 -78 -62 -112 Q-34 -140 2 -140 Q40 -140 66 -110 Q96 -76 98 -22 Q100 -4 82 -2 " +
            "Q70 2 56 -2 Q38 3 20 -1 Q-4 3 -28 -1 Q-48 3 -64 -2 Q-96 2 -96 -22 Z");
        o.PaintOnPainted(m =>
        {
            var inner = Mix(jelly, deep, .3f);
            m.Path(deep, "M-100 -30 Q-60 -6 0 -10 Q66 -6 102 -32 L102 6 L-100 6 Z")
                .Path(inner, "M-100 -44 Q-60 -16 0 -20 Q66 -16 102 -46 L102 -34 Q66 -8 0 -12 Q-60 -8 -100 -32 Z");
            // Things that the king has eaten: a pickaxe, a bone and coins
            m.PaintAt(-62, -54, degrees: -28, q => q.Line(inner, 5, 0, -22, 0, 20).Path(inner, "M-22 -14 Q0 -34 22 -14 Q0 -24 -22 -14 Z"));
            m.PaintAt(66, -56, 36, q => q.Line(inner, 6, 0, -14, 0, 14).Oval(-3, -15, 4, 4, inner).Oval(3, -15, 4, 4, inner)
                .Oval(-3, 15, 4, 4, inner).Oval(3, 15, 4, 4, inner));
            m.Oval(44, -34, 7, 6, inner).Oval(44, -34, 4, 3, jelly).Oval(-34, -28, 6, 5, inner).Oval(-34, -28, 3, 2, jelly);
            m.Oval(-66, -88, 4, 4, pale).Oval(74, -82, 3, 3, pale).Oval(62, -96, 5, 5, inner);
            m.Oval(-30, -48, 9, 5, CheekColour).Oval(50, -48, 9, 5, CheekColour);
            m.PaintAt(-42, -112, -38, q => q.Oval(0, 0, 20, 8, pale)).Oval(-64, -93, 5, 6, pale).Oval(-40, -114, 9, 3, White);
        });
    }, shadeWidth: 6).OutlineNonInkPixels();

    public static Dots PaintCalmFace(Dots? canvas = null) => (canvas ?? CreateCanvas()).BigEyes(10, -66, 24, 10, Face.Calm, Calm.Deep)
        .Line(Ink, 2.4f, -2, -47, 4, -42, 16, -42, 22, -47);

    public static Dots PaintAngryFace(Dots? canvas = null) => (canvas ?? CreateCanvas())
        .BigEyes(10, -66, 24, 10, Face.Calm, Hex("#ff5a3c"), SKColors.Transparent).RoaringMouth(10, -42, 13, 9).OutlineNonInkPixels();

    public static Dots PaintSleepingFace() => CreateCanvas().BigEyes(10, -66, 24, 10, Face.Asleep, Calm.Deep).Line(Ink, 2.4f, 4, -44, 8, -41, 12, -41, 16, -44);

    /// <summary>Paints the face of the dying king: shouting, with the eyes squeezed shut.</summary>
    public static Dots PaintHurtFace() => CreateCanvas().BigEyes(10, -66, 24, 10, Face.Hurt, Calm.Deep).RoaringMouth(10, -42, 13, 9).OutlineNonInkPixels();

    /// <summary>Returns a layer with its pivot on the ground. All layers except the crown share this pivot.</summary>
    public static Picture PivotOnGround(Dots layer) => new(layer, Width / 2f, Height - GroundPivotHeightPx);

    /// <summary>Paints the crown with a pivot of its own, so that the game can rotate it on the head.</summary>
    public static Picture PaintLooseCrown() => new(PaintCrown(), Width / 2f, Height - CrownPivotHeightPx);

    public static Dots PaintCrown(Dots? canvas = null) => (canvas ?? CreateCanvas()).PaintAt(0, 3, degrees: 0, q =>
    {
        q.PaintLayer(o =>
        {
            o.Path(Gold, "M-26 -134 L-32 -160 L-14 -148 L3 -168 L20 -148 L39 -160 L33 -134 Q4 -124 -26 -134 Z")
                .Oval(-32, -162, 4, 4, Gold).Oval(3, -167, 4, 4, Gold).Oval(39, -162, 4, 4, Gold);
            o.PaintOnPainted(m => m.Path(Gold.Lighten(.6f), "M-22 -138 L-27 -154 L-17 -146 L-15 -137 Z")
                .Path(Gold.Darken(), "M-30 -138 Q4 -128 40 -139 L40 -120 L-30 -120 Z M24 -148 L39 -160 L34 -136 L26 -134 Z"));
        }, shadeWidth: 2);
        q.PaintLayer(o =>
        {
            o.Path(Ruby, "M3 -152 L10 -144 L3 -136 L-4 -144 Z");
            o.PaintOnPainted(m => m.Path(Mix(Ruby, White, .6f), "M3 -152 L-4 -144 L3 -144 Z"));
        }, shadeWidth: 0);
    }).OutlineNonInkPixels();

    /// <summary>Paints a portrait on 64 × 64 pixels, like those of the other bosses.</summary>
    public static Dots PaintPortrait()
    {
        var ground = Hex("#8a6a50");
        var background = new Dots(64, 64).Rect(0, 0, 64, 64, ground.Darken(.25f)).Oval(32, 34, 29, 29, ground.Lighten(.12f));
        // Each layer needs a canvas of its own, because it gets its outline before the next layer is put on top.
        Dots body = PaintBody(canvas: CreatePortraitCanvas()), face = PaintCalmFace(CreatePortraitCanvas()),
            crown = PaintCrown(CreatePortraitCanvas());
        var king = body.Paste(face, 0, 0).Paste(crown, 0, 0);
        return background.Paste(king, 0, 0);

        static Dots CreatePortraitCanvas()
        {
            const float kingWidth = 196;
            var d = new Dots(64, 64);
            // The king is painted from the middle of his base, which is near the lower edge of the portrait.
            d.Canvas.Translate(30, 62);
            d.Canvas.Scale(64 / kingWidth);
            return d;
        }
    }

    private static Dots CreateCanvas()
    {
        var d = new Dots(Width, Height);
        d.Canvas.Translate(Width / 2f, Height - 2);
        return d;
    }

    private readonly record struct Jelly(SKColor Body, SKColor Deep, SKColor Pale);
}
