namespace Lampwarren.Content.Music;

/// <summary>A note as it is played. Start and length are in seconds. The pitch is a MIDI number, or the letter of a drum.</summary>
public readonly record struct Note(float Start, float Length, int Pitch, float Volume, Instrument Instrument, bool IsMelody);
