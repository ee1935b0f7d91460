using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story;

/// <summary>How a very small cat came to be at the bottom of a very large cave.</summary>
[Template(IntroComic.Address)]
public sealed class IntroStage : ComicStage, ITemplate
{
    /// <summary>What looks at the hero, from the panel's corner, and when it opens its eyes.</summary>
    private static readonly (float X, float Y, float At, string Color)[] Eyes =
    [
        (110, 380, 1.4f, "#ffd34a"), (620, 300, 1.8f, "#ff6b5a"), (560, 700, 2.2f, "#ffd34a"), (140, 760, 2.5f, "#9dffb8"),
        (360, 260, 2.8f, "#ffd34a"), (660, 980, 3.1f, "#ff6b5a"),
    ];

    private static readonly string[] Crowd = ["crowd0", "crowd1", "crowd2", "crowd3", "crowd4", "crowd5"];

    public static SceneObject Build() => Book(new IntroComic(), new IntroStage(),
        Cut(
            Tell("intro_0_1_narr", 0.2f, 260, 156),
            Say("intro_0_2_princess", 1, 250, 690, 226, 810),
            Sound("intro_0_3_sfx", 2.1f, 520, 850, 72, "#5fb8f0")),
        Cut(
            Say("intro_1_1_hero", 0.9f, 375, 690, 385, 800),
            Tell("intro_1_2_narr", 2.8f, 375, 1160)),
        Cut(
            Say("intro_2_1_sword", 0.3f, 190, 690, 190, 840),
            Say("intro_2_2_mage", 1.6f, 560, 730, 575, 850),
            Say("intro_2_3_hero", 3.4f, 375, 1160, 375, 1050)),
        Cut(
            Say("intro_3_1_crowd", 0.3f, 110, 660, 105, 745),
            Say("intro_3_2_crowd", 0.9f, 207, 580, 222, 690),
            Say("intro_3_3_crowd", 1.5f, 280, 465, 345, 700),
            Shout("intro_3_4_hero", 2.9f, 540, 590, 600, 900)),
        Cut(
            Sound("intro_4_1_sfx", 0.3f, 240, 230, 88, "#ff9a4a", burst: true),
            Say("intro_4_2_princess", 1, 540, 400, 700, 500),
            Shout("intro_4_3_hero", 3, 270, 600, 330, 720)),
        Cut(
            Shout("intro_5_1_hero", 0.3f, 240, 400),
            Tell("intro_5_2_narr", 1.6f, 540, 1150)),
        Cut(
            Sound("intro_6_1_sfx", 0.3f, 590, 800, 56, "#ffd95e", -8),
            Say("intro_6_2_hero", 0.9f, 330, 590, 365, 690),
            Tell("intro_6_3_narr", 2.8f, 260, 156)),
        Cut(
            Tell("intro_7_1_narr", 0.2f, 260, 156),
            Window(1.2f, 375, 610, 400, 0.7f, "intro_7_2_win", "intro_7_3_win", "intro_7_4_win", "intro_7_5_win")),
        Cut(
            Say("intro_8_1_hero", 0.4f, 280, 600, 335, 740),
            Say("intro_8_2_hero", 3.4f, 530, 700, 440, 800),
            Tell("intro_8_3_narr", 4.6f, 375, 1176, 600)));

    protected override void OnGo(int i)
    {
        hero.Hold(i == 8 ? Art("comic-sword-stick") : null);
        hero.Player.Play(i == 8 ? "Idle_Right" : "Idle");
        (panic, keepShadow) = (i is >= 3 and <= 5, i != 5);
    }

    protected override void DrawCut(int i, float dt)
    {
        flail = i switch { 4 => Clamp((t - 0.9f) / 0.4f), 5 => 1, _ => 0 };
        switch (i)
        {
            case 0: Summons(); break;
            case 1: Arrival(); break;
            case 2: Companions(); break;
            case 3: Stares(); break;
            case 4: FloorOpens(dt); break;
            case 5: Fall(dt); break;
            case 6: Landing(dt); break;
            case 7: SmallLight(); break;
            case 8: EyesInTheDark(); break;
        }
    }

    private void Summons()
    {
        Temple(Clamp((t - 0.6f) / 1.6f));
        LightPillar(Clamp((t - 1.6f) / 0.8f) * (0.7f + 0.3f * MathF.Sin(10 * t)));
        Sparkles(30, 3, CX, CY, 220, 600, Hex("#bff2ff"));
        Npc("princess", 218, 1146, 320, flip: true, mood: Mood.Plead);
    }

