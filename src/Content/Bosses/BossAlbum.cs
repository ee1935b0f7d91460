using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Bosses;

/// <summary>The sprites of the bosses: limbs, portraits, effects, and the layers of the slime king.</summary>
public static class BossAlbum
{
    /// <summary>One atlas for each boss, because a player meets only a few of them in one evening.</summary>
    public static readonly Album[] Bodies =
    [
        new("Boss-slime", ["Bosses"], [King]),
        .. Bosses.All.Select(boss => new Album("Boss-" + boss.Id, ["Bosses"], [.. boss.Limbs(false).Where(l => l.Paint != null)
            .Select(limb => (Func<IEnumerable<AtlasSprite>>)(() => Moods(boss, limb)))])),
    ];

    /// <summary>Portraits, and the things that bosses throw or leave behind.</summary>
    public static readonly Album Album = new("Bosses", ["Bosses"],
    [
        .. Bosses.All.Where(b => b.Id != "bee").Select(boss => (Func<IEnumerable<AtlasSprite>>)(() =>
            [new AtlasSprite("P_" + boss.RigId, Picture.PivotInMiddle(boss.Portrait()))])),
        () => [new AtlasSprite("slime-king", Picture.PivotInMiddle(SlimeKing.Portrait()))], SlimeProps.All,
        BossEffects.All, MineProps.All, MossProps.All, QueenProps.All, CrystalProps.All, PenguinProps.All, SanctuaryProps.All,
        TwinsProps.All,
    ]);

    /// <summary>Paints a limb of the calm and of the raging boss. The second sprite is left out if both look the same.</summary>
    private static IEnumerable<AtlasSprite> Moods(Boss boss, Limb limb)
    {
        var calm = boss.Paint(limb);
        yield return new AtlasSprite($"boss-{boss.Id}/{limb.Name}", calm);
        var rage = boss.Paint(boss.Limbs(true).First(l => l.Name == limb.Name));
        if (!rage.Art.Bytes.SequenceEqual(calm.Art.Bytes)) yield return new AtlasSprite($"boss-{boss.Id}-rage/{limb.Name}", rage);
    }

    private static IEnumerable<AtlasSprite> King() =>
    [
        new("KingBody", SlimeKing.Standing(SlimeKing.Body())),
        new("KingBodyRage", SlimeKing.Standing(SlimeKing.Body(raging: true))),
        new("KingFace", SlimeKing.Standing(SlimeKing.CalmFace())),
        new("KingFaceAngry", SlimeKing.Standing(SlimeKing.CrossFace())),
        new("KingFaceAsleep", SlimeKing.Standing(SlimeKing.SleepingFace())),
        new("KingFaceShut", SlimeKing.Standing(SlimeKing.HurtFace())),
        new("KingCrown", SlimeKing.LooseCrown()),
    ];
}
