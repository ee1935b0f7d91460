using System.Numerics;
using System.Runtime.InteropServices;
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using SkiaSharp;

namespace Lampwarren.Bake;

/// <summary>Packs sprites onto the pages of an atlas. The tallest come first, so that smaller ones can fill the gaps between them.</summary>
public static class AtlasPacker
{
    // In pixels.
    private const int SpriteMarginPx = 2;

    public static AtlasFile Pack(string name, IEnumerable<AtlasSprite> sprites)
    {
        var entries = new List<AtlasEntry>();
        var pages = new List<Page>();
        foreach (var sprite in sprites.OrderByDescending(s => s.Picture.Art.Height).ThenBy(s => s.Name, StringComparer.Ordinal))
        {
            var art = AddMargin(sprite);
            if (art.Width > AtlasFile.PageWidth || art.Height > AtlasFile.PageHeight) throw new InvalidDataException(sprite.Name + " is larger than a page");
            var (page, left, bottom) = TakeFreeArea(pages, art.Width, art.Height);
            CopyPixels(art, pages[page].Pixels, left, bottom);
            entries.Add(CreateEntry(sprite, page, left + SpriteMarginPx, bottom + SpriteMarginPx));
        }
        foreach (var duplicate in entries.GroupBy(e => e.Name).Where(g => g.Count() > 1))
            throw new InvalidDataException($"{name} has two sprites with the name {duplicate.Key}");
        return new AtlasFile(name, entries, [.. pages.Select(static page => page.ToAtlasPage())]);
    }

    /// <summary>Returns an area on the first page that has room for it. Adds a page if there is none.</summary>
    private static (int Page, int Left, int Bottom) TakeFreeArea(List<Page> pages, int width, int height)
    {
        for (var i = 0; ; i++)
        {
            if (i == pages.Count) pages.Add(new Page());
            if (pages[i].FreeSpace.Take(width, height) is var (left, bottom)) return (i, left, bottom);
        }
    }

    private static AtlasEntry CreateEntry(AtlasSprite sprite, int page, int left, int bottom)
    {
        var (art, pixelsPerPainterUnit) = (sprite.Picture.Art, sprite.Picture.Scale);
        var borderPx = sprite.UnstretchedMarginsPx;
        return new AtlasEntry(sprite.Name, page, left, bottom, art.Width, art.Height)
        {
            PivotPx = new Vector2(sprite.Picture.PivotX * pixelsPerPainterUnit, art.Height - sprite.Picture.PivotY * pixelsPerPainterUnit),
            PixelsPerUnit = sprite.PixelsPerUnit * pixelsPerPainterUnit,
            BorderWidthsPx = new Vector4(borderPx.Left, borderPx.Bottom, borderPx.Right, borderPx.Top),
        };
    }

    /// <summary>Adds a margin. Otherwise smooth scaling would mix the colours of neighbouring sprites into the edges of this one.</summary>
    private static Dots AddMargin(AtlasSprite sprite)
    {
        var art = sprite.Picture.Art;
        var (width, height) = (art.Width, art.Height);
        var framed = new Dots(width + 2 * SpriteMarginPx, height + 2 * SpriteMarginPx);
        // Fill the margin as if copies of the pattern lay all around it.
        if (sprite.RepeatsSeamlessly) return framed.SetPixels((x, y) => art[(x - SpriteMarginPx + width) % width, (y - SpriteMarginPx + height) % height]);
        // Repeat the outer pixels of other tiled sprites in the margin, so that no gap shows between two tiles.
        if (sprite.HasRepeatedEdgePixels)
            return framed.SetPixels((x, y) => art[Math.Clamp(x - SpriteMarginPx, 0, width - 1), Math.Clamp(y - SpriteMarginPx, 0, height - 1)]);
        framed.Paste(art, SpriteMarginPx, SpriteMarginPx);
        // Give transparent pixels the colour of a painted one nearby, because smooth scaling mixes it in, too. Null leaves a pixel as it is.
        return framed.SetPixels((x, y) => framed.IsPainted(x, y) ? null : FindNearestPaintedColour(art, x - SpriteMarginPx, y - SpriteMarginPx));
    }

    /// <summary>Returns the colour of a painted pixel near this position, but with an alpha of 0. Returns null if there is none.</summary>
    private static SKColor? FindNearestPaintedColour(Dots art, int x, int y)
    {
        for (var distance = 1; distance <= SpriteMarginPx; distance++)
            for (var dy = -distance; dy <= distance; dy++)
                for (var dx = -distance; dx <= distance; dx++)
                    if (art.IsPainted(x + dx, y + dy)) return art[x + dx, y + dy].WithAlpha(0);
        return null;
    }

    /// <summary>Copies a sprite to a page. The sprite's first row is its top, but the page's first row is its bottom.</summary>
    private static void CopyPixels(Dots art, byte[] page, int left, int bottom)
    {
        for (var y = 0; y < art.Height; y++)
            art.Bytes.Slice(y * art.Width * 4, art.Width * 4).CopyTo(page.AsSpan((bottom + art.Height - 1 - y) * AtlasFile.RowBytes + left * 4));
    }

    private sealed class Page
    {
        public byte[] Pixels { get; } = new byte[AtlasFile.PageHeight * AtlasFile.RowBytes];

        public FreeSpace FreeSpace { get; } = new(AtlasFile.PageWidth, AtlasFile.PageHeight);

        /// <summary>Returns the page without the empty rows above its highest sprite.</summary>
        public AtlasPage ToAtlasPage() => new(FreeSpace.MaxUsedHeight, () => new MemoryStream(Pixels, 0, FreeSpace.MaxUsedHeight * AtlasFile.RowBytes));
    }
}
