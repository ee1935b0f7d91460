using Lampwarren.Content.Cat;
using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Places;

/// <summary>The sprites of the comics that tell the story.</summary>
public static class StoryAlbum
{
    private static readonly string[] SourceCodeFolders = ["Places", "Cat"];

    /// <summary>Sprites that many comics use.</summary>
    public static readonly SpriteAlbum Sprites = new("Stories", SourceCodeFolders,
    [
        .. StoryArt.All.Select(p => (Func<IEnumerable<AtlasSprite>>)(() => [new AtlasSprite("story-" + p.Name, p.PaintPicture())])),
        () => ComicCats.CreateSprites("hero"), ComicCats.CreateSwordPickaxeAndCapeSprites, ComicThings.PaintAll, PaintFloorsAndRoofs,
    ]);

    /// <summary>One atlas for the palace hall with its cats, and one for each lair, so that a comic loads only what it shows.</summary>
    public static readonly SpriteAlbum[] HallAndLairAlbums =
    [
        new("Stories-hall", SourceCodeFolders,
            [ComicHall.PaintAll,
                .. ComicCats.LookNames.Where(l => l != "hero").Select(l => (Func<IEnumerable<AtlasSprite>>)(() => ComicCats.CreateSprites(l)))]),
        .. ComicLairs.PaintJobPerLair.Select((job, i) => new SpriteAlbum("Stories-lair-" + i, SourceCodeFolders, [job])),
    ];

    private static IEnumerable<AtlasSprite> PaintFloorsAndRoofs() =>
    [
        .. StoryArt.Lairs.Select(l => CreateTile("story-floor-" + l.Name, StoryArt.PaintFloor(l))),
        CreateTile("story-roof", StoryArt.PaintRoof()),
        .. Enumerable.Range(0, 3).SelectMany(v => (AtlasSprite[])
        [
            new($"story-roof-front-{v}", Picture.PivotAtTop(StoryArt.PaintRoofFront(v))),
            new($"story-roof-glow-{v}", Picture.PivotAtTop(StoryArt.PaintRoofCrack(v))),
        ]),
    ];

    private static AtlasSprite CreateTile(string name, Dots art) => new(name, Picture.PivotInMiddle(art)) { HasRepeatedEdgePixels = true };
}
