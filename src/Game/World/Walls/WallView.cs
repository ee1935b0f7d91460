using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Pools;

namespace Lampwarren.Game.World.Walls;

/// <summary>
/// Shows one wall: a raised top face, a front face if the cell in front is open, and everything that grows on them. Figures pass in front
/// of it and behind it, see <see cref="FieldDepth"/>. The sprites are arranged only when the wall or a neighbour changes.
/// </summary>
public sealed partial class WallView : Drawable, IPoolable
{
    /// <summary>Width of a cell, and height of a wall, in design pixels.</summary>
    private const float PxPerCell = GameUnits.HtmlCellPx, WallHeightPx = 66;

    /// <summary>Height of the top face above the ground, in cells.</summary>
    public const float WallHeightCells = WallHeightPx / PxPerCell;

    /// <summary>Materials of the walls above, right, below and left. None where it's the same material or no wall.</summary>
    private readonly WallType[] neighbourMaterials = new WallType[4];

    private FieldSkin.Wall faces;
    private int solidSides;

    public CellPos Cell { get; private set; }

    public override Rect LocalBounds => new(-0.6f, -0.12f, 1.2f, 1.2f + WallHeightCells);

    /// <param name="solidMask">Sum of the neighbours that are walls: 1 above, 2 right, 4 below, 8 left.</param>
    public void Bind(CellPos cell, CellData data, int solidMask, WorldGrid grid)
    {
        Cell = cell;
        solidSides = solidMask;
        Object.WorldPosition = new Vector2(cell.X + 0.5f, cell.Y);
        faces = FieldSkin.Current?.Get(data.Type) ?? default;
        partCount = 0;
        // Only neighbours of another material matter: BlendInNeighbourMaterials lets their material reach over the border.
        for (var i = 0; i < NeighbourOffsets.Length; i++)
        {
            var other = grid.Get(cell.X + NeighbourOffsets[i].X, cell.Y + NeighbourOffsets[i].Y).Type;
            neighbourMaterials[i] = other == data.Type ? WallType.None : other;
        }
        if (IsOpen(Below)) AddFront(data.Type);
        AddTop(data.Type);
        BlendInNeighbourMaterials();
        AddMossOverhang(data);
        AddTopOutline();
        AddDecorations(data.Type);
        AddOre(cell, data, grid);
        SetDamage(data);
    }

    public void OnSpawn()
    {
    }

    public void OnDespawn()
    {
        damageShare = 0;
        SetTarget(isOn: false, isHard: false);
    }

    protected override void AddTo(SortList list)
    {
        var place = Object.WorldPosition;
        if (!list.IsVisible(LocalBounds.Move(place), DrawOrder)) return;
        list.Add(this, DrawOrder, FieldDepth.GetWallSortY(Cell));
        if (IsOpen(Below) || IsOpen(Right)) list.Add(this, DrawOrders.WallShadows, place.Y, ShadowPartIndex);
    }

    protected override void Draw(DrawList list, int part)
    {
        if (part == ShadowPartIndex)
        {
            DrawShadows(list);
            return;
        }
        DrawParts(list);
        if (damageShare > 0) DrawCracks(list);
        if (isTarget) DrawTargetBracket(list);
    }

    private bool IsOpen(int side) => (solidSides & side) == 0;

    /// <summary>Returns a number in [0, 1) that is always the same for this cell and channel.</summary>
    private float GetRandomShare(int channel) => CellHash.GetRandomShare(Cell.X, Cell.Y, channel);
}
