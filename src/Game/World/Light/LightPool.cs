using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Light;

/// <summary>A pool of light on the ground, under all figures. It is made of plain triangles: a soft picture would cost more.</summary>
public static class LightPool
{
    private const int Sides = 24, Rings = 6;

    /// <param name="parent">Where it stands.</param>
    /// <param name="reach">Half its width, in cells.</param>
    /// <returns>Its colour's alpha is the strength.</returns>
    public static MeshView Make(SceneObject? parent, float reach)
    {
        var pool = new SceneObject("LightPool", parent).Add<MeshView>(static m =>
        {
            m.Mesh = Disc();
            m.Material = Material.Additive;
            m.Order = DrawOrders.LightPools;
        });
        pool.Object.Scale = new Vector2(reach, reach * GameUnits.GroundYScale);
        return pool;
    }

    /// <summary>Bright in its middle, fading softly to nothing at a radius of 1.</summary>
    private static Mesh Disc()
    {
        var mesh = new Mesh("LightPool");
        mesh.AddVertex(default, Color.White);
        for (var ring = 1; ring <= Rings; ring++)
        {
            var radius = (float)ring / Rings;
            var light = Color.White.WithAlpha((1 - radius * radius) * (1 - radius * radius));
            for (var side = 0; side < Sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
                mesh.AddVertex(new Vector2(cos, sin) * radius, light);
            }
            for (var side = 0; side < Sides; side++)
            {
                mesh.AddTriangle(At(ring - 1, side), At(ring, side), At(ring, side + 1));
                if (ring > 1) mesh.AddTriangle(At(ring - 1, side), At(ring, side + 1), At(ring - 1, side + 1));
            }
        }
        return mesh;

        static int At(int ring, int side) => ring == 0 ? 0 : 1 + (ring - 1) * Sides + side % Sides;
    }
}
