using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Frost;

// Lines on the ground show where each statue looks; a light over the heart counts those that look right.
internal sealed partial class FrostShrines
{
    private const float LineStart = 50, LineSpacing = 20, ArrowEnd = 3.2f * CellPx;
    private const float LightTime = 5, LightFadeTime = 1.5f;
    private const float HeartHeight = 170;

    private static readonly Color Frosty = Color.FromBytes(180, 230, 255), Right = Color.FromBytes(124, 240, 255), Wrong = Color.FromBytes(220, 240, 255),
        Tip = Color.Parse("#e6f6ff"), PipRim = Color.Parse("#14243a"), PipOn = Color.Parse("#7cf0ff"), PipOff = Color.Parse("#2a4a60"),
        Flake = Color.FromBytes(234, 255, 255), Asleep = Color.FromBytes(132, 150, 176), LineRim = Color.Parse("#2a64a0").WithAlpha(0.6f);

    /// <summary>Light that falls on ice must be bluer than it, or all turns white.</summary>
    private static readonly Color Deep = Color.FromBytes(40, 110, 220);

    private static readonly Color MapAwake = Color.Parse("#7cc8ff"), MapAsleep = Color.Parse("#4a6478");

    public override void Draw(BossPaint paint)
    {
        foreach (var q in shrines)
            if (IsVisible(q.Position)) Draw(paint, q);
    }

    public override void AddLights()
    {
        foreach (var q in shrines)
            if (IsAwake(q.Map) && IsVisible(q.Position)) AddLight(q.Position + new Vector2(0, 2), 420, 0.9f);
    }

    public override void AddMapMarks(List<FieldShrines.Mark> list, bool world)
    {
        foreach (var q in shrines)
        {
            if (!IsSeen(q.Position)) continue;
            list.Add(IsAwake(q.Map) ? new(q.Position, world ? MapAwake : Cold) : new(q.Position, MapAsleep, Loc.Get("shrine_mark_frost")));
        }
    }

    private void Draw(BossPaint paint, FrostShrine q)
    {
        var (x, y) = (q.Position.X * CellPx, q.Position.Y * CellPx);
        var awake = IsAwake(q.Map);
        var aligned = awake ? q.Statues.Count : q.AlignedCount;
        if (!awake)
            foreach (var statue in q.Statues) DrawSightLine(paint.Floor, statue);

        var on = GetStandingLayer(paint, q.Position, HeartHeight);
        if (awake) on.Glow(x, y + 80, 300, Frosty, 0.16f);
        on.StandingSprite("shrine-frost-pedestal", "pedestal", x, y - 5);
        for (var i = 0; i < q.Statues.Count; i++)
        {
            var (px, py) = (x + 35 * (i - (q.Statues.Count - 1) / 2f), y + 20);
            on.Rect(px - 7.5f, py - 7.5f, 15, 15, PipRim);
            on.Rect(px - 4.5f, py - 4.5f, 9, 9, i < aligned ? PipOn : PipOff);
            if (i < aligned) on.Glow(px, py, 24, Frosty, 0.5f);
        }
        if (!awake)
        {
            on.StandingSprite("shrine-frost-crystal-awake", "heart-0", x, y + 75, tint: Asleep);
            if (aligned > 0) AddGleam(x, y + 100, Frosty, 0.2f + 0.1f * aligned);
            return;
        }
        var foot = y + 75 - 8 * Time.GetWave(2.2f);
        on.Glow(x, foot + 50, 120, Frosty, 0.5f);
        on.StandingSprite("shrine-frost-crystal-awake", "heart-1", x, foot);
        DrawLight(on, x, y, Time - q.WokenAt);
        DrawSpirit(on, x, y, Time - q.WokenAt);
        AddGleam(x, y + 100, Deep, 0.9f);
    }

    /// <summary>A line that ends at the heart, or an arrow that points past it.</summary>
    private void DrawSightLine(BossPaint.Layer floor, Statue statue)
    {
        var (x, y) = (statue.Position.X * CellPx, statue.Position.Y * CellPx + 6);
        var (sin, cos) = MathF.SinCos(FacingAngles[statue.Facing]);
        var end = statue.IsAligned ? Vector2.Distance(statue.Position, statue.Shrine.Position) * CellPx - LineStart : ArrowEnd;
        for (var v = LineStart; v < end; v += LineSpacing)
        {
            var color = statue.IsAligned ? Right.WithAlpha(0.6f + 0.35f * Time.GetWave(6, -0.03f * v)) : Wrong.WithAlpha(0.45f);
            var (dx, dy) = (SnapToArtPixel(x + cos * v), SnapToArtPixel(y + sin * v));
            // Ice is as bright as the lines.
            floor.Rect(dx - 7, dy - 4.5f, 14, 9, LineRim);
            floor.Rect(dx - 5, dy - 2.5f, 10, 5, color);
        }
        if (statue.IsAligned) return;
        var (tip, along, side) = (new Vector2(x + cos * end, y + sin * end), new Vector2(cos, sin), new Vector2(-sin, cos));
        var (a, b, c) = (tip + 14 * along, tip - 6 * along + 11 * side, tip - 6 * along - 11 * side);
        floor.Tri(a.X, a.Y, b.X, b.Y, c.X, c.Y, Tip);
    }

    private void DrawLight(BossPaint.Layer on, float x, float y, float since)
    {
        if (since >= LightTime) return;
        var clear = MathF.Min(1, (LightTime - since) / LightFadeTime);
        on.Pillar(x, y + 40, 120 + 8 * Time.GetWave(3), 620, Frosty, 0.34f * clear);
        for (var i = 0; i < 12; i++)
        {
            var up = Time.GetCycleProgress(0.35f, i / 12f);
            var (fx, fy, color) = (SnapToArtPixel(x + 80 * Time.GetWave(1, 2.3f * i)), SnapToArtPixel(y + 40 + 520 * up), Flake.WithAlpha(0.9f * clear * (1 - up)));
            on.Rect(fx, fy - 5, 5, 5, color);
            on.Rect(fx - 5, fy - 10, 15, 5, color);
            on.Rect(fx, fy - 15, 5, 5, color);
        }
    }

    private void DrawSpirit(BossPaint.Layer on, float x, float y, float since)
    {
        var (bob, clear) = (6 * Time.GetWave(2.4f), Math.Clamp(1.2f * since, 0, 1));
        on.Glow(x, y + 330 - bob, 100, Frosty, 0.5f * clear);
        on.StandingSprite("bless-spirit-frost", "frost-spirit", x, y + 280 - bob, clear);
    }
}
