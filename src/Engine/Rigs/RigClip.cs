namespace Lampwarren.Engine.Rigs;

/// <summary>An animation. It contains the keys of each part that moves, sorted by time.</summary>
public sealed class RigClip(string name, float length, bool isLooping, Dictionary<string, RigKey[]> tracks, params RigSwap[] swaps)
{
    public string Name { get; } = name;
    public float DurationSeconds { get; } = length;
    public bool IsLooping { get; } = isLooping;
    public IReadOnlyDictionary<string, RigKey[]> Tracks { get; } = tracks;
    public IReadOnlyList<RigSwap> SpriteSwaps { get; } = swaps;
    public RigEvent[] Events { get; init; } = [];
}
