using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Queen;

/// <summary>
/// The queen of the hive: she flies close and shoots needles, calls bees that dash across the arena, and lets the comb
/// burst under the hero. Raging she sends walls of bees with one gap each; on hard she also surrounds herself with a guard.
/// </summary>
public sealed partial class QueenBrain : BossBrain
{
    private const float FlyTime = 0.75f, FlyHeight = 195, Across = 2271;

    /// <summary>How the attacks of a usual round begin, one after the other.</summary>
    private static readonly Action<QueenBrain>[] Order =
        [static q => q.ToFly(q.Spot(), q.BeginFans), static q => q.ToCall(), static q => q.ToComb()];

    private static readonly float[] Rest = [1.8f, 1.5f, 1.2f];

    private int rages, attack;
    private Vector2 from, to;

    /// <summary>What she does when she has landed.</summary>
    private Action then = static () => { };

    private RigPool? beePool;

    public override BossDef Def() => new()
    {
        Id = "queen",
        NameKey = "bossname_queen",
        AreaKey = "bossname_area_queen",
        Rig = "Character_Monster_Delving_03",
        Light = C("#ffe08a"),
        Smoke = C("#f1dcaa"),
        Chip0 = C("#c99a4a"),
        Chip1 = C("#6a4520"),
        Height = 422,
        Foot = new Vector2(143, 104),
        Shadow = new Vector3(140, 55, 0),
        Hp = 4300,
        Attack = 36,
        HardHpK = 1.5f,
        JumpHeight = FlyHeight,
    };

    public override void Init(BossCore core)
    {
        base.Init(core);
        Angry(false);
        beePool = new RigPool(Content.Bosses.Bosses.OfRig("Character_Monster_Delving_04"), core.Object, "Move");
    }

    public override void Cycle() => Start(0);

    public override void Phase2()
    {
        if (D == 2 && rages++ % 2 == 1) ToGuard();
        else ToMarch();
    }

    public override bool Busy() => B.State == "fly";

    public override bool Ghost() => B.State == "fly";

    public override void OnRoar()
    {
        Angry(true);
        guard = null;
        bees.Clear();
        needles.Clear();
        combs.Clear();
    }

    public override void OnDead() => Forget();

    public override void OnRetreat()
    {
        Angry(false);
        rages = 0;
        Forget();
    }

    public override void Update(float dt)
    {
        switch (B.State)
        {
            case "fly":
                Fly();
                break;
            case "fanWarn":
                if (B.T <= 0) Fire();
                break;
            case "fanGap":
                if (B.T > 0) break;
                if (left > 0) ToFanWarn();
                else After();
                break;
            case "call":
                CallBees();
                break;
            case "comb":
                if (B.T <= 0) After();
                break;
            case "march":
                March();
                break;
            case "guard":
                if (guard != null) StepGuard(guard, dt);
                break;
            default:
                HandleUnknownState();
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        StepNeedles(dt);
        StepBees(dt);
        StepCombs(dt);
        StepHoney(dt);
        StepWalls(dt);
    }

    public override void Pose(ref float stretchX, ref float stretchY)
    {
        if (B.State == "fanWarn")
        {
            var k = Math.Clamp(Warned, 0, 1);
            (stretchX, stretchY) = (1 - 0.06f * k, 1 + 0.08f * k);
            return;
        }
        var s = B.State == "breath" ? -0.03f * Time.GetWave(3) : 0.02f * Time.GetWave(7);
        (stretchX, stretchY) = (1 - s, 1 + s);
    }

    private void Start(int next)
    {
        attack = next;
        Order[next](this);
    }

    private void After()
    {
        B.Anim("Idle");
        if (attack + 1 < Order.Length) Start(attack + 1);
        else B.Breath(Rest[D]);
    }

    private void ToFly(Vector2 target, Action landed)
    {
        (B.State, B.T) = ("fly", FlyTime);
        (from, to, then) = (BossPosition, target, landed);
        B.FaceBoss(to.X - B.X);
        B.Anim("Move", 1.6f);
        GameSfx.Play("wingBuzz");
        B.Puff(B.X - 65, B.Y, 97, 0.4f, -65);
        B.Puff(B.X + 65, B.Y, 97, 0.4f, 65);
    }

    private void Fly()
    {
        var e = 1 - MathF.Max(B.T, 0) / FlyTime;
        var s = Smooth(e);
        (B.X, B.Y, B.Z) = (Lerp(from.X, to.X, s), Lerp(from.Y, to.Y, s), FlyHeight * MathF.Sin(MathF.PI * e));
        if (B.T > 0) return;
        B.Z = 0;
        B.Anim("Idle");
        then();
    }

    private void Forget()
    {
        needles.Clear();
        bees.Clear();
        combs.Clear();
        honey.Clear();
        walls.Clear();
        guard = null;
    }

    /// <summary>Turns to the hero and thrusts.</summary>
    private void Thrust()
    {
        B.FaceBoss(Hx - B.X);
        B.Replay("Skill");
    }

    private void Angry(bool on)
    {
        B.View.SetNode("Mouth_1", !on);
        B.View.SetNode("Anger_Mouth_1", on);
        B.View.SetNode("Light_Eye_L", on);
        B.View.SetNode("Light_Eye_R", on);
    }

    /// <summary>Whether something that flies is still near the arena.</summary>
    private static bool Bounds(Vector2 at, float margin) =>
        at.X > Area.Left - 130 - margin && at.X < Area.Right + 130 + margin && at.Y > Area.Bottom - 130 - margin && at.Y < Area.Top + 146 + margin;

    /// <summary>All that lies before something that flies.</summary>
    private static Band Lane(Vector2 from, float angle, float r) => Band.FromAngle(from, angle, Across, r);

    /// <summary>Starts and ends slowly.</summary>
    private static float Smooth(float e) => e * e * (3 - 2 * e);
}
