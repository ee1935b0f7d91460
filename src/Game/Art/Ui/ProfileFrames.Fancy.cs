using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

// The ten frames that always move.
public static partial class ProfileFrames
{
    private static readonly Color[]
        RainbowStops = Stops("#ff5a6a", "#ffb347", "#ffe66a", "#7ee08a", "#5ac8ff", "#9a7cff", "#ff5a6a"),
        BlazeStops = [H("#ffde6a"), H("#ff8a2a"), Rgba(220, 60, 20, 0)],
        Curtains = [Rgba(120, 255, 190, 0.75f), Rgba(140, 200, 255, 0.6f), Rgba(200, 140, 255, 0.5f)];

    /// <summary>The outline of a flame, filled anew for each.</summary>
    private static readonly List<Vector2> Flame = new(9);

    private static void Rainbow(Place p)
    {
        // The colours travel around.
        p.G.Ring(p.X, p.Y, p.R, 9 * p.U, p.T.GetAngle(1.2f), static (turned, a, _) => UiPainter.Grad(RainbowStops, Turn(a - turned) / TAU));
        p.Ring(2, "#ffffffaa");
        for (var k = 0; k < 3; k++) p.Star(p.At(p.T.GetAngle(1.6f) + TAU * k / 3, 5), 5 + 2 * p.T.GetWave(6, k), Color.White);
    }

    private static void Starry(Place p)
    {
        p.Ring(10, "#1f2a5c");
        p.Ring(2, "#8fa6ff");
        for (var k = 0; k < 14; k++)
        {
            var s = Swing(p.T.GetAngle(3) + 1.7f * k);
            p.Star(p.At(TAU * k / 14 + 0.2f, 5), 1.5f + 2.5f * s, Rgba(255, MathF.Truncate(230 + 25 * s), 170, 0.4f + 0.6f * s));
        }
        var c = p.T.GetCycleProgress(0.45f);
        if (c >= 0.35f) return;
        var head = p.At(1.6f * c / 0.35f - 2.4f, 14);
        var light = Color.White.Fade(1 - c / 0.35f);
        p.G.Line(head, head + new Vector2(-22, 10) * p.U, 3 * p.U, light, Color.White.Fade(0));
        p.Dot(head, 1.5f, light);
    }

    private static void Blaze(Place p)
    {
        for (var i = 0; i < 22; i++)
        {
            var angle = TAU * i / 22;
            var (sin, cos) = MathF.SinCos(angle);
            var foot = p.At(angle, 3);
            var side = 5 * p.U * new Vector2(sin, -cos);
            // Flames that point upwards are longer, and all lick upwards.
            var length = (8 + 10 * Swing(p.T.GetAngle(7) + 1.9f * i)) * (sin < 0 ? 1.3f : 0.7f);
            var tip = p.At(angle, 3 + length) - new Vector2(0, length * p.U / 2);
            Flame.Clear();
            Flame.Add(foot + side);
            UiPainter.Quad(Flame, foot + side, tip, foot - side);
            p.G.Fill(CollectionsMarshal.AsSpan(Flame), (Foot: foot, Way: tip - foot),
                static (f, q) => UiPainter.Grad(BlazeStops, Vector2.Dot(q - f.Foot, f.Way) / MathF.Max(f.Way.LengthSquared(), 0.001f)), foot);
        }
        p.Ring(6, "#c4471c");
        p.Ring(2, "#ffd36a");
    }

    private static void Aurora(Place p)
    {
        Span<Vector2> curtain = stackalloc Vector2[72];
        for (var j = 0; j < 3; j++)
        {
            for (var k = 0; k < 72; k++)
            {
                var a = TAU * k / 72;
                curtain[k] = p.At(a, 4 * j + 6 + 4 * p.T.GetWave(0.4f * j + 1.2f, 3 * a + j));
            }
            p.G.Stroke(curtain, (5 - j) * p.U, Curtains[j], closed: true, round: false);
        }
        p.Ring(3, "#2c4a5a");
    }

    private static void Sakura(Place p)
    {
        p.Ring(8, "#ffb6cf");
        p.Ring(2, "#d9668f");
        for (var k = 0; k < 9; k++)
        {
            var a = p.T.GetAngle(0.5f) + TAU * k / 9;
            var (x, y) = p.At(a, 6 + 4 * p.T.GetWave(2, k));
            p.G.Ellipse(x, y, 5.5f * p.U, 3.2f * p.U, p.T.GetAngle(2) + a + k, H(k % 2 == 1 ? "#ffd3e2" : "#ff9cc0"));
        }
    }

