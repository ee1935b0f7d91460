using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Ui;

/// <summary>
/// Places the child rectangles of its own. All widths of a screen are settled first, then all heights, so that wrapped
/// texts know how wide they are when they say how high they must be.
/// </summary>
public abstract class LayoutGroup : UiElement
{
    private readonly List<UiRect> members = [];
    private Insets padding;
    private Align align;

    public Insets Padding { get => padding; set => Set(ref padding, value); }

    public Align Align { get => align; set => Set(ref align, value); }

    /// <summary>The children that take part, in their order.</summary>
    protected ReadOnlySpan<UiRect> Members => CollectionsMarshal.AsSpan(members);

    internal Wish WishOn(Axis axis)
    {
        if (axis == Axis.X) Collect();
        return Measure(axis);
    }

    internal void Place(Axis axis) => Arrange(axis);

    /// <summary>What the group itself asks for; the members' own wishes stand already.</summary>
    protected abstract Wish Measure(Axis axis);

    /// <summary>Puts each member in its place with <see cref="Put"/>.</summary>
    protected abstract void Arrange(Axis axis);

    protected static float PreferredOf(UiRect member, Axis axis) => member.WishOn(axis).Preferred;

    /// <summary>Distances count from the left and from the top.</summary>
    protected static void Put(UiRect member, Axis axis, float from, float length) => member.PlaceOn(axis, from, length);

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Object != null) Area.AskLayout();
    }

    protected override void OnEnabled() => Area.AskLayout();

    private void Collect()
    {
        members.Clear();
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i].Get<UiRect>() is { TakesPart: true } member) members.Add(member);
    }
}
