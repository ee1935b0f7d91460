namespace Lampwarren.Content.Sounds;

// The filter for noise and reverb.
public sealed partial class SfxSynth
{
    /// <summary>A second-order filter. For "bandpass", q is the quality factor; for "highpass" and "lowpass" it is in decibels.</summary>
    public sealed class Biquad
    {
        // Each output is calculated from the current input, the last two inputs and the last two outputs, multiplied by these factors.
        private double factorOfInput, factorOfLastInput, factorOfSecondLastInput, factorOfLastOutput, factorOfSecondLastOutput;
        private double lastInput, secondLastInput, lastOutput, secondLastOutput;

        /// <summary>Sets which frequencies the filter lets through.</summary>
        public void Set(string kind, double hz, double q)
        {
            // Calculate the factors by which Run multiplies the last inputs and outputs. These are the usual formulas for a "biquad" filter. A "lowpass" lets
            // the frequencies below hz through, a "highpass" those above. For these two, q is how much the frequency hz itself is amplified, in decibels.
            // A "bandpass" lets the frequencies around hz through. For it, q is the quality factor: the higher it is, the narrower is the range of
            // frequencies.
            var radiansPerSample = 2 * Math.PI * Math.Min(hz, Rate / 2 - 1) / Rate;
            var (sin, cos) = Math.SinCos(radiansPerSample);
            var isBandpass = kind == "bandpass";
            var qualityFactor = isBandpass ? q : Math.Pow(10, q / 20);
            // About half the width of the filter's range, in radians per sample
            var bandwidth = sin / (2 * qualityFactor);
            (factorOfInput, factorOfLastInput, factorOfSecondLastInput) = kind switch
            {
                "bandpass" => (bandwidth, 0, -bandwidth),
                "highpass" => ((1 + cos) / 2, -(1 + cos), (1 + cos) / 2),
                // "lowpass"
                _ => ((1 - cos) / 2, 1 - cos, (1 - cos) / 2),
            };
            var divisor = 1 + bandwidth;
            factorOfInput /= divisor;
            factorOfLastInput /= divisor;
            factorOfSecondLastInput /= divisor;
            factorOfLastOutput = -2 * cos / divisor;
            factorOfSecondLastOutput = (1 - bandwidth) / divisor;
        }

        /// <summary>Filters the next sample.</summary>
        public float Run(double input)
        {
            // The filter lets some frequencies through and weakens the others. Its result depends on this sample, the two samples before it and the last
            // two results.
            var output = factorOfInput * input + factorOfLastInput * lastInput + factorOfSecondLastInput * secondLastInput
                - factorOfLastOutput * lastOutput - factorOfSecondLastOutput * secondLastOutput;
            secondLastInput = lastInput;
            lastInput = input;
            secondLastOutput = lastOutput;
            lastOutput = output;
            return (float)output;
        }
    }
}
