using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Story;

// What happens on the stage: bosses that topple or burst, rewards that drop and fly, flashes and jolts.
public abstract partial class BossStoryStage
{
    protected void Flash(float at)
    {
        if (t >= at && t < at + 0.2f) Shade(Color.White, 0.6f * (1 - (t - at) / 0.2f));
    }

    /// <summary>1 at its time, 0 when it is over.</summary>
    protected float Pulse(float at, float dur) => t >= at && t < at + dur ? 1 - (t - at) / dur : 0;

    /// <summary>Moves what is drawn after it.</summary>
    protected void Shake(float amount) => offset = new Vector2(amount * MathF.Sin(90 * t), 0.5f * amount * MathF.Cos(77 * t));

    /// <summary>A beaten boss: it trembles, whirls round in the last flash and topples onto its back.</summary>
    protected void DrawBoss(StageFigure? r, ref bool down, float x, float y, float size, float dieAt)
    {
        if (r == null) return;
        if (!down && t >= dieAt)
        {
            down = true;
            r.Player.Speed = 0;
        }
        if (!down)
        {
            var jit = t > dieAt - 0.5f ? MathF.Sin(70 * t) * (2 + 4 * Clamp((t - dieAt + 0.5f) * 2)) : 0;
            DrawRig(r, x + jit, y, size, !r.Mirrored);
            return;
        }
        var (d, e) = (t - dieAt, Ease((t - dieAt) / 0.35f));
        var hop = d is > 0.3f and < 0.5f ? -14 * MathF.Sin(MathF.PI * (d - 0.3f) / 0.2f) : 0;
        Ellipse(x + 0.28f * size * e, y + 4 + 0.1f * size * e, 0.45f * size, 24, Color.Black.WithAlpha(0.28f * e));
        DrawRig(r, x + 0.28f * size * e, y + 0.36f * size * e + hop, size, r.Mirrored, 0.25f * e, rot: 1.45f * e);
    }

    /// <summary>A boss that swells, reddens and bursts into smoke.</summary>
    protected void DrawBossPop(StageFigure? r, float x, float y, float size, float popAt)
    {
        if (r == null) return;
        if (t >= popAt)
        {
            Poof(x, y - 0.42f * size, size, popAt);
            return;
        }
        var k = Clamp((t - (popAt - 0.9f)) / 0.9f);
        var jit = k > 0 ? MathF.Sin(70 * t) * (1.5f + 7 * k * k) : 0;
        var swell = 0.02f * k * MathF.Sin(22 * t);
        r.Player.Speed = 1 + 1.5f * k;
        DrawRig(r, x + jit, y, size * (1 + 0.12f * k * k + swell), !r.Mirrored, 0.75f * k, tintTo: Hex("#ff4a3a"));
        if (k > 0.3f) Glow(x, y - 0.45f * size, 0.55f * size, 0.5f * size, Hex("#ff6a4a"), 0.35f * k);
    }

    /// <summary>A reward falls, bounces and shines.</summary>
    protected void DropItem(Sprite? s, float x, float y, float size, float at, float foot, int seed)
    {
        if (s == null || t < at) return;
        var a = t - at;
        var (k, b) = (Clamp(a / 0.3f), a - 0.3f);
        var top = y - 420 + 420 * k * k;
        var bounce = b > 0 ? 40 * MathF.Abs(MathF.Sin(12 * b)) * MathF.Max(0, 1 - 2.2f * b) : 0;
        var c = b > 0 && a < 0.42f ? 1 - 0.18f * MathF.Sin(MathF.PI * b / 0.12f) : 1;
        var (f, g) = (size / 200, Clamp(3 * b));
        if (g > 0) Glow(x, y - 70 * f, 210 * f, 170 * f, Hex("#ffe58a"), g * (0.42f + 0.05f * MathF.Sin(3 * t)));
        Ellipse(x, y + 4, 95 * f * k, 18 * f * k, Color.Black.WithAlpha(0.3f));
        Thing(s, x, top - bounce - c * size / 2 + size * foot, size, c);
        if (g > 0) Sparkles(14, seed, x, y - 40 * f, 120 * f, 200 * f, Hex("#ffe58a"));
    }

    /// <summary>Flies in an arc from where it lay.</summary>
    protected void FlyTo(Sprite? s, float x0, float y0, float x1, float y1, float size, float at, float dur, float rot = 0)
    {
        var e = Ease((t - at) / dur);
        Thing(s, x0 + (x1 - x0) * e, y0 + (y1 - y0) * e - 140 * MathF.Sin(MathF.PI * e), size, 1, e * rot);
    }

    /// <summary>A picture within a square, in its own shape.</summary>
    private void Thing(Sprite? s, float x, float y, float size, float squash, float rot = 0)
    {
        if (s == null) return;
        var shape = s.Size / MathF.Max(s.Size.X, s.Size.Y) * size;
        Quad(s, x, y + (size - shape.Y) / 2 * squash, shape.X / squash, shape.Y * squash, Color.White, rot: rot);
    }

    private void Poof(float cx, float cy, float size, float at)
    {
        var a = t - at;
        if (a is < 0 or > 0.9f) return;
        var (e, b) = (Ease(a / 0.45f), a / 0.9f);
        Ellipse(cx, cy, (0.15f + 0.3f * e) * size, (0.12f + 0.24f * e) * size, new Color(1, 0.9f, 0.8f, 0.22f * (1 - b)));
        Glow(cx, cy, 0.55f * size, 0.45f * size, Hex("#ffb070"), 0.55f * (1 - b));
        var g = Rnd((int)MathF.Round(cx));
        var smoke = Color.Lerp(Hex("#ffe2c4"), Hex("#9a8a9a"), b).WithAlpha(0.9f * (1 - b * b));
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / 10 + 0.4f * g.Next());
            var far = e * (0.12f + 0.26f * g.Next()) * size;
            var r = (1 - 0.6f * b) * (0.045f + 0.035f * g.Next()) * size;
            Ellipse(cx + cos * far, cy + 0.8f * sin * far - 60 * a, r, r, smoke);
        }
        Sparkles(14, (int)MathF.Round(cy), cx, cy, 0.5f * size * e + 20, 0.4f * size * e + 20, Hex("#ffd27a"));
    }
}
