using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Light;

// Much of the screen is plain black. Nothing is drawn there: the camera learns where fog and night let anything through.
public sealed partial class FieldDarkness
{
    /// <summary>The view is told in strips, two for each row of cells.</summary>
    private const float Strip = 0.5f;

    /// <summary>Pixels of the small pictures are blended with their neighbours.</summary>
    private const float Blend = 2 * DK;

    /// <summary>What is seen of the small pictures; the rest is plain night.</summary>
    private Rect shown;

    private void TellOpenings()
    {
        var openings = cam!.Openings;
        openings.IsEnabled = true;
        // The darkness itself is plain black there too, unless something colours it.
        var coloured = veils.Count > 0;
        openings.CoverOrder = coloured ? DrawOrders.Darkness : DrawOrders.Darkness + 1;
        openings.Clear();
        var view = cam.View;
        var seen = default(Rect);
        // Strips end where the middles of the fog's pixels lie: between two of them it changes evenly.
        var origin = fogAt.Y + Cap + 0.5f;
        var first = (int)MathF.Floor((view.Bottom - origin) / Strip);
        for (var strip = first; origin + strip * Strip < view.Top; strip++)
        {
            var bottom = origin + strip * Strip;
            var (left, right) = OpenPart(view, bottom, bottom + Strip);
            if (left < right) AddSeen(openings, (int)MathF.Floor(strip * Strip), bottom, left, right, ref seen);
        }
        shown = coloured ? view : seen.Grow(Blend * UnitsPerPx);
    }

    /// <summary>How far from left to right the night is open anywhere in a strip of the view.</summary>
    private (float Left, float Right) OpenPart(Rect view, float bottom, float top)
    {
        if (!night || VigA < 1) return (view.Left, view.Right);
        var blend = Blend * UnitsPerPx;
        var (left, right) = (float.MaxValue, float.MinValue);
        Widen(vignette);
        foreach (var light in CollectionsMarshal.AsSpan(vgLights))
            if (light is { Z: > 0, W: > 0 }) Widen(light);
        var arena = bossRect.Grow(VgRectSoft + blend);
        if (!bossRect.IsEmpty && top > arena.Bottom && bottom < arena.Top)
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
    /// <param name="seen">Grows to hold them.</param>
    private void AddSeen(Openings openings, int row, float bottom, float left, float right, ref Rect seen)
    {
        var middle = fogAt.X + 0.5f;
        var open = float.NaN;
        for (var column = (int)MathF.Floor(left - middle); ; column++)
        {
            var at = MathF.Max(middle + column, left);
            var ends = at >= right;
            if (!ends && !Covers(column, row))
            {
                if (float.IsNaN(open)) open = at;
                continue;
            }
            if (!float.IsNaN(open))
            {
                var part = Rect.FromEdges(open, bottom, MathF.Min(at, right), bottom + Strip);
                openings.AddRect(part.Grow(DK * UnitsPerPx));
                seen = seen.IsEmpty ? part : seen.Union(part);
            }
            open = float.NaN;
            if (ends) return;
        }
    }

    /// <summary>Whether the fog is full everywhere between four of its pixels.</summary>
    private bool Covers(int x, int y) =>
        x >= 0 && y >= 0 && x < Win - 1 && y < Win - 1
        && Full(x, y) && Full(x + 1, y) && Full(x, y + 1) && Full(x + 1, y + 1);

    private bool Full(int x, int y) => fogTex.Pixels[y * Win + x].A == 255;
}
