namespace Lampwarren.Engine.Ui;

/// <summary>
/// Marks a method that a click calls, and that spends something or decides about something the player has paid for. If its button has
/// just appeared under the pointer, clicks are ignored until the player had time to read it. See <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class NeedsTimeToReadAttribute : Attribute;
