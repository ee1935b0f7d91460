using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// Cells of the comb around the hero burst from the middle outwards; on hard they leave honey that holds his feet.
public sealed partial class QueenBrain
{
    private const float CombR = 84, CombDamage = 0.8f, CombFades = 0.35f, HoneySlow = 0.5f, HoneyFades = 0.4f;

    /// <summary>From one cell to the next.</summary>
    private static readonly float CombStep = MathF.Sqrt(3) * CombR;

    // What a burst and its honey reach, in parts of a cell.
    private const float BurstR = CombR * 0.743f, HoneyReach = CombR * 0.8f;

    private static readonly int[] CombRings = [2, 2, 3];
    private static readonly float[] CombWarn = [0.85f, 0.75f, 0.65f], CombGap = [0.45f, 0.4f, 0.34f], Honey = [0, 0, 3];

    private readonly List<Comb> combs = [];
    private readonly List<Pool> honey = [];

    private void ToComb()
    {
        Thrust();
        GameSfx.Play("honeyCast");
        combs.Clear();
        var rim = CombRings[D] - 1;
        for (var i = -rim; i <= rim; i++)
        {
            for (var j = Math.Max(-rim, -rim - i); j <= Math.Min(rim, rim - i); j++)
            {
                var (x, y) = (Hx + (i + j / 2f) * CombStep, Hy + GroundYScale * 1.5f * CombR * j);
                if (x < Area.Left - 49 || x > Area.Right + 49 || y < Area.Bottom - 49 || y > Area.Top + 49) continue;
                var ring = Math.Max(Math.Max(Math.Abs(i), Math.Abs(j)), Math.Abs(i + j));
                combs.Add(new Comb { Burst = new(new(x, y), BurstR), At = CombWarn[D] + CombGap[D] * ring });
            }
        }
        (B.State, B.T) = ("comb", CombWarn[D] + CombGap[D] * rim + 0.5f);
    }

    private void StepCombs(float dt)
    {
        for (var i = combs.Count - 1; i >= 0; i--)
        {
            var comb = combs[i];
            comb.T += dt;
            if (!comb.Done && comb.T >= comb.At) Burst(comb);
            if (comb.T > comb.At + CombFades) combs.RemoveAt(i);
        }
    }

    private void Burst(Comb comb)
    {
        comb.Done = true;
        var at = comb.Burst.At;
        if (RandForLooks(0, 1) < 0.4f) B.Puff(at.X, at.Y, 81, 0.35f);
        GameSfx.Play("honeyPop");
        HitHeroIn(comb.Burst, CombDamage);
        if (Honey[D] > 0) honey.Add(new Pool(at, 0));
    }

    private void StepHoney(float dt)
    {
        for (var i = honey.Count - 1; i >= 0; i--)
        {
            var pool = honey[i] = honey[i] with { T = honey[i].T + dt };
            if (pool.T < Honey[D] && !B.HeroOff && Flat(pool.At, HeroPosition) < HoneyReach) B.Slow(0.2f, HoneySlow);
            if (pool.T > Honey[D] + HoneyFades) honey.RemoveAt(i);
        }
    }

    private sealed class Comb
    {
        public Disc Burst;
        public float T;

        /// <summary>When it bursts.</summary>
        public float At;

        public bool Done;
    }

    private readonly record struct Pool(Vector2 At, float T);
}
