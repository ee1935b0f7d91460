using Lampwarren.Content.Painting;

namespace Lampwarren.Content.Bosses;

/// <summary>
/// One painted limb of a boss. All are painted in place, in dots from the ground point between the feet (up is negative);
/// X and Y say where the limb turns. A name like "Head.hurt" is another look of the limb "Head".
/// </summary>
public sealed record Limb(string Name, string? On, float X, float Y, int Order, Action<Dots>? Paint = null, bool Hidden = false)
{
    /// <summary>Without an outline: light and glow.</summary>
    public bool Bare { get; init; }
}
