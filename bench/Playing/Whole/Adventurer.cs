using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.Shop;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>
/// A simulated player ("he" in these comments), who knows the missions and does what they ask for. He does one small thing at a time and
/// then decides again what is most urgent. <see cref="HeroWalker"/> walks and fights for him, <see cref="GameDriver"/> taps and plays the frames.
/// </summary>
internal sealed partial class Adventurer
{
    private readonly GameField field;
    private readonly GameDriver driver;
    private readonly HeroWalker walker;
    private readonly Diary diary;
    private readonly Rand random = new(3);

    /// <summary>True when the player has too little health and rests in the camp.</summary>
    private bool needsRest;

    /// <summary>The material for which the player last dug.</summary>
    private string? lastDugMaterial;
    private readonly HashSet<CellPos> unreachableWalls = [];

    public Adventurer(GameField field, GameDriver driver, Diary diary)
    {
        (this.field, this.driver, this.diary) = (field, driver, diary);
        walker = new HeroWalker(field, driver) { OnWalkFrame = DrinkPotionIfHurt };
        // The diary remembers where he has seen elites. Forget the place when the elite is dead.
        Monster.Killed += enemy => diary.SeenElitePositions.Remove(enemy.Home);
        field.HeroHealth!.Fainted += diary.CountFaint;
        // After the hero has fainted, the player learns a skill, so that the hero is stronger in the next fight.
        field.HeroHealth.Fainted += () => diary.SkillsLeftToLearn = Math.Max(diary.SkillsLeftToLearn, 1);
        field.HeroHealth.Hurted += (amount, from) =>
        {
            var enemy = Monster.Active.Where(m => Vector2.Distance(m.Position, from) < 3).MinBy(m => Vector2.Distance(m.Position, from));
            diary.AddDamage(BossFight.Fighting ? "boss" : enemy?.Object.Name ?? $"{field.Region.Key} ground", amount);
        };
    }

    /// <summary>Seconds that the player has to wait for the furnace, because there is nothing else to do.</summary>
    public double SecondsUntilFurnaceIsReady { get; private set; }

    private static UserData Save => UserDataManager.Instance.Data;

    /// <summary>Plays until this time, or until the player can only wait for the furnace. Returns false when all missions are done.</summary>
    public bool PlayAndCheckForMoreMissions(double untilSecondsPlayed)
    {
        while (MissionTracker.Current is { } mission)
        {
            if (driver.SecondsPlayed > untilSecondsPlayed || SecondsUntilFurnaceIsReady > 0) return true;
            var now = driver.SecondsPlayed;
            diary.CheckProgress(now);
            DoMostUrgentTask(mission);
            if (driver.SecondsPlayed > now || SecondsUntilFurnaceIsReady > 0) continue;
            // Let time pass even if the player did nothing, otherwise this would loop for ever.
            diary.Report($"can't go on: {walker.ReasonForFailure}");
            driver.Wait(0.5f);
        }
        return false;
    }

    /// <summary>Does the first task of this list that is possible. Methods that begin with Try return false when there is nothing to do.</summary>
    private void DoMostUrgentTask(MissionBalance.Mission mission)
    {
        RememberElites();
        var health = field.HeroHealth!;
        // He rests with little health, until he has 90 % of it.
        needsRest = needsRest ? health.Hp < health.MaxHp * 0.9f : IsBadlyHurt;
        // Even when he needs rest, the player opens the chest of a boss if it is near.
        var bossChest = Save.Cave.BossChests.Find(c => !needsRest || Vector2.Distance(new(c.X, c.Y), walker.Position) < 25);
        if (TryFollowTutorial()) { }
        else if (health.IsDown) HandleFaintScreen();
        else if (PopupManager.Instance.IsAnyOpen) HandleOpenScreen();
        else if (BossFight.Fighting) FightBoss();
        else if (MissionTracker.Ready) ClaimReward(mission);
        else if (bossChest != null) OpenBossChest(bossChest);
        else if (needsRest) RestInCamp();
        else if (field.LostBag is { Has: true } bag && !diary.HasGivenUpBag(bag.Pos)) FetchLostBag(bag.Pos);
        else if (FindChest() is { } chest) OpenChest(chest);
        else if (IsBagRatherFull() && TryStoreSpareMaterials()) { }
        else if (Inventory.MatCells() >= Inventory.MatSlots && TryDeleteMaterials()) { }
        else if (Inventory.GearRoom <= GearSlotsToKeepFree && TryDeleteSpareStaffToFreeSlot()) { }
        else if (Waypoints.Feathers < FewTeleportsThreshold && ShopPopup.FeatherAdIn == 0) WatchAdForTeleportFeathers();
        else if (ShouldFightForPet()) GoToBoss(BossWithHealingPet, difficulty: 2, isRematch: true);
        else if (TryChangeAccessory() || TryBuySkillOrPotion() || TryGatherForSkill() || TryGetLantern()) { }
        else WorkOnMissionGoal(mission.Goal);
    }

