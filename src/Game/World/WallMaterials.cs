namespace Lampwarren.Game.World;

/// <summary>Toughness and colours of the wall materials.</summary>
public static class WallMaterials
{
    private readonly record struct Row(int Hits, Vector4 Top, Vector4 Front, Vector4 Rim);

    // Indexed by WallType. No hits = unbreakable.
    private static readonly Row[] Rows =
    [
        /* None   */ new(0, Rgb(0x9b9aa9), Rgb(0x6c6679), Rgb(0xc4c5ce)),
        /* Dirt   */ new(3, Rgb(0xb28a65), Rgb(0x805b46), Rgb(0xd8ad7c)),
        /* Stone  */ new(4, Rgb(0x9b9aa9), Rgb(0x6c6679), Rgb(0xc4c5ce)),
        /* Rock   */ new(0, Rgb(0x6b6178), Rgb(0x473c55), Rgb(0x8f839e)),
        /* Moss   */ new(4, Rgb(0x8a977a), Rgb(0x5c6a52), Rgb(0xb8c79a)),
        /* Honey  */ new(3, Rgb(0xe8a83e), Rgb(0xb0701e), Rgb(0xffd77a)),
        /* Sand   */ new(3, Rgb(0xd9b77a), Rgb(0xa8814c), Rgb(0xf2dcaa)),
        /* Ice    */ new(4, Rgb(0xa9dcf0), Rgb(0x6aa6c8), Rgb(0xeaffff)),
        /* Lava   */ new(4, Rgb(0x4f3e48), Rgb(0x2c2028), Rgb(0x8a6a70)),
        /* Quartz */ new(4, Rgb(0x8f7fc4), Rgb(0x5a4a8a), Rgb(0xd0c4f4)),
        /* Plank  */ new(2, Rgb(0xb8743c), Rgb(0x74401e), Rgb(0xe8b47a)),
    ];

    private static readonly int[] HpByExponent = BuildHp();

    /// <summary>Hit points of an intact wall in a region that needs a pick of tier <paramref name="need"/>.</summary>
    public static int Hp(WallType t, int need)
    {
        if (t == WallType.None) return 0;
        var hits = Of(t).Hits;
        if (hits == 0) return int.MaxValue;
        return HpByExponent[t == WallType.Stone ? hits - 1 : hits + need - 1];
    }

    public static Vector4 Top(WallType t) => Of(t).Top;
    public static Vector4 Front(WallType t) => Of(t).Front;
    public static Vector4 Rim(WallType t) => Of(t).Rim;

    private static Row Of(WallType t) => Rows[(int)t < Rows.Length ? (int)t : 0];

    private static int[] BuildHp()
    {
        // 48 steps: the next one no longer fits an int.
        var hp = new int[48];
        var power = 1.0;
        for (var e = 0; e < hp.Length; e++, power *= 1.5) hp[e] = (int)Math.Floor(10 * power + 0.5);
        return hp;
    }

    private static Vector4 Rgb(int rgb) => new((rgb >> 16) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f, 1);
}
