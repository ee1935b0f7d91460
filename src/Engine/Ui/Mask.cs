namespace Lampwarren.Engine.Ui;

/// <summary>Shows its children only inside the image on the same object, whose opacity doesn't matter. A mask can't contain another mask.</summary>
public sealed class Mask : UiElement;
