using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Monsters;

public sealed record MonsterKind(string Name, string Region, Coat Coat, Action<Dots, Pose, Coat> Paint)
{
    public bool IsFlying { get; init; }

    /// <summary>How the elite of this kind looks; null when there is none.</summary>
    public EliteLook? Elite { get; init; }
}
