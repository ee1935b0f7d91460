using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

// Collisions of bodies on the ground with walls and pools.
public sealed partial class WorldGrid
{
    /// <summary>Whether a round or oval body overlaps a cell that can't be walked on. Doesn't load any chunk.</summary>
    /// <param name="radius">Horizontal and vertical radius of the body.</param>
    public bool IsBodyBlocked(Vector2 center, Vector2 radius)
    {
        var (low, high) = (CellPos.FromPoint(center - radius), CellPos.FromPoint(center + radius));
        for (var y = low.Y; y <= high.Y; y++)
        {
            for (var x = low.X; x <= high.X; x++)
            {
                var cell = Peek(x, y);
                if (!cell.IsSolid && !cell.IsPool) continue;
                var corner = new Vector2(x, y);
                var nearest = Vector2.Clamp(center, corner, corner + Vector2.One);
                // The body is an ellipse. Dividing by its radii turns it into a circle with the radius 1.
                if (((center - nearest) / radius).LengthSquared() < 1) return true;
            }
        }
        return false;
    }

    public bool IsBodyBlocked(Vector2 center, float radius) => IsBodyBlocked(center, new Vector2(radius));
}
