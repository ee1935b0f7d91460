/*
 * Checks which player names NameFilter refuses and for what reason, and how it cleans a name. The
 * tables are loaded first, because the expected reasons are texts from Loc.
 */
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Profile;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class NameFilterTests : GameTest
{
    public NameFilterTests() => GameTables.Load();

    /// <summary>
    /// Wrong characters come before length: the name with 14 characters gets name_err_chars. The
    /// limit itself is allowed, so 8 characters pass and 9 don't. Digits between the letters don't
    /// hide a banned word.
    /// </summary>
    [Theory]
    [InlineData("냥이", null)]
    [InlineData("ネコのミー", null)]
    [InlineData("黒猫7", null)]
    [InlineData("Nine9999", null)]
    [InlineData("", "name_err_empty")]
    [InlineData("Nine99999", "name_err_length")]
    [InlineData("a b", "name_err_chars")]
    [InlineData("<b>Kit", "name_err_chars")]
    [InlineData("Ｋit", "name_err_chars")] // full-width
    [InlineData("much too long!", "name_err_chars")]
    [InlineData("ㄴ냥이", "name_err_chars")]
    [InlineData("냥이ㄴ", "name_err_chars")]
    [InlineData("Sh1I2t", "name_err_banned")]
    [InlineData("새병1신", "name_err_banned")]
    [InlineData("セ2ックス", "name_err_banned")]
    public void ForbiddenNamesAreRefusedWithAReason(string name, string? problem) =>
        Assert.Equal(problem == null ? null : Loc.Get(problem, 8), NameFilter.Problem(name, maxLength: 8, isTyping: false));

    /// <summary>
    /// Korean input builds a syllable letter by letter, so a lone consonant is normal at the end of
    /// a name being typed, but not in the middle.
    /// </summary>
    [Fact]
    public void TheLastSyllableMayBeUnfinishedWhileTyping()
    {
        Assert.Null(NameFilter.Problem("냥이ㄴ", maxLength: 8, isTyping: true));
        Assert.Equal(Loc.Get("name_err_chars"), NameFilter.Problem("냥ㄴ이", maxLength: 8, isTyping: true));
    }

    /// <summary>
    /// Blanks go from between the syllables too, not only from the ends, and null gives an empty
    /// name.
    /// </summary>
    [Fact]
    public void CleanRemovesBlanksAndInvisibleCharacters()
    {
        Assert.Equal("냥이", NameFilter.Clean("\u200B \uFEFF냥\u3164\u00AD이\u202E \t\u2060"));
        Assert.Equal(("", ""), (NameFilter.Clean(null), NameFilter.Clean(" \u200B ")));
    }
}
