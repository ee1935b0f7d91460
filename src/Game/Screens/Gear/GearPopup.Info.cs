/*
 * Turns the selected piece into the texts and buttons of the info bubble. ShowInfo is called by
 * Refresh at the end of a redraw. It gets kind, name, stat and lines from Describe, which branches
 * by kind of gear, and then adds the buttons that suit a worn or an unworn piece. The button
 * callbacks lead to the actions of this class, which refresh the popup when something has changed.
 */
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.World;
using static Lampwarren.Game.Rules.Gear.CraftBalance;

namespace Lampwarren.Game.Screens.Gear;

// The description of the selected piece.
public sealed partial class GearPopup
{
    /// <summary>
    /// These are strings because they go into the color tags of the rich text in FormatStat.
    /// </summary>
    private const string BetterColor = "#4e923f", WorseColor = "#d9483a";

    private void ShowInfo((string Key, GearItem Piece) selected)
    {
        var (gearKind, piece) = selected;
        var isWorn = Inventory.IsWorn(piece);
        var (kind, name, stat, lines) = Describe(gearKind, piece, isWorn);
        // Added before kind is passed on, so that both the bubble and the option popup show that
        // the piece is worn.
        if (isWorn) kind += " · " + Loc.Get("common_equipped");
        // The player has rolled new options for this piece, and hasn't chosen between them and the old ones yet.
        var mustChooseOptions = GearReroll.Pending(piece);
        // At most one note is shown. An unworn base lantern explains itself first. Otherwise only
        // an armed delete button brings a warning, with a different text if rolled options are
        // still waiting for a choice. An armed drop button has no note.
        string? note = null;
        if (IsBaseLantern(gearKind, piece) && !isWorn) note = Loc.Get("gear_base_lantern");
        else if (ActionAwaitingSecondTap == InfoBubble.DeleteAction) note = Loc.Get(mustChooseOptions ? "gear_del_warn_pending" : "gear_del_warn");
        var art = GetSprite(gearKind, piece);
        // The Describe methods may put null or empty texts into their lines. They are dropped
        // here, so that no bullet stands alone.
        var linesWithDots = lines.Where(static line => !string.IsNullOrEmpty(line)).Select(static line => "· " + line);
        bubble.Show(art, kind, name, stat, string.Join("\n", linesWithDots), note);
        if (GearReroll.Can(piece)) // Not all gear has options.
            bubble.OptionRow(Loc.Get(mustChooseOptions ? "gear_pick_new_opt" : "gear_opt_change"), hasDot: mustChooseOptions,
                () => GearOptionPopup.Open(piece, art, kind, name));
        // A worn piece can only be taken off here. Storing, dropping and deleting need an unworn
        // piece, and their handlers check that again.
        if (isWorn) bubble.WornButtons(() => Unequip(gearKind, piece));
        else ShowButtonsForUnworn(gearKind, piece);
    }

    /// <summary>
    /// The conditions for the buttons match the checks in SendToStorage and
    /// CanDiscardOrToastProblem. Change them together, or a button will appear that refuses to
    /// work.
    /// </summary>
    private void ShowButtonsForUnworn(string gearKind, GearItem piece)
    {
        var canReachStorage = Inventory.HasRemote;
        if (canReachStorage && gearKind != GearDB.Lantern) bubble.StoreRow(() => SendToStorage(gearKind, piece));
        bubble.BagButtons(canDiscard: !IsBaseLantern(gearKind, piece), ActionAwaitingSecondTap,
            drop: () => DropGearOnGround(gearKind, piece), delete: () => DeleteGear(gearKind, piece), equip: () => Equip(gearKind, piece));
    }

    /// <summary>
    /// Anything that is neither crafted nor an accessory is described as a lantern. A new kind of
    /// gear needs its own branch here.
    /// </summary>
    private static (string Kind, string Name, string? Stat, IEnumerable<string?> Lines) Describe(string gearKind, GearItem piece, bool isWorn)
    {
        if (TryGetCraftedCategory(gearKind, out var category)) return DescribeCraftedGear(category, piece, isWorn);
        return gearKind == GearDB.Acc ? DescribeAccessory(piece) : DescribeLantern(piece, isWorn);
    }

