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

// Bosses: the way into their lairs, the fight, and the totem for a second one.
internal sealed partial class Adventurer
{
    private void Beat(string id, int diff, bool again = false)
    {
        if (BossBalance.Blocked(id, diff) is { } why)
        {
            diary.Stop($"{id} can't be fought: {why}");
            return;
        }
        var health = cave.HeroHealth!;
        diary.Tell($"to {id} {diff} with {health.Hp} of {health.MaxHp} from {feet.Here}");
        if (health.Hp < health.MaxHp * 0.9f && cave.InCampArea(feet.Here))
        {
            tired = true;
            return;
        }
        if (again || diff > 1 || Save.Cave.BossDown.Contains(id)) Challenge(id, diff);
        else if (FieldLairs.Get(id) is { } lair) Enter(lair);
    }

    /// <summary>Sets a pin before the lair, so that he can come back well rested.</summary>
    private void Enter(FieldLairs.Lair lair)
    {
        var door = BossBalance.LairEntrance(lair.Id) - new Vector2(0, 7);
        if (Vector2.Distance(feet.Here, door) > 25)
        {
            if (!FlewNearer(door)) feet.GoTo(door, 5, Distracted);
            if (feet.NoWay) diary.Stop($"no way to {lair.Id}");
            return;
        }
        if (PinNear(door) == null && Vector2.Distance(door, cave.HomeSpot) > 60) KeepPlace();
        var health = cave.HeroHealth!;
        // There and back costs two feathers, and afterwards he wants to get home.
        var least = Waypoints.Feathers > LastFeathers ? 0.7f : 0.5f;
        if (health.Hp < health.MaxHp * least && Waypoints.Feathers > 1 && PinNear(door) != null)
        {
            tired = true;
            Fly(null);
            return;
        }
        feet.Go((cell, _) => FieldLairs.In(lair, cell.X, cell.Y) && cell.Y > lair.Y - FieldLairs.Down + 1, lair, () => BossFight.Fighting);
    }

    private void Fight()
    {
        var (boss, hero, began) = (BossFight.Instance!.Core!, new CarefulHero(), hands.Played);
        Input.ReportStick(default);
        while (BossFight.Fighting && !boss.Over && !feet.Down && !PopupManager.Instance.IsAnyOpen)
        {
            if (boss.WakeT <= 0) hero.Step(boss);
            hands.Frame(often: true);
            Drink();
        }
        CarefulHero.Press(default);
        diary.Fought($"{boss.Def.Id} {boss.Diff} {(boss.Won ? "won" : $"lost at {boss.Hp / boss.Max:P0}")} in {hands.Played - began:0} s");
        if (!boss.Won) diary.Owed = 3;
        if (boss.Def.Id == PetOwner) diary.Hoped = (Save.Camp.Lv, diary.Hoped.CampLv < Save.Camp.Lv ? 1 : diary.Hoped.Fights + 1);
        hands.Until(() => BossFight.Instance!.Core == null || feet.Down, 12);
    }

    private void Challenge(string id, int diff)
    {
        if (Use(CampSite.Act.Totem, CampSite.TotemAt) is not BossPopup totem) return;
        var name = BossBalance.Get(id)!.Name;
        for (var i = 0; i < 20 && totem.nameText.Text != name; i++) hands.Tap(i < 10 ? totem.leftArrow : totem.rightArrow);
        hands.Tap(diff > 1 ? totem.hardTab : totem.normalTab);
        hands.Tap(diff > 1 ? totem.goHardButton : totem.goButton);
        hands.Until(() => BossFight.Fighting, 6);
    }

    /// <summary>The strongest boss that he has beaten before.</summary>
    private static string BestRematch() => BossBalance.All.Last(b => Save.Camp.Cleared.GetValueOrDefault(b.Id) > 0).Id;
}
