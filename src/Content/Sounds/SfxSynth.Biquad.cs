namespace Lampwarren.Content.Sounds;

// The filter for noise and reverb.
public sealed partial class SfxSynth
{
    /// <summary>A filter that lets some frequencies through and weakens the others.</summary>
    public sealed class Biquad
    {
        private double factorOfInput, factorOfLastInput, factorOfSecondLastInput, factorOfLastOutput, factorOfSecondLastOutput;
        private double lastInput, secondLastInput, lastOutput, secondLastOutput;

        public void Set(string kind, double hz, double q)
        {
            // The usual formulas for a "biquad" filter. A "lowpass" lets the frequencies below hz through, a "highpass" those above. For these two, q is how
            // much hz itself is amplified, in decibels. A "bandpass" lets the frequencies around hz through. The higher its q is, the narrower is the range.
            var radiansPerSample = 2 * Math.PI * Math.Min(hz, Rate / 2 - 1) / Rate;
            var (sin, cos) = Math.SinCos(radiansPerSample);
            var qualityFactor = kind == "bandpass" ? q : Math.Pow(10, q / 20);
            // About half the width of the filter's range, in radians per sample
            var bandwidth = sin / (2 * qualityFactor);
            (factorOfInput, factorOfLastInput, factorOfSecondLastInput) = kind switch
            {
                "bandpass" => (bandwidth, 0, -bandwidth),
                "highpass" => ((1 + cos) / 2, -(1 + cos), (1 + cos) / 2),
                _ => ((1 - cos) / 2, 1 - cos, (1 - cos) / 2), // "lowpass"
            };
            var divisor = 1 + bandwidth;
            factorOfInput /= divisor;
            factorOfLastInput /= divisor;
            factorOfSecondLastInput /= divisor;
            factorOfLastOutput = -2 * cos / divisor;
            factorOfSecondLastOutput = (1 - bandwidth) / divisor;
        }

        public float Run(double input)
        {
            // The result depends on this sample, the two samples before it and the last two results.
            var output = factorOfInput * input + factorOfLastInput * lastInput + factorOfSecondLastInput * secondLastInput
                - factorOfLastOutput * lastOutput - factorOfSecondLastOutput * secondLastOutput;
            (secondLastInput, lastInput) = (lastInput, input);
            (secondLastOutput, lastOutput) = (lastOutput, output);
            return (float)output;
        }
    }
}
