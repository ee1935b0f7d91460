/*
 * Checks the game's texts and glossary, the keys used in the source code, and the checkers
 * themselves. Tests of the real data load the tables first; those that use Problems collect all
 * mistakes and assert at the end, so one run reports them together. The last two tests give
 * TextCheck and KeysInCode small inputs with known mistakes.
 */
using Lampwarren.Game.Core.Tables;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Texts;

public sealed class TextFileTests : GameTest
{
    [Fact]
    public void EveryTextIsCompleteInAllLanguages()
    {
        GameTables.Load();
        var problems = new Problems();
        TextCheck.CheckRows(TableManager.Instance.GetTable<Local>()!.Rows, problems);
        using var glossary = File.OpenText(Path.Combine(KeysInCode.GetSourceFolder(), "Content", "Texts", "Writing", "glossary.tsv"));
        // Each call of CheckRows has its own set of keys, so a key may stand in both the table and
        // the glossary, but not twice in either.
        TextCheck.CheckRows(TsvFile.Parse("glossary", glossary).Rows.Select(row => new LocalData
        {
            key = row.GetText("key"),
            ko = row.GetText("ko"),
            en = row.GetText("en"),
            ja = row.GetText("ja"),
        }), problems);
        problems.AssertNone();
    }

    [Fact]
    public void AThingHasTheSameNameInAllTexts()
    {
        GameTables.Load();
        // Both keys of a pair must have the same text, such as "region_moss" and "camplv_region_moss". A '#' stands for the same word in both.
        (string, string)[] pairsOfKeys =
        [
            ("region_#", "camplv_region_#"), ("bossname_#", "bossdata_name_#"), ("bossname_#", "lair_#"), ("bossname_#", "profile_icon_#"),
            ("bossname_area_#", "bossdata_area_#"), ("hero_pick_#", "gear_3000#_name"),
        ];
        var texts = TableManager.Instance.GetTable<Local>()!;
        var problems = new Problems();
        foreach (var (first, second) in pairsOfKeys)
        {
            var beginning = first.TrimEnd('#');
            foreach (var row in texts.Rows.Where(row => row.key.StartsWith(beginning)))
            {
                // With "region_#", the row "region_moss" leaves "moss", which gives
                // "camplv_region_moss". In the same way "hero_pick_1" gives "gear_30001_name".
                var other = texts.GetData(second.Replace("#", row.key[beginning.Length..]));
                // A row without a partner passes. The beginning "bossname_" needs this, because it
                // also matches keys that begin with "bossname_area_".
                problems.AddUnless(other == null || (row.ko, row.en, row.ja) == (other.ko, other.en, other.ja), $"{row.key} and {other?.key} differ");
            }
        }
        problems.AssertNone();
    }

    [Fact]
    public void EveryKeyInTheCodeHasAText()
    {
        GameTables.Load();
        var problems = new Problems();
        var knownKeys = TableManager.Instance.GetTable<Local>()!.RowsByKey.Keys;
        // Keeps the files of each key, so that a missing key can be reported with the places that
        // use it.
        var usedKeys = KeysInCode.FindInFolder(KeysInCode.GetSourceFolder()).ToLookup(found => found.Key, found => found.File);
        foreach (var key in KeysInCode.FindMissing(usedKeys.Select(used => used.Key), knownKeys))
            problems.Add($"no text for \"{key}\", which is used in {string.Join(", ", usedKeys[key].Distinct())}");
        problems.AssertNone();
        // If the search found no keys at all, the loop above would pass without checking anything.
        Assert.NotEmpty(usedKeys);
    }

    [Fact]
    public void CodePassesValuesForAllPlaceholders()
    {
        GameTables.Load();
        var texts = TableManager.Instance.GetTable<Local>()!;
        var keysReadWithoutValues = KeysInCode.FindReadWithoutValues(KeysInCode.GetSourceFolder());
        // Looking for a brace in Korean is enough, since EveryTextIsCompleteInAllLanguages demands
        // the same placeholders in the other languages. A key without a text passes here and is
        // left to EveryKeyInTheCodeHasAText.
        Assert.DoesNotContain(keysReadWithoutValues, found => texts.GetData(found.Key)?.ko.Contains('{') == true);
    }

    [Fact]
    public void TheCheckOfTextsFindsEachKindOfMistake()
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
        TextCheck.CheckRows(rows, problems);
        // The part before the colon is the key. "brace" is reported for each of the three
        // languages, which Distinct reduces to one entry. "fine" must not appear, although English
        // repeats {0} and changes the order, because placeholders are compared without duplicates
        // and sorted.
        Assert.Equal(["twice", "no_ja", "place", "tag", "brace"], problems.Found.Select(problem => problem.Split(':')[0]).Distinct());
    }

    // A line of code, and the keys in it that are missing. Only "bag_full" and "bag_slot_1" have a text. An asterisk stands for an inserted part.
    [Theory]
    [InlineData("Loc.Get(\"bag_full\")", "")]
    [InlineData("Loc.Get(\"bag_ful\")", "bag_ful")]
    [InlineData("Toast($\"bag_slot_{n}\"); Toast($\"bag_{kind}_full\")", "bag_*_full")]
    [InlineData("Get(\"bag_slot_\" + n) + Get(\"bag_row_\" + n)", "bag_row_*")]
    [InlineData("\"1|bag_full|bag_empty|-|gems 3\"", "bag_empty")]
    [InlineData("Log(\"mine_stone\", \"Bag_x\", \"a bag_x\", \"bag\")", "")]
    public void MissingKeysAreFoundInCode(string code, string missing) =>
        Assert.Equal(missing, string.Join(' ', KeysInCode.FindMissing(KeysInCode.FindInLine(code), ["bag_full", "bag_slot_1"])));
}
