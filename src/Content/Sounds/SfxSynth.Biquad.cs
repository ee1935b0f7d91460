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
            // The usual formulas for a "biquad" filter. A "lowpass" lets the frequencies below hz through, a "highpass" those above. Both amplify
            // the frequency hz itself by q decibels. A "bandpass" lets the frequencies around hz through: the higher q, the narrower the range.
            var radiansPerSample = 2 * Math.PI * Math.Min(hz, Rate / 2 - 1) / Rate;
            var (sin, cos) = Math.SinCos(radiansPerSample);
            var qualityFactor = kind == "bandpass" ? q : Math.Pow(10, q / 20);
            var damping = sin / (2 * qualityFactor);
            (factorOfInput, factorOfLastInput, factorOfSecondLastInput) = kind switch
            {
                "bandpass" => (damping, 0, -damping),
                "highpass" => ((1 + cos) / 2, -(1 + cos), (1 + cos) / 2),
                _ => ((1 - cos) / 2, 1 - cos, (1 - cos) / 2), // "lowpass"
            };
            var divisor = 1 + damping;
            factorOfInput /= divisor;
            factorOfLastInput /= divisor;
            factorOfSecondLastInput /= divisor;
            factorOfLastOutput = -2 * cos / divisor;
            factorOfSecondLastOutput = (1 - damping) / divisor;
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
