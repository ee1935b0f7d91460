using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Shrines.Crystal;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "ShrineFilm DIR" takes pictures of the puzzles as they are solved: forest and frost shrines, the four altars and how they fight,
/// the braziers and spirits of hell, and the cutscenes in which the gates break. Names of these films behind it take only those.
/// </summary>
public static class ShrineFilm
{
    private static readonly (string Name, Action Play)[] Films =
        [("forest", Forest), ("frost", Frost), ("altars", Altars), ("crystal", Crystal), ("braziers", Braziers), ("spirits", Spirits), ("hell", Hell), ("behind", Behind)];

    private static FilmStage stage = null!;
    private static string folder = "";

    private static GameField Field => stage.Field;

    private static CaveData Data => Field.Save!.Data;

    public static void Run(string[] args)
    {
        folder = Directory.CreateDirectory(args.Need(0)).FullName;
        using (stage = new FilmStage())
        {
            Field.Spawner!.IsEnabled = false;
            CheatFlags.NoAttack = CheatFlags.God = true;
            foreach (var (name, play) in Films)
                if (args.Length < 2 || args.Contains(name)) play();
        }
    }

    private static void Forest()
    {
        var map = FieldShrineMaps.Shrines[0];
        Go(map.Ax, map.Ay - 1.6f);
        Shoot("forest-0");
        foreach (var (i, bush) in Field.Hazards!.All.Where(h => h.Shrine == map.Id).ToArray().Index())
        {
            for (var blow = 0; blow < FieldShrineMaps.BushHits; blow++) bush.Hit(1, false, default);
            Film($"forest-{i + 1}", 1);
        }
        Field.Shrines!.WakeShrine();
        Film("forest-4", 12);
    }

    private static void Frost()
    {
        foreach (var map in FieldShrineMaps.Frosts)
        {
            Go(map.Ax + 1, map.Ay - 1.3f);
            Shoot(map.Id);
            foreach (var (i, statue) in Field.Hazards!.All.Where(h => h.RotOf != null && map.Has((int)h.HitPos.X, (int)h.HitPos.Y)).ToArray().Index())
            {
                while (statue.Targetable)
                {
                    statue.Hit(1, false, default);
                    stage.Skip(24);
                }
                Shoot($"{map.Id}-{i}");
            }
            Film($"{map.Id}-awake", 6);
            PopupManager.Instance.CloseAll();
        }
    }

    private static void Altars()
    {
        foreach (var altar in FieldHittables.All.OfType<Altar>().ToArray())
        {
            Go(altar.Map.Ax + 0.4f, altar.Map.Ay - 2.2f);
            for (var i = 0; i < 6; i++)
            {
                if (altar.CanHit) altar.Hit(1, false, default);
                Film($"{altar.Map.Kind}-{i}", 1);
            }
        }
    }

    private static void Crystal()
    {
        Go(1334.5f, 1256);
        Shoot("crystal");
        foreach (var n in new[] { 2, 4 })
        {
            Go(1100, 1370);
            Data.AltarDone = [.. FieldShrineMaps.Altars.Take(n).Select(static m => m.Id)];
            Field.Shrines!.StartCut(Field.Shrines.CrystalGate, n, n - 1);
            Film($"crystal-{n}", 27);
        }
    }

    private static void Braziers()
    {
        Go(831.5f, 553.4f);
        Shoot("braziers");
        foreach (var i in new[] { 0, 2, 4, 7, 8 })
        {
            if (i == 8)
            {
                Go(824.5f, 550.4f);
                Shoot("braziers-reset");
            }
            Field.Hero!.Object.WorldPosition = new(828.5f + 3 * (i % 3), 556.7f - 3 * (i / 3));
            stage.Skip(20);
            Field.Shrines!.PressBrazier();
            Film($"braziers-{i}", 2);
        }
    }

    private static void Spirits()
    {
        Data.HellPuzzleDone = Data.HellGateOpen = true;
        Data.HellDoors = ["h1:1", "h3:1", "h3:2"];
        foreach (var site in FieldShrineMaps.HellSites)
        {
            Go(site.Ax, site.Ay - 1.4f);
            Shoot(site.Id);
            Field.Shrines!.WakeShrine();
            Film(site.Id, 8);
        }
        Data.HellGateOpen = false;
        Data.HellAwake.Clear();
    }

    private static void Hell()
    {
        Go(1000.5f, 584);
        Shoot("hell");
        foreach (var n in new[] { 1, 3 })
        {
            Go(1000, 560);
            Data.HellAwake = [.. FieldShrineMaps.HellSites.Take(n).Select(static s => s.Id)];
            Field.Shrines!.StartCut(Field.Shrines.HellGate, n, n - 1);
            Film($"hell-{n}", 30);
        }
    }

    /// <summary>The hero behind each thing that could hide him.</summary>
    private static void Behind()
    {
        Vector2[] things = [.. FieldShrineMaps.Shrines.Take(1).Concat(FieldShrineMaps.Frosts.Take(1)).Select(static m => new Vector2(m.Ax, m.Ay)),
            .. FieldShrineMaps.HellSites.Take(1).Select(static s => new Vector2(s.Ax, s.Ay))];
        foreach (var (i, at) in things.Index())
        {
            Go(at.X, at.Y + 0.5f);
            Shoot($"behind-{i}");
        }
    }

    private static void Go(float x, float y)
    {
        Field.Teleport(new Vector2(x, y));
        // Until the region's name is gone.
        stage.Skip(240);
    }

    /// <summary>Three pictures for each second.</summary>
    private static void Film(string name, int shots)
    {
        for (var i = 0; i < shots; i++)
        {
            stage.Skip(19);
            Shoot(shots > 1 ? $"{name}-{i:00}" : name);
        }
    }

    private static void Shoot(string name) => PictureFile.WritePng(stage.Shot(), Path.Combine(folder, name + ".png"));
}
