/*
 * Draws the totem's pillar and crown into textures. MakePillar and MakeCrown pass Paint a function
 * that gives the colour at a point, and Paint samples it for each pixel. These functions compare
 * points with fixed polygons, using Inside for the area and EdgeDist for the outline.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Camp.Props;

// The totem's pictures where none were painted: smooth shapes, each pixel from 4 × 4 samples.
public sealed partial class CampTotem
{
    private const int W = 68, H = 116, FootY = 2, CrownSize = 26;
    private const int CurveSteps = 12, Fine = 4;
    /// <summary>
    /// Reach on either side of the outline, so the line is 3.5 px thick. Below the foot it needs
    /// 1.75 px, which fits into the 2 px of FootY.
    /// </summary>
    private const float EdgeWidth = 1.75f;

    private static readonly Color
        Edge = Color.FromBytes(60, 31, 52), Body = Color.FromBytes(95, 88, 115), Highlight = Color.FromBytes(141, 134, 160);

    // Points in pixels from the middle of the foot, y up.
    private static readonly Vector2[]
        Outline = [new(-30, 0), new(-22, 86), .. Quad(new(-22, 86), new(0, 110), new(22, 86)), new(30, 0)],
        Lit = [new(-23, 4), new(-17, 84), .. Quad(new(-17, 84), new(-4, 100), new(6, 92)), new(2, 4)],
        CrownShape = [new(-11, -7), new(-11, 5), new(-5, -1), new(0, 8), new(5, -1), new(11, 5), new(11, -7)];

    public static Sprite MakePillar()
    {
        var texture = Paint(W, H, new Vector2(W / 2f, FootY), static p =>
            EdgeDist(Outline, p) <= EdgeWidth ? Edge
            : !Inside(Outline, p) ? Color.Clear
            : Inside(Lit, p) ? Highlight : Body);
        return new Sprite("fx-totem-pillar", texture, new Vector2(0.5f, FootY / (float)H), GameUnits.HtmlCellPx);
    }

    /// <summary>White, to be tinted.</summary>
    public static Sprite MakeCrown()
    {
        var texture = Paint(CrownSize, CrownSize, new Vector2(CrownSize / 2f), static p => Inside(CrownShape, p) ? Color.White : Color.Clear);
        return new Sprite("fx-totem-crown", texture, new Vector2(0.5f), GameUnits.HtmlCellPx);
    }

    private static Texture Paint(int width, int height, Vector2 origin, Func<Vector2, Color> colorAt)
    {
        var texture = new Texture(width, height, "totem");
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                var sum = Vector4.Zero;
                for (var i = 0; i < Fine * Fine; i++)
                    sum += colorAt(new Vector2(x + (i % Fine + 0.5f) / Fine, y + (i / Fine + 0.5f) / Fine) - origin).ToVector();
                // Divide by the opaque samples only, or clear ones would darken the rim. If 4 of
                // 16 are white, the sum (4, 4, 4, 4) gives white at opacity 0.25.
                if (sum.W > 0) texture[x, y] = Color.FromVector((sum / sum.W) with { W = sum.W / (Fine * Fine) }).ToPixel();
            }
        }
        return texture;
    }

    /// <summary>
    /// Skips the start a, which the callers list themselves, and ends exactly at b. Halfway along
    /// the top of Outline, y is 21.5 + 55 + 21.5 = 98.
    /// </summary>
    private static IEnumerable<Vector2> Quad(Vector2 a, Vector2 c, Vector2 b)
    {
        for (var i = 1; i <= CurveSteps; i++)
        {
            var s = i / (float)CurveSteps;
            yield return a * (1 - s) * (1 - s) + c * 2 * s * (1 - s) + b * s * s;
        }
    }

    private static bool Inside(Vector2[] polygon, Vector2 p)
    {
        var inside = false;
        for (int i = 0, j = polygon.Length - 1; i < polygon.Length; j = i++)
        {
            var (a, b) = (polygon[i], polygon[j]);
            // The first test needs a and b on different sides of p's height, so a level edge never
            // reaches the division.
            if (p.Y < b.Y != p.Y < a.Y && p.X < (b.X - a.X) * (p.Y - a.Y) / (b.Y - a.Y) + a.X) inside = !inside;
        }
        return inside;
    }

    private static float EdgeDist(Vector2[] polygon, Vector2 p)
    {
        var least = float.MaxValue;
        for (int i = 0, j = polygon.Length - 1; i < polygon.Length; j = i++)
        {
            var along = polygon[j] - polygon[i];
            // Clamped to 0 to 1, so that beyond an end of the edge the distance is measured to its
            // corner.
            var share = Math.Clamp(Vector2.Dot(p - polygon[i], along) / MathF.Max(along.LengthSquared(), 0.000001f), 0, 1);
            least = MathF.Min(least, Vector2.Distance(p, polygon[i] + share * along));
        }
        return least;
    }
}
