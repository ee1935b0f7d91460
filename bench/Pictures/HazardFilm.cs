using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Game.World;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using Kind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "HazardFilm DIR [NAME …]" writes a strip of each kind of hazard. It shows the whole cycle, on the floor of the hazard's region, and
/// what the hazard does to the hero. Other strips show the hero bound by vines, ice and wax.
/// </summary>
public static class HazardFilm
{
    private const float PixelsPerCell = GameUnits.HtmlCellPx;
    private const int PictureHeightPx = 260;

    /// <summary>The hero appears once pictures of the hazard alone fill this width. So the wider the pictures, the fewer come before him.</summary>
    private const int StripWidthBeforeHeroAppearsPx = 1520;

    /// <summary>One strip of pictures and the hazard that it shows.</summary>
    /// <param name="HeroOffset">Where the hero appears in FirstPictureWithHero, in cells from the hazard. Until then he keeps away.</param>
    private sealed record HazardStrip(string Name, RegionId Region, Action<FieldHazards, Vector2> PlaceHazard, Vector2 HeroOffset,
        int PictureCount, int FramesApart, int Width = 250)
    {
        public int FirstPictureWithHero => StripWidthBeforeHeroAppearsPx / Width;
    }

    // Each row ends with HeroOffset, PictureCount, FramesApart and sometimes Width. Values of "h" are in design pixels, radians and seconds.
    private static readonly HazardStrip[] HazardStrips =
    [
        new("vine", RegionId.Moss, GetHazardPlacer(Kind.Vine), new(0.2f, 0.1f), 18, 12),
        new("spore", RegionId.Moss, GetHazardPlacer(Kind.Spore), new(0.9f, 0), 24, 20),
        new("shrine-bush", RegionId.Moss, GetHazardPlacer(Kind.Spore, static h => (h.ShrineBushSaveId, h.Hp, h.MaxHp, h.FlashSecondsLeft) = ("", 2, 4, 0.7f)),
            new(0.9f, 0), 12, 10),
        new("pure-bush", RegionId.Moss, GetHazardPlacer(Kind.Spore, static h => h.IsBushCleared = true), new(0.9f, 0), 12, 10),
        new("gas", RegionId.Moss, GetHazardPlacer(Kind.Gas), new(0.6f, 0.2f), 18, 15),
        new("honey", RegionId.Hive, GetHazardPlacer(Kind.Honey), new(0.9f, 0), 12, 10),
        new("comb", RegionId.Hive, PlaceHoneycomb, new(0.6f, -0.6f), 24, 12),
        new("sand", RegionId.Desert, GetHazardPlacer(Kind.Sand), new(0.9f, 0.3f), 18, 10),
        new("thin", RegionId.Ice, GetHazardPlacer(Kind.Thin), new(0.2f, 0.1f), 24, 14),
        new("thin-wide", RegionId.Ice, GetHazardPlacer(Kind.Thin, static h => h.Radius = 88), new(1.2f, 0.1f), 18, 12),
        new("roll", RegionId.Ice, GetHazardPlacer(Kind.Roll, static h => (h.HazardLeftX, h.HazardRightX, h.CycleOffsetSeconds) = (h.X - 200, h.X + 190, 0)),
            new(0.3f, 0), 18, 9, 500),
        new("statue", RegionId.Ice, GetHazardPlacer(Kind.Statue), new(1.6f, 0.2f), 24, 14, 500),
        new("statue-left", RegionId.Ice, GetHazardPlacer(Kind.Statue, static h => (h.FacingAngle, h.SecondsInState) = (MathF.PI, 2)),
            new(-1.6f, 0), 12, 12, 500),
        new("tower", RegionId.Crystal, GetHazardPlacer(Kind.Tower, static h => h.FacingAngle = 2), new(1.5f, -0.5f), 30, 12, 500),
        new("tower-off", RegionId.Crystal, GetHazardPlacer(Kind.Tower, static h => h.RepairSecondsLeft = 0.5f), new(1.5f, -0.5f), 8, 10, 380),
        new("tiles", RegionId.Crystal, GetTrapTilesPlacer(isInHell: false), new(0, 0), 18, 10, 380),
        new("tiles-hot", RegionId.Hell, GetTrapTilesPlacer(isInHell: true), new(0, 0), 18, 10, 380),
        new("beam", RegionId.Crystal, GetBeamHazardPlacer(isInHell: false), new(0, -0.2f), 18, 11, 380),
        new("beam-hot", RegionId.Hell, GetBeamHazardPlacer(isInHell: true), new(0, -0.2f), 18, 11, 380),
        new("vent", RegionId.Hell, GetHazardPlacer(Kind.Vent), new(0.1f, 0.1f), 30, 8),
        new("bound-vine", RegionId.Moss, GetActionThatBindsHero(RootKind.Vine, seconds: 1.2f), new(0, 0), 18, 6),
        new("bound-ice", RegionId.Ice, GetActionThatBindsHero(RootKind.Ice, seconds: 1.5f), new(0, 0), 18, 7),
        new("bound-wax", RegionId.Hive, GetActionThatBindsHero(RootKind.Wax, seconds: 1.5f), new(0, 0), 18, 7),
    ];

