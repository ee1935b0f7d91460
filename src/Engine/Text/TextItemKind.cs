namespace Lampwarren.Engine.Text;

/// <summary>A Space is a character. A Gap is empty space from a &lt;space&gt; tag.</summary>
internal enum TextItemKind : byte { Glyph, Space, Break, Sprite, Gap }
