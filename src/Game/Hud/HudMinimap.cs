/*
 * Shows a square window of the world around the hero as a texture, and places marks over it.
 * OnLateUpdate first moves the window's lower left cell, because the painted cells and the marks
 * are all measured from it, and then updates the badge, the marks and the ring. Marks follow in
 * each update, while the cells are repainted only after a change and with a pause between two
 * paintings.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Sight;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Shrines;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud;

/// <summary>The explored cells around the hero, with the camp, saved locations, puzzles and the next boss.</summary>
public sealed partial class HudMinimap : UiElement
{
    /// <summary>Number of cells on each side of the map. Each cell is one pixel of the texture.</summary>
    public const int Size = 64;

    internal static readonly Pixel Unseen = new(0x1A, 0x14, 0x1E);

    private const float RepaintIntervalSec = 0.12f;
    private const float RingCycleSec = 0.625f;

    private static readonly Color RingColor = Color.Parse("#78FF8C");

    public TextureView map = null!;
    public UiRect? heroMark, heroRing, campDot, bossDot, bossArrow;
    public Image? heroRingImage;

    /// <summary>Functions that create the marks of saved locations (waypoints) and of puzzles, and the parents of these marks.</summary>
    public Func<Image>? waypointTemplate, markTemplate;
    public UiRect? waypointLayer, markLayer;

    private readonly List<FieldShrines.Mark> puzzleMarks = [];
    private readonly List<Image> markDots = [], waypointDots = [];
    private Texture? texture;
    /// <summary>
    /// World cell in the map's lower left corner. The start value lies far from a usual window, so
    /// the first update counts as a move.
    /// </summary>
    private CellPos lowerLeftCell = new(int.MinValue, 0);
    /// <summary>
    /// Falls below zero while nothing changes, so the first change after a quiet time is painted in
    /// the same update.
    /// </summary>
    private float secondsToRepaint;
    private int seenCellsAtLastUpdate;
    private bool needsRepaint = true;

    /// <summary>Repaints the cells soon. It doesn't happen in each frame, to save time.</summary>
    public void MarkDirty() => needsRepaint = true;

    protected override void OnCreated()
    {
        // Without smoothing, each cell stays a sharp square when the small texture is enlarged.
        // This object owns the texture and disposes it in OnDestroyed.
        map.Texture = texture = new Texture(Size, Size, "minimap") { IsSmooth = false };
        SetVisible(bossDot, isVisible: false);
        SetVisible(bossArrow, isVisible: false);
        SetVisible(badge, isVisible: false);
    }

    protected override void OnLateUpdate()
    {
        if (GameField.Instance is not { Hero: { } hero, World: { } world, Sight: { } sight } field) return;
        var heroPosition = hero.Object.WorldPosition;
        // With the hero in cell (100, 40) the corner is (68, 8), and the map covers columns 68 to
        // 131.
        var newLowerLeftCell = CellPos.FromPoint(heroPosition) + new CellPos(-Size / 2, -Size / 2);
        // An earlier request must survive here: the next line overwrites the compared values, so a
        // change during the pause would otherwise be forgotten.
        needsRepaint |= newLowerLeftCell != lowerLeftCell || sight.SeenCount != seenCellsAtLastUpdate;
        (lowerLeftCell, seenCellsAtLastUpdate) = (newLowerLeftCell, sight.SeenCount);
        secondsToRepaint -= Clock.UnscaledDeltaSeconds;
        if (needsRepaint && secondsToRepaint <= 0)
        {
            needsRepaint = false;
            secondsToRepaint = RepaintIntervalSec;
            PaintCells(world, sight);
        }
        UpdatePuzzleBadge(field);
        UpdateWaypoints();
        UpdateBossMark(field);
        // The window moves by whole cells but the hero doesn't, so his mark wanders within one
        // cell next to the middle.
        MoveTo(heroMark, ToMapPosition(heroPosition));
        MoveTo(heroRing, ToMapPosition(heroPosition));
        PulseHeroRing();
        if (campDot != null)
        {
            var camp = ToMapPosition(field.FireCell.Center);
            MoveTo(campDot, camp);
            SetVisible(campDot, IsOnMap(camp));
        }
        DrawPuzzleMarks(field.Shrines);
    }

    protected override void OnDestroyed() => texture?.Dispose();

    private float CellSizePx => map.Area.Width / Size;

    /// <summary>
    /// One world unit is one cell. On a map 192 wide a cell takes 3, so a point 10 cells right of
    /// the corner is at x = 30.
    /// </summary>
    private Vector2 ToMapPosition(Vector2 world) => (world - new Vector2(lowerLeftCell.X, lowerLeftCell.Y)) * CellSizePx;

    private bool IsOnMap(Vector2 position) => position.X >= 0 && position.Y >= 0 && position.X <= CellSizePx * Size && position.Y <= CellSizePx * Size;

    private void PaintCells(WorldGrid world, FieldSight sight)
    {
        var pixels = texture!.Pixels;
        for (var row = 0; row < Size; row++)
        {
            for (var column = 0; column < Size; column++)
            {
                var (x, y) = (lowerLeftCell.X + column, lowerLeftCell.Y + row);
                // Rows are stored one after another, starting with the lowest y: column 3 of row 2
                // is pixel 131.
                pixels[row * Size + column] = sight.IsSeen(x, y) ? MapColors.Of(world.Get(x, y)) : Unseen;
            }
        }
        texture.MarkChanged();
    }

    private void PulseHeroRing()
    {
        if (heroRing == null) return;
        var progress = Clock.UnscaledTime.GetCycleProgress(1.0 / RingCycleSec);
        // The ring grows from 14 to 20 while it fades from 0.8 to 0, then starts again.
        heroRing.Size = new(2 * (7 + 3 * progress));
        if (heroRingImage != null) heroRingImage.Color = RingColor.WithAlpha(0.8f * (1 - progress));
    }

    private static void SetVisible(UiRect? rect, bool isVisible)
    {
        if (rect != null && rect.Object.IsActive != isVisible) rect.Object.IsActive = isVisible;
    }

    private static void MoveTo(UiRect? rect, Vector2 position)
    {
        // The distance is squared, so moves of up to 0.001 are skipped.
        if (rect != null && Vector2.DistanceSquared(rect.Position, position) > 1e-6f) rect.Position = position;
    }
}
