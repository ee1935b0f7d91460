using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Moss;

// From the middle it lets thorns rise from every other field of the floor, then from the ones between.
public sealed partial class MossBrain
{
    private const int Cols = 4, Rows = 5;
    private const float GridUp = 0.55f, GridGap = 0.2f, GridDamage = 0.9f, GridRest = 2, NearCenter = 49, CenterSpeed = 1.4f * WalkSpeed,
        WayShown = 0.8f;

    private static readonly int[] Waves = [0, 3, 4];
    private static readonly float[] GridWarn = [0, 0.95f, 0.75f];
    private static readonly Rect Grid = Rect.FromEdges(Area.Left - 23, Area.Bottom - 19, Area.Right + 23, Area.Top + 32);

    private readonly List<Cell> cells = [];
    private int wave;
    private bool toWalls;

    private void ToCenter(bool walls)
    {
        toWalls = walls;
        if (Flat(B.X, B.Y, Center.X, Center.Y) <= NearCenter)
        {
            AtCenter();
            return;
        }
        (B.State, B.T) = ("toCenter", 3);
        B.Anim("Move", 1.5f);
    }

    private void GoToCenter(float dt)
    {
        B.FaceBoss(Center.X - B.X);
        var (go, step) = (Center - BossPosition, CenterSpeed * dt);
        var there = B.T <= 0 || go.Length() <= step;
        if (!there) go *= step / go.Length();
        B.X += go.X;
        B.Y += go.Y;
        if (there) AtCenter();
    }

    private void AtCenter()
    {
        wave = 0;
        if (toWalls) PlantWalls();
        else PlantGrid();
    }

    private void PlantGrid()
    {
        B.FaceBoss(Hx - B.X);
        B.Replay("Skill");
        B.Shake(0.25f);
        Stamp(0.8f, 7, 162);
        GameSfx.Play("hitBig", 0.9f);
        cells.Clear();
        var size = Grid.Size / new Vector2(Cols, Rows);
        for (var row = 0; row < Rows; row++)
            for (var col = 0; col < Cols; col++)
                if ((row + col + wave) % 2 == 0)
                    cells.Add(new Cell { Field = new(new Rect(Grid.Left + size.X * col, Grid.Bottom + size.Y * row, size.X, size.Y)) });
        (B.State, B.T) = ("grid", GridWarn[D] + GridUp + GridGap);
    }

    private void NextWave()
    {
        if (++wave < Waves[D])
        {
            PlantGrid();
            return;
        }
        cells.Clear();
        B.Breath(GridRest);
    }

    private void StepCells(float dt)
    {
        if (cells.Count == 0) return;
        var struck = false;
        foreach (var cell in cells)
        {
            cell.T += dt;
            if (cell.Hit || cell.T < GridWarn[D]) continue;
            cell.Hit = struck = true;
            HitHeroIn(cell.Field, GridDamage, HeroPosition + new Vector2(0, 32));
        }
        if (cells[0].T >= GridWarn[D] && cells[0].T < GridWarn[D] + 0.05f) B.Shake(0.18f);
        if (struck) GameSfx.Play("spikeUp", 1.3f);
    }

    /// <summary>A field of the floor.</summary>
    private sealed class Cell
    {
        public Box Field;
        public float T;

        /// <summary>Its thorns are up.</summary>
        public bool Hit;
    }
}
