using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Field.Loot;

/// <summary>
/// All that one monster or chest gives: room is kept for each thing as it's added, and what finds none lies on the ground.
/// <see cref="Show"/> sends the rest on its way.
/// </summary>
internal sealed class Haul(GameField field, Vector2 at)
{
    private readonly List<FieldLootShow.Reward> shown = [];
    private readonly List<GearItem> gear = [];

    /// <summary>A material; nothing for null.</summary>
    public void Add(string? key, int n)
    {
        if (key != null && field.Drops?.ReserveMat(key, n, at) is > 0 and var kept) shown.Add(FieldLootShow.Reward.Mat(key, kept));
    }

    /// <summary>A piece that is in no list yet.</summary>
    public void Add(GearItem? item)
    {
        if (item == null || field.Drops is not { } drops) return;
        if (drops.ReserveGear()) gear.Add(item);
        else drops.AddGearDrop(item, at, locked: false);
    }

    public void AddFeathers(int n)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        UserDataManager.Instance.Data.Currency.Feathers += n;
        field.Save?.MarkDirty();
        shown.Add(FieldLootShow.Reward.Feather(n));
    }

    public void AddGems(int n)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        UserDataManager.Instance.Data.Currency.Add(CurrencyType.Gem, n);
        field.Save?.MarkDirty();
        shown.Add(FieldLootShow.Reward.Gem(n));
    }

    public void Show() => field.Drops?.ShowLoot(at, shown, gear);
}
