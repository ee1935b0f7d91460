using Lampwarren.Engine.Scenes;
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

    private readonly HashSet<string> dead, done;
    private double last = Clock.RealTime;
    private bool dirty;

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
        var tree = UserDataManager.Instance.Data;
        if (tree?.Cave is { V: CaveData.Version, Seed: not 0 } saved && (debugSeed == 0 || debugSeed == saved.Seed))
            return new CaveSave(saved);
        var data = new CaveData
        {
            V = CaveData.Version,
            Seed = debugSeed != 0 ? debugSeed : CaveSeeds.New(),
        };
        if (tree != null) tree.Cave = data;
        return new CaveSave(data);
    }

    /// <summary>Whether a monster of a site was killed for good.</summary>
    public bool IsDead(string? id) => id != null && dead.Contains(id);

    /// <summary>Whether a nest or chest is gone for good.</summary>
    public bool IsDone(string? id) => id != null && done.Contains(id);

    public void AddDead(string? id) => Add(id, dead, Data.Dead);

    public void AddDone(string? id) => Add(id, done, Data.Done);

    public void MarkDirty() => dirty = true;

    private void Add(string? id, HashSet<string> known, List<string> saved)
    {
        if (string.IsNullOrEmpty(id) || !known.Add(id)) return;
        saved.Add(id);
        MarkDirty();
    }
}
