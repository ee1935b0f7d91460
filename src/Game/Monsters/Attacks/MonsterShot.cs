using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Pools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Monsters.Attacks;

/// <summary>
/// A shot of a monster. It either flies in a line and hits the hero on its way, or it falls on a marked spot and hits him if he is still
/// there. Create it with <see cref="SpawnFor"/>, then start it with <see cref="Line"/>, <see cref="Lob"/> or <see cref="Drop"/>.
/// </summary>
public sealed partial class MonsterShot : Component, IPoolable
{
    public const float PxPerCell = GameUnits.HtmlCellPx;
    // Speeds of the attacks of RangedBrain, in design pixels per second. A cell is PxPerCell design pixels wide.
    public const float SpeedShoot = 360;
    public const float SpeedSpread3 = 290;
    public const float SpeedBurst8 = 270;
    public const float SpeedHoming = 170;

    private const float GroundYScale = GameUnits.GroundYScale;
    private const float StartDistanceFromThrowerPx = 14;
    private const float HeroHitDistanceCells = 34 / PxPerCell;
    private const float HomingTurnSharePerSecond = 2.2f;
    private const float SpinEighthTurnsPerSecond = 14;
    private const float LobbedShotHitRadiusPx = 62;
    private const float BigLobbedShotHitRadiusPx = 70;
    private const float FallingShotHitRadiusPx = 55;
    private const float PuddleRadiusPx = 75;
    private const float FallingShotHeightCells = 150 / PxPerCell;
    private const float FallingShotSeconds = 0.28f;

    private static readonly Color[] DefaultSplashColors = [Color.White, Color.FromBytes(204, 204, 204)];
    private static readonly Color[] FallingShotSplashColors = [Color.FromBytes(232, 246, 255), Color.FromBytes(159, 216, 255)];

    public SpriteView? body, shadow;

    private Monster? thrower;
    private PixelShotArt? art;
    private bool isLobbed, isHoming, isBigLob, isFallingFromSky;
    private int hitDamage, bouncesLeft;
    private float heroHoldSecondsOnHit, secondsLeft, spinEighthTurns, secondsSinceTrail, secondsInFlight;

    // Only for shots in a line. The position is on the ground, below the shot.
    private Vector2 position, velocity;
    private float straightShotHeightCells;

    // Only for shots in an arc.
    private Vector2 lobStart, lobTarget;
    private float lobStartHeightCells, lobArcHeightCells, lobSeconds;
    private Color[] landingSplashColors = [];
    private GroundWarn? warning;

    // The puddle that the shot leaves when it lands, if any.
    private FieldPools.Kind? puddleKind;
    private float puddleSeconds;
    private int puddleDamage;
    private Color puddleFillColor, puddleEdgeColor;

    /// <summary>True for shots that fly in an arc and can't hit anything on their way.</summary>
    internal bool IsLobbed => isLobbed;

    /// <summary>
    /// Creates a shot that still has to be thrown. It goes on flying when its thrower is killed, but disappears when the thrower is removed
    /// alive, for example because the hero is far away.
    /// </summary>
    public static MonsterShot? SpawnFor(Monster thrower, Template? template)
    {
        var shot = PoolManager.Instance.Spawn<MonsterShot>(template, thrower.Position, GameField.Instance?.FxRoot);
        if (shot != null) shot.thrower = thrower;
        return shot;
    }

    /// <summary>Makes the shot fly in a line until it hits the hero or a wall.</summary>
    /// <param name="direction">As seen from straight above, with length 1.</param>
    public void Line(PixelShotArt? shotArt, Vector2 start, float startHeight, Vector2 direction, float speedPx, bool isFollowing, int damage,
        float holdSeconds, int bounces)
    {
        art = shotArt;
        hitDamage = damage;
        bouncesLeft = bounces;
        isLobbed = false;
        isHoming = isFollowing;
        straightShotHeightCells = startHeight;
        heroHoldSecondsOnHit = holdSeconds;
        direction.Y *= GroundYScale;
        position = start + direction * (StartDistanceFromThrowerPx / PxPerCell);
        velocity = direction * (speedPx / PxPerCell);
        // A shot that follows the hero is slower and therefore flies longer.
        secondsLeft = isFollowing ? 2.6f : 1.6f;
        warning?.Hide();
        ShowWithShadow(3);
    }

    /// <summary>Makes the shot fly in an arc to a spot, which is marked on the ground until it lands.</summary>
    /// <param name="isLarge">Whether the shot hits a larger area and shakes the ground.</param>
    public void Lob(PixelShotArt? shotArt, Vector2 start, float startHeight, Vector2 target, float arcHeightArtPixels, float seconds, bool isLarge,
        Color[] splashColors, int damage)
    {
        art = shotArt;
        hitDamage = damage;
        lobStart = start;
        lobTarget = target;
        lobStartHeightCells = startHeight;
        isBigLob = isLarge;
        landingSplashColors = splashColors;
        isLobbed = true;
        lobArcHeightCells = arcHeightArtPixels * View.PixelMobArt.DotUnits;
        lobSeconds = MathF.Max(seconds, 0.05f);
        warning ??= GroundWarn.Create(Object.Parent);
        ShowWithShadow(isLarge ? 5 : 4);
    }

