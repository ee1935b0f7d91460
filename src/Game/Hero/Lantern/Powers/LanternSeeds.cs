using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Healing seeds on the ground: whoever walks near one eats it.</summary>
public sealed class LanternSeeds : Component
{
    private const float PickRadius = 0.9f, Life = 30, BlinkFrom = 3, Size = 0.3f, PopTime = 0.4f, FlyTime = 0.22f;
    private const int Max = 10;

    private static readonly Color Glow = new(1, 0.6f, 0.24f, 0.5f), Shadow = new(0.08f, 0.04f, 0.06f, 0.3f);
    private static readonly Color Heal = Color.FromBytes(139, 209, 106);

    /// <summary>The oldest first.</summary>
    private readonly List<Seed> seeds = [];

    /// <param name="heal">The share of his hit points that it gives back.</param>
    public static void Drop(Vector2 p, float heal) => LanternFx.Get()?.Object.GetOrAdd<LanternSeeds>().Add(p, heal);

    protected override void OnUpdate()
    {
        if (GameField.Frozen || seeds.Count == 0 || GameField.Instance is not { Hero: { } hero, HeroHealth: { } health }) return;
        var feet = hero.Object.WorldPosition;
        var ready = health is { IsDown: false, Hp: > 0 };
        var dt = Clock.Delta;
        for (var i = seeds.Count - 1; i >= 0; i--)
        {
            var seed = seeds[i];
            seed.T += dt;
            if (seed.Fly >= 0) seed.Fly += dt;
            else if (ready && seed.T >= PopTime && Vector2.Distance(feet, seed.At) <= PickRadius)
            {
                // One after another.
                (seed.Fly, seed.From, ready) = (0, seed.At + new Vector2(0, Rest(seed)), false);
            }
            seeds[i] = seed;
            if (seed.Fly >= FlyTime) Eat(health, feet, seed.Heal);
            if (seed.Fly >= FlyTime || (seed.Fly < 0 && seed.T >= Life)) seeds.RemoveAt(i);
        }
    }

    protected override void OnLateUpdate()
    {
        if (seeds.Count == 0 || LanternFx.Get() is not { } fx || GameField.Instance?.Hero is not { } hero) return;
        foreach (var seed in seeds) Paint(fx, seed, hero.Object.WorldPosition + new Vector2(0, 0.5f));
    }

    private static float Rest(in Seed seed) => 0.2f + 0.04f * MathF.Sin(seed.Phase + 3 * seed.T);

    private static void Eat(HeroHealth health, Vector2 feet, float share)
    {
        var amount = Math.Max(1, (int)MathF.Round(share * health.MaxHp));
        health.HealPoints(amount);
        HealFx.Play(feet, Heal, amount);
        GameSfx.Play("bless");
    }

    private static void Paint(LanternFx fx, in Seed seed, Vector2 mouth)
    {
        if (seed.Fly >= 0)
        {
            var k = Math.Clamp(seed.Fly / FlyTime, 0, 1);
            Body(Vector2.Lerp(seed.From, mouth, k * k), 1 - 0.6f * k, mouth.Y - 0.5f, seed);
            return;
        }
        var pop = Math.Clamp(seed.T / PopTime, 0, 1);
        var at = Vector2.Lerp(seed.From, seed.At, pop);
        var up = pop < 1 ? 2.2f * pop * (1 - pop) + 0.15f : Rest(seed);
        fx.Put(FxSprites.Circle, at, 0.27f, 0.09f, Shadow, DrawOrders.Figures);
        if (seed.T < Life - BlinkFrom || LanternPower.Fraction(6 * seed.T) < 0.6f) Body(at + new Vector2(0, up), 1, at.Y, seed);

        void Body(Vector2 middle, float scale, float ground, in Seed one)
        {
            var shine = Glow.Fade(0.8f + 0.2f * MathF.Sin(one.Phase + 4 * one.T));
            var size = 0.72f * scale;
            fx.Put(LanternSprites.Glow, middle, size, size, shine, DrawOrders.Figures, light: true, groundY: ground);
            fx.Put(LanternSprites.Seed, middle, 0, Size * scale, Color.White, DrawOrders.Figures, groundY: ground);
        }
    }

    private void Add(Vector2 p, float heal)
    {
        if (seeds.Count >= Max) seeds.RemoveAt(0);
        var r = Rand.Looks;
        var aside = r.NextFloat(0.25f, 0.5f) * (r.RollChance(0.5f) ? 1 : -1);
        var at = FieldDepth.GetVisibleSpot(GameField.Instance!.World!, p + new Vector2(aside, r.NextFloat(-0.2f, 0.1f)));
        seeds.Add(new Seed { From = p, At = at, Heal = heal, Fly = -1, Phase = r.NextFloat(0, 6.28f) });
        GameSfx.Play("seedPop");
    }

    private struct Seed
    {
        /// <summary>Where it comes from, and where it lies.</summary>
        public Vector2 From, At;
        /// <summary>Seconds since it was dropped, and of its way to the hero; less than 0 while it lies.</summary>
        public float T, Fly;
        public float Heal, Phase;
    }
}
