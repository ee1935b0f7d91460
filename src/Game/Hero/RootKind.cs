namespace Lampwarren.Game.Hero;

/// <summary>What holds the hero in place.</summary>
public enum RootKind
{
    None = 0,
    Vine = 1,
    Ice = 2,
    Wax = 3,
}
