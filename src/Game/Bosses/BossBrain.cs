using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses;

/// <summary>
/// What makes a boss itself: its patterns as named states of the <see cref="BossCore"/>, what it throws, and what it
/// paints. A brain lives for one fight. All places are pixels of the arena, y up.
/// </summary>
public abstract partial class BossBrain
{
    /// <summary>The body it moves.</summary>
    public BossCore B { get; private set; } = null!;

    /// <summary>1 normal, 2 hard: where it reads its tables.</summary>
    public int D { get; private set; }

    public abstract BossDef Def();

    /// <summary>Once, when the body stands.</summary>
    public virtual void Init(BossCore core) => (B, D) = (core, core.Diff);

    /// <summary>Starts a usual round; it ends with <see cref="BossCore.Breath"/>.</summary>
    public abstract void Cycle();

    /// <summary>Starts a raging round.</summary>
    public abstract void Phase2();

    /// <summary>The rage has to wait: it's in the air, or under the ground.</summary>
    public virtual bool Busy() => false;

    /// <summary>It is up in the sky, and the camera stays with the hero.</summary>
    public virtual bool Away() => false;

    /// <summary>Nothing touches it, and it touches nobody.</summary>
    public virtual bool Ghost() => false;

    /// <summary>It can be hit, but its body neither hurts nor pushes.</summary>
    public virtual bool NoTouch() => false;

    public virtual void OnRoar()
    {
    }

    public virtual void OnDead()
    {
    }

    /// <summary>The hero left: forget all that is on its way, it would go on in the next fight.</summary>
    public virtual void OnRetreat()
    {
    }

    /// <summary>The fight is thrown away, at any moment: give back what it changed in the world.</summary>
    public virtual void OnDispose()
    {
    }

    /// <summary>Stretches the body; both start at 1.</summary>
    public virtual void Pose(ref float sx, ref float sy)
    {
    }

    /// <summary>How far the body trembles sideways; not a number leaves that to the body.</summary>
    public virtual float Jitter() => float.NaN;

    /// <summary>In each frame of a state that is its own; one without a case ends with <see cref="UnknownState"/>.</summary>
    public abstract void Update(float dt);

    /// <summary>In each frame until the fight is decided, also while it sleeps: shots, pools, minions.</summary>
    public virtual void UpdateAlways(float dt)
    {
    }

    /// <summary>In each frame after the fight was decided: who still falls or flees.</summary>
    public virtual void UpdateOver(float dt)
    {
    }

    /// <summary>What lies on the ground, under all warnings: nothing of it may cover one.</summary>
    public virtual void Under(BossPaint.Layer layer)
    {
    }

    /// <summary>Warnings on the ground.</summary>
    public virtual void Floor(BossPaint.Layer layer)
    {
    }

    /// <summary>What stands among the figures.</summary>
    public virtual void Actors(BossPaint painter)
    {
    }

    /// <summary>On the body, also while it sleeps.</summary>
    public virtual void OverBoss(BossPaint.Layer layer)
    {
    }

    /// <summary>Above everything.</summary>
    public virtual void Over(BossPaint.Layer layer)
    {
    }

    /// <summary>A misspelt state would leave the boss standing for good: the log tells of it, and the round ends.</summary>
    protected void UnknownState()
    {
        TellUnknown(B.State);
        (B.Z, B.Bury) = (0, 0);
        B.Breath(1);
    }

    protected void TellUnknown(string state) => Log.Error($"[{GetType().Name}] 알 수 없는 상태: {state}");
}
