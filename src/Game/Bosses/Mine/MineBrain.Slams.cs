/*
 * Runs the slam series as a chain of timed boss states: slamWarn, slam and slamLand, with Update
 * calling the next step when each one's time is up. The state they share is slamsDone, which picks
 * the ring that is warned of, painted and hit, and sends slamLand back to slamWarn until all rings
 * are used. Shock waves only show a hit that HitGround has already dealt, and they age in
 * UpdateAlways, whatever the boss's state.
 */
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Mine;

// Three slams in the middle of the arena. The first hits the ground around the mole, the second a ring around that area, the third the rest.
public sealed partial class MineBrain
{
    private const float SlamSeconds = 0.55f;
    private const float SlamJumpHeightPx = 146;
    private const float PauseAfterSlamSeconds = 0.25f;
    private const float SlamDamageFactor = 0.9f;
    private const float RestAfterSlamsSeconds = 1.5f;
    private const float BossAtCenterTolerancePx = 49;
    private const float ShockWaveLifetimeSeconds = 0.45f;
    private const float RadiusCoveringArenaPx = 3245;

    private static readonly float[] SlamWarningSecondsByDifficulty = [0, 0.9f, 0.7f];
    private static readonly (float From, float To)[] SlamRings = [(0, 276), (276, 487), (487, RadiusCoveringArenaPx)];

    private readonly List<ShockWave> shockWaves = [];
    private int slamsDone;

    /// <summary>
    /// Valid only while slamsDone is less than 3. After the last slam the index is past the end, so
    /// callers check the count first.
    /// </summary>
    private Ring NextSlamArea => new(BossPosition, SlamRings[slamsDone].From, SlamRings[slamsDone].To);

    private void BeginSlamSeries()
    {
        slamsDone = 0;
        // A jump ends exactly on ArenaCenter, and ContinueAfterJump then calls WarnOfSlam.
        if (GroundGeometry.GetDistance(BossPosition, ArenaCenter) <= BossAtCenterTolerancePx) WarnOfSlam();
        else WarnOfJump(ArenaCenter, isBeforeSlam: true);
    }

    private void WarnOfSlam()
    {
        BeginWarning("slamWarn", SlamWarningSecondsByDifficulty[Difficulty]);
        FaceHero();
        Boss.Anim("Idle");
    }

    private void BeginSlam()
    {
        SetState("slam", SlamSeconds);
        GameSfx.Play("jump", volume: 0.8f);
    }

    private void HitGround()
    {
        // Read the ring before slamsDone changes, because NextSlamArea is then the ring of the next slam.
        var ring = NextSlamArea;
        slamsDone++;
        Boss.Z = 0;
        Boss.Shake(strength: 0.3f);
        // slamsDone is already raised here, so 3 means the third slam.
        GameSfx.Play(slamsDone == SlamRings.Length ? "slamBig" : "slam");
        shockWaves.Add(new ShockWave(ring, AgeSeconds: 0));
        RaiseLandingDust(puffs: 6, size: 162);
        RaiseDust(ring);
        HitHeroIn(ring, SlamDamageFactor);
        SetState("slamLand", PauseAfterSlamSeconds);
    }

    private void RaiseDust(in Ring ring)
    {
        // Try random points of the floor, and raise dust at those that are in the ring.
        const int MaxTries = 80, MaxPuffs = 9;
        // The limit on tries ends the loop even if few points fall in the ring; there are just
        // fewer puffs then.
        for (int i = 0, puffs = 0; i < MaxTries && puffs < MaxPuffs; i++)
        {
            var (x, y) = (RandForVisuals(FloorArea.Left, FloorArea.Right), RandForVisuals(FloorArea.Bottom, FloorArea.Top));
            var isInRing = ring.Reaches(new(x, y));
            if (!isInRing) continue;
            Boss.Puff(x, y, size: RandForVisuals(130, 178), life: 0.6f, velocityX: RandForVisuals(-49, 49), velocityY: RandForVisuals(-24, 24));
            puffs++;
        }
    }

    private void UpdateShockWaves(float dt)
    {
        // Runs backwards, so that RemoveAt shifts only waves already updated.
        for (var i = shockWaves.Count - 1; i >= 0; i--)
        {
            // Removing a wave before its age passes the lifetime keeps the opacity in
            // PaintShockWave from going negative: 0.44 + 0.02 is over 0.45, so it goes.
            if (shockWaves[i].AgeSeconds + dt > ShockWaveLifetimeSeconds) shockWaves.RemoveAt(i);
            else shockWaves[i] = shockWaves[i] with { AgeSeconds = shockWaves[i].AgeSeconds + dt };
        }
    }

    private readonly record struct ShockWave(Ring Ring, float AgeSeconds);
}
