using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field;

/// <summary>
/// Keeps the field's record in the save: what is gone for good, and whatever of the field changes as it is played. The
/// world itself grows anew from its seed.
/// </summary>
public sealed partial class CaveSave
{
    /// <summary>Seconds of real time between two writes of changes.</summary>
    public const float MinGap = 1.5f;

    /// <summary>And between any two writes: the hero moves without telling.</summary>
    public const float MaxGap = 5;

    /// <summary>So far around the fire the ground is open at each level of the camp.</summary>
    internal const float ByTheFire = 3;

    private readonly HashSet<string> dead, done;
    private double last = Clock.RealTime;
    private bool dirty;
    /// <summary>True when the player's places, heaps and chests come from a cave that no longer exists.</summary>
    private bool isAnotherCave;

    private CaveSave(CaveData data)
    {
        Data = data;
        dead = [.. data.Dead ??= []];
        done = [.. data.Done ??= []];
    }

    public CaveData Data { get; }

    /// <summary>The saved cave, or a new one when there is none, or none of this version.</summary>
    /// <param name="debugSeed">When not 0, only a cave of this seed will do.</param>
    public static CaveSave Open(int debugSeed)
    {
        var data = UserDataManager.Instance.Data?.Cave ?? new CaveData();
        if (data is not { V: CaveData.Version, Seed: not 0 } || (debugSeed != 0 && debugSeed != data.Seed))
        {
            var isAnotherCave = data.Seed != 0;
            Renew(data, debugSeed != 0 ? debugSeed : CaveSeeds.New());
            return new CaveSave(data) { isAnotherCave = isAnotherCave };
        }
        return new CaveSave(data);
    }

    /// <summary>Whether a monster of a site was killed for good.</summary>
    public bool IsDead(string? id) => id != null && dead.Contains(id);

    /// <summary>Whether a nest or chest is gone for good.</summary>
    public bool IsDone(string? id) => id != null && done.Contains(id);

    public void AddDead(string? id) => Add(id, dead, Data.Dead);

    public void AddDone(string? id) => Add(id, done, Data.Done);

    public void MarkDirty() => dirty = true;

    /// <summary>
    /// The rock is another one, and nobody has been there. All else is the player's: what lay in the old cave now lies around the
    /// fire, on the side where it was.
    /// </summary>
    private static void Renew(CaveData data, int seed)
    {
        (data.V, data.Seed, data.HasHero) = (CaveData.Version, seed, false);
        (data.Broke, data.Seen, data.Dead, data.Done) = ([], [], [], []);
        foreach (var drop in data.Drops) (drop.X, drop.Y) = Home(drop.X, drop.Y);
        foreach (var chest in data.BossChests) (chest.X, chest.Y) = Home(chest.X, chest.Y);
        if (data.LostBag is { } bag) (bag.X, bag.Y) = Home(bag.X, bag.Y);

        static (float X, float Y) Home(float x, float y)
        {
            var off = new Vector2(x, y) - WorldGenerator.CampCenter;
            var at = WorldGenerator.CampCenter + off * MathF.Min(1, ByTheFire / off.Length());
            return (at.X, at.Y);
        }
    }

    private void Add(string? id, HashSet<string> known, List<string> saved)
    {
        if (string.IsNullOrEmpty(id) || !known.Add(id)) return;
        saved.Add(id);
        MarkDirty();
    }
}
