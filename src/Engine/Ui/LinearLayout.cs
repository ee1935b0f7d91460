namespace Lampwarren.Engine.Ui;

/// <summary>Places children side by side or one below the other.</summary>
public sealed class LinearLayout : LayoutGroup
{
    private bool vertical, stretchesWidth, stretchesHeight;
    private float spacing;

    public bool Vertical { get => vertical; set => Set(ref vertical, value); }

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Uses all the available width, even for children that don't ask for more.</summary>
    public bool StretchesWidth { get => stretchesWidth; set => Set(ref stretchesWidth, value); }

    public bool StretchesHeight { get => stretchesHeight; set => Set(ref stretchesHeight, value); }

    protected override Wish Measure(Axis axis)
    {
        var isAlong = IsAlong(axis);
        float min = 0, preferred = 0, flexible = 0;
        foreach (var member in Members)
        {
            var wish = WishOf(member, axis);
            min = isAlong ? min + wish.Min : MathF.Max(min, wish.Min);
            preferred = isAlong ? preferred + wish.Preferred : MathF.Max(preferred, wish.Preferred);
            flexible = isAlong ? flexible + wish.Flexible : MathF.Max(flexible, wish.Flexible);
        }
        var paddingAndGaps = PaddingOn(axis) + (isAlong ? spacing * Math.Max(Members.Length - 1, 0) : 0);
        return new Wish(min + paddingAndGaps, preferred + paddingAndGaps, flexible);
    }

    protected override void Arrange(Axis axis)
    {
        var room = Area.SizeOn(axis) - PaddingOn(axis);
        var from = axis == Axis.X ? Padding.Left : Padding.Top;
        // Distances begin at the left or at the top.
        var share = axis == Axis.X ? Align.X() : 1 - Align.Y();
        if (IsAlong(axis))
        {
            Line(axis, from, room, share);
            return;
        }
        foreach (var member in Members)
        {
            var wish = WishOf(member, axis);
            var length = wish.Flexible > 0 ? room : Math.Clamp(room, wish.Min, wish.Preferred);
            Put(member, axis, from + MathF.Round((room - length) * share), length);
        }
    }

    // Places the members one after the other along this axis.
    private void Line(Axis axis, float from, float room, float share)
    {
        float min = 0, preferred = 0, flexible = 0;
        foreach (var member in Members)
        {
            var wish = WishOf(member, axis);
            min += wish.Min;
            preferred += wish.Preferred;
            flexible += wish.Flexible;
        }
        room -= spacing * (Members.Length - 1);
        var remaining = MathF.Max(room - preferred, 0);
        // When there isn't enough room, all members shrink towards their minimum in the same proportion.
        var shrink = room >= preferred || preferred <= min ? 1 : Math.Clamp((room - min) / (preferred - min), 0, 1);
        if (flexible == 0) from += MathF.Round(remaining * share);
        foreach (var member in Members)
        {
            var wish = WishOf(member, axis);
            var length = wish.Min + (wish.Preferred - wish.Min) * shrink + (flexible > 0 ? remaining * wish.Flexible / flexible : 0);
            // Begin and end on whole design pixels. Between them, pixel art would be blurred.
            var (start, end) = (MathF.Round(from), MathF.Round(from + length));
            Put(member, axis, start, end - start);
            from += length + spacing;
        }
    }

    private Wish WishOf(UiRect member, Axis axis)
    {
        var wish = member.WishOn(axis);
        var stretches = axis == Axis.X ? stretchesWidth : stretchesHeight;
        return stretches ? wish with { Flexible = MathF.Max(wish.Flexible, 1) } : wish;
    }

    private bool IsAlong(Axis axis) => (axis == Axis.Y) == vertical;

    private float PaddingOn(Axis axis) => axis == Axis.X ? Padding.Width : Padding.Height;
}
