using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Penguin;

// The final attack of every other normal round: lanes across the arena are marked, and a snowball rolls along each of them. In the rounds
// between, the penguin leaps instead. See PenguinBrain.Leap.cs.
public sealed partial class PenguinBrain
{
    private const string SnowballState = "road";
    private const float LaneWarningSeconds = 1;
    private const float SnowballIntervalSeconds = 0.4f;
    private const float SnowballPxPerSecond = 950;
    private const float SnowballRadiusPx = 70;
    private const float SnowballDamageFactor = 0.9f;

    /// <summary>The snowballs appear and disappear at this distance from the arena.</summary>
    private const float SnowballStartOutsideArenaPx = 90;

    private const int MinLaneDistanceCells = 3;

    private static readonly int[] SnowballLanesByDifficulty = [3, 3, 4];

    private readonly List<Lane> snowballLanes = [];
    private readonly List<Snowball> snowballs = [];

    /// <summary>The column of the world in which each lane is, or its row if the snowballs roll sideways.</summary>
    private readonly List<int> laneColumnsOrRows = [];

    private void BeginSnowballs()
    {
        PlayAttackEffects(sound: "iceCrack", shake: 0.25f);
        Boss.Burst(Boss.X, Boss.Y, radiusX: BossFootprintRadii.X, radiusY: BossFootprintRadii.Y, count: 8, size: 180);
        snowballLanes.Clear();
        snowballs.Clear();
        var isVertical = IsOddRound;
        // Each lane is a column or a row of the world. So convert the corners of the arena and the hero's position to cells.
        Vector2 lowCell = Boss.ArenaToWorld(Area.Min), highCell = Boss.ArenaToWorld(Area.Max), heroCell = Boss.ArenaToWorld(HeroPosition);
        if (isVertical) PickLanes(lowCell.X, highCell.X, heroCell.X);
        else PickLanes(lowCell.Y, highCell.Y, heroCell.Y);
        var directionSign = RandInt(0, 2) == 0 ? 1 : -1;
        for (var i = 0; i < laneColumnsOrRows.Count; i++)
        {
            var laneXOrY = GetArenaCoordinate(laneColumnsOrRows[i], isColumn: isVertical);
            snowballLanes.Add(new Lane
            {
                IsVertical = isVertical, DirectionSign = directionSign, Path = GetSnowballPath(isVertical, directionSign, laneXOrY),
                SnowballStartsAtSeconds = LaneWarningSeconds + SnowballIntervalSeconds * i,
            });
        }
        const float MinSecondsAfterLastSnowball = 1.6f;
        SetState(SnowballState, SnowballIntervalSeconds * snowballLanes.Count + LaneWarningSeconds + MinSecondsAfterLastSnowball);
    }

    /// <summary>Converts the number of a column to its x in the arena, or the number of a row to its y.</summary>
    private float GetArenaCoordinate(int columnOrRow, bool isColumn)
    {
        var at = Boss.WorldToArena(new Vector2(columnOrRow, columnOrRow));
        return isColumn ? at.X : at.Y;
    }

    /// <summary>Returns the path of a snowball. It begins and ends outside of the arena.</summary>
    private static Band GetSnowballPath(bool isVertical, int directionSign, float laneXOrY)
    {
        var (low, high) = isVertical
            ? (new Vector2(laneXOrY, Area.Bottom - SnowballStartOutsideArenaPx), new Vector2(laneXOrY, Area.Top + SnowballStartOutsideArenaPx))
            : (new Vector2(Area.Left - SnowballStartOutsideArenaPx, laneXOrY), new Vector2(Area.Right + SnowballStartOutsideArenaPx, laneXOrY));
        return directionSign > 0 ? new Band(low, high, SnowballRadiusPx) : new Band(high, low, SnowballRadiusPx);
    }

