using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>A crescent flies ahead and cuts through all in its way.</summary>
public sealed class MoonPower : SwingPower
{
    private const float Speed = 9, High = 0.62f, Band = 0.8f, Size = 1.6f, StarEvery = 0.3f;

    /// <summary>From here on it grows and fades.</summary>
    private const float Late = 0.7f;

    private static readonly Color Number = Color.FromBytes(200, 212, 255), Light = new(0.66f, 0.75f, 1), Dust = new(0.85f, 0.82f, 1);

    protected override void Fire(Vector2 at)
    {
        if (LanternFx.Get() is not { } fx) return;
        var moon = fx.Spawn(Row.AbRange / Speed, Paint, Fly);
        moon.Side = Hero.Side;
        moon.At = Feet + new Vector2(0.4f * moon.Side, 0);
        moon.Number = Damage(Row.AbValue);
        fx.Burst(moon.At + new Vector2(0, High), 0.9f, Light, 0.3f);
        GameSfx.Play("swing", 1.4f);
        GameSfx.Play("magic", 1.3f);
    }

    private static void Fly(LanternFx fx, Piece moon)
    {
        var (old, now) = (moon.A, Speed * moon.T);
        moon.A = now;
        foreach (var foe in Enemies.FindAhead(moon.At, moon.Side, old, now, Band))
        {
            if (moon.Done.Contains(foe)) continue;
            moon.Done.Add(foe);
            var from = foe.Position - new Vector2(moon.Side, 0);
            foe.TakeDamage(new DamageInfo(moon.Number, from) { Knockback = 0.6f, NumberColor = Number, IsMinor = true });
            var middle = foe.Position + new Vector2(0, foe.HitHeight);
            fx.Burst(middle, 0.55f, Light, 0.3f);
            fx.Scatter(LanternSprites.Star, middle, 4, 0.14f, 1.8f, 0, 0.4f, Dust);
        }
        if ((int)(now / StarEvery) == (int)(old / StarEvery)) return;
        var r = Rand.Looks;
        var star = fx.Spawn(0.5f, PaintStar);
        star.At = moon.At + new Vector2((now - 0.25f) * moon.Side, High + r.NextFloat(-0.45f, 0.45f));
        star.Speed = new Vector2(-moon.Side * r.NextFloat(0.2f, 0.8f), r.NextFloat(-0.4f, 0.6f));
        star.Color = r.RollChance(0.4f) ? Color.White : Dust;
    }

    private static void Paint(LanternFx fx, Piece moon)
    {
        var far = Speed * moon.T;
        var late = MathF.Max(moon.K - Late, 0) / (1 - Late);
        var fade = 1 - late;
        const int Order = DrawOrders.FlyingLanternEffects;
        var glow = 2.1f * (1 + 0.25f * late);
        fx.Put(LanternSprites.Glow, Place(far), glow, glow, Light.WithAlpha(0.6f * fade), Order, light: true);
        for (var i = 1; i <= 3; i++)
        {
            var behind = Light.WithAlpha((0.5f - 0.13f * i) * fade);
            Put(MathF.Max(far - 0.28f * i, 0), Size * (1 - 0.06f * i), behind, 0, true);
        }
        var size = Size * (1 + 0.2f * late);
        Put(far, size, Color.White.WithAlpha(fade), 1, false);
        Put(far, size, Color.White.WithAlpha(0.45f * (0.5f + 0.5f * MathF.Sin(MathF.Tau * moon.T / 0.15f)) * fade), 2, true);

        Vector2 Place(float x) => moon.At + new Vector2(x * moon.Side, High);

        void Put(float x, float height, Color color, int over, bool light) =>
            fx.Put(LanternSprites.Moon, Place(x), 0, height, color, Order + over, light, flip: moon.Side < 0);
    }

    private static void PaintStar(LanternFx fx, Piece star) =>
        fx.Put(LanternSprites.Star, star.At + star.Speed * star.T, 0, 0.16f * (1 - 0.5f * star.K),
            star.Color.WithAlpha(1 - star.K), DrawOrders.FlyingLanternEffects + 2, light: true, degrees: 200 * star.T);
}
