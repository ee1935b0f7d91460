namespace Lampwarren.Game.Core.Save.Json;

/// <summary>
/// Makes the lists and maps that stand in a save. Each kind is named here: a program that is compiled ahead of time can't
/// make up new ones while it runs.
/// </summary>
internal static class Collections
{
    private static readonly Dictionary<Type, Func<object>> Makers = new()
    {
        [typeof(List<string>)] = static () => new List<string>(),
        [typeof(List<float[]>)] = static () => new List<float[]>(),
        [typeof(List<BossChestSave>)] = static () => new List<BossChestSave>(),
        [typeof(List<CaveDrop>)] = static () => new List<CaveDrop>(),
        [typeof(List<GearItem>)] = static () => new List<GearItem>(),
        [typeof(List<GearOption>)] = static () => new List<GearOption>(),
        [typeof(List<SmeltJob>)] = static () => new List<SmeltJob>(),
        [typeof(List<Waypoint>)] = static () => new List<Waypoint>(),
        [typeof(Dictionary<int, string>)] = static () => new Dictionary<int, string>(),
        [typeof(Dictionary<int, BuildingEntry>)] = static () => new Dictionary<int, BuildingEntry>(),
        [typeof(Dictionary<string, bool>)] = static () => new Dictionary<string, bool>(),
        [typeof(Dictionary<string, int>)] = static () => new Dictionary<string, int>(),
    };

    public static Func<object> MakerOf(Type type) =>
        Makers.TryGetValue(type, out var make) ? make : throw new NotSupportedException($"{nameof(Collections)} lacks {type}");
}
