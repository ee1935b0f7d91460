using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Slime;

// What the slime king throws or leaves in the arena: seeds, goo, thorns and small slimes.
public sealed partial class SlimeBrain
{
    private const string MinionTemplate = "Monster_Slime_DropMoss";
    private const int MaxMinions = 4;
    private const int SeedsWithMinionPerAttack = 2;
    private const int SplashGooBlobCount = 8;
    private const int SplashMinionCount = 3;

    private const float SeedSpitIntervalSeconds = 0.14f;
    private const float SeedFlightSeconds = 0.75f;
    private const float MaxSeedDistanceToHeroPx = 341;
    private const float SeedRadiusPx = 75;
    private const float SeedDamageFactor = 0.6f;
    private const float GooSpitIntervalSeconds = 0.15f;
    private const float GooFlightSeconds = 0.6f;
    private const float MaxGooDistanceToHeroPx = 276;
    private const float PaintedGooRadiusPx = 101;
    private const float GooSlowRadiusPx = 112.5f;
    private const float GooLifetimeSeconds = 4.5f;
    private const float HeroSpeedShareInGoo = 0.45f;
    private const float ThornLifetimeSeconds = 1.6f;
    private const float ThornHitIntervalSeconds = 0.5f;
    private const float ThornDamageFactor = 0.5f;

    // Old goo and old thorns fade for this long. They no longer slow or damage the hero then.
    private const float GooFadeSeconds = 0.4f, ThornFadeSeconds = 0.35f;

    // Smallest distances between seeds, or between puddles of goo, that come from the same attack.
    private const float SeedSpacingPx = 1.7f * SeedRadiusPx;
    private const float GooSpacingPx = 1.5f * PaintedGooRadiusPx;
    private const float SplashGooSpacingPx = 1.7f * PaintedGooRadiusPx;

    private static readonly int[] SeedsByDifficulty = [3, 3, 5];
    private static readonly int[] GooBlobsByDifficulty = [3, 3, 4];
    private static readonly float[] ThornRadiiByDifficulty = [0, 308, 341];

    private readonly List<Shot> seeds = [], blobs = [];
    private readonly List<Puddle> puddles = [];
    private readonly List<ThornRing> thorns = [];
    private readonly List<Vector2> targetSpots = [];

    /// <summary>Area in which thorns will grow when the king lands.</summary>
    private Ring ThornArea => new Ring(jumpTarget, 0.8f * BossFootprintRadii.X, ThornRadiiByDifficulty[Difficulty]).GrowByHeroRadius();

    private Vector2 Mouth => new(Boss.X + Boss.Facing * 49, Boss.Y + 0.4f * Boss.Def.Height);

    public override void UpdateAlways(float dt)
    {
        secondsSinceLanding += dt;
        UpdateSeeds(dt);
        UpdateBlobs(dt);
        UpdatePuddles(dt);
        UpdateThorns(dt);
    }

    /// <summary>Whether a position is covered by goo or thorns, or soon will be.</summary>
    internal bool HasGooOrThorns(Vector2 at)
    {
        foreach (var thorn in thorns)
            if (thorn.AgeSeconds < ThornLifetimeSeconds && IsInThorns(thorn.Area, at)) return true;
        foreach (var puddle in puddles)
            if (puddle.SecondsOnGround < GooLifetimeSeconds && IsInGoo(puddle.Position, at)) return true;
        // Thorns will grow where the king lands after a hop, and there will be goo where a flying blob lands.
        var isHopping = jumpKind == Hop && (IsWarning || IsFlying);
        if (isHopping && IsInThorns(ThornArea, at)) return true;
        foreach (var blob in blobs)
            if (blob.SecondsSinceThrow > 0 && IsInGoo(blob.LandingSpot, at)) return true;
        return false;
    }

    private static bool IsInGoo(Vector2 goo, Vector2 at) => GroundGeometry.GetDistance(at, goo) < GooSlowRadiusPx;

    /// <summary>Whether a position is among the thorns, or in the free middle of their ring, which they surround on all sides.</summary>
    private static bool IsInThorns(in Ring thorns, Vector2 at) => GroundGeometry.GetDistance(at, thorns.At) < thorns.R1;

    private void RemoveThrownThings()
    {
        seeds.Clear();
        blobs.Clear();
        puddles.Clear();
        thorns.Clear();
    }

    private void SpitSeeds()
    {
        PickTargetsAroundHero(SeedsByDifficulty[Difficulty], MaxSeedDistanceToHeroPx, SeedSpacingPx);
        ThrowAtTargets(seeds, Mouth, SeedSpitIntervalSeconds);
        if (IsHard) PutMinionsIntoSeeds();
        GameSfx.Play("spit");
    }

    private void PutMinionsIntoSeeds()
    {
        var minionsLeft = Math.Min(SeedsWithMinionPerAttack, seeds.Count - 1);
        while (minionsLeft > 0)
        {
            // Skip the first seed: it flies to the hero, so a minion inside would appear right where he stands.
            ref var seed = ref GetReference(seeds, RandInt(1, seeds.Count));
            if (seed.HasMinionInside) continue;
            seed.HasMinionInside = true;
            minionsLeft--;
        }
    }

    private void SpitGoo()
    {
        PickTargetsAroundHero(GooBlobsByDifficulty[Difficulty], MaxGooDistanceToHeroPx, GooSpacingPx);
        ThrowAtTargets(blobs, Mouth, GooSpitIntervalSeconds);
        GameSfx.Play("spit");
    }

