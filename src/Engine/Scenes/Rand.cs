using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Engine.Scenes;

/// <summary>Random numbers: one source for rules, one for looks, so that sparks never change a fight.</summary>
public sealed class Rand
{
    private static readonly StaticReset Resets = new(() => Seed(Environment.TickCount));
    private Random random;

    public Rand(int seed) => random = new Random(seed);

    /// <summary>Fights, loot and everything else that counts.</summary>
    public static Rand Rules { get; } = new(Environment.TickCount);

    /// <summary>Dust, sparks, jitter.</summary>
    public static Rand Looks { get; } = new(Environment.TickCount ^ 0x5f3759df);

    /// <summary>Makes a whole run repeatable.</summary>
    public static void Seed(int seed)
    {
        Rules.Restart(seed);
        Looks.Restart(seed ^ 0x5f3759df);
    }

    public void Restart(int seed) => random = new Random(seed);

    /// <summary>At least 0 and below 1.</summary>
    public float Value => random.NextSingle();

    /// <summary>Anywhere between the two, both included.</summary>
    public float Range(float from, float to) => from + (to - from) * random.NextSingle();

    /// <summary>A whole number at least <paramref name="from"/> and below <paramref name="end"/>.</summary>
    public int Int(int from, int end) => end <= from ? from : random.Next(from, end);

    /// <summary>A point within the circle of radius 1.</summary>
    public Vector2 InDisc()
    {
        var angle = random.NextSingle() * MathF.Tau;
        var radius = MathF.Sqrt(random.NextSingle());
        return new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radius;
    }

    public bool Chance(float share) => random.NextSingle() < share;
}
