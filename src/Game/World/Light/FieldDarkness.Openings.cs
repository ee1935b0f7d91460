using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Light;

// Much of the screen is plain black. Nothing is drawn there: the camera learns where fog and night let anything through.
public sealed partial class FieldDarkness
{
    /// <summary>The view is told in strips, two for each row of cells.</summary>
    private const float StripHeight = 0.5f;

    /// <summary>Pixels of the small pictures are blended with their neighbours.</summary>
    private const float BlendPx = 2 * DesignPxPerTexel;

    /// <summary>What is seen of the small pictures; the rest is plain night.</summary>
    private Rect visibleArea;

    private void UpdateOpenings()
    {
        var openings = camera!.Openings;
        openings.IsEnabled = true;
        // The darkness itself is plain black there too, unless something colours it.
        var coloured = viewTints.Count > 0;
        openings.CoverOrder = coloured ? DrawOrders.Darkness : DrawOrders.Darkness + 1;
        openings.Clear();
        var view = camera.View;
        var seen = default(Rect);
        // Strips end where the middles of the fog's pixels lie: between two of them it changes evenly.
        var origin = fogCorner.Y + WallHeight + 0.5f;
        var first = (int)MathF.Floor((view.Bottom - origin) / StripHeight);
        for (var strip = first; origin + strip * StripHeight < view.Top; strip++)
        {
            var bottom = origin + strip * StripHeight;
            var (left, right) = GetOpenSpan(view, bottom, bottom + StripHeight);
            if (left < right) AddVisibleParts(openings, (int)MathF.Floor(strip * StripHeight), bottom, left, right, ref seen);
        }
        visibleArea = coloured ? view : seen.Grow(BlendPx * UnitsPerDesignPx);
    }

    /// <summary>How far from left to right the night is open anywhere in a strip of the view.</summary>
    private (float Left, float Right) GetOpenSpan(Rect view, float bottom, float top)
    {
        if (!isNightShown || VigA < 1) return (view.Left, view.Right);
        var blend = BlendPx * UnitsPerDesignPx;
        var (left, right) = (float.MaxValue, float.MinValue);
        Widen(lanternLight);
        foreach (var light in CollectionsMarshal.AsSpan(nightLights))
            if (light is { Z: > 0, W: > 0 }) Widen(light);
        var arena = litArena.Grow(ArenaEdgeWidth + blend);
        if (!litArena.IsEmpty && top > arena.Bottom && bottom < arena.Top)
            (left, right) = (MathF.Min(left, arena.Left), MathF.Max(right, arena.Right));
        return (MathF.Max(left, view.Left), MathF.Min(right, view.Right));

        void Widen(Vector4 light)
        {
            var radius = light.Z + blend;
            var away = light.Y - Math.Clamp(light.Y, bottom, top);
            if (MathF.Abs(away) >= radius) return;
            var half = MathF.Sqrt(radius * radius - away * away);
            (left, right) = (MathF.Min(left, light.X - half), MathF.Max(right, light.X + half));
        }
    }

    /// <summary>Adds the parts of a strip in which the fog isn't full.</summary>
    /// <param name="row">Of the fog's pixels: the strip lies between this one and the next.</param>
    /// <param name="visible">Grows to hold them.</param>
    private void AddVisibleParts(Openings openings, int row, float bottom, float left, float right, ref Rect visible)
    {
        var middle = fogCorner.X + 0.5f;
        var open = float.NaN;
        for (var column = (int)MathF.Floor(left - middle); ; column++)
        {
            var at = MathF.Max(middle + column, left);
            var ends = at >= right;
            if (!ends && !IsFogFullBetween(column, row))
            {
                if (float.IsNaN(open)) open = at;
                continue;
            }
            if (!float.IsNaN(open))
            {
                var part = Rect.FromEdges(open, bottom, MathF.Min(at, right), bottom + StripHeight);
                openings.AddRect(part.Grow(DesignPxPerTexel * UnitsPerDesignPx));
                visible = visible.IsEmpty ? part : visible.Union(part);
            }
            open = float.NaN;
            if (ends) return;
        }
    }

    /// <summary>Whether the fog is full everywhere between four of its pixels.</summary>
    private bool IsFogFullBetween(int x, int y) =>
        x >= 0 && y >= 0 && x < Win - 1 && y < Win - 1
        && HasFullFog(x, y) && HasFullFog(x + 1, y) && HasFullFog(x, y + 1) && HasFullFog(x + 1, y + 1);

    private bool HasFullFog(int x, int y) => fogTexture.Pixels[y * Win + x].A == 255;
}
