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
/// stands there. Take one by <see cref="Of"/>, then start it with <see cref="Line"/>, <see cref="Lob"/> or <see cref="Drop"/>.
/// </summary>
public sealed partial class MonsterShot : Component, IPoolable
{
    /// <summary>Design pixels for each world unit.</summary>
    public const float CellPx = GameUnits.HtmlCellPx;
    /// <summary>In design pixels a second.</summary>
    public const float SpeedShoot = 360, SpeedSpread3 = 290, SpeedBurst8 = 270, SpeedHoming = 170;

    private const float FloorY = GameUnits.GroundYScale, Ahead = 14, LineReach = 34 / CellPx, Turning = 2.2f;
    private const float LobPx = 62, BigPx = 70, DropPx = 55, PuddlePx = 75;
    private const float DropHeight = 150 / CellPx, DropTime = 0.28f;

    private static readonly Color[] Sparks = [Color.White, Color.FromBytes(204, 204, 204)];
    private static readonly Color[] DropDust = [Color.FromBytes(232, 246, 255), Color.FromBytes(159, 216, 255)];

    public SpriteView? body, shadow;

    private Monster? thrower;
    private PixelShotArt? art;
    private bool lob, homing, big, drop;
    private int damage, bounce;
    private float slow, life, rot, trailT, t;

    // In a line: where it is above the ground, how fast, and how high.
    private Vector2 pos, vel;
    private float z;

    // In an arc.
    private Vector2 from, to;
    private float z0, height, duration;
    private Color[] dust = [];
    private GroundWarn? warn;

    private FieldPools.Kind? poolKind;
    private float poolLife;
    private int poolDmg;
    private Color pool0, pool1;

    /// <summary>It flies in an arc, over everybody's head.</summary>
    internal bool Lobbed => lob;

    /// <summary>A new one that has yet to be thrown. It outlives its thrower's death, but vanishes when he does.</summary>
    public static MonsterShot? Of(Monster thrower, Template? template)
    {
        var shot = PoolManager.Instance.Spawn<MonsterShot>(template, thrower.Position, GameField.Instance?.FxRoot);
        if (shot != null) shot.thrower = thrower;
        return shot;
    }

    /// <summary>Flies straight on until it meets the hero or a wall.</summary>
    /// <param name="shotArt">Its look; it may have none.</param>
    /// <param name="start">Where the thrower stands.</param>
    /// <param name="startZ">How high above the ground it leaves him.</param>
    /// <param name="dir">Of length 1, as on the flat ground.</param>
    /// <param name="speedPx">In design pixels a second.</param>
    /// <param name="follow">It steers towards the hero.</param>
    /// <param name="dmg">What it costs him.</param>
    /// <param name="slowSec">How long his feet stick afterwards.</param>
    /// <param name="bounces">How many walls it springs back from.</param>
    public void Line(PixelShotArt? shotArt, Vector2 start, float startZ, Vector2 dir, float speedPx, bool follow, int dmg,
        float slowSec, int bounces)
    {
        art = shotArt;
        damage = dmg;
        bounce = bounces;
        lob = false;
        homing = follow;
        z = startZ;
        slow = slowSec;
        dir.Y *= FloorY;
        pos = start + dir * (Ahead / CellPx);
        vel = dir * (speedPx / CellPx);
        life = follow ? 2.6f : 1.6f;
        warn?.Hide();
        Appear(3);
    }

    /// <summary>Flies in an arc to a spot that a disc marks on the ground.</summary>
    /// <param name="shotArt">Its look; it may have none.</param>
    /// <param name="start">Where the thrower stands.</param>
    /// <param name="startZ">How high above the ground it leaves him.</param>
    /// <param name="target">Where it lands.</param>
    /// <param name="heightDots">Of the arc; a dot is five design pixels.</param>
    /// <param name="dur">Seconds in the air.</param>
    /// <param name="isBig">It reaches farther and shakes the ground.</param>
    /// <param name="dustColors">What it throws up.</param>
    /// <param name="dmg">For the hero, if he still stands there.</param>
    public void Lob(PixelShotArt? shotArt, Vector2 start, float startZ, Vector2 target, float heightDots, float dur, bool isBig,
        Color[] dustColors, int dmg)
    {
        art = shotArt;
        damage = dmg;
        from = start;
        to = target;
        z0 = startZ;
        big = isBig;
        dust = dustColors;
        lob = true;
        height = heightDots * View.PixelMobArt.DotUnits;
        duration = MathF.Max(dur, 0.05f);
        warn ??= GroundWarn.Create(Object.Parent);
        Appear(isBig ? 5 : 4);
    }

