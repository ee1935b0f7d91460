namespace Lampwarren.Content.Sounds;

// The filter for noise and reverb.
public sealed partial class SfxSynth
{
    /// <summary>A second-order filter. For "bandpass", q is the quality factor; for "highpass" and "lowpass" it is in decibels.</summary>
    public sealed class Biquad
    {
        private double b0, b1, b2, a1, a2, x1, x2, y1, y2;

        /// <summary>Sets the kind of the filter, its frequency and its q.</summary>
        public void Set(string kind, double hz, double q)
        {
            var radiansPerSample = 2 * Math.PI * Math.Min(hz, Rate / 2 - 1) / Rate;
            var (sin, cos) = Math.SinCos(radiansPerSample);
            var alpha = kind == "bandpass" ? sin / (2 * q) : sin / (2 * Math.Pow(10, q / 20));
            var a0 = 1 + alpha;
            (b0, b1, b2) = kind switch
            {
                "bandpass" => (alpha, 0, -alpha),
                "highpass" => ((1 + cos) / 2, -(1 + cos), (1 + cos) / 2),
                _ => ((1 - cos) / 2, 1 - cos, (1 - cos) / 2),
            };
            b0 = b0 / a0;
            b1 = b1 / a0;
            b2 = b2 / a0;
            a1 = -2 * cos / a0;
            a2 = (1 - alpha) / a0;
        }

        /// <summary>Filters the next sample.</summary>
        public float Run(double x)
        {
            var y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            x2 = x1;
            x1 = x;
            y2 = y1;
            y1 = y;
            return (float)y;
        }
    }
}
