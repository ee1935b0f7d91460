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
        Assert.Equal((null, null, 0, 0), (GearDB.Get(GearDB.Stick), GearDB.Chain(GearDB.Pick, 1), GearDB.MaxTier(GearDB.Pick), GearDB.IdxOf(GearDB.Staff, "star")));
        Assert.Empty(GearDB.OfType(GearDB.Weapon));
        Assert.Equal((0, null), (new GearItem { Idx = GearDB.Stick }.Grade, new GearItem().StaffKey));
    }

    [Theory]
    [InlineData(10004, 9, 4, null, null, null)]
    [InlineData(60001, 9, 9, "star", null, null)]
    [InlineData(50002, 3, 3, null, null, "carrot")]
    [InlineData(40000, 3, 0, null, "basic-wood", null)]
    [InlineData(99999, 3, 0, null, null, null)]
    public void GearItemGetsItsDataFromTheTable(int idx, int lv, int grade, string? staff, string? lantern, string? acc)
    {
        GameTables.Load();
        var item = new GearItem { Idx = idx, Lv = lv };
        Assert.Equal((grade, staff, lantern, acc), (item.Grade, item.StaffKey, item.LanternKey, item.AccessoryKey));
    }

    [Fact]
    public void MalformedMaterialsAndOptionsAreIgnored()
    {
        Assert.Equal([("stone", 30), ("a:b", 7)], GearDB.ParseMaterials(new GearCraftData { mats = ["stone:30", "bad", ":4", "a:b:7", "moss:x"] }));
        Assert.Equal([("mine", 12f), ("atk", 3.5f)], Options("mine : 12 , atk:3.5,junk,a:b:1")?.Select(o => (o.Id, o.V)));
        Assert.Null(Options("junk,atk:x"));
        Assert.Null(Options(" "));
        Assert.Equal((Color.FromBytes(255, 184, 96), Color.Clear), (GearDB.Hex("#ffb860"), GearDB.Hex("ffb860")));

        static List<GearOption>? Options(string text) => GearDB.FixedOptions(new GearData { opt_fix = text });
    }

    [Fact]
    public void EmptyTextsOfARowStayEmpty()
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
        Assert.Equal(("Stick", "길다", ""), (row.name, row.desc, row.label));
        GearText.Restore();
        Assert.Equal("막대", row.name);
    }

    [Fact]
    public void RowsAreTranslatedAgainAfterReloading()
    {
        Loc.Init("en");
        for (var run = 0; run < 2; run++)
        {
            GameTables.Load();
            Assert.Equal(("Wooden Stick", "Wings"), (GearDB.Get(GearDB.Stick)?.name, GearDB.AccOf(50003)?.kind));
            StaticReset.RunAll();
            Loc.Init(run == 0 ? "en" : "ko");
        }
        GameTables.Load();
        Assert.Equal("나무 막대", GearDB.Get(GearDB.Stick)?.name);
    }
}
