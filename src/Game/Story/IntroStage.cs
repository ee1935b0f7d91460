/*
 * Builds the nine panels of the opening comic and draws the moving picture for each. Build joins
 * the texts with an IntroComic and this stage, OnGo prepares the hero when a panel is entered, and
 * DrawCut passes control to one drawing method per panel. Those methods calculate nearly
 * everything from SecondsInPanel, while dt goes only to DrawDust. Later drawing covers earlier
 * drawing, so each method works from the background to the front.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story;

/// <summary>Texts and pictures of the opening comic: how a very small cat came to the bottom of a very large cave.</summary>
[Template(IntroComic.Address)]
public sealed class IntroStage : ComicStage, ITemplate
{
    /// <summary>Pairs of eyes that open in the dark. (X, Y) is the middle of a pair, measured from the upper left corner of the picture.</summary>
    private static readonly (float X, float Y, float OpenTime, string Color)[] Eyes =
    [
        (110, 380, 1.4f, "#ffd34a"), (620, 300, 1.8f, "#ff6b5a"), (560, 700, 2.2f, "#ffd34a"), (140, 760, 2.5f, "#9dffb8"),
        (360, 260, 2.8f, "#ffd34a"), (660, 980, 3.1f, "#ff6b5a"),
    ];

    /// <summary>
    /// DrawStaringCrowd pairs these names by index with its six places, so both lists need the same
    /// length and order.
    /// </summary>
    private static readonly string[] Crowd = ["crowd0", "crowd1", "crowd2", "crowd3", "crowd4", "crowd5"];

    /// <summary>
    /// The position of a panel in this list is its index. OnGo, DrawCut and
    /// IntroComic.StatusWindowPanelIndex use these numbers, so adding or moving a panel means
    /// changing them too.
    /// </summary>
    public static SceneObject Build() => BuildComic(new IntroComic(), new IntroStage(),
        Panel(
            Caption("intro_0_1_narr", startTime: 0.2f, 260, 156),
            SpeechBubble("intro_0_2_princess", startTime: 1, 250, 690, tailX: 226, tailY: 810),
            SoundWord("intro_0_3_sfx", startTime: 2.1f, 520, 850, 72, "#5fb8f0")),
        Panel(
            SpeechBubble("intro_1_1_hero", startTime: 0.9f, 375, 690, tailX: 385, tailY: 800),
            Caption("intro_1_2_narr", startTime: 2.8f, 375, 1160)),
        Panel(
            SpeechBubble("intro_2_1_sword", startTime: 0.3f, 190, 690, tailX: 190, tailY: 840),
            SpeechBubble("intro_2_2_mage", startTime: 1.6f, 560, 730, tailX: 575, tailY: 850),
            SpeechBubble("intro_2_3_hero", startTime: 3.4f, 375, 1160, tailX: 375, tailY: 1050)),
        Panel(
            SpeechBubble("intro_3_1_crowd", startTime: 0.3f, 110, 660, tailX: 105, tailY: 745),
            SpeechBubble("intro_3_2_crowd", startTime: 0.9f, 207, 580, tailX: 222, tailY: 690),
            SpeechBubble("intro_3_3_crowd", startTime: 1.5f, 280, 465, tailX: 345, tailY: 700),
            ShoutBubble("intro_3_4_hero", startTime: 2.9f, 540, 590, tailX: 600, tailY: 900)),
        Panel(
            SoundWord("intro_4_1_sfx", startTime: 0.3f, 240, 230, 88, "#ff9a4a", hasStar: true),
            SpeechBubble("intro_4_2_princess", startTime: 1, 540, 400, tailX: 700, tailY: 500),
            ShoutBubble("intro_4_3_hero", startTime: 3, 270, 600, tailX: 330, tailY: 720)),
        Panel(
            ShoutBubble("intro_5_1_hero", startTime: 0.3f, 240, 400),
            Caption("intro_5_2_narr", startTime: 1.6f, 540, 1150)),
        Panel(
            SoundWord("intro_6_1_sfx", startTime: 0.3f, 590, 800, 56, "#ffd95e", degrees: -8),
            SpeechBubble("intro_6_2_hero", startTime: 0.9f, 330, 590, tailX: 365, tailY: 690),
            Caption("intro_6_3_narr", startTime: 2.8f, 260, 156)),
        Panel(
            Caption("intro_7_1_narr", startTime: 0.2f, 260, 156),
            StatusWindow(1.2f, 375, 610, 400, 0.7f, "intro_7_2_win", "intro_7_3_win", "intro_7_4_win", "intro_7_5_win")),
        Panel(
            SpeechBubble("intro_8_1_hero", startTime: 0.4f, 280, 600, tailX: 335, tailY: 740),
            SpeechBubble("intro_8_2_hero", startTime: 3.4f, 530, 700, tailX: 440, tailY: 800),
            Caption("intro_8_3_narr", startTime: 4.6f, 375, 1176, 600)));

    /// <summary>
    /// Sets what stays the same during a whole panel. The hero panics from the staring crowd until
    /// the end of his fall, and he loses his shadow in panel 5, where there is no floor beneath
    /// him.
    /// </summary>
    protected override void OnGo(int panelIndex)
    {
        // Passing null in the other panels empties his hand, so the stick can't remain from panel
        // 8.
        hero.Hold(panelIndex == 8 ? FindSprite("comic-sword-stick") : null);
        hero.Player.Play(panelIndex == 8 ? "Idle_Right" : "Idle");
        (panic, keepShadow) = (panelIndex is >= 3 and <= 5, panelIndex != 5);
    }

    protected override void DrawCut(int panelIndex, float dt)
    {
        // The hero waves his arms when the floor opens, and while he falls.
        flail = panelIndex switch { 4 => Clamp((SecondsInPanel - 0.9f) / 0.4f), 5 => 1, _ => 0 };
        // There is no default case, so a tenth panel would show its texts without a picture until
        // it gets a case here.
        switch (panelIndex)
        {
            case 0: DrawPrincessSummoningHero(); break;
            case 1: DrawHeroArriving(); break;
            case 2: DrawCompanions(); break;
            case 3: DrawStaringCrowd(); break;
            case 4: DrawFloorBreakingOpen(dt); break;
            case 5: DrawHeroFalling(dt); break;
            case 6: DrawHeroLanding(dt); break;
            case 7: DrawStatusWindowLight(); break;
            case 8: DrawEyesInTheDark(); break;
        }
    }

    /// <summary>The princess summons a hero.</summary>
    private void DrawPrincessSummoningHero()
    {
        // The glow starts at 0.6 seconds and is full at 2.2. The pillar of light follows from 1.6
        // to 2.4 seconds, and its flicker then varies between 0.4 and 1.
        Temple(glow: Clamp((SecondsInPanel - 0.6f) / 1.6f));
        LightPillar(opacity: Clamp((SecondsInPanel - 1.6f) / 0.8f) * (0.7f + 0.3f * MathF.Sin(10 * SecondsInPanel)));
        Sparkles(count: 30, seed: 3, CX, CY, spread: 220, rise: 600, Hex("#bff2ff"));
        Npc("princess", 218, 1146, size: 320, flip: true, mood: Mood.Plead);
    }

    private void DrawHeroArriving()
    {
        // The magic dies down again: the glow sinks from 1 to 0.4 within two seconds, and the
        // pillar is gone after 1.2.
        Temple(glow: 1 - 0.6f * Clamp(SecondsInPanel / 2));
        LightPillar(opacity: 1 - Clamp(SecondsInPanel / 1.2f));
        Sparkles(count: 24, seed: 9, CX, CY, spread: 200, rise: 500, Hex("#bff2ff"));
        Hero(375, 1046, size: 250, mood: Mood.Timid);
        // The hero was summoned in the middle of his breakfast.
        Img(FindSprite("comic-bowl"), 505, 1070);
        // A ring of nine lights spreads from the magic circle.
        var opacity = 0.6f * (1 - Clamp((SecondsInPanel - 0.2f) / 1.5f));
        // The opacity reaches 0 at 1.7 seconds, and the second condition then skips the ring
        // entirely.
        for (var k = 0; k < 9 && opacity > 0; k++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * k / 9);
            // The radius is 120 at first and 280 after one second. The factor 0.35 below flattens
            // the circle, so that it seems to lie on the floor.
            var radius = 120 + 160 * SecondsInPanel;
            Glow(375 + radius * cos, 946 + 0.35f * radius * sin, 90, 90, Hex("#e8f6ff"), opacity);
        }
        // The white flash comes last to cover the whole scene. It fades from full white to nothing
        // in half a second.
        if (SecondsInPanel < 0.5f) Shade(Color.White, 1 - 2 * SecondsInPanel);
    }

    /// <summary>The knight and the mage present themselves.</summary>
    private void DrawCompanions()
    {
        Temple(glow: 0.25f);
        Hero(375, 1056, size: 200, mood: Mood.Timid);
        Npc(Knight, 168, 1176, size: 330, mood: Mood.Proud);
        Npc("mage", 582, 1176, size: 330, flip: true, mood: Mood.Listen);
        // The sparkles introduce the two in turn: they are above the knight at X 168 until 1.1
        // seconds, then above the mage at 582.
        if (SecondsInPanel is > 0.4f and < 2.2f) Sparkles(count: 16, seed: 21, SecondsInPanel > 1.1f ? 582 : 168, 796, spread: 90, rise: 220, Hex("#ffe58a"));
    }

    private void DrawStaringCrowd()
    {
        Temple(glow: 0.15f);
        ReadOnlySpan<(float X, float Y)> places = [(108, 936), (228, 911), (348, 921), (468, 911), (588, 926), (698, 941)];
        for (var n = 0; n < 6; n++)
        {
            // The offset 1.7 * n gives each cat its own beat. Below, the three cats on the right
            // are flipped, and cats 1 and 4 whisper while the others stare.
            var hop = -10 * MathF.Abs(MathF.Sin(1.7f * n + 9 * SecondsInPanel));
            Npc(Crowd[n], places[n].X, places[n].Y, size: 210, flip: n > 2, dark: 0.35f, bob: hop, mood: n % 3 == 1 ? Mood.Whisper : Mood.Stare);
        }
        Npc("princess", 208, 1206, size: 360, flip: true, mood: Mood.Plead);
        Hero(558, 1176, size: 270);
    }

    private void DrawFloorBreakingOpen(float dt)
    {
        // "offset" shakes all that is drawn afterwards.
        if (SecondsInPanel > 0.3f)
        {
            // Subtracting 0.5 lets the jolt go both ways. A random value of 0.75 gives 4 pixels
            // across and 2.4 down. This must happen before Temple is drawn, or the room would
            // stand still.
            var jolt = 16 * (NextRandom - 0.5f);
            offset = new Vector2(jolt, 0.6f * jolt);
        }
        Temple(glow: 0.2f);
        Shade(Hex("#120a20"), 0.35f);
        // The input of Ease goes from 0 at 0.3 seconds to 1 at 1.2. The hole and the planks share
        // the result, so they stay in step.
        var opening = Ease((SecondsInPanel - 0.3f) / 0.9f);
        // The floor breaks open with a bright edge, and planks fly aside.
        if (opening > 0)
        {
            // The bright ellipse is 3 pixels larger than the hole and the dark one 3 smaller,
            // which leaves a glowing rim. In the other order, the rim would be hidden.
            Ellipse(375, 1156, 330 * opening + 3, 110 * opening + 3, Hex("#7fd8ff"));
            Ellipse(375, 1156, 330 * opening - 3, 110 * opening - 3, Hex("#05030a"));
            DrawPlank(375 - 300 * opening, 1090, opening, finalRotation: -0.5f);
            DrawPlank(375 + 290 * opening, 1096, opening, finalRotation: 0.7f);
            DrawPlank(375 - 240 * opening, 1060, opening, finalRotation: 0.9f);
            DrawPlank(375 + 215 * opening, 1062, opening, finalRotation: -1.1f);
        }
        if (SecondsInPanel > 0.3f && NextRandom < 0.6f) Dirt(375 + 600 * (NextRandom - 0.5f), 1096, count: 2, spread: 30, speedY: -350);
        DrawDust(dt, Hex("#5a4a78"), gravity: 900);
        // The hero sinks into the hole.
        Hero(385, 1176 + 40 * Ease(2 * (SecondsInPanel - 0.9f)), size: 480);
    }

    /// <summary>
    /// The plank flies in an arc: it is 90 pixels up when openShare is 0.5 and back at y when it is
    /// 1. Meanwhile, its rotation slows from three times finalRotation to exactly finalRotation,
    /// for example from -1.5 to -0.5.
    /// </summary>
    private void DrawPlank(float x, float y, float openShare, float finalRotation) =>
        Quad(FindSprite("comic-plank"), x, y - 90 * MathF.Sin(MathF.PI * openShare), 124, 48, Color.White, rot: finalRotation * (3 - 2 * openShare));

    private void DrawHeroFalling(float dt)
    {
        FillPicture(Hex("#2a2145"), Hex("#0c0810"));
        // The hole above becomes smaller and smaller.
        var holeRadius = 170 - 142 * Ease(SecondsInPanel / 3);
        // The radius shrinks from 170 towards 28 in three seconds. Halving the height shows the
        // hole at a slant, and the glow reaches beyond its edge.
        Glow(375, 266, holeRadius + 40, (holeRadius + 40) / 2, Hex("#7fd8ff"), 0.7f);
        Ellipse(375, 266, holeRadius, holeRadius / 2, Hex("#7fd8ff"));
        // Streaks of wind. The seed changes 20 times per second, so that the streaks jump to new random positions.
        var random = Rnd(seed: (int)MathF.Floor(20 * SecondsInPanel) + 3);
        for (var i = 0; i < 14; i++)
        {
            // Each streak takes three random numbers in a fixed order, so all of them stay in
            // place until the seed changes. The length lies between 140 and 240.
            float column = random.Next(), row = random.Next(), length = 140 + 100 * random.Next();
            Rect(56 + 634 * column, 396 + 800 * row - length, 4, length, Hex("#ffffff40"));
        }
        // In most frames, another crumb of dirt flies up.
        if (NextRandom < 0.6f)
            ThrowCrumb(108 + 540 * NextRandom, 1226, speedX: 40 * (NextRandom - 0.5f), speedY: -900 - 400 * NextRandom, size: 5 + 10 * NextRandom, life: 2);
        // Without gravity, the crumbs keep their upward speed. They rush past the hero, which
        // makes him seem to fall although he stays near the middle.
        DrawDust(dt, Hex("#6a5a8a"), gravity: 0);
        // He sways 40 pixels to each side and turns once in about two seconds.
        Hero(375 + 40 * MathF.Sin(2 * SecondsInPanel), 926 + 20 * MathF.Sin(3 * SecondsInPanel), size: 400, rot: 3.2f * SecondsInPanel);
    }

    private void DrawHeroLanding(float dt)
    {
        // Stays 0 until 0.8 seconds and reaches 1 at 2.8. Dirt falls only between these limits,
        // while the hole is really moving.
        var closing = Clamp((SecondsInPanel - 0.8f) / 2);
        CaveBare();
        // The hole through which the hero fell closes.
        var holeRadius = 80 * (1 - Ease(closing));
        if (holeRadius > 1)
        {
            Glow(375, 116, holeRadius + 30, 0.4f * (holeRadius + 30), Hex("#7fd8ff"), 0.7f);
            Ellipse(375, 116, holeRadius, 0.4f * holeRadius, Hex("#7fd8ff"));
        }
        // The spread follows the hole, from 180 at first to about 20, so the dirt keeps coming
        // from its edge.
        if (closing is > 0 and < 1 && NextRandom < 0.7f) Dirt(395, 106, count: 2, spread: 2 * holeRadius + 20, speedY: 100);
        DrawDust(dt, Hex("#8a7a9a"), gravity: 900);
        Spot(375, 956, radius: 330);
        Img(FindSprite("comic-rubble"), 375, 1150);
        Hero(375, 1106, size: 380, mood: Mood.Timid);
        // The hero is dazed by the fall: stars circle around his head for four seconds.
        for (var i = 0; i < 3 && SecondsInPanel < 4; i++)
        {
            // The stars are a third of a circle apart and go round in about 1.6 seconds. They are
            // fully visible for three seconds and fade during the fourth.
            var (sin, cos) = MathF.SinCos(4 * SecondsInPanel + MathF.Tau * i / 3);
            Quad(FindSprite("comic-star"), 375 + 90 * cos, 716 + 18 * sin, 30, 30, Color.White.WithAlpha(Clamp(4 - SecondsInPanel)));
        }
    }

    private void DrawStatusWindowLight()
    {
        CaveBare();
        // The light grows between 0.3 and 0.8 seconds, so it is there before the hero calms down
        // at 1.2, the time given to StatusWindow in Build.
        var light = Clamp(2 * (SecondsInPanel - 0.3f));
        Spot(375, 856, 300 + 160 * light);
        // Additive drawing brightens the cave behind instead of covering it.
        Quad(Game.Art.Sprites.FxSprites.SoftGlow, 375, 770, 448, 448, Hex("#7fd8ff").WithAlpha(0.25f * light), additive: true);
        Hero(375, 1186, size: 300, mood: SecondsInPanel > 1.2f ? Mood.Calm : Mood.Timid);
    }

    private void DrawEyesInTheDark()
    {
        CaveBare();
        Spot(358, 996, radius: 330);
        foreach (var (x, y, openTime, color) in Eyes)
        {
            // A pair stays hidden until its time, then fades in within a third of a second.
            if (SecondsInPanel < openTime) continue;
            var opacity = Clamp(3 * (SecondsInPanel - openTime));
            // The eyes blink now and then, each pair at its own time.
            var openness = MathF.Sin(x + 1.3f * SecondsInPanel) > 0.96f ? 0.15f : 1;
            for (var side = -1; side <= 1; side += 2)
            {
                // Eyes are measured from the corner of the picture, so its left and top edges are
                // added here. The side of -1 or 1 puts each eye 22 pixels from the middle.
                float ex = x + PictureLeft + 22 * side, ey = y + PictureTop;
                // Openness changes only the height. A blink presses the eye from 13 to about 2
                // pixels and leaves its width alone.
                Glow(ex, ey, 37, 37 * openness, Hex(color), 0.55f * opacity);
                Ellipse(ex, ey, 13, 13 * openness, Hex(color).WithAlpha(opacity));
            }
        }
        Hero(358, 1146, size: 380, mood: Mood.Timid);
    }
}
