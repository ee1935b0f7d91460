using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;

namespace Lampwarren.Game.Hazards;

// Hazards of the hive and the desert: honey that slows the hero down, honeycombs full of bees, and whirls of sand that pull him in.
public sealed partial class FieldHazards
{
    private const float HoneyRadiusPx = 70;
    private const float SlowdownAfterLeavingHoneySeconds = 0.15f;
    private const float WhirlRadiusPx = 115;
    private const float WhirlDamageRadiusPx = 30;
    private const float WhirlPullPxPerSecond = 75;
    private const float HoneycombTriggerDistancePx = 2.6f * PxPerCell;
    private const float HoneycombCooldownSeconds = 5.5f;
    private const float HoneycombWarnSeconds = 0.7f;
    private const float BeeLifeSeconds = 3.4f;
    private const float BeePxPerSecond = 170;
    private const float BeeStingDistancePx = 34;

    private static readonly Color HoneyFillColor = ParseColor("#ffb030"), HoneyEdgeColor = ParseColor("#c87818"), HoneyShineColor = ParseColor("#fff0a0");
    private static readonly Color SandOuterColor = ParseColor("#7a5a30"), SandInnerColor = ParseColor("#5a3e20"), SandHoleColor = ParseColor("#3a2410"),
        SandArmColor = ParseColor("#d9b77a80"), GrainPaleColor = ParseColor("#f2dcaa"), GrainColor = ParseColor("#d9b77a");
    private static readonly Color HoneycombBackgroundColor = ParseColor("#6a3c10"), BeeWarningGlowColor = Color.FromBytes(255, 224, 128);
    private static readonly Color[] BeeReleaseColors = ParseColors("#ffcc3a", "#c87818", "#fff4b0"), BeeDeathColors = ParseColors("#ffcc3a", "#2a2030");

    private void UpdateHoney(Hazard hazard)
    {
        if (isHeroVulnerable && GetDistanceToHero(hazard) < HoneyRadiusPx) field!.Hero!.HazardSlow(SlowdownAfterLeavingHoneySeconds);
    }

    private void DrawHoney(Hazard hazard)
    {
        // Each puddle always looks the same: a number that follows from its position decides which sprite is used and whether it is mirrored.
        var variant = (int)MathF.Floor(0.37f * hazard.X + 1.91f * hazard.Y);
        var isMirrored = (variant & 4) != 0;
        if (FieldPools.HoneyGoo(variant) is { } goo)
        {
            // The puddle is 92 % as wide as its sprite. The sprite shows the puddle from straight above, so flatten it to match the ground.
            var size = 2 * HoneyRadiusPx / 0.92f / PxPerCell / goo.Size.X;
            DrawSprite(goo, new Vector2(hazard.X, hazard.Y) / PxPerCell, new Vector2(size, GroundYScale * size), Color.White, DrawOrders.SpilledLiquids,
                flip: isMirrored);
            return;
        }
        // Without the sprites, draw a simple puddle with two bright spots.
        DrawGroundDisc(hazard.X, hazard.Y, HoneyRadiusPx, HoneyFillColor, 0.8f, DrawOrders.SpilledLiquids);
        DrawGroundRing(hazard.X, hazard.Y, HoneyRadiusPx, HoneyEdgeColor);
        DrawRect(MathF.Round(hazard.X - 30), MathF.Round(hazard.Y + 9), 15, 5, HoneyShineColor, GroundLineOrder);
        DrawRect(MathF.Round(hazard.X + 18), MathF.Round(hazard.Y - 11), 5, 5, HoneyShineColor, GroundLineOrder);
    }

    /// <summary>Pulls the hero towards the middle of the whirl, where he takes damage.</summary>
    private void UpdateSandWhirl(Hazard hazard)
    {
        hazard.WhirlOrSnowballRotation = (hazard.WhirlOrSnowballRotation + 1.6f * frameSeconds) % MathF.Tau;
        var distance = GetDistanceToHero(hazard);
        if (!isHeroVulnerable || distance >= WhirlRadiusPx) return;
        var pull = new Vector2(hazard.X - heroX, hazard.Y - heroY);
        // The pull becomes weaker with the distance. It would be 0 at 140 pixels, but the whirl ends at 115, so its edge still pulls a little.
        pull *= (1 - distance / 140) * WhirlPullPxPerSecond / MathF.Max(pull.Length(), 0.001f);
        heroPushSpeedX += pull.X;
        heroPushSpeedY += pull.Y;
        if (distance < WhirlDamageRadiusPx && TryStartCooldown("sand", seconds: 0.6f)) HurtHeroOverTime(baseDamage: 6);
    }

