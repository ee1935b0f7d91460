/*
 * Takes the adventurer to a boss and through the fight. Beat chooses between walking into the lair
 * and calling the boss at the totem through Challenge. Both only bring the fight about, and Fight
 * then plays it and needs a running one.
 */
using Lampwarren.Bench.Fighting;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Totem;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Whole;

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
        // With less than 90% health he only marks himself tired and doesn't set out: 80 of 100 is
        // too little, 95 is enough.
        if (health.Hp < health.MaxHp * 0.9f)
        {
            tired = true;
            return;
        }
        // The totem serves rematches, difficulties above 1 and bosses already down in this save.
        // Only a first fight at the lowest difficulty uses the lair.
        if (again || diff > 1 || Save.Cave.BossDown.Contains(id)) Challenge(id, diff);
        else if (FieldLairs.Get(id) is { } lair)
        {
            var came = feet.Go((cell, _) => FieldLairs.In(lair, cell.X, cell.Y) && cell.Y > lair.Y - FieldLairs.Down + 1, lair, () => BossFight.Fighting || Distracted());
            // The walk may also end because he fell, a fight began or something distracted him.
            // Only when none of these holds is the way missing.
            if (!came && !feet.Down && !BossFight.Fighting && !Distracted()) diary.Stop($"no way to {id}");
        }
    }

    private void Fight()
    {
        // Keeps the boss in a local, because the result is read from it after the loop, and Core
        // becomes null later.
        var (boss, hero, began) = (BossFight.Instance!.Core!, new CarefulHero(), hands.Played);
        Input.Stick(default);
        while (BossFight.Fighting && !boss.Over && !feet.Down && !PopupManager.Instance.IsAnyOpen)
        {
            // While WakeT is above 0 the hero takes no step, but frames still run.
            if (boss.WakeT <= 0) hero.Step(boss);
            hands.Frame(often: true);
        }
        CarefulHero.Press(default);
        // Any end without a win counts as lost, with the share of health the boss has left: 30 of
        // 120 is a quarter.
        diary.Fought($"{boss.Def.Id} {boss.Diff} {(boss.Won ? "won" : $"lost at {boss.Hp / boss.Max:P0}")} in {hands.Played - began:0} s");
        hands.Until(() => BossFight.Instance!.Core == null || feet.Down, 12);
    }

    private void Challenge(string id, int diff)
    {
        if (Use(CampSite.Act.Totem, CampSite.TotemAt) is not BossPopup totem) return;
        // The icons are expected in the order of BossBalance.All. An unknown id gives -1, which is
        // no valid index.
        var i = BossBalance.All.ToList().FindIndex(b => b.Id == id);
        hands.Tap(totem.icons[i]);
        hands.Tap(diff > 1 ? totem.hardTab : totem.normalTab);
        hands.Tap(diff > 1 ? totem.goHardButton : totem.goButton);
        hands.Until(() => BossFight.Fighting, 6);
    }

    /// <summary>The strongest boss that he has beaten before.</summary>
    private static string BestRematch() => BossBalance.All.Last(b => Save.Camp.Cleared.GetValueOrDefault(b.Id) > 0).Id;
}
