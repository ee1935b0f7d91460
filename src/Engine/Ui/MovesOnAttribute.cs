namespace Lampwarren.Engine.Ui;

/// <summary>
/// Marks a method that only skips something or shows the next thing and costs nothing, when a click calls it. It works no matter how
/// quickly the player clicks. See <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MovesOnAttribute : Attribute;
