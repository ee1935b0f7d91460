using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Lets some killed monsters leave a seed that heals the hero.</summary>
public sealed class PumpkinPower : LanternPower
{
    public override void OnKill(Monster monster)
    {
        if (Rand.Gameplay.RollChance(TriggerChance)) LanternSeeds.Drop(monster.Position, PowerStrength);
    }
}
