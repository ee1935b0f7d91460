using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Light;

/// <summary>A round light on the ground, below all figures. It is made of plain triangles, because a large soft sprite takes longer to draw.</summary>
public static class GroundLight
{
    private const int SideCount = 24, RingCount = 6;

    /// <summary>
    /// Returns a light at the position of its parent. The light is oval, because the ground is seen at an angle. Radius: half the width, in cells.
    /// The alpha of the light's colour is its strength.
    /// </summary>
    public static MeshView Create(SceneObject? parent, float radius)
    {
        var pool = new SceneObject("LightPool", parent).Add<MeshView>(static m =>
        {
            m.Mesh = CreateDisc();
            m.Material = Material.Additive;
            m.DrawOrder = DrawOrders.GroundLights;
        });
        pool.Object.Scale = new Vector2(radius, radius * GameUnits.GroundYScale);
        return pool;
    }

    private static Mesh CreateDisc()
    {
        // The disc is bright in the middle and fades to nothing at a radius of 1. It consists of rings, each of which is divided into sides.
        var mesh = new Mesh("LightPool");
        mesh.AddVertex(position: default, Color.White);
        for (var ring = 1; ring <= RingCount; ring++)
        {
            var radius = (float)ring / RingCount;
            var light = Color.White.WithAlpha((1 - radius * radius) * (1 - radius * radius));
            for (var side = 0; side < SideCount; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / SideCount);
                mesh.AddVertex(new Vector2(cos, sin) * radius, light);
            }
            // Two triangles for each side join this ring with the one inside it. The innermost ring needs only one, because it surrounds a point.
            for (var side = 0; side < SideCount; side++)
            {
                mesh.AddTriangle(GetVertexIndex(ring - 1, side), GetVertexIndex(ring, side), GetVertexIndex(ring, side + 1));
                if (ring > 1) mesh.AddTriangle(GetVertexIndex(ring - 1, side), GetVertexIndex(ring, side + 1), GetVertexIndex(ring - 1, side + 1));
            }
        }
        return mesh;

        // After the last side of a ring, the first one follows again. Ring 0 is the middle of the disc.
        static int GetVertexIndex(int ring, int side) => ring == 0 ? 0 : 1 + (ring - 1) * SideCount + side % SideCount;
    }
}
