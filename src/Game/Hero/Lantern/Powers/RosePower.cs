using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Every critical hit heals the hero by a part of its damage.</summary>
public sealed class RosePower : LanternPower
{
    private static readonly Color Rose = Color.FromBytes(255, 138, 176);

    public override void Hit(IEnemy foe, int dealt, bool crit)
    {
        if (!crit || Hero.Health is not { } health) return;
        var before = health.Hp;
        health.HealPoints(Math.Max(1, MathF.Round(Row.AbValue * dealt)));
        var gained = health.Hp - before;
        if (gained > 0) HealFx.Play(Feet, Rose, gained);
        LanternFx.Get()?.Scatter(LanternSprites.Petal, Chest + new Vector2(0, 0.2f), 7, 0.16f, 1.6f, 3.2f, 0.8f, Color.White);
    }
}
