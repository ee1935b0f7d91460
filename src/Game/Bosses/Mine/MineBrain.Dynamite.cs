using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Mine;

// Dynamite, in three waves. The explosion of each stick hits its whole row and column. One stick always lies in the row or column of the
// hero. The rows of a wave lie apart from each other, and so do its columns, so there is safe ground between them.
public sealed partial class MineBrain
{
    private const int DynamiteCount = 5;
    private const float MinDynamiteSpacingPx = 150;
    private const float BlastStripWidthPx = 80;
    private const float ExplosionIntervalSeconds = 0.2f;
    private const float BlastSeconds = 0.35f;
    private const float BlastDamageFactor = 0.9f;
    private const float ThrowIntervalSeconds = 0.1f;
    private const float DynamiteFlightSeconds = 0.5f;
    private const float StunAfterDynamiteSeconds = 1.5f;

    /// <summary>Seconds until the first explosion, by wave.</summary>
    private static readonly float[] FuseSecondsByWave = [1.5f, 1.3f, 1.1f];

    private static readonly Rect DynamiteArea = Rect.FromEdges(FloorArea.Left + 20, FloorArea.Bottom + 15, FloorArea.Right - 20, FloorArea.Top - 20);

    private readonly List<Dynamite> sticks = [];
    private readonly List<float> dynamiteColumnX = [], dynamiteRowY = [];
    private int nextDynamiteWave;

    public static void Shuffle<T>(List<T> list)
    {
        for (var remaining = list.Count; remaining > 1; remaining--)
        {
            var picked = RandInt(0, remaining);
            (list[remaining - 1], list[picked]) = (list[picked], list[remaining - 1]);
        }
    }

    private void BeginDynamiteAttack()
    {
        sticks.Clear();
        ThrowDynamiteWave(0);
        SetState("dyn", LongerThanAnyAttackSeconds);
    }

    private void ContinueDynamiteAttack()
    {
        foreach (var stick in sticks)
            if (!stick.HasExploded || stick.SecondsSinceExplosion <= BlastSeconds) return;
        sticks.Clear();
        if (nextDynamiteWave < FuseSecondsByWave.Length) ThrowDynamiteWave(nextDynamiteWave);
        else BecomeDizzy(StunAfterDynamiteSeconds);
    }

    private void ThrowDynamiteWave(int wave)
    {
        PickDynamiteTargets();
        // The sticks are thrown one after another, and also explode one after another.
        for (var i = 0; i < rockOrDynamiteSpots.Count; i++)
        {
            sticks.Add(new Dynamite
            {
                ThrowStart = new Vector2(Boss.X, Boss.Y + 0.45f * Boss.Def.Height), LandingSpot = rockOrDynamiteSpots[i],
                SecondsSinceThrow = -ThrowIntervalSeconds * i,
                SecondsFromThrowToExplosion = FuseSecondsByWave[wave] + DynamiteFlightSeconds + ExplosionIntervalSeconds * i,
            });
        }
        FaceHero();
        Boss.Replay("Skill");
        GameSfx.Play("toss");
        nextDynamiteWave = wave + 1;
    }

    private void PickDynamiteTargets()
    {
        var hero = Clamp(HeroPosition, DynamiteArea);
        var rangeX = (DynamiteArea.Left, DynamiteArea.Right, MinDynamiteSpacingPx);
        var rangeY = (DynamiteArea.Bottom, DynamiteArea.Top, MinDynamiteSpacingPx * GroundYScale);
        // The first stick lands in the hero's column or row. No two sticks share a column or row.
        var isInHeroColumn = Rand(0, 1) < 0.5f;
        if (isInHeroColumn)
        {
            PickCoordinatesHeroFirst(dynamiteColumnX, hero.X, rangeX);
            PickCoordinatesFarthestFirst(dynamiteRowY, dynamiteColumnX.Count, hero.Y, rangeY);
        }
        else
        {
            PickCoordinatesHeroFirst(dynamiteRowY, hero.Y, rangeY);
            PickCoordinatesFarthestFirst(dynamiteColumnX, dynamiteRowY.Count, hero.X, rangeX);
        }
        rockOrDynamiteSpots.Clear();
        for (var i = 0; i < dynamiteColumnX.Count; i++) rockOrDynamiteSpots.Add(new Vector2(dynamiteColumnX[i], dynamiteRowY[i]));
        Shuffle(rockOrDynamiteSpots);
    }

