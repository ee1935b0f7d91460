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
        FilmAll(stage, folder, args[1..]);
    }

    /// <param name="names">Films only these kinds. Films all if it is empty.</param>
    internal static void FilmAll(FilmStage stage, string folder, params string[] names)
    {
        CheatFlags.NoAttack = true;
        foreach (var id in Enum.GetValues<RegionId>())
        {
            var region = stage.Field.Spawner!.regions[(int)id];
            Template?[] all = [.. region.mobs.Distinct(), .. region.slimes, region.elite];
            foreach (var template in all.OfType<Template>())
                if (names.Length == 0 || names.Contains(template.Name["Monster_".Length..])) FilmMonster(stage, id, template, folder);
        }
    }

    private static void FilmMonster(FilmStage stage, RegionId region, Template template, string folder)
    {
        stage.OpenYard(region, 7);
        stage.Field.HeroHealth!.SetMax(1_000_000, fill: true);
        var name = template.Name["Monster_".Length..];
        var (elite, rooted) = (name.EndsWith("_Elite", StringComparison.Ordinal), template.ReadOnlyInstance.Require<Monster>().stats.speed == 0);
        var enemy = stage.AddMonster(name.Replace("_Elite", ""), new Vector2(rooted ? 2.6f : 3.6f, 0.6f), region, elite, isStill: false);
        var shots = elite ? 100 : 40;
        stage.WriteStrip(Path.Combine(folder, name + ".png"), shots, elite ? 12 : 6, 528, 330, 130, stage.Middle + new Vector2(1.2f, 0), shot =>
        {
            if (elite && shot == shots / 2) enemy.Damage(enemy.Hp / 2 + 1, false, enemy.Position, 0, false);
        });
        stage.Field.Spawner!.ClearNear(static _ => true);
    }
}
