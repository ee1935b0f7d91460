/*
 * Sends a volley of snowballs across the arena along parallel lanes, all rolling the same way.
 * ToRoad picks grid lines, turns each into a Lane with its own delay and sets the state's time.
 * StepLanes ages the lanes and swaps each one that is due for a Ball, which StepBalls then rolls
 * to the end of its track, breaking pillars and hitting the hero on the way. The lists of lanes
 * and balls carry the attack from frame to frame.
 */
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Penguin;

// Lanes light up across the arena, and down each rolls a snowball.
public sealed partial class PenguinBrain
{
    private const float LaneWarn = 1, BallGap = 0.4f, BallSpeed = 950, BallR = 70,
        BallDamage = 0.9f, BallOutside = 90;
    private const int LaneSpace = 3;

    private static readonly int[] Lanes = [3, 3, 4];

    private readonly List<Lane> lanes = [];
    private readonly List<Ball> balls = [];
    /// <summary>
    /// Scratch list that PickLines refills. Its order matters: the hero's line comes first, so it
    /// gets the shortest delay.
    /// </summary>
    private readonly List<int> lines = [];

    private void ToRoad()
    {
        Cast("iceCrack", 0.25f);
        B.Burst(B.X, B.Y, B.Def.Foot.X, B.Def.Foot.Y, 8, 180);
        lanes.Clear();
        balls.Clear();
        var vert = OddRound;
        Vector2 low = B.Paint.U(Area.Left, Area.Bottom), high = B.Paint.U(Area.Right, Area.Top), hero = B.Paint.U(Hx, Hy);
        if (vert) PickLines(low.X, high.X, hero.X);
        else PickLines(low.Y, high.Y, hero.Y);
        var dir = RandInt(0, 2) == 0 ? 1 : -1;
        for (var i = 0; i < lines.Count; i++)
        {
            // Both coordinates get the line number, because only the one across the lane is used
            // afterwards.
            var line = B.Paint.Px(new Vector2(lines[i]));
            lanes.Add(new Lane { Vert = vert, Dir = dir, Track = Track(vert, dir, vert ? line.X : line.Y), Delay = LaneWarn + BallGap * i });
        }
        (B.State, B.T) = ("road", BallGap * lanes.Count + LaneWarn + 1.6f);
    }

    /// <summary>Where a ball will roll, from outside the arena to outside.</summary>
    private static Band Track(bool vert, int dir, float line)
    {
        var (low, high) = vert ? (new Vector2(line, Area.Bottom - BallOutside), new Vector2(line, Area.Top + BallOutside))
            : (new Vector2(Area.Left - BallOutside, line), new Vector2(Area.Right + BallOutside, line));
        return dir > 0 ? new Band(low, high, BallR) : new Band(high, low, BallR);
    }

    /// <summary>The first runs through the hero, the others wherever there is room.</summary>
    private void PickLines(float low, float high, float hero)
    {
        var (first, last) = ((int)MathF.Ceiling(low) + 1, (int)MathF.Floor(high) - 1);
        lines.Clear();
        lines.Add(Math.Clamp((int)MathF.Round(hero), first, last));
        while (lines.Count < Lanes[D])
        {
            // Each free line is as likely as the others.
            var (free, picked) = (0, 0);
            // One pass picks fairly: the nth free line replaces the earlier pick with chance 1/n,
            // so with three free lines each ends up with 1/3.
            for (var line = first; line <= last; line++)
                if (IsFreeLine(line) && RandInt(0, ++free) == 0) picked = line;
            // With no room left, the volley has fewer lanes than the difficulty asks for.
            if (free == 0) break;
            lines.Add(picked);
        }
    }

    private bool IsFreeLine(int line)
    {
        foreach (var other in lines)
            if (Math.Abs(line - other) < LaneSpace) return false;
        return true;
    }

    private void StepLanes(float dt)
    {
        // Runs backwards because RemoveAt shifts the later entries.
        for (var i = lanes.Count - 1; i >= 0; i--)
        {
            var lane = lanes[i];
            if (lane.T < LaneWarn && lane.T + dt >= LaneWarn) GameSfx.Play("iceCrack", 0.7f);
            lane.T += dt;
            if (lane.T < lane.Delay) continue;
            lanes.RemoveAt(i);
            B.Shake(0.08f);
            GameSfx.Play("roll");
            balls.Add(new Ball { Lane = lane, At = lane.Track.At });
        }
    }

    private void StepBalls(float dt)
    {
        for (var i = balls.Count - 1; i >= 0; i--)
        {
            var ball = balls[i];
            var way = ball.Lane.Track.To - ball.At;
            var (far, step) = (way.Length(), BallSpeed * (ball.Lane.Vert ? GroundYScale : 1) * dt);
            // The cap at 1 makes the last step end exactly on the track's end.
            ball.At += way * MathF.Min(step / far, 1);
            ball.Rot += dt * BallSpeed / BallR;
            if (RandForLooks(0, 1) < 0.3f) B.Puff(ball.At.X, ball.At.Y, 70, 0.3f);
            BreakPillars(ball.At.X, ball.At.Y, BallR + PillarR);
            // Once the ball has hit, the test is skipped, so it can't hurt the hero twice.
            if (!ball.Hit) ball.Hit = HitHeroIn(new Disc(ball.At, BallR), BallDamage);
            if (step >= far) balls.RemoveAt(i);
        }
    }

    private sealed class Lane
    {
        /// <summary>A column, else a row.</summary>
        public bool Vert;

        /// <summary>Where the ball will roll: +1 up or to the right.</summary>
        public int Dir;

        public Band Track;
        public float Delay, T;
    }

    private sealed class Ball
    {
        public required Lane Lane;
        public Vector2 At;
        public float Rot;
        public bool Hit;

        public Band Ahead => Lane.Track with { At = At };
    }
}
