using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Rules.Camp;

// Texts for the player: what the camp gives now, and what the next level changes.
public static partial class CampLevels
{
    /// <summary>The kinds of bonuses and of stations that the camp gets with its levels.</summary>
    public enum Fx
    {
        Atk = 0,
        Hp = 1,
        Furnace = 2,
        TripHp = 3,
        TripAtk = 4,
        Smelt = 5,
        OreMap = 6,
        Gold = 7,
        Smith = 8,
        Totem = 9,
        Trainer = 10,
        Potion = 11,
    }

    /// <summary>One line about a bonus or a station.</summary>
    /// <param name="Sub">Smaller text below the name, null for none.</param>
    /// <param name="Cur">The current value, null when the camp doesn't have this bonus yet.</param>
    /// <param name="Next">The value at the next level, null when it isn't shown.</param>
    public readonly record struct Effect(Fx Kind, string Name, string? Sub, string? Cur, string? Next, bool IsNew);

    public static List<Effect> Effects(int level) =>
    [
        .. from line in GetBonuses(level)
           where line.Value != null
           select new Effect(line.Kind, line.Name, null, line.Value, null, false),
    ];

    /// <summary>Returns what changes when the camp grows from this level to the next one. Empty at the last level.</summary>
    public static List<Effect> Changes(int level)
    {
        var changes = new List<Effect>();
        if (level >= Max) return changes;
        foreach (var (now, next) in GetBonuses(level).Zip(GetBonuses(level + 1)))
        {
            if (next.Value == null || next.Value == now.Value) continue;
            changes.Add(new(next.Kind, next.Name, GetSubtitle(next.Kind), now.Value, next.Value, IsNew: now.Value == null));
        }
        if (GetStationUnlockedAt(level + 1) is { } station) changes.Add(station);
        return changes;
    }

    /// <summary>Returns all bonuses with their value at a level, null for those that the camp doesn't have yet.</summary>
    private static (Fx Kind, string Name, string? Value)[] GetBonuses(int level)
    {
        var sum = SumBonuses(level);
        return
        [
            (Fx.Atk,     Loc.Get("craft_opt_atk"),            FormatPercent(sum.AttackBonus)),
            (Fx.Hp,      Loc.Get("craft_opt_hp"),             FormatPercent(sum.HpBonus)),
            (Fx.Furnace, Loc.Get("camplv_furnace"),           sum.FurnaceTier > 0 ? $"Lv. {sum.FurnaceTier}" : null),
            (Fx.TripHp,  Loc.Get("camplv_trip_hp", CampExitBonusMinutes),  FormatPercent(sum.CampExitHpBonus)),
            (Fx.TripAtk, Loc.Get("camplv_trip_atk", CampExitBonusMinutes), FormatPercent(sum.CampExitAttackBonus)),
            (Fx.Smelt,   Loc.Get("camplv_smelt"),             sum.SmeltTimeFactor < 1 ? $"-{MathF.Round((1 - sum.SmeltTimeFactor) * 100)}%" : null),
            (Fx.OreMap,  Loc.Get("camplv_oremap"),            sum.HasOreMap ? Loc.Get("camplv_on") : null),
            (Fx.Gold,    Loc.Get("camplv_gold_fire"),         sum.HasGoldenCampfire ? Loc.Get("camplv_on") : null),
        ];
    }

    private static string? GetSubtitle(Fx kind) => kind switch
    {
        Fx.Furnace => Loc.Get("camplv_sub_furnace"),
        Fx.Smelt => Loc.Get("camplv_sub_smelt"),
        Fx.OreMap => Loc.Get("camplv_sub_oremap"),
        _ => null,
    };

    private static Effect? GetStationUnlockedAt(int level) => level switch
    {
        2 => NewStationEffect(Fx.Smith, "camplv_smith"),
        4 => NewStationEffect(Fx.Trainer, "camplv_trainer"),
        5 => NewStationEffect(Fx.Potion, "camplv_potion"),
        _ => null,
    };

    private static Effect NewStationEffect(Fx kind, string key) => new(kind, Loc.Get(key), Loc.Get(key + "_sub"), null, null, true);

    private static string? FormatPercent(float share) => share > 0 ? $"+{MathF.Round(share * 100)}%" : null;

    /// <summary>Combines the bonuses of all levels up to this one.</summary>
    private static BonusTotals SumBonuses(int level)
    {
        var sum = new BonusTotals();
        foreach (var row in All)
        {
            if (row.Lv > level) break;
            sum.AttackBonus += row.Atk;
            sum.HpBonus += row.Hp;
            sum.CampExitHpBonus += row.TripHp;
            sum.CampExitAttackBonus += row.TripAtk;
            sum.SmeltTimeFactor *= row.Smelt;
            sum.FurnaceTier = Math.Max(sum.FurnaceTier, row.Furnace);
            sum.HasOreMap |= row.OreMap;
            sum.HasGoldenCampfire |= row.Gold;
        }
        return sum;
    }

    private struct BonusTotals()
    {
        public float AttackBonus, HpBonus, CampExitHpBonus, CampExitAttackBonus, SmeltTimeFactor = 1;
        public int FurnaceTier;
        public bool HasOreMap, HasGoldenCampfire;
    }
}
