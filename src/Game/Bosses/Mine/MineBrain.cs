using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Mine;

// In a normal round, the mole jumps at the hero and then charges into a wall. Rocks fall from the ceiling, and the mole is dizzy for a
// while. In a rage, it slams the ground and sends out shock waves. On hard, it throws dynamite in every second round of a rage instead.

/// <summary>Foreman Mole, a heavy mole.</summary>
public sealed partial class MineBrain : BossBrain
{
    // Times are seconds, lengths are pixels of the arena, and damage is a share of its attack value. Arrays are indexed by difficulty.
    private const float Takeoff = 0.45f, JumpTime = 0.55f, JumpHeight = 324, JumpPause = 0.3f, JumpDamage = 0.8f, BreathT = 0.5f;

    private static readonly int[] Jumps = [2, 2, 2];
    private static readonly float[] JumpWarn = [1, 0.8f, 0.6f];

    private int jumps, rages;
    private float warn = 1;

    /// <summary>True when the jump leads to the middle of the arena, where the mole will slam the ground.</summary>
    private bool toSlam;

    private Vector2 from, to;

    /// <summary>Area that its landing hits.</summary>
    private Disc Landing => new(to, B.Def.Foot.X);

    /// <summary>Share of the present warning that has passed.</summary>
    private float Warned => 1 - B.T / warn;

    public override BossDef Def() => new()
    {
        Id = "mine",
        NameKey = "bossname_mine",
        AreaKey = "bossname_area_mine",
        Rig = "Character_Monster_002",
        Light = C("#ffd399"),
        Height = 535,
        Foot = new Vector2(162, 118),
        Shadow = new Vector3(162, 81, 0),
        Hp = 2000,
        Attack = 20,
        HardHpK = 1.8f,
        ContactDamage = 0.5f,
        JumpHeight = JumpHeight,
    };

    public override void Cycle()
    {
        jumps = Jumps[D];
        WarnJump(Clamp(Hero, Move), slam: false);
    }

    public override void Phase2()
    {
        if (D == 2 && rages++ % 2 == 1) BeginBombs();
        else BeginSlams();
    }

    public override bool Busy() => B.State is "jump" or "charge" or "slam";

    public override bool Ghost() => B.State is "jump" or "slam";

    public override bool NoTouch() => B.State is "charge";

    public override void OnRoar() => debris.Clear();

    public override void OnDead() => Forget();

    public override void OnRetreat()
    {
        rages = 0;
        Forget();
    }

    public override void Update(float dt)
    {
        switch (B.State)
        {
            case "jumpWarn":
                if (B.T <= Takeoff) B.Anim("Skill");
                if (B.T <= 0) Jump();
                break;
            case "jump":
                var k = 1 - MathF.Max(B.T, 0) / JumpTime;
                (B.X, B.Y) = (Lerp(from.X, to.X, k), Lerp(from.Y, to.Y, k));
                B.Z = JumpHeight * MathF.Sin(MathF.PI * k);
                if (B.T <= 0) Land();
                break;
            case "land":
                if (B.T <= 0) AfterJump();
                break;
            case "aim":
                TrailDust();
                if (B.T <= 0) Charge();
                break;
            case "charge":
                Run(dt);
                break;
            case "stun":
                if (B.T <= 0) B.Breath(BreathT);
                break;
            case "slamWarn":
                if (B.T <= Takeoff) B.Anim("Skill");
                if (B.T <= 0) Leap();
                break;
            case "slam":
                B.Z = SlamHeight * MathF.Sin(MathF.PI * (1 - MathF.Max(B.T, 0) / SlamTime));
                if (B.T <= 0) Slam();
                break;
            case "slamLand":
                if (B.T > 0) break;
                if (slams < SlamRings.Length) WarnSlam();
                else B.Breath(SlamRest);
                break;
            case "dyn":
                NextBombs();
                break;
            default:
                UnknownState();
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        StepDebris(dt);
        StepWaves(dt);
        StepBombs(dt);
    }

    public override void Pose(ref float sx, ref float sy)
    {
        if (B.State == "aim")
        {
            // The mole crouches like a sprinter.
            var b = 0.5f - 0.5f * MathF.Cos(MathF.PI * MathF.Min(Warned, 1));
            (sx, sy) = (1 + 0.1f * b, 1 - 0.14f * b);
        }
        else if (B.State == "charge")
        {
            var a = 0.16f * MathF.Max(1 - running / 0.3f, 0.35f);
            (sx, sy) = MathF.Abs(way.X) > MathF.Abs(way.Y) ? (1 + a, 1 - 0.6f * a) : (1 - 0.5f * a, 1 + a);
        }
    }

    public override float Jitter() => B.State == "aim" ? 4.1f * Time.GetWave(70) : float.NaN;

    private void WarnJump(Vector2 target, bool slam)
    {
        (to, toSlam) = (target, slam);
        Await("jumpWarn", JumpWarn[D]);
        B.FaceBoss(to.X - B.X);
        B.Anim("Idle");
    }

    private void Jump()
    {
        (B.State, B.T) = ("jump", JumpTime);
        from = Here;
        B.Puff(B.X - 81, B.Y, 114, 0.45f, -97);
        B.Puff(B.X + 81, B.Y, 114, 0.45f, 97);
        GameSfx.Play("jump");
    }

    private void Land()
    {
        B.Z = 0;
        (B.X, B.Y) = (to.X, to.Y);
        if (!toSlam) jumps--;
        B.Shake(0.25f);
        GameSfx.Play("slam");
        B.Ring(B.X, B.Y);
        Thud(7, 178);
        Strike(Landing, JumpDamage);
        (B.State, B.T) = ("land", JumpPause);
    }

    private void AfterJump()
    {
        if (toSlam)
        {
            toSlam = false;
            WarnSlam();
        }
        else if (jumps > 0) WarnJump(Clamp(Hero, Move), slam: false);
        else
        {
            charges = Charges[D];
            Aim(Warn[D]);
        }
    }

    private void Forget()
    {
        debris.Clear();
        waves.Clear();
        bombs.Clear();
    }

    /// <summary>Raises dust and chips of rock where its feet hit the ground.</summary>
    private void Thud(int puffs, float size)
    {
        B.Burst(B.X, B.Y, 0.9f * B.Def.Foot.X, 0.9f * B.Def.Foot.Y, puffs, size);
        B.Chips(B.X, B.Y, 6, 1);
    }

    private void Dizzy(float sec)
    {
        (B.State, B.T) = ("stun", sec);
        B.Anim("Idle", 0.5f);
        GameSfx.Play("dizzy");
    }

    private void Await(string state, float sec) => (B.State, B.T, warn) = (state, sec, sec);
}
