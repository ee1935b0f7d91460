using Lampwarren.Content.FieldArt;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Start;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Floors;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "CaveShots [DIR [SEED [X Y]]]" takes pictures of the cave: all regions and their borders, damaged walls, a slow walk, pools in
/// every shape, and frost. With X and Y it takes only one picture, at that cell.
/// </summary>
[Command("CaveShots")]
public static class CavePictures
{
    private static readonly (string Name, float X, float Y)[] Places =
    [
        ("camp", 1000, 1004), ("dirt", 1018, 1010), ("moss", 1000, 1110), ("hive", 1000, 1190), ("desert", 1000, 880),
        ("ice", 700, 1000), ("crystal", 1300, 1000), ("hell", 1000, 700),
    ];

    /// <summary>For each region, a position before its border.</summary>
    private static readonly (string Name, Vector2 Start, Vector2 DirectionToBorder)[] RegionBorders =
    [
        ("moss", new(1000, 1020), new(0, 1)), ("hive", new(1000, 1120), new(0, 1)), ("ice", new(960, 1000), new(-1, 0)),
        ("crystal", new(1040, 1000), new(1, 0)), ("hell", new(1000, 880), new(0, -1)),
    ];

    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : "artifacts/pictures";
        var seed = args.Length > 1 ? int.Parse(args[1]) : 7;
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        var field = OpenField(seed);
        stage.DrawFrame();
        var world = field.World!;
        if (args.Length > 3)
        {
            Go(float.Parse(args[2]), float.Parse(args[3]));
            Shoot("place");
            return;
        }
        foreach (var (name, x, y) in Places)
        {
            Go(x, y);
            Shoot(name);
        }
        Go(1000, 1000);
        PlaceDamagedWalls(field);
        Shoot("marks");
        // The hero moves by less than half a pixel from one picture to the next. Nothing may flicker.
        for (var i = 0; i < 8; i++)
        {
            field.Hero!.Object.WorldPosition += new Vector2(0.0043f, 0.0041f);
            Shoot("walk-" + i, frames: 1);
        }
        foreach (var (name, start, direction) in RegionBorders)
        {
            // Walk from inside the region to its border, and clear the 16 × 24 cells that the screen shows there.
            var border = start;
            while (RegionAt(border) == RegionAt(start)) border += direction;
            for (var y = 0; y < 24; y++)
                for (var x = 0; x < 16; x++) world.Set((int)border.X - 8 + x, (int)border.Y - 12 + y, CellData.Floor);
            Go(border.X, border.Y);
            Shoot("border-" + name);
        }
        PlacePools(world);
        for (var i = 0; i < 3; i++) Shoot("lakes-" + i, frames: 20);
        PlaceFrost(world);
        Shoot("frost");
        IceFrostMap.End();
        for (var kind = FloorKind.Wood; kind <= FloorKind.Jelly; kind++)
        {
            PlacePoolsOfAllShapes(world, kind);
            Shoot("pools-" + kind);
        }

        RegionId RegionAt(Vector2 at) => world.Generator.RegionAt((int)at.X, (int)at.Y);

        void Go(float x, float y)
        {
            field.Teleport(new Vector2(x, y));
            field.FieldCamera!.Snap();
            stage.DrawFrame();
        }

