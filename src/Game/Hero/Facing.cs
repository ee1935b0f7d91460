namespace Lampwarren.Game.Hero;

/// <summary>Direction in which the hero looks.</summary>
public enum Facing
{
    Front = 0,
    Left = 1,
    Right = 2,
}
