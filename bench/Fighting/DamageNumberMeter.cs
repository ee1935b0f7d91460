using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Watches the damage numbers of a fight. It measures how long each could be read, how far it was from its monster, and how often numbers
/// covered health bars or the "!" above monsters that prepare an attack.
/// </summary>
internal sealed class DamageNumberMeter : IDisposable
{
    private const int FramesNeededToRead = 12;

    /// <summary>Numbers with less opacity hide nothing and can't be read.</summary>
    private const float MinVisibleOpacity = 0.4f;

    private readonly IReadOnlyList<Monster> enemies;
    private readonly Dictionary<FieldNumber, NumberMeasurement> measurementByNumber = [];
    /// <summary>For each new number: position of the head of the monster that was hit.</summary>
    private readonly Dictionary<FieldNumber, Vector2> monsterHeadByNewNumber = [];
    /// <summary>Measurements of the numbers that have disappeared. The distances are from the monster's head, in cells.</summary>
    private readonly List<int> readableFramesPerNumber = [];
    private readonly List<float> largestDistancesFromMonster = [];
    private readonly List<FieldNumber> visibleNumbers = [];
    private readonly List<TextView> enemyTexts = [];
    private readonly CoverageByNumbers attackAlertCoverage = new(), healthBarCoverage = new();

    public DamageNumberMeter(IReadOnlyList<Monster> enemies)
    {
        this.enemies = enemies;
        Monster.Damaged += OnMonsterDamaged;
    }

    public int VisibleNumberCount => visibleNumbers.Count;

    public void Dispose() => Monster.Damaged -= OnMonsterDamaged;

    /// <summary>Notes for each visible number whether it can be read, and what the numbers cover. Call it after each frame.</summary>
    public void MeasureFrame()
    {
        FindVisibleNumbers();
        foreach (var gone in measurementByNumber.Keys.Where(n => !visibleNumbers.Contains(n)).ToArray())
        {
            AddToResults(measurementByNumber[gone]);
            measurementByNumber.Remove(gone);
        }
        foreach (var number in visibleNumbers) UpdateMeasurement(number);
        // UpdateMeasurement has copied these positions. Forget them, otherwise the next hit shown by the same number object would be ignored.
        monsterHeadByNewNumber.Clear();
        foreach (var enemy in enemies)
        {
            if (enemy.View is not { hpBg: { } healthBar }) continue;
            if (healthBar.IsRunning) CountIfCoveredByNumbers(healthBar.Bounds, healthBarCoverage);
            enemyTexts.Clear();
            enemy.Object.GetAllInSelfOrChildren(enemyTexts);
            if (enemyTexts.Find(static w => w.Object.Name == "Alert") is { IsRunning: true } alert)
                CountIfCoveredByNumbers(alert.Bounds, attackAlertCoverage);
        }
    }

    public string FinishAndDescribeResults()
    {
        // Count the numbers that are still visible as if they disappeared now.
        foreach (var measurement in measurementByNumber.Values) AddToResults(measurement);
        measurementByNumber.Clear();
        readableFramesPerNumber.Sort();
        largestDistancesFromMonster.Sort();
        var count = readableFramesPerNumber.Count;
        if (count == 0) return "no numbers";
        var distances = largestDistancesFromMonster;
        var distanceText = distances.Count == 0 ? "" : $"cells from the monster's head: median {GetPercentile(distances, 50):0.0}, "
            + $"90th percentile {GetPercentile(distances, 90):0.0}, maximum {distances[^1]:0.0}; ";
        var tooShort = readableFramesPerNumber.Count(static frames => frames < FramesNeededToRead);
        var alwaysCovered = readableFramesPerNumber.Count(static frames => frames == 0);
        var (medianSeconds, lowSeconds) = (GetPercentile(readableFramesPerNumber, 50) / 60f, GetPercentile(readableFramesPerNumber, 10) / 60f);
        return $"{count,4} numbers, {tooShort,3} too short to read, {alwaysCovered,3} always covered; "
            + $"readable for {medianSeconds:0.00} s (median), {lowSeconds:0.00} s (10th percentile); {distanceText}"
            + $"\"!\" covered for {attackAlertCoverage.CoveredPercent,3} % of the time, health bars for {healthBarCoverage.CoveredPercent,3} %";
    }

    private static T GetPercentile<T>(List<T> sortedValues, int percent) => sortedValues[sortedValues.Count * percent / 100];

