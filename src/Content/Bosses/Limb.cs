using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Bosses;

/// <summary>
/// One limb of a boss, or another look of it: "Head.hurt" belongs to the limb "Head". Limbs are painted at their place on the body. The
/// origin is the point on the ground between the feet, up is negative y, and one unit is one pixel.
/// </summary>
public sealed record Limb(string Name, string? ParentName, float JointX, float JointY, int Order, Action<Dots> Paint, bool StartsHidden = false)
{
    /// <summary>True for a limb of light. It gets no outline.</summary>
    public bool IsGlowing { get; init; }
}
