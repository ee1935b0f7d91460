using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

// Finds out what was painted at a point, so that tests can compare warnings with attacks, and heroes without a player can avoid them.
public sealed partial class BossPaint
{
    /// <summary>False when a shape was painted at an impossible position, such as NaN.</summary>
    internal bool HasOnlyFiniteVertices
    {
        get
        {
            foreach (ref readonly var vertex in vertices.AsSpan(0, vertexCount))
                if (!float.IsFinite(vertex.Position.X + vertex.Position.Y)) return false;
            return true;
        }
    }

    /// <summary>True when a shape with a matching colour covers this point on a layer from <see cref="Actor"/> or <see cref="AddLayer"/>.</summary>
    internal bool IsPaintedAmongFigures(Vector2 point, Func<Color, bool> matchesColor) =>
        pooledLayers.Take(usedLayerCount).Any(layer => layer.Covers(point, matchesColor));

    public sealed partial class Layer
    {
        internal bool Covers(Vector2 point, Func<Color, bool> matchesColor)
        {
            for (var i = FirstItemIndex; i != NoItem; i = owner.items[i].NextItemIndexOnLayer)
            {
                ref var item = ref owner.items[i];
                if (item.Kind != Kind.Shapes || item.Clip is { } clip && !clip.Contains(point)) continue;
                var vertices = owner.vertices.AsSpan(item.VertexSpriteOrTextIndex, item.VertexCount);
                var triangles = owner.indices.AsSpan(item.IndexBufferStart, item.IndexCount);
                for (var t = 0; t < triangles.Length; t += 3)
                {
                    // The colour of the first corner stands for the whole triangle.
                    ref var a = ref vertices[triangles[t]];
                    if (matchesColor(a.Color) && IsInTriangle(a.Position, vertices[triangles[t + 1]].Position, vertices[triangles[t + 2]].Position, point))
                        return true;
                }
            }
            return false;
        }

        private static bool IsInTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 p)
        {
            // GetSide is positive if p is to the left of the line from a to b, and negative if p is to the right. Inside, all three have the same sign.
            var (u, v, w) = (GetSide(a, b, p), GetSide(b, c, p), GetSide(c, a, p));
            // Points on an edge count as inside. Otherwise the centre of an oval, where its triangles meet, would be outside of all of them.
            var isInside = u >= 0 && v >= 0 && w >= 0 || u <= 0 && v <= 0 && w <= 0;
            // Skip triangles without an area, which occur at round corners: all points on their line would count as inside.
            var hasArea = Math.Abs(GetSide(a, b, c)) > 0.1;
            return hasArea && isInside;

            // Calculate with double precision: otherwise a point on the edge between two triangles may be outside of both.
            static double GetSide(Vector2 a, Vector2 b, Vector2 p) => ((double)b.X - a.X) * ((double)p.Y - a.Y) - ((double)b.Y - a.Y) * ((double)p.X - a.X);
        }
    }
}
