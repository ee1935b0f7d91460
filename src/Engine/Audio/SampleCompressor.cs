namespace Lampwarren.Engine.Audio;

// Compresses 16-bit samples to a little more than six bits each. The error is 40 to 60 dB quieter than the sound.
//
// Each sample is predicted from the two before it. Only its difference from the prediction (the residual) is stored, in six bits. To fit, all
// residuals of a block are shifted to the right by the same number of bits. Playing can begin at any block. A block contains:
// - one byte with the number of the predictor (upper four bits) and the shift (lower four bits)
// - the first two samples as they are
// - three bytes for each group of four residuals

internal static class SampleCompressor
{
    /// <summary>Number of samples in a block of one channel.</summary>
    public const int BlockSamples = 2 + 4 * ResidualGroupsPerBlock;

    public const int CompressedBlockBytes = 1 + 2 * 2 + 3 * ResidualGroupsPerBlock;

    private const int ResidualGroupsPerBlock = 16, PredictorCount = 3, MaxResidual = 31;

    /// <param name="stride">Distance between the samples of one channel: 2 for stereo, otherwise 1.</param>
    public static void Compress(ReadOnlySpan<short> from, int stride, Span<byte> to)
    {
        // Try all predictors, each with the most promising shifts, and keep the result with the smallest error.
        Span<byte> candidate = stackalloc byte[CompressedBlockBytes];
        var smallestError = long.MaxValue;
        for (var predictor = 0; predictor < PredictorCount; predictor++)
        {
            // Find the smallest shift with which all residuals fit into six bits. Also try one bit less, which limits the largest residuals
            // but stores the others more exactly, and one bit more, because predictions from compressed samples can have larger residuals.
            var fittingShift = 0;
            for (var i = 2; i < BlockSamples; i++)
            {
                var residual = from[i * stride] - Predict(predictor, from[(i - 2) * stride], from[(i - 1) * stride]);
                while (Math.Abs(residual) >> fittingShift > MaxResidual) fittingShift++;
            }
            for (var shift = Math.Max(0, fittingShift - 1); shift <= fittingShift + 1; shift++)
            {
                var error = CompressAndGetError(from, stride, predictor, shift, candidate);
                if (error >= smallestError) continue;
                smallestError = error;
                candidate.CopyTo(to);
            }
        }
    }

    public static void Decompress(ReadOnlySpan<byte> from, Span<short> to, int stride)
    {
        // A residual is the difference of a sample from its prediction. The top of this file describes the format of a block.
        int predictor = from[0] >> 4, shift = from[0] & 15;
        int older = (short)(from[1] | from[2] << 8), previous = (short)(from[3] | from[4] << 8);
        to[0] = (short)older;
        to[stride] = (short)previous;
        for (int group = 0, index = 2 * stride; group < ResidualGroupsPerBlock; group++)
        {
            // Three bytes contain four residuals with six bits each. Shifting by 26 bits and back restores a residual's sign.
            var bits = from[5 + 3 * group] | from[6 + 3 * group] << 8 | from[7 + 3 * group] << 16;
            for (var i = 0; i < 4; i++, bits >>= 6, index += stride)
            {
                var residual = bits << 26 >> 26;
                var sample = RestoreSample(predictor, older, previous, residual << shift);
                older = previous;
                previous = sample;
                to[index] = (short)previous;
            }
        }
    }

    private static int Predict(int predictor, int older, int previous) => predictor switch { 0 => 0, 1 => previous, _ => 2 * previous - older };

    private static int RestoreSample(int predictor, int older, int previous, int residual) =>
        Math.Clamp(Predict(predictor, older, previous) + residual, short.MinValue, short.MaxValue);

    private static long CompressAndGetError(ReadOnlySpan<short> from, int stride, int predictor, int shift, Span<byte> to)
    {
        // A residual is the difference of a sample from its prediction. The top of this file describes the format of a block.
        int older = from[0], previous = from[stride];
        to[0] = (byte)(predictor << 4 | shift);
        (to[1], to[2]) = ((byte)older, (byte)(older >> 8));
        (to[3], to[4]) = ((byte)previous, (byte)(previous >> 8));
        long squaredErrors = 0;
        for (int group = 0, index = 2 * stride; group < ResidualGroupsPerBlock; group++)
        {
            var bits = 0;
            for (var i = 0; i < 4; i++, index += stride)
            {
                var residual = from[index] - Predict(predictor, older, previous);
                var halfDivisor = (1 << shift) / 2; // Adding it before the division rounds the result.
                var storedResidual = Math.Clamp((residual + halfDivisor) >> shift, -MaxResidual - 1, MaxResidual);
                var restored = RestoreSample(predictor, older, previous, storedResidual << shift);
                var difference = from[index] - restored;
                squaredErrors += (long)difference * difference;
                // Predict the next sample from restored ones, because Decompress has no others.
                (older, previous) = (previous, restored);
                // Four residuals with six bits each make three bytes.
                bits |= (storedResidual & 0b111111) << (6 * i);
            }
            (to[5 + 3 * group], to[6 + 3 * group], to[7 + 3 * group]) = ((byte)bits, (byte)(bits >> 8), (byte)(bits >> 16));
        }
        return squaredErrors;
    }
}
