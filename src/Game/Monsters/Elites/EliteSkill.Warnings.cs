using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.Elites;

// Warnings on the ground. A strike lands in the very moment in which its disc is full.
public abstract partial class EliteSkill
{
    private readonly List<Pending> pending = [];
    private readonly Stack<GroundWarn> spare = new();
    private readonly List<GroundWarn> made = [];
    private GroundWarn? own;

    protected bool WarnsBusy => pending.Count > 0;

    /// <summary>A warning that the skill shows by itself.</summary>
    protected GroundWarn OwnWarn => own ??= TakeWarn();

    /// <summary>Marks a place, and strikes there when the time is up.</summary>
    /// <param name="p">The place.</param>
    /// <param name="rPx">How far the strike reaches.</param>
    /// <param name="dur">In seconds.</param>
    /// <param name="done">The strike. Keep it: a new one in each call would be garbage.</param>
    /// <param name="smooth">A steady ring instead of a blinking one.</param>
    protected void Warn(Vector2 p, float rPx, float dur, Action<Vector2>? done, bool smooth) =>
        pending.Add(new Pending(p, rPx, 0, MathF.Max(dur, 0.05f), smooth, done, TakeWarn()));

    /// <summary>First thing in every <see cref="Tick"/> of a skill that warns.</summary>
    protected void TickWarns(float dt)
    {
        // A strike may end the skill.
        for (var i = pending.Count - 1; i >= 0; i = Math.Min(i, pending.Count) - 1)
        {
            var one = pending[i] with { T = pending[i].T + dt };
            pending[i] = one;
            var progress = MathF.Min(one.T / one.Dur, 1);
            if (one.Smooth) one.W.ShowSmooth(one.P, one.R, progress);
            else one.W.ShowPixel(one.P, one.R, progress);
            if (one.T < one.Dur) continue;
            pending.RemoveAt(i);
            PutBack(one.W);
            one.Done?.Invoke(one.P);
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var warn in made) warn.Object.Destroy();
    }

    private GroundWarn TakeWarn()
    {
        if (spare.TryPop(out var warn)) return warn;
        warn = GroundWarn.Create(GameField.Instance?.FxRoot);
        made.Add(warn);
        return warn;
    }

    private void PutBack(GroundWarn warn)
    {
        warn.Hide();
        spare.Push(warn);
    }

    private void ClearWarns()
    {
        foreach (var one in pending) PutBack(one.W);
        pending.Clear();
    }

    /// <param name="P">The place.</param>
    /// <param name="R">How far it reaches.</param>
    /// <param name="T">How long it has shown.</param>
    /// <param name="Dur">How long it shows in all.</param>
    private readonly record struct Pending(Vector2 P, float R, float T, float Dur, bool Smooth, Action<Vector2>? Done, GroundWarn W);
}
