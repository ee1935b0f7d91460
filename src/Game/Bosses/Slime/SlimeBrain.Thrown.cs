using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Slime;

// What the slime king throws or leaves in the arena: seeds, goo, thorns and small slimes.
public sealed partial class SlimeBrain
{
    private const string MinionTemplate = "Monster_Slime_DropMoss";
    private const int MinionMax = 4, MinionSeeds = 2, BigGoo = 8, BigMinions = 3;

    private const float SeedGap = 0.14f, SeedFlight = 0.75f, SeedSpread = 341, SeedRadius = 75, SeedDamage = 0.6f;
    private const float GooGap = 0.15f, GooFlight = 0.6f, GooSpread = 276, GooRadius = 101, GooHolds = 112.5f, GooLife = 4.5f, GooSlow = 0.45f;
    private const float ThornLife = 1.6f, ThornEvery = 0.5f, ThornDamage = 0.5f;

    /// <summary>Seconds in which old goo and thorns fade. They are harmless then.</summary>
    private const float GooGone = 0.4f, ThornGone = 0.35f;

    /// <summary>Least distance between the targets of things that are thrown together, so that they don't overlap.</summary>
    private const float SeedApart = 1.7f * SeedRadius, GooApart = 1.5f * GooRadius, SplashApart = 1.7f * GooRadius;

    private static readonly int[] Seeds = [3, 3, 5], Goo = [3, 3, 4];
    private static readonly float[] ThornR = [0, 308, 341];

    private readonly List<Shot> seeds = [], blobs = [];
    private readonly List<Pool> goos = [];
    private readonly List<Thorn> thorns = [];
    private readonly List<Vector2> spots = [];

    /// <summary>Area in which thorns will grow around his next landing.</summary>
    private Ring Thorns => new Ring(to, 0.8f * Foot.X, ThornR[D]).Touching();

    private Vector2 Mouth => new(B.X + B.Facing * 49, B.Y + 0.4f * B.Def.Height);

    public override void UpdateAlways(float dt)
    {
        landT += dt;
        StepSeeds(dt);
        StepBlobs(dt);
        StepGoo(dt);
        StepThorns(dt);
    }

    /// <summary>Whether a position is covered by goo or thorns, or soon will be.</summary>
    internal bool IsFoul(Vector2 at)
    {
        if (leap == Hop && (Warning || Flying) && Flat(at, to) < Thorns.R1) return true;
        foreach (var thorn in thorns)
            if (thorn.T < ThornLife && Flat(at, thorn.Ring.At) < thorn.Ring.R1) return true;
        foreach (var pool in goos)
            if (pool.T < GooLife && Sticks(pool.At, at)) return true;
        foreach (var blob in blobs)
            if (blob.T > 0 && Sticks(blob.To, at)) return true;
        return false;
    }

    private static bool Sticks(Vector2 goo, Vector2 at) => Flat(at, goo) < GooHolds;

    private void Forget()
    {
        seeds.Clear();
        blobs.Clear();
        goos.Clear();
        thorns.Clear();
    }

    private void SpitSeeds()
    {
        PickAroundHero(Seeds[D], SeedSpread, SeedApart);
        Throw(seeds, Mouth, SeedGap);
        // The first seed, which flies to the hero, never contains a slime.
        for (var hatching = 0; D == 2 && hatching < Math.Min(MinionSeeds, seeds.Count - 1);)
        {
            ref var seed = ref Of(seeds, RandInt(1, seeds.Count));
            if (seed.Hatches) continue;
            seed.Hatches = true;
            hatching++;
        }
        GameSfx.Play("spit");
    }

    private void SpitGoo()
    {
        PickAroundHero(Goo[D], GooSpread, GooApart);
        Throw(blobs, Mouth, GooGap);
        GameSfx.Play("spit");
    }

