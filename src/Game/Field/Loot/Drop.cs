using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Field.Loot;

/// <summary>A stack of a material, or a piece of gear, on the ground.</summary>
public sealed class Drop
{
    public const string KeyOfEveryGearDrop = "gear";

    public string Key = "";
    public int N; // 1 for gear.
    public Vector2 Pos;
    /// <summary>Phase of its up-and-down movement, so that drops don't all move alike.</summary>
    public float T;
    /// <summary>True when the player put the drop there. When too many stacks lie on the ground and some are merged, this drop isn't.</summary>
    public bool IsPlacedByPlayer;
    /// <summary>True until the hero has walked away from a drop that the player put there. Until then, he doesn't pick it up.</summary>
    public bool Lock;
    /// <summary>Seconds for which the drop still pulses because it didn't fit into the bag.</summary>
    public float Full;
    public GearItem? Gear;

    // Clear names for N, T, Lock and Full. The short names remain for code that already uses them, such as tests.
    internal ref int Count => ref N;
    internal ref float BobPhase => ref T;
    internal ref bool IsLockedUntilHeroLeaves => ref Lock;
    internal ref float BagFullPulseSecondsLeft => ref Full;

    internal DropView? View;
}
