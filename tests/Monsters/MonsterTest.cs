using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Monsters;

/// <summary>A clearing outside the camp, with nobody in it but those the test calls up.</summary>
public abstract class MonsterTest : FieldTest
{
    protected MonsterTest()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, 10);
        // He only stands there.
        CheatFlags.NoAttack = true;
    }

    protected static MonsterSpawner Spawner => Field.Spawner!;

    /// <summary>One of the cave's own kinds, so far from the hero.</summary>
    protected static Monster Mob(string kind, float x, float y = 0, bool asleep = false, bool elite = false)
    {
        var mob = Spawner.SpawnRig(kind, elite, RegionId.Camp, HeroPosition + new Vector2(x, y), null)!;
        if (asleep) mob.Setup(true, 1, 1);
        return mob;
    }
}
