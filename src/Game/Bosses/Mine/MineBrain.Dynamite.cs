using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Mine;

// Dynamite, in three waves. The explosion of each stick hits its whole row and column. One stick always lies in the row or column of the
// hero. The rows and columns of a wave don't overlap, so there is safe ground between them.
public sealed partial class MineBrain
{
    private const int DynamiteCount = 5;
    private const float MinDynamiteSpacingPx = 150;
    private const float BlastWidthPx = 80;
    private const float ExplosionIntervalSeconds = 0.2f;
    private const float BlastSeconds = 0.35f;
    private const float BlastDamageFactor = 0.9f;
    private const float ThrowIntervalSeconds = 0.1f;
    private const float DynamiteFlightSeconds = 0.5f;
    private const float StunAfterDynamiteSeconds = 1.5f;

    /// <summary>Seconds until the first explosion, by wave.</summary>
    private static readonly float[] FuseSeconds = [1.5f, 1.3f, 1.1f];

    /// <summary>Area in which sticks can land.</summary>
    private static readonly Rect DynamiteArea =
        Rect.FromEdges(FloorArea.Left + 20, FloorArea.Bottom + 15, FloorArea.Right - 20, FloorArea.Top - 20);

    private readonly List<Dynamite> sticks = [];
    private readonly List<float> mainCoordinates = [], crossCoordinates = [];
    private int nextDynamiteWave;

    /// <summary>Puts the items of a list into a random order.</summary>
    public static void Shuffle<T>(List<T> list)
    {
        for (var remaining = list.Count; remaining > 1; remaining--)
        {
            var picked = RandInt(0, remaining);
            (list[remaining - 1], list[picked]) = (list[picked], list[remaining - 1]);
        }
    }

    private void BeginDynamite()
    {
        sticks.Clear();
        ThrowDynamiteWave(0);
        SetState("dyn", UntilAttackEnds);
    }

    private void ContinueDynamite()
    {
        foreach (var stick in sticks)
            if (!stick.HasExploded || stick.SecondsSinceExplosion <= BlastSeconds) return;
        sticks.Clear();
        if (nextDynamiteWave < FuseSeconds.Length) ThrowDynamiteWave(nextDynamiteWave);
        else BecomeDizzy(StunAfterDynamiteSeconds);
    }

    private void ThrowDynamiteWave(int wave)
    {
        var hero = Clamp(HeroPosition, DynamiteArea);
        var rangeX = (DynamiteArea.Left, DynamiteArea.Right, MinDynamiteSpacingPx);
        var rangeY = (DynamiteArea.Bottom, DynamiteArea.Top, MinDynamiteSpacingPx * GroundYScale);
        // Choose at random whether one stick lies in the column of the hero or in his row.
        var isMainAxisX = Rand(0, 1) < 0.5f;
        if (isMainAxisX) PickCoordinates(hero.X, hero.Y, rangeX, rangeY);
        else PickCoordinates(hero.Y, hero.X, rangeY, rangeX);
        // Combine the coordinates of both axes, and throw the sticks in a random order.
        targets.Clear();
        for (var i = 0; i < mainCoordinates.Count; i++)
        {
            var (main, cross) = (mainCoordinates[i], crossCoordinates[i]);
            targets.Add(isMainAxisX ? new Vector2(main, cross) : new Vector2(cross, main));
        }
        Shuffle(targets);
        for (var i = 0; i < targets.Count; i++)
        {
            sticks.Add(new Dynamite
            {
                ThrowStart = new Vector2(B.X, B.Y + 0.45f * B.Def.Height), LandingSpot = targets[i], Age = -ThrowIntervalSeconds * i,
                ExplosionAge = FuseSeconds[wave] + DynamiteFlightSeconds + ExplosionIntervalSeconds * i,
            });
        }
        FaceHero();
        B.Replay("Skill");
        GameSfx.Play("toss");
        nextDynamiteWave = wave + 1;
    }

