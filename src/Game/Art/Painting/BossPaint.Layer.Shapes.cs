using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

public sealed partial class BossPaint
{
    // Filled shapes. Shapes "on the ground" are lower than they are wide, because the ground is seen at an angle.
    public sealed partial class Layer
    {
        /// <summary><see cref="Zone"/> reduces larger radii of rings and clipped discs to this one, which still reaches beyond the screen.</summary>
        private const float MaxGroundRingRadiusPx = 1600;
        private const int PointsPerCorner = 7, RoundRectPointCount = 4 * PointsPerCorner;

        public void Oval(float x, float y, float rx, float ry, Color color)
        {
            if (color.A > 0) RadialOval(x, y, rx, ry, color, color);
        }

        /// <summary>Draws an ellipse whose colour changes from the centre to the edge.</summary>
        public void RadialOval(float x, float y, float rx, float ry, Color inner, Color outer)
        {
            if (!(rx > 0 && ry > 0)) return;
            var segments = GetSegmentCount(MathF.Max(rx, ry));
            var centreIndex = ReserveAndGetFirstVertex(segments + 1, segments);
            outer = ApplyAlpha(outer);
            AddVertex(x, y, ApplyAlpha(inner));
            for (var i = 0; i < segments; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / segments);
                AddVertex(x + cos * rx, y + sin * ry, outer);
            }
            AddTriangleFan(centreIndex, segments);
        }

        /// <summary>Draws a disc on the ground, or a ring when <paramref name="innerRadius"/> is above 0.</summary>
        public void Zone(float x, float y, float innerRadius, float outerRadius, Color color)
        {
            if (!(outerRadius > 0)) return;
            if (innerRadius > 0 || Clip) outerRadius = MathF.Min(outerRadius, MaxGroundRingRadiusPx);
            ZoneRing(x, y, MathF.Max(innerRadius, 0), outerRadius, color, startAngle: 0, MathF.Tau);
        }

        /// <summary>Draws a part of a ring on the ground.</summary>
        public void ZoneRing(float x, float y, float innerRadius, float outerRadius, Color color, float startAngle, float endAngle)
        {
            if (!(innerRadius < outerRadius && startAngle < endAngle && color.A > 0)) return;
            var steps = Math.Max(4, (int)MathF.Ceiling((endAngle - startAngle) / MathF.Tau * GetSegmentCount(outerRadius)));
            AddRing(x, y, innerRadius, outerRadius, FloorY, color, color, startAngle, endAngle, steps);
        }

        /// <summary>Draws a circular ring whose colour changes from its inner to its outer edge.</summary>
        public void RingG(float x, float y, float innerRadius, float outerRadius, Color innerColor, Color outerColor)
        {
            if (innerRadius < outerRadius)
                AddRing(x, y, innerRadius, outerRadius, scaleY: 1, innerColor, outerColor, startAngle: 0, MathF.Tau, GetSegmentCount(outerRadius));
        }

        /// <summary>Fills a polygon. All of its corners must be visible from the mean of the points.</summary>
        public void Poly(ReadOnlySpan<Vector2> points, Color color)
        {
            if (points.Length < 3 || !(color.A > 0)) return; // Also if the opacity is NaN.
            // Draw a triangle from the middle of the polygon to each of its edges.
            var mean = Vector2.Zero;
            foreach (var p in points) mean += p;
            mean /= points.Length;
            var centreIndex = ReserveAndGetFirstVertex(points.Length + 1, points.Length);
            color = ApplyAlpha(color);
            AddVertex(mean.X, mean.Y, color);
            foreach (var p in points) AddVertex(p.X, p.Y, color);
            AddTriangleFan(centreIndex, points.Length);
        }

        public void Tri(float ax, float ay, float bx, float by, float cx, float cy, Color color)
        {
            if (!(color.A > 0)) return; // Also if the opacity is NaN.
            var first = ReserveAndGetFirstVertex(vertexCount: 3, triangleCount: 1);
            color = ApplyAlpha(color);
            AddVertex(ax, ay, color);
            AddVertex(bx, by, color);
            AddVertex(cx, cy, color);
            AddTriangle(first, first + 1, first + 2);
        }

