using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Sanctuary;

// How the boss teleports: it shrinks until it has disappeared (state "blinkOut"), is invisible for a moment ("gone"), and grows at its new position
// ("blinkIn"). Sparks gather there in advance.
public sealed partial class SanctuaryBrain
{
    private const float TeleportVanishSeconds = 0.45f;
    private const float InvisibleSeconds = 0.3f;
    private const float ReappearSeconds = 0.35f;
    private const float BestTeleportDistanceToHeroPx = 406;
    private const float MinTeleportDistanceToHeroPx = 260;

    /// <summary>The disappearing boss gets thinner at once, to this share of its normal width. Then it shrinks to nothing.</summary>
    private const float ScaleXAtVanishingStart = 0.92f;

    private static readonly Color TeleportTargetColor = C("#f6ffd855");

    private Vector2 teleportTarget;

    private Vector2 PickTeleportTarget()
    {
        // The boss appears in the middle of the arena if every random spot is too near to the hero or too far away from him.
        var (bestSpot, bestScore) = (ArenaCenter, -1f);
        for (var i = 0; i < 24; i++)
        {
            var spot = PickSpotInside(BossMoveArea, edgeX: 0, edgeY: 0);
            var distance = GroundGeometry.GetDistance(spot, HeroPosition);
            // The best spots are about BestTeleportDistanceToHeroPx away from the hero. A random number keeps the choice unpredictable.
            var score = Rand(0, 65) - MathF.Abs(distance - BestTeleportDistanceToHeroPx);
            if (distance > MinTeleportDistanceToHeroPx && score > bestScore) (bestSpot, bestScore) = (spot, score);
        }
        return bestSpot;
    }

    private void BeginTeleport(Vector2 target)
    {
        teleportTarget = target;
        SetState("blinkOut", TeleportVanishSeconds);
        Boss.Anim("Idle");
        BurstSparks(Boss.X, Boss.Y + 0.5f * Boss.Def.Height, count: 10);
        GameSfx.Play("blinkOut");
    }

    private void UpdateTeleportDeparture()
    {
        // While the boss shrinks, HiddenBodyShare rises from 0 to 1, so that its shadow shrinks, too. Sparks already gather at its next position.
        Boss.HiddenBodyShare = Clamp(1 - GetTeleportScale().X / ScaleXAtVanishingStart, 0, 1);
        if (RestartParticleTimerIfDue(0.06f)) AddConvergingSparks(teleportTarget.X, teleportTarget.Y + 0.45f * Boss.Def.Height, count: 2);
        if (StateSecondsLeft > 0) return;
        SetState("gone", InvisibleSeconds);
        Boss.HiddenBodyShare = 1;
        (Boss.X, Boss.Y) = (teleportTarget.X, teleportTarget.Y);
    }

    private void WaitInvisibly()
    {
        if (RestartParticleTimerIfDue(0.05f)) AddConvergingSparks(Boss.X, Boss.Y + 0.45f * Boss.Def.Height, count: 3);
        if (StateSecondsLeft > 0) return;
        SetState("blinkIn", ReappearSeconds);
        FaceHero();
        BurstSparks(Boss.X, Boss.Y + 0.5f * Boss.Def.Height, count: 12);
        Boss.Shake(strength: 0.1f);
        GameSfx.Play("blinkIn");
    }

    private void UpdateTeleportArrival()
    {
        Boss.HiddenBodyShare = Clamp(1 - GetTeleportScale().X, 0, 1);
        if (StateSecondsLeft > 0) return;
        Boss.HiddenBodyShare = 0;
        BeginNextStep();
    }

    private (float X, float Y) GetTeleportScale()
    {
        if (Boss.State == "blinkOut") return GetVanishingScale(1 - StateSecondsLeft / TeleportVanishSeconds);
        var size = GetAppearingScale(Clamp(1 - StateSecondsLeft / ReappearSeconds, 0, 1));
        return (size, size);
    }

    private static (float X, float Y) GetVanishingScale(float progress) =>
        (ScaleXAtVanishingStart * (1 - progress * progress), 1.06f * (1 - progress * progress));

    /// <summary>Returns the scale of the appearing boss. It becomes a little too large, and then shrinks to its normal size.</summary>
    private static float GetAppearingScale(float progress)
    {
        if (progress >= 0.6f) return 1.1f - 0.1f * (progress - 0.6f) / 0.4f;
        var left = 1 - progress / 0.6f;
        return 1.1f * (1 - left * left);
    }

    private void PaintTeleportTarget(BossPaint.Layer layer)
    {
        if (Boss.State is "blinkOut" or "gone")
            layer.Oval(teleportTarget.X, teleportTarget.Y, 0.8f * BossFootprintRadii.X, 0.8f * BossFootprintRadii.Y,
                TeleportTargetColor.Fade(0.5f + 0.2f * Time.GetWave(radiansPerSecond: 20)));
    }
}
