using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Screens.Bag;

// Materials in the bag: their description, and what the player can do with them.
public sealed partial class BagPopup
{
    private static readonly CraftBalance.Cat[] CraftedCategories = [CraftBalance.Cat.Pick, CraftBalance.Cat.Weapon, CraftBalance.Cat.Armor];

    private bool TryShowMaterialBubble(StoredCell stack)
    {
        if (MaterialCatalog.Get(stack.MaterialKey) is not { } material) return false;
        List<(Sprite?, string)> uses = [.. GetUses(material).Select(static u => (u.Icon, $"{u.Name} {u.Count}"))];
        if (CampLevels.All.Any(level => level.Cost.ContainsKey(material.Key))) uses.Insert(0, (null, Loc.Get("bag_use_camp_level")));
        var kind = Loc.Get("bag_kind_have", GetKindText(material), Inventory.Count(material.Key).ToString("N0"));
        bubble.Show(PixelUi.MatSprite(material.Key), kind, material.Name, GetWhereFoundAndSourceText(material), uses);
        bubble.BagButtons(stack.Count, ActionAwaitingSecondTap, canStore: CanUseStorageAnywhere,
            store: () => StoreMaterial(stack), storeLocked: static () => Toast(Loc.Get("bag_remote_locked")),
            drop: () => DropMaterialOnGround(stack), delete: () => DeleteMaterial(stack));
        return true;
    }

    private static string GetKindText(MaterialCatalog.Def material) => material.Kind switch
    {
        MaterialCatalog.Kind.Token => Loc.Get("bag_kind_token"),
        MaterialCatalog.Kind.Ore => Loc.Get("bag_kind_ore"),
        MaterialCatalog.Kind.Ingot => Loc.Get("bag_kind_ingot", material.Tier),
        MaterialCatalog.Kind.Mob => Loc.Get(material.Rarity switch
        {
            MaterialCatalog.Rarity.Boss => "bag_kind_boss",
            MaterialCatalog.Rarity.Rare => "bag_kind_rare",
            _ => "bag_kind_mob",
        }),
        _ => Loc.Get("bag_kind_wall"),
    };

    private static string GetWhereFoundAndSourceText(MaterialCatalog.Def material) =>
        $"<mark=#eaf3fb><color=#3a78b0> {GetWhereFoundText(material)} </color></mark>  {GetSourceText(material)}";

    private static string GetWhereFoundText(MaterialCatalog.Def material)
    {
        if (material.Kind == MaterialCatalog.Kind.Token) return Loc.Get("bag_where_token");
        if (material.Kind == MaterialCatalog.Kind.Ingot) return Loc.Get("bag_where_furnace");
        // Only slimes live in all regions, so their material has no region of its own.
        if (material.Kind == MaterialCatalog.Kind.Mob && material.Region == null) return Loc.Get("bag_where_slime");
        var regionsWithMaterial = WorldRegions.All.Where(region => IsFoundIn(region, material));
        // There is no ore in the camp itself. So for ore, the text adds "(near camp)" to the name of the camp's region.
        var regionNames = regionsWithMaterial.Select(region => material.Kind == MaterialCatalog.Kind.Ore && region.Id == RegionId.Camp
            ? Loc.Get("bag_where_camp_outer", region.Name) : region.Name);
        var joinedNames = string.Join(" · ", regionNames);
        // "Anywhere" is only a fallback: at present, every material is found in at least one region.
        return joinedNames.Length > 0 ? joinedNames : Loc.Get("bag_where_anywhere");
    }

    private static bool IsFoundIn(RegionDef region, MaterialCatalog.Def material) => material.Kind switch
    {
        MaterialCatalog.Kind.Mob => region.Key == material.Region,
        // OreOuter is the region's ordinary ore. Some regions also have a better one, OreDeep, in the part that is farther from the camp.
        MaterialCatalog.Kind.Ore => region.OreOuter == material.Tier || region.OreDeep == material.Tier,
        _ => MaterialCatalog.FromWall(region.WallA) == material.Key || MaterialCatalog.FromWall(region.WallB) == material.Key,
    };

    private static string GetSourceText(MaterialCatalog.Def material)
    {
        switch (material.Kind)
        {
            case MaterialCatalog.Kind.Token: return Loc.Get("bag_how_token");
            case MaterialCatalog.Kind.Ore: return Loc.Get("bag_how_ore");
            case MaterialCatalog.Kind.Ingot: return GetIngotSourceText(material);
            case MaterialCatalog.Kind.Mob:
                return Loc.Get(material.Rarity switch
                {
                    MaterialCatalog.Rarity.Boss => "bag_how_boss",
                    MaterialCatalog.Rarity.Rare => "bag_how_rare",
                    _ => "bag_how_mob",
                });
            default: return GetSourceWallText(material.Key);
        }
    }

