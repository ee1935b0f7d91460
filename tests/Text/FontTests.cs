using System.Text;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Text;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Text;

public sealed class FontTests : GameTest
{
    private readonly List<string> lines = [];

    public FontTests() => Log.Written += Note;

    public override void Dispose()
    {
        Log.Written -= Note;
        base.Dispose();
    }

    [Fact]
    public void AMissingFontIsNamedOnceWithItsPackage()
    {
        var family = new FontFamily("Korean text", "fonts-nowhere", "No Such Face", "Nor This One");

        Assert.Null(family.Face(false));
        Assert.Null(family.Face(true));
        Assert.Contains("fonts-nowhere", Assert.Single(lines));
    }

    [Fact]
    public void AnUnreadableFontFileLeavesTheSystemsFonts()
    {
        var width = new TextBlock { Text = "등불" }.PreferredWidth;
        Fonts.UseFile("/no/such/font.ttf");

        Assert.Equal(width, new TextBlock { Text = "등불" }.PreferredWidth);
        Assert.Contains("/no/such/font.ttf", Assert.Single(lines));
    }

    [Theory]
    [InlineData("ko")]
    [InlineData("en")]
    [InlineData("ja")]
    public void EveryCharacterTheGameWritesHasAShape(string language)
    {
        Fonts.Language = language;

        foreach (var rune in "가힣갂뷁AZaz09あんアヶー漢獄炉、。「」！？…·×−★▲▼→₩~■▓▒░◆%±'\"".EnumerateRunes())
        foreach (var bold in new[] { false, true })
        {
            var glyph = Fonts.Find(rune, bold);
            using var outline = glyph.Face.Outline(glyph.Id, 20);
            Assert.True(glyph.Id != 0 && glyph.Advance > 0 && outline is { IsEmpty: false }, $"{rune} {bold}");
        }
    }

    private void Note(LogLevel level, string text) => lines.Add(text);
}
