namespace Lampwarren.Engine.Text;

/// <summary>Whether a line may end before a character: only where nothing else fits, if need be, or gladly.</summary>
internal enum LineEnd : byte { Never, Poor, Good }
