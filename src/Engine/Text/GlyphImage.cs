using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A glyph's image on its sheet, and the area that it covers on the screen, in pixels from its origin, y up. Blanks have no sheet.</summary>
internal readonly record struct GlyphImage(GlyphSheet? Sheet, Rect Uv, Rect AreaFromOriginPx);
