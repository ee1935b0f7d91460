using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

// Walls of bees sweep through the whole arena, one from each side. Each has one gap.
public sealed partial class QueenBrain
{
    private const float WallGap = 243, WallBand = 65, WallNext = 0.55f, WallDamage = 0.8f, WallRest = 2;

    private static readonly int[] Walls = [0, 3, 4];
    private static readonly float[] WallWarn = [0, 1, 0.8f], WallSpeed = [0, 389, 454];

    /// <summary>Downwards, to the right, upwards, to the left.</summary>
    private static readonly Way[] Ways =
    [
        new(true, Area.Top + 97, Area.Bottom - 97), new(false, Area.Left - 97, Area.Right + 97),
        new(true, Area.Bottom - 81, Area.Top + 114), new(false, Area.Right + 97, Area.Left - 97),
    ];

    private readonly List<Wall> walls = [];
    private int wallsSent;

    private void ToMarch()
    {
        guard = null;
        ToFly(new Vector2(Center.X, BossArea.Top - 146), () =>
        {
            wallsSent = 0;
            SpawnWall();
            (B.State, B.T) = ("march", 99);
            B.FaceBoss(Hx - B.X);
            B.Anim("Idle");
        });
    }

    private void March()
    {
        if (wallsSent < Walls[D] && walls.Count > 0 && walls[^1] is var last && last.T > WallWarn[D] &&
            (last.Pos - last.Way.P0) / (last.Way.P1 - last.Way.P0) >= WallNext) SpawnWall();
        if (wallsSent == Walls[D] && walls.Count == 0) B.Breath(WallRest);
    }

    private void SpawnWall()
    {
        var way = Ways[wallsSent++ % Ways.Length];
        walls.Add(new Wall
        {
            Way = way, Pos = way.P0,
            Gap = way.Vert ? Rand(Area.Left + 130, Area.Right - 130) : Rand(Area.Bottom + 97, Area.Top - 114),
        });
    }

    private void StepWalls(float dt)
    {
        for (var i = walls.Count - 1; i >= 0; i--)
        {
            var wall = walls[i];
            wall.T += dt;
            if (wall.T < WallWarn[D]) continue;
            if (!wall.Go)
            {
                wall.Go = true;
                GameSfx.Play("beeDash", 1.2f);
            }
            wall.Pos += wall.Way.Sign * WallSpeed[D] * dt;
            // Who got away unhurt may still be caught.
            if (!wall.Hit && IsHeroIn(wall.Bees) && !IsHeroIn(wall.Lane)) wall.Hit = B.Hurt(B.Atk * WallDamage, Hx, wall.Way.Vert ? wall.Pos : Hy);
            if ((wall.Way.P1 - wall.Pos) * wall.Way.Sign <= 0) walls.RemoveAt(i);
        }
    }

    /// <param name="Vert">A row that moves up or down; else a column that moves sideways.</param>
    /// <param name="P0">Where it starts.</param>
    /// <param name="P1">Where it has left the arena.</param>
    private readonly record struct Way(bool Vert, float P0, float P1)
    {
        public int Sign => P1 > P0 ? 1 : -1;
    }

    private sealed class Wall
    {
        public Way Way;

        /// <summary>The middle of its gap.</summary>
        public float Gap;

        public float Pos, T;
        public bool Hit, Go;

        /// <summary>Where it passes by a hero.</summary>
        public Box Lane => (Way.Vert ? Box.Column(Gap, WallGap / 2) : Box.Row(Gap, WallGap / 2 * GroundYScale)).ShrinkByHeroRadius();

        /// <summary>All that its bees touch now, but for the lane.</summary>
        public Box Bees => Way.Vert ? Box.Row(Pos, WallBand * GroundYScale) : Box.Column(Pos, WallBand);
    }
}
