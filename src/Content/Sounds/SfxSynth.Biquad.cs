namespace Lampwarren.Content.Sounds;

// The filter for noise and reverb.
public sealed partial class SfxSynth
{
    /// <summary>A second-order filter. For "bandpass", q is the quality factor; for "highpass" and "lowpass" it is in decibels.</summary>
    public sealed class Biquad
    {
        // Each output is calculated from the current input, the last two inputs and the last two outputs, multiplied by these factors.
        private double inputFactor, lastInputFactor, secondLastInputFactor, lastOutputFactor, secondLastOutputFactor;
        private double lastInput, secondLastInput, lastOutput, secondLastOutput;

        /// <summary>Sets which frequencies the filter lets through.</summary>
        public void Set(string kind, double hz, double q)
        {
            // These are the usual formulas for such a filter. A "lowpass" lets the frequencies below hz through, a "highpass" those above. For both, q is
            // how much the filter amplifies hz itself, in decibels. A "bandpass" lets the frequencies around hz through: the higher q, the fewer.
            var radiansPerSample = 2 * Math.PI * Math.Min(hz, Rate / 2 - 1) / Rate;
            var (sin, cos) = Math.SinCos(radiansPerSample);
            var qualityFactor = kind == "bandpass" ? q : Math.Pow(10, q / 20);
            var bandwidth = sin / (2 * qualityFactor);
            (inputFactor, lastInputFactor, secondLastInputFactor) = kind switch
            {
                "bandpass" => (bandwidth, 0, -bandwidth),
                "highpass" => ((1 + cos) / 2, -(1 + cos), (1 + cos) / 2),
                // "lowpass"
                _ => ((1 - cos) / 2, 1 - cos, (1 - cos) / 2),
            };
            var divisor = 1 + bandwidth;
            inputFactor /= divisor;
            lastInputFactor /= divisor;
            secondLastInputFactor /= divisor;
            lastOutputFactor = -2 * cos / divisor;
            secondLastOutputFactor = (1 - bandwidth) / divisor;
        }

        /// <summary>Filters the next sample.</summary>
        public float Run(double input)
        {
            // The result depends on this sample and on the two before it.
            var output = inputFactor * input + lastInputFactor * lastInput + secondLastInputFactor * secondLastInput
                - lastOutputFactor * lastOutput - secondLastOutputFactor * secondLastOutput;
            secondLastInput = lastInput;
            lastInput = input;
            secondLastOutput = lastOutput;
            lastOutput = output;
            return (float)output;
        }
    }
}
