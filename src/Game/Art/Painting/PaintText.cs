using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Text;

namespace Lampwarren.Game.Art.Painting;

/// <summary>A text among painted shapes. It looks like all other texts of the field. The layout is kept while the text stays the same.</summary>
internal sealed class PaintText
{
    /// <summary>Outline of the letters of all texts in the field.</summary>
    public static readonly TextOutline Outline = new(Color.FromBytes(38, 24, 34));

    private readonly TextBlock block = new() { IsWrapped = false, Outline = Outline };
    private Vector2 middle;
    private float scale;

    /// <summary>Sets a text, which may contain tags, and the position of its middle. All lengths are in design pixels.</summary>
    public void Set(string text, Vector2 position, float letterHeight, Color color, Rect? bounds = null)
    {
        // It takes long to arrange the letters of a text, so this is done only once for each text, with its first font size. Later sizes only scale
        // the result, because texts that grow or pulse change their size in each frame.
        if (block.Text != text) (block.Text, block.FontSize) = (text, letterHeight);
        scale = letterHeight / block.FontSize;
        block.Color = color;
        middle = position;
        if (bounds is not { } area) return;
        // Shrink texts that are wider than the bounds, and move them inside.
        scale *= MathF.Min(area.Width / MathF.Max(block.PreferredWidth * scale, 1), 1);
        var half = new Vector2(block.PreferredWidth * scale, letterHeight) / 2;
        middle = Vector2.Clamp(position, area.Min + half, area.Max - half);
    }

    public void Draw(DrawList list, in Matrix3x2 toWorld, float alpha) =>
        block.Draw(list, new Matrix3x2(scale, 0, 0, scale, middle.X, middle.Y) * toWorld, alpha);
}
