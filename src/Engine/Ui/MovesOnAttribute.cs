namespace Lampwarren.Engine.Ui;

/// <summary>
/// Marks the click handler of a button that only continues or skips something, and costs nothing. Quick clicks on a new button of this
/// kind count as soon as the player can have noticed it. See <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MovesOnAttribute : Attribute;
