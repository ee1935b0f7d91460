using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>A bee circles over the hero and stings whoever is nearest.</summary>
public sealed class HoneyPower : LanternPower
{
    private static readonly Color Number = Color.FromBytes(255, 224, 96), Sting = new(1, 0.88f, 0.35f);

    private Vector2 bee;
    private bool placed;
    private float angle, wait;

    public override void Step(float dt)
    {
        angle = (angle + 2.2f * dt) % MathF.Tau;
        var goal = Feet + new Vector2(0.72f * MathF.Cos(angle), 1.15f + 0.16f * MathF.Sin(2 * angle));
        bee = placed ? Vector2.Lerp(bee, goal, 1 - MathF.Exp(-6 * dt)) : goal;
        placed = true;
        if (Down || (wait -= dt) > 0) return;
        wait = MathF.Max(Row.AbTime, 0.2f);
        if (Nearest() is not { } foe || LanternFx.Get()?.Spawn(0.25f, Paint, Fly) is not { } sting) return;
        (sting.At, sting.Foe, sting.Number) = (bee, foe, Damage(Row.AbValue));
        GameSfx.Play("stingShot", 1.4f);
    }

    public override void Carried(Vector2 way) => bee += way;

    public override void MarkHero(LanternFx fx)
    {
        if (!placed) return;
        fx.Put(LanternSprites.Bee, bee, 0.42f, 0, Color.White, DrawOrders.HeroMarks + 4,
            degrees: 6 * Clock.Time.GetWave(13), flip: MathF.Sin(angle) > 0);
    }

    /// <summary>A boss only when no monster is in reach.</summary>
    private IEnemy? Nearest()
    {
        IEnemy? nearest = null;
        var least = Row.AbRange;
        for (var i = 0; i < Enemies.All.Count; i++)
        {
            var foe = Enemies.All[i];
            if (!foe.CanBeHit) continue;
            var far = Vector2.Distance(foe.Position, Feet);
            if (foe.IsBoss) nearest ??= far <= Row.AbRange + foe.Radius ? foe : null;
            else if (far < least) (nearest, least) = (foe, far);
        }
        return nearest;
    }

    private static void Fly(LanternFx fx, Piece sting)
    {
        if (sting.T >= sting.Life && sting.Foe is { CanBeHit: true } foe)
            foe.TakeDamage(new DamageInfo(sting.Number, sting.At) { Knockback = 0.2f, NumberColor = Number, IsMinor = true });
    }

    private static void Paint(LanternFx fx, Piece sting)
    {
        var aim = sting.Foe!.Position + new Vector2(0, sting.Foe.IsBoss ? 0.6f : sting.Foe.HitHeight);
        fx.Put(LanternSprites.Glow, Vector2.Lerp(sting.At, aim, sting.K), 0.22f, 0.22f, Sting,
            DrawOrders.FlyingLanternEffects + 2, light: true);
    }
}
