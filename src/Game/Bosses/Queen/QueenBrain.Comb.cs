using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Bosses.Queen;

// Cells of the comb around the hero burst from the middle outwards; on hard they leave honey that holds his feet.
public sealed partial class QueenBrain
{
    private const float CombR = 84, CombDamage = 0.8f, CombFades = 0.35f, HoneySlow = 0.5f, HoneyFades = 0.4f;

    /// <summary>From one cell to the next.</summary>
    private static readonly float CombStep = MathF.Sqrt(3) * CombR;

    // What a burst and its honey reach, in parts of a cell.
    private const float CombReach = CombR * 0.743f + HeroFoot, HoneyReach = CombR * 0.8f;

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
                var (x, y) = (Hx + (i + j / 2f) * CombStep, Hy + FloorY * 1.5f * CombR * j);
                if (x < Area.Left - 49 || x > Area.Right + 49 || y < Area.Bottom - 49 || y > Area.Top + 49) continue;
                var ring = Math.Max(Math.Max(Math.Abs(i), Math.Abs(j)), Math.Abs(i + j));
                combs.Add(new Comb { X = x, Y = y, At = CombWarn[D] + CombGap[D] * ring });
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
        if (Loose(0, 1) < 0.4f) B.Puff(comb.X, comb.Y, 81, 0.35f);
        GameSfx.Play("honeyPop");
        if (Flat(comb.X, comb.Y, Hx, Hy) < CombReach) B.Hurt(B.Atk * CombDamage, comb.X, comb.Y);
        if (Honey[D] > 0) honey.Add(new Pool(comb.X, comb.Y, 0));
    }

    /// <summary>A cell lies there.</summary>
    private bool IsComb(Vector2 at)
    {
        foreach (var comb in combs)
            if (Flat(comb.X, comb.Y, at.X, at.Y) < CombR / 2) return true;
        return false;
    }

    private void StepHoney(float dt)
    {
        for (var i = honey.Count - 1; i >= 0; i--)
        {
            var pool = honey[i] = honey[i] with { T = honey[i].T + dt };
            if (pool.T < Honey[D] && !B.HeroOff && Flat(pool.X, pool.Y, Hx, Hy) < HoneyReach) B.Slow(0.2f, HoneySlow);
            if (pool.T > Honey[D] + HoneyFades) honey.RemoveAt(i);
        }
    }

    private sealed class Comb
    {
        public float X, Y, T;

        /// <summary>When it bursts.</summary>
        public float At;

        public bool Done;
    }

    private readonly record struct Pool(float X, float Y, float T);
}
