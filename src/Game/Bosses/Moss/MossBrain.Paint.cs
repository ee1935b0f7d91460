using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Moss;

// Warnings on the ground, and what it says.
public sealed partial class MossBrain
{
    private static readonly Color Aimed = C("#e0484855"), Aiming = C("#e0484828"), AimFill = C("#e0484899"),
        LockedEdge = C("#ffb3a6ee"), AimEdge = C("#ffb3a688"), Streak = C("#fff6d8"), Scorch = C("#4a3a2655"),
        SnareFill = C("#e0484866"), SnareEdge = C("#ffb3a6dd"), Shelter = BossPaint.Rgba(120, 210, 110, 0.3f),
        Ring = BossPaint.Rgba(127, 224, 138, 1), Patch = C("#e0484826"), PatchFill = C("#e0484877"), PatchEdge = C("#ffb3a6cc"),
        Panting = C("#fff6d8"), Calling = C("#d8ffc8");

    public override void Floor(BossPaint.Layer layer)
    {
        if (B.State == "toCenter" || B is { State: "roar" or "breath", RageNext: true, T: < WayShown }) PaintWay(layer);
        if (B.State == "aim") PaintAim(layer);
        if (B.State == "thrust") PaintFeet(layer, from + Step * far, locked: true);
        if (B.State == "thrust" || B.State == "thrustGap" && B.T > 0.18f) Bar(layer, ThrustLen, 0.6f * ThrustWidth, Streak.WithAlpha(0.55f));
        foreach (var root in roots) PaintRoot(layer, root);
        foreach (var snare in snares)
            if (snare is { T: >= 0, Shut: false }) PaintSnare(layer, snare);
        if (B.State is "wallHide" or "wallEmit") PaintShelters(layer);
        if (B.State == "wallHide") PaintRings(layer);
        foreach (var cell in cells) PaintCell(layer, cell);
    }

    public override void OverBoss(BossPaint.Layer layer)
    {
        if (B is { State: "breath", Phase: 1 })
            layer.Text(Loc.Get("bossfx_moss_pant"), B.X + 97, B.Y + 0.85f * B.Def.Height, 36, Panting);
        else if (B.State == "wallHide")
            Say(layer, Loc.Get("bossfx_moss_hide"), B.X, B.Y + B.Def.Height + 30, 42, Calling);
    }

    /// <summary>So far around its middle the body hurts.</summary>
    private float Touches => B.TouchFrom(default).R + HeroFoot;

    /// <summary>Nobody should stand between it and the middle when it sets out for it.</summary>
    private void PaintWay(BossPaint.Layer layer)
    {
        var far = Flat(B.X, B.Y, Center.X, Center.Y);
        if (far <= NearCenter) return;
        WarnBand(layer, B.X, B.Y, Angle(B.X, B.Y, Center.X, Center.Y), far + Touches, 2 * (Touches - HeroFoot),
            B.State == "toCenter" ? 1 : 1 - B.T / WayShown, PatchEdge);
    }

    private void PaintAim(BossPaint.Layer layer)
    {
        PaintFeet(layer, new Vector2(B.X, B.Y) + Step * StepRoom, Locked);
        const float Reach = ThrustLen + ThrustStep, Wide = ThrustWidth + 2 * HeroFoot;
        Bar(layer, Reach, Wide, Locked ? Aimed : Aiming);
        Bar(layer, Reach * Math.Clamp(Warned, 0, 1), Wide, AimFill);
        layer.StrokeRoundRectT(B.X, B.Y, MathF.Atan2(dir.Y, dir.X), FloorY, 0, -Wide / 2, Reach, Wide,
            Wide / 2, 4.9f, Locked ? LockedEdge : AimEdge, 16, 11);
    }

    /// <summary>Its feet follow the lance, and nobody should stand where they come to rest.</summary>
    private void PaintFeet(BossPaint.Layer layer, Vector2 at, bool locked)
    {
        layer.Oval(at.X, at.Y, Touches, Touches * FloorY, locked ? Aimed : Aiming);
        layer.StrokeOval(at.X, at.Y, Touches, Touches * FloorY, 4.9f, locked ? LockedEdge : AimEdge, 16, 11);
    }

    /// <summary>Lies on the ground where the lance points.</summary>
    private void Bar(BossPaint.Layer layer, float len, float wide, Color col) =>
        layer.RoundRectT(B.X, B.Y, MathF.Atan2(dir.Y, dir.X), FloorY, 0, -wide / 2, len, wide, wide / 2, col);

    private void PaintRoot(BossPaint.Layer layer, Root root)
    {
        const float Soon = 0.35f, Wide = RootR + HeroFoot;
        if (root.Pts.Count == 0) return;
        var (first, last) = (root.Pts[0], root.Pts[^1]);
        // As wide as the spikes will sting.
        layer.RoundRectT(first.X, first.Y, Angle(first.X, first.Y, last.X, last.Y), FloorY,
            -Wide, -Wide, Flat(first.X, first.Y, last.X, last.Y) + 2 * Wide, 2 * Wide, Wide,
            Danger.WithAlpha(0.18f + 0.2f * Math.Clamp(root.T / RootWarn[D], 0, 1)));
        for (var i = 0; i < root.Pts.Count; i++)
        {
            var p = root.Pts[i];
            var k = 1 - (p.At - root.T) / Soon;
            if (i < root.Up) layer.Oval(p.X, p.Y, 0.9f * RootR, 0.9f * RootR * FloorY, Scorch);
            else if (k > 0) layer.Oval(p.X, p.Y, Wide * k, Wide * FloorY * k, DangerFill);
        }
    }

    private void PaintSnare(BossPaint.Layer layer, Snare snare)
    {
        const float R = SnareR + HeroFoot;
        var k = Math.Clamp(snare.T / SnareWarn[D], 0, 1);
        layer.Oval(snare.X, snare.Y, R, R * FloorY, Danger);
        layer.Oval(snare.X, snare.Y, R * k, R * FloorY * k, SnareFill);
        layer.StrokeOval(snare.X, snare.Y, R, R * FloorY, 6.5f, SnareEdge, 15, 9.7f);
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
                layer.RoundRect(0, 0, 0, p.X + 3, p.Y + 3, 80.4f, 80.4f, 6, Shelter);
            }
        }
    }

    /// <summary>They close in on it while it draws its breath.</summary>
    private void PaintRings(BossPaint.Layer layer)
    {
        for (var i = 0; i < 3; i++)
        {
            var m = Frac(i / 3f + 0.9f * Time);
            var r = Lerp(900, B.Def.Foot.X, m);
            layer.StrokeOval(B.X, B.Y, r, FloorY * r, 10, Ring.WithAlpha((0.35f * Hidden + 0.15f) * m));
        }
    }

    private void PaintCell(BossPaint.Layer layer, Cell cell)
    {
        var k = Math.Clamp(cell.T / GridWarn[D], 0, 1);
        var box = cell.Box.Grow(-6.5f);
        ClipOn(layer);
        layer.RoundRect(0, 0, 0, box.X, box.Y, box.Width, box.Height, 19,
            cell.Hit ? Danger.WithAlpha(0.4f + 0.1f * MathF.Sin(30 * Time)) : Patch);
        if (!cell.Hit)
            layer.RoundRect(0, 0, 0, box.Center.X - k * box.Width / 2, box.Center.Y - k * box.Height / 2, k * box.Width, k * box.Height,
                16, PatchFill);
        ClipOff(layer);
        layer.StrokeRoundRectT(0, 0, 0, 1, box.X, box.Y, box.Width, box.Height, 19, 4.9f, PatchEdge, 16, 11);
    }
}
