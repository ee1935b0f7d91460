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

/// <summary>
/// What monsters leave on the ground for a while: puddles, and rings of fire that spread. Lengths are design pixels.
/// </summary>
public sealed partial class FieldPools : Component
{
    public enum Kind
    {
        /// <summary>Clings to the feet of whoever stands in it.</summary>
        Honey = 0,
        /// <summary>Holds the hero once, and not when other wax let him go a moment ago.</summary>
        Wax = 1,
        Spike = 2,
        Fire = 3,
    }

    private const float T = GameUnits.HtmlCellPx, FloorY = GameUnits.FloorSquash;
    private const float StickTime = 0.2f, WaxTime = 1, WaxPause = 3, RingReach = 30 / T;

    private static readonly StaticReset Resets = new(() => Instance = null);
    private static readonly string[] HoneyNames = Names("honey"), SporeNames = Names("spore"), WaxNames = Names("wax"),
        SpikeNames = Names("spike"), PoisonNames = Names("poison");

    private readonly List<Pool> pools = [];
    private readonly List<Ring> rings = [];
    private readonly Stack<Pool> spare = new();
    private double waxFree;

    public static FieldPools? Instance { get; private set; }

    public int PoolCount => pools.Count;

    /// <summary>One of the pictures of spilled honey, or null where they are missing.</summary>
    public static Sprite? HoneyGoo(int i) => Goo(HoneyNames, i);

    /// <param name="kind">What it does to the hero.</param>
    /// <param name="pos">Its middle, in the world.</param>
    /// <param name="rPx">Its radius.</param>
    /// <param name="life">In seconds.</param>
    /// <param name="dmg">Of spikes and fire.</param>
    /// <param name="c0">The fill. Honey with more green than red in it is spores; spikes are of ice when they are blue, else poison.</param>
    /// <param name="c1">The edge.</param>
    public void AddPool(Kind kind, Vector2 pos, float rPx, float life, int dmg, Color c0, Color c1)
    {
        if (!spare.TryPop(out var pool)) pool = new Pool();
        pool.Kind = kind;
        pool.Pos = pos;
        pool.R = rPx / T;
        pool.Life = pool.Max = life;
        pool.Dmg = dmg;
        (pool.C0, pool.C1) = (c0, c1);
        pool.WaxDone = false;
        pool.Look = Rand.Looks.Int(0, 2 * HoneyNames.Length);
        var art = pool.Art;
        (art.X, art.Y, art.R, art.T) = (pos.X * T, pos.Y * T, rPx, 0);
        art.Life = MathF.Max(0.2f, life - FirePoolArt.FadeTime);
        art.Flames = rPx < 50 ? 3 : 0;
        art.Seed = Rand.Looks.Range(0, 100);
        pools.Add(pool);
    }

    /// <summary>A ring of fire that spreads and hurts once, as it passes.</summary>
    public void AddRing(Vector2 pos, float r0Px, float r1Px, float life, int dmg, Color col) =>
        rings.Add(new Ring { Pos = pos, R0 = r0Px / T, R1 = r1Px / T, Life = life, Dmg = dmg, Col = col });

    /// <summary>Whether a puddle or a ring hurts who stands there.</summary>
    /// <param name="at">The place.</param>
    /// <param name="pad">Or so near to it.</param>
    internal bool Harms(Vector2 at, float pad)
    {
        foreach (var pool in pools)
            if (pool.Kind is Kind.Spike or Kind.Fire && Monster.FlatDistance(at, pool.Pos) < pool.R + pad) return true;
        foreach (var ring in rings)
            if (!ring.Hit && Monster.FlatDistance(at, ring.Pos) < ring.R1 + RingReach + pad) return true;
        return false;
    }

    protected override void OnCreated()
    {
        Instance = this;
        paint = BossPaint.Create("FirePoolPaint", Object);
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    protected override void OnUpdate()
    {
        if (pools.Count + rings.Count == 0 && !drawn) return;
        var dt = Clock.Delta;
        var health = GameField.Instance?.HeroHealth;
        var hero = health is { Hp: > 0, IsDown: false } ? GameField.Instance!.Hero : null;
        StepPools(dt, hero, health);
        StepRings(dt, hero, health);
        Draw();
    }

    private void StepPools(float dt, HeroController? hero, HeroHealth? health)
    {
        for (var i = pools.Count - 1; i >= 0; i--)
        {
            var pool = pools[i];
            pool.Life -= dt;
            pool.Art.T = pool.Max - pool.Life;
            if (pool.Life <= 0)
            {
                pools.RemoveAt(i);
                spare.Push(pool);
            }
            else if (hero != null && Monster.FlatDistance(hero.Object.WorldPosition, pool.Pos) < pool.R)
            {
                Touch(pool, hero, health!);
            }
        }
    }

    private void Touch(Pool pool, HeroController hero, HeroHealth health)
    {
        switch (pool.Kind)
        {
            case Kind.Honey:
                hero.Stick(StickTime);
                break;
            case Kind.Wax when !pool.WaxDone:
                pool.WaxDone = true;
                // Two who throw by turns would never let him go.
                if (Clock.Time < waxFree) break;
                waxFree = Clock.Time + WaxTime + WaxPause;
                hero.Root(WaxTime, RootKind.Wax);
                break;
            case Kind.Spike or Kind.Fire:
                // In every frame: the hero's pause after a blow spaces them.
                health.Hurt(pool.Dmg, pool.Pos);
                break;
        }
    }

    private void StepRings(float dt, HeroController? hero, HeroHealth? health)
    {
        for (var i = rings.Count - 1; i >= 0; i--)
        {
            var ring = rings[i];
            ring.T += dt;
            if (ring.T >= ring.Life)
            {
                rings.RemoveAt(i);
                continue;
            }
            if (!ring.Hit && hero != null
                && MathF.Abs(Monster.FlatDistance(hero.Object.WorldPosition, ring.Pos) - ring.Radius) < RingReach)
            {
                ring.Hit = true;
                health!.Hurt(ring.Dmg, ring.Pos);
            }
            rings[i] = ring;
        }
    }

    private static string[] Names(string goo) => [.. Enumerable.Range(0, 3).Select(i => $"Field/Puddles/puddle-{goo}-{i}")];

    private static Sprite? Goo(string[] names, int i) => AtlasManager.Instance.Find(names[Math.Abs(i % names.Length)]);

    private sealed class Pool
    {
        public readonly FirePoolArt.Pool Art = new();
        public Kind Kind;
        public Vector2 Pos;
        public float R, Life, Max;
        public int Dmg;
        public Color C0, C1;
        public bool WaxDone;
        /// <summary>Which picture, mirrored or not.</summary>
        public int Look;
    }

    private struct Ring
    {
        public Vector2 Pos;
        public float R0, R1, Life, T;
        public int Dmg;
        public bool Hit;
        public Color Col;

        public readonly float Radius => R0 + T / Life * (R1 - R0);
    }
}
