using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Text;

/// <summary>The images of all glyphs in use. When the last sheet is full, the oldest one is removed, and its glyphs are painted again if needed.</summary>
internal static class GlyphSheets
{
    private const int MaxSheets = 32;
    private static readonly StaticFieldReset ResetBeforeNewGame = new(Reset);
    private static readonly GlyphPainter Painter = new();
    private static readonly Dictionary<GlyphKey, GlyphImage> Images = [];
    private static readonly List<GlyphSheet> Sheets = [];

    private static readonly List<GlyphSheet> RemovedSheets = [];
    private static int lastRemovalFrame;

    /// <summary>Increases whenever images are discarded. Code that keeps older images must call <see cref="GetImage"/> again.</summary>
    public static int ImagesVersion { get; private set; } = 1;

    public static GlyphImage GetImage(in GlyphKey key)
    {
        if (Images.TryGetValue(key, out var image)) return image;
        image = PaintGlyph(key);
        Images.Add(key, image);
        return image;
    }

    private static GlyphImage PaintGlyph(in GlyphKey key)
    {
        var area = Painter.PaintAndGetAreaFromOriginPx(key);
        int width = (int)area.Width, height = (int)area.Height;
        if (area.IsEmpty || !GlyphSheet.CanHold(width, height)) return default;
        int x = 0, y = 0;
        // Try all sheets: where there is no room for a heading, many small letters still fit.
        var sheet = Sheets.Find(s => s.TryAdd(width, height, out x, out y));
        if (sheet == null)
        {
            // A new sheet has room for every letter.
            sheet = AddSheet(height);
            sheet.TryAdd(width, height, out x, out y);
        }
        Painter.CopyTo(sheet.Texture, x, y, width, height);
        return new GlyphImage(sheet, sheet.GetUv(x, y, width, height), area);
    }

    private static GlyphSheet AddSheet(int letterHeight)
    {
        // The frame that is being drawn may still use a sheet that was removed during it. Dispose only sheets of earlier frames.
        if (lastRemovalFrame != Clock.FrameCount) DisposeRemovedSheets();
        if (Sheets.Count == MaxSheets)
        {
            var oldest = Sheets[0];
            Sheets.RemoveAt(0);
            RemovedSheets.Add(oldest);
            lastRemovalFrame = Clock.FrameCount;
            foreach (var (key, image) in Images)
                if (image.Sheet == oldest) Images.Remove(key);
            // Texts notice that this number has changed, and get the images of their letters again.
            ImagesVersion++;
        }
        var sheet = new GlyphSheet(letterHeight);
        Sheets.Add(sheet);
        return sheet;
    }

    private static void DisposeRemovedSheets()
    {
        foreach (var sheet in RemovedSheets) sheet.Dispose();
        RemovedSheets.Clear();
    }

    /// <summary>Removes all images and keeps one empty sheet. Call it between two frames. What is still shown is painted again.</summary>
    public static void ForgetImages()
    {
        if (Sheets.Count == 0) return;
        DisposeRemovedSheets();
        // Save memory when a screen closes, because many letters aren't shown any more. Keep one sheet, because there is always some text.
        foreach (var sheet in Sheets.Skip(1)) sheet.Dispose();
        Sheets.RemoveRange(1, Sheets.Count - 1);
        Sheets[0].Clear();
        Images.Clear();
        // Texts notice that this number has changed, and get the images of their letters again.
        ImagesVersion++;
    }

    private static void Reset()
    {
        DisposeRemovedSheets();
        foreach (var sheet in Sheets) sheet.Dispose();
        Sheets.Clear();
        Images.Clear();
        ImagesVersion++;
    }
}
