using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

public sealed partial class BossPaint
{
    // Lines and outlines, whole or dashed. Dashes march towards the start as their offset grows.
    public sealed partial class Layer
    {
        private const int MostDashes = 4096;

        /// <summary>A band with flat ends.</summary>
        public void Line(float x0, float y0, float x1, float y1, float width, Color col) =>
            Line(new Vector2(x0, y0), new Vector2(x1, y1), width, col);

        /// <summary>One line after another, without joins.</summary>
        public void Polyline(ReadOnlySpan<Vector2> p, float width, Color col, bool closed = false)
        {
            for (var i = 1; i < p.Length; i++) Line(p[i - 1], p[i], width, col);
            if (closed && p.Length > 1) Line(p[^1], p[0], width, col);
        }

        /// <summary>The dashes run on around corners.</summary>
        public void DashPolyline(ReadOnlySpan<Vector2> p, float width, Color col, float dash, float gap, float off = 0,
            bool closed = false)
        {
            var period = dash + gap;
            if (!(dash > 0 && period > 0))
            {
                Polyline(p, width, col, closed);
                return;
            }
            var phase = Phase(off, period);
            var segments = closed ? p.Length : p.Length - 1;
            for (var i = 0; i < segments; i++)
                phase = Dashes(p[i], p[i + 1 == p.Length ? 0 : i + 1], width, col, dash, period, phase);
        }

        public void DashLine(float x0, float y0, float x1, float y1, float width, Color col, float dash, float gap, float off = 0)
        {
            var (from, to) = (new Vector2(x0, y0), new Vector2(x1, y1));
            var length = Vector2.Distance(from, to);
            if (!(length >= 0.001f)) return;
            var period = dash + gap;
            if (!(dash > 0 && period > 0))
            {
                Line(from, to, width, col);
                return;
            }
            var along = (to - from) / length;
            var phase = Phase(off, period);
            for (var k = 0; k < MostDashes; k++)
            {
                var start = k * period - phase;
                if (start >= length) break;
                var (begin, end) = (MathF.Max(0, start), MathF.Min(length, start + dash));
                if (begin < end) Line(from + along * begin, from + along * end, width, col);
            }
        }

        public void StrokeOval(float x, float y, float rx, float ry, float width, Color col,
            float dash = 0, float gap = 0, float off = 0)
        {
            if (!(rx > 0 && ry > 0 && col.A > 0)) return;
            Span<Vector2> pts = stackalloc Vector2[2 * Segs(MathF.Max(rx, ry))];
            for (var i = 0; i < pts.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / pts.Length);
                pts[i] = new Vector2(x + cos * rx, y + sin * ry);
            }
            DashPolyline(pts, width, col, dash, gap, off, closed: true);
        }

        /// <summary>Around a circle on the ground.</summary>
        public void StrokeZone(float x, float y, float r, float width, Color col, float dash = 0, float gap = 0, float off = 0) =>
            StrokeOval(x, y, r, FloorY * r, width, col, dash, gap, off);

        /// <summary>See <see cref="RoundRect"/>.</summary>
        public void StrokeRoundRect(float ox, float oy, float rot, float x, float y, float w, float h, float r,
            float width, Color col) =>
            StrokeRoundRectT(ox, oy, rot, 1, x, y, w, h, r, width, col);

        /// <summary>See <see cref="RoundRectT"/>.</summary>
        public void StrokeRoundRectT(float ox, float oy, float rot, float sy, float x, float y, float w, float h, float r,
            float width, Color col, float dash = 0, float gap = 0, float off = 0)
        {
            if (!(w > 0 && h > 0 && col.A > 0)) return;
            Span<Vector2> pts = stackalloc Vector2[RoundCorners];
            RoundPts(pts, ox, oy, rot, sy, x, y, w, h, r);
            DashPolyline(pts, width, col, dash, gap, off, closed: true);
        }

        private static float Phase(float off, float period) => (off % period + period) % period;

        private void Line(Vector2 from, Vector2 to, float width, Color col)
        {
            if (Clip && !Within(ClipRect, ref from, ref to)) return;
            var along = to - from;
            if (!(width > 0 && along.LengthSquared() >= 0.000001f && col.A > 0)) return;
            var half = new Vector2(-along.Y, along.X) * (width / 2 / along.Length());
            Quad(from - half, from + half, to + half, to - half, col);
        }

        /// <summary>Dashes one piece of a longer line; returns how far into a period it ends.</summary>
        private float Dashes(Vector2 from, Vector2 to, float width, Color col, float dash, float period, float phase)
        {
            const float Least = 0.0001f, Done = 0.001f;
            var length = Vector2.Distance(from, to);
            if (!(length >= Least)) return phase;
            var along = (to - from) / length;
            var at = 0f;
            for (var step = 0; step < MostDashes && at < length - Least; step++)
            {
                var end = phase < dash ? dash : period;
                if (end - phase < Done)
                {
                    phase = phase < dash && dash < period ? dash : 0;
                    continue;
                }
                var go = MathF.Min(end - phase, length - at);
                if (phase < dash) Line(from + along * at, from + along * (at + go), width, col);
                at += go;
                phase += go;
                if (phase >= period - Least) phase = 0;
            }
            return phase;
        }

        /// <summary>Shortens a line to what lies in the rectangle; false when nothing does.</summary>
        private static bool Within(Rect rect, ref Vector2 from, ref Vector2 to)
        {
            var along = to - from;
            float enter = 0, leave = 1;
            if (!Side(-along.X, from.X - rect.Left, ref enter, ref leave) ||
                !Side(along.X, rect.Right - from.X, ref enter, ref leave) ||
                !Side(-along.Y, from.Y - rect.Bottom, ref enter, ref leave) ||
                !Side(along.Y, rect.Top - from.Y, ref enter, ref leave))
                return false;
            (from, to) = (from + along * enter, from + along * leave);
            return true;
        }

        /// <summary>Narrows the visible part by one side.</summary>
        /// <param name="p">How fast the line leaves through it.</param>
        /// <param name="q">How far inside it starts.</param>
        /// <param name="enter">Where the visible part begins, in parts of the line.</param>
        /// <param name="leave">Where it ends.</param>
        private static bool Side(float p, float q, ref float enter, ref float leave)
        {
            if (MathF.Abs(p) < 0.000001f) return q >= 0;
            if (p < 0) enter = MathF.Max(enter, q / p);
            else leave = MathF.Min(leave, q / p);
            return enter <= leave;
        }
    }
}
