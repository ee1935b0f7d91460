namespace Lampwarren.Content.Music;

/// <summary>
/// Some bars of a song: one chord a bar ("C7", two in one bar as "C,D/F#"), how loud they are, and what everybody plays.
/// </summary>
public sealed record Section(string Chords, float Vol, params Line[] Lines);
