namespace Lampwarren.Engine.Ui;

/// <summary>Shows children only where the sprite on the same object is opaque. The image's colour doesn't matter. Masks can't be nested.</summary>
public sealed class Mask : UiElement;
