using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Tables;

public sealed class GearTests : GameTest
{
    [Fact]
    public void LookUpsReturnNothingWhenNoTableIsLoaded()
    {
        Assert.Null(GearDB.Get(GearDB.Stick));
        Assert.Null(GearDB.Chain(GearDB.Pick, tier: 1));
        Assert.Equal(0, GearDB.MaxTier(GearDB.Pick));
        Assert.Equal(0, GearDB.IdxOf(GearDB.Staff, "star"));
        Assert.Empty(GearDB.OfType(GearDB.Weapon));
        Assert.Equal(0, new GearItem { Idx = GearDB.Stick }.Grade);
        Assert.Null(new GearItem().StaffKey);
    }

    // The grade of a staff or accessory is its Lv. Other gear has the grade in its table row. The table has no row 99999, so that grade is 0.
    [Theory]
    [InlineData(10004, 9, 4, null, null, null)]
    [InlineData(60001, 9, 9, "star", null, null)]
    [InlineData(50002, 3, 3, null, null, "carrot")]
    [InlineData(40000, 3, 0, null, "basic-wood", null)]
    [InlineData(99999, 3, 0, null, null, null)]
    public void GearItemGetsItsDataFromTheTable(
        int gearRow, int lv, int expectedGrade, string? expectedStaffKey, string? expectedLanternKey, string? expectedAccessoryKey)
    {
        GameTables.Load();
        var item = new GearItem { Idx = gearRow, Lv = lv };
        Assert.Equal(expectedGrade, item.Grade);
        Assert.Equal(expectedStaffKey, item.StaffKey);
        Assert.Equal(expectedLanternKey, item.LanternKey);
        Assert.Equal(expectedAccessoryKey, item.AccessoryKey);
    }

    [Fact]
    public void MalformedMaterialsAndOptionsAreIgnored()
    {
        // The last colon separates the number of a material. An option may contain only one colon.
        Assert.Equal([("stone", 30), ("a:b", 7)], GearDB.ParseMaterials(new GearCraftData { mats = ["stone:30", "bad", ":4", "a:b:7", "moss:x"] }));
        Assert.Equal([("mine", 12f), ("atk", 3.5f)], Options("mine : 12 , atk:3.5,junk,a:b:1")?.Select(o => (o.Id, o.V)));
        Assert.Null(Options("junk,atk:x"));
        Assert.Null(Options(" "));
        Assert.Equal(Color.FromBytes(255, 184, 96), GearDB.Hex("#ffb860"));
        Assert.Equal(Color.Clear, GearDB.Hex("ffb860"));

        static List<GearOption>? Options(string text) => GearDB.FixedOptions(new GearData { opt_fix = text });
    }

    [Fact]
    public void GearTextsWithoutATranslationStayAsTheyAre()
    {
        GameTables.LoadOnly(
            new Gear { Rows = [new() { idx = 1, name = "막대", desc = "길다" }] },
            new Local
            {
                Rows =
                [
                    new() { key = "gear_1_name", ko = "막대", en = "Stick" },
                    new() { key = "gear_1_label", ko = "처음", en = "First" },
                ],
            });
        Loc.Init("en");
        var row = GearDB.Get(1)!;
        Assert.Equal("Stick", row.name);
        // There is no translation, so the Korean text stays.
        Assert.Equal("길다", row.desc);
        // The row has no label. So it stays empty, although there is a translation.
        Assert.Equal("", row.label);
        GearText.Restore();
        Assert.Equal("막대", row.name);
    }

    [Fact]
    public void RowsAreTranslatedAgainAfterReloading()
    {
        // Load the tables, end the game, and load them again in a new one. Then do the same with another language.
        foreach (var (language, stick, wings) in new[] { ("en", "Wooden Stick", "Wings"), ("en", "Wooden Stick", "Wings"), ("ko", "나무 막대", "날개") })
        {
            Loc.Init(language);
            GameTables.Load();
            Assert.Equal(stick, GearDB.Get(GearDB.Stick)?.name);
            Assert.Equal(wings, GearDB.AccOf(50003)?.kind);
            StaticFieldReset.RunAll();
        }
    }
}
