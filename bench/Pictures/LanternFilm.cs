using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>"LanternFilm DIR [NAME …]" writes a strip of each lantern's power.</summary>
public static class LanternFilm
{
    private const int PictureCount = 32;

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        using var stage = new FilmStage();
        FilmLanterns(stage, folder, args[1..]);
    }

    /// <param name="lanternIds">Films only these lanterns. Films all if it is empty.</param>
    internal static void FilmLanterns(FilmStage stage, string folder, params string[] lanternIds)
    {
        stage.CarveEmptyPlaceAndGoThere(RegionId.Camp);
        var combat = stage.Hero.Object.Get<HeroCombat>()!;
        var health = stage.Field.HeroHealth!;
        stage.Hero.Object.Get<HeroStats>()!.IsEnabled = false;
        health.SetMax(400, fill: true);
        foreach (var lantern in LanternBalance.All)
        {
            if (lanternIds.Length > 0 && !lanternIds.Contains(lantern.Id)) continue;
            LanternBalance.Give(lantern.Id);
            LanternBalance.Equip(lantern.Id);
            stage.PlayFrames(2);
            // Some lanterns act at critical hits, others when the hero is hurt, and others when a monster dies.
            combat.Crit = lantern.Id is "frost" or "rose" ? 100 : 0;
            health.Restore(250);
            var killsMonsters = lantern.Id is "star-candy" or "pumpkin";
            if (lantern.Id == "pearl-shell")
                for (var i = 0; i < 6; i++) Hurt();
            stage.Field.Teleport(stage.ClearedPlaceMiddle + new Vector2(-1.2f, 0));
            var enemies = new Monster[killsMonsters ? 10 : 3];
            for (var i = 0; i < enemies.Length; i++) enemies[i] = stage.AddMonster("Mush", Place(i));
            Rand.SeedAll(2);
            var path = Path.Combine(folder, lantern.Id + ".png");
            stage.WriteStrip(path, PictureCount, framesApart: 7, width: 330, height: 250, pixelsBelowMiddle: 90, stage.ClearedPlaceMiddle, shot =>
            {
                // The ghost lantern hides the hero only after he hasn't attacked for a while.
                CheatFlags.NoAttack = lantern.Id == "ghost" && shot < 24;
                if (lantern.Id == "moss" && shot % 12 == 6) Hurt();
                if (killsMonsters && shot % 2 == 0 && shot / 2 < enemies.Length) FilmStage.Damage(enemies[shot / 2], 9999);
                // Put the monsters back, because each hit pushes them away.
                for (var i = 0; i < enemies.Length; i++) enemies[i].Object.WorldPosition = stage.ClearedPlaceMiddle + Place(i);
            });
            stage.Field.Spawner!.ClearNear(static _ => true);
            stage.PlayFrames(30);
        }

        static Vector2 Place(int i) => new(-0.1f + 0.9f * (i % 3), 0.5f * (i % 2) - 0.2f);

        void Hurt()
        {
            health.ClearInvincible();
            health.Hurt(5, stage.Hero.Object.WorldPosition + Vector2.UnitX);
            stage.PlayFrames(2);
        }
    }
}
