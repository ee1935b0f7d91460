using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Pets;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero.Lantern;

// What shows on monsters and on the hero for as long as it lasts.
public sealed partial class HeroLanternPower
{
    private static readonly Color Dizzy = new(1, 0.88f, 0.38f);

    /// <summary>Where marks hang over a foe.</summary>
    internal static Vector2 Head(IEnemy foe) => foe.Position + new Vector2(0, foe.Height + (foe.IsBoss ? 0.4f : 0.34f));

    private void Mark(LanternFx fx)
    {
        var all = Monster.Active;
        for (var i = 0; i < all.Count; i++)
        {
            var one = all[i];
            if (one.IsDead) continue;
            if (one.Stunned) Stars(fx, Head(one) + new Vector2(0, power?.Over(one) ?? 0));
            if (one.IsFrozen)
            {
                fx.Put(LanternSprites.Ice, one.Position - new Vector2(0, 0.04f), MathF.Max(0.6f, 2.6f * one.Radius),
                    MathF.Max(0.72f, 1.05f * one.Height), Color.White, DrawOrders.FlyingLanternEffects + 2);
            }
        }
        power?.MarkFoes(fx);
        if (!HeroPets.Hidden && Health is not { IsDown: true }) power?.MarkHero(fx);
    }

    private static void Stars(LanternFx fx, Vector2 head)
    {
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(Clock.Time.GetAngle(7) + 2.09f * i);
            fx.Put(LanternSprites.Star, head + new Vector2(0.28f * cos, 0.07f * sin), 0.15f, 0, Dizzy,
                DrawOrders.FlyingLanternEffects + 3);
        }
    }
}
