namespace Lampwarren.Engine.Ui;

/// <summary>
/// On what a click does: it only skips, reads on or closes what the player opened himself. So he is heard although he clicks on
/// without a pause, which nothing else is; see <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SkipsOrClosesAttribute : Attribute;
