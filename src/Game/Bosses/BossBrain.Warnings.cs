using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses;

// Attacks and their warnings. An attack defines its area once, as a shape. The warning shows this shape, and the attack hits a hero who
// is in it. So nobody is hit outside of a warning.
//
// A warning is pale red. A lighter colour fills it until the attack comes. Green on the ground always means shelter.
public abstract partial class BossBrain
{
    public static readonly Color DangerColor = C("#e0484833"), DangerFillColor = C("#ff6e6488"), DangerEdgeColor = C("#ffb3a6dd"), SafeColor = C("#7ee08a");

    /// <summary>Background of a warning on a body. Bodies have colours of their own, on which a pale red couldn't be seen.</summary>
    private static readonly Color WarningOnBodyColor = C("#e0484890");

    private static readonly Color ImpactWarningRimColor = C("#ff7b6bdd"), ImpactWarningOutlineColor = C("#2a101480");

    /// <summary>A body that covers the hero is transparent within this distance around him.</summary>
    private const float BodyTransparentAroundHeroPx = 130;

    /// <summary>Rim of a warning where a minion will appear together with the attack.</summary>
    protected static readonly Color MinionRimColor = C("#9be06add");

    /// <summary>Colour that fills a warning as time passes. It is lighter than the ground, for players who can't see red.</summary>
    protected virtual Color WarningFillColor => DangerFillColor;

    /// <summary>Parses a colour. Keep the result in a static field, because parsing in each frame would be slow.</summary>
    public static Color C(string hex) => BossPaint.C(hex);

    /// <summary>Keeps the painting inside the floor until <see cref="ClipOff"/> is called.</summary>
    public static void ClipOn(BossPaint.Layer layer)
    {
        layer.Clip = true;
        layer.ClipRect = FloorArea;
    }

    public static void ClipOff(BossPaint.Layer layer) => layer.Clip = false;

    protected static void ClipToFloor(BossPaint.Layer layer) => ClipOn(layer);
    protected static void EndClip(BossPaint.Layer layer) => ClipOff(layer);

    /// <summary>Damages the hero with an attack from this point. His defence reduces the damage. Returns true if he lost hit points.</summary>
    protected bool HurtHero(float damage, float fromX, float fromY) => Boss.HurtHero(damage, fromX, fromY);

    protected void SlowHeroTo(float seconds, float speedShare) => Boss.Slow(seconds, speedShare);

    /// <summary>Whether an attack on this area would hit the hero.</summary>
    protected bool IsHeroIn<T>(in T shape) where T : struct, IShape => shape.Reaches(HeroPosition);

    /// <summary>Damages the hero if he is in the area. The damage is a factor for the boss's attack value. Returns true if he lost hit points.</summary>
    /// <param name="from">Point from which the hero is knocked back. Null stands for the position of the shape.</param>
    protected bool HitHeroIn<T>(in T shape, float damage, Vector2? from = null) where T : struct, IShape
    {
        var at = from ?? shape.At;
        return shape.Reaches(HeroPosition) && HurtHero(Boss.Atk * damage, at.X, at.Y);
    }

    /// <summary>Paints the warning of an attack.</summary>
    /// <param name="progress">Share of the warning time that has passed. At 1 the attack is on its way, and the warning flickers.</param>
    protected void PaintWarning<T>(BossPaint.Layer layer, in T shape, float progress, Color? rim = null) where T : struct, IShape
    {
        ClipToFloor(layer);
        FillWarning(layer, shape, progress);
        shape.DashOutline(layer, 4.9f, rim ?? DangerEdgeColor);
        EndClip(layer);
    }

    /// <summary>
    /// Paints the warning of a small thing that will fall down near the hero. The rim is broad and dark, because he often stands in the
    /// middle of a warning and has a ring around his own feet. If a body hides the warning, it is repeated on that body.
    /// </summary>
    protected void PaintImpactWarning(BossPaint.Layer layer, in Disc shape, float progress, Color? rim = null)
    {
        PaintImpactWarningOnLayer(layer, shape, progress, rim);
        if (FindLayerInFrontOfBody(shape.At, shape.R) is not { } body) return;
        ClipToFloor(body);
        shape.Fill(body, WarningOnBodyColor);
        PaintImpactWarningOnLayer(body, shape, progress, rim);
    }

    /// <summary>
    /// Returns the layer on which a warning has to be repeated because a body hides it, or null if no body does. The layer is in front of
    /// that body, but behind a hero who stands in front of the body.
    /// </summary>
    protected BossPaint.Layer? FindLayerInFrontOfBody(Vector2 warningAt, float radius) =>
        FindBodyInFrontOfWarning(warningAt, radius) is { } body ? Boss.Paint.Actor(body.X, body.Y - 1) : null;

