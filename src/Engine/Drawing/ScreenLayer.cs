using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Drawn over the finished world, straight onto the screen: canvases. Lower orders first. Who overrides a hook here
/// calls the base.
/// </summary>
public abstract class ScreenLayer : Component
{
    private static readonly List<ScreenLayer> Shown = [];

    public int Order { get; set; }

    /// <summary>What the screen shows of the layer, in its own units.</summary>
    protected internal abstract Rect View { get; }

    protected internal abstract void Draw(DrawList list);

    protected override void OnEnabled() => Shown.Add(this);

    protected override void OnDisabled() => Shown.Remove(this);

    internal static void FilmAll(DrawList list)
    {
        InOrder.Sort(Shown, static l => l.Order);
        for (var i = 0; i < Shown.Count; i++) list.Film(Shown[i]);
    }
}
