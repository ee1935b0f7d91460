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
/// the braziers and spirits of hell, and the cutscenes in which the gates break. NAME chooses some of the <see cref="Films"/>.
/// </summary>
public static class ShrineFilm
{
    private static readonly (string Name, Action Play)[] Films =
        [("forest", FilmForestShrine), ("frost", FilmFrostShrines), ("altars", FilmAltars), ("crystal", FilmCrystalGate), ("braziers", FilmBraziers), ("spirits", FilmSpirits), ("hell", FilmHellGate), ("behind", ShootHeroBehind)];

    private static FilmStage stage = null!;
    private static string folder = "";

    private static GameField Field => stage.Field;

    private static CaveData Data => Field.Save!.Data;

    public static void Run(string[] args)
    {
        folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        using (stage = new FilmStage())
        {
            Field.Spawner!.IsEnabled = false;
            CheatFlags.NoAttack = CheatFlags.God = true;
            foreach (var (name, play) in Films)
                if (args.Length < 2 || args.Contains(name)) play();
        }
    }

    private static void FilmForestShrine()
    {
        var map = FieldShrineMaps.Shrines[0];
        MoveHero(map.Ax, map.Ay - 1.6f);
        Shoot("forest-0");
        foreach (var (i, bush) in Field.Hazards!.All.Where(h => h.Shrine == map.Id).ToArray().Index())
        {
            for (var blow = 0; blow < FieldShrineMaps.BushHits; blow++) bush.Hit(1, false, default);
            FilmSeconds($"forest-{i + 1}", 1);
        }
        Field.Shrines!.WakeShrine();
        FilmSeconds("forest-4", 12);
    }

    private static void FilmFrostShrines()
    {
        foreach (var map in FieldShrineMaps.Frosts)
        {
            MoveHero(map.Ax + 1, map.Ay - 1.3f);
            Shoot(map.Id);
            foreach (var (i, statue) in Field.Hazards!.All.Where(h => h.RotOf != null && map.Has((int)h.HitPos.X, (int)h.HitPos.Y)).ToArray().Index())
            {
                while (statue.Targetable)
                {
                    statue.Hit(1, false, default);
                    stage.SkipFrames(24);
                }
                Shoot($"{map.Id}-{i}");
            }
            FilmSeconds($"{map.Id}-awake", 6);
            PopupManager.Instance.CloseAll();
        }
    }

    private static void FilmAltars()
    {
        foreach (var altar in FieldHittables.All.OfType<Altar>().ToArray())
        {
            MoveHero(altar.Map.Ax + 0.4f, altar.Map.Ay - 2.2f);
            for (var i = 0; i < 6; i++)
            {
                if (altar.CanHit) altar.Hit(1, false, default);
                FilmSeconds($"{altar.Map.Kind}-{i}", 1);
            }
        }
    }

    private static void FilmCrystalGate()
    {
        MoveHero(1334.5f, 1256);
        Shoot("crystal");
        foreach (var n in new[] { 2, 4 })
        {
            MoveHero(1100, 1370);
            Data.AltarDone = [.. FieldShrineMaps.Altars.Take(n).Select(static m => m.Id)];
            Field.Shrines!.StartCut(Field.Shrines.CrystalGate, n, n - 1);
            FilmSeconds($"crystal-{n}", 27);
        }
    }

    private static void FilmBraziers()
    {
        MoveHero(831.5f, 553.4f);
        Shoot("braziers");
        foreach (var i in new[] { 0, 2, 4, 7, 8 })
        {
            if (i == 8)
            {
                MoveHero(824.5f, 550.4f);
                Shoot("braziers-reset");
            }
            Field.Hero!.Object.WorldPosition = new(828.5f + 3 * (i % 3), 556.7f - 3 * (i / 3));
            stage.SkipFrames(20);
            Field.Shrines!.PressBrazier();
            FilmSeconds($"braziers-{i}", 2);
        }
    }

    private static void FilmSpirits()
    {
        Data.HellPuzzleDone = Data.HellGateOpen = true;
        Data.HellDoors = ["h1:1", "h3:1", "h3:2"];
        foreach (var site in FieldShrineMaps.HellSites)
        {
            MoveHero(site.Ax, site.Ay - 1.4f);
            Shoot(site.Id);
            Field.Shrines!.WakeShrine();
            FilmSeconds(site.Id, 8);
        }
        Data.HellGateOpen = false;
        Data.HellAwake.Clear();
    }

    private static void FilmHellGate()
    {
        MoveHero(1000.5f, 584);
        Shoot("hell");
        foreach (var n in new[] { 1, 3 })
        {
            MoveHero(1000, 560);
            Data.HellAwake = [.. FieldShrineMaps.HellSites.Take(n).Select(static s => s.Id)];
            Field.Shrines!.StartCut(Field.Shrines.HellGate, n, n - 1);
            FilmSeconds($"hell-{n}", 30);
        }
    }

    /// <summary>Takes pictures of the hero behind things that could hide him.</summary>
    private static void ShootHeroBehind()
    {
        Vector2[] things = [.. FieldShrineMaps.Shrines.Take(1).Concat(FieldShrineMaps.Frosts.Take(1)).Select(static m => new Vector2(m.Ax, m.Ay)),
            .. FieldShrineMaps.HellSites.Take(1).Select(static s => new Vector2(s.Ax, s.Ay))];
        foreach (var (i, at) in things.Index())
        {
            MoveHero(at.X, at.Y + 0.5f);
            Shoot($"behind-{i}");
        }
    }

    private static void MoveHero(float x, float y)
    {
        Field.Teleport(new Vector2(x, y));
        // Wait until the region's name has disappeared.
        stage.SkipFrames(240);
    }

    /// <summary>Takes three pictures for each second.</summary>
    private static void FilmSeconds(string name, int shots)
    {
        for (var i = 0; i < shots; i++)
        {
            stage.SkipFrames(19);
            Shoot(shots > 1 ? $"{name}-{i:00}" : name);
        }
    }

    private static void Shoot(string name) => PictureFile.WritePng(stage.TakePicture(), Path.Combine(folder, name + ".png"));
}
