using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Hazards;

// Hazards of the crystal region and of hell: towers that shoot beams, floors that strike in patterns, beams across a hall, and vents.
public sealed partial class FieldHazards
{
    /// <summary>Drawing order for the details of tiles.</summary>
    private const int TileDetailsOrder = DrawOrders.HazardTiles + 1;
    /// <summary>Drawing order for the light of tiles that warn or strike.</summary>
    private const int TileStrikeOrder = DrawOrders.HazardTiles + 2;
    /// <summary>Drawing order for the white flash of a hazard that was hit. It is above the figures.</summary>
    private const int HitFlashOrder = 2;
    /// <summary>Drawing order for the glow of a comb. It is above the figures.</summary>
    private const int HoneycombGlowOrder = 3;

    /// <summary>A tower turns for at least this time before it aims at the hero.</summary>
    private const float TowerSpinSeconds = 3.2f;
    /// <summary>How fast a tower's beam turns, in radians per second.</summary>
    private const float TowerSpinRadiansPerSecond = 0.9f;
    private const float TowerSightRangePx = 8 * CellPx;
    private const float TowerBeamLengthPx = 600;
    /// <summary>A tower aims for this time before it shoots.</summary>
    private const float TowerAimSeconds = 0.8f;
    /// <summary>After this time, a tower that aims stops following the hero, so that he can step aside.</summary>
    private const float TowerAimFollowSeconds = 0.5f;
    private const float TowerShotSeconds = 0.45f;
    /// <summary>A floor shows each of its patterns for this time.</summary>
    private const float TilePatternSeconds = 1.4f;
    /// <summary>The tiles of a pattern warn until this time, and then strike.</summary>
    private const float TileStrikeStartSeconds = 1;
    /// <summary>Duration of a beam's cycle. It consists of the warning, the beam and a pause.</summary>
    private const float BeamCycleSeconds = 3;
    /// <summary>Time in the cycle at which the warning ends and the beam begins.</summary>
    private const float BeamBurnStartsAtSeconds = 0.8f;
    /// <summary>Time in the cycle at which the beam ends.</summary>
    private const float BeamBurnStopsAtSeconds = 1.6f;
    private const float VentRadiusPx = 45;

    private static readonly Color TowerPipFullColor = ParseColor("#c8a0ff"), TowerPipEmptyColor = ParseColor("#3a2a58");
    private static readonly Color[] TowerRepairedColors = ParseColors("#c8a0ff", "#f4e8ff");
    private static readonly Color[] TileSparkColors = ParseColors("#ffffff", "#ff9ad8", "#c8a0ff"),
        HotTileSparkColors = ParseColors("#fff6c0", "#ffb04a", "#ff6a2a");

    private static readonly TileLook CrystalLook = new(
        ParseColor("#4a3a78"), ParseColor("#6a5aa8"), ParseColor("#2a1a48"), ParseColor("#8a7ac8"), ParseColor("#ff9ad8"), Color.White,
        ParseColor("#8a5ad8"), ParseColor("#f4e8ff"));
    private static readonly TileLook HellLook = new(
        ParseColor("#4a2a22"), ParseColor("#7a4a36"), ParseColor("#24120e"), ParseColor("#c8643a"), ParseColor("#ff8a3a"), ParseColor("#fff0c0"),
        ParseColor("#a04a2a"), ParseColor("#ffe0a0"));

    /// <summary>Turns the tower's beam. When the hero is near, the tower aims at him and shoots.</summary>
    private void UpdateTower(Hz hazard)
    {
        // St is the tower's state, and T the number of seconds since that state began. Ang is the direction of the turning beam, Aim that of a shot.
        hazard.Flash = MathF.Max(0, hazard.Flash - dt);
        if (hazard.Dead > 0)
        {
            UpdateBrokenTower(hazard);
            return;
        }
        switch (hazard.St)
        {
            case "spin":
                hazard.Ang = (hazard.Ang + TowerSpinRadiansPerSecond * dt) % MathF.Tau;
                if (hazard.T <= TowerSpinSeconds || !canHurtHero || GetDistanceToHero(hazard) >= TowerSightRangePx) break;
                SetState(hazard, "aim");
                hazard.Aim = GetAngleToHero(hazard);
                break;
            case "aim":
                if (hazard.T < TowerAimFollowSeconds) hazard.Aim = GetAngleToHero(hazard);
                if (hazard.T > TowerAimSeconds) SetState(hazard, "shot");
                break;
            case "shot" when hazard.T > TowerShotSeconds:
                SetState(hazard, "spin");
                break;
        }
        // Both the turning beam and a shot damage the hero. A shot is wider.
        (hazard.EndX, hazard.EndY) = FindBeamEnd(hazard.X, hazard.Y, hazard.St == "spin" ? hazard.Ang : hazard.Aim, TowerBeamLengthPx);
        if (!canHurtHero || hazard.St == "aim") return;
        var distance = GroundGeometry.GetDistanceToLine(new(heroX, heroY), new(hazard.X, hazard.Y), new(hazard.EndX, hazard.EndY));
        if (distance < (hazard.St == "shot" ? 30 : 24)) Hurt(10, hazard.X / CellPx, hazard.Y / CellPx);
    }

