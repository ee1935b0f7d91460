using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;
using GearCategory = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>Turns a new save into that of a player who has done all missions before a given one and little else.</summary>
internal static class MissionSkip
{
    /// <summary>How far the player saw around the paths that he dug. In cells.</summary>
    private const int SightRadiusCells = 6;
    private const int GivenCountPerMaterial = 60;
    private const int GivenGemAndFeatherCount = 10;
    private const int GivenPotionCount = 3;

    /// <summary>Changes the present save and the open field. The camp and the places only match after the game has loaded the save again.</summary>
    public static void SkipToMission(GameField field, int missionIndex)
    {
        var data = UserDataManager.Instance.Data;
        FieldTutorial.MarkAllAsDone(data.Camp);
        // The player has already talked to the smith.
        data.Camp.Talked = true;
        MissionGear.GiveGearForMission(missionIndex);
        (data.Camp.MissionIndex, data.Camp.MissionCount, data.Camp.MissionReady) = (missionIndex, 0, false);
        foreach (var def in MaterialCatalog.All)
            if (def.Kind == MaterialCatalog.Kind.Wall && CanBreak(def.Key)) Inventory.AddMat(def.Key, GivenCountPerMaterial);
        (data.Currency.Gem, data.Currency.Feathers) = (GivenGemAndFeatherCount, GivenGemAndFeatherCount);
        if (data.Camp.Lv >= TrainBalance.PotionLv)
        {
            data.Train.Pots["heal"] = GivenPotionCount;
            TrainBalance.PutPot(slot: 0, "heal");
        }
        GiveLanterns(data.Camp);
        DigPathsToKnownPlaces(field, data.Camp);
        field.Save!.Write(field);
    }

    private static bool CanBreak(string wall) =>
        WorldRegions.All.Any(r => r.Need <= CraftBalance.WornTier(GearCategory.Pick) && MaterialCatalog.FromWall(r.WallA) == wall) || wall is "stone";

    /// <summary>Gives the player the basic lantern and a better one, which he carries.</summary>
    private static void GiveLanterns(CampData camp)
    {
        foreach (var id in (string[])[LanternBalance.Basic, camp.Lv < 8 ? LanternBalance.MinerLanternId : "rose"])
        {
            LanternBalance.Give(id);
            LanternBalance.Equip(id);
        }
    }

    private static void DigPathsToKnownPlaces(GameField field, CampData camp)
    {
        field.Teleport(field.HomeSpot);
        var ways = new PathFinder(field);
        // A player who has been in the moss forest sees where its shrines are.
        field.Save!.Data.MossSeen = camp.Regions.Contains("moss");
        foreach (var region in camp.Regions) Dig(ways.FindPath((cell, data) => !data.IsSolid && GetRegion(cell) == region));
        foreach (var id in camp.Cleared.Keys)
        {
            BossStory.MarkSeen(id);
            // The way to a boss ends in his lair, and may enter no other one.
            if (FieldLairs.Get(id) is { } lair) Dig(ways.FindPath((cell, _) => FieldLairs.In(lair, cell.X, cell.Y), allowedLair: lair));
        }

        string GetRegion(Game.Core.CellPos cell) => WorldRegions.Get(field.World!.Generator.RegionAt(cell.X, cell.Y)).Key;

        void Dig(List<Game.Core.CellPos>? way)
        {
            foreach (var (x, y) in way ?? [])
            {
                field.World!.Clear(x, y, out _);
                for (var dy = -SightRadiusCells; dy <= SightRadiusCells; dy++)
                    for (var dx = -SightRadiusCells; dx <= SightRadiusCells; dx++)
                        if (dx * dx + dy * dy <= SightRadiusCells * SightRadiusCells) field.Sight!.MarkSeen(x + dx, y + dy);
            }
        }
    }
}
