using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.Elites;

// Warnings on the ground. An attack hits at the moment when its warning is full.
public abstract partial class EliteSkill
{
    private readonly List<PendingWarning> pendingWarnings = [];
    private readonly Stack<GroundWarn> spareWarnings = new();
    private readonly List<GroundWarn> createdWarnings = [];
    private GroundWarn? manuallyUpdatedWarning;

    protected bool WarnsBusy => pendingWarnings.Count > 0;

    /// <summary>A warning that the skill itself shows and hides. <see cref="TickWarnings"/> ignores it.</summary>
    protected GroundWarn OwnWarn => manuallyUpdatedWarning ??= TakeWarning();

    /// <summary>Marks a spot on the ground, and strikes it when the seconds are over.</summary>
    /// <param name="strike">Called with the position. Keep the delegate in a field, because a new one for each call would cost memory.</param>
    protected void Warn(Vector2 position, float radiusPx, float seconds, Action<Vector2>? strike, bool isBlinking) =>
        pendingWarnings.Add(new PendingWarning(position, radiusPx, 0, MathF.Max(seconds, 0.05f), isBlinking, strike, TakeWarning()));

    /// <summary>Updates the warnings. A skill that uses <see cref="Warn"/> must call this at the beginning of <see cref="Tick"/>.</summary>
    protected void TickWarnings(float dt)
    {
        // Go from the last warning to the first, because a warning that is over leaves the list.
        for (var i = pendingWarnings.Count - 1; i >= 0; i--)
        {
            var warning = pendingWarnings[i] with { ElapsedSeconds = pendingWarnings[i].ElapsedSeconds + dt };
            pendingWarnings[i] = warning;
            var progress = MathF.Min(warning.ElapsedSeconds / warning.DurationSeconds, 1);
            if (warning.IsBlinking) warning.View.ShowPixel(warning.Position, warning.RadiusPx, progress);
            else warning.View.ShowSmooth(warning.Position, warning.RadiusPx, progress);
            if (warning.ElapsedSeconds < warning.DurationSeconds) continue;
            pendingWarnings.RemoveAt(i);
            PutWarningBackInPool(warning.View);
            warning.Strike?.Invoke(warning.Position);
            // The i warnings before this one are still in the list, unless the strike has ended the skill, which removes all warnings.
            var hasSkillEnded = pendingWarnings.Count < i;
            if (hasSkillEnded) return;
        }
    }

    protected void TickWarns(float dt) => TickWarnings(dt);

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

    private void PutWarningBackInPool(GroundWarn warn)
    {
        warn.Hide();
        spareWarnings.Push(warn);
    }

    private void ClearWarnings()
    {
        foreach (var warning in pendingWarnings) PutWarningBackInPool(warning.View);
        pendingWarnings.Clear();
    }

    /// <param name="ElapsedSeconds">Seconds since the warning appeared.</param>
    /// <param name="DurationSeconds">Seconds until the strike.</param>
    private readonly record struct PendingWarning(Vector2 Position, float RadiusPx, float ElapsedSeconds, float DurationSeconds, bool IsBlinking,
        Action<Vector2>? Strike, GroundWarn View);
}