    private void DrawSandWhirl(Hazard hazard)
    {
        // Three discs that become darker towards the middle, and three turning arms with grains of sand on them.
        DrawGroundDisc(hazard.X, hazard.Y, WhirlRadiusPx, SandOuterColor, 0.45f, GroundFillOrder);
        DrawGroundDisc(hazard.X, hazard.Y, radius: 60, SandInnerColor, 0.5f, GroundLineOrder);
        DrawGroundDisc(hazard.X, hazard.Y, radius: 26, SandHoleColor, 0.6f, GroundLineOrder + 1);
        for (var arm = 0; arm < 3; arm++)
        {
            DrawWhirlArm(hazard, arm);
            for (var i = 0; i < 12; i++)
            {
                var grain = GetWhirlPoint(hazard, arm, i, outwardPx: 0);
                DrawRect(SnapToArtPixel(grain.X), SnapToArtPixel(grain.Y), ArtPixelSizePx, ArtPixelSizePx, i % 3 == 0 ? GrainPaleColor : GrainColor,
                    GroundLineOrder);
            }
        }
    }

    private void DrawWhirlArm(Hazard hazard, int arm)
    {
        const float StepsPerArm = 11, StepsPerPiece = 0.5f, OuterHalfWidthPx = 11, NarrowingPxPerStep = 0.8f;
        var layer = GetLayer(GroundFillOrder);
        // Draw the arm in short pieces, from its outer end inwards. On the way, it becomes narrower, and its colour stronger.
        for (var start = 0f; start < StepsPerArm; start += StepsPerPiece)
        {
            var end = start + StepsPerPiece;
            float startHalfWidth = OuterHalfWidthPx - NarrowingPxPerStep * start, endHalfWidth = OuterHalfWidthPx - NarrowingPxPerStep * end;
            var (startColor, endColor) = (SandArmColor.Fade(MathF.Min(start / 4, 1)), SandArmColor.Fade(MathF.Min(end / 4, 1)));
            layer.QuadG(GetWhirlPoint(hazard, arm, start, startHalfWidth), GetWhirlPoint(hazard, arm, start, -startHalfWidth),
                GetWhirlPoint(hazard, arm, end, -endHalfWidth), GetWhirlPoint(hazard, arm, end, endHalfWidth),
                startColor, startColor, endColor, endColor);
        }
    }

    /// <summary>Returns a point of a spiral arm. Each step along the arm leads 8 pixels inwards from its outer end.</summary>
    private static Vector2 GetWhirlPoint(Hazard hazard, int arm, float stepsAlongArm, float outwardPx)
    {
        var (sin, cos) = MathF.SinCos(hazard.WhirlOrSnowballRotation + 2.09f * arm + 0.35f * stepsAlongArm);
        var r = 110 - 8 * stepsAlongArm + outwardPx;
        return new Vector2(hazard.X + r * cos, hazard.Y + r * sin * GroundYScale);
    }

    /// <summary>Releases two bees when the hero comes near. A warning comes before.</summary>
    private void UpdateHoneycomb(Hazard hazard)
    {
        hazard.CooldownSecondsLeft -= frameSeconds;
        if (hazard.SecondsUntilBees > 0)
        {
            hazard.SecondsUntilBees -= frameSeconds;
            if (hazard.SecondsUntilBees <= 0)
            {
                ReleaseBee(hazard, offsetXPx: -20);
                ReleaseBee(hazard, offsetXPx: 20);
            }
        }
        else if (hazard.CooldownSecondsLeft <= 0 && isHeroVulnerable && GetDistanceToHero(hazard) < HoneycombTriggerDistancePx)
        {
            (hazard.CooldownSecondsLeft, hazard.SecondsUntilBees) = (HoneycombCooldownSeconds, HoneycombWarnSeconds);
        }
        for (var i = hazard.Bees.Count - 1; i >= 0; i--)
        {
            MoveBee(hazard.Bees[i]);
            if (hazard.Bees[i].AgeSeconds >= BeeLifeSeconds) hazard.Bees.RemoveAt(i);
        }
    }

    private void ReleaseBee(Hazard hazard, float offsetXPx)
    {
        hazard.Bees.Add(new Bee { X = hazard.X + offsetXPx, Y = hazard.Y + 40, ZigzagPhase = 6 * Rand.Gameplay.NextFraction });
        SpawnParticles(hazard.X, hazard.Y + 50, BeeReleaseColors, count: 6, speed: 90, life: 0.4f);
    }

