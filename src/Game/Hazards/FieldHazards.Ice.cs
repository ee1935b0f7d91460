using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;

namespace Lampwarren.Game.Hazards;

// Hazards of the ice region: thin ice that breaks, lanes with rolling snowballs, and statues that breathe cold air.
public sealed partial class FieldHazards
{
    private const float IceCrackSeconds = 0.7f;
    private const float IceHoleSeconds = 4;
    private const float HeroHeldByIceSeconds = 1.2f;
    private const float SnowballCycleSeconds = 4.5f;
    private const float SnowballWarnSeconds = 1;
    private const float SnowballPxPerSecond = 420;
    private const float SnowballPushPxPerSecond = 500;
    private const float SnowballArrowSpacingPx = 90;
    private const float StatueIdleSeconds = 2.6f;
    private const float StatueChargeSeconds = 0.8f;
    private const float StatueBreathSeconds = 1.2f;
    private const float BreathLengthPx = 360;
    private const float HeroFrozenSeconds = 1.5f;

    private static readonly Color IceSheetColor = ParseColor("#cfeaff"), IceRimColor = ParseColor("#8ab8e0"), IceCrackColor = ParseColor("#3a6aa0"),
        IceDeepColor = ParseColor("#1a3a6a"), ColdAirColor = Color.FromBytes(191, 232, 255), IceSprayColor = ParseColor("#9ad0f0"),
        AlarmColor = ParseColor("#ff5a5a"), LaneAlarmColor = Color.FromBytes(255, 90, 90), SnowballArrowColor = ParseColor("#ff8a7a");
    private static readonly Color[] IceBreakColors = ParseColors("#ffffff", "#bfe8ff", "#3a6aa0"), SnowTrailColors = ParseColors("#ffffff", "#cfe8ff"),
        SnowBreakColors = ParseColors("#ffffff", "#cfe8ff", "#a8c8e8");

    private void UpdateThinIce(Hazard hazard)
    {
        var distance = GetDistanceToHero(hazard);
        switch (hazard.State)
        {
            // The ice is whole at first ("ok"). Under the hero, it cracks and becomes a hole, which freezes over again.
            case "ok" when isHeroVulnerable && distance < 0.95f * hazard.Radius:
                SetState(hazard, "crack");
                break;
            case "crack" when hazard.SecondsInState > IceCrackSeconds:
                SetState(hazard, "hole");
                var pieceCount = 12 + (int)MathF.Round(hazard.Radius / 8);
                SpawnParticles(hazard.X, hazard.Y + 6, IceBreakColors, pieceCount, speed: 120, riseSpeed: 60, gravity: 260, life: 0.6f,
                    spread: 0.6f * hazard.Radius);
                if (!isHeroVulnerable || distance >= hazard.Radius) break;
                Hurt(baseDamage: 8, hazard.X / PxPerCell, hazard.Y / PxPerCell);
                field!.Hero!.Root(HeroHeldByIceSeconds, RootKind.Ice);
                break;
            case "hole" when hazard.SecondsInState > IceHoleSeconds:
                SetState(hazard, "ok");
                break;
        }
    }

    private void DrawThinIce(Hazard hazard)
    {
        if (hazard.State == "hole")
        {
            DrawIceHole(hazard);
            return;
        }
        var isCracking = hazard.State == "crack";
        var rim = IceRimColor;
        if (isCracking) rim = IsBlinkOn(changesPerSecond: 12) ? AlarmColor : ColdAirColor;
        DrawGroundDisc(hazard.X, hazard.Y, hazard.Radius, IceSheetColor, 0.55f, GroundFillOrder);
        DrawGroundRing(hazard.X, hazard.Y, hazard.Radius, rim);
        var layer = GetLayer(GroundLineOrder);
        DrawGleam(layer, hazard.X - 0.5f * hazard.Radius, hazard.Y + 0.12f * hazard.Radius, 0.28f * hazard.Radius);
        DrawGleam(layer, hazard.X - 0.28f * hazard.Radius, hazard.Y + 0.2f * hazard.Radius, 0.14f * hazard.Radius);
        // Ice that isn't breaking has 3 cracks. When it begins to break it has 4, and at the end 10.
        var crackCount = isCracking ? (int)(hazard.SecondsInState / IceCrackSeconds * 6) + 4 : 3;
        for (var crack = 0; crack < crackCount; crack++) DrawCrack(layer, hazard, crack, isCracking);
    }

