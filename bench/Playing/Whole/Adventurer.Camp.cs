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
using Cat = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Bench.Playing.Whole;

// What is done in the camp: each station is walked to and opened by its bubble.
internal sealed partial class Adventurer
{
    private const int FewFeathers = 5, LastFeathers = 2;
    /// <summary>So much he digs beyond what he came for, and so long.</summary>
    private const int Spare = 100, AlongSec = 90;

    private (int Mission, int Enough, double End) along;

    private static readonly Cat[] Tabs = [Cat.Pick, Cat.Weapon, Cat.Armor];

    /// <summary>Walks to a station and opens its screen; null when that didn't work this time.</summary>
    private PopupBase? Use(CampSite.Act act, Vector2 at)
    {
        diary.Tell($"go to {act} from {feet.Here}");
        if (FromHome(feet.Here) > 150 && Waypoints.Feathers > 0) FlyHome();
        bool Offered() => cave.Camp!.CurrentAct() is var now && (now == act || act == CampSite.Act.Camp && now == CampSite.Act.CampReady);
        // Something may stand before it: then from another side.
        for (var i = 0; i < 5 && !Offered() && !feet.Down; i++) feet.GoTo(i == 0 ? at : at + wish.NextPointInDisc() * 1.4f, i == 0 ? 1.2f : 0.4f, Offered);
        hands.Wait(0.6f);
        if (!Offered())
        {
            diary.Tell($"{act} isn't offered at {feet.Here}, but {cave.Camp!.CurrentAct()}; frozen {Game.Field.GameField.Frozen}");
            return null;
        }
        hands.Tap(SceneTree.Scene.GetInSelfOrChildren<HudAction>()!.button);
        hands.Until(() => PopupManager.Instance.IsAnyOpen, 2);
        if (!PopupManager.Instance.IsAnyOpen) diary.Note($"the bubble of {act} opened nothing");
        return PopupManager.Instance.OpenPopups.LastOrDefault();
    }

    private void GrowCamp()
    {
        if (Use(CampSite.Act.Camp, CampSite.FireRangeAt) is not CampPopup fire) return;
        var lv = Save.Camp.Lv;
        hands.Tap(fire.levelButton);
        if (!hands.Until(() => Save.Camp.Lv > lv, 3)) diary.Note("the camp didn't grow");
        hands.Back();
        hands.Until(() => !cave.Camp!.Busy, 20);
    }

    private static int FurnaceLv => CampLevels.FurnaceLv(Save.Camp.Lv);

    private static Cat Asked(MissionBalance.Goal goal) => goal.Cat switch { "pick" => Cat.Pick, "armor" => Cat.Armor, _ => Cat.Weapon };

    /// <summary>
    /// Before he digs for the camp he makes the piece that he is asked for soon after: it helps him with the rest. With few
    /// feathers he fetches all at once.
    /// </summary>
    private bool ForgesFirst()
    {
        if (FurnaceLv == 0 || Waypoints.Feathers <= FewFeathers) return false;
        for (var i = 1; i < Ahead; i++)
        {
            if (MissionBalance.Get(Save.Camp.MissionIndex + i)?.Goal is not { Type: "gear" } goal) continue;
            var cat = Asked(goal);
            if (CraftBalance.NextTier(cat) != goal.N || CraftBalance.Owned(cat, goal.N) > 0 || !CraftBalance.Cost(cat, goal.N).All(c => CanGather(c.Key, c.Value))) return false;
            Forge(cat, goal.N);
            return true;
        }
        return false;
    }

    private static bool CanGather(string key, int n) => Inventory.Total(key) >= n || MaterialCatalog.Get(key) switch
    {
        { Kind: MaterialCatalog.Kind.Ingot } ingot => ingot.FurnaceLv <= FurnaceLv && ingot.Tier <= CraftBalance.WornTier(Cat.Pick) + 1,
        { Kind: MaterialCatalog.Kind.Wall } => true,
        _ => false,
    };

