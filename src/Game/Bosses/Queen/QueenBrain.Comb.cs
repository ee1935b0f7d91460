using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Queen;

// The third attack of a normal round: honeycomb cells around the hero burst, the middle one first. On hard they leave honey, which slows him.
public sealed partial class QueenBrain
{
    private const float CellRadiusPx = 84;
    private const float CombDamageFactor = 0.8f;
    private const float BurstFadeSeconds = 0.35f;
    private const float HoneyFadeSeconds = 0.4f;

    /// <summary>Share of his speed that the hero keeps in honey.</summary>
    private const float HeroSpeedShareInHoney = 0.5f;

    /// <summary>Distance between the middles of two neighbouring cells.</summary>
    private static readonly float CellDistance = MathF.Sqrt(3) * CellRadiusPx;

    /// <summary>Radius of the area that a bursting cell hits. It is smaller than the painted cell.</summary>
    private const float BurstRadiusPx = CellRadiusPx * 0.743f;

    /// <summary>Radius of the area in which honey slows the hero. It is smaller than the painted cell.</summary>
    private const float HoneyRadiusPx = CellRadiusPx * 0.8f;

    private static readonly int[] CombRingCounts = [2, 2, 3];
    private static readonly float[] CombWarningSeconds = [0.85f, 0.75f, 0.65f];
    private static readonly float[] CombRingDelaySeconds = [0.45f, 0.4f, 0.34f];
    private static readonly float[] HoneyLifetimeSeconds = [0, 0, 3];

    private readonly List<CombCell> combCells = [];
    private readonly List<HoneyPool> honeyPools = [];

    private void BeginHoneycombAttack()
    {
        PlayAttackAnimation();
        GameSfx.Play("honeyCast");
        combCells.Clear();
        // Cells that are farther outside of the arena than this are left out.
        const float Margin = 49;
        var outerRing = CombRingCounts[Difficulty] - 1;
        // The cells are hexagons, and form rings around the hero's cell, which is in column 0 and row 0. A ring lets its honey burst a moment after the
        // one inside it.
        for (var column = -outerRing; column <= outerRing; column++)
        {
            for (var row = -outerRing; row <= outerRing; row++)
            {
                var ring = GetRing(column, row);
                if (ring > outerRing) continue;
                // Each row is shifted sideways by half a cell.
                var (x, y) = (HeroPosition.X + (column + row / 2f) * CellDistance, HeroPosition.Y + GroundYScale * 1.5f * CellRadiusPx * row);
                if (x < Area.Left - Margin || x > Area.Right + Margin || y < Area.Bottom - Margin || y > Area.Top + Margin) continue;
                var burstTime = CombWarningSeconds[Difficulty] + CombRingDelaySeconds[Difficulty] * ring;
                combCells.Add(new CombCell { HitArea = new(new(x, y), BurstRadiusPx), BurstTime = burstTime });
            }
        }
        SetState("comb", CombWarningSeconds[Difficulty] + CombRingDelaySeconds[Difficulty] * outerRing + 0.5f);

        // Returns how many steps from cell to cell lead to the middle. A step can change the column, the row, or both in opposite directions.
        static int GetRing(int column, int row) => Math.Max(Math.Max(Math.Abs(column), Math.Abs(row)), Math.Abs(column + row));
    }

    private void UpdateCombCells(float dt)
    {
        for (var i = combCells.Count - 1; i >= 0; i--)
        {
            var cell = combCells[i];
            cell.Age += dt;
            if (!cell.HasBurst && cell.Age >= cell.BurstTime) BurstCell(cell);
            if (cell.Age > cell.BurstTime + BurstFadeSeconds) combCells.RemoveAt(i);
        }
    }

    private void BurstCell(CombCell cell)
    {
        cell.HasBurst = true;
        var at = cell.HitArea.At;
        if (RandForLooks(0, 1) < 0.4f) B.Puff(at.X, at.Y, size: 81, life: 0.35f);
        GameSfx.Play("honeyPop");
        HitHeroIn(cell.HitArea, CombDamageFactor);
        if (HoneyLifetimeSeconds[Difficulty] > 0) honeyPools.Add(new HoneyPool(at, 0));
    }

    private void UpdateHoney(float dt)
    {
        for (var i = honeyPools.Count - 1; i >= 0; i--)
        {
            var pool = honeyPools[i] with { Age = honeyPools[i].Age + dt };
            honeyPools[i] = pool;
            var isHeroInHoney = !B.IsIgnoringHero && GroundGeometry.GetDistance(pool.At, HeroPosition) < HoneyRadiusPx;
            if (isHeroInHoney && pool.Age < HoneyLifetimeSeconds[Difficulty]) B.Slow(seconds: 0.2f, HeroSpeedShareInHoney);
            if (pool.Age > HoneyLifetimeSeconds[Difficulty] + HoneyFadeSeconds) honeyPools.RemoveAt(i);
        }
    }

    private sealed class CombCell
    {
        public Disc HitArea;
        public float Age;

        /// <summary>Age at which the cell bursts.</summary>
        public float BurstTime;

        public bool HasBurst;
    }

    private readonly record struct HoneyPool(Vector2 At, float Age);
}
