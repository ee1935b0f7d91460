using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// Walking: speed on different floors, ailments that slow or hold the hero, and how he gets past walls.
public sealed partial class HeroController
{
    /// <summary>Shorter inputs and pushes are ignored.</summary>
    private const float NegligibleLengthSquared = 1e-10f;

    private const float StickySpeedFactor = 0.55f;
    private const float JellySpeedFactor = 0.5f;
    private const float HazardSpeedFactor = 0.45f;

    /// <summary>Seconds after the end of a binding during which <see cref="TryBindHero"/> can't bind the hero again.</summary>
    private const float BindingImmunitySeconds = 3;

    /// <summary>On ice, the difference to the wanted velocity shrinks at these rates per second. 2.4 means 4 % in a frame of 1/60 second.</summary>
    private const float IceAccelerationPerSecond = 2.4f;
    private const float IceDecelerationPerSecond = 1.6f;

    /// <summary>Square of the speed below which a hero on ice counts as standing.</summary>
    private const float MinIceSpeedSquared = 0.04f;
    private const float MinFreeWayAfterSidestepCells = 0.3f;
    private const float SidestepSearchStepCells = 0.07f;

    /// <summary>The hero walks straight at a wall while the sideways part of the input is smaller than this share of its forward part.</summary>
    private const float MaxSidewaysShareOfStraightInput = 0.35f;

    /// <summary>Free space between the hero's body and the edge of the gap that he mines into a wall, in cells.</summary>
    private const float SidestepMarginCells = SidestepSearchStepCells / 2;
    private const float SidestepCellsPerSecond = 0.6f;

    private Func<Vector2, bool> hitsTerrainCallback = null!;
    /// <summary>Velocity from walking. On ice it changes slowly, so the hero glides.</summary>
    private Vector2 walkVelocity;
    private Vector2 pendingPush;
    private float stickySecondsLeft, bindingSecondsLeft, hazardSlowSecondsLeft, bossSlowSecondsLeft;
    private float bindingImmunitySecondsLeft;
    private bool isPlayerSteering;
    private float bossSlowFactor = 1;

    public RootKind BindKind { get; private set; }

    public bool IsRooted => bindingSecondsLeft > 0;

    public float RootLeft => bindingSecondsLeft;

    public float RootMax { get; private set; }

    public bool IsSlowed => bossSlowSecondsLeft > 0;

    public bool IsSticky => stickySecondsLeft > 0;

    private bool IsStoppedByBoss => IsSlowed && bossSlowFactor <= 0;

    /// <summary>How much the worn lantern reduces gliding on ice, from 0 (not at all) to 1.</summary>
    private static float IceGripFromLantern => MathF.Max(LanternBalance.Worn?.AbGrip ?? 0, 0);

    /// <summary>Slows the hero for some seconds, because he has walked into something sticky.</summary>
    public void Stick(float seconds) => stickySecondsLeft = MathF.Max(stickySecondsLeft, seconds);

    /// <summary>Binds the hero to his place. A shorter binding doesn't replace a longer one.</summary>
    public void Root(float seconds, RootKind kind)
    {
        if (seconds >= bindingSecondsLeft)
        {
            RootMax = seconds;
            BindKind = kind;
        }
        bindingSecondsLeft = MathF.Max(bindingSecondsLeft, seconds);
    }

    /// <summary>Binds the hero, unless this method has bound him shortly before. Otherwise, several hazards could hold him for ever.</summary>
    public void TryBindHero(float seconds, RootKind kind)
    {
        if (bindingImmunitySecondsLeft > 0) return;
        bindingImmunitySecondsLeft = seconds + BindingImmunitySeconds;
        Root(seconds, kind);
    }

    public void ReleaseHero(RootKind kind)
    {
        if (BindKind == kind) bindingSecondsLeft = 0;
    }

    public void HazardSlow(float seconds) => hazardSlowSecondsLeft = MathF.Max(hazardSlowSecondsLeft, seconds);

    /// <summary>Slows the hero. The latest call decides how much.</summary>
    public void SlowFor(float seconds, float speedFactor)
    {
        bossSlowSecondsLeft = MathF.Max(bossSlowSecondsLeft, seconds);
        bossSlowFactor = speedFactor;
    }

    /// <summary>Adds to the velocity that moves the hero in the next frame. Does nothing while the game is paused.</summary>
    public void Push(Vector2 velocity)
    {
        if (Clock.DeltaSeconds > 0) pendingPush += velocity;
    }

    /// <summary>Moves the hero to the nearest free ground, for example after something was built where he stands.</summary>
    public void MoveToFreeGround()
    {
        var start = Object.WorldPosition;
        for (var distance = 0f; distance < 4; distance += 0.1f)
        {
            for (var i = 0; i < 16; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
                var spot = start + distance * new Vector2(cos, sin);
                if (HitsTerrain(spot) || HitsCampObject(spot)) continue;
                Object.WorldPosition = spot;
                return;
            }
        }
    }

