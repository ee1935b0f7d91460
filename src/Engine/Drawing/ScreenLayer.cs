using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Base class of layers that are drawn on the screen after the world, such as canvases. Layers with a lower order are drawn
/// first. Overrides of the On methods must call the base.
/// </summary>
public abstract class ScreenLayer : Component
{
    private static readonly List<ScreenLayer> EnabledLayers = [];

    public int DrawOrder { get; set; }

    /// <summary>The area of the layer that fills the screen, in the layer's own units.</summary>
    protected internal abstract Rect View { get; }

    protected internal abstract void Draw(DrawList list);

    protected override void OnEnabled() => EnabledLayers.Add(this);

    protected override void OnDisabled() => EnabledLayers.Remove(this);

    internal static void RecordAll(DrawList list)
    {
        ShortLists.SortByOrder(EnabledLayers, static l => l.DrawOrder);
        for (var i = 0; i < EnabledLayers.Count; i++) list.Record(EnabledLayers[i]);
    }
}
