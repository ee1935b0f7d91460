using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class OptionTests : GameTest
{
    /// <summary>High enough that nearly all possible values are rolled.</summary>
    private const int Rolls = 10000;

    public OptionTests()
    {
        GameTables.Load();
        TestSave.CreateInMemory();
    }

    /// <summary>Each option has its own range, which grows with the tier of the piece.</summary>
    [Theory]
    [InlineData(1, "aspd 2-4, atk 3-5, crit 2-4, critDmg 6-10, guard 2-4, hp 4-6, inv 0.1-0.1, range 3-5, speed 2-4")]
    [InlineData(10, "aspd 11-19, atk 14-26, crit 11-19, critDmg 28-52, guard 11-19, hp 18-32, inv 0.4-0.6, range 14-26, speed 11-19")]
    public void RolledValuesCoverTheRangeOfTheirLevel(int tier, string ranges) =>
        Assert.Equal(ranges, DescribeRanges(RollMany(tier, count: 9, isAccessory: false)));

    [Fact]
    public void OnlyAccessoriesGetTheDashOption()
    {
        // Accessories can have one option more than the nine of other pieces. Asking for 20 gives all of them.
        var rolls = RollMany(tier: 10, count: 20, isAccessory: true);
        Assert.All(rolls, options => Assert.Equal(10, options.Count));
        // The dash is ready sooner by 1.1 to 1.9 seconds.
        Assert.Contains("dash -1.9--1.1", DescribeRanges(rolls));
    }

    [Fact]
    public void OptionsAreEquallyLikelyAndNeverComeTwice()
    {
        for (var tier = 1; tier <= 10; tier++)
        {
            var rolls = RollMany(tier, count: 3, isAccessory: false);
            Assert.All(rolls, options => Assert.Equal(3, options.DistinctBy(option => option.Id).Count()));
            // Each roll has three of nine options, so each option is in a third of the rolls.
            var timesRolled = rolls.SelectMany(options => options).CountBy(option => option.Id).ToList();
            Assert.Equal(9, timesRolled.Count);
            Assert.All(timesRolled, option => Assert.InRange(option.Value / (float)Rolls, 0.31f, 0.356f));
        }
    }

    [Theory]
    [InlineData(10001, 0, 0, 0)] // Forged weapons have no level.
    [InlineData(10010, 7, 0, 4)]
    [InlineData(60001, 15, 10, 4)] // Staffs have a level from 1 to 10.
    [InlineData(60001, 0, 1, 0)]
    [InlineData(60001, 5, 5, 2)]
    [InlineData(10502, 0, 0, 3)] // A sword from the shop.
    [InlineData(12345, 3, 0, 0)] // An unknown piece.
    public void TheNumberOfOptionsDependsOnThePieceAndItsLevel(int idx, int wantedLevel, int level, int optionCount)
    {
        var piece = GearDB.Make(idx, wantedLevel);
        Assert.Equal((idx, level, optionCount), (piece.Idx, piece.Lv, piece.Opts.Count));
        if (idx == 10502) Assert.Equal([("atk", 16f), ("crit", 12f), ("critDmg", 32f)], piece.Opts.Select(o => (o.Id, o.V)));
    }

    private static List<List<GearOption>> RollMany(int tier, int count, bool isAccessory) =>
        [.. Enumerable.Range(0, Rolls).Select(_ => CraftBalance.RollOptions(tier, count, isAccessory))];

    /// <summary>Returns the smallest and the largest value of each option, such as "atk 3-5, crit 2-4".</summary>
    private static string DescribeRanges(List<List<GearOption>> rolls) => string.Join(", ",
        from option in rolls.SelectMany(options => options)
        group option.V by option.Id into values
        orderby values.Key.ToLowerInvariant()
        select FormattableString.Invariant($"{values.Key} {values.Min():0.##}-{values.Max():0.##}"));
}
