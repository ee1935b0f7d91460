/*
 * Gathers a list of painting functions into one album, so that a picture is painted only when its
 * function is called. Each look and each face has a function of its own, while gear is grouped by
 * kind. Every function pairs pictures from the art classes with sprite names built from a prefix,
 * the item's name and a suffix.
 */
using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Cat;

/// <summary>Sprites of all cats, their faces, their gear and its icons.</summary>
public static class CatAlbum
{
    /// <summary>The sprites of faces (without "face-" in front), and the cats that they show.</summary>
    private static readonly (string SpriteName, string CatName)[] FaceSprites =
    [
        ("hero", "hero"), ("trainer", "trainer"), ("potion", "potion"), ("lanternTalk", "lantern"), ("smithTalk", "smith"),
    ];

    /// <summary>
    /// FaceSprites must stay above this field: static fields are initialized in textual order, and
    /// the spread reads it immediately. Only the inner lambdas wait.
    /// </summary>
    public static readonly SpriteAlbum Sprites = new("Cats", ["Cat"],
    [
        .. CatLooks.All.Select(look => (Func<IEnumerable<AtlasSprite>>)(() => CatArt.PaintPieces(look)
            .Select(p => new AtlasSprite($"cat-{look.Name}/{p.Key}", p.Value)))),
        .. FaceSprites.Select(f => (Func<IEnumerable<AtlasSprite>>)(() =>
            [new AtlasSprite("face-" + f.SpriteName, Picture.PivotInMiddle(Portraits.PaintFace(CatLooks.Get(f.CatName))))])),
        CreateHeldSprites, CreateCapeSprites, CreateLanternSprites, CreateStaffSprites, SpellArt.CreateSprites, PowerArt.CreateSprites, CreateTrinketSprites,
    ]);

    private static IEnumerable<AtlasSprite> CreateHeldSprites() => HeldArt.Swords.Concat(HeldArt.Pickaxes).SelectMany(t => (AtlasSprite[])
    [
        new(t.Name, HeldArt.PaintHeld(t)),
        CreateIconSprite(t.Name, HeldArt.PaintIcon(t)),
    ]);

    /// <summary>
    /// The names already start with "cape-", so "cape-moon" gives "cape-moon-front",
    /// "cape-moon-back" and "cape-moon-icon".
    /// </summary>
    private static IEnumerable<AtlasSprite> CreateCapeSprites() => Capes.Names.SelectMany(name => (AtlasSprite[])
    [
        new(name + "-front", Capes.PaintCollar(name)),
        new(name + "-back", Capes.PaintClothBehindCat(name)),
        CreateIconSprite(name, Capes.PaintIcon(name)),
    ]);

    /// <summary>
    /// The position in Lanterns.Names selects the picture and is part of the sprite name, as in
    /// "lantern-03-", so reordering the names renames sprites.
    /// </summary>
    private static IEnumerable<AtlasSprite> CreateLanternSprites() => Lanterns.Names.SelectMany((name, i) => (AtlasSprite[])
    [
        new($"lantern-{i:00}-{name}", Lanterns.PaintHeld(i)),
        CreateIconSprite($"lantern-{i:00}-{name}", Lanterns.Icon(i)),
    ]);

    /// <summary>
    /// A staff with loose pieces appears both with them and as "-bare" without them. Icons keep the
    /// default PixelsPerUnit.
    /// </summary>
    private static IEnumerable<AtlasSprite> CreateStaffSprites() =>
    [
        .. Staffs.All.Select(s => new AtlasSprite("staff-" + s.Name, Staffs.PaintStaff(s, withLoosePieces: true)) { PixelsPerUnit = Staffs.PixelsPerUnit }),
        .. Staffs.All.Where(Staffs.HasLoosePieces).Select(s =>
            new AtlasSprite($"staff-{s.Name}-bare", Staffs.PaintStaff(s, withLoosePieces: false)) { PixelsPerUnit = Staffs.PixelsPerUnit }),
        .. Staffs.All.Select(s => CreateIconSprite("staff-" + s.Name, Staffs.PaintIcon(s.Name))),
        .. Staffs.LoosePieces.Select(p => 
            new AtlasSprite("staff-piece-" + p.Name, Staffs.PaintLoosePiece(p)) { PixelsPerUnit = Staffs.PixelsPerUnit }),
        new AtlasSprite("staff-grip-paw", Picture.PivotInMiddle(Staffs.PaintGripPaw(CatLooks.Get("hero").Fur)))
        {
            // Six times the normal density makes each pixel a sixth of the usual width.
            PixelsPerUnit = 6 * AtlasSprite.NormalPixelsPerUnit,
        },
    ];

    /// <summary>
    /// Trinkets get a single sprite, without the "-icon" suffix.
    /// </summary>
    private static IEnumerable<AtlasSprite> CreateTrinketSprites() =>
        Trinkets.All.Select(t => new AtlasSprite("acc-" + t.Name, Picture.PivotInMiddle(t.Paint())));

    private static AtlasSprite CreateIconSprite(string name, Dots art) => new(name + "-icon", Picture.PivotInMiddle(art));
}
