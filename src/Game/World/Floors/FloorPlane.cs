using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// The ground of all regions, fading into each other. It is painted in squares as they come near, at one pixel for each
/// dot, and then only shown: blending seven grounds anew in every frame would take too long.
/// </summary>
public sealed partial class FloorPlane : Drawable
{
    /// <summary>Paints squares of ground.</summary>
    public required Material material;
    public required WallStreamer walls;

    /// <summary>Cells around the picture whose regions are known: a square that comes near must be known whole.</summary>
    public int margin = GroundSquares.Side + 2;

    /// <summary>How softly regions fade into each other, in cells.</summary>
    public float blurCells = 1.3f;

    /// <summary>Cells the camera may move before the regions are looked up again.</summary>
    public int slack = 4;

    /// <summary>Walls let a little ground through at their edges and round corners.</summary>
    private const float Beside = 0.08f;

    private readonly ShaderValues values = new();
    private readonly GroundSquares squares = new();
    private WorldGrid? world;

    public override Rect LocalBounds => default;

    protected override int ScriptOrder => ScriptOrders.FloorPlane;

    protected override void OnLateUpdate()
    {
        if (GameField.Instance is not { World: { } current, FieldCamera: { } eye }) return;
        if (world != current)
        {
            world = current;
            regionChunks.Clear();
            hasWin = false;
            squares.Forget();
            ApplySkin();
        }
        if (eye.Camera.Root != null)
        {
            // It films a comic: the sheet is as large as that.
            squares.Dispose();
            return;
        }
        var view = eye.Camera.View;
        UpdateWindow(view);
        squares.Follow(view, material, values);
    }

    protected override void OnDestroyed()
    {
        squares.Dispose();
        w0?.Dispose();
        w1?.Dispose();
    }

    protected override void Collect(SortList list)
    {
        if (world != null) list.Add(this, Order, 0);
    }

    /// <summary>Only where no wall hides it: in a cave that is less than half of the picture.</summary>
    protected override void Draw(DrawList list, int part)
    {
        squares.Use(list);
        var (low, high) = (CellPos.FromPoint(list.View.Min), CellPos.FromPoint(list.View.Max));
        for (var y = low.Y; y <= high.Y; y++)
        {
            for (var x = low.X; x <= high.X; x++)
            {
                if (walls.Hides(x, y)) continue;
                // The raised top of a wall before the cell leaves only a strip.
                var (first, covered) = (x, walls.Hides(x, y - 1));
                while (x < high.X && !walls.Hides(x + 1, y) && walls.Hides(x + 1, y - 1) == covered) x++;
                var area = Rect.FromEdges(first, y + (covered ? WallView.CapHeight : 0), x + 1, y + 1);
                list.Rectangle(area.Grow(Beside), Matrix3x2.Identity, Color.White);
            }
        }
    }

    /// <summary>The pictures and tints of the regions.</summary>
    private void ApplySkin()
    {
        Span<Vector4> tints = stackalloc Vector4[Regions];
        for (var r = 0; r < Regions; r++)
        {
            var ground = FieldSkin.Current?.GetRegionFloor((RegionId)r) ?? FieldSkin.RegionFloor.None;
            values.Set(FloorNames[r], ground.texture ?? material.GetTexture("_MainTex") ?? Texture.White);
            tints[r] = WorldRegions.Get((RegionId)r).Tint.ToVector() with { W = ground.tint };
        }
        values.Set("_TintCol", tints);
        values.Set("_Clumps", Clumps.Texture);
    }
}
