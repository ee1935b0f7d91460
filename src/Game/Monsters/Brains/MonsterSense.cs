namespace Lampwarren.Game.Monsters.Brains;

/// <summary>What a monster knows in a frame.</summary>
/// <param name="HeroPos">Where the hero is.</param>
/// <param name="ToHero">The way to him.</param>
/// <param name="Slow">How much of its speed is left to it.</param>
public readonly record struct MonsterSense(Vector2 HeroPos, Vector2 ToHero, float Slow)
{
    public float Distance { get; } = ToHero.Length();
}
