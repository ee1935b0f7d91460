using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using static Lampwarren.Game.Hero.Staff.Curves;
using Shape = Lampwarren.Game.Hero.Staff.SpellParticle.Shape;

namespace Lampwarren.Game.Hero.Staff.Spells;

/// <summary>Sends a small cloud over the target. It hits everything below with rain, twice, and then strikes the nearest enemy with lightning.</summary>
public sealed class DropSpell() : Spell("drop", 1.55f, 46, "#62b4e6", "#e8f7ff", "#a9dcf5")
{
    // Seconds since the cast began. The hero throws a puff, which becomes a cloud. The cloud rains, and then strikes with lightning.
    private const float ThrowTime = 0.36f, CloudTime = 0.5f, RainStartTime = 0.6f, FirstRainHitTime = 0.78f, SecondRainHitTime = 0.94f,
        LightningTime = 1.08f, RainEndTime = 1.28f, CastEndTime = 1.55f;
    private const float ShakeEndTime = 0.42f, PointingStartTime = 0.52f, PointingEndTime = 1.3f;
    private const float HitRadiusPx = 75 * SpellScale, MinCloudHeightPx = 190 * SpellScale;
    private const float SecondsBetweenDrops = 0.022f;

    private static readonly SpellHit RainHit = new(0.45f) { IsMinorHit = true };

    private static readonly Func<float, float> StaffLean =
        CreateCurve((0.1f, 0.1f), (0.25f, -0.12f), (ShakeEndTime, -0.12f), (PointingStartTime, 0.55f), (PointingEndTime, 0.55f), (CastEndTime, 0.1f));

    public override SpellHit MainHit { get; } = new(1.4f) { IsHeavyHit = true };

    public override CastMotion Motion { get; } = new()
    {
        // Each point of a curve is (seconds since the cast began, value). StaffLean raises and points the staff, and the sine wave shakes it.
        StaffTiltRadiansAtSecond = static t => StaffLean(t) + 0.2f * MathF.Sin(20 * (t - 0.12f)) * GetShakeStrength(t),
        PawXCellsAtSecond = CreateCurve((ShakeEndTime, 0), (PointingStartTime, 0.05f), (PointingEndTime, 0.05f), (CastEndTime, 0)),
        PawYCellsAtSecond = CreateCurve(
            (0.1f, 0), (0.25f, 0.15f), (ShakeEndTime, 0.15f), (PointingStartTime, 0.12f), (PointingEndTime, 0.12f), (CastEndTime, 0)),
        BodyDegreesAtSecond = CreateCurve((0.1f, 0), (0.25f, 6), (ShakeEndTime, 6), (PointingStartTime, 0)),
        EyeScaleXAtSecond = CreateCurve((1.06f, 1), (1.09f, 0.45f), (1.25f, 0.45f), (1.32f, 1)),
        TailDegreesAtSecond = static t => 14 * MathF.Sin(12 * t) * RiseAndFall(t, riseStart: 0.12f, riseEnd: 0.2f, fallStart: 0.4f, fallEnd: 0.48f),
    };

    public override StaffPiece[] LooseStaffPieces { get; } = [new("staff-piece-drop", X: 29, Y: 85)];

    public override void Step(HeroStaff staff, SpellCast cast, float dt)
    {
        if (!cast.HasJustReached(ThrowTime)) return;
        var puff = staff.Spawn<FlyingPuff>(this, cast.StaffTip, cast.AttackValue, cast.TargetEnemyOrNest);
        (puff.StartPosition, puff.TargetFeet) = (cast.StaffTip, cast.TargetFeet);
        // Height and size of the cloud for a normal target. For a tall one, the puff increases both while it flies.
        (puff.CloudHeightAboveGroundPx, puff.CloudScale) = (MinCloudHeightPx, 1);
    }

