using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses;

// A brain is created for each fight. A fight consists of rounds. BossCore calls Cycle to begin a normal round and Phase2 to begin a round in a
// rage. These methods set Boss.State to a state of the brain. BossCore then calls Update in each frame, until the brain ends the round with
// Boss.Breath.

/// <summary>Decides how one boss behaves, and paints its attacks. All positions and lengths are pixels of the arena, with y up.</summary>
public abstract partial class BossBrain
{
    /// <summary>Time limit for states that end together with their attack. It is never reached, because every attack is shorter.</summary>
    protected const float LongerThanAnyAttackSeconds = 99;

    public BossCore B { get; private set; } = null!;
    protected BossCore Boss => B;

    /// <summary>Difficulty: 1 is normal, 2 is hard. It is also the index for the tables of a brain, whose first value isn't used.</summary>
    public int D { get; private set; }
    protected int Difficulty => D;
    protected bool IsHard => D == 2;

    protected float StateSecondsLeft => Boss.T;

    public abstract BossDef Def();

    /// <summary>Called once, after the boss was created.</summary>
    public virtual void Init(BossCore core) => (B, D) = (core, core.Diff);

    /// <summary>Begins a normal round. The brain later has to end the round with <see cref="BossCore.Breath"/>.</summary>
    public abstract void Cycle();

    /// <summary>Begins a round while the boss is in a rage. Like a normal round, it must end with <see cref="BossCore.Breath"/>.</summary>
    public abstract void Phase2();

    /// <summary>True while the boss can't begin its rage, for example because it is in the air or below the ground.</summary>
    public virtual bool Busy() => false;

    /// <summary>True while the boss is high up in the sky. The camera then follows only the hero.</summary>
    public virtual bool IsBossOutOfSight() => false;

    /// <summary>True while the boss can neither be hit nor touch the hero.</summary>
    public virtual bool Ghost() => false;

    /// <summary>True while the boss can be hit, but its body neither hurts nor pushes the hero.</summary>
    public virtual bool NoTouch() => false;

    public virtual void OnRoar()
    {
    }

    public virtual void OnDead()
    {
    }

    /// <summary>Called when the hero has left. Remove all shots and the like: otherwise they would continue in the next fight.</summary>
    public virtual void OnRetreat()
    {
    }

    /// <summary>Called when the boss is removed, which can happen at any moment. Undo all changes to the world.</summary>
    public virtual void OnDispose()
    {
    }

    /// <summary>Stretches the body. Both factors start at 1.</summary>
    public virtual void Pose(ref float stretchX, ref float stretchY)
    {
    }

    /// <summary>Returns how far the body trembles sideways, in pixels of the arena. NaN stands for <see cref="BossCore.BaseJitter"/>.</summary>
    public virtual float Jitter() => float.NaN;

    /// <summary>Called in each frame of a state of this brain. Must call <see cref="RecoverFromUnknownState"/> for an unknown state.</summary>
    public abstract void Update(float dt);

    /// <summary>Called in each frame until the fight is decided, also while the boss sleeps. Updates shots, puddles and minions.</summary>
    public virtual void UpdateAlways(float dt)
    {
    }

    /// <summary>Called in each frame after the fight was decided, for bosses that still fall or flee.</summary>
    public virtual void UpdateAfterFight(float dt)
    {
    }

    /// <summary>Paints what lies on the ground. It is painted below all warnings, so that it can't cover one.</summary>
    public virtual void Under(BossPaint.Layer layer)
    {
    }

    /// <summary>Paints warnings on the ground.</summary>
    public virtual void Floor(BossPaint.Layer layer)
    {
    }

    /// <summary>Paints things that stand among the figures, such as rocks. Their position decides which figures they cover.</summary>
    public virtual void Actors(BossPaint painter)
    {
    }

    /// <summary>Paints on the boss's body, also while the boss sleeps.</summary>
    public virtual void OverBoss(BossPaint.Layer layer)
    {
    }

    /// <summary>Paints above everything else.</summary>
    public virtual void Over(BossPaint.Layer layer)
    {
    }

    /// <summary>Ends the round. The boss rests for this number of seconds, and then the next round begins.</summary>
    protected void RestAfterRound(float seconds) => Boss.Breath(seconds);

    /// <summary>Returns true when it is time for the next puff of dust or the next sparks. Then it also restarts the timer.</summary>
    protected bool RestartParticleTimerIfDue(float secondsUntilNextPuff)
    {
        if (Boss.DustT > 0) return false;
        Boss.DustT = secondsUntilNextPuff;
        return true;
    }

    protected void SetState(string state, float seconds) => (Boss.State, Boss.T) = (state, seconds);

    /// <summary>Logs a state that the brain doesn't know and ends the round. Otherwise a misspelt state would stop the boss for ever.</summary>
    protected void RecoverFromUnknownState()
    {
        LogUnknownState(Boss.State);
        (Boss.Z, Boss.HiddenBodyShare) = (0, 0);
        Boss.Breath(1);
    }

    protected void LogUnknownState(string state) => Log.Error($"[{GetType().Name}] 알 수 없는 상태: {state}");
}
