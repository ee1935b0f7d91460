using Lampwarren.Engine.Assets;
using Lampwarren.Game.Core;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "MonsterFilm DIR [NAME …]" writes a strip of each kind of monster as it attacks a hero who stands still. Elites lose half their health
/// in the middle of the strip, so that they become enraged. NAME is the template's name without "Monster_".
/// </summary>
public static class MonsterFilm
{
    public static void Run(string[] args)
    {
        var folder = args.GetRequired(0);
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage(dark: false);
        FilmMonsters(stage, folder, args[1..]);
    }

    /// <param name="monsterNames">Films only these kinds. Films all if it is empty.</param>
    internal static void FilmMonsters(FilmStage stage, string folder, params string[] monsterNames)
    {
        CheatFlags.NoAttack = true;
        foreach (var id in Enum.GetValues<RegionId>())
        {
            var region = stage.Field.Spawner!.regions[(int)id];
            Template?[] all = [.. region.mobs.Distinct(), .. region.slimes, region.elite];
            foreach (var template in all.OfType<Template>())
                if (monsterNames.Length == 0 || monsterNames.Contains(template.Name["Monster_".Length..])) FilmMonster(stage, id, template, folder);
        }
    }

    private static void FilmMonster(FilmStage stage, RegionId region, Template template, string folder)
    {
        stage.CarveEmptyPlaceAndGoThere(region, radius: 7);
        stage.Field.HeroHealth!.SetMax(1_000_000, fill: true);
        var name = template.Name["Monster_".Length..];
        var isElite = name.EndsWith("_Elite", StringComparison.Ordinal);
        var canWalk = template.ReadOnlyInstance.Require<Monster>().stats.speed > 0;
        // A monster that can't walk is nearer, so that its attacks reach the hero.
        var enemy = stage.AddMonster(name.Replace("_Elite", ""), new Vector2(canWalk ? 3.6f : 2.6f, 0.6f), region, isElite, isStill: false);
        // Elites have more attacks, so their film is longer. In its second half they are enraged.
        var (pictureCount, framesApart) = isElite ? (100, 12) : (40, 6);
        var focus = stage.ClearedPlaceMiddle + new Vector2(1.2f, 0);
        var path = Path.Combine(folder, name + ".png");
        stage.WriteStrip(path, pictureCount, framesApart, width: 528, height: 330, pixelsBelowMiddle: 130, focus, beforeEach: shot =>
        {
            if (isElite && shot == pictureCount / 2) FilmStage.Damage(enemy, enemy.Hp / 2 + 1);
        });
        stage.Field.Spawner!.ClearNear(static _ => true);
    }
}
