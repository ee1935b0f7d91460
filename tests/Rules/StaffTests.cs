using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class StaffTests : GameTest
{
    public StaffTests() => TestSave.CreateInMemory();

    /// <summary>For example, "6 10%" means that one staff in ten has grade 6. High grades are likelier if the boss was beaten on hard.</summary>
    [Theory]
    [InlineData(RegionId.Ice, false, "6 10%, 5 30%, 4 60%")]
    [InlineData(RegionId.Ice, true, "6 25%, 5 45%, 4 30%")]
    [InlineData(RegionId.Hive, false, "4 10%, 3 30%, 2 60%")]
    [InlineData(RegionId.Hell, false, "10 10%, 9 30%, 8 60%")]
    public void StaffGradesDependOnTheBestOreOfTheRegion(RegionId region, bool isHardFight, string gradeShares)
    {
        const int Rolls = 100_000;
        var grades = Enumerable.Range(0, Rolls).CountBy(_ => StaffBalance.RollGrade(region, isHardFight)).OrderByDescending(grade => grade.Key);
        var found = string.Join(", ", grades.Select(grade => $"{grade.Key} {MathF.Round(grade.Value * 100f / Rolls)}%"));
        Assert.True(found == gradeShares, $"Staffs found in {region} have the grades {found}, not {gradeShares}. The grades depend on the region's "
            + "best ore in WorldRegions. If a new ore is intended, change the expected shares in this test.");
    }

    /// <summary>Without training, a spell of the staff "paw" costs 12 mana, and a spell of an unknown staff 10.</summary>
    [Theory]
    [InlineData("paw", 0.3f, 8)]
    [InlineData("paw", 0.96f, 1)]
    [InlineData("rubbish", 0, 10)]
    public void TrainingSavesManaButEachSpellCostsAtLeastOne(string id, float savedShare, int manaCost)
    {
        GameTables.Load();
        Assert.Equal(manaCost, StaffBalance.ManaCost(id, savedShare));
    }

    [Fact]
    public void LootIsARandomStaffOfTheGrade()
    {
        GameTables.Load();
        // 10 is the highest grade, so 15 counts as 10.
        var found = Enumerable.Range(0, 300).Select(_ => StaffBalance.Make(15)!).ToList();
        Assert.All(found, staff => Assert.Equal((10, 4, "weapon"), (staff.Grade, staff.Opts.Count, staff.Cat)));
        // There is at least one staff of each kind.
        Assert.Equal(StaffBalance.Kinds.Select(kind => kind.Id), found.Select(staff => staff.StaffKey!).Distinct().OrderBy(id => StaffBalance.Of(id)!.Idx));
        Assert.Equal("quill", StaffBalance.Make(grade: 3, "quill")?.StaffKey);
    }

    [Fact]
    public void WithoutStaffsInTheTablesNoneAreFound()
    {
        GameTables.LoadOnly(new Gear { Rows = [new() { idx = 10000, type = GearDB.Weapon }] });
        Assert.Null(StaffBalance.MakeFor(RegionId.Camp, isHard: true));
    }
}
