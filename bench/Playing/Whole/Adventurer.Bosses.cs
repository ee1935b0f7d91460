using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Totem;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Playing.Whole;

// Bosses: getting into their lairs, fighting, and fighting them again at the totem.
internal sealed partial class Adventurer
{
    /// <summary>Does one step towards a fight: rests, goes to the boss's lair, or challenges the boss at the totem.</summary>
    private void GoToBoss(string bossId, int difficulty, bool isRematch = false)
    {
        if (BossBalance.Blocked(bossId, difficulty) is { } reasonAgainst)
        {
            diary.StopGame($"{bossId} can't be fought: {reasonAgainst}");
            return;
        }
        var health = field.HeroHealth!;
        diary.Report($"goes to the boss {bossId} {difficulty} with {health.Hp} of {health.MaxHp} health from {walker.Position}");
        if (health.Hp < health.MaxHp * 0.9f && field.InCampArea(walker.Position))
        {
            // The hero rests in the camp first. Afterwards GoToBoss is called again.
            needsRest = true;
            return;
        }
        // The first normal fight is in the boss's lair, all others begin at the totem.
        if (isRematch || difficulty > 1 || Save.Cave.BossDown.Contains(bossId)) ChallengeAtTotem(bossId, difficulty);
        else if (FieldLairs.Get(bossId) is { } lair) ApproachOrEnterLair(lair);
    }

    /// <summary>Goes to a lair and sets a pin in front of it, so that the player can come back. If he is hurt he rests at home, otherwise he enters.</summary>
    private void ApproachOrEnterLair(FieldLairs.Lair lair)
    {
        const float DistanceToDoor = 7, NearDoor = 25, MinDistanceFromHomeForPin = 60;
        var placeBeforeDoor = BossBalance.LairEntrance(lair.Id) - new Vector2(0, DistanceToDoor);
        if (Vector2.Distance(walker.Position, placeBeforeDoor) > NearDoor)
        {
            if (!TryTeleportNearerTo(placeBeforeDoor)) walker.GoTo(placeBeforeDoor, within: 5, HasMoreUrgentTask);
            if (walker.HasFoundNoPath) diary.StopGame($"no way leads to {lair.Id}");
            return;
        }
        if (FindIndexOfPinNear(placeBeforeDoor) == null && GetDistanceFromHome(placeBeforeDoor) > MinDistanceFromHomeForPin) TrySetPinHere();
        var health = field.HeroHealth!;
        // Resting at home costs two feathers. If the player has no third one to get home after the fight, he only rests when he is badly hurt.
        var leastHealth = Waypoints.Feathers > TeleportsKeptForEmergency ? 0.7f : 0.5f;
        if (health.Hp < health.MaxHp * leastHealth && Waypoints.Feathers > 1 && FindIndexOfPinNear(placeBeforeDoor) != null)
        {
            needsRest = true;
            TryTeleportToPin(HomePinIndex);
            return;
        }
        // The door is at the lower edge of the arena. Go to a cell behind it.
        var doorY = lair.Y - FieldLairs.Down;
        walker.GoToNearest((cell, _) => FieldLairs.In(lair, cell.X, cell.Y) && cell.Y > doorY + 1, lair, shouldStop: () => BossFight.Fighting);
    }

    private void FightBoss()
    {
        var (boss, hero, began) = (BossFight.Instance!.Core!, new CarefulHero(), driver.SecondsPlayed);
        Input.ReportStick(default);
        while (BossFight.Fighting && !boss.Over && !walker.HasFainted && !PopupManager.Instance.IsAnyOpen)
        {
            if (!boss.IsWakingUp) hero.MoveHero(boss);
            // With shorter frames the player reacts more often.
            driver.PlayFrame(isAtDoubleRate: true);
            DrinkPotionIfHurt();
        }
        CarefulHero.PressDirectionKeys(default);
        RememberFight(boss, seconds: driver.SecondsPlayed - began);
        driver.WaitUntil(() => BossFight.Instance!.Core == null || walker.HasFainted, maxSeconds: 12);
    }

    private void RememberFight(BossCore boss, double seconds)
    {
        diary.AddFight($"{boss.Def.Id} {boss.Diff} {(boss.Won ? "won" : $"lost at {boss.Hp / boss.Max:P0}")} in {seconds:0} s");
        // After a lost fight the player wants to learn three skills before he tries again.
        if (!boss.Won) diary.SkillsLeftToLearn = 3;
        if (boss.Def.Id != BossWithHealingPet) return;
        // The player fights for this pet only a few times at each level of the camp. At a new level the count begins again.
        var triesBefore = diary.FightsForPet.CampLv < Save.Camp.Lv ? 0 : diary.FightsForPet.Fights;
        diary.FightsForPet = (Save.Camp.Lv, triesBefore + 1);
    }

    /// <summary>Starts a fight at the totem in the camp, which calls bosses that the player has beaten before.</summary>
    private void ChallengeAtTotem(string bossId, int difficulty)
    {
        if (OpenStation(CampSite.Act.Totem, CampSite.TotemAt) is not BossPopup totem) return;
        var name = BossBalance.Get(bossId)!.Name;
        // The player doesn't know where the boss is in the list. So he first goes to its left end, and then through it to the right.
        for (var i = 0; i < 20 && totem.nameText.Text != name; i++) driver.Tap(i < 10 ? totem.leftArrow : totem.rightArrow);
        driver.Tap(difficulty > 1 ? totem.hardTab : totem.normalTab);
        driver.Tap(difficulty > 1 ? totem.goHardButton : totem.goButton);
        driver.WaitUntil(() => BossFight.Fighting, maxSeconds: 6);
    }

    private static string GetStrongestBeatenBoss() => BossBalance.All.Last(b => Save.Camp.Cleared.GetValueOrDefault(b.Id) > 0).Id;
}
