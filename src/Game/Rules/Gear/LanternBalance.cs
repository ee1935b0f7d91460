namespace Lampwarren.Game.Rules.Gear;

/// <summary>Which lanterns there are, which the hero has and which is worn.</summary>
public static partial class LanternBalance
{
    /// <summary>The lantern that every hero gets first.</summary>
    public const string Basic = "basic-wood";
}
