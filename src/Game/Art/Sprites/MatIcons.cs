using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Art.Sprites;

/// <summary>Sprites of materials: painted icons, and squares in the material's colour for materials without an icon.</summary>
public static class MatIcons
{
    public static readonly Color Edge = Color.FromBytes(42, 32, 40);

    private static readonly Color UnknownColor = new(0.8f, 0.8f, 0.8f);

    public enum Square
    {
        /// <summary>Square for materials that lie on the ground.</summary>
        Ground = 0,
        /// <summary>Square for materials that fly to the bag.</summary>
        Fly = 1,
        /// <summary>Square for screens and lists.</summary>
        Ui = 2,
    }

    /// <summary>Returns the painted icon, or null if there is none. Use <see cref="Get"/> in that case.</summary>
    public static Sprite? Icon(string? key)
    {
        var icon = MaterialCatalog.Get(key)?.Icon;
        return string.IsNullOrEmpty(icon) || !AtlasManager.Instance.IsLoaded ? null : AtlasManager.Instance.GetSprite(icon);
    }

    /// <summary>Returns a square in the material's colour.</summary>
    public static Sprite Get(string key, Square usage) =>
        FxSprites.Get($"mat-sq-{key}-{GetSpriteNameSuffix(usage)}", (key, usage), static s => MakeSquare(s.key, s.usage));

    public static string SquareName(string key, Square usage) => $"mat-sq-{key}-{GetSpriteNameSuffix(usage)}";

    public static Sprite MakeSquare(string key, Square usage)
    {
        const float DesignPixelsPerUnit = GameUnits.HtmlCellPx; // A cell is one unit wide, and "Html" stands for design pixels.
        var fill = MaterialCatalog.Get(key)?.Color ?? UnknownColor;
        return usage switch
        {
            Square.Ground => MakeRoundedSquare(width: 30, radius: 8, fill, hasHighlight: true, padding: 4, stroke: 3, DesignPixelsPerUnit),
            Square.Fly => MakeRoundedSquare(width: 18, radius: 5, fill, hasHighlight: false, padding: 4, stroke: 3, DesignPixelsPerUnit),
            // Squares for screens are sharper: they have twice as many pixels per unit.
            _ => MakeRoundedSquare(width: 40, radius: 10, fill, hasHighlight: true, padding: 24, stroke: 4, 2 * DesignPixelsPerUnit),
        };
    }

    private static string GetSpriteNameSuffix(Square usage) => usage switch
    {
        Square.Ground => "g",
        Square.Fly => "f",
        _ => "ui",
    };

    private static Sprite MakeRoundedSquare(int width, float radius, Color fill, bool hasHighlight, int padding, float stroke, float pixelsPerUnit)
    {
        var size = width + padding;
        var texture = new Texture(size, size, "square");
        var scale = width / 30f;
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                var fromCenter = new Vector2(x + 0.5f, size - 1 - y + 0.5f) - new Vector2(size / 2f); // Y points down, but up in the texture.
                var distance = GetDistanceToRoundedSquare(fromCenter, width / 2f, radius);
                var fillOpacity = Math.Clamp(0.5f - distance, 0, 1);
                var color = fill;
                // The highlight is a small bar at the upper left.
                var isInHighlight = fromCenter.Y >= -10 * scale && fromCenter.Y < -6 * scale && fromCenter.X >= -9 * scale && fromCenter.X < 0;
                if (hasHighlight && isInHighlight)
                {
                    color = Color.Lerp(fill, Color.White, 0.35f);
                    fillOpacity += (1 - fillOpacity) * 0.35f;
                }
                var edgeOpacity = Math.Clamp(stroke / 2 + 0.5f - MathF.Abs(distance), 0, 1); // The edge covers the fill.
                texture[x, y] = Color.Lerp(color, Edge, edgeOpacity).WithAlpha(edgeOpacity + (1 - edgeOpacity) * fillOpacity).ToPixel();
            }
        }
        return new Sprite("square", texture, new Vector2(0.5f), pixelsPerUnit);
    }

    /// <summary>Returns the distance from the outline of a rounded square around (0, 0). It is negative inside.</summary>
    private static float GetDistanceToRoundedSquare(Vector2 point, float halfWidth, float radius)
    {
        var fromCornerCenter = Vector2.Abs(point) - new Vector2(halfWidth - radius);
        return MathF.Min(MathF.Max(fromCornerCenter.X, fromCornerCenter.Y), 0) + Vector2.Max(fromCornerCenter, Vector2.Zero).Length() - radius;
    }
}
