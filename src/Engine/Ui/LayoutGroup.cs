using System.Runtime.InteropServices;

namespace Lampwarren.Engine.Ui;

/// <summary>Places the children of its object. Widths are determined before heights, because the height of wrapped text depends on them.</summary>
public abstract class LayoutGroup : UiElement
{
    private readonly List<UiRect> members = [];
    private Insets padding;
    private Align align;

    public Insets Padding { get => padding; set => SetAndRequestLayout(ref padding, value); }

    public Align Align { get => align; set => SetAndRequestLayout(ref align, value); }

    /// <summary>The children that this layout places, in their order.</summary>
    protected ReadOnlySpan<UiRect> Members => CollectionsMarshal.AsSpan(members);

    internal LengthRequest GetLengthRequest(Axis axis)
    {
        if (axis == Axis.X) CollectMembers();
        return Measure(axis);
    }

    internal void ArrangeMembers(Axis axis) => Arrange(axis);

    /// <summary>Returns the size that the group asks for. The requests of its members are already up to date.</summary>
    protected abstract LengthRequest Measure(Axis axis);

    /// <summary>Places all members with <see cref="PlaceMember"/>.</summary>
    protected abstract void Arrange(Axis axis);

    protected static float GetPreferredLength(UiRect member, Axis axis) => member.GetLengthRequest(axis).Preferred;

    protected static void PlaceMember(UiRect member, Axis axis, float distanceFromLeftOrTop, float length) =>
        member.SetPlace(axis, distanceFromLeftOrTop, length);

    protected void SetAndRequestLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (Object != null) Area.RequestLayout();
    }

    protected override void OnEnabled() => Area.RequestLayout();

    private void CollectMembers()
    {
        members.Clear();
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i].Get<UiRect>() is { CanBeLayoutMember: true } member) members.Add(member);
    }
}
