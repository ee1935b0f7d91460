namespace Lampwarren.Engine.Ui;

/// <summary>Hides its children outside of this rectangle. They can't be tapped there either.</summary>
public sealed class ClipArea : UiElement;
