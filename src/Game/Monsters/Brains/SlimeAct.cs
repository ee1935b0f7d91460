namespace Lampwarren.Game.Monsters.Brains;

/// <summary>What a slime is doing at the moment. How it moves when it chases the hero is its <see cref="MeleeBrain.SlimeMove"/>.</summary>
public enum SlimeAct : byte
{
    None = 0,
    Idle = 1,
    Hop = 2,
    Slide = 3,
    Windup = 4,
    Strike = 5,
}
