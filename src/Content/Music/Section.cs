namespace Lampwarren.Content.Music;

/// <summary>
/// Some bars of a song: their chords, their volume, and what each instrument plays. There is one chord for each bar, such as
/// "C7", or several with commas between them, such as "C,D/F#".
/// </summary>
public sealed record Section(string Chords, float Volume, params Line[] Lines);
