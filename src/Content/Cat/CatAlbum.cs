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
        .. CatLooks.All.Select(look => (Func<IEnumerable<Sketch>>)(() => CatArt.Pictures(look)
            .Select(p => new Sketch($"cat-{look.Name}/{p.Key}", p.Value)))),
        .. Faces.Select(f => (Func<IEnumerable<Sketch>>)(() =>
            [new Sketch("face-" + f.Face, Picture.Middle(Portraits.Face(CatLooks.Get(f.Look))))])),
        Held, Worn, Lamps, Wands, SpellArt.All, PowerArt.All, Accessories,
    ]);

    private static IEnumerable<Sketch> Held() => HeldArt.Swords.Concat(HeldArt.Picks).SelectMany(t => (Sketch[])
    [
        new(t.Name, HeldArt.Held(t)),
        Icon(t.Name, HeldArt.Icon(t)),
    ]);

    private static IEnumerable<Sketch> Worn() => Capes.Names.SelectMany(name => (Sketch[])
    [
        new(name + "-front", Capes.Front(name)),
        new(name + "-back", Capes.Back(name)),
        Icon(name, Capes.Icon(name)),
    ]);

    private static IEnumerable<Sketch> Lamps() => Lanterns.Names.SelectMany((name, i) => (Sketch[])
    [
        new($"lantern-{i:00}-{name}", Lanterns.Held(i)),
        Icon($"lantern-{i:00}-{name}", Lanterns.Icon(i)),
    ]);

    private static IEnumerable<Sketch> Wands() =>
    [
        .. Staffs.All.Select(s => new Sketch("staff-" + s.Name, Staffs.Art(s, whole: true)) { DotsPerUnit = Staffs.DotsPerUnit }),
        .. Staffs.All.Where(Staffs.HasPieces).Select(s =>
            new Sketch($"staff-{s.Name}-bare", Staffs.Art(s, whole: false)) { DotsPerUnit = Staffs.DotsPerUnit }),
        .. Staffs.All.Select(s => Icon("staff-" + s.Name, Staffs.Icon(s.Name))),
        .. Staffs.Pieces.Select(p => 
            new Sketch("staff-piece-" + p.Name, Staffs.PieceArt(p)) { DotsPerUnit = Staffs.DotsPerUnit }),
        new Sketch("staff-grip-paw", Picture.Middle(Staffs.GripPaw(CatLooks.Get("hero").Fur))) { DotsPerUnit = 6 * 43.2f },
    ];

    private static IEnumerable<Sketch> Accessories() =>
        Trinkets.All.Select(t => new Sketch("acc-" + t.Name, Picture.Middle(t.Paint())));

    private static Sketch Icon(string name, Dots art) => new(name + "-icon", Picture.Middle(art));
}
