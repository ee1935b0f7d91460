namespace Lampwarren.Engine.Drawing;

/// <summary>Finds room on pages while glyphs and generated pictures come and go. A new page begins only when all are full.</summary>
internal sealed class PagePacker(int across, int up)
{
    private readonly List<PageRoom> pages = [];

    public int Layers => pages.Count;

    public Pages.Place Take(int width, int height)
    {
        if (width > across || height > up) throw new ArgumentException($"{width} × {height} is larger than a page");
        for (var layer = 0; ; layer++)
        {
            if (layer == pages.Count) pages.Add(new PageRoom(across, up));
            if (pages[layer].Take(width, height) is { } place) return new Pages.Place(layer, place.X, place.Y, width, height);
        }
    }

    public void Free(Pages.Place place) => pages[place.Layer].Free(place.X, place.Y, place.Width, place.Height);

    public void Clear() => pages.Clear();
}
