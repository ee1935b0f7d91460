namespace Lampwarren.Content.Music;

/// <summary>All instruments of the game. With the same <see cref="Line.Volume"/>, all sound equally loud. A volume of 1 is for solos.</summary>
public static class Band
{
    public static readonly Drums DrumKit = new(Gain: 1.3f, Reverb: 0.1f);

    // Compared with the marimba's lowest partial, (3.93f, 0.22f, 0.35f) has 3.93 times the frequency, 0.22 times the volume, 0.35 times the duration.
    public static readonly Instrument Harp = new StruckInstrument(Gain: 0.28f, Pan: -0.3f, Reverb: 0.35f, RingSecondsOfMiddleC: 2.2f, IsDamped: false,
            GetStringPartials(count: 12, volumeFalloff: 1.05f, durationFalloff: 0.75f)),
        Lute = new StruckInstrument(0.5f, 0.25f, 0.25f, 1.6f, IsDamped: false, GetStringPartials(16, 0.8f, 0.75f)),
        Pizz = new StruckInstrument(0.4f, 0.2f, 0.3f, 0.55f, IsDamped: false, GetStringPartials(10, 1, 0.7f)),
        Bass = new StruckInstrument(0.52f, 0, 0.06f, 1.7f, IsDamped: true, GetStringPartials(10, 1.1f, 0.7f)),
        Marimba = new StruckInstrument(0.4f, 0.3f, 0.25f, 0.9f, IsDamped: false,
            (1, 1, 1), (3.93f, 0.22f, 0.35f), (9.2f, 0.06f, 0.12f)),
        Kalimba = new StruckInstrument(0.68f, -0.2f, 0.35f, 1.5f, IsDamped: false,
            (1, 1, 1), (2.01f, 0.14f, 0.6f), (5.4f, 0.2f, 0.15f), (8.2f, 0.1f, 0.06f)),
        MusicBox = new StruckInstrument(0.54f, 0.2f, 0.5f, 2.4f, IsDamped: false,
            (1, 1, 1), (2, 0.28f, 0.6f), (4.02f, 0.22f, 0.35f), (6.3f, 0.2f, 0.18f), (8.9f, 0.16f, 0.1f)),
        Glass = new StruckInstrument(0.5f, 0.1f, 0.7f, 4.5f, IsDamped: false,
            (1, 1, 1), (2.003f, 0.32f, 0.8f), (2.76f, 0.12f, 0.5f), (5.4f, 0.14f, 0.25f), (8.1f, 0.12f, 0.16f)),
        Chime = new StruckInstrument(0.3f, -0.15f, 0.6f, 5, IsDamped: false,
            (0.5f, 0.35f, 1), (1, 1, 0.9f), (1.19f, 0.16f, 0.7f), (2, 0.4f, 0.6f), (2.74f, 0.15f, 0.4f), (4.1f, 0.05f, 0.25f)),
        Timpani = new StruckInstrument(0.5f, 0.1f, 0.35f, 1.1f, IsDamped: false,
            (1, 1, 1), (1.5f, 0.5f, 0.7f), (1.98f, 0.3f, 0.5f), (2.44f, 0.15f, 0.35f));

    private static readonly float[] FormantsOfA = [700, 1150, 2800], FormantsOfO = [450, 800, 2700];

    // Attack and release are in seconds, vibrato and detuning in cents. The last numbers are the volumes of the harmonics.
    public static readonly Instrument Flute = new SustainedInstrument(Gain: 0.34f, Pan: -0.1f, Reverb: 0.4f, Attack: 0.05f, Release: 0.12f,
            Sustain: 0.8f, Vibrato: 16, Detune: 0, 1, 0.4f, 0.2f, 0.1f, 0.06f, 0.03f) { BreathVolume = 0.09f },
        Ocarina = new SustainedInstrument(0.36f, 0.05f, 0.5f, 0.07f, 0.16f, 0.85f, 20, 0, 1, 0.15f, 0.2f, 0.06f, 0.07f, 0.02f) { BreathVolume = 0.11f },
        Clarinet = new SustainedInstrument(0.32f, 0.1f, 0.35f, 0.035f, 0.09f, 0.8f, 8, 0,
            1, 0.08f, 0.6f, 0.08f, 0.35f, 0.06f, 0.2f, 0.04f, 0.12f, 0.03f, 0.06f),
        Reed = new SustainedInstrument(0.26f, 0.15f, 0.35f, 0.04f, 0.1f, 0.8f, 14, 0, GetHarmonics(12, 1)),
        Horn = new SustainedInstrument(0.3f, -0.1f, 0.4f, 0.045f, 0.12f, 0.75f, 8, 4, GetHarmonics(14, 0.85f)),
        Trumpet = new SustainedInstrument(0.25f, 0.1f, 0.35f, 0.025f, 0.09f, 0.75f, 10, 0, GetHarmonics(16, 0.65f)),
        Cello = new SustainedInstrument(0.28f, 0.2f, 0.35f, 0.06f, 0.14f, 0.85f, 14, 5, GetHarmonics(20, 0.8f)),
        Strings = new SustainedInstrument(0.1f, 0, 0.6f, 0.22f, 0.4f, 0.9f, 8, 7, GetHarmonics(24, 0.95f)),
        Fiddles = new SustainedInstrument(0.25f, -0.1f, 0.35f, 0.018f, 0.07f, 0.6f, 0, 6, GetHarmonics(24, 0.9f)),
        Voice = new SustainedInstrument(0.34f, 0, 0.7f, 0.12f, 0.35f, 0.9f, 18, 5, GetHarmonics(10, 1)) { BreathVolume = 0.04f, FormantsHertz = FormantsOfA },
        Choir = new SustainedInstrument(0.11f, 0, 0.7f, 0.3f, 0.6f, 0.95f, 12, 8, GetHarmonics(16, 1)) { BreathVolume = 0.03f, FormantsHertz = FormantsOfO },
        Hum = new SustainedInstrument(0.1f, 0, 0.25f, 0.12f, 0.2f, 0.9f, 0, 16, GetHarmonics(20, 0.9f)),
        LowBass = new SustainedInstrument(0.34f, 0, 0.05f, 0.012f, 0.06f, 0.6f, 0, 0, GetHarmonics(14, 1.1f));

    /// <summary>Returns the volumes of the harmonics of a bowed or blown tone. Each one is softer than the one below.</summary>
    private static float[] GetHarmonics(int count, float volumeFalloff) => [.. Enumerable.Range(1, count).Select(h => MathF.Pow(h, -volumeFalloff))];

    /// <summary>Returns the partials of a plucked string. The higher a partial is, the softer and shorter it sounds.</summary>
    private static (float Ratio, float Volume, float RingRatio)[] GetStringPartials(int count, float volumeFalloff, float durationFalloff) =>
        [.. Enumerable.Range(1, count).Select(h => ((float)h, MathF.Pow(h, -volumeFalloff), MathF.Pow(h, -durationFalloff)))];
}
