namespace Lampwarren.Content.Sounds;

/// <summary>
/// Synthesises a sound effect. A recipe adds tones and noises, and <see cref="Render"/> mixes them. This happens only during the
/// build, when the sound bank is made. The running game reads only the names and gaps of the recipes.
/// </summary>
public sealed partial class SfxSynth
{
    /// <summary>Samples per second.</summary>
    public const int Rate = 44100;

    /// <summary>Factor by which the volume of every sound effect is multiplied.</summary>
    public const float Master = 0.55f;

    /// <summary>Sounds that may be played again after this many seconds or sooner are heard often, so they get several variants.</summary>
    public const float QuickRepeatMaxSeconds = 0.07f;

    /// <summary>Volume at which a tone or noise ends. It can't be heard.</summary>
    private const float SilenceLevel = 0.0008f;

    /// <summary>Each tone or noise continues this long at the <see cref="SilenceLevel"/> after its end.</summary>
    private const float SilentTailSeconds = 0.02f;

    /// <summary>Adds a tone or noise to the output and to the input of the reverb.</summary>
    private delegate void LayerRenderer(float[] output, float[] reverbInput);

    private readonly Random random;
    private readonly float[] noiseTable = new float[Rate / 2];
    private readonly List<LayerRenderer> layers = [];
    private float endSeconds;
    private bool hasReverb;

    public SfxSynth(int seed)
    {
        random = new Random(seed);
        for (var i = 0; i < noiseTable.Length; i++) noiseTable[i] = (float)(2 * Rand() - 1);
    }

    /// <summary>Delays all tones and noises that are added afterwards. In seconds.</summary>
    public float Shift { get; set; }

    public double Rand() => random.NextDouble();

    /// <summary>Returns the value with a random change. A share of 0.1 changes it by up to 10 %.</summary>
    public float Jit(float value, float share) => (float)(value * (1 + share * (2 * Rand() - 1)));

    /// <summary>Returns the frequency of a MIDI note in hertz.</summary>
    public static float Note(int midiNote) => (float)(440 * Math.Pow(2, (midiNote - 69) / 12.0));

    /// <summary>
    /// Returns the number of variants of a sound. Sounds that can repeat quickly have several, because players hear digging and hits a hundred times in a row.
    /// </summary>
    public static int Variants(string name) => Sounds[name].Gap <= QuickRepeatMaxSeconds ? 4 : 1;

    /// <summary>Adds a tone whose frequency slides from <paramref name="fromHz"/> to <paramref name="toHz"/>.</summary>
    public void Tone(float start, float fromHz, float toHz, float duration, float volume, string waveform = "sine",
        float attack = 0.004f, float reverb = 0)
    {
        toHz = Math.Max(20, toHz);
        var wave = GetWaveform(waveform);
        AddLayer(start, duration, volume, attack, reverb, () =>
        {
            double phase = 0;
            return t =>
            {
                var value = wave(phase - Math.Floor(phase));
                phase += GetSweptFrequency(fromHz, toHz, t, duration) / Rate;
                return (float)value;
            };
        });
    }

    /// <summary>
    /// Adds a noise. The frequency of its filter slides from <paramref name="fromHz"/> to <paramref name="toHz"/>. The noise becomes
    /// silent after 0.2 to 0.5 seconds: it begins at a random position in the table of random numbers, and ends with the table. Use
    /// <see cref="AddLongNoise"/> for longer ones.
    /// </summary>
    public void Noise(float start, float duration, float volume, float fromHz, float toHz, float filterSharpness = 1, string filterKind = "bandpass",
        float attack = 0.003f, float reverb = 0)
    {
        toHz = Math.Max(30, toHz);
        var offset = (int)(Rand() * 0.3 * Rate);
        AddLayer(start, duration, volume, attack, reverb, () =>
        {
            var filter = new Biquad();
            var sampleNumber = 0;
            return t =>
            {
                // Changing the filter for every eighth sample is exact enough.
                if (sampleNumber % 8 == 0) filter.Set(filterKind, GetSweptFrequency(fromHz, toHz, t, duration), filterSharpness);
                var index = offset + sampleNumber++;
                return filter.Run(index < noiseTable.Length ? noiseTable[index] : 0);
            };
        });
    }

    /// <summary>Adds a tone or noise. <paramref name="createWave"/> returns a function that gets the time in seconds and returns the next sample.</summary>
    private void AddLayer(float delay, float duration, float volume, float attack, float reverb, Func<Func<float, float>> createWave)
    {
        // The recipe of a sound can set Shift, to delay all layers that it adds afterwards.
        var start = delay + Shift;
        endSeconds = Math.Max(endSeconds, start + duration + SilentTailSeconds);
        hasReverb |= reverb > 0;
        layers.Add((output, reverbInput) =>
        {
            // Create a new function for each rendering, because it remembers where it is in the wave.
            var getNextSample = createWave();
            var end = Math.Min(output.Length, (int)((start + duration + SilentTailSeconds) * Rate));
            for (var i = (int)(start * Rate); i < end; i++)
            {
                var t = i / (float)Rate - start;
                var value = getNextSample(t) * Env(t, volume, attack, duration);
                output[i] += value;
                if (reverb > 0) reverbInput[i] += value * reverb;
            }
        });
    }

    /// <summary>Returns the frequency of a sliding tone at the time t, in seconds after its beginning.</summary>
    private static double GetSweptFrequency(float fromHz, float toHz, float t, float duration) =>
        t < duration && fromHz != toHz ? fromHz * Math.Pow((double)toHz / fromHz, t / duration) : toHz;

    /// <summary>Returns the function of a waveform. Its parameter is the position in the cycle, 0 to 1.</summary>
    private static Func<double, double> GetWaveform(string type) => type switch
    {
        "square" => static phase => phase < 0.5 ? 1 : -1,
        "sawtooth" => static phase => 2 * (phase - Math.Floor(phase + 0.5)),
        "triangle" => static phase => phase switch
        {
            < 0.25 => 4 * phase,
            < 0.75 => 2 - 4 * phase,
            _ => 4 * phase - 4,
        },
        _ => static phase => Math.Sin(2 * Math.PI * phase),
    };
}