        void Shoot(string name, int frames = 5)
        {
            for (var i = 0; i < frames; i++) stage.DrawFrame();
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.TakeScreenshot(), Path.Combine(folder, name + ".png"));
        }
    }

    /// <summary>Places three rows of walls, with a column for each material.</summary>
    private static void PlaceDamagedWalls(GameField field)
    {
        const int MaxHp = 2;
        var (world, walls) = (field.World!, field.wallStreamer!);
        // From the upper to the lower row. The game marks the wall that the hero mines, in another colour if it is too hard for his pick.
        (int Hp, bool IsMarked, bool IsMarkedAsTooHard)[] rows = [(MaxHp, false, false), (1, true, false), (0, true, true)];
        for (var type = WallType.Dirt; type <= WallType.Plank; type++)
        {
            foreach (var (row, wall) in rows.Index())
            {
                var cell = new CellPos(995 + (int)type, 1007 - 3 * row);
                world.Set(cell.X, cell.Y, CellData.Wall(type, need: 0) with { Hp = wall.Hp, MaxHp = MaxHp });
                walls.GetView(cell)?.SetTarget(wall.IsMarked, wall.IsMarkedAsTooHard);
            }
        }
    }

    private static void PlacePools(WorldGrid world)
    {
        string[] rows =
        [
            "..............",
            "..~~~..#......",
            ".~~~~~.##..ll.",
            ".~~~~~~.#.llll",
            ".~~~~~~~~.llll",
            "..~~~~~~~..ll.",
            "...~~~~~...l..",
            "....~~~.......",
            "......~....i..",
            "..........iii.",
            ".jj......iiii.",
            "jjjj......iii.",
            "jjjj..........",
            ".jj.j..wwww...",
            ".......wwww.~.",
            ".......wwww...",
            "..............",
        ];
        var corner = CellPos.FromPoint(GameField.Instance!.FieldCamera!.Object.WorldPosition) + new CellPos(-7, 8);
        for (var y = 0; y < rows.Length; y++)
        {
            for (var x = 0; x < rows[y].Length; x++)
            {
                world.Set(corner.X + x, corner.Y - y, rows[y][x] switch
                {
                    '#' => CellData.Wall(WallType.Dirt, need: 0),
                    '~' => new CellData { FloorKind = FloorKind.Water },
                    'l' => new CellData { FloorKind = FloorKind.Lava },
                    'i' => new CellData { FloorKind = FloorKind.Ice },
                    'j' => new CellData { FloorKind = FloorKind.Jelly },
                    'w' => new CellData { FloorKind = FloorKind.Wood },
                    _ => CellData.Floor,
                });
            }
        }
    }

    /// <summary>Covers the screen with creeping ice. Each row is more frozen than the row below it. On the right half the ice is melting.</summary>
    private static void PlaceFrost(WorldGrid world)
    {
        const int Wide = 12, High = 20;
        // The upper rows are completely frozen.
        const float RowsUntilFrozen = High - 4;
        var corner = CellPos.FromPoint(GameField.Instance!.FieldCamera!.Object.WorldPosition) + new CellPos(-Wide / 2, -High / 2);
        IceFrostMap.Begin(new CellRect(corner.X, corner.Y, Wide, High));
        for (var y = 0; y < High; y++)
        {
            for (var x = 0; x < Wide; x++)
            {
                var cell = corner + new CellPos(x, y);
                world.Set(cell.X, cell.Y, new CellData { FloorKind = FloorKind.Ice });
                IceFrostMap.Set(cell, frost: y / RowsUntilFrozen, isMelting: x >= Wide / 2);
            }
        }
        IceFrostMap.Flush();
    }

    /// <summary>Places a pool cell with every possible combination of neighbours, seven in each row, around the camera.</summary>
    private static void PlacePoolsOfAllShapes(WorldGrid world, FloorKind kind)
    {
        const int ShapesPerRow = 7, CellsPerShape = 4, Wide = 29, High = 33;
        var camera = GameField.Instance!.FieldCamera!;
        camera.Zoom = 0.4f;
        var corner = CellPos.FromPoint(camera.Object.WorldPosition) + new CellPos(-14, -16);
        for (var y = 0; y < High; y++)
            for (var x = 0; x < Wide; x++) world.Set(corner.X + x, corner.Y + y, CellData.Floor);
        var shape = 0;
        foreach (var mask in FloorArt.NeighbourMaskPerPoolShape)
        {
            var middle = corner + new CellPos(2 + shape % ShapesPerRow * CellsPerShape, 2 + shape / ShapesPerRow * CellsPerShape);
            Fill(0, 0);
            // Each bit of the mask stands for one neighbour. The first one is above, and the others follow clockwise.
            (int X, int Y)[] neighbours = [(0, 1), (1, 1), (1, 0), (1, -1), (0, -1), (-1, -1), (-1, 0), (-1, 1)];
            for (var bit = 0; bit < neighbours.Length; bit++)
                if ((mask >> bit & 1) != 0) Fill(neighbours[bit].X, neighbours[bit].Y);
            shape++;

            void Fill(int x, int y) => world.Set(middle.X + x, middle.Y + y, new CellData { FloorKind = kind });
        }
    }

    /// <summary>Opens the field with a new save that is never written to disk.</summary>
    /// <param name="isDark">False leaves the darkness out, so that the whole cave is bright.</param>
    /// <param name="prepare">Changes the save before the field opens.</param>
    internal static GameField OpenField(int seed, bool isDark = false, Action<UserData>? prepare = null)
    {
        GameStart.PrepareForFirstScene();
        CheatFlags.NoSave = true;
        UserDataManager.Instance.Data = new UserData();
        FieldTutorial.MarkAllAsDone(UserDataManager.Instance.Data.Camp);
        prepare?.Invoke(UserDataManager.Instance.Data);
        FinishLoading(AtlasManager.Instance.Load());
        FinishLoading(TableManager.Instance.LoadTables(null));
        var scene = AssetLoader.LoadNow<Template>(GameSceneManager.MainGameSceneKey)!.Create();
        var field = scene.GetInSelfOrChildren<GameField>()!;
        field.debugSeed = seed;
        if (!isDark) field.darkness = null;
        SceneTree.OpenScene(scene);
        return GameField.Instance!;
    }

    /// <summary>Runs a loading coroutine to its end. The game's loop doesn't run meanwhile, so finished loads are reported here.</summary>
    internal static void FinishLoading(IEnumerator<Wait> loading)
    {
        for (; loading.MoveNext(); AssetLoader.CompleteReadyRequests()) Thread.Sleep(1);
    }
}
