/*
 * Checks what a killed monster leaves behind and whether the kill is counted. Each test kills
 * monsters through Kill, then compares the save's kill counter or the material totals from
 * CountMaterialInBagAndField, which add up over all kills of a test.
 */
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class KillLootTests : FieldTest
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so every case, including each InlineData
    /// row, opens the field anew before its first kill.
    /// </summary>
    public KillLootTests() => OpenField();

    private static CaveData Cave => UserDataManager.Instance.Data.Cave;

    [Theory]
    [InlineData(1000, 1120, "moss", "jade")]
    // No ore grows in the hive.
    [InlineData(1000, 1180, "honey", null)]
    public void AnEliteDropsTheMaterialsOfItsRegion(int x, int y, string wall, string? ore)
    {
        Kill("Monster_Flower_Elite", Grade.Elite, x, y);
        Assert.InRange(CountMaterialInBagAndField(wall), 10, 20);
        string[] ores = ["copper", "iron", "jade", "ruby", "frost"];
        // Exactly one ore may drop, five units of it. With a null ore no key matches, so all five
        // counts must be 0.
        Assert.All(ores, key => Assert.Equal(key == ore ? 5 : 0, CountMaterialInBagAndField(key)));
    }

    [Fact]
    public void MinionsDropNothingAndOtherKillsAreCounted()
    {
        // The minions die first, while both totals are still zero. After the ordinary kills, a
        // drop from a minion could no longer be told apart.
        for (var i = 0; i < 200; i++) Kill("Monster_Bat", Grade.Mob, 1040, 1040, isMinion: true);
        Assert.Equal((0, 0), (Cave.Kills, CountMaterialInBagAndField("mob-bat-wing")));
        for (var i = 0; i < 200; i++) Kill("Monster_Bat", Grade.Mob, 1040, 1040);
        Assert.Equal(200, Cave.Kills);
        // Only some of the bats drop a wing.
        Assert.InRange(CountMaterialInBagAndField("mob-bat-wing"), 10, 60);
        // Only elites drop the material of the walls.
        Assert.Equal(0, CountMaterialInBagAndField("dirt"));
    }

    private static void Kill(string name, Grade grade, int x, int y, bool isMinion = false)
    {
        HeroPosition = new Vector2(x, y);
        var monster = SpawnIdleMonster(0, hp: 10, grade: grade, name: name);
        // This must be set before the blow below, because that blow is the kill.
        monster.IsMinion = isMinion;
        // The damage equals the 10 hit points, so a single hit is enough.
        monster.Damage(10, isHeavy: false, from: default, knockbackFactor: 0, isCritical: false);
        monster.Object.Destroy();
    }

    /// <summary>Counts the units of a material in the bag, on their way there and on the ground.</summary>
    private static int CountMaterialInBagAndField(string material) =>
        Inventory.Count(material) + Field.Drops!.All.Concat(Field.Drops.RewardsOnTheWayToBag).Where(d => d.Key == material).Sum(static d => d.N);
}
