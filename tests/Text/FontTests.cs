/*
 * Checks that a font family falls back to system fonts, that an empty typeface measures as zero,
 * and that the game's characters can be drawn in each language. The constructor subscribes
 * RecordLine to the log and Dispose removes it, so a test can assert on what was logged while it
 * ran. The last test compares the font files with the loaded text table directly, without going
 * through Fonts.
 */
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
    private readonly List<string> logLines = [];

    public FontTests() => Log.MessageWritten += RecordLine;

    public override void Dispose()
    {
        // A handler left on the event would keep this instance reachable and go on filling its
        // list.
        Log.MessageWritten -= RecordLine;
        base.Dispose();
    }

    [Fact]
    public void SystemFontsReplaceMissingFontFiles()
    {
        // This file exists, but it contains the licence of the font. So the first system font that exists is used instead.
        var names = (string[])["No Such Face", .. SKFontManager.Default.FontFamilies];
        Assert.NotNull(new FontFamily("Korean text", "NanumSquareRoundR.txt", boldFile: null, names).GetFace(isBold: true));
        Assert.Empty(logLines);

        var nothing = new FontFamily("Korean text", "none.ttf", boldFile: null, "No Such Face", "Nor This One");
        Assert.Null(nothing.GetFace(isBold: false));
        Assert.Null(nothing.GetFace(isBold: true));
        // Both lookups return null, but Single accepts just one line, so the failure is logged
        // once for the family and not again for the second weight.
        Assert.Contains("No Such Face", Assert.Single(logLines));
    }

    [Fact]
    public void TextHasNoWidthWithoutAnyFont()
    {
        var nothing = new FontFace(SKTypeface.Empty, bold: true);
        Assert.Equal(0, nothing.MissingGlyph.AdvanceWidthInEms + nothing.GetKerningInEms(0, 0));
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
            // In a font, glyph 0 stands for a missing character, so a nonzero id shows that a real
            // glyph was found.
            Assert.True(glyph.Id != 0 && glyph.AdvanceWidthInEms > 0 && outline is { IsEmpty: false }, $"{rune} {bold}");
        }
    }

    [Fact]
    public void FontFilesContainAllCharactersOfTheTexts()
    {
        string[] names = ["NanumSquareRoundR", "NanumSquareRoundB", "MTLmr3m"];
        var files = names.Select(static name => BakedFiles.GetPath($"Fonts/{name}.ttf")).ToArray();
        // The files may be missing on this machine. The build reports that, and CI rejects such a build.
        if (!files.All(File.Exists)) return;
        GameTables.Load();
        var fonts = files.Select(static path => new SKFont(SKTypeface.FromFile(path))).ToArray();
        var texts = TableManager.Instance.GetTable<Local>()!.Rows.SelectMany(static r => new[] { r.ko, r.en, r.ja });

        // A character is missing only if none of the three files has it. The hexadecimal code
        // identifies it in the failure message.
        var missing =
            from rune in texts.SelectMany(static text => (text ?? "").EnumerateRunes()).Distinct()
            where !WritingSystems.IsZeroWidth(rune.Value) && fonts.All(font => !font.ContainsGlyph(rune.Value))
            select $"{rune} {rune.Value:x}";
        Assert.Empty(missing);
    }

    private void RecordLine(LogLevel level, string text) => logLines.Add(text);
}
