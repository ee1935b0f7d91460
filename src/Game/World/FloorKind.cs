namespace Lampwarren.Game.World;

/// <summary>What the floor of an open cell is made of.</summary>
public enum FloorKind : byte
{
    Ground = 0,
    Wood = 1,
    Water = 2,
    Lava = 3,
    Ice = 4,
    Jelly = 5,
}
