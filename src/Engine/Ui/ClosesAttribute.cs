namespace Lampwarren.Engine.Ui;

/// <summary>
/// Marks the click handler of a button that closes something the player has opened. A quick second click may close another window after
/// the first click has closed one, but not a window that the first click has opened. See <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ClosesAttribute : Attribute;
