using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Things;

namespace Lampwarren.Bench.Playing.Whole;

// Chests beside the player's way. They contain ore, and sometimes gems and feathers.
internal sealed partial class Adventurer
{
    private const float MaxCellsToChest = 9;

    private const float SecondsBetweenChestSearches = 0.5f;

    private readonly HashSet<Vector2> triedChests = [];
    private Chest? nearestChest;
    private double lastChestSearchAt = -1;

    /// <summary>Returns the nearest visible chest that the player hasn't tried yet. It ignores barrels and the chests of bosses.</summary>
    private Chest? FindChest()
    {
        if (driver.SecondsPlayed < lastChestSearchAt + SecondsBetweenChestSearches) return nearestChest;
        lastChestSearchAt = driver.SecondsPlayed;
        nearestChest = null;
        var nearestDistance = MaxCellsToChest;
        foreach (var thing in FieldHittables.All)
        {
            // OpenBossChest opens the chests of bosses, and barrels aren't worth a detour.
            if (thing is not Chest { CanHit: true, Shown: true, Boss: null } chest || chest.Kind == Chest.Barrel || triedChests.Contains(chest.Pos)) continue;
            var (distance, cell) = (Vector2.Distance(chest.Pos, walker.Position), CellPos.FromPoint(chest.Pos));
            if (distance < nearestDistance && field.Sight!.IsSeen(cell.X, cell.Y)) (nearestChest, nearestDistance) = (chest, distance);
        }
        return nearestChest;
    }

    private void OpenChest(Chest chest)
    {
        diary.Report($"opens a chest at {chest.Pos}");
        triedChests.Add(chest.Pos);
        nearestChest = null;
        if (!walker.GoTo(chest.Pos, within: 1)) return;
        var (gems, feathers) = (Save.Currency.Get(CurrencyType.Gem), Save.Currency.Feathers);
        // Stand beside the chest for at most eight seconds. The hero hits it by himself, and also fights enemies that come near.
        var end = driver.SecondsPlayed + 8;
        while (driver.SecondsPlayed < end && chest.CanHit && !walker.HasFainted && !PopupManager.Instance.IsAnyOpen) walker.StandAndFight();
        if (PopupManager.Instance.IsAnyOpen) HandleOpenScreen();
        driver.Wait(0.5f);
        diary.Report($"finds {Save.Currency.Get(CurrencyType.Gem) - gems} gems and {Save.Currency.Feathers - feathers} feathers");
    }
}
