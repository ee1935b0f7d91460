using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>The map of the explored world. The player can save locations on it and travel to them.</summary>
public sealed partial class MapPopup : PixelPopup
{
    private const float WorldSize = MapCells.CellsAcross;
    /// <summary>Lowest and highest coordinate of the world, in cells, for both x and y.</summary>
    private const float WorldMin = MapCells.MinCellCoordinate;
    private const float WorldMax = WorldMin + WorldSize;
    /// <summary>Zoom when the map opens. At a zoom of 1, the whole world is visible.</summary>
    private const float StartZoom = 6;
    private const float MinZoom = 1, MaxZoom = 8, ZoomStep = 1.6f;
    /// <summary>Greatest scale of marks. They shrink when the player zooms out.</summary>
    private const float MaxMarkScale = 1.6f;
    /// <summary>To show a lost bag, the view is this many times as wide as the bag is far from the hero. Then no button hides the bag.</summary>
    private const float ViewWidthPerBagDistance = 2.9f;
    /// <summary>Greatest number of texels on each side of the visible map.</summary>
    private const int MaxVisibleTexels = 320;
    /// <summary>The texture has one more row and column than is visible, so that the map can move by less than a cell.</summary>
    private const int TextureSize = MaxVisibleTexels + 1;

    private static readonly Pixel OreEdgeColor = new(255, 255, 255, 204);

    /// <summary>Position of the last lost bag for which the map was zoomed out.</summary>
    private static Vector2? lastShownBagPosition;

    public TextureView mapImage = null!;
    public MapDrag drag = null!;
    /// <summary>The area of the map. All marks are its children.</summary>
    public UiRect markers = null!;
    public FlatButton zoomIn = null!, zoomOut = null!, here = null!;

    /// <summary>The centre of the view, in cells.</summary>
    private float centerX, centerY;
    private float zoom = StartZoom;
    private Texture? texture;
    private bool needsRedraw;

    private float VisibleCellsAcross => WorldSize / zoom;
    private float CellSizePx => markers.Width / VisibleCellsAcross;
    private float MarkScale => MathF.Min(zoom * 0.2f + 0.8f, MaxMarkScale);
    /// <summary>Radius of a boss's mark, and of a mission's mark at the edge.</summary>
    private float MarkRadius => MarkScale * 15;

    private static Vector2 HeroPos => GameField.Instance?.Hero?.Object.WorldPosition ?? WorldGenerator.CampCenter;
    private static Vector2 CampPos => WorldGenerator.CampCell.Center;

    private static bool IsOreMapOn => CampLevels.All.Any(static level => level.OreMap && level.Lv <= Data.Camp.Lv);

    public override void OnOpen()
    {
        ResetPinEditingAndDestination();
        zoom = StartZoom;
        // "Has" says whether there is a lost bag.
        if (GameField.Instance?.LostBag is { Has: true } bag && bag.Pos != lastShownBagPosition) ZoomOutToBag(bag.Pos);
        CenterOn(HeroPos);
        // The marks at the edge begin to slide apart only after the map has stood still for a moment. Pretend that it has, so that they begin at once.
        lastMovedAt = Instant.LongAgo;
        base.OnOpen();
    }

    public override void Refresh()
    {
        RefreshTravelFeatherCount();
        RefreshPins();
        RefreshTravelConfirmation();
        needsRedraw = true;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        drag.OnDragged = Pan;
        drag.OnZoom = (factor, point) => ZoomAt(factor, GetPositionFromZeroToOne(point - drag.Area.LocalRect.Min, drag.Area.Size));
        zoomIn.Set(text: null, () => drag.ZoomSmoothly(ZoomStep, drag.Area.LocalRect.Center));
        zoomOut.Set(text: null, () => drag.ZoomSmoothly(1 / ZoomStep, drag.Area.LocalRect.Center));
        here.Set(text: null, () =>
        {
            drag.Stop();
            CenterOn(HeroPos);
        });
        BindPinButtons();
    }

