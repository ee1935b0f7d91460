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

// Getting stronger without gear: skills from the trainer, and potions, which the player buys with the gems of the missions.
internal sealed partial class Adventurer
{
    /// <summary>Number of missions, including the present one, whose materials the player doesn't spend on other things.</summary>
    private const int MissionsToPlanAhead = 4;
    private const int WantedPotions = 3;
    private const string HealPotion = "heal";

    private static readonly string[] WantedSkills = ["combo", "atk", "aspd", "speed", "crit", "critDmg"];

    /// <summary>Returns the cheapest skill that the player can learn next, or null.</summary>
    private static string? ChooseSkill(bool onlyAffordable)
    {
        if (Save.Camp.Lv < TrainBalance.TrainerLv) return null;
        return WantedSkills
            .Where(key => TrainBalance.Lv(key) < TrainBalance.Get(key)!.Max && TrainBalance.GetMissingRequirement(key) == null)
            .Where(key => !onlyAffordable || CanPayFor(key))
            .MinBy(key => TrainBalance.GetCost(key, TrainBalance.Lv(key) + 1).Sum(c => c.Count));

        // True when the player can pay and keeps what the next missions need.
        static bool CanPayFor(string key) =>
            TrainBalance.GetCost(key, TrainBalance.Lv(key) + 1).TrueForAll(c => Inventory.Total(c.Mat) - GetAmountNeededForMissions(c.Mat) >= c.Count);
    }

    /// <summary>Returns how much of a material the player must own so that it is enough for the next missions.</summary>
    private static int GetAmountNeededForMissions(string materialKey, int missionCount = MissionsToPlanAhead)
    {
        // For each mission, add what it asks for to what the missions before it will spend. The player needs the largest of these sums.
        var (most, spent) = (0, 0);
        for (var i = 0; i < missionCount; i++)
        {
            if (MissionBalance.Get(Save.Camp.MissionIndex + i)?.Goal is not { } goal) break;
            var cost = goal.Type switch
            {
                "mats" => goal.Mats,
                "camp" => CampLevels.Get(goal.N).Cost,
                "gear" => CraftBalance.Cost(GetWantedGearCategory(goal), goal.N),
                _ => null,
            };
            var n = cost?.GetValueOrDefault(materialKey) ?? 0;
            most = Math.Max(most, spent + n);
            // These missions only ask to have the materials. They aren't spent.
            if (goal.Type != "mats") spent += n;
        }
        return most;
    }

    /// <summary>Buys skills and potions with what the missions don't need, while the player is in the camp. Returns true when he did something.</summary>
    private bool TryBuySkillOrPotion()
    {
        if (!field.InCampArea(walker.Position)) return false;
        if (ChooseSkill(onlyAffordable: true) is { } skill)
        {
            TrainSkill(skill);
            return true;
        }
        var needsPotions = Save.Camp.Lv >= TrainBalance.PotionLv && TrainBalance.PotCount(HealPotion) < WantedPotions;
        if (!needsPotions || Save.Currency.Get(CurrencyType.Gem) < TrainBalance.Pot(HealPotion)!.Gem) return false;
        BuyPotion();
        return true;
    }

    /// <summary>Digs for a skill that the player can't pay for yet, after a lost fight and near the camp. Returns true when he did something.</summary>
    private bool TryGatherForSkill()
    {
        if (diary.SkillsLeftToLearn <= 0 || GetDistanceFromHome(walker.Position) > 100 || ChooseSkill(onlyAffordable: false) is not { } skill) return false;
        if (HasMaterialsOrGathersThem(TrainBalance.CostDict(skill, TrainBalance.Lv(skill) + 1))) TrainSkill(skill);
        return true;
    }

    private void TrainSkill(string skillKey)
    {
        if (OpenStation(CampSite.Act.Trainer, CampSite.TrainerAt) is not TrainerPopup trainer) return;
        var branch = TrainBalance.Get(skillKey)!.Branch;
        driver.Tap(trainer.tabs[TrainBalance.Branches.IndexOf(branch)]);
        var row = TrainBalance.Skills.Where(s => s.Branch == branch).ToList().FindIndex(s => s.Key == skillKey);
        var before = TrainBalance.Lv(skillKey);
        driver.Tap(trainer.listContent.Object.Children[row].Require<SkillRow>().upButton);
        if (TrainBalance.Lv(skillKey) > before) diary.SkillsLeftToLearn--;
        else diary.Warn($"{skillKey} wasn't trained");
        driver.CloseScreens();
    }

    private void BuyPotion()
    {
        if (OpenStation(CampSite.Act.Potion, CampSite.PotionAt) is not PotionPopup stall) return;
        var before = TrainBalance.PotCount(HealPotion);
        driver.Tap(stall.rows.Object.Children[0].Require<PotionRow>().buy);
        if (TrainBalance.PotCount(HealPotion) == before) diary.Warn("no potion was bought");
        driver.CloseScreens();
        // Put the potion into the first slot, unless it is already there.
        if (TrainBalance.Slot(0) == HealPotion) return;
        driver.Tap(SceneTree.SceneRoot.GetInSelfOrChildren<HudPotions>()!.slots[0]);
        if (driver.WaitUntil(() => PopupManager.Instance.IsOpen<PotionBagPopup>(), maxSeconds: 2))
        {
            var bag = PopupManager.Instance.FindOpen<PotionBagPopup>()!;
            driver.Tap(bag.potGrid.Object.Children[0].Require<BagCell>());
            if (bag.potOn.Object.IsActiveInScene) driver.Tap(bag.potOn);
        }
        driver.CloseScreens();
        if (TrainBalance.Slot(0) != HealPotion) diary.Warn("the potion wasn't put into a slot");
    }

    /// <summary>Drinks a potion when the player is badly hurt outside of the camp.</summary>
    private void DrinkPotionIfHurt()
    {
        var health = field.HeroHealth!;
        if (health.IsDown || health.Hp > health.MaxHp * 0.45f || TrainBalance.Slot(0) != HealPotion || TrainBalance.PotCount(HealPotion) == 0
            || TrainBalance.BuffLeft(HealPotion) > 0 || field.InCampArea(walker.Position)) return;
        diary.Report("drinks a potion");
        driver.Tap(SceneTree.SceneRoot.GetInSelfOrChildren<HudPotions>()!.slots[0]);
    }
}