    /// <summary>Repairs a broken tower when its time is over. This also runs while the hero is far away.</summary>
    private void UpdateBrokenTower(Hz hazard)
    {
        hazard.Dead -= dt;
        if (hazard.Dead > 0) return;
        (hazard.Dead, hazard.Hp, hazard.T) = (0, TowerHp, 0);
        (hazard.EndX, hazard.EndY) = FindBeamEnd(hazard.X, hazard.Y, hazard.Ang, TowerBeamLengthPx);
        SpawnParticles(hazard.X, hazard.Y + 30, TowerRepairedColors, 12, 60, 40);
    }

    /// <summary>Returns the angle from the tower's eye to the middle of the hero's body.</summary>
    private float GetAngleToHero(Hz hazard) => MathF.Atan2((heroY + 40 - (hazard.Y + 60)) / GroundYScale, heroX - hazard.X);

    /// <summary>Returns the point where a beam along the ground ends: at a wall or at its full length.</summary>
    private (float X, float Y) FindBeamEnd(float x, float y, float angle, float maxLength)
    {
        const float Step = 8;
        var (sin, cos) = MathF.SinCos(angle);
        for (var i = 0; i < (int)(maxLength / Step); i++)
        {
            var (nextX, nextY) = (x + Step * cos, y + Step * sin * GroundYScale);
            if (world.IsSolid((int)MathF.Floor(nextX / CellPx), (int)MathF.Floor(nextY / CellPx))) break;
            (x, y) = (nextX, nextY);
        }
        return (x, y);
    }

    /// <summary>Draws a tower with its hit points and its beam, or the stump of a broken tower.</summary>
    private void DrawTower(Hz hazard)
    {
        DrawShadow(hazard.X, hazard.Y, 10);
        if (hazard.Dead > 0)
        {
            DrawSpriteFromText("stump", hazard.X, hazard.Y);
            return;
        }
        DrawStandingSprite(laserTower ?? GetSpriteFromText("tower"), hazard.X, hazard.Y);
        if (hazard.Flash > 0) DrawRect(hazard.X - 25, hazard.Y, 50, 70, Color.White.WithAlpha(0.7f), HitFlashOrder);
        // A row of squares above the tower shows its hit points.
        for (var i = 0; i < TowerHp; i++) DrawRect(hazard.X - 22 + 16 * i, hazard.Y + 80, 12, 6, i < hazard.Hp ? TowerPipFullColor : TowerPipEmptyColor, TopOrder);
        // A shot begins as a wide beam and becomes narrower.
        var width = hazard.St == "shot" ? MathF.Max(5, 5 * (6 - 8 * hazard.T)) : 15;
        DrawBeam(hazard.X, hazard.Y + 66, hazard.EndX, hazard.EndY + 20, width, hazard.St != "aim", isInHell: false);
        if (hazard.St == "aim") DrawWarningMark(hazard.X, hazard.Y + 120);
    }

    /// <summary>Lets the tiles of the present pattern strike once, and then goes on to the next pattern.</summary>
    private void UpdateTrapTiles(Hz hazard)
    {
        if (hazard.Pats.Length == 0) return;
        // Step is the index of the present pattern, and T the number of seconds for which it has been shown.
        if (hazard.T > TilePatternSeconds)
        {
            (hazard.T, hazard.Struck, hazard.Step) = (0, false, (hazard.Step + 1) % hazard.Pats.Length);
            return;
        }
        if (hazard.T <= TileStrikeStartSeconds || hazard.Struck) return;
        hazard.Struck = true;
        var hero = new CellPos((int)MathF.Floor(heroX / CellPx), (int)MathF.Floor(heroY / CellPx));
        foreach (var i in hazard.Pats[hazard.Step])
        {
            var cell = hazard.Cells[i];
            // Tiles outside of the view need no sparks.
            if (MathF.Abs(CellPx * cell.X - heroX) >= 10 * CellPx || MathF.Abs(CellPx * cell.Y - heroY) >= 10 * CellPx) continue;
            var center = cell.Center;
            SpawnParticles(center.X * CellPx, center.Y * CellPx, hazard.Hot ? HotTileSparkColors : TileSparkColors, 4, 90, 40, life: 0.4f, spread: 50);
            if (canHurtHero && cell == hero) Hurt(9, center.X, center.Y);
        }
    }

