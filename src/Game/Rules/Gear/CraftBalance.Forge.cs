using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;

namespace Lampwarren.Game.Rules.Gear;

// Making a piece: what it costs, what stands in the way, and what becomes of the piece before.
public static partial class CraftBalance
{
    /// <summary>What recipes cost, read once: missions look at it all the time.</summary>
    private static readonly Dictionary<GearCraftData, Dictionary<string, int>> Costs = [];
    private static readonly StaticReset Resets = new(Costs.Clear);

    public static string LackText => Loc.Get("craft_lack");
    public static string BagFullText => Loc.Get("craft_bag_full");

    private static InventoryData Bag => UserDataManager.Instance.Data.Inventory;

    /// <summary>The category's pieces in the bag.</summary>
    public static List<GearItem> List(Cat c) => c switch
    {
        Cat.Pick => Bag.Picks,
        Cat.Weapon => Bag.Weapons,
        _ => Bag.Armors,
    };

    /// <summary>Id of the worn piece, −1 for none.</summary>
    public static int On(Cat c) => c switch
    {
        Cat.Pick => Bag.PickOn,
        Cat.Weapon => Bag.WeaponOn,
        _ => Bag.ArmorOn,
    };

    /// <summary>Materials of a tier, to read only; a tier without a recipe costs nothing.</summary>
    public static Dictionary<string, int> Cost(Cat c, int g)
    {
        if (Recipe(c, g) is not { } recipe) return [];
        if (Costs.TryGetValue(recipe, out var cost)) return cost;
        Costs[recipe] = cost = [];
        foreach (var (key, count) in GearDB.Mats(recipe)) cost[key] = cost.GetValueOrDefault(key) + count;
        return cost;
    }

    /// <summary>How many pieces of a tier are in the bag.</summary>
    public static int Owned(Cat c, int g) => Chain(c, g) is { } row ? List(c).Count(x => x.Idx == row.idx) : 0;

    /// <summary>The same, but what the hero started with is never used up.</summary>
    public static int SpareCount(Cat c, int g) => g <= 0 ? 0 : Owned(c, g);

    public static bool Worn(Cat c, int g) => Chain(c, g) is { } row && WornPiece(c)?.Idx == row.idx;

    /// <summary>Tier of the worn piece, 0 when it doesn't come from the forge.</summary>
    public static int WornTier(Cat c) => ForgeTier(WornPiece(c));

    /// <summary>The tier above the worn piece when it can be made right now, else 0.</summary>
    public static int UpgradeTier(Cat c)
    {
        var next = WornTier(c) + 1;
        return next <= MaxTier(c) && Block(c, next) == null ? next : 0;
    }

    /// <summary>The tier that the forge offers: one above the best piece in the bag.</summary>
    public static int NextTier(Cat c) => Math.Min(List(c).Select(ForgeTier).DefaultIfEmpty().Max() + 1, MaxTier(c));

    /// <summary>Why a tier can't be made now; null when it can.</summary>
    public static string? Block(Cat c, int g)
    {
        var need = Need(c, g);
        if (need != null && Spare(c, need) == null || !Inventory.CanSpend(Cost(c, g))) return LackText;
        return Inventory.GearCount + (need == null ? 1 : 0) > Inventory.GearSlots ? BagFullText : null;
    }

    /// <summary>The piece that making this tier would use up, if any.</summary>
    public static GearItem? UsedUp(Cat c, int g) => Need(c, g) is { } need ? Spare(c, need) : null;

    /// <summary>And it is what the hero wears.</summary>
    public static bool UsesWorn(Cat c, int g) => UsedUp(c, g)?.Id == On(c);

    /// <summary>Makes a piece and pays for it; null, and nothing changes, when something is in the way.</summary>
    public static GearItem? Craft(Cat c, int g)
    {
        if (Block(c, g) != null) return null;
        GearItem? made = null;
        UserDataManager.Instance.SaveTogether(() => made = Make(c, g));
        return made;
    }

    private static GearItem Make(Cat c, int g)
    {
        Inventory.Spend(Cost(c, g));
        var wear = WornPiece(c)?.Idx is null or GearDB.Stick or GearDB.BasicCape;
        if (UsedUp(c, g) is { } used)
        {
            List(c).Remove(used);
            wear |= used.Id == On(c);
        }
        var made = MakeGear(c, g);
        List(c).Add(made);
        if (wear) SetOn(c, made.Id);
        LogParams.Craft(Type(c), made.Idx);
        Inventory.NotifyChanged();
        return made;
    }

    /// <summary>A new piece of a tier, in no list yet; the forge also shows one before it is made.</summary>
    public static GearItem MakeGear(Cat c, int g) =>
        GearDB.Make(Chain(c, Math.Max(1, Math.Min(g, MaxTier(c))))?.idx ?? -1, 0);

    /// <summary>Wears a piece; −1 takes it off.</summary>
    public static void Equip(Cat c, int id)
    {
        SetOn(c, id);
        Inventory.NotifyChanged();
    }

    private static void SetOn(Cat c, int id)
    {
        switch (c)
        {
            case Cat.Pick: Bag.PickOn = id; break;
            case Cat.Weapon: Bag.WeaponOn = id; break;
            default: Bag.ArmorOn = id; break;
        }
    }

    private static GearItem? WornPiece(Cat c) => Inventory.Find(List(c), On(c));

    /// <summary>The tier of a piece that was forged, else 0.</summary>
    internal static int ForgeTier(GearItem? piece) => GearDB.Of(piece) is { source: "craft" } row ? row.tier : 0;

    private static GearCraftData? Recipe(Cat c, int g) => Chain(c, g) is { } row ? GearDB.CraftOf(row.idx) : null;

    /// <summary>The row of which a tier uses up one piece.</summary>
    private static GearData? Need(Cat c, int g) => Recipe(c, g) is { need: not 0 } recipe ? GearDB.Get(recipe.need) : null;

    /// <summary>The piece of a row that is missed least: shiny ones come late, the worn one last.</summary>
    private static GearItem? Spare(Cat c, GearData row)
    {
        var worn = On(c);
        return List(c).Where(x => x.Idx == row.idx).MinBy(x => x.Id == worn ? 2 : x.Shiny ? 1 : 0);
    }
}
