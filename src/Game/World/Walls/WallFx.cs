using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.World.Walls;

/// <summary>Effects of the pick on a wall: the wall is hit, breaks, or is too hard.</summary>
public static class WallFx
{
    private static readonly Color[] SparkColors = [Color.FromBytes(255, 246, 208), Color.FromBytes(255, 224, 138), Color.FromBytes(255, 255, 255)];

    private static readonly Color[] ColorsByWallType = [.. Enum.GetValues<WallType>()
        .SelectMany(static t => new[] { WallMaterials.Top(t), WallMaterials.Front(t), WallMaterials.Rim(t) })];

    /// <summary>Returns the colours of the chips that fly off a wall.</summary>
    public static ReadOnlySpan<Color> Palette(WallType type) => ColorsByWallType.AsSpan(3 * (int)type, 3);

    public static Color PuffColor(WallType type) => type switch
    {
        WallType.Stone => Color.FromBytes(205, 205, 215),
        WallType.Rock => Color.FromBytes(160, 150, 170),
        WallType.Moss => Color.FromBytes(170, 205, 140),
        WallType.Honey => Color.FromBytes(255, 205, 110),
        WallType.Sand => Color.FromBytes(240, 215, 160),
        WallType.Ice => Color.FromBytes(225, 248, 255),
        WallType.Lava => Color.FromBytes(255, 150, 80),
        WallType.Plank => Color.FromBytes(230, 190, 140),
        _ => Color.FromBytes(210, 180, 150),
    };

    /// <summary>Returns the world position of a point in a cell. The point is measured in cells, rightwards and downwards from the upper left corner.</summary>
    public static Vector2 Cell(CellPos cell, float dx, float dyDown) => new(cell.X + dx, cell.Y + 1 - dyDown);

    /// <param name="direction">Direction of the hit. The dust flies back.</param>
    public static void Hit(CellPos cell, WallType type, Vector2 direction)
    {
        if (FieldFx.Instance is not { } fx) return;
        fx.Chips(cell.Center, Palette(type), count: 5);
        fx.Puff(Cell(cell, 0.5f, dyDown: 0.7f) - 0.3f * direction, 0.55f, count: 1, PuffColor(type));
    }

    public static void Break(CellPos cell, WallType type)
    {
        if (FieldFx.Instance is not { } fx) return;
        var middle = cell.Center;
        fx.Chips(middle, Palette(type), count: 12);
        FieldFx.Shake(0.12f);
        // Besides the chips, the wall leaves dust, larger rocks, and a soft ring.
        fx.Puff(middle - new Vector2(0, 0.2f), size: 1, count: 6, PuffColor(type));
        if (type == WallType.Moss) fx.Burst(middle, Color.FromBytes(159, 207, 106), count: 10);
        else if (type == WallType.Ice) fx.Burst(middle, Color.FromBytes(242, 253, 255), count: 12);
        else if (type == WallType.Lava) fx.Burst(middle, Color.FromBytes(255, 160, 64), count: 16);
        fx.Rocks(middle - new Vector2(0, 0.2f), Palette(type), count: 5);
        fx.SoftRing(middle - new Vector2(0, 0.3f), life: 0.35f);
    }

    public static void Clank(CellPos cell, WallType type, Vector2 heroPos)
    {
        // The hero's pick is too weak for this wall. It bounces off, and sparks fly from the point of the wall that is nearest to him.
        if (FieldFx.Instance is not { } fx) return;
        var corner = new Vector2(cell.X, cell.Y);
        var sparkStart = Vector2.Clamp(heroPos, corner + new Vector2(0.08f), corner + new Vector2(0.92f)) + new Vector2(0, 0.25f);
        for (var i = 0; i < 9; i++)
        {
            // Sparks fly in all directions.
            const float FullTurnRadians = 7; // rounded up
            var (sin, cos) = MathF.SinCos(Rand.Visuals.NextFloat(0, FullTurnRadians));
            var speed = Rand.Visuals.NextFloat(3, 8);
            var life = Rand.Visuals.NextFloat(0.18f, 0.35f);
            fx.Spark(sparkStart, new Vector2(speed * cos, 2 - speed * sin), life, SparkColors[Rand.Visuals.NextInt(0, SparkColors.Length)]);
        }
        fx.Star(sparkStart, big: false);
        fx.Chips(cell.Center, Palette(type), count: 1);
        FieldFx.Shake(0.09f);
    }
}
