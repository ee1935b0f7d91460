using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>Something a canvas shows in a rectangle; one for each object. Later siblings cover earlier ones.</summary>
public abstract class Graphic : UiElement
{
    /// <summary>Multiplies what is shown.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Null paints plain pictures.</summary>
    public Material? Material { get; set; }

    /// <summary>Pointers end here instead of reaching what lies below, even where nothing can be seen.</summary>
    public bool CatchesTaps { get; set; }

    /// <summary>What it covers in its own space; all of it may be left out when this can't be seen.</summary>
    protected internal virtual Rect Bounds => Area.Local;

    /// <summary>A wrapped text needs another height when it gets another width.</summary>
    protected internal virtual bool HeightFollowsWidth => false;

    /// <summary>The size it would like when it stands in a layout.</summary>
    protected internal virtual Wish Measure(Axis axis) => default;

    /// <summary>Paints itself around the origin of <paramref name="place"/>, its pivot.</summary>
    protected internal abstract void Draw(DrawList list, in Matrix3x2 place, Color color);
}