    private static string GetIngotSourceText(MaterialCatalog.Def ingot) =>
        // Ratio is the number of ores for one ingot.
        Loc.Get("bag_how_ingot", MaterialCatalog.Ore(ingot.Tier)?.Name ?? Loc.Get("bag_ore"), ingot.Ratio);

    private static string GetSourceWallText(string materialKey)
    {
        var hasWallName = materialKey is "dirt" or "stone" or "moss" or "honey" or "sand" or "ice" or "quartz" or "lava";
        var wall = Loc.Get(hasWallName ? "bag_wall_" + materialKey : "bag_wall");
        // In Korean, the wall's name is followed by a particle that depends on its last letter.
        var particle = TrainBalance.Josa(wall, "을", "를");
        // The text about honey also names the Queen Bee, who drops it. Honey walls alone don't yield enough.
        return Loc.Get(materialKey == "honey" ? "bag_how_honey" : "bag_how_wall", wall, particle);
    }

    private static IEnumerable<(Sprite? Icon, string Name, int Count)> GetUses(MaterialCatalog.Def material)
    {
        if (material.Kind == MaterialCatalog.Kind.Ore && MaterialCatalog.Get(MaterialCatalog.IngotPrefix + material.Key) is { } ingot)
        {
            var oresPerIngot = ingot.Ratio;
            yield return (PixelUi.MatSprite(ingot.Key), ingot.Name, oresPerIngot);
        }
        foreach (var category in CraftedCategories)
        {
            for (var tier = 1; tier <= CraftBalance.MaxTier(category); tier++)
            {
                if (CraftBalance.Cost(category, tier).TryGetValue(material.Key, out var count))
                    yield return (GamePopup.GearSprite(category, tier), CraftBalance.Name(category, tier), count);
            }
        }
        foreach (var (id, name, count) in LanternRecipes.GetLanternsUsing(material.Key)) yield return (GetLanternIcon(id), name, count);
    }

    private static Sprite? GetLanternIcon(string id) => LanternBalance.Of(id) is { } lantern ? GearDB.Icon(GearDB.Get(lantern.Idx)) : null;

    /// <param name="problem">Why the action failed, or null if it succeeded.</param>
    private void RefreshAndToastResult(string? problem, string successText)
    {
        if (problem == null) itemSelection.ClearWithoutRedraw();
        Refresh();
        Toast(problem ?? successText);
    }

    private void StoreMaterial(StoredCell stack)
    {
        if (!CanUseStorageAnywhere)
        {
            Toast(Loc.Get("bag_remote_locked"));
            return;
        }
        var problem = CampStorage.StoreMaterialOrGetProblem(stack.MaterialKey!, stack.Count, out var moved);
        RefreshAndToastResult(problem, Loc.Get("bag_to_storage", GetName(stack), moved));
    }

    /// <summary>Drops materials beside the hero. He can't pick them up before he has walked away from them.</summary>
    private void DropMaterialOnGround(StoredCell stack)
    {
        if (!TryConfirmWithSecondTap(InfoBubble.DropAction)) return;
        var hasStackChanged = Inventory.Count(stack.MaterialKey) < stack.Count;
        if (GameField.Instance is not { Hero: { } hero, Drops: { } drops } || hasStackChanged)
        {
            Refresh();
            Toast(Loc.Get("bag_cant_drop"));
            return;
        }
        UserDataManager.Instance.SaveTogether(() =>
        {
            Inventory.RemoveMat(stack.MaterialKey!, stack.Count);
            drops.AddDrop(stack.MaterialKey!, stack.Count, hero.Object.WorldPosition - new Vector2(0, 0.3f), isPlacedByPlayer: true);
        });
        RefreshAndToastResult(problem: null, Loc.Get("bag_dropped_mat", GetName(stack), stack.Count));
    }

    private void DeleteMaterial(StoredCell stack)
    {
        if (!TryConfirmWithSecondTap(InfoBubble.DeleteAction)) return;
        Inventory.RemoveMat(stack.MaterialKey!, Math.Min(stack.Count, Inventory.Count(stack.MaterialKey)));
        RefreshAndToastResult(problem: null, Loc.Get("bag_mat_deleted", GetName(stack), stack.Count));
    }

    private static string GetName(StoredCell stack) => MaterialCatalog.Get(stack.MaterialKey)?.Name ?? "";
}
