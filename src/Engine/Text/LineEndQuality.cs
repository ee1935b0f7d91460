namespace Lampwarren.Engine.Text;

/// <summary>
/// How well a line can end before a character. Poor: only when nothing else fits, because it splits a word. Fair: within a phrase of a
/// language without spaces. Good: between words or phrases.
/// </summary>
internal enum LineEndQuality : byte { Never, Poor, Fair, Good }