    private void Arrival()
    {
        Temple(1 - 0.6f * Clamp(t / 2));
        LightPillar(1 - Clamp(t / 1.2f));
        Sparkles(24, 9, CX, CY, 200, 500, Hex("#bff2ff"));
        Hero(375, 1046, 250, mood: Mood.Timid);
        // He brought his breakfast.
        Img(Art("comic-bowl"), 505, 1070);
        var a = 0.6f * (1 - Clamp((t - 0.2f) / 1.5f));
        for (var k = 0; k < 9 && a > 0; k++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * k / 9);
            var r = 120 + 160 * t;
            Glow(375 + r * cos, 946 + 0.35f * r * sin, 90, 90, Hex("#e8f6ff"), a);
        }
        if (t < 0.5f) Shade(Color.White, 1 - 2 * t);
    }

    private void Companions()
    {
        Temple(0.25f);
        Hero(375, 1056, 200, mood: Mood.Timid);
        Npc("sword", 168, 1176, 330, mood: Mood.Proud);
        Npc("mage", 582, 1176, 330, flip: true, mood: Mood.Listen);
        if (t is > 0.4f and < 2.2f) Sparkles(16, 21, t > 1.1f ? 582 : 168, 796, 90, 220, Hex("#ffe58a"));
    }

    private void Stares()
    {
        Temple(0.15f);
        ReadOnlySpan<(float X, float Y)> places = [(108, 936), (228, 911), (348, 921), (468, 911), (588, 926), (698, 941)];
        for (var n = 0; n < 6; n++)
            Npc(Crowd[n], places[n].X, places[n].Y, 210, n > 2, 0.35f, -10 * MathF.Abs(MathF.Sin(1.7f * n + 9 * t)), n % 3 == 1 ? Mood.Whisper : Mood.Stare);
        Npc("princess", 208, 1206, 360, flip: true, mood: Mood.Plead);
        Hero(558, 1176, 270);
    }

    private void FloorOpens(float dt)
    {
        if (t > 0.3f)
        {
            var jolt = 16 * (Random - 0.5f);
            offset = new Vector2(jolt, 0.6f * jolt);
        }
        Temple(0.2f);
        Shade(Hex("#120a20"), 0.35f);
        var e = Ease((t - 0.3f) / 0.9f);
        if (e > 0)
        {
            Ellipse(375, 1156, 330 * e + 3, 110 * e + 3, Hex("#7fd8ff"));
            Ellipse(375, 1156, 330 * e - 3, 110 * e - 3, Hex("#05030a"));
            Plank(375 - 300 * e, 1090, e, -0.5f);
            Plank(375 + 290 * e, 1096, e, 0.7f);
            Plank(375 - 240 * e, 1060, e, 0.9f);
            Plank(375 + 215 * e, 1062, e, -1.1f);
        }
        if (t > 0.3f && Random < 0.6f) Dirt(375 + 600 * (Random - 0.5f), 1096, 2, 30, -350);
        DrawDust(dt, Hex("#5a4a78"), 900);
        Hero(385, 1176 + 40 * Ease(2 * (t - 0.9f)), 480);
    }

    private void Plank(float x, float y, float e, float turn) =>
        Quad(Art("comic-plank"), x, y - 90 * MathF.Sin(MathF.PI * e), 124, 48, Color.White, rot: turn * (3 - 2 * e));

    private void Fall(float dt)
    {
        VGrad(PX, PY, PW, PH, Hex("#2a2145"), Hex("#0c0810"));
        var r = 170 - 142 * Ease(t / 3);
        Glow(375, 266, r + 40, (r + 40) / 2, Hex("#7fd8ff"), 0.7f);
        Ellipse(375, 266, r, r / 2, Hex("#7fd8ff"));
        var g = Rnd((int)MathF.Floor(20 * t) + 3);
        for (var i = 0; i < 14; i++)
        {
            float r1 = g.Next(), r2 = g.Next(), h = 140 + 100 * g.Next();
            Rect(56 + 634 * r1, 396 + 800 * r2 - h, 4, h, Hex("#ffffff40"));
        }
        if (Random < 0.6f) Crumb(108 + 540 * Random, 1226, 40 * (Random - 0.5f), -900 - 400 * Random, 5 + 10 * Random, 2);
        DrawDust(dt, Hex("#6a5a8a"), 0);
        Hero(375 + 40 * MathF.Sin(2 * t), 926 + 20 * MathF.Sin(3 * t), 400, 3.2f * t);
    }

    private void Landing(float dt)
    {
        var k = Clamp((t - 0.8f) / 2);
        CaveBare();
        var r = 80 * (1 - Ease(k));
        if (r > 1)
        {
            Glow(375, 116, r + 30, 0.4f * (r + 30), Hex("#7fd8ff"), 0.7f);
            Ellipse(375, 116, r, 0.4f * r, Hex("#7fd8ff"));
        }
        if (k is > 0 and < 1 && Random < 0.7f) Dirt(395, 106, 2, 2 * r + 20, 100);
        DrawDust(dt, Hex("#8a7a9a"), 900);
        Spot(375, 956, 330);
        Img(Art("comic-rubble"), 375, 1150);
        Hero(375, 1106, 380, mood: Mood.Timid);
        // Stars go round his head for a while.
        for (var i = 0; i < 3 && t < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(4 * t + MathF.Tau * i / 3);
            Quad(Art("comic-star"), 375 + 90 * cos, 716 + 18 * sin, 30, 30, Color.White.WithAlpha(Clamp(4 - t)));
        }
    }

    private void SmallLight()
    {
        CaveBare();
        var k = Clamp(2 * (t - 0.3f));
        Spot(375, 856, 300 + 160 * k);
        Quad(Game.Art.Sprites.FxSprites.SoftGlow, 375, 770, 448, 448, Hex("#7fd8ff").WithAlpha(0.25f * k), additive: true);
        Hero(375, 1186, 300, mood: t > 1.2f ? Mood.Calm : Mood.Timid);
    }

    private void EyesInTheDark()
    {
        CaveBare();
        Spot(358, 996, 330);
        foreach (var (x, y, at, color) in Eyes)
        {
            if (t < at) continue;
            var a = Clamp(3 * (t - at));
            var open = MathF.Sin(x + 1.3f * t) > 0.96f ? 0.15f : 1;
            for (var side = -1; side <= 1; side += 2)
            {
                float ex = x + 28 + 22 * side, ey = y + 96;
                Glow(ex, ey, 37, 37 * open, Hex(color), 0.55f * a);
                Ellipse(ex, ey, 13, 13 * open, Hex(color).WithAlpha(a));
            }
        }
        Hero(358, 1146, 380, mood: Mood.Timid);
    }
}
