namespace Lampwarren.Engine.Drawing;

/// <summary>Finds free areas on the pages for textures that come and go, such as glyphs. It adds a page only when all others are full.</summary>
internal sealed class PagePacker(int pageWidth, int pageHeight)
{
    private readonly List<FreeSpace> pages = [];

    public int PageCount => pages.Count;

    public SharedPages.PageArea TakeArea(int width, int height)
    {
        if (width > pageWidth || height > pageHeight) throw new ArgumentException($"{width} × {height} is larger than a page");
        // Each page is a layer of one large texture. Take the first page that has room, and add a new one if necessary.
        for (var layer = 0; ; layer++)
        {
            if (layer == pages.Count) pages.Add(new FreeSpace(pageWidth, pageHeight));
            if (pages[layer].Take(width, height) is { } corner) return new SharedPages.PageArea(layer, corner.X, corner.Y, width, height);
        }
    }

    public void Free(SharedPages.PageArea place) => pages[place.Layer].Free(place.X, place.Y, place.Width, place.Height);

    public void Clear() => pages.Clear();
}
