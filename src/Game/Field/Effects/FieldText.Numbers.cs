using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Field.Effects;

// Numbers, for example those of damage. Each starts as near to its own position as it can without covering anything.
public sealed partial class FieldText
{
    /// <summary>Text size at which each pixel of a digit is one design pixel wide.</summary>
    private const float FontSizePerDigitPixel = 13;

    /// <summary>Smallest gap between two numbers, in pixels of the digits. Any closer, they would look like one number.</summary>
    private const int MinGapInDigitPixels = 4;

    /// <summary>How many steps to each side are searched for free room for a number. A step is a quarter of the number's width.</summary>
    private const int MaxSidewaysSteps = 12;

    /// <summary>Only reserved areas within this distance are in a number's way. In cells.</summary>
    private const float ObstacleSearchDistanceCells = 4;

    private readonly List<Rect> blockedAreas = [];
    private List<Rect> reservedAreas = [], newReservedAreas = [];

    /// <summary>
    /// Keeps numbers away from an area in this frame, for example from a health bar or the "!" over a monster. Other texts may cover it.
    /// </summary>
    /// <param name="area">In world units.</param>
    public static void KeepNumbersAway(in Rect area) => Instance?.newReservedAreas.Add(area);

    private static void UpdateNumber(Item item, float extraScale, float alpha)
    {
        var number = item.Number;
        number.PixelSize = GetDigitPixelSize(item, extraScale);
        number.Color = number.Color.WithAlpha(alpha);
        var aside = HeroVisibleArea.GetShortestShift(number.LocalBounds.Move(item.Body.WorldPosition));
        item.Body.WorldPosition += aside;
        // A number that is still popping up returns to its position when the hero has left. Later, it stays where he has pushed it.
        var hasPoppedUp = extraScale == 0;
        if (hasPoppedUp) item.StartPosition += aside;
    }

    /// <summary>Returns the size of a digit's pixel. It's always a whole number of design pixels, also while the number pops up.</summary>
    private static float GetDigitPixelSize(Item item, float extraScale) =>
        MathF.Round(item.Size / FontSizePerDigitPixel * (1 + extraScale)) * UnitsPerPx;

    /// <summary>Moves a new number to the nearest position where it covers nothing.</summary>
    private void MoveToFreePosition(Item item)
    {
        var number = item.Number;
        number.PixelSize = GetDigitPixelSize(item, 0);
        item.ReservedArea = Rect.Around(default, number.LocalBounds.Size + new Vector2(MinGapInDigitPixels * number.PixelSize, 0));
        CollectBlockedAreas(item);
        var area = item.ReservedArea.Move(item.StartPosition);
        // The number rises, so distances are measured from the middle of its way up.
        var halfRise = new Vector2(0, RisePx / 2 * UnitsPerPx);
        // This value is always replaced, because there is a free position somewhere above.
        var smallestOffset = new Vector2(0, float.MaxValue);
        for (var i = 0; i <= 2 * MaxSidewaysSteps; i++)
        {
            // Search from the middle outwards: 0, 1, -1, 2, -2 … steps to the side.
            var step = i % 2 == 1 ? (i + 1) / 2 : -i / 2;
            smallestOffset = FindSmallerOffset(area, step * area.Width / 4, isUpwards: true, halfRise, smallestOffset);
            smallestOffset = FindSmallerOffset(area, step * area.Width / 4, isUpwards: false, halfRise, smallestOffset);
        }
        item.StartPosition += smallestOffset;
    }

    /// <summary>
    /// Moves an area up or down past everything that it would cover, and returns its offset. Returns <paramref name="smallestOffset"/> as soon
    /// as the area is farther away than that.
    /// </summary>
    /// <param name="area">The area of a number.</param>
    /// <param name="offsetX">Offset to the side. It doesn't change.</param>
    /// <param name="isUpwards">True to search above the area, false to search below.</param>
    /// <param name="halfRise">Half of the way that the number will rise. Distances are measured from there.</param>
    /// <param name="smallestOffset">The smallest offset that was found before.</param>
    private Vector2 FindSmallerOffset(in Rect area, float offsetX, bool isUpwards, Vector2 halfRise, Vector2 smallestOffset)
    {
        var offset = new Vector2(offsetX, 0);
        while ((offset + halfRise).LengthSquared() < (smallestOffset + halfRise).LengthSquared())
        {
            if (FindOverlappedArea(area.Move(offset).Grow(-OverlayLayout.OverlapTolerance)) is not { } blocked) return offset;
            offset.Y = isUpwards ? blocked.Top - area.Bottom : blocked.Bottom - area.Top;
        }
        return smallestOffset;
    }

    /// <summary>Returns a blocked area that a box overlaps, or null if the box is free.</summary>
    private Rect? FindOverlappedArea(in Rect box)
    {
        foreach (ref readonly var blocked in CollectionsMarshal.AsSpan(blockedAreas))
            if (blocked.Overlaps(box)) return blocked;
        return null;
    }

    /// <summary>Collects the areas in which a new number would cover something on its way up.</summary>
    private void CollectBlockedAreas(Item item)
    {
        var rise = RisePx * UnitsPerPx;
        var searchArea = Rect.Around(item.StartPosition, new Vector2(2 * ObstacleSearchDistanceCells));
        blockedAreas.Clear();
        OverlayLayout.AddReservedAreasTo(blockedAreas);
        foreach (ref readonly var reserved in CollectionsMarshal.AsSpan(reservedAreas))
            if (reserved.Overlaps(searchArea)) blockedAreas.Add(reserved);
        if (HeroVisibleArea.Area is { IsEmpty: false } hero) blockedAreas.Add(hero);
        // A number that starts below one of these would rise into it, so the space below is blocked as well.
        foreach (ref var area in CollectionsMarshal.AsSpan(blockedAreas)) area = area with { Y = area.Y - rise, Height = area.Height + rise };
        foreach (var other in items)
        {
            // The player has already read numbers that are fading.
            if (!other.Number.IsEnabled || other.Age > FadeStartShare * other.Lifetime) continue;
            var area = other.ReservedArea.Move(other.StartPosition + new Vector2(0, other.Age / other.Lifetime * rise));
            // The other number may rise faster or slower. Block all positions that it will have relative to the new one while both are visible.
            var sharedTime = MathF.Min(other.Lifetime - other.Age, item.Lifetime);
            var additionalRise = (sharedTime / other.Lifetime - sharedTime / item.Lifetime) * rise;
            blockedAreas.Add(area.Union(area.Move(new(0, additionalRise))));
        }
    }
}