    private void PaintImpactWarningOnLayer(BossPaint.Layer layer, in Disc shape, float progress, Color? rim)
    {
        ClipToFloor(layer);
        FillWarning(layer, shape, progress);
        shape.DashOutline(layer, 10.5f, ImpactWarningOutlineColor, dash: 0);
        shape.DashOutline(layer, 6.5f, rim ?? ImpactWarningRimColor, dash: 13, gap: 9.7f);
        EndClip(layer);
    }

    private void FillWarning<T>(BossPaint.Layer layer, in T shape, float progress) where T : struct, IShape
    {
        shape.Fill(layer, progress < 1 ? DangerColor : DangerColor.WithAlpha(0.45f + 0.15f * Time.GetWave(radiansPerSecond: 12)));
        if (progress > 0) shape.Fill(layer, WarningFillColor, MathF.Min(progress, 1));
    }

    /// <summary>Returns the position of a body that hides a warning, or null. Bodies are so large that they can hide all of it.</summary>
    protected virtual Vector2? FindBodyInFrontOfWarning(Vector2 warningAt, float radius)
    {
        var visibleHeight = Boss.Def.Height * (1 - Boss.HiddenBodyShare);
        return IsWarningHiddenByBody(BossPosition, Boss.Z, visibleHeight, BossFootprintRadii.X, warningAt, radius) ? BossPosition : null;
    }

    /// <summary>Whether a body hides a warning. The body is transparent around a hero behind it, so it hides nothing there.</summary>
    /// <param name="lift">Height of the body above the ground.</param>
    protected bool IsWarningHiddenByBody(Vector2 bodyPosition, float lift, float height, float halfWidth, Vector2 warningPosition, float warningRadius)
    {
        var bottom = bodyPosition.Y + lift;
        var isBetweenFeetAndHead = warningPosition.Y > bottom && warningPosition.Y < bottom + height;
        // Even if the middle of the warning is a little beside the body, most of the warning is behind it.
        var isMostlyCovered = isBetweenFeetAndHead && MathF.Abs(warningPosition.X - bodyPosition.X) < halfWidth + warningRadius / 3;
        var isHeroBehindBody = HeroPosition.Y > bodyPosition.Y;
        var isBodyTransparentThere = isHeroBehindBody
            && GroundGeometry.GetDistance(warningPosition, HeroPosition) < BodyTransparentAroundHeroPx + warningRadius;
        return isMostlyCovered && !isBodyTransparentThere;
    }

    protected static void FillRect(BossPaint.Layer layer, float x, float y, float width, float height, Color color) =>
        layer.Quad(new(x, y), new(x + width, y), new(x + width, y + height), new(x, y + height), color);

    protected static void FillRoundRect(BossPaint.Layer layer, float x, float y, float width, float height, float radius, Color color) =>
        layer.RoundRect(moveX: 0, moveY: 0, rotation: 0, x, y, width, height, radius, color);

    /// <summary>Paints an area with four corners. Each corner has a colour, and the colours blend into each other.</summary>
    protected static void FillGradientQuad(BossPaint.Layer layer, Vector2 a, Vector2 b, Vector2 c, Vector2 d,
        Color colorA, Color colorB, Color colorC, Color colorD) => layer.QuadG(a, b, c, d, colorA, colorB, colorC, colorD);

    /// <summary>Paints an arrow with this middle. Its angle and length are measured on the screen, not on the ground.</summary>
    protected static void Arrow(BossPaint.Layer layer, float x, float y, float angle, float halfLength, Color color)
    {
        var (sin, cos) = MathF.SinCos(angle);
        var s = halfLength;
        layer.Quad(Turn(-s, -0.25f * s), Turn(0.1f * s, -0.25f * s), Turn(0.1f * s, 0.25f * s), Turn(-s, 0.25f * s), color);
        Vector2 left = Turn(0.1f * s, -0.7f * s), tip = Turn(s, 0), right = Turn(0.1f * s, 0.7f * s);
        layer.Tri(left.X, left.Y, tip.X, tip.Y, right.X, right.Y, color);

        // Turns a corner of the arrow and moves it to its place. The corners are defined for an arrow at (0, 0) that points to the right.
        Vector2 Turn(float u, float v) => new(x + u * cos - v * sin, y + u * sin + v * cos);
    }
}
