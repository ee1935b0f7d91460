using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Moss;

// Paints the warnings on the ground, and the texts above the boss.
public sealed partial class MossBrain
{
    private static readonly Color AimEdgeColor = C("#ffb3a677"), LanceColor = C("#fff6d8"), ScorchColor = C("#4a3a2655"),
        RingColor = BossPaint.Rgba(127, 224, 138, 1),
        PantingTextColor = C("#fff6d8"), CallingTextColor = C("#d8ffc8");

    public override void Floor(BossPaint.Layer layer)
    {
        // Before each round in a rage, the boss walks to the middle of the arena. Mark its path already at the end of the roar or the pause ("breath").
        var isPauseBeforeRageRound = Boss is { State: "roar" or "breath", IsRageRoundNext: true };
        var willWalkSoon = isPauseBeforeRageRound && StateSecondsLeft < WarningBeforeWalkToCenterSeconds;
        if (Boss.State == "toCenter" || willWalkSoon) PaintWalkToCenterWarning(layer);
        if (Boss.State == "aim") PaintAimWarning(layer);
        // The boss steps forward during a thrust. Mark the ground on which it will stand.
        if (Boss.State == "thrust") PaintWarning(layer, Boss.GetTouchArea(thrustStart + ThrustDirectionOnScreen * thrustStepLength), progress: 1);
        // The lance stays visible for a moment after the thrust, until the pause is almost over.
        const float LanceHiddenSeconds = 0.18f;
        var isLanceVisible = Boss.State == "thrust" || (Boss.State == "thrustGap" && StateSecondsLeft > LanceHiddenSeconds);
        if (isLanceVisible) PaintLance(layer);
        foreach (var root in roots) PaintRootWarning(layer, root);
        foreach (var snare in snares)
            if (snare is { AgeSeconds: >= 0, IsSnareClosed: false })
                PaintImpactWarning(layer, snare.HitArea, snare.AgeSeconds / SnareWarningSecondsByDifficulty[Difficulty]);
        if (Boss.State is StormWarningState or StormState) PaintShelters(layer);
        if (Boss.State == StormWarningState) PaintStormWarningRings(layer);
        foreach (var patch in thornPatches) PaintThornPatchFloor(layer, patch);
    }

    public override void OverBoss(BossPaint.Layer layer)
    {
        if (Boss is { State: "breath", Phase: 1 })
            DrawTextInView(layer, Loc.Get("bossfx_moss_pant"), Boss.X + 97, Boss.Y + 0.85f * Boss.Def.Height, 36, PantingTextColor);
        else if (Boss.State == StormWarningState)
            DrawTextInView(layer, Loc.Get("bossfx_moss_hide"), Boss.X, Boss.Y + Boss.Def.Height + 30, 42, CallingTextColor);
    }

    /// <summary>Marks the boss's way to the middle of the arena, so that the hero can step aside before the boss walks there.</summary>
    private void PaintWalkToCenterWarning(BossPaint.Layer layer)
    {
        if (GroundGeometry.GetDistance(BossPosition, ArenaCenter) <= BossAtCenterTolerancePx) return;
        var progress = Boss.State == "toCenter" ? 1 : 1 - StateSecondsLeft / WarningBeforeWalkToCenterSeconds;
        PaintWarning(layer, new Band(BossPosition, ArenaCenter, Boss.GetTouchArea(BossPosition).R), progress);
    }

    /// <summary>Marks what the lance will hit, and where the boss will then stand. The rim becomes bright when the aim is locked.</summary>
    private void PaintAimWarning(BossPaint.Layer layer)
    {
        var step = AvailableStepLength * ThrustDirectionOnScreen;
        Color? rim = IsAimLocked ? null : AimEdgeColor;
        PaintWarning(layer, Boss.GetTouchArea(BossPosition + step), progress: 0, rim);
        PaintWarning(layer, LanceArea with { To = LanceArea.To + step }, WarningProgress, rim);
    }

    private void PaintLance(BossPaint.Layer layer)
    {
        const float Width = 0.6f * LanceWidthPx;
        var angle = MathF.Atan2(thrustDirection.Y, thrustDirection.X);
        layer.RoundRectT(Boss.X, Boss.Y, angle, GroundYScale, 0, -Width / 2, LanceLengthPx, Width, Width / 2, LanceColor.WithAlpha(0.55f));
    }

    private void PaintRootWarning(BossPaint.Layer layer, Root root)
    {
        // A line of spikes rises from the root, one after another. The warning of each spike fills shortly before it rises.
        const float FillSecondsBeforeRise = 0.35f;
        if (root.Spikes.Count == 0) return;
        ClipToFloor(layer);
        var lineAlpha = 0.18f + 0.2f * Math.Clamp(root.AgeSeconds / RootWarningSecondsByDifficulty[Difficulty], 0, 1);
        new Band(root.Spikes[0].HitArea.At, root.Spikes[^1].HitArea.At, SpikeRadiusPx).Fill(layer, DangerFillColor.WithAlpha(lineAlpha));
        for (var i = 0; i < root.Spikes.Count; i++)
        {
            var (hitArea, riseTime) = root.Spikes[i];
            var progress = 1 - (riseTime - root.AgeSeconds) / FillSecondsBeforeRise;
            // A spike that has risen leaves a dark spot on the ground.
            if (i < root.RisenSpikeCount) layer.Zone(hitArea.At.X, hitArea.At.Y, innerRadius: 0, outerRadius: 0.9f * SpikeRadiusPx, ScorchColor);
            else if (progress > 0) hitArea.Fill(layer, DangerFillColor, progress);
        }
        EndClip(layer);
    }

    private void PaintShelters(BossPaint.Layer layer)
    {
        if (World is not { } world) return;
        // The storm doesn't reach the hero in the cells behind a wall. Paint a green square in each of them, a little smaller than the cell.
        const float SquareSizePx = 80.4f, MarginPx = 3;
        foreach (var wall in placedWalls)
        {
            if (!world.Get(wall.Cell).IsSolid) continue;
            var cell = wall.Cell;
            for (var i = 1; i <= wall.ShelteredCellCount; i++)
            {
                cell += wall.OutwardDirection;
                if (world.Get(cell).IsSolid) break;
                var corner = Boss.WorldToArena(new Vector2(cell.X, cell.Y));
                FillRoundRect(layer, corner.X + MarginPx, corner.Y + MarginPx, SquareSizePx, SquareSizePx, radius: 6, SafeColor.WithAlpha(0.3f));
            }
        }
    }

    private void PaintStormWarningRings(BossPaint.Layer layer)
    {
        // Three rings close in on the boss, one after another. They get brighter until the storm begins.
        for (var i = 0; i < 3; i++)
        {
            var progress = Time.GetCycleProgress(cyclesPerSecond: 0.9f, offset: i / 3f);
            var radius = Lerp(900, BossFootprintRadii.X, progress);
            layer.StrokeOval(Boss.X, Boss.Y, radius, GroundYScale * radius, 10, RingColor.WithAlpha((0.35f * StormWarningProgress + 0.15f) * progress));
        }
    }

    private void PaintThornPatchFloor(BossPaint.Layer layer, ThornPatch patch)
    {
        if (!patch.HasThorns)
        {
            PaintWarning(layer, patch.HitArea, patch.AgeSeconds / ThornWarningSecondsByDifficulty[Difficulty]);
            return;
        }
        ClipToFloor(layer);
        patch.HitArea.Fill(layer, DangerColor.WithAlpha(0.4f + 0.1f * Time.GetWave(radiansPerSecond: 30)));
        EndClip(layer);
    }
}