    protected override void OnUpdate()
    {
        if (IsOreMapOn && MapCells.Current is { } cells)
        {
            cells.ContinueOreSearch(out var shouldRedraw);
            needsRedraw |= shouldRedraw;
        }
        // Dragging may move the map several times in a frame, but it is drawn only once.
        if (needsRedraw) DrawMap();
        else if (IsMapStandingStill && !areEdgeMarksInPlace) PlaceMarks(); // The marks at the edge slide a little farther.
        AnimatePins();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        texture?.Dispose();
    }

    /// <summary>Zooms out until a lost bag is in view. This happens only once for each bag.</summary>
    private void ZoomOutToBag(Vector2 bag)
    {
        var distance = Vector2.Abs(bag - HeroPos);
        var zoomToShowBag = WorldSize / (ViewWidthPerBagDistance * MathF.Max(distance.X, distance.Y));
        if (zoomToShowBag < StartZoom) (zoom, lastShownBagPosition) = (MathF.Max(zoomToShowBag, MinZoom), bag);
    }

    private static Vector2 GetPositionFromZeroToOne(Vector2 point, Vector2 size) => new(
        size.X > 0 ? Math.Clamp(point.X / size.X, 0, 1) : 0, size.Y > 0 ? Math.Clamp(point.Y / size.Y, 0, 1) : 0);

    private void Pan(Vector2 by)
    {
        var cells = by * (VisibleCellsAcross / markers.Width);
        CenterOn(new Vector2(centerX, centerY) - cells);
    }

    /// <summary>Zooms the map. The given point stays in its position.</summary>
    /// <param name="relativePosition">The point, from (0, 0) in the lower left corner to (1, 1).</param>
    private void ZoomAt(float factor, Vector2 relativePosition)
    {
        var cellsBefore = VisibleCellsAcross;
        zoom = Math.Clamp(zoom * factor, MinZoom, MaxZoom);
        CenterOn(new Vector2(centerX, centerY) + (relativePosition - new Vector2(0.5f)) * (cellsBefore - VisibleCellsAcross));
    }

    private void CenterOn(Vector2 newCenter)
    {
        centerX = Math.Clamp(newCenter.X, WorldMin + VisibleCellsAcross / 2, WorldMax - VisibleCellsAcross / 2);
        centerY = Math.Clamp(newCenter.Y, WorldMin + VisibleCellsAcross / 2, WorldMax - VisibleCellsAcross / 2);
        lastMovedAt = Clock.UnscaledTime;
        needsRedraw = true;
    }

    private void DrawMap()
    {
        needsRedraw = false;
        if (MapCells.Current is not { } cells) return;
        cells.PrepareColors();
        // Keep this large texture out of the shared atlas pages: it is needed only for a while, and a boss's sprites need large free areas there.
        texture ??= new Texture(TextureSize, TextureSize, "map") { IsSmooth = false, HasColorInTransparentPixels = true, IsKeptOffSharedPages = true };

        // Each texel (pixel of the texture) shows one cell. If more cells are visible than the texture has texels, some cells are left out.
        var visibleTexels = Math.Min((int)MathF.Ceiling(VisibleCellsAcross), MaxVisibleTexels);
        var cellsPerTexel = VisibleCellsAcross / visibleTexels;
        // The view usually begins in the middle of a texel. So paint one more column and row than fit into it, and begin with the texel that
        // contains the view's lower left corner.
        var viewCornerInTexels = new Vector2((centerX - VisibleCellsAcross / 2) / cellsPerTexel, (centerY - VisibleCellsAcross / 2) / cellsPerTexel);
        var firstTexel = new Vector2(MathF.Floor(viewCornerInTexels.X), MathF.Floor(viewCornerInTexels.Y));
        var paintedTexels = visibleTexels + 1;
        PaintCells(cells, firstTexel, paintedTexels, cellsPerTexel);
        if (IsOreMapOn) PaintOres(cells, firstTexel * cellsPerTexel, paintedTexels, cellsPerTexel);
        texture.MarkChanged(0, 0, paintedTexels, paintedTexels);
        ShowPartOfTexture(viewCornerInTexels - firstTexel, visibleTexels);
        PlaceMarks();
    }

