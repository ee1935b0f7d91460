using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.World;
using static Lampwarren.Game.Rules.Gear.CraftBalance;

namespace Lampwarren.Game.Screens.Gear;

// What the bubble says of the chosen piece.
public sealed partial class GearPopup
{
    private const string Up = "#4e923f", Down = "#d9483a";

    private bool Info((string Key, GearItem Piece) chosen)
    {
        var (key, x) = chosen;
        var (worn, isBase) = (Inventory.IsWorn(x), IsBase(key, x));
        var (kind, name, stat, lines) = IsCraftCat(key, out var cat) ? Crafted(cat, x, worn) : key == GearDB.Acc ? Accessory(x) : Lantern(x, worn);
        if (worn) kind += " · " + Loc.Get("common_equipped");
        var note = isBase && !worn ? Loc.Get("gear_base_lantern")
            : Armed != InfoBubble.Del ? null
            : Loc.Get(GearReroll.Pending(x) ? "gear_del_warn_pending" : "gear_del_warn");
        var art = ArtOf(key, x);
        bubble.Show(art, kind, name, stat, string.Join("\n", lines.Where(static l => !string.IsNullOrEmpty(l)).Select(static l => "· " + l)), note);
        if (GearReroll.Can(x))
        {
            var waits = GearReroll.Pending(x);
            bubble.OptionRow(Loc.Get(waits ? "gear_pick_new_opt" : "gear_opt_change"), waits, () => GearOptionPopup.Open(x, art, kind, name));
        }
        if (worn)
        {
            bubble.WornButtons(() => Unequip(key, x));
            return true;
        }
        if (Inventory.HasRemote && key != GearDB.Lantern) bubble.StoreRow(() => StoreRemote(key, x));
        bubble.BagButtons(!isBase, Armed, () => DropGear(key, x), () => DeleteGear(key, x), () => Equip(key, x));
        return true;
    }

    private static (string Kind, string Name, string? Stat, IEnumerable<string?> Lines) Crafted(Cat cat, GearItem x, bool worn)
    {
        var staff = StaffBalance.Of(x);
        var kind = Loc.Get(staff != null ? "gear_kind_staff" : cat switch { Cat.Pick => "gear_kind_pick", Cat.Armor => "gear_kind_armor", _ => "gear_kind_weapon" });
        if (Label(x) is { Length: > 0 } label) kind = $"{label} · {kind}";
        if (x.Shiny) kind += " · " + Loc.Get("gear_shiny");
        var stat = Stat(cat, x);
        return (kind, Name(cat, x), Value(StatName(cat), stat, worn ? 0 : stat - Stat(cat, WornItem(cat))),
            [.. (x.Opts ?? []).Select(OptText), staff?.Desc ?? x.Def?.desc]);
    }

    private static (string, string, string?, IEnumerable<string?>) Accessory(GearItem x) =>
        (AccBalance.KindText(x), NameOf(GearDB.Acc, x), null, [AccBalance.FixText(x), .. (x.Opts ?? []).Select(OptText), AccBalance.PetText(x)]);

    private static (string, string, string?, IEnumerable<string?>) Lantern(GearItem x, bool worn)
    {
        var kind = Loc.Get("gear_kind_lantern");
        if (LanternBalance.Of(x.Lantern) is not { } lantern) return (kind, kind, null, []);
        var region = lantern.Region == null ? Loc.Get("gear_region_camp") : RegionName(LanternBalance.RegionKey(lantern));
        var than = worn ? lantern : LanternBalance.Worn ?? lantern;
        return ($"{kind} · {region}", lantern.Name, Value(Loc.Get("gear_light"), lantern.Score, lantern.Score - than.Score),
            [lantern.Id == LanternBalance.Basic ? Loc.Get("gear_no_ability") : lantern.Effect]);
    }

    private static string RegionName(string key) => WorldRegions.All.First(r => r.Key == key).Name;

    /// <param name="more">Than what is worn.</param>
    private static string Value(string name, int value, int more)
    {
        var arrow = more == 0 ? "" : $" <size=22><color={(more > 0 ? Up : Down)}>{(more > 0 ? "▲" : "▼")}{Math.Abs(more):N0}</color></size>";
        return $"<size=22><color=#7a5947>{name}</color></size> {value:N0}{arrow}";
    }

    private static string NameOf(string key, GearItem x) => IsCraftCat(key, out var cat) ? Name(cat, x)
        : key == GearDB.Acc ? AccBalance.Of(x)?.Name ?? Loc.Get("gear_kind_acc")
        : LanternBalance.Of(x.Lantern)?.Name ?? Loc.Get("gear_kind_lantern");
}
