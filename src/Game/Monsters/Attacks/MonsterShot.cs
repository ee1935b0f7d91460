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
/// Anything a monster throws. It flies in a line and hits who it meets, or in an arc to a marked spot and hits who still
/// stands there. Take one by <see cref="SpawnFor"/>, then start it with <see cref="Line"/>, <see cref="Lob"/> or <see cref="Drop"/>.
/// </summary>
public sealed partial class MonsterShot : Component, IPoolable
{
    /// <summary>Design pixels for each world unit.</summary>
    public const float CellPx = GameUnits.HtmlCellPx;
    /// <summary>In design pixels a second.</summary>
    public const float SpeedShoot = 360, SpeedSpread3 = 290, SpeedBurst8 = 270, SpeedHoming = 170;

    private const float FloorY = GameUnits.GroundYScale, StartDistancePx = 14, LineHitDistance = 34 / CellPx, TurnRate = 2.2f;
    private const float LobRadiusPx = 62, BigLobRadiusPx = 70, DropRadiusPx = 55, PuddleRadiusPx = 75;
    private const float DropHeight = 150 / CellPx, DropDuration = 0.28f;

    private static readonly Color[] DefaultSplashColors = [Color.White, Color.FromBytes(204, 204, 204)];
    private static readonly Color[] DropSplashColors = [Color.FromBytes(232, 246, 255), Color.FromBytes(159, 216, 255)];

    public SpriteView? body, shadow;

    private Monster? thrower;
    private PixelShotArt? art;
    private bool isLobbed, isHoming, isBigLob, isDrop;
    private int hitDamage, bouncesLeft;
    private float stickSeconds, secondsLeft, rotation, trailTimer, flightTime;

    // In a line: where it is above the ground, how fast, and how high.
    private Vector2 position, velocity;
    private float height;

    // In an arc.
    private Vector2 lobStart, lobTarget;
    private float lobStartHeight, arcHeight, lobDuration;
    private Color[] landingColors = [];
    private GroundWarn? warning;

    private FieldPools.Kind? puddleKind;
    private float puddleSeconds;
    private int puddleDamage;
    private Color puddleFillColor, puddleEdgeColor;

    /// <summary>It flies in an arc, over everybody's head.</summary>
    internal bool IsLobbed => isLobbed;

    /// <summary>A new one that has yet to be thrown. It outlives its thrower's death, but vanishes when he does.</summary>
    public static MonsterShot? SpawnFor(Monster thrower, Template? template)
    {
        var shot = PoolManager.Instance.Spawn<MonsterShot>(template, thrower.Position, GameField.Instance?.FxRoot);
        if (shot != null) shot.thrower = thrower;
        return shot;
    }

    /// <summary>Flies straight on until it meets the hero or a wall.</summary>
    /// <param name="shotArt">Its look; it may have none.</param>
    /// <param name="start">Where the thrower stands.</param>
    /// <param name="startHeight">How high above the ground it leaves him.</param>
    /// <param name="direction">Of length 1, as on the flat ground.</param>
    /// <param name="speedPx">In design pixels a second.</param>
    /// <param name="isFollowing">It steers towards the hero.</param>
    /// <param name="damage">What it costs him.</param>
    /// <param name="slowSeconds">How long his feet stick afterwards.</param>
    /// <param name="bounces">How many walls it springs back from.</param>
    public void Line(PixelShotArt? shotArt, Vector2 start, float startHeight, Vector2 direction, float speedPx, bool isFollowing, int damage,
        float slowSeconds, int bounces)
    {
        art = shotArt;
        hitDamage = damage;
        bouncesLeft = bounces;
        isLobbed = false;
        isHoming = isFollowing;
        height = startHeight;
        stickSeconds = slowSeconds;
        direction.Y *= FloorY;
        position = start + direction * (StartDistancePx / CellPx);
        velocity = direction * (speedPx / CellPx);
        secondsLeft = isFollowing ? 2.6f : 1.6f;
        warning?.Hide();
        ShowShot(3);
    }

    /// <summary>Flies in an arc to a spot that a disc marks on the ground.</summary>
    /// <param name="shotArt">Its look; it may have none.</param>
    /// <param name="start">Where the thrower stands.</param>
    /// <param name="startHeight">How high above the ground it leaves him.</param>
    /// <param name="target">Where it lands.</param>
    /// <param name="heightDots">Of the arc; a dot is five design pixels.</param>
    /// <param name="seconds">Seconds in the air.</param>
    /// <param name="isLarge">It reaches farther and shakes the ground.</param>
    /// <param name="splashColors">What it throws up.</param>
    /// <param name="damage">For the hero, if he still stands there.</param>
    public void Lob(PixelShotArt? shotArt, Vector2 start, float startHeight, Vector2 target, float heightDots, float seconds, bool isLarge,
        Color[] splashColors, int damage)
    {
        art = shotArt;
        hitDamage = damage;
        lobStart = start;
        lobTarget = target;
        lobStartHeight = startHeight;
        isBigLob = isLarge;
        landingColors = splashColors;
        isLobbed = true;
        arcHeight = heightDots * View.PixelMobArt.DotUnits;
        lobDuration = MathF.Max(seconds, 0.05f);
        warning ??= GroundWarn.Create(Object.Parent);
        ShowShot(isLarge ? 5 : 4);
    }

