using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Moss;

// The storm of leaves, on hard. It hurts a hero who isn't behind a wall.
public sealed partial class MossBrain
{
    private const float StormSeconds = 3;
    private const float StormHitIntervalSeconds = 0.5f;
    private const float StormDamageFactor = 0.3f;
    private const float SwingAnimationIntervalSeconds = 0.3f;
    private const float CalmAfterStormSeconds = 0.5f;
    private const float LeavesPerSecond = 120;
    private const float MinLeafPxPerSecond = 820;
    private const float MaxLeafPxPerSecond = 1250;
    private const float LeafLifetimeSeconds = 2;

    private readonly List<Leaf> leaves = [];
    private float secondsUntilNextSwing, secondsUntilNextHit, leavesToSpawn;

    private void UpdateStormWarning()
    {
        if (RestartParticleTimerIfDue(0.1f))
            Boss.Puff(Boss.X + RandForVisuals(-120, 120), Boss.Y + RandForVisuals(-20, 20), size: 70, life: 0.35f, velocityX: 0, velocityY: 40);
        if (StateSecondsLeft > 0) return;
        SetState(StormState, StormSeconds);
        (secondsUntilNextSwing, secondsUntilNextHit, leavesToSpawn) = (0, StormHitIntervalSeconds, 0);
        Boss.Shake(strength: 0.3f);
        RaiseDust(footprintShare: 1, puffs: 10, size: 200);
        GameSfx.Play("windShift");
    }

    private void UpdateStorm(float dt)
    {
        // The boss swings again and again, and blows leaves across the arena.
        secondsUntilNextSwing -= dt;
        if (secondsUntilNextSwing <= 0)
        {
            secondsUntilNextSwing = SwingAnimationIntervalSeconds;
            Boss.Facing = RandForVisuals(0, 1) < 0.5f ? -1 : 1;
            Boss.Replay("Skill");
            Boss.Shake(strength: 0.08f);
            GameSfx.Play("swing", volume: 0.7f);
        }
        leavesToSpawn += LeavesPerSecond * dt;
        for (; leavesToSpawn >= 1; leavesToSpawn--) AddLeaf();
        // The storm damages the hero again and again, unless he is behind a wall.
        secondsUntilNextHit -= dt;
        if (secondsUntilNextHit <= 0)
        {
            // Add the interval to the timer instead of setting it. Otherwise a low frame rate would delay each hit, and there would be fewer hits.
            secondsUntilNextHit += StormHitIntervalSeconds;
            if (!Boss.IsIgnoringHero && GameField.Instance?.HeroHealth is { } health && !IsSheltered(Boss.ArenaToWorld(HeroPosition)))
            {
                // Every hit of the storm counts, even if the hit before it has made the hero invincible.
                health.ClearInvincible();
                HurtHero(Boss.Atk * StormDamageFactor, Boss.X, Boss.Y);
            }
        }
        if (StateSecondsLeft > 0) return;
        SetState(AfterStormState, CalmAfterStormSeconds);
        Boss.Anim("Idle");
        // The storm is over. Remove the walls behind which the hero could hide.
        GameSfx.Play("break_stone");
        RestoreFloor();
    }

    private void AddLeaf()
    {
        var (sin, cos) = MathF.SinCos(RandForVisuals(0, MathF.Tau));
        var speed = RandForVisuals(MinLeafPxPerSecond, MaxLeafPxPerSecond);
        leaves.Add(new Leaf
        {
            X = Boss.X + 60 * cos, Y = Boss.Y + 60 * GroundYScale * sin, Z = RandForVisuals(10, 28), Vx = speed * cos, Vy = speed * GroundYScale * sin,
            Rotation = RandForVisuals(0, 6), RotationRadiansPerSecond = RandForVisuals(-12, 12), Size = RandForVisuals(0.8f, 1.25f),
        });
    }

    /// <summary>Moves the leaves. They disappear at a wall and in the shelter behind it.</summary>
    private void UpdateLeaves(float dt)
    {
        // Move the leaves that stay to the front of the list, and then cut off the rest.
        var kept = 0;
        for (var i = 0; i < leaves.Count; i++)
        {
            var leaf = leaves[i];
            leaf.AgeSeconds += dt;
            leaf.X += leaf.Vx * dt;
            leaf.Y += leaf.Vy * dt;
            leaf.Rotation += leaf.RotationRadiansPerSecond * dt;
            if (leaf.AgeSeconds > LeafLifetimeSeconds || leaf.X < Area.Left - 200 || leaf.X > Area.Right + 200 || leaf.Y < Area.Bottom - 200 ||
                leaf.Y > Area.Top + 300) continue;
            if (IsInWallOrShelter(Boss.ArenaToWorld(new(leaf.X, leaf.Y))))
            {
                if (RandForVisuals(0, 1) < 0.2f) Boss.Puff(leaf.X, leaf.Y, size: 40, life: 0.25f);
                continue;
            }
            leaves[kept] = leaf;
            kept++;
        }
        leaves.RemoveRange(kept, leaves.Count - kept);
    }

    private bool IsInWallOrShelter(Vector2 point) =>
        placedWalls.Count > 0 && (World?.Get(CellPos.FromPoint(point)).IsSolid == true || IsSheltered(point));

    private struct Leaf
    {
        public float X, Y, Z, Vx, Vy, Rotation, RotationRadiansPerSecond, Size, AgeSeconds;
    }
}