    private static void DrawCrack(BossPaint.Layer layer, Hazard hazard, int crackIndex, bool isCracking)
    {
        // A crack is a zigzag line that begins in the middle. Its random numbers follow from the ice's position, so it looks the same in all frames.
        var (from, seed) = (new Vector2(hazard.X, hazard.Y), hazard.X);
        var maxSteps = Math.Max(4, MathF.Round(hazard.Radius / 9));
        var lengthShare = isCracking ? 1 : 0.6f;
        var steps = (int)(maxSteps * lengthShare * (0.7f + 0.3f * GetRepeatableRandom(crackIndex + seed)));
        for (var step = 1; step <= steps; step++)
        {
            // Each step ends 8 pixels farther from the middle and a little to one side. Cracks are 2.39 radians apart, which spreads them evenly.
            var bend = 0.8f * (GetRepeatableRandom(7.7f * crackIndex + 3.1f * step) - 0.5f);
            var (sin, cos) = MathF.SinCos(2.39f * crackIndex + seed + bend);
            var to = new Vector2(hazard.X + 8 * step * cos, hazard.Y + 8 * step * sin * GroundYScale);
            layer.Line(from.X, from.Y, to.X, to.Y, step <= steps / 2 ? 4 : 2.5f, IceCrackColor);
            from = to;
        }
    }

    private static void DrawGleam(BossPaint.Layer layer, float x, float y, float length) =>
        layer.Line(x, y, x + length, y + length, 4, Color.White.WithAlpha(0.75f));

