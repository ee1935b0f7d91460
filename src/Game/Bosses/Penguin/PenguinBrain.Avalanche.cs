using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Penguin;

// Walls of snow run over the whole arena; only a pillar shelters from them.
public sealed partial class PenguinBrain
{
    private const float WallSpeed = 698, WallBand = 55, WallDamage = 1.3f, ShelterDeep = 308, ShelterHalf = 1.25f * PillarR;
    private const int WallFrost = 2, LeastPillars = 3;

    /// <summary>A pillar younger than this still stands when the wall comes.</summary>
    private const float Young = 7;

    private static readonly int[] Walls = [1, 1, 2];
    private static readonly float[] WallWarn = [1.7f, 1.5f, 1.3f];

    private readonly List<Wall> walls = [];
    private int wallsLeft;

    private void ToAvalanche()
    {
        Cast("rumble", 0.2f);
        AddShelters();
        wallsLeft = Walls[D];
        SendWall(new Wall { Vert = true, Dir = -1, Pos = Area.Top + 130, End = Area.Bottom - 114 });
        B.State = "avaCall";
    }

    /// <summary>Lets icicles fall until there will be enough pillars.</summary>
    private void AddShelters()
    {
        var need = LeastPillars;
        spots.Clear();
        foreach (var pillar in pillars)
        {
            if (pillar.T < Young) need--;
            spots.Add(pillar.At);
        }
        foreach (var drop in drops) spots.Add(drop.At);
        var known = spots.Count;
        AddRandomSpots(spots, known + need, 211, 120, () => PickSpotAroundHero(227, 438), p =>
            p.X >= Area.Left + 65 && p.X <= Area.Right - 65 && p.Y >= Area.Bottom + 49 && p.Y <= Area.Top - 97 &&
            Flat(p.X, p.Y, B.X, B.Y) >= B.Def.Foot.X + 114);
        for (var i = known; i < spots.Count; i++) AddDrop(spots[i], LeastPillars - need + i - known);
    }

    private void SendWall(Wall wall)
    {
        walls.Add(wall);
        wallsLeft--;
        B.Shake(0.15f);
    }

    /// <summary>The first wall comes from above, on hard one from a side follows.</summary>
    private void StepAvalanche()
    {
        if (walls.Count > 0) return;
        if (wallsLeft <= 0) Finish();
        else if (RandInt(0, 2) == 0) SendWall(new Wall { Dir = 1, Pos = Area.Left - 114, End = Area.Right + 114 });
        else SendWall(new Wall { Dir = -1, Pos = Area.Right + 114, End = Area.Left - 114 });
    }

    private void StepWalls(float dt)
    {
        for (var i = walls.Count - 1; i >= 0; i--)
        {
            var wall = walls[i];
            wall.T += dt;
            if (wall.T < WallWarn[D]) continue;
            if (!wall.Go) GameSfx.Play("avalanche");
            wall.Go = true;
            wall.Pos += wall.Dir * WallSpeed * dt;
            if (!wall.Hit && IsHeroIn(wall.Front) && !IsSheltered(wall)) Bury(wall);
            if (RandForLooks(0, 1) < 0.5f)
            {
                var (x, y) = (RandForLooks(Area.Left, Area.Right), RandForLooks(Area.Bottom, Area.Top));
                B.Puff(wall.Vert ? x : wall.Pos, wall.Vert ? wall.Pos : y, 130, 0.5f);
            }
            if ((wall.End - wall.Pos) * wall.Dir <= 0) walls.RemoveAt(i);
        }
    }

    private void Bury(Wall wall)
    {
        wall.Hit = true;
        B.Hurt(B.Atk * WallDamage, wall.Vert ? Hx : wall.Pos, wall.Vert ? wall.Pos : Hy);
        for (var i = 0; i < WallFrost; i++) AddFrost();
    }

    private bool IsSheltered(Wall wall)
    {
        foreach (var pillar in pillars)
            if (pillar.Up >= Shelters && IsHeroIn(Shelter(pillar, wall))) return true;
        return false;
    }

    /// <summary>Where a pillar keeps the snow away.</summary>
    private static Box Shelter(Pillar pillar, Wall wall)
    {
        var (x, y) = (pillar.At.X, pillar.At.Y);
        return new Box(wall.Vert ? new Rect(x - ShelterHalf, y - GroundYScale * ShelterDeep, 2 * ShelterHalf, GroundYScale * ShelterDeep)
            : new Rect(wall.Dir > 0 ? x : x - ShelterDeep, y - GroundYScale * ShelterHalf, ShelterDeep, 2 * GroundYScale * ShelterHalf));
    }

    private sealed class Wall
    {
        /// <summary>Runs down the screen, else across it.</summary>
        public bool Vert;

        public int Dir;
        public float Pos, End, T;
        public bool Go, Hit;

        /// <summary>What its snow strikes now.</summary>
        public Box Front => Vert ? Box.Row(Pos, WallBand) : Box.Column(Pos, WallBand);

        /// <summary>What it will still run over.</summary>
        public Box Ahead => Vert ? Box.Row((Pos + End) / 2, (Pos - End) / 2) : Box.Column((Pos + End) / 2, MathF.Abs(End - Pos) / 2);
    }
}
