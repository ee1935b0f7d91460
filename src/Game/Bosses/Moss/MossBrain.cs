using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Moss;

/// <summary>
/// A bramble with a thorn for a lance: it stalks the hero and stabs, sends roots after him and ties him down. Raging it
/// lets thorns burst from every other field of the floor; on hard it also raises walls, and a storm of leaves against which
/// only they help.
/// </summary>
public sealed partial class MossBrain : BossBrain
{
    /// <summary>How the attacks of a usual round begin, one after the other.</summary>
    private static readonly Action<MossBrain>[] Order =
        [static m => m.BeginThrusts(), static m => m.ToPlant(), static m => m.ToSnare()];

    private static readonly float[] Rest = [1.8f, 1.5f, 1.2f];

    private int rages, attack;

    public override BossDef Def() => new()
    {
        Id = "moss",
        NameKey = "bossname_moss",
        AreaKey = "bossname_area_moss",
        Rig = "Character_Monster_004",
        Light = C("#d8f5a8"),
        Smoke = C("#cfe3b6"),
        Chip0 = C("#7f9a5a"),
        Chip1 = C("#3a4f2a"),
        Height = 487,
        Foot = new Vector2(146, 107),
        Shadow = new Vector3(149, 68, 0),
        Hp = 3800,
        Attack = 36,
        HardHpK = 1.3f,
    };

    public override void Cycle() => Start(0);

    public override void Phase2() => ToCenter(walls: D == 2 && rages++ % 2 == 1);

    public override bool Busy() => B.State == "thrust";

    public override bool NoTouch() => B.State == "thrust";

    public override void OnRoar()
    {
        roots.Clear();
        snares.Clear();
    }

    public override void OnDead() => Forget();

    public override void OnRetreat()
    {
        rages = 0;
        Forget();
    }

    public override void OnDispose() => RestoreWalls();

    public override void Update(float dt)
    {
        switch (B.State)
        {
            case "walk":
                Walk(dt);
                break;
            case "aim":
                Aim();
                break;
            case "thrust":
                Stab();
                break;
            case "thrustGap":
                if (B.T > 0) break;
                if (left <= 0) After();
                else ToAim();
                break;
            case "plant":
                if (B.T <= 0) PlantRoots();
                break;
            case "rootWait":
                if (B.T <= 0) After();
                break;
            case "snareCast":
                if (B.T <= 0) After();
                break;
            case "toCenter":
                GoToCenter(dt);
                break;
            case "grid":
                if (B.T <= 0) NextWave();
                break;
            case "wallHide":
                Gather();
                break;
            case "wallEmit":
                Storm(dt);
                break;
            case "wallEnd":
                if (B.T <= 0) B.Breath(GridRest);
                break;
            default:
                HandleUnknownState();
                break;
        }
    }

    public override void UpdateAlways(float dt)
    {
        GameSfx.Loop("wind", B.State == "wallEmit");
        StepRoots(dt);
        StepSnares(dt);
        StepCells(dt);
        StepLeaves(dt);
    }

    public override void Pose(ref float stretchX, ref float stretchY)
    {
        switch (B.State)
        {
            case "aim":
                var k = Math.Clamp(Warned, 0, 1);
                (stretchX, stretchY) = (1 + 0.08f * k, 1 - 0.1f * k);
                break;
            case "thrust":
                (stretchX, stretchY) = (1.1f, 0.94f);
                break;
            case "breath":
                var breath = 0.02f * Time.GetWave(9);
                (stretchX, stretchY) = (1 + breath, 1 - breath);
                break;
            case "wallHide":
                var grown = Math.Clamp(Hidden, 0, 1);
                var shiver = 0.02f * grown * Time.GetWave(30);
                (stretchX, stretchY) = (1 + 0.1f * grown + shiver, 1 - 0.12f * grown - shiver);
                break;
            case "wallEmit":
                (stretchX, stretchY) = stabT > 0.15f ? (1.1f, 0.94f) : (1.04f, 1);
                break;
        }
    }

    public override float Jitter() => B.State switch
    {
        "aim" when Locked => 3.2f * Time.GetWave(60),
        "wallHide" => 5 * Time.GetWave(70) * Hidden,
        _ => float.NaN,
    };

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

    /// <summary>Everything that is on its way, and what it changed in the world.</summary>
    private void Forget()
    {
        roots.Clear();
        snares.Clear();
        cells.Clear();
        leaves.Clear();
        RestoreWalls();
    }

    /// <summary>Towards the hero, on the ground.</summary>
    private Vector2 Toward()
    {
        var to = GroundGeometry.Unsquash(HeroPosition - BossPosition);
        var far = to.Length();
        return to / (far < 0.0001f ? 1 : far);
    }

    private void MoveTo(float x, float y)
    {
        B.X = Clamp(x, BossArea.Left, BossArea.Right);
        B.Y = Clamp(y, BossArea.Bottom, BossArea.Top);
    }
}
