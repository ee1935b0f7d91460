namespace Lampwarren.Game.World;

// Which slots hold a site, and where in the slot.
public sealed partial class FieldSites
{
    private const double DenRate = 0.08, DenseRate = 0.2, HouseRate = 0.35, BigDenRate = 0.3;
    private const float CampFar = 40;

    private Rect? SiteRect(int gx, int gy)
    {
        var a = noise.Hash(gx, gy, 500);
        if (a < DenRate)
        {
            return noise.Hash(gx, gy, 503) < BigDenRate
                ? Placed(Kind.Den, true, 46, 17)
                : Placed(Kind.Den, false, 32, 12);
        }
        if (a < DenRate + DenseRate) return Placed(Kind.Dense, false, 15, 13);
        if (a < DenRate + DenseRate + HouseRate) return Placed(Kind.House, false, 7, 8);
        return null;

        Rect Placed(Kind type, bool big, int w, int h) => new(type, big,
            gx * Grid + (big ? 1 : (int)(noise.Hash(gx, gy, 501) * (44 - w)) + 2),
            gy * Grid + (int)(noise.Hash(gx, gy, 502) * (44 - h)) + 2, w, h);
    }

    private bool Accept(Rect r, int gx, int gy, out RegionId region)
    {
        var center = new Vector2(r.X0 + r.W * 0.5f, r.Y0 + r.H * 0.5f);
        region = WorldRegions.At(noise, (int)center.X, (int)center.Y);

        return r.X0 >= 503 && r.Y0 >= 503 && r.X0 + r.W <= 1497 && r.Y0 + r.H <= 1497
            && region != RegionId.Hive
            && Vector2.Distance(center, new(camp.X, camp.Y)) >= CampFar
            && ClearOfLairs(center, Math.Max(r.W, r.H) * 0.5f + 9 + 8)
            && ClearOfMaps(r.Cells)
            && WinsOverNeighbours(r, gx, gy);
    }

    private static bool ClearOfLairs(Vector2 center, float distance)
    {
        foreach (var lair in FieldLairs.All)
            if (Vector2.Distance(center, new(lair.X, lair.Y)) < distance) return false;
        return true;
    }

    private static bool ClearOfMaps(CellRect site)
    {
        if (Array.Exists(FieldShrineMaps.Shrines, Near) || Array.Exists(FieldShrineMaps.Frosts, Near)
            || Array.Exists(FieldShrineMaps.Altars, Near) || Near(FieldShrineMaps.HellPlaza)) return false;
        foreach (var hell in FieldShrineMaps.HellSites)
            if (site.ComesWithin(3, new(hell.X0, hell.Y0, hell.W, hell.H))) return false;

        var nearFort = site.X <= FieldShrineMaps.FortX1 + 2 && site.X + site.W > FieldShrineMaps.FortX0 - 3
            && site.Y <= FieldShrineMaps.FortY1 + 2 && site.Y + site.H > FieldShrineMaps.FortY0 - 3;
        return !nearFort;

        bool Near(FieldShrineMaps.Map map) => site.ComesWithin(3, new(map.X0, map.Y0, map.W, map.H));
    }

    // Of two sites that would touch, a den wins over the others, and among equals the earlier slot.
    private bool WinsOverNeighbours(Rect r, int gx, int gy)
    {
        for (var dy = -1; dy <= 1; dy++)
            for (var dx = -1; dx <= 1; dx++)
            {
                if (dx == 0 && dy == 0) continue;
                if (SiteRect(gx + dx, gy + dy) is not { } other || !r.Cells.ComesWithin(2, other.Cells)) continue;
                bool den = r.Type == Kind.Den, otherDen = other.Type == Kind.Den;
                var earlier = dy > 0 || (dy == 0 && dx > 0);
                if (!(den == otherDen ? earlier : den)) return false;
            }
        return true;
    }
}
