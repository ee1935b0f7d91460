namespace Lampwarren.Engine.Audio;

// Compresses 16-bit samples to a little more than six bits each. What is lost by that is 40 to 60 dB quieter than the sound. Blocks are independent of each
// other, so playing can begin at any of them.

internal static class SampleCompressor
{
    /// <summary>Number of samples in a block of one channel.</summary>
    public const int BlockLength = 2 + 4 * GroupsPerBlock;

    // One byte for predictor and divisor, the first two samples as they are, and three bytes for each group of four residuals.
    public const int CompressedBlockBytes = 1 + 2 * 2 + 3 * GroupsPerBlock;

    private const int GroupsPerBlock = 16, PredictorCount = 3, MaxResidual = 31;

    /// <param name="stride">Distance between the samples of one channel: 2 for stereo, otherwise 1.</param>
    public static void Compress(ReadOnlySpan<short> from, int stride, Span<byte> to)
    {
        // Each sample is predicted from the two before it, and only the difference (the residual) is stored, in six bits. Try all
        // predictors and several divisors for the residuals, and keep the result with the smallest error.
        Span<byte> candidate = stackalloc byte[CompressedBlockBytes];
        var smallestError = long.MaxValue;
        for (var predictor = 0; predictor < PredictorCount; predictor++)
        {
            // Each shift by one divides the residuals by two. Find the smallest shift with which the largest residual fits into six bits. Also try
            // the next smaller shift, which cuts off the largest residual, but stores the others more exactly. And try the next larger one: samples are
            // later predicted from restored ones, which aren't exact, so the stored residuals can be larger than those that are measured here.
            var neededShift = 0;
            for (var i = 2; i < BlockLength; i++)
            {
                var residual = from[i * stride] - Predict(predictor, from[(i - 2) * stride], from[(i - 1) * stride]);
                while (Math.Abs(residual) >> neededShift > MaxResidual) neededShift++;
            }
            for (var shift = Math.Max(0, neededShift - 1); shift <= neededShift + 1; shift++)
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
        // Each sample is stored as its difference (the residual) from a value that is predicted from the two samples before it.
        // A block begins with the number of its predictor, the shift of its residuals, and its first two samples.
        int predictor = from[0] >> 4, shift = from[0] & 15;
        int older = (short)(from[1] | from[2] << 8), previous = (short)(from[3] | from[4] << 8);
        to[0] = (short)older;
        to[stride] = (short)previous;
        for (int group = 0, index = 2 * stride; group < GroupsPerBlock; group++)
        {
            // Three bytes contain four residuals with six bits each. Shifting by 26 bits and back restores a residual's sign.
            var bits = from[5 + 3 * group] | from[6 + 3 * group] << 8 | from[7 + 3 * group] << 16;
            for (var i = 0; i < 4; i++, bits >>= 6, index += stride)
            {
                var residual = bits << 26 >> 26;
                var sample = Restore(predictor, older, previous, residual << shift);
                older = previous;
                previous = sample;
                to[index] = (short)previous;
            }
        }
    }

    private static int Predict(int predictor, int older, int previous) => predictor switch { 0 => 0, 1 => previous, _ => 2 * previous - older };

    private static int Restore(int predictor, int older, int previous, int residual) =>
        Math.Clamp(Predict(predictor, older, previous) + residual, short.MinValue, short.MaxValue);

    private static long CompressAndGetError(ReadOnlySpan<short> from, int stride, int predictor, int shift, Span<byte> to)
    {
        // A block begins with one byte for the predictor and the shift, and with its first two samples. Each further sample is predicted from the two
        // before it. Only its difference from the prediction (the residual) is stored, divided by 2 for each step of the shift.
        int older = from[0], previous = from[stride];
        to[0] = (byte)(predictor << 4 | shift);
        (to[1], to[2]) = ((byte)older, (byte)(older >> 8));
        (to[3], to[4]) = ((byte)previous, (byte)(previous >> 8));
        long error = 0;
        for (int group = 0, index = 2 * stride; group < GroupsPerBlock; group++)
        {
            var bits = 0;
            for (var i = 0; i < 4; i++, index += stride)
            {
                var residual = from[index] - Predict(predictor, older, previous);
                // Divide the residual by the divisor and round the result.
                var divisor = 1 << shift;
                var storedResidual = Math.Clamp((residual + divisor / 2) >> shift, -MaxResidual - 1, MaxResidual);
                var restored = Restore(predictor, older, previous, storedResidual << shift);
                // The sum of the squared errors tells the caller which predictor and shift lose the least.
                var difference = from[index] - restored;
                error += (long)difference * difference;
                (older, previous) = (previous, restored);
                // Four residuals with six bits each make three bytes.
                bits |= (storedResidual & 0b111111) << (6 * i);
            }
            (to[5 + 3 * group], to[6 + 3 * group], to[7 + 3 * group]) = ((byte)bits, (byte)(bits >> 8), (byte)(bits >> 16));
        }
        return error;
    }
}
