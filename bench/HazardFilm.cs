/*
 * Films hazards one after the other on a single field, each as a PNG strip with six pictures in a
 * row. Run picks reels by name and hands them to Film, which clears a floor, lets the game settle,
 * calls the reel's Place action, moves the hero and then alternates between running frames and
 * copying a cutout of the screen. Put, PutComb, PutTiles, PutBeam and Bind only build or are such
 * actions; nothing is placed until Film calls them. Hero, camera and keys are shared by all reels,
 * so Film sets them up again each time.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;
using K = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Bench;

/// <summary>
/// "HazardFilm DIR [NAME…]" writes a strip of each kind of hazard through its whole cycle on its region's floor, with the
/// hero in its reach, and of the hero bound by vine, ice and wax.
/// </summary>
public static class HazardFilm
{
    /// <summary>
    /// Converts cells to the units of hazard coordinates, and also to screen pixels when Film looks
    /// for the hazard in the screenshot.
    /// </summary>
    private const float T = GameUnits.HtmlCellPx;

    /// <summary>Of one picture, and how many stand side by side.</summary>
    private const int Width = 420, Height = 300, Columns = 6;

    /// <summary>Where the hero stands, in cells from the hazard; how many pictures, and how many frames lie between them.</summary>
    private sealed record Reel(string Name, RegionId Region, Action<FieldHazards, Vector2> Place, Vector2 Hero, int Shots, int Every);

    /// <summary>
    /// A reel lasts Shots × Every frames, for vine 18 × 12 = 216. Hero offsets are in cells, but
    /// values such as R, X0 and X1 are in hazard units, which are cells times T. The position in
    /// this list also decides where a reel is filmed, so inserting one moves those after it.
    /// </summary>
    private static readonly Reel[] Reels =
    [
        new("vine", RegionId.Moss, Put(K.Vine), new(0.2f, 0.1f), 18, 12),
        new("spore", RegionId.Moss, Put(K.Spore), new(0.9f, 0), 24, 20),
        new("gas", RegionId.Moss, Put(K.Gas), new(0.6f, 0.2f), 18, 15),
        new("honey", RegionId.Hive, Put(K.Honey), new(0.9f, 0), 6, 10),
        new("comb", RegionId.Hive, PutComb, new(0.6f, -0.6f), 24, 12),
        new("sand", RegionId.Desert, Put(K.Sand), new(0.9f, 0.3f), 12, 10),
        new("thin", RegionId.Ice, Put(K.Thin), new(0.2f, 0.1f), 24, 14),
        new("thin-wide", RegionId.Ice, Put(K.Thin, static h => h.R = 88), new(1.2f, 0.1f), 6, 10),
        new("roll", RegionId.Ice, Put(K.Roll, static h => (h.X0, h.X1, h.Off) = (h.X - 200, h.X + 190, 0)), new(0.3f, 0), 18, 9),
        new("statue", RegionId.Ice, Put(K.Statue), new(1.6f, 0.2f), 24, 14),
        new("statue-left", RegionId.Ice, Put(K.Statue, static h => (h.Ang, h.T) = (MathF.PI, 2)), new(-1.6f, 0), 12, 12),
        new("tower", RegionId.Crystal, Put(K.Tower, static h => h.Ang = 2), new(1.5f, -0.5f), 30, 12),
        new("tower-off", RegionId.Crystal, Put(K.Tower, static h => h.Dead = 0.5f), new(1.5f, -0.5f), 6, 12),
        new("tiles", RegionId.Crystal, PutTiles(false), new(0, 0), 18, 10),
        new("tiles-hot", RegionId.Hell, PutTiles(true), new(0, 0), 18, 10),
        new("beam", RegionId.Crystal, PutBeam(false), new(0, -0.2f), 18, 11),
        new("beam-hot", RegionId.Hell, PutBeam(true), new(0, -0.2f), 18, 11),
        new("vent", RegionId.Hell, Put(K.Vent), new(0.1f, 0.1f), 30, 8),
        new("bound-vine", RegionId.Moss, Bind(RootKind.Vine, 1.2f), new(0, 0), 18, 6),
        new("bound-ice", RegionId.Ice, Bind(RootKind.Ice, 1.5f), new(0, 0), 18, 7),
        new("bound-wax", RegionId.Hive, Bind(RootKind.Wax, 1.5f), new(0, 0), 18, 7),
    ];

    /// <summary>
    /// Cell from which Film counts the places of a region. A region used by a reel needs an entry
    /// here, or the lookup throws.
    /// </summary>
    private static readonly Dictionary<RegionId, CellPos> Places = new()
    {
        [RegionId.Moss] = new(1000, 1130), [RegionId.Hive] = new(1000, 1183), [RegionId.Desert] = new(1000, 850),
        [RegionId.Ice] = new(700, 1000), [RegionId.Crystal] = new(1330, 1100), [RegionId.Hell] = new(900, 680),
    };

    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : throw new ArgumentException("where to?");
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        var field = CaveShots.OpenField(7);
        field.Spawner!.Enabled = false;
        CheatFlags.NoAttack = true;
        for (var i = 0; i < 10; i++) stage.Frame();
        // The directory alone films everything, and unknown names are skipped silently. The index
        // is passed on so that a reel filmed alone gets the same place as in a full run.
        for (var i = 0; i < Reels.Length; i++)
            if (args.Length == 1 || args.Contains(Reels[i].Name)) Film(stage, field, Reels[i], i, Path.Combine(folder, Reels[i].Name + ".png"));
    }

    private static void Film(Offscreen stage, GameField field, Reel reel, int number, string path)
    {
        // Each has a place of its own, out of sight of the others.
        var at = Places[reel.Region];
        // Steps of 20 cells keep the cleared squares of 13 × 13 apart. For example, roll has index
        // 8, and 8 % 5 = 3 moves it from (700, 1000) to (700, 1060).
        at = reel.Region is RegionId.Ice or RegionId.Crystal ? at with { Y = at.Y + 20 * (number % 5) } : at with { X = at.X + 20 * (number % 5) };
        for (var y = at.Y - 6; y <= at.Y + 6; y++)
            for (var x = at.X - 6; x <= at.X + 6; x++) field.World!.Set(x, y, CellData.Floor);
        // The hero waits three cells away while the frames below run. The hazard is added only
        // afterwards, so its cycle begins with the filming.
        field.Teleport(at.Center + new Vector2(0, -3));
        for (var i = 0; i < 90; i++) stage.Frame();
        field.HeroHealth!.SetMax(1_000_000, fill: true);
        field.HeroHealth.ClearInvincible();
        reel.Place(field.Hazards!, at.Center);
        field.Hero!.Object.WorldPosition = at.Center + reel.Hero;
        // The hero was just moved by hand, so the camera has to jump after him before the first
        // picture.
        field.FieldCamera!.Snap();
        // The number of rows is rounded up: 18 pictures give (18 + 5) / 6 = 3 rows, a strip of
        // 2520 × 900.
        var strip = new Texture(Width * Columns, Height * ((reel.Shots + Columns - 1) / Columns), "strip");
        for (var shot = 0; shot < reel.Shots; shot++)
        {
            for (var i = 0; i < reel.Every; i++) stage.Frame();
            stage.Renderer.Draw();
            var screen = stage.Renderer.Screenshot();
            // The hazard stays in the middle, wherever the hero is driven.
            var off = (at.Center - field.FieldCamera.Object.WorldPosition) * T;
            // Puts the hazard in the middle of the cutout's width and 120 pixels from its lower
            // edge.
            var (fromX, fromY) = ((screen.Width - Width) / 2 + (int)off.X, screen.Height / 2 + (int)off.Y - 120);
            // Rows are filled from the top, though y counts from the bottom. In a strip 900 high,
            // picture 7 has column 1 and row 1, so left is 420 and bottom is 900 − 600 = 300.
            var (left, bottom) = (shot % Columns * Width, strip.Height - (shot / Columns + 1) * Height);
            // Starting at 1 leaves a line one pixel wide between the pictures. Where the cutout
            // reaches past the screenshot, Clamp repeats its edge.
            for (var y = 1; y < Height; y++)
                for (var x = 1; x < Width; x++)
                    strip[left + x, bottom + y] = screen[Math.Clamp(fromX + x, 0, screen.Width - 1), Math.Clamp(fromY + y, 0, screen.Height - 1)];
        }
        // Bind holds this key down. Without the release the hero would walk on in the next reel.
        Input.KeyUp(Key.D);
        PictureFile.WritePng(strip, path);
    }

    /// <summary>
    /// The returned action sets T to 0 before it calls "with", so a reel can choose another value,
    /// as statue-left does with 2.
    /// </summary>
    private static Action<FieldHazards, Vector2> Put(K kind, Action<FieldHazards.Hz>? with = null) => (hazards, at) =>
    {
        var h = FieldHazards.Make(kind, at.X * T, at.Y * T);
        h.T = 0;
        with?.Invoke(h);
        hazards.AddFixed(h);
    };

    private static void PutComb(FieldHazards hazards, Vector2 at)
    {
        var cell = CellPos.Of(at);
        // The wall must stand in the very cell that Wx and Wy name in the next line, so change
        // both together.
        GameField.Instance!.World!.Set(cell.X, cell.Y + 1, CellData.Wall(WallType.Honey, 0));
        Put(K.Comb, h => (h.Wx, h.Wy, h.Cd) = (cell.X, cell.Y + 1, 0.3f))(hazards, at);
    }

    private static Action<FieldHazards, Vector2> PutTiles(bool hot) => (hazards, at) =>
    {
        var cell = CellPos.Of(at);
        Put(K.Tiles, h =>
        {
            // Four columns and three rows, from X − 2 to X + 1 and Y − 1 to Y + 1. Pats holds
            // indices into this list and splits it like a chessboard: index 5 is the cell (X − 1,
            // Y), in the first pattern.
            h.Cells = [.. Enumerable.Range(0, 12).Select(i => new CellPos(cell.X - 2 + i % 4, cell.Y - 1 + i / 4))];
            (h.Pats, h.Hot) = ([[0, 2, 5, 7, 8, 10], [1, 3, 4, 6, 9, 11]], hot);
        })(hazards, at);
    };

    private static Action<FieldHazards, Vector2> PutBeam(bool hot) =>
        Put(K.HBeam, h => (h.X0, h.X1, h.Hot) = (h.X - 180, h.X + 180, hot));

    /// <summary>
    /// Ignores the hazards and the place, because it binds the hero himself. The held key makes him
    /// strain against the bond, and shows when it lets go.
    /// </summary>
    private static Action<FieldHazards, Vector2> Bind(RootKind kind, float seconds) => (_, _) =>
    {
        Input.KeyDown(Key.D);
        GameField.Instance!.Hero!.Root(seconds, kind);
    };
}
