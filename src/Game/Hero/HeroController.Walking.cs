using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hero;

// Floors, ailments and walls.
public sealed partial class HeroController
{
    /// <summary>Squared: a shorter stick or push counts as none.</summary>
    private const float MinLengthSquared = 1e-10f;

    private const float StickySpeedFactor = 0.55f;
    private const float JellySpeedFactor = 0.5f;
    private const float HazardSpeedFactor = 0.45f;

    /// <summary>For so long nobody catches him again who was let go.</summary>
    private const float CatchPauseSeconds = 3;

    /// <summary>How fast the hero takes up and loses speed on ice, for each second.</summary>
    private const float IceAcceleration = 2.4f, IceDeceleration = 1.6f;

    /// <summary>On ice the hero stands when he is no faster than this, squared.</summary>
    private const float MinIceSpeedSquared = 0.04f;

    /// <summary>There must be so much room behind a corner, and so finely a way past it is looked for.</summary>
    private const float CornerCheckDistance = 0.3f, CornerSearchStep = 0.07f;

    /// <summary>A stick that leans aside by more than this part of its way doesn't point straight ahead.</summary>
    private const float MaxStraightLean = 0.35f;

    /// <summary>How fast he steps before the wall that he digs.</summary>
    private const float SidestepSpeed = 0.6f;

    private Func<Vector2, bool> hitsTerrain = null!;
    private Vector2 walkVelocity, pendingPush;
    private float stickyLeft, rootLeft, hazardSlowLeft, bossSlowLeft, catchPauseLeft;
    /// <summary>The player wants him to go somewhere, or to dig there.</summary>
    private bool isSteered;
    private float bossSlowFactor = 1;

    public RootKind BindKind { get; private set; }

    public bool IsRooted => rootLeft > 0;

    public float RootLeft => rootLeft;

    /// <summary>How long the present binding lasts in all.</summary>
    public float RootMax { get; private set; }

    public bool IsSlowed => bossSlowLeft > 0;

    public bool IsSticky => stickyLeft > 0;

    /// <summary>A boss holds the hero in place.</summary>
    private bool IsHeld => IsSlowed && bossSlowFactor <= 0;

    /// <summary>What the lantern gives the paws on ice.</summary>
    private static float LanternGrip => MathF.Max(LanternBalance.Worn?.AbGrip ?? 0, 0);

    public void Stick(float seconds) => stickyLeft = MathF.Max(stickyLeft, seconds);

    /// <summary>A shorter binding changes nothing of a longer one.</summary>
    public void Root(float seconds, RootKind kind)
    {
        if (seconds >= rootLeft)
        {
            RootMax = seconds;
            BindKind = kind;
        }
        rootLeft = MathF.Max(rootLeft, seconds);
    }

    /// <summary>Binds him, unless he was let go only a moment ago: those who do it by turns would never let him go.</summary>
    public void Catch(float seconds, RootKind kind)
    {
        if (catchPauseLeft > 0) return;
        catchPauseLeft = seconds + CatchPauseSeconds;
        Root(seconds, kind);
    }

    /// <summary>Ends a binding of this kind before its time.</summary>
    public void Unbind(RootKind kind)
    {
        if (BindKind == kind) rootLeft = 0;
    }

    public void HazardSlow(float seconds) => hazardSlowLeft = MathF.Max(hazardSlowLeft, seconds);

    /// <summary>The newest slow decides how slow.</summary>
    public void SlowFor(float seconds, float speedFactor)
    {
        bossSlowLeft = MathF.Max(bossSlowLeft, seconds);
        bossSlowFactor = speedFactor;
    }

    /// <summary>Moves the hero with this speed during the next frame. While time stands still nothing pushes.</summary>
    public void Push(Vector2 velocity)
    {
        if (Clock.Delta > 0) pendingPush += velocity;
    }

    /// <summary>Out of a thing that was put where he stands, to the nearest free ground.</summary>
    public void MoveToFreeGround()
    {
        var from = Object.WorldPosition;
        for (var away = 0f; away < 4; away += 0.1f)
        {
            for (var k = 0; k < 16; k++)
            {
                var (sin, cos) = MathF.SinCos(k * MathF.Tau / 16);
                var to = from + away * new Vector2(cos, sin);
                if (HitsTerrain(to) || HitsCampObject(to)) continue;
                Object.WorldPosition = to;
                return;
            }
        }
    }

