namespace Lampwarren.Engine.Ui;

/// <summary>What stands below shows, and can be tapped, only within this rectangle.</summary>
public sealed class ClipArea : UiElement;
