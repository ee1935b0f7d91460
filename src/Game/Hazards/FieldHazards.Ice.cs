using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Hazards;

// Ice that breaks under the hero, lanes down which a snowball rolls, statues that breathe cold.
public sealed partial class FieldHazards
{
    private const float CrackSec = 0.7f, HoleSec = 4, IceHolds = 1.2f;
    private const float LaneCycle = 4.5f, LaneWarns = 1, BallSpeed = 420, BallPush = 500, ArrowGap = 90;
    private const float StatueRest = 2.6f, ChargeSec = 0.8f, BreathSec = 1.2f, BreathReach = 360, FreezeSec = 1.5f;

    private static readonly Color IceSheet = C("#cfeaff"), IceRim = C("#8ab8e0"), IceCrack = C("#3a6aa0"), IceDeep = C("#1a3a6a"),
        Frost = Color.FromBytes(191, 232, 255), IceSpray = C("#9ad0f0"), Alarm = C("#ff5a5a"), LaneAlarm = Color.FromBytes(255, 90, 90), LaneArrow = C("#ff8a7a");
    private static readonly Color[] IceBreaks = Cols("#ffffff", "#bfe8ff", "#3a6aa0"), SnowTrail = Cols("#ffffff", "#cfe8ff"),
        SnowBreaks = Cols("#ffffff", "#cfe8ff", "#a8c8e8");

    private void StepThin(Hz h)
    {
        var d = Flat(h);
        switch (h.St)
        {
            case "ok" when inReach && d < 0.95f * h.R:
                Turn(h, "crack");
                break;
            case "crack" when h.T > CrackSec:
                Turn(h, "hole");
                PuffPx(h.X, h.Y + 6, IceBreaks, 12 + (int)MathF.Round(h.R / 8), 120, 60, 260, 0.6f, 0.6f * h.R);
                if (!inReach || d >= h.R) break;
                Hurt(8, h.X / CellPx, h.Y / CellPx);
                field!.Hero!.Root(IceHolds, RootKind.Ice);
                break;
            case "hole" when h.T > HoleSec:
                Turn(h, "ok");
                break;
        }
    }

    private void DrawThin(Hz h)
    {
        if (h.St == "hole")
        {
            DrawHole(h);
            return;
        }
        var cracks = h.St == "crack";
        Blob(h.X, h.Y, h.R, IceSheet, 0.55f, OrderBlob);
        Ring(h.X, h.Y, h.R, !cracks ? IceRim : Blink(12) ? Alarm : Frost);
        var on = At(OrderGround);
        Gleam(on, h.X - 0.5f * h.R, h.Y + 0.12f * h.R, 0.28f * h.R);
        Gleam(on, h.X - 0.28f * h.R, h.Y + 0.2f * h.R, 0.14f * h.R);
        var lines = cracks ? (int)(h.T / CrackSec * 6) + 4 : 3;
        for (var line = 0; line < lines; line++)
        {
            // Before it breaks there is no more than a flaw.
            var from = new Vector2(h.X, h.Y);
            var steps = (int)(Math.Max(4, MathF.Round(h.R / 9)) * (cracks ? 1 : 0.6f) * (0.7f + 0.3f * Hash(line + h.X)));
            for (var step = 1; step <= steps; step++)
            {
                var (sin, cos) = MathF.SinCos(2.39f * line + h.X + 0.8f * (Hash(7.7f * line + 3.1f * step) - 0.5f));
                var to = new Vector2(h.X + 8 * step * cos, h.Y + 8 * step * sin * FY);
                on.Line(from.X, from.Y, to.X, to.Y, step <= steps / 2 ? 4 : 2.5f, IceCrack);
                from = to;
            }
        }
    }

    private static void Gleam(BossPaint.Layer on, float x, float y, float length) =>
        on.Line(x, y, x + length, y + length, 4, Color.White.WithAlpha(0.75f));