    /// <summary>Moves the body as far as walls, a boss's arena and the things in the camp allow; it slides along them.</summary>
    public void MoveBody(Vector2 delta)
    {
        var start = Object.WorldPosition;
        var end = start;
        if (BossFight.Instance?.Core is { } boss) delta = boss.HoldHero(start, start + delta) - start;
        if (!HitsTerrain(end with { X = end.X + delta.X })) end.X += delta.X;
        if (!HitsTerrain(end with { Y = end.Y + delta.Y })) end.Y += delta.Y;
        Object.WorldPosition = CampBlockers.Slide(end, start, bodyRadius.X, bodyRadius.Y, hitsTerrain);
    }

    /// <summary>Whether the body would touch a wall or a pool there.</summary>
    public bool HitsTerrain(Vector2 point) => world?.Touches(point, bodyRadius) == true;

    private bool HitsCampObject(Vector2 point) => CampBlockers.Blocked(point, bodyRadius.X, bodyRadius.Y);

    /// <summary>Counts the ailments down and answers the push gathered since the last frame.</summary>
    private Vector2 UpdateAilments(float dt)
    {
        stickyLeft = MathF.Max(stickyLeft - dt, 0);
        rootLeft = MathF.Max(rootLeft - dt, 0);
        hazardSlowLeft = MathF.Max(hazardSlowLeft - dt, 0);
        bossSlowLeft = MathF.Max(bossSlowLeft - dt, 0);
        catchPauseLeft = MathF.Max(catchPauseLeft - dt, 0);
        var taken = pendingPush;
        pendingPush = Vector2.Zero;
        return taken;
    }

    private void Walk(float dt)
    {
        var input = InputLocked || IsRooted ? Vector2.Zero : FieldInput.Move;
        if (input.LengthSquared() < MinLengthSquared) input = Vector2.Zero;
        var wasSteered = isSteered;
        isSteered = input != Vector2.Zero;
        if (isSteered && !wasSteered) miner?.RetryHardWall();
        // A cast leaves the legs free; a swing doesn't let the hero turn.
        var free = combat is not { IsActive: true } || combat.IsCasting;
        var swing = free ? 1 : combat!.MoveRate;
        var floor = world?.Get(CellPos.FromPoint(Object.WorldPosition)).FloorKind ?? FloorKind.Ground;
        if (floor == FloorKind.Ice && !IsRooted) WalkOnIce(input, dt, free, swing);
        else if (input != Vector2.Zero) WalkOnGround(input, dt, free, swing, floor);
        else Stand();
    }

    private void WalkOnGround(Vector2 input, float dt, bool canTurn, float swingFactor, FloorKind floor)
    {
        Direction = input;
        var speed = moveSpeed * swingFactor;
        if (IsSticky) speed *= StickySpeedFactor;
        if (floor == FloorKind.Jelly) speed *= JellySpeedFactor;
        if (hazardSlowLeft > 0) speed *= HazardSpeedFactor;
        if (IsSlowed) speed *= bossSlowFactor;
        // Who comes onto ice keeps his speed.
        walkVelocity = input * speed;
        MoveWithVelocity(walkVelocity, dt);
        SlipPastCorner(input, dt);
        SidestepBeforeWall(input, dt);
        // Who is held in place still turns, and counts as moving.
        if (IsHeld) IsMoving = true;
        if (IsMoving && canTurn) FaceTowards(input.X);
        ShowHiddenPoolText(input);
    }

