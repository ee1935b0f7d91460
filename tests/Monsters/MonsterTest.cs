using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Monsters;

/// <summary>Opens a clearing outside the camp. It contains only the monsters that the test spawns, and the hero doesn't attack.</summary>
public abstract class MonsterTest : FieldTest
{
    protected MonsterTest()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 10);
        CheatFlags.NoAttack = true;
    }

    protected static MonsterSpawner Spawner => Field.Spawner!;

    /// <summary>Spawns a monster as it lives near the camp, at an offset from the hero.</summary>
    protected static Monster SpawnMonster(string kind, float xFromHero, float yFromHero = 0, bool asleep = false, bool elite = false)
    {
        var monster = Spawner.SpawnRig(kind, elite, RegionId.Camp, HeroPosition + new Vector2(xFromHero, yFromHero), owner: null)!;
        if (asleep) monster.Setup(startsAsleep: true, hpFactor: 1, attackFactor: 1);
        return monster;
    }

    /// <summary>Runs the game until the monster announces an attack, for example with a warning on the ground.</summary>
    protected void WaitUntilAttackIsAnnounced(Monster monster, float maxSeconds) =>
        Assert.True(Game.RunUntil(() => monster.Brain!.Winding, maxSeconds));
}
