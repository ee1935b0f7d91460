namespace Lampwarren.Engine.Ui;

/// <summary>
/// Marks a method that closes something the player has opened, when a click calls it. Quick clicks may close one thing after another,
/// but nothing that they have just opened. See <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ClosesAttribute : Attribute;
