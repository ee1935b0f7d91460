using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core;

/// <summary>Developer switches; a run always starts with all of them off.</summary>
public static class CheatFlags
{
    private static readonly StaticReset Resets = new(ResetOnPlay);

    /// <summary>The hero takes no harm.</summary>
    public static bool God;
    /// <summary>Neither the hero nor the pets attack.</summary>
    public static bool NoAttack;
    /// <summary>Nothing is written to the save file.</summary>
    public static bool NoSave;

    /// <summary>Runs once, before the first scene loads.</summary>
    public static void ResetOnPlay() => God = NoAttack = NoSave = false;
}
