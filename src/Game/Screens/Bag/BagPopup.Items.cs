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

// What a material is and what can be done with it.
public sealed partial class BagPopup
{
    private static readonly CraftBalance.Cat[] Crafts = [CraftBalance.Cat.Pick, CraftBalance.Cat.Weapon, CraftBalance.Cat.Armor];

    private bool MatInfo(StoredCell it)
    {
        if (MaterialCatalog.Get(it.MaterialKey) is not { } def) return false;
        List<(Sprite?, string)> uses = [.. Uses(def).Select(static u => (u.Icon, $"{u.Name} {u.Count}"))];
        if (CampLevels.All.Any(level => level.Cost.ContainsKey(def.Key))) uses.Insert(0, (null, Loc.Get("bag_use_camp_level")));
        bubble.Show(PixelUi.MatSprite(def.Key), Loc.Get("bag_kind_have", KindOf(def), Inventory.Count(def.Key).ToString("N0")), def.Name,
            WhereAndHow(def), uses);
        bubble.BagButtons(it.Count, Armed, Remote, () => Store(it), static () => Toast(Loc.Get("bag_remote_locked")), () => Throw(it), () => Delete(it));
        return true;
    }

    private static string KindOf(MaterialCatalog.Def d) => d.Kind switch
    {
        MaterialCatalog.Kind.Token => Loc.Get("bag_kind_token"),
        MaterialCatalog.Kind.Ore => Loc.Get("bag_kind_ore"),
        MaterialCatalog.Kind.Ingot => Loc.Get("bag_kind_ingot", d.Tier),
        MaterialCatalog.Kind.Mob => Loc.Get(d.Rarity switch
        {
            MaterialCatalog.Rarity.Boss => "bag_kind_boss",
            MaterialCatalog.Rarity.Rare => "bag_kind_rare",
            _ => "bag_kind_mob",
        }),
        _ => Loc.Get("bag_kind_wall"),
    };

    private static string WhereAndHow(MaterialCatalog.Def d) => $"<mark=#eaf3fb><color=#3a78b0> {Where(d)} </color></mark>  {How(d)}";

    private static string Where(MaterialCatalog.Def d)
    {
        if (d.Kind == MaterialCatalog.Kind.Token) return Loc.Get("bag_where_token");
        if (d.Kind == MaterialCatalog.Kind.Ingot) return Loc.Get("bag_where_furnace");
        if (d.Kind == MaterialCatalog.Kind.Mob && d.Region == null) return Loc.Get("bag_where_slime");
        var names = WorldRegions.All.Where(r => d.Kind switch
        {
            MaterialCatalog.Kind.Mob => r.Key == d.Region,
            MaterialCatalog.Kind.Ore => r.OreOuter == d.Tier || r.OreDeep == d.Tier,
            _ => MaterialCatalog.FromWall(r.WallA) == d.Key || MaterialCatalog.FromWall(r.WallB) == d.Key,
        }).Select(r => d.Kind == MaterialCatalog.Kind.Ore && r.Id == RegionId.Camp ? Loc.Get("bag_where_camp_outer", r.Name) : r.Name);
        var all = string.Join(" · ", names);
        return all.Length > 0 ? all : Loc.Get("bag_where_anywhere");
    }

    private static string How(MaterialCatalog.Def d)
    {
        switch (d.Kind)
        {
            case MaterialCatalog.Kind.Token: return Loc.Get("bag_how_token");
            case MaterialCatalog.Kind.Ore: return Loc.Get("bag_how_ore");
            case MaterialCatalog.Kind.Ingot: return Loc.Get("bag_how_ingot", MaterialCatalog.Ore(d.Tier)?.Name ?? Loc.Get("bag_ore"), d.Ratio);
            case MaterialCatalog.Kind.Mob:
                return Loc.Get(d.Rarity switch
                {
                    MaterialCatalog.Rarity.Boss => "bag_how_boss",
                    MaterialCatalog.Rarity.Rare => "bag_how_rare",
                    _ => "bag_how_mob",
                });
            default:
                var wall = Loc.Get(d.Key is "dirt" or "stone" or "moss" or "honey" or "sand" or "ice" or "quartz" or "lava" ? "bag_wall_" + d.Key : "bag_wall");
                // All honey walls of a cave together are too few.
                return Loc.Get(d.Key == "honey" ? "bag_how_honey" : "bag_how_wall", wall, TrainBalance.Josa(wall, "을", "를"));
        }
    }

    private static IEnumerable<(Sprite? Icon, string Name, int Count)> Uses(MaterialCatalog.Def d)
    {
        if (d.Kind == MaterialCatalog.Kind.Ore && MaterialCatalog.Get(MaterialCatalog.IngotPrefix + d.Key) is { } ingot)
            yield return (PixelUi.MatSprite(ingot.Key), ingot.Name, ingot.Ratio);
        foreach (var craft in Crafts)
            for (var tier = 1; tier <= CraftBalance.MaxTier(craft); tier++)
                if (CraftBalance.Cost(craft, tier).TryGetValue(d.Key, out var n))
                    yield return (GamePopup.GearSprite(craft, tier), CraftBalance.Name(craft, tier), n);
        foreach (var (id, name, n) in LanternRecipes.GetLanternsUsing(d.Key))
            yield return (LanternBalance.Of(id) is { } lantern ? GearDB.Icon(GearDB.Get(lantern.Idx)) : null, name, n);
    }

    /// <param name="refused">Why nothing happened.</param>
    /// <param name="told">What to tell when it did.</param>
    private void Done(string? refused, string told)
    {
        if (refused == null) choice.Forget();
        Refresh();
        Toast(refused ?? told);
    }

    private void Store(StoredCell it)
    {
        if (!Remote)
        {
            Toast(Loc.Get("bag_remote_locked"));
            return;
        }
        var refused = CampStorage.StoreMaterial(it.MaterialKey!, it.Count, out var moved);
        Done(refused, Loc.Get("bag_to_storage", NameOf(it), moved));
    }

    /// <summary>It lies where the hero stands until he has walked away from it.</summary>
    private void Throw(StoredCell it)
    {
        if (!Sure(InfoBubble.Drop)) return;
        if (GameField.Instance is not { Hero: { } hero, Drops: { } drops } || Inventory.Count(it.MaterialKey) < it.Count)
        {
            Refresh();
            Toast(Loc.Get("bag_cant_drop"));
            return;
        }
        UserDataManager.Instance.SaveTogether(() =>
        {
            Inventory.RemoveMat(it.MaterialKey!, it.Count);
            drops.AddDrop(it.MaterialKey!, it.Count, hero.Object.WorldPosition - new Vector2(0, 0.3f), locked: true);
        });
        Done(null, Loc.Get("bag_dropped_mat", NameOf(it), it.Count));
    }

    private void Delete(StoredCell it)
    {
        if (!Sure(InfoBubble.Del)) return;
        Inventory.RemoveMat(it.MaterialKey!, Math.Min(it.Count, Inventory.Count(it.MaterialKey)));
        Done(null, Loc.Get("bag_mat_deleted", NameOf(it), it.Count));
    }

    private static string NameOf(StoredCell it) => MaterialCatalog.Get(it.MaterialKey)?.Name ?? "";
}
