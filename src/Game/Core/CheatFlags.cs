using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core;

/// <summary>Switches for developers. All of them are off when the game starts.</summary>
public static class CheatFlags
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(ResetOnPlay);

    /// <summary>The hero takes no damage.</summary>
    public static bool God;
    /// <summary>Neither the hero nor the pets attack.</summary>
    public static bool NoAttack;
    public static bool NoSave;

    /// <summary>Switches all of them off. Called once, before the first scene is opened.</summary>
    public static void ResetOnPlay() => God = NoAttack = NoSave = false;
}
