namespace Lampwarren.Engine.Text;

/// <summary>
/// Whether a line may end before a character: only where nothing else fits, within a phrase of a language without spaces, or gladly.
/// </summary>
internal enum LineEnd : byte { Never, Poor, Fair, Good }
