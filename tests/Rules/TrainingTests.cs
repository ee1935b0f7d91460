using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class TrainingTests : GameTest
{
    private readonly UserData save;
    private int changedEventCount;

    public TrainingTests()
    {
        GameTables.Load();
        save = TestSave.CreateInMemory();
        TrainBalance.Changed += () => changedEventCount++;
    }

    [Theory]
    [InlineData("atk", 1, "dirt 15, stone 15")]
    [InlineData("atk", 16, "dirt 25, stone 15, moss 50")]
    [InlineData("atk", 50, "dirt 165, ice 165, quartz 165, lava 650")]
    [InlineData("crit", 30, "dirt 165, ice 165, quartz 165, lava 650")]
    [InlineData("mp", 10, "dirt 45, stone 30, honey 90")]
    [InlineData("thrift", 8, "dirt 25, stone 25, honey 25, sand 100")]
    [InlineData("thrift", 15, "dirt 165, ice 165, quartz 165, lava 650")]
    [InlineData("combo", 2, "stone 400, moss 300, honey 150")]
    [InlineData("combo", 5, "stone 800, sand 600, ice 400")]
    public void TheCostOfTrainingDependsOnSkillAndLevel(string key, int lv, string cost) =>
        Assert.Equal(cost, string.Join(", ", TrainBalance.GetCost(key, lv).Select(part => $"{part.Mat} {part.Count}")));

    [Fact]
    public void TrainingIsPaidFromBagAndStorageAndEndsAtTheHighestLevel()
    {
        Assert.False(TrainBalance.Upgrade("atk", out var toast));
        Assert.Equal("Not enough materials", toast);
        (save.Inventory.Mats["dirt"], save.Camp.StoreMats["dirt"], save.Inventory.Mats["stone"]) = (10, 10, 15);
        // The game can end after any write of the save. So no write may contain the payment without the trained level.
        var wasOnlyPaymentSaved = false;
        UserDataManager.Instance.Saving += () => wasOnlyPaymentSaved |= Inventory.Total("stone") == 0 && TrainBalance.Lv("atk") == 0;
        Assert.True(TrainBalance.Upgrade("atk", out toast));
        Assert.Equal("Attack Lv.1", toast);
        Assert.False(wasOnlyPaymentSaved);
        // It cost 15 dirt: first the 10 from the bag, then 5 of the 10 from the storage.
        Assert.Equal((0, 5), (Inventory.Count("dirt"), save.Camp.StoreMats["dirt"]));
        Assert.Equal((1, 1), (TrainBalance.Lv("atk"), changedEventCount));

        // 50 is the highest level.
        save.Train.Lv["atk"] = 50;
        Assert.False(TrainBalance.Upgrade("atk", out toast));
        Assert.Null(toast);
        Assert.False(TrainBalance.Upgrade("nothing", out toast));
        Assert.Null(toast);
    }

    [Fact]
    public void TheComboRequiresTrainedAttack()
    {
        save.Inventory.Mats = new() { ["stone"] = 5000, ["moss"] = 5000, ["honey"] = 5000 };
        // The combo has two hits. A third one needs attack level 10, and a fourth one level 25.
        (save.Train.Lv["combo"], save.Train.Lv["atk"]) = (1, 9);
        Assert.Equal(("atk", 10), TrainBalance.GetMissingRequirement("combo"));
        Assert.False(TrainBalance.Upgrade("combo", out var toast));
        Assert.Null(toast);
        save.Train.Lv["atk"] = 10;
        Assert.True(TrainBalance.Upgrade("combo", out toast));
        Assert.Equal("Sword combo: you now hit 3 times in a row!", toast);
        Assert.Equal(3, TrainBalance.Combo);
        Assert.Equal(("atk", 25), TrainBalance.GetMissingRequirement("combo"));
    }

    [Theory]
    [InlineData("thrift", 3, "−6%")]
    [InlineData("crit", 3, "+1.5%")]
    [InlineData("atk", 50, "+50%")]
    [InlineData("mp", 4, "120")]
    [InlineData("regen", 3, "1.3%/s")]
    [InlineData("combo", 1, "2-hit")]
    public void EffectTextDescribesTheValueAtALevel(string key, int lv, string text) => Assert.Equal(text, TrainBalance.EffText(key, lv));

    [Fact]
    public void MagicTrainingImprovesTheMana()
    {
        Assert.Equal((100, 0.01f, 0), (TrainBalance.ManaMax, TrainBalance.ManaRegen, TrainBalance.ManaThrift));
        save.Train.Lv = new() { ["mp"] = 20, ["regen"] = 20, ["thrift"] = 15 };
        Assert.Equal((200, 0.03f, 0.3f), (TrainBalance.ManaMax, TrainBalance.ManaRegen, TrainBalance.ManaThrift));
    }

    [Fact]
    public void TheHeroCanCarryTenPotionsOfAKind()
    {
        // A power potion costs 15 gems.
        save.Currency.Gem = 16;
        save.Train.Pots["power"] = 9;
        Assert.Equal("One Power Potion added to your potion bag", TrainBalance.Buy("power"));
        // The hero has ten now. This message says that he can't carry more.
        Assert.StartsWith("Power Potion: ", TrainBalance.Buy("power"));
        Assert.Equal("Not enough gems. Try missions, or free gifts in the shop", TrainBalance.Buy("wind"));
        Assert.Null(TrainBalance.Buy("beer"));
        Assert.Equal((10, 1), (TrainBalance.PotCount("power"), save.Currency.Gem));
        Assert.Equal(1, changedEventCount);
    }

    [Fact]
    public void APowerPotionRaisesTheAttackForThreeMinutes()
    {
        save.Train.Pots["power"] = 10;
        save.Train.Lv["atk"] = 4;
        Assert.Equal(["atk 4"], DescribeTrainingAndPotionBonuses());
        Assert.True(TrainBalance.Drink("power", out var toast));
        Assert.Equal("Gulp! The Power Potion lasts 3 min", toast);
        // A second potion begins the three minutes again, but doesn't make the hero stronger.
        Game.RunSeconds(100);
        TrainBalance.Drink("power", out _);
        Assert.Equal(["atk 4", "atk 30"], DescribeTrainingAndPotionBonuses());
        Game.RunSeconds(179);
        Assert.InRange(TrainBalance.BuffLeft("power"), 0.5f, 1.5f);
        Game.RunSeconds(2);
        Assert.Equal(["atk 4"], DescribeTrainingAndPotionBonuses());
        Assert.Equal((8, 2), (TrainBalance.PotCount("power"), changedEventCount));
        Assert.False(TrainBalance.Drink("heal", out toast));
        Assert.Equal("No potions left", toast);
    }

    [Fact]
    public void APotionIsInOnlyOneQuickSlot()
    {
        TrainBalance.PutPot(slot: 0, "heal");
        TrainBalance.PutPot(slot: 1, "heal");
        Assert.Equal((null, "heal", null), (TrainBalance.Slot(0), TrainBalance.Slot(1), TrainBalance.Slot(2)));

        // Equip returns the slot of the potion: the slot that it already has, otherwise a free one, otherwise the slots 0 and 1 in turn.
        Assert.Equal([1, 0, 0, 1, 0], new[] { "heal", "mana", "wind", "swift", "power" }.Select(TrainBalance.Equip));
        TrainBalance.Unequip(0);
        Assert.Equal((null, "swift"), (TrainBalance.Slot(0), TrainBalance.Slot(1)));

        // A save without slots gets two empty ones.
        save.Train.Slots = [];
        Assert.Null(TrainBalance.Slot(1));
        Assert.Equal(0, TrainBalance.Equip("wind"));
        Assert.Equal("wind", TrainBalance.Slot(0));
    }

    [Fact]
    public void EachPotionHasItsOwnBottleSprite()
    {
        var sprites = TrainBalance.Potions.Select(potion => TrainBalance.BottleSprite(potion.Id)!).ToList();
        Assert.Equal(5, sprites.Distinct().Count());
        Assert.Same(sprites[0], TrainBalance.BottleSprite("heal"));
        Assert.Null(TrainBalance.BottleSprite("beer"));
    }

    /// <summary>In Korean, the topic of a sentence is marked by "은" if it ends with a consonant, and by "는" otherwise.</summary>
    [Theory]
    [InlineData("ko", "곰", "은")]
    [InlineData("ko", "고", "는")]
    [InlineData("ko", "Kit", "는")]
    [InlineData("ko", "", "는")]
    [InlineData("en", "곰", "")]
    public void KoreanParticlesFollowTheLastSyllable(string language, string word, string particle)
    {
        Loc.Set(language);
        Assert.Equal(particle, TrainBalance.Josa(word, "은", "는"));
    }

    /// <summary>Returns the bonuses from training and potions, such as "atk 4".</summary>
    private static IEnumerable<string> DescribeTrainingAndPotionBonuses()
    {
        var options = new List<GearOption>();
        TrainBalance.ExtraOpts(options);
        return options.Select(option => $"{option.Id} {option.V}");
    }
}
