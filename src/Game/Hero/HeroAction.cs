namespace Lampwarren.Game.Hero;

/// <summary>The action that the hero's animation shows.</summary>
public enum HeroAction
{
    Idle = 0,
    Move = 1,
    Mine = 2,
    Attack = 3,
    Die = 4,
    Dash = 5,
    Cast = 6,
}
