using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Light;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Shrines;

/// <summary>
/// A puzzle, or a group of puzzles that belong together, for example the shrines of the forest. What the hero has solved is only stored in the
/// cave's save, which is written at once. So a player who quits the game in the middle can go on from there.
/// </summary>
internal abstract class ShrinePuzzle(FieldShrines shrines, GameField scene)
{
    /// <summary>Positions are in cells, but everything is drawn in design pixels.</summary>
    protected const float PxPerCell = GameUnits.HtmlCellPx;

    /// <summary>Objects farther away from the hero aren't drawn. In cells.</summary>
    private const float DrawRangeXCells = 24, DrawRangeYCells = 30;

    protected FieldShrines Shrines => shrines;

    protected GameField Field => scene;

    protected FieldHazards Hazards => scene.Hazards!;

    protected CaveData Data => scene.Save!.Data;

    protected static Instant Time => Clock.Time;

    protected Vector2 HeroPosition => shrines.HeroPosition;

    protected bool IsHeroDown => scene.HeroHealth is { IsDown: true };

    /// <summary>Called once per frame, except during a cutscene.</summary>
    public virtual void Update(float dt)
    {
    }

    /// <summary>Adds the lights for this frame. Also called during a cutscene.</summary>
    public virtual void AddLights()
    {
    }

    public virtual void Draw(BossPaint painter)
    {
    }

    /// <summary>Adds marks to the world map or the small map.</summary>
    public virtual void AddMapMarks(List<FieldShrines.Mark> list, bool isWorldMap)
    {
    }

    /// <summary>Starts the puzzles again from the beginning. Their progress has been removed from the save before.</summary>
    public virtual void RestartFromBeginning()
    {
    }

    public virtual void OnFieldDestroyed()
    {
    }

    protected bool HasHeroSeen(Vector2 at) => scene.Sight?.IsSeen((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y)) == true;

    protected bool IsInDrawRange(Vector2 at) => MathF.Abs(at.X - HeroPosition.X) < DrawRangeXCells && MathF.Abs(at.Y - HeroPosition.Y) < DrawRangeYCells;

    protected bool IsVisible(Vector2 at) => IsInDrawRange(at) && HasHeroSeen(at);

    /// <summary>Returns a layer for something that stands on the ground. The layer is half transparent while it hides the hero.</summary>
    /// <param name="height">In design pixels.</param>
    protected BossPaint.Layer GetLayerFadingOverHero(BossPaint painter, Vector2 at, float height)
    {
        var toHero = HeroPosition - at;
        // The hero is hidden when he is behind the object, and neither beside nor above it. Each value goes softly from 0 (false) to 1 (true).
        var notBeside = Math.Clamp(1.6f - MathF.Abs(toHero.X), 0, 1);
        var behind = Math.Clamp(toHero.Y / 0.15f, 0, 1);
        var notAbove = Math.Clamp(2 * (height / PxPerCell - toHero.Y), 0, 1);
        var layer = painter.Actor(at.X * PxPerCell, at.Y * PxPerCell);
        layer.Alpha = 1 - 0.55f * (notBeside * behind * notAbove);
        return layer;
    }

    protected static int CountSolved(FieldShrineMaps.Map[] maps, List<string> ids)
    {
        var done = 0;
        foreach (var map in maps)
            if (ids.Contains(map.Id)) done++;
        return done;
    }

    /// <summary>Adds a hazard that is never removed. <paramref name="configure"/> can set further values first.</summary>
    protected Hazard AddHazard(HazardKind kind, Vector2 at, Action<Hazard>? configure = null)
    {
        var hazard = FieldHazards.Make(kind, at.X * PxPerCell, at.Y * PxPerCell, Rand.Visuals);
        configure?.Invoke(hazard);
        Hazards.AddFixed(hazard);
        return hazard;
    }

    /// <summary>Adds a floor whose tiles strike in patterns, one pattern after another.</summary>
    /// <param name="patterns">For each pattern, a function that returns whether the tile in a column and a row strikes. Row 0 is the upper one.</param>
    protected Hazard AddTrapTiles(Vector2 middle, CellPos upperLeftCell, int columns, int rows, params Func<int, int, bool>[] patterns) =>
        AddHazard(HazardKind.Tiles, middle, floor =>
        {
            var tiles = Enumerable.Range(0, columns * rows).ToArray();
            (floor.HazardLeftX, floor.HazardRightX) = (upperLeftCell.X * PxPerCell, (upperLeftCell.X + columns) * PxPerCell);
            floor.Cells = Array.ConvertAll(tiles, i => new CellPos(upperLeftCell.X + i % columns, upperLeftCell.Y - i / columns));
            floor.TilePatterns = Array.ConvertAll(patterns, strikes => Array.FindAll(tiles, i => strikes(i % columns, i / columns)));
        });

    protected void Save()
    {
        scene.Save!.MarkDirty();
        scene.Save.Write(scene);
    }

    /// <summary>Removes walls for good, and may uncover their cells on the map.</summary>
    protected void RemoveWalls(IEnumerable<CellPos> cells, bool reveal)
    {
        foreach (var (x, y) in cells)
        {
            if (scene.World!.IsSolid(x, y)) scene.World.Clear(x, y, out _);
            if (reveal) scene.Sight?.MarkSeen(x, y);
        }
    }

    protected void FillWithRock(IEnumerable<CellPos> cells)
    {
        foreach (var (x, y) in cells)
            if (!scene.World!.IsSolid(x, y)) scene.World.Restore(x, y, CellData.Wall(WallType.Rock, 0));
    }

    protected static void ShowText(Vector2 at, string text, Color color, bool big = true) => FieldText.Show(at, text, color, big);

    protected static void SpawnBurst(Vector2 at, Color color, int count) => FieldFx.Instance?.Burst(at, color, count);

    /// <summary>Adds a light for this frame. The radius is in design pixels. A light of strength 1 is as bright as daylight.</summary>
    protected static void AddLight(Vector2 at, float radius, float strength) => FieldDarkness.ExtraLights.Add(new Vector4(at, radius, strength));

    /// <summary>Adds a glow that shines through the darkness. X and Y are design pixels.</summary>
    protected static void AddGleam(float x, float y, Color color, float size) => FieldEmissive.Add(x / PxPerCell, y / PxPerCell, color, size);
}
