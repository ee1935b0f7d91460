namespace Lampwarren.Engine.Ui;

/// <summary>Children side by side, or one below the other.</summary>
public sealed class LinearLayout : LayoutGroup
{
    private bool vertical, stretchesWidth, stretchesHeight;
    private float spacing;

    public bool Vertical { get => vertical; set => Set(ref vertical, value); }

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Shares out all the width there is, even among children that don't ask for more.</summary>
    public bool StretchesWidth { get => stretchesWidth; set => Set(ref stretchesWidth, value); }

    public bool StretchesHeight { get => stretchesHeight; set => Set(ref stretchesHeight, value); }

    protected override Wish Measure(Axis axis)
    {
        var along = IsAlong(axis);
        float min = 0, preferred = 0, flexible = 0;
        foreach (var member in Members)
        {
            var wish = WishOf(member, axis);
            min = along ? min + wish.Min : MathF.Max(min, wish.Min);
            preferred = along ? preferred + wish.Preferred : MathF.Max(preferred, wish.Preferred);
            flexible = along ? flexible + wish.Flexible : MathF.Max(flexible, wish.Flexible);
        }
        var around = PaddingOn(axis) + (along ? spacing * Math.Max(Members.Length - 1, 0) : 0);
        return new Wish(min + around, preferred + around, flexible);
    }

    protected override void Arrange(Axis axis)
    {
        var room = Area.SizeOn(axis) - PaddingOn(axis);
        var from = axis == Axis.X ? Padding.Left : Padding.Top;
        // From the left, or from the top.
        var share = axis == Axis.X ? Align.X() : 1 - Align.Y();
        if (IsAlong(axis)) Line(axis, from, room, share);
        else
            foreach (var member in Members)
            {
                var wish = WishOf(member, axis);
                var length = wish.Flexible > 0 ? room : Math.Clamp(room, wish.Min, wish.Preferred);
                Put(member, axis, from + MathF.Round((room - length) * share), length);
            }
    }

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
        var over = MathF.Max(room - preferred, 0);
        // Too little room: all give way alike, down to their least size.
        var shrink = room >= preferred || preferred <= min ? 1 : Math.Clamp((room - min) / (preferred - min), 0, 1);
        if (flexible == 0) from += MathF.Round(over * share);
        foreach (var member in Members)
        {
            var wish = WishOf(member, axis);
            var slot = wish.Min + (wish.Preferred - wish.Min) * shrink + (flexible > 0 ? over * wish.Flexible / flexible : 0);
            // Edges on whole pixels: pictures made of dots would blur between them.
            var (start, end) = (MathF.Round(from), MathF.Round(from + slot));
            Put(member, axis, start, end - start);
            from += slot + spacing;
        }
    }

    private Wish WishOf(UiRect member, Axis axis)
    {
        var wish = member.WishOn(axis);
        return (axis == Axis.X ? stretchesWidth : stretchesHeight) ? wish with { Flexible = MathF.Max(wish.Flexible, 1) } : wish;
    }

    private bool IsAlong(Axis axis) => axis == Axis.Y == vertical;

    private float PaddingOn(Axis axis) => axis == Axis.X ? Padding.Width : Padding.Height;
}
