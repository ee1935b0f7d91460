using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Texts;

public sealed class LocTests : GameTest
{
    private readonly List<string> warnings = [];

    public LocTests()
    {
        Loc.DeviceLanguage = "en-US";
        Log.MessageWritten += OnMessageWritten;
    }

    [Fact]
    public void EveryTextChangesWithTheLanguageAndBackAgain()
    {
        GameTables.Load();
        Loc.Init("ko");
        var korean = ReadAllTexts();
        Loc.Set("en");
        var english = ReadAllTexts();
        Loc.Set("ja");
        var japanese = ReadAllTexts();
        Loc.Set("ko");
        Assert.Equal(korean, ReadAllTexts());
        // A text that begins with '#' is the key of a missing text.
        Assert.DoesNotContain(korean.Concat(english).Concat(japanese), text => text.StartsWith('#'));
        Assert.DoesNotContain(english, HasHangul);
        Assert.DoesNotContain(japanese, HasHangul);
        Assert.Empty(warnings);
    }

    [Fact]
    public void AMissingTranslationIsReplacedAndAMissingKeyIsShownAndReportedOnce()
    {
        GameTables.LoadOnly(new Local
        {
            Rows =
            [
                new() { key = "full", ko = "가방", en = "Bag", ja = "カバン" },
                new() { key = "no_ja", ko = "가방", en = "Bag" },
                new() { key = "only_ko", ko = "가방\\n끝" },
                new() { key = "two", ko = "{0} / {1}" },
            ],
        });
        foreach (var (language, texts) in new[] { ("ko", "가방 가방 가방\n끝"), ("en", "Bag Bag 가방\n끝"), ("ja", "カバン Bag 가방\n끝") })
        {
            Loc.Set(language);
            Assert.Equal(texts, $"{Loc.Get("full")} {Loc.Get("no_ja")} {Loc.Get("only_ko")}");
            // A missing key is shown with a '#'.
            Assert.Equal("#lost", Loc.Get("lost"));
            Assert.Equal("#lost", Loc.Get("lost", 1));
            // This text needs two values. With only one, its placeholders stay.
            Assert.Equal("1.5 / x", Loc.Get("two", 1.5, "x"));
            Assert.Equal("{0} / {1}", Loc.Get("two", 1));
        }
        Assert.Equal("", Loc.Get(null));
        Assert.False(Loc.Has("lost"));
        Assert.True(Loc.Has("full"));
        Assert.Equal(["[Loc] 로컬 키가 없습니다: lost", "[Loc] 값 자리 {0} 가 맞지 않습니다: two = {0} / {1}"], warnings);
    }

    // The saved language, that of the device, and the one in which the game starts. Without a known language it is English.
    [Theory]
    [InlineData("", "ja-JP", "ja")]
    [InlineData(null, "ko", "ko")]
    [InlineData("", "fr-FR", "en")]
    [InlineData("", "", "en")]
    [InlineData("ko", "ja-JP", "ko")]
    [InlineData("KO", "ja-JP", "ja")]
    public void TheSavedLanguageIsPreferredToThatOfTheDevice(string? saved, string device, string expected)
    {
        Loc.DeviceLanguage = device;
        Loc.Init(saved);
        Assert.Equal(expected, Loc.Lang);
    }

    [Fact]
    public void ANewLanguageIsSavedAndRaisesTheEventOnce()
    {
        UserDataManager.Instance.Data = new UserData();
        var changes = 0;
        Loc.Changed += () => changes++;
        Loc.Init("ja");
        // There is no such language.
        Loc.Set("xx");
        Loc.Set("en");
        Assert.Equal(1, changes);
        Assert.Equal("en", UserDataManager.Instance.Data.Option.Language);
        Assert.Equal(1, Loc.LangIndex);
    }

    [Fact]
    public void TheHerosNameIsTranslatedUntilThePlayerRenamesHim()
    {
        GameTables.Load();
        Loc.Init("en");
        var camp = new CampData();
        Assert.Equal("Kit", camp.DisplayName);
        camp.Renames = 1;
        // After the player has renamed the hero, the game shows his name from the save in every language.
        Assert.Equal("냥이", camp.DisplayName);
    }

    public override void Dispose()
    {
        Log.MessageWritten -= OnMessageWritten;
        Loc.DeviceLanguage = "";
        base.Dispose();
    }

    /// <summary>Returns everything that a player can read: the texts of all keys, and those in the tables of gear.</summary>
    private static List<string> ReadAllTexts()
    {
        var texts = TableManager.Instance.GetTable<Local>()!.Rows.ConvertAll(row => Loc.Get(row.key));
        foreach (var row in GearDB.Gears!.Rows)
        {
            texts.AddRange([row.name, row.desc, row.label]);
            if (GearDB.StaffOf(row.idx) is { } staff) texts.Add(staff.spell);
            if (GearDB.AccOf(row.idx) is { } accessory) texts.AddRange([accessory.kind, accessory.rush_text]);
        }
        return texts;
    }

    private static bool HasHangul(string text) => text.Any(c => c is >= '가' and <= '힣');

    private void OnMessageWritten(LogLevel level, string text)
    {
        if (level == LogLevel.Warning) warnings.Add(text);
    }
}
