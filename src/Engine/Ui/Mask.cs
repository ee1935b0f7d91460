namespace Lampwarren.Engine.Ui;

/// <summary>
/// Shows its children only inside the shape of the image on the same object. The opacity of that image doesn't matter. A mask can't contain another mask.
/// </summary>
public sealed class Mask : UiElement;
