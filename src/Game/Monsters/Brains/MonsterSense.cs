namespace Lampwarren.Game.Monsters.Brains;

/// <summary>What a brain knows in a frame.</summary>
public readonly record struct MonsterSense(Vector2 HeroPos, Vector2 ToHero, float Slow)
{
    public float Distance { get; } = ToHero.Length();

    /// <summary>The monster moves at this share of its normal speed: 1 usually, less while something slows it.</summary>
    public float MonsterSpeedFactor => Slow;
}
