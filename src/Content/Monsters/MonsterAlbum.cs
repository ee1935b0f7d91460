using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Monsters;

/// <summary>The sprites of all monsters and elites in four poses, of their shots and of their puddles.</summary>
public static class MonsterAlbum
{
    public static readonly SpriteAlbum Sprites = new("Monsters", ["Monsters"],
    [
        .. Monsters.All.Select(kind => (Func<IEnumerable<AtlasSprite>>)(() => PaintPoses(kind))),
        .. MonsterEffects.Shots.Select(shot => (Func<IEnumerable<AtlasSprite>>)(() => PaintShotInAllDirections(shot))),
        PaintMoundsAndPuddles,
    ]);

    private static IEnumerable<AtlasSprite> PaintPoses(MonsterKind kind) => Enum.GetValues<Pose>().SelectMany(pose => (AtlasSprite[])
    [
        new($"monster-{kind.Name}-{GetName(pose)}", Monsters.Paint(kind, pose)),
        .. kind.Elite == null ? [] : (AtlasSprite[])
        [
            // The game draws elites larger than other monsters. Their sprites have as many more pixels, so that all pixels look equally large.
            new($"monster-{kind.Name}-elite-{GetName(pose)}", Monsters.Paint(kind, pose, isElite: true))
            {
                PixelsPerUnit = AtlasSprite.NormalPixelsPerUnit * Monsters.EliteZoom,
            },
        ],
    ]);

    private static IEnumerable<AtlasSprite> PaintShotInAllDirections(ShotKind shot) =>
        from frame in Enumerable.Range(0, shot.Frames)
        from direction in Enumerable.Range(0, MonsterEffects.ShotDirectionCount)
        select new AtlasSprite($"shot-{shot.Name}-{direction + MonsterEffects.ShotDirectionCount * frame}",
            Picture.PivotInMiddle(MonsterEffects.PaintShot(shot, direction, frame)));

    private static IEnumerable<AtlasSprite> PaintMoundsAndPuddles()
    {
        var mole = Monsters.All.First(m => m.Name == "Mole");
        var (side, top) = (Palette.Hex("#7a5a44"), Palette.Hex("#a07a5c"));
        var (sand, sandTop) = (Palette.Hex("#d99a52"), Palette.Hex("#f2cc8a"));
        return
        [
            // Only the mole stays visible while it burrows: its head looks out between the back and the front half of the mound.
            new("monster-Mole-mound", Monsters.PaintMound(moundColour: side, fleckColour: top, isFront: false).ToPicture()),
            new("monster-Mole-mound-front", Monsters.PaintMound(side, top, isFront: true).ToPicture()),
            new("monster-Mole-peek", Monsters.PaintPeekingHead(mole)),
            new("monster-Scorp-mound", Monsters.PaintMound(sand, sandTop, isFront: false).ToPicture()),
            // The scorpion is the only burrowing monster with an elite. This mound is as large as the elite.
            new("monster-Scorp-elite-mound", Monsters.PaintMound(sand, sandTop, isFront: false, Monsters.EliteZoom).ToPicture())
            {
                PixelsPerUnit = AtlasSprite.NormalPixelsPerUnit * Monsters.EliteZoom,
            },
            new("monster-crown", MonsterEffects.PaintCrown()),
            .. Enumerable.Range(0, 3).Select(v => CreatePuddle($"honey-{v}", Puddles.PaintHoney(v))),
            .. Enumerable.Range(0, 3).Select(v => CreatePuddle($"spore-{v}", Puddles.PaintSpore(v))),
            .. Enumerable.Range(0, 3).Select(v => CreatePuddle($"wax-{v}", Puddles.PaintWax(v))),
            .. Enumerable.Range(0, 3).Select(v => CreatePuddle($"poison-{v}", Puddles.PaintPoison(v))),
            .. Enumerable.Range(0, 3).Select(v => CreatePuddle($"spike-{v}", Puddles.PaintIceWithSpikes(v))),
        ];
    }

    private static AtlasSprite CreatePuddle(string name, Dots art) => new("Field/Puddles/puddle-" + name, Picture.PivotInMiddle(art));

    private static string GetName(Pose pose) => pose.ToString().ToLowerInvariant();
}
