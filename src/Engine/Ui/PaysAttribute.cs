namespace Lampwarren.Engine.Ui;

/// <summary>
/// On what a click does: it pays with whatever the player has, or decides over what he paid for. So where it has just come under the
/// pointer, it waits until he could read it; see <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class PaysAttribute : Attribute;
