using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

public sealed partial class BossPaint
{
    // Filled shapes.
    public sealed partial class Layer
    {
        private const float Furthest = 1600;
        private const int CornerSteps = 7, RoundCorners = 4 * CornerSteps;

        public void Oval(float x, float y, float rx, float ry, Color col)
        {
            if (col.A > 0) RadialOval(x, y, rx, ry, col, col);
        }

        /// <summary>Blends from the middle to the rim.</summary>
        public void RadialOval(float x, float y, float rx, float ry, Color inner, Color outer)
        {
            if (!(rx > 0 && ry > 0)) return;
            var n = Segs(MathF.Max(rx, ry));
            var middle = Open(n + 1, n);
            outer = Shown(outer);
            Corner(x, y, Shown(inner));
            for (var i = 0; i < n; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / n);
                Corner(x + cos * rx, y + sin * ry, outer);
            }
            Fan(middle, n);
        }

        /// <summary>A disc on the ground, or a ring when <paramref name="r0"/> is above 0.</summary>
        public void Zone(float x, float y, float r0, float r1, Color col)
        {
            if (!(r1 > 0)) return;
            if (r0 > 0 || Clip) r1 = MathF.Min(r1, Furthest);
            ZoneRing(x, y, MathF.Max(r0, 0), r1, col, 0, MathF.Tau);
        }

        /// <summary>A part of a ring on the ground, from one angle to another.</summary>
        public void ZoneRing(float x, float y, float r0, float r1, Color col, float a0, float a1)
        {
            if (!(r0 < r1 && a0 < a1 && col.A > 0)) return;
            var steps = Math.Max(4, (int)MathF.Ceiling((a1 - a0) / MathF.Tau * Segs(r1)));
            Ring(x, y, r0, r1, FloorY, col, col, a0, a1, steps);
        }

        /// <summary>A round ring that blends from its inner to its outer edge.</summary>
        public void RingG(float x, float y, float r0, float r1, Color c0, Color c1)
        {
            if (r0 < r1) Ring(x, y, r0, r1, 1, c0, c1, 0, MathF.Tau, Segs(r1));
        }

        /// <summary>Filled from the mean of its points.</summary>
        public void Poly(ReadOnlySpan<Vector2> pts, Color col)
        {
            if (pts.Length < 3 || !(col.A > 0)) return;
            var mean = Vector2.Zero;
            foreach (var p in pts) mean += p;
            mean /= pts.Length;
            var middle = Open(pts.Length + 1, pts.Length);
            col = Shown(col);
            Corner(mean.X, mean.Y, col);
            foreach (var p in pts) Corner(p.X, p.Y, col);
            Fan(middle, pts.Length);
        }

        public void Tri(float ax, float ay, float bx, float by, float cx, float cy, Color col)
        {
            if (!(col.A > 0)) return;
            var first = Open(3, 1);
            col = Shown(col);
            Corner(ax, ay, col);
            Corner(bx, by, col);
            Corner(cx, cy, col);
            Triangle(first, first + 1, first + 2);
        }

        /// <summary>The corners in their order around it.</summary>
        public void Quad(Vector2 a, Vector2 b, Vector2 d, Vector2 e, Color col)
        {
            if (col.A > 0) QuadG(a, b, d, e, col, col, col, col);
        }

        /// <summary>A colour for each corner.</summary>
        public void QuadG(Vector2 a, Vector2 b, Vector2 d, Vector2 e, Color ca, Color cb, Color cd, Color ce)
        {
            var first = Open(4, 2);
            Corner(a.X, a.Y, Shown(ca));
            Corner(b.X, b.Y, Shown(cb));
            Corner(d.X, d.Y, Shown(cd));
            Corner(e.X, e.Y, Shown(ce));
            Triangle(first, first + 1, first + 2);
            Triangle(first, first + 2, first + 3);
        }

        /// <param name="x">Its middle.</param>
        /// <param name="y">Its middle.</param>
        /// <param name="r">To the tips.</param>
        /// <param name="col">Its colour.</param>
        /// <param name="inner">How deep it is cut between them, in parts of the radius.</param>
        /// <param name="n">How many tips.</param>
        /// <param name="rot">Where the first one points; upwards unless told otherwise.</param>
        public void Star(float x, float y, float r, Color col, float inner = 0.45f, int n = 5, float rot = MathF.PI / 2)
        {
            if (n <= 1 || !(col.A > 0)) return;
            var middle = Open(2 * n + 1, 2 * n);
            col = Shown(col);
            Corner(x, y, col);
            for (var i = 0; i < 2 * n; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.PI / n + rot);
                var to = (i & 1) == 0 ? r : inner * r;
                Corner(x + cos * to, y + sin * to, col);
            }
            Fan(middle, 2 * n);
        }

        /// <summary>A rectangle with round corners, turned around (0, 0) and then moved.</summary>
        public void RoundRect(float ox, float oy, float rot, float x, float y, float w, float h, float r, Color col) =>
            RoundRectT(ox, oy, rot, 1, x, y, w, h, r, col);

        /// <summary>Squashed after it was turned: it lies on the ground.</summary>
        public void RoundRectT(float ox, float oy, float rot, float sy, float x, float y, float w, float h, float r, Color col)
        {
            if (!(w > 0 && h > 0 && col.A > 0)) return;
            Span<Vector2> pts = stackalloc Vector2[RoundCorners];
            RoundPts(pts, ox, oy, rot, sy, x, y, w, h, r);
            Poly(pts, col);
        }

        /// <summary>How many pieces make a curve of this radius look round.</summary>
        private static int Segs(float r) => (int)Math.Clamp(MathF.Ceiling(r / 5), 16, 120);

        private static void RoundPts(Span<Vector2> pts, float ox, float oy, float rot, float sy,
            float x, float y, float w, float h, float r)
        {
            r = MathF.Min(r, MathF.Min(w, h) / 2);
            var turn = Matrix3x2.CreateRotation(rot) * new Matrix3x2(1, 0, 0, sy, ox, oy);
            for (var i = 0; i < pts.Length; i++)
            {
                // Anticlockwise, from the lower right corner.
                var corner = i / CornerSteps;
                var (sin, cos) = MathF.SinCos((corner - 1) * MathF.PI / 2 + i % CornerSteps * MathF.PI / 12);
                var middle = new Vector2(corner < 2 ? x + w - r : x + r, corner is 1 or 2 ? y + h - r : y + r);
                pts[i] = Vector2.Transform(middle + new Vector2(cos, sin) * r, turn);
            }
        }

        private void Ring(float x, float y, float r0, float r1, float squash, Color c0, Color c1, float a0, float a1, int steps)
        {
            var first = Open(2 * steps + 2, 2 * steps);
            (c0, c1) = (Shown(c0), Shown(c1));
            for (var i = 0; i <= steps; i++)
            {
                var (sin, cos) = MathF.SinCos(a0 + (a1 - a0) * i / steps);
                Corner(x + cos * r0, y + sin * r0 * squash, c0);
                Corner(x + cos * r1, y + sin * r1 * squash, c1);
            }
            for (var i = first; i < first + 2 * steps; i += 2)
            {
                Triangle(i, i + 1, i + 3);
                Triangle(i, i + 3, i + 2);
            }
        }

        /// <summary>Around a middle, whose rim follows it.</summary>
        private void Fan(int middle, int rim)
        {
            for (var i = 1; i < rim; i++) Triangle(middle, middle + i, middle + i + 1);
            Triangle(middle, middle + rim, middle + 1);
        }
    }
}
