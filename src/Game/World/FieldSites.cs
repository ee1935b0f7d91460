using Lampwarren.Game.Core;

namespace Lampwarren.Game.World;

/// <summary>Generates the small places of the cave: houses, dense caves and dens. The world is a grid of slots, and each slot holds at most one site.</summary>
public sealed partial class FieldSites(WorldNoise noise, CellPos camp)
{
    /// <summary>Width and height of a slot, in cells.</summary>
    public const int Grid = 48;

    // Sites keep away from the edge of the world, so only these slots can hold one.
    private const int FirstSiteSlot = 10, LastSiteSlot = 31, SiteSlotsPerSide = LastSiteSlot - FirstSiteSlot + 1;

    // The sites found so far. A slot without a site contains null, so a second array tells which slots are done.
    private readonly Site?[] sites = new Site?[SiteSlotsPerSide * SiteSlotsPerSide];
    private readonly bool[] isSlotGenerated = new bool[SiteSlotsPerSide * SiteSlotsPerSide];

    public Site? SiteAt(int slotX, int slotY)
    {
        if (slotX < FirstSiteSlot || slotX > LastSiteSlot || slotY < FirstSiteSlot || slotY > LastSiteSlot) return null;
        var i = slotX - FirstSiteSlot + (slotY - FirstSiteSlot) * SiteSlotsPerSide;
        if (!isSlotGenerated[i])
        {
            sites[i] = BuildSite(slotX, slotY);
            isSlotGenerated[i] = true;
        }
        return sites[i];
    }

    public Site? SiteOf(int x, int y)
    {
        // The world is a grid of slots with at most one site each, which SiteAt returns. All sites fit into their slots today. In case larger ones
        // are added, also look into the neighbouring slots, and prefer a den where two sites overlap.
        Site? owner = null;
        int slotX = GetSlotCoordinate(x), slotY = GetSlotCoordinate(y);
        for (var dy = -1; dy <= 1; dy++)
            for (var dx = -1; dx <= 1; dx++)
            {
                if (SiteAt(slotX + dx, slotY + dy) is not { } site || !site.Has(x, y)) continue;
                if (owner == null || site.Type == Kind.Den) owner = site;
            }
        return owner;
    }

    public bool InSite(float x, float y) => SiteOf((int)MathF.Floor(x), (int)MathF.Floor(y)) != null;

    public bool TryCell(int x, int y, out CellData cell)
    {
        cell = default;
        if (SiteOf(x, y) is not { } site) return false;
        // X is the wall around the rooms of a den, and W the wall of a house. Near the camp, the hero can break the walls of a den. Elsewhere they are
        // rock. Every pick breaks planks, because they need tier 0. No pick breaks rock, so it doesn't matter which tier it needs.
        cell = site.At(x, y) switch
        {
            'X' => site.Region == RegionId.Camp
                ? CellData.Wall(WallType.Stone, WorldRegions.Get(RegionId.Camp).Need)
                : CellData.Wall(WallType.Rock, need: 0),
            'W' => CellData.Wall(WallType.Plank, need: 0),
            _ => new CellData { FloorKind = site.Wood ? FloorKind.Wood : FloorKind.Ground },
        };
        return true;
    }

    /// <summary>Fills the list with the sites near an area. They are in the slots that the area touches, and in the slots around them.</summary>
    public void SitesNear(int x0, int y0, int x1, int y1, List<Site> into)
    {
        into.Clear();
        for (var slotY = GetSlotCoordinate(y0) - 1; slotY <= GetSlotCoordinate(y1) + 1; slotY++)
            for (var slotX = GetSlotCoordinate(x0) - 1; slotX <= GetSlotCoordinate(x1) + 1; slotX++)
                if (SiteAt(slotX, slotY) is { } site) into.Add(site);
    }

    private static int GetSlotCoordinate(int cellCoordinate) => (int)Math.Floor(cellCoordinate / (double)Grid);

    private Site? BuildSite(int slotX, int slotY)
    {
        // The world is divided into square slots, each with at most one site.
        if (PlanSite(slotX, slotY) is not { } plan || !CanPlaceSite(plan, slotX, slotY, out var region)) return null;
        var rows = plan.Type switch
        {
            Kind.House => CreateHouseRows(slotX, slotY),
            Kind.Dense => CreateDenseCaveRows(slotX, slotY),
            _ => CreateDenRows(plan),
        };
        return new Site(plan, slotX, slotY, region, rows);
    }
}
