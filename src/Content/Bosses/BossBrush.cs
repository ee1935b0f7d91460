using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>Painter's operations for large creatures: eyes, mouths, spikes, stones, and the edges of fur or leaves.</summary>
public static class BossBrush
{
    /// <summary>A large round eye with two highlights. With a <paramref name="lidColour"/>, it has a lid and looks angry.</summary>
    public static Dots BigEye(this Dots d, float x, float y, float r, SKColor iris, int lidRiseDirectionX = 0, SKColor? lidColour = null)
    {
        d.Oval(x, y, r, r * 1.25f, Night).Oval(x, y + r * .45f, r * .68f, r * .6f, iris).Oval(x, y + r * .1f, r * .5f, r * .5f, Night);
        d.Oval(x - r * .3f, y - r * .5f, r * .4f, r * .42f, White).Rect(x + r * .3f, y + r * .4f, r * .28f, r * .28f, White);
        if (lidColour is not { } colourOfLid) return d;
        // The lid is lowest beside the nose. It rises to the left (-1) over the left eye, and to the right (1) over the right one.
        float noseX = x - lidRiseDirectionX * r * 1.3f, outerX = x + lidRiseDirectionX * r * 1.4f;
        var lidOutline = $"M{noseX} {y - r * .1f} L{outerX} {y - r * .95f} L{outerX} {y - r * 1.8f} L{noseX} {y - r * 1.8f} Z";
        // Some faces are sprites without a head. Their lid is a hole in the eye, which shows the head that the game draws behind the face.
        var isLidTransparent = colourOfLid.Alpha == 0;
        if (isLidTransparent) d.CutHole(lidOutline);
        else d.PaintOnPainted(m => m.Path(colourOfLid, lidOutline));
        // Edge of the lid
        return d.Line(Ink, r * .36f, noseX, y - r * .15f, outerX, y - r);
    }

    /// <summary>Two eyes: open, angry, asleep or squeezed shut.</summary>
    public static Dots BigEyes(this Dots d, float x, float y, float gap, float r, Face face, SKColor iris, SKColor? lidColour = null)
    {
        for (int side = -1; side <= 1; side += 2)
        {
            float eyeX = x + side * gap;
            // Squeezed shut: > <
            if (face == Face.Hurt) d.Line(Ink, r * .4f, eyeX + side * r * .9f, y - r * .8f, eyeX - side * r * .7f, y, eyeX + side * r * .9f, y + r * .8f);
            else if (face == Face.Asleep) d.ShutEye(eyeX, y, r);
            else d.BigEye(eyeX, y, r, iris, side, lidColour);
        }
        return d;
    }

    public static Dots ShutEye(this Dots d, float x, float y, float r) =>
        d.Line(Ink, r * .36f, x - r, y + r * .1f, x - r * .5f, y + r * .6f, x + r * .5f, y + r * .6f, x + r, y + r * .1f);

    /// <summary>An open mouth with a tongue and two fangs.</summary>
    public static Dots RoaringMouth(this Dots d, float x, float y, float w, float h, SKColor? tooth = null) => d.PaintLayer(o =>
    {
        o.Oval(x, y, w, h, MouthInsideColour);
        o.PaintOnPainted(m => m.Oval(x, y + h * .75f, w * .65f, h * .5f, Hex("#e8707c"))
            .Path(tooth ?? White,
                $"M{x - w * .75f} {y - h} L{x - w * .15f} {y - h} L{x - w * .42f} {y - h * .1f} Z M{x + w * .75f} {y - h} L{x + w * .15f} {y - h} "
                + $"L{x + w * .42f} {y - h * .1f} Z"));
    }, shadeWidth: 0, edgeDarkness: 1);

    public static Dots Spike(this Dots d, float baseX, float baseY, float tipX, float tipY, float baseWidth, SKColor colour)
    {
        float dx = tipX - baseX, dy = tipY - baseY, halfWidthPerLength = baseWidth / 2 / MathF.Sqrt(dx * dx + dy * dy);
        float cornerX = dy * halfWidthPerLength, cornerY = dx * halfWidthPerLength;
        return d.Path(colour, $"M{baseX - cornerX} {baseY + cornerY} L{tipX} {tipY} L{baseX + cornerX} {baseY - cornerY} Z");
    }

