using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Cat;

/// <summary>All cats with their gear, faces and icons.</summary>
public static class CatAlbum
{
    /// <summary>Faces by the names under which the game asks for them.</summary>
    private static readonly (string Face, string Look)[] Faces =
    [
        ("hero", "hero"), ("trainer", "trainer"), ("potion", "potion"), ("lanternTalk", "lantern"), ("smithTalk", "smith"),
    ];

    public static readonly Album Album = new("Cats", ["Cat"],
    [
        .. CatLooks.All.Select(look => (Func<IEnumerable<AtlasSprite>>)(() => CatArt.Pictures(look)
            .Select(p => new AtlasSprite($"cat-{look.Name}/{p.Key}", p.Value)))),
        .. Faces.Select(f => (Func<IEnumerable<AtlasSprite>>)(() =>
            [new AtlasSprite("face-" + f.Face, Picture.PivotInMiddle(Portraits.Face(CatLooks.Get(f.Look))))])),
        Held, Worn, Lamps, Wands, SpellArt.All, PowerArt.All, Accessories,
    ]);

    private static IEnumerable<AtlasSprite> Held() => HeldArt.Swords.Concat(HeldArt.Picks).SelectMany(t => (AtlasSprite[])
    [
        new(t.Name, HeldArt.Held(t)),
        Icon(t.Name, HeldArt.Icon(t)),
    ]);

    private static IEnumerable<AtlasSprite> Worn() => Capes.Names.SelectMany(name => (AtlasSprite[])
    [
        new(name + "-front", Capes.Front(name)),
        new(name + "-back", Capes.Back(name)),
        Icon(name, Capes.Icon(name)),
    ]);

    private static IEnumerable<AtlasSprite> Lamps() => Lanterns.Names.SelectMany((name, i) => (AtlasSprite[])
    [
        new($"lantern-{i:00}-{name}", Lanterns.Held(i)),
        Icon($"lantern-{i:00}-{name}", Lanterns.Icon(i)),
    ]);

    private static IEnumerable<AtlasSprite> Wands() =>
    [
        .. Staffs.All.Select(s => new AtlasSprite("staff-" + s.Name, Staffs.Art(s, whole: true)) { PixelsPerUnit = Staffs.DotsPerUnit }),
        .. Staffs.All.Where(Staffs.HasPieces).Select(s =>
            new AtlasSprite($"staff-{s.Name}-bare", Staffs.Art(s, whole: false)) { PixelsPerUnit = Staffs.DotsPerUnit }),
        .. Staffs.All.Select(s => Icon("staff-" + s.Name, Staffs.Icon(s.Name))),
        .. Staffs.Pieces.Select(p => 
            new AtlasSprite("staff-piece-" + p.Name, Staffs.PieceArt(p)) { PixelsPerUnit = Staffs.DotsPerUnit }),
        new AtlasSprite("staff-grip-paw", Picture.PivotInMiddle(Staffs.GripPaw(CatLooks.Get("hero").Fur))) { PixelsPerUnit = 6 * 43.2f },
    ];

    private static IEnumerable<AtlasSprite> Accessories() =>
        Trinkets.All.Select(t => new AtlasSprite("acc-" + t.Name, Picture.PivotInMiddle(t.Paint())));

    private static AtlasSprite Icon(string name, Dots art) => new(name + "-icon", Picture.PivotInMiddle(art));
}
