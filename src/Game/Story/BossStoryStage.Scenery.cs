using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Pets;

namespace Lampwarren.Game.Story;

// Places that the stories share.
public abstract partial class BossStoryStage
{
    private const float BallX = 278, BallY = 736, BallR = 140;

    protected static readonly Color Purple = new(0.7f, 0.42f, 1);

    private static readonly float[] RowX = [120, 250, 380, 510, 640];
    private static readonly string[] Watching = ["crowd0", "crowd1", "crowd2", "crowd3", "crowd4"];
    private static readonly string[] Pets = ["sprout", "carrot", "sandwing", "thorn", "frostcrown", "horn"];

    /// <summary>The floor of the lair, and its far wall.</summary>
    protected void FloorBg(bool wall = true) => FloorBg(lair, wall);

    /// <summary>The great hall, and the cats' crystal ball that shows the cave.</summary>
    /// <param name="dust">How dusty the ball is; a cloth wipes it clean.</param>
    protected void Hall(float dust = 0)
    {
        Temple(0.1f);
        Shade(Hex("#120a20"), 0.25f);
        CrystalBall(dust);
        if (dust is <= 0 or >= 1) return;
        var a = 600 * t % 336;
        Ellipse(194 + 168 - MathF.Abs(a - 168), 716, 40, 30, Hex("#d8cfe6"));
    }

    /// <summary>Five cats in a row before the ball.</summary>
    protected void Viewers(float y, float size, float hop, float speed, Mood? mood = null, float waving = 0)
    {
        for (var i = 0; i < Watching.Length; i++)
            Npc(Watching[i], RowX[i] + 28, y, size, bob: -hop * MathF.Abs(MathF.Sin(1.3f * i + speed * t)), mood: mood, waving: waving);
    }

    /// <summary>Supper by the fire.</summary>
    protected void CampNight()
    {
        FloorBg("camp", true);
        Shade(Hex("#0a0614"), 0.3f);
        var warm = 0.5f + 0.06f * MathF.Sin(9 * t) + 0.04f * MathF.Sin(23 * t);
        Quad(Game.Art.Sprites.FxSprites.SoftGlow, 355, 1086, 640, 640, new Color(1, 0.75f, 0.4f, 0.55f * warm), additive: true);
        Npc("crowd1", 228, 1086, 250, flip: true, dark: 0.2f, mood: Mood.Glad);
        Npc("crowd4", 498, 1086, 250, dark: 0.2f, mood: Mood.Glad);
        Img(Art("story-big-campfire"), 355, 1176);
        Img(Art(Flames[(int)MathF.Floor(9 * t) % Flames.Length]), 355, 1140);
        Npc("sword", 148, 1206, 330, flip: true, mood: t > 4 ? Mood.Proud : Mood.Calm);
        Hero(588, 1206, 380, mood: t > 4 ? Mood.Glad : null);
    }

    /// <summary>The roof of the hot cave; it cracks open as <paramref name="k"/> goes to 1.</summary>
    protected void Ceiling(float k)
    {
        for (var i = 0; i < 3; i++) Quad(Art("story-roof"), 28 + 231.333f * (i + 0.5f), 211.5f, 231.833f, 231, Color.White);
        VGradTop(28, 96, 694, 120, Hex("#0a040899"));
        for (var i = 0; i < 6; i++)
        {
            var x = 28 + 115.667f * (i + 0.5f);
            Quad(Art(Fronts[i % 3]), x, 371.279f, 116.167f, 88.557f, Color.White);
            Quad(Art(Seams[i % 3]), x, 371.279f, 116.167f, 88.557f, Hex("#de474d").WithAlpha(0.5f + 0.15f * MathF.Sin(1.7f * i + 2.2f * t)), additive: true);
        }
        VGradTop(28, 415.557f, 694, 70, Hex("#000000a0"));
        if (k > 0) Cracks(k);
    }

    /// <summary>Motes that sink from the crack.</summary>
    protected void Falling(int n, int seed, float k)
    {
        var g = Rnd(seed);
        for (; n > 0; n--)
        {
            float r1 = g.Next(), r2 = g.Next(), r3 = g.Next(), r4 = g.Next();
            var way = ((120 + 160 * r2) * t + 800 * r4) % 800;
            var size = 4 + 5 * r3;
            Rect(375 + 320 * (r1 - 0.5f), 386 + way, size, size, Hex("#d6a8ff").WithAlpha(0.9f * k * (1 - way / 800)));
        }
    }

