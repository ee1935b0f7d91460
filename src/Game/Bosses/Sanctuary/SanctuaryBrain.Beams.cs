using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Sanctuary;

// Beams of light. On normal, each beam goes from the boss towards the hero (states "beamAim" and "beamFire"). On hard, a beam covers a whole row
// of the floor, the next one a whole column, and so on (states "lineAim" and "lineFire"). Such a row or column has the name "lane" in this file.
public sealed partial class SanctuaryBrain
{
    private const float BeamAimSeconds = 1;
    private const float LockedBeamAngleSeconds = 0.3f;
    private const float BeamSeconds = 0.6f;
    private const float BeamWidthPx = 114;
    private const float PaintedBeamLengthPx = 1460;
    private const float LaneBeamAimSeconds = 0.9f;
    private const float LockedLanePositionSeconds = 0.35f;
    private const float LaneBeamSeconds = 0.5f;
    private const float LaneBeamWidthPx = 104;
    private const float PauseBetweenBeamsSeconds = 0.4f;
    private const float BeamDamageFactor = 0.8f;

    // Half the size of a lane. It includes the hero's radius, which is smaller in vertical direction because the ground is seen at an angle.
    private const float HorizontalLaneHalfHeightPx = 68;
    private const float VerticalLaneHalfWidthPx = 75;

    private static readonly Color BeamDashColor = C("#ffd2c8");

    /// <summary>Colours of all light that the boss casts.</summary>
    private static readonly Color[] RainbowColors = [C("#ff8a8a"), C("#ffd36b"), C("#9be38a"), C("#7cc8ff"), C("#c49bff")];

    private int beamsLeft;
    private float beamAngle, lanePosition;
    private bool isLaneHorizontal = true, hasBeamHitHero;

    private Beam AimedBeam => new(BossPosition, beamAngle, BeamWidthPx);

    private Box LaneArea => isLaneHorizontal ? Box.Row(lanePosition, HorizontalLaneHalfHeightPx) : Box.Column(lanePosition, VerticalLaneHalfWidthPx);

    private float HeroPositionAcrossLane => isLaneHorizontal ? HeroPosition.Y : HeroPosition.X;

    private void BeginBeamSeries(int count)
    {
        beamsLeft = count;
        BeginBeam();
    }

    private void BeginBeam()
    {
        // On hard, aim at the row or column in which the hero is. lanePosition is the Y of this row or the X of this column.
        if (IsHard)
        {
            SetState("lineAim", LaneBeamAimSeconds);
            lanePosition = HeroPositionAcrossLane;
        }
        else
        {
            SetState("beamAim", BeamAimSeconds);
            beamAngle = MathF.Atan2(HeroPosition.Y - Boss.Y, HeroPosition.X - Boss.X);
        }
        hasBeamHitHero = false;
        PlayCastAnimation();
        GameSfx.Play("beamCharge");
    }

    private void AimBeam(float dt)
    {
        if (StateSecondsLeft > LockedBeamAngleSeconds)
        {
            // Turn the beam gradually towards the hero.
            beamAngle += MathF.Min(6 * dt, 1) * WrapAngle(MathF.Atan2(HeroPosition.Y - Boss.Y, HeroPosition.X - Boss.X) - beamAngle);
            FaceDirection(new Vector2(MathF.Cos(beamAngle), MathF.Sin(beamAngle)));
        }
        if (StateSecondsLeft > 0) return;
        SetState("beamFire", BeamSeconds);
        Boss.Shake(strength: 0.15f);
        GameSfx.Play("beam");
    }

    private void FireBeam()
    {
        // The hit comes from a point between the boss and the hero, so that it knocks him away from the boss.
        if (!hasBeamHitHero)
            hasBeamHitHero = HitHeroIn(AimedBeam, BeamDamageFactor, HeroPosition - 65 * new Vector2(MathF.Cos(beamAngle), MathF.Sin(beamAngle)));
        if (StateSecondsLeft <= 0) EndBeam();
    }

    private void AimLaneBeam(float dt)
    {
        // Move the lane gradually towards the hero.
        if (StateSecondsLeft > LockedLanePositionSeconds) lanePosition += MathF.Min(8 * dt, 1) * (HeroPositionAcrossLane - lanePosition);
        if (StateSecondsLeft > 0) return;
        SetState("lineFire", LaneBeamSeconds);
        Boss.Shake(strength: 0.18f);
        GameSfx.Play("beam");
    }

