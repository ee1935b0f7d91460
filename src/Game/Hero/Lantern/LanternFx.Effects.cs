using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern;

// Waves, bursts and sparks, as several powers use them.
public sealed partial class LanternFx
{
    /// <summary>Rings that spread over the ground.</summary>
    public void Wave(Vector2 at, float radius, Color col, float life)
    {
        var wave = Spawn(life, PaintWave);
        (wave.At, wave.Size, wave.Color) = (at, radius, col);
    }

    /// <summary>A ring and a glow in the air.</summary>
    public void Burst(Vector2 at, float radius, Color col, float life)
    {
        var burst = Spawn(life, PaintBurst);
        (burst.At, burst.Size, burst.Color) = (at, radius, col);
    }

    /// <summary>Small pictures that fly off to all sides, a little more upwards.</summary>
    public void Scatter(Sprite s, Vector2 at, int n, float size, float speed, float gravity, float life, Color tint)
    {
        var r = Rand.Looks;
        for (var i = 0; i < n; i++)
        {
            var (sin, cos) = MathF.SinCos((r.NextShare * 0.6f + i) / n * MathF.Tau);
            var one = Spawn(life, PaintScattered);
            one.Sprite = s;
            one.At = at;
            one.Size = size;
            one.Color = tint;
            one.Speed = new Vector2(cos, 0.8f * sin + 0.35f) * speed * r.NextFloat(0.7f, 1.1f);
            (one.A, one.B) = (gravity, r.NextFloat(-360, 360));
        }
    }

    private static void OnGround(LanternFx fx, Sprite s, Vector2 at, float w, Color color, bool light = false) =>
        fx.Put(s, at, w, w * GameUnits.GroundYScale, color, DrawOrders.LanternGroundEffects, light);

    private static void PaintWave(LanternFx fx, Piece p)
    {
        var (k, left) = (1 - MathF.Pow(1 - p.K, 3), 1 - p.K);
        for (var i = 0; i < 3; i++)
        {
            var color = i == 0 ? Color.Lerp(p.Color, Color.White, 0.7f) : p.Color;
            OnGround(fx, LanternSprites.Ring, p.At, 2 * p.Size * k * (1 - 0.11f * i), color.WithAlpha(left * (0.85f - 0.19f * i)));
        }
        OnGround(fx, LanternSprites.Glow, p.At, 2.1f * p.Size * k, p.Color.WithAlpha(0.35f * left), light: true);
    }

    private static void PaintBurst(LanternFx fx, Piece p)
    {
        var left = 1 - p.K;
        var ring = 2 * p.Size * (0.2f + 0.8f * (1 - left * left));
        fx.Put(LanternSprites.Ring, p.At, ring, ring, p.Color.WithAlpha(left), DrawOrders.FlyingLanternEffects, light: true);
        var glow = 2 * p.Size * (0.3f + 0.7f * p.K);
        fx.Put(LanternSprites.Glow, p.At, glow, glow, p.Color.WithAlpha(0.45f * left), DrawOrders.FlyingLanternEffects, light: true);
    }

    private static void PaintScattered(LanternFx fx, Piece p)
    {
        var at = p.At + p.Speed * p.T - new Vector2(0, p.A * p.T * p.T / 2);
        fx.Put(p.Sprite, at, 0, p.Size * (1 - 0.3f * p.K), p.Color.WithAlpha(1 - p.K * p.K), DrawOrders.FlyingLanternEffects,
            degrees: p.B * p.T);
    }
}