    /// <summary>Hanging tufts along a line that may sag, for the lower edge of fur, moss or leaves.</summary>
    public static Dots Fringe(this Dots d, float leftX, float leftY, float rightX, float rightY, int tuftCount, float tuftLength, SKColor colour,
        float sag = 0)
    {
        float w = (rightX - leftX) / tuftCount, h = (rightY - leftY) / tuftCount;
        for (int i = 0; i < tuftCount; i++)
        {
            float x = leftX + i * w, y = leftY + i * h + sag * MathF.Sin((i + .5f) / tuftCount * MathF.PI);
            float down = tuftLength * (i % 2 == 0 ? 1 : .72f);
            d.Path(colour, $"M{x - 1} {y - tuftLength * .5f} Q{x} {y + down * .6f} {x + w * .55f} {y + h * .5f + down} "
                + $"Q{x + w * .95f} {y + down * .6f} {x + w + 1} {y + h - tuftLength * .5f} Z");
        }
        return d;
    }

    /// <summary>A boulder with a lit top and a dark foot.</summary>
    public static Dots Boulder(this Dots d, float x, float y, float r, SKColor stone, float degrees = 0) =>
        d.PaintAt(x, y, degrees, q => q.PaintLayer(o =>
        {
            o.Path(stone,
                $"M{-r} {r * .15f} L{-r * .72f} {-r * .5f} L{-r * .1f} {-r * .78f} L{r * .62f} {-r * .58f} L{r} {r * .05f} L{r * .78f} {r * .58f} "
                + $"L{-r * .1f} {r * .72f} L{-r * .8f} {r * .6f} Z");
            o.PaintOnPainted(m => m.Path(stone.Lighten(.4f),
                    $"M{-r * .72f} {-r * .45f} L{-r * .1f} {-r * .74f} L{r * .5f} {-r * .55f} L{r * .05f} {-r * .25f} L{-r * .5f} {-r * .1f} Z")
                .Path(stone.Darken(.25f), $"M{r} {r * .05f} L{r * .45f} {r * .1f} L{r * .3f} {r * .72f} L{r} {r * .72f} Z")
                .Line(stone.Darken(.35f), 2, -r * .5f, -r * .08f, -r * .38f, r * .3f, -r * .55f, r * .6f));
        }, shadeWidth: 3));

    /// <summary>A leaf with a rib that grows from (x, y).</summary>
    public static Dots Leaf(this Dots d, float x, float y, float length, float width, float degrees, SKColor colour) =>
        d.PaintAt(x, y, degrees, q => q.PaintLayer(o =>
        {
            o.Path(colour, $"M0 0 Q{-width} {-length * .45f} 0 {-length} Q{width} {-length * .45f} 0 0 Z");
            o.PaintOnPainted(m => m.Path(colour.Lighten(.25f), $"M0 0 Q{-width} {-length * .45f} 0 {-length} Z")
                .Line(colour.Darken(.3f), 1, 0, 0, 0, -length * .75f));
        }, shadeWidth: 0, edgeDarkness: 1));

    /// <summary>A flame with a bright centre. Its foot is at (x, y).</summary>
    public static Dots SingleFlame(this Dots d, float x, float y, float r, float leanDegrees, SKColor outside, SKColor inside) =>
        d.PaintAt(x, y, leanDegrees, q => q.PaintLayer(o => o.Path(outside,
                $"M{-r} {-r * .6f} Q{-r * 1.2f} {-r * 1.6f} {-r * .3f} {-r * 2.2f} Q{-r * .2f} {-r * 2.8f} {r * .2f} {-r * 3.3f} "
                + $"Q{r * .4f} {-r * 2.2f} {r * .9f} {-r * 1.6f} Q{r * 1.3f} {-r * .5f} 0 0 Q{-r * .7f} 0 {-r} {-r * .6f} Z")
            .PaintOnPainted(m => m.Path(inside,
                    $"M{-r * .5f} {-r * .5f} Q{-r * .5f} {-r * 1.2f} 0 {-r * 1.9f} Q{r * .7f} {-r * 1.1f} {r * .45f} {-r * .4f} Q0 0 {-r * .5f} {-r * .5f} Z")),
            shadeWidth: 0, edgeDarkness: .5f));
}
