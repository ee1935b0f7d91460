namespace Lampwarren.Game.World;

/// <summary>
/// The random numbers of everything that is generated. Each depends on the seed, a cell and a channel; each kind of decision has
/// its own channel. Saves identify broken cells only by their position, so a seed must always generate exactly the same cave.
/// Don't even change the order of the operations below, because that would change how results are rounded.
/// </summary>
public sealed class WorldNoise(int seed)
{
    private const double HashFactorX = 374761393.0, HashFactorY = 668265263.0, HashFactorChannel = 1442695041.0;
    private const double TwoToThe32 = 4294967296.0, TwoToThe63 = 9223372036854775808.0;

    public int Seed { get; } = seed;

    /// <summary>Returns a number in [0, 1) for a cell.</summary>
    public double Hash(int x, int y, int channel) => MixBits(x * HashFactorX + y * HashFactorY + GetChannelHashTerm(channel));

    /// <summary>Returns smooth noise in [0, 1]. At whole coordinates it equals <see cref="Hash"/>.</summary>
    public double Value(double x, double y, int channel)
    {
        double x0 = Math.Floor(x), y0 = Math.Floor(y);
        int ix = (int)x0, iy = (int)y0;
        double fx = x - x0, fy = y - y0;
        // Each point with whole coordinates has a random number. Any other point blends the numbers of the four corners around it.
        // sx and sy are the weights of the right and the upper corners. They change smoothly, so that no edge is seen at whole coordinates.
        double sx = fx * fx * (3 - 2 * fx), sy = fy * fy * (3 - 2 * fy);

        // This is the same as calling Hash for the four corners, but faster, because products that they share are calculated only once.
        double left = ix * HashFactorX, right = (ix + 1) * HashFactorX;
        double low = iy * HashFactorY, high = (iy + 1) * HashFactorY, channelTerm = GetChannelHashTerm(channel);
        double lowerLeft = MixBits(left + low + channelTerm), lowerRight = MixBits(right + low + channelTerm);
        double upperLeft = MixBits(left + high + channelTerm), upperRight = MixBits(right + high + channelTerm);
        return (1 - sy) * (lowerLeft + sx * (lowerRight - lowerLeft)) + sy * (upperLeft + sx * (upperRight - upperLeft));
    }

    /// <summary>Returns two octaves of <see cref="Value"/> added up. The finer one uses the channel + 7.</summary>
    public double Fbm(double x, double y, int channel) => Value(x, y, channel) * 0.65 + Value(x * 2.1, y * 2.1, channel + 7) * 0.35;

    /// <summary>Like <see cref="Hash"/>, but independent of the seed.</summary>
    public static float JsHash(int x, int y, int channel) => (float)MixBits(x * HashFactorX + y * HashFactorY + channel * HashFactorChannel);

    /// <summary>Returns the whole part of a number modulo 2³² as a signed integer, or 0 for infinities and NaN.</summary>
    public static int ToInt32(double value)
    {
        if (Math.Abs(value) < TwoToThe63) return unchecked((int)(long)value);
        if (!double.IsFinite(value)) return 0;
        return unchecked((int)(uint)(value + Math.Floor(value / TwoToThe32) * -TwoToThe32));
    }

    // With large seeds this product is rounded. Caves depend on that rounding, so keep the calculation as it is.
    private double GetChannelHashTerm(int channel) => ((double)channel + Seed) * HashFactorChannel;

    // A plain conversion gives the same result as ToInt32 here, because the sum of the terms for cell, channel and seed always stays below 2⁶³.
    private static double MixBits(double value)
    {
        var h = unchecked((uint)double.ConvertToIntegerNative<long>(value));
        h ^= h >> 13;
        h *= 1274126177;
        h ^= h >> 16;
        return h / TwoToThe32;
    }
}