    /// <summary>
    /// A corner of rock or water can't be dug away, and the body nearly fills a gap of one cell: who walks straight against such a
    /// corner, with nothing to dig, slips past it. Things of the camp push back: along them he steps only onto free ground, and not
    /// against his lean, or he would tremble.
    /// </summary>
    private void SlipPastCorner(Vector2 input, float dt)
    {
        if (IsMoving || walkVelocity.LengthSquared() < MinLengthSquared || miner is { IsActive: true } or { Target: not null }) return;
        var upright = MathF.Abs(input.Y) > MathF.Abs(input.X);
        var ahead = CornerCheckDistance * (upright ? new Vector2(0, MathF.Sign(input.Y)) : new Vector2(MathF.Sign(input.X), 0));
        var (across, width) = upright ? (Vector2.UnitX, bodyRadius.X) : (Vector2.UnitY, bodyRadius.Y);
        var lean = HitsCampObject(Object.WorldPosition + walkVelocity * dt) ? Vector2.Dot(input, across) : 0;
        for (var away = CornerSearchStep; away < width + CornerSearchStep; away += CornerSearchStep)
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var free = Object.WorldPosition + side * away * across;
                if (side * lean < 0 || HitsTerrain(free) || HitsTerrain(free + ahead) || HitsCampObject(free)) continue;
                // No way past the edge of a boss's arena.
                if (BossFight.Instance?.Core is { } boss && boss.HoldHero(free, free + ahead) != free + ahead) continue;
                MoveWithVelocity(side * MathF.Min(walkVelocity.Length(), away / dt) * across, dt);
                return;
            }
        }
    }

    /// <summary>
    /// The body nearly fills a gap of one cell: who digs straight ahead steps before the wall meanwhile, so that he needn't dig away
    /// the one beside it as well.
    /// </summary>
    private void SidestepBeforeWall(Vector2 input, float dt)
    {
        if (IsMoving || walkVelocity.LengthSquared() < MinLengthSquared || miner is not { Target: { } wall }) return;
        var off = wall.Center - Object.WorldPosition;
        var (aside, leans, across, width) = MathF.Abs(input.Y) > MathF.Abs(input.X)
            ? (off.X, input.X / input.Y, Vector2.UnitX, bodyRadius.X)
            : (off.Y, input.Y / input.X, Vector2.UnitY, bodyRadius.Y);
        var far = MathF.Abs(aside) - (0.5f - width - CornerSearchStep / 2);
        if (far > 0 && MathF.Abs(aside) < 0.5f && MathF.Abs(leans) < MaxStraightLean)
            MoveBody(MathF.Sign(aside) * MathF.Min(SidestepSpeed * dt, far) * across);
    }

    private void WalkOnIce(Vector2 input, float dt, bool canTurn, float swingFactor)
    {
        var grip = 1 + 4 * LanternGrip;
        if (IsHeld) walkVelocity = Vector2.Zero;
        else if (input == Vector2.Zero) walkVelocity *= MathF.Exp(-IceDeceleration * grip * dt);
        else
        {
            var wanted = input * moveSpeed * (IsSticky ? StickySpeedFactor : 1) * (IsSlowed ? bossSlowFactor : 1);
            walkVelocity += (wanted - walkVelocity) * Math.Clamp(IceAcceleration * dt * grip, 0, 1);
        }
        if (walkVelocity.LengthSquared() <= MinIceSpeedSquared)
        {
            // Not yet, or hardly any more.
            (IsMoving, Velocity) = (false, Vector2.Zero);
            return;
        }
        var moved = MoveWithVelocity(walkVelocity * swingFactor, dt);
        if (input != Vector2.Zero) Direction = input;
        if (IsMoving && canTurn) FaceTowards(walkVelocity.X);
        if (moved < 1e-4f) walkVelocity = Vector2.Zero;
    }

    /// <summary>Moves the body and notes whether it got anywhere; answers how far.</summary>
    private float MoveWithVelocity(Vector2 velocity, float dt)
    {
        var before = Object.WorldPosition;
        MoveBody(velocity * dt);
        var moved = Vector2.Distance(Object.WorldPosition, before);
        IsMoving = moved > 0.25f * velocity.Length() * dt;
        Velocity = IsMoving ? velocity : Vector2.Zero;
        return moved;
    }

    private void FaceTowards(float directionX)
    {
        if (MathF.Abs(directionX) > faceThreshold) heroAnimator?.Face(directionX < 0 ? Facing.Left : Facing.Right);
    }
}