    public override SpellParticle CreateParticle(Vector2 position, float scale) =>
        new(RandomBool ? Shape.Drip : Shape.Dot, position, RandomColor) { SizePx = GetRandom(2.5f, 5.5f) * scale, Gravity = 160 };

    private static float GetShakeStrength(float time) => RiseAndFall(time, riseStart: 0.12f, riseEnd: 0.18f, fallStart: 0.38f, fallEnd: 0.44f);

    /// <summary>A small cloud that flies from the staff to a point above the target, and becomes the large cloud there.</summary>
    private sealed class FlyingPuff : SpellEntity
    {
        private const float FlightSeconds = 0.16f;
        private const float GapAboveHeadPx = 40 * SpellScale;
        private const float TallTargetMinHeightPx = 150 * SpellScale;

        public Vector2 StartPosition, TargetFeet;
        public float CloudHeightAboveGroundPx, CloudScale;

        protected override void Update(float dt)
        {
            // The flying puff follows the target. If the target dies, the cloud appears where it was last.
            if (SpellTarget.TryCreate(TargetEnemyOrNest) is { } target)
            {
                TargetFeet = target.Feet;
                CloudHeightAboveGroundPx = MathF.Max(MinCloudHeightPx, 1.05f * target.Height + GapAboveHeadPx);
                CloudScale = Math.Clamp(target.Height / TallTargetMinHeightPx, 1, 2.2f);
            }
            var progress = Math.Clamp(Age / FlightSeconds, 0, 1);
            var arc = new Vector2(0, 30 * SpellScale * MathF.Sin(MathF.PI * progress));
            Position = Vector2.Lerp(StartPosition, TargetFeet + new Vector2(0, CloudHeightAboveGroundPx), progress) + arc;
            if (progress < 1) return;
            IsDone = true;
            Spawn<Cloud>(TargetFeet).Init(CloudHeightAboveGroundPx, CloudScale);
        }

        public override void Draw(BossPaint paint) => DrawSprite(paint.Over, "spell-cloud", Position, scale: 0.33f);
    }

    /// <summary>The large cloud that rains and strikes with lightning. Its position is the ground below it.</summary>
    private sealed class Cloud : SpellEntity
    {
        private static readonly Color ShadowColor = BossPaint.Rgba(60, 90, 130, 1), LightningColor = BossPaint.C("#ffe066");
        private const float RainFallPxPerSecond = 380;
        private const float LightningFadeStart = 1.06f, LightningFadeSeconds = 0.14f, LightningEndTime = 1.2f;

        public float HeightAboveGroundPx, CloudScale;
        /// <summary>Number of hits that the cloud has made. The first two are rain, the third is the lightning.</summary>
        public int HitsDone;
        public float SecondsSinceLastDrop;
        public Vector2? LightningPoint;

        private float SecondsSinceCastBegan => Age + CloudTime;

        /// <summary>Sets all fields, because the cloud may have been used before and still contain its old values.</summary>
        public void Init(float height, float size) =>
            (HeightAboveGroundPx, CloudScale, HitsDone, SecondsSinceLastDrop, LightningPoint) = (height, size, 0, 0, null);

        protected override void Update(float dt)
        {
            var time = SecondsSinceCastBegan;
            IsDone = time > CastEndTime;
            if (IsDone) return;
            if (time is > RainStartTime and < RainEndTime) EmitRain(dt);
            if ((HitsDone == 0 && time >= FirstRainHitTime) || (HitsDone == 1 && time >= SecondRainHitTime)) HitWithRain();
            else if (HitsDone == 2 && time >= LightningTime) StrikeWithLightning();
        }

        public override void DrawGround(BossPaint.Layer floor)
        {
            var opacity = RiseAndFall(SecondsSinceCastBegan, riseStart: 0.55f, riseEnd: 0.7f, RainEndTime, fallEnd: 1.45f);
            if (opacity > 0) floor.Zone(Position.X, Position.Y, innerRadius: 0, HitRadiusPx, ShadowColor.Fade(0.18f * opacity));
        }

