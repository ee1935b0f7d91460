using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hazards;

// Honey that clings to the feet and combs full of bees; whirls that pull into the sand.
public sealed partial class FieldHazards
{
    private const float HoneyReach = 70, HoneySlow = 0.15f;
    private const float SandReach = 115, SandGrinds = 30, SandPull = 75;
    private const float CombReach = 2.6f * CellPx, CombSec = 5.5f, CombWarns = 0.7f;
    private const float BeeSec = 3.4f, BeeSpeed = 170, BeeStings = 34;

    private static readonly Color HoneyFill = C("#ffb030"), HoneyEdge = C("#c87818"), HoneyShine = C("#fff0a0");
    private static readonly Color SandOuter = C("#7a5a30"), SandInner = C("#5a3e20"), SandHole = C("#3a2410"),
        SandArm = C("#d9b77a80"), GrainPale = C("#f2dcaa"), Grain = C("#d9b77a");
    private static readonly Color CombWood = C("#6a3c10"), CombGlow = Color.FromBytes(255, 224, 128);
    private static readonly Color[] BeesOut = Cols("#ffcc3a", "#c87818", "#fff4b0"), BeeGone = Cols("#ffcc3a", "#2a2030");

    private void StepHoney(Hz h)
    {
        if (inReach && Flat(h) < HoneyReach) field!.Hero!.HazardSlow(HoneySlow);
    }

    private void DrawHoney(Hz h)
    {
        var number = (int)MathF.Floor(0.37f * h.X + 1.91f * h.Y);
        if (FieldPools.HoneyGoo(number) is { } goo)
        {
            // The puddle fills most of its picture, which is painted as seen from above.
            var size = 2 * HoneyReach / 0.92f / CellPx / goo.Size.X;
            Quad(goo, new Vector2(h.X, h.Y) / CellPx, new Vector2(size, FY * size), Color.White, DrawOrders.Spills, flip: (number & 4) != 0);
            return;
        }
        Blob(h.X, h.Y, HoneyReach, HoneyFill, 0.8f, DrawOrders.Spills);
        Ring(h.X, h.Y, HoneyReach, HoneyEdge);
        Rect(MathF.Round(h.X - 30), MathF.Round(h.Y + 9), 15, 5, HoneyShine, OrderGround);
        Rect(MathF.Round(h.X + 18), MathF.Round(h.Y - 11), 5, 5, HoneyShine, OrderGround);
    }

    private void StepSand(Hz h)
    {
        h.Rot = (h.Rot + 1.6f * dt0) % MathF.Tau;
        var d = Flat(h);
        if (!inReach || d >= SandReach) return;
        var way = new Vector2(h.X - hx, h.Y - hy);
        way *= (1 - d / 140) * SandPull / MathF.Max(way.Length(), 0.001f);
        pushX += way.X;
        pushY += way.Y;
        if (d < SandGrinds && Tick("sand", 0.6f)) DotDmg(6);
    }

    private void DrawSand(Hz h)
    {
        Blob(h.X, h.Y, SandReach, SandOuter, 0.45f, OrderBlob);
        Blob(h.X, h.Y, 60, SandInner, 0.5f, OrderGround);
        Blob(h.X, h.Y, 26, SandHole, 0.6f, OrderGround + 1);
        for (var arm = 0; arm < 3; arm++)
        {
            DrawArm(h, arm);
            for (var i = 0; i < 12; i++)
            {
                var grain = Along(h, arm, i, 0);
                Rect(Snap(grain.X), Snap(grain.Y), Dot, Dot, i % 3 == 0 ? GrainPale : Grain, OrderGround);
            }
        }
    }

    /// <summary>A band of lighter sand that narrows towards the middle.</summary>
    private void DrawArm(Hz h, int arm)
    {
        const float Steps = 22;
        var on = At(OrderBlob);
        for (var i = 0; i < Steps; i++)
        {
            float from = i / 2f, to = from + 0.5f, w0 = 11 - 0.8f * from, w1 = 11 - 0.8f * to;
            var (c0, c1) = (SandArm.Fade(MathF.Min(from / 4, 1)), SandArm.Fade(MathF.Min(to / 4, 1)));
            on.QuadG(Along(h, arm, from, w0), Along(h, arm, from, -w0), Along(h, arm, to, -w1), Along(h, arm, to, w1), c0, c0, c1, c1);
        }
    }

