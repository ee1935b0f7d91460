namespace Lampwarren.Game.Hero;

/// <summary>What binds the hero to his place.</summary>
public enum RootKind
{
    None = 0,
    Vine = 1,
    Ice = 2,
    Wax = 3,
}
