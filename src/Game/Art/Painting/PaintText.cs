using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Text;

namespace Lampwarren.Game.Art.Painting;

/// <summary>A text among painted shapes, looking like any other of the field. Painting the same again costs no layout.</summary>
internal sealed class PaintText
{
    /// <summary>What all texts of the field have around their letters.</summary>
    public static readonly TextOutline Outline = new(Color.FromBytes(38, 24, 34));

    private readonly TextBlock block = new() { IsWrapped = false, Outline = Outline };
    private Vector2 middle;
    private float scale;

    /// <param name="text">May hold tags.</param>
    /// <param name="at">Its middle, in design pixels.</param>
    /// <param name="sizePx">The height of its letters.</param>
    /// <param name="color">Of what no tag colours.</param>
    /// <param name="room">It keeps within, and is smaller when it is too wide for that.</param>
    public void Set(string text, Vector2 at, float sizePx, Color color, Rect? room = null)
    {
        // A text that grows or pulses keeps the layout of its first size.
        if (block.Text != text) (block.Text, block.FontSize) = (text, sizePx);
        scale = sizePx / block.FontSize;
        block.Color = color;
        middle = at;
        if (room is not { } free) return;
        scale *= MathF.Min(free.Width / MathF.Max(block.PreferredWidth * scale, 1), 1);
        var half = new Vector2(block.PreferredWidth * scale, sizePx) / 2;
        middle = Vector2.Clamp(at, free.Min + half, free.Max - half);
    }

    public void Draw(DrawList list, in Matrix3x2 place, float alpha) =>
        block.Draw(list, new Matrix3x2(scale, 0, 0, scale, middle.X, middle.Y) * place, alpha);
}
