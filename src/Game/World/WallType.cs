namespace Lampwarren.Game.World;

/// <summary>The material of a wall; <see cref="None"/> is an open cell.</summary>
public enum WallType : byte
{
    None = 0,
    Dirt = 1,
    Stone = 2,
    Rock = 3,
    Moss = 4,
    Honey = 5,
    Sand = 6,
    Ice = 7,
    Lava = 8,
    Quartz = 9,
    Plank = 10,
}
