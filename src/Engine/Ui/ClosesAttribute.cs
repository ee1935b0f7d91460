namespace Lampwarren.Engine.Ui;

/// <summary>
/// Marks the click handler of a button that closes something the player has opened. Quick clicks may close one thing after another, but
/// nothing that they have just opened. See <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ClosesAttribute : Attribute;