    /// <summary>True when the bag should be emptied into the storage. In the camp this is quickly done, so half a bag is enough there.</summary>
    private bool IsBagRatherFull() => Inventory.MatCells() > (field.InCampArea(walker.Position) ? Inventory.MatSlots / 2 : Inventory.MatSlots - 1);

    private void HandleFaintScreen()
    {
        if (PopupManager.Instance.FindOpen<FaintPopup>() is { } asks) driver.Tap(asks.adButton.Object.IsActiveInScene ? asks.adButton : asks.dropButton);
        else driver.Wait(0.3f);
    }

    /// <summary>Closes a screen that opened by itself, and takes the reward if it offers one.</summary>
    private void HandleOpenScreen()
    {
        if (PopupManager.Instance.FindOpen<BossRewardPopup>() is { } chest)
            driver.Tap(chest.takeButton.Object.IsActiveInScene ? chest.takeButton : chest.adButton);
        else driver.CloseScreens();
    }

    /// <summary>Follows the tutorial: reads its lines and taps what it points to. Returns false if there is nothing to read.</summary>
    private bool TryFollowTutorial()
    {
        if (TutorialView.Instance is { IsAlive: true } guide)
        {
            UiRect? at = null;
            // The tutorial waits for a tap, or its finger points at a button with a ring around it.
            if (guide.tap.Object.IsActiveInScene) at = guide.tap.Area;
            else if (guide.finger.Object.IsActiveInScene) at = guide.ring.Area;
            if (at != null)
            {
                diary.Report($"reads: {guide.body.Text}");
                driver.Tap(at);
                return true;
            }
        }
        if (!GameField.Frozen) return false;
        if (SceneTree.SceneRoot.GetInSelfOrChildren<ComicPlayer>() is { } comic) driver.Tap(comic.Area);
        driver.Wait(0.5f);
        return true;
    }

    private void ClaimReward(MissionBalance.Mission mission)
    {
        var index = Save.Camp.MissionIndex;
        if (HudMission.Panel is { } panel) driver.Tap(panel);
        if (Save.Camp.MissionIndex > index) diary.OnMissionDone(index, mission, driver.SecondsPlayed);
        else driver.Wait(0.5f);
    }

    private void RestInCamp()
    {
        diary.Report($"rests at {walker.Position} with {field.HeroHealth!.Hp} health{diary.DescribeDamage()}");
        if (field.InCampArea(walker.Position)) driver.Wait(2);
        else if (GetDistanceFromHome(walker.Position) > 70 && Waypoints.Feathers > 0) TeleportHome();
        else if (!walker.GoTo(field.HomeSpot, within: 1.2f, shouldStop: () => MissionTracker.Ready))
            diary.Report($"can't get to the camp to rest: {walker.ReasonForFailure}");
    }

    private void FetchLostBag(Vector2 bag)
    {
        diary.Report($"fetches the lost bag at {bag}");
        if (walker.GoTo(bag, within: 0.8f)) walker.StepOnto(bag);
        driver.Wait(0.5f);
        if (field.LostBag!.Has && field.LostBag.Pos == bag && !walker.HasFainted)
        {
            diary.CountFailedTripToBag(bag);
            diary.Report($"didn't get the lost bag: {walker.ReasonForFailure}");
        }
    }

    private void OpenBossChest(BossChestSave chest)
    {
        var lair = FieldLairs.Get(chest.Id);
        diary.Report($"goes to the chest of {chest.Id} at {chest.X} {chest.Y} from {walker.Position}");
        walker.GoToNearest((cell, data) => !data.IsSolid && Monster.FlatDistance(cell.Center, new(chest.X, chest.Y)) < 0.95f, lair);
        walker.StepOnto(new(chest.X, chest.Y));
        driver.WaitUntil(() => PopupManager.Instance.IsAnyOpen, maxSeconds: 3);
    }

    private void WorkOnMissionGoal(MissionBalance.Goal goal)
    {
        // Altars and spirits are far from the camp, where the player also finds ore for later missions.
        if (goal.Type is "altar" or "spirit" && TryDigOreForLaterMissions()) return;
        // Missions that ask for materials or a larger camp need much digging, which is quicker with better gear.
        if (goal.Type is "mats" or "camp" && TryForgeForComingMission()) return;
        switch (goal.Type)
        {
            case "mats": BringMaterials(goal); break;
            case "mine": DigFor(goal.MatOrder![0]); break;
            case "camp": if (HasMaterialsOrGathersThem(CampLevels.Get(goal.N).Cost)) GrowCamp(); break;
            case "gear": ForgeNextGear(GetWantedGearCategory(goal), goal.N); break;
            case "region": if (goal.Region != "desert" || !TryWakeShrineAgainstSandstorms()) TravelTo(goal.Region!); break;
            case "kill": Hunt(goal); break;
            case "boss": GoToBoss(goal.Boss!, goal.N); break;
            case "wp": SetPinAwayFromCamp(); break;
            case "frost": ContinueWakingFrostShrine(); break;
            case "altar": BreakAltar(); break;
            case "spirit": ContinueWakingHellShrine(); break;
            default: diary.StopGame($"the simulated player can't do missions of the type \"{goal.Type}\""); break;
        }
    }

