using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>Rolls new options for a piece of gear, for gems. The new options are saved beside the old ones until the player chooses one of both.</summary>
public static class GearReroll
{
    /// <summary>Whether a piece can be rolled: it must have options, and they must have been random.</summary>
    public static bool Can(GearItem? piece) =>
        piece is { Opts.Count: > 0, Def: { type: not (GearDB.Pick or GearDB.Lantern) } row } && GearDB.FixedOptions(row) == null;

    /// <summary>Whether the player still has to choose between old and new options.</summary>
    public static bool Pending(GearItem? piece) => piece?.NewOpts != null;

    public static int Price(GearItem? piece) => GemPrice.OptionAt(piece?.Opts.Count ?? 0);

    public static bool CanPay(GearItem? piece) => Wallet.Get(CurrencyType.Gem) >= Price(piece);

    /// <summary>Pays and rolls new options. They replace earlier new options that the player hasn't chosen.</summary>
    public static bool Roll(GearItem? piece)
    {
        if (piece == null || !Can(piece)) return false;
        var price = Price(piece);
        if (!Wallet.TrySpend(CurrencyType.Gem, price)) return false;
        LogParams.GemUse("reroll", price);
        piece.NewOpts = RollNewOptions(piece);
        UserDataManager.Instance.SaveImmediate();
        return true;
    }

    /// <summary>Keeps the old options and deletes the new ones.</summary>
    public static void Keep(GearItem? piece)
    {
        if (piece?.NewOpts == null) return;
        piece.NewOpts = null;
        UserDataManager.Instance.SaveImmediate();
    }

    public static void Apply(GearItem? piece)
    {
        if (piece?.NewOpts == null) return;
        piece.Opts = piece.NewOpts;
        piece.NewOpts = null;
        Inventory.NotifyChanged();
        UserDataManager.Instance.SaveImmediate();
    }

    private static CurrencyData Wallet => UserDataManager.Instance.Data.Currency;

    private static List<GearOption> RollNewOptions(GearItem piece)
    {
        var row = piece.Def!;
        if (row.type == GearDB.Acc) return CraftBalance.RollOptions(piece.Lv, piece.Opts.Count, true);
        // A staff gets the options of the forged weapon whose tier equals its grade.
        if (row.type == GearDB.Staff) row = GearDB.Chain(GearDB.Weapon, StaffBalance.ClampGrade(piece.Lv)) ?? row;
        return CraftBalance.RollOptionsLv(row.opt_lv, piece.Opts.Count, false);
    }
}
