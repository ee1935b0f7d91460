namespace Lampwarren.Engine.Ui;

/// <summary>Places children side by side or one below the other.</summary>
public sealed class LinearLayout : LayoutGroup
{
    private bool isVertical, shouldStretchWidth, shouldStretchHeight;
    private float spacing;

    public bool IsVertical { get => isVertical; set => SetAndRequestLayout(ref isVertical, value); }

    public float Spacing { get => spacing; set => SetAndRequestLayout(ref spacing, value); }

    /// <summary>Uses all the available width, even for children that don't ask for more.</summary>
    public bool ShouldStretchWidth { get => shouldStretchWidth; set => SetAndRequestLayout(ref shouldStretchWidth, value); }

    public bool ShouldStretchHeight { get => shouldStretchHeight; set => SetAndRequestLayout(ref shouldStretchHeight, value); }

    protected override LengthRequest Measure(Axis axis)
    {
        // In the direction of the layout, the lengths of all members are added. Across it, the longest member counts.
        var isAlong = IsMainAxis(axis);
        float min = 0, preferred = 0, freeRoomShare = 0;
        foreach (var member in Members)
        {
            var request = GetMemberRequest(member, axis);
            min = isAlong ? min + request.Min : MathF.Max(min, request.Min);
            preferred = isAlong ? preferred + request.Preferred : MathF.Max(preferred, request.Preferred);
            freeRoomShare = isAlong ? freeRoomShare + request.FreeRoomShare : MathF.Max(freeRoomShare, request.FreeRoomShare);
        }
        var paddingAndGaps = GetTotalPadding(axis) + (isAlong ? spacing * Math.Max(Members.Length - 1, 0) : 0);
        return new LengthRequest(min + paddingAndGaps, preferred + paddingAndGaps, freeRoomShare);
    }

    protected override void Arrange(Axis axis)
    {
        var availableLength = Area.GetLength(axis) - GetTotalPadding(axis);
        var start = axis == Axis.X ? Padding.Left : Padding.Top;
        // How much of the free room stays empty before the members: 0 for none (aligned to the left or the top), 1 for all of it.
        var alignShare = axis == Axis.X ? Align.GetXShare() : 1 - Align.GetYShare();
        if (IsMainAxis(axis))
        {
            ArrangeAlong(axis, start, availableLength, alignShare);
            return;
        }
        // On the other axis, the members don't share the length. Each of them can have all of it, and is aligned on its own.
        foreach (var member in Members)
        {
            var request = GetMemberRequest(member, axis);
            // A member that asks for no free room never gets longer than it prefers.
            var length = request.FreeRoomShare > 0 ? availableLength : Math.Clamp(availableLength, request.Min, request.Preferred);
            PlaceMember(member, axis, start + MathF.Round((availableLength - length) * alignShare), length);
        }
    }

    private void ArrangeAlong(Axis axis, float position, float availableLength, float alignShare)
    {
        float min = 0, preferred = 0, freeRoomShares = 0;
        foreach (var member in Members)
        {
            var request = GetMemberRequest(member, axis);
            min += request.Min;
            preferred += request.Preferred;
            freeRoomShares += request.FreeRoomShare;
        }
        availableLength -= spacing * (Members.Length - 1);
        var freeRoom = MathF.Max(availableLength - preferred, 0);
        // When there isn't enough room, all members shrink in the same proportion: from their preferred length (1) towards their minimum (0).
        var canKeepPreferredLength = availableLength >= preferred || preferred <= min;
        var lengthAboveMinShare = canKeepPreferredLength ? 1 : Math.Clamp((availableLength - min) / (preferred - min), 0, 1);
        // If no member asks for free room, it stays empty. The alignment decides how much of it comes before the first member.
        if (freeRoomShares == 0) position += MathF.Round(freeRoom * alignShare);
        foreach (var member in Members)
        {
            var request = GetMemberRequest(member, axis);
            var ownFreeRoom = freeRoomShares > 0 ? freeRoom * request.FreeRoomShare / freeRoomShares : 0;
            var length = request.Min + (request.Preferred - request.Min) * lengthAboveMinShare + ownFreeRoom;
            // Begin and end on whole design pixels, because pixel art would be blurred between them.
            var (start, end) = (MathF.Round(position), MathF.Round(position + length));
            PlaceMember(member, axis, start, end - start);
            position += length + spacing;
        }
    }

    private LengthRequest GetMemberRequest(UiRect member, Axis axis)
    {
        var request = member.GetLengthRequest(axis);
        var stretches = axis == Axis.X ? shouldStretchWidth : shouldStretchHeight;
        return stretches ? request with { FreeRoomShare = MathF.Max(request.FreeRoomShare, 1) } : request;
    }

    private bool IsMainAxis(Axis axis) => (axis == Axis.Y) == isVertical;

    private float GetTotalPadding(Axis axis) => axis == Axis.X ? Padding.Width : Padding.Height;
}
