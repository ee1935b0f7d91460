using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hazards;

// Hazards of the ice region: thin ice that breaks, lanes with rolling snowballs, and statues that breathe cold air.
public sealed partial class FieldHazards
{
    private const float IceCrackSeconds = 0.7f;
    private const float IceHoleSeconds = 4;
    private const float IceHoldsHeroSeconds = 1.2f;
    private const float LaneCycleSeconds = 4.5f;
    private const float LaneWarnSeconds = 1;
    private const float BallPxPerSecond = 420;
    private const float BallPushPxPerSecond = 500;
    private const float LaneArrowSpacingPx = 90;
    private const float StatueIdleSeconds = 2.6f;
    private const float StatueChargeSeconds = 0.8f;
    private const float StatueBreathSeconds = 1.2f;
    private const float BreathLengthPx = 360;
    private const float HeroFrozenSeconds = 1.5f;

    private static readonly Color IceSheetColor = ParseColor("#cfeaff"), IceRimColor = ParseColor("#8ab8e0"), IceCrackColor = ParseColor("#3a6aa0"),
        IceDeepColor = ParseColor("#1a3a6a"), ColdAirColor = Color.FromBytes(191, 232, 255), IceSprayColor = ParseColor("#9ad0f0"),
        AlarmColor = ParseColor("#ff5a5a"),
        LaneAlarmColor = Color.FromBytes(255, 90, 90), LaneArrowColor = ParseColor("#ff8a7a");
    private static readonly Color[] IceBreakColors = ParseColors("#ffffff", "#bfe8ff", "#3a6aa0"), SnowTrailColors = ParseColors("#ffffff", "#cfe8ff"),
        SnowBreakColors = ParseColors("#ffffff", "#cfe8ff", "#a8c8e8");

    /// <summary>Lets the ice break under the hero. Later, the hole freezes over.</summary>
    private void UpdateThinIce(Hz hazard)
    {
        var distance = GetDistanceToHero(hazard);
        switch (hazard.St)
        {
            // The states follow each other in this order. T is the number of seconds since the present one began, and R the radius of the ice.
            case "ok" when canHurtHero && distance < 0.95f * hazard.R:
                SetState(hazard, "crack");
                break;
            case "crack" when hazard.T > IceCrackSeconds:
                SetState(hazard, "hole");
                SpawnParticles(hazard.X, hazard.Y + 6, IceBreakColors, 12 + (int)MathF.Round(hazard.R / 8), 120, 60, 260, 0.6f, 0.6f * hazard.R);
                if (!canHurtHero || distance >= hazard.R) break;
                Hurt(8, hazard.X / CellPx, hazard.Y / CellPx);
                field!.Hero!.Root(IceHoldsHeroSeconds, RootKind.Ice);
                break;
            case "hole" when hazard.T > IceHoleSeconds:
                SetState(hazard, "ok");
                break;
        }
    }

    /// <summary>Draws the ice with its cracks, or the hole.</summary>
    private void DrawThinIce(Hz hazard)
    {
        if (hazard.St == "hole")
        {
            DrawHole(hazard);
            return;
        }
        var isCracking = hazard.St == "crack";
        var rim = IceRimColor;
        if (isCracking) rim = IsBlinkOn(12) ? AlarmColor : ColdAirColor;
        DrawGroundDisc(hazard.X, hazard.Y, hazard.R, IceSheetColor, 0.55f, GroundFillOrder);
        DrawGroundRing(hazard.X, hazard.Y, hazard.R, rim);
        var layer = GetLayer(GroundLineOrder);
        DrawGleam(layer, hazard.X - 0.5f * hazard.R, hazard.Y + 0.12f * hazard.R, 0.28f * hazard.R);
        DrawGleam(layer, hazard.X - 0.28f * hazard.R, hazard.Y + 0.2f * hazard.R, 0.14f * hazard.R);
        // Breaking ice has 4 cracks at first, and 10 when it breaks.
        var crackCount = isCracking ? (int)(hazard.T / IceCrackSeconds * 6) + 4 : 3;
        for (var crack = 0; crack < crackCount; crack++) DrawCrack(layer, hazard, crack, isCracking);
    }

    /// <summary>Draws a crack as a zigzag line from the middle. The cracks of ice that isn't breaking yet are shorter.</summary>
    private static void DrawCrack(BossPaint.Layer layer, Hz hazard, int crack, bool isCracking)
    {
        var from = new Vector2(hazard.X, hazard.Y);
        // Large ice has longer cracks. Hash makes them differ in length and direction, but keeps each crack the same in all frames.
        var steps = (int)(Math.Max(4, MathF.Round(hazard.R / 9)) * (isCracking ? 1 : 0.6f) * (0.7f + 0.3f * GetRepeatableRandom(crack + hazard.X)));
        for (var step = 1; step <= steps; step++)
        {
            var (sin, cos) = MathF.SinCos(2.39f * crack + hazard.X + 0.8f * (GetRepeatableRandom(7.7f * crack + 3.1f * step) - 0.5f));
            var to = new Vector2(hazard.X + 8 * step * cos, hazard.Y + 8 * step * sin * GroundYScale);
            layer.Line(from.X, from.Y, to.X, to.Y, step <= steps / 2 ? 4 : 2.5f, IceCrackColor);
            from = to;
        }
    }

