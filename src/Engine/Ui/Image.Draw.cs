using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

// How the modes are painted.
public sealed partial class Image
{
    /// <summary>Where the picture is within the rectangle.</summary>
    internal Rect PictureArea
    {
        get
        {
            var area = Area.Local;
            if (!KeepsAspect || sprite == null || area.Empty) return area;
            var scale = MathF.Min(area.Width / sprite.Size.X, area.Height / sprite.Size.Y);
            return Rect.Around(area.Center, sprite.Size * scale);
        }
    }

    protected internal override void Draw(DrawList list, in Matrix3x2 place, Color color)
    {
        var area = PictureArea;
        // A picture that keeps its shape has none while it is missing.
        if (area.Empty || sprite is { Alive: false } || (sprite == null && KeepsAspect)) return;
        switch (Mode)
        {
            case ImageMode.FilledRound:
                DrawRound(list, area, place, color);
                break;
            case ImageMode.FilledUp:
                var share = Math.Clamp(FillAmount, 0, 1);
                var shown = area with { Height = area.Height * share };
                if (sprite == null) list.Rectangle(shown, place, color);
                else list.Picture(sprite.Texture, Uv(sprite) with { Height = Uv(sprite).Height * share }, shown, place, color);
                break;
            case var _ when sprite == null:
                list.Rectangle(area, place, color);
                break;
            case ImageMode.Sliced:
                // While all fades, what covers the middle lets it through.
                list.Sliced(sprite, area, UnitScale(sprite) / BorderDivisor, place, color, Hollow && color.A >= 1);
                break;
            default:
                list.Sprite(sprite, area, place, color);
                break;
        }
    }

    /// <summary>A fan around the middle, whose rim goes over the corners it has passed.</summary>
    private void DrawRound(DrawList list, Rect area, in Matrix3x2 place, Color color)
    {
        Span<Vertex> corners = stackalloc Vertex[7];
        Span<int> indices = stackalloc int[15];
        var uv = sprite == null ? default : Uv(sprite);
        // Eighths of a turn at which the rim meets the corners, after the start at the top.
        ReadOnlySpan<float> stops = [0, 0.125f, 0.375f, 0.625f, 0.875f, 1];
        var end = Math.Clamp(FillAmount, 0, 1);
        var count = 0;
        corners[count++] = At(new Vector2(0.5f));
        for (var i = 0; i < stops.Length; i++)
        {
            corners[count++] = At(Rim(MathF.Min(stops[i], end)));
            if (stops[i] >= end) break;
        }
        for (var i = 0; i < count - 2; i++) (indices[i * 3], indices[i * 3 + 1], indices[i * 3 + 2]) = (0, i + 1, i + 2);
        list.Triangles(corners[..count], indices[..Math.Max((count - 2) * 3, 0)], place, color, sprite?.Texture);

        Vertex At(Vector2 share) => new(area.Min + share * area.Size, Color.White, uv.Min + share * uv.Size);
    }

    /// <summary>The point of the unit square's rim that a hand from its middle points at.</summary>
    private static Vector2 Rim(float turn)
    {
        var (x, y) = MathF.SinCos(turn * MathF.Tau);
        return new Vector2(0.5f) + new Vector2(x, y) / (2 * MathF.Max(MathF.Abs(x), MathF.Abs(y)));
    }

    private static Rect Uv(Sprite sprite)
    {
        var whole = new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        var (min, size) = (sprite.Area.Min / whole, sprite.Area.Size / whole);
        return new Rect(min.X, min.Y, size.X, size.Y);
    }

    private static float UnitScale(Sprite sprite) => Canvas.UnitSize / sprite.PixelsPerUnit;
}
