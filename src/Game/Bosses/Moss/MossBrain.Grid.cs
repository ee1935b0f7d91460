using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Moss;

// The usual round in a rage: from the middle of the arena, the bramble lets thorns rise from every other field of the floor, like the black
// squares of a chessboard. In the next wave, the other fields follow.
public sealed partial class MossBrain
{
    private const int PatchColumns = 4;
    private const int PatchRows = 5;
    private const float ThornWaveLifetimeSeconds = 0.55f;
    private const float ThornWaveFadeSeconds = 0.2f;
    private const float ThornWaveDamageFactor = 0.9f;
    private const float RestAfterRageSeconds = 2;
    private const float CenterTolerancePx = 49;
    private const float WalkToCenterPxPerSecond = 1.4f * WalkPxPerSecond;
    private const float PathWarningSeconds = 0.8f;

    private static readonly int[] ThornWaveCounts = [0, 3, 4];
    private static readonly float[] ThornWaveWarningSeconds = [0, 0.95f, 0.75f];
    private static readonly Rect FloorGridArea = Rect.FromEdges(Area.Left - 23, Area.Bottom - 19, Area.Right + 23, Area.Top + 32);

    private readonly List<ThornPatch> thornPatches = [];
    private int thornWaveIndex;
    private bool isStormNext;

    private void BeginWalkToCenter(bool isBeforeStorm)
    {
        isStormNext = isBeforeStorm;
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
        var step = WalkToCenterPxPerSecond * dt;
        var hasArrived = StateSecondsLeft <= 0 || way.Length() <= step;
        if (!hasArrived) way *= step / way.Length();
        B.X += way.X;
        B.Y += way.Y;
        if (hasArrived) BeginRageAttack();
    }

    private void BeginRageAttack()
    {
        thornWaveIndex = 0;
        if (isStormNext) PlantWalls();
        else BeginThornWave();
    }

    private void BeginThornWave()
    {
        FaceHero();
        B.Replay("Skill");
        B.Shake(0.25f);
        RaiseDust(0.8f, 7, 162);
        GameSfx.Play("hitBig", 0.9f);
        thornPatches.Clear();
        var size = FloorGridArea.Size / new Vector2(PatchColumns, PatchRows);
        for (var row = 0; row < PatchRows; row++)
        {
            for (var column = 0; column < PatchColumns; column++)
            {
                if ((row + column + thornWaveIndex) % 2 != 0) continue;
                var area = new Rect(FloorGridArea.Left + size.X * column, FloorGridArea.Bottom + size.Y * row, size.X, size.Y);
                thornPatches.Add(new ThornPatch { HitArea = new(area) });
            }
        }
        SetState("grid", ThornWaveWarningSeconds[Difficulty] + ThornWaveLifetimeSeconds + ThornWaveFadeSeconds);
    }

    private void ContinueThornWaves()
    {
        thornWaveIndex++;
        if (thornWaveIndex < ThornWaveCounts[Difficulty])
        {
            BeginThornWave();
            return;
        }
        thornPatches.Clear();
        B.Breath(RestAfterRageSeconds);
    }

    private void UpdateThornPatches(float dt)
    {
        if (thornPatches.Count == 0) return;
        var haveThornsRisen = false;
        foreach (var field in thornPatches)
        {
            field.Age += dt;
            if (field.HasThorns || field.Age < ThornWaveWarningSeconds[Difficulty]) continue;
            field.HasThorns = true;
            haveThornsRisen = true;
            HitHeroIn(field.HitArea, ThornWaveDamageFactor, HeroPosition + new Vector2(0, 32));
        }
        // Shake the camera in the first moment after the thorns have risen.
        if (thornPatches[0].Age >= ThornWaveWarningSeconds[Difficulty] && thornPatches[0].Age < ThornWaveWarningSeconds[Difficulty] + 0.05f) B.Shake(0.18f);
        if (haveThornsRisen) GameSfx.Play("spikeUp", 1.3f);
    }

    /// <summary>One of the rectangles into which the floor is divided.</summary>
    private sealed class ThornPatch
    {
        public Box HitArea;
        public float Age;

        /// <summary>True when thorns have risen from this field.</summary>
        public bool HasThorns;
    }
}