    /// <summary>Moves the body as far as walls, the boss's arena and camp objects allow. It slides along them.</summary>
    public void MoveBody(Vector2 delta)
    {
        var start = Object.WorldPosition;
        var end = start;
        if (BossFight.Instance?.Core is { } boss) delta = boss.LimitHeroStep(start, start + delta) - start;
        // Test both axes separately: a hero who walks diagonally against a wall then slides along it.
        if (!HitsTerrain(end with { X = end.X + delta.X })) end.X += delta.X;
        if (!HitsTerrain(end with { Y = end.Y + delta.Y })) end.Y += delta.Y;
        Object.WorldPosition = CampBlockers.Slide(end, start, bodyRadius.X, bodyRadius.Y, hitsTerrainCallback);
    }

    public bool HitsTerrain(Vector2 point) => world?.IsBodyBlocked(point, bodyRadius) == true;

    private bool HitsCampObject(Vector2 point) => CampBlockers.Blocked(point, bodyRadius.X, bodyRadius.Y);

    private void UpdateAilments(float dt)
    {
        stickySecondsLeft = MathF.Max(stickySecondsLeft - dt, 0);
        bindingSecondsLeft = MathF.Max(bindingSecondsLeft - dt, 0);
        hazardSlowSecondsLeft = MathF.Max(hazardSlowSecondsLeft - dt, 0);
        bossSlowSecondsLeft = MathF.Max(bossSlowSecondsLeft - dt, 0);
        bindingImmunitySecondsLeft = MathF.Max(bindingImmunitySecondsLeft - dt, 0);
    }

    private void Walk(float dt)
    {
        var input = InputLocked || IsRooted ? Vector2.Zero : FieldInput.Move;
        if (input.LengthSquared() < NegligibleLengthSquared) input = Vector2.Zero;
        var wasPlayerSteering = isPlayerSteering;
        isPlayerSteering = input != Vector2.Zero;
        // When the player steers again, the hero may try a wall again that was too hard.
        if (isPlayerSteering && !wasPlayerSteering) miner?.ForgetAbandonedWall();
        // The hero can turn while he casts a spell. During an attack he can't, and he walks at another speed.
        var isAttacking = combat is { IsActive: true, IsCasting: false };
        var canTurn = !isAttacking;
        var walkSpeedFactorDuringAttack = isAttacking ? combat!.MoveRate : 1;
        var floor = world?.Get(CellPos.FromPoint(Object.WorldPosition)).FloorKind ?? FloorKind.Ground;
        if (floor == FloorKind.Ice && !IsRooted) WalkOnIce(input, dt, canTurn, walkSpeedFactorDuringAttack);
        else if (input != Vector2.Zero) WalkOnGround(input, dt, canTurn, walkSpeedFactorDuringAttack, floor);
        else StopMoving();
    }

    private void WalkOnGround(Vector2 input, float dt, bool canTurn, float walkSpeedFactorDuringAttack, FloorKind floor)
    {
        Direction = input;
        var speed = moveSpeed * walkSpeedFactorDuringAttack;
        if (IsSticky) speed *= StickySpeedFactor;
        if (floor == FloorKind.Jelly) speed *= JellySpeedFactor;
        if (hazardSlowSecondsLeft > 0) speed *= HazardSpeedFactor;
        if (IsSlowed) speed *= bossSlowFactor;
        walkVelocity = input * speed;
        MoveAndGetDistance(walkVelocity, dt);
        // Help a hero who is stuck at a corner, or before a wall that he mines.
        SlipPastCorner(input, dt);
        SidestepBeforeWall(input, dt);
        // A hero who is held by a boss can still turn, and counts as moving.
        if (IsStoppedByBoss) IsMoving = true;
        if (IsMoving && canTurn) FaceTowards(input.X);
        ExplainStopAtHiddenPool(input);
    }

    private void SlipPastCorner(Vector2 input, float dt)
    {
        // The hero walks straight against a corner that he can't mine away, such as hard rock or water. His body nearly fills a gap of one cell, so
        // this happens easily. Look for the nearest free way beside him, and move him towards it.
        var isStuck = !IsMoving && walkVelocity.LengthSquared() >= NegligibleLengthSquared;
        var isMining = miner is { IsActive: true } or { Target: not null };
        if (!isStuck || isMining) return;
        var isVertical = MathF.Abs(input.Y) > MathF.Abs(input.X);
        var sideways = isVertical ? Vector2.UnitX : Vector2.UnitY;
        // Usually, the hero may pass a corner on both sides (0). At a camp object, allow only the side to which the player steers. Otherwise,
        // he could change sides in each frame, because camp objects push him back.
        var allowedSide = HitsCampObject(Object.WorldPosition + walkVelocity * dt) ? MathF.Sign(Vector2.Dot(input, sideways)) : 0;
        if (FindFreeWayAside(input, isVertical, sideways, allowedSide) is not { } way) return;
        var speed = MathF.Min(walkVelocity.Length(), way.Distance / dt);
        MoveAndGetDistance(way.Side * speed * sideways, dt);
    }

