using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// A component that shows something in the world. It sorts by order, then by the ground y of its object (higher is
/// farther back), then by creation; below a <see cref="SortGroup"/> only against its neighbours there.
/// </summary>
public abstract class Drawable : Component
{
    private ShaderValues? values;

    public int Order { get; set; }

    /// <summary>Multiplies the picture; may go above 1.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Null draws plain pictures.</summary>
    public Material? Material { get; set; }

    /// <summary>A second switch beside <see cref="Component.Enabled"/>, for those who hide what others switch.</summary>
    public bool ForcedOff { get; set; }

    /// <summary>Values of this drawable alone, which go before those of its material.</summary>
    public ShaderValues Values => values ??= new ShaderValues();

    /// <summary>In the object's own units; what lies outside the view isn't drawn.</summary>
    public abstract Rect LocalBounds { get; }

    /// <summary>In the world.</summary>
    public Rect Bounds => LocalBounds.Place(Object.WorldMatrix);

    internal ShaderValues? ValuesOrNull => values is { IsEmpty: false } ? values : null;

    /// <summary>Sorts against the whole scene even when it stands below a group.</summary>
    protected virtual bool StandsAlone => false;

    /// <summary>Adds the entries to sort; override it to add several, each with its own order and ground y.</summary>
    protected internal virtual void Collect(SortList list) => list.Add(this, Order, Object.WorldPosition.Y);

    /// <summary>Draws one entry, in world units.</summary>
    protected internal abstract void Draw(DrawList list, int part);
}
