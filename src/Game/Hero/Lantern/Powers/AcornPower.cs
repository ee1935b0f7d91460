using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>An acorn rolls ahead and makes whom it hits dizzy.</summary>
public sealed class AcornPower : SwingPower
{
    private const float Speed = 6, Band = 0.6f, PuffEvery = 0.35f;

    private static readonly Color Number = Color.FromBytes(224, 168, 96), Dust = new(0.63f, 0.47f, 0.31f);

    protected override void Fire(Vector2 at)
    {
        if (LanternFx.Get()?.Spawn(Row.AbRange / Speed, Paint, Roll) is not { } acorn) return;
        acorn.Side = Hero.Side;
        acorn.At = Feet + new Vector2(0.3f * acorn.Side, 0);
        (acorn.Number, acorn.B) = (Damage(Row.AbValue), Row.AbTime);
        GameSfx.Play("roll");
    }

    private static void Roll(LanternFx fx, Piece acorn)
    {
        var (old, now) = (acorn.A, Speed * acorn.T);
        acorn.A = now;
        foreach (var foe in Enemies.FindAhead(acorn.At, acorn.Side, old, now, Band))
        {
            if (acorn.Done.Contains(foe)) continue;
            acorn.Done.Add(foe);
            var from = foe.Position - new Vector2(acorn.Side, 0);
            foe.TakeDamage(new DamageInfo(acorn.Number, from) { IsHeavy = true, Knockback = 1.6f, NumberColor = Number, IsMinor = true });
            foe.StunFor(acorn.B);
        }
        if ((int)(now / PuffEvery) == (int)(old / PuffEvery)) return;
        fx.Spawn(0.35f, PaintDust).At = acorn.At + new Vector2((now - 0.2f) * acorn.Side, 0.05f);
    }

    private static void Paint(LanternFx fx, Piece acorn)
    {
        var far = Speed * acorn.T;
        fx.Put(LanternSprites.Acorn, acorn.At + new Vector2(far * acorn.Side, 0.3f), 0, 0.6f,
            Color.White.WithAlpha(MathF.Min((1 - acorn.K) / 0.15f, 1)), DrawOrders.FlyingLanternEffects,
            degrees: -far * acorn.Side / 0.3f * (180 / MathF.PI));
    }

    private static void PaintDust(LanternFx fx, Piece dust) =>
        fx.Put(LanternSprites.Glow, dust.At + new Vector2(0, 0.12f * dust.K), 0.3f + 0.2f * dust.K, 0.18f + 0.1f * dust.K,
            Dust.WithAlpha(0.45f * (1 - dust.K)), DrawOrders.LanternGroundEffects);
}
