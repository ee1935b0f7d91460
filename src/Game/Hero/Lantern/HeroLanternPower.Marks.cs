using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero.Pets;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero.Lantern;

// Draws the marks that enemies and the hero carry while a power affects them.
public sealed partial class HeroLanternPower
{
    private static readonly Color StunStarColor = new(1, 0.88f, 0.38f);

    internal static Vector2 GetMarkPosition(IEnemy enemy) => enemy.Position + new Vector2(0, enemy.Height + (enemy.IsBoss ? 0.4f : 0.34f));

    private void DrawMarks(LanternFx fx)
    {
        var monsters = Monster.Active;
        for (var i = 0; i < monsters.Count; i++)
        {
            var monster = monsters[i];
            if (monster.IsDead) continue;
            // The stars are above the marks that the lantern's power draws over the same monster.
            if (monster.Stunned) DrawStunStars(fx, GetMarkPosition(monster) + new Vector2(0, power?.GetHeightTakenByMarks(monster) ?? 0));
            if (monster.IsFrozen)
            {
                fx.Put(LanternSprites.Ice, monster.Position - new Vector2(0, 0.04f), MathF.Max(0.6f, 2.6f * monster.Radius),
                    MathF.Max(0.72f, 1.05f * monster.Height), Color.White, DrawOrders.FlyingLanternEffects + 2);
            }
        }
        power?.DrawEffectsOnEnemies(fx);
        // HeroPets.Hidden is true while a cutscene hides everything around the hero.
        if (!HeroPets.Hidden && Health is not { IsDown: true }) power?.DrawEffectsOnHero(fx);
    }

    private static void DrawStunStars(LanternFx fx, Vector2 position)
    {
        for (var i = 0; i < 3; i++)
        {
            // The stars are a third of a circle apart.
            var (sin, cos) = MathF.SinCos(Clock.Time.GetAngle(7) + 2.09f * i);
            fx.Put(LanternSprites.Star, position + new Vector2(0.28f * cos, 0.07f * sin), 0.15f, LanternFx.SizeFromAspectRatio, StunStarColor,
                DrawOrders.FlyingLanternEffects + 3);
        }
    }
}
