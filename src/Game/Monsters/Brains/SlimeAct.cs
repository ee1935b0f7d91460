namespace Lampwarren.Game.Monsters.Brains;

public enum SlimeAct : byte
{
    None = 0,
    Idle = 1,
    Hop = 2,
    Slide = 3,
    Windup = 4,
    Strike = 5,
}
