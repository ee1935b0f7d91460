using Lampwarren.Engine.Drawing;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Counts flashes in pictures by the rule of WCAG 2.3.1: a flash is a brightness (or a saturated red) that rises and falls again on a
/// quarter of any area of 341 × 256 pixels.
/// </summary>
/// <param name="measuresRed">True counts changes of saturated red, false changes of relative luminance.</param>
internal sealed class ScreenFlashMeter(bool measuresRed)
{
    // Each sample point of the picture becomes brighter and darker in turn. A reversal is when it changes from one to the other. An area
    // reverses when a quarter of its points do so at about the same time. Two reversals are a flash.

    /// <summary>Pictures must have the width and height of the game, divided by this.</summary>
    public const int PictureShrinkFactor = 2;

    /// <summary>Size of an area, and distance between two sample points. In design pixels.</summary>
    private const int AreaWidthPx = 341, AreaHeightPx = 256, SampleSpacingPx = 8;
    /// <summary>Columns and rows of sample points, first in an area and then in the whole picture.</summary>
    private const int AreaColumns = AreaWidthPx / SampleSpacingPx, AreaRows = AreaHeightPx / SampleSpacingPx;
    private const int SampleColumns = Offscreen.WidthPx / SampleSpacingPx, SampleRows = Offscreen.HeightPx / SampleSpacingPx;
    private const int ReversalsPerFlash = 2, SamplesInQuarterOfArea = AreaColumns * AreaRows / 4;

    /// <summary>Points that change within this many seconds belong to the same change.</summary>
    private const float MaxSecondsBetweenPointReversals = 0.1f;

    /// <summary>Smallest changes that count by the rule: 10 % of the full brightness, or for red, 20 on a scale from 0 to 320.</summary>
    private const float MinLuminanceChange = 0.1f, MinRednessChange = 20f / 320;

    /// <summary>Linear brightness, from 0 to 1, for each value of a colour channel.</summary>
    private static readonly float[] LinearBrightnessByByte = [.. Enumerable.Range(0, 256).Select(static v => v / 255f)
        .Select(static c => c <= 0.04045f ? c / 12.92f : MathF.Pow((c + 0.055f) / 1.055f, 2.4f))];

    private readonly SamplePoint[] samplePoints = new SamplePoint[SampleColumns * SampleRows];
    private readonly ScreenArea[] screenAreas = new ScreenArea[(SampleColumns - AreaColumns + 1) * (SampleRows - AreaRows + 1)];

    private const int TableColumns = SampleColumns + 1;
    /// <summary>
    /// Summed-area table from the lower left corner: the number of points that just became brighter minus those that became darker. When
    /// something only moves, these are equally many and cancel each other out. The first column and row are 0.
    /// </summary>
    private readonly int[] summedAreaTable = new int[TableColumns * (SampleRows + 1)];
    private bool hasPreviousPicture;

    private float MinMeasuredChange => measuresRed ? MinRednessChange : MinLuminanceChange;

    /// <summary>Adds the next picture. Returns how often the game flashed within the last second, in the area with most flashes.</summary>
    /// <param name="time">Seconds since the beginning of the film.</param>
    public int AddPictureAndCountFlashes(Texture picture, float time)
    {
        for (var y = 0; y < SampleRows; y++)
        {
            for (var x = 0; x < SampleColumns; x++)
            {
                ref var point = ref samplePoints[y * SampleColumns + x];
                // The middle of the sample's square, in design pixels.
                var (middleX, middleY) = (x * SampleSpacingPx + SampleSpacingPx / 2, y * SampleSpacingPx + SampleSpacingPx / 2);
                UpdateSamplePoint(ref point, picture[middleX / PictureShrinkFactor, middleY / PictureShrinkFactor], time);
                var hasJustReversed = time - point.LastBrightnessReversalTime < MaxSecondsBetweenPointReversals;
                var newDirection = point.IsGettingBrighter ? 1 : -1;
                AddToSummedAreaTable(x, y, hasJustReversed ? newDirection : 0);
            }
        }
        hasPreviousPicture = true;
        return CountReversalsInWorstArea(time) / ReversalsPerFlash;
    }

