using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;

namespace Lampwarren.Game.Hazards;

// Hazards of the crystal region and of hell: towers that shoot beams, floors that strike in patterns, beams across a hall, and vents.
public sealed partial class FieldHazards
{
    private const int TileEdgesAndStudsOrder = DrawOrders.HazardTiles + 1, TileStrikeOrder = DrawOrders.HazardTiles + 2;
    private const int HitFlashOrder = DrawOrders.Figures + 1, BeeWarningGlowOrder = DrawOrders.Figures + 2;

    private const float TowerSpinsAtLeastSeconds = 3.2f;
    private const float TowerSpinRadiansPerSecond = 0.9f;
    private const float TowerSightRangePx = 8 * PxPerCell;
    private const float TowerBeamLengthPx = 600;
    private const float TowerBeamOrShotDamage = 10;
    private const float TurningBeamHalfWidthPx = 24, AimedShotHalfWidthPx = 30;
    private const float TowerAimSeconds = 0.8f;
    /// <summary>Seconds from the beginning of the aiming until the aim stops following the hero, so that he can step aside before the shot.</summary>
    private const float TowerAimFollowsHeroSeconds = 0.5f;
    private const float TowerShotDurationSeconds = 0.45f;
    private const float SecondsPerTilePattern = 1.4f;
    private const float TileDamage = 9;
    private const float TileStrikeStartsAtSeconds = 1;
    /// <summary>A beam's cycle consists of the warning, the beam and a pause.</summary>
    private const float BeamCycleSeconds = 3;
    private const float BeamBurnStartsAtSeconds = 0.8f, BeamBurnStopsAtSeconds = 1.6f;
    private const float VentRadiusPx = 45;
    private const float VentDamage = 14;

    private static readonly Color TowerRemainingHpColor = ParseColor("#c8a0ff"), TowerLostHpColor = ParseColor("#3a2a58");
    private static readonly Color[] TowerRepairSparkColors = ParseColors("#c8a0ff", "#f4e8ff");
    private static readonly Color[] TileSparkColors = ParseColors("#ffffff", "#ff9ad8", "#c8a0ff"),
        HotTileSparkColors = ParseColors("#fff6c0", "#ffb04a", "#ff6a2a");

    private static readonly TrapLook TrapLookInCrystalRegion = new(
        ParseColor("#4a3a78"), ParseColor("#6a5aa8"), ParseColor("#2a1a48"), ParseColor("#8a7ac8"), ParseColor("#ff9ad8"), Color.White,
        ParseColor("#8a5ad8"), ParseColor("#f4e8ff"));
    private static readonly TrapLook TrapLookInHell = new(
        ParseColor("#4a2a22"), ParseColor("#7a4a36"), ParseColor("#24120e"), ParseColor("#c8643a"), ParseColor("#ff8a3a"), ParseColor("#fff0c0"),
        ParseColor("#a04a2a"), ParseColor("#ffe0a0"));

    /// <summary>Turns the tower's beam. When the hero is near, the tower aims at him and shoots.</summary>
    private void UpdateTower(Hazard hazard)
    {
        hazard.FlashSecondsLeft = MathF.Max(0, hazard.FlashSecondsLeft - frameSeconds);
        if (hazard.RepairSecondsLeft > 0)
        {
            UpdateBrokenTower(hazard);
            return;
        }
        switch (hazard.State)
        {
            case "spin":
                hazard.FacingAngle = (hazard.FacingAngle + TowerSpinRadiansPerSecond * frameSeconds) % MathF.Tau;
                if (hazard.SecondsInState <= TowerSpinsAtLeastSeconds || !isHeroVulnerable || GetDistanceToHero(hazard) >= TowerSightRangePx) break;
                SetState(hazard, "aim");
                hazard.ShotAngle = GetAngleToHero(hazard);
                break;
            case "aim":
                if (hazard.SecondsInState < TowerAimFollowsHeroSeconds) hazard.ShotAngle = GetAngleToHero(hazard);
                if (hazard.SecondsInState > TowerAimSeconds) SetState(hazard, "shot");
                break;
            case "shot" when hazard.SecondsInState > TowerShotDurationSeconds:
                SetState(hazard, "spin");
                break;
        }
        (hazard.EndX, hazard.EndY) = FindBeamEnd(hazard.X, hazard.Y, hazard.State == "spin" ? hazard.FacingAngle : hazard.ShotAngle, TowerBeamLengthPx);
        // While the tower aims, its beam is only a warning.
        if (!isHeroVulnerable || hazard.State == "aim") return;
        var distance = GroundGeometry.GetDistanceToLine(new(heroX, heroY), new(hazard.X, hazard.Y), new(hazard.EndX, hazard.EndY));
        var halfWidth = hazard.State == "shot" ? AimedShotHalfWidthPx : TurningBeamHalfWidthPx;
        if (distance < halfWidth) Hurt(TowerBeamOrShotDamage, hazard.X / PxPerCell, hazard.Y / PxPerCell);
    }

