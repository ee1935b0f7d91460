/*
 * Films the hero with one lantern after another in a single yard. For each lantern, Run equips it,
 * puts the hero back on the same spot, sets up a situation for some of the powers and records a
 * strip. The stage, the hero and his health are shared, so each round sets them again and ends by
 * clearing the monsters.
 */
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench;

/// <summary>"LanternFilm DIR [NAME…]" shows what every lantern does for the hero: one strip for each.</summary>
public static class LanternFilm
{
    private const int Shots = 32;

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args[0]).FullName;
        using var stage = new FilmStage();
        stage.Yard(RegionId.Camp);
        var combat = stage.Hero.Object.Get<HeroCombat>()!;
        var health = stage.Field.HeroHealth!;
        health.SetMax(400, fill: true);
        foreach (var lantern in LanternBalance.All)
        {
            if (args.Length > 1 && !args.Contains(lantern.Id)) continue;
            LanternBalance.Give(lantern.Id);
            LanternBalance.Equip(lantern.Id);
            stage.Field.Teleport(stage.Middle + new Vector2(-1.2f, 0));
            // Written for every lantern, so that the 100 of one doesn't carry over to the next.
            combat.Crit = lantern.Id is "frost" or "rose" ? 100 : 0;
            health.Restore(250);
            var dies = lantern.Id is "star-candy" or "pumpkin";
            // A hero at peace.
            if (lantern.Id == "ghost") stage.Pass(170);
            else if (lantern.Id == "pearl-shell") for (var i = 0; i < 6; i++) Hurt();
            var foes = new Monster[dies ? 5 : 3];
            for (var i = 0; i < foes.Length; i++)
            {
                foes[i] = stage.Foe("Mush", Place(i));
                // Takes all but one hit point, so that the foe dies early in the strip.
                if (dies) foes[i].Damage(foes[i].Hp - 1, false, foes[i].Position, 0, false);
            }
            stage.Strip(Path.Combine(folder, lantern.Id + ".png"), Shots, 7, 330, 250, 90, stage.Middle, shot =>
            {
                // With 32 shots, this hurts the hero at shots 6, 18 and 30.
                if (lantern.Id == "moss" && shot % 12 == 6) Hurt();
                // Blows push them out of reach.
                for (var i = 0; i < foes.Length; i++) foes[i].Object.WorldPosition = stage.Middle + Place(i);
            });
            stage.Field.Spawner!.ClearNear(static _ => true);
            stage.Pass(30);
        }

        // Three columns and two heights: 0 gives (-0.1, -0.2), 1 gives (0.8, 0.3), and 3 gives
        // (-0.1, 0.3). Five foes get five different spots.
        static Vector2 Place(int i) => new(-0.1f + 0.9f * (i % 3), 0.5f * (i % 2) - 0.2f);

        void Hurt()
        {
            // Otherwise the invincibility after one blow could swallow the next.
            health.ClearInvincible();
            health.Hurt(5, stage.Hero.Object.WorldPosition + Vector2.UnitX);
            stage.Pass(2);
        }
    }
}
