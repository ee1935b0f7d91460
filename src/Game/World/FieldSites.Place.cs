namespace Lampwarren.Game.World;

// Chooses which slots hold a site, and where it lies in its slot.
public sealed partial class FieldSites
{
    /// <summary>Share of the slots that hold a den.</summary>
    private const double DenChance = 0.08;
    /// <summary>Share of the slots that hold a dense cave.</summary>
    private const double DenseChance = 0.2;
    /// <summary>Share of the slots that hold a house.</summary>
    private const double HouseChance = 0.35;
    /// <summary>Share of the dens that are large.</summary>
    private const double BigDenChance = 0.3;
    /// <summary>Sites lie at least this many cells from the camp.</summary>
    private const float MinCampDistanceCells = 40;

    /// <summary>Returns what the slot would hold if nothing else were in the way, or null for an empty slot.</summary>
    private Rect? ChooseRect(int slotX, int slotY)
    {
        var choice = noise.Hash(slotX, slotY, 500);
        if (choice < DenChance)
        {
            return noise.Hash(slotX, slotY, 503) < BigDenChance
                ? CreateRect(Kind.Den, true, 46, 17)
                : CreateRect(Kind.Den, false, 32, 12);
        }
        if (choice < DenChance + DenseChance) return CreateRect(Kind.Dense, false, 15, 13);
        if (choice < DenChance + DenseChance + HouseChance) return CreateRect(Kind.House, false, 7, 8);
        return null;

        // Chooses a random position at which the site fits into the slot.
        Rect CreateRect(Kind type, bool big, int w, int h) => new(type, big,
            slotX * Grid + (big ? 1 : (int)(noise.Hash(slotX, slotY, 501) * (44 - w)) + 2),
            slotY * Grid + (int)(noise.Hash(slotX, slotY, 502) * (44 - h)) + 2, w, h);
    }

    private bool IsAcceptable(Rect rect, int slotX, int slotY, out RegionId region)
    {
        var center = new Vector2(rect.X0 + rect.W * 0.5f, rect.Y0 + rect.H * 0.5f);
        region = WorldRegions.At(noise, (int)center.X, (int)center.Y);

        // Sites lie at least two cells inside the edge of the world, and their own half size + 17 cells from the centres of lairs.
        return rect.X0 >= 503 && rect.Y0 >= 503 && rect.X0 + rect.W <= 1497 && rect.Y0 + rect.H <= 1497
            && region != RegionId.Hive
            && Vector2.Distance(center, new(camp.X, camp.Y)) >= MinCampDistanceCells
            && IsFarFromLairs(center, Math.Max(rect.W, rect.H) * 0.5f + 9 + 8)
            && IsFarFromMaps(rect.Cells)
            && HasPriorityOverNeighbours(rect, slotX, slotY);
    }

    private static bool IsFarFromLairs(Vector2 center, float distance)
    {
        foreach (var lair in FieldLairs.All)
            if (Vector2.Distance(center, new(lair.X, lair.Y)) < distance) return false;
        return true;
    }

    private static bool IsFarFromMaps(CellRect site)
    {
        if (Array.Exists(FieldShrineMaps.Shrines, IsNear) || Array.Exists(FieldShrineMaps.Frosts, IsNear)
            || Array.Exists(FieldShrineMaps.Altars, IsNear) || IsNear(FieldShrineMaps.HellPlaza)) return false;
        foreach (var hell in FieldShrineMaps.HellSites)
            if (site.IsCloserThan(3, new(hell.X0, hell.Y0, hell.W, hell.H))) return false;

        var nearFort = site.X <= FieldShrineMaps.FortX1 + 2 && site.X + site.Width > FieldShrineMaps.FortX0 - 3
            && site.Y <= FieldShrineMaps.FortY1 + 2 && site.Y + site.Height > FieldShrineMaps.FortY0 - 3;
        return !nearFort;

        bool IsNear(FieldShrineMaps.Map map) => site.IsCloserThan(3, new(map.X0, map.Y0, map.W, map.H));
    }

    // Of two sites that would touch, only one is built: a den rather than another kind, otherwise the one of the earlier slot.
    private bool HasPriorityOverNeighbours(Rect rect, int slotX, int slotY)
    {
        for (var dy = -1; dy <= 1; dy++)
            for (var dx = -1; dx <= 1; dx++)
            {
                if (dx == 0 && dy == 0) continue;
                if (ChooseRect(slotX + dx, slotY + dy) is not { } other || !rect.Cells.IsCloserThan(2, other.Cells)) continue;
                bool den = rect.Type == Kind.Den, otherDen = other.Type == Kind.Den;
                var earlier = dy > 0 || (dy == 0 && dx > 0);
                if (!(den == otherDen ? earlier : den)) return false;
            }
        return true;
    }
}