    private int CountReversalsInWorstArea(float time)
    {
        var mostReversals = 0;
        for (var y = 0; y + AreaRows <= SampleRows; y++)
        {
            for (var x = 0; x + AreaColumns <= SampleColumns; x++)
            {
                ref var area = ref screenAreas[y * (SampleColumns - AreaColumns + 1) + x];
                area.BrightnessReversalTimes ??= new Queue<float>();
                // An area that was getting brighter reverses when enough of its points become darker, and the other way round.
                var brighterMinusDarkerPoints = CountBrighterMinusDarkerPoints(x, y);
                var reversedPoints = area.IsGettingBrighter ? -brighterMinusDarkerPoints : brighterMinusDarkerPoints;
                if (reversedPoints >= SamplesInQuarterOfArea)
                {
                    area.IsGettingBrighter = !area.IsGettingBrighter;
                    area.BrightnessReversalTimes.Enqueue(time);
                }
                // Only count the reversals of the last second.
                while (area.BrightnessReversalTimes.TryPeek(out var first) && time - first >= 1) area.BrightnessReversalTimes.Dequeue();
                mostReversals = Math.Max(mostReversals, area.BrightnessReversalTimes.Count);
            }
        }
        return mostReversals;
    }

    /// <summary>
    /// Follows the brightness (or the redness) of a point. The point reverses when this value has moved back from its last extreme by at least
    /// <see cref="MinMeasuredChange"/>, and the point is dark (or a saturated red) before or after the change.
    /// </summary>
    private void UpdateSamplePoint(ref SamplePoint point, Pixel pixel, float time)
    {
        const float MaxDarkBrightness = 0.8f, MinShareOfSaturatedRed = 0.8f;
        var (r, g, b) = (LinearBrightnessByByte[pixel.R], LinearBrightnessByByte[pixel.G], LinearBrightnessByByte[pixel.B]);
        var value = measuresRed ? MathF.Max(r - g - b, 0) : 0.2126f * r + 0.7152f * g + 0.0722f * b;
        var isDarkOrSaturatedRed = measuresRed ? r >= MinShareOfSaturatedRed * (r + g + b) && r > 0 : value < MaxDarkBrightness;
        // A point that is still getting brighter, or still getting darker, hasn't reversed.
        var isNewExtreme = !hasPreviousPicture || (point.IsGettingBrighter ? value >= point.LastExtremeBrightness : value <= point.LastExtremeBrightness);
        var isLargeEnough = MathF.Abs(value - point.LastExtremeBrightness) >= MinMeasuredChange;
        var hasReversed = !isNewExtreme && isLargeEnough && (isDarkOrSaturatedRed || point.WasExtremeDarkOrSaturatedRed);
        if (hasReversed) (point.IsGettingBrighter, point.LastBrightnessReversalTime) = (!point.IsGettingBrighter, time);
        // The value after a reversal is the first extreme in the new direction.
        if (isNewExtreme || hasReversed) (point.LastExtremeBrightness, point.WasExtremeDarkOrSaturatedRed) = (value, isDarkOrSaturatedRed);
    }

    /// <summary>Continues the summed-area table with the change of one point: 1 for brighter, −1 for darker, or 0.</summary>
    private void AddToSummedAreaTable(int x, int y, int change)
    {
        var at = (y + 1) * TableColumns + x + 1;
        summedAreaTable[at] = change + summedAreaTable[at - 1] + summedAreaTable[at - TableColumns] - summedAreaTable[at - TableColumns - 1];
    }

    private int CountBrighterMinusDarkerPoints(int x, int y)
    {
        var (low, high) = (y * TableColumns + x, (y + AreaRows) * TableColumns + x);
        return summedAreaTable[high + AreaColumns] - summedAreaTable[high] - summedAreaTable[low + AreaColumns] + summedAreaTable[low];
    }

    private struct SamplePoint
    {
        public bool IsGettingBrighter;
        /// <summary>Highest brightness (or redness) since the point began to get brighter, or lowest since it began to get darker.</summary>
        public float LastExtremeBrightness;
        public bool WasExtremeDarkOrSaturatedRed;
        public float LastBrightnessReversalTime;
    }

    private struct ScreenArea
    {
        public bool IsGettingBrighter;
        public Queue<float> BrightnessReversalTimes;
    }
}
