using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Scenes;

/// <summary>Random numbers. Rules and looks have separate sources, so that an additional spark never changes a fight.</summary>
public sealed class Rand
{
    // Gives the second source another seed than the first. Any number would do.
    private const int VisualsSeedMask = 0x5f3759df;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => SeedAll(Environment.TickCount));
    private Random random;

    public Rand(int seed) => random = new Random(seed);

    /// <summary>Random numbers for fights, loot and everything else that affects the game.</summary>
    public static Rand Gameplay { get; } = new(Environment.TickCount);

    /// <summary>Random numbers for dust, sparks, jitter and other decoration.</summary>
    public static Rand Visuals { get; } = new(Environment.TickCount ^ VisualsSeedMask);

    /// <summary>Seeds both sources, so that a whole run can be repeated.</summary>
    public static void SeedAll(int seed)
    {
        Gameplay.Reseed(seed);
        Visuals.Reseed(seed ^ VisualsSeedMask);
    }

    public void Reseed(int seed) => random = new Random(seed);

    /// <summary>The next random number, at least 0 and below 1.</summary>
    public float NextFraction => random.NextSingle();

    public float NextFloat(float from, float to) => from + (to - from) * random.NextSingle();

    /// <summary>Returns a random whole number, at least <paramref name="from"/> and below <paramref name="end"/>.</summary>
    public int NextInt(int from, int end) => end <= from ? from : random.Next(from, end);

    /// <summary>Returns a random point within the circle of radius 1.</summary>
    public Vector2 NextPointInDisc()
    {
        var angle = random.NextSingle() * MathF.Tau;
        var radius = MathF.Sqrt(random.NextSingle());
        return new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radius;
    }

    /// <summary>Returns true with this probability, from 0 to 1.</summary>
    public bool RollChance(float probability) => random.NextSingle() < probability;
}
