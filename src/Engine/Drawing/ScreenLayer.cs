using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>Drawn over the finished world, straight onto the screen: canvases. Lower orders first.</summary>
public abstract class ScreenLayer : Component
{
    public int Order { get; set; }

    /// <summary>What the screen shows of the layer, in its own units.</summary>
    protected internal abstract Rect View { get; }

    protected internal abstract void Draw(DrawList list);
}
