using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Painting;

public sealed partial class BossPaint
{
    // Lines and outlines, solid or dashed. A growing offset moves the dashes towards the start of the line.
    public sealed partial class Layer
    {
        /// <summary>Limits the work for very short dashes.</summary>
        private const int MaxDashes = 4096;

        /// <summary>Draws a line with flat ends.</summary>
        public void Line(float x0, float y0, float x1, float y1, float width, Color color) => Line(new Vector2(x0, y0), new Vector2(x1, y1), width, color);

        /// <summary>Draws a line through the points. Its corners aren't filled.</summary>
        public void Polyline(ReadOnlySpan<Vector2> points, float width, Color color, bool closed = false)
        {
            for (var i = 1; i < points.Length; i++) Line(points[i - 1], points[i], width, color);
            if (closed && points.Length > 1) Line(points[^1], points[0], width, color);
        }

        /// <summary>Draws a dashed line through the points. The dashes continue around the corners.</summary>
        public void DashPolyline(ReadOnlySpan<Vector2> points, float width, Color color, float dash, float gap, float offset = 0, bool closed = false)
        {
            var patternLength = dash + gap;
            if (!(dash > 0 && patternLength > 0))
            {
                Polyline(points, width, color, closed);
                return;
            }
            var patternPosition = WrapOffset(offset, patternLength);
            var segments = closed ? points.Length : points.Length - 1;
            for (var i = 0; i < segments; i++)
                patternPosition = DrawDashesAndAdvancePattern(points[i], points[i + 1 == points.Length ? 0 : i + 1], width, color, dash,
                    patternLength, patternPosition);
        }

        public void DashLine(float x0, float y0, float x1, float y1, float width, Color color, float dash, float gap, float offset = 0)
        {
            var (from, to) = (new Vector2(x0, y0), new Vector2(x1, y1));
            var length = Vector2.Distance(from, to);
            if (!(length >= 0.001f)) return; // Also if it is NaN.
            var patternLength = dash + gap;
            if (!(dash > 0 && patternLength > 0))
            {
                Line(from, to, width, color);
                return;
            }
            var along = (to - from) / length;
            // A dash and the gap after it are a pattern that repeats. The offset says where in this pattern the line begins.
            var patternPosition = WrapOffset(offset, patternLength);
            for (var k = 0; k < MaxDashes; k++)
            {
                var start = k * patternLength - patternPosition;
                if (start >= length) break;
                var (begin, end) = (MathF.Max(0, start), MathF.Min(length, start + dash));
                if (begin < end) Line(from + along * begin, from + along * end, width, color);
            }
        }

        public void StrokeOval(float x, float y, float rx, float ry, float width, Color color, float dash = 0, float gap = 0, float offset = 0)
        {
            if (!(rx > 0 && ry > 0 && color.A > 0)) return;
            Span<Vector2> points = stackalloc Vector2[2 * GetSegmentCount(MathF.Max(rx, ry))];
            for (var i = 0; i < points.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / points.Length);
                points[i] = new Vector2(x + cos * rx, y + sin * ry);
            }
            DashPolyline(points, width, color, dash, gap, offset, closed: true);
        }

        /// <summary>Draws the outline of a circle on the ground.</summary>
        public void StrokeZone(float x, float y, float radius, float width, Color color, float dash = 0, float gap = 0, float offset = 0) =>
            StrokeOval(x, y, radius, FloorY * radius, width, color, dash, gap, offset);

        public void StrokeRoundRect(float moveX, float moveY, float rotation, float x, float y, float w, float h, float radius, float lineWidth, Color color) =>
            StrokeRoundRectT(moveX, moveY, rotation, scaleY: 1, x, y, w, h, radius, lineWidth, color);

        public void StrokeRoundRectT(float moveX, float moveY, float rotation, float scaleY, float x, float y, float w, float h, float radius,
            float lineWidth, Color color, float dash = 0, float gap = 0, float offset = 0)
        {
            if (!(w > 0 && h > 0 && color.A > 0)) return;
            Span<Vector2> points = stackalloc Vector2[RoundRectPointCount];
            WriteRoundRectPoints(points, moveX, moveY, rotation, scaleY, x, y, w, h, radius);
            DashPolyline(points, lineWidth, color, dash, gap, offset, closed: true);
        }