    /// <summary>Picks the X or Y of all sticks. The first stick gets the same value as the hero.</summary>
    private static void PickCoordinatesHeroFirst(List<float> values, float heroCoordinate, (float Low, float High, float Gap) range)
    {
        var (low, high, gap) = range;
        const int Others = DynamiteCount - 1;
        // Decide how many of the other sticks get a smaller value than the hero. Neither side of him may get more sticks than fit there.
        int maxBelow = CountValuesThatFit(low, heroCoordinate - gap, gap), maxAbove = CountValuesThatFit(heroCoordinate + gap, high, gap);
        var countBelow = RandInt(Math.Max(0, Others - maxAbove), Math.Min(maxBelow, Others) + 1);
        values.Clear();
        values.Add(heroCoordinate);
        AddRandomValuesWithGaps(values, countBelow, low, heroCoordinate - gap, gap);
        AddRandomValuesWithGaps(values, Others - countBelow, heroCoordinate + gap, high, gap);
    }

    /// <summary>Picks the Y of all sticks if PickCoordinatesHeroFirst has picked their X, otherwise their X.</summary>
    private static void PickCoordinatesFarthestFirst(List<float> values, int count, float heroCoordinate, (float Low, float High, float Gap) range)
    {
        values.Clear();
        AddRandomValuesWithGaps(values, count, range.Low, range.High, range.Gap);
        Shuffle(values);
        // The first stick is in the hero's row or column. The farthest value keeps it from landing next to him.
        var farthest = 0;
        for (var i = 1; i < values.Count; i++)
            if (MathF.Abs(values[i] - heroCoordinate) > MathF.Abs(values[farthest] - heroCoordinate)) farthest = i;
        (values[0], values[farthest]) = (values[farthest], values[0]);
    }

    /// <summary>Returns how many values fit from low to high if neighbours are at least minGap apart.</summary>
    private static int CountValuesThatFit(float low, float high, float minGap) => low > high ? 0 : (int)MathF.Floor((high - low) / minGap) + 1;

    /// <summary>Adds random values in ascending order. Neighbours are at least minGap apart.</summary>
    private static void AddRandomValuesWithGaps(List<float> values, int count, float low, float high, float minGap)
    {
        count = Math.Min(count, CountValuesThatFit(low, high, minGap));
        if (count <= 0) return;
        // For 3 values from 0 to 10 with gaps of 2, this picks 3 values from 0 to 6, sorts them, and adds 0, 2 and 4 to them.
        var first = values.Count;
        for (var i = 0; i < count; i++) values.Add(Rand(0, high - low - (count - 1) * minGap));
        values.Sort(first, count, null);
        for (var i = 0; i < count; i++) values[first + i] += low + i * minGap;
    }

    private void UpdateDynamite(float dt)
    {
        var isFuseBurning = false;
        foreach (var stick in sticks)
        {
            stick.SecondsSinceThrow += dt;
            if (stick.HasExploded) stick.SecondsSinceExplosion += dt;
            if (!stick.HasLanded && stick.SecondsSinceThrow >= DynamiteFlightSeconds)
            {
                stick.HasLanded = true;
                Boss.Puff(stick.LandingSpot.X, stick.LandingSpot.Y, size: 80, life: 0.35f);
            }
            if (!stick.HasExploded && stick.SecondsSinceThrow >= stick.SecondsFromThrowToExplosion) Explode(stick);
            isFuseBurning |= stick is { HasLanded: true, HasExploded: false };
        }
        GameSfx.Loop("fuse", isFuseBurning);
    }

    private void Explode(Dynamite stick)
    {
        stick.HasExploded = true;
        var (x, y) = (stick.LandingSpot.X, stick.LandingSpot.Y);
        Boss.Shake(strength: 0.22f);
        GameSfx.Play("explode");
        Boss.Burst(x, y, radiusX: 65, radiusY: 32, count: 8, size: 178);
        Boss.Chips(x, y, count: 6, force: 1.1f);
        // One puff of smoke flies into each of the four directions that the explosion hits.
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            Boss.Puff(x + 160 * cos, y + 120 * sin, size: 120, life: 0.5f, velocityX: 60 * cos, velocityY: 30 * sin);
        }
        if (IsHeroIn(stick.BlastRow) || IsHeroIn(stick.BlastColumn)) HurtHero(Boss.Atk * BlastDamageFactor, x, y);
    }

    private sealed class Dynamite
    {
        public Vector2 ThrowStart, LandingSpot;

        /// <summary>Negative until this stick of dynamite is thrown.</summary>
        public float SecondsSinceThrow;

        public float SecondsFromThrowToExplosion, SecondsSinceExplosion;
        public bool HasLanded, HasExploded;

        public Box BlastRow => Box.Row(LandingSpot.Y, BlastStripWidthPx / 2 * GroundYScale).GrowByHeroRadius();
        public Box BlastColumn => Box.Column(LandingSpot.X, BlastStripWidthPx / 2).GrowByHeroRadius();
    }
}
