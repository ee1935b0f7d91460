using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Light;

// Tells the camera where the darkness lets anything through.
public sealed partial class FieldDarkness
{
    /// <summary>The view is divided into strips of this height, two for each row of cells.</summary>
    private const float ViewStripHeightCells = 0.5f;

    /// <summary>The enlarged textures are smoothed, so a light is visible this many design pixels beyond its radius.</summary>
    private const float LightReachBeyondRadiusPx = 2 * DesignPxPerTexel;

    /// <summary>The part of the view that isn't plain black.</summary>
    private Rect visibleArea;

    private void UpdateDarknessOpenings()
    {
        // Much of the view is plain black, and nothing needs to be drawn there. An opening is a rectangle in which something can be seen.
        var openings = camera!.AreasVisibleInDarkness;
        openings.IsEnabled = true;
        // Whatever has a lower order than DarknessDrawOrder is drawn only in the openings. This includes the darkness itself, except while it contains a
        // tint, which must be seen in the whole view.
        var hasTint = viewTints.Count > 0;
        openings.DarknessDrawOrder = hasTint ? DrawOrders.Darkness : DrawOrders.Darkness + 1;
        openings.Clear();
        var view = camera.View;
        var areaOfOpenings = AddOpeningsAndGetTheirArea(openings, view);
        visibleArea = hasTint ? view : areaOfOpenings.Grow(LightReachBeyondRadiusPx * UnitsPerDesignPx);
    }

    private Rect AddOpeningsAndGetTheirArea(HolesInDarkness openings, Rect view)
    {
        // Divide the view into horizontal strips, and look for openings in each. The fog has one pixel for each cell, and is blended between the
        // centres of its pixels. Begin the strips at the centres of its lowest row, so that each strip lies between two rows of centres.
        // The fog covers the tops of the walls, which are WallHeightCells above the ground.
        var areaOfOpenings = default(Rect);
        var lowestFogCenter = fogCorner.Y + WallHeightCells + 0.5f;
        var lowestStrip = (int)MathF.Floor((view.Bottom - lowestFogCenter) / ViewStripHeightCells);
        for (var strip = lowestStrip; lowestFogCenter + strip * ViewStripHeightCells < view.Top; strip++)
        {
            var bottom = lowestFogCenter + strip * ViewStripHeightCells;
            // The strip is black beyond the lights. Between left and right, only the fog can hide something.
            var (left, right) = GetSpanWithLight(view, bottom, bottom + ViewStripHeightCells);
            if (left >= right) continue;
            var fogRow = (int)MathF.Floor(strip * ViewStripHeightCells);
            areaOfOpenings = AddFogFreeOpenings(openings, fogRow, bottom, left, right, areaOfOpenings);
        }
        return areaOfOpenings;
    }

    /// <summary>Returns the part of a strip that isn't black because of the night. If no light reaches the strip, Left is greater than Right.</summary>
    private (float Left, float Right) GetSpanWithLight(Rect view, float bottom, float top)
    {
        var isNightBlack = isNightShown && NightOpacity >= 1;
        if (!isNightBlack) return (view.Left, view.Right);
        // The soft edge of a light reaches a little beyond its radius.
        var reachBeyondRadius = LightReachBeyondRadiusPx * UnitsPerDesignPx;
        var (left, right) = (float.MaxValue, float.MinValue);
        Include(lanternLight);
        foreach (var light in CollectionsMarshal.AsSpan(nightLights))
            if (light is { Radius: > 0, Strength: > 0 }) Include(light);
        var arena = litArena.Grow(LitArenaSoftEdgeCells + reachBeyondRadius);
        if (!litArena.IsEmpty && top > arena.Bottom && bottom < arena.Top)
            (left, right) = (MathF.Min(left, arena.Left), MathF.Max(right, arena.Right));
        return (MathF.Max(left, view.Left), MathF.Min(right, view.Right));

        // A light is a circle. Extend the span by the part of the circle that lies in the strip.
        void Include(Light light)
        {
            var (center, radius) = (light.Position, light.Radius + reachBeyondRadius);
            var heightDifference = center.Y - Math.Clamp(center.Y, bottom, top);
            if (MathF.Abs(heightDifference) >= radius) return;
            var halfWidth = MathF.Sqrt(radius * radius - heightDifference * heightDifference);
            (left, right) = (MathF.Min(left, center.X - halfWidth), MathF.Max(right, center.X + halfWidth));
        }
    }

    /// <param name="fogRow">The strip lies between the centres of this row of fog pixels and the next one above.</param>
    /// <param name="areaSoFar">Area of all openings so far. The result is the area that also contains the new ones.</param>
    private Rect AddFogFreeOpenings(HolesInDarkness openings, int fogRow, float bottom, float left, float right, Rect areaSoFar)
    {
        // An opening is a part of the strip that the fog doesn't hide. Go from left to right in pieces that reach from the centre of one cell to that of the
        // next, because the fog is blended between them.
        float? openingStart = null;
        var firstCenter = fogCorner.X + 0.5f;
        var column = (int)MathF.Floor(left - firstCenter);
        var x = MathF.Max(firstCenter + column, left);
        while (x < right)
        {
            if (IsSquareHiddenByFog(column, fogRow)) EndOpening(x);
            else openingStart ??= x;
            column++;
            x = MathF.Max(firstCenter + column, left);
        }
        EndOpening(right);
        return areaSoFar;

        void EndOpening(float end)
        {
            if (openingStart is not { } start) return;
            openingStart = null;
            var opening = Rect.FromEdges(start, bottom, end, bottom + ViewStripHeightCells);
            // The darkness is a small texture that is enlarged and smoothed, so its clear areas reach one texel beyond the opening.
            openings.AddRect(opening.Grow(DesignPxPerTexel * UnitsPerDesignPx));
            areaSoFar = areaSoFar.IsEmpty ? opening : areaSoFar.Union(opening); // UpdateDarknessOpenings enlarges this area as a whole.
        }
    }

    /// <summary>Whether the fog is full everywhere between a pixel and its neighbours to the right and above.</summary>
    private bool IsSquareHiddenByFog(int x, int y) =>
        x >= 0 && y >= 0 && x < FogSizeCells - 1 && y < FogSizeCells - 1
        && HasFullFog(x, y) && HasFullFog(x + 1, y) && HasFullFog(x, y + 1) && HasFullFog(x + 1, y + 1);

    private bool HasFullFog(int x, int y) => fogTexture.Pixels[y * FogSizeCells + x].A == 255;
}