    public static void Run(string[] args)
    {
        var folder = args.GetRequired(0);
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage(dark: false);
        CheatFlags.NoAttack = true;
        // Each hazard of a region gets a place of its own. Otherwise it would be in the pictures of the next one.
        var names = args[1..];
        foreach (var stripsOfRegion in HazardStrips.Where(r => names.Length == 0 || names.Contains(r.Name)).GroupBy(static r => r.Region))
            foreach (var (placeNumber, strip) in stripsOfRegion.Index()) FilmHazard(stage, strip, placeNumber, Path.Combine(folder, strip.Name + ".png"));
    }

    private static void FilmHazard(FilmStage stage, HazardStrip strip, int placeNumber, string path)
    {
        stage.CarveEmptyPlaceAndGoThere(strip.Region, placeNumber: placeNumber);
        // The hero waits at a distance until it is his turn.
        stage.Field.Teleport(stage.ClearedPlaceMiddle + new Vector2(0, -3));
        var health = stage.Field.HeroHealth!;
        health.SetMax(9999, fill: true);
        health.ClearInvincible();
        strip.PlaceHazard(stage.Field.Hazards!, stage.ClearedPlaceMiddle);
        // The pictures are centred on the hazard, even when it pushes the hero away.
        stage.WriteStrip(path, strip.PictureCount, strip.FramesApart, strip.Width, PictureHeightPx, pixelsBelowMiddle: 120, stage.ClearedPlaceMiddle, shot =>
        {
            if (shot != strip.FirstPictureWithHero) return;
            stage.Hero.Object.WorldPosition = stage.ClearedPlaceMiddle + strip.HeroOffset;
            stage.Field.FieldCamera?.Snap();
        });
        // GetActionThatBindsHero has pressed this key in some strips, so that the bound hero tries to run. Release it again.
        Input.ReportKeyUp(Key.D);
    }

    /// <summary>Returns an action that creates a hazard at a position.</summary>
    /// <param name="adjust">Changes the hazard before it appears.</param>
    private static Action<FieldHazards, Vector2> GetHazardPlacer(Kind kind, Action<Hazard>? adjust = null) => (hazards, at) =>
    {
        var h = FieldHazards.Make(kind, at.X * PixelsPerCell, at.Y * PixelsPerCell);
        h.SecondsInState = 0;
        adjust?.Invoke(h);
        hazards.AddFixed(h);
    };

    /// <summary>Places a honeycomb on a wall. It can release its bees after 0.3 seconds.</summary>
    private static void PlaceHoneycomb(FieldHazards hazards, Vector2 at)
    {
        var cell = CellPos.FromPoint(at);
        GameField.Instance!.World!.Set(cell.X, cell.Y + 1, CellData.Wall(WallType.Honey, need: 0));
        GetHazardPlacer(Kind.Comb, h => (h.HoneycombWallCellX, h.HoneycombWallCellY, h.CooldownSecondsLeft) = (cell.X, cell.Y + 1, 0.3f))(hazards, at);
    }

    /// <summary>Returns an action that creates 4 × 3 trap tiles. One half of them hurts the hero, then the other half, and so on.</summary>
    private static Action<FieldHazards, Vector2> GetTrapTilesPlacer(bool isInHell) => (hazards, at) =>
    {
        var cell = CellPos.FromPoint(at);
        GetHazardPlacer(Kind.Tiles, h =>
        {
            h.Cells = [.. Enumerable.Range(0, 12).Select(i => new CellPos(cell.X - 2 + i % 4, cell.Y - 1 + i / 4))];
            (h.TilePatterns, h.IsInHell) = ([[0, 2, 5, 7, 8, 10], [1, 3, 4, 6, 9, 11]], isInHell);
        })(hazards, at);
    };

    private static Action<FieldHazards, Vector2> GetBeamHazardPlacer(bool isInHell) =>
        GetHazardPlacer(Kind.HBeam, h => (h.HazardLeftX, h.HazardRightX, h.IsInHell) = (h.X - 180, h.X + 180, isInHell));

    /// <summary>Returns an action that binds the hero, who tries to run to the right.</summary>
    private static Action<FieldHazards, Vector2> GetActionThatBindsHero(RootKind kind, float seconds) => (_, at) =>
    {
        GameField.Instance!.Hero!.Object.WorldPosition = at;
        Input.ReportKeyDown(Key.D);
        GameField.Instance.Hero.Root(seconds, kind);
    };
}
