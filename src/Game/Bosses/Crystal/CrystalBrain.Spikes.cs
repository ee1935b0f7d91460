using System.Runtime.InteropServices;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Crystal;

// Spikes over the ground: in rings, or whirled out in two arms.
public sealed partial class CrystalBrain
{
    private const float SkillTime = 1.66667f, RingDamage = 0.6f;
    private const float WhirlTime = 3, WhirlGap = 0.1f, WhirlTurn = 0.32f, WhirlSpeed = 487, WhirlDamage = 0.6f, WhirlRest = 2;
    private const float SpikeLasts = 3, SpikeR = 23, RayFrom = 114, RayTo = 535;

    private static readonly int[] RingSpikes = [6, 8, 10];
    private static readonly float[] RingSpeed = [616, 681, 779], RingRest = [1.5f, 1.5f, 1.2f];

    /// <summary>When the rings leave; each is turned by half a gap against the one before.</summary>
    private static readonly float[] RingAt = [1, 1.16667f, 1.33333f, 1.5f];

    private static readonly Rect SpikeArea = Rect.FromEdges(138, 701, 1079, 1813);

    private readonly List<Spike> spikes = [];
    private float waved, firstAngle, fireT, whirlAngle;
    private int rings;

    private void ToWave()
    {
        (B.State, waved, rings) = ("wave", 0, 0);
        firstAngle = GetAngle(B.X, B.Y, Hx, Hy);
        FaceHero();
        B.Anim("Skill");
    }

    private void StepWave(float dt)
    {
        waved += dt;
        for (; rings < RingAt.Length && waved >= RingAt[rings]; rings++)
        {
            var n = RingSpikes[D];
            for (var i = 0; i < n; i++) Shoot(firstAngle + (0.5f * rings + i) * MathF.Tau / n, RingSpeed[D], RingDamage);
            B.Shake(0.06f);
            GameSfx.Play("spikeShot");
        }
        if (waved < SkillTime) return;
        (B.State, B.T) = ("waveRest", RingRest[D]);
        B.Anim("Idle");
    }

    private void ToWhirl()
    {
        (B.State, B.T, fireT) = ("spin", WhirlTime, 0);
        whirlAngle = GetAngle(B.X, B.Y, Hx, Hy);
        B.Anim("Idle", 3);
    }

    private void Whirl(float dt)
    {
        B.Facing = Time.CountCycles(8) % 2 == 1 ? 1 : -1;
        for (fireT -= dt; fireT <= 0; fireT += WhirlGap)
        {
            Shoot(whirlAngle, WhirlSpeed, WhirlDamage);
            Shoot(whirlAngle + MathF.PI, WhirlSpeed, WhirlDamage);
            whirlAngle += WhirlTurn;
            GameSfx.Play("spikeShot", 0.7f);
        }
        if (B.T <= 0) Rest(WhirlRest);
    }

    private void Shoot(float angle, float speed, float damage) =>
        spikes.Add(new Spike { At = BossPosition, Speed = GetPointAt(0, 0, angle, speed), Damage = damage });

    private void StepSpikes(float dt)
    {
        foreach (ref var spike in CollectionsMarshal.AsSpan(spikes))
        {
            spike.T += dt;
            spike.At += spike.Speed * dt;
            // One that the hero shrugs off flies on.
            spike.Done = HitHeroIn(new Disc(spike.At, SpikeR), spike.Damage, spike.At - 0.05f * spike.Speed);
        }
        spikes.RemoveAll(static s => s.Done || s.T > SpikeLasts || !SpikeArea.Contains(s.At));
    }

    private struct Spike
    {
        public Vector2 At, Speed;
        public float Damage, T;
        public bool Done;
    }
}
