using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;
using K = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "HazardFilm DIR [NAME…]" writes a strip of each kind of hazard through its whole cycle on its region's floor, with the
/// hero in its reach, and of the hero bound by vine, ice and wax.
/// </summary>
public static class HazardFilm
{
    private const float T = GameUnits.HtmlCellPx;

    private const int Height = 260;

    /// <summary>Where the hero stands, in cells from the hazard; how many pictures, how many frames lie between them, and
    /// how wide each is. At first he keeps away.</summary>
    private sealed record Reel(string Name, RegionId Region, Action<FieldHazards, Vector2> Place, Vector2 Hero, int Shots, int Every,
        int Width = 250)
    {
        public int Away => 1520 / Width;
    }

    private static readonly Reel[] Reels =
    [
        new("vine", RegionId.Moss, Put(K.Vine), new(0.2f, 0.1f), 18, 12),
        new("spore", RegionId.Moss, Put(K.Spore), new(0.9f, 0), 24, 20),
        new("shrine-bush", RegionId.Moss, Put(K.Spore, static h => (h.Pure, h.Hp, h.Max, h.Flash) = ("", 2, 4, 0.7f)), new(0.9f, 0), 12, 10),
        new("pure-bush", RegionId.Moss, Put(K.Spore, static h => h.Gone = true), new(0.9f, 0), 12, 10),
        new("gas", RegionId.Moss, Put(K.Gas), new(0.6f, 0.2f), 18, 15),
        new("honey", RegionId.Hive, Put(K.Honey), new(0.9f, 0), 12, 10),
        new("comb", RegionId.Hive, PutComb, new(0.6f, -0.6f), 24, 12),
        new("sand", RegionId.Desert, Put(K.Sand), new(0.9f, 0.3f), 18, 10),
        new("thin", RegionId.Ice, Put(K.Thin), new(0.2f, 0.1f), 24, 14),
        new("thin-wide", RegionId.Ice, Put(K.Thin, static h => h.R = 88), new(1.2f, 0.1f), 18, 12),
        new("roll", RegionId.Ice, Put(K.Roll, static h => (h.X0, h.X1, h.Off) = (h.X - 200, h.X + 190, 0)), new(0.3f, 0), 18, 9, 500),
        new("statue", RegionId.Ice, Put(K.Statue), new(1.6f, 0.2f), 24, 14, 500),
        new("statue-left", RegionId.Ice, Put(K.Statue, static h => (h.Ang, h.T) = (MathF.PI, 2)), new(-1.6f, 0), 12, 12, 500),
        new("tower", RegionId.Crystal, Put(K.Tower, static h => h.Ang = 2), new(1.5f, -0.5f), 30, 12, 500),
        new("tower-off", RegionId.Crystal, Put(K.Tower, static h => h.Dead = 0.5f), new(1.5f, -0.5f), 8, 10, 380),
        new("tiles", RegionId.Crystal, PutTiles(false), new(0, 0), 18, 10, 380),
        new("tiles-hot", RegionId.Hell, PutTiles(true), new(0, 0), 18, 10, 380),
        new("beam", RegionId.Crystal, PutBeam(false), new(0, -0.2f), 18, 11, 380),
        new("beam-hot", RegionId.Hell, PutBeam(true), new(0, -0.2f), 18, 11, 380),
        new("vent", RegionId.Hell, Put(K.Vent), new(0.1f, 0.1f), 30, 8),
        new("bound-vine", RegionId.Moss, Bind(RootKind.Vine, 1.2f), new(0, 0), 18, 6),
        new("bound-ice", RegionId.Ice, Bind(RootKind.Ice, 1.5f), new(0, 0), 18, 7),
        new("bound-wax", RegionId.Hive, Bind(RootKind.Wax, 1.5f), new(0, 0), 18, 7),
    ];

    public static void Run(string[] args)
    {
        var folder = args.Need(0);
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage(dark: false);
        CheatFlags.NoAttack = true;
        foreach (var reels in Reels.Where(r => args.Length == 1 || args.Contains(r.Name)).GroupBy(static r => r.Region))
            foreach (var (number, reel) in reels.Index()) Film(stage, reel, number, Path.Combine(folder, reel.Name + ".png"));
    }

    private static void Film(FilmStage stage, Reel reel, int number, string path)
    {
        stage.Yard(reel.Region, number: number);
        stage.Field.Teleport(stage.Middle + new Vector2(0, -3));
        var health = stage.Field.HeroHealth!;
        health.SetMax(9999, fill: true);
        health.ClearInvincible();
        reel.Place(stage.Field.Hazards!, stage.Middle);
        // The hazard stays in the middle, wherever the hero is driven.
        stage.Strip(path, reel.Shots, reel.Every, reel.Width, Height, 120, stage.Middle, shot =>
        {
            if (shot != reel.Away) return;
            stage.Hero.Object.WorldPosition = stage.Middle + reel.Hero;
            stage.Field.FieldCamera?.Snap();
        });
        Input.ReportKeyUp(Key.D);
    }

    private static Action<FieldHazards, Vector2> Put(K kind, Action<FieldHazards.Hz>? with = null) => (hazards, at) =>
    {
        var h = FieldHazards.Make(kind, at.X * T, at.Y * T);
        h.T = 0;
        with?.Invoke(h);
        hazards.AddFixed(h);
    };

    private static void PutComb(FieldHazards hazards, Vector2 at)
    {
        var cell = CellPos.FromPoint(at);
        GameField.Instance!.World!.Set(cell.X, cell.Y + 1, CellData.Wall(WallType.Honey, 0));
        Put(K.Comb, h => (h.Wx, h.Wy, h.Cd) = (cell.X, cell.Y + 1, 0.3f))(hazards, at);
    }

    private static Action<FieldHazards, Vector2> PutTiles(bool hot) => (hazards, at) =>
    {
        var cell = CellPos.FromPoint(at);
        Put(K.Tiles, h =>
        {
            h.Cells = [.. Enumerable.Range(0, 12).Select(i => new CellPos(cell.X - 2 + i % 4, cell.Y - 1 + i / 4))];
            (h.Pats, h.Hot) = ([[0, 2, 5, 7, 8, 10], [1, 3, 4, 6, 9, 11]], hot);
        })(hazards, at);
    };

    private static Action<FieldHazards, Vector2> PutBeam(bool hot) =>
        Put(K.HBeam, h => (h.X0, h.X1, h.Hot) = (h.X - 180, h.X + 180, hot));

    private static Action<FieldHazards, Vector2> Bind(RootKind kind, float seconds) => (_, at) =>
    {
        GameField.Instance!.Hero!.Object.WorldPosition = at;
        Input.ReportKeyDown(Key.D);
        GameField.Instance.Hero.Root(seconds, kind);
    };
}