    /// <summary>Draws a bright line that makes the ice look smooth.</summary>
    private static void DrawGleam(BossPaint.Layer layer, float x, float y, float length) =>
        layer.Line(x, y, x + length, y + length, 4, Color.White.WithAlpha(0.75f));

    /// <summary>Draws dark water with floating pieces of ice.</summary>
    private void DrawHole(Hz hazard)
    {
        DrawGroundDisc(hazard.X, hazard.Y, hazard.R, IceDeepColor, 0.95f, GroundFillOrder);
        DrawGroundDisc(hazard.X - 0.15f * hazard.R, hazard.Y + 4, 0.6f * hazard.R, IceCrackColor, 0.8f, GroundLineOrder);
        DrawGroundRing(hazard.X, hazard.Y, hazard.R, ColdAirColor);
        var layer = GetLayer(GroundLineOrder);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(0.7f + 1.7f * i);
            var (size, bob) = (0.13f * hazard.R + 2 * (i % 2), 1.5f * time.GetWave(2.2f, 2 * i));
            var at = new Vector2(hazard.X + 0.58f * hazard.R * cos, hazard.Y + 0.58f * hazard.R * sin * GroundYScale + bob);
            layer.Quad(at + new Vector2(-size, 0), at + new Vector2(-0.2f * size, 0.7f * size), at + new Vector2(size, 0.2f * size),
                at + new Vector2(0.3f * size, -0.6f * size), IceSheetColor);
        }
    }

    /// <summary>Lets a snowball roll along the lane in each cycle. It damages the hero and pushes him along.</summary>
    private void UpdateSnowballLane(Hz hazard)
    {
        // P is the number of seconds since the cycle began, and Bx the position of the snowball on its lane.
        hazard.P = (time + hazard.Off).GetCycleTime(LaneCycleSeconds);
        var rollTime = hazard.P - LaneWarnSeconds;
        if (rollTime > 0 && rollTime < (hazard.X1 - hazard.X0) / BallPxPerSecond)
        {
            hazard.Bx = hazard.X0 + BallPxPerSecond * rollTime;
            hazard.Rot = 9 * rollTime;
            if (canHurtHero && MathF.Abs(heroX - hazard.Bx) < 50 && MathF.Abs(heroY - hazard.Y) / GroundYScale < 46)
            {
                Hurt(10, hazard.Bx / CellPx - 0.5f, hazard.Y / CellPx);
                pushX += BallPushPxPerSecond;
            }
            if (Rand.Looks.RollChance(20 * dt)) SpawnParticle(hazard.Bx - 30, hazard.Y, SnowTrailColors, 40, 40, 0.4f);
            return;
        }
        // The snowball has just reached the end of the lane.
        if (hazard.Bx > 0) SpawnParticles(hazard.X1, hazard.Y + 30, SnowBreakColors, 16, 160, life: 0.6f, spread: 20);
        hazard.Bx = -1;
    }

    /// <summary>Draws the warning before a snowball comes, or the rolling snowball.</summary>
    private void DrawSnowballLane(Hz hazard)
    {
        if (hazard.P < LaneWarnSeconds)
        {
            // Warn with blinking red ground, and with arrows that move in the direction of the snowball.
            DrawRect(hazard.X0, hazard.Y - 34, hazard.X1 - hazard.X0, 68, LaneAlarmColor.WithAlpha(IsBlinkOn(10) ? 0.35f : 0.18f), GroundFillOrder);
            for (var x = hazard.X0 + time.GetWrappedDistance(200, LaneArrowSpacingPx); x < hazard.X1 - 20; x += LaneArrowSpacingPx)
            {
                DrawRect(x, hazard.Y - 5, 15, 10, LaneArrowColor, GroundLineOrder);
                GetLayer(GroundLineOrder).Tri(x + 15, hazard.Y - 14, x + 15, hazard.Y + 14, x + 32, hazard.Y, LaneArrowColor);
            }
        }
        if (hazard.Bx <= 0) return;
        const float Size = 1.3f;
        DrawShadow(hazard.Bx, hazard.Y - 4, 12);
        // The snowball turns in steps of 90 degrees, so that its art pixels stay aligned.
        var ball = GetSpriteFromText("snowball");
        GetLayer(StandingOrder, hazard.Bx, hazard.Y).Sprite(
            ball, hazard.Bx, hazard.Y + ball.Size.Y * CellPx * Size / 2, ball.Size.X * CellPx * Size, Color.White,
            -MathF.Floor(hazard.Rot) * MathF.PI / 2, 0.5f, 0.5f);
    }

    /// <summary>Lets the statue wait, charge and breathe out cold air, again and again.</summary>
    private void UpdateStatue(Hz hazard)
    {
        hazard.RotCd = MathF.Max(hazard.RotCd - dt, 0);
        switch (hazard.St)
        {
            // The states follow each other in this order. T is the number of seconds since the present one began.
            case "idle" when hazard.T > StatueIdleSeconds:
                SetState(hazard, "charge");
                break;
            case "charge":
                if (Rand.Looks.RollChance(20 * dt))
                    SpawnGlidingParticle(GetRandomAround(hazard.X, 80), GetRandomAround(hazard.Y + 60, 50), hazard.X + 20, hazard.Y + 56, ColdAirColor, 0.3f);
                if (hazard.T > StatueChargeSeconds) SetState(hazard, "breath");
                break;
            case "breath":
                UpdateBreath(hazard);
                if (hazard.T <= StatueBreathSeconds) break;
                SetState(hazard, "idle");
                hazard.Struck = false;
                break;
        }
    }

    /// <summary>Freezes the hero when the breath reaches him, and emits particles of snow.</summary>
    private void UpdateBreath(Hz hazard)
    {
        if (canHurtHero && frostSecondsLeft <= 0 && !hazard.Struck && IsHeroInBreath(hazard))
        {
            hazard.Struck = true;
            Hurt(6, hazard.X / CellPx, hazard.Y / CellPx);
            frostSecondsLeft = HeroFrozenSeconds;
            field!.Hero!.TryRoot(HeroFrozenSeconds, RootKind.Ice);
        }
        if (!Rand.Looks.RollChance(60 * dt)) return;
        // The snow flies in the direction in which the statue looks.
        var (sin, cos) = MathF.SinCos(GetRandomAround(hazard.Ang, 0.8f));
        var speed = 160 * Rand.Looks.NextShare + 260;
        particles.Add(new Particle
        {
            X = hazard.X + 30 * MathF.Cos(hazard.Ang),
            Y = hazard.Y + 50,
            SpeedX = cos * speed,
            SpeedY = sin * speed * GroundYScale,
            TimeLeft = 0.9f,
            Color = Rand.Looks.RollChance(0.5f) ? Color.White : IceSprayColor,
            Size = Rand.Looks.RollChance(0.4f) ? 2 : 1,
        });
    }

    /// <summary>Returns whether the hero is in front of the statue and near enough.</summary>
    private bool IsHeroInBreath(Hz hazard)
    {
        var toHero = GroundGeometry.Unsquash(new(heroX - hazard.X, heroY - hazard.Y));
        // The angle between the direction in which the statue looks and the direction to the hero, from −π to π.
        var offAngle = MathF.IEEERemainder(MathF.Atan2(toHero.Y, toHero.X) - hazard.Ang, MathF.Tau);
        return MathF.Abs(offAngle) < BreathHalfAngle && toHero.Length() < BreathLengthPx;
    }

    /// <summary>Draws the statue, and its breath or the lines that warn of it.</summary>
    private void DrawStatue(Hz hazard)
    {
        var (sin, cos) = MathF.SinCos(hazard.Ang);
        var (x, y) = (hazard.X + 30 * cos, hazard.Y + 10);
        var isCharging = hazard.St == "charge";
        if (hazard.St == "breath") DrawBreathCone(x, y, hazard.Ang, BreathLengthPx, ColdAirColor.WithAlpha(0.22f));
        else if (isCharging)
        {
            var alarm = IsBlinkOn(12) ? LaneAlarmColor.WithAlpha(0.8f) : ColdAirColor.WithAlpha(0.7f);
            for (var side = -1; side <= 1; side += 2)
            {
                (sin, cos) = MathF.SinCos(hazard.Ang + side * BreathHalfAngle);
                DrawDashedLine(x, y, x + BreathLengthPx * cos, y + BreathLengthPx * sin * GroundYScale, 5, alarm, GroundLineOrder, 10, 15);
            }
            DrawWarningMark(hazard.X, hazard.Y + 104 + WarningMarkHeightPx);
        }
        DrawShadow(hazard.X, hazard.Y, 10);
        var shake = isCharging ? GetTremble(1) : 0;
        DrawSprite(frostStatue ?? GetSpriteFromText("statue"), new Vector2(hazard.X + shake, hazard.Y) / CellPx, Vector2.One, Color.White, StandingOrder,
            flip: MathF.Cos(hazard.Ang) < -0.001f);
    }
}
