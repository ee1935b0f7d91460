using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Moss;

// The usual round in a rage: from the middle of the arena, the bramble lets thorns rise from every other patch of the floor, like the black
// squares of a chessboard. In the next wave, the other patches follow.
public sealed partial class MossBrain
{
    private const int FloorGridColumns = 4;
    private const int FloorGridRows = 5;
    private const float ThornWaveLifetimeSeconds = 0.55f;
    private const float ThornWaveFadeSeconds = 0.2f;
    private const float ThornWaveDamageFactor = 0.9f;
    private const float RestAfterRageSeconds = 2;
    private const float BossAtCenterTolerancePx = 49;
    private const float WalkToCenterPxPerSecond = 1.4f * WalkPxPerSecond;
    private const float WarningBeforeWalkToCenterSeconds = 0.8f;

    private static readonly int[] ThornWavesByDifficulty = [0, 3, 4];
    private static readonly float[] ThornWarningSecondsByDifficulty = [0, 0.95f, 0.75f];
    private static readonly Rect FloorGridArea = Rect.FromEdges(Area.Left - 23, Area.Bottom - 19, Area.Right + 23, Area.Top + 32);

    private readonly List<ThornPatch> thornPatches = [];
    private int thornWaveIndex;
    private bool isStormNext;

    private void BeginRageAttackAtCenter(bool isStorm)
    {
        isStormNext = isStorm;
        // The bramble begins its rage attacks in the middle of the arena. If it isn't there yet, it has to walk there first.
        if (GroundGeometry.GetDistance(BossPosition, ArenaCenter) <= BossAtCenterTolerancePx)
        {
            BeginRageAttack();
            return;
        }
        SetState("toCenter", seconds: 3);
        Boss.Anim("Move", speed: 1.5f);
    }

    private void WalkToCenter(float dt)
    {
        FaceTowards(ArenaCenter.X);
        var toCenter = ArenaCenter - BossPosition;
        var stepLength = WalkToCenterPxPerSecond * dt;
        // If the time is up, the boss covers the rest of the way at once.
        var hasArrived = StateSecondsLeft <= 0 || toCenter.Length() <= stepLength;
        var step = hasArrived ? toCenter : toCenter * (stepLength / toCenter.Length());
        Boss.X += step.X;
        Boss.Y += step.Y;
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
        Boss.Replay("Skill");
        Boss.Shake(strength: 0.25f);
        RaiseDust(footprintShare: 0.8f, puffs: 7, size: 162);
        GameSfx.Play("hitBig", volume: 0.9f);
        thornPatches.Clear();
        var size = FloorGridArea.Size / new Vector2(FloorGridColumns, FloorGridRows);
        for (var row = 0; row < FloorGridRows; row++)
        {
            for (var column = 0; column < FloorGridColumns; column++)
            {
                if ((row + column + thornWaveIndex) % 2 != 0) continue;
                var area = new Rect(FloorGridArea.Left + size.X * column, FloorGridArea.Bottom + size.Y * row, size.X, size.Y);
                thornPatches.Add(new ThornPatch { HitArea = new(area) });
            }
        }
        SetState("grid", ThornWarningSecondsByDifficulty[Difficulty] + ThornWaveLifetimeSeconds + ThornWaveFadeSeconds);
    }

    private void ContinueThornWaves()
    {
        thornWaveIndex++;
        if (thornWaveIndex < ThornWavesByDifficulty[Difficulty])
        {
            BeginThornWave();
            return;
        }
        thornPatches.Clear();
        RestAfterRound(RestAfterRageSeconds);
    }

    private void UpdateThornPatches(float dt)
    {
        if (thornPatches.Count == 0) return;
        var hasWaveJustRisen = false;
        var riseTime = ThornWarningSecondsByDifficulty[Difficulty];
        foreach (var patch in thornPatches)
        {
            patch.AgeSeconds += dt;
            if (patch.HasThorns || patch.AgeSeconds < riseTime) continue;
            patch.HasThorns = true;
            hasWaveJustRisen = true;
            // Thorns from below have no direction in which they could knock the hero back. So he is always knocked down the screen.
            HitHeroIn(patch.HitArea, ThornWaveDamageFactor, from: HeroPosition + new Vector2(0, 32));
        }
        if (hasWaveJustRisen) GameSfx.Play("spikeUp", volume: 1.3f);
        // Shake the camera while the thorns rise. All patches have the same age.
        const float ShakeSeconds = 0.05f;
        var age = thornPatches[0].AgeSeconds;
        if (age >= riseTime && age < riseTime + ShakeSeconds) Boss.Shake(strength: 0.18f);
    }

    private sealed class ThornPatch
    {
        public Box HitArea;
        public float AgeSeconds;
        public bool HasThorns;
    }
}
