namespace Lampwarren.Game.Hero;

/// <summary>What the hero is seen doing.</summary>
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
