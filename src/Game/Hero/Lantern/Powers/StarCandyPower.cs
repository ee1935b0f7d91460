using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Every fallen monster leaves a candy that makes the hero strike faster while it lasts.</summary>
public sealed class StarCandyPower : LanternPower
{
    /// <summary>Seconds each has left, the shortest first: they all last alike.</summary>
    private readonly List<float> candies = [];

    public override float AttackRate => 1 + Row.AbValue * candies.Count;

    public override void Killed(Monster monster)
    {
        if (Row.AbEvery <= 0) return;
        if (candies.Count >= Row.AbEvery) candies.RemoveAt(0);
        candies.Add(Row.AbTime);
        GameSfx.Play("pop", 1.2f);
    }

    public override void Step(float dt)
    {
        for (var i = candies.Count - 1; i >= 0; i--)
            if ((candies[i] -= dt) <= 0) candies.RemoveAt(i);
    }

    public override void MarkHero(LanternFx fx)
    {
        // Always over the lantern.
        var high = 2.05f + (Hero.Object.Get<HeroLantern>()?.Lift ?? 0);
        for (var i = 0; i < candies.Count; i++)
        {
            var at = Feet + new Vector2((i - (candies.Count - 1) / 2f) * 0.26f, high + 0.02f * Clock.Time.GetWave(4, i));
            var color = Color.White.WithAlpha(Math.Clamp(1.9f * candies[i], 0, 1));
            fx.Put(LanternSprites.Candy, at, 0.23f, 0, color, DrawOrders.HeroMarks + 4);
        }
    }
}
