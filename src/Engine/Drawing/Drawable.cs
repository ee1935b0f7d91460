using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// A component that shows something in the world. It sorts by order, then by the ground y of its object (higher is
/// farther back), then by creation; below a <see cref="SortGroup"/> only against its neighbours there. Who overrides a
/// hook here calls the base.
/// </summary>
public abstract class Drawable : Component
{
    private ShaderValues? values;
    private Members? scope;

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

    internal ShaderValues? OwnValues => values is { IsEmpty: false } ? values : null;

    internal uint Number { get; } = Members.NextNumber();

    internal int Slot { get; set; }

    /// <summary>Sorts against the whole scene even when it stands below a group.</summary>
    protected virtual bool StandsAlone => false;

    /// <summary>Adds the entries to sort; override it to add several, each with its own order and ground y.</summary>
    protected internal virtual void Collect(SortList list)
    {
        if (list.Sees(Bounds, Order)) list.Add(this, Order, Object.WorldPosition.Y);
    }

    /// <summary>Draws one entry in world units. The list has this drawable's material and values, and no clip or mask.</summary>
    protected internal abstract void Draw(DrawList list, int part);

    protected override void OnEnabled() => Join();

    protected override void OnDisabled() => Leave();

    protected override void OnParentsChanged() => Rejoin();

    internal void Rejoin()
    {
        if (scope == null) return;
        Leave();
        Join();
    }

    private void Join()
    {
        scope = SortScope.Find(Object, StandsAlone);
        Slot = scope.Join(this);
    }

    private void Leave()
    {
        scope?.Leave(this);
        scope = null;
    }
}
