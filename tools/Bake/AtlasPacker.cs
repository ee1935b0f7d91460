using System.Numerics;
using System.Runtime.InteropServices;
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using SkiaSharp;

namespace Lampwarren.Bake;

/// <summary>Lays pictures on pages, the highest first, each as low as it fits.</summary>
public static class AtlasPacker
{
    /// <summary>Free dots around each picture, filled so that smooth reading across an edge never meets a wrong colour.</summary>
    private const int Margin = 2;

    public static AtlasFile Pack(string name, IEnumerable<Sketch> sketches)
    {
        var entries = new List<AtlasEntry>();
        var pages = new List<(byte[] Pixels, FreeSpace Room)>();
        foreach (var sketch in sketches.OrderByDescending(s => s.Picture.Art.H).ThenBy(s => s.Name, StringComparer.Ordinal))
        {
            var art = sketch.Picture.Art;
            var (w, h) = (art.W + 2 * Margin, art.H + 2 * Margin);
            if (w > AtlasFile.PageWidth || h > AtlasFile.PageHeight) throw new InvalidDataException(sketch.Name + " is larger than a page");
            var (page, place) = (-1, default((int X, int Y)?));
            while (place == null)
            {
                if (++page == pages.Count) pages.Add((new byte[AtlasFile.PageHeight * AtlasFile.RowBytes], new FreeSpace(AtlasFile.PageWidth, AtlasFile.PageHeight)));
                place = pages[page].Room.Take(w, h);
            }
            var (x, y) = place.Value;
            Copy(Framed(sketch), pages[page].Pixels, x, y);
            entries.Add(Entry(sketch, page, x + Margin, y + Margin));
        }
        foreach (var twice in entries.GroupBy(e => e.Name).Where(g => g.Count() > 1))
            throw new InvalidDataException($"{name} has {twice.Key} twice");
        return new AtlasFile(name, entries, [.. pages.Select(static page => Page(page.Pixels, page.Room.HighestUse))]);
    }

    /// <summary>It ends where its pictures do.</summary>
    private static AtlasPage Page(byte[] pixels, int height) => new(height, () => new MemoryStream(pixels, 0, height * AtlasFile.RowBytes));

    private static AtlasEntry Entry(Sketch sketch, int page, int left, int bottom)
    {
        var (art, scale) = (sketch.Picture.Art, sketch.Picture.Scale);
        var border = sketch.Border;
        return new AtlasEntry(sketch.Name, page, left, bottom, art.W, art.H)
        {
            Pivot = new Vector2(sketch.Picture.X * scale, art.H - sketch.Picture.Y * scale),
            PixelsPerUnit = sketch.DotsPerUnit * scale,
            Border = new Vector4(border.Left, border.Bottom, border.Right, border.Top),
        };
    }

    /// <summary>The picture with its margin: a surface begins again, a tile goes on with its rim, all else only lends its colour.</summary>
    private static Dots Framed(Sketch sketch)
    {
        var art = sketch.Picture.Art;
        var framed = new Dots(art.W + 2 * Margin, art.H + 2 * Margin);
        if (sketch.Endless)
            return framed.Each((x, y) => art[(x - Margin + art.W) % art.W, (y - Margin + art.H) % art.H]);
        if (sketch.Tiled)
            return framed.Each((x, y) => art[Math.Clamp(x - Margin, 0, art.W - 1), Math.Clamp(y - Margin, 0, art.H - 1)]);
        framed.Lay(art, Margin, Margin);
        return framed.Each((x, y) => framed.Full(x, y) ? null : Near(art, x - Margin, y - Margin));
    }

    private static SKColor? Near(Dots art, int x, int y)
    {
        for (var reach = 1; reach <= Margin; reach++)
            for (var j = -reach; j <= reach; j++)
                for (var i = -reach; i <= reach; i++)
                    if (art.Full(x + i, y + j)) return art[x + i, y + j].WithAlpha(0);
        return null;
    }

    /// <summary>Pages start with their lowest row.</summary>
    private static void Copy(Dots art, byte[] page, int left, int bottom)
    {
        for (var y = 0; y < art.H; y++)
            art.Bytes.Slice(y * art.W * 4, art.W * 4).CopyTo(page.AsSpan((bottom + art.H - 1 - y) * AtlasFile.RowBytes + left * 4));
    }
}
