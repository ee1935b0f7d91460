using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;

namespace Lampwarren.Game.Rules.Gear;

/// <summary>New options for gems. The player sees them beside the old ones and may take his time to choose.</summary>
public static class GearReroll
{
    public static bool Can(GearItem? piece) =>
        piece is { Opts.Count: > 0, Def: { type: not (GearDB.Pick or GearDB.Lantern) } row } && GearDB.FixedOptions(row) == null;

    /// <summary>New options wait for a choice.</summary>
    public static bool Pending(GearItem? piece) => piece?.NewOpts != null;

    /// <summary>In gems, by the number of options.</summary>
    public static int Price(GearItem? piece) => GemPrice.OptionAt(piece?.Opts.Count ?? 0);

    public static bool CanPay(GearItem? piece) => Wallet.Get(CurrencyType.Gem) >= Price(piece);

    /// <summary>Pays and rolls; options that still waited are gone.</summary>
    public static bool Roll(GearItem? piece)
    {
        if (piece == null || !Can(piece)) return false;
        var price = Price(piece);
        if (!Wallet.TrySpend(CurrencyType.Gem, price)) return false;
        LogParams.GemUse("reroll", price);
        piece.NewOpts = RollFor(piece);
        UserDataManager.Instance.SaveImmediate();
        return true;
    }

    /// <summary>Leaves the new options.</summary>
    public static void Keep(GearItem? piece)
    {
        if (piece?.NewOpts == null) return;
        piece.NewOpts = null;
        UserDataManager.Instance.SaveImmediate();
    }

    /// <summary>Takes the new options.</summary>
    public static void Apply(GearItem? piece)
    {
        if (piece?.NewOpts == null) return;
        piece.Opts = piece.NewOpts;
        piece.NewOpts = null;
        Inventory.NotifyChanged();
        UserDataManager.Instance.SaveImmediate();
    }

    private static CurrencyData Wallet => UserDataManager.Instance.Data.Currency;

    private static List<GearOption> RollFor(GearItem piece)
    {
        var row = piece.Def!;
        if (row.type == GearDB.Acc) return CraftBalance.RollOptions(piece.Lv, piece.Opts.Count, true);
        if (row.type == GearDB.Staff) row = GearDB.Chain(GearDB.Weapon, StaffBalance.ClampGrade(piece.Lv)) ?? row;
        return CraftBalance.RollOptionsLv(row.opt_lv, piece.Opts.Count, false);
    }
}
