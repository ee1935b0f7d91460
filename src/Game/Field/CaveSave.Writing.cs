using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field;

// Copies the field's state into the save record, and restores it at the start.
public sealed partial class CaveSave
{
    private bool isHeroPlaced;

    /// <summary>Moves the hero to his saved position, restores his hit points and mana, and removes waypoints that a new cave blocks.</summary>
    public void RestoreHeroPositionHpAndMana(GameField field)
    {
        if (hasNewCaveReplacedSavedOne) RemoveBlockedWaypointsFromSave(field);
        MoveHeroToSavedPosition(field);
        if (Data.Hp > 0) field.HeroHealth?.Restore(Data.Hp, Data.HpLack);
        if (Data.Mp >= 0) field.Mana.Cur = MathF.Min(Data.Mp, field.Mana.Max);
    }

    /// <summary>Puts the saved drops back on the ground. Call this when the shrines' gates are open: closed ones would push drops away.</summary>
    public void PlaceDrops(GameField field)
    {
        if (field.Drops is not { } drops) return;
        // K is the key of a material, N the number of units, and Laid is true if the player put the drop there.
        foreach (var drop in Data.Drops)
        {
            var position = new Vector2(drop.X, drop.Y);
            if (!WorldGenerator.InWorld(position)) position = field.HomeSpot;
            if (drop.Gear != null) drops.RestoreGear(drop.Gear, position, drop.Laid);
            else drops.Restore(drop.K, drop.N, position, drop.Laid);
        }
    }

    /// <summary>
    /// Moves the hero to his saved position, if it isn't blocked. The position may be in a gate, so this is called again when the gates are open.
    /// </summary>
    public void MoveHeroToSavedPosition(GameField field)
    {
        var spot = new Vector2(Data.HeroX, Data.HeroY);
        if (isHeroPlaced || field.Hero == null || !Data.HasHero || !WorldGenerator.InWorld(spot)) return;
        var cell = CellPos.FromPoint(spot);
        isHeroPlaced = field.World?.Blocks(cell.X, cell.Y) == false;
        if (isHeroPlaced) field.Hero.Object.WorldPosition = RoundToUnblockedPosition(spot, field);
    }

    private static void RemoveBlockedWaypointsFromSave(GameField field)
    {
        // Remove the waypoints where the hero's body doesn't fit into the new cave. Otherwise the player would pay for a journey that ends in rock.
        if (field is not { Hero: { } hero, World: { } world } || !UserDataManager.Instance.IsLoaded) return;
        var places = UserDataManager.Instance.Data.Camp.Waypoints;
        for (var i = 0; i < places.Count; i++)
            if (places[i] is { } place && world.IsBodyBlocked(new Vector2(place.X, place.Y), hero.BodyRadius)) places[i] = null;
    }

    /// <summary>Writes the save when it's time to. A background thread writes the file, so that the frame doesn't wait for the disk.</summary>
    public void Tick(GameField field)
    {
        var elapsed = Clock.RealSecondsSinceStart - lastWriteTime;
        if (elapsed < MaxGap && !((isDirty || UserDataManager.Instance.ShouldRetrySoon) && elapsed >= MinGap)) return;
        ResetWriteTimer();
        if (CanWrite(field)) UserDataManager.Instance.SaveOnWorkerThread();
    }

    /// <summary>Writes all changes now, and returns when the file is complete.</summary>
    public void Write(GameField field)
    {
        ResetWriteTimer();
        if (CanWrite(field)) UserDataManager.Instance.SaveIfChanged();
    }

    /// <summary>
    /// Copies the field's state into the save record before every write. Otherwise, the file could contain mined ore, but not the broken wall.
    /// </summary>
    public void CopyFromField(GameField field)
    {
        if (!CanWrite(field)) return;
        Data.V = CaveData.Version;
        CopyBrokenCellsToSave(field.World!);
        field.Sight?.WriteTo(Data.Seen);
        var heroPosition = field.Hero?.Object.WorldPosition ?? field.HomeSpot;
        // A cutscene at a gate moves the hero there for a while. Save the position to which he will return (CutHome).
        if (field.Shrines is { } shrines && shrines.CutHome(out var positionBeforeCutscene)) heroPosition = positionBeforeCutscene;
        if (field.Hero != null)
        {
            Data.HasHero = true;
            var rounded = RoundToUnblockedPosition(heroPosition, field);
            (Data.HeroX, Data.HeroY) = (rounded.X, rounded.Y);
        }
        // Save Exact, not Hp. Hp is rounded up, so every restart would heal the hero a little.
        if (field.HeroHealth is { } health) (Data.Hp, Data.HpLack) = (health.Exact, health.UnhealedDamage);
        Data.Mp = field.Mana.Cur;
        if (field.Drops != null) CopyDropsToSave(field.Drops, incomingRewardPosition: heroPosition);
    }

    private static bool CanWrite(GameField field) => UserDataManager.Instance.IsLoaded && field.World != null;

    private static float RoundToHundredths(float value) => MathF.Round(value * 100) / 100;

    /// <summary>Returns the nearest position with two decimals, as the save contains them, at which the hero touches no wall and no pool.</summary>
    private static Vector2 RoundToUnblockedPosition(Vector2 spot, GameField field)
    {
        // Rounding may move the hero into a wall, where he could get stuck.
        var rounded = new Vector2(RoundToHundredths(spot.X), RoundToHundredths(spot.Y));
        if (!TouchesObstacle(rounded)) return rounded;
        // Of the positions around it, which are a hundredth of a cell away, take the nearest free one.
        var best = rounded;
        var bestDistance = float.MaxValue;
        for (var y = -1; y <= 1; y++)
        {
            for (var x = -1; x <= 1; x++)
            {
                var candidate = new Vector2(RoundToHundredths(rounded.X + x * 0.01f), RoundToHundredths(rounded.Y + y * 0.01f));
                var distance = Vector2.Distance(candidate, spot);
                if (distance < bestDistance && !TouchesObstacle(candidate)) (best, bestDistance) = (candidate, distance);
            }
        }
        return best;

        bool TouchesObstacle(Vector2 point) => field.World!.IsBodyBlocked(point, field.Hero!.BodyRadius);
    }

    private void CopyBrokenCellsToSave(WorldGrid world)
    {
        // At every start, the gates open again, which changes only the order of the broken cells. Saving that order would count as progress.
        var cells = world.BrokenCells;
        if (cells.Count == Data.Broke.Count && Data.Broke.TrueForAll(key => world.IsBroken(key % WorldGrid.KeyCells, key / WorldGrid.KeyCells))) return;
        Data.Broke.Clear();
        Data.Broke.AddRange(cells);
    }

    private void ResetWriteTimer()
    {
        isDirty = false;
        lastWriteTime = Clock.RealSecondsSinceStart;
    }

    private void CopyDropsToSave(FieldDrops drops, Vector2 incomingRewardPosition)
    {
        Data.Drops.Clear();
        foreach (var drop in drops.All) AddDrop(drop, drop.Pos);
        // Rewards on their way into the bag are saved as drops at the hero's feet.
        foreach (var drop in drops.RewardsOnTheWayToBag) AddDrop(drop, incomingRewardPosition);
    }

    private void AddDrop(Drop drop, Vector2 position) => Data.Drops.Add(new CaveDrop
    {
        K = drop.Key, N = drop.Count, X = RoundToHundredths(position.X), Y = RoundToHundredths(position.Y),
        Gear = drop.Gear, Laid = drop.IsPlacedByPlayer,
    });
}