    private void SplashGoo()
    {
        targetSpots.Clear();
        // The king has just landed on jumpTarget. No goo falls on the ground that he covers.
        AddRandomSpots(targetSpots, SplashGooBlobCount, gap: SplashGooSpacingPx, tries: 200,
            pickSpot: () => new Vector2(Rand(Area.Left + 60, Area.Right - 60), Rand(Area.Bottom + 35, Area.Top - 45)),
            isAllowed: spot => GroundGeometry.GetDistance(spot, jumpTarget) > BossFootprintRadii.X);
        ThrowAtTargets(blobs, from: new Vector2(Boss.X, Boss.Y + 0.3f * Boss.Def.Height), interval: 0.05f);
        for (var i = 0; i < SplashMinionCount; i++)
        {
            var angle = i * MathF.Tau / SplashMinionCount + Rand(-0.4f, 0.4f);
            var at = GetPointAt(Boss.X, Boss.Y, angle, distance: 260);
            CallMinion(MinionTemplate, MaxMinions, at.X, at.Y);
        }
    }

    private void GrowThorns()
    {
        thorns.Add(new ThornRing { Area = ThornArea });
        GameSfx.Play("spikeUp");
    }

    /// <summary>Fills the list of targets with the position of the hero and with random points around him.</summary>
    private void PickTargetsAroundHero(int count, float maxDistance, float gap)
    {
        targetSpots.Clear();
        targetSpots.Add(HeroPosition);
        AddRandomSpots(targetSpots, count, gap, tries: 120, () => Clamp(PickSpotAroundHero(minDistance: 114, maxDistance), AreaAwayFromWalls));
    }

    private void ThrowAtTargets(List<Shot> shots, Vector2 from, float interval)
    {
        for (var i = 0; i < targetSpots.Count; i++) shots.Add(new Shot { ThrowStart = from, LandingSpot = targetSpots[i], SecondsSinceThrow = -interval * i });
    }

    private void UpdateSeeds(float dt)
    {
        for (var i = seeds.Count - 1; i >= 0; i--)
        {
            ref var seed = ref GetReference(seeds, i);
            seed.SecondsSinceThrow += dt;
            if (seed.SecondsSinceThrow < SeedFlightSeconds) continue;
            // Copied, because the reference isn't valid after the seed was removed.
            var (at, hitArea, hasMinion) = (seed.LandingSpot, seed.HitArea, seed.HasMinionInside);
            seeds.RemoveAt(i);
            Boss.Shake(strength: 0.08f);
            GameSfx.Play("pop", volume: 0.8f);
            Boss.Burst(at.X, at.Y, radiusX: 49, radiusY: 23, count: 5, size: 114);
            HitHeroIn(hitArea, SeedDamageFactor);
            if (hasMinion) CallMinion(MinionTemplate, MaxMinions, at.X, at.Y);
        }
    }

    private void UpdateBlobs(float dt)
    {
        for (var i = blobs.Count - 1; i >= 0; i--)
        {
            ref var blob = ref GetReference(blobs, i);
            blob.SecondsSinceThrow += dt;
            if (blob.SecondsSinceThrow < GooFlightSeconds) continue;
            puddles.Add(new Puddle { Position = blob.LandingSpot, SpriteIndex = puddles.Count % 3 });
            Boss.Puff(blob.LandingSpot.X, blob.LandingSpot.Y, size: 97, life: 0.4f);
            GameSfx.Play("splat");
            blobs.RemoveAt(i);
        }
    }

    private void UpdatePuddles(float dt)
    {
        for (var i = puddles.Count - 1; i >= 0; i--)
        {
            ref var puddle = ref GetReference(puddles, i);
            puddle.SecondsOnGround += dt;
            var isHeroInGoo = !Boss.IsIgnoringHero && IsInGoo(puddle.Position, HeroPosition);
            if (isHeroInGoo && puddle.SecondsOnGround < GooLifetimeSeconds) SlowHeroTo(seconds: 0.25f, HeroSpeedShareInGoo);
            if (puddle.SecondsOnGround > GooLifetimeSeconds + GooFadeSeconds) puddles.RemoveAt(i);
        }
    }

    private void UpdateThorns(float dt)
    {
        for (var i = thorns.Count - 1; i >= 0; i--)
        {
            ref var thorn = ref GetReference(thorns, i);
            thorn.AgeSeconds += dt;
            thorn.SecondsUntilNextHit -= dt;
            var canHit = thorn.AgeSeconds <= ThornLifetimeSeconds && thorn.SecondsUntilNextHit <= 0;
            if (canHit && HitHeroIn(thorn.Area, ThornDamageFactor)) thorn.SecondsUntilNextHit = ThornHitIntervalSeconds;
            if (thorn.AgeSeconds > ThornLifetimeSeconds + ThornFadeSeconds) thorns.RemoveAt(i);
        }
    }

    /// <summary>Returns a reference to an item of a list, so that a struct can be changed where it is.</summary>
    private static ref T GetReference<T>(List<T> list, int i) => ref System.Runtime.InteropServices.CollectionsMarshal.AsSpan(list)[i];

    /// <summary>A flying seed or blob of goo. While its time is below 0, it hasn't been thrown yet.</summary>
    private struct Shot
    {
        public Vector2 ThrowStart, LandingSpot;
        public float SecondsSinceThrow;
        public bool HasMinionInside;

        // Only seeds damage the hero when they land.
        public readonly Disc HitArea => new(LandingSpot, SeedRadiusPx);
    }

    private struct Puddle
    {
        public Vector2 Position;
        public float SecondsOnGround;
        public int SpriteIndex;
    }

    private struct ThornRing
    {
        public Ring Area;
        public float AgeSeconds, SecondsUntilNextHit;
    }
}