    /// <summary>
    /// Chooses the coordinates of all sticks. One stick has the same main coordinate as the hero, so that its explosion hits him if he stays.
    /// </summary>
    /// <param name="heroMain">The hero's coordinate on the main axis.</param>
    /// <param name="heroCross">The hero's coordinate on the other axis.</param>
    /// <param name="main">Lowest and highest main coordinate, and the smallest distance between two sticks on this axis.</param>
    /// <param name="cross">The same values for the other axis.</param>
    private void PickCoordinates(
        float heroMain, float heroCross, (float Low, float High, float Gap) main, (float Low, float High, float Gap) cross)
    {
        var (low, high, gap) = main;
        const int Others = DynamiteCount - 1;

        // Decide how many of the other sticks lie on each side of the hero. Neither side may get more than fit there.
        int maxBelow = CountFitting(low, heroMain - gap, gap), maxAbove = CountFitting(heroMain + gap, high, gap);
        var below = RandInt(Math.Max(0, Others - maxAbove), Math.Min(maxBelow, Others) + 1);
        mainCoordinates.Clear();
        mainCoordinates.Add(heroMain);
        AddSpreadValues(mainCoordinates, below, low, heroMain - gap, gap);
        AddSpreadValues(mainCoordinates, Others - below, heroMain + gap, high, gap);

        crossCoordinates.Clear();
        AddSpreadValues(crossCoordinates, mainCoordinates.Count, cross.Low, cross.High, cross.Gap);
        Shuffle(crossCoordinates);
        // The stick in the hero's own row or column lands as far away from him as possible.
        var farthest = 0;
        for (var i = 1; i < crossCoordinates.Count; i++)
            if (MathF.Abs(crossCoordinates[i] - heroCross) > MathF.Abs(crossCoordinates[farthest] - heroCross)) farthest = i;
        (crossCoordinates[0], crossCoordinates[farthest]) = (crossCoordinates[farthest], crossCoordinates[0]);
    }

    /// <summary>Returns how many values fit between two ends if they are at least a gap apart.</summary>
    private static int CountFitting(float low, float high, float gap) => low > high ? 0 : (int)MathF.Floor((high - low) / gap) + 1;

    /// <summary>Adds random values in ascending order. Each is at least the gap away from the next one.</summary>
    private static void AddSpreadValues(List<float> values, int count, float low, float high, float gap)
    {
        count = Math.Min(count, CountFitting(low, high, gap));
        if (count <= 0) return;
        // Pick the values as if the gaps had no width. Then move each value up by the widths of all gaps before it.
        var first = values.Count;
        for (var i = 0; i < count; i++) values.Add(Rand(0, high - low - (count - 1) * gap));
        values.Sort(first, count, null);
        for (var i = 0; i < count; i++) values[first + i] += low + i * gap;
    }

    private void UpdateDynamite(float dt)
    {
        var isFuseBurning = false;
        foreach (var stick in sticks)
        {
            stick.Age += dt;
            if (stick.HasExploded) stick.SecondsSinceExplosion += dt;
            if (!stick.HasLanded && stick.Age >= DynamiteFlightSeconds)
            {
                stick.HasLanded = true;
                B.Puff(stick.LandingSpot.X, stick.LandingSpot.Y, size: 80, life: 0.35f);
            }
            if (!stick.HasExploded && stick.Age >= stick.ExplosionAge) Explode(stick);
            isFuseBurning |= stick is { HasLanded: true, HasExploded: false };
        }
        GameSfx.Loop("fuse", isFuseBurning);
    }

    private void Explode(Dynamite stick)
    {
        stick.HasExploded = true;
        var (x, y) = (stick.LandingSpot.X, stick.LandingSpot.Y);
        B.Shake(0.22f);
        GameSfx.Play("explode");
        B.Burst(x, y, 65, 32, count: 8, size: 178);
        B.Chips(x, y, count: 6, force: 1.1f);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            B.Puff(x + 160 * cos, y + 120 * sin, size: 120, life: 0.5f, 60 * cos, 30 * sin);
        }
        if (IsHeroIn(stick.BlastRow) || IsHeroIn(stick.BlastColumn)) B.Hurt(B.Atk * BlastDamageFactor, x, y);
    }

    private sealed class Dynamite
    {
        public Vector2 ThrowStart, LandingSpot;

        /// <summary>Seconds since this stick was thrown. It is below 0 while the stick waits for its turn.</summary>
        public float Age;

        public float ExplosionAge, SecondsSinceExplosion;
        public bool HasLanded, HasExploded;

        public Box BlastRow => Box.Row(LandingSpot.Y, BlastWidthPx / 2 * GroundYScale).GrowByHeroRadius();
        public Box BlastColumn => Box.Column(LandingSpot.X, BlastWidthPx / 2).GrowByHeroRadius();
    }
}
