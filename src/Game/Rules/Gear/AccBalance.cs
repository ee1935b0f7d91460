using System.Collections.Immutable;
using System.Globalization;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>The rules of accessories. Each gives a bonus that never changes, and a pet. More stars make both stronger.</summary>
public static partial class AccBalance
{
    private const int MaxStars = 3;

    private static readonly GearRecordCache<Acc> AccessoryCache = new(GearDB.Acc, CreateAccessory);

    public static ImmutableArray<Acc> All => AccessoryCache.All;

    /// <summary>Names of the difficulties on which accessories with one, two and three stars are won.</summary>
    public static string[] StarName => [.. CampLevels.Diffs.Select(Loc.Get)];

    public static Acc? Of(string? id)
    {
        if (string.IsNullOrEmpty(id)) return null;
        foreach (var acc in All)
            if (acc.Id == id) return acc;
        return null;
    }

    public static Acc? Of(GearItem? item) => Of(item?.AccessoryKey);

    public static PetInfo? PetOf(GearItem? item) => Of(item) is not { } acc ? null : new PetInfo
    {
        Id = acc.Id,
        Name = acc.Pet,
        Skill = acc.Skill,
        Type = acc.Type,
        Star = GetStars(item),
        Every = acc.Every,
        Cd = acc.Cd,
        Range = acc.Range,
        V = acc.V[GetStars(item) - 1],
    };

    public static string PetText(GearItem? item)
    {
        if (PetOf(item) is not { } pet) return "";
        var percent = MathF.Round(pet.V * 100);
        string intervalSeconds = pet.Every.ToString("0", CultureInfo.InvariantCulture), cooldownSeconds = pet.Cd.ToString("0", CultureInfo.InvariantCulture);
        return pet.Type switch
        {
            "heal" => Loc.Get("acc_pet_heal", intervalSeconds, percent),
            "double" => Loc.Get("acc_pet_double", percent),
            "thorn" => Loc.Get("acc_pet_thorn", percent, cooldownSeconds),
            // The last type is "star": the pet throws stars.
            _ => Loc.Get("acc_pet_star", intervalSeconds, percent),
        };
    }

    /// <summary>Describes the bonus that the accessory always gives.</summary>
    public static string FixText(GearItem? item) => Of(item) is { } acc ? CraftBalance.OptText(acc.Fix, acc.FixV[GetStars(item) - 1]) : "";

    /// <summary>Returns stars, difficulty and sort of an accessory, for example "★★ Normal · Hairpin".</summary>
    public static string KindText(GearItem? item)
    {
        var star = GetStars(item);
        return $"{new string('★', star)} {CampLevels.DifficultyName(star - 1)} · {Of(item)?.Kind ?? Loc.Get("acc_kind_default")}";
    }

    /// <summary>Returns the accessory that the hero wears in slot 1 or 2.</summary>
    public static GearItem? Worn(int slot)
    {
        if (!UserDataManager.Instance.IsLoaded) return null;
        var bag = UserDataManager.Instance.Data.Inventory;
        return Inventory.Find(bag.Accs, slot == 2 ? bag.AccOn2 : bag.AccOn);
    }

    private static int GetStars(GearItem? item) => Math.Clamp(item?.Star ?? 1, 1, MaxStars);

    private static Acc? CreateAccessory(GearData row) => GearDB.AccOf(row.idx) is not { } details ? null : new Acc
    {
        Idx = row.idx,
        Id = row.key,
        Name = row.name,
        Kind = details.kind,
        Fix = details.fix,
        FixV = details.fix_v,
        Pet = details.pet,
        Skill = details.skill,
        Type = details.skill_type,
        RushText = details.rush_text.Length > 0 ? details.rush_text : null,
        V = details.v,
        Every = details.every,
        Cd = details.cd,
        Range = details.range,
    };
}