    /// <summary>Dark water, on which pieces of the ice bob.</summary>
    private void DrawHole(Hz h)
    {
        Blob(h.X, h.Y, h.R, IceDeep, 0.95f, OrderBlob);
        Blob(h.X - 0.15f * h.R, h.Y + 4, 0.6f * h.R, IceCrack, 0.8f, OrderGround);
        Ring(h.X, h.Y, h.R, Frost);
        var on = At(OrderGround);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(0.7f + 1.7f * i);
            var (size, bob) = (0.13f * h.R + 2 * (i % 2), 1.5f * stT.GetWave(2.2f, 2 * i));
            var at = new Vector2(h.X + 0.58f * h.R * cos, h.Y + 0.58f * h.R * sin * FY + bob);
            on.Quad(at + new Vector2(-size, 0), at + new Vector2(-0.2f * size, 0.7f * size), at + new Vector2(size, 0.2f * size),
                at + new Vector2(0.3f * size, -0.6f * size), IceSheet);
        }
    }

    private void StepRoll(Hz h)
    {
        h.P = (stT + h.Off).GetCycleTime(LaneCycle);
        var since = h.P - LaneWarns;
        if (since > 0 && since < (h.X1 - h.X0) / BallSpeed)
        {
            h.Bx = h.X0 + BallSpeed * since;
            h.Rot = 9 * since;
            if (inReach && MathF.Abs(hx - h.Bx) < 50 && MathF.Abs(hy - h.Y) / FY < 46)
            {
                Hurt(10, h.Bx / CellPx - 0.5f, h.Y / CellPx);
                pushX += BallPush;
            }
            if (Rand.Looks.RollChance(20 * dt0)) Puff1(h.Bx - 30, h.Y, SnowTrail, 40, 40, 0.4f);
            return;
        }
        if (h.Bx > 0) PuffPx(h.X1, h.Y + 30, SnowBreaks, 16, 160, life: 0.6f, spread: 20);
        h.Bx = -1;
    }

    private void DrawRoll(Hz h)
    {
        if (h.P < LaneWarns)
        {
            Rect(h.X0, h.Y - 34, h.X1 - h.X0, 68, LaneAlarm.WithAlpha(Blink(10) ? 0.35f : 0.18f), OrderBlob);
            for (var x = h.X0 + stT.GetWrappedDistance(200, ArrowGap); x < h.X1 - 20; x += ArrowGap)
            {
                Rect(x, h.Y - 5, 15, 10, LaneArrow, OrderGround);
                At(OrderGround).Tri(x + 15, h.Y - 14, x + 15, h.Y + 14, x + 32, h.Y, LaneArrow);
            }
        }
        if (h.Bx <= 0) return;
        const float Size = 1.3f;
        ShadowAt(h.Bx, h.Y - 4, 12);
        var ball = Glyph("snowball");
        At(OrderThing, h.Bx, h.Y).Sprite(ball, h.Bx, h.Y + ball.Size.Y * CellPx * Size / 2, ball.Size.X * CellPx * Size, Color.White,
            -MathF.Floor(h.Rot) * MathF.PI / 2, 0.5f, 0.5f);
    }

    private void StepStatue(Hz h)
    {
        h.RotCd = MathF.Max(h.RotCd - dt0, 0);
        switch (h.St)
        {
            case "idle" when h.T > StatueRest:
                Turn(h, "charge");
                break;
            case "charge":
                if (Rand.Looks.RollChance(20 * dt0)) Glide(Around(h.X, 80), Around(h.Y + 60, 50), h.X + 20, h.Y + 56, Frost, 0.3f);
                if (h.T > ChargeSec) Turn(h, "breath");
                break;
            case "breath":
                Breathe(h);
                if (h.T <= BreathSec) break;
                Turn(h, "idle");
                h.Struck = false;
                break;
        }
    }

    private void Breathe(Hz h)
    {
        if (inReach && frozen <= 0 && !h.Struck && InBreath(h))
        {
            h.Struck = true;
            Hurt(6, h.X / CellPx, h.Y / CellPx);
            frozen = FreezeSec;
            field!.Hero!.Catch(FreezeSec, RootKind.Ice);
        }
        if (!Rand.Looks.RollChance(60 * dt0)) return;
        var (sin, cos) = MathF.SinCos(Around(h.Ang, 0.8f));
        var speed = 160 * Rand.Looks.NextShare + 260;
        parts.Add(new Part
        {
            X = h.X + 30 * MathF.Cos(h.Ang),
            Y = h.Y + 50,
            Vx = cos * speed,
            Vy = sin * speed * FY,
            Life = 0.9f,
            C = Rand.Looks.RollChance(0.5f) ? Color.White : IceSpray,
            S = Rand.Looks.RollChance(0.4f) ? 2 : 1,
        });
    }

    private bool InBreath(Hz h)
    {
        var way = GroundGeometry.Unsquash(new(hx - h.X, hy - h.Y));
        var off = MathF.IEEERemainder(MathF.Atan2(way.Y, way.X) - h.Ang, MathF.Tau);
        return MathF.Abs(off) < ConeHalf && way.Length() < BreathReach;
    }

    private void DrawStatue(Hz h)
    {
        var (sin, cos) = MathF.SinCos(h.Ang);
        var (x, y) = (h.X + 30 * cos, h.Y + 10);
        var charges = h.St == "charge";
        if (h.St == "breath") Cone(x, y, h.Ang, BreathReach, Frost.WithAlpha(0.22f));
        else if (charges)
        {
            var alarm = Blink(12) ? LaneAlarm.WithAlpha(0.8f) : Frost.WithAlpha(0.7f);
            for (var side = -1; side <= 1; side += 2)
            {
                (sin, cos) = MathF.SinCos(h.Ang + side * ConeHalf);
                Dashed(x, y, x + BreathReach * cos, y + BreathReach * sin * FY, 5, alarm, OrderGround, 10, 15);
            }
            WarnMark(h.X, h.Y + 104 + MarkPx);
        }
        ShadowAt(h.X, h.Y, 10);
        var shake = !charges ? 0 : Blink(30) ? 1 : -1;
        Quad(frostStatue ?? Glyph("statue"), new Vector2(h.X + shake, h.Y) / CellPx, Vector2.One, Color.White, OrderThing,
            flip: MathF.Cos(h.Ang) < -0.001f);
    }
}
