using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Bosses.Crystal;

// Paints warnings, spikes, nuts and bushes. A green rim around a warning means that a minion will hatch there.
public sealed partial class CrystalBrain
{
    private const float SpikeHeightAboveGroundPx = 49;
    private const float SpikeWidthPx = 70;
    private const float NutWidthPx = 42;
    private const float NutFlightHeightPx = 276;
    private const int ThornsPerBush = 6;
    private const float DownAngle = -MathF.PI / 2, UpAngle = MathF.PI / 2;

    private static readonly Color SpikePathGlowColor = BossPaint.Rgba(224, 72, 72, 1), SpikePathCoreColor = BossPaint.Rgba(255, 236, 226, 1),
        SpikeShadowColor = C("#3a241870"), ShotShadowColor = C("#1a121640"), BushGroundColor = C("#e0484860");

    private readonly Sprite? spikeSprite = AtlasManager.Instance.Find("boss-spike"), nutSprite = AtlasManager.Instance.Find("boss-nut");

    public override void Floor(BossPaint.Layer layer)
    {
        if (Boss.State == EruptionWarningState) PaintWarning(layer, EruptionArea, 1 - StateSecondsLeft / warningSeconds);
        // Warn of the rings of spikes until the last one has left the cactus.
        if (Boss.State == RingAttackState && secondsInRingAttack < RingShotTimes[^1]) PaintSpikePaths(layer);
        foreach (var bush in bushes) bush.HitArea.Fill(layer, BushGroundColor.Fade(bush.Opacity));
        foreach (var nut in flyingNuts)
            PaintImpactWarning(layer, nut.HitArea, nut.SecondsSinceThrow / NutFlightSeconds, nut.HasMinionInside ? MinionRimColor : null);
        // All nuts from the sky contain a minion.
        foreach (var shot in fallingShots)
            if (!shot.HasLanded) PaintImpactWarning(layer, shot.HitArea, shot.AgeSeconds / shot.WarningSeconds, shot.IsNut ? MinionRimColor : null);
    }

    public override void Actors(BossPaint painter)
    {
        foreach (var spike in spikes)
        {
            var layer = painter.Actor(spike.Position.X, spike.Position.Y);
            layer.Oval(spike.Position.X, spike.Position.Y, 19, 8.1f, SpikeShadowColor);
            PaintSpike(layer, spike.Position.X, spike.Position.Y + SpikeHeightAboveGroundPx, MathF.Atan2(spike.Velocity.Y, spike.Velocity.X));
        }
        foreach (var nut in flyingNuts)
        {
            // The nut flies in an arc that begins at the head of the cactus.
            var progress = nut.SecondsSinceThrow / NutFlightSeconds;
            var at = Vector2.Lerp(nut.ThrowStart, nut.LandingSpot, progress);
            var layer = painter.Actor(at.X, at.Y);
            layer.Oval(at.X, at.Y, 16, 6.5f, ShotShadowColor);
            var headHeight = 0.85f * Boss.Def.Height;
            var height = NutFlightHeightPx * MathF.Sin(MathF.PI * progress) + (1 - progress) * headHeight;
            PaintNut(layer, at.X, at.Y + height, size: 1);
        }
        foreach (var bush in bushes) PaintBush(painter, bush);
        foreach (var shot in fallingShots)
            if (!shot.HasLanded) PaintFallingSpikeOrNut(painter.Actor(shot.LandingSpot.X, shot.LandingSpot.Y), shot);
        foreach (var shot in risingShots)
        {
            // These shots rise from the cactus. Sort them a little below its position, so that they are painted in front of it.
            var layer = painter.Actor(shot.X, shot.Y - 1);
            if (shot.IsNut) PaintNut(layer, shot.X, shot.Y + shot.Z, size: 0.78f);
            else PaintSpike(layer, shot.X, shot.Y + shot.Z, UpAngle);
        }
    }

    private void PaintSpikePaths(BossPaint.Layer layer)
    {
        // Each path is a dashed line with a broad glow and a thin bright core.
        const float DashLength = 26, DashGap = 19, GlowWidth = 9.7f, CoreWidth = 3.2f;
        // The paths get brighter until the first ring is shot.
        var progress = MathF.Min(secondsInRingAttack / RingShotTimes[0], 1);
        var (glowColor, coreColor) = (SpikePathGlowColor.WithAlpha(0.3f + 0.55f * progress), SpikePathCoreColor.WithAlpha(0.15f + 0.4f * progress));
        var offset = Time.GetWrappedDistance(speed: -65, DashLength + DashGap);
        ClipToFloor(layer);
        // The spikes of every second ring fly between those of the others. So there are twice as many paths as spikes in a ring.
        for (var i = 0; i < 2 * SpikesPerRingByDifficulty[Difficulty]; i++)
        {
            var angle = ringStartAngle + i * MathF.PI / SpikesPerRingByDifficulty[Difficulty];
            Vector2 start = GetPointAt(Boss.X, Boss.Y, angle, SpikeWarningNearEndPx), end = GetPointAt(Boss.X, Boss.Y, angle, SpikeWarningFarEndPx);
            new Band(start, end, SpikeRadiusPx).Fill(layer, DangerColor.Fade(0.5f * progress));
            layer.DashLine(start.X, start.Y, end.X, end.Y, GlowWidth, glowColor, DashLength, DashGap, offset);
            layer.DashLine(start.X, start.Y, end.X, end.Y, CoreWidth, coreColor, DashLength, DashGap, offset);
        }
        EndClip(layer);
    }

    private static void PaintBush(BossPaint painter, in Bush bush)
    {
        // Thorns grow around the spot where a nut has burst, a sixth of a turn apart. Their ring is smaller than the bush, because thorns are broad.
        const float RiseSeconds = 0.15f, AngleBetweenThorns = 1.05f;
        const float VisibleBushRadius = 0.8f * NutHitRadiusPx, RingRadiusX = 0.6f * VisibleBushRadius, RingRadiusY = 0.3f * VisibleBushRadius;
        for (var i = 0; i < ThornsPerBush; i++)
        {
            var (sin, cos) = MathF.SinCos(AngleBetweenThorns * i);
            var (x, y) = (bush.Position.X + RingRadiusX * cos, bush.Position.Y + RingRadiusY * sin);
            ThornRiseArt.Draw(painter.Actor(x, y), x, y, width: 46 + 14 * (i % 3), bush.AgeSeconds / RiseSeconds, bush.Opacity);
        }
    }

    private void PaintFallingSpikeOrNut(BossPaint.Layer layer, in FallingShot shot)
    {
        var progress = shot.AgeSeconds / shot.WarningSeconds;
        layer.Oval(shot.LandingSpot.X, shot.LandingSpot.Y, 6 + 16 * progress, 3 + 6.5f * progress, ShotShadowColor);
        var y = shot.LandingSpot.Y + (1 - progress) * 620;
        if (shot.IsNut) PaintNut(layer, shot.LandingSpot.X, y, 1.22f);
        else PaintSpike(layer, shot.LandingSpot.X, y + 20, DownAngle);
    }

    private void PaintSpike(BossPaint.Layer layer, float x, float y, float angle) =>
        layer.Sprite(spikeSprite, x, y, SpikeWidthPx, Color.White, angle, anchorX: 0.4f, anchorY: 0.5f);

    private void PaintNut(BossPaint.Layer layer, float x, float y, float size) =>
        layer.Sprite(nutSprite, x, y, NutWidthPx * size, Color.White, Time.GetAngle(radiansPerSecond: 9), anchorY: 0.45f);
}
