namespace Lampwarren.Game.Core.Save.Json;

/// <summary>
/// Creates the lists and dictionaries of a save. Each type must be listed here, because a program that is compiled to machine code can't
/// generate types while it runs.
/// </summary>
internal static class Collections
{
    private static readonly Dictionary<Type, Func<object>> Factories = new()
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

    public static Func<object> GetFactory(Type type) =>
        Factories.TryGetValue(type, out var create) ? create : throw new NotSupportedException($"Add {type} to {nameof(Collections)}.");
}
