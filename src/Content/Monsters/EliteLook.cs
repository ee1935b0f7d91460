using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Monsters;

/// <summary>How the elite of a kind looks: its richer coat, and where its crown sits, in dots before it is enlarged.</summary>
/// <param name="Coat">Its colours.</param>
/// <param name="CrownX">How far ahead of the feet.</param>
/// <param name="CrownY">How high above the ground in each <see cref="Pose"/>.</param>
public sealed record EliteLook(Coat Coat, float CrownX, params float[] CrownY)
{
    /// <summary>For those that strike in a way of their own.</summary>
    public Action<Dots, Coat>? Strike { get; init; }
}
