using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Bosses.Moss;

// What grows and flies between the figures: thorns, vines and leaves.
public sealed partial class MossBrain
{
    private const float LeafWidth = 44;

    private static readonly Color VineRim = C("#3f6a2c"), Vine = C("#8cc45a"), Sprout = C("#7fb24c"),
        Aura = BossPaint.Rgba(156, 255, 138, 1);

    /// <summary>Where thorns stand in a field, in parts of it.</summary>
    private static readonly Vector2[] CellThorns = [new(0.3f, 0.65f), new(0.7f, 0.65f), new(0.5f, 0.38f), new(0.25f, 0.18f), new(0.75f, 0.18f)];

    private readonly Sprite? leafArt = AtlasManager.Instance.Find("boss-leaf");

    public override void Actors(BossPaint painter)
    {
        foreach (var root in roots)
            for (var i = 0; i < root.Up; i++)
                Thorn(painter, root.Pts[i].Spike.At, 100, root.T - root.Pts[i].At, 0.1f, RootUp, 0.25f);
        foreach (var snare in snares)
            if (snare.Shut) PaintThorns(painter, snare);
        if (bindT > 0) PaintBind(painter);
        foreach (var cell in cells)
        {
            if (!cell.Hit) continue;
            foreach (var at in CellThorns)
                Thorn(painter, cell.Field.Area.Min + cell.Field.Area.Size * at, 90, cell.T - GridWarn[D], 0.1f, GridUp, GridGap);
        }
        if (B.State == "wallHide") PaintAura(painter);
        foreach (var leaf in leaves) PaintLeaf(painter, leaf);
    }

    /// <summary>Rises, stands, and fades.</summary>
    private static void Thorn(BossPaint painter, Vector2 at, float wide, float since, float rise, float stands, float fades)
    {
        var alpha = MathF.Min(1 - (since - stands) / fades, 1);
        if (alpha > 0) ThornRiseArt.Draw(painter.Actor(at.X, at.Y), at.X, at.Y, wide, since / rise, alpha);
    }

    private void PaintThorns(BossPaint painter, Snare snare)
    {
        for (var i = 0; i < 7; i++)
        {
            var p = GetPointAt(snare.Ground.At.X, snare.Ground.At.Y, MathF.Tau * i / 7, 0.75f * SnareR);
            Thorn(painter, p, 82, snare.T - SnareWarn[D], 0.12f, 0.45f, 0.25f);
        }
    }

    /// <summary>Vines wound up the hero.</summary>
    private void PaintBind(BossPaint painter)
    {
        var layer = painter.Actor(Hx, Hy - 3.2f);
        layer.Alpha = MathF.Min(bindT / 0.2f, 1);
        for (var i = 0; i < 3; i++)
        {
            layer.StrokeOval(Hx, Hy + 9.7f + 21 * i, 39 - 4.9f * i, 11, 9.7f, VineRim);
            layer.StrokeOval(Hx, Hy + 9.7f + 21 * i, 39 - 4.9f * i, 11, 4.9f, Vine);
        }
        layer.Alpha = 1;
        layer.Oval(Hx + 29, Hy + 49, 11, 6.5f, Sprout);
    }

    /// <summary>Leaves whirl into it while it glows ever stronger.</summary>
    private void PaintAura(BossPaint painter)
    {
        var layer = painter.Actor(B.X, B.Y - 4);
        var (x, y) = (B.X, B.Y + 0.5f * B.Def.Height);
        for (var n = 4; n > 0; n--)
        {
            var r = (160 + 140 * Hidden) * n / 4;
            layer.Oval(x, y, r, 0.9f * r, Aura.WithAlpha(0.06f + 0.1f * Hidden));
        }
        for (var i = 0; i < 14; i++)
        {
            var h = Time.GetCycleProgress(0.8f, i / 14f);
            var a = 2.4f * i + Time.GetAngle(2);
            var (sin, cos) = MathF.SinCos(a);
            var r = Lerp(420, 30, h);
            DrawLeaf(layer, x + r * cos, y + 0.7f * r * sin, a, 0.7f, (0.4f + 0.6f * Hidden) * h);
        }
    }

    private void PaintLeaf(BossPaint painter, in Leaf leaf) =>
        DrawLeaf(painter.Actor(leaf.X, leaf.Y), leaf.X, leaf.Y + leaf.Z, leaf.Rot, leaf.Size,
            Math.Clamp(leaf.T / 0.08f, 0, 1) * Math.Clamp(1 - (leaf.T - 1.5f) * 2, 0, 1));

    private void DrawLeaf(BossPaint.Layer layer, float x, float y, float rot, float size, float alpha) =>
        layer.Sprite(leafArt, x, y, LeafWidth * size, Color.White.WithAlpha(alpha), rot, anchorY: 0.5f);
}
