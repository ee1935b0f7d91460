using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using GearCategory = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Game.Rules.Gear;

// The forge: what a new piece costs, why it can't be made, and which older piece it uses up. A recipe above the first tier
// needs one piece of the tier below, which is gone afterwards.
public static partial class CraftBalance
{
    /// <summary>Costs that were calculated already. They are kept because missions ask for them again and again.</summary>
    private static readonly Dictionary<GearCraftData, Dictionary<string, int>> CostByRecipe = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(CostByRecipe.Clear);

    // The reasons why a piece can't be made.
    public static string LackText => Loc.Get("craft_lack");
    public static string BagFullText => Loc.Get("craft_bag_full");

    private static InventoryData Bag => UserDataManager.Instance.Data.Inventory;

    public static List<GearItem> List(GearCategory category) => category switch
    {
        GearCategory.Pick => Bag.Picks,
        GearCategory.Weapon => Bag.Weapons,
        _ => Bag.Armors,
    };

    /// <summary>Returns the id of the worn piece, −1 for none.</summary>
    public static int On(GearCategory category) => category switch
    {
        GearCategory.Pick => Bag.PickOn,
        GearCategory.Weapon => Bag.WeaponOn,
        _ => Bag.ArmorOn,
    };

    /// <summary>Returns the materials that a piece of a tier costs, none when the tier has no recipe. Callers must not change the result.</summary>
    public static Dictionary<string, int> Cost(GearCategory category, int tier)
    {
        if (GetRecipe(category, tier) is not { } recipe) return [];
        if (CostByRecipe.TryGetValue(recipe, out var cost)) return cost;
        cost = [];
        CostByRecipe[recipe] = cost;
        foreach (var (key, count) in GearDB.ParseMaterials(recipe)) cost[key] = cost.GetValueOrDefault(key) + count;
        return cost;
    }

    /// <summary>Returns the number of pieces of a tier in the bag, the worn one included.</summary>
    public static int Owned(GearCategory category, int tier) => Chain(category, tier) is { } row ? List(category).Count(piece => piece.Idx == row.idx) : 0;

    /// <summary>Returns the number of pieces that a recipe could use up. The gear that the hero started with is never used up.</summary>
    public static int SpareCount(GearCategory category, int tier) => tier <= 0 ? 0 : Owned(category, tier);

    public static bool Worn(GearCategory category, int tier) => Chain(category, tier) is { } row && GetWornPiece(category)?.Idx == row.idx;

    /// <summary>Returns the tier of the worn piece, 0 when it wasn't made in the forge.</summary>
    public static int WornTier(GearCategory category) => GetForgedTier(GetWornPiece(category));

    /// <summary>Returns the tier above the worn piece if the player can make it right now, otherwise 0.</summary>
    public static int UpgradeTier(GearCategory category)
    {
        var next = WornTier(category) + 1;
        return next <= MaxTier(category) && Block(category, next) == null ? next : 0;
    }

    /// <summary>Returns the tier that the forge offers: one above the best piece in the bag, at most the highest tier.</summary>
    public static int NextTier(GearCategory category) => Math.Min(List(category).Select(GetForgedTier).DefaultIfEmpty().Max() + 1, MaxTier(category));

    /// <summary>Returns the text that tells why a tier can't be made now, null when it can.</summary>
    public static string? Block(GearCategory category, int tier)
    {
        var neededRow = GetNeededGearRow(category, tier);
        var isPieceMissing = neededRow != null && ChooseLeastValuablePiece(category, neededRow) == null;
        if (isPieceMissing || !Inventory.CanSpend(Cost(category, tier))) return LackText;

        // The new piece needs a free slot, unless an older piece is used up for it.
        var extraSlots = neededRow == null ? 1 : 0;
        return Inventory.GearCount + extraSlots > Inventory.GearSlots ? BagFullText : null;
    }

    public static GearItem? GetPieceToConsume(GearCategory category, int tier) =>
        GetNeededGearRow(category, tier) is { } row ? ChooseLeastValuablePiece(category, row) : null;

    /// <summary>Whether making this tier would use up the piece that the hero wears.</summary>
    public static bool UsesWorn(GearCategory category, int tier) => GetPieceToConsume(category, tier)?.Id == On(category);

    /// <summary>Pays for a new piece and adds it to the bag. Returns null and changes nothing when the piece can't be made.</summary>
    public static GearItem? Craft(GearCategory category, int tier)
    {
        if (Block(category, tier) != null) return null;
        GearItem? made = null;
        UserDataManager.Instance.SaveTogether(() => made = PayAndAddPiece(category, tier));
        return made;
    }

    private static GearItem PayAndAddPiece(GearCategory category, int tier)
    {
        Inventory.Spend(Cost(category, tier));
        var ownedPieces = List(category);
        // The hero puts the new piece on if he wears nothing or only the gear that he started with.
        var shouldWear = GetWornPiece(category)?.Idx is null or GearDB.Stick or GearDB.BasicCape;
        // Most new pieces are made from an older one. If he wore that, he puts the new piece on, too.
        if (GetPieceToConsume(category, tier) is { } consumed)
        {
            ownedPieces.Remove(consumed);
            if (consumed.Id == On(category)) shouldWear = true;
        }
        var made = MakeGear(category, tier);
        ownedPieces.Add(made);
        if (shouldWear) SetWornId(category, made.Id);
        LogParams.Craft(Type(category), made.Idx);
        Inventory.NotifyChanged();
        return made;
    }

    /// <summary>Creates a piece of a tier without adding it to a list. The forge also uses it to show a piece before it is made.</summary>
    public static GearItem MakeGear(GearCategory category, int tier) =>
        GearDB.Make(Chain(category, Math.Max(1, Math.Min(tier, MaxTier(category))))?.idx ?? -1, staffGrade: 0);

    /// <summary>Puts on the piece with this id; −1 takes the worn one off.</summary>
    public static void Equip(GearCategory category, int id)
    {
        SetWornId(category, id);
        Inventory.NotifyChanged();
    }

    private static void SetWornId(GearCategory category, int id)
    {
        switch (category)
        {
            case GearCategory.Pick: Bag.PickOn = id; break;
            case GearCategory.Weapon: Bag.WeaponOn = id; break;
            default: Bag.ArmorOn = id; break;
        }
    }

    private static GearItem? GetWornPiece(GearCategory category) => Inventory.Find(List(category), On(category));

    /// <summary>Returns the tier of a piece that was made in the forge, 0 for all others.</summary>
    internal static int GetForgedTier(GearItem? piece) => GearDB.Of(piece) is { source: "craft" } row ? row.tier : 0;

    private static GearCraftData? GetRecipe(GearCategory category, int tier) => Chain(category, tier) is { } row ? GearDB.CraftOf(row.idx) : null;

    /// <summary>Returns the table row of the older piece that the player must give up for this tier, null when none is needed.</summary>
    private static GearData? GetNeededGearRow(GearCategory category, int tier) =>
        GetRecipe(category, tier) is { need: not 0 } recipe ? GearDB.Get(recipe.need) : null;

    private static GearItem? ChooseLeastValuablePiece(GearCategory category, GearData row)
    {
        // The least valuable piece is used up: an ordinary one if possible, then a shiny one, and the worn one only if there is no other.
        var wornId = On(category);
        return List(category).Where(piece => piece.Idx == row.idx).MinBy(GetValueForPlayer);

        int GetValueForPlayer(GearItem piece)
        {
            if (piece.Id == wornId) return 2;
            return piece.Shiny ? 1 : 0;
        }
    }
}
