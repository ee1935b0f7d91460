namespace Lampwarren.Content.Music;

/// <summary>
/// One note of a performance: seconds, MIDI pitch (for drums the drum's letter), strength, who plays it, and whether it
/// belongs to the tune.
/// </summary>
public readonly record struct Note(float Start, float Length, int Pitch, float Vol, Instrument Voice, bool Tune);
