/*
 * Throws a volley of nuts one by one and keeps the nuts in flight and the bushes that grow from
 * them in two lists. BeginThrowingNuts resets the counters and enters the throwing state, in which
 * ThrowNuts adds to flyingNuts until the volley is complete. UpdateNuts ages these nuts and turns
 * each landing into a hit, and on hard also into a bush and perhaps a minion. ThrowNuts ends the
 * round only when flyingNuts is empty, so UpdateNuts must keep running during that state. Bushes
 * outlive it, so UpdateBushes must also run afterwards.
 */
using System.Runtime.InteropServices;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Crystal;

// The end of a normal round: the cactus throws nuts, which burst where they land. On hard, a thorn bush grows there, and small cacti hatch from
// some of the nuts.
public sealed partial class CrystalBrain
{
    private const string MinionTemplate = "Monster_Slime_Cactus";
    private const int MaxMinions = 4;
    private const int NutsContainingMinions = 2;
    private const float NutIntervalSeconds = 0.15f;
    private const float NutFlightSeconds = 0.8f;
    private const float MinNutDistanceToHeroPx = 97;
    private const float MaxNutDistanceToHeroPx = 324;
    private const float NutHitRadiusPx = 78;
    private const float ThrownNutDamageFactor = 0.7f;
    private const float BushRadiusPx = 0.7f * NutHitRadiusPx;
    private const float BushDamageFactor = 0.4f;

    /// <summary>
    /// Indexed by difficulty. A zero skips the whole volley here, and in the next array it means
    /// that no bush grows.
    /// </summary>
    private static readonly int[] NutsByDifficulty = [0, 4, 5];
    private static readonly float[] BushSecondsByDifficulty = [0, 0, 2];

    private readonly List<Nut> flyingNuts = [];
    private readonly List<Bush> bushes = [];
    private int thrownNutCount, nutsContainingMinionsLeft;
    private float secondsUntilNextThrow;

    private void BeginThrowingNuts()
    {
        if (NutsByDifficulty[Difficulty] == 0)
        {
            RestAfterRound(RestAfterNormalRoundSeconds);
            return;
        }
        Boss.State = NutThrowingState;
        thrownNutCount = 0;
        // Zero lets the first call of ThrowNuts throw at once.
        secondsUntilNextThrow = 0;
        nutsContainingMinionsLeft = IsHard ? NutsContainingMinions : 0;
        FaceHero();
        Boss.Anim("Idle", speed: 2.5f);
    }

    private void ThrowNuts(float dt)
    {
        secondsUntilNextThrow -= dt;
        if (thrownNutCount < NutsByDifficulty[Difficulty])
        {
            if (secondsUntilNextThrow > 0) return;
            // Restarting the full interval allows at most one nut per call, even after a long
            // frame. The five nuts of hard leave over about 0.6 seconds, and the last one lands
            // about 0.8 seconds later.
            secondsUntilNextThrow = NutIntervalSeconds;
            ThrowNut();
        }
        else if (flyingNuts.Count == 0) RestAfterRound(RestAfterNormalRoundSeconds);
    }

    private void ThrowNut()
    {
        // The target is fixed at the throw, so the hero can walk away from it. Clamping to the
        // arena can move a spot closer to him than the minimum distance.
        var target = thrownNutCount == 0 ? HeroPosition : Clamp(PickSpotAroundHero(MinNutDistanceToHeroPx, MaxNutDistanceToHeroPx), Area);
        // Minions hatch from some nuts, but never from the first one. Distribute them evenly: if 2 minions and 4 nuts are left, the chance is 2 in 4.
        var hasMinion = thrownNutCount > 0 && RandInt(0, NutsByDifficulty[Difficulty] - thrownNutCount) < nutsContainingMinionsLeft;
        if (hasMinion) nutsContainingMinionsLeft--;
        flyingNuts.Add(new Nut { ThrowStart = new Vector2(Boss.X, Boss.BodyBottom), LandingSpot = target, HasMinionInside = hasMinion });
        thrownNutCount++;
        GameSfx.Play("toss");
    }

    private void UpdateNuts(float dt)
    {
        // Nuts are structs, so only a reference into the list keeps the new time. The list must
        // not grow or shrink during this loop, so landed nuts are removed after it, in the same
        // call, and each one bursts just once.
        foreach (ref var nut in CollectionsMarshal.AsSpan(flyingNuts))
        {
            nut.SecondsSinceThrow += dt;
            if (!nut.HasLanded) continue;
            Boss.Shake(strength: 0.1f);
            GameSfx.Play("seedPop");
            Boss.Burst(nut.LandingSpot.X, nut.LandingSpot.Y, radiusX: 0.6f * NutHitRadiusPx, radiusY: 0.3f * NutHitRadiusPx, count: 5, size: 114);
            Boss.Chips(nut.LandingSpot.X, nut.LandingSpot.Y, count: 4, force: 0.7f);
            HitHeroIn(nut.HitArea, ThrownNutDamageFactor);
            GrowBush(nut.LandingSpot);
            if (nut.HasMinionInside) CallMinion(MinionTemplate, MaxMinions, nut.LandingSpot.X, nut.LandingSpot.Y);
        }
        flyingNuts.RemoveAll(static nut => nut.HasLanded);
    }

    private void GrowBush(Vector2 at)
    {
        if (BushSecondsByDifficulty[Difficulty] > 0) bushes.Add(new Bush { Position = at, LifetimeSeconds = BushSecondsByDifficulty[Difficulty] });
    }

    private void UpdateBushes(float dt)
    {
        foreach (ref var bush in CollectionsMarshal.AsSpan(bushes))
        {
            bush.AgeSeconds += dt;
            // Each hit makes the hero invincible for a moment, so the bush doesn't hurt him in every frame.
            HitHeroIn(bush.HitArea, BushDamageFactor);
        }
        // Removal comes after the hit, so a bush can still hurt the hero in the frame in which it
        // expires.
        bushes.RemoveAll(static bush => bush.AgeSeconds >= bush.LifetimeSeconds);
    }

    private struct Nut
    {
        public Vector2 ThrowStart, LandingSpot;
        public float SecondsSinceThrow;
        public bool HasMinionInside;

        public readonly bool HasLanded => SecondsSinceThrow >= NutFlightSeconds;

        public readonly Disc HitArea => new(LandingSpot, NutHitRadiusPx);
    }

    private struct Bush
    {
        public Vector2 Position;
        public float AgeSeconds, LifetimeSeconds;

        public readonly Disc HitArea => new(Position, BushRadiusPx);

        /// <summary>
        /// Fades in over 0.15 seconds and out over the last 0.3. With a lifetime of 2 seconds, the
        /// opacity is 0.5 at an age of 0.075 and again at 1.85.
        /// </summary>
        public readonly float Opacity => Clamp(MathF.Min(AgeSeconds / 0.15f, (LifetimeSeconds - AgeSeconds) / 0.3f), 0, 1);
    }
}
