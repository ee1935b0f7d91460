using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Penguin;

// The last attack of the other rounds: lanes across the arena are marked, and a snowball rolls along each of them.
public sealed partial class PenguinBrain
{
    private const float LaneWarningSeconds = 1;
    private const float BallIntervalSeconds = 0.4f;
    private const float BallPxPerSecond = 950;
    private const float BallRadiusPx = 70;
    private const float BallDamageFactor = 0.9f;

    /// <summary>The balls appear and disappear this far outside of the arena.</summary>
    private const float BallStartOutsidePx = 90;

    /// <summary>Distance between two lanes. In cells.</summary>
    private const int MinLaneDistanceCells = 3;

    private static readonly int[] LaneCounts = [3, 3, 4];

    private readonly List<Lane> lanes = [];
    private readonly List<Ball> balls = [];
    /// <summary>Column or row of each lane, in cells of the world.</summary>
    private readonly List<int> laneCells = [];

    private void BeginBalls()
    {
        PlayAttackAnimation("iceCrack", 0.25f);
        B.Burst(B.X, B.Y, B.Def.Foot.X, B.Def.Foot.Y, count: 8, size: 180);
        lanes.Clear();
        balls.Clear();
        var isVertical = IsOddRound;
        Vector2 low = B.Paint.U(Area.Left, Area.Bottom), high = B.Paint.U(Area.Right, Area.Top), hero = B.Paint.U(Hx, Hy);
        if (isVertical) PickLaneCells(low.X, high.X, hero.X);
        else PickLaneCells(low.Y, high.Y, hero.Y);
        var direction = RandInt(0, 2) == 0 ? 1 : -1;
        for (var i = 0; i < laneCells.Count; i++)
        {
            var at = B.Paint.Px(new Vector2(laneCells[i]));
            lanes.Add(new Lane
            {
                IsVertical = isVertical, Direction = direction, Track = GetTrack(isVertical, direction, isVertical ? at.X : at.Y),
                BallDelay = LaneWarningSeconds + BallIntervalSeconds * i,
            });
        }
        SetState("road", BallIntervalSeconds * lanes.Count + LaneWarningSeconds + 1.6f);
    }

    /// <summary>Returns the way of a ball. It begins and ends outside of the arena.</summary>
    /// <param name="isVertical">True if the ball rolls up or down.</param>
    /// <param name="direction">1 for up or to the right, −1 for down or to the left.</param>
    /// <param name="line">X of a vertical lane, y of a horizontal one.</param>
    private static Band GetTrack(bool isVertical, int direction, float line)
    {
        var (low, high) = isVertical
            ? (new Vector2(line, Area.Bottom - BallStartOutsidePx), new Vector2(line, Area.Top + BallStartOutsidePx))
            : (new Vector2(Area.Left - BallStartOutsidePx, line), new Vector2(Area.Right + BallStartOutsidePx, line));
        return direction > 0 ? new Band(low, high, BallRadiusPx) : new Band(high, low, BallRadiusPx);
    }

    /// <summary>Picks the columns or rows of the lanes. The first lane runs through the hero, the others where there is room.</summary>
    /// <param name="low">Lower edge of the arena, in cells of the world.</param>
    /// <param name="high">Upper edge of the arena.</param>
    /// <param name="hero">Position of the hero.</param>
    private void PickLaneCells(float low, float high, float hero)
    {
        var (first, last) = ((int)MathF.Ceiling(low) + 1, (int)MathF.Floor(high) - 1);
        laneCells.Clear();
        laneCells.Add(Math.Clamp((int)MathF.Round(hero), first, last));
        while (laneCells.Count < LaneCounts[Difficulty])
        {
            // The n-th free cell replaces the choice with a probability of 1/n. So all free cells are equally likely.
            var (freeCount, picked) = (0, 0);
            for (var cell = first; cell <= last; cell++)
            {
                if (!IsFarFromOtherLanes(cell)) continue;
                freeCount++;
                if (RandInt(0, freeCount) == 0) picked = cell;
            }
            if (freeCount == 0) break;
            laneCells.Add(picked);
        }
    }

    private bool IsFarFromOtherLanes(int cell)
    {
        foreach (var other in laneCells)
            if (Math.Abs(cell - other) < MinLaneDistanceCells) return false;
        return true;
    }

    private void UpdateLanes(float dt)
    {
        for (var i = lanes.Count - 1; i >= 0; i--)
        {
            var lane = lanes[i];
            if (lane.Age < LaneWarningSeconds && lane.Age + dt >= LaneWarningSeconds) GameSfx.Play("iceCrack", 0.7f);
            lane.Age += dt;
            if (lane.Age < lane.BallDelay) continue;
            lanes.RemoveAt(i);
            B.Shake(0.08f);
            GameSfx.Play("roll");
            balls.Add(new Ball { Lane = lane, At = lane.Track.At });
        }
    }

    private void UpdateBalls(float dt)
    {
        for (var i = balls.Count - 1; i >= 0; i--)
        {
            var ball = balls[i];
            var way = ball.Lane.Track.To - ball.At;
            var (distance, step) = (way.Length(), BallPxPerSecond * (ball.Lane.IsVertical ? GroundYScale : 1) * dt);
            ball.At += way * MathF.Min(step / distance, 1);
            ball.Rotation += dt * BallPxPerSecond / BallRadiusPx;
            if (RandForLooks(0, 1) < 0.3f) B.Puff(ball.At.X, ball.At.Y, size: 70, life: 0.3f);
            BreakPillars(ball.At.X, ball.At.Y, BallRadiusPx + PillarRadiusPx);
            if (!ball.HasHitHero) ball.HasHitHero = HitHeroIn(new Disc(ball.At, BallRadiusPx), BallDamageFactor);
            if (step >= distance) balls.RemoveAt(i);
        }
    }

    private sealed class Lane
    {
        /// <summary>True if the ball rolls up or down, false if it rolls sideways.</summary>
        public bool IsVertical;

        /// <summary>1 for up or to the right, −1 for down or to the left.</summary>
        public int Direction;

        public Band Track;

        /// <summary>Age of the lane at which its ball appears.</summary>
        public float BallDelay;

        public float Age;
    }

    private sealed class Ball
    {
        public required Lane Lane;
        public Vector2 At;
        public float Rotation;
        public bool HasHitHero;

        /// <summary>The part of the lane that the ball hasn't passed yet.</summary>
        public Band PathAhead => Lane.Track with { At = At };
    }
}
