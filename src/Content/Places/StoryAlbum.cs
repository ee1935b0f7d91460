using Lampwarren.Content.Cat;
using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Places;

/// <summary>The stages of the stories.</summary>
public static class StoryAlbum
{
    public static readonly Album Album = new("Stories", ["Places", "Cat"],
    [
        .. StoryArt.All.Select(p => (Func<IEnumerable<Sketch>>)(() => [new Sketch("story-" + p.Name, p.Make())])),
        .. ComicCats.Looks.Select(l => (Func<IEnumerable<Sketch>>)(() => ComicCats.All(l))),
        ComicCats.Gear, ComicHall.All, ComicThings.All,
        .. ComicLairs.Jobs,
        Stage,
    ]);

    private static IEnumerable<Sketch> Stage() =>
    [
        .. StoryArt.Lairs.Select(l => Tile("story-floor-" + l.Name, StoryArt.Floor(l))),
        Tile("story-roof", StoryArt.Roof()),
        .. Enumerable.Range(0, 3).SelectMany(v => (Sketch[])
        [
            new($"story-roof-front-{v}", Picture.Top(StoryArt.RoofFront(v, false))),
            new($"story-roof-glow-{v}", Picture.Top(StoryArt.RoofFront(v, true))),
        ]),
    ];

    private static Sketch Tile(string name, Dots art) => new(name, Picture.Middle(art)) { Tiled = true };
}
