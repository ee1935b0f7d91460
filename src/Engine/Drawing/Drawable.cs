using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Base class of components that draw something in the world. Drawables are sorted by <see cref="DrawOrder"/>, then by the y of their object (a higher one is
/// farther back), then by creation. Below a <see cref="SortGroup"/> they are sorted only against each other. Overrides of the On methods must call the base.
/// </summary>
public abstract class Drawable : Component
{
    private ShaderValues? values;
    private ItemsSortedTogether? itemsSortedTogether;

    public int DrawOrder { get; set; }

    /// <summary>Tint that is multiplied with the sprite's colours. Channels may go above 1.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>Null uses the default sprite shader.</summary>
    public Material? Material { get; set; }

    /// <summary>Hides the drawable independently of <see cref="Component.IsEnabled"/>. Use it to hide something that other code enables and disables.</summary>
    public bool IsHidden { get; set; }

    /// <summary>Shader values of this drawable alone. They override those of its material.</summary>
    public ShaderValues ShaderValues => values ??= new ShaderValues();

    /// <summary>Area that the drawable covers, in local units. It isn't drawn when this area is outside of the view.</summary>
    public abstract Rect LocalBounds { get; }

    public Rect Bounds => LocalBounds.Place(Object.WorldMatrix);

    internal ShaderValues? ShaderValuesOrNull => values is { IsEmpty: false } ? values : null;

    internal uint CreationNumber { get; } = ItemsSortedTogether.TakeCreationNumber();

    internal int IndexAmongSortedItems { get; set; }

    /// <summary>True when the drawable is sorted against the whole scene even if it is below a group.</summary>
    protected virtual bool ShouldIgnoreSortGroups => false;

    /// <summary>Adds this drawable to the list that is sorted. Override it to add several parts, each with its own order and ground y.</summary>
    protected internal virtual void AddTo(SortList list)
    {
        if (list.IsVisible(Bounds, DrawOrder)) list.Add(this, DrawOrder, Object.WorldPosition.Y);
    }

    /// <summary>
    /// Draws the part with this number, in world units. The list already has this drawable's material and values, and no clip rectangle or mask.
    /// </summary>
    protected internal abstract void Draw(DrawList list, int part);

    protected override void OnEnabled() => RegisterForSorting();

    protected override void OnDisabled() => UnregisterFromSorting();

    protected override void OnParentsChanged() => RenewSortingRegistration();

    internal void RenewSortingRegistration()
    {
        if (itemsSortedTogether == null) return;
        UnregisterFromSorting();
        RegisterForSorting();
    }

    private void RegisterForSorting()
    {
        itemsSortedTogether = DrawOrderScope.FindItemsSortedWith(Object, ShouldIgnoreSortGroups);
        IndexAmongSortedItems = itemsSortedTogether.Add(this);
    }

    private void UnregisterFromSorting()
    {
        itemsSortedTogether?.Remove(this);
        itemsSortedTogether = null;
    }
}