    /// <summary>Picks the columns or rows of the lanes. All parameters are in cells of the world.</summary>
    private void PickLanes(float arenaMin, float arenaMax, float heroCoordinate)
    {
        // A lane is one cell wide. The lanes keep away from the walls of the arena, and from each other.
        var (first, last) = ((int)MathF.Ceiling(arenaMin) + 1, (int)MathF.Floor(arenaMax) - 1);
        laneColumnsOrRows.Clear();
        // The first lane runs through the hero.
        laneColumnsOrRows.Add(Math.Clamp((int)MathF.Round(heroCoordinate), first, last));
        // The other lanes are at random places, as long as there is room.
        while (laneColumnsOrRows.Count < SnowballLanesByDifficulty[Difficulty] && PickFreeColumnOrRow(first, last) is { } cell) laneColumnsOrRows.Add(cell);
    }

    /// <summary>Returns a random column or row that is far enough from all lanes, or null if there is none.</summary>
    private int? PickFreeColumnOrRow(int first, int last)
    {
        // The first free cell is picked. The second one replaces it with a probability of 1/2, the third one with 1/3, and so on. In the end, all
        // free cells are equally likely.
        var freeCount = 0;
        int? picked = null;
        for (var cell = first; cell <= last; cell++)
        {
            if (!IsFarFromOtherLanes(cell)) continue;
            freeCount++;
            if (RandInt(0, freeCount) == 0) picked = cell;
        }
        return picked;
    }

    private bool IsFarFromOtherLanes(int cell)
    {
        foreach (var other in laneColumnsOrRows)
            if (Math.Abs(cell - other) < MinLaneDistanceCells) return false;
        return true;
    }

    private void UpdateSnowballLanes(float dt)
    {
        for (var i = snowballLanes.Count - 1; i >= 0; i--)
        {
            var lane = snowballLanes[i];
            // The ice cracks when the warning is over. After that, the snowball appears.
            if (lane.ElapsedSeconds < LaneWarningSeconds && lane.ElapsedSeconds + dt >= LaneWarningSeconds) GameSfx.Play("iceCrack", volume: 0.7f);
            lane.ElapsedSeconds += dt;
            if (lane.ElapsedSeconds < lane.SnowballStartsAtSeconds) continue;
            snowballLanes.RemoveAt(i);
            Boss.Shake(strength: 0.08f);
            GameSfx.Play("roll");
            snowballs.Add(new Snowball { Lane = lane, Position = lane.Path.At });
        }
    }

    private void UpdateSnowballs(float dt)
    {
        for (var i = snowballs.Count - 1; i >= 0; i--)
        {
            var ball = snowballs[i];
            var wayToEnd = ball.Lane.Path.To - ball.Position;
            // Vertical distances on the ground are drawn shorter. So a ball that rolls up or down moves more slowly on the screen.
            var speedOnScreen = SnowballPxPerSecond * (ball.Lane.IsVertical ? GroundYScale : 1);
            var distanceToEnd = wayToEnd.Length();
            var step = speedOnScreen * dt;
            ball.Position += wayToEnd * MathF.Min(step / distanceToEnd, 1);
            ball.Rotation += dt * SnowballPxPerSecond / SnowballRadiusPx;
            if (RandForVisuals(0, 1) < 0.3f) Boss.Puff(ball.Position.X, ball.Position.Y, size: 70, life: 0.3f);
            BreakPillars(ball.Position, SnowballRadiusPx + PillarRadiusPx);
            if (!ball.HasHitHero) ball.HasHitHero = HitHeroIn(new Disc(ball.Position, SnowballRadiusPx), SnowballDamageFactor);
            if (step >= distanceToEnd) snowballs.RemoveAt(i);
        }
    }

    private sealed class Lane
    {
        /// <summary>True if the ball rolls up or down, false if it rolls sideways.</summary>
        public bool IsVertical;

        /// <summary>1 for up or to the right, −1 for down or to the left.</summary>
        public int DirectionSign;

        public Band Path;
        public float ElapsedSeconds, SnowballStartsAtSeconds;
    }

    private sealed class Snowball
    {
        public required Lane Lane;
        public Vector2 Position;
        public float Rotation;
        public bool HasHitHero;

        public Band PathAhead => Lane.Path with { At = Position };
    }
}
