using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Bosses.Mine;

// Paints warnings, dynamite, falling rocks, and the stars above the dizzy mole.
public sealed partial class MineBrain
{
    private const float RockFallSeconds = 0.3f;
    private const float RockStartHeightPx = 535;
    private const float DynamiteFlightHeightPx = 260;
    private const float DynamiteWidthPx = 36;
    private const float DynamiteMiddleAboveBottomPx = 31;
    private const float DizzyStarWidthPx = 38;

    private static readonly Color BlastColor = C("#fff1d6"), DustColor = C("#e8d6b8"), StoneColor = C("#b8a48e"), FuseColor = C("#ffcf5a"),
        SparkColor = C("#fff3b0");

    private readonly Sprite? dynamiteSprite = AtlasManager.Instance.Find("boss-dynamite"), starSprite = AtlasManager.Instance.Find("boss-dizzy");

    public override void Under(BossPaint.Layer layer)
    {
        foreach (var wave in shockWaves) PaintShockWave(layer, wave);
    }

    public override void Floor(BossPaint.Layer layer)
    {
        // A warning fills before the attack, and stays full while the mole charges, jumps or slams the ground.
        var progress = Boss.State is "charge" or "jump" or "slam" ? 1 : WarningProgress;
        var isSlam = Boss.State is "slamWarn" or "slam";
        if (Boss.State is "aim" or "charge") PaintWarning(layer, new Band(BossPosition, chargeEnd, ChargeArea.R), progress);
        if (Boss.State is "jumpWarn" or "jump") PaintWarning(layer, LandingArea, progress);
        if (isSlam && slamsDone < SlamRings.Length) PaintWarning(layer, NextSlamArea, progress);
        // For a slam, the mole jumps up and lands on the same spot. So the ground below it is dangerous as well.
        if (Boss.State == "slam") PaintWarning(layer, Boss.GetTouchArea(BossPosition), progress);
        // Sticks of dynamite show the row and column that they will hit, and rocks the spot where they will land.
        foreach (var stick in sticks)
            if (stick.SecondsSinceThrow >= 0 && (!stick.HasExploded || stick.SecondsSinceExplosion <= BlastSeconds)) PaintBlast(layer, stick);
        foreach (var rock in rocks)
            if (rock is { AgeSeconds: >= 0, HasLanded: false })
                PaintImpactWarning(layer, rock.HitArea, rock.AgeSeconds / RockWarningSecondsByDifficulty[Difficulty]);
    }

