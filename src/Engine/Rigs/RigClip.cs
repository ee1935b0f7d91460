namespace Lampwarren.Engine.Rigs;

/// <summary>A motion: for each moving part its keys in the order of time.</summary>
public sealed class RigClip(string name, float length, bool loop, Dictionary<string, RigKey[]> tracks, params RigSwap[] swaps)
{
    public string Name { get; } = name;
    public float Length { get; } = length;
    public bool Loop { get; } = loop;
    public IReadOnlyDictionary<string, RigKey[]> Tracks { get; } = tracks;
    public IReadOnlyList<RigSwap> Swaps { get; } = swaps;
    public RigEvent[] Events { get; init; } = [];
}
