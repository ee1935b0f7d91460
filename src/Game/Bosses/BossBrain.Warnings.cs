using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses;

// Blows and their marks, alike in all fights. Red is danger: pale where it will strike, darker as the time runs out. Green is
// shelter, and nothing else that lies there. Who stands outside is safe, for both come from one shape.
public abstract partial class BossBrain
{
    public static readonly Color Danger = C("#e0484833"), DangerFill = C("#ff6e6488"), DangerEdge = C("#ffb3a6dd"),
        Safe = C("#7ee08a");

    /// <summary>A body has colours of its own, and a pale red would be lost on them.</summary>
    private static readonly Color OnBody = C("#e0484890");

    private static readonly Color DropEdge = C("#ff7b6bdd"), DropRim = C("#2a101480");

    /// <summary>So far around the hero a body before him lets the ground be seen.</summary>
    private const float Opening = 130;

    /// <summary>A rim that tells of a helper who comes with the blow.</summary>
    protected static readonly Color HelperRim = C("#9be06add");

    /// <summary>Grows in a mark. Lighter than the ground, for who can't see red.</summary>
    protected virtual Color Filling => DangerFill;

    /// <summary>Keep what it gives in a static field.</summary>
    public static Color C(string hex) => BossPaint.C(hex);

    /// <summary>What follows ends at the edge of the floor.</summary>
    public static void ClipOn(BossPaint.Layer layer)
    {
        layer.Clip = true;
        layer.ClipRect = FloorArea;
    }

    public static void ClipOff(BossPaint.Layer layer) => layer.Clip = false;

    /// <summary>The hero stands on this ground, or touches it.</summary>
    protected bool Reaches<T>(in T shape) where T : struct, IShape => shape.Strikes(Hero);

    /// <summary>Hurts a hero who stands on this ground; true when it cost him hit points.</summary>
    /// <param name="shape">What was marked.</param>
    /// <param name="damage">In parts of the boss's attack.</param>
    /// <param name="from">Where it comes from; the shape's own place unless told otherwise.</param>
    protected bool Strike<T>(in T shape, float damage, Vector2? from = null) where T : struct, IShape
    {
        var at = from ?? shape.At;
        return shape.Strikes(Hero) && B.Hurt(B.Atk * damage, at.X, at.Y);
    }

    /// <summary>Marks the ground of a blow that will come.</summary>
    /// <param name="layer">The floor.</param>
    /// <param name="shape">What it will strike.</param>
    /// <param name="k">How much of the time has passed; at 1 it is on its way, and the mark flickers.</param>
    /// <param name="rim">Another colour tells that more comes of it.</param>
    protected void Warn<T>(BossPaint.Layer layer, in T shape, float k, Color? rim = null) where T : struct, IShape
    {
        ClipOn(layer);
        PaintDanger(layer, shape, k);
        shape.Outline(layer, 4.9f, rim ?? DangerEdge);
        ClipOff(layer);
    }

    /// <summary>
    /// Marks one of some small places that are struck around the hero. The first one often is his own: he covers its middle and
    /// stands in a ring of his own, so its rim is broad and dark. Another may lie behind a body: it is marked once more, over it.
    /// </summary>
    protected void WarnFall(BossPaint.Layer layer, in Disc shape, float k, Color? rim = null)
    {
        PaintFall(layer, shape, k, rim);
        if (LayerOnBody(shape.At, shape.R) is not { } body) return;
        ClipOn(body);
        shape.Fill(body, OnBody);
        PaintFall(body, shape, k, rim);
    }

    /// <summary>
    /// Where to paint a mark once more that a body hides; nothing when none does. It lies on that body, and the hero before it stays
    /// before it.
    /// </summary>
    /// <param name="at">The middle of the mark.</param>
    /// <param name="r">How far it reaches.</param>
    protected BossPaint.Layer? LayerOnBody(Vector2 at, float r) => HiddenBy(at, r) is { } body ? B.Paint.Actor(body.X, body.Y - 1) : null;

    private void PaintFall(BossPaint.Layer layer, in Disc shape, float k, Color? rim)
    {
        ClipOn(layer);
        PaintDanger(layer, shape, k);
        shape.Outline(layer, 10.5f, DropRim, 0);
        shape.Outline(layer, 6.5f, rim ?? DropEdge, 13, 9.7f);
        ClipOff(layer);
    }

    private void PaintDanger<T>(BossPaint.Layer layer, in T shape, float k) where T : struct, IShape
    {
        shape.Fill(layer, k < 1 ? Danger : Danger.WithAlpha(0.45f + 0.15f * Time.GetWave(12)));
        if (k > 0) shape.Fill(layer, Filling, MathF.Min(k, 1));
    }

    /// <summary>Bodies are so large that they hide what is about to happen behind them: most of a mark, or all of it.</summary>
    /// <param name="at">The middle of a mark.</param>
    /// <param name="r">How far the mark reaches.</param>
    /// <returns>The ground of the body that does.</returns>
    protected virtual Vector2? HiddenBy(Vector2 at, float r) => Hides(Here, B.Z, B.Def.Height * (1 - B.Bury), B.Def.Foot.X, at, r) ? Here : null;

    /// <summary>The same for one body; it opens around a hero behind it, and there he sees the ground itself.</summary>
    /// <param name="body">The ground under it.</param>
    /// <param name="lift">How far above that it is.</param>
    /// <param name="height">Its own.</param>
    /// <param name="half">Half its width.</param>
    /// <param name="at">The middle of a mark.</param>
    /// <param name="r">How far the mark reaches.</param>
    protected bool Hides(Vector2 body, float lift, float height, float half, Vector2 at, float r) =>
        at.Y > body.Y + lift && at.Y < body.Y + lift + height && MathF.Abs(at.X - body.X) < half + r / 3
        && !(Hy > body.Y && Flat(at, Hero) < Opening + r);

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
}
