namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Packs rectangles on pages in shelves. What is freed joins its free neighbours, so pages don't crumble while
/// glyphs and generated pictures come and go.
/// </summary>
internal sealed class PagePacker(int across, int up)
{
    private readonly List<List<Shelf>> pages = [];

    public int Layers => pages.Count;

    public Pages.Place Take(int width, int height)
    {
        // Large pictures seldom find a twin of nearly their height.
        var tall = height > 256 ? height : (height + 7) & ~7;
        // Rather half a shelf wasted than a new one begun: pages that the game doesn't fill cost their whole memory.
        for (var waste = tall; ; waste = up)
        {
            for (var layer = 0; layer < pages.Count; layer++)
                if (TakeOn(layer, width, height, tall, waste) is { } place) return place;
            if (waste == up) break;
        }
        pages.Add([new Shelf(0, up, across)]);
        return TakeOn(pages.Count - 1, width, height, tall, up) ??
            throw new ArgumentException($"{width} × {height} is larger than a page");
    }

    public void Free(Pages.Place place)
    {
        var shelves = pages[place.Layer];
        var at = shelves.FindIndex(s => s.Y == place.Y);
        var shelf = shelves[at];
        shelf.Free(place.X, place.Width);
        if (shelf.Taken > 0) return;
        // An empty shelf joins its empty neighbours and can be cut anew.
        if (at + 1 < shelves.Count && shelves[at + 1].Taken == 0)
        {
            shelf.Height += shelves[at + 1].Height;
            shelves.RemoveAt(at + 1);
        }
        if (at > 0 && shelves[at - 1].Taken == 0)
        {
            shelves[at - 1].Height += shelf.Height;
            shelves.RemoveAt(at);
        }
    }

    public void Clear() => pages.Clear();

    private Pages.Place? TakeOn(int layer, int width, int height, int tall, int waste)
    {
        var shelves = pages[layer];
        for (var i = 0; i < shelves.Count; i++)
        {
            var shelf = shelves[i];
            if (shelf.Height < tall || (shelf.Taken > 0 && shelf.Height - tall > waste)) continue;
            var x = shelf.Take(width);
            if (x < 0) continue;
            if (shelf.Taken == width && shelf.Height > tall)
            {
                shelves.Insert(i + 1, new Shelf(shelf.Y + tall, shelf.Height - tall, across));
                shelf.Height = tall;
            }
            return new Pages.Place(layer, x, shelf.Y, width, height);
        }
        return null;
    }

    private sealed class Shelf(int y, int height, int width)
    {
        // Free stretches from left to right.
        private readonly List<(int X, int Width)> gaps = [(0, width)];

        public int Y { get; } = y;
        public int Height { get; set; } = height;
        public int Taken { get; private set; }

        public int Take(int wanted)
        {
            for (var i = 0; i < gaps.Count; i++)
            {
                var (x, room) = gaps[i];
                if (room < wanted) continue;
                if (room == wanted) gaps.RemoveAt(i);
                else gaps[i] = (x + wanted, room - wanted);
                Taken += wanted;
                return x;
            }
            return -1;
        }

        public void Free(int x, int freed)
        {
            Taken -= freed;
            var at = gaps.FindIndex(g => g.X > x);
            if (at < 0) at = gaps.Count;
            gaps.Insert(at, (x, freed));
            if (at + 1 < gaps.Count && x + freed == gaps[at + 1].X)
            {
                gaps[at] = (x, freed + gaps[at + 1].Width);
                gaps.RemoveAt(at + 1);
            }
            if (at > 0 && gaps[at - 1].X + gaps[at - 1].Width == x)
            {
                gaps[at - 1] = (gaps[at - 1].X, gaps[at - 1].Width + gaps[at].Width);
                gaps.RemoveAt(at);
            }
        }
    }
}
