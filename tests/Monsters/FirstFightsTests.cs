using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Monsters;

public sealed class FirstFightsTests : FieldTest
{
    /// <summary>Near the camp, a new hero survives several fights even if the player does nothing. Farther away, he should turn back.</summary>
    [Theory]
    [InlineData(RegionId.Camp, 7, true)]
    [InlineData(RegionId.Moss, 4, false)]
    public void AHeroWhoStandsStillSurvivesOnlyNearTheCamp(RegionId region, int fights, bool survives)
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 6);
        var startPosition = HeroPosition;
        var fainted = false;
        Health.Fainted += () => fainted = true;
        // Fight one monster after another, of each kind that lives in the region. Monsters that can't move would never reach the hero.
        var regionMonsters = Field.Spawner!.regions[(int)region];
        var kinds = regionMonsters.mobs.Distinct().Concat(regionMonsters.slimes)
            .Where(static template => template.ReadOnlyInstance.Get<Monster>()!.stats.speed > 0).ToArray();
        for (var i = 0; i < fights && !fainted; i++)
        {
            HeroPosition = startPosition;
            var kind = kinds[i % kinds.Length].Name["Monster_".Length..];
            // SpawnKidOf creates a monster of one of the given kinds. The hero attacks it by himself.
            var monster = Field.Spawner.SpawnKidOf([kind], region, startPosition + new Vector2(4, 0), chunk: default, owner: null)!;
            Assert.True(Game.RunUntil(() => monster.IsDead || fainted, maxSeconds: 60));
        }
        Assert.Equal(survives, !fainted);
    }
}