    /// <summary>Does one step towards having all materials of a mission in the bag.</summary>
    private void BringMaterials(MissionBalance.Goal goal)
    {
        if (TryDigForMaterialsOnTheWay(goal.Mats!)) return;
        if (goal.MatOrder!.FirstOrDefault(key => Inventory.Count(key) < goal.Mats![key]) is not { } missing) driver.Wait(0.5f);
        else if (Inventory.Total(missing) >= goal.Mats![missing]) TakeFromStorage(missing);
        else GatherMaterial(missing, goal.Mats[missing]);
    }

    /// <summary>Returns true when the player owns all these materials. Otherwise he does one step to get what is missing.</summary>
    private bool HasMaterialsOrGathersThem(Dictionary<string, int> materials)
    {
        // Outside the camp, he digs for any of the materials that he finds. In the camp he gets one after the other.
        if (TryDigForMaterialsOnTheWay(materials)) return false;
        foreach (var (key, n) in materials)
        {
            if (Inventory.Total(key) >= n) continue;
            GatherMaterial(key, n);
            return false;
        }
        return true;
    }

    /// <summary>Does one step towards owning <paramref name="wantedAmount"/> of a material.</summary>
    private void GatherMaterial(string materialKey, int wantedAmount)
    {
        if (MaterialCatalog.Get(materialKey)!.Kind == MaterialCatalog.Kind.Ingot) WorkTowardsIngots(materialKey, wantedAmount - Inventory.Total(materialKey));
        else if (materialKey == "b_token") GoToBoss(GetStrongestBeatenBoss(), difficulty: 1, isRematch: true);
        else DigFor(materialKey);
    }

    private float GetDistanceFromHome(Vector2 at) => Vector2.Distance(at, field.HomeSpot);

    /// <summary>Goes to the nearest wall that gives this material, and digs it.</summary>
    private void DigFor(string materialKey, bool onFoot = false)
    {
        diary.Report($"digs for {materialKey} near {walker.Position}, has {Inventory.Total(materialKey)}{DescribeFailedWalk()}");
        lastDugMaterial = materialKey;
        // The last wall for which IsSceneWanted returned true. The search ends there, so this is the wall to which the player goes.
        CellPos? foundWall = null;
        // For materials that are found near the camp he teleports home, not to a pin.
        if (!onFoot && TryTeleportNearerTo(IsWanted, mayUseMapPins: !NearCampMaterials.Contains(materialKey))) return;
        var hasDug = walker.GoToNearest(IsWanted, shouldStop: HasMoreUrgentTask);
        if (walker.HasFoundNoPath) diary.StopGame($"there is no {materialKey} that can be reached");
        if (hasDug || walker.HasFainted || HasMoreUrgentTask() || PopupManager.Instance.IsAnyOpen) return;
        // Nothing interrupted the player, so he can't reach this wall. Don't try it again.
        if (foundWall is { } wall) unreachableWalls.Add(wall);
        bool IsWanted(CellPos cell, CellData data)
        {
            if (!data.IsSolid || unreachableWalls.Contains(cell)) return false;
            var material = data.IsOre ? MaterialCatalog.Ore(data.Ore)!.Key : MaterialCatalog.FromWall(data.Type);
            if (material != materialKey) return false;
            foundWall = cell;
            return true;
        }
    }

    private string DescribeFailedWalk() => walker.ReasonForFailure.Length > 0 ? ", " + walker.ReasonForFailure : "";

    private bool HasMoreUrgentTask() => MissionTracker.Ready || FindChest() != null || IsBadlyHurt;

    /// <summary>True when the player should go home and can still get there.</summary>
    private bool IsBadlyHurt => this.field.HeroHealth is { } health && health.Hp < health.MaxHp * 0.35f
        && (Waypoints.Feathers > 0 || GetDistanceFromHome(walker.Position) < 160);

    private void TravelTo(string region)
    {
        diary.Report($"travels to {region} from {walker.Position}");
        if (TryTeleportNearerTo(IsThere)) return;
        walker.GoToNearest(IsThere, shouldStop: HasMoreUrgentTask);
        if (walker.HasFoundNoPath) diary.StopGame($"no way leads into {region}");

        // Any open cell of the region will do, so it is enough to accept every fourth column.
        bool IsThere(CellPos cell, CellData data) => !data.IsSolid && GetRegionKey(cell) == region && cell.X % 4 == 0;
    }

    private string GetRegionKey(CellPos cell) => WorldRegions.Get(field.World!.Generator.RegionAt(cell.X, cell.Y)).Key;
}