    private void UpdateBrokenTower(Hazard hazard)
    {
        hazard.RepairSecondsLeft -= frameSeconds;
        if (hazard.RepairSecondsLeft > 0) return;
        (hazard.RepairSecondsLeft, hazard.Hp, hazard.SecondsInState) = (0, TowerHp, 0);
        (hazard.EndX, hazard.EndY) = FindBeamEnd(hazard.X, hazard.Y, hazard.FacingAngle, TowerBeamLengthPx);
        SpawnParticles(hazard.X, hazard.Y + 30, TowerRepairSparkColors, count: 12, speed: 60, riseSpeed: 40);
    }

    /// <summary>Returns the angle from the tower's eye to the middle of the hero's body.</summary>
    private float GetAngleToHero(Hazard hazard) => MathF.Atan2((heroY + 40 - (hazard.Y + 60)) / GroundYScale, heroX - hazard.X);

    /// <summary>Returns the point where a beam along the ground ends: at a wall or at its full length.</summary>
    private (float X, float Y) FindBeamEnd(float x, float y, float angle, float maxLength)
    {
        const float Step = 8;
        var (sin, cos) = MathF.SinCos(angle);
        for (var i = 0; i < (int)(maxLength / Step); i++)
        {
            var (nextX, nextY) = (x + Step * cos, y + Step * sin * GroundYScale);
            if (world.IsSolid((int)MathF.Floor(nextX / PxPerCell), (int)MathF.Floor(nextY / PxPerCell))) break;
            (x, y) = (nextX, nextY);
        }
        return (x, y);
    }

    private void DrawTower(Hazard hazard)
    {
        DrawShadow(hazard.X, hazard.Y, widthInArtPixels: 10);
        if (hazard.RepairSecondsLeft > 0)
        {
            DrawSpriteByKey("stump", hazard.X, hazard.Y);
            return;
        }
        DrawStandingSprite(laserTower ?? GetSpriteByKey("tower"), hazard.X, hazard.Y);
        if (hazard.FlashSecondsLeft > 0) DrawRect(hazard.X - 25, hazard.Y, 50, 70, Color.White.WithAlpha(0.7f), HitFlashOrder);
        // A row of squares above the tower shows its hit points.
        for (var i = 0; i < TowerHp; i++)
            DrawRect(hazard.X - 22 + 16 * i, hazard.Y + 80, 12, 6, i < hazard.Hp ? TowerRemainingHpColor : TowerLostHpColor, AboveHazardsOrder);
        // The turning beam is 3 art pixels wide. A shot begins with 6 of them, and becomes narrower until only one is left. While the tower aims, a
        // dashed line warns of the shot.
        var isAiming = hazard.State == "aim";
        var widthInArtPixels = hazard.State == "shot" ? MathF.Max(6 - 8 * hazard.SecondsInState, 1) : 3;
        DrawBeam(hazard.X, hazard.Y + 66, hazard.EndX, hazard.EndY + 20, widthInArtPixels * ArtPixelSizePx, isWarning: isAiming, isInHell: false);
        if (isAiming) DrawWarningMark(hazard.X, hazard.Y + 120);
    }

    /// <summary>Lets the tiles of the present pattern strike once, and then goes on to the next pattern.</summary>
    private void UpdateTrapTiles(Hazard hazard)
    {
        if (hazard.TilePatterns.Length == 0) return;
        if (hazard.SecondsInState > SecondsPerTilePattern)
        {
            (hazard.SecondsInState, hazard.HasStruck, hazard.TilePatternIndex) = (0, false, (hazard.TilePatternIndex + 1) % hazard.TilePatterns.Length);
            return;
        }
        if (hazard.SecondsInState <= TileStrikeStartsAtSeconds || hazard.HasStruck) return;
        hazard.HasStruck = true;
        var hero = new CellPos((int)MathF.Floor(heroX / PxPerCell), (int)MathF.Floor(heroY / PxPerCell));
        foreach (var i in hazard.TilePatterns[hazard.TilePatternIndex])
        {
            var cell = hazard.Cells[i];
            // Tiles outside of the view need no sparks, and the hero isn't on them.
            if (MathF.Abs(PxPerCell * cell.X - heroX) >= 10 * PxPerCell || MathF.Abs(PxPerCell * cell.Y - heroY) >= 10 * PxPerCell) continue;
            var center = cell.Center;
            SpawnParticles(center.X * PxPerCell, center.Y * PxPerCell, hazard.IsInHell ? HotTileSparkColors : TileSparkColors, count: 4, speed: 90,
                riseSpeed: 40, life: 0.4f, spread: 50);
            if (isHeroVulnerable && cell == hero) Hurt(TileDamage, cellX: center.X, cellY: center.Y);
        }
    }

