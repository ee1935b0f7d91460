/*
 * Rolls drops 100,000 times for each case and compares the share of each material with the chance
 * that MobDropBalance should give it. The rolls are random, so GetShare rounds the result before
 * it is compared. The other tests don't depend on chance: one reads the kind of monster from an
 * object name, and one holds the drop tables against the material catalog.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Rules.Drops;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class MobDropTests : GameTest
{
    /// <summary>
    /// For a chance of 0.4 the share typically strays by about 0.0015, well within the 0.005 that
    /// rounding to hundredths forgives. Far fewer kills would make the tests fail now and then.
    /// </summary>
    private const int Kills = 100_000;

    [Theory]
    [InlineData("Monster_Bat(Copy)", false, "camp", "mob-bat-wing 0.15")]
    [InlineData("Monster_Bat(Copy)", false, "moss", "mob-bat-wing 0.1")]
    [InlineData("Monster_Bat_Elite(Copy)", true, null, "mob-bat-wing 0.4")]
    [InlineData("Monster_Slime_Big(Copy)", false, "camp", "mob-jelly 0.1")]
    [InlineData("Monster_SlimeKing_Elite", true, "camp", "mob-jelly 0.1, rare-shell 0.15")]
    [InlineData("Monster_Spider_Elite(Copy) (Copy)", true, "ice", "mob-web 0.4, rare-eternal-ice 0.15")]
    [InlineData("Monster_Nobody_Elite", true, "hell", "rare-hellfire-heart 0.15")]
    [InlineData("", true, "nowhere", "")]
    public void MonstersDropMaterialsAsOftenAsTheyShould(string name, bool elite, string? region, string expected)
    {
        // One kill can give several keys or none, so the shares are per kill. A material that
        // isn't expected shows up in the text as well and fails the case.
        var counts = Enumerable.Range(0, Kills).SelectMany(_ => MobDropBalance.Roll(name, elite, region)).CountBy(key => key);
        Assert.Equal(expected, string.Join(", ", from count in counts orderby count.Key select $"{count.Key} {GetShare(count.Value)}"));
    }

    [Theory]
    [InlineData("slime", 1, "boss-slime-crown", 0.2)]
    [InlineData("twins", 2, "boss-twin-ember", 0.3)]
    [InlineData("nobody", 2, null, 0)]
    [InlineData(null, 1, null, 0)]
    public void BossesDropTheirMaterialAsOftenAsTheyShould(string? id, int difficulty, string? material, double share)
    {
        // A roll without a drop is null, which OfType leaves out.
        var drops = Enumerable.Range(0, Kills).Select(_ => MobDropBalance.RollBoss(id, difficulty)).OfType<string>().ToList();
        Assert.Equal(share, GetShare(drops.Count), 3);
        Assert.All(drops.Distinct(), key => Assert.Equal(material, key));
    }

    [Theory]
    [InlineData("  Monster_IceBat (Copy) ", "IceBat")]
    [InlineData("_Elite_Toad", "_Elite_Toad")]
    [InlineData("Toad_Monster_", "Toad_Monster_")]
    [InlineData("", null)]
    [InlineData(null, null)]
    public void MobNameReadsTheKindFromTheObjectName(string? name, string? kind) => Assert.Equal(kind, MobDropBalance.MobName(name));

    /// <summary>
    /// The key is also the message, so a failure names the material that the catalog lacks.
    /// </summary>
    [Fact]
    public void EveryDropIsAMaterial() => Assert.All(
        [.. MobDropBalance.ByMob.Values, .. MobDropBalance.RareByRegion.Values, .. MobDropBalance.ByBoss.Values, MobDropBalance.Jelly],
        key => Assert.True(MaterialCatalog.Has(key), key));

    /// <summary>Returns the drops per kill, rounded to hundredths, because the further decimal places depend on chance.</summary>
    private static double GetShare(int count) => Math.Round(count / (double)Kills, 2);
}
