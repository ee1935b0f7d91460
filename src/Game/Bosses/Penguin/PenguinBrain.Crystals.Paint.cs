using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Bosses.Penguin;

// Paints the crystals of the prison and the beams of light between them.
public sealed partial class PenguinBrain
{
    private const float CrystalHeightPx = 132, CrystalWidthPx = 76, CrystalMiddleAboveGroundPx = 64;
    private const float CrystalHitFlashBrightness = 0.6f;

    private static readonly Color CrystalShadowColor = C("#0000002e"), CrackColor = C("#2b4f74"), HpLeftColor = C("#8fd6ff"),
        HpLostColor = C("#00000044"), RedGlowColor = BossPaint.Rgba(255, 90, 80, 1), PaleGlowColor = BossPaint.Rgba(220, 245, 255, 1),
        RedBeamColor = BossPaint.Rgba(255, 120, 110, 0.35f), PaleBeamColor = BossPaint.Rgba(150, 215, 255, 0.38f),
        RedSparkColor = BossPaint.Rgba(255, 200, 190, 0.9f), PaleSparkColor = BossPaint.Rgba(235, 250, 255, 0.95f);

    /// <summary>Cracks in a crystal. Each hit adds one. Positions are shares of the crystal's size, from the middle of its lower edge.</summary>
    private static readonly Vector2[][] CrackShapes =
    [
        [new(0, 0.5f), new(-0.18f, 0.38f), new(-0.1f, 0.28f)], [new(0, 0.5f), new(0.2f, 0.6f), new(0.12f, 0.74f)],
        [new(0, 0.5f), new(-0.16f, 0.66f), new(-0.24f, 0.8f)], [new(0, 0.5f), new(0.22f, 0.4f), new(0.3f, 0.3f)],
        [new(0, 0.5f), new(0.04f, 0.2f), new(-0.06f, 0.1f)],
    ];

    private readonly Sprite? crystalSprite = FindSprite("Boss/Penguin/prison-crystal"),
        redCrystalSprite = FindSprite("Boss/Penguin/prison-crystal-red"), sparkleSprite = FindSprite("Boss/Penguin/prison-sparkle");

    private (int Seconds, string Text) escapeText;

    /// <summary>Returns the text with the remaining seconds. It is created only once a second, to avoid garbage.</summary>
    private string GetPrisonEscapeText(int seconds)
    {
        if (escapeText.Seconds != seconds) escapeText = (seconds, Loc.Get("bossfx_penguin_escape", seconds));
        return escapeText.Text;
    }

    private void PaintCrystals(BossPaint painter)
    {
        var isFreezing = Boss.State == "prisonBlast";
        if (!isFreezing) PaintCrystalBeams(painter);
        foreach (var crystal in crystals)
        {
            if (crystal is { RiseProgress: > 0, IsBroken: false }) PaintCrystal(painter.Actor(crystal.Position.X, crystal.Position.Y), crystal);
            if (isFreezing) PaintCrystalFrost(painter, crystal);
        }
    }

    private void PaintCrystalBeams(BossPaint painter)
    {
        for (var i = 0; i < crystals.Count; i++)
        {
            var (crystal, next) = (crystals[i], crystals[(i + 1) % crystals.Count]);
            if (crystal is { RiseProgress: >= 1, IsBroken: false } && next is { RiseProgress: >= 1, IsBroken: false }) PaintBeam(painter, crystal, next, i);
        }
    }

    private float GetHoverHeightPx(Crystal crystal) => 6 * Time.GetWave(radiansPerSecond: 2.4f, 3 * crystal.AngleFromRingCenter);

    private void PaintBeam(BossPaint painter, Crystal from, Crystal to, int index)
    {
        // What is farther down on the screen covers what is above it. One pixel below the lower crystal, the beam covers both.
        var layer = painter.Actor((from.Position.X + to.Position.X) / 2, MathF.Min(from.Position.Y, to.Position.Y) - 1);
        var start = from.Position + new Vector2(0, CrystalMiddleAboveGroundPx + GetHoverHeightPx(from));
        var end = to.Position + new Vector2(0, CrystalMiddleAboveGroundPx + GetHoverHeightPx(to));
        // Crystals that the hero can't break are red, and so are the beams between them.
        var isRed = from.IsUnbreakable && to.IsUnbreakable;
        layer.Line(start.X, start.Y, end.X, end.Y, 22, isRed ? RedBeamColor : PaleBeamColor);

        // A thin bright line swings inside of the beam.
        var side = Vector2.Normalize(new Vector2(start.Y - end.Y, end.X - start.X));
        Span<Vector2> line = stackalloc Vector2[9];
        for (var i = 0; i < line.Length; i++)
        {
            var share = i / 8f;
            line[i] = Vector2.Lerp(start, end, share) + side * 4 * MathF.Sin(MathF.PI * share) * Time.GetWave(radiansPerSecond: 6, MathF.Tau * share + index);
        }
        layer.Polyline(line, 5 + 1.2f * Time.GetWave(radiansPerSecond: 9, index), isRed ? RedSparkColor : PaleSparkColor);

        // Sparkles move along the beam. They are largest in its middle.
        for (var i = 0; i < 3; i++)
        {
            var progress = Time.GetCycleProgress(cyclesPerSecond: 0.7f, offset: 0.13f * index + i / 3f);
            var (at, strength) = (Vector2.Lerp(start, end, progress), MathF.Sin(MathF.PI * progress));
            layer.Sprite(sparkleSprite, at.X, at.Y, 22 + 8 * strength, Color.White.WithAlpha(strength), anchorY: 0.5f);
        }
    }

