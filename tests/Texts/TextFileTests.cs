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
        TextCheck.Rows(TableManager.Instance.GetTable<Local>()!.Rows, problems);
        using var glossary = File.OpenText(Path.Combine(KeysInCode.SourceFolder(), "Content", "Texts", "Writing", "glossary.tsv"));
        TextCheck.Rows(TsvFile.Parse("glossary", glossary).Rows.Select(row => new LocalData
        {
            key = row.GetText("key"),
            ko = row.GetText("ko"),
            en = row.GetText("en"),
            ja = row.GetText("ja"),
        }), problems);
        problems.AssertNone();
    }

    /// <summary>Many things are named in several places; a new name must reach them all.</summary>
    [Fact]
    public void OneThingHasOneName()
    {
        GameTables.Load();
        (string, string)[] families =
        [
            ("region_", "camplv_region_"), ("bossname_", "bossdata_name_"), ("bossname_", "lair_"), ("bossname_", "profile_icon_"),
            ("bossname_area_", "bossdata_area_"), ("hero_pick_", "gear_3000#_name"),
        ];
        var texts = TableManager.Instance.GetTable<Local>()!;
        var problems = new Problems();
        foreach (var (first, second) in families)
        {
            foreach (var row in texts.Rows.Where(r => r.key.StartsWith(first)))
            {
                var end = row.key[first.Length..];
                var twin = texts.GetData(second.Contains('#') ? second.Replace("#", end) : second + end);
                problems.AddUnless(twin == null || (row.ko, row.en, row.ja) == (twin.ko, twin.en, twin.ja), $"{row.key} and {twin?.key} differ");
            }
        }
        problems.AssertNone();
    }

    [Fact]
    public void EveryKeyThatCodeAsksForHasItsText()
    {
        GameTables.Load();
        var problems = new Problems();
        var keys = TableManager.Instance.GetTable<Local>()!.RowsByKey.Keys;
        var asked = KeysInCode.Of(KeysInCode.SourceFolder()).ToLookup(k => k.Key, k => k.File);
        foreach (var key in KeysInCode.Missing(asked.Select(a => a.Key), keys))
            problems.Add($"no text for \"{key}\", asked for by {string.Join(", ", asked[key].Distinct())}");
        problems.AssertNone();
        Assert.NotEmpty(asked);
    }

    [Fact]
    public void PlacesAreFilled()
    {
        GameTables.Load();
        var texts = TableManager.Instance.GetTable<Local>()!;
        Assert.DoesNotContain(KeysInCode.Unfilled(KeysInCode.SourceFolder()), asked => texts.GetData(asked.Key)?.ko.Contains('{') == true);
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
