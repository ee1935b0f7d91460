using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.World;

/// <summary>Toughness and colours of the wall materials.</summary>
public static class WallMaterials
{
    private readonly record struct Material(int BaseHardness, Color Top, Color Front, Color Rim);

    // Indexed by WallType. Hits determines the hit points; 0 makes a wall unbreakable.
    private static readonly Material[] Materials =
    [
        /* None   */ new(0, Color.Parse("#9b9aa9"), Color.Parse("#6c6679"), Color.Parse("#c4c5ce")),
        /* Dirt   */ new(3, Color.Parse("#b28a65"), Color.Parse("#805b46"), Color.Parse("#d8ad7c")),
        /* Stone  */ new(4, Color.Parse("#9b9aa9"), Color.Parse("#6c6679"), Color.Parse("#c4c5ce")),
        /* Rock   */ new(0, Color.Parse("#6b6178"), Color.Parse("#473c55"), Color.Parse("#8f839e")),
        /* Moss   */ new(4, Color.Parse("#8a977a"), Color.Parse("#5c6a52"), Color.Parse("#b8c79a")),
        /* Honey  */ new(3, Color.Parse("#e8a83e"), Color.Parse("#b0701e"), Color.Parse("#ffd77a")),
        /* Sand   */ new(3, Color.Parse("#d9b77a"), Color.Parse("#a8814c"), Color.Parse("#f2dcaa")),
        /* Ice    */ new(4, Color.Parse("#a9dcf0"), Color.Parse("#6aa6c8"), Color.Parse("#eaffff")),
        /* Lava   */ new(4, Color.Parse("#4f3e48"), Color.Parse("#2c2028"), Color.Parse("#8a6a70")),
        /* Quartz */ new(4, Color.Parse("#8f7fc4"), Color.Parse("#5a4a8a"), Color.Parse("#d0c4f4")),
        /* Plank  */ new(2, Color.Parse("#b8743c"), Color.Parse("#74401e"), Color.Parse("#e8b47a")),
    ];

    private static readonly int[] HpByHardness = CreateHpTable();

    /// <summary>
    /// Returns the hit points of an intact wall. Each tier of the pick that the region needs adds 50 % to them. Only stone is equally tough everywhere.
    /// </summary>
    public static int Hp(WallType type, int need)
    {
        if (type == WallType.None) return 0;
        var hits = GetMaterial(type).BaseHardness;
        if (hits == 0) return int.MaxValue;
        return HpByHardness[type == WallType.Stone ? hits - 1 : hits + need - 1];
    }

    public static Color Top(WallType type) => GetMaterial(type).Top;
    public static Color Front(WallType type) => GetMaterial(type).Front;
    public static Color Rim(WallType type) => GetMaterial(type).Rim;

    private static Material GetMaterial(WallType type) => Materials[(int)type < Materials.Length ? (int)type : 0];

    private static int[] CreateHpTable()
    {
        // Each step of hardness adds 50 % to the hit points, so the 49th value wouldn't fit into an int.
        var hp = new int[48];
        var power = 1.0;
        for (var hardness = 0; hardness < hp.Length; hardness++, power *= 1.5) hp[hardness] = (int)Math.Floor(10 * power + 0.5);
        return hp;
    }
}
