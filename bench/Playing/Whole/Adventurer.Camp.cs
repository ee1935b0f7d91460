using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Forge;
using Lampwarren.Game.Camp.Furnace;
using Lampwarren.Game.Camp.Growth;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Controls;
using GearCategory = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Bench.Playing.Whole;

// The camp: the player walks to each station and opens it with the bubble over the hero.
internal sealed partial class Adventurer
{
    /// <summary>A teleport costs one feather. With few feathers the player seldom teleports. The last ones are for when the hero is hurt.</summary>
    private const int FewTeleportsThreshold = 5, TeleportsKeptForEmergency = 2;

    /// <summary>The player digs at most this much more of a material than he needs now.</summary>
    private const int MaxSpareAmountPerMaterial = 100;

    /// <summary>During Mission, the player digs ore for later missions until the player owns EnoughOre, or until EndSeconds of play.</summary>
    private (int Mission, int EnoughOre, double EndSeconds) laterMissionOreLimits;

    private static readonly GearCategory[] ForgeTabs = [GearCategory.Pick, GearCategory.Weapon, GearCategory.Armor];

    /// <summary>Walks to a station and opens its screen. Returns null if that failed this time.</summary>
    private PopupBase? OpenStation(CampSite.Act act, Vector2 at)
    {
        diary.Report($"goes to the station {act} from {walker.Position}");
        if (GetDistanceFromHome(walker.Position) > 150 && Waypoints.Feathers > 0) TeleportHome();
        if (!IsOffered() && !walker.HasFainted) walker.GoTo(at, within: 1.2f, IsOffered);
        // If something blocks the way to the station, walk to random points around the station.
        for (var i = 0; i < 4 && !IsOffered() && !walker.HasFainted; i++) walker.GoTo(at + random.NextPointInDisc() * 1.4f, within: 0.4f, IsOffered);
        driver.Wait(0.6f);
        if (!IsOffered())
        {
            diary.Report($"the bubble at {walker.Position} offers {field.Camp!.CurrentAct()} instead of {act}; field frozen: {Game.Field.GameField.Frozen}");
            return null;
        }
        driver.Tap(SceneTree.SceneRoot.GetInSelfOrChildren<HudAction>()!.button);
        driver.WaitUntil(() => PopupManager.Instance.IsAnyOpen, maxSeconds: 2);
        if (!PopupManager.Instance.IsAnyOpen) diary.Warn($"the bubble of {act} opened nothing");
        return PopupManager.Instance.OpenPopups.LastOrDefault();

        // True when the bubble over the hero opens this station. The camp fire has another bubble when the camp can grow.
        bool IsOffered()
        {
            var offered = field.Camp!.CurrentAct();
            return offered == act || act == CampSite.Act.Camp && offered == CampSite.Act.CampReady;
        }
    }

    private void GrowCamp()
    {
        if (OpenStation(CampSite.Act.Camp, CampSite.FireRangeAt) is not CampPopup fire) return;
        var lv = Save.Camp.Lv;
        driver.Tap(fire.levelButton);
        if (!driver.WaitUntil(() => Save.Camp.Lv > lv, maxSeconds: 3)) diary.Warn("the camp didn't grow");
        driver.CloseScreens();
        // The camp is busy while an animation shows how it grows.
        driver.WaitUntil(() => !field.Camp!.Busy, maxSeconds: 20);
    }

    private static int FurnaceLevel => CampLevels.FurnaceLv(Save.Camp.Lv);

    private static GearCategory GetWantedGearCategory(MissionBalance.Goal goal) => goal.Cat switch
    {
        "pick" => GearCategory.Pick,
        "armor" => GearCategory.Armor,
        _ => GearCategory.Weapon,
    };

    /// <summary>Does one step towards the gear that one of the next missions asks for. Returns false if none can be made yet.</summary>
    private bool TryForgeForComingMission()
    {
        // The player may have to teleport to the materials, and each teleport costs a feather.
        if (FurnaceLevel == 0 || Waypoints.Feathers <= FewTeleportsThreshold) return false;
        for (var i = 1; i < MissionsToPlanAhead; i++)
        {
            if (MissionBalance.Get(Save.Camp.MissionIndex + i)?.Goal is not { Type: "gear" } goal) continue;
            var (category, tier) = (GetWantedGearCategory(goal), goal.N);
            // Only consider the first mission that asks for gear, and only if this gear can be made next.
            if (CraftBalance.NextTier(category) != tier || CraftBalance.Owned(category, tier) > 0) return false;
            if (!CraftBalance.Cost(category, tier).All(c => CanGather(c.Key, c.Value))) return false;
            ForgeNextGear(category, tier);
            return true;
        }
        return false;
    }

