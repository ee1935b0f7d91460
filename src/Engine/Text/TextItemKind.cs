namespace Lampwarren.Engine.Text;

internal enum TextItemKind : byte { Glyph, Space, Break, Sprite, Gap }