    /// <summary>Draws all tiles of a floor, and the light of those that warn or strike.</summary>
    private void DrawTrapTiles(Hz hazard)
    {
        var look = hazard.Hot ? HellLook : CrystalLook;
        foreach (var cell in hazard.Cells)
        {
            if (!IsSeen(cell)) continue;
            // Draw a stone with light upper and left edges, a dark lower edge, and a stud in the middle.
            var (x, y) = (CellPx * cell.X + 4, CellPx * cell.Y + 4);
            DrawRect(x, y, 78.4f, 78.4f, look.Stone, DrawOrders.HazardTiles);
            DrawRect(x, y + 73.4f, 78.4f, 5, look.Light, TileDetailsOrder);
            DrawRect(x, y, 5, 78.4f, look.Light, TileDetailsOrder);
            DrawRect(x, y, 78.4f, 5, look.Dark, TileDetailsOrder);
            DrawRect(x + 34.2f, y + 34.2f, 10, 10, look.Stud, TileDetailsOrder);
        }
        if (hazard.Pats.Length == 0) return;
        // Orange tiles are hard to see in the light of a heat wave, so draw their warning more strongly.
        var warnStrength = Wave == "heat" ? 1.4f : 1;
        // The warning blinks and becomes brighter until the tiles strike.
        var strike = hazard.T >= TileStrikeStartSeconds ? look.Strike.WithAlpha(0.9f)
            : look.Warn.WithAlpha(warnStrength * (0.2f + 0.45f * hazard.T * (IsBlinkOn(10) ? 1 : 0.6f)));
        foreach (var i in hazard.Pats[hazard.Step])
            if (IsSeen(hazard.Cells[i])) DrawRect(CellPx * hazard.Cells[i].X + 8, CellPx * hazard.Cells[i].Y + 8, 70.4f, 70.4f, strike, TileStrikeOrder);
    }

    /// <summary>Switches a beam between warning, burning and pause. Damages the hero while he touches a burning beam.</summary>
    private void UpdateBeam(Hz hazard)
    {
        // Off shifts the cycle in time, so that not all beams burn at the same moment.
        var phase = (time + hazard.Off).GetCycleTime(BeamCycleSeconds);
        hazard.St = phase switch { < BeamBurnStartsAtSeconds => "warn", < BeamBurnStopsAtSeconds => "on", _ => "off" };
        if (hazard.St == "on" && canHurtHero && MathF.Abs(heroY - hazard.Y) / GroundYScale < 24 && heroX > hazard.X0 && heroX < hazard.X1)
            Hurt(10, heroX / CellPx, hazard.Y / CellPx + 0.5f);
    }

    /// <summary>Draws the device at the left end of a beam, and the beam or its warning.</summary>
    private void DrawBeamHazard(Hz hazard)
    {
        var look = hazard.Hot ? HellLook : CrystalLook;
        DrawRect(hazard.X0 - 10, hazard.Y + 30, 12, 16, look.Socket, TopOrder);
        DrawRect(hazard.X0 - 6, hazard.Y + 36, 4, 6, look.Eye, TopOrder + 1);
        if (hazard.St is "warn" or "on") DrawBeam(hazard.X0, hazard.Y + 38, hazard.X1, hazard.Y + 38, 15, hazard.St == "on", hazard.Hot);
    }

    /// <summary>Lets a vent burst when the hero steps on it.</summary>
    private void UpdateVent(Hz hazard)
    {
        // Cd is the vent's cooldown, and Fire the time for which its fire is still visible.
        hazard.Cd = MathF.Max(0, hazard.Cd - dt);
        hazard.Fire = MathF.Max(0, hazard.Fire - dt);
        if (!canHurtHero || hazard.Cd > 0 || GetDistanceToHero(hazard) >= VentRadiusPx) return;
        (hazard.Cd, hazard.Fire) = (VentArt.CoolTime, VentArt.FireTime);
        Hurt(14, hazard.X / CellPx, hazard.Y / CellPx - 0.2f);
        FieldFx.Shake(0.1f);
    }

    private void DrawVent(Hz hazard)
    {
        VentArt.DrawFloor(painter.Floor, hazard.X, hazard.Y, hazard.Cd, hazard.Fire, time);
        VentArt.DrawAbove(painter, hazard.X, hazard.Y, hazard.Cd, hazard.Fire, time);
    }

    /// <summary>The colours of floors and beams in one region.</summary>
    /// <param name="Stone">Colour of a tile.</param>
    /// <param name="Light">Colour of a tile's upper and left edge.</param>
    /// <param name="Dark">Colour of a tile's lower edge.</param>
    /// <param name="Stud">Colour of the stud in the middle of a tile.</param>
    /// <param name="Warn">Light of tiles that are about to strike.</param>
    /// <param name="Strike">Light of tiles that strike.</param>
    /// <param name="Socket">Colour of the device that sends out a beam.</param>
    /// <param name="Eye">Colour of the opening in this device.</param>
    private sealed record TileLook(Color Stone, Color Light, Color Dark, Color Stud, Color Warn, Color Strike, Color Socket, Color Eye);
}
