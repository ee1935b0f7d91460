using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Light;

// Tells the camera where the darkness lets anything through. Much of the screen is plain black, and nothing is drawn there.
public sealed partial class FieldDarkness
{
    /// <summary>The view is divided into strips of this height, two for each row of cells.</summary>
    private const float StripHeightCells = 0.5f;

    /// <summary>The enlarged textures are smoothed, so a light is visible this many design pixels beyond its radius.</summary>
    private const float BlendPx = 2 * DesignPxPerTexel;

    /// <summary>The part of the view that isn't plain black.</summary>
    private Rect visibleArea;

    private void UpdateOpenings()
    {
        var openings = camera!.Openings;
        openings.IsEnabled = true;
        // The darkness itself needn't be drawn outside of the openings either, unless a tint covers the whole view.
        var hasTint = viewTints.Count > 0;
        openings.CoverOrder = hasTint ? DrawOrders.Darkness : DrawOrders.Darkness + 1;
        openings.Clear();
        var view = camera.View;
        var visible = default(Rect);
        // Strips begin and end at the centres of the fog's pixels, because between two centres the fog changes evenly.
        var origin = fogCorner.Y + WallHeight + 0.5f;
        var first = (int)MathF.Floor((view.Bottom - origin) / StripHeightCells);
        for (var strip = first; origin + strip * StripHeightCells < view.Top; strip++)
        {
            var bottom = origin + strip * StripHeightCells;
            var (left, right) = GetOpenSpan(view, bottom, bottom + StripHeightCells);
            if (left < right) AddVisibleParts(openings, (int)MathF.Floor(strip * StripHeightCells), bottom, left, right, ref visible);
        }
        visibleArea = hasTint ? view : visible.Grow(BlendPx * UnitsPerDesignPx);
    }

    /// <summary>Returns the left and the right end of that part of a strip in which the night may be open.</summary>
    private (float Left, float Right) GetOpenSpan(Rect view, float bottom, float top)
    {
        if (!isNightShown || VigA < 1) return (view.Left, view.Right);
        var blend = BlendPx * UnitsPerDesignPx;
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
    private void AddVisibleParts(Openings openings, int row, float bottom, float left, float right, ref Rect visible)
    {
        var firstCenter = fogCorner.X + 0.5f;
        // Left end of the current opening, NaN while the fog is full.
        var openingStart = float.NaN;
        for (var column = (int)MathF.Floor(left - firstCenter); ; column++)
        {
            var x = MathF.Max(firstCenter + column, left);
            var isEnd = x >= right;
            if (!isEnd && !IsFogFullBetween(column, row))
            {
                if (float.IsNaN(openingStart)) openingStart = x;
                continue;
            }
            if (!float.IsNaN(openingStart))
            {
                var part = Rect.FromEdges(openingStart, bottom, MathF.Min(x, right), bottom + StripHeightCells);
                openings.AddRect(part.Grow(DesignPxPerTexel * UnitsPerDesignPx));
                visible = visible.IsEmpty ? part : visible.Union(part);
            }
            openingStart = float.NaN;
            if (isEnd) return;
        }
    }

    /// <summary>Whether the fog is full everywhere between a pixel and its neighbours to the right and above.</summary>
    private bool IsFogFullBetween(int x, int y) =>
        x >= 0 && y >= 0 && x < FogSize - 1 && y < FogSize - 1
        && HasFullFog(x, y) && HasFullFog(x + 1, y) && HasFullFog(x, y + 1) && HasFullFog(x + 1, y + 1);

    private bool HasFullFog(int x, int y) => fogTexture.Pixels[y * FogSize + x].A == 255;
}
