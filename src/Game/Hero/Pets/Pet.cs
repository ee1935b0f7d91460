using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Pets;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Pets;

/// <summary>A companion that hops after the hero, and jumps when it uses its skill. Distances are in cells, times in seconds.</summary>
internal sealed class Pet
{
    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const float FollowDistanceScale = 0.95f;
    private const float MinDistanceBetweenPets = 0.75f * FollowDistanceScale, TeleportDistanceCells = 9 * FollowDistanceScale;
    private const float ArrivalDistance = 0.22f * FollowDistanceScale, MinSidewaysDistanceToTurn = 0.05f * FollowDistanceScale;
    private const float MinSpeedOfWalkingHero = 0.57f;
    private const float SkillJumpSeconds = 0.55f, SkillJumpHeightPx = 11;
    private const float FloatHeightPx = 6;

    private static readonly Color ShadowColor = Color.Black.Fade(0.3f);

    // The following values are random, so that no two companions move alike.
    private readonly float followSpeed = RollBetween(3.2f, 6), startDelay = RollBetween(0.1f, 0.4f);
    private readonly float leashLength = RollBetween(1.5f, 2.2f), closeDistance = RollBetween(0.8f, 1.15f);
    private readonly float hopsPerSecond = RollBetween(2.2f, 3.1f), maxHopHeightPx = RollBetween(4.5f, 7);
    private readonly float swayPhase = RollBetween(0, MathF.Tau), swaySpeed = RollBetween(0.6f, 1.1f);
    private readonly int animationSeed = Rand.Visuals.NextInt(0, 2);

    /// <summary>−1 for the first companion, 1 for the second. They circle the hero in opposite directions.</summary>
    private readonly float circlingDirection;
    private readonly SceneObject rootObject;
    private readonly SpriteView body;

    private Vector2? lastHeroPosition;
    /// <summary>Where the companion rests while the hero stands, relative to him.</summary>
    private Vector2 restOffset;
    private Instant animationTime = new(RollBetween(0, 3)), walkTime;
    private bool isMoving, isChasing;
    private float facing = 1;
    /// <summary>Seconds for which the hero has been walking without a stop.</summary>
    private float heroWalkTime;
    /// <summary>Progress of the present hop, from 0 to 1. At 0 and at 1, the companion is on the ground.</summary>
    private float hopProgress;
    private float currentJumpHeightPx;
    /// <summary>Begins with a large number, so that a new companion doesn't show the animation of a skill.</summary>
    private float timeSinceSkill = 9;
    private float skillJumpSecondsLeft, secondsUntilSkill;
    private float secondsUntilIdleAction = RollBetween(0.5f, 1.5f), lookAwaySecondsLeft;
    /// <summary>1 when a hop on the spot begins, 0 when it is over.</summary>
    private float remainingShareOfIdleHop;

    public Pet(AccBalance.PetInfo info, int slot, SceneObject? root)
    {
        Info = info;
        circlingDirection = slot == 0 ? -1 : 1;
        secondsUntilSkill = SecondsBetweenSkills;
        rootObject = new SceneObject("Pet_" + info.Id, root) { IsActive = false };
        rootObject.Add(new SortGroup { DrawOrder = DrawOrders.Figures });
        var width = PixelPets.Width(info.Id) / PxPerCell;
        var shadow = new SceneObject("Shadow", rootObject) { Position = new Vector2(0, -2 / PxPerCell) };
        shadow.Scale = new Vector2(1.52f * width, 0.48f * width) / FxSprites.Circle.Size;
        shadow.Add(new SpriteView { Sprite = FxSprites.Circle, Color = ShadowColor, DrawOrder = -1 });
        body = new SceneObject("Body", rootObject).Add(new SpriteView());
    }

    public AccBalance.PetInfo Info { get; }

    /// <summary>Position in the world. Null until the first update.</summary>
    public Vector2? Position { get; private set; }

    /// <summary>Remaining cooldown of a skill that reacts to hits, in seconds.</summary>
    public float Cd { get; set; }
    public float SkillCooldownLeft => Cd;
    /// <summary>Depends on the skill: a share of the hero's attack or of his maximum hit points, or the chance of a double ore.</summary>
    public float SkillStrength => Info.V;
    private float SecondsBetweenSkills => Info.Every;

    public void StartSkillCooldown() => Cd = Info.Cd;

