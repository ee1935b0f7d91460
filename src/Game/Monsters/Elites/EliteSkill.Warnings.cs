using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.Elites;

// Warnings on the ground. A strike lands in the very moment in which its disc is full.
public abstract partial class EliteSkill
{
    private readonly List<PendingWarning> pendingWarnings = [];
    private readonly Stack<GroundWarn> spareWarnings = new();
    private readonly List<GroundWarn> createdWarnings = [];
    private GroundWarn? ownWarning;

    protected bool WarnsBusy => pendingWarnings.Count > 0;

    /// <summary>A warning that the skill shows by itself.</summary>
    protected GroundWarn OwnWarn => ownWarning ??= TakeWarning();

    /// <summary>Marks a place, and strikes there when the time is up.</summary>
    /// <param name="position">The place.</param>
    /// <param name="radiusPx">How far the strike reaches.</param>
    /// <param name="seconds">In seconds.</param>
    /// <param name="strike">The strike. Keep it: a new one in each call would be garbage.</param>
    /// <param name="isSmooth">A steady ring instead of a blinking one.</param>
    protected void Warn(Vector2 position, float radiusPx, float seconds, Action<Vector2>? strike, bool isSmooth) =>
        pendingWarnings.Add(new PendingWarning(position, radiusPx, 0, MathF.Max(seconds, 0.05f), isSmooth, strike, TakeWarning()));

    /// <summary>First thing in every <see cref="Tick"/> of a skill that warns.</summary>
    protected void TickWarns(float dt)
    {
        // A strike may end the skill.
        for (var i = pendingWarnings.Count - 1; i >= 0; i = Math.Min(i, pendingWarnings.Count) - 1)
        {
            var one = pendingWarnings[i] with { Elapsed = pendingWarnings[i].Elapsed + dt };
            pendingWarnings[i] = one;
            var progress = MathF.Min(one.Elapsed / one.Duration, 1);
            if (one.IsSmooth) one.View.ShowSmooth(one.Position, one.RadiusPx, progress);
            else one.View.ShowPixel(one.Position, one.RadiusPx, progress);
            if (one.Elapsed < one.Duration) continue;
            pendingWarnings.RemoveAt(i);
            ReturnWarning(one.View);
            one.Strike?.Invoke(one.Position);
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var warn in createdWarnings) warn.Object.Destroy();
    }

    private GroundWarn TakeWarning()
    {
        if (spareWarnings.TryPop(out var warn)) return warn;
        warn = GroundWarn.Create(GameField.Instance?.FxRoot);
        createdWarnings.Add(warn);
        return warn;
    }

    private void ReturnWarning(GroundWarn warn)
    {
        warn.Hide();
        spareWarnings.Push(warn);
    }

    private void ClearWarnings()
    {
        foreach (var one in pendingWarnings) ReturnWarning(one.View);
        pendingWarnings.Clear();
    }

    /// <param name="Position">The place.</param>
    /// <param name="RadiusPx">How far it reaches.</param>
    /// <param name="Elapsed">How long it has shown.</param>
    /// <param name="Duration">How long it shows in all.</param>
    private readonly record struct PendingWarning(Vector2 Position, float RadiusPx, float Elapsed, float Duration, bool IsSmooth, Action<Vector2>? Strike, GroundWarn View);
}