    private void FireLaneBeam()
    {
        // The beam knocks the hero away from the middle of the lane.
        var knockedFrom = isLaneHorizontal ? new Vector2(HeroPosition.X, lanePosition) : new Vector2(lanePosition, HeroPosition.Y);
        if (!hasBeamHitHero) hasBeamHitHero = HitHeroIn(LaneArea, BeamDamageFactor, knockedFrom);
        if (StateSecondsLeft <= 0) EndBeam();
    }

    private void EndBeam()
    {
        if (IsHard) isLaneHorizontal = !isLaneHorizontal;
        beamsLeft--;
        if (beamsLeft <= 0)
        {
            EndCast();
            return;
        }
        SetState("beamGap", PauseBetweenBeamsSeconds);
        Boss.Anim("Idle");
    }

    private void PaintBeam(BossPaint.Layer layer)
    {
        if (Boss.State == "beamAim") PaintBeamWarning(layer, AimedBeam, 1 - StateSecondsLeft / BeamAimSeconds);
        else if (Boss.State == "beamFire") PaintRainbow(layer, Boss.X, Boss.Y, beamAngle, PaintedBeamLengthPx, BeamWidthPx, hasRoundStart: true);
    }

    private void PaintLaneBeam(BossPaint.Layer layer)
    {
        // The beam begins at the left or lower edge of the floor, and ends at the opposite edge.
        var (x, y, angle, length) = isLaneHorizontal ? (FloorArea.Left, lanePosition, 0, FloorArea.Width)
            : (lanePosition, FloorArea.Bottom, MathF.PI / 2, FloorArea.Height);
        if (Boss.State == "lineAim")
        {
            PaintWarning(layer, LaneArea, 1 - StateSecondsLeft / LaneBeamAimSeconds);
            PaintBeamDashes(layer, new(x, y), angle, length);
        }
        else if (Boss.State == "lineFire") PaintRainbow(layer, x, y, angle, length, LaneBeamWidthPx, hasRoundStart: false);
    }

    private void PaintBeamWarning(BossPaint.Layer layer, in Beam beam, float progress)
    {
        PaintWarning(layer, beam, progress);
        PaintBeamDashes(layer, beam.At, beam.Angle, GetDistanceToEdge(beam.At, new(MathF.Cos(beam.Angle), MathF.Sin(beam.Angle)), FloorArea));
    }

    /// <summary>Paints dashes that move the way the beam will shine, away from its source.</summary>
    private void PaintBeamDashes(BossPaint.Layer layer, Vector2 from, float angle, float length)
    {
        var to = from + length * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
        layer.DashLine(from.X, from.Y, to.X, to.Y, 4.9f, BeamDashColor, dash: 23, gap: 16, Time.GetWrappedDistance(speed: -97, 23 + 16));
    }

    private void PaintRainbow(BossPaint.Layer layer, float x, float y, float angle, float length, float width, bool hasRoundStart)
    {
        // The beam consists of stripes, which lie side by side and are as long as the beam. Each stripe is a gradient from one colour of the rainbow
        // to the next. A bright core lies over their middle. The width of the beam trembles a little.
        const float Alpha = 0.9f;
        width *= 1 + 0.06f * Time.GetWave(radiansPerSecond: 50);
        var (sin, cos) = MathF.SinCos(angle);
        ClipToFloor(layer);
        var stripeWidth = width / (RainbowColors.Length - 1);
        for (var i = 0; i < RainbowColors.Length - 1; i++)
        {
            var (color, nextColor) = (RainbowColors[i].Fade(Alpha), RainbowColors[i + 1].Fade(Alpha));
            var edge = i * stripeWidth - width / 2;
            var nextEdge = edge + stripeWidth;
            FillGradientQuad(layer, GetPoint(GetStart(edge), edge), GetPoint(length, edge), GetPoint(length, nextEdge),
                GetPoint(GetStart(nextEdge), nextEdge), color, color, nextColor, nextColor);
        }
        var core = 0.14f * width;
        layer.Quad(GetPoint(along: 0, -core), GetPoint(length, -core), GetPoint(length, core), GetPoint(along: 0, core), Color.White.Fade(0.9f * Alpha));
        EndClip(layer);

        // Returns a point of the beam. The distances are measured along the beam's middle line and across it.
        Vector2 GetPoint(float along, float across) => new(x + along * cos - across * sin, y + along * sin + across * cos);

        // Returns how far along the beam its light begins. If the start is round, the light begins later at the sides.
        float GetStart(float across) => hasRoundStart ? width / 2 - MathF.Sqrt(MathF.Max(width * width / 4 - across * across, 0)) : 0;
    }
}