        /// <summary>Returns the offset as a length from 0 up to the length of the pattern.</summary>
        private static float WrapOffset(float offset, float patternLength) => (offset % patternLength + patternLength) % patternLength;

        private void Line(Vector2 from, Vector2 to, float width, Color color)
        {
            if (Clip && !TryClipToRect(ClipRect, ref from, ref to)) return;
            var along = to - from;
            if (!(width > 0 && along.LengthSquared() >= 0.000001f && color.A > 0)) return;
            var half = new Vector2(-along.Y, along.X) * (width / 2 / along.Length());
            Quad(from - half, from + half, to + half, to - half, color);
        }

        /// <summary>Draws one segment of a dashed line. Returns where in the pattern the next segment begins.</summary>
        /// <param name="patternPosition">Where in the pattern this segment begins. The pattern is a dash and the gap after it.</param>
        private float DrawDashesAndAdvancePattern(Vector2 from, Vector2 to, float width, Color color, float dash, float patternLength, float patternPosition)
        {
            const float MinLength = 0.0001f, MinStep = 0.001f;
            var length = Vector2.Distance(from, to);
            var hasLength = length >= MinLength; // Also false if a point is invalid (NaN).
            if (!hasLength) return patternPosition;
            var direction = (to - from) / length;
            var distance = 0f; // From the start of the segment.
            // Each step draws a dash or leaves a gap, as far as it fits into the segment.
            for (var step = 0; step < MaxDashes && distance < length - MinLength; step++)
            {
                var isDash = patternPosition < dash;
                var partEnd = isDash ? dash : patternLength;
                var isAtPartEnd = partEnd - patternPosition < MinStep; // Rounding can make the last step a little too short.
                if (isAtPartEnd)
                {
                    var isBeforeGap = isDash && dash < patternLength;
                    patternPosition = isBeforeGap ? dash : 0;
                    continue;
                }
                var stepLength = MathF.Min(partEnd - patternPosition, length - distance);
                if (isDash) Line(from + direction * distance, from + direction * (distance + stepLength), width, color);
                distance += stepLength;
                patternPosition += stepLength;
                if (patternPosition >= patternLength - MinLength) patternPosition = 0;
            }
            return patternPosition;
        }

        /// <summary>Shortens a line to the part inside the rectangle. Returns false when no part of it is inside.</summary>
        private static bool TryClipToRect(Rect rect, ref Vector2 from, ref Vector2 to)
        {
            var line = to - from;
            // The part that is still visible, as shares of the line's length. Cut it off at the left, right, lower and upper edge in turn.
            var visible = (Start: 0f, End: 1f);
            visible = ClipLineAtEdge(visible, startToEnd: -line.X, startToEdge: from.X - rect.Left);
            visible = ClipLineAtEdge(visible, startToEnd: line.X, startToEdge: rect.Right - from.X);
            visible = ClipLineAtEdge(visible, startToEnd: -line.Y, startToEdge: from.Y - rect.Bottom);
            visible = ClipLineAtEdge(visible, startToEnd: line.Y, startToEdge: rect.Top - from.Y);
            if (!(visible.Start <= visible.End)) return false; // Also if a point is NaN.
            (from, to) = (from + line * visible.Start, from + line * visible.End);
            return true;
        }

        /// <summary>Shortens the visible part of a line at one edge of the rectangle. If nothing is left, the part ends before it starts.</summary>
        /// <param name="startToEnd">Distance from the line's start to its end, measured outwards, at a right angle to the edge.</param>
        /// <param name="startToEdge">Distance from the line's start to the edge, measured in the same way. Negative if it starts outside.</param>
        private static (float Start, float End) ClipLineAtEdge((float Start, float End) visibleShares, float startToEnd, float startToEdge)
        {
            var isParallel = MathF.Abs(startToEnd) < 0.000001f;
            if (isParallel) return startToEdge >= 0 ? visibleShares : (1, 0);
            var crossingShare = startToEdge / startToEnd;
            return startToEnd < 0
                ? (MathF.Max(visibleShares.Start, crossingShare), visibleShares.End)
                : (visibleShares.Start, MathF.Min(visibleShares.End, crossingShare));
        }
    }
}
