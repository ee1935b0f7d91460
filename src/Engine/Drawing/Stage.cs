namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Hides its object and all descendants from normal cameras. Only a camera whose <see cref="Camera.OnlyDrawnRoot"/> is this object draws them.
/// </summary>
public sealed class Stage : DrawOrderScope;
