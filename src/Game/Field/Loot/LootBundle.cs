using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Field.Loot;

/// <summary>
/// Collects the rewards of one monster or chest. Each reward gets space in the bag as it is added, or lies on the ground when there is
/// none. <see cref="SendToBag"/> lets the others appear and fly into the bag.
/// </summary>
internal sealed class LootBundle(GameField field, Vector2 position)
{
    private readonly List<FieldLootShow.Reward> rewardsToShow = [];
    private readonly List<GearItem> gear = [];

    /// <summary>Adds a material; does nothing when the key is null.</summary>
    public void Add(string? key, int count)
    {
        if (key != null && field.Drops?.ReserveMat(key, count, position) is > 0 and var reserved)
            rewardsToShow.Add(FieldLootShow.Reward.Mat(key, reserved));
    }

    /// <summary>Adds a piece of gear that the player doesn't have yet.</summary>
    public void Add(GearItem? item)
    {
        if (item == null || field.Drops is not { } drops) return;
        if (drops.ReserveGear()) gear.Add(item);
        else drops.AddGearDrop(item, position, isPlacedByPlayer: false);
    }

    public void AddFeathers(int count)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        UserDataManager.Instance.Data.Currency.Feathers += count;
        field.Save?.MarkDirty();
        rewardsToShow.Add(FieldLootShow.Reward.Feather(count));
    }

    public void AddGems(int count)
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        UserDataManager.Instance.Data.Currency.Add(CurrencyType.Gem, count);
        field.Save?.MarkDirty();
        rewardsToShow.Add(FieldLootShow.Reward.Gem(count));
    }

    public void SendToBag() => field.Drops?.ShowLoot(position, rewardsToShow, gear);
}
