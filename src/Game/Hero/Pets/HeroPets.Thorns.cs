using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Pets;

// Thorns that grow around the hero when he is hit, and the drawing of all effects of companions.
public sealed partial class HeroPets
{
    private const float ThornSeconds = 0.45f;
    private const int SpikeCount = 12;

    private static readonly Color ThornEdgeColor = Color.Parse("#3a4a2a");
    private static readonly Color ThornColor = Color.Parse("#6fae5a"), LightThornColor = Color.Parse("#8fcf86");

    private readonly List<Thorns> thorns = [];

    /// <summary>Lets thorns grow around the hero. They damage all enemies near him, whoever hurt him and however much.</summary>
    private void OnHeroHurt(int damage, Vector2 from)
    {
        if (health is not { Hp: > 0 } || CheatFlags.NoAttack) return;
        var hero = Object.WorldPosition;
        foreach (var pet in pets)
        {
            if (pet.Info.Type != "thorn" || pet.SkillCooldownLeft > 0) continue;
            pet.Act();
            pet.StartSkillCooldown();
            thorns.Add(new Thorns(hero, Age: 0, pet.Info.Range * PxPerCell));
            // The damage is a share of the hero's attack value. A monster is hit when its middle is in range (enemyRadiusShare 0), not only its edge.
            var damageInfo = new DamageInfo(GetShareOf(pet.SkillStrength, HeroAttack), hero) { KnockbackStrength = 0.8f };
            foreach (var enemy in Enemies.FindWithin(hero, pet.Info.Range, enemyRadiusShare: 0)) enemy.TakeDamage(damageInfo);
        }
    }

    private void UpdateThorns(float dt)
    {
        for (var i = thorns.Count - 1; i >= 0; i--)
        {
            thorns[i] = thorns[i] with { Age = thorns[i].Age + dt };
            if (thorns[i].Age >= ThornSeconds) thorns.RemoveAt(i);
        }
    }

    private void PaintEffects()
    {
        if (starShots.Count == 0 && thorns.Count == 0)
        {
            skillEffectPainter?.Clear();
            return;
        }
        skillEffectPainter ??= BossPaint.Create("PetPaint", Object.Parent ?? SceneTree.SceneRoot);
        skillEffectPainter.BeginFrame();
        foreach (var burst in thorns) PaintThorns(burst);
        foreach (var star in starShots) PaintStar(star);
        skillEffectPainter.EndFrame();
    }

    private void PaintThorns(Thorns burst)
    {
        var progress = burst.Age / ThornSeconds;
        var (x, y) = (burst.Position.X * PxPerCell, burst.Position.Y * PxPerCell);
        // Draw the thorns slightly in front of the hero.
        var layer = skillEffectPainter!.Actor(x, y - 1.7f);
        // The ring of spikes spreads and rises at the beginning, and fades all the time.
        var radius = 0.8f * burst.RadiusPx * (0.55f + 0.45f * MathF.Min(1, 3 * progress));
        var height = 24 * MathF.Sin(0.2f + MathF.PI / 2 * MathF.Min(1, 2.5f * progress));
        for (var i = 0; i < SpikeCount; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / SpikeCount);
            var (footX, footY) = (x + radius * cos, y + 0.5f * radius * sin);
            // A spike is a triangle that leans outwards a little. A larger dark one behind it is its edge.
            var tipX = footX + 4 * cos;
            var color = i % 2 == 1 ? LightThornColor : ThornColor;
            layer.Tri(footX - 7, footY - 1, footX + 7, footY - 1, tipX, footY + height + 2, ThornEdgeColor.Fade(1 - progress));
            layer.Tri(footX - 6, footY, footX + 6, footY, tipX, footY + height, color.Fade(1 - progress));
        }
    }

    private readonly record struct Thorns(Vector2 Position, float Age, float RadiusPx);
}
