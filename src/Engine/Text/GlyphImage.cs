using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>A glyph's image on its sheet, and its area in pixels from the glyph's start on the baseline, y up. Blanks have no sheet.</summary>
internal readonly record struct GlyphImage(GlyphSheet? Sheet, Rect Uv, Rect AreaFromOriginPx);
