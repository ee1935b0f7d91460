using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Shrines.Crystal;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "ShrineFilm DIR [NAME …]" takes pictures of the puzzles while they are solved: the shrines of forest and frost, the fighting altars,
/// the braziers and spirits of hell, and the cutscenes in which the gates break. NAME chooses some of the <see cref="FilmsByName"/>.
/// </summary>
public static class ShrineFilm
{
    private static readonly (string Name, Action Play)[] FilmsByName =
    [
        ("forest", FilmForestShrine), ("frost", FilmFrostShrines), ("altars", FilmAltars), ("crystal", FilmCrystalGate),
        ("braziers", FilmBraziers), ("spirits", FilmSpirits), ("hell", FilmHellGate), ("behind", FilmHeroBehindShrines),
    ];

    private static FilmStage stage = null!;
    private static string folder = "";

    private static GameField Field => stage.Field;

    private static CaveData CaveData => Field.Save!.Data;

    public static void Run(string[] args)
    {
        folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        using (stage = new FilmStage())
        {
            Field.Spawner!.IsEnabled = false;
            CheatFlags.NoAttack = CheatFlags.God = true;
            var names = args[1..];
            foreach (var (name, play) in FilmsByName)
                if (names.Length == 0 || names.Contains(name)) play();
        }
    }

    /// <summary>The hero clears away the bushes around a shrine and wakes it.</summary>
    private static void FilmForestShrine()
    {
        var shrine = FieldShrineMaps.Shrines[0];
        MoveHeroTo(shrine.Ax, shrine.Ay - 1.6f);
        WritePicture("forest-0");
        var bushes = Field.Hazards!.All.Where(h => h.Shrine == shrine.Id).ToArray();
        foreach (var (i, bush) in bushes.Index())
        {
            for (var hit = 0; hit < FieldShrineMaps.BushHits; hit++) Hit(bush);
            TakePictures($"forest-{i + 1}", count: 1);
        }
        Field.Shrines!.WakeShrine();
        TakePictures($"forest-{bushes.Length + 1}", count: 12);
    }

    /// <summary>The hero turns the statues of each shrine until all of them look into the right direction.</summary>
    private static void FilmFrostShrines()
    {
        foreach (var shrine in FieldShrineMaps.Frosts)
        {
            MoveHeroTo(shrine.Ax + 1, shrine.Ay - 1.3f);
            WritePicture(shrine.Id);
            var statues = Field.Hazards!.All.Where(h => h.PuzzleDataOfStatue != null && shrine.Has((int)h.HitPos.X, (int)h.HitPos.Y)).ToArray();
            foreach (var (i, statue) in statues.Index())
            {
                // Each hit turns the statue a little. Once it has the right direction, it is no target any more.
                while (statue.Targetable)
                {
                    Hit(statue);
                    stage.FastForward(24);
                }
                WritePicture($"{shrine.Id}-{i}");
            }
            TakePictures($"{shrine.Id}-awake", count: 6);
            // Close the screen that announces a blessing after the last shrine.
            PopupManager.Instance.CloseAll();
        }
    }

    /// <summary>The hero hits each altar several times, and it fights back.</summary>
    private static void FilmAltars()
    {
        foreach (var altar in FieldHittables.All.OfType<Altar>().ToArray())
        {
            MoveHeroTo(altar.Map.Ax + 0.4f, altar.Map.Ay - 2.2f);
            for (var i = 0; i < 6; i++)
            {
                if (altar.CanHit) Hit(altar);
                TakePictures($"{altar.Map.Kind}-{i}", count: 1);
            }
        }
    }

    private static void FilmCrystalGate()
    {
        // In front of the gate.
        MoveHeroTo(1334.5f, 1256);
        WritePicture("crystal");
        // The cutscene lights one torch for each broken altar. With the fourth, the gate breaks.
        foreach (var torches in new[] { 2, 4 })
        {
            // The hero is far away from the gate when the cutscene begins.
            MoveHeroTo(1100, 1370);
            CaveData.AltarDone = [.. FieldShrineMaps.Altars.Take(torches).Select(static m => m.Id)];
            Field.Shrines!.StartCut(Field.Shrines.CrystalGate, litTorchCount: torches, newTorchIndex: torches - 1);
            TakePictures($"crystal-{torches}", count: 27);
        }
    }

