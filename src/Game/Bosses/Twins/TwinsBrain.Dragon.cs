using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Twins;

// The states of the dragon. In a normal round, it walks towards the hero, throws fireballs, and breathes fire. If the hero is near, it also
// strikes with its tail. An enraged dragon lets fire rain in every second round. On hard, every third round is an eclipse while the bat lives.
public sealed partial class TwinsBrain
{
    private const float DragonWalkPxPerSecond = 243;
    private const float MinHeroDistanceForDragonWalkPx = 438;
    private const float MaxWalkSeconds = 1.1f;
    private const float MaxTailAttackDistancePx = 470;
    private const float EnragedDragonRestFactor = 0.75f;
    private const float GlideSeconds = 0.55f;
    private const int RoundsPerEclipse = 3;

    private readonly Queue<string> plannedAttacks = [];
    private Vector2 glideStart;
    private bool wasLastDragonRoundFireRain;
    private int roundsTowardsEclipse;
    private float secondsUntilNextDust;

    private void UpdateDragon(float dt)
    {
        switch (Dragon.State)
        {
            case "idle":
                Dragon.Play("Idle");
                Dragon.FaceTo(HeroPosition.X);
                if (Dragon.StateSecondsLeft <= 0) BeginDragonRound();
                break;
            case "walk":
                WalkOrThrowFireballs(dt);
                break;
            case "balls":
                if (Dragon.StateSecondsLeft <= 0) BeginNextDragonAttack();
                break;
            case "breath":
                if (attacks.Breath is { } breath) UpdateBreath(breath, dt);
                break;
            case "tail":
                if (Dragon.StateSecondsLeft > 0) break;
                attacks.Tail = null;
                BeginNextDragonAttack();
                break;
            case "rest":
                if (Dragon.StateSecondsLeft <= 0) Dragon.SetState("idle", seconds: 0.3f);
                break;
            case "rainUp":
                RaiseDragonForRain(dt);
                break;
            case "rain":
                UpdateFireRain(dt);
                break;
            case "rainDown":
                UpdateGlide(DragonHeightInRainPx, shakeStrength: 0.35f);
                if (Dragon.StateSecondsLeft <= 0) BeginShockWaves();
                break;
            case "shock":
                SendShockWaveWhenDue();
                break;
            case "eclDown":
                UpdateGlide(SunHeightPx, shakeStrength: 0.3f);
                if (Dragon.StateSecondsLeft <= 0) BeginDragonRest(RestAfterEclipseSeconds);
                break;
            default:
                LogUnknownState(Dragon.State);
                Dragon.Z = 0;
                BeginDragonRest(Tuning.DragonRestSeconds);
                break;
        }
    }

    private void BeginDragonRound()
    {
        if (attacks.IsMeteorComing)
        {
            // The dragon begins no other attack until its meteor has landed. Wait a little, and then look again.
            BeginDragonRest(seconds: 0.5f);
            return;
        }
        if (Dragon.Enraged && !wasLastDragonRoundFireRain)
        {
            wasLastDragonRoundFireRain = true;
            BeginFireRain();
            return;
        }
        if (IsHard && !Bat.Dead)
        {
            roundsTowardsEclipse++;
            if (roundsTowardsEclipse % RoundsPerEclipse == 0)
            {
                BeginEclipse();
                return;
            }
        }
        // Begin a normal round.
        wasLastDragonRoundFireRain = false;
        plannedAttacks.Clear();
        plannedAttacks.Enqueue("balls");
        plannedAttacks.Enqueue("breath");
        if (GroundGeometry.GetDistance(Dragon.Position, HeroPosition) < MaxTailAttackDistancePx) plannedAttacks.Enqueue("tail");
        BeginNextDragonAttack();
    }

    private void BeginNextDragonAttack()
    {
        if (!plannedAttacks.TryDequeue(out var step))
        {
            BeginDragonRest(Tuning.DragonRestSeconds * (Dragon.Enraged ? EnragedDragonRestFactor : 1));
            return;
        }
        switch (step)
        {
            case "balls":
                // The dragon walks towards the hero first, and then throws its fireballs.
                Dragon.SetState("walk", MaxWalkSeconds);
                Dragon.Play("Move", speed: 1.1f);
                break;
            case "breath":
                BeginBreath();
                break;
            default:
                BeginTailAttack();
                break;
        }
    }

    private void WalkOrThrowFireballs(float dt)
    {
        // The dragon walks until the hero is near, but only for a limited time.
        Dragon.FaceTo(HeroPosition.X);
        var distance = GroundGeometry.GetDistance(Dragon.Position, HeroPosition);
        if (distance > MinHeroDistanceForDragonWalkPx && Dragon.StateSecondsLeft > 0)
        {
            Dragon.Position = Clamp(Dragon.Position + (HeroPosition - Dragon.Position) * (DragonWalkPxPerSecond * dt / distance), BossMoveArea);
            secondsUntilNextDust -= dt;
            if (secondsUntilNextDust > 0) return;
            secondsUntilNextDust = 0.2f;
            Boss.Puff(Dragon.X, Dragon.Y, size: 81, life: 0.4f);
            return;
        }
        var ballCount = ThrowFireballs(Tuning.FireballCount + (Dragon.Enraged ? 1 : 0));
        // The dragon waits until all fireballs have landed.
        Dragon.SetState("balls", ballCount * FireballIntervalSeconds + FireballFlightSeconds + 0.4f);
    }

    private void BeginDragonRest(float seconds)
    {
        Dragon.SetState("rest", seconds);
        Dragon.Play("Idle", speed: 0.7f);
    }

    private void BeginGlide(string state)
    {
        Dragon.SetState(state, GlideSeconds);
        glideStart = Dragon.Position;
        Dragon.Play("Move", speed: 1.6f);
    }

    /// <summary>Moves the gliding dragon down towards the middle of the arena, where it lands at the end of its state.</summary>
    private void UpdateGlide(float startHeight, float shakeStrength)
    {
        var progress = 1 - MathF.Max(Dragon.StateSecondsLeft, 0) / GlideSeconds;
        Dragon.Position = Vector2.Lerp(glideStart, ArenaCenter, progress);
        Dragon.Z = (1 - progress) * startHeight;
        if (Dragon.StateSecondsLeft > 0) return;
        Boss.Shake(shakeStrength);
        Boss.Burst(Dragon.X, Dragon.Y, radiusX: 146, radiusY: 65, count: 9, size: 211);
        GameSfx.Play("slam");
    }
}
