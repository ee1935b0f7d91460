namespace Lampwarren.Engine.Audio;

/// <summary>
/// Packs samples of 16 bits to a little more than six. Each sample is guessed from the two before it, and only what the
/// guess missed is kept, in steps as fine as the largest miss of its block allows: what is lost stays 40 to 60 dB below
/// what sounds. A block stands for itself, so playing can begin at any.
/// </summary>
internal static class SamplePacker
{
    /// <summary>Samples in a block of one channel.</summary>
    public const int Block = 2 + 4 * Fours;

    /// <summary>A byte for guess and step, two samples as they are, and three bytes for each four of the others.</summary>
    public const int Bytes = 1 + 2 * 2 + 3 * Fours;

    private const int Fours = 16, Guesses = 3, Most = 31;

    /// <summary>Packs the block of one channel; <paramref name="apart"/> from sample to sample.</summary>
    public static void Pack(ReadOnlySpan<short> from, int apart, Span<byte> to)
    {
        Span<byte> trial = stackalloc byte[Bytes];
        var least = long.MaxValue;
        for (var guess = 0; guess < Guesses; guess++)
        {
            // The finest steps that reach the largest miss; a little finer may serve the others better.
            var reach = 0;
            for (var i = 2; i < Block; i++)
            {
                var miss = from[i * apart] - Guess(guess, from[(i - 2) * apart], from[(i - 1) * apart]);
                while (Math.Abs(miss) >> reach > Most) reach++;
            }
            for (var step = Math.Max(0, reach - 1); step <= reach + 1; step++)
            {
                var error = Try(from, apart, guess, step, trial);
                if (error >= least) continue;
                least = error;
                trial.CopyTo(to);
            }
        }
    }

    public static void Unpack(ReadOnlySpan<byte> from, Span<short> to, int apart)
    {
        int guess = from[0] >> 4, step = from[0] & 15;
        int older = (short)(from[1] | from[2] << 8), old = (short)(from[3] | from[4] << 8);
        to[0] = (short)older;
        to[apart] = (short)old;
        for (int four = 0, at = 2 * apart; four < Fours; four++)
        {
            var bits = from[5 + 3 * four] | from[6 + 3 * four] << 8 | from[7 + 3 * four] << 16;
            for (var i = 0; i < 4; i++, bits >>= 6, at += apart)
            {
                (older, old) = (old, Next(guess, older, old, bits << 26 >> 26 << step));
                to[at] = (short)old;
            }
        }
    }

    private static int Guess(int guess, int older, int old) => guess switch { 0 => 0, 1 => old, _ => 2 * old - older };

    private static int Next(int guess, int older, int old, int miss) =>
        Math.Clamp(Guess(guess, older, old) + miss, short.MinValue, short.MaxValue);

    /// <summary>Returns the squared error that remains.</summary>
    private static long Try(ReadOnlySpan<short> from, int apart, int guess, int step, Span<byte> to)
    {
        int older = from[0], old = from[apart];
        to[0] = (byte)(guess << 4 | step);
        to[1] = (byte)older;
        to[2] = (byte)(older >> 8);
        to[3] = (byte)old;
        to[4] = (byte)(old >> 8);
        long error = 0;
        for (int four = 0, at = 2 * apart; four < Fours; four++)
        {
            var bits = 0;
            for (var i = 0; i < 4; i++, at += apart)
            {
                var miss = from[at] - Guess(guess, older, old);
                var kept = Math.Clamp((miss + (1 << step >> 1)) >> step, -Most - 1, Most);
                (older, old) = (old, Next(guess, older, old, kept << step));
                error += (long)(from[at] - old) * (from[at] - old);
                bits |= (kept & 63) << (6 * i);
            }
            (to[5 + 3 * four], to[6 + 3 * four], to[7 + 3 * four]) = ((byte)bits, (byte)(bits >> 8), (byte)(bits >> 16));
        }
        return error;
    }
}
