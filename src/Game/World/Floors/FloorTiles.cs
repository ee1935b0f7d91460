using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// Draws the tiles that lie on the ground: pools, ice and boards. A camera of their own draws them with one texel for each art
/// pixel, so that their waves and shores look like pixel art, too. It does nothing while no such tile is in view.
/// </summary>
public sealed class FloorTiles : Drawable
{
    private const int TextureSizeStepCells = 4;

    public required TileLayer tiles;
    public required WallStreamer walls;

    private readonly Material paintedTilesMaterial = new("Lampwarren/GroundDots");
    private Camera tileCamera = null!;
    private CellRect visibleCells;
    private bool hasVisibleTiles;

    public override Rect LocalBounds => default;

    protected override int UpdateOrder => UpdateOrders.FloorPlane;

    protected override void OnCreated()
    {
        // A Stage hides the tiles from the normal cameras. Only the following one draws them, into a texture.
        tiles.Object.GetOrAdd<Stage>();
        tileCamera = new SceneObject("FloorEye", Object).Add<Camera>(c =>
        {
            c.RootToDraw = tiles.Object;
            // Draws only when RenderToTarget is called.
            c.IsEnabled = false;
        });
    }

    protected override void OnLateUpdate()
    {
        // Only pools, ice and boards have tiles. A camera of their own, tileCamera, paints those in view into a texture, which Draw then shows.
        if (GameField.Instance?.FieldCamera is not { } fieldCamera) return;
        visibleCells = fieldCamera.GetVisibleCells(margin: 0);
        // RootToDraw is null, unless the field's camera shows only a comic.
        var isFieldShown = fieldCamera.Camera.RootToDraw == null;
        hasVisibleTiles = isFieldShown && HasVisibleTile(visibleCells);
        if (!hasVisibleTiles)
        {
            // Free the texture, because it is large and pools are rare.
            tileCamera.Target?.Dispose();
            tileCamera.Target = null;
            return;
        }
        var texture = GetTextureForVisibleCells();
        // Let tileCamera see exactly the cells for which the texture has room, beginning at the lower left visible cell.
        var size = new Vector2(texture.Width, texture.Height) / FloorPixels.PerCell;
        tileCamera.ViewHalfHeight = size.Y / 2;
        tileCamera.Object.WorldPosition = new Vector2(visibleCells.X, visibleCells.Y) + size / 2;
        tileCamera.RenderToTarget();
        FloorPixels.SetGroundTextureAndCorner(paintedTilesMaterial, texture, new Vector2(visibleCells.X, visibleCells.Y));
    }

    private RenderTarget GetTextureForVisibleCells()
    {
        // Round the size up, so that the texture isn't created again for each cell by which the view grows.
        int width = RoundUp(visibleCells.Width) * FloorPixels.PerCell, height = RoundUp(visibleCells.Height) * FloorPixels.PerCell;
        if (tileCamera.Target is { } texture && texture.Width >= width && texture.Height >= height) return texture;
        tileCamera.Target?.Dispose();
        return tileCamera.Target = new RenderTarget(width, height, "floor tiles");

        static int RoundUp(int cells) => (cells + TextureSizeStepCells) / TextureSizeStepCells * TextureSizeStepCells;
    }

    protected override void OnDestroyed() => tileCamera.Target?.Dispose();

    protected override void AddTo(SortList list)
    {
        if (hasVisibleTiles) list.Add(this, DrawOrder, groundY: 0);
    }

    protected override void Draw(DrawList list, int part)
    {
        FloorPixels.SharpenArtPixelsForZoom(paintedTilesMaterial, list);
        list.Material = paintedTilesMaterial;
        for (var y = visibleCells.Y; y < visibleCells.Y + visibleCells.Height; y++)
        {
            for (var x = visibleCells.X; x < visibleCells.X + visibleCells.Width; x++)
            {
                if (!IsTileVisible(x, y)) continue;
                // Draw neighbouring cells as one rectangle.
                var first = x;
                while (x + 1 < visibleCells.X + visibleCells.Width && IsTileVisible(x + 1, y)) x++;
                list.DrawRectangle(new Rect(first, y, x + 1 - first, 1), Matrix3x2.Identity, Color.White);
            }
        }
    }

    private bool HasVisibleTile(CellRect area)
    {
        for (var y = area.Y; y < area.Y + area.Height; y++)
            for (var x = area.X; x < area.X + area.Width; x++)
                if (IsTileVisible(x, y)) return true;
        return false;
    }

    private bool IsTileVisible(int x, int y) => tiles[x, y] != null && !walls.IsWallShown(x, y);
}
