/*
 * Films a bot's fight as numbered PNG files. Run prepares a stage with a cleared place, walls and
 * monsters, then repeats one cycle: a MonsterFighter chooses a direction, the stick reports it,
 * the stage plays a frame, and after every fourth frame a picture is cut out and saved. At the end
 * it prints how many monsters were beaten.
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
/// "Brawl [DIR [REGION KIND KIND KIND]]" films a fight against three monsters as the player sees it, with about fifteen pictures a second.
/// </summary>
[Command("Brawl")]
public static class MonsterFightFilm
{
    private const int PictureWidthPx = 560, PictureHeightPx = 520, PicturePixelsBelowHero = 200, MaxPictures = 140, FramesBetweenPictures = 4;

    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : "artifacts/pictures";
        var region = args.Length > 1 ? Enum.Parse<RegionId>(args[1], ignoreCase: true) : RegionId.Moss;
        // All arguments from the third on are monster kinds, so their number is free. With only a
        // folder and a region, these three fight.
        var kinds = args.Length > 2 ? args[2..] : ["Toad", "Mush", "Snake"];
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage();
        LightPictures.EquipLantern(LanternBalance.Basic);
        stage.CarveEmptyPlaceAndGoThere(region, radius: 5);
        PlaceWalls(stage);
        Vector2[] places = [new(2.8f, 0.8f), new(-2.6f, 1.6f), new(2.2f, -2.2f)];
        // The places repeat when there are more than three kinds: the fourth monster gets the
        // first place again.
        var enemies = kinds.Select((kind, i) => stage.AddMonster(kind, places[i % places.Length], region, isStill: false)).ToArray();
        var player = new MonsterFighter(stage.Field, enemies, careful: true);
        var shots = new List<Texture>();
        // Go on for twelve pictures after the last monster has died.
        var picturesAfter = 0;
        // The limit of 140 pictures, or 560 frames, ends the film even if a monster survives.
        while (shots.Count < MaxPictures && picturesAfter < 12)
        {
            for (var i = 0; i < FramesBetweenPictures; i++)
            {
                // Ask exactly once per played frame. The fighter counts these calls, and measures
                // a threat's movement only if it also saw the threat in the call before.
                Input.ReportStick(player.ChooseWalkDirection());
                stage.PlayFrames(1);
            }
            var shot = new Texture(PictureWidthPx, PictureHeightPx, "shot");
            FilmStage.CopyMiddle(stage.TakePicture(), shot, left: 0, bottom: 0, PictureWidthPx, PictureHeightPx, PicturePixelsBelowHero);
            PictureFile.WritePng(shot, Path.Combine(folder, $"brawl-{shots.Count:000}.png"));
            shots.Add(shot);
            // The first picture with all monsters dead already counts as one of the twelve.
            if (enemies.All(static f => f.IsDead)) picturesAfter++;
        }
        Input.ReportStick(default);
        Console.WriteLine($"{shots.Count} pictures, {enemies.Count(static f => f.IsDead)} of {enemies.Length} monsters beaten");
    }

    /// <summary>
    /// Call this after the place is carved, because the walls are set relative to its middle.
    /// </summary>
    private static void PlaceWalls(FilmStage stage)
    {
        var (world, middle) = (stage.Field.World!, CellPos.FromPoint(stage.ClearedPlaceMiddle));
        var region = WorldRegions.Get(world.Generator.RegionAt(middle.X, middle.Y));
        foreach (var (x, y) in new[] { (-4, 3), (-4, 2), (-3, 3), (4, 3), (4, -3), (3, -4), (-4, -3) })
            world.Set(middle.X + x, middle.Y + y, CellData.Wall(region.WallA, region.Need));
        world.Set(middle.X + 3, middle.Y + 3, CellData.OreCell(region.OreOuter, region.WallA, region.Need));
    }
}