    /// <summary>True when the player owns enough of a material, or can get it with his present furnace and pick.</summary>
    private static bool CanGather(string materialKey, int count) => Inventory.Total(materialKey) >= count || MaterialCatalog.Get(materialKey) switch
    {
        { Kind: MaterialCatalog.Kind.Ingot } ingot => ingot.FurnaceLv <= FurnaceLevel && ingot.Tier <= CraftBalance.WornTier(GearCategory.Pick) + 1,
        { Kind: MaterialCatalog.Kind.Wall } => true,
        _ => false,
    };

    /// <summary>Does one step towards the next piece of gear, unless it is better than the wanted tier.</summary>
    private void ForgeNextGear(GearCategory category, int maxTier)
    {
        var next = CraftBalance.NextTier(category);
        if (next > maxTier || !HasMaterialsOrGathersThem(CraftBalance.Cost(category, next))) return;
        if (CraftBalance.Block(category, next) is { } reasonAgainst)
        {
            diary.StopGame($"the forge says: {reasonAgainst}");
            return;
        }
        if (OpenStation(CampSite.Act.Smith, CampSite.SmithAt) is not ForgePopup forge) return;
        driver.Tap(forge.tabs[Array.IndexOf(ForgeTabs, category)]);
        driver.Tap(forge.craftButton);
        // A new piece raises NextTier, except at the highest tier. There, the forge has worked if the materials no longer suffice for another piece.
        var (hasRaisedTier, hasSpentMaterials) = (CraftBalance.NextTier(category) != next, CraftBalance.Block(category, next) != null);
        if (!hasRaisedTier && !hasSpentMaterials) diary.Warn($"the forge made no {category} {next}");
        driver.Tap(forge.reveal.skipArea);
        driver.Wait(0.5f);
        driver.Tap(forge.equipButton.Object.IsActiveInScene ? forge.equipButton : forge.confirmButton);
        driver.CloseScreens();
        if (CraftBalance.WornTier(category) < next) diary.Warn($"he doesn't wear {category} {next}");
    }

    /// <summary>Digs for everything that the player will need, while he is on his way and before he goes home. Returns true when he dug.</summary>
    private bool TryDigForMaterialsOnTheWay(Dictionary<string, int> materials)
    {
        if (field.InCampArea(walker.Position)) return false;
        foreach (var key in PrependIngotOfFarRegion(materials.Keys))
        {
            var dug = GetRawMaterial(key);
            if (GetAmountToDigInThisRegion(key, materials.GetValueOrDefault(key)) <= 0 || Inventory.MatRoom(dug) <= 0) continue;
            DigFor(dug);
            return true;
        }
        return false;
    }

    /// <summary>Returns how much to dig now. If the player has enough and this region has the material, he also digs for the next missions.</summary>
    private int GetAmountToDigInThisRegion(string materialKey, int wantedAmount)
    {
        var missing = GetMissingRawMaterialCount(materialKey, wantedAmount);
        var digsForNextMissions = missing is <= 0 and > -MaxSpareAmountPerMaterial && IsFoundInThisRegion(GetRawMaterial(materialKey));
        return digsForNextMissions ? GetMissingRawMaterialCount(materialKey, GetAmountNeededForMissions(materialKey)) : missing;
    }

    private IEnumerable<string> PrependIngotOfFarRegion(IEnumerable<string> materialKeys)
    {
        // With few feathers, the player can't soon return to a far region. So the region's ore comes first, even if materialKeys lacks its ingot.
        var isFar = GetDistanceFromHome(walker.Position) > NearCampRadiusCells;
        if (!isFar || Waypoints.Feathers > FewTeleportsThreshold || MaterialCatalog.Ore(field.Region.OreOuter) is not { } ore) return materialKeys;
        var ingotOfRegion = MaterialCatalog.IngotPrefix + ore.Key;
        return materialKeys.Where(key => key != ingotOfRegion).Prepend(ingotOfRegion);
    }

