using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Pets;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Game.Hero.Pets;

/// <summary>One companion: it hops after the hero, idles around him and jumps when its skill works. Each has traits of its own.</summary>
internal sealed class Pet
{
    private const float CellPx = GameUnits.HtmlCellPx;
    /// <summary>Scales all distances from the hero.</summary>
    private const float DistanceScale = 0.95f;
    private const float MinHeroWalkSpeed = 0.57f, MinPetDistance = 0.75f * DistanceScale, MaxHeroDistance = 9 * DistanceScale, SkillJumpSeconds = 0.55f, SkillJumpHeightPx = 22;

    private static readonly Color ShadowColor = Color.Black.Fade(0.3f);

    private readonly float followSpeed = RollBetween(3.2f, 6), startDelay = RollBetween(0.1f, 0.4f), leashLength = RollBetween(1.5f, 2.2f), closeDistance = RollBetween(0.8f, 1.15f);
    private readonly float hopsPerSecond = RollBetween(2.2f, 3.1f), hopHeightPx = RollBetween(9, 14), swayPhase = RollBetween(0, MathF.Tau), swaySpeed = RollBetween(0.6f, 1.1f);
    private readonly float side;
    private readonly int animationSeed = Rand.Looks.NextInt(0, 2);
    private readonly SceneObject rootObject;
    private readonly SpriteView body;

    private Vector2? lastHeroPosition;
    private Vector2 restOffset;
    private Instant time = new(RollBetween(0, 3)), moveTime;
    private bool isMoving, isChasing;
    private float facing = 1, hopProgress, heightPx, skillJumpLeft, heroWalkTime, timeSinceSkill = 9, nextIdleActionIn = RollBetween(0.5f, 1.5f), lookAwayLeft, idleHopLeft, skillTimer;

    /// <param name="info">What it is and can do.</param>
    /// <param name="slot">0 or 1.</param>
    /// <param name="root">Where it stands in the scene.</param>
    public Pet(AccBalance.PetInfo info, int slot, SceneObject? root)
    {
        Info = info;
        side = slot == 0 ? -1 : 1;
        skillTimer = info.Every;
        rootObject = new SceneObject("Pet_" + info.Id, root) { IsActive = false };
        rootObject.Add(new SortGroup { Order = DrawOrders.Figures });
        var width = PixelPets.Width(info.Id) / CellPx;
        var shadow = new SceneObject("Shadow", rootObject) { Position = new Vector2(0, -2 / CellPx) };
        shadow.Scale = new Vector2(1.52f * width, 0.48f * width) / FxSprites.Circle.Size;
        shadow.Add(new SpriteView { Sprite = FxSprites.Circle, Color = ShadowColor, Order = -1 });
        body = new SceneObject("Body", rootObject).Add(new SpriteView());
    }

    public AccBalance.PetInfo Info { get; }

    /// <summary>Null until it first appears.</summary>
    public Vector2? At { get; private set; }

    /// <summary>Seconds of rest after a skill that answers a blow.</summary>
    public float Cd { get; set; }

    /// <summary>Whether its regular skill is due now.</summary>
    public bool TickSkillTimer(float dt)
    {
        if (Info.Every <= 0 || (skillTimer -= dt) > 0) return false;
        skillTimer = Info.Every;
        return true;
    }

    /// <summary>It had nothing to do: it asks again in so many seconds.</summary>
    public void RetrySkillIn(float seconds) => skillTimer = seconds;

    /// <summary>Jumps and strikes.</summary>
    public void Act() => (timeSinceSkill, skillJumpLeft) = (0, SkillJumpSeconds);

    public void Destroy() => rootObject.Destroy();

    /// <summary>It was put somewhere else together with the hero.</summary>
    public void MoveBy(Vector2 way) => (At, lastHeroPosition) = (At + way, lastHeroPosition + way);

    /// <param name="dt">Seconds since the last frame.</param>
    /// <param name="hero">Where he stands.</param>
    /// <param name="heroFace">−1 when he looks left, else 1.</param>
    /// <param name="all">All companions: they keep apart.</param>
    public void Follow(float dt, Vector2 hero, float heroFace, List<Pet> all)
    {
        UpdateTimers(dt);
        var walking = dt > 0 && lastHeroPosition is { } before && Vector2.Distance(before, hero) / dt > MinHeroWalkSpeed;
        lastHeroPosition = hero;
        var (target, rate) = walking ? GetChaseTarget(dt, hero, heroFace) : GetIdleTarget(dt, hero);
        foreach (var other in all)
        {
            if (other == this || At is not { } mine || other.At is not { } theirs) continue;
            var off = mine - theirs;
            var away = off.Length();
            if (away >= MinPetDistance) continue;
            var dir = away > 0 ? off / away : Vector2.UnitX;
            target += dir * DistanceScale * new Vector2(0.6f, 0.3f) * ((MinPetDistance - away) / MinPetDistance);
        }
        if (At is not { } at || Vector2.Distance(target, at) > MaxHeroDistance) at = target;
        At = MoveTowards(at, target, rate, dt, hero);
        UpdateHop(dt);
    }