    /// <summary>Moves a bee to the hero in a zigzag. The bee stings him when it reaches him.</summary>
    private void MoveBee(Bee bee)
    {
        bee.AgeSeconds += frameSeconds;
        // The bee aims at the hero's body, which is 40 pixels above his feet.
        var toHero = new Vector2(heroX - bee.X, heroY + 40 - bee.Y);
        var distance = MathF.Max(toHero.Length(), 0.001f);
        bee.FacingSignX = toHero.X > 0 ? 1 : -1;
        bee.X += (MathF.Sin(9 * bee.AgeSeconds + bee.ZigzagPhase) * 60 + toHero.X / distance * BeePxPerSecond) * frameSeconds;
        bee.Y += (MathF.Cos(7 * bee.AgeSeconds + bee.ZigzagPhase) * 40 + toHero.Y / distance * BeePxPerSecond) * frameSeconds;
        if (distance >= BeeStingDistancePx || isHeroDown) return;
        Hurt(baseDamage: 8, bee.X / PxPerCell, bee.Y / PxPerCell);
        // A bee dies when it stings: this age is beyond its lifetime.
        bee.AgeSeconds = 99;
        SpawnParticles(bee.X, bee.Y, BeeDeathColors, count: 6, speed: 80);
    }

    private void DrawHoneycomb(Hazard hazard)
    {
        foreach (var bee in hazard.Bees)
            DrawSpriteByKey("bee", bee.X, bee.Y - 20, scale: 0.8f, bee.FacingSignX < 0, MathF.Min(1, 3 * (BeeLifeSeconds - bee.AgeSeconds)));
        if (!world.IsSolid(hazard.HoneycombWallCellX, hazard.HoneycombWallCellY)) return;
        const float WallHeightPx = 66;
        var (x, top) = (PxPerCell * hazard.HoneycombWallCellX, PxPerCell * (hazard.HoneycombWallCellY + 1) + WallHeightPx);
        // Sort the honeycomb by a point just in front of its wall. So it covers the wall, but not the hero when he is in front of the wall.
        var layer = GetLayer(StandingHazardsOrder, x, PxPerCell * hazard.HoneycombWallCellY - 1);
        layer.Quad(new(x + 3, top - PxPerCell + 3), new(x + PxPerCell - 3, top - PxPerCell + 3), new(x + PxPerCell - 3, top - 3), new(x + 3, top - 3),
            HoneycombBackgroundColor);
        DrawWaxCells(hazard, layer, x, top);
        if (hazard.SecondsUntilBees <= 0) return;
        var glowOpacity = 0.35f + 0.25f * time.GetWave(radiansPerSecond: 40);
        DrawRect(x, top - PxPerCell, PxPerCell, PxPerCell, BeeWarningGlowColor.WithAlpha(glowOpacity), BeeWarningGlowOrder);
        DrawWarningMark(x + PxPerCell / 2, top + 52);
    }

    /// <summary>Fills a honeycomb with rows of small wax cells, some of them empty. Every second row is shifted by half a cell.</summary>
    private void DrawWaxCells(Hazard hazard, BossPaint.Layer layer, float left, float top)
    {
        const float CellWidth = 21;
        var shake = hazard.SecondsUntilBees > 0 ? GetTrembleOffset(distance: 2) : 0;
        for (var row = 0; row < 5; row++)
        {
            for (var column = 0; column < 5; column++)
            {
                var (x, y) = (shake + left + 4 + 19 * column + CellWidth / 2 * (row % 2), top - 22 - 14 * row);
                if (x + CellWidth > left + PxPerCell || y < top - PxPerCell) continue;
                var isFull = GetRepeatableRandom(5.3f * row + 7.1f * column + 12.9f * hazard.HoneycombWallCellX + 3.7f * hazard.HoneycombWallCellY) > 0.35f;
                // "combE" is the sprite of an empty cell.
                var cell = GetSpriteByKey(isFull ? "comb" : "combE");
                layer.Sprite(cell, x + CellWidth / 2, y, 0.6f * cell.Size.X * PxPerCell, Color.White);
            }
        }
    }

    private static float SnapToArtPixel(float px) => MathF.Round(px / ArtPixelSizePx) * ArtPixelSizePx;

    /// <summary>Returns a number from 0 to 1 that looks random but is always the same for the same input.</summary>
    private static float GetRepeatableRandom(float n)
    {
        var value = MathF.Sin(n) * 43758.5f;
        return value - MathF.Floor(value);
    }
}
