using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Bosses.Penguin;

// The ring of crystals, the storm around it, and the ice that closes it.
public sealed partial class PenguinBrain
{
    private const int Rim = 40;

    /// <summary>Clear of the crystals that stand on the ring.</summary>
    private const float AboveRing = 140;

    private static readonly Color StormFill = BossPaint.Rgba(150, 185, 215, 0.2f), StormInk = new(0.96f, 0.99f, 1),
        Glow = BossPaint.Rgba(180, 255, 170, 0.35f), SafeFill = SafeColor.WithAlpha(0.26f), SafeEdge = C("#b8f0a0ee"),
        IceRim = BossPaint.Rgba(170, 215, 245, 0.75f), IceMiddle = BossPaint.Rgba(225, 245, 255, 0.85f), SafeInk = C("#e6ffe0"),
        EscapeInk = new(1, 0.93f, 0.78f);

    private void PaintRing(BossPaint.Layer layer)
    {
        var (x, y) = (RingCenter.X, RingCenter.Y);
        if (B.State == "prisonSafe")
        {
            ClipOn(layer);
            if (stormed < StormFree)
                Storm.Fill(layer, Red.WithAlpha(MathF.Min(stormed / 0.4f, 1) * (0.44f + 0.08f * Time.GetWave(18))));
            else PaintStorm(layer);
            ClipOff(layer);
            layer.StrokeZone(x, y, RingR, 22, Glow);
        }
        var (escapes, freezes) = (B.State == "prisonEscape", B.State == "prisonBlast");
        var fill = freezes ? Red.WithAlpha(0.3f) : escapes ? Red.WithAlpha(0.28f - 0.18f * B.T / EscapeTime) : SafeFill;
        Circle.Fill(layer, fill);
        Circle.Outline(layer, 5.5f, escapes || freezes ? LeapEdge : SafeEdge);
        if (freezes) PaintFreezing(layer);
    }

    private void PaintWords(BossPaint.Layer layer)
    {
        // Below the ring lies the stick.
        var (x, y) = (RingCenter.X, RingCenter.Y + GroundYScale * RingR + AboveRing);
        if (B.State == "prisonSafe") DrawTextInView(layer, Loc.Get("bossfx_penguin_safe"), x, y, 44, SafeInk);
        if (B.State != "prisonEscape") return;
        var ink = EscapeInk.WithAlpha(0.75f + 0.25f * Time.GetWave(10));
        DrawTextInView(layer, EscapeText((int)MathF.Ceiling(B.T)), x, y, 44, ink);
    }

    private void PaintStorm(BossPaint.Layer layer)
    {
        // On blue ice a pale red would look grey.
        Storm.Fill(layer, Red.WithAlpha(0.55f));
        Storm.Fill(layer, StormFill);
        Span<Vector2> streak = stackalloc Vector2[9];
        for (var i = 0; i < 14; i++)
        {
            var x = Lerp(FloorArea.Left - 300, FloorArea.Right + 100, Time.GetCycleProgress(0.55f, 0.29f * i));
            var y = Lerp(FloorArea.Bottom - 80, FloorArea.Top + 80, GetFraction(0.611f * i));
            // An arch that ends where it meets the circle, or begins behind it.
            var n = 0;
            for (var j = 0; j < streak.Length; j++)
            {
                var f = j / 8f;
                var p = new Vector2(x + 260 * f, y - MathF.Sin(MathF.PI * f) * (30 * Time.GetWave(2, i) - 40) - 10 * f);
                if (Flat(p, RingCenter) >= RingR + 20) streak[n++] = p;
                else if (n >= 2) break;
                else n = 0;
            }
            layer.Polyline(streak[..n], 10 + 6 * (i % 3), StormInk.WithAlpha(0.22f + 0.2f * Time.GetWave(3, i)));
        }
        for (var i = 0; i < 70; i++)
        {
            var x = Lerp(FloorArea.Left - 100, FloorArea.Right + 100, Time.GetCycleProgress(0.9f + 0.15f * (i % 5), 0.137f * i));
            var y = Lerp(FloorArea.Bottom, FloorArea.Top, GetFraction(0.379f * i));
            var r = 2.5f + i % 4;
            if (Flat(new Vector2(x, y), RingCenter) >= RingR) layer.Oval(x, y, r, r, Color.White.WithAlpha(0.85f));
        }
    }

    /// <summary>From the crystals to the middle.</summary>
    private void PaintFreezing(BossPaint.Layer layer)
    {
        var (x, y) = (RingCenter.X, RingCenter.Y);
        var inner = RingR * (1 - MathF.Min((FreezeTime - B.T) / 0.45f, 1));
        for (var i = 0; i < Rim; i++)
        {
            float a = MathF.Tau * i / Rim, b = MathF.Tau * (i + 1) / Rim;
            layer.QuadG(GetPointAt(x, y, a, RingR), GetPointAt(x, y, b, RingR), GetPointAt(x, y, b, inner), GetPointAt(x, y, a, inner),
                IceRim, IceRim, IceMiddle, IceMiddle);
        }
        var crack = MathF.Max(inner, 33);
        for (var i = 0; i < 16; i++)
        {
            var a = 0.2f + MathF.Tau * i / 16;
            layer.Polyline([GetPointAt(x, y, a, RingR), GetPointAt(x, y, a + 0.12f, (crack + RingR) / 2), GetPointAt(x, y, a - 0.05f, crack)], 3,
                Color.White.WithAlpha(0.75f));
        }
    }
}