    /// <summary>True when one number covers the other, or when both are so close in a row that they look like a single one.</summary>
    private static bool CantBeToldApart(FieldNumber a, FieldNumber b)
    {
        var (first, second, artPixel) = (GetDigitsRect(a), GetDigitsRect(b), MathF.Min(a.CellsPerDigitPx, b.CellsPerDigitPx));
        var areInRow = MathF.Abs(first.Center.Y - second.Center.Y) < 4 * artPixel;
        // A negative gap means that they overlap.
        var gapX = MathF.Max(first.Left - second.Right, second.Left - first.Right);
        var gapY = MathF.Max(first.Bottom - second.Top, second.Bottom - first.Top);
        // Numbers in a row need a gap of four art pixels, otherwise they look like one number. Others may overlap by one art pixel.
        var neededGapX = areInRow ? 4 * artPixel : -artPixel;
        var neededGapY = -artPixel;
        return gapX < neededGapX && gapY < neededGapY;
    }

    private static float GetArea(in Rect rect) => rect.Width * rect.Height;

    /// <summary>Returns the area of the digits without their outline.</summary>
    private static Rect GetDigitsRect(FieldNumber number) => number.Bounds.Grow(-2 * number.CellsPerDigitPx);

    private void FindVisibleNumbers()
    {
        visibleNumbers.Clear();
        FieldText.Instance!.Object.GetAllInSelfOrChildren(visibleNumbers);
        visibleNumbers.RemoveAll(static n => !n.IsRunning);
    }

    /// <summary>Finds the number that belongs to this hit: a new one with the right text that isn't assigned yet.</summary>
    private void OnMonsterDamaged(Monster enemy, int amount, bool big)
    {
        FindVisibleNumbers();
        if (visibleNumbers.Find(n => !monsterHeadByNewNumber.ContainsKey(n) && IsNewNumber(n) && n.Text.TrimEnd('!') == amount.ToString()) is { } number)
            monsterHeadByNewNumber[number] = enemy.Position + new Vector2(0, enemy.Height);
    }

    /// <summary>True when a number object shows a new hit. The objects are used again, and each new number starts larger.</summary>
    private bool IsNewNumber(FieldNumber number) =>
        !measurementByNumber.TryGetValue(number, out var last) || last.Text != number.Text || number.CellsPerDigitPx > 1.2f * last.UnitsPerDigitPx;

    private void UpdateMeasurement(FieldNumber number)
    {
        if (IsNewNumber(number))
        {
            // The object may have shown an earlier number, whose measurement is complete now.
            if (measurementByNumber.TryGetValue(number, out var old)) AddToResults(old);
            measurementByNumber[number] = new() { MonsterHeadPosition = monsterHeadByNewNumber.TryGetValue(number, out var head) ? head : null };
        }
        var isReadable = number.Color.A > MinVisibleOpacity
            && !visibleNumbers.Exists(other => other != number && other.Color.A > MinVisibleOpacity && CantBeToldApart(number, other));
        var measurement = measurementByNumber[number];
        (measurement.Text, measurement.UnitsPerDigitPx) = (number.Text, number.CellsPerDigitPx);
        if (isReadable) measurement.ReadableFrames++;
        if (measurement.MonsterHeadPosition is not { } from) return;
        measurement.LargestDistanceFromMonster = MathF.Max(measurement.LargestDistanceFromMonster, Vector2.Distance(number.Object.WorldPosition, from));
    }

    /// <summary>Counts a frame in which a "!" or a health bar is visible, and whether numbers cover it.</summary>
    private void CountIfCoveredByNumbers(Rect alertOrHealthBar, CoverageByNumbers coverage)
    {
        const float MinCoveredShare = 0.25f;
        coverage.VisibleFrames++;
        var minCoveredArea = MinCoveredShare * GetArea(alertOrHealthBar);
        var isCovered = visibleNumbers.Exists(n => n.Color.A > MinVisibleOpacity && GetArea(GetDigitsRect(n).Intersect(alertOrHealthBar)) > minCoveredArea);
        if (isCovered) coverage.CoveredFrames++;
    }

    private void AddToResults(NumberMeasurement measurement)
    {
        readableFramesPerNumber.Add(measurement.ReadableFrames);
        if (measurement.MonsterHeadPosition != null) largestDistancesFromMonster.Add(measurement.LargestDistanceFromMonster);
    }

    private sealed class NumberMeasurement
    {
        public string Text = "";
        public float UnitsPerDigitPx;
        public int ReadableFrames;
        /// <summary>Position of the monster's head at the hit. Null if the monster isn't known.</summary>
        public Vector2? MonsterHeadPosition;
        public float LargestDistanceFromMonster;
    }

    /// <summary>Number of frames in which something was visible, and in which numbers covered it.</summary>
    private sealed class CoverageByNumbers
    {
        public int VisibleFrames, CoveredFrames;
        public int CoveredPercent => VisibleFrames == 0 ? 0 : (int)MathF.Round(100f * CoveredFrames / VisibleFrames);
    }
}
