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
/// then decides again what is most urgent. <see cref="Feet"/> walks and fights for him, <see cref="Hands"/> taps and plays the frames.
/// </summary>
internal sealed partial class Adventurer
{
    private readonly GameField field;
    private readonly Hands hands;
    private readonly Feet feet;
    private readonly Diary diary;
    private readonly Rand random = new(3);

    /// <summary>True when the player has too little health and rests in the camp.</summary>
    private bool needsRest;

    /// <summary>Material for which the player digs.</summary>
    private string? wantedMaterial;
    private readonly HashSet<CellPos> unreachableWalls = [];

    public Adventurer(GameField field, Hands hands, Diary diary)
    {
        (this.field, this.hands, this.diary) = (field, hands, diary);
        feet = new Feet(field, hands) { OnWalkFrame = DrinkPotionIfHurt };
        // The diary remembers where he has seen elites. Forget the place when the elite is dead.
        Monster.Killed += enemy => diary.EliteHomes.Remove(enemy.Home);
        field.HeroHealth!.Fainted += diary.CountFaint;
        // After the player fainted he learns a skill before he tries again.
        field.HeroHealth.Fainted += () => diary.SkillsToLearn = Math.Max(diary.SkillsToLearn, 1);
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
    public bool Play(double until)
    {
        while (MissionTracker.Current is { } mission)
        {
            if (hands.SecondsPlayed > until || SecondsUntilFurnaceIsReady > 0) return true;
            var now = hands.SecondsPlayed;
            diary.CheckProgress(now);
            DoMostUrgent(mission);
            if (hands.SecondsPlayed > now || SecondsUntilFurnaceIsReady > 0) continue;
            // Let time pass even if the player did nothing, otherwise this would loop for ever.
            diary.Report($"can't go on: {feet.ReasonForFailure}");
            hands.Wait(0.5f);
        }
        return false;
    }

    /// <summary>Does the first of these things that applies. Methods whose names begin with Try return false when there is nothing to do.</summary>
    private void DoMostUrgent(MissionBalance.Mission mission)
    {
        RememberElites();
        var health = field.HeroHealth!;
        // He rests with little health, until he has 90 % of it.
        needsRest = needsRest ? health.Hp < health.MaxHp * 0.9f : IsBadlyHurt;
        // A tired player still opens the chest of a boss if it is near.
        var bossChest = Save.Cave.BossChests.Find(c => !needsRest || Vector2.Distance(new(c.X, c.Y), feet.Position) < 25);
        if (TryFollowTutorial()) { }
        else if (health.IsDown) AnswerFaintScreen();
        else if (PopupManager.Instance.IsAnyOpen) AnswerScreen();
        else if (BossFight.Fighting) FightBoss();
        else if (MissionTracker.Ready) ClaimReward(mission);
        else if (bossChest != null) OpenBossChest(bossChest);
        else if (needsRest) RestInCamp();
        else if (field.LostBag is { Has: true } bag && !diary.HasGivenUpBag(bag.Pos)) FetchLostBag(bag.Pos);
        else if (FindChest() is { } chest) OpenChest(chest);
        else if (IsBagRatherFull() && TryStoreUnneeded()) { }
        else if (Inventory.MatCells() >= Inventory.MatSlots && TryDeleteMaterials()) { }
        else if (Inventory.GearRoom <= GearSlotsToKeepFree && TryDeleteStaff()) { }
        else if (Waypoints.Feathers < FewFeathers && ShopPopup.FeatherAdIn == 0) GetFreeFeathers();
        else if (ShouldFightForPet()) GoToBoss(HealingPetBoss, diff: 2, isRematch: true);
        else if (TryChangeAccessory() || TrySpendLeftovers() || TryEarnSkill() || TryGetLantern()) { }
        else WorkOnGoal(mission.Goal);
    }

    /// <summary>True when the bag should be emptied into the storage. In the camp this is quickly done, so half a bag is enough there.</summary>
    private bool IsBagRatherFull() => Inventory.MatCells() > (field.InCampArea(feet.Position) ? Inventory.MatSlots / 2 : Inventory.MatSlots - 1);

    private void AnswerFaintScreen()
    {
        if (PopupManager.Instance.Find<FaintPopup>() is { } asks) hands.Tap(asks.adButton.Object.IsActiveInScene ? asks.adButton : asks.dropButton);
        else hands.Wait(0.3f);
    }

    /// <summary>Closes screens that opened by themselves.</summary>
    private void AnswerScreen()
    {
        if (PopupManager.Instance.Find<BossRewardPopup>() is { } chest) hands.Tap(chest.takeButton.Object.IsActiveInScene ? chest.takeButton : chest.adButton);
        else hands.CloseScreens();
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
                hands.Tap(at);
                return true;
            }
        }
        if (!GameField.Frozen) return false;
        if (SceneTree.Scene.GetInSelfOrChildren<ComicPlayer>() is { } comic) hands.Tap(comic.Area);
        hands.Wait(0.5f);
        return true;
    }

    private void ClaimReward(MissionBalance.Mission mission)
    {
        var index = Save.Camp.MissionIndex;
        if (HudMission.Panel is { } panel) hands.Tap(panel);
        if (Save.Camp.MissionIndex > index) diary.OnMissionDone(index, mission, hands.SecondsPlayed);
        else hands.Wait(0.5f);
    }

    private void RestInCamp()
    {
        diary.Report($"rests at {feet.Position} with {field.HeroHealth!.Hp} health{diary.DescribeDamage()}");
        if (field.InCampArea(feet.Position)) hands.Wait(2);
        else if (GetDistanceFromHome(feet.Position) > 70 && Waypoints.Feathers > 0) FlyHome();
        else if (!feet.GoTo(field.HomeSpot, near: 1.2f, stop: () => MissionTracker.Ready))
            diary.Report($"can't get to the camp to rest: {feet.ReasonForFailure}");
    }

    private void FetchLostBag(Vector2 bag)
    {
        diary.Report($"fetches the lost bag at {bag}");
        if (feet.GoTo(bag, near: 0.8f)) feet.StepOnto(bag);
        hands.Wait(0.5f);
        if (field.LostBag!.Has && field.LostBag.Pos == bag && !feet.HasFainted)
        {
            diary.CountFailedTripToBag(bag);
            diary.Report($"didn't get the lost bag: {feet.ReasonForFailure}");
        }
    }

    private void OpenBossChest(BossChestSave chest)
    {
        var lair = FieldLairs.Get(chest.Id);
        diary.Report($"goes to the chest of {chest.Id} at {chest.X} {chest.Y} from {feet.Position}");
        feet.Go((cell, data) => !data.IsSolid && Monster.FlatDistance(cell.Center, new(chest.X, chest.Y)) < 0.95f, lair);
        feet.StepOnto(new(chest.X, chest.Y));
        hands.WaitUntil(() => PopupManager.Instance.IsAnyOpen, maxSeconds: 3);
    }

    private void WorkOnGoal(MissionBalance.Goal goal)
    {
        if (goal.Type is "altar" or "spirit" && TryDigSpareOre()) return;
        if (goal.Type is "mats" or "camp" && TryForgeForComingMission()) return;
        switch (goal.Type)
        {
            case "mats":
                if (TryDigForCost(goal.Mats!)) return;
                foreach (var key in goal.MatOrder!)
                    if (Inventory.Count(key) < goal.Mats![key])
                    {
                        if (Inventory.Total(key) >= goal.Mats[key]) TakeFromStorage(key);
                        else GatherMaterial(key, goal.Mats[key]);
                        return;
                    }
                hands.Wait(0.5f);
                break;
            case "mine":
                DigFor(goal.MatOrder![0]);
                break;
            case "camp":
                if (HasOrGathersCost(CampLevels.Get(goal.N).Cost)) GrowCamp();
                break;
            case "gear":
                Forge(GetAskedCategory(goal), goal.N);
                break;
            case "region":
                if (goal.Region != "desert" || !TryWakeForestShrine()) TravelTo(goal.Region!);
                break;
            case "kill":
                Hunt(goal);
                break;
            case "boss":
                GoToBoss(goal.Boss!, goal.N);
                break;
            case "wp":
                SetMissionPin();
                break;
            case "frost":
                WorkOnFrostShrine();
                break;
            case "altar":
                BreakAltar();
                break;
            case "spirit":
                WorkOnHellSite();
                break;
            default:
                diary.Stop($"the simulated player can't do missions of the type \"{goal.Type}\"");
                break;
        }
    }

    /// <summary>Returns true when the player owns all these materials. Otherwise he does one step to get what is missing.</summary>
    private bool HasOrGathersCost(Dictionary<string, int> cost)
    {
        // On his way he digs for everything at once. In the camp he gets one material after the other.
        if (TryDigForCost(cost)) return false;
        foreach (var (key, n) in cost)
        {
            if (Inventory.Total(key) >= n) continue;
            GatherMaterial(key, n);
            return false;
        }
        return true;
    }

    /// <summary>Does one step towards owning <paramref name="wantedAmount"/> of a material.</summary>
    private void GatherMaterial(string key, int wantedAmount)
    {
        if (MaterialCatalog.Get(key)!.Kind == MaterialCatalog.Kind.Ingot) Smelt(key, wantedAmount - Inventory.Total(key));
        else if (key == "b_token") GoToBoss(GetStrongestBeatenBoss(), diff: 1, isRematch: true);
        else DigFor(key);
    }

    private float GetDistanceFromHome(Vector2 at) => Vector2.Distance(at, field.HomeSpot);

    /// <summary>Goes to the nearest wall that gives this material, and digs it.</summary>
    private void DigFor(string key, bool onFoot = false)
    {
        diary.Report($"digs for {key} near {feet.Position}, has {Inventory.Total(key)}{DescribeFailedWalk()}");
        // The wall that the search has found. IsWanted notes it.
        CellPos? foundWall = null;
        wantedMaterial = key;
        // For materials that are found near the camp he flies home, not to a pin.
        if (!onFoot && TryFlyNearerTo(IsWanted, mayLandAtPins: !NearCampMaterials.Contains(key))) return;
        var hasDug = feet.Go(IsWanted, stop: HasMoreUrgentTask);
        if (feet.HasNoWay) diary.Stop($"there is no {key} that can be reached");
        if (hasDug || feet.HasFainted || HasMoreUrgentTask() || PopupManager.Instance.IsAnyOpen) return;
        // Nothing interrupted the player, so he can't reach this wall. Don't try it again.
        if (foundWall is { } wall) unreachableWalls.Add(wall);
        bool IsWanted(CellPos cell, CellData data)
        {
            if (!data.IsSolid || unreachableWalls.Contains(cell)) return false;
            var material = data.IsOre ? MaterialCatalog.Ore(data.Ore)!.Key : MaterialCatalog.FromWall(data.Type);
            if (material != key) return false;
            foundWall = cell;
            return true;
        }
    }

    private string DescribeFailedWalk() => feet.ReasonForFailure.Length > 0 ? ", " + feet.ReasonForFailure : "";

    private bool HasMoreUrgentTask() => MissionTracker.Ready || FindChest() != null || IsBadlyHurt;

    /// <summary>True when the player should go home and can still get there.</summary>
    private bool IsBadlyHurt => this.field.HeroHealth is { } health && health.Hp < health.MaxHp * 0.35f
        && (Waypoints.Feathers > 0 || GetDistanceFromHome(feet.Position) < 160);

    private void TravelTo(string region)
    {
        diary.Report($"travels to {region} from {feet.Position}");
        if (TryFlyNearerTo(IsThere)) return;
        feet.Go(IsThere, stop: HasMoreUrgentTask);
        if (feet.HasNoWay) diary.Stop($"no way leads into {region}");

        // Every fourth column is enough, and the search is quicker.
        bool IsThere(CellPos cell, CellData data) => !data.IsSolid && GetRegion(cell) == region && cell.X % 4 == 0;
    }

    private string GetRegion(CellPos cell) => WorldRegions.Get(field.World!.Generator.RegionAt(cell.X, cell.Y)).Key;
}
