using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Healing seeds on the ground. The hero eats them when he comes near.</summary>
public sealed class LanternSeeds : Component
{
    private const float PickUpRadiusCells = 0.9f, SizeCells = 0.3f, HeroMouthHeightCells = 0.5f;
    private const float LifeSeconds = 30, BlinkSeconds = 3, JumpSeconds = 0.4f, FlightSeconds = 0.22f;
    private const int MaxSeeds = 10;
    private const float SecondsInFlightWhenResting = -1;

    private static readonly Color GlowColor = new(1, 0.6f, 0.24f, 0.5f), ShadowColor = new(0.08f, 0.04f, 0.06f, 0.3f);
    private static readonly Color HealEffectColor = Color.FromBytes(139, 209, 106);

    /// <summary>The oldest seed is first.</summary>
    private readonly List<HealingSeed> seeds = [];

    /// <param name="healShare">Share of the hero's maximum hit points that the seed restores.</param>
    public static void Drop(Vector2 position, float healShare) => LanternFx.Get()?.Object.GetOrAdd<LanternSeeds>().AddSeed(position, healShare);

    protected override void OnUpdate()
    {
        if (GameField.Frozen || seeds.Count == 0 || GameField.Instance is not { Hero: { } hero, HeroHealth: { } health }) return;
        var feet = hero.Object.WorldPosition;
        // At most one seed per frame begins to fly into the hero's mouth, so that he eats several seeds one after another.
        var canTakeSeed = health is { IsDown: false, Hp: > 0 };
        var dt = Clock.DeltaSeconds;
        for (var i = seeds.Count - 1; i >= 0; i--)
        {
            // HealingSeed is a struct, so the changed copy is stored again below.
            var seed = seeds[i];
            seed.SecondsSinceDrop += dt;
            if (seed.IsFlyingToHero) seed.SecondsInFlight += dt;
            else if (canTakeSeed && seed.SecondsSinceDrop >= JumpSeconds && Vector2.Distance(feet, seed.RestPosition) <= PickUpRadiusCells)
            {
                seed.StartFlightToHero(seed.RestPosition + new Vector2(0, GetHoverHeight(seed)));
                canTakeSeed = false;
            }
            seeds[i] = seed;
            var hasReachedHero = seed.SecondsInFlight >= FlightSeconds;
            var isTooOld = !seed.IsFlyingToHero && seed.SecondsSinceDrop >= LifeSeconds;
            if (hasReachedHero) EatSeed(health, feet, seed.HealShare);
            if (hasReachedHero || isTooOld) seeds.RemoveAt(i);
        }
    }

    protected override void OnLateUpdate()
    {
        if (seeds.Count == 0 || LanternFx.Get() is not { } fx || GameField.Instance?.Hero is not { } hero) return;
        foreach (var seed in seeds) PaintSeed(fx, seed, hero.Object.WorldPosition + new Vector2(0, HeroMouthHeightCells));
    }

    private static float GetHoverHeight(in HealingSeed seed) => 0.2f + 0.04f * MathF.Sin(seed.AnimationPhase + 3 * seed.SecondsSinceDrop);

    private static void EatSeed(HeroHealth health, Vector2 feet, float healShare)
    {
        var amount = Math.Max(1, (int)MathF.Round(healShare * health.MaxHp));
        health.HealPoints(amount);
        HealFx.Play(feet, HealEffectColor, amount);
        GameSfx.Play("bless");
    }

    private static void PaintSeed(LanternFx fx, in HealingSeed seed, Vector2 heroMouth)
    {
        if (seed.IsFlyingToHero)
        {
            var progress = Math.Clamp(seed.SecondsInFlight / FlightSeconds, 0, 1);
            var position = Vector2.Lerp(seed.StartPosition, heroMouth, progress * progress);
            PaintSeedBody(fx, seed, position, scale: 1 - 0.6f * progress, groundY: heroMouth.Y - HeroMouthHeightCells);
            return;
        }
        var jumpProgress = Math.Clamp(seed.SecondsSinceDrop / JumpSeconds, 0, 1);
        var groundPosition = Vector2.Lerp(seed.StartPosition, seed.RestPosition, jumpProgress);
        // A new seed jumps to its spot in an arc. Then it hovers there.
        var height = jumpProgress < 1 ? 2.2f * jumpProgress * (1 - jumpProgress) + 0.15f : GetHoverHeight(seed);
        fx.Put(FxSprites.Circle, groundPosition, 0.27f, 0.09f, ShadowColor, DrawOrders.Figures);
        // Before an old seed disappears, it blinks six times a second.
        if (seed.SecondsSinceDrop < LifeSeconds - BlinkSeconds || LanternPower.GetFraction(6 * seed.SecondsSinceDrop) < 0.6f)
            PaintSeedBody(fx, seed, groundPosition + new Vector2(0, height), scale: 1, groundPosition.Y);
    }

    private static void PaintSeedBody(LanternFx fx, in HealingSeed seed, Vector2 center, float scale, float groundY)
    {
        var glow = GlowColor.Fade(0.8f + 0.2f * MathF.Sin(seed.AnimationPhase + 4 * seed.SecondsSinceDrop));
        var size = 0.72f * scale;
        fx.Put(LanternSprites.Glow, center, size, size, glow, DrawOrders.Figures, isAdditive: true, groundY: groundY);
        fx.Put(LanternSprites.Seed, center, LanternFx.SizeFromAspectRatio, SizeCells * scale, Color.White, DrawOrders.Figures, groundY: groundY);
    }

    private void AddSeed(Vector2 position, float healShare)
    {
        if (seeds.Count >= MaxSeeds) seeds.RemoveAt(0);
        var random = Rand.Visuals;
        var offsetX = random.NextFloat(0.25f, 0.5f) * (random.RollChance(0.5f) ? 1 : -1);
        // The seed jumps a little to one side, but not behind a wall that would hide it.
        var restPosition = FieldDepth.FindVisibleSpotNear(GameField.Instance!.World!, position + new Vector2(offsetX, random.NextFloat(-0.2f, 0.1f)));
        seeds.Add(new HealingSeed
        {
            StartPosition = position, RestPosition = restPosition, HealShare = healShare, SecondsInFlight = SecondsInFlightWhenResting,
            AnimationPhase = random.NextFloat(0, 6.28f),
        });
        GameSfx.Play("seedPop");
    }

    private struct HealingSeed
    {
        /// <summary>Where the present movement of the seed began.</summary>
        public Vector2 StartPosition;
        public Vector2 RestPosition;
        public float SecondsSinceDrop;
        /// <summary>Seconds since the seed began to fly to the hero, or <see cref="SecondsInFlightWhenResting"/>.</summary>
        public float SecondsInFlight;
        public float HealShare;
        /// <summary>Makes the seeds hover and shine at different times.</summary>
        public float AnimationPhase;

        public readonly bool IsFlyingToHero => SecondsInFlight >= 0;
        public void StartFlightToHero(Vector2 from) => (StartPosition, SecondsInFlight) = (from, 0);
    }
}
