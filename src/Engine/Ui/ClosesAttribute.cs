namespace Lampwarren.Engine.Ui;

/// <summary>
/// On what a click does: it closes what the player opened himself. Quick clicks close one thing after the other, but nothing that
/// they have just opened; see <see cref="QuickClicks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ClosesAttribute : Attribute;
