using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Twins;

// The dragon's breath of fire. It sweeps over the position that the hero had when the warning began.
public sealed partial class TwinsBrain
{
    private const float BreathSweepRadians = 110 * MathF.PI / 180;
    private const float BreathHalfAngleRadians = 14 * MathF.PI / 180;
    private const float BreathLengthPx = 908;
    private const float BreathDamageFactor = 0.55f;
    private const float BreathHitIntervalSeconds = 0.25f;
    private const float GroundFireIntervalSeconds = 0.14f;
    private const float EnragedBreathFireDurationFactor = 0.8f;
    private const float GroundFireRadiusPx = 65;

    private static readonly Color SweepLineColor = C("#ffe0d0"), NearGlowColor = BossPaint.Rgba(255, 245, 190, 0.22f),
        MiddleGlowColor = BossPaint.Rgba(255, 150, 50, 0.28f), FarGlowColor = BossPaint.Rgba(230, 70, 30, 0.16f);

    internal bool BreathFiring => attacks.Breath is { IsFiring: true } && !Dragon.Dead && Boss.State == "twins";

    private void BeginBreath()
    {
        var angleToHero = GetAngle(Dragon.X, Dragon.Y, HeroPosition.X, HeroPosition.Y);
        // The sign decides whether the breath sweeps to the left or to the right.
        var halfSweep = BreathSweepRadians / 2 * (Rand(0, 1) < 0.5f ? -1 : 1);
        attacks.Breath = new BreathAttack
        {
            StartAngle = angleToHero - halfSweep, EndAngle = angleToHero + halfSweep, CurrentAngle = angleToHero - halfSweep,
            WarningDurationSeconds = Tuning.BreathWarningSeconds,
                FireDurationSeconds = Tuning.BreathSeconds * (Dragon.Enraged ? EnragedBreathFireDurationFactor : 1),
        };
        Dragon.State = "breath";
        Dragon.FaceTo(HeroPosition.X);
        Dragon.Play("Idle");
        GameSfx.Play("breathWarn");
    }

    private void UpdateBreath(BreathAttack breath, float dt)
    {
        breath.ElapsedSeconds += dt;
        var secondsOfFire = breath.ElapsedSeconds - breath.WarningDurationSeconds;
        if (secondsOfFire < 0) return;
        if (!Dragon.IsPlaying("Skill"))
        {
            Dragon.Play("Skill", speed: 0.8f);
            Boss.Shake(strength: 0.15f);
        }
        breath.CurrentAngle = Lerp(breath.StartAngle, breath.EndAngle, MathF.Min(secondsOfFire / breath.FireDurationSeconds, 1));
        // Turn the dragon around when the breath points behind it: otherwise the flames would cross its own belly.
        if (MathF.Cos(breath.CurrentAngle) * Dragon.Face < -0.3f) Dragon.Face = -Dragon.Face;
        breath.SecondsUntilNextHit -= dt;
        if (breath.SecondsUntilNextHit <= 0 && HitHero(Dragon, GetBreathArea(breath.CurrentAngle), BreathDamageFactor))
            breath.SecondsUntilNextHit = BreathHitIntervalSeconds;
        breath.SecondsUntilNextGroundFire -= dt;
        if (breath.SecondsUntilNextGroundFire <= 0)
        {
            breath.SecondsUntilNextGroundFire = GroundFireIntervalSeconds;
            var spot = GetPointAt(Dragon.X, Dragon.Y, breath.CurrentAngle, distance: Rand(260, 843));
            if (Area.Contains(spot)) SetGroundOnFire(spot, GroundFireRadiusPx, Tuning.GroundFireSeconds);
        }
        if (secondsOfFire < breath.FireDurationSeconds) return;
        attacks.Breath = null;
        Dragon.Play("Idle");
        BeginNextDragonAttack();
    }

    /// <summary>Whether the breath would hit a hero at this position.</summary>
    internal bool InBreath(Vector2 at) => attacks.Breath is { } breath && GetBreathArea(breath.CurrentAngle).Reaches(at);

    private Fan GetBreathArea(float angle) => new(Dragon.Position, BreathLengthPx, angle - BreathHalfAngleRadians, angle + BreathHalfAngleRadians);

    private void PaintBreath(BossPaint.Layer layer)
    {
        if (attacks.Breath is not { } breath || Dragon.Dead) return;
        // The breath begins in one direction and sweeps over the ground to another one. The warning covers everything that it has still to sweep over.
        var areaStillToSweep = new Fan(Dragon.Position, BreathLengthPx,
            MathF.Min(breath.CurrentAngle, breath.EndAngle) - BreathHalfAngleRadians, MathF.Max(breath.CurrentAngle, breath.EndAngle) + BreathHalfAngleRadians);
        PaintWarning(layer, areaStillToSweep, progress: 0);
        if (!breath.IsFiring)
        {
            PaintSweepPreview(layer, breath);
            return;
        }
        // With a progress of 1, the warning flickers: the flames are there now.
        PaintWarning(layer, GetBreathArea(breath.CurrentAngle), progress: 1);
        PaintBreathGlow(layer, GetBreathArea(breath.CurrentAngle));
    }

    private void PaintSweepPreview(BossPaint.Layer layer, BreathAttack breath)
    {
        ClipToFloor(layer);
        GetBreathArea(breath.StartAngle).Fill(layer, DangerFillColor);
        EndClip(layer);
        // A line shows how far the breath will turn from its first direction. The line is an arc around the dragon, about halfway along the breath.
        Span<Vector2> arc = stackalloc Vector2[40];
        for (var i = 0; i < arc.Length; i++)
            arc[i] = GetPointAt(Dragon.X, Dragon.Y, Lerp(breath.StartAngle, breath.EndAngle, i / (arc.Length - 1f)), 0.55f * BreathLengthPx);
        layer.Polyline(arc, width: 9.7f, SweepLineColor);
    }

    private static void PaintBreathGlow(BossPaint.Layer layer, in Fan area)
    {
        // The glow consists of ten narrow slices. Each has a part near the dragon and a part far from it, which meet at this distance.
        const int Steps = 10;
        const float Middle = 0.6f * BreathLengthPx;
        var (x, y) = (area.At.X, area.At.Y);
        ClipToFloor(layer);
        for (var i = 0; i < Steps; i++)
        {
            var (start, end) = (Lerp(area.FromAngle, area.ToAngle, (float)i / Steps), Lerp(area.FromAngle, area.ToAngle, (i + 1f) / Steps));
            Vector2 middleStart = GetPointAt(x, y, start, Middle), middleEnd = GetPointAt(x, y, end, Middle);
            // Two corners are the same point, so this is a triangle.
            FillGradientQuad(layer, area.At, middleStart, middleEnd, area.At, NearGlowColor, MiddleGlowColor, MiddleGlowColor, NearGlowColor);
            FillGradientQuad(layer, middleStart, GetPointAt(x, y, start, BreathLengthPx), GetPointAt(x, y, end, BreathLengthPx), middleEnd,
                MiddleGlowColor, FarGlowColor, FarGlowColor, MiddleGlowColor);
        }
        EndClip(layer);
    }

    private sealed class BreathAttack
    {
        public float StartAngle, EndAngle, CurrentAngle;

        /// <summary>Seconds since the warning began.</summary>
        public float ElapsedSeconds;

        public float WarningDurationSeconds, FireDurationSeconds, SecondsUntilNextHit, SecondsUntilNextGroundFire;
        public bool IsFiring => ElapsedSeconds >= WarningDurationSeconds;
    }
}
