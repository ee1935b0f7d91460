using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Text;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// Watches the numbers of a fight frame by frame: for how long each stood apart from all others, how far from its monster, and
/// for how much of their time the "!" and the health bars lay under one.
/// </summary>
internal sealed class NumberWatch : IDisposable
{
    /// <summary>Whoever looks there reads a number in so many frames.</summary>
    private const int Glance = 12;

    /// <summary>Paler ones hide nothing, and aren't read.</summary>
    private const float Seen = 0.4f;

    /// <summary>A mark of which so much is hidden counts as covered.</summary>
    private const float Much = 0.25f;

    private readonly IReadOnlyList<Monster> foes;
    private readonly Dictionary<FieldNumber, One> seen = [];
    /// <summary>Those of this frame's blows, and the heads of whom they hit.</summary>
    private readonly Dictionary<FieldNumber, Vector2> struck = [];
    private readonly List<int> clear = [];
    private readonly List<float> far = [];
    private readonly List<FieldNumber> live = [];
    private readonly List<TextView> words = [];
    private (int Shown, int Covered) alerts, bars;

    public NumberWatch(IReadOnlyList<Monster> foes)
    {
        this.foes = foes;
        Monster.Damaged += Struck;
    }

    public int Live => live.Count;

    public void Dispose() => Monster.Damaged -= Struck;

    /// <summary>After each frame.</summary>
    public void Look()
    {
        FindLive();
        foreach (var gone in seen.Keys.Where(n => !live.Contains(n)).ToArray())
        {
            Count(seen[gone]);
            seen.Remove(gone);
        }
        foreach (var number in live) LookAt(number);
        struck.Clear();
        foreach (var foe in foes)
        {
            if (foe.View is not { hpBg: { } bar }) continue;
            if (bar.IsRunning) LookAt(bar.Bounds, ref bars);
            words.Clear();
            foe.Object.GetAllInSelfOrChildren(words);
            if (words.Find(static w => w.Object.Name == "Alert") is { IsRunning: true } alert) LookAt(alert.Bounds, ref alerts);
        }
    }

    public override string ToString()
    {
        foreach (var one in seen.Values) Count(one);
        seen.Clear();
        clear.Sort();
        far.Sort();
        return clear.Count == 0 ? "no numbers" : $"{clear.Count,4} numbers, {clear.Count(static c => c < Glance),3} unread, {clear.Count(static c => c == 0),3} never clear; "
            + $"clear for {clear[clear.Count / 10] / 60f:0.00} s (tenth), {clear[clear.Count / 2] / 60f:0.00} s (half); "
            + (far.Count == 0 ? "" : $"{far[far.Count / 2]:0.0} cells from its monster's head (half), {far[far.Count * 9 / 10]:0.0} (tenth), {far[^1]:0.0} (farthest); ")
            + $"\"!\" covered {Share(alerts),3} %, bars {Share(bars),3} %";
    }

    private static int Share((int Shown, int Covered) of) => of.Shown == 0 ? 0 : (int)MathF.Round(100f * of.Covered / of.Shown);

    /// <summary>One covers the other, or both stand in a row like a single number.</summary>
    private static bool Merge(FieldNumber a, FieldNumber b)
    {
        var (one, two, dot) = (Ink(a), Ink(b), MathF.Min(a.PixelSize, b.PixelSize));
        var rowed = MathF.Abs(one.Center.Y - two.Center.Y) < 4 * dot;
        var gap = MathF.Max(one.Left - two.Right, two.Left - one.Right);
        var above = MathF.Max(one.Bottom - two.Top, two.Bottom - one.Top);
        return gap < (rowed ? 4 * dot : -dot) && above < -dot;
    }

    private static float Area(in Rect of) => of.Width * of.Height;

    private static Rect Ink(FieldNumber number) => number.Bounds.Grow(-2 * number.PixelSize);

    private void FindLive()
    {
        live.Clear();
        FieldText.Instance!.Object.GetAllInSelfOrChildren(live);
        live.RemoveAll(static n => !n.IsRunning);
    }

    /// <summary>Its number is the only new one that nobody has claimed yet.</summary>
    private void Struck(Monster foe, int amount, bool big)
    {
        FindLive();
        if (live.Find(n => !struck.ContainsKey(n) && IsNew(n) && n.Text.TrimEnd('!') == amount.ToString()) is { } number)
            struck[number] = foe.Position + new Vector2(0, foe.Height);
    }

    /// <summary>They are used again, and fly up larger than they are.</summary>
    private bool IsNew(FieldNumber number) => !seen.TryGetValue(number, out var one) || one.Text != number.Text || number.PixelSize > 1.2f * one.Dot;

    private void LookAt(FieldNumber number)
    {
        seen.TryGetValue(number, out var one);
        if (IsNew(number))
        {
            if (one.Text != null) Count(one);
            one = struck.TryGetValue(number, out var head) ? new One { Head = head } : default;
        }
        var free = number.Color.A > Seen && !live.Exists(other => other != number && other.Color.A > Seen && Merge(number, other));
        seen[number] = one with
        {
            Text = number.Text, Dot = number.PixelSize, Clear = one.Clear + (free ? 1 : 0),
            Far = one.Head is { } from ? MathF.Max(one.Far, Vector2.Distance(number.Object.WorldPosition, from)) : 0,
        };
    }

    private void LookAt(Rect mark, ref (int Shown, int Covered) count)
    {
        count.Shown++;
        if (live.Exists(n => n.Color.A > Seen && Area(Ink(n).Intersect(mark)) > Much * Area(mark))) count.Covered++;
    }

    private void Count(in One one)
    {
        clear.Add(one.Clear);
        if (one.Head != null) far.Add(one.Far);
    }

    private record struct One(string Text, float Dot, int Clear, Vector2? Head, float Far);
}
