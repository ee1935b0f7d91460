using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hazards;

/// <summary>Things that monsters leave on the ground for a while: puddles, pools of fire, and rings of fire that spread.</summary>
public sealed partial class FieldPools : Component
{
    public enum Kind
    {
        /// <summary>Slows the hero down.</summary>
        Honey = 0,
        /// <summary>Holds the hero in place once.</summary>
        Wax = 1,
        /// <summary>Damages the hero.</summary>
        Spike = 2,
        /// <summary>Damages the hero and is drawn with flames.</summary>
        Fire = 3,
        /// <summary>Slows the hero down like honey.</summary>
        Spore = 4,
        /// <summary>Damages the hero like spikes.</summary>
        Poison = 5,
    }

    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const float GroundYScale = GameUnits.GroundYScale;
    private const int SpritesPerKind = 3;
    private const float SlowdownAfterLeavingPoolSeconds = 0.2f;
    private const float HeroHeldByWaxSeconds = 1;
    private const float RingHalfWidthCells = 30 / PxPerCell;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => Instance = null);
    /// <summary>Names of the puddle sprites for each kind. Those of Fire aren't used, because FirePoolArt draws fire.</summary>
    private static readonly string[][] SpriteNames = [.. Enum.GetNames<Kind>()
        .Select(static kind => Enumerable.Range(0, SpritesPerKind).Select(i => $"Field/Puddles/puddle-{kind.ToLowerInvariant()}-{i}").ToArray())];

    private readonly List<Pool> pools = [];
    private readonly List<Ring> fireRings = [];
    /// <summary>Objects of pools that have disappeared. New pools use them again, to avoid allocations.</summary>
    private readonly Stack<Pool> unusedPools = new();

    public static FieldPools? Instance { get; private set; }

    public int PoolCount => pools.Count;

    /// <summary>Returns one of the sprites of spilled honey, or null if they are missing.</summary>
    public static Sprite? HoneyGoo(int number) => GetPuddleSprite(Kind.Honey, number);

    public static bool IsHarmful(Kind kind) => kind is Kind.Spike or Kind.Fire or Kind.Poison;

    /// <summary>Adds a puddle or a pool of fire. The position is in cells. The colours are only used if the sprite is missing.</summary>
    public void AddPool(Kind kind, Vector2 position, float radiusPx, float lifetime, int damage, Color fillColor, Color edgeColor)
    {
        if (!unusedPools.TryPop(out var pool)) pool = new Pool();
        pool.Kind = kind;
        pool.Position = position;
        pool.Radius = radiusPx / PxPerCell;
        pool.TimeLeft = pool.Lifetime = lifetime;
        pool.Damage = damage;
        (pool.FillColor, pool.EdgeColor) = (fillColor, edgeColor);
        pool.HasCaughtHeroBefore = false;
        // Each kind has 3 sprites, and each of them can be mirrored.
        var look = Rand.Visuals.NextInt(0, 2 * SpritesPerKind);
        (pool.SpriteIndex, pool.IsMirrored) = (look / 2, look % 2 == 1);
        // Only pools of fire use the following values. They burn for art.Life seconds, and then fade.
        var art = pool.Art;
        art.X = position.X * PxPerCell;
        art.Y = position.Y * PxPerCell;
        art.Radius = radiusPx;
        art.Age = 0;
        art.Life = MathF.Max(0.2f, lifetime - FirePoolArt.FadeTime);
        // A small pool has 3 flames. With 0, the number follows from the pool's size.
        art.Flames = radiusPx < 50 ? 3 : 0;
        art.Seed = Rand.Visuals.NextFloat(0, 100);
        pools.Add(pool);
    }

    /// <summary>Adds a ring of fire that spreads. It damages the hero once, when it passes him.</summary>
    public void AddRing(Vector2 position, float startRadiusPx, float endRadiusPx, float lifetime, int damage, Color color) =>
        fireRings.Add(new Ring
        {
            Position = position, StartRadius = startRadiusPx / PxPerCell, EndRadius = endRadiusPx / PxPerCell,
            Lifetime = lifetime, Damage = damage, Color = color,
        });

    /// <summary>Returns true if a puddle or a ring can damage the hero at a position or within the margin around it, both in cells.</summary>
    internal bool IsDangerousAt(Vector2 position, float margin)
    {
        foreach (var pool in pools)
            if (IsHarmful(pool.Kind) && Monster.FlatDistance(position, pool.Position) < pool.Radius + margin) return true;
        foreach (var ring in fireRings)
            if (!ring.HasHitHero && Monster.FlatDistance(position, ring.Position) < ring.EndRadius + RingHalfWidthCells + margin) return true;
        return false;
    }

    protected override void OnCreated()
    {
        Instance = this;
        painter = BossPaint.Create("FirePoolPaint", Object);
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    protected override void OnUpdate()
    {
        // When the last pool has disappeared, draw once more to remove it from the screen.
        if (pools.Count + fireRings.Count == 0 && !isShowingPools) return;
        var dt = Clock.DeltaSeconds;
        var health = GameField.Instance?.HeroHealth;
        // Pools and rings don't affect a hero who has fainted. "hero" is null then.
        var hero = health is { Hp: > 0, IsDown: false } ? GameField.Instance!.Hero : null;
        UpdatePools(dt, hero, health);
        UpdateRings(dt, hero, health);
        Draw();
    }

    private void UpdatePools(float dt, HeroController? hero, HeroHealth? health)
    {
        for (var i = pools.Count - 1; i >= 0; i--)
        {
            var pool = pools[i];
            pool.TimeLeft -= dt;
            pool.Art.Age = pool.Lifetime - pool.TimeLeft;
            if (pool.TimeLeft <= 0)
            {
                pools.RemoveAt(i);
                unusedPools.Push(pool);
            }
            else if (hero != null && Monster.FlatDistance(hero.Object.WorldPosition, pool.Position) < pool.Radius)
            {
                AffectHero(pool, hero, health!);
            }
        }
    }

    private void AffectHero(Pool pool, HeroController hero, HeroHealth health)
    {
        switch (pool.Kind)
        {
            case Kind.Honey or Kind.Spore:
                hero.Stick(SlowdownAfterLeavingPoolSeconds);
                break;
            case Kind.Wax when !pool.HasCaughtHeroBefore:
                pool.HasCaughtHeroBefore = true;
                hero.TryBindHero(HeroHeldByWaxSeconds, RootKind.Wax);
                break;
            case var kind when IsHarmful(kind):
                // Do this in every frame. The hero's invincibility after a hit limits the damage.
                health.Hurt(pool.Damage, pool.Position);
                break;
        }
    }

    private void UpdateRings(float dt, HeroController? hero, HeroHealth? health)
    {
        for (var i = fireRings.Count - 1; i >= 0; i--)
        {
            var ring = fireRings[i];
            ring.Age += dt;
            if (ring.Age >= ring.Lifetime)
            {
                fireRings.RemoveAt(i);
                continue;
            }
            if (!ring.HasHitHero && hero != null
                && MathF.Abs(Monster.FlatDistance(hero.Object.WorldPosition, ring.Position) - ring.Radius) < RingHalfWidthCells)
            {
                ring.HasHitHero = true;
                health!.Hurt(ring.Damage, ring.Position);
            }
            fireRings[i] = ring;
        }
    }

    private static Sprite? GetPuddleSprite(Kind kind, int number) => AtlasManager.Instance.Find(SpriteNames[(int)kind][Math.Abs(number % SpritesPerKind)]);

    private sealed class Pool
    {
        /// <summary>What FirePoolArt needs to draw a pool of fire.</summary>
        public readonly FirePoolArt.Pool Art = new();
        public Kind Kind;
        public Vector2 Position;
        public float Radius, TimeLeft, Lifetime;
        public int Damage;
        public Color FillColor, EdgeColor;
        public bool HasCaughtHeroBefore;
        public int SpriteIndex;
        public bool IsMirrored;
    }

    private struct Ring
    {
        public Vector2 Position;
        public float StartRadius, EndRadius, Lifetime, Age;
        public int Damage;
        public bool HasHitHero;
        public Color Color;

        public readonly float Radius => StartRadius + Age / Lifetime * (EndRadius - StartRadius);
    }
}
