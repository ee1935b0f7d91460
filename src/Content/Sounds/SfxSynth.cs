namespace Lampwarren.Content.Sounds;

/// <summary>
/// Renders one sound effect: a recipe adds timed tones and noise bursts, <see cref="Render"/> mixes them. Only the tool
/// that makes the sound bank does so; the running game reads the names and gaps of the recipe book.
/// </summary>
public sealed partial class SfxSynth
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 44100;

    public const float Master = 0.55f;

    /// <summary>Whatever may sound again after so many seconds does so often.</summary>
    public const float FrequentGap = 0.07f;

    /// <summary>Every envelope dies away to this level and stays there for <see cref="Tail"/> seconds.</summary>
    private const float Quiet = 0.0008f, Tail = 0.02f;

    private readonly Random rnd;
    private readonly float[] noiseBuf = new float[Rate / 2];
    private readonly List<Action<float[], float[]>> ops = [];
    private float end;
    private bool anyRev;

    public SfxSynth(int seed)
    {
        rnd = new Random(seed);
        for (var i = 0; i < noiseBuf.Length; i++) noiseBuf[i] = (float)(2 * Rand() - 1);
    }

    /// <summary>Seconds by which every operation added from now on starts later.</summary>
    public float Shift { get; set; }

    public double Rand() => rnd.NextDouble();

    /// <summary>The value, off by up to a share of itself.</summary>
    public float Jit(float v, float k) => (float)(v * (1 + k * (2 * Rand() - 1)));

    /// <summary>The frequency of a MIDI note.</summary>
    public static float Note(int n) => (float)(440 * Math.Pow(2, (n - 69) / 12.0));

    /// <summary>
    /// How many clips the bank holds of an effect. What may sound again at once is heard a hundred times in a row: digging,
    /// swings, hits.
    /// </summary>
    public static int Variants(string name) => Sounds[name].Gap <= FrequentGap ? 4 : 1;

    /// <summary>One oscillator whose pitch slides from <paramref name="f0"/> to <paramref name="f1"/>.</summary>
    public void Tone(float t0, float f0, float f1, float dur, float vol, string type = "sine",
        float at = 0.004f, float rev = 0)
    {
        f1 = Math.Max(20, f1);
        var wave = Wave(type);
        Add(t0, dur, vol, at, rev, () =>
        {
            double phase = 0;
            return t =>
            {
                var v = wave(phase - Math.Floor(phase));
                phase += Sweep(f0, f1, t, dur) / Rate;
                return (float)v;
            };
        });
    }

    /// <summary>
    /// Noise through a sliding filter. The noise table isn't wrapped: a burst hisses for 0.2 to 0.5 s, so longer ones are
    /// made of several.
    /// </summary>
    public void Noise(float t0, float dur, float vol, float f0, float f1, float q = 1, string kind = "bandpass",
        float at = 0.003f, float rev = 0)
    {
        f1 = Math.Max(30, f1);
        var offset = (int)(Rand() * 0.3 * Rate);
        Add(t0, dur, vol, at, rev, () =>
        {
            var filter = new Biquad();
            var k = 0;
            return t =>
            {
                if (k % 8 == 0) filter.Set(kind, Sweep(f0, f1, t, dur), q);
                var from = offset + k++;
                return filter.Run(from < noiseBuf.Length ? noiseBuf[from] : 0);
            };
        });
    }

    /// <summary><paramref name="source"/> makes a wave for each rendering, which is asked sample by sample.</summary>
    private void Add(float t0, float dur, float vol, float at, float rev, Func<Func<float, float>> source)
    {
        var start = t0 + Shift;
        end = Math.Max(end, start + dur + Tail);
        anyRev |= rev > 0;
        ops.Add((dry, send) =>
        {
            var next = source();
            var to = Math.Min(dry.Length, (int)((start + dur + Tail) * Rate));
            for (var i = (int)(start * Rate); i < to; i++)
            {
                var t = i / (float)Rate - start;
                var v = next(t) * Env(t, vol, at, dur);
                dry[i] += v;
                if (rev > 0) send[i] += v * rev;
            }
        });
    }

    private static double Sweep(float f0, float f1, float t, float dur) =>
        t < dur && f0 != f1 ? f0 * Math.Pow((double)f1 / f0, t / dur) : f1;

    private static Func<double, double> Wave(string type) => type switch
    {
        "square" => static ph => ph < 0.5 ? 1 : -1,
        "sawtooth" => static ph => 2 * (ph - Math.Floor(ph + 0.5)),
        "triangle" => static ph => ph < 0.25 ? 4 * ph : ph < 0.75 ? 2 - 4 * ph : 4 * ph - 4,
        _ => static ph => Math.Sin(2 * Math.PI * ph),
    };
}
