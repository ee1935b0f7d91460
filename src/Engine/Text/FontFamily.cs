using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using SkiaSharp;

namespace Lampwarren.Engine.Text;

/// <summary>
/// A font in its plain and bold weight. It uses the files that come with the game, because the screens were designed for them. When
/// the game was built without these files, it uses the first similar font that the system has.
/// </summary>
internal sealed class FontFamily(string purpose, string plainFile, string? boldFile, params string[] similarFonts)
{
    private readonly FontFace?[] faces = new FontFace?[2];
    private bool hasSearchedFonts;

    /// <summary>Returns null when there is no font at all. A warning is logged once.</summary>
    public FontFace? GetFace(bool isBold)
    {
        if (!hasSearchedFonts) FindFonts();
        return faces[isBold ? 1 : 0];
    }

    private void FindFonts()
    {
        hasSearchedFonts = true;
        if (ReadTypeface(plainFile) is { } own)
        {
            SetFaces(own, boldFile == null ? null : ReadTypeface(boldFile));
            return;
        }
        foreach (var name in similarFonts)
        {
            if (SKFontManager.Default.MatchFamily(name, SKFontStyle.Normal) is not { } found) continue;
            SetFaces(found, SKFontManager.Default.MatchFamily(name, SKFontStyle.Bold));
            return;
        }
        Log.Warn($"There is no font for {purpose}. The file {plainFile} is missing, and the system has neither \"{similarFonts[0]}\" nor a similar font.");
    }

    private void SetFaces(SKTypeface plainFont, SKTypeface? boldFont)
    {
        faces[0] = new FontFace(plainFont, false);
        faces[1] = new FontFace(boldFont ?? plainFont, true);
    }

    // The file is mapped into memory, not copied, so that only the parts in use take memory.
    private static SKTypeface? ReadTypeface(string file)
    {
        var path = BakedFiles.GetPath("Fonts/" + file);
        return File.Exists(path) ? SKTypeface.FromFile(path) : null;
    }
}
