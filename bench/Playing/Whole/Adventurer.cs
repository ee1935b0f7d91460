using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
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
/// Knows the missions and does what they ask for, one small thing after the other; after each he looks again at what is
/// the most urgent now.
/// </summary>
internal sealed partial class Adventurer
{
    private readonly GameField cave;
    private readonly Hands hands;
    private readonly Feet feet;
    private readonly Diary diary;
    private readonly Rand wish = new(3);
    private bool tired;
    /// <summary>What he digs for.</summary>
    private string? sought;
    /// <summary>Walls that he couldn't get at.</summary>
    private readonly HashSet<CellPos> given = [];

    public Adventurer(GameField cave, Hands hands, Diary diary)
    {
        (this.cave, this.hands, this.diary) = (cave, hands, diary);
        feet = new Feet(cave, hands) { Care = Drink };
        cave.HeroHealth!.Fainted += diary.Faint;
        Monster.Killed += foe => diary.Crowned.Remove(foe.Home);
        // Where he can't get through he comes back stronger.
        cave.HeroHealth.Fainted += () => diary.Owed = Math.Max(diary.Owed, 1);
        cave.HeroHealth.Hurted += (amount, from) =>
        {
            var foe = Monster.Active.Where(m => Vector2.Distance(m.Position, from) < 3).MinBy(m => Vector2.Distance(m.Position, from));
            diary.Hurt(BossFight.Fighting ? "boss" : foe?.Object.Name ?? $"{cave.Region.Key} ground", amount);
        };
    }

    /// <summary>So many seconds he has to wait for the furnace, with nothing else to do.</summary>
    public double Waits { get; private set; }

    private static UserData Save => UserDataManager.Instance.Data;

    /// <summary>Plays until he stops for a while; false when nothing is left to do.</summary>
    public bool Play(double until)
    {
        while (MissionTracker.Current is { } mission)
        {
            if (hands.Played > until || Waits > 0) return true;
            var now = hands.Played;
            diary.Watch(now);
            Next(mission);
            if (hands.Played > now || Waits > 0) continue;
            // Time goes on, whatever he does.
            diary.Tell($"can't: {feet.Trouble}");
            hands.Wait(0.5f);
        }
        return false;
    }

    private void Next(MissionBalance.Mission mission)
    {
        RememberCrowned();
        var health = cave.HeroHealth!;
        tired = tired ? health.Hp < health.MaxHp * 0.9f : Hurt;
        if (Listen()) { }
        else if (health.IsDown) GetUp();
        else if (PopupManager.Instance.IsAnyOpen) Answer();
        else if (BossFight.Fighting) Fight();
        else if (MissionTracker.Ready) Claim(mission);
        else if (Save.Cave.BossChests.Find(c => !tired || Vector2.Distance(new(c.X, c.Y), feet.Here) < 25) is { } prize) Open(prize);
        else if (tired) Rest();
        else if (cave.LostBag is { Has: true } bag && !diary.GaveUpBag(bag.Pos)) Fetch(bag.Pos);
        else if (Spotted() is { } chest) Plunder(chest);
        else if (Inventory.MatCells() > (cave.InCampArea(feet.Here) ? Inventory.MatSlots / 2 : Inventory.MatSlots - 1) && PutAway()) { }
        else if (Inventory.MatCells() >= Inventory.MatSlots && ThrowAway()) { }
        else if (Inventory.GearRoom <= FreePlaces && ThrowStaff()) { }
        else if (Waypoints.Feathers < FewFeathers && ShopPopup.FeatherAdIn == 0) TakeFeathers();
        else if (MissesPet()) Beat(PetOwner, 2, again: true);
        else if (Dress() || Grow() || Practise() || WantsLantern()) { }
        else Do(mission.Goal);
    }

    private void GetUp()
    {
        if (PopupManager.Instance.Find<FaintPopup>() is { } asks) hands.Tap(asks.adButton.Object.IsActiveInScene ? asks.adButton : asks.dropButton);
        else hands.Wait(0.3f);
    }

    /// <summary>Screens that opened by themselves.</summary>
    private void Answer()
    {
        if (PopupManager.Instance.Find<BossRewardPopup>() is { } chest) hands.Tap(chest.takeButton.Object.IsActiveInScene ? chest.takeButton : chest.adButton);
        else hands.Back();
    }

    /// <summary>Reads on when he is told something, and taps what he is shown.</summary>
    private bool Listen()
    {
        if (TutorialView.Instance is { IsAlive: true } guide)
        {
            var at = guide.tap.Object.IsActiveInScene ? guide.tap.Area : guide.finger.Object.IsActiveInScene ? guide.ring.Area : null;
            if (at != null)
            {
                diary.Tell($"reads: {guide.body.Text}");
                hands.Tap(at);
                return true;
            }
        }
        if (!GameField.Frozen) return false;
        if (SceneTree.Scene.GetInSelfOrChildren<ComicPlayer>() is { } comic) hands.Tap(comic.Area);
        hands.Wait(0.5f);
        return true;
    }

    private void Claim(MissionBalance.Mission mission)
    {
        var index = Save.Camp.MissionIndex;
        if (HudMission.Panel is { } panel) hands.Tap(panel);
        if (Save.Camp.MissionIndex > index) diary.Done(index, mission, hands.Played);
        else hands.Wait(0.5f);
    }

