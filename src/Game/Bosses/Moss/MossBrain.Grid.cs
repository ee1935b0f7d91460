using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Moss;

// The usual round in a rage: from the middle of the arena, the bramble lets thorns rise from every other field of the floor, like the black
// squares of a chessboard. In the next wave, the other fields follow.
public sealed partial class MossBrain
{
    private const int Columns = 4;
    private const int Rows = 5;
    private const float GridThornSeconds = 0.55f;
    private const float GridFadeSeconds = 0.2f;
    private const float GridDamageFactor = 0.9f;
    private const float RestAfterRageSeconds = 2;
    private const float CenterTolerancePx = 49;
    private const float CenterPxPerSecond = 1.4f * WalkPxPerSecond;
    private const float PathWarningSeconds = 0.8f;

    private static readonly int[] WaveCounts = [0, 3, 4];
    private static readonly float[] GridWarningSeconds = [0, 0.95f, 0.75f];
    private static readonly Rect GridArea = Rect.FromEdges(Area.Left - 23, Area.Bottom - 19, Area.Right + 23, Area.Top + 32);

    private readonly List<GridField> gridFields = [];
    private int waveIndex;
    private bool hasWallsNext;

    private void BeginWalkToCenter(bool withWalls)
    {
        hasWallsNext = withWalls;
        if (Flat(BossPosition, Center) <= CenterTolerancePx)
        {
            BeginRageAttack();
            return;
        }
        SetState("toCenter", 3);
        B.Anim("Move", speed: 1.5f);
    }

    private void WalkToCenter(float dt)
    {
        B.FaceBoss(Center.X - B.X);
        var way = Center - BossPosition;
        var step = CenterPxPerSecond * dt;
        var hasArrived = StateSecondsLeft <= 0 || way.Length() <= step;
        if (!hasArrived) way *= step / way.Length();
        B.X += way.X;
        B.Y += way.Y;
        if (hasArrived) BeginRageAttack();
    }

    private void BeginRageAttack()
    {
        waveIndex = 0;
        if (hasWallsNext) PlantWalls();
        else BeginGridWave();
    }

    private void BeginGridWave()
    {
        FaceHero();
        B.Replay("Skill");
        B.Shake(0.25f);
        RaiseDust(0.8f, 7, 162);
        GameSfx.Play("hitBig", 0.9f);
        gridFields.Clear();
        var size = GridArea.Size / new Vector2(Columns, Rows);
        for (var row = 0; row < Rows; row++)
        {
            for (var column = 0; column < Columns; column++)
            {
                if ((row + column + waveIndex) % 2 != 0) continue;
                var area = new Rect(GridArea.Left + size.X * column, GridArea.Bottom + size.Y * row, size.X, size.Y);
                gridFields.Add(new GridField { HitArea = new(area) });
            }
        }
        SetState("grid", GridWarningSeconds[Difficulty] + GridThornSeconds + GridFadeSeconds);
    }

    private void ContinueGrid()
    {
        waveIndex++;
        if (waveIndex < WaveCounts[Difficulty])
        {
            BeginGridWave();
            return;
        }
        gridFields.Clear();
        B.Breath(RestAfterRageSeconds);
    }

    private void UpdateGridFields(float dt)
    {
        if (gridFields.Count == 0) return;
        var haveThornsRisen = false;
        foreach (var field in gridFields)
        {
            field.Age += dt;
            if (field.HasThorns || field.Age < GridWarningSeconds[Difficulty]) continue;
            field.HasThorns = true;
            haveThornsRisen = true;
            HitHeroIn(field.HitArea, GridDamageFactor, HeroPosition + new Vector2(0, 32));
        }
        // Shake the camera in the first moment after the thorns have risen.
        if (gridFields[0].Age >= GridWarningSeconds[Difficulty] && gridFields[0].Age < GridWarningSeconds[Difficulty] + 0.05f) B.Shake(0.18f);
        if (haveThornsRisen) GameSfx.Play("spikeUp", 1.3f);
    }

    /// <summary>One of the rectangles into which the floor is divided.</summary>
    private sealed class GridField
    {
        public Box HitArea;
        public float Age;

        /// <summary>True when thorns have risen from this field.</summary>
        public bool HasThorns;
    }
}
