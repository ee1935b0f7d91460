using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>Where a glyph's picture lies on its sheet, and around the pen in pixels, y up. Blanks have no sheet.</summary>
internal readonly record struct GlyphImage(GlyphSheet? Sheet, Rect Uv, Rect Area);
