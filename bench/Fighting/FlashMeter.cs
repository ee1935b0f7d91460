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

    private float LeastChange => red ? 20f / 320 : 0.1f;

    /// <summary>Adds the next picture and returns the flashes of the last second, in the window that has most of them.</summary>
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
    /// Returns how often the brightness turned within the last second, in the window with most turns. A window turns when a quarter of
    /// its spots change in the other direction.
    /// </summary>
    private int FindMostTurns(float time)
    {
        var most = 0;
        for (var y = 0; y + WindowRows <= Rows; y++)
        {
            for (var x = 0; x + WindowColumns <= Columns; x++)
            {
                ref var window = ref windows[y * (Columns - WindowColumns + 1) + x];
                window.TurnTimes ??= new Queue<float>();
                if (SumWindow(x, y) * (window.IsRising ? -4 : 4) >= WindowColumns * WindowRows)
                {
                    window.IsRising = !window.IsRising;
                    window.TurnTimes.Enqueue(time);
                }
                while (window.TurnTimes.TryPeek(out var first) && time - first >= 1) window.TurnTimes.Dequeue();
                most = Math.Max(most, window.TurnTimes.Count);
            }
        }
        return most;
    }

    /// <summary>Follows the brightness of a spot. It turns when it moves back far enough from its last extreme.</summary>
    private void UpdateSpot(ref Spot spot, Pixel pixel, float time)
    {
        var (r, g, b) = (LinearOfByte[pixel.R], LinearOfByte[pixel.G], LinearOfByte[pixel.B]);
        var value = red ? MathF.Max(r - g - b, 0) : 0.2126f * r + 0.7152f * g + 0.0722f * b;
        var counts = red ? r >= Saturated * (r + g + b) && r > 0 : value < DarkestBright;
        // Remember the most extreme value since the last turn.
        if (!hasPicture || (spot.IsRising ? value >= spot.Extreme : value <= spot.Extreme))
        {
            (spot.Extreme, spot.CanCount) = (value, counts);
            return;
        }
        if (MathF.Abs(value - spot.Extreme) < LeastChange || !(counts || spot.CanCount)) return;
        (spot.IsRising, spot.Extreme, spot.CanCount, spot.TurnedAt) = (!spot.IsRising, value, counts, time);
    }

    private void AddToSums(int x, int y, int change)
    {
        const int Line = Columns + 1;
        var at = (y + 1) * Line + x + 1;
        sums[at] = change + sums[at - 1] + sums[at - Line] - sums[at - Line - 1];
    }

    private int SumWindow(int x, int y)
    {
        const int Line = Columns + 1;
        var (low, high) = (y * Line + x, (y + WindowRows) * Line + x);
        return sums[high + WindowColumns] - sums[high] - sums[low + WindowColumns] + sums[low];
    }

    private struct Spot
    {
        public bool IsRising, CanCount;
        public float Extreme, TurnedAt;
    }

    private struct Window
    {
        public bool IsRising;
        public Queue<float> TurnTimes;
    }
}
