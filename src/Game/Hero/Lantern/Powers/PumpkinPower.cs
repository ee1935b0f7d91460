using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Some fallen monsters leave a seed that heals.</summary>
public sealed class PumpkinPower : LanternPower
{
    public override void Killed(Monster monster)
    {
        if (Rand.Rules.RollChance(Row.AbChance)) LanternSeeds.Drop(monster.Position, Row.AbValue);
    }
}
