namespace Lampwarren.Engine.Ui;

/// <summary>
/// Marks the click handler of a button that spends something, or decides about something the player has paid for. If the button has just
/// appeared under the pointer, clicks are ignored until the player had time to read it. See <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class NeedsTimeToReadAttribute : Attribute;
