using Lampwarren.Engine.Drawing;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Counts flashes in pictures by the rule of WCAG 2.3.1: a flash is a brightness (or a saturated red) that rises and falls again on a
/// quarter of any area of 341 × 256 pixels.
/// </summary>
/// <param name="measuresRed">True counts changes of saturated red, false changes of relative luminance.</param>
internal sealed class FlashMeter(bool measuresRed)
{
    // Each spot of the picture becomes brighter and darker in turn. A reversal is when it changes from one to the other. A window is an area of
    // 341 × 256 pixels. It reverses when a quarter of its spots do so at about the same time. Two reversals are a flash.

    /// <summary>The pictures must have this fraction of the game's width and height.</summary>
    public const int Shrink = 2;

    /// <summary>The picture is sampled at spots that are this many design pixels apart. The size of the window is in spots.</summary>
    private const int SampleStep = 8, WindowColumns = 341 / SampleStep, WindowRows = 256 / SampleStep;
    private const int QuarterOfWindow = WindowColumns * WindowRows / 4;
    private const int Columns = Offscreen.Width / SampleStep, Rows = Offscreen.Height / SampleStep, TableColumns = Columns + 1;

    /// <summary>Spots that change within this many seconds belong to the same change.</summary>
    private const float MaxSecondsWithinOneChange = 0.1f;

    /// <summary>Linear brightness, from 0 to 1, for each value of a colour channel.</summary>
    private static readonly float[] LinearBrightnessByByte = [.. Enumerable.Range(0, 256).Select(static v => v / 255f)
        .Select(static c => c <= 0.04045f ? c / 12.92f : MathF.Pow((c + 0.055f) / 1.055f, 2.4f))];

    private readonly Spot[] spots = new Spot[Columns * Rows];
    private readonly Window[] windows = new Window[(Columns - WindowColumns + 1) * (Rows - WindowRows + 1)];

    /// <summary>
    /// Summed-area table from the lower left corner: the number of spots that just became brighter minus those that became darker. When
    /// something only moves, these are equally many and cancel each other out. The first column and row are 0.
    /// </summary>
    private readonly int[] summedAreaTable = new int[TableColumns * (Rows + 1)];
    private bool hasPicture;

    /// <summary>Smallest change that counts, by the rule: 10 % of the full brightness, or 20 of 320 for red.</summary>
    private float MinCountedChange => measuresRed ? 20f / 320 : 0.1f;

    /// <summary>Adds the next picture. Returns how often the game flashed within the last second, in the window with most flashes.</summary>
    /// <param name="time">Seconds since the beginning of the film.</param>
    public int AddPictureAndCountFlashes(Texture picture, float time)
    {
        for (var y = 0; y < Rows; y++)
        {
            for (var x = 0; x < Columns; x++)
            {
                ref var spot = ref spots[y * Columns + x];
                UpdateSpot(ref spot, picture[(x * SampleStep + SampleStep / 2) / Shrink, (y * SampleStep + SampleStep / 2) / Shrink], time);
                var hasJustReversed = time - spot.LastReversalTime < MaxSecondsWithinOneChange;
                var change = spot.IsRising ? 1 : -1;
                AddToSummedAreaTable(x, y, hasJustReversed ? change : 0);
            }
        }
        hasPicture = true;
        return CountMostReversals(time) / 2;
    }

    /// <summary>Returns how often the brightness reversed within the last second, in the window with most reversals.</summary>
    private int CountMostReversals(float time)
    {
        var mostReversals = 0;
        for (var y = 0; y + WindowRows <= Rows; y++)
        {
            for (var x = 0; x + WindowColumns <= Columns; x++)
            {
                ref var window = ref windows[y * (Columns - WindowColumns + 1) + x];
                window.ReversalTimes ??= new Queue<float>();
                // The sum is positive when more spots became brighter than darker.
                var sum = SumWindow(x, y);
                var spotsInOtherDirection = window.IsRising ? -sum : sum;
                if (spotsInOtherDirection >= QuarterOfWindow)
                {
                    window.IsRising = !window.IsRising;
                    window.ReversalTimes.Enqueue(time);
                }
                while (window.ReversalTimes.TryPeek(out var first) && time - first >= 1) window.ReversalTimes.Dequeue();
                mostReversals = Math.Max(mostReversals, window.ReversalTimes.Count);
            }
        }
        return mostReversals;
    }

    /// <summary>
    /// Follows the brightness (or the redness) of a spot, and notes when it reverses: when it moves back from its last extreme by at least
    /// <see cref="MinCountedChange"/>. A change only counts if one of its two values is dark. For red, one of them must be saturated.
    /// </summary>
    private void UpdateSpot(ref Spot spot, Pixel pixel, float time)
    {
        const float MaxDarkBrightness = 0.8f, MinShareOfSaturatedRed = 0.8f;
        var (r, g, b) = (LinearBrightnessByByte[pixel.R], LinearBrightnessByByte[pixel.G], LinearBrightnessByByte[pixel.B]);
        var value = measuresRed ? MathF.Max(r - g - b, 0) : 0.2126f * r + 0.7152f * g + 0.0722f * b;
        var isDarkOrSaturated = measuresRed ? r >= MinShareOfSaturatedRed * (r + g + b) && r > 0 : value < MaxDarkBrightness;
        // While a spot goes on in the same direction, only remember how far it has come.
        var isNewExtreme = !hasPicture || (spot.IsRising ? value >= spot.ExtremeValue : value <= spot.ExtremeValue);
        if (isNewExtreme)
        {
            (spot.ExtremeValue, spot.WasExtremeDarkOrSaturated) = (value, isDarkOrSaturated);
            return;
        }
        var isLargeEnough = MathF.Abs(value - spot.ExtremeValue) >= MinCountedChange;
        if (!isLargeEnough || !(isDarkOrSaturated || spot.WasExtremeDarkOrSaturated)) return;
        (spot.IsRising, spot.ExtremeValue, spot.WasExtremeDarkOrSaturated, spot.LastReversalTime) = (!spot.IsRising, value, isDarkOrSaturated, time);
    }

    /// <summary>Continues the summed-area table with the change of one spot: 1 for brighter, −1 for darker, or 0.</summary>
    private void AddToSummedAreaTable(int x, int y, int change)
    {
        var at = (y + 1) * TableColumns + x + 1;
        summedAreaTable[at] = change + summedAreaTable[at - 1] + summedAreaTable[at - TableColumns] - summedAreaTable[at - TableColumns - 1];
    }

    private int SumWindow(int x, int y)
    {
        var (low, high) = (y * TableColumns + x, (y + WindowRows) * TableColumns + x);
        return summedAreaTable[high + WindowColumns] - summedAreaTable[high] - summedAreaTable[low + WindowColumns] + summedAreaTable[low];
    }

    private struct Spot
    {
        public bool IsRising;
        /// <summary>Highest value since the spot began to rise, or lowest since it began to fall.</summary>
        public float ExtremeValue;
        public bool WasExtremeDarkOrSaturated;
        public float LastReversalTime;
    }

    private struct Window
    {
        public bool IsRising;
        public Queue<float> ReversalTimes;
    }
}