    private bool IsFoundInThisRegion(string materialKey) =>
        IsFromWallsOfThisRegion(materialKey) || materialKey == MaterialCatalog.Ore(field.Region.OreOuter)?.Key
            || materialKey == MaterialCatalog.Ore(field.Region.OreDeep)?.Key;

    private bool IsFromWallsOfThisRegion(string materialKey) =>
        materialKey == MaterialCatalog.FromWall(field.Region.WallA) || materialKey == MaterialCatalog.FromWall(field.Region.WallB);

    /// <summary>In a far region, digs ore for later missions. He does this for a limited time in each mission. Returns true when he dug.</summary>
    private bool TryDigOreForLaterMissions()
    {
        const int MaxSecondsPerMission = 90;
        if (MaterialCatalog.Ore(field.Region.OreOuter) is not { } ore || GetDistanceFromHome(walker.Position) < NearCampRadiusCells) return false;
        var (owned, ingot, mission) = (Inventory.Total(ore.Key), MaterialCatalog.IngotPrefix + ore.Key, Save.Camp.MissionIndex);
        if (laterMissionOreLimits.Mission != mission)
            laterMissionOreLimits = (mission, EnoughOre: owned + MaxSpareAmountPerMaterial, EndSeconds: driver.SecondsPlayed + MaxSecondsPerMission);
        if (owned >= laterMissionOreLimits.EnoughOre || driver.SecondsPlayed > laterMissionOreLimits.EndSeconds) return false;
        var ingotsNeededLater = GetAmountNeededForMissions(ingot, missionCount: 2 * MissionsToPlanAhead);
        if (GetMissingRawMaterialCount(ingot, ingotsNeededLater) <= 0 || Inventory.MatRoom(ore.Key) <= 0) return false;
        // Don't teleport, because ore for later isn't worth a feather.
        DigFor(ore.Key, onFoot: true);
        return true;
    }

    /// <summary>Returns how much the player still has to dig, for ingots how much ore. Negative if he has more than enough, 0 if it can't be dug.</summary>
    private static int GetMissingRawMaterialCount(string materialKey, int wantedAmount)
    {
        var material = MaterialCatalog.Get(materialKey)!;
        var (missing, orePerIngot) = (wantedAmount - Inventory.Total(materialKey), material.Ratio);
        return material.Kind switch
        {
            MaterialCatalog.Kind.Ingot => (missing - GetAmountInFurnace(materialKey)) * orePerIngot - Inventory.Total(GetRawMaterial(materialKey)),
            MaterialCatalog.Kind.Wall => missing,
            _ => 0,
        };
    }

    /// <summary>Returns the ore of an ingot. Other materials are dug as they are.</summary>
    private static string GetRawMaterial(string materialKey) =>
        MaterialCatalog.Get(materialKey)!.Kind == MaterialCatalog.Kind.Ingot ? materialKey[MaterialCatalog.IngotPrefix.Length..] : materialKey;

    private static int GetAmountInFurnace(string ingot) => Save.Camp.Furnace.Sum(job => job?.Ingot == ingot ? job.Count : 0);

    /// <summary>Does one step towards more ingots: digs, fills the furnace, takes ingots out, or waits.</summary>
    private void WorkTowardsIngots(string ingot, int missingCount)
    {
        var (ore, orePerIngot, jobs) = (GetRawMaterial(ingot), MaterialCatalog.Get(ingot)!.Ratio, Save.Camp.Furnace);
        var ingotsToMake = missingCount - GetAmountInFurnace(ingot);
        var nextLoad = Math.Min(ingotsToMake, FurnacePopup.MaxQty);
        // Outside the camp the player digs for all missing ingots at once, in the camp for one load of the furnace.
        var ingotsToDigFor = field.InCampArea(walker.Position) ? nextLoad : ingotsToMake;
        var needsMoreOre = nextLoad > 0 && Inventory.Total(ore) < ingotsToDigFor * orePerIngot;
        if (needsMoreOre && Inventory.MatRoom(ore) > 0)
        {
            DigFor(ore);
            return;
        }
        // If the bag is too full for more ore, smelting what the player has makes room.
        if (needsMoreOre) nextLoad = Math.Min(nextLoad, Inventory.Total(ore) / orePerIngot);
        if (nextLoad <= 0 && !jobs.Exists(IsWorthFetching))
        {
            // There is nothing to smelt and nothing worth fetching, so the player waits for the last job.
            SecondsUntilFurnaceIsReady = jobs.Where(job => job?.Ingot == ingot).Max(GetSecondsUntilJobIsDone) + 1;
            return;
        }
        EmptyAndRefillFurnace(ingot, nextLoad);

        // True when a job is finished, or when it has made all ingots that are missing.
        bool IsWorthFetching(SmeltJob? job)
        {
            var finishedIngots = FurnacePopup.Done(job);
            return finishedIngots > 0 && finishedIngots >= Math.Min(job!.Count, missingCount);
        }
    }

