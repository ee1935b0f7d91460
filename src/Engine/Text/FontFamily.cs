using Lampwarren.Engine.Diagnostics;
using SkiaSharp;

namespace Lampwarren.Engine.Text;

/// <summary>The first of several like fonts that this system has, in both weights.</summary>
internal sealed class FontFamily(string use, string package, params string[] names)
{
    private readonly FontFace?[] faces = new FontFace?[2];
    private bool searched;

    /// <summary>Null when the system has none of them, which is said once.</summary>
    public FontFace? Face(bool bold)
    {
        if (!searched) Search();
        return faces[bold ? 1 : 0];
    }

    private void Search()
    {
        searched = true;
        foreach (var name in names)
        {
            if (SKFontManager.Default.MatchFamily(name, SKFontStyle.Normal) is not { } plain) continue;
            faces[0] = new FontFace(plain, false);
            faces[1] = new FontFace(SKFontManager.Default.MatchFamily(name, SKFontStyle.Bold) ?? plain, true);
            return;
        }
        Log.Warn($"The font \"{names[0]}\" for {use} is missing; it comes with the package {package}.");
    }
}