    /// <summary>A point of an arm of the whirl.</summary>
    /// <param name="h">The whirl.</param>
    /// <param name="arm">One of three.</param>
    /// <param name="way">From its outer end: 12 is the middle.</param>
    /// <param name="beside">So much farther out.</param>
    private static Vector2 Along(Hz h, int arm, float way, float beside)
    {
        var (sin, cos) = MathF.SinCos(h.Rot + 2.09f * arm + 0.35f * way);
        var r = 110 - 8 * way + beside;
        return new Vector2(h.X + r * cos, h.Y + r * sin * FY);
    }

    private void StepComb(Hz h)
    {
        h.Cd -= dt0;
        if (h.Warn > 0)
        {
            h.Warn -= dt0;
            if (h.Warn <= 0)
            {
                Release(h, -20);
                Release(h, 20);
            }
        }
        else if (h.Cd <= 0 && inReach && Flat(h) < CombReach) (h.Cd, h.Warn) = (CombSec, CombWarns);
        for (var i = h.Bees.Count - 1; i >= 0; i--)
        {
            Chase(h.Bees[i]);
            if (h.Bees[i].T >= BeeSec) h.Bees.RemoveAt(i);
        }
    }

    private void Release(Hz h, float dx)
    {
        h.Bees.Add(new Bee { X = h.X + dx, Y = h.Y + 40, Ph = 6 * Rand.Rules.NextShare });
        PuffPx(h.X, h.Y + 50, BeesOut, 6, 90, life: 0.4f);
    }

    private void Chase(Bee bee)
    {
        bee.T += dt0;
        var way = new Vector2(hx - bee.X, hy + 40 - bee.Y);
        var far = MathF.Max(way.Length(), 0.001f);
        bee.Dir = way.X > 0 ? 1 : -1;
        bee.X += (MathF.Sin(9 * bee.T + bee.Ph) * 60 + way.X / far * BeeSpeed) * dt0;
        bee.Y += (MathF.Cos(7 * bee.T + bee.Ph) * 40 + way.Y / far * BeeSpeed) * dt0;
        if (far >= BeeStings || heroDown) return;
        Hurt(8, bee.X / CellPx, bee.Y / CellPx);
        bee.T = 99;
        PuffPx(bee.X, bee.Y, BeeGone, 6, 80);
    }

    private void DrawComb(Hz h)
    {
        foreach (var bee in h.Bees)
            Spr("bee", bee.X, bee.Y - 20, 0.8f, bee.Dir < 0, MathF.Min(1, 3 * (BeeSec - bee.T)));
        if (!world.IsSolid(h.Wx, h.Wy)) return;
        var (x, top) = (CellPx * h.Wx, CellPx * (h.Wy + 1) + 66);
        var shake = h.Warn <= 0 ? 0 : Blink(30) ? 2 : -2;
        // It belongs to its wall, which stands on the lower edge of its cell: who is before the wall is before the comb.
        var on = At(OrderThing, x, CellPx * h.Wy - 1);
        on.Quad(new(x + 3, top - CellPx + 3), new(x + CellPx - 3, top - CellPx + 3), new(x + CellPx - 3, top - 3), new(x + 3, top - 3), CombWood);
        for (var i = 0; i < 5; i++)
        {
            for (var j = 0; j < 5; j++)
            {
                var (cx, cy) = (shake + x + 4 + 19 * j + 10.5f * (i % 2), top - 22 - 14 * i);
                if (cx + 21 > x + CellPx || cy < top - CellPx) continue;
                var cell = Glyph(Hash(5.3f * i + 7.1f * j + 12.9f * h.Wx + 3.7f * h.Wy) > 0.35f ? "comb" : "combE");
                on.Sprite(cell, cx + 10.5f, cy, 0.6f * cell.Size.X * CellPx, Color.White);
            }
        }
        if (h.Warn <= 0) return;
        Rect(x, top - CellPx, CellPx, CellPx, CombGlow.WithAlpha(0.35f + 0.25f * stT.GetWave(40)), OrderGlow);
        WarnMark(x + CellPx / 2, top + 52);
    }

    private static float Snap(float px) => MathF.Round(px / Dot) * Dot;

    private static float Hash(float n)
    {
        var value = MathF.Sin(n) * 43758.5f;
        return value - MathF.Floor(value);
    }
}