    public override void OverBoss(BossPaint.Layer layer)
    {
        if (Boss.State != "stun") return;
        // Three stars circle above the head of the dizzy mole.
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(Time.GetAngle(radiansPerSecond: 4) + MathF.Tau * i / 3);
            var (x, y) = (Boss.X + 55 * cos, Boss.Y + 0.92f * Boss.Def.Height - 15 * sin + 12);
            layer.Sprite(starSprite, x, y, DizzyStarWidthPx, Color.White, anchorY: 0.5f);
        }
    }

    public override void Actors(BossPaint painter)
    {
        foreach (var stick in sticks)
            if (stick is { SecondsSinceThrow: >= 0, HasExploded: false }) PaintDynamite(painter, stick);
        foreach (var rock in rocks)
            if (rock.AgeSeconds >= RockWarningSecondsByDifficulty[Difficulty] - RockFallSeconds)
                PaintRock(painter.Actor(rock.HitArea.At.X, rock.HitArea.At.Y), rock);
    }

    private static void PaintShockWave(BossPaint.Layer layer, in ShockWave wave)
    {
        ClipToFloor(layer);
        wave.Ring.Fill(layer, BlastColor.WithAlpha(0.45f * (1 - wave.AgeSeconds / ShockWaveLifetimeSeconds)));
        EndClip(layer);
    }

    private static void PaintBlast(BossPaint.Layer layer, Dynamite stick)
    {
        // Until the stick explodes, its row and column get redder as a warning. Then they flash and fade.
        var color = stick.HasExploded ? BlastColor.Fade(1 - stick.SecondsSinceExplosion / BlastSeconds)
            : DangerFillColor.WithAlpha(0.18f + 0.42f * Math.Clamp(stick.SecondsSinceThrow / stick.SecondsFromThrowToExplosion, 0, 1));
        ClipToFloor(layer);
        PaintLine(stick.BlastRow);
        PaintLine(stick.BlastColumn);
        EndClip(layer);

        void PaintLine(in Box line)
        {
            line.Fill(layer, color);
            if (!stick.HasExploded) line.DashOutline(layer, 3.6f, DangerEdgeColor);
        }
    }

    private void PaintDynamite(BossPaint painter, Dynamite stick)
    {
        if (!stick.HasLanded)
        {
            // The stick turns around once during its flight.
            var progress = MathF.Min(stick.SecondsSinceThrow / DynamiteFlightSeconds, 1);
            var rotation = MathF.Tau * (stick.LandingSpot.X < stick.ThrowStart.X ? progress : -progress);
            var ground = Vector2.Lerp(stick.ThrowStart, stick.LandingSpot, progress);
            var middleY = ground.Y + DynamiteFlightHeightPx * MathF.Sin(MathF.PI * progress) + DynamiteMiddleAboveBottomPx;
            painter.Actor(ground.X, ground.Y).Sprite(dynamiteSprite, ground.X, middleY, DynamiteWidthPx, Color.White, rotation, anchorY: 0.5f);
            return;
        }
        // After its flight, the stick stands upright on the ground. Its fuse burns until it explodes.
        var (x, y) = (stick.LandingSpot.X, stick.LandingSpot.Y);
        var layer = painter.Actor(x, y);
        layer.Oval(x, y, 26, 10, Color.Black.WithAlpha(0.25f));
        layer.Sprite(dynamiteSprite, x, y + 2, DynamiteWidthPx, Color.White);
        var secondsFromLandingToExplosion = stick.SecondsFromThrowToExplosion - DynamiteFlightSeconds;
        PaintFuse(layer, x, y, shareOfFuseLeft: 1 - (stick.SecondsSinceThrow - DynamiteFlightSeconds) / secondsFromLandingToExplosion);
    }

    private void PaintFuse(BossPaint.Layer layer, float x, float y, float shareOfFuseLeft)
    {
        // All values are pixels. Heights are measured from the lower end of the stick.
        const float RingHeight = 70, SparkHeight = 56, RingRadius = 22;
        if (shareOfFuseLeft > 0.01f)
        {
            // The fuse is a ring above the stick, which begins at the top and runs clockwise. It gets shorter until the stick explodes.
            Span<Vector2> arc = stackalloc Vector2[Math.Clamp((int)MathF.Ceiling(24 * shareOfFuseLeft), 2, 24) + 1];
            for (var i = 0; i < arc.Length; i++)
            {
                // A quarter turn is the top of the ring. Smaller angles follow clockwise.
                var (sin, cos) = MathF.SinCos(MathF.PI / 2 - MathF.Tau * shareOfFuseLeft * i / (arc.Length - 1));
                arc[i] = new Vector2(x + RingRadius * cos, y + RingHeight + RingRadius * sin);
            }
            layer.Polyline(arc, 6, FuseColor);
        }
        // A spark flickers at the top of the stick. It is visible half of the time.
        if (Time.GetWave(radiansPerSecond: 50) > 0) layer.Star(x, y + SparkHeight, radius: 11, SparkColor, notchShare: 0.45f, tipCount: 4);
    }

    private void PaintRock(BossPaint.Layer layer, Rock rock)
    {
        var (x, y, radius, alpha) = (rock.HitArea.At.X, rock.HitArea.At.Y, rock.HitArea.R, 1f);
        if (rock.HasLanded)
        {
            // A ring of dust grows around the rock, and both fade.
            var secondsSinceImpact = rock.AgeSeconds - RockWarningSecondsByDifficulty[Difficulty];
            alpha = MathF.Max(1 - secondsSinceImpact / RockFadeSeconds, 0);
            layer.StrokeZone(x, y, radius * (1 + 1.6f * secondsSinceImpact), width: 6.5f, DustColor.Fade(0.5f * alpha));
        }
        // The lower edge of the rock ends a little below the middle of the spot that it hits.
        const float LowerEdgeBelowMiddle = 9.7f;
        var fallStartTime = RockWarningSecondsByDifficulty[Difficulty] - RockFallSeconds;
        // This method is called only after the rock has begun to fall, so the share of the fall that has passed is never negative.
        var fall = MathF.Min((rock.AgeSeconds - fallStartTime) / RockFallSeconds, 1);
        var height = RockStartHeightPx * (1 - fall * fall);
        layer.Sprite(rock.HasTallRockSprite ? Boss.Art?.RockTall : Boss.Art?.RockFlat, x, y - LowerEdgeBelowMiddle + height, 1.5f * radius,
            StoneColor.Fade(alpha));
    }
}
