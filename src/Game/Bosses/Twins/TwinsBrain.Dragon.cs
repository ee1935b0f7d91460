using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Bosses.Twins;

// The dragon walks up, throws fire, sweeps its breath over the hero, and strikes with its tail who stands near.
public sealed partial class TwinsBrain
{
    private const float DWalk = 243, DNear = 438, DWalkTime = 1.1f, TailNear = 470, DRageRestK = 0.75f, GlideTime = 0.55f;
    private const int EclEvery = 3;

    /// <summary>What is still to come of its round.</summary>
    private readonly Queue<string> plan = [];

    private Vector2 glideFrom;

    /// <summary>The raging dragon's last round was the rain of fire.</summary>
    private bool rained;

    /// <summary>Rounds since the fight began, on hard: the third is an eclipse.</summary>
    private int eclN;

    private float dustT;

    private void StepDragon(float dt)
    {
        switch (Dragon.St)
        {
            case "idle":
                Dragon.Play("Idle");
                Dragon.FaceTo(Hx);
                if (Dragon.T <= 0) DragonNext();
                break;
            case "walk":
                StepWalk(dt);
                break;
            case "balls":
                if (Dragon.T <= 0) DragonStep();
                break;
            case "breath":
                if (now.Breath is { } breath) StepBreath(breath, dt);
                break;
            case "tail":
                if (Dragon.T > 0) break;
                now.Tail = null;
                DragonStep();
                break;
            case "rest":
                if (Dragon.T <= 0) (Dragon.St, Dragon.T) = ("idle", 0.3f);
                break;
            case "rainUp":
                StepRainUp(dt);
                break;
            case "rain":
                StepRain(dt);
                break;
            case "rainDown":
                if (GlideDown(RainZ, 0.35f)) ToShock();
                break;
            case "shock":
                StepShock();
                break;
            case "eclDown":
                if (GlideDown(EclSunZ, 0.3f)) DragonRest(EclTired);
                break;
            default:
                LogUnknownState(Dragon.St);
                Dragon.Z = 0;
                DragonRest(L.DragonRest);
                break;
        }
    }

    private void DragonNext()
    {
        if (now.Combo) DragonRest(0.5f);
        else if (Dragon.Enraged && !rained) ToRain();
        else if (D == 2 && !Bat.Dead && ++eclN % EclEvery == 0) ToEclipse();
        else
        {
            rained = false;
            plan.Clear();
            plan.Enqueue("balls");
            plan.Enqueue("breath");
            if (Flat(Dragon.At, HeroPosition) < TailNear) plan.Enqueue("tail");
            DragonStep();
        }
    }

    private void DragonStep()
    {
        if (!plan.TryDequeue(out var step))
        {
            DragonRest(L.DragonRest * (Dragon.Enraged ? DRageRestK : 1));
            return;
        }
        switch (step)
        {
            case "balls":
                (Dragon.St, Dragon.T) = ("walk", DWalkTime);
                Dragon.Play("Move", 1.1f);
                break;
            case "breath":
                ToBreathWarn();
                break;
            default:
                ToTail();
                break;
        }
    }

    private void StepWalk(float dt)
    {
        Dragon.FaceTo(Hx);
        var far = Flat(Dragon.At, HeroPosition);
        if (far > DNear && Dragon.T > 0)
        {
            Dragon.At = Clamp(Dragon.At + (HeroPosition - Dragon.At) * (DWalk * dt / far), BossArea);
            dustT -= dt;
            if (dustT > 0) return;
            dustT = 0.2f;
            B.Puff(Dragon.X, Dragon.Y, 81, 0.4f);
            return;
        }
        var n = ThrowBalls(L.Balls + (Dragon.Enraged ? 1 : 0));
        (Dragon.St, Dragon.T) = ("balls", n * BallGap + BallWarn + 0.4f);
    }

    private void DragonRest(float seconds)
    {
        (Dragon.St, Dragon.T) = ("rest", seconds);
        Dragon.Play("Idle", 0.7f);
    }

    private void ToGlide(string state)
    {
        (Dragon.St, Dragon.T, glideFrom) = (state, GlideTime, Dragon.At);
        Dragon.Play("Move", 1.6f);
    }

    /// <summary>Down to the middle of the arena; true when it lands.</summary>
    private bool GlideDown(float from, float shake)
    {
        var k = 1 - MathF.Max(Dragon.T, 0) / GlideTime;
        Dragon.At = Vector2.Lerp(glideFrom, Center, k);
        Dragon.Z = (1 - k) * from;
        if (Dragon.T > 0) return false;
        B.Shake(shake);
        B.Burst(Dragon.X, Dragon.Y, 146, 65, 9, 211);
        GameSfx.Play("slam");
        return true;
    }
}
