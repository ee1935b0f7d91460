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
        // everything with a lower order than the cover is left out there. This includes the darkness itself, unless a tint covers the whole view.
        var openings = camera!.CoverHoles;
        openings.IsEnabled = true;
        var hasTint = viewTints.Count > 0;
        openings.CoverOrder = hasTint ? DrawOrders.Darkness : DrawOrders.Darkness + 1;
        openings.Clear();
        var view = camera.View;
        var visible = default(Rect);
        // The view is divided into horizontal strips. Strip 0 begins at the centre of the fog's lowest row of pixels. There are two strips from there to
        // the centre of the next row, because the fog changes evenly between two centres.
        var lowestFogCenter = fogCorner.Y + WallHeight + 0.5f;
        var lowestStrip = (int)MathF.Floor((view.Bottom - lowestFogCenter) / OpeningStripHeightCells);
        for (var strip = lowestStrip; lowestFogCenter + strip * OpeningStripHeightCells < view.Top; strip++)
        {
            var bottom = lowestFogCenter + strip * OpeningStripHeightCells;
            var (left, right) = GetSpanWithLight(view, bottom, bottom + OpeningStripHeightCells);
            if (left >= right) continue;
            var fogRow = (int)MathF.Floor(strip * OpeningStripHeightCells);
            AddOpeningsInStrip(openings, fogRow, bottom, left, right, ref visible);
        }
        visibleArea = hasTint ? view : visible.Grow(LightOverhangPx * UnitsPerDesignPx);
    }

    /// <summary>Returns the left and right end of the part of a strip that the night may leave visible.</summary>
    private (float Left, float Right) GetSpanWithLight(Rect view, float bottom, float top)
    {
        // Find out how far the lights reach to the left and right in this strip. Beyond that, the night is black. If the night is transparent, the whole
        // width can be seen.
        var isNightBlack = isNightShown && NightOpacity >= 1;
        if (!isNightBlack) return (view.Left, view.Right);
        var blend = LightOverhangPx * UnitsPerDesignPx;
        var (left, right) = (float.MaxValue, float.MinValue);
        Include(lanternLight);
        foreach (var light in CollectionsMarshal.AsSpan(nightLights))
            if (light is { Radius: > 0, Strength: > 0 }) Include(light);
        var arena = litArena.Grow(ArenaEdgeWidth + blend);
        if (!litArena.IsEmpty && top > arena.Bottom && bottom < arena.Top)
            (left, right) = (MathF.Min(left, arena.Left), MathF.Max(right, arena.Right));
        return (MathF.Max(left, view.Left), MathF.Min(right, view.Right));

        // A light is a circle. Extend the span by the part of the circle that lies in the strip.
        void Include(Light light)
        {
            var (center, radius) = (light.Position, light.Radius + blend);
            var heightDifference = center.Y - Math.Clamp(center.Y, bottom, top);
            if (MathF.Abs(heightDifference) >= radius) return;
            var halfWidth = MathF.Sqrt(radius * radius - heightDifference * heightDifference);
            (left, right) = (MathF.Min(left, center.X - halfWidth), MathF.Max(right, center.X + halfWidth));
        }
    }

    /// <summary>Adds openings for those parts of a strip in which the fog isn't full.</summary>
    /// <param name="row">Row of the fog's pixels at the bottom of the strip. The next row is at its top.</param>
    /// <param name="visible">Grows to contain these parts.</param>
    private void AddOpeningsInStrip(CoverHoles openings, int row, float bottom, float left, float right, ref Rect visible)
    {
        // Go along the strip in pieces. Each piece lies between the centres of four fog pixels, and is hidden if the fog is full at all of them. Join
        // neighbouring pieces that can be seen to one opening.
        var firstCenter = fogCorner.X + 0.5f;
        float? openingStart = null;
        for (var column = (int)MathF.Floor(left - firstCenter); ; column++)
        {
            var x = MathF.Max(firstCenter + column, left);
            var isEnd = x >= right;
            if (!isEnd && !IsPieceHidden(column, row))
            {
                openingStart ??= x;
                continue;
            }
            // The opening ends here, if there is one.
            if (openingStart is { } start)
            {
                var part = Rect.FromEdges(start, bottom, MathF.Min(x, right), bottom + OpeningStripHeightCells);
                // The darkness is a small texture that is enlarged and smoothed. So something can still be seen one of its pixels farther.
                openings.AddRect(part.Grow(DesignPxPerTexel * UnitsPerDesignPx));
                visible = visible.IsEmpty ? part : visible.Union(part);
            }
            openingStart = null;
            if (isEnd) return;
        }
    }

    /// <summary>Whether the fog is full everywhere between a pixel and its neighbours to the right and above.</summary>
    private bool IsPieceHidden(int x, int y) =>
        x >= 0 && y >= 0 && x < FogSize - 1 && y < FogSize - 1
        && HasFullFog(x, y) && HasFullFog(x + 1, y) && HasFullFog(x, y + 1) && HasFullFog(x + 1, y + 1);

    private bool HasFullFog(int x, int y) => fogTexture.Pixels[y * FogSize + x].A == 255;
}
