using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Bosses;

/// <summary>The sprites of the bosses: limbs, portraits, effects, and the layers of the slime king.</summary>
public static class BossAlbum
{
    /// <summary>One atlas for each boss, because a player meets only a few of them in one evening.</summary>
    public static readonly SpriteAlbum[] BodyAlbums =
    [
        new("Boss-slime", ["Bosses"], [PaintSlimeKing]),
        .. Bosses.All.Select(boss => new SpriteAlbum("Boss-" + boss.Id, ["Bosses"],
            [.. boss.Limbs(false).Select(limb => (Func<IEnumerable<AtlasSprite>>)(() => PaintCalmAndRaging(boss, limb)))])),
    ];

    /// <summary>Portraits, and the things that bosses throw or leave behind. No screen shows a portrait of the queen's guards ("bee").</summary>
    public static readonly SpriteAlbum PortraitsAndProps = new("Bosses", ["Bosses"],
    [
        .. Bosses.All.Where(b => b.Id != "bee").Select(boss => (Func<IEnumerable<AtlasSprite>>)(() =>
            [new AtlasSprite("P_" + boss.RigId, Picture.PivotInMiddle(boss.PaintPortrait()))])),
        () => [new AtlasSprite("slime-king", Picture.PivotInMiddle(SlimeKing.PaintPortrait()))], SlimeProps.PaintAll,
        BossEffects.PaintAll, MineProps.PaintAll, MossProps.PaintAll, QueenProps.PaintAll, CrystalProps.PaintAll, PenguinProps.PaintAll,
            SanctuaryProps.PaintAll,
        TwinsProps.PaintAll,
    ]);

    /// <summary>Paints a limb of the calm and of the raging boss. The second sprite is left out if both look the same.</summary>
    private static IEnumerable<AtlasSprite> PaintCalmAndRaging(Boss boss, Limb limb)
    {
        var calm = boss.PaintLimb(limb);
        yield return new AtlasSprite($"boss-{boss.Id}/{limb.Name}", calm);
        var rage = boss.PaintLimb(boss.Limbs(true).First(l => l.Name == limb.Name));
        if (!rage.Art.Bytes.SequenceEqual(calm.Art.Bytes)) yield return new AtlasSprite($"boss-{boss.Id}-rage/{limb.Name}", rage);
    }

    private static IEnumerable<AtlasSprite> PaintSlimeKing() =>
    [
        new("KingBody", SlimeKing.PivotOnGround(SlimeKing.PaintBody())),
        new("KingBodyRage", SlimeKing.PivotOnGround(SlimeKing.PaintBody(isRaging: true))),
        new("KingFace", SlimeKing.PivotOnGround(SlimeKing.PaintCalmFace())),
        new("KingFaceAngry", SlimeKing.PivotOnGround(SlimeKing.PaintAngryFace())),
        new("KingFaceAsleep", SlimeKing.PivotOnGround(SlimeKing.PaintSleepingFace())),
        new("KingFaceShut", SlimeKing.PivotOnGround(SlimeKing.PaintHurtFace())),
        new("KingCrown", SlimeKing.PaintLooseCrown()),
    ];
}