    private void DrawTrapTiles(Hazard hazard)
    {
        var look = hazard.IsInHell ? TrapLookInHell : TrapLookInCrystalRegion;
        foreach (var cell in hazard.Cells)
        {
            if (!HasHeroSeen(cell)) continue;
            // Draw a stone with light upper and left edges, a dark lower edge, and a stud in the middle. It leaves a gap on each side.
            const float Gap = 4, StoneWidth = PxPerCell - 2 * Gap, EdgeWidth = 5, StudWidth = 10, StudOffset = (StoneWidth - StudWidth) / 2;
            var (x, y) = (PxPerCell * cell.X + Gap, PxPerCell * cell.Y + Gap);
            DrawRect(x, y, StoneWidth, StoneWidth, look.Stone, DrawOrders.HazardTiles);
            DrawRect(x, y + (StoneWidth - EdgeWidth), StoneWidth, EdgeWidth, look.Light, TileEdgesAndStudsOrder);
            DrawRect(x, y, EdgeWidth, StoneWidth, look.Light, TileEdgesAndStudsOrder);
            DrawRect(x, y, StoneWidth, EdgeWidth, look.Dark, TileEdgesAndStudsOrder);
            DrawRect(x + StudOffset, y + StudOffset, StudWidth, StudWidth, look.Stud, TileEdgesAndStudsOrder);
        }
        if (hazard.TilePatterns.Length == 0) return;
        // Orange tiles are hard to see in the light of a heat wave, so draw their warning more strongly.
        var warnStrength = Wave == "heat" ? 1.4f : 1;
        // The warning blinks and becomes brighter until the tiles strike.
        var strike = hazard.SecondsInState >= TileStrikeStartsAtSeconds ? look.Strike.WithAlpha(0.9f)
            : look.Warning.WithAlpha(warnStrength * (0.2f + 0.45f * hazard.SecondsInState * (IsBlinkOn(changesPerSecond: 10) ? 1 : 0.6f)));
        const float StrikeGap = 8, StrikeWidth = PxPerCell - 2 * StrikeGap;
        foreach (var i in hazard.TilePatterns[hazard.TilePatternIndex])
        {
            var (x, y) = (PxPerCell * hazard.Cells[i].X + StrikeGap, PxPerCell * hazard.Cells[i].Y + StrikeGap);
            if (HasHeroSeen(hazard.Cells[i])) DrawRect(x, y, StrikeWidth, StrikeWidth, strike, TileStrikeOrder);
        }
    }

    private void UpdateBeam(Hazard hazard)
    {
        var phase = (time + hazard.CycleOffsetSeconds).GetSecondsInCycle(BeamCycleSeconds);
        hazard.State = phase switch { < BeamBurnStartsAtSeconds => "warn", < BeamBurnStopsAtSeconds => "on", _ => "off" };
        var isHeroInBeam = MathF.Abs(heroY - hazard.Y) / GroundYScale < 24 && heroX > hazard.HazardLeftX && heroX < hazard.HazardRightX;
        if (hazard.State == "on" && isHeroVulnerable && isHeroInBeam) Hurt(baseDamage: 10, heroX / PxPerCell, hazard.Y / PxPerCell + 0.5f);
    }

    /// <summary>Draws the device at the left end of a beam, and the beam or its warning.</summary>
    private void DrawBeamHazard(Hazard hazard)
    {
        var look = hazard.IsInHell ? TrapLookInHell : TrapLookInCrystalRegion;
        DrawRect(hazard.HazardLeftX - 10, hazard.Y + 30, 12, 16, look.BeamSocket, AboveHazardsOrder);
        DrawRect(hazard.HazardLeftX - 6, hazard.Y + 36, 4, 6, look.BeamEye, AboveHazardsOrder + 1);
        var (y, isWarning) = (hazard.Y + 38, hazard.State == "warn");
        if (isWarning || hazard.State == "on") DrawBeam(hazard.HazardLeftX, y, hazard.HazardRightX, y, width: 15, isWarning, hazard.IsInHell);
    }

    private void UpdateVent(Hazard hazard)
    {
        hazard.CooldownSecondsLeft = MathF.Max(0, hazard.CooldownSecondsLeft - frameSeconds);
        hazard.VentFireSecondsLeft = MathF.Max(0, hazard.VentFireSecondsLeft - frameSeconds);
        if (!isHeroVulnerable || hazard.CooldownSecondsLeft > 0 || GetDistanceToHero(hazard) >= VentRadiusPx) return;
        hazard.CooldownSecondsLeft = VentArt.CoolTime;
        hazard.VentFireSecondsLeft = VentArt.FireTime;
        // The hero is pushed away from this point. It is slightly below the middle, so that a hero on the vent is pushed up the screen.
        Hurt(VentDamage, hazard.X / PxPerCell, hazard.Y / PxPerCell - 0.2f);
        FieldFx.Shake(seconds: 0.1f);
    }

    private void DrawVent(Hazard hazard)
    {
        VentArt.DrawFloor(painter.Floor, hazard.X, hazard.Y, hazard.CooldownSecondsLeft, hazard.VentFireSecondsLeft, time);
        VentArt.DrawAbove(painter, hazard.X, hazard.Y, hazard.CooldownSecondsLeft, hazard.VentFireSecondsLeft, time);
    }

    /// <summary>The colours of floors and beams in one region. The last two are those of the device that sends out a beam.</summary>
    private sealed record TrapLook(Color Stone, Color Light, Color Dark, Color Stud, Color Warning, Color Strike, Color BeamSocket, Color BeamEye);
}
