using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Camp.Props;

// Paints the totem's sprites.
public sealed partial class CampTotem
{
    private const int PillarWidthPx = 68;
    private const int PillarHeightPx = 116;
    private const int PillarFootYPx = 2;
    private const int CrownSizePx = 26;
    /// <summary>Number of straight lines that replace a curve.</summary>
    private const int LinesPerCurve = 12;
    private const int SamplesAcrossPixel = 4;
    private const float EdgeHalfWidthPx = 1.75f;

    private static readonly Color EdgeColor = Color.FromBytes(60, 31, 52), BodyColor = Color.FromBytes(95, 88, 115),
        HighlightColor = Color.FromBytes(141, 134, 160);

    // Points in pixels, with y upwards. They are measured from the middle of the pillar's foot, or from the centre of the crown.
    private static readonly Vector2[] PillarShape = [new(-30, 0), new(-22, 86), .. GetCurvePoints(new(-22, 86), new(0, 110), new(22, 86)), new(30, 0)],
        HighlightShape = [new(-23, 4), new(-17, 84), .. GetCurvePoints(new(-17, 84), new(-4, 100), new(6, 92)), new(2, 4)],
        CrownShape = [new(-11, -7), new(-11, 5), new(-5, -1), new(0, 8), new(5, -1), new(11, 5), new(11, -7)];

    public static Sprite MakePillar()
    {
        var texture = Paint(PillarWidthPx, PillarHeightPx, new Vector2(PillarWidthPx / 2f, PillarFootYPx), GetPillarColor);
        return new Sprite("fx-totem-pillar", texture, new Vector2(0.5f, PillarFootYPx / (float)PillarHeightPx), GameUnits.HtmlCellPx);
    }

    /// <summary>Paints the crown in white, so that it can be tinted.</summary>
    public static Sprite MakeCrown()
    {
        var texture = Paint(CrownSizePx, CrownSizePx, new Vector2(CrownSizePx / 2f), static p => IsInside(CrownShape, p) ? Color.White : Color.Clear);
        return new Sprite("fx-totem-crown", texture, new Vector2(0.5f), GameUnits.HtmlCellPx);
    }

    private static Color GetPillarColor(Vector2 point)
    {
        if (GetDistanceToEdge(PillarShape, point) <= EdgeHalfWidthPx) return EdgeColor;
        if (!IsInside(PillarShape, point)) return Color.Clear;
        return IsInside(HighlightShape, point) ? HighlightColor : BodyColor;
    }

    /// <param name="origin">The pixel that <paramref name="getColor"/> receives as (0, 0).</param>
    private static Texture Paint(int width, int height, Vector2 origin, Func<Vector2, Color> getColor)
    {
        var texture = new Texture(width, height, "totem");
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                // Several samples for each pixel make the edges smooth. A sample is either opaque or all zeros, so sum.W is the number of opaque ones.
                var sum = Vector4.Zero;
                for (var i = 0; i < SamplesAcrossPixel * SamplesAcrossPixel; i++)
                {
                    var offset = new Vector2((i % SamplesAcrossPixel + 0.5f) / SamplesAcrossPixel, (i / SamplesAcrossPixel + 0.5f) / SamplesAcrossPixel);
                    sum += getColor(new Vector2(x + offset.X, y + offset.Y) - origin).ToVector();
                }
                if (sum.W <= 0) continue;
                // Average the colour over the visible samples only: otherwise transparent ones would darken it.
                var color = sum / sum.W;
                var opacity = sum.W / (SamplesAcrossPixel * SamplesAcrossPixel);
                texture[x, y] = Color.FromVector(color with { W = opacity }).ToPixel();
            }
        }
        return texture;
    }

    /// <summary>Returns points on a quadratic Bézier curve, without its start.</summary>
    private static IEnumerable<Vector2> GetCurvePoints(Vector2 start, Vector2 control, Vector2 end)
    {
        for (var i = 1; i <= LinesPerCurve; i++)
        {
            var s = i / (float)LinesPerCurve;
            yield return start * (1 - s) * (1 - s) + control * 2 * s * (1 - s) + end * s * s;
        }
    }

    private static bool IsInside(Vector2[] polygon, Vector2 p)
    {
        // Draw a ray from the point to the right, and count the edges that it crosses. The number is odd if the point is inside.
        var inside = false;
        for (int i = 0, j = polygon.Length - 1; i < polygon.Length; j = i++)
        {
            var (a, b) = (polygon[i], polygon[j]);
            // An edge that is completely above or below the point doesn't cross the ray.
            if ((p.Y < b.Y) == (p.Y < a.Y)) continue;
            var crossingX = (b.X - a.X) * (p.Y - a.Y) / (b.Y - a.Y) + a.X;
            if (p.X < crossingX) inside = !inside;
        }
        return inside;
    }

    private static float GetDistanceToEdge(Vector2[] polygon, Vector2 p)
    {
        var shortest = float.MaxValue;
        for (int i = 0, j = polygon.Length - 1; i < polygon.Length; j = i++)
        {
            // Find the point on this edge that is closest to p. Edges without a length mustn't lead to a division by 0.
            var edge = polygon[j] - polygon[i];
            var positionOnEdge = Math.Clamp(Vector2.Dot(p - polygon[i], edge) / MathF.Max(edge.LengthSquared(), 0.000001f), 0, 1);
            shortest = MathF.Min(shortest, Vector2.Distance(p, polygon[i] + positionOnEdge * edge));
        }
        return shortest;
    }
}
