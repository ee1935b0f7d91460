using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Moss;

// Warnings on the ground, and what it says.
public sealed partial class MossBrain
{
    private static readonly Color AimEdge = C("#ffb3a677"), Streak = C("#fff6d8"), Scorch = C("#4a3a2655"),
        Ring = BossPaint.Rgba(127, 224, 138, 1),
        Panting = C("#fff6d8"), Calling = C("#d8ffc8");

    public override void Floor(BossPaint.Layer layer)
    {
        if (B.State == "toCenter" || B is { State: "roar" or "breath", IsRageRoundNext: true, T: < WayShown }) PaintWay(layer);
        if (B.State == "aim") PaintAim(layer);
        if (B.State == "thrust") PaintWarning(layer, B.GetTouchArea(from + Step * far), 1);
        if (B.State == "thrust" || B.State == "thrustGap" && B.T > 0.18f) PaintStreak(layer);
        foreach (var root in roots) PaintRoot(layer, root);
        foreach (var snare in snares)
            if (snare is { T: >= 0, Shut: false }) PaintFallWarning(layer, snare.Ground, snare.T / SnareWarn[D]);
        if (B.State is "wallHide" or "wallEmit") PaintShelters(layer);
        if (B.State == "wallHide") PaintRings(layer);
        foreach (var cell in cells) PaintCell(layer, cell);
    }

    public override void OverBoss(BossPaint.Layer layer)
    {
        if (B is { State: "breath", Phase: 1 })
            DrawTextInView(layer, Loc.Get("bossfx_moss_pant"), B.X + 97, B.Y + 0.85f * B.Def.Height, 36, Panting);
        else if (B.State == "wallHide")
            DrawTextInView(layer, Loc.Get("bossfx_moss_hide"), B.X, B.Y + B.Def.Height + 30, 42, Calling);
    }

    /// <summary>Nobody should stand between it and the middle when it sets out for it.</summary>
    private void PaintWay(BossPaint.Layer layer)
    {
        if (Flat(BossPosition, Center) <= NearCenter) return;
        PaintWarning(layer, new Band(BossPosition, Center, B.GetTouchArea(BossPosition).R), B.State == "toCenter" ? 1 : 1 - B.T / WayShown);
    }

    /// <summary>All that the lance strikes while it steps forward, and where its feet come to rest. The rim is bright once it won't turn any more.</summary>
    private void PaintAim(BossPaint.Layer layer)
    {
        var step = StepRoom * Step;
        Color? rim = Locked ? null : AimEdge;
        PaintWarning(layer, B.GetTouchArea(BossPosition + step), 0, rim);
        PaintWarning(layer, Lance with { To = Lance.To + step }, Warned, rim);
    }

    /// <summary>The lance itself.</summary>
    private void PaintStreak(BossPaint.Layer layer)
    {
        const float Wide = 0.6f * ThrustWidth;
        layer.RoundRectT(B.X, B.Y, MathF.Atan2(dir.Y, dir.X), GroundYScale, 0, -Wide / 2, ThrustLen, Wide, Wide / 2, Streak.WithAlpha(0.55f));
    }

    private void PaintRoot(BossPaint.Layer layer, Root root)
    {
        const float Soon = 0.35f;
        if (root.Pts.Count == 0) return;
        ClipOn(layer);
        new Band(root.Pts[0].Spike.At, root.Pts[^1].Spike.At, RootR).Fill(layer, DangerFillColor.WithAlpha(0.18f + 0.2f * Math.Clamp(root.T / RootWarn[D], 0, 1)));
        for (var i = 0; i < root.Pts.Count; i++)
        {
            var (spike, at) = root.Pts[i];
            var k = 1 - (at - root.T) / Soon;
            if (i < root.Up) layer.Zone(spike.At.X, spike.At.Y, 0, 0.9f * RootR, Scorch);
            else if (k > 0) spike.Fill(layer, DangerFillColor, k);
        }
        ClipOff(layer);
    }

    /// <summary>Green, behind each wall that stands.</summary>
    private void PaintShelters(BossPaint.Layer layer)
    {
        if (World is not { } world) return;
        foreach (var wall in placed)
        {
            if (!world.Get(wall.Cell).IsSolid) continue;
            var cell = wall.Cell;
            for (var k = 1; k <= wall.Len; k++)
            {
                cell += wall.Side;
                if (world.Get(cell).IsSolid) break;
                var p = B.Paint.Px(new Vector2(cell.X, cell.Y));
                layer.RoundRect(0, 0, 0, p.X + 3, p.Y + 3, 80.4f, 80.4f, 6, SafeColor.WithAlpha(0.3f));
            }
        }
    }

    /// <summary>They close in on it while it draws its breath.</summary>
    private void PaintRings(BossPaint.Layer layer)
    {
        for (var i = 0; i < 3; i++)
        {
            var m = Time.GetCycleProgress(0.9f, i / 3f);
            var r = Lerp(900, B.Def.Foot.X, m);
            layer.StrokeOval(B.X, B.Y, r, GroundYScale * r, 10, Ring.WithAlpha((0.35f * Hidden + 0.15f) * m));
        }
    }

    private void PaintCell(BossPaint.Layer layer, Cell cell)
    {
        if (!cell.Hit)
        {
            PaintWarning(layer, cell.Field, cell.T / GridWarn[D]);
            return;
        }
        ClipOn(layer);
        cell.Field.Fill(layer, DangerColor.WithAlpha(0.4f + 0.1f * Time.GetWave(30)));
        ClipOff(layer);
    }
}