    /// <summary>Goes to the furnace, takes out all finished ingots, and starts to make new ones if their number is positive.</summary>
    private void EmptyAndRefillFurnace(string ingot, int newIngots)
    {
        if (OpenStation(CampSite.Act.Furnace, CampSite.FurnaceAt) is not FurnacePopup furnace) return;
        var (jobs, slots) = (Save.Camp.Furnace, furnace.slots.Object.Children);
        for (var i = 0; i < jobs.Count; i++)
            if (FurnacePopup.Done(jobs[i]) > 0) driver.Tap(slots[i].Require<SmeltSlot>());
        if (newIngots > 0) StartOneSmeltJob(furnace, ingot, newIngots);
        driver.CloseScreens();
    }

    /// <summary>Starts one job in the open furnace, for a part of these ingots. At his next visits the player starts jobs for the others.</summary>
    private void StartOneSmeltJob(FurnacePopup furnace, string ingot, int totalIngots)
    {
        var jobs = Save.Camp.Furnace;
        var jobsBefore = jobs.Count(job => job != null);
        // Divide the ingots among all free slots and round up, because jobs that run at the same time are quicker.
        var freeSlots = Math.Max(1, Save.Camp.FurnaceSlots - jobsBefore);
        var count = (totalIngots - 1) / freeSlots + 1;
        var ingots = MaterialCatalog.All.Where(m => m.Kind == MaterialCatalog.Kind.Ingot).ToList();
        driver.Tap(furnace.ingots.Object.Children[ingots.FindIndex(m => m.Key == ingot)].Require<IngotCell>());
        // The furnace suggests the largest amount.
        for (var i = 0; i < 99 && int.Parse(furnace.qtyText.Text) > count; i++) driver.Tap(furnace.minusButton);
        driver.Tap(furnace.goButton);
        if (jobs.Count(job => job != null) > jobsBefore) return;
        // If the furnace was full, come back when the first job is done.
        if (jobsBefore >= Save.Camp.FurnaceSlots) SecondsUntilFurnaceIsReady = jobs.Where(job => job != null).Min(GetSecondsUntilJobIsDone) + 1;
        else diary.Warn($"the furnace took no {GetRawMaterial(ingot)}");
    }

    private static double GetSecondsUntilJobIsDone(SmeltJob? job) => job!.Seconds * job.Count - (Inventory.NowMs - job.StartUtc) / 1000;

    /// <summary>Puts materials that the next missions don't ask for into the storage. Returns false if there is nothing to do.</summary>
    private bool TryStoreSpareMaterials()
    {
        if (CampStorage.CountUsedCells() >= CampStorage.Capacity) return false;
        var spare = Save.Inventory.Mats.Where(m => m.Value > 0 && GetAmountNeededForMissions(m.Key) == 0).Select(m => m.Key).ToList();
        if (spare.Count == 0) return false;
        // If something interrupts him on the way, return true as well: time has passed, so he decides again what is most urgent.
        if (OpenStation(CampSite.Act.Store, CampSite.StoreAt) is not StoragePopup store) return true;
        foreach (var key in spare) TapMaterialCell(store.bagGrid, key);
        driver.CloseScreens();
        return true;
    }

    private void TakeFromStorage(string materialKey)
    {
        if (OpenStation(CampSite.Act.Store, CampSite.StoreAt) is not StoragePopup store) return;
        TapMaterialCell(store.storeGrid, materialKey);
        driver.CloseScreens();
    }

    private void TapMaterialCell(SceneObject grid, string materialKey)
    {
        // Recognise the cell by its icon.
        var look = PixelUi.MatSprite(materialKey);
        var cell = grid.Children.Select(c => c.Get<BagCell>()).FirstOrDefault(c => c is { Object.IsActiveInScene: true } && c.icon.Sprite == look);
        if (cell != null) driver.Tap(cell);
    }
}
