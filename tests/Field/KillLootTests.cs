using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Field;

public sealed class KillLootTests : FieldTest
{
    public KillLootTests() => OpenField();

    private static CaveData Cave => UserDataManager.Instance.Data.Cave;

    [Theory]
    [InlineData(1000, 1120, "moss", "jade")]
    // No ore grows in the hive.
    [InlineData(1000, 1180, "honey", null)]
    public void AnEliteGivesWhatItsRegionIsMadeOf(int x, int y, string wall, string? ore)
    {
        Kill("Monster_Flower_Elite", Grade.Elite, x, y);
        Assert.InRange(Got(wall), 10, 20);
        string[] ores = ["copper", "iron", "jade", "ruby", "frost"];
        Assert.All(ores, key => Assert.Equal(key == ore ? 5 : 0, Got(key)));
    }

    [Fact]
    public void MinionsGiveNothingAndOthersAreCounted()
    {
        for (var i = 0; i < 200; i++) Kill("Monster_Bat", Grade.Mob, 1040, 1040, minion: true);
        Assert.Equal((0, 0), (Cave.Kills, Got("mob-bat-wing")));
        for (var i = 0; i < 200; i++) Kill("Monster_Bat", Grade.Mob, 1040, 1040);
        Assert.Equal(200, Cave.Kills);
        Assert.InRange(Got("mob-bat-wing"), 10, 60);
        Assert.Equal(0, Got("dirt"));
    }

    private static void Kill(string name, Grade grade, int x, int y, bool minion = false)
    {
        HeroPosition = new Vector2(x, y);
        var monster = SpawnIdleMonster(0, hp: 10, grade: grade, name: name);
        monster.NoLoot = minion;
        monster.Damage(10, false, default, 0, false);
        monster.Object.Destroy();
    }

    /// <summary>In the bag, on its way there and on the ground.</summary>
    private static int Got(string key) =>
        Inventory.Count(key) + Field.Drops!.All.Concat(Field.Drops.Flying).Where(d => d.Key == key).Sum(static d => d.N);
}
