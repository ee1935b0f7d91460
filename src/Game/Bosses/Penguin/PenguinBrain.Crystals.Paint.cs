using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Bosses.Penguin;

// Crystals that float in their ring, bound by light.
public sealed partial class PenguinBrain
{
    private const float CrystalHigh = 132, CrystalWide = 76, FlashTint = 0.6f;

    private static readonly Color CrystalShadow = C("#0000002e"), Crack = C("#2b4f74"), PipFull = C("#8fd6ff"),
        PipSpent = C("#00000044"), RedGlow = BossPaint.Rgba(255, 90, 80, 1), PaleGlow = BossPaint.Rgba(220, 245, 255, 1),
        RedBeam = BossPaint.Rgba(255, 120, 110, 0.35f),
        PaleBeam = BossPaint.Rgba(150, 215, 255, 0.38f), RedSpark = BossPaint.Rgba(255, 200, 190, 0.9f),
        PaleSpark = BossPaint.Rgba(235, 250, 255, 0.95f);

    /// <summary>One more for each blow, in parts of the crystal from the middle of its foot.</summary>
    private static readonly Vector2[][] Cracks =
    [
        [new(0, 0.5f), new(-0.18f, 0.38f), new(-0.1f, 0.28f)], [new(0, 0.5f), new(0.2f, 0.6f), new(0.12f, 0.74f)],
        [new(0, 0.5f), new(-0.16f, 0.66f), new(-0.24f, 0.8f)], [new(0, 0.5f), new(0.22f, 0.4f), new(0.3f, 0.3f)],
        [new(0, 0.5f), new(0.04f, 0.2f), new(-0.06f, 0.1f)],
    ];

    private readonly Sprite? crystalArt = Art("Boss/Penguin/prison-crystal"), redArt = Art("Boss/Penguin/prison-crystal-red"),
        sparkleArt = Art("Boss/Penguin/prison-sparkle");

    private (int Sec, string Text) escape;

    /// <summary>Put together once a second.</summary>
    private string EscapeText(int sec)
    {
        if (escape.Sec != sec) escape = (sec, Loc.Get("bossfx_penguin_escape", sec));
        return escape.Text;
    }

    private void PaintCrystals(BossPaint painter)
    {
        var freezes = B.State == "prisonBlast";
        for (var i = 0; i < crystals.Count && !freezes; i++)
        {
            var (a, b) = (crystals[i], crystals[(i + 1) % crystals.Count]);
            if (a is { Up: >= 1, Broke: false } && b is { Up: >= 1, Broke: false }) PaintLink(painter, a, b, i);
        }
        foreach (var crystal in crystals)
        {
            if (crystal is { Up: > 0, Broke: false }) PaintCrystal(painter.Actor(crystal.At.X, crystal.At.Y), crystal);
            if (freezes) PaintFrostOf(painter, crystal);
        }
    }

    private float Bob(Crystal crystal) => 6 * Time.GetWave(2.4f, 3 * crystal.Angle);

    private void PaintLink(BossPaint painter, Crystal from, Crystal to, int number)
    {
        var layer = painter.Actor((from.At.X + to.At.X) / 2, MathF.Min(from.At.Y, to.At.Y) - 1);
        Vector2 a = from.At + new Vector2(0, 64 + Bob(from)), b = to.At + new Vector2(0, 64 + Bob(to));
        var red = from.Red && to.Red;
        layer.Line(a.X, a.Y, b.X, b.Y, 22, red ? RedBeam : PaleBeam);
        var side = Vector2.Normalize(new Vector2(a.Y - b.Y, b.X - a.X));
        Span<Vector2> spark = stackalloc Vector2[9];
        for (var i = 0; i < spark.Length; i++)
        {
            var f = i / 8f;
            spark[i] = Vector2.Lerp(a, b, f) + side * 4 * MathF.Sin(MathF.PI * f) * Time.GetWave(6, MathF.Tau * f + number);
        }
        layer.Polyline(spark, 5 + 1.2f * Time.GetWave(9, number), red ? RedSpark : PaleSpark);
        for (var i = 0; i < 3; i++)
        {
            var f = Time.GetCycleProgress(0.7f, 0.13f * number + i / 3f);
            var (p, s) = (Vector2.Lerp(a, b, f), MathF.Sin(MathF.PI * f));
            layer.Sprite(sparkleArt, p.X, p.Y, 22 + 8 * s, Color.White.WithAlpha(s), anchorY: 0.5f);
        }
    }

    private void PaintCrystal(BossPaint.Layer layer, Crystal crystal)
    {
        layer.Oval(crystal.At.X, crystal.At.Y, 34, 13, CrystalShadow);
        var x = crystal.At.X + 4 * crystal.Flash * Time.GetWave(80);
        var y = crystal.At.Y + 18 + Bob(crystal);
        var (wide, high) = (CrystalWide * crystal.Up, CrystalHigh * crystal.Up);
        var pulse = 0.5f + 0.5f * Time.GetWave(crystal.Red ? 5 : 8);
        var glow = crystal.Red ? RedGlow.WithAlpha(0.35f + 0.25f * pulse) : PaleGlow.WithAlpha(0.3f + 0.35f * pulse);
        layer.RadialOval(x, y + high / 2, 0.75f * high, 0.75f * high, glow, Color.White.WithAlpha(0));
        var bright = 1 + FlashTint * crystal.Flash;
        layer.Sprite(crystal.Red ? redArt : crystalArt, x, y, wide, new Color(bright, bright, bright));
        if (crystal.Red) return;
        Span<Vector2> crack = stackalloc Vector2[3];
        for (var i = 0; i < CrystalHp - crystal.Hp; i++)
        {
            for (var j = 0; j < crack.Length; j++) crack[j] = new Vector2(x, y) + Cracks[i][j] * new Vector2(wide, high);
            layer.Polyline(crack, 3, Crack);
        }
        for (var i = 0; i < CrystalHp && B.State == "prisonEscape"; i++)
            layer.Oval(x - 32 + 16 * i, y + high + 16, 5.5f, 5.5f, i < crystal.Hp ? PipFull : PipSpent);
    }

    /// <summary>Cold that swirls into the middle.</summary>
    private void PaintFrostOf(BossPaint painter, Crystal crystal)
    {
        var from = crystal.At + new Vector2(0, 64);
        var to = RingCenter + new Vector2(0, 30);
        var way = RingCenter - from;
        var side = new Vector2(-way.Y, way.X) / MathF.Max(way.Length(), 1);
        for (var i = 0; i < 9; i++)
        {
            var f = Time.GetCycleProgress(1.6f, i / 9f);
            var p = Vector2.Lerp(from, to, f) + side * (1 - f) * 34 * MathF.Sin(3 * MathF.PI * f + crystal.Angle);
            var r = 5 + 4 * (1 - f);
            painter.Actor(p.X, Lerp(crystal.At.Y, RingCenter.Y, f))
                .Oval(p.X, p.Y, r, r, Color.White.WithAlpha(0.9f * MathF.Sin(MathF.PI * f)));
        }
    }
}
