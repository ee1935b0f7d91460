using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

public sealed partial class BossPaint
{
    /// <summary>Every corner has a place.</summary>
    internal bool IsSound
    {
        get
        {
            foreach (ref readonly var corner in corners.AsSpan(0, cornerCount))
                if (!float.IsFinite(corner.Position.X + corner.Position.Y)) return false;
            return true;
        }
    }

    /// <summary>Whether something of such a colour stands among the figures and covers this point.</summary>
    internal bool CoversFigures(Vector2 at, Func<Color, bool> such) => actors.Take(actorUsed).Any(layer => layer.Covers(at, such));

    public sealed partial class Layer
    {
        /// <summary>For whoever plays without a screen: whether a shape of such a colour lies on a point.</summary>
        internal bool Covers(Vector2 at, Func<Color, bool> such)
        {
            for (var i = First; i != None; i = owner.items[i].Next)
            {
                ref var item = ref owner.items[i];
                if (item.Kind != Kind.Shapes || item.Clip is { } clip && !clip.Contains(at)) continue;
                var corners = owner.corners.AsSpan(item.First, item.Corners);
                var triangles = owner.indices.AsSpan(item.FirstIndex, item.Indices);
                for (var t = 0; t < triangles.Length; t += 3)
                {
                    ref var a = ref corners[triangles[t]];
                    if (such(a.Color) && Holds(a.Position, corners[triangles[t + 1]].Position, corners[triangles[t + 2]].Position, at))
                        return true;
                }
            }
            return false;
        }

        private static bool Holds(Vector2 a, Vector2 b, Vector2 c, Vector2 p)
        {
            var (u, v, w) = (Side(a, b, p), Side(b, c, p), Side(c, a, p));
            // The edges too: ovals are fans, and who is aimed at stands in their middle. Round corners have triangles as thin as a line.
            return Math.Abs(Side(a, b, c)) > 0.1 && (u >= 0 && v >= 0 && w >= 0 || u <= 0 && v <= 0 && w <= 0);

            // Exact, or a point on the edge between two triangles may be outside both.
            static double Side(Vector2 a, Vector2 b, Vector2 p) =>
                ((double)b.X - a.X) * ((double)p.Y - a.Y) - ((double)b.Y - a.Y) * ((double)p.X - a.X);
        }
    }
}
