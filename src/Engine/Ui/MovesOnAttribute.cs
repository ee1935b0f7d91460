namespace Lampwarren.Engine.Ui;

/// <summary>
/// On what a click does: it only skips, reads on or shows the next thing, and costs nothing. So it's heard however quickly he clicks;
/// see <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MovesOnAttribute : Attribute;
