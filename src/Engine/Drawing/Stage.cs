namespace Lampwarren.Engine.Drawing;

/// <summary>Hides its object and all descendants from all cameras, except those whose <see cref="Camera.RootToDraw"/> is this object.</summary>
public sealed class Stage : DrawOrderScope;
