using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses;

// What all fights paint alike. Red is danger: pale where it will strike, darker as the time runs out. A blow also hits a
// hero whom it only touches, so its mark is wider by his foot: who stands outside is safe.
public abstract partial class BossBrain
{
    public static readonly Color Danger = C("#e0484833"), DangerFill = C("#e0484888"), DangerEdge = C("#ffb3a6dd");

    private static readonly Color DropEdge = C("#ff7b6bdd"), DropFill = C("#e0484866"),
        DropRim = C("#2a101480");

    /// <summary>Keep what it gives in a static field.</summary>
    public static Color C(string hex) => BossPaint.C(hex);

    /// <summary>What follows ends at the edge of the floor.</summary>
    public static void ClipOn(BossPaint.Layer layer)
    {
        layer.Clip = true;
        layer.ClipRect = FloorArea;
    }

    public static void ClipOff(BossPaint.Layer layer) => layer.Clip = false;

    /// <summary>Where a jump or a slam will land.</summary>
    /// <param name="layer">The floor.</param>
    /// <param name="x">Its middle.</param>
    /// <param name="y">Its middle.</param>
    /// <param name="rx">Half its width.</param>
    /// <param name="ry">Half its height.</param>
    /// <param name="k">How much of the time has passed.</param>
    /// <param name="air">It is on its way.</param>
    protected void LandZone(BossPaint.Layer layer, float x, float y, float rx, float ry, float k, bool air)
    {
        (rx, ry) = (rx + HeroFoot, ry + HeroFoot * FloorY);
        layer.Oval(x, y, rx, ry, air ? Danger.WithAlpha(0.45f + 0.15f * MathF.Sin(40 * Time)) : Danger);
        layer.Oval(x, y, rx * k, ry * k, DangerFill);
        layer.StrokeOval(x, y, rx, ry, 4.9f, DangerEdge, 16, 11);
    }

    /// <summary>
    /// Where something will fall; other colours tell that it isn't the usual thing. The first one often falls on the hero, who
    /// covers its middle and stands in a ring of his own: all of its ground is marked from the start, within a broad rim.
    /// </summary>
    protected static void DropWarn(BossPaint.Layer layer, Vector2 at, float r, float k, Color? edge = null, Color? fill = null)
    {
        r += HeroFoot;
        var inner = fill ?? DropFill;
        layer.Zone(at.X, at.Y, 0, r, inner.Fade(0.7f));
        layer.Zone(at.X, at.Y, 0, r * k, inner);
        layer.StrokeZone(at.X, at.Y, r, 10.5f, DropRim);
        layer.StrokeZone(at.X, at.Y, r, 6.5f, edge ?? DropEdge, 13, 9.7f);
    }

    /// <summary>Bodies are so large that they hide what is about to happen behind them: that is marked once more, over them.</summary>
    /// <param name="body">Its ground.</param>
    /// <param name="height">How high it stands.</param>
    /// <param name="half">Half its width.</param>
    /// <param name="at">The middle of a mark.</param>
    /// <param name="r">How far the mark reaches.</param>
    protected static bool Hides(Vector2 body, float height, float half, Vector2 at, float r) =>
        at.Y > body.Y && at.Y < body.Y + height && MathF.Abs(at.X - body.X) < half + r;

    /// <summary>The boss itself hides it.</summary>
    protected bool Hides(Vector2 at, float r) => Hides(new(B.X, B.Y), B.Def.Height, B.Def.Foot.X, at, r);

    /// <summary>Where something will burst.</summary>
    protected static void BlastWarn(BossPaint.Layer layer, Vector2 at, float r, float k, Color? ground = null, Color? fill = null,
        Color? edge = null)
    {
        r += HeroFoot;
        layer.Zone(at.X, at.Y, 0, r, ground ?? Danger);
        layer.Zone(at.X, at.Y, 0, MathF.Min(k, 1) * r, fill ?? DangerFill);
        layer.StrokeZone(at.X, at.Y, r, 4.9f, edge ?? DangerEdge, 13, 9.7f);
    }

    /// <summary>A lane on the ground that fills up from its start.</summary>
    /// <param name="layer">The floor.</param>
    /// <param name="x">Where it starts.</param>
    /// <param name="y">Where it starts.</param>
    /// <param name="a">Its direction on the ground.</param>
    /// <param name="len">How long it is.</param>
    /// <param name="w">How wide.</param>
    /// <param name="k">How much of the time has passed.</param>
    /// <param name="edge">The colour of its dashes.</param>
    protected static void WarnBand(BossPaint.Layer layer, float x, float y, float a, float len, float w, float k, Color edge)
    {
        w += 2 * HeroFoot;
        layer.RoundRectT(x, y, a, FloorY, 0, -w / 2, len, w, w / 2, Danger);
        if (k > 0) layer.RoundRectT(x, y, a, FloorY, 0, -w / 2, MathF.Min(k, 1) * len, w, w / 2, DangerFill);
        layer.StrokeRoundRectT(x, y, a, FloorY, 0, -w / 2, len, w, w / 2, 4.9f, edge, 16, 11);
    }

    /// <summary>Fills a rectangle.</summary>
    protected static void FillRect(BossPaint.Layer layer, float x, float y, float w, float h, Color col) =>
        layer.Quad(new(x, y), new(x + w, y), new(x + w, y + h), new(x, y + h), col);

    /// <summary>An arrow that stands upright on the screen.</summary>
    protected static void Arrow(BossPaint.Layer layer, float x, float y, float ang, float s, Color col)
    {
        var (sin, cos) = MathF.SinCos(ang);
        layer.Quad(P(-s, -0.25f * s), P(0.1f * s, -0.25f * s), P(0.1f * s, 0.25f * s), P(-s, 0.25f * s), col);
        Vector2 a = P(0.1f * s, -0.7f * s), b = P(s, 0), c = P(0.1f * s, 0.7f * s);
        layer.Tri(a.X, a.Y, b.X, b.Y, c.X, c.Y, col);

        Vector2 P(float u, float v) => new(x + u * cos - v * sin, y + u * sin + v * cos);
    }

    /// <summary>
    /// The outline of a fan on the ground: its tip, then its rim. <see cref="BossPaint.Layer.ZoneRing"/> fills it.
    /// </summary>
    /// <param name="into">As many points as it shall have.</param>
    /// <param name="x">The tip.</param>
    /// <param name="y">The tip.</param>
    /// <param name="r">How far it reaches.</param>
    /// <param name="a0">From this direction.</param>
    /// <param name="a1">To this one.</param>
    protected static Span<Vector2> Fan(Span<Vector2> into, float x, float y, float r, float a0, float a1)
    {
        into[0] = new Vector2(x, y);
        for (var i = 1; i < into.Length; i++) into[i] = Off(x, y, Lerp(a0, a1, (i - 1f) / (into.Length - 2)), r);
        return into;
    }
}
