using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>An altar with three beams of light that turn around it.</summary>
internal sealed class BeamAltar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map) : Altar(shrines, field, map, 20)
{
    private const int BeamCount = 3;
    /// <summary>The beams turn faster when the altar has this many hit points or fewer.</summary>
    private const int FastBelowHp = 8;
    /// <summary>Distances from the altar between which the beams damage the hero.</summary>
    private const float BeamStartCells = 0.45f, BeamEndCells = 5.2f;
    private const float BeamHalfWidthPx = 26, BeamDamage = 10;
    private const float SlowRadiansPerSecond = 0.45f, FastRadiansPerSecond = 0.75f;

    private static readonly Color BeamHaloColor = new(1, 0.29f, 0.541f, 0.35f), BeamColor = Color.Parse("#ff5aa0"), BeamCoreColor = Color.Parse("#fff0f8");

    private float angle;

    protected override (string Monster, Vector2[] Positions) Escort => ("Eye", [new(3.6f, 11.6f), new(11.4f, 11.6f)]);

    protected override float LightRadiusPx => IsFighting ? 560 : 400;

    protected override void UpdateFight(float dt)
    {
        angle = (angle + (Hp <= FastBelowHp ? FastRadiansPerSecond : SlowRadiansPerSecond) * dt) % MathF.Tau;
        if (IsHeroDown) return;
        // The ground is drawn flattened. Unsquash undoes that, so that the angles are right.
        var toHero = GroundGeometry.Unsquash(HeroPosition - Position);
        for (var i = 0; i < BeamCount; i++)
        {
            var (sin, cos) = GetBeamDirection(i);
            // The hero's distance from the altar along the beam, and from the middle of the beam.
            var along = toHero.X * cos + toHero.Y * sin;
            var distanceFromBeam = MathF.Abs(toHero.X * sin - toHero.Y * cos);
            if (along is <= BeamStartCells or >= BeamEndCells || distanceFromBeam * PxPerCell >= BeamHalfWidthPx) continue;
            // The hit comes from the altar's side, so that it pushes the hero outwards.
            Hazards.Hurt(BeamDamage, HeroPosition.X - 0.6f * cos, HeroPosition.Y - 0.6f * sin);
        }
    }

    protected override void EndFight()
    {
    }

    protected override void DrawGround(BossPaint painter)
    {
        if (!IsFighting) return;
        // Draw a dotted line on the ground below each beam. It begins at the middle of the altar's foot, 10 pixels above the lower edge of the altar.
        var (x, y) = (Position.X * PxPerCell, Position.Y * PxPerCell + 10);
        for (var i = 0; i < BeamCount; i++)
        {
            var (sin, cos) = GetBeamDirection(i);
            for (var distance = 60f; distance < BeamEndCells * PxPerCell; distance += 10)
                painter.Floor.DrawRect(SnapToArtPixel(x + cos * distance) - 5, SnapToArtPixel(y + sin * distance * GameUnits.GroundYScale) - 5, 10, 5,
                    WarningColor.WithAlpha(0.75f));
        }
    }

    protected override void DrawFightOverlay(BossPaint.Layer over)
    {
        const float AltarTop = 150, HeroMiddle = 70;
        var (x, y) = (Position.X * PxPerCell, Position.Y * PxPerCell);
        for (var i = 0; i < BeamCount; i++)
        {
            var (sin, cos) = GetBeamDirection(i);
            // The beam runs from the top of the altar to the height of the hero's body. It has a wide halo, a strong line and a bright core.
            var (toX, toY) = (x + cos * BeamEndCells * PxPerCell, y + HeroMiddle + sin * BeamEndCells * PxPerCell * GameUnits.GroundYScale);
            over.Line(x, y + AltarTop, toX, toY, 34, BeamHaloColor);
            over.Line(x, y + AltarTop, toX, toY, 16, BeamColor);
            over.Line(x, y + AltarTop, toX, toY, 6, BeamCoreColor);
        }
    }

    private (float Sin, float Cos) GetBeamDirection(int beam) => MathF.SinCos(angle + MathF.Tau * beam / BeamCount);
}
