using Lampwarren.Engine.Drawing;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Counts flashes in pictures by the rule of WCAG 2.3.1: a flash is a brightness (or a saturated red) that rises and falls again on a
/// quarter of any area of 341 × 256 pixels.
/// </summary>
/// <param name="red">True counts changes of saturated red, false changes of relative luminance.</param>
internal sealed class FlashMeter(bool red)
{
    /// <summary>The pictures must have this fraction of the game's width and height.</summary>
    public const int Shrink = 2;

    /// <summary>The picture is sampled at spots that are this many design pixels apart. The size of the window is in spots.</summary>
    private const int SampleStep = 8, WindowColumns = 341 / SampleStep, WindowRows = 256 / SampleStep;

    /// <summary>A window becomes brighter or darker when at least this many of its spots do.</summary>
    private const int QuarterOfWindow = WindowColumns * WindowRows / 4;

    private const int Columns = Offscreen.Width / SampleStep, Rows = Offscreen.Height / SampleStep;

    /// <summary>Spots that change within this many seconds belong to the same change.</summary>
    private const float SameChangeSeconds = 0.1f;

    /// <summary>
    /// A change of brightness counts if its darker side is below this. A red is saturated if it has this share of the colour.
    /// </summary>
    private const float DarkestBright = 0.8f, Saturated = 0.8f;

    private static readonly float[] LinearOfByte = [.. Enumerable.Range(0, 256).Select(static v => v / 255f)
        .Select(static c => c <= 0.04045f ? c / 12.92f : MathF.Pow((c + 0.055f) / 1.055f, 2.4f))];

    private readonly Spot[] spots = new Spot[Columns * Rows];
    private readonly Window[] windows = new Window[(Columns - WindowColumns + 1) * (Rows - WindowRows + 1)];

    /// <summary>
    /// Summed-area table from the lower left corner: the number of spots that just became brighter minus those that became darker. When
    /// something only moves, these are equally many and cancel each other out.
    /// </summary>
    private readonly int[] sums = new int[(Columns + 1) * (Rows + 1)];

    private bool hasPicture;

    /// <summary>Smallest change that counts, by the rule: 10 % of the full brightness, or 20 of 320 for red.</summary>
    private float LeastChange => red ? 20f / 320 : 0.1f;

    /// <summary>
    /// Adds the next picture. Returns how often the game flashed within the last second, in the window with most flashes. A flash is a rise
    /// and a fall, so it consists of two turns.
    /// </summary>
    /// <param name="time">Seconds since the beginning of the film.</param>
    public int AddPicture(Texture picture, float time)
    {
        for (var y = 0; y < Rows; y++)
        {
            for (var x = 0; x < Columns; x++)
            {
                ref var spot = ref spots[y * Columns + x];
                UpdateSpot(ref spot, picture[(x * SampleStep + SampleStep / 2) / Shrink, (y * SampleStep + SampleStep / 2) / Shrink], time);
                var change = spot.IsRising ? 1 : -1;
                AddToSums(x, y, time - spot.TurnedAt < SameChangeSeconds ? change : 0);
            }
        }
        hasPicture = true;
        return FindMostTurns(time) / 2;
    }

    /// <summary>
    /// Returns how often the brightness turned within the last second, in the window with most turns. A window turns when it became brighter
    /// and now a quarter of its spots become darker, or the other way round.
    /// </summary>
    private int FindMostTurns(float time)
    {
        var mostTurns = 0;
        for (var y = 0; y + WindowRows <= Rows; y++)
        {
            for (var x = 0; x + WindowColumns <= Columns; x++)
            {
                ref var window = ref windows[y * (Columns - WindowColumns + 1) + x];
                window.TurnTimes ??= new Queue<float>();
                // The sum is positive when more spots became brighter than darker.
                var sum = SumWindow(x, y);
                var spotsInOtherDirection = window.IsRising ? -sum : sum;
                if (spotsInOtherDirection >= QuarterOfWindow)
                {
                    window.IsRising = !window.IsRising;
                    window.TurnTimes.Enqueue(time);
                }
                while (window.TurnTimes.TryPeek(out var first) && time - first >= 1) window.TurnTimes.Dequeue();
                mostTurns = Math.Max(mostTurns, window.TurnTimes.Count);
            }
        }
        return mostTurns;
    }

    /// <summary>
    /// Follows the brightness (or red) of a spot, and notes when it turns: when it moves back from its last extreme by at least
    /// <see cref="LeastChange"/>. A change only counts if one of its two values is dark. For red, one of them must be saturated.
    /// </summary>
    private void UpdateSpot(ref Spot spot, Pixel pixel, float time)
    {
        var (r, g, b) = (LinearOfByte[pixel.R], LinearOfByte[pixel.G], LinearOfByte[pixel.B]);
        var value = red ? MathF.Max(r - g - b, 0) : 0.2126f * r + 0.7152f * g + 0.0722f * b;
        var isDarkOrSaturated = red ? r >= Saturated * (r + g + b) && r > 0 : value < DarkestBright;
        var isNewExtreme = !hasPicture || (spot.IsRising ? value >= spot.Extreme : value <= spot.Extreme);
        if (isNewExtreme)
        {
            (spot.Extreme, spot.IsExtremeDarkOrSaturated) = (value, isDarkOrSaturated);
            return;
        }
        if (MathF.Abs(value - spot.Extreme) < LeastChange || !(isDarkOrSaturated || spot.IsExtremeDarkOrSaturated)) return;
        (spot.IsRising, spot.Extreme, spot.IsExtremeDarkOrSaturated, spot.TurnedAt) = (!spot.IsRising, value, isDarkOrSaturated, time);
    }

    /// <summary>Continues the summed-area table with the change of one spot: 1 for brighter, −1 for darker, or 0.</summary>
    private void AddToSums(int x, int y, int change)
    {
        const int Line = Columns + 1;
        var at = (y + 1) * Line + x + 1;
        sums[at] = change + sums[at - 1] + sums[at - Line] - sums[at - Line - 1];
    }

    /// <summary>Returns the sum of all changes in the window whose lower left spot this is.</summary>
    private int SumWindow(int x, int y)
    {
        const int Line = Columns + 1;
        var (low, high) = (y * Line + x, (y + WindowRows) * Line + x);
        return sums[high + WindowColumns] - sums[high] - sums[low + WindowColumns] + sums[low];
    }

    private struct Spot
    {
        public bool IsRising, IsExtremeDarkOrSaturated;

        /// <summary>Highest value since the spot began to rise, or lowest since it began to fall.</summary>
        public float Extreme;

        public float TurnedAt;
    }

    private struct Window
    {
        public bool IsRising;
        public Queue<float> TurnTimes;
    }
}
