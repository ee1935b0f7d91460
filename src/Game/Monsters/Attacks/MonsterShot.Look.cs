using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters.Attacks;

// Where it is seen, and what it leaves in the air.
public sealed partial class MonsterShot
{
    private const float WarnPx = 60, TrailGap = 0.045f;

    /// <summary>How much of an arc is behind it.</summary>
    private float Way => Math.Clamp(t / duration, 0, 1);

    private Vector2 Ground => lob ? Vector2.Lerp(from, to, Way) : pos;

    private float Above => lob ? z0 * (1 - Way) + height * MathF.Sin(MathF.PI * Way) : z;

    private void Appear(int shadowDots)
    {
        if (shadow != null) PixelSprites.SetShadow(shadow, shadowDots);
        Draw();
    }

    private void Draw()
    {
        Object.WorldPosition = Ground;
        if (body != null)
        {
            body.Object.Position = new Vector2(0, Above);
            body.Sprite = art?.Get(Angle(), lob ? 0 : (int)(rot * 0.8f) % 2);
        }
        if (lob) warn?.ShowPixel(to, big ? BigPx : WarnPx, Way);
    }

    /// <summary>Clockwise, like the pictures.</summary>
    private float Angle()
    {
        if (art!.spin) return MathF.Floor(lob ? t * 12 : rot) * MathF.PI / 4;
        if (!lob) return MathF.Atan2(-vel.Y, vel.X);
        var way = to - from;
        return MathF.Atan2(z0 - way.Y - MathF.Cos(MathF.PI * Way) * height * MathF.PI, way.X);
    }

    private void LeaveTrail(float dt)
    {
        if (art is not { trail: { Length: > 0 } colors } || FieldFx.Instance is not { } fx) return;
        trailT += dt;
        if (trailT <= TrailGap) return;
        trailT = 0;
        var at = Ground + new Vector2(Rand.Looks.NextFloat(-5, 5) / CellPx, Above + Rand.Looks.NextFloat(-5, 5) / CellPx);
        var speed = new Vector2(Rand.Looks.NextFloat(-6, 6), art.drip ? -20 : 14) / CellPx;
        fx.Dot(at, speed, art.drip ? 120 / CellPx : 0, Rand.Looks.NextFloat(0.22f, 0.37f), colors[Rand.Looks.NextInt(0, colors.Length)], 1);
    }

    private void Splash(int n) =>
        FieldFx.Instance?.Splash(pos + new Vector2(0, z), art is { trail: { Length: > 0 } colors } ? colors : Sparks, n);
}
