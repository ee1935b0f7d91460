using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Monsters;

public sealed class FirstFightsTests : FieldTest
{
    [Theory]
    // Around the camp a new hero lives through a row of fights without moving a paw; farther out he had better turn back.
    [InlineData(RegionId.Camp, 7, true)]
    [InlineData(RegionId.Moss, 4, false)]
    public void AStickIsEnoughAroundTheCampOnly(RegionId region, int fights, bool lives)
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(1040, 1040, 6);
        var place = HeroPosition;
        var fainted = false;
        Health.Fainted += () => fainted = true;
        var there = Field.Spawner!.regions[(int)region];
        var kinds = there.mobs.Distinct().Concat(there.slimes).Where(static t => t.Sample.Get<Monster>()!.stats.speed > 0).ToArray();
        for (var i = 0; i < fights && !fainted; i++)
        {
            HeroPosition = place;
            var foe = Field.Spawner.SpawnKidOf([kinds[i % kinds.Length].Name["Monster_".Length..]], region, place + new Vector2(4, 0), default, null)!;
            Assert.True(Game.RunUntil(() => foe.IsDead || fainted, 60));
        }
        Assert.Equal(lives, !fainted);
    }
}
