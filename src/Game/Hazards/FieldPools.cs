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
        /// <summary>Holds the hero once.</summary>
        Wax = 1,
        Spike = 2,
        Fire = 3,
        /// <summary>Clings like honey.</summary>
        Spore = 4,
        /// <summary>Hurts like spikes.</summary>
        Poison = 5,
    }

    private const float CellPx = GameUnits.HtmlCellPx, FloorY = GameUnits.GroundYScale;
    private const int Looks = 3;
    private const float StickTime = 0.2f, WaxTime = 1, RingReach = 30 / CellPx;

    private static readonly StaticReset Resets = new(() => Instance = null);
    /// <summary>Three pictures for each kind; fire has none.</summary>
    private static readonly string[][] Pictures = [.. Enum.GetNames<Kind>()
        .Select(static kind => Enumerable.Range(0, Looks).Select(i => $"Field/Puddles/puddle-{kind.ToLowerInvariant()}-{i}").ToArray())];

    private readonly List<Pool> pools = [];
    private readonly List<Ring> rings = [];
    private readonly Stack<Pool> spare = new();

    public static FieldPools? Instance { get; private set; }

    public int PoolCount => pools.Count;

    /// <summary>One of the pictures of spilled honey, or null where they are missing.</summary>
    public static Sprite? HoneyGoo(int i) => Goo(Kind.Honey, i);

    /// <summary>Whether it costs hit points to stand in it.</summary>
    public static bool Hurts(Kind kind) => kind is Kind.Spike or Kind.Fire or Kind.Poison;

    /// <param name="kind">What it does to the hero.</param>
    /// <param name="pos">Its middle, in the world.</param>
    /// <param name="rPx">Its radius.</param>
    /// <param name="life">In seconds.</param>
    /// <param name="dmg">Of those that hurt.</param>
    /// <param name="c0">The fill where there is no picture.</param>
    /// <param name="c1">And the edge.</param>
    public void AddPool(Kind kind, Vector2 pos, float rPx, float life, int dmg, Color c0, Color c1)
    {
        if (!spare.TryPop(out var pool)) pool = new Pool();
        pool.Kind = kind;
        pool.Pos = pos;
        pool.R = rPx / CellPx;
        pool.Life = pool.Max = life;
        pool.Dmg = dmg;
        (pool.C0, pool.C1) = (c0, c1);
        pool.WaxDone = false;
        pool.Look = Rand.Looks.NextInt(0, 2 * Looks);
        var art = pool.Art;
        art.X = pos.X * CellPx;
        art.Y = pos.Y * CellPx;
        art.R = rPx;
        art.T = 0;
        art.Life = MathF.Max(0.2f, life - FirePoolArt.FadeTime);
        art.Flames = rPx < 50 ? 3 : 0;
        art.Seed = Rand.Looks.NextFloat(0, 100);
        pools.Add(pool);
    }

    /// <summary>A ring of fire that spreads and hurts once, as it passes.</summary>
    public void AddRing(Vector2 pos, float r0Px, float r1Px, float life, int dmg, Color col) =>
        rings.Add(new Ring { Pos = pos, R0 = r0Px / CellPx, R1 = r1Px / CellPx, Life = life, Dmg = dmg, Col = col });

    /// <summary>Whether a puddle or a ring hurts who stands there.</summary>
    /// <param name="at">The place.</param>
    /// <param name="pad">Or so near to it.</param>
    internal bool Harms(Vector2 at, float pad)
    {
        foreach (var pool in pools)
            if (Hurts(pool.Kind) && Monster.FlatDistance(at, pool.Pos) < pool.R + pad) return true;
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
            case Kind.Honey or Kind.Spore:
                hero.Stick(StickTime);
                break;
            case Kind.Wax when !pool.WaxDone:
                pool.WaxDone = true;
                hero.Catch(WaxTime, RootKind.Wax);
                break;
            case var kind when Hurts(kind):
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

    private static Sprite? Goo(Kind kind, int i) => AtlasManager.Instance.Find(Pictures[(int)kind][Math.Abs(i % Looks)]);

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
