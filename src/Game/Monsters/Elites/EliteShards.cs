using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>
/// Shoots several bursts of icicles in all directions. Each burst goes through the gaps of the previous one. Dashed lines show the
/// directions in advance.
/// </summary>
public sealed class EliteShards : EliteSkill
{
    private const int RayCount = 8;
    private const float TurnPerBurst = MathF.Tau / RayCount / 2;
    private const float RestSeconds = 0.4f;

    public PixelShotArt? icicle;
    public float wind = 0.3f;
    /// <summary>Seconds for which dashed lines show where the icicles of a burst will fly.</summary>
    public float preview = 0.4f;
    /// <summary>Shortest time between two bursts, in seconds.</summary>
    public float gap = 0.65f;
    public int rounds = 3, rageRounds = 4;
    public float speedPx = 360, lineLengthPx = 430;
    public float damage = 0.4f;
    public Color lineColor = Color.FromBytes(160, 220, 255);

    private Phase phase;
    private int burstsFired, burstCount;
    private float strikePoseSecondsLeft;
    private BossPaint? warningLinesPaint;

    public EliteShards() => range = 6.5f;

    private enum Phase { Windup, Burst }

    public override MonsterAttackPose Pose => strikePoseSecondsLeft > 0 ? MonsterAttackPose.Strike : MonsterAttackPose.Windup;

    public override bool Winding => true;

    private float PreviewSeconds => preview * WarningTimeFactor;

    private float BurstIntervalSeconds => MathF.Max(gap, PreviewSeconds + 0.15f);

    private bool HasBurstsLeft => burstsFired < burstCount;

    // When the dashed lines of the next burst appear, and when its icicles follow. In seconds since the phase began.
    private float NextPreviewAtSeconds => BurstIntervalSeconds * burstsFired;

    private float NextBurstAtSeconds => PreviewSeconds + NextPreviewAtSeconds;

    public override void Begin(in MonsterSense sense)
    {
        (phase, SecondsInPhase, strikePoseSecondsLeft) = (Phase.Windup, 0, 0);
        GameSfx.Play("iceCast");
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true when all bursts are over and the elite has paused for a moment.
        SecondsInPhase += dt;
        strikePoseSecondsLeft -= dt;
        monster.Animation = Monster.Anim.Skill;
        if (phase == Phase.Windup)
        {
            if (SecondsInPhase >= wind) BeginBursts();
            return false;
        }
        if (HasBurstsLeft && SecondsInPhase >= NextBurstAtSeconds) FireBurst();
        var previewProgress = (SecondsInPhase - NextPreviewAtSeconds) / PreviewSeconds;
        if (HasBurstsLeft && previewProgress >= 0) DrawWarningLines(MathF.Min(previewProgress, 1));
        else warningLinesPaint?.Clear(); // removes the lines
        // After the last burst, the elite waits as long as before another burst, and then rests.
        var restEndTime = NextBurstAtSeconds + RestSeconds;
        return !HasBurstsLeft && SecondsInPhase >= restEndTime;
    }

    public override void Stop()
    {
        base.Stop();
        warningLinesPaint?.Clear();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        warningLinesPaint?.Object.Destroy();
    }

    /// <summary>Angle of the first icicle in the next burst while the dashed lines are visible, otherwise null. In radians.</summary>
    internal float? FirstPreviewedRayAngle => phase == Phase.Burst && HasBurstsLeft && SecondsInPhase >= NextPreviewAtSeconds ? GetRayAngle(0) : null;

    private float GetRayAngle(int ray) => burstsFired * TurnPerBurst + ray * MathF.Tau / RayCount;

    private void BeginBursts()
    {
        phase = Phase.Burst;
        SecondsInPhase = 0;
        burstsFired = 0;
        burstCount = Rage ? rageRounds : rounds;
    }

    private void FireBurst()
    {
        // A burst consists of icicles that fly apart in all directions. They start lower than the shots of other skills.
        for (var i = 0; i < RayCount; i++) ShootStraight(icicle, 0.6f * LaunchZ, GetRayAngle(i), speedPx, damage);
        burstsFired++;
        strikePoseSecondsLeft = 0.25f;
        FieldFx.Instance?.Splash(monster.Position, [lineColor, Color.White], count: 10);
        FieldFx.Shake(0.15f);
        GameSfx.Play("icicle");
    }

    private void DrawWarningLines(float progress)
    {
        const float DashPx = 16, GapPx = 11;
        warningLinesPaint ??= BossPaint.Create("EliteShardLines", GameField.Instance?.FxRoot ?? Object);
        warningLinesPaint.BeginFrame();
        var from = warningLinesPaint.Px(monster.Position);
        for (var i = 0; i < RayCount; i++)
        {
            var to = from + GetScreenDirection(GetRayAngle(i)) * lineLengthPx;
            warningLinesPaint.Floor.DashLine(from.X, from.Y, to.X, to.Y, 5, lineColor.WithAlpha(0.25f + 0.55f * progress), DashPx, GapPx);
        }
        warningLinesPaint.EndFrame();
    }
}