    /// <summary>Puts its picture where it is.</summary>
    public void UpdateSprite(bool hidden)
    {
        var shown = !hidden && At != null && PixelPets.Has(Info.Id);
        rootObject.IsActive = shown;
        if (!shown) return;
        rootObject.WorldPosition = At!.Value;
        body.Sprite = PixelPets.FrameFor(Info.Id, timeSinceSkill, isMoving, moveTime, Clock.Time, animationSeed);
        body.FlipX = facing < 0;
        body.Object.Position = new Vector2(0, ((PixelPets.Floats(Info.Id) ? 6 : 0) + MathF.Round(heightPx / 2)) / CellPx);
    }

    private static float RollBetween(float from, float to) => Rand.Looks.NextFloat(from, to);

    private void UpdateTimers(float dt)
    {
        timeSinceSkill += dt;
        time += dt;
        if (isMoving) moveTime += dt;
        skillJumpLeft = MathF.Max(skillJumpLeft - dt, 0);
        Cd = MathF.Max(Cd - dt, 0);
        lookAwayLeft = MathF.Max(lookAwayLeft - dt, 0);
    }

    /// <summary>The hero walks: it lets him go a little, then comes after him and circles him slowly.</summary>
    private (Vector2 Target, float Rate) GetChaseTarget(float dt, Vector2 hero, float heroFace)
    {
        heroWalkTime += dt;
        nextIdleActionIn = RollBetween(0.4f, 1);
        var off = At is { } at ? (at - hero) * new Vector2(1, 2) : new Vector2(-heroFace, 0.3f * side);
        var away = off.Length();
        if (away == 0) away = 1;
        if (away > DistanceScale * leashLength) isChasing = true;
        else if (away < DistanceScale * 1.05f * closeDistance) isChasing = false;
        var target = At ?? hero;
        if (isChasing && heroWalkTime >= startDelay)
        {
            var turn = 0.25f * side + 0.35f * time.GetWave(1.3f * swaySpeed, swayPhase);
            var (sin, cos) = MathF.SinCos(MathF.Atan2(off.Y, off.X) + 2 * dt * turn);
            target = hero + DistanceScale * closeDistance * new Vector2(cos, 0.5f * sin);
        }
        restOffset = target - hero;
        return (target, 1.15f * followSpeed);
    }

    /// <summary>The hero stands: now and then it finds another place, looks away or hops.</summary>
    private (Vector2 Target, float Rate) GetIdleTarget(float dt, Vector2 hero)
    {
        heroWalkTime = 0;
        if ((nextIdleActionIn -= dt) <= 0)
        {
            nextIdleActionIn = RollBetween(2, 4);
            var choice = Rand.Looks.NextShare;
            if (choice < 0.6f)
            {
                var (sin, cos) = MathF.SinCos(RollBetween(0, MathF.Tau));
                restOffset = DistanceScale * RollBetween(0.8f, 1.7f) * new Vector2(cos, 0.45f * sin);
            }
            else if (choice < 0.85f) lookAwayLeft = RollBetween(0.6f, 1.2f);
            else idleHopLeft = 1;
        }
        return (hero + restOffset, 0.55f * followSpeed);
    }

    private Vector2 MoveTowards(Vector2 at, Vector2 target, float rate, float dt, Vector2 hero)
    {
        var way = target - at;
        isMoving = way.Length() > 0.22f * DistanceScale;
        if (isMoving)
        {
            if (MathF.Abs(way.X) > 0.05f * DistanceScale) facing = way.X < 0 ? -1 : 1;
            return at + way * (1 - MathF.Exp(-rate * dt));
        }
        facing = at.X > hero.X ? -1 : 1;
        if (lookAwayLeft > 0) facing = -facing;
        return at;
    }

    private void UpdateHop(float dt)
    {
        var step = hopsPerSecond * dt;
        if (isMoving || idleHopLeft > 0) hopProgress += step;
        else hopProgress = MathF.Min(MathF.Ceiling(hopProgress), hopProgress + step);
        if (!isMoving && idleHopLeft > 0 && (idleHopLeft -= step) <= 0) hopProgress = MathF.Ceiling(hopProgress);
        hopProgress -= MathF.Floor(hopProgress);
        heightPx = hopHeightPx * MathF.Max(0, MathF.Sin(MathF.PI * hopProgress));
        if (skillJumpLeft > 0) heightPx += SkillJumpHeightPx * MathF.Sin(MathF.PI * (1 - skillJumpLeft / SkillJumpSeconds));
    }
}