    /// <summary>Counts down to the next use of a regular skill. Returns true when it is due, and starts the countdown again.</summary>
    public bool UpdateAndCheckSkillDue(float dt)
    {
        if (SecondsBetweenSkills <= 0) return false;
        secondsUntilSkill -= dt;
        if (secondsUntilSkill > 0) return false;
        secondsUntilSkill = SecondsBetweenSkills;
        return true;
    }

    /// <summary>Makes a regular skill wait for some seconds. Called when the skill was due but had nothing to do.</summary>
    public void RetrySkillIn(float seconds) => secondsUntilSkill = seconds;

    /// <summary>Starts the jump and the animation that show the use of a skill.</summary>
    public void Act() => (timeSinceSkill, skillJumpSecondsLeft) = (0, SkillJumpSeconds);

    public void Destroy() => rootObject.Destroy();

    /// <summary>Moves the companion together with a hero who was put somewhere else.</summary>
    public void MoveBy(Vector2 distance) => (Position, lastHeroPosition) = (Position + distance, lastHeroPosition + distance);

    /// <param name="heroFace">−1 when the hero looks left, otherwise 1.</param>
    public void Follow(float dt, Vector2 hero, float heroFace, List<Pet> all)
    {
        UpdateTimers(dt);
        var isHeroWalking = dt > 0 && lastHeroPosition is { } before && Vector2.Distance(before, hero) / dt > MinSpeedOfWalkingHero;
        lastHeroPosition = hero;
        var (target, speed) = isHeroWalking ? UpdateChaseTarget(dt, hero, heroFace) : UpdateIdleTarget(dt, hero);
        target = MoveTargetAwayFromPets(target, all);
        // A companion that has no position yet, or that is too far away, appears at its target.
        if (Position is not { } at || Vector2.Distance(target, at) > TeleportDistanceCells) at = target;
        Position = MoveAndTurn(at, target, speed, dt, hero);
        UpdateHop(dt);
    }

    public void UpdateSprite(bool hidden)
    {
        var isVisible = !hidden && Position != null && PixelPets.Has(Info.Id);
        rootObject.IsActive = isVisible;
        if (!isVisible) return;
        rootObject.WorldPosition = Position!.Value;
        body.Sprite = PixelPets.FrameFor(Info.Id, timeSinceSkill, isMoving, walkTime, Clock.Time, animationSeed);
        body.IsFlippedX = facing < 0;
        var floatHeightPx = PixelPets.Floats(Info.Id) ? FloatHeightPx : 0;
        body.Object.Position = new Vector2(0, (floatHeightPx + MathF.Round(currentJumpHeightPx)) / PxPerCell);
    }

    private static float RollBetween(float from, float to) => Rand.Visuals.NextFloat(from, to);

    private void UpdateTimers(float dt)
    {
        timeSinceSkill += dt;
        animationTime += dt;
        if (isMoving) walkTime += dt;
        skillJumpSecondsLeft = MathF.Max(skillJumpSecondsLeft - dt, 0);
        Cd = MathF.Max(Cd - dt, 0);
        lookAwaySecondsLeft = MathF.Max(lookAwaySecondsLeft - dt, 0);
    }

    private Vector2 MoveTargetAwayFromPets(Vector2 target, List<Pet> all)
    {
        foreach (var other in all)
        {
            if (other == this || Position is not { } mine || other.Position is not { } theirs) continue;
            var fromOther = mine - theirs;
            var distance = fromOther.Length();
            if (distance >= MinDistanceBetweenPets) continue;
            // Step aside, more sideways than up or down. The closer the other companion is, the larger the step.
            var direction = distance > 0 ? fromOther / distance : Vector2.UnitX;
            target += direction * FollowDistanceScale * new Vector2(0.6f, 0.3f) * ((MinDistanceBetweenPets - distance) / MinDistanceBetweenPets);
        }
        return target;
    }

    private (Vector2 Target, float Speed) UpdateChaseTarget(float dt, Vector2 hero, float heroFace)
    {
        heroWalkTime += dt;
        // Reset this countdown while the hero walks, so that the first idle action comes soon after he stops.
        secondsUntilIdleAction = RollBetween(0.4f, 1);
        // Vertical distances count twice, because the ground is seen at an angle. A new companion counts as being close behind the hero.
        var fromHero = Position is { } at ? (at - hero) * new Vector2(1, 2) : new Vector2(-heroFace, 0.3f * circlingDirection);
        UpdateIsChasing(fromHero.Length());
        var target = Position ?? hero;
        if (isChasing && heroWalkTime >= startDelay) target = GetNextPointAroundHero(hero, fromHero, dt);
        // When the hero stops, the companion stays where it is.
        restOffset = target - hero;
        return (target, 1.15f * followSpeed);
    }

