namespace Lampwarren.Game.World;

// Chooses which slots hold a site, and where it lies in its slot.
public sealed partial class FieldSites
{
    // Shares of the slots that hold each kind of site, and share of the dens that are large.
    private const double DenChance = 0.08, DenseCaveChance = 0.2, HouseChance = 0.35, BigDenChance = 0.3;

    private const float MinCellsFromCamp = 40;

    private Rect? PlanSite(int slotX, int slotY)
    {
        // The world is divided into square slots, each with at most one site. Choose the kind, size and position of the site in this slot. Null leaves it
        // empty. Whether the site is really built is decided later.
        var choice = noise.Hash(slotX, slotY, channel: 500);
        var isBigDen = choice < DenChance && noise.Hash(slotX, slotY, channel: 503) < BigDenChance;
        if (isBigDen) return CreateRect(Kind.Den, isBig: true, width: 46, height: 17);
        if (choice < DenChance) return CreateRect(Kind.Den, isBig: false, width: 32, height: 12);
        if (choice < DenChance + DenseCaveChance) return CreateRect(Kind.Dense, isBig: false, width: 15, height: 13);
        if (choice < DenChance + DenseCaveChance + HouseChance) return CreateRect(Kind.House, isBig: false, width: 7, height: 8);
        return null;

        // Chooses a random position in the slot, at least two cells away from the slot's edges. A large den is nearly as wide as the slot, so it has
        // only one possible position: one cell beside the left edge.
        Rect CreateRect(Kind type, bool isBig, int width, int height)
        {
            const int Margin = 2, FreeCells = Grid - 2 * Margin;
            var offsetX = isBig ? 1 : (int)(noise.Hash(slotX, slotY, channel: 501) * (FreeCells - width)) + Margin;
            var offsetY = (int)(noise.Hash(slotX, slotY, channel: 502) * (FreeCells - height)) + Margin;
            return new Rect(type, isBig, slotX * Grid + offsetX, slotY * Grid + offsetY, width, height);
        }
    }

    private bool CanPlaceSite(Rect plan, int slotX, int slotY, out RegionId region)
    {
        var center = new Vector2(plan.X0 + plan.W * 0.5f, plan.Y0 + plan.H * 0.5f);
        region = WorldRegions.At(noise, (int)center.X, (int)center.Y);
        // At least three cells lie between a site and the edge of the world: the outermost one, which is always rock, and two more.
        const int FirstCell = WorldGenerator.WorldMin + 3, EndCell = WorldGenerator.WorldMax - 3;
        // From the centre of a lair, sites keep this distance plus half of their own size.
        const int LairGapCells = 17;
        return plan.X0 >= FirstCell && plan.Y0 >= FirstCell && plan.X0 + plan.W <= EndCell && plan.Y0 + plan.H <= EndCell
            && region != RegionId.Hive // the hive is small and belongs to the boss in its middle
            && Vector2.Distance(center, new(camp.X, camp.Y)) >= MinCellsFromCamp
            && IsFarFromLairs(center, Math.Max(plan.W, plan.H) * 0.5f + LairGapCells)
            && IsFarFromShrineMaps(plan.Cells)
            && HasPriorityOverNeighbours(plan, slotX, slotY); // of two sites that would touch, only one is built
    }

    private static bool IsFarFromLairs(Vector2 center, float distance)
    {
        foreach (var lair in FieldLairs.All)
            if (Vector2.Distance(center, new(lair.X, lair.Y)) < distance) return false;
        return true;
    }

    private static bool IsFarFromShrineMaps(CellRect site)
    {
        // Generated sites keep away from these places, which were all drawn by hand.
        const int MinDistanceCells = 3;
        if (Array.Exists(FieldShrineMaps.Shrines, IsNear) || Array.Exists(FieldShrineMaps.Frosts, IsNear)
            || Array.Exists(FieldShrineMaps.Altars, IsNear) || IsNear(FieldShrineMaps.HellPlaza)) return false;
        foreach (var hell in FieldShrineMaps.HellSites)
            if (site.IsCloserThan(MinDistanceCells, new(hell.X0, hell.Y0, hell.W, hell.H))) return false;
        // Three cells stay free to the left of the fort and below it, but only two on its other sides. This must not change, because it would change
        // the caves of existing saves.
        var isNearFort = site.X <= FieldShrineMaps.FortX1 + 2 && site.X + site.Width > FieldShrineMaps.FortX0 - 3
            && site.Y <= FieldShrineMaps.FortY1 + 2 && site.Y + site.Height > FieldShrineMaps.FortY0 - 3;
        return !isNearFort;

        bool IsNear(FieldShrineMaps.Map map) => site.IsCloserThan(MinDistanceCells, new(map.X0, map.Y0, map.W, map.H));
    }

    private bool HasPriorityOverNeighbours(Rect plan, int slotX, int slotY)
    {
        for (var dy = -1; dy <= 1; dy++)
            for (var dx = -1; dx <= 1; dx++)
            {
                if (dx == 0 && dy == 0) continue;
                if (PlanSite(slotX + dx, slotY + dy) is not { } other || !plan.Cells.IsCloserThan(distance: 2, other.Cells)) continue;
                var (isDen, isOtherDen) = (plan.Type == Kind.Den, other.Type == Kind.Den);
                // (dx, dy) leads from this slot to the other one. The lower slot is the earlier one. In the same row, it is the left one.
                var isThisEarlier = dy > 0 || (dy == 0 && dx > 0);
                // Of two sites that would touch, only one is built: a den rather than another kind, otherwise the one in the earlier slot.
                var wins = isDen == isOtherDen ? isThisEarlier : isDen;
                if (!wins) return false;
            }
        return true;
    }
}
