using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Moss;

// It walks up to the hero, aims, and stabs several times.
public sealed partial class MossBrain
{
    private const float WalkSpeed = 341, WalkMax = 1.1f, ThrustLen = 535, ThrustWidth = 97, ThrustStep = 114, ThrustTime = 0.16f,
        ThrustGap = 0.3f, ThrustDamage = 1;

    /// <summary>From here it needn't walk: he is well within the lance's length.</summary>
    private const float Near = 0.7f * ThrustLen;

    /// <summary>For this part of its aim it still follows him.</summary>
    private const float AimFollow = 0.35f;

    private static readonly int[] Thrusts = [2, 3, 4];
    private static readonly float[] ThrustWarn = [1.25f, 1.15f, 0.9f];

    private int left;
    private float warn = 1, far;
    private bool hit, aimLocked;
    private Vector2 dir = Vector2.UnitY, from;

    /// <summary>How much of its aim has passed.</summary>
    private float Warned => 1 - B.T / warn;

    /// <summary>It will stab where it points now.</summary>
    private bool Locked => B.T < warn * (1 - AimFollow);

    /// <summary>Where a step forward takes it.</summary>
    private Vector2 Step => dir * new Vector2(1, GroundYScale);

    /// <summary>How far it steps while it stabs. Never along the edge: the lance would leave the lane it showed.</summary>
    private float StepRoom => MathF.Min(ThrustStep, GetDistanceToEdge(BossPosition, Step, BossArea));

    /// <summary>What it strikes from where it stands.</summary>
    private Band Lance => new(BossPosition, BossPosition + ThrustLen * Step, ThrustWidth / 2);

    private float FromHero => Flat(B.X, B.Y, Hx, Hy);

    private void BeginThrusts()
    {
        left = Thrusts[D];
        if (FromHero < Near)
        {
            ToAim();
            return;
        }
        (B.State, B.T) = ("walk", WalkMax);
        B.Anim("Move", 1.3f);
    }

    private void Walk(float dt)
    {
        var to = Toward();
        B.FaceBoss(10 * to.X);
        MoveTo(B.X + dt * WalkSpeed * to.X, B.Y + dt * WalkSpeed * to.Y * GroundYScale);
        if (B.DustT <= 0)
        {
            B.DustT = 0.16f;
            B.Puff(B.X - 49 * to.X, B.Y - 6.5f, 75, 0.4f);
        }
        if (B.T <= 0 || FromHero < Near) ToAim();
    }

    private void ToAim()
    {
        dir = Toward();
        aimLocked = false;
        (B.State, B.T, warn) = ("aim", ThrustWarn[D], ThrustWarn[D]);
        B.FaceBoss(10 * dir.X);
        B.Anim("Idle");
    }

    private void Aim()
    {
        if (!Locked)
        {
            dir = Toward();
            B.FaceBoss(Hx - B.X);
        }
        else if (!aimLocked)
        {
            aimLocked = true;
            GameSfx.Play("lockOn");
        }
        if (B.T <= 0) Thrust();
    }

    private void Thrust()
    {
        hit = false;
        (B.State, B.T) = ("thrust", ThrustTime);
        from = BossPosition;
        far = StepRoom;
        B.Replay("Skill");
        B.Shake(0.12f);
        GameSfx.Play("swing", 1.2f);
        B.Puff(B.X - 65 * dir.X, B.Y - 32 * dir.Y, 114, 0.4f, -97 * dir.X, -49 * dir.Y);
    }

    private void Stab()
    {
        var s = far * (1 - MathF.Max(B.T, 0) / ThrustTime);
        (B.X, B.Y) = (from.X + s * dir.X, from.Y + s * dir.Y * GroundYScale);
        if (!hit && IsHeroIn(Lance))
        {
            hit = true;
            B.Hurt(B.Atk * ThrustDamage, B.X, B.Y);
        }
        if (B.T > 0) return;
        left--;
        (B.State, B.T) = ("thrustGap", ThrustGap);
    }
}
