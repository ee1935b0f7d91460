using System.Collections.Immutable;
using System.Globalization;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>What accessories give: an option that never changes, and a pet. Both are stronger with more stars.</summary>
public static partial class AccBalance
{
    private const int TopStar = 3;

    private static readonly GearRecords<Acc> Records = new(GearDB.Acc, Record);

    public static ImmutableArray<Acc> All => Records.All;

    /// <summary>For one, two and three stars the difficulty on which they are won.</summary>
    public static string[] StarName => [.. CampLevels.Diffs.Select(Loc.Get)];

    public static Acc? Of(string? id)
    {
        if (string.IsNullOrEmpty(id)) return null;
        foreach (var acc in All)
            if (acc.Id == id) return acc;
        return null;
    }

    public static Acc? Of(GearItem? x) => Of(x?.Acc);

    public static PetInfo? PetOf(GearItem? x) => Of(x) is not { } acc ? null : new PetInfo
    {
        Id = acc.Id,
        Name = acc.Pet,
        Skill = acc.Skill,
        Type = acc.Type,
        Star = Star(x),
        Every = acc.Every,
        Cd = acc.Cd,
        Range = acc.Range,
        V = acc.V[Star(x) - 1],
    };

    /// <summary>What the pet does.</summary>
    public static string PetText(GearItem? x)
    {
        if (PetOf(x) is not { } pet) return "";
        var percent = MathF.Round(pet.V * 100);
        var every = pet.Every.ToString("0", CultureInfo.InvariantCulture);
        return pet.Type switch
        {
            "heal" => Loc.Get("acc_pet_heal", every, percent),
            "double" => Loc.Get("acc_pet_double", percent),
            "thorn" => Loc.Get("acc_pet_thorn", percent, pet.Cd.ToString("0", CultureInfo.InvariantCulture)),
            _ => Loc.Get("acc_pet_star", every, percent),
        };
    }

    /// <summary>The option that the accessory always has.</summary>
    public static string FixText(GearItem? x) => Of(x) is { } acc ? CraftBalance.OptText(acc.Fix, acc.FixV[Star(x) - 1]) : "";

    /// <summary>"★★ Normal · Hairpin".</summary>
    public static string KindText(GearItem? x)
    {
        var star = Star(x);
        return $"{new string('★', star)} {CampLevels.DifficultyName(star - 1)} · {Of(x)?.Kind ?? Loc.Get("acc_kind_default")}";
    }

    /// <summary>The accessory in place 1 or 2.</summary>
    public static GearItem? Worn(int slot)
    {
        if (!UserDataManager.Instance.IsLoaded) return null;
        var bag = UserDataManager.Instance.Data.Inventory;
        return Inventory.Find(bag.Accs, slot == 2 ? bag.AccOn2 : bag.AccOn);
    }

    private static int Star(GearItem? x) => Math.Clamp(x?.Star ?? 1, 1, TopStar);

    private static Acc? Record(GearData row) => GearDB.AccOf(row.idx) is not { } more ? null : new Acc
    {
        Idx = row.idx,
        Id = row.key,
        Name = row.name,
        Kind = more.kind,
        Fix = more.fix,
        FixV = more.fix_v,
        Pet = more.pet,
        Skill = more.skill,
        Type = more.skill_type,
        RushText = more.rush_text.Length > 0 ? more.rush_text : null,
        V = more.v,
        Every = more.every,
        Cd = more.cd,
        Range = more.range,
    };
}
