/*
 * Stages a short fight between a steered hero and a few monsters and writes it as numbered PNG
 * pictures. Run sets up the yard, its obstacles and the monsters, then alternates between playing
 * a few steps and taking one picture. The hero is moved only through stick input, which
 * Player.Step supplies anew before each step of the stage.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Brawl DIR [REGION KIND KIND KIND]" films how the hero deals with three monsters, as the player sees it: each tenth of a
/// second as a picture of its own, and all as a strip.
/// </summary>
public static class Brawl
{
    /// <summary>
    /// Every is the number of steps between pictures, so Most = 140 pictures cover at most 560 of
    /// them.
    /// </summary>
    private const int Wide = 560, High = 520, Below = 200, Most = 140, Every = 4;

    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : "artifacts/pictures";
        var region = args.Length > 1 ? Enum.Parse<RegionId>(args[1], ignoreCase: true) : RegionId.Moss;
        var kinds = args.Length > 2 ? args[2..] : ["Toad", "Mush", "Snake"];
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage();
        LightShots.TakeLantern(LanternBalance.Basic);
        stage.Yard(region, 5);
        Furnish(stage);
        Vector2[] places = [new(2.8f, 0.8f), new(-2.6f, 1.6f), new(2.2f, -2.2f)];
        // Places repeat when more than three kinds are given: the fourth monster starts where the
        // first does.
        var foes = kinds.Select((kind, i) => stage.Foe(kind, places[i % places.Length], region, still: false)).ToArray();
        var player = new Player(stage.Field, foes, careful: true);
        var shots = new List<Texture>();
        // Once all monsters are dead, twelve more pictures show the end. If one survives, only
        // Most ends the film.
        for (var after = 0; shots.Count < Most && after < 12; after += foes.All(static f => f.IsDead) ? 1 : 0)
        {
            for (var i = 0; i < Every; i++)
            {
                Input.ReportStick(player.Step());
                stage.Pass(1);
            }
            var shot = new Texture(Wide, High, "shot");
            FilmStage.Copy(stage.Shot(), shot, 0, 0, Wide, High, Below);
            // The picture is added to the list afterwards, so numbers start at 000.
            PictureFile.WritePng(shot, Path.Combine(folder, $"brawl-{shots.Count:000}.png"));
            shots.Add(shot);
        }
        // Let go of the stick, or the last direction would stay reported after the film.
        Input.ReportStick(default);
        Console.WriteLine($"{shots.Count} pictures, {foes.Count(static f => f.IsDead)} of {foes.Length} beaten");
    }

    /// <summary>A few walls and ores to fight around.</summary>
    private static void Furnish(FilmStage stage)
    {
        // Walls and ore take their material from the region the generator reports at the middle
        // cell, not from Run's argument.
        var (world, middle) = (stage.Field.World!, CellPos.FromPoint(stage.Middle));
        var region = WorldRegions.Get(world.Generator.RegionAt(middle.X, middle.Y));
        foreach (var (x, y) in new[] { (-4, 3), (-4, 2), (-3, 3), (4, 3), (4, -3), (3, -4), (-4, -3) })
            world.Set(middle.X + x, middle.Y + y, CellData.Wall(region.WallA, region.Need));
        world.Set(middle.X + 3, middle.Y + 3, CellData.OreCell(region.OreOuter, region.WallA, region.Need));
    }
}
