using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Hero;

namespace Lampwarren.Game.Bosses;

// Paints the fight, from the beginning in each frame.
public sealed partial class BossCore
{
    /// <summary>The ring around the boss's feet appears when less than this is missing until the hero's attacks reach the boss.</summary>
    private const float NearGap = 227;

    private static readonly Color RingColor = BossPaint.C("#e8d6b8"), InReach = BossPaint.C("#ffe07aee"),
        OutOfReach = BossPaint.C("#ffffffcc"), SleepRim = BossPaint.C("#2a1e14"), SleepInk = BossPaint.C("#e8f0ff"),
        SlowRim = BossPaint.C("#3a2030"), SlowInk = BossPaint.C("#7cc354");

    private void PaintFrame()
    {
        Paint.BeginFrame();
        if (!HeroOff)
        {
            Brain.Under(Paint.Floor);
            Brain.Floor(Paint.Floor);
        }
        foreach (var (at, age) in rings)
        {
            var r = Def.Foot * (1 + 1.4f * age);
            Paint.Floor.StrokeOval(at.X, at.Y, r.X, r.Y, 10, RingColor.Fade((1 - 2 * age) * 0.6f));
        }
        PaintReach(Paint.Floor);
        PlaceBody();
        Brain.OverBoss(Paint.Over);
        Brain.Actors(Paint);
        foreach (var one in fx) PaintFx(one);
        if (Asleep) PaintSleep(Paint.Over);
        if (!HeroOff)
        {
            if (HeroSlowed) PaintSlowed(Paint.Over);
            Brain.Over(Paint.Over);
        }
        Paint.EndFrame();
    }

    /// <summary>Paints a ring around the boss's feet. It turns gold when the hero's attacks reach the boss.</summary>
    private void PaintReach(BossPaint.Layer layer)
    {
        if (HeroOff || Over || WakeT > 0 || State is "dead" or "roar" || hero == null || field?.HeroHealth is { IsDown: true } ||
            Brain.Ghost()) return;
        var gap = FromHero() - (hero.Object.Get<HeroOverhead>()?.Reach ?? 100) - Def.Foot.X;
        if (gap >= NearGap) return;
        layer.StrokeOval(X, Y, Def.Foot.X, Def.Foot.Y, 5,
            gap < 0 ? InReach : OutOfReach.Fade(Math.Clamp(1 - gap / NearGap, 0.2f, 0.75f)), 16, 13, Time.GetWrappedDistance(32, 16 + 13));
    }

    private void PaintFx(in Fx one)
    {
        switch (one.Kind)
        {
            case FxKind.Smoke:
                var frame = Math.Min((int)(12 * one.Age), 11);
                if (Art == null || frame >= Art.Smoke.Count) break;
                var w = one.Size * (0.8f + 0.5f * one.Age);
                Paint.Actor(one.X, one.Y).Sprite(Art.Smoke[frame], one.X, one.Y + 0.3f * w, w,
                    Def.Smoke.Fade((1 - 0.5f * one.Age) * 0.85f), ay: 0.5f);
                break;
            case FxKind.Chip:
                PaintChip(Paint.Actor(one.X, one.Y), one);
                break;
            case FxKind.Dust:
                Paint.Actor(one.X, one.Y + 4).Sprite(Art?.Dust, one.X, one.Y, one.Size * (1 + 0.5f * one.Age),
                    Color.White.WithAlpha(1 - one.Age));
                break;
            default:
                Paint.Over.Sprite(Art?.Hit, one.X, one.Y, one.Size * (0.6f + 0.8f * one.Age),
                    Color.White.WithAlpha(1 - one.Age), ay: 0.5f);
                break;
        }
    }

    private void PaintChip(BossPaint.Layer layer, in Fx one)
    {
        var alpha = MathF.Min(4 * (one.Life - one.T), 1);
        var (sin, cos) = MathF.SinCos(one.Rot);
        var (x, y, s) = (one.X, one.Y + one.Z, one.Size);
        ReadOnlySpan<Vector2> edge = [P(-1, -0.4f), P(-0.2f, -1), P(1, -0.2f), P(0.4f, 0.8f), P(-0.7f, 0.6f)];
        layer.Poly(edge, Def.Chip0.Fade(alpha));
        layer.Polyline(edge, 3.2f, Def.Chip1.Fade(alpha), closed: true);

        Vector2 P(float a, float b) => new(x + s * (a * cos - b * sin), y + s * (a * sin + b * cos));
    }

    /// <summary>Paints three letters Z that rise from the head of a sleeping boss.</summary>
    private void PaintSleep(BossPaint.Layer layer)
    {
        for (var i = 0; i < 3; i++)
        {
            var h = Time.GetCycleProgress(0.45f, i / 3f);
            var w = MathF.Sin(6 * h + i);
            float x = X + 49 + 65 * h + 10 * w, y = Y - Def.DrawDY + 0.95f * Def.Height + 114 * h, s = 29 + 26 * h;
            var alpha = MathF.Sin(MathF.PI * h);
            ReadOnlySpan<Vector2> z =
                [new(x - 0.31f * s, y + 0.7f * s), new(x + 0.31f * s, y + 0.7f * s), new(x - 0.31f * s, y), new(x + 0.31f * s, y)];
            layer.Polyline(z, 0.26f * s, SleepRim.Fade(alpha));
            layer.Polyline(z, 0.13f * s, SleepInk.Fade(alpha));
        }
    }

    /// <summary>Paints two arrows that sink above the head of a slowed hero.</summary>
    private void PaintSlowed(BossPaint.Layer layer)
    {
        for (var i = 0; i < 2; i++)
        {
            var g = HeroY + 167 + 15 * i + 3 * Time.GetWave(-6);
            ReadOnlySpan<Vector2> arrow = [new(HeroX - 13, g), new(HeroX, g - 10), new(HeroX + 13, g)];
            layer.Polyline(arrow, 8, SlowRim);
            layer.Polyline(arrow, 4.2f, SlowInk);
        }
    }
}