    private void Forge(Cat cat, int tier)
    {
        var next = CraftBalance.NextTier(cat);
        if (next > tier || !Pay(CraftBalance.Cost(cat, next))) return;
        if (CraftBalance.Block(cat, next) is { } why)
        {
            diary.Stop($"the forge says: {why}");
            return;
        }
        if (Use(CampSite.Act.Smith, CampSite.SmithAt) is not ForgePopup forge) return;
        hands.Tap(forge.tabs[Array.IndexOf(Tabs, cat)]);
        hands.Tap(forge.craftButton);
        if (CraftBalance.NextTier(cat) == next && CraftBalance.Block(cat, next) == null) diary.Note($"the forge made no {cat} {next}");
        hands.Tap(forge.reveal.skipArea);
        hands.Wait(0.5f);
        hands.Tap(forge.equipButton.Object.IsActiveInScene ? forge.equipButton : forge.confirmButton);
        hands.Back();
        if (CraftBalance.WornTier(cat) < next) diary.Note($"he doesn't wear {cat} {next}");
    }

    /// <summary>
    /// Who is on his way digs all that he will need before he goes home, and also a little that he would soon come back for; with
    /// few feathers left first what this region holds.
    /// </summary>
    private bool DigsFor(Dictionary<string, int> cost)
    {
        if (cave.InCampArea(feet.Here)) return false;
        var near = MaterialCatalog.Ore(cave.Region.OreOuter) is { } ore && FromHome(feet.Here) > Around ? MaterialCatalog.IngotPrefix + ore.Key : null;
        var keys = near == null || Waypoints.Feathers > FewFeathers ? cost.Keys : cost.Keys.Where(key => key != near).Prepend(near);
        foreach (var key in keys)
        {
            var lack = Undug(key, cost.GetValueOrDefault(key));
            var dug = Dug(key);
            if (lack <= 0 && LiesHere(dug) && lack > -Spare) lack = Undug(key, Kept(key));
            if (lack <= 0 || Inventory.MatRoom(dug) <= 0) continue;
            Dig(dug);
            return true;
        }
        return false;
    }

    private bool LiesHere(string key) =>
        WallsGive(key) || key == MaterialCatalog.Ore(cave.Region.OreOuter)?.Key || key == MaterialCatalog.Ore(cave.Region.OreDeep)?.Key;

    private bool WallsGive(string key) => key == MaterialCatalog.FromWall(cave.Region.WallA) || key == MaterialCatalog.FromWall(cave.Region.WallB);

    /// <summary>Where he passes ore that he will soon need he takes some along, for a while in each mission.</summary>
    private bool TakesAlong()
    {
        if (MaterialCatalog.Ore(cave.Region.OreOuter) is not { } ore || FromHome(feet.Here) < Around) return false;
        var (has, ingot, mission) = (Inventory.Total(ore.Key), MaterialCatalog.IngotPrefix + ore.Key, Save.Camp.MissionIndex);
        if (along.Mission != mission) along = (mission, has + Spare, hands.Played + AlongSec);
        if (has >= along.Enough || hands.Played > along.End || Undug(ingot, Kept(ingot, 2 * Ahead)) <= 0 || Inventory.MatRoom(ore.Key) <= 0) return false;
        Dig(ore.Key, onFoot: true);
        return true;
    }

    /// <summary>So much he has to dig until he has so many of a material; none of what isn't dug.</summary>
    private static int Undug(string key, int n)
    {
        var material = MaterialCatalog.Get(key)!;
        var lack = n - Inventory.Total(key);
        return material.Kind switch
        {
            MaterialCatalog.Kind.Ingot => (lack - Coming(key)) * material.Ratio - Inventory.Total(Dug(key)),
            MaterialCatalog.Kind.Wall => lack,
            _ => 0,
        };
    }

    private static string Dug(string key) => MaterialCatalog.Get(key)!.Kind == MaterialCatalog.Kind.Ingot ? key[MaterialCatalog.IngotPrefix.Length..] : key;