        /// <summary>Fills a quadrilateral. The corners are given in their order around it.</summary>
        public void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Color color)
        {
            if (color.A > 0) QuadG(a, b, c, d, color, color, color, color);
        }

        /// <summary>Fills a quadrilateral with a colour for each corner.</summary>
        public void QuadG(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Color colorA, Color colorB, Color colorC, Color colorD)
        {
            var first = ReserveAndGetFirstVertex(vertexCount: 4, triangleCount: 2);
            AddVertex(a.X, a.Y, ApplyAlpha(colorA));
            AddVertex(b.X, b.Y, ApplyAlpha(colorB));
            AddVertex(c.X, c.Y, ApplyAlpha(colorC));
            AddVertex(d.X, d.Y, ApplyAlpha(colorD));
            AddTriangle(first, first + 1, first + 2);
            AddTriangle(first, first + 2, first + 3);
        }

        /// <param name="notchShare">How far the inner corners are from the centre, as a share of the radius.</param>
        /// <param name="rotation">Direction of the first tip. By default it points upwards.</param>
        public void Star(float x, float y, float radius, Color color, float notchShare = 0.45f, int tipCount = 5, float rotation = MathF.PI / 2)
        {
            if (tipCount <= 1 || !(color.A > 0)) return;
            var centreIndex = ReserveAndGetFirstVertex(2 * tipCount + 1, 2 * tipCount);
            color = ApplyAlpha(color);
            AddVertex(x, y, color);
            for (var i = 0; i < 2 * tipCount; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.PI / tipCount + rotation);
                var distance = (i & 1) == 0 ? radius : notchShare * radius;
                AddVertex(x + cos * distance, y + sin * distance, color);
            }
            AddTriangleFan(centreIndex, 2 * tipCount);
        }

        /// <summary>Draws a rectangle with round corners that is rotated around (0, 0) and then moved.</summary>
        public void RoundRect(float moveX, float moveY, float rotation, float x, float y, float w, float h, float radius, Color color) =>
            RoundRectT(moveX, moveY, rotation, scaleY: 1, x, y, w, h, radius, color);

        /// <summary>
        /// Draws a rectangle with round corners that is rotated around (0, 0), scaled vertically and then moved. With a scale of
        /// <see cref="FloorY"/> it lies on the ground.
        /// </summary>
        public void RoundRectT(float moveX, float moveY, float rotation, float scaleY, float x, float y, float w, float h, float radius, Color color)
        {
            if (!(w > 0 && h > 0 && color.A > 0)) return;
            Span<Vector2> points = stackalloc Vector2[RoundRectPointCount];
            WriteRoundRectPoints(points, moveX, moveY, rotation, scaleY, x, y, w, h, radius);
            Poly(points, color);
        }

        /// <summary>Returns the number of straight segments that make a circle of this radius look round.</summary>
        private static int GetSegmentCount(float radius) => (int)Math.Clamp(MathF.Ceiling(radius / 5), 16, 120);

        /// <summary>Writes the points of the outline, anticlockwise from the lower right corner.</summary>
        private static void WriteRoundRectPoints(Span<Vector2> points, float moveX, float moveY, float rotation, float scaleY,
            float x, float y, float w, float h, float radius)
        {
            radius = MathF.Min(radius, MathF.Min(w, h) / 2);
            var transform = Matrix3x2.CreateRotation(rotation) * new Matrix3x2(1, 0, 0, scaleY, moveX, moveY);
            for (var i = 0; i < points.Length; i++)
            {
                // Each corner is a quarter of a circle. The first one, at the lower right, begins with the angle −90°.
                var corner = i / PointsPerCorner;
                var (sin, cos) = MathF.SinCos((corner - 1) * MathF.PI / 2 + i % PointsPerCorner * MathF.PI / 12);
                var arcCentre = new Vector2(corner < 2 ? x + w - radius : x + radius, corner is 1 or 2 ? y + h - radius : y + radius);
                points[i] = Vector2.Transform(arcCentre + new Vector2(cos, sin) * radius, transform);
            }
        }

        private void AddRing(float x, float y, float innerRadius, float outerRadius, float scaleY, Color innerColor, Color outerColor,
            float startAngle, float endAngle, int steps)
        {
            var first = ReserveAndGetFirstVertex(2 * steps + 2, 2 * steps);
            (innerColor, outerColor) = (ApplyAlpha(innerColor), ApplyAlpha(outerColor));
            for (var i = 0; i <= steps; i++)
            {
                var (sin, cos) = MathF.SinCos(startAngle + (endAngle - startAngle) * i / steps);
                AddVertex(x + cos * innerRadius, y + sin * innerRadius * scaleY, innerColor);
                AddVertex(x + cos * outerRadius, y + sin * outerRadius * scaleY, outerColor);
            }
            for (var i = first; i < first + 2 * steps; i += 2)
            {
                AddTriangle(i, i + 1, i + 3);
                AddTriangle(i, i + 3, i + 2);
            }
        }

        /// <summary>Adds triangles from a centre to the vertices of the rim, which come directly after the centre in the vertex array.</summary>
        private void AddTriangleFan(int centreIndex, int rimCount)
        {
            for (var i = 1; i < rimCount; i++) AddTriangle(centreIndex, centreIndex + i, centreIndex + i + 1);
            AddTriangle(centreIndex, centreIndex + rimCount, centreIndex + 1);
        }
    }
}
