using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Potions;
using Lampwarren.Game.Camp.Trainer;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Bag;
using Lampwarren.Game.Screens.Potions;

namespace Lampwarren.Bench.Playing.Whole;

// What makes him stronger besides gear: training, and potions for the gems that missions pay.
internal sealed partial class Adventurer
{
    /// <summary>Missions ahead for which he keeps materials.</summary>
    private const int Ahead = 4;
    private const int Potions = 3;
    private const string Heal = "heal";

    private static readonly string[] Wishes = ["combo", "atk", "aspd", "speed", "crit", "critDmg"];

    /// <summary>The next thing worth being trained; null when none is or he can't pay for it now.</summary>
    private static string? Lesson(bool affordable) => Save.Camp.Lv < TrainBalance.TrainerLv ? null : Wishes.Where(key =>
            TrainBalance.Lv(key) < TrainBalance.Get(key)!.Max && TrainBalance.NeedOf(key) == null
            && (!affordable || TrainBalance.CostAt(key, TrainBalance.Lv(key) + 1).TrueForAll(c => Inventory.Total(c.Mat) - Kept(c.Mat) >= c.Count)))
        .MinBy(key => TrainBalance.CostAt(key, TrainBalance.Lv(key) + 1).Sum(c => c.Count));

    /// <summary>So much of a material the next missions ask for.</summary>
    private static int Kept(string key, int ahead = Ahead)
    {
        var (most, spent) = (0, 0);
        for (var i = 0; i < ahead; i++)
        {
            if (MissionBalance.Get(Save.Camp.MissionIndex + i)?.Goal is not { } goal) break;
            var cost = goal.Type switch
            {
                "mats" => goal.Mats,
                "camp" => CampLevels.Get(goal.N).Cost,
                "gear" => CraftBalance.Cost(Asked(goal), goal.N),
                _ => null,
            };
            var n = cost?.GetValueOrDefault(key) ?? 0;
            most = Math.Max(most, spent + n);
            // What is only asked for stays in the bag.
            if (goal.Type != "mats") spent += n;
        }
        return most;
    }

    /// <summary>Spends what is left over while he is in the camp anyway.</summary>
    private bool Grow()
    {
        if (!cave.InCampArea(feet.Here)) return false;
        if (Lesson(affordable: true) is { } lesson) return Train(lesson);
        return Save.Camp.Lv >= TrainBalance.PotionLv && TrainBalance.PotCount(Heal) < Potions
            && Save.Currency.Get(CurrencyType.Gem) >= TrainBalance.Pot(Heal)!.Gem && BuyPotions();
    }

    /// <summary>Digs for a lesson that he can't pay yet, unless he is far away for something else.</summary>
    private bool Practise()
    {
        if (diary.Owed <= 0 || FromHome(feet.Here) > 100 || Lesson(affordable: false) is not { } lesson) return false;
        if (Pay(TrainBalance.CostDict(lesson, TrainBalance.Lv(lesson) + 1))) Train(lesson);
        return true;
    }

    private bool Train(string key)
    {
        if (Use(CampSite.Act.Trainer, CampSite.TrainerAt) is not TrainerPopup trainer) return true;
        var branch = TrainBalance.Get(key)!.Branch;
        hands.Tap(trainer.tabs[TrainBalance.Branches.IndexOf(branch)]);
        var row = TrainBalance.Skills.Where(s => s.Branch == branch).ToList().FindIndex(s => s.Key == key);
        var before = TrainBalance.Lv(key);
        hands.Tap(trainer.listContent.Object.Children[row].Require<SkillRow>().upButton);
        if (TrainBalance.Lv(key) > before) diary.Owed--;
        else diary.Note($"{key} wasn't trained");
        hands.Back();
        return true;
    }

    private bool BuyPotions()
    {
        if (Use(CampSite.Act.Potion, CampSite.PotionAt) is not PotionPopup stall) return true;
        var before = TrainBalance.PotCount(Heal);
        hands.Tap(stall.rows.Object.Children[0].Require<PotionRow>().buy);
        if (TrainBalance.PotCount(Heal) == before) diary.Note("he got no potion");
        hands.Back();
        if (TrainBalance.Slot(0) == Heal) return true;
        hands.Tap(SceneTree.Scene.GetInSelfOrChildren<HudPotions>()!.slots[0]);
        if (hands.Until(() => PopupManager.Instance.IsOpen<PotionBagPopup>(), 2))
        {
            var bag = PopupManager.Instance.Find<PotionBagPopup>()!;
            hands.Tap(bag.potGrid.Object.Children[0].Require<BagCell>());
            if (bag.potOn.Object.IsActiveInScene) hands.Tap(bag.potOn);
        }
        hands.Back();
        if (TrainBalance.Slot(0) != Heal) diary.Note("the potion came into no slot");
        return true;
    }

    /// <summary>Drinks when he is badly hurt and the camp is far.</summary>
    private void Drink()
    {
        var health = cave.HeroHealth!;
        if (health.IsDown || health.Hp > health.MaxHp * 0.45f || TrainBalance.Slot(0) != Heal || TrainBalance.PotCount(Heal) == 0
            || TrainBalance.BuffLeft(Heal) > 0 || cave.InCampArea(feet.Here)) return;
        diary.Tell("drinks a potion");
        hands.Tap(SceneTree.Scene.GetInSelfOrChildren<HudPotions>()!.slots[0]);
    }
}