    private void PaintCrystal(BossPaint.Layer layer, Crystal crystal)
    {
        layer.Oval(crystal.Position.X, crystal.Position.Y, 34, 13, CrystalShadowColor);
        var x = crystal.Position.X + 4 * crystal.HitFlashStrength * Time.GetWave(radiansPerSecond: 80);
        var y = crystal.Position.Y + 18 + GetHoverHeightPx(crystal);
        var (width, height) = (CrystalWidthPx * crystal.RiseProgress, CrystalHeightPx * crystal.RiseProgress);
        var pulse = 0.5f + 0.5f * Time.GetWave(crystal.IsUnbreakable ? 5 : 8);
        var glow = crystal.IsUnbreakable ? RedGlowColor.WithAlpha(0.35f + 0.25f * pulse) : PaleGlowColor.WithAlpha(0.3f + 0.35f * pulse);
        layer.RadialOval(x, y + height / 2, 0.75f * height, 0.75f * height, glow, Color.White.WithAlpha(0));
        var brightness = 1 + CrystalHitFlashBrightness * crystal.HitFlashStrength;
        layer.Sprite(crystal.IsUnbreakable ? redCrystalSprite : crystalSprite, x, y, width, new Color(brightness, brightness, brightness));
        if (crystal.IsUnbreakable) return;
        PaintCracks(layer, crystal, new Vector2(x, y), new Vector2(width, height));
        // While the hero can break the crystal, dots above it show how many hits it still needs.
        if (Boss.State != "prisonEscape") return;
        for (var i = 0; i < CrystalHp; i++)
            layer.Oval(x - 32 + 16 * i, y + height + 16, 5.5f, 5.5f, i < crystal.Hp ? HpLeftColor : HpLostColor);
    }

    private static void PaintCracks(BossPaint.Layer layer, Crystal crystal, Vector2 middleOfLowerEdge, Vector2 size)
    {
        Span<Vector2> crack = stackalloc Vector2[3];
        for (var i = 0; i < CrystalHp - crystal.Hp; i++)
        {
            for (var j = 0; j < crack.Length; j++) crack[j] = middleOfLowerEdge + CrackShapes[i][j] * size;
            layer.Polyline(crack, 3, CrackColor);
        }
    }

    private void PaintCrystalFrost(BossPaint painter, Crystal crystal)
    {
        // The crystals stand in a ring and freeze everything in it. From each crystal, nine flakes fly to the middle of the ring in a wavy line.
        const int FlakeCount = 9;
        const float HeightAboveRingCenter = 30, WaveWidth = 34;
        var start = crystal.Position + new Vector2(0, CrystalMiddleAboveGroundPx);
        var end = RingCenter + new Vector2(0, HeightAboveRingCenter);
        var wayToRingCenter = RingCenter - start;
        var sideways = new Vector2(-wayToRingCenter.Y, wayToRingCenter.X) / MathF.Max(wayToRingCenter.Length(), 1);
        for (var i = 0; i < FlakeCount; i++)
        {
            var progress = Time.GetCycleProgress(cyclesPerSecond: 1.6f, offset: i / (float)FlakeCount);
            var at = Vector2.Lerp(start, end, progress)
                + sideways * (1 - progress) * WaveWidth * MathF.Sin(3 * MathF.PI * progress + crystal.AngleFromRingCenter);
            // The flake flies above this point of the ground. Figures that are farther down on the screen cover the flake.
            var groundY = Lerp(crystal.Position.Y, RingCenter.Y, progress);
            var radius = 5 + 4 * (1 - progress);
            var alpha = 0.9f * MathF.Sin(MathF.PI * progress);
            painter.Actor(at.X, groundY).Oval(at.X, at.Y, radius, radius, Color.White.WithAlpha(alpha));
        }
    }
}
