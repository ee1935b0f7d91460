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
using Cat = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>The save of somebody who did all missions before a given one, and little besides.</summary>
internal static class LaterStart
{
    /// <summary>How far he saw around the ways that he dug.</summary>
    private const int Sight = 6;
    /// <summary>What is usually left over of each wall material, and gems and feathers.</summary>
    private const int Spare = 60, Purse = 10;

    /// <summary>Does it in the field that runs; whoever loads the save finds the camp and all places as they are then.</summary>
    /// <param name="mission">From 0.</param>
    public static void Write(GameField field, int mission)
    {
        var data = UserDataManager.Instance.Data;
        FieldTutorial.Skip(data.Camp);
        data.Camp.Talked = true;
        FairGear.Dress(mission);
        (data.Camp.MissionIndex, data.Camp.MissionCount, data.Camp.MissionReady) = (mission, 0, false);
        foreach (var def in MaterialCatalog.All)
            if (def.Kind == MaterialCatalog.Kind.Wall && CanBreak(def.Key)) Inventory.AddMat(def.Key, Spare);
        (data.Currency.Gem, data.Currency.Feathers) = (Purse, Purse);
        if (data.Camp.Lv >= TrainBalance.PotionLv)
        {
            data.Train.Pots["heal"] = 3;
            TrainBalance.PutPot(0, "heal");
        }
        Lantern(data.Camp);
        Explore(field, data.Camp);
        field.Save!.Write(field);
    }

    private static bool CanBreak(string wall) =>
        WorldRegions.All.Any(r => r.Need <= CraftBalance.WornTier(Cat.Pick) && MaterialCatalog.FromWall(r.WallA) == wall) || wall is "stone";

    /// <summary>Half way he made the first one that is more than a light.</summary>
    private static void Lantern(CampData camp)
    {
        foreach (var id in (string[])[LanternBalance.Basic, camp.Lv < 8 ? LanternBalance.Miner : "rose"])
        {
            LanternBalance.Give(id);
            LanternBalance.Equip(id);
        }
    }

    /// <summary>Digs the ways that he went, to bosses and into regions.</summary>
    private static void Explore(GameField field, CampData camp)
    {
        field.Teleport(field.HomeSpot);
        var ways = new Ways(field);
        field.Save!.Data.MossSeen = camp.Regions.Contains("moss");
        foreach (var region in camp.Regions) Dig(ways.Find((cell, data) => !data.IsSolid && RegionOf(cell) == region));
        foreach (var id in camp.Cleared.Keys)
        {
            BossStory.MarkSeen(id);
            if (FieldLairs.Get(id) is { } lair) Dig(ways.Find((cell, _) => FieldLairs.In(lair, cell.X, cell.Y), lair));
        }

        string RegionOf(Game.Core.CellPos cell) => WorldRegions.Get(field.World!.Generator.RegionAt(cell.X, cell.Y)).Key;

        void Dig(List<Game.Core.CellPos>? way)
        {
            foreach (var (x, y) in way ?? [])
            {
                field.World!.Clear(x, y, out _);
                for (var dy = -Sight; dy <= Sight; dy++)
                    for (var dx = -Sight; dx <= Sight; dx++)
                        if (dx * dx + dy * dy <= Sight * Sight) field.Sight!.MarkSeen(x + dx, y + dy);
            }
        }
    }
}
