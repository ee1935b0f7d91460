using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Sanctuary;

// A dark field of nine cells, the card over the hero's head, and the light that falls.
public sealed partial class SanctuaryBrain
{
    private const float CardSize = 186, CardCell = 50, CardEdge = 18, HeroTall = 118;

    private static readonly Color Starlight = new(0.9f, 0.82f, 1), NightSky = new(0.05f, 0.03f, 0.13f), Charge = new(1, 0.35f, 0.47f),
        Burnt = new(0.16f, 0.06f, 0.12f), Glowing = new(1, 0.75f, 0.47f), CardBack = new(0.08f, 0.05f, 0.19f, 0.9f),
        CardRim = C("#c49bff"), CardGlow = C("#ffe27a"), Pillar = new(1, 0.9f, 0.98f), PillarEdge = new(0.77f, 0.61f, 1),
        Blood = new(1, 0.19f, 0.31f), Count = C("#ffe27a"), CountLast = C("#ff7b6b");

    private static void PaintBurnt(BossPaint.Layer layer, SkyState s)
    {
        ClipOn(layer);
        foreach (var mark in s.Fx)
        {
            var d = MathF.Max(1 - mark.T / SkyScorch, 0);
            if (d <= 0) continue;
            FillRect(layer, Area.Left + mark.Cell.X * CW, Area.Bottom + mark.Cell.Y * CH, CW, CH, Burnt.Fade(0.55f * d));
            foreach (var crack in mark.Cracks) layer.Polyline(crack, 4, Glowing.Fade(0.8f * d));
        }
        ClipOff(layer);
    }

    private void PaintSkyFloor(BossPaint.Layer layer, SkyState s)
    {
        if (B.State == "sky" && s.LandAt > 0 && s.T >= s.LandAt - SkyLandWarn)
            PaintWarning(layer, Landing, 1 - (s.LandAt - s.T) / SkyLandWarn);
        if (s.Done < SkyBlows) PaintCharge(layer, s, FireAt(s.Done) - s.T);
        PaintGrid(layer, Clamp(2 * s.T, 0, 1) * (s.Done < SkyBlows ? 1 : MathF.Max(1 - (s.T - s.Fired) / SkyFlash, 0)));
    }

    /// <summary>All cells tremble but the one that will be spared.</summary>
    private void PaintCharge(BossPaint.Layer layer, SkyState s, float left)
    {
        if (left >= SkyCharge) return;
        var w = 1 - left / SkyCharge;
        for (var x = 0; x < 3; x++)
            for (var y = 0; y < 3; y++)
                if ((x, y) != s.Plan[s.Done])
                    FillRect(layer, Area.Left + x * CW + 4 * w * Time.GetWave(90, 3 * y + 7 * x), Area.Bottom + y * CH, CW, CH,
                        Charge.Fade(0.18f * w));
    }

    private static void PaintGrid(BossPaint.Layer layer, float alpha)
    {
        if (alpha <= 0) return;
        var line = Starlight.Fade(alpha);
        layer.StrokeRoundRect(0, 0, 0, Area.Left, Area.Bottom, Area.Width, Area.Height, 0, 6, line);
        for (var i = 1; i < 3; i++)
        {
            layer.Line(Area.Left + i * CW, Area.Bottom, Area.Left + i * CW, Area.Top, 6, line);
            layer.Line(Area.Left, Area.Bottom + i * CH, Area.Right, Area.Bottom + i * CH, 6, line);
        }
    }

    private void PaintSkyOver(BossPaint.Layer layer)
    {
        if (sky == null && B.State != "skyOut") return;
        var night = B.State switch { "skyOut" => 1 - B.T / SkyVanish, "skyIn" => MathF.Max(B.T / BlinkIn, 0), _ => 1 };
        Everywhere(layer, NightSky.Fade(0.42f * night));
        if (sky == null) return;
        if (sky.T - sky.Fired < SkyFlash) PaintBlow(layer, sky.Plan[sky.Done - 1], sky.T - sky.Fired);
        PaintCard(layer, sky);
        if (sky.Done >= SkyBlows || sky.T < SkyGrid || B.Over) return;
        var left = FireAt(sky.Done) - sky.T;
        layer.Text(((int)MathF.Ceiling(left)).ToString(), Hx + 64, Hy + 73.16f, 60, left < 1 ? CountLast : Count);
    }