    /// <summary>What the furnace will give of an ingot.</summary>
    private static int Coming(string ingot) => Save.Camp.Furnace.Sum(job => job?.Ingot == ingot ? job.Count : 0);

    /// <summary>One step towards so many more ingots.</summary>
    private void Smelt(string ingot, int lack)
    {
        var def = MaterialCatalog.Get(ingot)!;
        var (ore, jobs) = (ingot[MaterialCatalog.IngotPrefix.Length..], Save.Camp.Furnace);
        var coming = Coming(ingot);
        var need = Math.Min(lack - coming, FurnacePopup.MaxQty);
        // Far from home he digs for all of it at once.
        var enough = cave.InCampArea(feet.Here) ? need : lack - coming;
        if (need > 0 && Inventory.Total(ore) < enough * def.Ratio)
        {
            if (Inventory.MatRoom(ore) > 0)
            {
                Dig(ore);
                return;
            }
            // The bag holds no more: what he has makes room.
            need = Math.Min(need, Inventory.Total(ore) / def.Ratio);
        }
        var ready = jobs.Exists(job => FurnacePopup.Done(job) is > 0 and var done && done >= Math.Min(job!.Count, lack));
        if (need <= 0 && !ready)
        {
            Waits = jobs.Where(job => job?.Ingot == ingot).Max(Left) + 1;
            return;
        }
        if (Use(CampSite.Act.Furnace, CampSite.FurnaceAt) is not FurnacePopup furnace) return;
        var slots = furnace.slots.Object.Children;
        for (var i = 0; i < jobs.Count; i++)
            if (FurnacePopup.Done(jobs[i]) > 0) hands.Tap(slots[i].Require<SmeltSlot>());
        if (need > 0)
        {
            var busy = jobs.Count(job => job != null);
            // In all places at once it's done sooner.
            need = (need - 1) / Math.Max(1, Save.Camp.FurnaceSlots - busy) + 1;
            var list = MaterialCatalog.All.Where(m => m.Kind == MaterialCatalog.Kind.Ingot).ToList();
            hands.Tap(furnace.ingots.Object.Children[list.FindIndex(m => m.Key == ingot)].Require<IngotCell>());
            for (var i = 0; i < 99 && furnace.qtyText.Text != need.ToString() && int.Parse(furnace.qtyText.Text) > need; i++) hands.Tap(furnace.minusButton);
            hands.Tap(furnace.goButton);
            if (jobs.Count(job => job != null) <= busy)
            {
                if (busy >= Save.Camp.FurnaceSlots) Waits = jobs.Where(job => job != null).Min(Left) + 1;
                else diary.Note($"the furnace took no {ore}");
            }
        }
        hands.Back();
    }

    /// <summary>Seconds until all of it is smelted.</summary>
    private static double Left(SmeltJob? job) => job!.Seconds * job.Count - (Inventory.NowMs - job.StartUtc) / 1000;

    /// <summary>What the next missions don't ask for goes into the chest.</summary>
    private bool PutAway()
    {
        if (CampStorage.Used() >= CampStorage.Cap) return false;
        var spare = Save.Inventory.Mats.Where(m => m.Value > 0 && Kept(m.Key) == 0).Select(m => m.Key).ToList();
        if (spare.Count == 0) return false;
        if (Use(CampSite.Act.Store, CampSite.StoreAt) is not StoragePopup store) return true;
        foreach (var key in spare) TapCell(store.bagGrid, key);
        hands.Back();
        return true;
    }

    private void TakeOut(string key)
    {
        if (Use(CampSite.Act.Store, CampSite.StoreAt) is not StoragePopup store) return;
        TapCell(store.storeGrid, key);
        hands.Back();
    }

    private void TapCell(SceneObject grid, string key)
    {
        var look = PixelUi.MatSprite(key);
        foreach (var child in grid.Children)
        {
            if (child.Get<BagCell>() is not { Object.IsActiveInScene: true } cell || cell.icon.Sprite != look) continue;
            hands.Tap(cell);
            return;
        }
    }
}