    /// <summary>Keeps the companion on a long leash: it starts to follow the hero when he is far away, and stops when it is close to him.</summary>
    private void UpdateIsChasing(float distanceToHero)
    {
        if (distanceToHero == 0) distanceToHero = 1;
        // The companion approaches closeDistance more and more slowly. It stops a little before, because it would never quite get there.
        var (startDistance, stopDistance) = (FollowDistanceScale * leashLength, FollowDistanceScale * 1.05f * closeDistance);
        if (distanceToHero > startDistance) isChasing = true;
        else if (distanceToHero < stopDistance) isChasing = false;
    }

    /// <summary>Returns a point close to the hero. In each frame, it is a little further around him, so the companion approaches on a curve.</summary>
    private Vector2 GetNextPointAroundHero(Vector2 hero, Vector2 fromHero, float dt)
    {
        // The first companion turns to one side, the second to the other. Both sway a little.
        var turnSpeed = 0.25f * circlingDirection + 0.35f * animationTime.GetWave(1.3f * swaySpeed, swayPhase);
        var (sin, cos) = MathF.SinCos(MathF.Atan2(fromHero.Y, fromHero.X) + 2 * dt * turnSpeed);
        return hero + FollowDistanceScale * closeDistance * new Vector2(cos, 0.5f * sin);
    }

    private (Vector2 Target, float Speed) UpdateIdleTarget(float dt, Vector2 hero)
    {
        heroWalkTime = 0;
        secondsUntilIdleAction -= dt;
        if (secondsUntilIdleAction <= 0)
        {
            secondsUntilIdleAction = RollBetween(2, 4);
            var choice = Rand.Visuals.NextFraction;
            // Walk to another spot near the hero, look away from him, or hop on the spot.
            if (choice < 0.6f)
            {
                var (sin, cos) = MathF.SinCos(RollBetween(0, MathF.Tau));
                restOffset = FollowDistanceScale * RollBetween(0.8f, 1.7f) * new Vector2(cos, 0.45f * sin);
            }
            else if (choice < 0.85f) lookAwaySecondsLeft = RollBetween(0.6f, 1.2f);
            else remainingShareOfIdleHop = 1;
        }
        return (hero + restOffset, 0.55f * followSpeed);
    }

    private Vector2 MoveAndTurn(Vector2 at, Vector2 target, float speed, float dt, Vector2 hero)
    {
        var toTarget = target - at;
        isMoving = toTarget.Length() > ArrivalDistance;
        if (isMoving)
        {
            if (MathF.Abs(toTarget.X) > MinSidewaysDistanceToTurn) facing = toTarget.X < 0 ? -1 : 1;
            return at + toTarget * (1 - MathF.Exp(-speed * dt));
        }
        // A resting companion looks at the hero.
        facing = at.X > hero.X ? -1 : 1;
        if (lookAwaySecondsLeft > 0) facing = -facing;
        return at;
    }

    private void UpdateHop(float dt)
    {
        var step = hopsPerSecond * dt;
        if (isMoving) hopProgress += step;
        else if (remainingShareOfIdleHop > 0)
        {
            // Hop once on the spot, and end exactly on the ground.
            hopProgress += step;
            remainingShareOfIdleHop -= step;
            if (remainingShareOfIdleHop <= 0) hopProgress = MathF.Ceiling(hopProgress);
        }
        // A companion that stops walking in the middle of a hop completes the hop, and then stays on the ground.
        else hopProgress = MathF.Min(MathF.Ceiling(hopProgress), hopProgress + step);
        // A whole number is a landing. The next hop begins at 0.
        hopProgress -= MathF.Floor(hopProgress);
        currentJumpHeightPx = maxHopHeightPx * MathF.Max(0, MathF.Sin(MathF.PI * hopProgress));
        if (skillJumpSecondsLeft > 0) currentJumpHeightPx += SkillJumpHeightPx * MathF.Sin(MathF.PI * (1 - skillJumpSecondsLeft / SkillJumpSeconds));
    }
}
