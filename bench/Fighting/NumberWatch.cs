using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Watches the damage numbers of a fight. It measures for how long each could be read, how far it was from its monster, and for which
/// share of the time numbers covered the "!" and the health bars of monsters.
/// </summary>
internal sealed class NumberWatch : IDisposable
{
    /// <summary>Frames that a player needs to read a number.</summary>
    private const int ReadingFrames = 12;

    /// <summary>Numbers with less opacity hide nothing and can't be read.</summary>
    private const float VisibleOpacity = 0.4f;

    /// <summary>A "!" or a health bar counts as covered when more than this share of its area is.</summary>
    private const float CoveredShare = 0.25f;

    private readonly IReadOnlyList<Monster> enemies;
    private readonly Dictionary<FieldNumber, NumberRecord> records = [];
    /// <summary>The numbers of this frame's hits and the position of each monster's head.</summary>
    private readonly Dictionary<FieldNumber, Vector2> heads = [];
    private readonly List<int> clearFrames = [];
    private readonly List<float> distances = [];
    private readonly List<FieldNumber> visibleNumbers = [];
    private readonly List<TextView> texts = [];
    private (int Shown, int Covered) alerts, bars;

    public NumberWatch(IReadOnlyList<Monster> enemies)
    {
        this.enemies = enemies;
        Monster.Damaged += OnMonsterDamaged;
    }

    public int VisibleCount => visibleNumbers.Count;

    public void Dispose() => Monster.Damaged -= OnMonsterDamaged;

    /// <summary>Examines all numbers. Call it after each frame.</summary>
    public void OnFrame()
    {
        FindVisibleNumbers();
        foreach (var gone in records.Keys.Where(n => !visibleNumbers.Contains(n)).ToArray())
        {
            AddToResults(records[gone]);
            records.Remove(gone);
        }
        foreach (var number in visibleNumbers) Examine(number);
        heads.Clear();
        foreach (var enemy in enemies)
        {
            if (enemy.View is not { hpBg: { } bar }) continue;
            if (bar.IsRunning) Examine(bar.Bounds, ref bars);
            texts.Clear();
            enemy.Object.GetAllInSelfOrChildren(texts);
            if (texts.Find(static w => w.Object.Name == "Alert") is { IsRunning: true } alert) Examine(alert.Bounds, ref alerts);
        }
    }

    public override string ToString()
    {
        foreach (var one in records.Values) AddToResults(one);
        records.Clear();
        clearFrames.Sort();
        distances.Sort();
        if (clearFrames.Count == 0) return "no numbers";
        var distance = distances.Count == 0 ? "" : $"cells from the monster's head: median {distances[distances.Count / 2]:0.0}, "
            + $"90th percentile {distances[distances.Count * 9 / 10]:0.0}, maximum {distances[^1]:0.0}; ";
        return $"{clearFrames.Count,4} numbers, {clearFrames.Count(static c => c < ReadingFrames),3} too short to read, {clearFrames.Count(static c => c == 0),3} always covered; "
            + $"readable for {clearFrames[clearFrames.Count / 2] / 60f:0.00} s (median), {clearFrames[clearFrames.Count / 10] / 60f:0.00} s (10th percentile); "
            + distance + $"\"!\" covered for {GetPercent(alerts),3} % of the time, health bars for {GetPercent(bars),3} %";
    }

    private static int GetPercent((int Shown, int Covered) of) => of.Shown == 0 ? 0 : (int)MathF.Round(100f * of.Covered / of.Shown);

    /// <summary>True when one number covers the other, or when both are so close in a row that they look like a single one.</summary>
    private static bool CantBeToldApart(FieldNumber a, FieldNumber b)
    {
        var (one, two, dot) = (GetDigitsRect(a), GetDigitsRect(b), MathF.Min(a.PixelSize, b.PixelSize));
        var areInRow = MathF.Abs(one.Center.Y - two.Center.Y) < 4 * dot;
        var gap = MathF.Max(one.Left - two.Right, two.Left - one.Right);
        var above = MathF.Max(one.Bottom - two.Top, two.Bottom - one.Top);
        return gap < (areInRow ? 4 * dot : -dot) && above < -dot;
    }

    private static float GetArea(in Rect of) => of.Width * of.Height;

    /// <summary>Returns the area of the digits without their outline.</summary>
    private static Rect GetDigitsRect(FieldNumber number) => number.Bounds.Grow(-2 * number.PixelSize);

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
        if (visibleNumbers.Find(n => !heads.ContainsKey(n) && IsNew(n) && n.Text.TrimEnd('!') == amount.ToString()) is { } number)
            heads[number] = enemy.Position + new Vector2(0, enemy.Height);
    }

    /// <summary>True when a number object shows a new hit. The objects are used again, and each new number starts larger.</summary>
    private bool IsNew(FieldNumber number) => !records.TryGetValue(number, out var one) || one.Text != number.Text || number.PixelSize > 1.2f * one.Dot;

    /// <summary>Updates the record of a number for this frame.</summary>
    private void Examine(FieldNumber number)
    {
        records.TryGetValue(number, out var one);
        if (IsNew(number))
        {
            if (one.Text != null) AddToResults(one);
            one = heads.TryGetValue(number, out var head) ? new NumberRecord { Head = head } : default;
        }
        var isClear = number.Color.A > VisibleOpacity
            && !visibleNumbers.Exists(other => other != number && other.Color.A > VisibleOpacity && CantBeToldApart(number, other));
        records[number] = one with
        {
            Text = number.Text, Dot = number.PixelSize, Clear = one.Clear + (isClear ? 1 : 0),
            Far = one.Head is { } from ? MathF.Max(one.Far, Vector2.Distance(number.Object.WorldPosition, from)) : 0,
        };
    }

    /// <summary>Counts whether a "!" or a health bar is covered by a number.</summary>
    private void Examine(Rect mark, ref (int Shown, int Covered) count)
    {
        count.Shown++;
        if (visibleNumbers.Exists(n => n.Color.A > VisibleOpacity && GetArea(GetDigitsRect(n).Intersect(mark)) > CoveredShare * GetArea(mark))) count.Covered++;
    }

    private void AddToResults(in NumberRecord one)
    {
        clearFrames.Add(one.Clear);
        if (one.Head != null) distances.Add(one.Far);
    }

    /// <param name="Text">The number.</param>
    /// <param name="Dot">Size of its art pixels.</param>
    /// <param name="Clear">Frames in which it could be read.</param>
    /// <param name="Head">Position of the monster's head at the hit. Null if the monster isn't known.</param>
    /// <param name="Far">Greatest distance from that position.</param>
    private record struct NumberRecord(string Text, float Dot, int Clear, Vector2? Head, float Far);
}
