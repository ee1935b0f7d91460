using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Monsters;

/// <summary>How the elite of a kind looks. The position of its crown is measured in pixels of the normal monster.</summary>
/// <param name="Coat">The colours of the elite.</param>
/// <param name="CrownX">How far the crown is in front of the feet.</param>
/// <param name="CrownY">How high the crown is above the ground, for each <see cref="Pose"/>.</param>
public sealed record EliteLook(Coat Coat, float CrownX, params float[] CrownY)
{
    /// <summary>Paints the attack of an elite if it looks different from that of normal monsters, otherwise null.</summary>
    public Action<Dots, Coat>? PaintAttackPose { get; init; }
}