    private void Rest()
    {
        diary.Tell($"rest at {feet.Here} with {cave.HeroHealth!.Hp}{diary.Harm()}");
        if (cave.InCampArea(feet.Here)) hands.Wait(2);
        else if (FromHome(feet.Here) > 70 && Waypoints.Feathers > 0) FlyHome();
        else if (!feet.GoTo(cave.HomeSpot, 1.2f, () => MissionTracker.Ready)) diary.Tell($"no rest: {feet.Trouble}");
    }

    private void Fetch(Vector2 bag)
    {
        diary.Tell($"fetch the bag at {bag}");
        if (feet.GoTo(bag, 0.8f)) feet.Touch(bag);
        hands.Wait(0.5f);
        if (cave.LostBag!.Has && cave.LostBag.Pos == bag && !feet.Down)
        {
            diary.MissBag(bag);
            diary.Tell($"missed it: {feet.Trouble}");
        }
    }

    private void Open(BossChestSave chest)
    {
        var lair = FieldLairs.Get(chest.Id);
        diary.Tell($"to the chest of {chest.Id} at {chest.X} {chest.Y} from {feet.Here}");
        feet.Go((cell, data) => !data.IsSolid && Monster.FlatDistance(cell.Center, new(chest.X, chest.Y)) < 0.95f, lair);
        feet.Touch(new(chest.X, chest.Y));
        hands.Until(() => PopupManager.Instance.IsAnyOpen, 3);
    }

    private void Do(MissionBalance.Goal goal)
    {
        if (goal.Type is "altar" or "spirit" && TakesAlong()) return;
        if (goal.Type is "mats" or "camp" && ForgesFirst()) return;
        switch (goal.Type)
        {
            case "mats":
                if (DigsFor(goal.Mats!)) return;
                foreach (var key in goal.MatOrder!)
                    if (Inventory.Count(key) < goal.Mats![key])
                    {
                        if (Inventory.Total(key) >= goal.Mats[key]) TakeOut(key);
                        else Get(key, goal.Mats[key]);
                        return;
                    }
                hands.Wait(0.5f);
                break;
            case "mine":
                Dig(goal.MatOrder![0]);
                break;
            case "camp":
                if (Pay(CampLevels.Get(goal.N).Cost)) GrowCamp();
                break;
            case "gear":
                Forge(Asked(goal), goal.N);
                break;
            case "region":
                if (goal.Region != "desert" || !WakesForest()) Travel(goal.Region!);
                break;
            case "kill":
                Hunt(goal);
                break;
            case "boss":
                Beat(goal.Boss!, goal.N);
                break;
            case "wp":
                SetPin();
                break;
            case "frost":
                TurnStatues();
                break;
            case "altar":
                BreakAltar();
                break;
            case "spirit":
                WakeSpirit();
                break;
            default:
                diary.Stop($"nobody knows how to do \"{goal.Type}\"");
                break;
        }
    }

    private bool Pay(Dictionary<string, int> cost)
    {
        if (DigsFor(cost)) return false;
        foreach (var (key, n) in cost)
        {
            if (Inventory.Total(key) >= n) continue;
            Get(key, n);
            return false;
        }
        return true;
    }

    /// <summary>One step towards having so much of a material.</summary>
    private void Get(string key, int n)
    {
        if (MaterialCatalog.Get(key)!.Kind == MaterialCatalog.Kind.Ingot) Smelt(key, n - Inventory.Total(key));
        else if (key == "b_token") Beat(BestRematch(), 1, again: true);
        else Dig(key);
    }

    private float FromHome(Vector2 at) => Vector2.Distance(at, cave.HomeSpot);

    private void Dig(string key, bool onFoot = false)
    {
        diary.Tell($"dig {key} near {feet.Here}, has {Inventory.Total(key)}{Stuck()}");
        CellPos? found = null;
        sought = key;
        if (!onFoot && FlewNearer(Wanted, overPins: !AtHand.Contains(key))) return;
        var dug = feet.Go(Wanted, stop: Distracted);
        if (feet.NoWay) diary.Stop($"no {key} within reach");
        if (!dug && !feet.Down && !Distracted() && !PopupManager.Instance.IsAnyOpen && found is { } wall) given.Add(wall);

        bool Wanted(CellPos cell, CellData data)
        {
            if (!data.IsSolid || given.Contains(cell) || key != (data.IsOre ? MaterialCatalog.Ore(data.Ore)!.Key : MaterialCatalog.FromWall(data.Type))) return false;
            found = cell;
            return true;
        }
    }

    private string Stuck() => feet.Trouble.Length > 0 ? ", " + feet.Trouble : "";

    /// <summary>Something is more urgent than the way he goes.</summary>
    private bool Distracted() => MissionTracker.Ready || Spotted() != null || Hurt;

    /// <summary>He should go home, if he can still get there.</summary>
    private bool Hurt => cave.HeroHealth is { } h && h.Hp < h.MaxHp * 0.35f && (Waypoints.Feathers > 0 || FromHome(feet.Here) < 160);

    private void Travel(string region)
    {
        diary.Tell($"travel to {region} from {feet.Here}");
        if (FlewNearer(There)) return;
        feet.Go(There, stop: Distracted);
        if (feet.NoWay) diary.Stop($"no way into {region}");

        bool There(CellPos cell, CellData data) => !data.IsSolid && RegionOf(cell) == region && cell.X % 4 == 0;
    }

    private string RegionOf(CellPos cell) => WorldRegions.Get(cave.World!.Generator.RegionAt(cell.X, cell.Y)).Key;
}