    /// <summary>Falls from the sky onto a spot.</summary>
    public void Drop(PixelShotArt? shotArt, Vector2 target, int damage)
    {
        Lob(shotArt, target, DropHeight, target, 0, DropDuration, false, DropSplashColors, damage);
        isDrop = true;
    }

    /// <summary>After <see cref="Lob"/>: it leaves a puddle where it lands.</summary>
    public void Puddle(FieldPools.Kind kind, float seconds, int damage, Color fillColor, Color edgeColor) =>
        (puddleKind, puddleSeconds, puddleDamage, puddleFillColor, puddleEdgeColor) = (kind, seconds, damage, fillColor, edgeColor);

    public void OnSpawn()
    {
        isDrop = false;
        thrower = null;
        puddleKind = null;
        trailTimer = flightTime = rotation = 0;
    }

    public void OnDespawn() => warning?.Hide();

    protected override void OnUpdate()
    {
        if (thrower is { IsDead: false, Object.IsActiveInScene: false })
        {
            ReturnToPool();
            return;
        }
        if (GameField.Frozen) return;
        var dt = Clock.Delta;
        flightTime += dt;
        // A boss has the arena to himself.
        if (BossFight.Fighting || GameField.Instance is not { Hero: { } hero } field)
        {
            ReturnToPool();
            return;
        }
        var heroAt = hero.Object.WorldPosition;
        LeaveTrail(dt);
        if (!isLobbed) Fly(field, heroAt, dt);
        else if (flightTime < lobDuration) Draw();
        else Land(field, heroAt);
    }

    private void Land(GameField field, Vector2 heroAt)
    {
        var reach = isDrop ? DropRadiusPx : isBigLob ? BigLobRadiusPx : LobRadiusPx;
        if (hitDamage >= 1 && Monster.FlatDistance(lobTarget, heroAt) < reach / CellPx) field.HeroHealth?.Hurt(hitDamage, lobTarget);
        FieldFx.Instance?.Splash(lobTarget + new Vector2(0, 4 / CellPx), landingColors, isDrop ? 12 : isBigLob ? 14 : 9);
        if (isBigLob || isDrop) FieldFx.Shake(0.1f);
        if (puddleKind is { } kind) FieldPools.Instance?.AddPool(kind, lobTarget, PuddleRadiusPx, puddleSeconds, puddleDamage, puddleFillColor, puddleEdgeColor);
        ReturnToPool();
    }

    private void Fly(GameField field, Vector2 heroAt, float dt)
    {
        if (isHoming) Steer(heroAt, dt);
        position += velocity * dt;
        secondsLeft -= dt;
        rotation += 14 * dt;
        if (secondsLeft <= 0)
        {
            ReturnToPool();
            return;
        }
        if (IsSolid(position.X, position.Y))
        {
            HitWall(dt);
            return;
        }
        if (field.HeroHealth is { Hp: > 0, IsDown: false } health && Monster.FlatDistance(position, heroAt) < LineHitDistance)
        {
            health.Hurt(hitDamage, position);
            Splash(6);
            if (stickSeconds > 0) field.Hero!.Stick(stickSeconds);
            ReturnToPool();
            return;
        }
        Draw();
    }

    /// <summary>Turns without becoming slower.</summary>
    private void Steer(Vector2 heroAt, float dt)
    {
        var way = heroAt - position;
        var speed = velocity.Length();
        if (way == default || speed <= 0) return;
        var turned = Vector2.Lerp(velocity, Vector2.Normalize(way) * speed, MathF.Min(TurnRate * dt, 1));
        if (turned != default) velocity = Vector2.Normalize(turned) * speed;
    }

    private void HitWall(float dt)
    {
        if (bouncesLeft < 1)
        {
            Splash(5);
            ReturnToPool();
            return;
        }
        bouncesLeft--;
        var into = position;
        position -= velocity * dt;
        if (IsSolid(position.X, into.Y)) velocity.Y = -velocity.Y;
        else velocity.X = -velocity.X;
        Splash(4);
        Draw();
    }

    private static bool IsSolid(float x, float y) =>
        GameField.Instance!.World is { } world && world.IsSolid((int)MathF.Floor(x), (int)MathF.Floor(y));

    private void ReturnToPool()
    {
        warning?.Hide();
        PoolManager.Instance.Despawn(Object);
    }
}
