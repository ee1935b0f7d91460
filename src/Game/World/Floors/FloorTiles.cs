using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// Shows the tiles that lie on the ground: pools, ice, boards. They are filmed at one pixel for each dot, so that their
/// waves and shores are made of dots like everything else. Without such a tile in view nothing happens.
/// </summary>
public sealed class FloorTiles : Drawable
{
    /// <summary>The camera's picture grows in steps, or it would be made anew all the time while the view zooms.</summary>
    private const int Step = 4;

    public required TileLayer tiles;
    public required WallStreamer walls;

    private readonly Material show = new("Lampwarren/GroundDots");
    private Camera eye = null!;
    private CellRect cells;
    private bool any;

    public override Rect LocalBounds => default;

    protected override int ScriptOrder => ScriptOrders.FloorPlane;

    protected override void OnCreated()
    {
        tiles.Object.GetOrAdd<Stage>();
        eye = new SceneObject("FloorEye", Object).Add<Camera>(c =>
        {
            c.Root = tiles.Object;
            // Films when told to.
            c.IsEnabled = false;
        });
    }

    protected override void OnLateUpdate()
    {
        if (GameField.Instance?.FieldCamera is not { } field) return;
        cells = field.GetVisibleCells(0);
        any = field.Camera.Root == null && AnyIn(cells);
        if (!any)
        {
            // Pools are rare, and the picture is a large one.
            eye.Target?.Dispose();
            eye.Target = null;
            return;
        }
        int wide = (cells.W + Step) / Step * Step, high = (cells.H + Step) / Step * Step;
        if (eye.Target == null || eye.Target.Width < wide * FloorDots.PerCell || eye.Target.Height < high * FloorDots.PerCell)
        {
            eye.Target?.Dispose();
            eye.Target = new RenderTarget(wide * FloorDots.PerCell, high * FloorDots.PerCell, "floor tiles");
        }
        var size = new Vector2(eye.Target.Width, eye.Target.Height) / FloorDots.PerCell;
        eye.HalfHeight = size.Y / 2;
        eye.Object.WorldPosition = new Vector2(cells.X, cells.Y) + size / 2;
        eye.RenderToTarget();
        FloorDots.Show(show, eye.Target, new Vector2(cells.X, cells.Y));
    }

    protected override void OnDestroyed() => eye.Target?.Dispose();

    protected override void Collect(SortList list)
    {
        if (any) list.Add(this, Order, 0);
    }

    protected override void Draw(DrawList list, int part)
    {
        FloorDots.Sharpen(show, list);
        list.Material = show;
        for (var y = cells.Y; y < cells.Y + cells.H; y++)
        {
            for (var x = cells.X; x < cells.X + cells.W; x++)
            {
                if (!Seen(x, y)) continue;
                var first = x;
                while (x + 1 < cells.X + cells.W && Seen(x + 1, y)) x++;
                list.Rectangle(new Rect(first, y, x + 1 - first, 1), Matrix3x2.Identity, Color.White);
            }
        }
    }

    private bool AnyIn(CellRect area)
    {
        for (var y = area.Y; y < area.Y + area.H; y++)
            for (var x = area.X; x < area.X + area.W; x++)
                if (Seen(x, y)) return true;
        return false;
    }

    private bool Seen(int x, int y) => tiles[x, y] != null && !walls.Hides(x, y);
}
