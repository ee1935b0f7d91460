/*
 * Draws the cells in view as flat colours. Collect queues each cell under its key, and Draw turns
 * that key back into a position to paint a floor square or a wall. Grid must be set before either
 * runs.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Walls;

/// <summary>Walls and floors as blocks of one colour, until they are painted.</summary>
internal sealed class PlainCave : Drawable
{
    private const float FrontHeight = 66 / GameUnits.HtmlCellPx;

    /// <summary>
    /// Indexed by FloorKind, so the order must match that enum.
    /// </summary>
    private static readonly Color[] Pools =
    [
        Color.Bytes(92, 74, 66), Color.Bytes(140, 98, 60), Color.Bytes(52, 112, 160), Color.Bytes(224, 92, 40),
        Color.Bytes(170, 214, 234), Color.Bytes(120, 190, 110),
    ];

    public WorldGrid Grid = null!;

    public override Rect LocalBounds => default;

    protected override void Collect(SortList list)
    {
        var view = Camera.Main!.View;
        var (low, high) = (CellPos.Of(view.Min), CellPos.Of(view.Max));
        // Start one row lower, because a wall there rises FrontHeight above its own cell into the
        // view.
        for (var y = low.Y - 1; y <= high.Y; y++)
        {
            for (var x = low.X; x <= high.X; x++)
                list.Add(this, Grid.IsSolid(x, y) ? DrawOrders.Figures : DrawOrders.FloorPlane, y, WorldGrid.CellKey(x, y));
        }
    }

    protected override void Draw(DrawList list, int part)
    {
        var (x, y) = (part % WorldGrid.KeyCells, part / WorldGrid.KeyCells);
        var cell = Grid.Get(x, y);
        if (!cell.IsSolid)
        {
            // Odd sums of x and y get the darker shade: cell (2, 3) gives 5, so 0.96.
            list.Rectangle(new Rect(x, y, 1, 1), Matrix3x2.Identity, Pools[(int)cell.FloorKind].Shade((x + y & 1) == 0 ? 1 : 0.96f));
            return;
        }
        list.Rectangle(new Rect(x, y, 1, FrontHeight), Matrix3x2.Identity, WallMaterials.Front(cell.Type));
        // The top is shifted up by the front's height, so it overlaps the row behind.
        list.Rectangle(new Rect(x, y + FrontHeight, 1, 1), Matrix3x2.Identity, WallMaterials.Top(cell.Type).Shade(cell.IsOre ? 1.25f : 1));
    }
}
