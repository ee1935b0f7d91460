/*
 * Rebuilds fixed scenes in the running game and photographs them, so that they can be compared
 * with target pictures. For each chosen scene, TakePictureOfScene opens a field, overwrites some
 * cells, places the hero, enemies and damage numbers, and lets frames pass between these steps so
 * that each is at the right moment of its animation. Run writes every such picture to its own file
 * and collects it behind its target, if there is one. JoinPictures finally puts the collected
 * pairs side by side.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// Target pictures show how the game should look. "TargetSheet [DIR [TARGETS [NAME …]]]" rebuilds their places in the running game and
/// writes pictures of them. If TARGETS is the folder of the target pictures, "targets.jpg" shows each target beside the game's picture.
/// </summary>
[Command("TargetSheet")]
public static class TargetPictureComparison
{
    // Each letter stands for a cell, as PlaceWallsAndFloors explains. The rows begin at the left edge of the view.
    private static readonly Scene[] Scenes =
    [
        new("target-camp", RegionId.Camp, new(995, 1017), new(1000.9f, 1007.2f),
        [
            "DDDD...DDDDD",
            "DDDD...DDDDD",
            "DDD....DDDDD",
            "DSS...DDD.DD",
            "DSS...DDD.DD",
            "SSS...DDD.DS",
            "DSS...DD..SS",
            "DSS.......SS",
            "S~~.....OSSD",
            "S~~~...OOSDD",
            "S~~~...ODSDD",
            "DD~......SSD",
            "DDD....SSDDD",
        ], [new("Bug", -2, 2.7f), new("Bat", 0.7f, 3.6f)], [new("12", -2.4f, 3.6f, FieldText.White, false), new("27", -1.8f, 4.1f, FieldText.BigHit, true)]),
        new("target-crystal", RegionId.Crystal, new(1330, 1108), new(1335.65f, 1100.2f),
        [
            "QQQ......RRQ",
            "QRR.....RRRR",
            "QRR..RR....R",
            "QQQ..RR....Q",
            "QqQ.......RR",
            "QqQ......RRR",
            "QQ........qQ",
            "Q.........qQ",
            "Q........QqQ",
            "Q..~~~..QQQQ",
            "Q.~~~~.QQQQQ",
            "QQ.~~~.QQQQQ",
            "QqQ...QQQQQQ",
            "QqQ...RQQQQQ",
            "QQQ..RRQQQQQ",
        ], [new("Butterfly", -2.3f, 2.6f), new("Crayfish", 2, 0.2f)], [new("148", 2.1f, 2, FieldText.Crit, true)]),
        new("target-hive", RegionId.Hive, new(984, 1173), new(989.85f, 1166.2f),
        [
            "HH...H....HH",
            "HH..HHH...HH",
            "H...HHH....H",
            "H..........H",
            "HH.jj....HHH",
            "HHH.jj..HHHH",
            "HHH.jj..HHHH",
            "HH......HHHH",
            "H....H...HHH",
            "H...HHH...HH",
            "H...HHH...HH",
            "HH.......HHH",
            "HHH.....HHHH",
            "HHHH..HHHHHH",
        ], [new("Bee", -2.7f, 2.4f), new("Bee", 1.6f, 3.9f)], [new("35", -2.8f, 3.6f, FieldText.White, false)]),
        new("camp-scene", RegionId.Camp, default, default, Rows: [], Enemies: [], DamageNumbers: []),
    ];

    /// <summary>
    /// The position of an argument decides its meaning, so scene names can only follow both
    /// folders. Without names, all scenes are taken.
    /// </summary>
    public static void Run(string[] args)
    {
        var folder = args.ElementAtOrDefault(0) ?? "artifacts/pictures";
        var folderOfTargets = args.ElementAtOrDefault(1);
        var names = args.Skip(2).ToArray();
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        // Each target picture, followed by the game's picture of the same scene.
        var pairs = new List<Texture>();
        foreach (var scene in Scenes)
        {
            if (names.Length > 0 && !names.Contains(scene.Name)) continue;
            var picture = TakePictureOfScene(stage, scene);
            PictureFile.WritePng(picture, Path.Combine(folder, scene.Name + ".png"));
            if (folderOfTargets == null) continue;
            // Searches subfolders too and uses the first match. A scene without a target keeps its
            // own PNG but is left out of the joined picture.
            if (Directory.GetFiles(folderOfTargets, scene.Name + ".png", SearchOption.AllDirectories) is not [var target, ..]) continue;
            pairs.Add(PictureFile.Read(target));
            pairs.Add(picture);
        }
        if (pairs.Count > 0) PictureFile.WriteJpeg(JoinPictures(pairs), Path.Combine(folder, "targets.jpg"));
    }

    /// <summary>
    /// The order matters: the cells are set before the hero arrives, other monsters are removed
    /// before the long wait, and the short-lived damage numbers come last. When the picture is
    /// taken, the enemies have had 44 frames and the numbers 14.
    /// </summary>
    private static Texture TakePictureOfScene(Offscreen stage, Scene scene)
    {
        // The scene without rows shows the game's own camp, completely built.
        var showsCamp = scene.Rows.Length == 0;
        // The fixed seed gives each scene and each run the same starting cave, which matters
        // because cells outside the scene's rows stay as they were generated.
        var field = CavePictures.OpenField(seed: 7, isDark: true, save => save.Camp.Lv = showsCamp ? CampLevels.Max : 1);
        LightPictures.EquipLantern(LanternBalance.Basic);
        stage.DrawFrame();
        // The camp scene has only default values for its positions, so the hero's spot comes from
        // CampPictures. Its empty arrays make the steps for cells, enemies and numbers do nothing.
        var heroPosition = showsCamp ? CampPictures.DefaultHeroSpot : scene.HeroPosition;
        PlaceWallsAndFloors(field.World!, scene);
        field.Teleport(heroPosition);
        var spawner = field.Spawner!;
        // Clears without a filter, then disables the spawner so that it adds no monsters during
        // the wait. AddEnemies still calls SpawnRig on it directly.
        spawner.ClearNear(static _ => true);
        spawner.IsEnabled = false;
        // Wait until the region's name has disappeared.
        PlayFrames(260);
        SceneTree.SceneRoot.Find("MainUI")!.IsActive = false;
        AddEnemies(spawner, scene, heroPosition);
        // Let the enemies' animations begin.
        PlayFrames(30);
        ShowDamageNumbers(scene, heroPosition);
        // The numbers rise, and fade within a second. After these frames they are well visible.
        PlayFrames(14);
        stage.Renderer.Draw();
        return stage.Renderer.TakeScreenshot();

        void PlayFrames(int frames)
        {
            for (var i = 0; i < frames; i++) stage.DrawFrame();
        }
    }

    /// <summary>Adds enemies that neither walk nor attack.</summary>
    private static void AddEnemies(MonsterSpawner spawner, Scene scene, Vector2 heroPosition)
    {
        // SpawnRig may return null, and then that enemy is skipped. Setting the four stats to zero
        // keeps the others where the scene puts them.
        foreach (var (kind, x, y) in scene.Enemies)
            if (spawner.SpawnRig(kind, elite: false, scene.Region, heroPosition + new Vector2(x, y), owner: null) is { } enemy)
                enemy.Stats.speed = enemy.Stats.attack = enemy.Stats.reach = enemy.Stats.chaseRange = 0;
    }

    private static void ShowDamageNumbers(Scene scene, Vector2 heroPosition)
    {
        // The color also chooses the call: numbers in the Crit color go to ShowCrit, which takes
        // no size, so Big only matters for the others.
        foreach (var (text, x, y, color, big) in scene.DamageNumbers)
        {
            if (color == FieldText.Crit) FieldText.ShowCrit(heroPosition + new Vector2(x, y), text, color);
            else FieldText.ShowDamage(heroPosition + new Vector2(x, y), text, color, big);
        }
    }

    /// <summary>
    /// Rows run downwards while the world's Y grows upwards, so Y is subtracted. In "target-camp",
    /// which starts at (995, 1017), the first '~' is in row 8, column 1, and lands on cell (996,
    /// 1009). Letters without a case, such as '.', become plain floor. An ore cell takes its ore
    /// from the scene's region, and 'O' and 'q' differ in the wall around it.
    /// </summary>
    private static void PlaceWallsAndFloors(WorldGrid world, Scene scene)
    {
        for (var y = 0; y < scene.Rows.Length; y++)
            for (var x = 0; x < scene.Rows[y].Length; x++)
                world.Set(scene.UpperLeftCell.X + x, scene.UpperLeftCell.Y - y, scene.Rows[y][x] switch
                {
                    'D' => CellData.Wall(WallType.Dirt, need: 0),
                    'S' => CellData.Wall(WallType.Stone, need: 0),
                    'R' => CellData.Wall(WallType.Rock, need: 0),
                    'Q' => CellData.Wall(WallType.Quartz, need: 0),
                    'H' => CellData.Wall(WallType.Honey, need: 0),
                    'O' => CellData.OreCell(WorldRegions.Get(scene.Region).OreOuter, WallType.Dirt, regionNeed: 0),
                    'q' => CellData.OreCell(WorldRegions.Get(scene.Region).OreOuter, WallType.Quartz, regionNeed: 0),
                    '~' => new CellData { FloorKind = FloorKind.Water },
                    'j' => new CellData { FloorKind = FloorKind.Jelly },
                    _ => CellData.Floor,
                });
    }

    /// <summary>Puts all pictures in one row, at half their size.</summary>
    private static Texture JoinPictures(List<Texture> pictures)
    {
        // Every picture is read as if it had the offscreen size, up to 2 * Wide - 1 and 2 * High -
        // 1, so a target needs at least these dimensions. Picture i fills the columns from i *
        // Wide on. As targets and game pictures alternate in the list, each target stands directly
        // left of its counterpart.
        const int Wide = Offscreen.WidthPx / 2, High = Offscreen.HeightPx / 2;
        var sheet = new Texture(Wide * pictures.Count, High, "sheet");
        for (var i = 0; i < pictures.Count; i++)
            for (var y = 0; y < High; y++)
                for (var x = 0; x < Wide; x++) sheet[i * Wide + x, y] = GetAverageOfFourPixels(pictures[i], 2 * x, 2 * y);
        return sheet;
    }

    /// <summary>
    /// Averages the 2 by 2 block that starts at (x, y). The channels are summed as int, so four
    /// times 255 doesn't overflow, and the division rounds down: 10, 11, 11 and 11 give 43 / 4 =
    /// 10.
    /// </summary>
    private static Pixel GetAverageOfFourPixels(Texture from, int x, int y)
    {
        var (a, b, c, d) = (from[x, y], from[x + 1, y], from[x, y + 1], from[x + 1, y + 1]);
        return new Pixel((byte)((a.R + b.R + c.R + d.R) / 4), (byte)((a.G + b.G + c.G + d.G) / 4), (byte)((a.B + b.B + c.B + d.B) / 4));
    }

    /// <param name="UpperLeftCell">The cell of the first letter in <paramref name="Rows"/>.</param>
    private sealed record Scene(string Name, RegionId Region, CellPos UpperLeftCell, Vector2 HeroPosition,
        string[] Rows, Enemy[] Enemies, DamageNumber[] DamageNumbers);

    // The positions of enemies and of numbers that show damage are in cells from the hero.
    private readonly record struct Enemy(string Kind, float X, float Y);
    private readonly record struct DamageNumber(string Text, float X, float Y, Color Color, bool Big);
}
