using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>The rules of magic staffs: what a spell costs, where staffs are found, and of which grade they are (1 to 10).</summary>
public static partial class StaffBalance
{
    /// <summary>Chances that a monster or an elite drops a staff.</summary>
    public const float DropMob = 0.01f, DropElite = 0.1f;

    /// <summary>Chances that a rich chest, the chest of a den and the chest of a big den contain a staff.</summary>
    public const float DropRich = 0.05f, DropBig = 0.15f, DropBigDen = 0.25f;

    private const int MaxGrade = 10, DefaultManaCost = 10;
    private const int HighestGradeInRegionWithoutOre = 4;

    private static readonly GearRecordCache<Kind> KindCache = new(GearDB.Staff, row => new Kind(row, GearDB.StaffOf(row.idx)));

    /// <summary>Chances that a boss chest contains a staff, by difficulty.</summary>
    public static ImmutableArray<float> DropBoss { get; } = [0.1f, 0.1f, 0.15f];

    /// <summary>Chances that a found staff has the highest grade of its region (the tier of the best ore there), one grade less, or two.</summary>
    public static ImmutableArray<float> RateNormal { get; } = [0.1f, 0.3f, 0.6f];
    public static ImmutableArray<float> RateHard { get; } = [0.25f, 0.45f, 0.3f];

    public static ImmutableArray<Kind> Kinds => KindCache.All;

    public static Kind? Of(string? id)
    {
        if (string.IsNullOrEmpty(id)) return null;
        foreach (var kind in Kinds)
            if (kind.Id == id) return kind;
        return null;
    }

    public static Kind? Of(GearItem? piece) => Of(piece?.StaffKey);

    public static bool IsStaff(GearItem? piece) => Of(piece) != null;

    /// <param name="savedShare">The share of the cost that the hero's training saves.</param>
    public static int ManaCost(string? id, float savedShare) => Math.Max(1, (int)MathF.Round((1 - savedShare) * (Of(id)?.Cost ?? DefaultManaCost)));

    public static int RollGrade(RegionId region, bool isHard)
    {
        // The highest grade of a region is the tier of its best ore.
        var regionDef = WorldRegions.Get(region);
        var highestGrade = Math.Max(regionDef.OreOuter, regionDef.OreDeep);
        if (highestGrade < 1) highestGrade = HighestGradeInRegionWithoutOre;

        var chancesByGradesBelow = isHard ? RateHard : RateNormal;
        var roll = Rand.Gameplay.NextFraction;
        var gradesBelow = 0;
        while (gradesBelow < chancesByGradesBelow.Length - 1 && roll >= chancesByGradesBelow[gradesBelow])
        {
            roll -= chancesByGradesBelow[gradesBelow];
            gradesBelow++;
        }
        return ClampGrade(highestGrade - gradesBelow);
    }

    /// <summary>Creates a staff without adding it to a list. Its kind is random if none is given. Returns null when the tables contain no staffs.</summary>
    public static GearItem? Make(int grade, string? kind = null)
    {
        var kinds = Kinds;
        if (kinds.Length == 0) return null;
        return GearDB.Make((Of(kind) ?? kinds[Rand.Gameplay.NextInt(0, kinds.Length)]).Idx, ClampGrade(grade));
    }

    public static GearItem? MakeFor(RegionId region, bool isHard) => Make(RollGrade(region, isHard));

    /// <summary>Returns the sprite of a staff as the hero holds it.</summary>
    public static Sprite? Art(string? id) => Of(id) is { } kind ? GearDB.Sprite(GearDB.Get(kind.Idx)?.art) : null;

    public static Sprite? Art(GearItem? piece) => Art(piece?.StaffKey);

    internal static int ClampGrade(int grade) => Math.Clamp(grade, 1, MaxGrade);
}
