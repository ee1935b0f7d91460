using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Text;

/// <summary>The image of a glyph on its sheet, and the area that it covers when drawn, in pixels relative to the pen, y up. Blanks have no sheet.</summary>
internal readonly record struct GlyphImage(GlyphSheet? Sheet, Rect Uv, Rect Area);
