using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Queen;

// The third attack of a normal round: honeycomb cells around the hero burst, the middle one first. On hard they leave honey, which slows him.
public sealed partial class QueenBrain
{
    private const float HoneycombCellRadiusPx = 84;
    private const float HoneycombDamageFactor = 0.8f;
    private const float BurstFadeSeconds = 0.35f;
    private const float HoneyFadeSeconds = 0.4f;
    private const float HeroSpeedShareInHoney = 0.5f;

    private static readonly float HoneycombCellSpacingPx = MathF.Sqrt(3) * HoneycombCellRadiusPx;

    // Both the area that a bursting cell hits and the area in which honey slows the hero are smaller than the painted cell.
    private const float BurstRadiusPx = HoneycombCellRadiusPx * 0.743f;
    private const float HoneyRadiusPx = HoneycombCellRadiusPx * 0.8f;

    private static readonly int[] HoneycombRingsByDifficulty = [2, 2, 3];
    private static readonly float[] HoneycombWarningSecondsByDifficulty = [0.85f, 0.75f, 0.65f];
    private static readonly float[] HoneycombRingDelaySeconds = [0.45f, 0.4f, 0.34f];
    private static readonly float[] HoneyLifetimeSecondsByDifficulty = [0, 0, 3];

    private readonly List<HoneycombCell> honeycombCells = [];
    private readonly List<HoneyPool> honeyPools = [];

    private void BeginHoneycombAttack()
    {
        PlayAttackAnimation();
        GameSfx.Play("honeyCast");
        honeycombCells.Clear();
        // Cells that are farther outside of the arena than this are left out.
        const float Margin = 49;
        var outerRing = HoneycombRingsByDifficulty[Difficulty] - 1;
        // The cells are hexagons in rings around the hero's cell, which is in column 0 and row 0. Each ring bursts a moment after the ring inside it.
        for (var column = -outerRing; column <= outerRing; column++)
        {
            for (var row = -outerRing; row <= outerRing; row++)
            {
                var ring = GetRing(column, row);
                if (ring > outerRing) continue;
                // Each row is shifted sideways by half a cell.
                var (x, y) = (HeroPosition.X + (column + row / 2f) * HoneycombCellSpacingPx,
                    HeroPosition.Y + GroundYScale * 1.5f * HoneycombCellRadiusPx * row);
                if (x < Area.Left - Margin || x > Area.Right + Margin || y < Area.Bottom - Margin || y > Area.Top + Margin) continue;
                var burstTime = HoneycombWarningSecondsByDifficulty[Difficulty] + HoneycombRingDelaySeconds[Difficulty] * ring;
                honeycombCells.Add(new HoneycombCell { HitArea = new(new(x, y), BurstRadiusPx), AgeAtBurst = burstTime });
            }
        }
        SetState("comb", HoneycombWarningSecondsByDifficulty[Difficulty] + HoneycombRingDelaySeconds[Difficulty] * outerRing + 0.5f);

        // Returns how many steps from cell to cell lead to the middle. A step can change the column, the row, or both in opposite directions.
        static int GetRing(int column, int row) => Math.Max(Math.Max(Math.Abs(column), Math.Abs(row)), Math.Abs(column + row));
    }

    private void UpdateHoneycombCells(float dt)
    {
        for (var i = honeycombCells.Count - 1; i >= 0; i--)
        {
            var cell = honeycombCells[i];
            cell.AgeSeconds += dt;
            if (!cell.HasBurst && cell.AgeSeconds >= cell.AgeAtBurst) BurstCell(cell);
            if (cell.AgeSeconds > cell.AgeAtBurst + BurstFadeSeconds) honeycombCells.RemoveAt(i);
        }
    }

    private void BurstCell(HoneycombCell cell)
    {
        cell.HasBurst = true;
        var at = cell.HitArea.At;
        if (RandForVisuals(0, 1) < 0.4f) Boss.Puff(at.X, at.Y, size: 81, life: 0.35f);
        GameSfx.Play("honeyPop");
        HitHeroIn(cell.HitArea, HoneycombDamageFactor);
        // Only on hard, the cell leaves honey.
        if (HoneyLifetimeSecondsByDifficulty[Difficulty] > 0) honeyPools.Add(new HoneyPool(at, AgeSeconds: 0));
    }

    private void UpdateHoney(float dt)
    {
        for (var i = honeyPools.Count - 1; i >= 0; i--)
        {
            var pool = honeyPools[i] with { AgeSeconds = honeyPools[i].AgeSeconds + dt };
            honeyPools[i] = pool;
            var isHeroInHoney = !Boss.IsIgnoringHero && GroundGeometry.GetDistance(pool.Position, HeroPosition) < HoneyRadiusPx;
            if (isHeroInHoney && pool.AgeSeconds < HoneyLifetimeSecondsByDifficulty[Difficulty]) SlowHeroTo(seconds: 0.2f, HeroSpeedShareInHoney);
            if (pool.AgeSeconds > HoneyLifetimeSecondsByDifficulty[Difficulty] + HoneyFadeSeconds) honeyPools.RemoveAt(i);
        }
    }

    private sealed class HoneycombCell
    {
        public Disc HitArea;
        public float AgeSeconds, AgeAtBurst;
        public bool HasBurst;
    }

    private readonly record struct HoneyPool(Vector2 Position, float AgeSeconds);
}