    private void ShowPartOfTexture(Vector2 cornerInTexels, int sizeInTexels)
    {
        mapImage.Texture = texture;
        var shareOfTexture = (float)sizeInTexels / TextureSize;
        mapImage.VisiblePart = new Rect(cornerInTexels.X / TextureSize, cornerInTexels.Y / TextureSize, shareOfTexture, shareOfTexture);
    }

    /// <param name="firstTexel">Column and row of the lower left texel, counted from the corner of the world.</param>
    private void PaintCells(MapCells cells, Vector2 firstTexel, int paintedTexels, float cellsPerTexel)
    {
        var pixels = texture!.Pixels;
        for (var row = 0; row < paintedTexels; row++)
        {
            var y = (int)MathF.Floor(cellsPerTexel * (firstTexel.Y + row + 0.5f));
            for (var column = 0; column < paintedTexels; column++)
            {
                var x = (int)MathF.Floor(cellsPerTexel * (firstTexel.X + column + 0.5f));
                pixels[row * TextureSize + column] = cells.GetColor(x, y);
            }
        }
    }

    /// <param name="firstCell">Position of the texture's lower left corner, in cells.</param>
    private void PaintOres(MapCells cells, Vector2 firstCell, int paintedTexels, float cellsPerTexel)
    {
        var sizeInTexels = GetOreSizeInTexels(paintedTexels);
        foreach (var ore in cells.Ores)
        {
            var column = (int)MathF.Floor((ore.X + 0.5f - firstCell.X) / cellsPerTexel) - sizeInTexels / 2;
            var row = (int)MathF.Floor((ore.Y + 0.5f - firstCell.Y) / cellsPerTexel) - sizeInTexels / 2;
            var isOutside = column <= -sizeInTexels || row <= -sizeInTexels || column >= paintedTexels || row >= paintedTexels;
            if (!isOutside) PaintOre(column, row, sizeInTexels, paintedTexels, cells.GetColor(ore.X, ore.Y));
        }
    }

    private int GetOreSizeInTexels(int paintedTexels)
    {
        // Ores are drawn larger than their cells, so that they can still be seen when the player zooms out. Their size changes less than the zoom.
        var smallestSizePx = MathF.Min(zoom * 0.5f + 2.4f, 7);
        var sizePx = MathF.Max(CellSizePx, smallestSizePx);
        // The view is one texel narrower than the painted part.
        var texelSizePx = markers.Width / (paintedTexels - 1);
        return Math.Max(1, (int)MathF.Round(sizePx / texelSizePx));
    }

    private void PaintOre(int column, int row, int oreSizeInTexels, int paintedTexels, Pixel color)
    {
        // All sizes and positions are in texels. Only the part of the ore that is on the map is painted.
        var pixels = texture!.Pixels;
        var (lastColumn, lastRow) = (column + oreSizeInTexels - 1, row + oreSizeInTexels - 1);
        for (var y = Math.Max(row, 0); y <= Math.Min(lastRow, paintedTexels - 1); y++)
        {
            for (var x = Math.Max(column, 0); x <= Math.Min(lastColumn, paintedTexels - 1); x++)
            {
                var isEdge = oreSizeInTexels > 2 && (y == row || y == lastRow || x == column || x == lastColumn);
                pixels[y * TextureSize + x] = isEdge ? OreEdgeColor : color;
            }
        }
    }

    /// <summary>Converts a position in the world to the map. The map's lower left corner is (0, 0).</summary>
    private Vector2 ToMapPosition(float x, float y) => new Vector2(x - (centerX - VisibleCellsAcross / 2), y - (centerY - VisibleCellsAcross / 2)) * CellSizePx;
    private Vector2 ToMapPosition(Vector2 at) => ToMapPosition(at.X, at.Y);

    private bool IsNearView(Vector2 p) =>
        p.X >= -0.1f * markers.Width && p.X <= 1.1f * markers.Width && p.Y >= -0.15f * markers.Height && p.Y <= 1.1f * markers.Height;

    private bool IsInView(Vector2 p, float margin) => p.X >= -margin && p.X <= markers.Width + margin && p.Y >= -margin && p.Y <= markers.Height + margin;
}
