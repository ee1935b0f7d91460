namespace Lampwarren.Engine.Ui;

/// <summary>
/// What stands below shows only where the image on the same object has its shape, however faint that image is. Masks
/// don't nest.
/// </summary>
public sealed class Mask : UiElement;
