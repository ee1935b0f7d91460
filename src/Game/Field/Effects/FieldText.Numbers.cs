using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Field.Effects;

// Numbers, for example those of damage. Each starts as near to the wanted position as it can without covering anything.
public sealed partial class FieldText
{
    /// <summary>Text size at which each pixel of a digit is one design pixel wide.</summary>
    private const float SmallestDigitFontSize = 13;

    /// <summary>Smallest gap between two numbers. Any closer, they would look like one number.</summary>
    private const int MinNumberGapInDigitPx = 4;

    /// <summary>How many steps to each side are searched for free room for a number. A step is a quarter of the number's width.</summary>
    private const int MaxSidewaysSearchSteps = 12;

    /// <summary>A new number avoids health bars and other reserved areas only up to this distance from its wanted position.</summary>
    private const float ObstacleSearchDistanceCells = 4;

    private readonly List<Rect> blockedAreas = [];
    private List<Rect> reservedAreas = [], newReservedAreas = [];

    /// <summary>Keeps numbers away from an area in this frame, for example from a health bar. Other texts may cover it. In world units.</summary>
    public static void KeepNumbersAway(in Rect area) => Instance?.newReservedAreas.Add(area);

    private static void UpdateNumber(Item item, float extraScale, float alpha)
    {
        var number = item.Number;
        number.CellsPerDigitPx = GetCellsPerDigitPx(item, extraScale);
        number.Color = number.Color.WithAlpha(alpha);
        var shiftOffHero = HeroBounds.GetShortestShiftOffHero(number.LocalBounds.Move(item.Body.WorldPosition));
        item.Body.WorldPosition += shiftOffHero;
        // Keep the shift for the next frames only when the number has its final size. While it pops up, it is larger and moves too far.
        if (extraScale == 0) item.StartPosition += shiftOffHero;
    }

    /// <summary>Returns the size of a digit's pixel: always a whole number of design pixels, also while the number pops up.</summary>
    private static float GetCellsPerDigitPx(Item item, float extraScale) =>
        MathF.Round(item.Size / SmallestDigitFontSize * (1 + extraScale)) * CellsPerDesignPx;

    /// <summary>Moves a new number to the nearest position where it covers nothing while it rises.</summary>
    private void MoveToFreePosition(Item item)
    {
        var number = item.Number;
        number.CellsPerDigitPx = GetCellsPerDigitPx(item, extraScale: 0);
        item.ReservedArea = Rect.Around(default, number.LocalBounds.Size + new Vector2(MinNumberGapInDigitPx * number.CellsPerDigitPx, 0));
        CollectBlockedAreas(item);
        var area = item.ReservedArea.Move(item.StartPosition);
        // Try columns to the left and right, and take the nearest free position.
        var nearestOffset = new Vector2(0, float.MaxValue); // No free position is known yet.
        for (var i = 0; i <= 2 * MaxSidewaysSearchSteps; i++)
        {
            // From the middle outwards: 0, 1, -1, 2, -2 … steps to the side.
            var step = i % 2 == 1 ? (i + 1) / 2 : -i / 2;
            var sidewaysOffset = step * area.Width / 4;
            nearestOffset = FindFreeOffsetInColumn(area, sidewaysOffset, searchesUpwards: true, nearestOffset);
            nearestOffset = FindFreeOffsetInColumn(area, sidewaysOffset, searchesUpwards: false, nearestOffset);
        }
        item.StartPosition += nearestOffset;
    }

    /// <summary>Searches one column, above or below the area of a number, for a free offset. Returns nearestSoFar if that is nearer.</summary>
    private Vector2 FindFreeOffsetInColumn(in Rect area, float sidewaysOffset, bool searchesUpwards, Vector2 nearestSoFar)
    {
        // Move the area up or down past everything that it would cover. Give up as soon as it is farther away than the nearest offset so far.
        var offset = new Vector2(sidewaysOffset, 0);
        while (GetSquaredDistance(offset) < GetSquaredDistance(nearestSoFar))
        {
            if (FindOverlappedArea(area.Move(offset).Grow(-OverlayLayout.OverlapToleranceCells)) is not { } blocked) return offset;
            offset.Y = searchesUpwards ? blocked.Top - area.Bottom : blocked.Bottom - area.Top;
        }
        return nearestSoFar;

        // The number rises by RisePx. Measure the distance to where it will be halfway up.
        static float GetSquaredDistance(Vector2 startOffset) => (startOffset + new Vector2(0, RisePx / 2 * CellsPerDesignPx)).LengthSquared();
    }

    private Rect? FindOverlappedArea(in Rect box)
    {
        foreach (ref readonly var blocked in CollectionsMarshal.AsSpan(blockedAreas))
            if (blocked.Overlaps(box)) return blocked;
        return null;
    }

    /// <summary>Collects the areas in which a new number would cover something on its way up.</summary>
    private void CollectBlockedAreas(Item newNumber)
    {
        // OverlayLayout knows the areas of the HUD and of texts. reservedAreas are those of health bars and other marks of monsters.
        var rise = RisePx * CellsPerDesignPx;
        var searchArea = Rect.Around(newNumber.StartPosition, new Vector2(2 * ObstacleSearchDistanceCells));
        blockedAreas.Clear();
        OverlayLayout.AddReservedAreasTo(blockedAreas);
        foreach (ref readonly var reserved in CollectionsMarshal.AsSpan(reservedAreas))
            if (reserved.Overlaps(searchArea)) blockedAreas.Add(reserved);
        if (HeroBounds.WorldAreaToKeepUncovered is { IsEmpty: false } hero) blockedAreas.Add(hero);
        // A number that starts just below a blocked area would rise into it, so extend every area downwards by the height of the rise.
        foreach (ref var area in CollectionsMarshal.AsSpan(blockedAreas)) area = area with { Y = area.Y - rise, Height = area.Height + rise };
        foreach (var oldNumber in items)
        {
            // The player has already read numbers that are fading.
            var isReadable = oldNumber.Number.IsEnabled && oldNumber.SecondsShown <= FadeStartShare * oldNumber.Lifetime;
            if (isReadable) blockedAreas.Add(GetStartAreaBlockedByOldNumber(oldNumber, newNumber, rise));
        }
    }

    /// <summary>Returns the area in which a new number must not start, because it would meet an old one while both rise.</summary>
    private static Rect GetStartAreaBlockedByOldNumber(Item oldNumber, Item newNumber, float rise)
    {
        var area = oldNumber.ReservedArea.Move(oldNumber.StartPosition + new Vector2(0, oldNumber.SecondsShown / oldNumber.Lifetime * rise));
        // Both rise until one disappears, but not equally fast. Block every position that the old number passes relative to the new one.
        var sharedTime = MathF.Min(oldNumber.Lifetime - oldNumber.SecondsShown, newNumber.Lifetime);
        var (oldRiseShare, newRiseShare) = (sharedTime / oldNumber.Lifetime, sharedTime / newNumber.Lifetime);
        return area.Union(area.Move(new(0, (oldRiseShare - newRiseShare) * rise)));
    }
}
