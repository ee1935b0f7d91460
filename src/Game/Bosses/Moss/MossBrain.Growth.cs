using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Hazards;

namespace Lampwarren.Game.Bosses.Moss;

// Paints thorns, vines and leaves.
public sealed partial class MossBrain
{
    private const float LeafWidthPx = 44;

    private static readonly Color VineRimColor = C("#3f6a2c"), VineColor = C("#8cc45a"), SproutColor = C("#7fb24c"),
        AuraColor = BossPaint.Rgba(156, 255, 138, 1);

    /// <summary>Positions of the thorns in a patch, as shares of its size.</summary>
    private static readonly Vector2[] ThornPositionsInPatch = [new(0.3f, 0.65f), new(0.7f, 0.65f), new(0.5f, 0.38f), new(0.25f, 0.18f), new(0.75f, 0.18f)];

    private readonly Sprite? leafSprite = AtlasManager.Instance.Find("boss-leaf");

    public override void Actors(BossPaint painter)
    {
        foreach (var root in roots) PaintRootThorns(painter, root);
        foreach (var snare in snares)
            if (snare.IsSnareClosed) PaintSnareThorns(painter, snare);
        if (heroHeldSecondsLeft > 0) PaintVines(painter);
        foreach (var patch in thornPatches)
            if (patch.HasThorns) PaintPatchThorns(painter, patch);
        // Leaves whirl around the bramble before its storm, and fly across the arena during it.
        if (Boss.State == StormWarningState) PaintStormWarningAura(painter);
        foreach (var leaf in leaves) PaintStormLeaf(painter, leaf);
    }

    private static void PaintRootThorns(BossPaint painter, Root root)
    {
        for (var i = 0; i < root.RisenSpikeCount; i++)
        {
            var (hitArea, riseTime) = root.Spikes[i];
            PaintThorn(painter, hitArea.At, width: 100, root.AgeSeconds - riseTime, riseSeconds: 0.1f, fadeStart: SpikeLifetimeSeconds, fadeSeconds: 0.25f);
        }
    }

    private void PaintPatchThorns(BossPaint painter, ThornPatch patch)
    {
        var secondsSinceRise = patch.AgeSeconds - ThornWarningSecondsByDifficulty[Difficulty];
        foreach (var positionInPatch in ThornPositionsInPatch)
        {
            var at = patch.HitArea.Area.Min + patch.HitArea.Area.Size * positionInPatch;
            PaintThorn(painter, at, width: 90, secondsSinceRise, riseSeconds: 0.1f, ThornWaveLifetimeSeconds, ThornWaveFadeSeconds);
        }
    }

    private static void PaintThorn(BossPaint painter, Vector2 at, float width, float age, float riseSeconds, float fadeStart, float fadeSeconds)
    {
        var alpha = MathF.Min(1 - (age - fadeStart) / fadeSeconds, 1);
        if (alpha > 0) ThornRiseArt.Draw(painter.Actor(at.X, at.Y), at.X, at.Y, width, age / riseSeconds, alpha);
    }

    private void PaintSnareThorns(BossPaint painter, Snare snare)
    {
        for (var i = 0; i < 7; i++)
        {
            var at = GetPointAt(snare.HitArea.At.X, snare.HitArea.At.Y, MathF.Tau * i / 7, 0.75f * SnareRadiusPx);
            var secondsSinceRise = snare.AgeSeconds - SnareWarningSecondsByDifficulty[Difficulty];
            PaintThorn(painter, at, width: 82, secondsSinceRise, riseSeconds: 0.12f, fadeStart: 0.45f, fadeSeconds: 0.25f);
        }
    }

    private void PaintVines(BossPaint painter)
    {
        // Figures farther down on the screen cover those above. So sort the vines a little below the hero's feet, to paint them in front of him.
        var (heroX, heroY) = (HeroPosition.X, HeroPosition.Y);
        var layer = painter.Actor(heroX, heroY - 3.2f);
        layer.Alpha = MathF.Min(heroHeldSecondsLeft / 0.2f, 1);
        // Three rings around the hero, one above the other, and a leaf on one side.
        for (var i = 0; i < 3; i++)
        {
            var (y, radius) = (heroY + 9.7f + 21 * i, 39 - 4.9f * i);
            layer.StrokeOval(heroX, y, radius, 11, width: 9.7f, VineRimColor);
            layer.StrokeOval(heroX, y, radius, 11, width: 4.9f, VineColor);
        }
        layer.Alpha = 1;
        layer.Oval(heroX + 29, heroY + 49, 11, 6.5f, SproutColor);
    }

    private void PaintStormWarningAura(BossPaint painter)
    {
        // Sort the glow a little below the bramble's position, so that it is painted in front of the bramble.
        var layer = painter.Actor(Boss.X, Boss.Y - 4);
        var (x, y) = (Boss.X, Boss.Y + 0.5f * Boss.Def.Height);
        // Four ovals, one inside the other, form a glow around the bramble. It gets larger and brighter until the storm begins.
        for (var i = 4; i > 0; i--)
        {
            var radius = (160 + 140 * StormWarningProgress) * i / 4;
            layer.Oval(x, y, radius, 0.9f * radius, AuraColor.WithAlpha(0.06f + 0.1f * StormWarningProgress));
        }
        for (var i = 0; i < 14; i++)
        {
            // Each leaf moves in a spiral from the outside to the middle.
            var progress = Time.GetCycleProgress(cyclesPerSecond: 0.8f, offset: i / 14f);
            var angle = 2.4f * i + Time.GetAngle(radiansPerSecond: 2);
            var (sin, cos) = MathF.SinCos(angle);
            var distance = Lerp(420, 30, progress);
            PaintLeafSprite(layer, x + distance * cos, y + 0.7f * distance * sin, angle, size: 0.7f, (0.4f + 0.6f * StormWarningProgress) * progress);
        }
    }

    private void PaintStormLeaf(BossPaint painter, in Leaf leaf) =>
        PaintLeafSprite(painter.Actor(leaf.X, leaf.Y), leaf.X, leaf.Y + leaf.Z, leaf.Rotation, leaf.Size,
            Math.Clamp(leaf.AgeSeconds / 0.08f, 0, 1) * Math.Clamp(1 - (leaf.AgeSeconds - 1.5f) * 2, 0, 1));

    private void PaintLeafSprite(BossPaint.Layer layer, float x, float y, float rotation, float size, float alpha) =>
        layer.Sprite(leafSprite, x, y, LeafWidthPx * size, Color.White.WithAlpha(alpha), rotation, anchorY: 0.5f);
}
