using Lampwarren.Game.Art.Audio;

namespace Lampwarren.Game.Bosses.Twins;

// The states of the bat. In a normal round, it circles the hero, dives several times, sends rows of small bats, and rests on the ground.
// In every third round it marks the hero for a meteor of the dragon instead.
//
// States:
//   idle, hover       It circles the hero: "idle" before the first round, "hover" between two rounds.
//   screech           It marks the hero for a meteor.
//   diveWarn, dive    A dive is announced, and follows.
//   diveGap           Pause after a dive.
//   swarm             It sends rows of small bats.
//   rest              It rests on the ground.
public sealed partial class TwinsBrain
{
    private const float BatHoverHeightPx = 130;
    private const float BatPxPerSecond = 487;
    private const float BatCircleRadiusPx = 341;
    private const float BatLandingPxPerSecond = 422;
    private const float EnragedDiveWarningFactor = 0.85f;
    private const float EnragedBatRestFactor = 0.7f;
    private const int RoundsPerMeteor = 3;

    private int finishedBatRounds;
    private bool wasMeteorCalledInThisRound;

    /// <summary>Number of dives or rows of small bats that are still to come in this round.</summary>
    private int divesOrBatRowsLeft;

    private void UpdateBat(float dt)
    {
        switch (Bat.State)
        {
            case "idle" or "hover":
                FlyAroundHero(dt);
                break;
            case "screech":
                UpdateScreech(dt);
                break;
            case "diveWarn":
                UpdateDiveWarning();
                break;
            case "dive":
                Bat.Z = MathF.Max(Bat.StateSecondsLeft, 0) * HeightBeforeDivePx / DiveSeconds;
                if (Bat.StateSecondsLeft <= 0) LandAfterDive();
                break;
            case "diveGap":
                if (Bat.StateSecondsLeft > 0) break;
                if (divesOrBatRowsLeft < 1) BeginSwarm();
                else WarnOfDive();
                break;
            case "swarm":
                SendBatRows(dt);
                break;
            case "rest":
                // The bat sinks to the ground. When it has landed, the animation of its attack ends.
                Bat.Z = MathF.Max(Bat.Z - BatLandingPxPerSecond * dt, 0);
                if (Bat.Z <= 0 && Bat.IsPlaying("Skill")) Bat.Play("Idle", speed: 0.7f);
                if (Bat.StateSecondsLeft <= 0) Bat.SetState("hover", seconds: 0.5f);
                break;
            default:
                LogUnknownState(Bat.State);
                BeginBatRest(Tuning.BatRestSeconds);
                break;
        }
    }

    private void FlyAroundHero(float dt)
    {
        MoveToHeight(Bat, BatHoverHeightPx, dt);
        // The bat flies to a point that is a little ahead on its circle around the hero.
        const float RadiansPerSecond = 0.8f;
        var angle = MathF.Atan2(Bat.Y - HeroPosition.Y, Bat.X - HeroPosition.X) + RadiansPerSecond * dt;
        var toNextPoint = Clamp(GetPointAt(HeroPosition.X, HeroPosition.Y, angle, BatCircleRadiusPx), BossMoveArea) - Bat.Position;
        // Ignore tiny distances, so that the bat doesn't tremble when it has reached the point.
        if (toNextPoint.Length() > 3.2f) Bat.Position += toNextPoint * MathF.Min(BatPxPerSecond * dt / toNextPoint.Length(), 1);
        Bat.FaceTo(HeroPosition.X);
        Bat.Play("Move", speed: 1.2f);
        if (Bat.StateSecondsLeft <= 0) BeginBatRound();
    }

    private void BeginBatRound()
    {
        // In every third round, the bat calls a meteor instead of diving. If this round is interrupted and begins again, the bat dives, because
        // a round has only one meteor.
        var isMeteorRound = finishedBatRounds > 0 && finishedBatRounds % RoundsPerMeteor == 0;
        if (isMeteorRound && !wasMeteorCalledInThisRound && !Dragon.Dead)
        {
            wasMeteorCalledInThisRound = true;
            CallMeteor();
            return;
        }
        wasMeteorCalledInThisRound = false;
        divesOrBatRowsLeft = Tuning.DiveCount + (Bat.Enraged ? 1 : 0);
        WarnOfDive();
    }

    private void EndBatRound()
    {
        finishedBatRounds++;
        BeginBatRest(Tuning.BatRestSeconds * (Bat.Enraged ? EnragedBatRestFactor : 1));
    }

    private void BeginBatRest(float seconds)
    {
        Bat.SetState("rest", seconds);
        Bat.Play("Idle", speed: 0.7f);
    }

    /// <summary>Moves a twin up or down towards a height. It gets slower as it comes near.</summary>
    private static void MoveToHeight(Twin twin, float height, float dt) => twin.Z = Lerp(twin.Z, height, MathF.Min(4 * dt, 1));
}
