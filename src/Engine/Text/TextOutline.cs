using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A rim around the letters with round corners. Its width is in parts of the font size.</summary>
public readonly record struct TextOutline(Color Color, float Width = TextOutline.UsualWidth)
{
    /// <summary>About three pixels around a text of 22.</summary>
    public const float UsualWidth = 0.14f;
}