    /// <summary>The hero lights the braziers of hell.</summary>
    private static void FilmBraziers()
    {
        MoveHeroTo(831.5f, 553.4f);
        WritePicture("braziers");
        // There are three rows of three braziers. Pressing these five solves the puzzle. Index 0 is at the upper left, and 2 at the upper right.
        int[] solution = [0, 2, 4, 7, 8];
        foreach (var brazier in solution)
        {
            // Before the last brazier, show the slab that would reset the puzzle.
            if (brazier == solution[^1])
            {
                MoveHeroTo(824.5f, 550.4f);
                WritePicture("braziers-reset");
            }
            var (row, column) = (brazier / 3, brazier % 3);
            // The braziers are three cells apart.
            Field.Hero!.Object.WorldPosition = new(828.5f + 3 * column, 556.7f - 3 * row);
            stage.FastForward(20);
            Field.Shrines!.PressBrazier();
            TakePictures($"braziers-{brazier}", count: 2);
        }
    }

    /// <summary>The hero wakes the spirit at each site of hell.</summary>
    private static void FilmSpirits()
    {
        CaveData.HellPuzzleDone = CaveData.HellGateOpen = true;
        // Open all doors on the way to the spirits. Each entry is a site and the number of one of its doors.
        CaveData.HellDoors = ["h1:1", "h3:1", "h3:2"];
        foreach (var site in FieldShrineMaps.HellSites)
        {
            MoveHeroTo(site.Ax, site.Ay - 1.4f);
            WritePicture(site.Id);
            Field.Shrines!.WakeShrine();
            TakePictures(site.Id, count: 8);
        }
        // Close the gate again for the next film.
        CaveData.HellGateOpen = false;
        CaveData.HellAwake.Clear();
    }

    private static void FilmHellGate()
    {
        MoveHeroTo(1000.5f, 584);
        WritePicture("hell");
        // The cutscene lights one torch for each awake spirit. With the third, the gate breaks.
        foreach (var torches in new[] { 1, 3 })
        {
            MoveHeroTo(1000, 560);
            CaveData.HellAwake = [.. FieldShrineMaps.HellSites.Take(torches).Select(static s => s.Id)];
            Field.Shrines!.StartCut(Field.Shrines.HellGate, litTorchCount: torches, newTorchIndex: torches - 1);
            TakePictures($"hell-{torches}", count: 30);
        }
    }

    private static void FilmHeroBehindShrines()
    {
        var (forest, frost, hell) = (FieldShrineMaps.Shrines[0], FieldShrineMaps.Frosts[0], FieldShrineMaps.HellSites[0]);
        Vector2[] shrines = [new(forest.Ax, forest.Ay), new(frost.Ax, frost.Ay), new(hell.Ax, hell.Ay)];
        foreach (var (i, shrine) in shrines.Index())
        {
            MoveHeroTo(shrine.X, shrine.Y + 0.5f);
            WritePicture($"behind-{i}");
        }
    }

    /// <summary>The hero hits something once. Puzzles count hits and ignore their strength.</summary>
    private static void Hit(IFieldHittable target) => target.Hit(damage: 1, big: false, from: default);

    private static void MoveHeroTo(float x, float y)
    {
        Field.Teleport(new Vector2(x, y));
        // Wait until the region's name has disappeared.
        stage.FastForward(240);
    }

    /// <summary>Takes pictures, three for each second.</summary>
    private static void TakePictures(string name, int count)
    {
        for (var i = 0; i < count; i++)
        {
            stage.FastForward(19);
            WritePicture(count > 1 ? $"{name}-{i:00}" : name);
        }
    }

    private static void WritePicture(string name) => PictureFile.WritePng(stage.TakePicture(), Path.Combine(folder, name + ".png"));
}
