using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Hazards;

// Towers that sweep and shoot with light, floors that strike in patterns, beams across a hall, and the vents of hell.
public sealed partial class FieldHazards
{
    /// <summary>Details of tiles, and what strikes on them.</summary>
    private const int OrderTiles = DrawOrders.HazardTiles + 1, OrderStrike = DrawOrders.HazardTiles + 2;
    /// <summary>A hit, and a glow over everything that stands.</summary>
    private const int OrderFlash = 2, OrderGlow = 3;

    private const float SpinSec = 3.2f, SpinSpeed = 0.9f, TowerSees = 8 * CellPx, AimSec = 0.8f, AimFollows = 0.5f, ShotSec = 0.45f;
    private const float TowerBeam = 600;
    private const float TileStep = 1.4f, TileStrikes = 1;
    private const float BeamCycle = 3, BeamWarns = 0.8f, BeamBurns = 1.6f;
    private const float VentReach = 45;

    private static readonly Color PipCrystal = C("#c8a0ff"), PipCrystalOff = C("#3a2a58");
    private static readonly Color[] TowerBack = Cols("#c8a0ff", "#f4e8ff");
    private static readonly Color[] TileSparks = Cols("#ffffff", "#ff9ad8", "#c8a0ff"),
        TileSparksHot = Cols("#fff6c0", "#ffb04a", "#ff6a2a");

    private static readonly TileLook Violet = new(C("#4a3a78"), C("#6a5aa8"), C("#2a1a48"), C("#8a7ac8"), C("#ff9ad8"), Color.White,
        C("#8a5ad8"), C("#f4e8ff"));
    private static readonly TileLook Hell = new(C("#4a2a22"), C("#7a4a36"), C("#24120e"), C("#c8643a"), C("#ff8a3a"), C("#fff0c0"),
        C("#a04a2a"), C("#ffe0a0"));

    private void StepTower(Hz h)
    {
        h.Flash = MathF.Max(0, h.Flash - dt0);
        if (h.Dead > 0)
        {
            StayOff(h);
            return;
        }
        switch (h.St)
        {
            case "spin":
                h.Ang = (h.Ang + SpinSpeed * dt0) % MathF.Tau;
                if (h.T <= SpinSec || !inReach || Flat(h) >= TowerSees) break;
                Turn(h, "aim");
                h.Aim = AimAngle(h);
                break;
            case "aim":
                if (h.T < AimFollows) h.Aim = AimAngle(h);
                if (h.T > AimSec) Turn(h, "shot");
                break;
            case "shot" when h.T > ShotSec:
                Turn(h, "spin");
                break;
        }
        (h.EndX, h.EndY) = BeamEnd(h.X, h.Y, h.St == "spin" ? h.Ang : h.Aim, TowerBeam);
        if (inReach && h.St != "aim" && GroundGeometry.GetDistanceToLine(new(hx, hy), new(h.X, h.Y), new(h.EndX, h.EndY)) < (h.St == "shot" ? 30 : 24)) Hurt(10, h.X / CellPx, h.Y / CellPx);
    }

    /// <summary>A broken tower waits, also while nobody is near, and then stands as new.</summary>
    private void StayOff(Hz h)
    {
        h.Dead -= dt0;
        if (h.Dead > 0) return;
        (h.Dead, h.Hp, h.T) = (0, TowerHp, 0);
        (h.EndX, h.EndY) = BeamEnd(h.X, h.Y, h.Ang, TowerBeam);
        PuffPx(h.X, h.Y + 30, TowerBack, 12, 60, 40);
    }

    /// <summary>From the eye of a tower to the hero's body.</summary>
    private float AimAngle(Hz h) => MathF.Atan2((hy + 40 - (h.Y + 60)) / FY, hx - h.X);

    /// <summary>Where a beam along the ground meets a wall.</summary>
    private (float X, float Y) BeamEnd(float x, float y, float ang, float max)
    {
        const float Step = 8;
        var (sin, cos) = MathF.SinCos(ang);
        for (var i = 0; i < (int)(max / Step); i++)
        {
            var (nx, ny) = (x + Step * cos, y + Step * sin * FY);
            if (world.IsSolid((int)MathF.Floor(nx / CellPx), (int)MathF.Floor(ny / CellPx))) break;
            (x, y) = (nx, ny);
        }
        return (x, y);
    }

    private void DrawTower(Hz h)
    {
        ShadowAt(h.X, h.Y, 10);
        if (h.Dead > 0)
        {
            Spr("stump", h.X, h.Y);
            return;
        }
        Spr2(laserTower ?? Glyph("tower"), h.X, h.Y);
        if (h.Flash > 0) Rect(h.X - 25, h.Y, 50, 70, Color.White.WithAlpha(0.7f), OrderFlash);
        for (var i = 0; i < TowerHp; i++) Rect(h.X - 22 + 16 * i, h.Y + 80, 12, 6, i < h.Hp ? PipCrystal : PipCrystalOff, OrderTop);
        var width = h.St == "shot" ? MathF.Max(5, 5 * (6 - 8 * h.T)) : 15;
        Beam(h.X, h.Y + 66, h.EndX, h.EndY + 20, width, h.St != "aim", hot: false);
        if (h.St == "aim") WarnMark(h.X, h.Y + 120);
    }

