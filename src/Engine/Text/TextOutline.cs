using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>An outline around letters, with round corners. The width is in ems.</summary>
public readonly record struct TextOutline(Color Color, float Width = TextOutline.DefaultWidth)
{
    /// <summary>About three pixels at a font size of 22.</summary>
    public const float DefaultWidth = 0.14f;
}
