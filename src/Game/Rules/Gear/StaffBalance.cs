using System.Collections.Immutable;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>Magic staffs: what a spell costs, where staffs are found and how good they are.</summary>
public static partial class StaffBalance
{
    /// <summary>Chance of a staff from a monster, an elite, a rich chest, a big chest and a big chest in a den.</summary>
    public const float DropMob = 0.01f, DropElite = 0.1f, DropRich = 0.05f, DropBig = 0.15f, DropBigDen = 0.25f;

    private const int TopGrade = 10, DefaultCost = 10;

    /// <summary>The best ore of a region that has none.</summary>
    private const int DefaultOre = 4;

    private static readonly GearRecords<Kind> Records = new(GearDB.Staff, row => new Kind(row, GearDB.StaffOf(row.idx)));

    /// <summary>Chance of a staff from a boss chest, by difficulty.</summary>
    public static ImmutableArray<float> DropBoss { get; } = [0.1f, 0.1f, 0.15f];

    /// <summary>Shares of staffs that are as good as the region's best ore, one grade below and two below.</summary>
    public static ImmutableArray<float> RateNormal { get; } = [0.1f, 0.3f, 0.6f];
    public static ImmutableArray<float> RateHard { get; } = [0.25f, 0.45f, 0.3f];

    public static ImmutableArray<Kind> Kinds => Records.All;

    public static Kind? Of(string? id)
    {
        if (string.IsNullOrEmpty(id)) return null;
        foreach (var kind in Kinds)
            if (kind.Id == id) return kind;
        return null;
    }

    public static Kind? Of(GearItem? piece) => Of(piece?.Staff);

    public static bool IsStaff(GearItem? piece) => Of(piece) != null;

    /// <param name="thrift">The share that the hero saves.</param>
    public static int ManaCost(string? id, float thrift) =>
        Math.Max(1, (int)MathF.Round((1 - thrift) * (Of(id)?.Cost ?? DefaultCost)));

    /// <summary>The grade of a staff that is found in a region.</summary>
    public static int RollGrade(RegionId region, bool hard)
    {
        var def = WorldRegions.Get(region);
        var ore = Math.Max(def.OreOuter, def.OreDeep);
        var rates = hard ? RateHard : RateNormal;
        var roll = Rand.Rules.NextShare;
        var below = 0;
        while (below < rates.Length - 1 && roll >= rates[below]) roll -= rates[below++];
        return ClampGrade((ore < 1 ? DefaultOre : ore) - below);
    }

    /// <summary>A new staff in no list yet, of any kind when none is named; null while there are no staffs at all.</summary>
    public static GearItem? Make(int grade, string? kind = null)
    {
        var kinds = Kinds;
        if (kinds.Length == 0) return null;
        return GearDB.Make((Of(kind) ?? kinds[Rand.Rules.NextInt(0, kinds.Length)]).Idx, ClampGrade(grade));
    }

    /// <summary>A new staff for loot.</summary>
    public static GearItem? MakeFor(RegionId region, bool hard) => Make(RollGrade(region, hard));

    public static Sprite? Art(string? id) => Of(id) is { } kind ? GearDB.Sprite(GearDB.Get(kind.Idx)?.art) : null;

    public static Sprite? Art(GearItem? piece) => Art(piece?.Staff);

    internal static int ClampGrade(int grade) => Math.Clamp(grade, 1, TopGrade);
}
