using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Field.Loot;

/// <summary>Collects the rewards of one monster or chest. What has no space in the bag is put on the ground at once.</summary>
internal sealed class LootBundle(GameField field, Vector2 position)
{
    private readonly List<FieldLootShow.Reward> rewardsToShow = [];
    private readonly List<GearItem> gear = [];

    /// <summary>Adds a material, or nothing if the key is null.</summary>
    public void Add(string? key, int count)
    {
        if (key != null && field.Drops?.ReserveMat(key, count, position) is > 0 and var reserved)
            rewardsToShow.Add(FieldLootShow.Reward.Mat(key, reserved));
    }

    /// <summary>Adds a piece of gear, or nothing if it is null. The piece must not be in the bag yet.</summary>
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

    /// <summary>Lets the rewards appear and fly into the bag.</summary>
    public void SendToBag() => field.Drops?.ShowLoot(position, rewardsToShow, gear);
}
