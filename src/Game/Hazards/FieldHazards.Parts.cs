using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hazards;

// Dust, splinters, spores and sparks.
public sealed partial class FieldHazards
{
    private const int MostParts = 400;

    /// <summary>The oldest first.</summary>
    private readonly List<Part> parts = [];

    /// <summary>A burst that spreads along the ground.</summary>
    /// <param name="x">Around this point.</param>
    /// <param name="y">Around this point.</param>
    /// <param name="cols">Taken in turn.</param>
    /// <param name="n">How many.</param>
    /// <param name="v">How fast they fly apart, in pixels a second.</param>
    /// <param name="up">How fast they rise besides.</param>
    /// <param name="g">Pulls them down.</param>
    /// <param name="life">In seconds, about.</param>
    /// <param name="spread">How far apart they start.</param>
    /// <param name="soft">Round and fading, else hard squares.</param>
    private void PuffPx(float x, float y, Color[] cols, int n, float v, float up = 0, float g = 0, float life = 0.5f,
        float spread = 10, bool soft = false)
    {
        for (var i = 0; i < n; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * Rand.Looks.NextShare);
            var speed = (0.8f * Rand.Looks.NextShare + 0.4f) * v;
            parts.Add(new Part
            {
                X = x + (Rand.Looks.NextShare - 0.5f) * spread,
                Y = y + (Rand.Looks.NextShare - 0.5f) * spread * FY,
                Vx = cos * speed,
                Vy = sin * speed * FY + up,
                G = g,
                Life = (0.6f * Rand.Looks.NextShare + 0.6f) * life,
                C = cols[i % cols.Length],
                Soft = soft,
                S = Rand.Looks.RollChance(0.3f) ? 2 : 1,
            });
        }
    }

    /// <summary>One dot, of any of the colours.</summary>
    private void Puff1(float x, float y, Color[] cols, float v, float up = 0, float life = 0.5f, float spread = 10, bool soft = false)
    {
        PuffPx(x, y, cols, 1, v, up, 0, life, spread, soft);
        CollectionsMarshal.AsSpan(parts)[^1].C = cols[Rand.Looks.NextInt(0, cols.Length)];
    }

    /// <summary>One dot that glides to a point.</summary>
    private void Glide(float x, float y, float toX, float toY, Color col, float life) =>
        parts.Add(new Part { X = x, Y = y, To = true, ToX = toX, ToY = toY, C = col, Life = life, S = 1 });

    private void StepParts()
    {
        var k = MathF.Min(1, 8 * dt0);
        var all = CollectionsMarshal.AsSpan(parts);
        var kept = 0;
        for (var i = 0; i < all.Length; i++)
        {
            var p = all[i];
            if (p.To)
            {
                p.X += (p.ToX - p.X) * k;
                p.Y += (p.ToY - p.Y) * k;
            }
            else
            {
                p.X += p.Vx * dt0;
                p.Y += p.Vy * dt0;
                p.Vy -= p.G * dt0;
            }
            p.Life -= dt0;
            if (p.Life > 0) all[kept++] = p;
        }
        parts.RemoveRange(kept, parts.Count - kept);
        if (kept > MostParts) parts.RemoveRange(0, kept - MostParts);
    }

    private void DrawParts()
    {
        foreach (ref readonly var p in CollectionsMarshal.AsSpan(parts))
        {
            if (!Shown(p.X, p.Y)) continue;
            if (p.Soft)
            {
                var d = (p.S + 0.4f) * Dot;
                Disc(p.X + d / 2, p.Y + d / 2, d, d, p.C.Fade(Math.Clamp(3 * p.Life, 0, 1) * 0.8f), OrderParts);
            }
            else Rect(MathF.Round(p.X), MathF.Round(p.Y), p.S * Dot, p.S * Dot, p.C, OrderParts);
        }
    }

    private struct Part
    {
        public float X, Y, Vx, Vy, G, Life;
        public Color C;
        public int S;
        public bool Soft, To;
        public float ToX, ToY;
    }
}
