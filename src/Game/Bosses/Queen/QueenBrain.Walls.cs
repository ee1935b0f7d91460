using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// The usual round in a rage: walls of bees cross the arena, each from another side. Each wall has one gap.
public sealed partial class QueenBrain
{
    private const float BeeWallGapWidthPx = 243;
    private const float BeeWallHalfThicknessPx = 65;
    private const float BeeWallDamageFactor = 0.8f;
    private const float RestAfterWallsSeconds = 2;

    /// <summary>The next wall appears when the wall before it has passed this share of its way.</summary>
    private const float WallProgressBeforeNextWall = 0.55f;

    private static readonly int[] BeeWallsByDifficulty = [0, 3, 4];
    private static readonly float[] WallWarningSecondsByDifficulty = [0, 1, 0.8f];
    private static readonly float[] BeeWallPxPerSecond = [0, 389, 454];

    /// <summary>Paths on which the walls of bees cross the arena: down, right, up and left.</summary>
    private static readonly BeeWallPath[] BeeWallPaths =
    [
        new(true, Area.Top + 97, Area.Bottom - 97), new(false, Area.Left - 97, Area.Right + 97),
        new(true, Area.Bottom - 81, Area.Top + 114), new(false, Area.Right + 97, Area.Left - 97),
    ];

    private readonly List<BeeWall> beeWalls = [];
    private int beeWallsSent;

    private void BeginBeeWalls()
    {
        // In a rage, the queen attacks either with walls of bees or with a guard of bees. Remove the guard.
        beeGuard = null;
        // The queen flies to the upper end of the arena first. When she has landed, she sends the first wall of bees.
        BeginFlight(new Vector2(ArenaCenter.X, BossMoveArea.Top - 146), () =>
        {
            beeWallsSent = 0;
            AddBeeWall();
            SetState("march", LongerThanAnyAttackSeconds);
            FaceHero();
            Boss.Anim("Idle");
        });
    }

    private void ContinueBeeWalls()
    {
        if (beeWallsSent < BeeWallsByDifficulty[Difficulty] && beeWalls.Count > 0)
        {
            var last = beeWalls[^1];
            if (last.AgeSeconds > WallWarningSecondsByDifficulty[Difficulty] && last.Progress >= WallProgressBeforeNextWall) AddBeeWall();
        }
        if (beeWallsSent == BeeWallsByDifficulty[Difficulty] && beeWalls.Count == 0) RestAfterRound(RestAfterWallsSeconds);
    }

    private void AddBeeWall()
    {
        // The gap is at a random position, but not too near to the edges of the arena. This is an X if the wall moves up or down, otherwise a Y.
        const float SideMargin = 130, LowerMargin = 97, UpperMargin = 114;
        var path = BeeWallPaths[beeWallsSent % BeeWallPaths.Length];
        beeWallsSent++;
        beeWalls.Add(new BeeWall
        {
            Path = path, PositionOnPath = path.Start,
            GapCoordinate = path.IsVertical
                ? Rand(Area.Left + SideMargin, Area.Right - SideMargin)
                : Rand(Area.Bottom + LowerMargin, Area.Top - UpperMargin),
        });
    }

    private void UpdateBeeWalls(float dt)
    {
        for (var i = beeWalls.Count - 1; i >= 0; i--)
        {
            var wall = beeWalls[i];
            wall.AgeSeconds += dt;
            if (wall.AgeSeconds < WallWarningSecondsByDifficulty[Difficulty]) continue;
            if (!wall.IsMoving)
            {
                wall.IsMoving = true;
                GameSfx.Play("beeDash", volume: 1.2f);
            }
            wall.PositionOnPath += wall.Path.DirectionSign * BeeWallPxPerSecond[Difficulty] * dt;
            // The wall has a gap, and the hero is safe in the lane through it. If he is hit but loses no hit points, for example because he
            // is invincible, the wall can hit him again.
            if (!wall.HasHitHero && IsHeroIn(wall.BeeArea) && !IsHeroIn(wall.SafeLane))
            {
                // A wall that moves up or down knocks the hero away from itself. A hit from his own position knocks him towards the lower edge.
                var hitY = wall.Path.IsVertical ? wall.PositionOnPath : HeroPosition.Y;
                wall.HasHitHero = HurtHero(Boss.Atk * BeeWallDamageFactor, HeroPosition.X, hitY);
            }
            var remainingDistance = (wall.Path.End - wall.PositionOnPath) * wall.Path.DirectionSign;
            if (remainingDistance <= 0) beeWalls.RemoveAt(i);
        }
    }

    /// <param name="IsVertical">True for a row of bees that moves up or down, false for a column that moves sideways.</param>
    private readonly record struct BeeWallPath(bool IsVertical, float Start, float End)
    {
        /// <summary>1 if the wall moves up or to the right, −1 if it moves down or to the left.</summary>
        public int DirectionSign => End > Start ? 1 : -1;
    }

    private sealed class BeeWall
    {
        public BeeWallPath Path;
        public float GapCoordinate, PositionOnPath, AgeSeconds;
        public bool HasHitHero, IsMoving;

        public float Progress => (PositionOnPath - Path.Start) / (Path.End - Path.Start);

        /// <summary>Lane through the gap in which no bee touches the hero.</summary>
        public Box SafeLane
        {
            get
            {
                const float HalfGap = BeeWallGapWidthPx / 2;
                var lane = Path.IsVertical ? Box.Column(GapCoordinate, HalfGap) : Box.Row(GapCoordinate, HalfGap * GroundYScale);
                return lane.ShrinkByHeroRadius();
            }
        }

        /// <summary>Area that the wall covers now, including its gap.</summary>
        public Box BeeArea => Path.IsVertical
            ? Box.Row(PositionOnPath, BeeWallHalfThicknessPx * GroundYScale)
            : Box.Column(PositionOnPath, BeeWallHalfThicknessPx);
    }
}
