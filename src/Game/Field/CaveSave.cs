using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field;

/// <summary>
/// Keeps the cave's record in the save: everything that changes while the field is played. The same seed always creates the same cave, so that isn't saved.
/// </summary>
public sealed partial class CaveSave
{
    /// <summary>Shortest time between two writes of changes, in seconds of real time.</summary>
    public const float MinGap = 1.5f;

    /// <summary>Longest time between writes, in seconds. Walking isn't reported as a change, so the hero's position is saved this often.</summary>
    public const float MaxGap = 5;

    /// <summary>At every level of the camp, the ground is free within this distance from the fire.</summary>
    internal const float RockFreeRadiusAroundFireCells = 3;

    // The ids in Data.Dead and Data.Done once more, for quick searches.
    private readonly HashSet<string> dead, done;
    private double lastWriteTime = Clock.RealSecondsSinceStart;
    private bool isDirty;
    /// <summary>True when a new cave has replaced an older one, from which the player still has waypoints.</summary>
    private bool hasNewCaveReplacedSavedOne;

    private CaveSave(CaveData data)
    {
        Data = data;
        dead = [.. data.Dead ??= []];
        done = [.. data.Done ??= []];
    }

    public CaveData Data { get; }

    /// <summary>Returns the saved cave, or a new one when no cave of the present version is saved.</summary>
    /// <param name="debugSeed">When not 0, a saved cave with another seed is replaced as well.</param>
    public static CaveSave Open(int debugSeed)
    {
        var data = UserDataManager.Instance.Data?.Cave ?? new CaveData();
        var isUsable = data is { V: CaveData.Version, Seed: not 0 };
        var isOtherSeedWanted = debugSeed != 0 && debugSeed != data.Seed;
        if (!isUsable || isOtherSeedWanted)
        {
            var hadSavedCave = data.Seed != 0;
            StartNewCave(data, debugSeed != 0 ? debugSeed : CaveSeeds.PickPlayableSeed());
            return new CaveSave(data) { hasNewCaveReplacedSavedOne = hadSavedCave };
        }
        return new CaveSave(data);
    }

    /// <summary>Whether a monster that guarded a site was killed for good.</summary>
    public bool IsDead(string? id) => id != null && dead.Contains(id);

    /// <summary>Whether a nest or chest is gone for good.</summary>
    public bool IsDone(string? id) => id != null && done.Contains(id);

    public void AddDead(string? id) => AddRemovedObjectId(id, dead, Data.Dead);

    public void AddDone(string? id) => AddRemovedObjectId(id, done, Data.Done);

    public void MarkDirty() => isDirty = true;

    /// <summary>Starts another, unexplored cave. The player keeps drops, boss chests and the lost bag.</summary>
    private static void StartNewCave(CaveData data, int seed)
    {
        (data.V, data.Seed, data.HasHero) = (CaveData.Version, seed, false);
        // Forget the broken walls, the explored cells, the dead monsters, and the nests and chests that are gone.
        (data.Broke, data.Seen, data.Dead, data.Done) = ([], [], [], []);
        // The new cave may have rock where drops and chests lie. Move them straight towards the camp's fire, to ground that is always free.
        foreach (var drop in data.Drops) (drop.X, drop.Y) = PullTowardsFire(drop.X, drop.Y);
        foreach (var chest in data.BossChests) (chest.X, chest.Y) = PullTowardsFire(chest.X, chest.Y);
        if (data.LostBag is { } bag) (bag.X, bag.Y) = PullTowardsFire(bag.X, bag.Y);

        static (float X, float Y) PullTowardsFire(float x, float y)
        {
            var offset = new Vector2(x, y) - WorldGenerator.CampCenter;
            var position = WorldGenerator.CampCenter + offset * MathF.Min(1, RockFreeRadiusAroundFireCells / offset.Length());
            return (position.X, position.Y);
        }
    }

    private void AddRemovedObjectId(string? id, HashSet<string> idLookup, List<string> savedIds)
    {
        if (string.IsNullOrEmpty(id) || !idLookup.Add(id)) return;
        savedIds.Add(id);
        MarkDirty();
    }
}
