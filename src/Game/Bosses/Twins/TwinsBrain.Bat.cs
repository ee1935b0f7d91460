using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Bosses.Twins;

// The bat circles the hero, dives, sends its swarm, and rests on the ground. Every third time it calls for a meteor instead.
public sealed partial class TwinsBrain
{
    private const float BatHover = 130, BatFly = 487, BatCircle = 341, BatSink = 422, MoonWarnK = 0.85f, MoonRestK = 0.7f;
    private const int ComboEvery = 3;

    /// <summary>Rounds that the bat has finished.</summary>
    private int cyc;

    /// <summary>Dives or swarms still to come.</summary>
    private int left;

    /// <summary>The meteor of this round has been called.</summary>
    private bool comboDone;

    private void StepBat(float dt)
    {
        switch (Bat.St)
        {
            case "idle" or "hover":
                Hover(dt);
                break;
            case "screech":
                StepScreech(dt);
                break;
            case "diveWarn":
                StepDiveWarn();
                break;
            case "dive":
                Bat.Z = MathF.Max(Bat.T, 0) * DiveHigh / DiveTime;
                if (Bat.T <= 0) BatLand();
                break;
            case "diveGap":
                if (Bat.T > 0) break;
                if (left < 1) BatSwarm();
                else BatDiveWarn();
                break;
            case "swarm":
                StepSendSwarm(dt);
                break;
            case "rest":
                Bat.Z = MathF.Max(Bat.Z - BatSink * dt, 0);
                if (Bat.Z <= 0 && Bat.Plays("Skill")) Bat.Play("Idle", 0.7f);
                if (Bat.T <= 0) (Bat.St, Bat.T) = ("hover", 0.5f);
                break;
            default:
                LogUnknownState(Bat.St);
                BatRest(L.BatRest);
                break;
        }
    }

    private void Hover(float dt)
    {
        RiseTo(Bat, BatHover, dt);
        var a = MathF.Atan2(Bat.Y - Hy, Bat.X - Hx) + 0.8f * dt;
        var way = Clamp(GetPointAt(Hx, Hy, a, BatCircle), BossArea) - Bat.At;
        if (way.Length() > 3.2f) Bat.At += way * MathF.Min(BatFly * dt / way.Length(), 1);
        Bat.FaceTo(Hx);
        Bat.Play("Move", 1.2f);
        if (Bat.T <= 0) BatNext();
    }

    private void BatNext()
    {
        if (!Dragon.Dead && cyc > 0 && cyc % ComboEvery == 0 && !comboDone)
        {
            comboDone = true;
            ToCombo();
            return;
        }
        comboDone = false;
        left = L.Dives + (Bat.Enraged ? 1 : 0);
        BatDiveWarn();
    }

    private void EndBatRound()
    {
        cyc++;
        BatRest(L.BatRest * (Bat.Enraged ? MoonRestK : 1));
    }

    private void BatRest(float seconds)
    {
        (Bat.St, Bat.T) = ("rest", seconds);
        Bat.Play("Idle", 0.7f);
    }

    private static void RiseTo(Twin tw, float z, float dt) => tw.Z = Lerp(tw.Z, z, MathF.Min(4 * dt, 1));
}
