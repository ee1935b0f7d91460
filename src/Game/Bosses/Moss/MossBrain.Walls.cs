using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses.Moss;

// On hard, every second round in a rage: real walls grow around the middle of the arena, two on each side. They protect the hero from the
// storm that follows.
public sealed partial class MossBrain
{
    private const float WallDistanceFromEdgePx = 2 * Core.GameUnits.HtmlCellPx;
    private const float HalfCellPx = Core.GameUnits.HtmlCellPx / 2;
    private const float HideSeconds = 3;

    /// <summary>The shelter behind a wall ends this far outside of the hero's area.</summary>
    private const float ShelterOverhangPx = 60;

    /// <summary>A hero in the way of a new wall is pushed this far from the middle of its cell. In cells.</summary>
    private const float PushDistanceCells = 0.95f;

    /// <summary>Walls are placed at points on the edges between cells. This small offset keeps rounding errors from choosing the wrong cell.</summary>
    private const float CellEdgeOffset = 0.001f;

    /// <summary>Directions from the middle of the arena: up, right, down, left.</summary>
    private static readonly CellPos[] OutwardDirections = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    private readonly List<PlacedWall> placedWalls = [];

    private static WorldGrid? World => GameField.Instance?.World;

    /// <summary>Share of the time to hide that has passed.</summary>
    private float HideProgress => 1 - StateSecondsLeft / HideSeconds;

    private void PlantWalls()
    {
        FaceHero();
        B.Replay("Skill");
        B.Shake(0.3f);
        RaiseDust(0.8f, 8, 178);
        GameSfx.Play("mine_stone");
        GameSfx.Play("chargeUp");
        RestoreFloor();
        leaves.Clear();
        if (World is { } world)
        {
            // The hero can mine only the walls on one side.
            var softSide = RandInt(0, OutwardDirections.Length);
            for (var i = 0; i < OutwardDirections.Length; i++)
            {
                var type = i == softSide ? WallType.Stone : WallType.Rock;
                PlantWall(world, OutwardDirections[i], -HalfCellPx, type);
                PlantWall(world, OutwardDirections[i], HalfCellPx, type);
            }
        }
        BossFight.AllowMine = true;
        SetState("wallHide", HideSeconds);
    }

    /// <summary>Builds a wall, unless the cell is already solid or the hero can't leave it.</summary>
    /// <param name="world">World with the arena.</param>
    /// <param name="outwardDirection">Direction from the middle of the arena.</param>
    /// <param name="offset">Distance from the line between the middle and this side.</param>
    /// <param name="type">Material of the wall.</param>
    private void PlantWall(WorldGrid world, CellPos outwardDirection, float offset, WallType type)
    {
        // Point at which the line through this wall leaves the hero's area.
        var edge = new Vector2(
            GetCoordinate(outwardDirection.X, Area.Left, Center.X + offset, Area.Right),
            GetCoordinate(outwardDirection.Y, Area.Bottom, Center.Y + offset, Area.Top));
        var away = new Vector2(outwardDirection.X, outwardDirection.Y);
        var at = edge - away * WallDistanceFromEdgePx;
        var (cell, lastSheltered) = (GetCell(at), GetCell(edge + away * ShelterOverhangPx));
        if (world.Get(cell).IsSolid || !MakeRoomForWall(world, cell)) return;
        // The shelter runs straight away from the middle of the arena. So one of the two differences below is always 0.
        var shelterLength = Math.Max(Math.Abs(lastSheltered.X - cell.X + lastSheltered.Y - cell.Y), 1);
        placedWalls.Add(new PlacedWall(cell, world.Get(cell), outwardDirection, shelterLength));
        world.Set(cell.X, cell.Y, CellData.Wall(type, 0));
        B.Burst(at.X, at.Y, 49, 23, count: 5, size: 130);

        static float GetCoordinate(int direction, float low, float middle, float high)
        {
            if (direction == 0) return middle;
            return direction > 0 ? high : low;
        }
    }

    /// <summary>Pushes a hero who stands in this cell towards the boss. Returns false if there is no room for him.</summary>
    private bool MakeRoomForWall(WorldGrid world, CellPos cell)
    {
        if (GameField.Instance?.Hero is not { } hero) return true;
        var distance = B.Paint.U(Hx, Hy) - cell.Center;
        if (MathF.Max(MathF.Abs(distance.X), MathF.Abs(distance.Y)) >= 0.5f + hero.bodyRadius.X) return true;
        var target = cell.Center + PushDistanceCells * Vector2.Normalize(B.Paint.U(B.X, B.Y) - cell.Center);
        if (world.Get(CellPos.FromPoint(target)).IsSolid) return false;
        var at = B.Paint.Px(target);
        B.SetHero(at.X, at.Y);
        return true;
    }

    private CellPos GetCell(Vector2 point) => CellPos.FromPoint(B.Paint.U(point.X, point.Y) + new Vector2(CellEdgeOffset));

    /// <summary>Whether a wall that still stands protects this point. The point is in world units.</summary>
    private bool IsSheltered(Vector2 point)
    {
        if (World is not { } world) return false;
        var cell = CellPos.FromPoint(point);
        foreach (var wall in placedWalls)
            if (wall.Shelters(cell) && world.Get(wall.Cell).IsSolid) return true;
        return false;
    }

    /// <summary>Removes the remaining walls and restores the floor below them.</summary>
    private void RestoreFloor()
    {
        if (placedWalls.Count > 0 && World is { } world)
        {
            foreach (var (cell, oldContent, _, _) in placedWalls)
            {
                if (!world.Get(cell).IsSolid) continue;
                var at = B.Paint.Px(cell.Center);
                B.Burst(at.X, at.Y, 49, 23, count: 5, size: 114);
                world.Set(cell.X, cell.Y, oldContent);
            }
        }
        placedWalls.Clear();
        BossFight.AllowMine = false;
    }

    /// <param name="Cell">Position of the wall.</param>
    /// <param name="OldContent">Content of the cell before the wall was built.</param>
    /// <param name="OutwardDirection">Direction away from the middle of the arena. The shelter lies on this side of the wall.</param>
    /// <param name="ShelterLength">Number of cells that the wall protects.</param>
    private readonly record struct PlacedWall(CellPos Cell, CellData OldContent, CellPos OutwardDirection, int ShelterLength)
    {
        public bool Shelters(CellPos cell)
        {
            var (x, y) = (cell.X - Cell.X, cell.Y - Cell.Y);
            var distance = x * OutwardDirection.X + y * OutwardDirection.Y;
            return distance >= 1 && distance <= ShelterLength && x == distance * OutwardDirection.X && y == distance * OutwardDirection.Y;
        }
    }
}