    /// <summary>A hole full of stars. Somebody looks out of it.</summary>
    protected void Hole()
    {
        Rect(PX, PY, PW, PH, Hex("#1c0f0c"));
        VGrad(PX, 796, PW, 430, Hex("#1c0f0c"), Hex("#3a1a14"));
        Ellipse(375, 576, 330, 260, Hex("#120806"));
        Glow(375, 566, 380, 320, Purple, 0.45f + 0.05f * MathF.Sin(2 * t));
        Ellipse(375, 566, 290, 220, Hex("#1a0b33"));
        Glow(435, 526, 220, 160, Hex("#ff7ad9"), 0.18f);
        Glow(295, 616, 200, 140, Hex("#5fb8ff"), 0.16f);
        var g = Rnd(19);
        for (var i = 0; i < 46; i++)
        {
            float turn = MathF.Tau * g.Next(), far = MathF.Sqrt(g.Next()), s = 2 + 4 * g.Next(), beat = 1.5f + 2 * g.Next();
            Rect(375 + 270 * far * MathF.Cos(turn), 566 + 200 * far * MathF.Sin(turn), s, s,
                Color.White.WithAlpha(0.4f + 0.6f * MathF.Abs(MathF.Sin(beat * t + i))));
        }
        Constellation(Clamp((t - 3) / 2));
        Sparkles(10, 23, 375, 566, 240, 180, Hex("#e8d4ff"));
        Falling(16, 41, 1);
        var e = Ease((t - 0.4f) / 0.8f);
        if (e <= 0) return;
        var y = 516 + 3 * MathF.Sin(1.3f * t);
        var open = t > 1.9f && (t - 1.9f) % 2.2f < 0.14f ? 0.1f : 1;
        foreach (var x in (ReadOnlySpan<float>)[415, 475])
        {
            Glow(x, y, 60, 46, Hex("#ffd86a"), 0.5f * e);
            Ellipse(x, y, 16, 11 * e * open, Hex("#fff3b0").WithAlpha(e));
            if (open > 0.5f) Ellipse(x, y + 4, 6, 6 * e, Hex("#2a1640").WithAlpha(e));
        }
    }

    /// <summary>Everybody who came along.</summary>
    protected void Companions(float y, float dot)
    {
        for (var i = 0; i < Pets.Length; i++)
        {
            if (PixelPets.FrameFor(Pets[i], 99, false, default, new Instant(t), i) is not { } frame) continue;
            float x = 103 + 125 * (i / 2) + 62 * (i % 2), foot = y + 90 * (i % 2), wide = dot * PixelPets.Width(Pets[i]);
            Ellipse(x, foot + 2, 0.38f * wide, 0.12f * wide, Color.Black.WithAlpha(0.3f));
            var (w, h) = (dot * frame.Area.Width, dot * frame.Area.Height);
            var lift = (PixelPets.Floats(Pets[i]) ? 3 * dot : 0) + 6 * MathF.Abs(MathF.Sin(5 * t + i));
            Quad(frame, x, foot - lift + 6 * dot - h / 2, w, h, Color.White);
        }
    }

    private static readonly string[] Flames = [.. Enumerable.Range(0, 6).Select(i => "comic-fire/" + i)];
    private static readonly string[] Fronts = ["story-roof-front-0", "story-roof-front-1", "story-roof-front-2"];
    private static readonly string[] Seams = ["story-roof-glow-0", "story-roof-glow-1", "story-roof-glow-2"];

    /// <summary>The great lamp, drawn in stars: where its light went.</summary>
    private static readonly Vector2[] Lamp =
        [new(-48, -52), new(-20, -36), new(20, -36), new(48, -52), new(46, 8), new(22, 36), new(0, 56), new(-22, 36), new(-46, 8)];

    private void Constellation(float k)
    {
        var centre = new Vector2(265, 600);
        for (var i = 0; i < Lamp.Length && k > 0; i++)
        {
            var (from, to) = (centre + Lamp[i], centre + Lamp[(i + 1) % Lamp.Length]);
            Line(from, Vector2.Lerp(from, to, Clamp(k * Lamp.Length - i)), 2, Hex("#a9c4ff").WithAlpha(0.6f));
            Ellipse(from.X, from.Y, 4, 4, Hex("#fff3d0").WithAlpha(Clamp(k * Lamp.Length - i)));
        }
        Glow(centre.X, centre.Y, 46, 46, Hex("#ffd86a"), 0.7f * k);
    }

