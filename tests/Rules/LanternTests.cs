/*
 * Checks the rules for crafting, owning, wearing and trading lanterns against the loaded game
 * tables. Before each test, the constructor loads the tables, creates a save in memory and selects
 * English, because some tests compare texts. The tests then change that save, directly or through
 * LanternBalance and Inventory, and ask the static rules what follows from it. One test also
 * follows the worn lantern into the darkness of the field.
 */
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.World.Light;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class LanternTests : GameTest
{
    private readonly UserData save;

    public LanternTests()
    {
        GameTables.Load();
        save = TestSave.CreateInMemory();
        Loc.Init("en");
    }

    [Fact]
    public void EveryLanternExceptTheFirstCanBeMadeAndWorn()
    {
        // Both lists are compared in order, so a new lantern needs a recipe at the same position.
        Assert.Equal(LanternBalance.All.Skip(1).Select(lantern => lantern.Id), LanternRecipes.Lanterns.Select(recipe => recipe.Key));
        foreach (var recipe in LanternRecipes.Lanterns)
        {
            var cost = LanternRecipes.CostOf(recipe, quantity: 1);
            // ForceAdd ignores unknown materials, so a misspelt key would otherwise only show up
            // as a failed Spend. Here the failure names the key.
            Assert.All(cost.Keys, key => Assert.True(MaterialCatalog.Has(key), key));
            foreach (var (key, count) in cost) Inventory.ForceAdd(key, count);
            Assert.True(Inventory.Spend(cost));
            // The bag held exactly the cost, so nothing may be left over for the next recipe.
            Assert.Empty(save.Inventory.Mats);
            // The hero can have only one lantern of each kind.
            Assert.NotNull(LanternBalance.Give(recipe.Key));
            Assert.Null(LanternBalance.Give(recipe.Key));

            LanternBalance.Equip(recipe.Key);
            var worn = LanternBalance.Worn!;
            Assert.Equal(recipe.Key, worn.Id);
            // The first lantern has a score of 100.
            Assert.InRange(worn.Score, 101, 150);
        }
        Assert.Equal(15, save.Inventory.Lanterns.Count);
    }

    [Fact]
    public void EachMaterialListsTheLanternsThatNeedIt()
    {
        // This equals the number of recipes, so every lantern that can be made needs this
        // material.
        Assert.Equal(15, LanternRecipes.GetLanternsUsing("mob-jelly").Count);
        Assert.Equal(("pumpkin", "Pumpkin Lantern", 30), LanternRecipes.GetLanternsUsing("stone")[0]);
        Assert.Equal(300, LanternRecipes.CostOf(LanternRecipes.Lantern("moss"), quantity: 2)["moss"]);
    }

    [Fact]
    public void InEachRegionTwoNormalMaterialsCanBeTradedForARareOne()
    {
        Assert.Equal(["camp", "moss", "hive", "desert", "ice", "crystal", "hell"], LanternRecipes.Exchanges.Select(e => e.Region));
        foreach (var (region, a, b, rare) in LanternRecipes.Exchanges)
            Assert.Equal(
                [(region, MaterialCatalog.Rarity.Normal), (region, MaterialCatalog.Rarity.Normal), (region, MaterialCatalog.Rarity.Rare)],
                new[] { a, b, rare }.Select(key => (MaterialCatalog.Get(key)!.Region, MaterialCatalog.Get(key)!.Rarity)));
    }

    /// <summary>The worn lantern of the save may be lost, or no longer exist. If the hero doesn't have the first one either, he wears none.</summary>
    [Theory]
    [InlineData("", "basic-wood moss", null)]
    [InlineData("moss", "basic-wood moss", "moss")]
    [InlineData("moss", "basic-wood", "basic-wood")]
    [InlineData("moss", "miner", null)]
    [InlineData("rubbish", "miner basic-wood", "basic-wood")]
    public void AMissingLanternIsReplacedByTheFirstOneIfTheHeroHasIt(string savedId, string owned, string? worn)
    {
        foreach (var id in owned.Split(' ')) LanternBalance.Give(id);
        // This is set after the lanterns are given, so the test alone decides which one the save
        // names as worn.
        save.Inventory.LanternOn = savedId;
        Assert.Equal(worn, LanternBalance.WornId);
        // He can't put on a lantern that he doesn't have.
        LanternBalance.Equip("ghost");
        // Reading WornId doesn't repair the save either: with "rubbish" saved, it returns
        // "basic-wood" while the save keeps "rubbish".
        Assert.Equal(savedId, save.Inventory.LanternOn);
        // The worn lantern also decides how far away from him the night is completely dark.
        FieldDarkness.VigReset();
        float fullNightDistance = FieldDarkness.VigR1, distanceWithoutLantern = LanternBalance.NoneOut;
        Assert.Equal(worn == null ? distanceWithoutLantern : LanternBalance.Of(worn)!.Out, fullNightDistance);
    }

    [Fact]
    public void LanternsInTheStorageBelongToTheHeroButAreNotCarried()
    {
        // 40004 is the moss lantern. It's in the storage, so the hero doesn't carry it.
        save.Camp.StoreGear.Add(new GearItem { Idx = 40004 });
        // Owned looks only at carried lanterns, while Have also counts the storage. The rose
        // lantern is in neither place.
        Assert.False(LanternBalance.Owned("moss"));
        Assert.True(LanternBalance.Have("moss"));
        Assert.False(LanternBalance.Have("rose"));
    }

    [Fact]
    public void LanternsHaveALightAPowerAndARegion()
    {
        var frost = LanternBalance.Of("frost")!;
        Assert.Equal(("ice", 11, 0.35f), (LanternBalance.RegionKey(frost), frost.Art, frost.AbGrip));
        Assert.StartsWith("After several critical hits", frost.Effect);
        // The first lantern has no effect text of its own, so Effect must return its description.
        var basic = LanternBalance.Of(LanternBalance.Basic)!;
        Assert.Equal((100, basic.Desc, "camp"), (basic.Score, basic.Effect, LanternBalance.RegionKey(basic)));
    }
}