    /// <summary>Pillars of light on all cells but one.</summary>
    /// <param name="layer">Above the field.</param>
    /// <param name="spared">The dark one.</param>
    /// <param name="b">Seconds since the blow.</param>
    private static void PaintBlow(BossPaint.Layer layer, (int X, int Y) spared, float b)
    {
        var (h, w, e) = (MathF.Min(b / 0.12f, 1) * (CH + 1600), 1 - 0.25f * b / SkyFlash, 1 - b / SkyFlash * (b / SkyFlash));
        var (foot, body, top) = (Color.White.Fade(0.95f * e), Pillar.Fade(0.55f * e), Color.White.Fade(0));
        for (var x = 0; x < 3; x++)
        {
            // From the back to the front.
            for (var y = 2; y >= 0; y--)
            {
                if ((x, y) == spared) continue;
                float x0 = Area.Left + x * CW + (1 - w) * CW / 2, x1 = x0 + w * CW, y0 = Area.Bottom + y * CH, ym = y0 + 0.35f * h;
                layer.QuadG(new(x0, y0), new(x1, y0), new(x1, ym), new(x0, ym), foot, foot, body, body);
                layer.QuadG(new(x0, ym), new(x1, ym), new(x1, y0 + h), new(x0, y0 + h), body, body, top, top);
                FillRect(layer, x0 - 10, y0, 10, h, PillarEdge.Fade(0.35f * e));
                FillRect(layer, x1, y0, 10, h, PillarEdge.Fade(0.35f * e));
            }
        }
        Everywhere(layer, Color.White.Fade(0.9f * MathF.Max(1 - b / 0.22f, 0)));
        Everywhere(layer, Blood.Fade(0.35f * MathF.Max(1 - 2 * b, 0)));
    }

    /// <summary>The plan, laid out like the floor.</summary>
    private void PaintCard(BossPaint.Layer layer, SkyState s)
    {
        const float From = SkyGrid + SkyFadeFrom, Fade = SkyFadeTo - SkyFadeFrom;
        var alpha = Clamp(2 * s.T, 0, 1) * Clamp(1 - (s.T - From) / Fade, 0, 1);
        if (alpha <= 0) return;
        layer.Alpha = alpha;
        var (px, py) = (Hx - CardSize / 2, Hy + HeroTall + 34);
        layer.RoundRect(0, 0, 0, px, py, CardSize, CardSize, 18, CardBack);
        layer.StrokeRoundRect(0, 0, 0, px, py, CardSize, CardSize, 18, 4, CardRim);
        var (left, low) = (px + CardEdge, py + CardEdge);
        for (var i = 1; i < 3; i++)
        {
            layer.Line(left + i * CardCell, low, left + i * CardCell, low + 3 * CardCell, 2, Starlight.Fade(0.25f));
            layer.Line(left, low + i * CardCell, left + 3 * CardCell, low + i * CardCell, 2, Starlight.Fade(0.25f));
        }
        for (var i = 0; i < 9; i++)
        {
            var cell = (X: i / 3, Y: i % 3);
            var (x, y) = (left + (cell.X + 0.5f) * CardCell, low + (cell.Y + 0.5f) * CardCell);
            var nth = Array.IndexOf(s.Plan, cell);
            if (nth < 0)
            {
                layer.Star(x, y, 7, Starlight.Fade(0.4f), 0.45f, 4);
                continue;
            }
            layer.RadialOval(x, y, 40, 40, CardGlow.Fade(0.45f + 0.15f * Time.GetWave(8, nth)), CardGlow.Fade(0));
            layer.Sprite(starArt, x, y, 47, Color.White, anchorY: 0.5f);
            layer.Text((nth + 1).ToString(), x + 14, y + 10, 24, Color.White);
        }
        layer.Alpha = 1;
    }

    private static void Everywhere(BossPaint.Layer layer, Color col) => FillRect(layer, -3000, -3000, 9000, 9000, col);
}