    private void FloorBg(string place, bool wall)
    {
        if (Art("story-floor-" + place) is { } tile)
        {
            for (var r = 0; r < 8; r++)
                for (var c = 0; c < 5; c++) Quad(tile, 28 + 138.8f * (c + 0.5f), 96 + 141.25f * (r + 0.5f), 139.3f, 141.75f, Color.White);
            VGradTop(PX, PY, PW, 520, Hex("#0d1a12").WithAlpha(place == "camp" ? 0.75f : 0.55f));
        }
        else Rect(PX, PY, PW, PH, Hex("#2c4a38"));
        // The far wall goes along with every flash and shake.
        if (wall && Art("comic-lair-" + place) is { } lair)
            Quad(lair, MidX, PY + lair.Size.Y * 43.2f, PW, lair.Size.Y * 86.4f, Color.White);
    }

    private void Cracks(float k)
    {
        const float cx = 375, cy = 375.707f;
        Glow(cx, cy - 10, 300 * k, 200 * k, Purple, 0.55f * k);
        Ellipse(cx, cy, 110 * k, 40 * k, Hex("#1a0b33"));
        var g = Rnd(5);
        for (var i = 0; i < 10; i++)
            Rect(cx + 180 * k * (g.Next() - 0.5f), cy + 60 * k * (g.Next() - 0.5f), 4, 4, Color.White.WithAlpha((0.5f + 0.5f * MathF.Sin(4 * t + i)) * k));
        g = Rnd(13);
        for (var i = 0; i < 6; i++)
        {
            var from = new Vector2(cx, cy);
            var lean = 0.5f * (g.Next() - 0.5f);
            for (var step = 0; step < 4; step++)
            {
                var length = (26 + 30 * g.Next()) * k;
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / 6 + lean + 1.2f * (g.Next() - 0.5f));
                var to = from + length * new Vector2(cos, -0.8f * sin);
                Line(from, to, 5, Hex("#e8d4ff").WithAlpha(k));
                from = to;
            }
        }
    }

    private void CrystalBall(float dust)
    {
        const float cx = BallX, cy = BallY, r = BallR;
        Ellipse(cx, cy + 1.14f * r, 0.78f * r, 0.2f * r, Hex("#1a1030").WithAlpha(0.6f));
        Rect(cx - 0.5f * r, cy + 0.78f * r, r, 0.3f * r, Hex("#6a4a2e"));
        Rect(cx - 0.62f * r, cy + 1.02f * r, 1.24f * r, 0.16f * r, Hex("#4e3420"));
        Rect(cx - 0.62f * r, cy + 1.02f * r, 1.24f * r, 4, Hex("#8a6440"));
        Glow(cx, cy, 1.5f * r, 1.5f * r, Hex("#7fd8ff"), 0.35f + 0.05f * MathF.Sin(3 * t));
        Ellipse(cx, cy, r + 6, r + 6, Hex("#4a2a3c"));
        Ellipse(cx, cy, r, r, Hex("#1d3a5a"));
        Ellipse(cx, cy + 0.25f * r, 0.9f * r, 0.7f * r, Hex("#2c5a7a"));
        Hero(283, 816, 150, mood: Mood.Glad);
        if (episode == "slime") Ellipse(223, 810, 34, 9, Hex("#7fd0a8").WithAlpha(0.9f));
        else Quad(Reward, 214, 790, 54, 54, Color.White);
        Ellipse(cx, cy, r, r, Hex("#bfe8ff").WithAlpha(0.18f));
        if (dust > 0)
        {
            Ellipse(cx, cy, r, r, Hex("#8a8090").WithAlpha(0.85f * dust));
            var g = Rnd(31);
            for (var i = 0; i < 14; i++)
                Rect(cx + 1.3f * r * (g.Next() - 0.5f), cy + 1.3f * r * (g.Next() - 0.5f), 6, 6, Hex("#5a5060").WithAlpha(dust));
        }
        Ellipse(cx - 0.38f * r, cy - 0.52f * r, 0.2f * r, 0.12f * r, Color.White.WithAlpha(0.75f));
        Ellipse(cx + 0.62f * r, cy + 0.3f * r, 0.07f * r, 0.07f * r, Color.White.WithAlpha(0.5f));
    }
}
