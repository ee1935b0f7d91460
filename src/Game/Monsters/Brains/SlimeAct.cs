namespace Lampwarren.Game.Monsters.Brains;

/// <summary>What a slime is doing.</summary>
public enum SlimeAct : byte
{
    None = 0,
    Idle = 1,
    Hop = 2,
    Slide = 3,
    Windup = 4,
    Strike = 5,
}
