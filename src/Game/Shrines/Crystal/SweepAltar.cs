/*
 * Turns three beams of light around the altar and hurts a hero who stands in one. UpdateFight
 * advances the shared angle, then tests the hero against each beam. DrawGround and DrawAbove paint
 * the beams from the same angle through GetBeamDirection, so what is seen matches what hurts only
 * while they all use that method.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>Three beams of light turn around it, faster when it is weak.</summary>
internal sealed class SweepAltar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map) : Altar(shrines, field, map, 20)
{
    private const int BeamCount = 3, FastBelowHp = 8;
    private const float BeamEnd = 5.2f, BeamStart = 0.45f, BeamHalfWidthPx = 26, SlowSpeed = 0.45f, FastSpeed = 0.75f, BeamDamage = 10;

    private static readonly Color Halo = new(1, 0.29f, 0.541f, 0.35f), Bright = Color.Parse("#ff5aa0"), Core = Color.Parse("#fff0f8");

    private float angle;

    protected override (string Rig, Vector2[] At) Escort => ("Eye", [new(3.6f, 11.6f), new(11.4f, 11.6f)]);

    protected override float LightRadius => IsFighting ? 560 : 400;

    protected override void UpdateFight(float dt)
    {
        // A full turn takes about 14 seconds at SlowSpeed, and 8.4 at FastSpeed, from 8 hit points
        // down. The remainder keeps the angle below one turn.
        angle = (angle + (Hp <= FastBelowHp ? FastSpeed : SlowSpeed) * dt) % MathF.Tau;
        // The angle has already advanced, so the beams keep turning while the hero is down.
        if (IsHeroDown) return;
        var to = GroundGeometry.Unsquash(HeroPosition - Position);
        for (var i = 0; i < BeamCount; i++)
        {
            var (sin, cos) = GetBeamDirection(i);
            // The offset is split along the beam and across it: for a beam pointing right, these
            // are to.X and the size of to.Y. The lower limit also rules out a hero on the opposite
            // side, where along is negative.
            var along = to.X * cos + to.Y * sin;
            if (along is > BeamStart and < BeamEnd && MathF.Abs(to.X * sin - to.Y * cos) * CellPx < BeamHalfWidthPx)
                Hazards.Hurt(BeamDamage, HeroPosition.X - 0.6f * cos, HeroPosition.Y - 0.6f * sin);
        }
    }

    protected override void EndFight()
    {
    }

    protected override void DrawGround(BossPaint paint)
    {
        if (!IsFighting) return;
        var (x, y) = (Position.X * CellPx, Position.Y * CellPx + 10);
        for (var i = 0; i < BeamCount; i++)
        {
            var (sin, cos) = GetBeamDirection(i);
            for (var w = 60f; w < BeamEnd * CellPx; w += 10)
                paint.Floor.Rect(SnapToArtPixel(x + cos * w) - 5, SnapToArtPixel(y + sin * w * GroundYScale) - 5, 10, 5, WarningColor.WithAlpha(0.75f));
        }
    }

    protected override void DrawAbove(BossPaint.Layer over)
    {
        var (x, y) = (Position.X * CellPx, Position.Y * CellPx);
        for (var i = 0; i < BeamCount; i++)
        {
            var (sin, cos) = GetBeamDirection(i);
            var (toX, toY) = (x + cos * BeamEnd * CellPx, y + 70 + sin * BeamEnd * CellPx * GroundYScale);
            over.Line(x, y + 150, toX, toY, 34, Halo);
            over.Line(x, y + 150, toX, toY, 16, Bright);
            over.Line(x, y + 150, toX, toY, 6, Core);
        }
    }

    /// <summary>
    /// At angle 0, beam 1 points 2.09 radians on, which gives Sin 0.87 and Cos -0.5.
    /// </summary>
    private (float Sin, float Cos) GetBeamDirection(int beam) => MathF.SinCos(angle + MathF.Tau * beam / BeamCount);
}
