using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Frost;

// Lines on the ground show where each statue looks; a light over the heart counts those that look right.
internal sealed partial class FrostShrines
{
    private const float LineFrom = 50, LineStep = 20, LineEnd = 3.2f * CellPx;
    private const float LightSec = 5, LightFade = 1.5f;
    private const float HeartTop = 170;

    private static readonly Color Frosty = Color.FromBytes(180, 230, 255), Right = Color.FromBytes(124, 240, 255), Wrong = Color.FromBytes(220, 240, 255),
        Tip = Color.Parse("#e6f6ff"), PipRim = Color.Parse("#14243a"), PipOn = Color.Parse("#7cf0ff"), PipOff = Color.Parse("#2a4a60"),
        Flake = Color.FromBytes(234, 255, 255), Asleep = Color.FromBytes(132, 150, 176), LineRim = Color.Parse("#2a64a0").WithAlpha(0.6f);

    /// <summary>Light that falls on ice must be bluer than it, or all turns white.</summary>
    private static readonly Color Deep = Color.FromBytes(40, 110, 220);

    private static readonly Color MapAwake = Color.Parse("#7cc8ff"), MapAsleep = Color.Parse("#4a6478");

    public override void Draw(BossPaint paint)
    {
        foreach (var q in shrines)
            if (Shown(q.At)) Draw(paint, q);
    }

    public override void AddLights()
    {
        foreach (var q in shrines)
            if (IsAwake(q.M) && Shown(q.At)) Light(q.At + new Vector2(0, 2), 420, 0.9f);
    }

    public override void AddMarks(List<FieldShrines.Mark> list, bool world)
    {
        foreach (var q in shrines)
        {
            if (!Seen(q.At)) continue;
            list.Add(IsAwake(q.M) ? new(q.At, world ? MapAwake : Cold) : new(q.At, MapAsleep, Loc.Get("shrine_mark_frost")));
        }
    }

    private void Draw(BossPaint paint, FrostQ q)
    {
        var (x, y) = (q.At.X * CellPx, q.At.Y * CellPx);
        var awake = IsAwake(q.M);
        var aligned = awake ? q.St.Count : q.Aligned;
        if (!awake)
            foreach (var statue in q.St) DrawLook(paint.Floor, statue);

        var on = Standing(paint, q.At, HeartTop);
        if (awake) on.Glow(x, y + 80, 300, Frosty, 0.16f);
        on.Thing("shrine-frost-pedestal", "pedestal", x, y - 5);
        for (var i = 0; i < q.St.Count; i++)
        {
            var (px, py) = (x + 35 * (i - (q.St.Count - 1) / 2f), y + 20);
            on.Rect(px - 7.5f, py - 7.5f, 15, 15, PipRim);
            on.Rect(px - 4.5f, py - 4.5f, 9, 9, i < aligned ? PipOn : PipOff);
            if (i < aligned) on.Glow(px, py, 24, Frosty, 0.5f);
        }
        if (!awake)
        {
            on.Thing("shrine-frost-crystal-awake", "heart-0", x, y + 75, tint: Asleep);
            if (aligned > 0) Gleam(x, y + 100, Frosty, 0.2f + 0.1f * aligned);
            return;
        }
        var foot = y + 75 - 8 * Time.GetWave(2.2f);
        on.Glow(x, foot + 50, 120, Frosty, 0.5f);
        on.Thing("shrine-frost-crystal-awake", "heart-1", x, foot);
        DrawLight(on, x, y, Time - q.WokenAt);
        DrawSpirit(on, x, y, Time - q.WokenAt);
        Gleam(x, y + 100, Deep, 0.9f);
    }

    /// <summary>A line that ends at the heart, or an arrow that points past it.</summary>
    private void DrawLook(BossPaint.Layer floor, Statue statue)
    {
        var (x, y) = (statue.At.X * CellPx, statue.At.Y * CellPx + 6);
        var (sin, cos) = MathF.SinCos(FDIR[statue.D]);
        var end = statue.Aligned ? Vector2.Distance(statue.At, statue.Q.At) * CellPx - LineFrom : LineEnd;
        for (var v = LineFrom; v < end; v += LineStep)
        {
            var color = statue.Aligned ? Right.WithAlpha(0.6f + 0.35f * Time.GetWave(6, -0.03f * v)) : Wrong.WithAlpha(0.45f);
            var (dx, dy) = (Snap(x + cos * v), Snap(y + sin * v));
            // Ice is as bright as the lines.
            floor.Rect(dx - 7, dy - 4.5f, 14, 9, LineRim);
            floor.Rect(dx - 5, dy - 2.5f, 10, 5, color);
        }
        if (statue.Aligned) return;
        var (tip, along, side) = (new Vector2(x + cos * end, y + sin * end), new Vector2(cos, sin), new Vector2(-sin, cos));
        var (a, b, c) = (tip + 14 * along, tip - 6 * along + 11 * side, tip - 6 * along - 11 * side);
        floor.Tri(a.X, a.Y, b.X, b.Y, c.X, c.Y, Tip);
    }

    private void DrawLight(BossPaint.Layer on, float x, float y, float since)
    {
        if (since >= LightSec) return;
        var clear = MathF.Min(1, (LightSec - since) / LightFade);
        on.Pillar(x, y + 40, 120 + 8 * Time.GetWave(3), 620, Frosty, 0.34f * clear);
        for (var i = 0; i < 12; i++)
        {
            var up = Time.GetCycleProgress(0.35f, i / 12f);
            var (fx, fy, color) = (Snap(x + 80 * Time.GetWave(1, 2.3f * i)), Snap(y + 40 + 520 * up), Flake.WithAlpha(0.9f * clear * (1 - up)));
            on.Rect(fx, fy - 5, 5, 5, color);
            on.Rect(fx - 5, fy - 10, 15, 5, color);
            on.Rect(fx, fy - 15, 5, 5, color);
        }
    }

    private void DrawSpirit(BossPaint.Layer on, float x, float y, float since)
    {
        var (bob, clear) = (6 * Time.GetWave(2.4f), Math.Clamp(1.2f * since, 0, 1));
        on.Glow(x, y + 330 - bob, 100, Frosty, 0.5f * clear);
        on.Thing("bless-spirit-frost", "frost-spirit", x, y + 280 - bob, clear);
    }
}
