using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class CampLevelTests : GameTest
{
    public CampLevelTests() => GameTables.Load();

    [Theory]
    // Level, nearest level that exists, side of the camp in cells, level of the furnace, bonuses for attack and health.
    [InlineData(-5, 1,  8,  0, 0,     0)]
    [InlineData(2,  2,  12, 0, 0,     0)]
    [InlineData(4,  4,  12, 1, 0.05f, 0)]
    [InlineData(10, 10, 12, 3, 0.15f, 0.15f)]
    [InlineData(99, 13, 12, 4, 0.2f,  0.25f)]
    public void ALevelIncludesTheBonusesOfAllEarlierLevels(int lv, int nearestExistingLv, int sideCells, int furnaceLv, float attack, float health)
    {
        Assert.Equal((nearestExistingLv, sideCells), (CampLevels.Get(lv).Lv, CampLevels.Size(lv)));
        Assert.Equal((furnaceLv, 1), (CampLevels.FurnaceLv(lv), CampLevels.SmeltRate(lv)));
        CampLevels.Buff(lv, out var actualAttack, out var actualHealth);
        Assert.Equal(attack, actualAttack, 0.001f);
        Assert.Equal(health, actualHealth, 0.001f);
    }

    [Theory]
    [InlineData(1, "Smith new")]
    [InlineData(2, "Furnace new Lv. 1")]
    [InlineData(3, "Atk new +5%, Trainer new")]
    [InlineData(4, "Hp new +5%, Potion new")]
    [InlineData(5, "Furnace Lv. 1 > Lv. 2")]
    [InlineData(6, "TripHp new +10%")]
    [InlineData(7, "Atk +5% > +10%, Hp +5% > +10%")]
    [InlineData(10, "Furnace Lv. 3 > Lv. 4, TripAtk new +10%")]
    [InlineData(13, "")]
    public void TheListOfChangesContainsWhatTheNextLevelImproves(int lv, string changes) => Assert.Equal(changes, string.Join(", ",
        from change in CampLevels.Changes(lv)
        select $"{change.Kind} {(change.IsNew ? "new" : change.Cur + " >")} {change.Next}".Trim()));

    [Fact]
    public void TheListOfEffectsContainsTheCurrentBonuses()
    {
        Assert.Empty(CampLevels.Effects(1));
        Assert.Equal(["Atk +5%", "Furnace Lv. 1"], CampLevels.Effects(4).Select(x => $"{x.Kind} {x.Cur}"));
    }

    [Fact]
    public void ConditionsAreMetByReachedRegionsAndBeatenBosses()
    {
        // Cleared contains the highest difficulty on which a boss was beaten: 1 is normal and 2 hard.
        var camp = new CampData { Cleared = { ["mine"] = 2, ["crystal"] = 1 }, Regions = ["moss"] };
        // The levels 6 and 8 to 13 need other bosses or regions.
        int[] possibleLevels = [.. from level in CampLevels.All where level.Needs.All(need => CampLevels.NeedOk(need, camp)) select level.Lv];
        Assert.Equal([1, 2, 3, 4, 5, 7], possibleLevels);
        // Level 13 needs three bosses beaten on hard. Only the first one is.
        Assert.Equal([true, false, false], CampLevels.Get(13).Needs.Select(need => CampLevels.NeedOk(need, camp)));

        Assert.Equal("Find the Moss Forest", CampLevels.NeedText(CampLevels.Get(5).Needs[0]));
        Assert.Equal("Beat Foreman Mole on Normal", CampLevels.NeedText(CampLevels.Get(4).Needs[0]));
        // Difficulties below 0 and above 2 get the nearest name.
        Assert.Equal("Hard", CampLevels.DifficultyName(7));
        Assert.Equal("Easy", CampLevels.DifficultyName(-1));
    }
}
