using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern;

// Effects that several powers use: waves, bursts and flying sprites.
public sealed partial class LanternFx
{
    /// <summary>Shows rings that spread over the ground.</summary>
    public void Wave(Vector2 center, float radius, Color color, float duration)
    {
        var wave = Spawn(duration, PaintWave);
        (wave.Position, wave.Size, wave.Color) = (center, radius, color);
    }

    /// <summary>Shows a ring and a glow in the air.</summary>
    public void Burst(Vector2 center, float radius, Color color, float duration)
    {
        var burst = Spawn(duration, PaintBurst);
        (burst.Position, burst.Size, burst.Color) = (center, radius, color);
    }

    /// <summary>Shows small sprites that fly in all directions, a little more upwards than downwards.</summary>
    public void Scatter(Sprite sprite, Vector2 center, int count, float size, float speed, float gravity, float duration, Color color)
    {
        // The directions are spread evenly, but not exactly.
        var random = Rand.Visuals;
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos((random.NextFraction * 0.6f + i) / count * MathF.Tau);
            var piece = Spawn(duration, PaintScatteredSprite);
            piece.Sprite = sprite;
            piece.Position = center;
            piece.Size = size;
            piece.Color = color;
            piece.Velocity = new Vector2(cos, 0.8f * sin + 0.35f) * speed * random.NextFloat(0.7f, 1.1f);
            piece.Gravity = gravity;
            piece.SpinDegreesPerSecond = random.NextFloat(-360, 360);
        }
    }

    private static void PutOnGround(LanternFx fx, Sprite sprite, Vector2 center, float width, Color color, bool isAdditive = false) =>
        fx.Put(sprite, center, width, width * GameUnits.GroundYScale, color, DrawOrders.LanternGroundEffects, isAdditive);

    private static void PaintWave(LanternFx fx, Piece piece)
    {
        // The rings spread quickly at first. Each inner ring is 11 % smaller than the one around it, and less bright.
        var (spread, opacity) = (1 - MathF.Pow(1 - piece.Progress, 3), 1 - piece.Progress);
        for (var i = 0; i < 3; i++)
        {
            var color = i == 0 ? Color.Lerp(piece.Color, Color.White, 0.7f) : piece.Color;
            var width = 2 * piece.Size * spread * (1 - 0.11f * i);
            var ringOpacity = opacity * (0.85f - 0.19f * i);
            PutOnGround(fx, LanternSprites.Ring, piece.Position, width, color.WithAlpha(ringOpacity));
        }
        PutOnGround(fx, LanternSprites.Glow, piece.Position, 2.1f * piece.Size * spread, piece.Color.WithAlpha(0.35f * opacity), isAdditive: true);
    }

    private static void PaintBurst(LanternFx fx, Piece piece)
    {
        var opacity = 1 - piece.Progress;
        // The ring grows quickly at first, and the glow steadily.
        var ringGrowth = 1 - opacity * opacity;
        var ringSize = 2 * piece.Size * (0.2f + 0.8f * ringGrowth);
        fx.Put(LanternSprites.Ring, piece.Position, ringSize, ringSize, piece.Color.WithAlpha(opacity), DrawOrders.FlyingLanternEffects, isAdditive: true);
        var glowSize = 2 * piece.Size * (0.3f + 0.7f * piece.Progress);
        fx.Put(LanternSprites.Glow, piece.Position, glowSize, glowSize, piece.Color.WithAlpha(0.45f * opacity),
            DrawOrders.FlyingLanternEffects, isAdditive: true);
    }

    private static void PaintScatteredSprite(LanternFx fx, Piece piece)
    {
        var position = piece.Position + piece.Velocity * piece.Age - new Vector2(0, piece.Gravity * piece.Age * piece.Age / 2);
        fx.Put(piece.Sprite, position, SizeFromAspectRatio, piece.Size * (1 - 0.3f * piece.Progress),
            piece.Color.WithAlpha(1 - piece.Progress * piece.Progress),
            DrawOrders.FlyingLanternEffects, degrees: piece.SpinDegreesPerSecond * piece.Age);
    }
}