    /// <summary>Falls from the sky onto a spot.</summary>
    public void Drop(PixelShotArt? shotArt, Vector2 target, int dmg)
    {
        Lob(shotArt, target, DropHeight, target, 0, DropTime, false, DropDust, dmg);
        drop = true;
    }

    /// <summary>After <see cref="Lob"/>: it leaves a puddle where it lands.</summary>
    public void Puddle(FieldPools.Kind kind, float seconds, int dmg, Color c0, Color c1) =>
        (poolKind, poolLife, poolDmg, pool0, pool1) = (kind, seconds, dmg, c0, c1);

    public void OnSpawn()
    {
        drop = false;
        thrower = null;
        poolKind = null;
        trailT = t = rot = 0;
    }

    public void OnDespawn() => warn?.Hide();

    protected override void OnUpdate()
    {
        if (thrower is { IsDead: false, Object.IsActiveInScene: false })
        {
            Release();
            return;
        }
        if (GameField.Frozen) return;
        var dt = Clock.Delta;
        t += dt;
        // A boss has the arena to himself.
        if (BossFight.Fighting || GameField.Instance is not { Hero: { } hero } field)
        {
            Release();
            return;
        }
        var heroAt = hero.Object.WorldPosition;
        LeaveTrail(dt);
        if (!lob) Fly(field, heroAt, dt);
        else if (t < duration) Draw();
        else Land(field, heroAt);
    }

    private void Land(GameField field, Vector2 heroAt)
    {
        var reach = drop ? DropPx : big ? BigPx : LobPx;
        if (damage >= 1 && Monster.FlatDistance(to, heroAt) < reach / CellPx) field.HeroHealth?.Hurt(damage, to);
        FieldFx.Instance?.Splash(to + new Vector2(0, 4 / CellPx), dust, drop ? 12 : big ? 14 : 9);
        if (big || drop) FieldFx.Shake(0.1f);
        if (poolKind is { } kind) FieldPools.Instance?.AddPool(kind, to, PuddlePx, poolLife, poolDmg, pool0, pool1);
        Release();
    }

    private void Fly(GameField field, Vector2 heroAt, float dt)
    {
        if (homing) Steer(heroAt, dt);
        pos += vel * dt;
        life -= dt;
        rot += 14 * dt;
        if (life <= 0)
        {
            Release();
            return;
        }
        if (Solid(pos.X, pos.Y))
        {
            HitWall(dt);
            return;
        }
        if (field.HeroHealth is { Hp: > 0, IsDown: false } health && Monster.FlatDistance(pos, heroAt) < LineReach)
        {
            health.Hurt(damage, pos);
            Splash(6);
            if (slow > 0) field.Hero!.Stick(slow);
            Release();
            return;
        }
        Draw();
    }

    /// <summary>Turns without becoming slower.</summary>
    private void Steer(Vector2 heroAt, float dt)
    {
        var way = heroAt - pos;
        var speed = vel.Length();
        if (way == default || speed <= 0) return;
        var turned = Vector2.Lerp(vel, Vector2.Normalize(way) * speed, MathF.Min(Turning * dt, 1));
        if (turned != default) vel = Vector2.Normalize(turned) * speed;
    }

    private void HitWall(float dt)
    {
        if (bounce < 1)
        {
            Splash(5);
            Release();
            return;
        }
        bounce--;
        var into = pos;
        pos -= vel * dt;
        if (Solid(pos.X, into.Y)) vel.Y = -vel.Y;
        else vel.X = -vel.X;
        Splash(4);
        Draw();
    }

    private static bool Solid(float x, float y) =>
        GameField.Instance!.World is { } world && world.IsSolid((int)MathF.Floor(x), (int)MathF.Floor(y));

    private void Release()
    {
        warn?.Hide();
        PoolManager.Instance.Despawn(Object);
    }
}
