using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

// Bodies on the ground, against walls and pools.
public sealed partial class WorldGrid
{
    /// <summary>Whether a round or oval body touches what nobody can walk on. Loads no chunk.</summary>
    /// <param name="p">Its middle.</param>
    /// <param name="radius">Across and up the screen.</param>
    public bool Touches(Vector2 p, Vector2 radius)
    {
        var (low, high) = (CellPos.FromPoint(p - radius), CellPos.FromPoint(p + radius));
        for (var y = low.Y; y <= high.Y; y++)
        {
            for (var x = low.X; x <= high.X; x++)
            {
                var cell = Peek(x, y);
                if (!cell.IsSolid && !cell.IsPool) continue;
                var corner = new Vector2(x, y);
                var nearest = Vector2.Clamp(p, corner, corner + Vector2.One);
                if (((p - nearest) / radius).LengthSquared() < 1) return true;
            }
        }
        return false;
    }

    public bool Touches(Vector2 p, float radius) => Touches(p, new Vector2(radius));
}
