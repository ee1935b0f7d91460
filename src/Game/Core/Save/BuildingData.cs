namespace Lampwarren.Game.Core.Save;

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