    private void DrawIceHole(Hazard hazard)
    {
        DrawGroundDisc(hazard.X, hazard.Y, hazard.Radius, IceDeepColor, 0.95f, GroundFillOrder);
        DrawGroundDisc(hazard.X - 0.15f * hazard.Radius, hazard.Y + 4, 0.6f * hazard.Radius, IceCrackColor, 0.8f, GroundLineOrder);
        DrawGroundRing(hazard.X, hazard.Y, hazard.Radius, ColdAirColor);
        var layer = GetLayer(GroundLineOrder);
        // Four pieces of ice float on the water.
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(0.7f + 1.7f * i);
            var (size, bob) = (0.13f * hazard.Radius + 2 * (i % 2), 1.5f * time.GetWave(radiansPerSecond: 2.2f, offset: 2 * i));
            var at = new Vector2(hazard.X + 0.58f * hazard.Radius * cos, hazard.Y + 0.58f * hazard.Radius * sin * GroundYScale + bob);
            layer.Quad(at + new Vector2(-size, 0), at + new Vector2(-0.2f * size, 0.7f * size), at + new Vector2(size, 0.2f * size),
                at + new Vector2(0.3f * size, -0.6f * size), IceSheetColor);
        }
    }

    private void UpdateSnowballLane(Hazard hazard)
    {
        hazard.SecondsInCycle = (time + hazard.CycleOffsetSeconds).GetSecondsInCycle(SnowballCycleSeconds);
        // In each cycle, the lane warns first. Then a snowball rolls from its left end to its right end.
        var rollTime = hazard.SecondsInCycle - SnowballWarnSeconds;
        if (rollTime > 0 && rollTime < (hazard.HazardRightX - hazard.HazardLeftX) / SnowballPxPerSecond)
        {
            hazard.SnowballX = hazard.HazardLeftX + SnowballPxPerSecond * rollTime;
            hazard.WhirlOrSnowballRotation = 9 * rollTime;
            if (isHeroVulnerable && MathF.Abs(heroX - hazard.SnowballX) < 50 && MathF.Abs(heroY - hazard.Y) / GroundYScale < 46)
            {
                // The hero is pushed away from this point. It is to the left of the snowball, so that he is pushed to the right.
                Hurt(baseDamage: 10, hazard.SnowballX / PxPerCell - 0.5f, hazard.Y / PxPerCell);
                heroPushSpeedX += SnowballPushPxPerSecond;
            }
            if (Rand.Visuals.RollChance(20 * frameSeconds))
                SpawnParticle(hazard.SnowballX - 30, hazard.Y, SnowTrailColors, speed: 40, riseSpeed: 40, life: 0.4f);
            return;
        }
        // SnowballX is −1 while no snowball rolls. Otherwise, the snowball has just reached the end of the lane.
        if (hazard.SnowballX > 0) SpawnParticles(hazard.HazardRightX, hazard.Y + 30, SnowBreakColors, count: 16, speed: 160, life: 0.6f, spread: 20);
        hazard.SnowballX = -1;
    }

    private void DrawSnowballLane(Hazard hazard)
    {
        if (hazard.SecondsInCycle < SnowballWarnSeconds)
        {
            // Warn with blinking red ground, and with arrows that move in the direction of the snowball.
            var alarm = LaneAlarmColor.WithAlpha(IsBlinkOn(changesPerSecond: 10) ? 0.35f : 0.18f);
            DrawRect(hazard.HazardLeftX, hazard.Y - 34, hazard.HazardRightX - hazard.HazardLeftX, 68, alarm, GroundFillOrder);
            var firstArrowX = hazard.HazardLeftX + time.GetWrappedDistance(speed: 200, SnowballArrowSpacingPx);
            for (var x = firstArrowX; x < hazard.HazardRightX - 20; x += SnowballArrowSpacingPx)
            {
                DrawRect(x, hazard.Y - 5, 15, 10, SnowballArrowColor, GroundLineOrder);
                GetLayer(GroundLineOrder).Tri(x + 15, hazard.Y - 14, x + 15, hazard.Y + 14, x + 32, hazard.Y, SnowballArrowColor);
            }
        }
        if (hazard.SnowballX <= 0) return;
        const float Size = 1.3f;
        DrawShadow(hazard.SnowballX, hazard.Y - 4, widthInArtPixels: 12);
        // The snowball turns in steps of 90 degrees, so that its art pixels stay aligned. Its Rotation counts these quarter turns.
        var ball = GetSpriteByKey("snowball");
        GetLayer(StandingHazardsOrder, hazard.SnowballX, hazard.Y).Sprite(
            ball, hazard.SnowballX, hazard.Y + ball.Size.Y * PxPerCell * Size / 2, ball.Size.X * PxPerCell * Size, Color.White,
            -MathF.Floor(hazard.WhirlOrSnowballRotation) * MathF.PI / 2, anchorX: 0.5f, anchorY: 0.5f);
    }

    /// <summary>Lets the statue wait, charge and breathe out cold air, again and again.</summary>
    private void UpdateStatue(Hazard hazard)
    {
        hazard.StatueTurnCooldownSecondsLeft = MathF.Max(hazard.StatueTurnCooldownSecondsLeft - frameSeconds, 0);
        switch (hazard.State)
        {
            case "idle" when hazard.SecondsInState > StatueIdleSeconds:
                SetState(hazard, "charge");
                break;
            case "charge":
                if (Rand.Visuals.RollChance(20 * frameSeconds))
                {
                    // Particles of cold air gather at the statue's mouth.
                    var (mouthX, mouthY) = (hazard.X + 20, hazard.Y + 56);
                    SpawnGlidingParticle(GetRandomAround(hazard.X, 80), GetRandomAround(hazard.Y + 60, 50), mouthX, mouthY, ColdAirColor, life: 0.3f);
                }
                if (hazard.SecondsInState > StatueChargeSeconds) SetState(hazard, "breath");
                break;
            case "breath":
                UpdateBreath(hazard);
                if (hazard.SecondsInState <= StatueBreathSeconds) break;
                SetState(hazard, "idle");
                hazard.HasStruck = false;
                break;
        }
    }

    private void UpdateBreath(Hazard hazard)
    {
        if (isHeroVulnerable && frostSecondsLeft <= 0 && !hazard.HasStruck && IsHeroInBreath(hazard))
        {
            hazard.HasStruck = true;
            Hurt(baseDamage: 6, hazard.X / PxPerCell, hazard.Y / PxPerCell);
            frostSecondsLeft = HeroFrozenSeconds;
            field!.Hero!.TryBindHero(HeroFrozenSeconds, RootKind.Ice);
        }
        if (!Rand.Visuals.RollChance(60 * frameSeconds)) return;
        var (sin, cos) = MathF.SinCos(GetRandomAround(hazard.FacingAngle, 0.8f));
        var speed = 160 * Rand.Visuals.NextFraction + 260;
        particles.Add(new Particle
        {
            X = hazard.X + 30 * MathF.Cos(hazard.FacingAngle),
            Y = hazard.Y + 50,
            SpeedX = cos * speed,
            SpeedY = sin * speed * GroundYScale,
            TimeLeft = 0.9f,
            Color = Rand.Visuals.RollChance(0.5f) ? Color.White : IceSprayColor,
            SizeArtPixels = Rand.Visuals.RollChance(0.4f) ? 2 : 1,
        });
    }

    private bool IsHeroInBreath(Hazard hazard)
    {
        var toHero = GroundGeometry.Unsquash(new(heroX - hazard.X, heroY - hazard.Y));
        // The angle between the direction in which the statue looks and the direction to the hero, from −π to π.
        var offAngle = MathF.IEEERemainder(MathF.Atan2(toHero.Y, toHero.X) - hazard.FacingAngle, MathF.Tau);
        return MathF.Abs(offAngle) < BreathHalfAngleRadians && toHero.Length() < BreathLengthPx;
    }

    private void DrawStatue(Hazard hazard)
    {
        var (_, cos) = MathF.SinCos(hazard.FacingAngle);
        var (coneTipX, coneTipY) = (hazard.X + 30 * cos, hazard.Y + 10);
        var isCharging = hazard.State == "charge";
        if (hazard.State == "breath") DrawBreathCone(coneTipX, coneTipY, hazard.FacingAngle, BreathLengthPx, ColdAirColor.WithAlpha(0.22f));
        else if (isCharging)
        {
            var alarm = IsBlinkOn(changesPerSecond: 12) ? LaneAlarmColor.WithAlpha(0.8f) : ColdAirColor.WithAlpha(0.7f);
            for (var side = -1; side <= 1; side += 2)
            {
                // A dashed line along each side of the cone on the ground that the breath will reach.
                var (sideSin, sideCos) = MathF.SinCos(hazard.FacingAngle + side * BreathHalfAngleRadians);
                var (endX, endY) = (coneTipX + BreathLengthPx * sideCos, coneTipY + BreathLengthPx * sideSin * GroundYScale);
                DrawDashedLine(coneTipX, coneTipY, endX, endY, width: 5, alarm, GroundLineOrder, dashLength: 10, gapLength: 15);
            }
            DrawWarningMark(hazard.X, hazard.Y + 104 + WarningMarkSpriteHeightPx);
        }
        DrawShadow(hazard.X, hazard.Y, widthInArtPixels: 10);
        var shake = isCharging ? GetTrembleOffset(1) : 0;
        DrawSprite(frostStatue ?? GetSpriteByKey("statue"), new Vector2(hazard.X + shake, hazard.Y) / PxPerCell, Vector2.One, Color.White, StandingHazardsOrder,
            flip: MathF.Cos(hazard.FacingAngle) < -0.001f);
    }
}
