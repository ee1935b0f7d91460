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

namespace Lampwarren.Game.Shrines;

/// <summary>
/// One chain of puzzles. What it has reached stands in the cave's record and nowhere else, and is written at once, so that
/// whoever leaves in the middle finds a world that can be finished.
/// </summary>
internal abstract class ShrineChain(FieldShrines shrines, GameField scene)
{
    /// <summary>Design pixels for each cell: all is painted in them.</summary>
    protected const float CellPx = GameUnits.HtmlCellPx;

    private const float DrawRangeX = 24, DrawRangeY = 30;

    protected FieldShrines Shrines => shrines;

    protected GameField Field => scene;

    protected FieldHazards Hazards => scene.Hazards!;

    protected CaveData Data => scene.Save!.Data;

    protected static Instant Time => Clock.Time;

    protected Vector2 HeroPosition => shrines.HeroPosition;

    protected bool IsHeroDown => scene.HeroHealth is { IsDown: true };

    /// <summary>Once a frame, unless a cutscene runs.</summary>
    public virtual void Update(float dt)
    {
    }

    /// <summary>Lights for this frame, cutscene or not.</summary>
    public virtual void AddLights()
    {
    }

    public virtual void Draw(BossPaint paint)
    {
    }

    /// <summary>Adds what a map shows of it.</summary>
    public virtual void AddMapMarks(List<FieldShrines.Mark> list, bool world)
    {
    }

    /// <summary>As at the beginning; the record has forgotten it already.</summary>
    public virtual void Reset()
    {
    }

    /// <summary>The field is gone.</summary>
    public virtual void OnFieldDestroyed()
    {
    }

    protected bool IsSeen(Vector2 at) => scene.Sight?.IsSeen((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y)) == true;

    /// <summary>Near enough to be drawn.</summary>
    protected bool IsInDrawRange(Vector2 at) => MathF.Abs(at.X - HeroPosition.X) < DrawRangeX && MathF.Abs(at.Y - HeroPosition.Y) < DrawRangeY;

    protected bool IsVisible(Vector2 at) => IsInDrawRange(at) && IsSeen(at);

    /// <summary>To paint what stands on the ground there: see-through while it hides the hero.</summary>
    /// <param name="paint">The field's.</param>
    /// <param name="at">Its foot.</param>
    /// <param name="height">In design pixels.</param>
    protected BossPaint.Layer GetStandingLayer(BossPaint paint, Vector2 at, float height)
    {
        var to = HeroPosition - at;
        var hides = Math.Clamp(1.6f - MathF.Abs(to.X), 0, 1) * Math.Clamp(to.Y / 0.15f, 0, 1) * Math.Clamp(2 * (height / CellPx - to.Y), 0, 1);
        var on = paint.Actor(at.X * CellPx, at.Y * CellPx);
        on.Alpha = 1 - 0.55f * hides;
        return on;
    }

    /// <summary>How many of these places the record names.</summary>
    protected static int CountDone(FieldShrineMaps.Map[] maps, List<string> ids)
    {
        var done = 0;
        foreach (var map in maps)
            if (ids.Contains(map.Id)) done++;
        return done;
    }

    /// <summary>A hazard that belongs to the puzzle and stays.</summary>
    /// <param name="kind">Its kind.</param>
    /// <param name="at">Its foot, in cells.</param>
    /// <param name="configure">What else there is to say of it.</param>
    protected FieldHazards.Hz AddHazard(FieldHazards.K kind, Vector2 at, Action<FieldHazards.Hz>? configure = null)
    {
        var hazard = FieldHazards.Make(kind, at.X * CellPx, at.Y * CellPx, Rand.Looks);
        configure?.Invoke(hazard);
        Hazards.AddFixed(hazard);
        return hazard;
    }

    /// <summary>A floor of plates that strike in turns.</summary>
    /// <param name="at">Its middle, in cells.</param>
    /// <param name="corner">Its upper left cell.</param>
    /// <param name="columns">How wide it is.</param>
    /// <param name="rows">How high.</param>
    /// <param name="patterns">For each turn, whether the plate of a column and a row strikes; rows count downwards.</param>
    protected FieldHazards.Hz AddTiles(Vector2 at, CellPos corner, int columns, int rows, params Func<int, int, bool>[] patterns) =>
        AddHazard(FieldHazards.K.Tiles, at, floor =>
        {
            var plates = Enumerable.Range(0, columns * rows).ToArray();
            (floor.X0, floor.X1) = (corner.X * CellPx, (corner.X + columns) * CellPx);
            floor.Cells = Array.ConvertAll(plates, i => new CellPos(corner.X + i % columns, corner.Y - i / columns));
            floor.Pats = Array.ConvertAll(patterns, strikes => Array.FindAll(plates, i => strikes(i % columns, i / columns)));
        });

    protected void Save()
    {
        scene.Save!.MarkDirty();
        scene.Save.Write(scene);
    }

    /// <summary>Turns walls into floor for good.</summary>
    /// <param name="reveal">Also on the map.</param>
    protected void OpenWalls(IEnumerable<CellPos> cells, bool reveal)
    {
        foreach (var (x, y) in cells)
        {
            if (scene.World!.IsSolid(x, y)) scene.World.Clear(x, y, out _);
            if (reveal) scene.Sight?.MarkSeen(x, y);
        }
    }

    /// <summary>Turns floor into rock again.</summary>
    protected void CloseWalls(IEnumerable<CellPos> cells)
    {
        foreach (var (x, y) in cells)
            if (!scene.World!.IsSolid(x, y)) scene.World.Restore(x, y, CellData.Wall(WallType.Rock, 0));
    }

    protected static void ShowText(Vector2 at, string text, Color color, bool big = true) => FieldText.Show(at, text, color, big);

    protected static void SpawnBurst(Vector2 at, Color color, int n) => FieldFx.Instance?.Burst(at, color, n);

    /// <param name="at">In cells.</param>
    /// <param name="r">In design pixels.</param>
    /// <param name="strength">1 is as bright as day.</param>
    protected static void AddLight(Vector2 at, float r, float strength) => FieldDarkness.ExtraLights.Add(new Vector4(at, r, strength));

    /// <summary>A glow that shows through the night.</summary>
    protected static void AddGleam(float x, float y, Color color, float size) => FieldEmissive.Add(x / CellPx, y / CellPx, color, size);
}