    /// <summary>Throws goo all over the arena and creates small slimes around the king.</summary>
    private void Splash()
    {
        spots.Clear();
        PickSpots(spots, BigGoo, SplashApart, 200, () => new Vector2(
            Rand(Area.Left + 60, Area.Right - 60), Rand(Area.Bottom + 35, Area.Top - 45)), spot => Flat(spot, to) > Foot.X);
        Throw(blobs, new Vector2(B.X, B.Y + 0.3f * B.Def.Height), 0.05f);
        for (var i = 0; i < BigMinions; i++)
        {
            var at = GetPointAt(B.X, B.Y, i * MathF.Tau / BigMinions + Rand(-0.4f, 0.4f), 260);
            CallMinion(MinionTemplate, MinionMax, at.X, at.Y);
        }
    }

    private void GrowThorns()
    {
        thorns.Add(new Thorn { Ring = Thorns });
        GameSfx.Play("spikeUp");
    }

    /// <summary>Chooses the hero's position and random targets around him.</summary>
    private void PickAroundHero(int n, float spread, float gap)
    {
        spots.Clear();
        spots.Add(Hero);
        PickSpots(spots, n, gap, 120, () =>
        {
            var at = AroundHero(114, spread);
            return new Vector2(Clamp(at.X, Area.Left + 39, Area.Right - 39), Clamp(at.Y, Area.Bottom + 23, Area.Top - 32));
        });
    }

    private void Throw(List<Shot> into, Vector2 from, float gap)
    {
        for (var i = 0; i < spots.Count; i++) into.Add(new Shot { From = from, To = spots[i], T = -gap * i });
    }

    private void StepSeeds(float dt)
    {
        for (var i = seeds.Count - 1; i >= 0; i--)
        {
            ref var seed = ref Of(seeds, i);
            seed.T += dt;
            if (seed.T < SeedFlight) continue;
            var (at, burst, hatches) = (seed.To, seed.Burst, seed.Hatches);
            seeds.RemoveAt(i);
            B.Shake(0.08f);
            GameSfx.Play("pop", 0.8f);
            B.Burst(at.X, at.Y, 49, 23, 5, 114);
            Strike(burst, SeedDamage);
            if (hatches) CallMinion(MinionTemplate, MinionMax, at.X, at.Y);
        }
    }

    private void StepBlobs(float dt)
    {
        for (var i = blobs.Count - 1; i >= 0; i--)
        {
            ref var blob = ref Of(blobs, i);
            blob.T += dt;
            if (blob.T < GooFlight) continue;
            goos.Add(new Pool { At = blob.To, Shape = goos.Count % 3 });
            B.Puff(blob.To.X, blob.To.Y, 97, 0.4f);
            GameSfx.Play("splat");
            blobs.RemoveAt(i);
        }
    }

    private void StepGoo(float dt)
    {
        for (var i = goos.Count - 1; i >= 0; i--)
        {
            ref var pool = ref Of(goos, i);
            pool.T += dt;
            if (pool.T < GooLife && !B.HeroOff && Sticks(pool.At, Hero)) B.Slow(0.25f, GooSlow);
            if (pool.T > GooLife + GooGone) goos.RemoveAt(i);
        }
    }

    private void StepThorns(float dt)
    {
        for (var i = thorns.Count - 1; i >= 0; i--)
        {
            ref var thorn = ref Of(thorns, i);
            thorn.T += dt;
            thorn.Wait -= dt;
            if (thorn.T <= ThornLife && thorn.Wait <= 0 && Strike(thorn.Ring, ThornDamage)) thorn.Wait = ThornEvery;
            if (thorn.T > ThornLife + ThornGone) thorns.RemoveAt(i);
        }
    }

    private static ref T Of<T>(List<T> list, int i) => ref System.Runtime.InteropServices.CollectionsMarshal.AsSpan(list)[i];

    /// <summary>A flying seed or blob of goo. While its time is below 0, it hasn't been thrown yet.</summary>
    private struct Shot
    {
        public Vector2 From, To;
        public float T;
        public bool Hatches;

        /// <summary>Area that a seed hits when it lands.</summary>
        public readonly Disc Burst => new(To, SeedRadius);
    }

    private struct Pool
    {
        public Vector2 At;
        public float T;
        public int Shape;
    }

    private struct Thorn
    {
        public Ring Ring;
        public float T, Wait;
    }
}
