using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.World.Floors;

/// <summary>
/// Draws the ground of all regions, which fade into each other. The ground is painted in squares when the camera comes near, and
/// then only shown, because blending seven grounds in every frame would take too long.
/// </summary>
public sealed partial class FloorPlane : Drawable
{
    /// <summary>The material that paints the ground. It blends the textures of the regions.</summary>
    public required Material material;
    public required WallStreamer walls;

    /// <summary>Cells around the view whose regions must be known, because squares that are partly in view are painted as a whole.</summary>
    public int margin = GroundSquares.CellsPerSide + 2;

    /// <summary>How softly regions fade into each other, in cells.</summary>
    public float blurCells = 1.3f;

    /// <summary>Cells the camera may move before the regions are looked up again.</summary>
    public int slack = 4;

    /// <summary>The ground continues this far behind the walls, which are transparent at their edges and round corners. In cells.</summary>
    private const float GroundOverlapWithWallsCells = 0.08f;

    private readonly ShaderValues shaderValues = new();
    private readonly GroundSquares paintedGround = new();
    private WorldGrid? world;

    public override Rect LocalBounds => default;

    protected override int UpdateOrder => UpdateOrders.FloorPlane;

    protected override void OnLateUpdate()
    {
        if (GameField.Instance is not { World: { } current, FieldCamera: { } fieldCamera }) return;
        if (world != current)
        {
            world = current;
            regionCacheBlocks.Clear();
            hasRegionBlendArea = false;
            paintedGround.MarkAllUnpainted();
            SetRegionShaderValues();
        }
        if (fieldCamera.Camera.RootToDraw != null)
        {
            // The camera shows only a comic now. Free the large texture of the ground until the field is shown again.
            paintedGround.Dispose();
            return;
        }
        var view = fieldCamera.Camera.View;
        // Draw only shows the ground that is painted here. The grounds of neighbouring regions blend, so first find out which regions are around the view.
        UpdateRegionBlendAroundView(view);
        paintedGround.PaintAround(view, material, shaderValues);
    }

    protected override void OnDestroyed()
    {
        paintedGround.Dispose();
        regionBlendTexture0?.Dispose();
        regionBlendTexture1?.Dispose();
    }

    protected override void AddTo(SortList list)
    {
        if (world != null) list.Add(this, DrawOrder, groundY: 0);
    }

    /// <summary>Draws only the ground that no wall hides. In a cave that is less than half of the view.</summary>
    protected override void Draw(DrawList list, int part)
    {
        // From now on, each rectangle in the list shows the painted ground at its position.
        paintedGround.UseGroundMaterialIn(list);
        var (low, high) = (CellPos.FromPoint(list.View.Min), CellPos.FromPoint(list.View.Max));
        for (var y = low.Y; y <= high.Y; y++)
        {
            var x = low.X;
            while (x <= high.X)
            {
                if (walls.IsWallShown(x, y))
                {
                    x++;
                    continue;
                }
                // A wall in the cell below stands in front of this cell, and hides all of it except for a strip at the top.
                var isMostlyHidden = walls.IsWallShown(x, y - 1);
                var bottom = isMostlyHidden ? y + WallView.WallHeightCells : y;
                // Draw neighbouring cells as one rectangle if walls hide the same part of them.
                var lastX = FindLastXWithSameWallCover(x, y, high.X, isMostlyHidden);
                var area = Rect.FromEdges(x, bottom, lastX + 1, y + 1);
                list.DrawRectangle(area.Grow(GroundOverlapWithWallsCells), Matrix3x2.Identity, Color.White);
                x = lastX + 1;
            }
        }
    }

    private int FindLastXWithSameWallCover(int x, int y, int maxX, bool isBehindWall)
    {
        while (x < maxX && !walls.IsWallShown(x + 1, y) && walls.IsWallShown(x + 1, y - 1) == isBehindWall) x++;
        return x;
    }

    private void SetRegionShaderValues()
    {
        Span<Vector4> tints = stackalloc Vector4[RegionCount];
        for (var region = 0; region < RegionCount; region++)
        {
            // A region without a ground texture of its own gets the usual one of the material.
            var ground = FieldSkin.Current?.GetRegionFloor((RegionId)region) ?? FieldSkin.RegionFloor.None;
            shaderValues.Set(FloorTextureNames[region], ground.texture ?? material.GetTexture("_MainTex") ?? Texture.White);
            // W contains how strongly the region's colour tints its ground.
            tints[region] = WorldRegions.Get((RegionId)region).Tint.ToVector() with { W = ground.tint };
        }
        shaderValues.Set("_TintCol", tints);
        // At the border between two regions, the noise decides which ground is seen at a spot.
        shaderValues.Set("_PatchNoise", PatchNoise.Texture);
    }
}
