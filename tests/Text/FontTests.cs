using System.Text;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Tests.Support;
using SkiaSharp;

namespace Lampwarren.Tests.Text;

public sealed class FontTests : GameTest
{
    private readonly List<string> lines = [];

    public FontTests() => Log.MessageWritten += RecordLine;

    public override void Dispose()
    {
        Log.MessageWritten -= RecordLine;
        base.Dispose();
    }

    [Fact]
    public void SystemFontsReplaceMissingFontFiles()
    {
        Assert.NotNull(new FontFamily("Korean text", "NanumSquareRoundR.txt", null, ["No Such Face", .. SKFontManager.Default.FontFamilies]).GetFace(true));
        Assert.Empty(lines);

        var nothing = new FontFamily("Korean text", "none.ttf", null, "No Such Face", "Nor This One");
        Assert.Null(nothing.GetFace(false));
        Assert.Null(nothing.GetFace(true));
        Assert.Contains("No Such Face", Assert.Single(lines));
    }

    [Fact]
    public void TextHasNoWidthWithoutAnyFont()
    {
        var nothing = new FontFace(SKTypeface.Empty, true);
        Assert.Equal(0, nothing.MissingGlyph.Advance + nothing.GetKerning(0, 0));
    }

    [Theory]
    [InlineData("ko")]
    [InlineData("en")]
    [InlineData("ja")]
    public void CharactersOfTheGameAreVisibleInAllLanguages(string language)
    {
        Fonts.Language = language;

        foreach (var rune in "가힣갂뷁AZaz09あんアヶー漢獄炉、。「」！？…·×−★▲▼→₩~■▓▒░◆%±'\"".EnumerateRunes())
        foreach (var bold in new[] { false, true })
        {
            var glyph = Fonts.FindGlyph(rune, bold);
            using var outline = glyph.Face.GetOutline(glyph.Id, 20);
            Assert.True(glyph.Id != 0 && glyph.Advance > 0 && outline is { IsEmpty: false }, $"{rune} {bold}");
        }
    }

    [Fact]
    public void FontFilesContainAllCharactersOfTheTexts()
    {
        var files = new[] { "NanumSquareRoundR", "NanumSquareRoundB", "MTLmr3m" }.Select(static name => BakedFiles.GetPath($"Fonts/{name}.ttf")).ToArray();
        // The files may be missing on this machine. The build reports that, and CI rejects such a build.
        if (!files.All(File.Exists)) return;
        GameTables.Load();
        var fonts = files.Select(static path => new SKFont(SKTypeface.FromFile(path))).ToArray();
        var texts = TableManager.Instance.GetTable<Local>()!.Rows.SelectMany(static r => new[] { r.ko, r.en, r.ja });

        Assert.Empty(texts.SelectMany(static t => (t ?? "").EnumerateRunes()).Distinct()
            .Where(c => !WritingSystems.IsInvisible(c.Value) && fonts.All(f => !f.ContainsGlyph(c.Value))).Select(static c => $"{c} {c.Value:x}"));
    }

    private void RecordLine(LogLevel level, string text) => lines.Add(text);
}