    /// <summary>
    /// Kind is put together in the order badge, kind, shiny mark, and ShowInfo appends the worn
    /// mark. A staff replaces the name of the weapon kind, and its description takes precedence
    /// over that of the piece's definition.
    /// </summary>
    private static (string Kind, string Name, string? Stat, IEnumerable<string?> Lines) DescribeCraftedGear(Cat category, GearItem piece, bool isWorn)
    {
        // Kind is for example "T5 · Weapon", and Stat the value of the piece, such as its attack.
        var staff = StaffBalance.Of(piece);
        var kindKey = category switch { Cat.Pick => "gear_kind_pick", Cat.Armor => "gear_kind_armor", _ => "gear_kind_weapon" };
        var kind = Loc.Get(staff != null ? "gear_kind_staff" : kindKey);
        if (Label(piece) is { Length: > 0 } badgeText) kind = $"{badgeText} · {kind}";
        if (piece.Shiny) kind += " · " + Loc.Get("gear_shiny");
        var value = Stat(category, piece);
        // A value of 120 against a worn piece with 100 gives 20, shown as "▲20". With 80 it gives
        // -20, shown as "▼20". The worn piece itself gets 0, which hides the comparison.
        var differenceToWorn = isWorn ? 0 : value - Stat(category, FindWorn(category));
        return (kind, Name(category, piece), Stat: FormatStat(StatName(category), value, differenceToWorn),
            Lines: [.. (piece.Opts ?? []).Select(OptText), staff?.Desc ?? piece.Def?.desc]);
    }

    /// <summary>
    /// Accessories have no stat, so Stat is null. The fixed effect comes first, then the options,
    /// then the pet text.
    /// </summary>
    private static (string Kind, string Name, string? Stat, IEnumerable<string?> Lines) DescribeAccessory(GearItem piece) =>
        (AccBalance.KindText(piece), GetPieceName(GearDB.Acc, piece), null,
            [AccBalance.FixText(piece), .. (piece.Opts ?? []).Select(OptText), AccBalance.PetText(piece)]);

    private static (string Kind, string Name, string? Stat, IEnumerable<string?> Lines) DescribeLantern(GearItem piece, bool isWorn)
    {
        var kind = Loc.Get("gear_kind_lantern");
        // A lantern key without a definition still gets a description: the general word for
        // lantern serves as kind and name, without stat or lines.
        if (LanternBalance.Of(piece.LanternKey) is not { } lantern) return (kind, Name: kind, Stat: null, Lines: []);
        // First throws if no region has this key, so each lantern with a region needs a matching
        // entry in WorldRegions.All.
        var region = lantern.Region == null ? Loc.Get("gear_region_camp") : WorldRegions.All.First(r => r.Key == LanternBalance.RegionKey(lantern)).Name;
        var brightness = lantern.Score;
        var differenceToWorn = isWorn || LanternBalance.Worn == null ? 0 : brightness - LanternBalance.Worn.Score;
        return ($"{kind} · {region}", lantern.Name, FormatStat(Loc.Get("gear_light"), brightness, differenceToWorn),
            [lantern.Id == LanternBalance.Basic ? Loc.Get("gear_no_ability") : lantern.Effect]);
    }

    /// <param name="difference">How much higher the value is than that of the worn piece.</param>
    private static string FormatStat(string name, int value, int difference)
    {
        var text = $"<size=22><color=#7a5947>{name}</color></size> {value:N0}";
        if (difference == 0) return text;
        // The arrow carries the sign, so the number is shown without one.
        var (color, arrow) = difference > 0 ? (BetterColor, "▲") : (WorseColor, "▼");
        return text + $" <size=22><color={color}>{arrow}{Math.Abs(difference):N0}</color></size>";
    }

    /// <summary>
    /// If an accessory or lantern has no definition, the name of its kind is used. The toasts of
    /// the actions use this name too.
    /// </summary>
    private static string GetPieceName(string gearKind, GearItem piece)
    {
        if (TryGetCraftedCategory(gearKind, out var category)) return Name(category, piece);
        if (gearKind == GearDB.Acc) return AccBalance.Of(piece)?.Name ?? Loc.Get("gear_kind_acc");
        return LanternBalance.Of(piece.LanternKey)?.Name ?? Loc.Get("gear_kind_lantern");
    }
}
