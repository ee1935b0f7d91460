using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Crystal;

// Spikes that fly over the ground. In a normal round the cactus shoots rings of them, in a rage two streams while it turns.
public sealed partial class CrystalBrain
{
    private const float RingAttackSeconds = 1.66667f;
    private const float RingDamageFactor = 0.6f;
    private const float WhirlSeconds = 3;
    private const float WhirlShotIntervalSeconds = 0.1f;
    private const float WhirlSpikePxPerSecond = 487;
    private const float WhirlDamageFactor = 0.6f;
    private const float WhirlStepRadians = 0.32f;
    private const float RestAfterWhirlSeconds = 2;
    private const float SpikeLifetimeSeconds = 3;
    private const float SpikeRadiusPx = 23;

    // Before the first ring is shot, a dashed line marks the path of each spike. It begins and ends at these distances from the cactus.
    private const float SpikeWarningNearEndPx = 114, SpikeWarningFarEndPx = 535;

    private static readonly int[] SpikesPerRingByDifficulty = [6, 8, 10];
    private static readonly float[] RingPxPerSecond = [616, 681, 779];
    private static readonly float[] RestAfterRingsSeconds = [1.5f, 1.5f, 1.2f];
    private static readonly float[] RingShotTimes = [1, 1.16667f, 1.33333f, 1.5f];
    private static readonly Rect SpikeFlightArea = Rect.FromEdges(138, 701, 1079, 1813);

    private readonly List<Spike> spikes = [];
    private float secondsInRingAttack, ringStartAngle, secondsUntilNextShot, whirlAngle;
    private int ringsShot;

    private void BeginRingAttack()
    {
        (Boss.State, secondsInRingAttack, ringsShot) = (RingAttackState, 0, 0);
        ringStartAngle = AngleToHero;
        FaceHero();
        Boss.Anim("Skill");
    }

    private void UpdateRingAttack(float dt)
    {
        secondsInRingAttack += dt;
        while (ringsShot < RingShotTimes.Length && secondsInRingAttack >= RingShotTimes[ringsShot])
        {
            // Each ring is turned by half the angle between two spikes, so that its spikes fly through the gaps of the ring before.
            var count = SpikesPerRingByDifficulty[Difficulty];
            for (var i = 0; i < count; i++)
                ShootSpike(angle: ringStartAngle + (0.5f * ringsShot + i) * MathF.Tau / count, RingPxPerSecond[Difficulty], RingDamageFactor);
            Boss.Shake(strength: 0.06f);
            GameSfx.Play("spikeShot");
            ringsShot++;
        }
        if (secondsInRingAttack < RingAttackSeconds) return;
        SetState(RestAfterRingsState, RestAfterRingsSeconds[Difficulty]);
        Boss.Anim("Idle");
    }

    private void BeginWhirl()
    {
        SetState("spin", WhirlSeconds);
        secondsUntilNextShot = 0;
        whirlAngle = AngleToHero;
        Boss.Anim("Idle", speed: 3);
    }

    private void UpdateWhirl(float dt)
    {
        // The cactus turns around eight times per second, as if it whirled.
        Boss.Facing = Time.CountCycles(cyclesPerSecond: 8) % 2 == 1 ? 1 : -1;
        secondsUntilNextShot -= dt;
        // Several shots can be due in a long frame.
        while (secondsUntilNextShot <= 0)
        {
            ShootSpike(whirlAngle, WhirlSpikePxPerSecond, WhirlDamageFactor);
            ShootSpike(whirlAngle + MathF.PI, WhirlSpikePxPerSecond, WhirlDamageFactor);
            whirlAngle += WhirlStepRadians;
            GameSfx.Play("spikeShot", volume: 0.7f);
            secondsUntilNextShot += WhirlShotIntervalSeconds;
        }
        if (StateSecondsLeft <= 0) EndRound(RestAfterWhirlSeconds);
    }

    private void ShootSpike(float angle, float speed, float damageFactor) =>
        spikes.Add(new Spike { Position = BossPosition, Velocity = GetVelocity(angle, speed), DamageFactor = damageFactor });

    private void UpdateSpikes(float dt)
    {
        foreach (ref var spike in CollectionsMarshal.AsSpan(spikes))
        {
            spike.SecondsInFlight += dt;
            spike.Position += spike.Velocity * dt;
            // The hit comes from behind the spike, so that the hero is knocked back in the direction in which it flies.
            var pointBehindSpike = spike.Position - 0.05f * spike.Velocity;
            // HitHeroIn returns false if the hero loses no hit points, for example because he is invincible. The spike flies on then.
            spike.HasHitHero = HitHeroIn(new Disc(spike.Position, SpikeRadiusPx), spike.DamageFactor, from: pointBehindSpike);
        }
        spikes.RemoveAll(static spike => spike.HasHitHero || spike.SecondsInFlight > SpikeLifetimeSeconds || !SpikeFlightArea.Contains(spike.Position));
    }

    private struct Spike
    {
        public Vector2 Position, Velocity;
        public float DamageFactor, SecondsInFlight;
        public bool HasHitHero;
    }
}
