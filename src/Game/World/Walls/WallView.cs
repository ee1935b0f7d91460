using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Pools;

namespace Lampwarren.Game.World.Walls;

/// <summary>
/// One wall: a top face raised above its cell, a front below it where the cell before it is open, and all that grows on
/// them. The hero passes before and behind it; <see cref="FieldDepth"/> says how. The pictures are laid out once, when the
/// wall or a neighbour changes.
/// </summary>
public sealed partial class WallView : Drawable, IPoolable
{
    /// <summary>Design pixels across a cell, and up the front face.</summary>
    private const float CellPx = GameUnits.HtmlCellPx, CAP = 66;

    /// <summary>How high the top face stands above the ground.</summary>
    public const float CapHeight = CAP / CellPx;

    /// <summary>Walls of other materials above, right, below and left.</summary>
    private readonly WallType[] besides = new WallType[4];

    private FieldSkin.Wall look;
    private int solid;

    public CellPos Cell { get; private set; }

    public override Rect LocalBounds => new(-0.6f, -0.12f, 1.2f, 1.2f + CapHeight);

    /// <summary>Shows a wall.</summary>
    /// <param name="cell">Where it stands.</param>
    /// <param name="data">What it is.</param>
    /// <param name="solidMask">Which neighbours are walls: 1 above, 2 right, 4 below, 8 left.</param>
    /// <param name="grid">The world around it.</param>
    public void Bind(CellPos cell, CellData data, int solidMask, WorldGrid grid)
    {
        Cell = cell;
        solid = solidMask;
        Object.WorldPosition = new Vector2(cell.X + 0.5f, cell.Y);
        look = FieldSkin.Current?.Get(data.Type) ?? default;
        partCount = 0;
        for (var i = 0; i < BlendDirs.Length; i++)
        {
            var other = grid.Get(cell.X + BlendDirs[i].X, cell.Y + BlendDirs[i].Y).Type;
            besides[i] = other == data.Type ? WallType.None : other;
        }
        if (Open(Below)) BindFront(data.Type);
        BindTop(data.Type);
        BindBlend();
        BindMoss(data);
        BindTopOutline();
        BindDeco(data.Type);
        BindOre(cell, data, grid);
        SetDamage(data);
    }

    public void OnSpawn()
    {
    }

    public void OnDespawn()
    {
        damage = 0;
        SetTarget(false, false);
    }

    protected override void Collect(SortList list)
    {
        var place = Object.WorldPosition;
        if (!list.IsVisible(LocalBounds.Move(place), Order)) return;
        list.Add(this, Order, FieldDepth.OfWall(Cell));
        if (Open(Below) || Open(Right)) list.Add(this, DrawOrders.WallShadows, place.Y, ShadowPart);
    }

    protected override void Draw(DrawList list, int part)
    {
        if (part == ShadowPart)
        {
            DrawShadows(list);
            return;
        }
        DrawParts(list);
        if (damage > 0) DrawCracks(list);
        if (marked) DrawMark(list);
    }

    private bool Open(int side) => (solid & side) == 0;

    /// <summary>A choice of this cell.</summary>
    private float H(int k) => CellHash.Of(Cell.X, Cell.Y, k);
}
