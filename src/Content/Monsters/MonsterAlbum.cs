using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Monsters;

/// <summary>The sprites of all monsters and elites in four poses, of their shots and of their puddles.</summary>
public static class MonsterAlbum
{
    public static readonly SpriteAlbum Sprites = new("Monsters", ["Monsters"],
    [
        .. Monsters.All.Select(kind => (Func<IEnumerable<AtlasSprite>>)(() => PaintPoses(kind))),
        .. MonsterEffects.Shots.Select(shot => (Func<IEnumerable<AtlasSprite>>)(() => PaintShotInAllDirections(shot))),
        PaintMoundsOfBurrowingMonsters, () => [new("monster-crown", MonsterEffects.PaintCrown())], PaintPuddlesOfMonsters,
    ]);

    private static IEnumerable<AtlasSprite> PaintPoses(MonsterKind kind) => Enum.GetValues<Pose>().SelectMany(pose => (AtlasSprite[])
    [
        new($"monster-{kind.Name}-{GetSpriteNameSuffix(pose)}", Monsters.Paint(kind, pose)),
        .. kind.Elite == null ? [] : (AtlasSprite[])
        [
            // The game draws elites larger than other monsters. Their sprites have as many more pixels, so that all pixels look equally large.
            new($"monster-{kind.Name}-elite-{GetSpriteNameSuffix(pose)}", Monsters.Paint(kind, pose, isElite: true))
            {
                PixelsPerUnit = AtlasSprite.NormalPixelsPerUnit * Monsters.EliteZoom,
            },
        ],
    ]);

    private static IEnumerable<AtlasSprite> PaintShotInAllDirections(ShotKind shot) =>
        from frame in Enumerable.Range(0, shot.FrameCount)
        from direction in Enumerable.Range(0, MonsterEffects.ShotDirectionCount)
        select new AtlasSprite($"shot-{shot.Name}-{direction + MonsterEffects.ShotDirectionCount * frame}",
            Picture.PivotInMiddle(MonsterEffects.PaintShot(shot, direction, frame)));

    private static IEnumerable<AtlasSprite> PaintMoundsOfBurrowingMonsters()
    {
        var mole = Monsters.All.First(m => m.Name == "Mole");
        var (earth, earthFlecks) = (Palette.Hex("#7a5a44"), Palette.Hex("#a07a5c"));
        var (sand, sandFlecks) = (Palette.Hex("#d99a52"), Palette.Hex("#f2cc8a"));
        return
        [
            // Only the mole stays visible while it burrows: its head looks out between the back and the front half of the mound.
            new("monster-Mole-mound", Monsters.PaintMound(earth, earthFlecks, isFront: false).ToPicture()),
            new("monster-Mole-mound-front", Monsters.PaintMound(earth, earthFlecks, isFront: true).ToPicture()),
            new("monster-Mole-peek", Monsters.PaintPeekingHead(mole)),
            new("monster-Scorp-mound", Monsters.PaintMound(sand, sandFlecks, isFront: false).ToPicture()),
            // The scorpion is the only burrowing monster with an elite. This mound is as large as the elite.
            new("monster-Scorp-elite-mound", Monsters.PaintMound(sand, sandFlecks, isFront: false, Monsters.EliteZoom).ToPicture())
            {
                PixelsPerUnit = AtlasSprite.NormalPixelsPerUnit * Monsters.EliteZoom,
            },
        ];
    }

    private static IEnumerable<AtlasSprite> PaintPuddlesOfMonsters() =>
    [
        .. PaintPuddleVariants("honey", Puddles.PaintHoney),
        .. PaintPuddleVariants("spore", Puddles.PaintSporeClouds),
        .. PaintPuddleVariants("wax", Puddles.PaintWax),
        .. PaintPuddleVariants("poison", Puddles.PaintPoison),
        .. PaintPuddleVariants("spike", Puddles.PaintIceWithSpikes),
    ];

    private static IEnumerable<AtlasSprite> PaintPuddleVariants(string name, Func<int, Dots> paint) =>
        Enumerable.Range(0, 3).Select(v => new AtlasSprite($"Field/Puddles/puddle-{name}-{v}", Picture.PivotInMiddle(paint(v))));

    private static string GetSpriteNameSuffix(Pose pose) => pose.ToString().ToLowerInvariant();
}
