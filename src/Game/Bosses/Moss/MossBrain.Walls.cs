using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses.Moss;

// On hard, every second round in a rage: walls of stone and rock grow around the middle of the arena, two on each side. They protect
// the hero from the storm that follows.
public sealed partial class MossBrain
{
    private const float WallInsetFromArenaEdgePx = 2 * Core.GameUnits.HtmlCellPx;
    private const float HalfCellPx = Core.GameUnits.HtmlCellPx / 2;
    private const float StormWarningSeconds = 3;

    /// <summary>The shelter behind a wall ends this far outside of the area in which the hero can move, so he is safe at the edge, too.</summary>
    private const float ShelterEndBeyondHeroAreaPx = 60;

    private const float HeroPushFromNewWallCells = 0.95f;

    /// <summary>Walls are placed at points on the edges between cells. This offset keeps rounding errors from choosing the wrong cell.</summary>
    private const float OffsetAgainstRoundingErrors = 0.001f;

    /// <summary>Directions from the middle of the arena: up, right, down, left.</summary>
    private static readonly CellPos[] OutwardDirections = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    private readonly List<PlacedWall> placedWalls = [];

    private static WorldGrid? World => GameField.Instance?.World;

    private float StormWarningProgress => 1 - StateSecondsLeft / StormWarningSeconds;

    private void PlantWalls()
    {
        FaceHero();
        Boss.Replay("Skill");
        Boss.Shake(strength: 0.3f);
        RaiseDust(footprintShare: 0.8f, puffs: 8, size: 178);
        GameSfx.Play("mine_stone");
        GameSfx.Play("chargeUp");
        // Remove everything that is left of the last storm.
        RestoreFloor();
        leaves.Clear();
        if (World is { } world)
        {
            // Two walls grow next to each other on each side of the arena. The hero is safe from the storm behind them. On one side they are of
            // stone, which he can mine, so that shelter can be lost. Nobody can mine rock.
            var softSide = RandInt(0, OutwardDirections.Length);
            for (var i = 0; i < OutwardDirections.Length; i++)
            {
                var type = i == softSide ? WallType.Stone : WallType.Rock;
                PlantWall(world, OutwardDirections[i], -HalfCellPx, type);
                PlantWall(world, OutwardDirections[i], HalfCellPx, type);
            }
        }
        BossFight.AllowMine = true;
        SetState(StormWarningState, StormWarningSeconds);
    }

    /// <summary>Builds a wall, unless its cell is already solid, or the hero is in it and can't be pushed out.</summary>
    private void PlantWall(WorldGrid world, CellPos outwardDirection, float sidewaysOffset, WallType type)
    {
        // edgePoint is on the edge of the area in which the hero can move. From there, the wall is a little nearer to the middle of the arena, and
        // the shelter behind the wall ends a little farther outside.
        var outward = new Vector2(outwardDirection.X, outwardDirection.Y);
        var edgePoint = outwardDirection.X != 0
            ? new Vector2(outwardDirection.X > 0 ? Area.Right : Area.Left, ArenaCenter.Y + sidewaysOffset)
            : new Vector2(ArenaCenter.X + sidewaysOffset, outwardDirection.Y > 0 ? Area.Top : Area.Bottom);
        var wallPosition = edgePoint - outward * WallInsetFromArenaEdgePx;
        var shelterEnd = edgePoint + outward * ShelterEndBeyondHeroAreaPx;
        var cell = GetCell(wallPosition);
        if (world.Get(cell).IsSolid || !MakeRoomForWall(world, cell)) return;
        placedWalls.Add(new PlacedWall(cell, world.Get(cell), outwardDirection, CountCellsBehindWall(cell, GetCell(shelterEnd))));
        world.Set(cell.X, cell.Y, CellData.Wall(type, 0));
        Boss.Burst(wallPosition.X, wallPosition.Y, radiusX: 49, radiusY: 23, count: 5, size: 130);
    }

    private static int CountCellsBehindWall(CellPos wall, CellPos lastCellBehindWall)
    {
        // The shelter is a straight row of cells that points away from the middle of the arena. So one of the two differences is always 0.
        var (differenceX, differenceY) = (lastCellBehindWall.X - wall.X, lastCellBehindWall.Y - wall.Y);
        return Math.Max(Math.Abs(differenceX + differenceY), 1);
    }

    private bool MakeRoomForWall(WorldGrid world, CellPos cell)
    {
        if (GameField.Instance?.Hero is not { } hero) return true;
        var distance = Boss.ArenaToWorld(HeroPosition) - cell.Center;
        var isHeroInCell = MathF.Max(MathF.Abs(distance.X), MathF.Abs(distance.Y)) < 0.5f + hero.bodyRadius.X;
        if (!isHeroInCell) return true;
        // Push the hero towards the boss, so that the wall doesn't bury him. If the cell there is solid, he stays, and no wall is built here.
        var target = cell.Center + HeroPushFromNewWallCells * Vector2.Normalize(Boss.ArenaToWorld(BossPosition) - cell.Center);
        if (world.Get(CellPos.FromPoint(target)).IsSolid) return false;
        var at = Boss.WorldToArena(target);
        MoveHeroTo(at.X, at.Y);
        return true;
    }

    private CellPos GetCell(Vector2 point) => CellPos.FromPoint(Boss.ArenaToWorld(point) + new Vector2(OffsetAgainstRoundingErrors));

    /// <summary>Whether a wall that still stands protects this point. The point is in world units.</summary>
    private bool IsSheltered(Vector2 point)
    {
        if (World is not { } world) return false;
        var cell = CellPos.FromPoint(point);
        foreach (var wall in placedWalls)
            if (wall.IsInShelter(cell) && world.Get(wall.Cell).IsSolid) return true;
        return false;
    }

    private void RestoreFloor()
    {
        if (placedWalls.Count > 0 && World is { } world)
        {
            foreach (var wall in placedWalls)
            {
                // The hero may have mined this wall.
                var cell = wall.Cell;
                if (!world.Get(cell).IsSolid) continue;
                var at = Boss.WorldToArena(cell.Center);
                Boss.Burst(at.X, at.Y, radiusX: 49, radiusY: 23, count: 5, size: 114);
                world.Set(cell.X, cell.Y, wall.OldContent);
            }
        }
        placedWalls.Clear();
        // The hero was allowed to mine only because of these walls.
        BossFight.AllowMine = false;
    }

    private readonly record struct PlacedWall(CellPos Cell, CellData OldContent, CellPos OutwardDirection, int ShelteredCellCount)
    {
        public bool IsInShelter(CellPos cell)
        {
            // The sheltered cells form a straight row, which begins behind the wall and leads outwards.
            var distance = (cell.X - Cell.X) * OutwardDirection.X + (cell.Y - Cell.Y) * OutwardDirection.Y;
            var isInRow = cell == Cell + new CellPos(distance * OutwardDirection.X, distance * OutwardDirection.Y);
            return distance >= 1 && distance <= ShelteredCellCount && isInRow;
        }
    }
}