        public override void Draw(BossPaint paint)
        {
            var time = SecondsSinceCastBegan;
            var center = Position + new Vector2(4 * MathF.Sin(2 * time), HeightAboveGroundPx);
            var scale = RiseWithOvershoot((time - CloudTime) / 0.14f) * CloudScale;
            DrawSprite(paint.Over, "spell-cloud", center, scale, alpha: 1 - SmoothStep(time, 1.3f, CastEndTime));
            if (LightningPoint is { } lightningEnd && time < LightningEndTime) DrawLightning(paint, center, lightningEnd);
        }

        private void DrawLightning(BossPaint paint, Vector2 center, Vector2 lightningEnd)
        {
            var opacity = 1 - (SecondsSinceCastBegan - LightningFadeStart) / LightningFadeSeconds;
            var toEnd = lightningEnd - center;
            ReadOnlySpan<Vector2> zigzag =
            [
                center - new Vector2(4, 20), center + 0.35f * toEnd + new Vector2(12, 0), center + 0.6f * toEnd - new Vector2(8, 0),
                lightningEnd + new Vector2(4, 0),
            ];
            // Draw the lightning over the damage numbers, which appear in the same place.
            var layer = paint.AddLayer(DrawOrders.FieldTexts + 1);
            layer.Polyline(zigzag, 9, Ink.Fade(opacity));
            layer.Polyline(zigzag, 5, LightningColor.Fade(opacity));
        }

        private void HitWithRain()
        {
            HitsDone++;
            for (var i = 0; i < Staff.Targets.Count; i++)
                if (Staff.Targets[i].IsInCircle(Position, HitRadiusPx * CloudScale)) HitTarget(Staff.Targets[i].Hittable, RainHit);
            HitBushesAndOtherHazards(Position, HitRadiusPx * CloudScale);
        }

        /// <summary>Hits the target below the cloud that is nearest to its middle. Without a target, the lightning strikes the ground.</summary>
        private void StrikeWithLightning()
        {
            HitsDone++;
            SpellTarget? nearest = null;
            var nearestDistance = float.PositiveInfinity;
            for (var i = 0; i < Staff.Targets.Count; i++)
            {
                if (!Staff.Targets[i].IsInCircle(Position, HitRadiusPx * CloudScale)) continue;
                // The target may have died since the list was filled, so look at it again.
                if (SpellTarget.TryCreate(Staff.Targets[i].Hittable) is not { } target) continue;
                var distance = Vector2.Distance(target.Feet, Position);
                if (distance < nearestDistance) (nearest, nearestDistance) = (target, distance);
            }
            LightningPoint = nearest?.AimPoint ?? Position + new Vector2(0, 20);
            if (nearest != null) HitTarget(nearest.Value.Hittable, Spell.MainHit);
        }

        private void EmitRain(float dt)
        {
            SecondsSinceLastDrop += dt;
            for (var i = 0; i < 20 && SecondsSinceLastDrop > SecondsBetweenDrops; i++)
            {
                SecondsSinceLastDrop -= SecondsBetweenDrops;
                var start = Position + new Vector2(CloudScale * GetRandom(-50, 50) * SpellScale, HeightAboveGroundPx - 22 * SpellScale);
                // The drops fall down, and a little to the left. They disappear near the ground, after a time that follows from their average speed.
                Staff.Emit(new SpellParticle(Shape.Drip, start, GetRandom(0, 1) < 0.5f ? Spell.LightColor : Spell.AccentColor)
                {
                    Velocity = new Vector2(-20, -GetRandom(330, 420) * SpellScale), SizePx = GetRandom(3, 4.5f),
                    Life = (HeightAboveGroundPx - 40 * SpellScale) / (RainFallPxPerSecond * SpellScale) + GetRandom(0, 0.1f), IsShrinking = false,
                });
            }
        }
    }
}