    private static void Thunder(Place p)
    {
        p.Ring(7, "#2a5fc8");
        var n = p.T.CountCycles(12);
        Span<Vector2> bolt = stackalloc Vector2[6];
        for (var k = 0; k < 3; k++)
        {
            var m = n + 7 * k;
            if (13L * m % 5 > 2) continue;
            for (var l = 0; l < 6; l++) bolt[l] = p.At(2.39f * m % TAU + 0.09f * l, (l % 2 == 0 ? 5 : 12) + 2 * ((m + l) % 3));
            p.G.Stroke(bolt, 2.6f * p.U, H("#d8f2ff"));
        }
        p.Ring(2, Rgba(200, 240, 255, 0.6f + 0.4f * p.T.GetWave(20)));
    }

    private static void CrystalCrown(Place p)
    {
        p.Ring(7, "#6a3fa0");
        p.Ring(2, "#eedcff");
        for (var k = 0; k < 7; k++)
        {
            var a = p.T.GetAngle(0.4f) + TAU * k / 7;
            var (x, y) = p.At(a, 6);
            var s = (7 + 2 * p.T.GetWave(3, k)) * p.U;
            p.G.Save();
            p.G.Translate(x, y);
            p.G.Rotate(a + MathF.PI / 2);
            ReadOnlySpan<Vector2> shard = [new(0, -1.3f * s), new(0.55f * s, 0), new(0, 0.7f * s), new(-0.55f * s, 0)];
            p.G.Fill(shard, Gems[k % 3]);
            p.G.Stroke(shard, 1.4f * p.U, H("#3a2060"), closed: true);
            p.G.Fill([new(0, -1.3f * s), new(-0.55f * s, 0), new(0, -0.2f * s)], H("#ffffff99"));
            p.G.Restore();
        }
    }

    private static void LavaSwirl(Place p)
    {
        p.Ring(9, "#3a1a20");
        for (var k = 0; k < 6; k++)
        {
            var from = p.T.GetAngle(1.4f) + TAU * k / 6;
            var color = H(k % 2 == 0 ? "#ffcf5a" : "#ff7a2a");
            p.G.Arc(p.X, p.Y, p.R + 4 * p.U, 4 * p.U, from, from + 0.55f, color);
            p.Dot(p.At(from, 4), 2, color);
            p.Dot(p.At(from + 0.55f, 4), 2, color);
        }
        for (var k = 0; k < 5; k++)
        {
            var e = p.T.GetCycleProgress(0.8f, k / 5f);
            p.Dot(p.At(1.3f * k + 1, 6 + 18 * e) - new Vector2(0, 10 * e * p.U), 2.4f, Rgba(255, MathF.Truncate(160 + 80 * (1 - e)), 60, 1 - e));
        }
    }

    private static void Wings(Place p)
    {
        for (var s = -1; s <= 1; s += 2)
        {
            p.G.Save();
            p.G.Translate(p.X + s * (p.R - 2 * p.U), p.Y - 6 * p.U);
            p.G.Scale(0.55f * s, 0.55f);
            p.G.Rotate(-0.25f * p.T.GetWave(5));
            for (var l = 0; l < 3; l++)
                p.Ellipse(new Vector2(10 + 6 * l, 7 * l - 6) * p.U, 16 - 3 * l, 5.5f, 0.35f * l - 0.5f, "#fff4cf", "#b8820f", 2);
            p.G.Restore();
        }
        p.Ring(8, GoldStops);
        p.Star(new Vector2(p.X, p.Y - p.R - 9 * p.U), 8 + 2 * p.T.GetWave(4), H("#ffe66a"));
    }

    private static void Paws(Place p)
    {
        p.Ring(8, "#ffcf9a");
        p.Ring(2, "#b06a3a");
        var (u, fur) = (p.U, H("#b06a3a"));
        for (var k = 0; k < 8; k++)
        {
            var a = p.T.GetAngle(0.7f) + TAU * k / 8;
            var (x, y) = p.At(a, 5);
            p.G.Save();
            p.G.Translate(x, y - 2 * u * MathF.Max(0, p.T.GetWave(6, 1.3f * k)));
            p.G.Rotate(a + MathF.PI / 2);
            p.G.Ellipse(0, 1.5f * u, 3.4f * u, 2.8f * u, 0, fur);
            p.Dot(new Vector2(-3, -2.5f) * u, 1.2f, fur);
            p.Dot(new Vector2(-1.1f, -4) * u, 1.2f, fur);
            p.Dot(new Vector2(1.1f, -4) * u, 1.2f, fur);
            p.Dot(new Vector2(3, -2.5f) * u, 1.2f, fur);
            p.G.Restore();
        }
    }

    /// <summary>Within one turn.</summary>
    private static float Turn(float angle) => angle - TAU * MathF.Floor(angle / TAU);
}
