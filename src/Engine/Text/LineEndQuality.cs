namespace Lampwarren.Engine.Text;

/// <summary>
/// How good a place in a text is for ending a line. Good: between words or phrases. Fair: within a phrase of a language without spaces.
/// Poor: within a word, so only when nothing else fits.
/// </summary>
internal enum LineEndQuality : byte { Never, Poor, Fair, Good }