    /// <summary>Makes the shot fall from the sky onto a spot.</summary>
    public void Drop(PixelShotArt? shotArt, Vector2 target, int damage)
    {
        Lob(shotArt, target, FallingShotHeightCells, target, arcHeightArtPixels: 0, FallingShotSeconds, isLarge: false, FallingShotSplashColors, damage);
        isFallingFromSky = true;
    }

    /// <summary>Makes a lobbed shot leave a puddle where it lands. Shots that fly in a line never leave one.</summary>
    public void Puddle(FieldPools.Kind kind, float seconds, int damage, Color fillColor, Color edgeColor) =>
        (puddleKind, puddleSeconds, puddleDamage, puddleFillColor, puddleEdgeColor) = (kind, seconds, damage, fillColor, edgeColor);

    public void OnSpawn()
    {
        isFallingFromSky = false;
        thrower = null;
        puddleKind = null;
        secondsSinceTrail = secondsInFlight = spinEighthTurns = 0;
    }

    public void OnDespawn() => warning?.Hide();

    protected override void OnUpdate()
    {
        // The thrower was removed alive, for example because the hero is far away.
        if (thrower is { IsDead: false, Object.IsActiveInScene: false })
        {
            ReturnToPool();
            return;
        }
        if (GameField.Frozen) return;
        var dt = Clock.DeltaSeconds;
        secondsInFlight += dt;
        // Shots that are still in the air when a boss fight begins must not hit the hero during the fight.
        if (BossFight.Fighting || GameField.Instance is not { Hero: { } hero } field)
        {
            ReturnToPool();
            return;
        }
        var heroAt = hero.Object.WorldPosition;
        LeaveTrail(dt);
        // Fly moves a shot that flies straight. The position of a lobbed shot follows from secondsInFlight, so it only has to be drawn.
        if (!isLobbed) Fly(field, heroAt, dt);
        else if (secondsInFlight < lobSeconds) Draw();
        else Land(field, heroAt);
    }

    private void Land(GameField field, Vector2 heroAt)
    {
        var (radiusPx, splashCount) = (isFallingFromSky, isBigLob) switch
        {
            (true, _) => (FallingShotHitRadiusPx, 12),
            (_, true) => (BigLobbedShotHitRadiusPx, 14),
            _ => (LobbedShotHitRadiusPx, 9),
        };
        // Some shots do no damage themselves, and only leave a puddle.
        var canHurt = hitDamage >= 1;
        if (canHurt && Monster.FlatDistance(lobTarget, heroAt) < radiusPx / PxPerCell) field.HeroHealth?.Hurt(hitDamage, lobTarget);
        FieldFx.Instance?.Splash(lobTarget + new Vector2(0, 4 / PxPerCell), landingSplashColors, splashCount);
        if (isBigLob || isFallingFromSky) FieldFx.Shake(0.1f);
        if (puddleKind is { } kind)
            FieldPools.Instance?.AddPool(kind, lobTarget, PuddleRadiusPx, puddleSeconds, puddleDamage, puddleFillColor, puddleEdgeColor);
        ReturnToPool();
    }

    private void Fly(GameField field, Vector2 heroAt, float dt)
    {
        if (isHoming) Steer(heroAt, dt);
        position += velocity * dt;
        secondsLeft -= dt;
        spinEighthTurns += SpinEighthTurnsPerSecond * dt;
        if (secondsLeft <= 0)
        {
            ReturnToPool();
            return;
        }
        if (IsSolid(position.X, position.Y))
        {
            BounceOffWallOrVanish(dt); // dt is needed to undo this frame's step
            return;
        }
        if (field.HeroHealth is { Hp: > 0, IsDown: false } health && Monster.FlatDistance(position, heroAt) < HeroHitDistanceCells)
        {
            health.Hurt(hitDamage, position);
            Splash(dropCount: 6);
            if (heroHoldSecondsOnHit > 0) field.Hero!.Stick(heroHoldSecondsOnHit);
            ReturnToPool();
            return;
        }
        Draw();
    }

    /// <summary>Turns the shot towards the hero without changing its speed.</summary>
    private void Steer(Vector2 heroAt, float dt)
    {
        var toHero = heroAt - position;
        var speed = velocity.Length();
        if (toHero == default || speed <= 0) return;
        var turned = Vector2.Lerp(velocity, Vector2.Normalize(toHero) * speed, MathF.Min(HomingTurnSharePerSecond * dt, 1));
        if (turned != default) velocity = Vector2.Normalize(turned) * speed;
    }

    private void BounceOffWallOrVanish(float dt)
    {
        if (bouncesLeft < 1)
        {
            Splash(dropCount: 5);
            ReturnToPool();
            return;
        }
        bouncesLeft--;
        // The last step has led into the wall. Undo it.
        var positionInWall = position;
        position -= velocity * dt;
        // Which side of the wall has the shot hit? Try only the vertical part of the step. If this leads into the wall, too, it was the upper or the
        // lower side. Otherwise it was the left or the right one.
        var hasHitUpperOrLowerSide = IsSolid(position.X, positionInWall.Y);
        if (hasHitUpperOrLowerSide) velocity.Y = -velocity.Y;
        else velocity.X = -velocity.X;
        Splash(dropCount: 4);
        Draw();
    }

    private static bool IsSolid(float x, float y) => GameField.Instance!.World is { } world && world.IsSolid((int)MathF.Floor(x), (int)MathF.Floor(y));

    private void ReturnToPool()
    {
        warning?.Hide();
        PoolManager.Instance.Despawn(Object);
    }
}
