using Lampwarren.Game.Core.Tables;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Texts;

public sealed class TextFileTests : GameTest
{
    [Fact]
    public void EveryTextIsWholeInEveryLanguage()
    {
        GameTables.Load();
        var problems = new Problems();
        TextCheck.Rows(TableManager.Instance.GetTable<Local>()!.ListData, problems);
        problems.MustBeNone();
    }

    [Fact]
    public void EveryKeyThatCodeAsksForHasItsText()
    {
        GameTables.Load();
        var problems = new Problems();
        var keys = TableManager.Instance.GetTable<Local>()!.DicData.Keys;
        var asked = KeysInCode.Of(KeysInCode.SourceFolder()).ToLookup(k => k.Key, k => k.File);
        foreach (var key in KeysInCode.Missing(asked.Select(a => a.Key), keys))
            problems.Unless(false, $"no text for \"{key}\", asked for by {string.Join(", ", asked[key].Distinct())}");
        problems.MustBeNone();
        Assert.NotEmpty(asked);
    }

    [Fact]
    public void TheCheckNamesWhatIsBroken()
    {
        LocalData[] rows =
        [
            new() { key = "fine", ko = "{0}{1} <b>", en = "<b> {1}{0}{0}", ja = "{0}{1}<b>" },
            new() { key = "twice", ko = "a", en = "a", ja = "a" },
            new() { key = "twice", ko = "a", en = "a", ja = "a" },
            new() { key = "no_ja", ko = "a", en = "a" },
            new() { key = "place", ko = "{0}", en = "0", ja = "{0}" },
            new() { key = "tag", ko = "<b>a", en = "<b>a", ja = "a" },
            new() { key = "brace", ko = "{0", en = "{0", ja = "{0" },
        ];
        var problems = new Problems();
        TextCheck.Rows(rows, problems);
        Assert.Equal(["twice", "no_ja", "place", "tag", "brace"], problems.Found.Select(p => p.Split(':')[0]).Distinct());
    }

    [Theory]
    [InlineData("Loc.Get(\"bag_full\")", "")]
    [InlineData("Loc.Get(\"bag_ful\")", "bag_ful")]
    [InlineData("Toast($\"bag_slot_{n}\"); Toast($\"bag_{kind}_full\")", "bag_*_full")]
    [InlineData("Get(\"bag_slot_\" + n) + Get(\"bag_row_\" + n)", "bag_row_*")]
    [InlineData("\"1|bag_full|bag_empty|-|gems 3\"", "bag_empty")]
    [InlineData("Log(\"mine_stone\", \"Bag_x\", \"a bag_x\", \"bag\")", "")]
    public void KeysAreFoundInCode(string code, string missing) =>
        Assert.Equal(missing, string.Join(' ', KeysInCode.Missing(KeysInCode.In(code), ["bag_full", "bag_slot_1"])));
}