    private void StepTiles(Hz h)
    {
        if (h.Pats.Length == 0) return;
        if (h.T > TileStep)
        {
            (h.T, h.Struck, h.Step) = (0, false, (h.Step + 1) % h.Pats.Length);
            return;
        }
        if (h.T <= TileStrikes || h.Struck) return;
        h.Struck = true;
        var hero = new CellPos((int)MathF.Floor(hx / CellPx), (int)MathF.Floor(hy / CellPx));
        foreach (var i in h.Pats[h.Step])
        {
            var cell = h.Cells[i];
            if (MathF.Abs(CellPx * cell.X - hx) >= 10 * CellPx || MathF.Abs(CellPx * cell.Y - hy) >= 10 * CellPx) continue;
            var middle = cell.Center;
            PuffPx(middle.X * CellPx, middle.Y * CellPx, h.Hot ? TileSparksHot : TileSparks, 4, 90, 40, life: 0.4f, spread: 50);
            if (inReach && cell == hero) Hurt(9, middle.X, middle.Y);
        }
    }

    private void DrawTiles(Hz h)
    {
        var look = h.Hot ? Hell : Violet;
        foreach (var cell in h.Cells)
        {
            if (!IsSeen(cell)) continue;
            var (x, y) = (CellPx * cell.X + 4, CellPx * cell.Y + 4);
            Rect(x, y, 78.4f, 78.4f, look.Stone, DrawOrders.HazardTiles);
            Rect(x, y + 73.4f, 78.4f, 5, look.Light, OrderTiles);
            Rect(x, y, 5, 78.4f, look.Light, OrderTiles);
            Rect(x, y, 78.4f, 5, look.Dark, OrderTiles);
            Rect(x + 34.2f, y + 34.2f, 10, 10, look.Stud, OrderTiles);
        }
        if (h.Pats.Length == 0) return;
        // In the glow of a heat wave orange needs more of itself.
        var clear = Wave == "heat" ? 1.4f : 1;
        var strike = h.T >= TileStrikes ? look.Strike.WithAlpha(0.9f)
            : look.Warn.WithAlpha(clear * (0.2f + 0.45f * h.T * (Blink(10) ? 1 : 0.6f)));
        foreach (var i in h.Pats[h.Step])
            if (IsSeen(h.Cells[i])) Rect(CellPx * h.Cells[i].X + 8, CellPx * h.Cells[i].Y + 8, 70.4f, 70.4f, strike, OrderStrike);
    }

    private void StepHBeam(Hz h)
    {
        var phase = (stT + h.Off).GetCycleTime(BeamCycle);
        h.St = phase < BeamWarns ? "warn" : phase < BeamBurns ? "on" : "off";
        if (h.St == "on" && inReach && MathF.Abs(hy - h.Y) / FY < 24 && hx > h.X0 && hx < h.X1) Hurt(10, hx / CellPx, h.Y / CellPx + 0.5f);
    }

    private void DrawHBeam(Hz h)
    {
        var look = h.Hot ? Hell : Violet;
        Rect(h.X0 - 10, h.Y + 30, 12, 16, look.Socket, OrderTop);
        Rect(h.X0 - 6, h.Y + 36, 4, 6, look.Eye, OrderTop + 1);
        if (h.St is "warn" or "on") Beam(h.X0, h.Y + 38, h.X1, h.Y + 38, 15, h.St == "on", h.Hot);
    }

    private void StepVent(Hz h)
    {
        h.Cd = MathF.Max(0, h.Cd - dt0);
        h.Fire = MathF.Max(0, h.Fire - dt0);
        if (!inReach || h.Cd > 0 || Flat(h) >= VentReach) return;
        (h.Cd, h.Fire) = (VentArt.CoolTime, VentArt.FireTime);
        Hurt(14, h.X / CellPx, h.Y / CellPx - 0.2f);
        FieldFx.Shake(0.1f);
    }

    private void DrawVent(Hz h)
    {
        VentArt.DrawFloor(paint.Floor, h.X, h.Y, h.Cd, h.Fire, stT);
        VentArt.DrawAbove(paint, h.X, h.Y, h.Cd, h.Fire, stT);
    }

    /// <summary>How floors and beams look in one place.</summary>
    private sealed record TileLook(Color Stone, Color Light, Color Dark, Color Stud, Color Warn, Color Strike, Color Socket, Color Eye);
}