    /// <summary>Returns the shortest step aside after which the way ahead is free, or null. Side is −1 for left or down, otherwise 1.</summary>
    /// <param name="allowedSide">The only side on which to search, or 0 for both.</param>
    private (int Side, float Distance)? FindFreeWayAside(Vector2 input, bool isVertical, Vector2 sideways, int allowedSide)
    {
        var stepAhead = MinFreeWayAfterSidestepCells * (isVertical ? new Vector2(0, MathF.Sign(input.Y)) : new Vector2(MathF.Sign(input.X), 0));
        var halfBody = isVertical ? bodyRadius.X : bodyRadius.Y;
        for (var distance = SidestepSearchStepCells; distance < halfBody + SidestepSearchStepCells; distance += SidestepSearchStepCells)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var isAllowed = allowedSide == 0 || allowedSide == side;
                if (isAllowed && IsWayFree(Object.WorldPosition + side * distance * sideways, stepAhead)) return (side, distance);
            }
        }
        return null;
    }

    /// <summary>Returns whether the hero could stand at this position and take a step from there.</summary>
    private bool IsWayFree(Vector2 start, Vector2 step)
    {
        if (HitsTerrain(start) || HitsTerrain(start + step) || HitsCampObject(start)) return false;
        return BossFight.Instance?.Core is not { } boss || boss.LimitHeroStep(start, start + step) == start + step;
    }

    private void SidestepBeforeWall(Vector2 input, float dt)
    {
        // The hero is nearly as wide as a cell. While he mines a wall, move him exactly in front of it, so that he fits through the gap that it will
        // leave. Otherwise, he would have to mine the neighbouring wall as well.
        var isStoppedByWall = !IsMoving && walkVelocity.LengthSquared() >= NegligibleLengthSquared;
        if (!isStoppedByWall || miner is not { Target: { } wall }) return;
        var isVertical = MathF.Abs(input.Y) > MathF.Abs(input.X);
        var sidewaysInputShare = isVertical ? input.X / input.Y : input.Y / input.X;
        var isWalkingStraight = MathF.Abs(sidewaysInputShare) < MaxSidewaysShareOfStraightInput;
        if (!isWalkingStraight) return;
        var toWall = wall.Center - Object.WorldPosition;
        var (sideways, offset, halfBody) = isVertical ? (Vector2.UnitX, toWall.X, bodyRadius.X) : (Vector2.UnitY, toWall.Y, bodyRadius.Y);
        var isBeforeWall = MathF.Abs(offset) < 0.5f;
        if (!isBeforeWall) return;
        // The gap will be one cell wide. The hero fits through it if he is at most this far from its middle.
        var maxOffset = 0.5f - halfBody - SidestepMarginCells;
        var distanceUntilHeFits = MathF.Abs(offset) - maxOffset;
        var step = MathF.Min(SidestepCellsPerSecond * dt, distanceUntilHeFits);
        if (step > 0) MoveBody(MathF.Sign(offset) * step * sideways);
    }

    /// <summary>Lets the hero glide. He also moves on without input until he has become slow.</summary>
    private void WalkOnIce(Vector2 input, float dt, bool canTurn, float walkSpeedFactorDuringAttack)
    {
        UpdateIceVelocity(input, dt);
        if (walkVelocity.LengthSquared() <= MinIceSpeedSquared)
        {
            IsMoving = false;
            Velocity = Vector2.Zero;
            return;
        }
        var moved = MoveAndGetDistance(walkVelocity * walkSpeedFactorDuringAttack, dt);
        if (input != Vector2.Zero) Direction = input;
        if (IsMoving && canTurn) FaceTowards(walkVelocity.X);
        // A hero who is stopped by a wall loses his speed.
        if (moved < 1e-4f) walkVelocity = Vector2.Zero;
    }

    private void UpdateIceVelocity(Vector2 input, float dt)
    {
        // A lantern with grip makes the hero both start and stop faster, up to five times as fast.
        var grip = 1 + 4 * IceGripFromLantern;
        if (IsStoppedByBoss) walkVelocity = Vector2.Zero;
        else if (input == Vector2.Zero) walkVelocity *= MathF.Exp(-IceDecelerationPerSecond * grip * dt);
        else
        {
            var wanted = input * moveSpeed * (IsSticky ? StickySpeedFactor : 1) * (IsSlowed ? bossSlowFactor : 1);
            walkVelocity += (wanted - walkVelocity) * Math.Clamp(IceAccelerationPerSecond * dt * grip, 0, 1);
        }
    }

    /// <summary>Moves the body and updates <see cref="IsMoving"/> and <see cref="Velocity"/>. Returns the distance that it moved.</summary>
    private float MoveAndGetDistance(Vector2 velocity, float dt)
    {
        var before = Object.WorldPosition;
        MoveBody(velocity * dt);
        var moved = Vector2.Distance(Object.WorldPosition, before);
        // A hero who only scrapes along a wall counts as standing.
        IsMoving = moved > 0.25f * velocity.Length() * dt;
        Velocity = IsMoving ? velocity : Vector2.Zero;
        return moved;
    }

    /// <summary>Turns the hero to the left or right, unless he walks almost straight up or down.</summary>
    private void FaceTowards(float directionX)
    {
        if (MathF.Abs(directionX) > faceThreshold) heroAnimator?.Face(directionX < 0 ? Facing.Left : Facing.Right);
    }
}
