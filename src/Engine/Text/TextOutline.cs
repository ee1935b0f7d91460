using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>An outline around letters, with round corners. The width is in ems.</summary>
public readonly record struct TextOutline(Color Color, float WidthInEms = TextOutline.DefaultWidthInEms)
{
    /// <summary>The usual width of an outline. At a font size of 22, this is about three design pixels.</summary>
    public const float DefaultWidthInEms = 0.14f;
}
