using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class StaffTests : GameTest
{
    public StaffTests() => TestSave.CreateInMemory();

    [Theory]
    [InlineData(RegionId.Ice, false, "6 10%, 5 30%, 4 60%")]
    [InlineData(RegionId.Ice, true, "6 25%, 5 45%, 4 30%")]
    [InlineData(RegionId.Hive, false, "4 10%, 3 30%, 2 60%")]
    [InlineData(RegionId.Hell, false, "10 10%, 9 30%, 8 60%")]
    public void GradesDependOnTheBestOreOfTheRegion(RegionId region, bool hard, string shares)
    {
        const int rolls = 100_000;
        var grades = Enumerable.Range(0, rolls).CountBy(_ => StaffBalance.RollGrade(region, hard)).OrderByDescending(g => g.Key);
        var found = string.Join(", ", grades.Select(g => $"{g.Key} {MathF.Round(g.Value * 100f / rolls)}%"));
        Assert.True(found == shares, $"Staffs found in {region} have the grades {found}, not {shares}. The grades depend on the region's "
            + "best ore in WorldRegions. If a new ore is intended, change the expected shares in this test.");
    }

    [Theory]
    [InlineData("paw", 0.3f, 8)]
    [InlineData("paw", 0.96f, 1)]
    [InlineData("rubbish", 0, 10)]
    public void TrainingSavesManaButEachSpellCostsAtLeastOne(string id, float thrift, int mana)
    {
        GameTables.Load();
        Assert.Equal(mana, StaffBalance.ManaCost(id, thrift));
    }

    [Fact]
    public void LootIsARandomStaffOfTheGrade()
    {
        GameTables.Load();
        var found = Enumerable.Range(0, 300).Select(_ => StaffBalance.Make(15)!).ToList();
        Assert.All(found, staff => Assert.Equal((10, 4, "weapon"), (staff.Grade, staff.Opts.Count, staff.Cat)));
        Assert.Equal(StaffBalance.Kinds.Select(k => k.Id), found.Select(s => s.StaffKey!).Distinct().OrderBy(id => StaffBalance.Of(id)!.Idx));
        Assert.Equal("quill", StaffBalance.Make(3, "quill")?.StaffKey);
    }

    [Fact]
    public void WithoutStaffsInTheTablesNoneAreFound()
    {
        GameTables.LoadOnly(new Gear { Rows = [new() { idx = 10000, type = GearDB.Weapon }] });
        Assert.Null(StaffBalance.MakeFor(RegionId.Camp, isHard: true));
    }
}
