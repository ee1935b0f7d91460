namespace Lampwarren.Game.Core.Save;

/// <summary>Buildings by their id. The game has none yet, so the record is saved empty.</summary>
public sealed class BuildingData
{
    public Dictionary<int, BuildingEntry> Buildings = [];

    public BuildingEntry? Get(int id) => Buildings.GetValueOrDefault(id);

    public BuildingEntry GetOrCreate(int id)
    {
        if (Buildings.TryGetValue(id, out var entry)) return entry;
        return Buildings[id] = new BuildingEntry { Id = id };
    }
}
