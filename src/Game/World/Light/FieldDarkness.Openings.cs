using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Light;

// Tells the camera where the darkness lets anything through. Much of the screen is plain black, and nothing is drawn there.
public sealed partial class FieldDarkness
{
    /// <summary>The view is divided into strips of this height, two for each row of cells.</summary>
    private const float OpeningStripHeightCells = 0.5f;

    /// <summary>The enlarged textures are smoothed, so a light is visible this many design pixels beyond its radius.</summary>
    private const float LightOverhangPx = 2 * DesignPxPerTexel;

    /// <summary>The part of the view that isn't plain black.</summary>
    private Rect visibleArea;

    private void UpdateOpenings()
    {
        // An opening is an area in which something can be seen through the darkness. Outside of the openings, the screen is plain black, and
        // nothing is drawn. This includes the darkness itself, unless a tint covers the whole view.
        var openings = camera!.CoverHoles;
        openings.IsEnabled = true;
        var hasTint = viewTints.Count > 0;
        openings.CoverOrder = hasTint ? DrawOrders.Darkness : DrawOrders.Darkness + 1;
        openings.Clear();
        var view = camera.View;
        var visible = default(Rect);
        // The view is divided into horizontal strips. They begin and end at the centres of the fog's pixels, because the fog changes evenly
        // only between two centres.
        var origin = fogCorner.Y + WallHeight + 0.5f;
        var first = (int)MathF.Floor((view.Bottom - origin) / OpeningStripHeightCells);
        for (var strip = first; origin + strip * OpeningStripHeightCells < view.Top; strip++)
        {
            var bottom = origin + strip * OpeningStripHeightCells;
            var (left, right) = GetSpanWithLight(view, bottom, bottom + OpeningStripHeightCells);
            if (left >= right) continue;
            var fogRow = (int)MathF.Floor(strip * OpeningStripHeightCells);
            AddVisibleParts(openings, fogRow, bottom, left, right, ref visible);
        }
        visibleArea = hasTint ? view : visible.Grow(LightOverhangPx * UnitsPerDesignPx);
    }

    /// <summary>Returns the left and right end of the part of a strip that the night may leave visible.</summary>
    private (float Left, float Right) GetSpanWithLight(Rect view, float bottom, float top)
    {
        // Find out how far the lights reach to the left and right in this strip. Beyond that, the night is black.
        if (!isNightShown || VigA < 1) return (view.Left, view.Right);
        var blend = LightOverhangPx * UnitsPerDesignPx;
        var (left, right) = (float.MaxValue, float.MinValue);
        Include(lanternLight);
        foreach (var light in CollectionsMarshal.AsSpan(nightLights))
            if (light is { Z: > 0, W: > 0 }) Include(light);
        var arena = litArena.Grow(ArenaEdgeWidth + blend);
        if (!litArena.IsEmpty && top > arena.Bottom && bottom < arena.Top)
            (left, right) = (MathF.Min(left, arena.Left), MathF.Max(right, arena.Right));
        return (MathF.Max(left, view.Left), MathF.Min(right, view.Right));

        void Include(Vector4 light)
        {
            var radius = light.Z + blend;
            var heightDifference = light.Y - Math.Clamp(light.Y, bottom, top);
            if (MathF.Abs(heightDifference) >= radius) return;
            var halfWidth = MathF.Sqrt(radius * radius - heightDifference * heightDifference);
            (left, right) = (MathF.Min(left, light.X - halfWidth), MathF.Max(right, light.X + halfWidth));
        }
    }

    /// <summary>Adds openings for those parts of a strip in which the fog isn't full.</summary>
    /// <param name="row">Row of the fog's pixels at the bottom of the strip. The next row is at its top.</param>
    /// <param name="visible">Grows to contain these parts.</param>
    private void AddVisibleParts(CoverHoles openings, int row, float bottom, float left, float right, ref Rect visible)
    {
        // Go along the strip from the centre of one fog pixel to the next, and join the parts that can be seen.
        var firstCenter = fogCorner.X + 0.5f;
        // Left end of the part that is being joined. NaN while the fog hides everything.
        var openingStart = float.NaN;
        for (var column = (int)MathF.Floor(left - firstCenter); ; column++)
        {
            var x = MathF.Max(firstCenter + column, left);
            var isEnd = x >= right;
            if (!isEnd && !IsFogFullAroundCorner(column, row))
            {
                if (float.IsNaN(openingStart)) openingStart = x;
                continue;
            }
            if (!float.IsNaN(openingStart))
            {
                var part = Rect.FromEdges(openingStart, bottom, MathF.Min(x, right), bottom + OpeningStripHeightCells);
                // The enlarged textures are smoothed, so something can still be seen one texel farther.
                openings.AddRect(part.Grow(DesignPxPerTexel * UnitsPerDesignPx));
                visible = visible.IsEmpty ? part : visible.Union(part);
            }
            openingStart = float.NaN;
            if (isEnd) return;
        }
    }

    /// <summary>Whether the fog is full everywhere between a pixel and its neighbours to the right and above.</summary>
    private bool IsFogFullAroundCorner(int x, int y) =>
        x >= 0 && y >= 0 && x < FogSize - 1 && y < FogSize - 1
        && HasFullFog(x, y) && HasFullFog(x + 1, y) && HasFullFog(x, y + 1) && HasFullFog(x + 1, y + 1);

    private bool HasFullFog(int x, int y) => fogTexture.Pixels[y * FogSize + x].A == 255;
}
