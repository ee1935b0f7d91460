/*
 * Stages a three-panel comic about a crown of ice that a beaten boss drops and the hero puts on.
 * Build lists the bubbles, sound word and hearts with their start times, and DrawCut draws the
 * scene that goes with them. In the first panel the crown passes from DropItem to FlyTo, and the
 * hero's trembling position is shared with it.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story.Episodes;

/// <summary>The hero puts on a crown of ice. It is very beautiful and very cold.</summary>
[Template(BossStory.AddressPrefix + "penguin")]
public sealed class PenguinEpisode() : BossStoryStage("penguin", "penguin"), ITemplate
{
    public static SceneObject Build() => BuildComic(new BossStory(), new PenguinEpisode(),
        Panel(
            SpeechBubble("story_penguin_0_1_hero", startTime: 1.5f, 400, 560, tailX: 480, tailY: 650),
            ShoutBubble("story_penguin_0_2_hero", startTime: 3.1f, 540, 690)),
        Panel(
            SpeechBubble("story_penguin_1_1_crowd", startTime: 0.2f, 150, 545, tailX: 130, tailY: 920),
            SpeechBubble("story_penguin_1_2_crowd", startTime: 1.5f, 570, 650, tailX: 420, tailY: 930),
            SpeechBubble("story_penguin_1_3_crowd", startTime: 3, 580, 810, tailX: 655, tailY: 920)),
        Panel(
            SpeechBubble("story_penguin_2_1_princess", startTime: 0.1f, 580, 570, tailX: 480, tailY: 660),
            SpeechBubble("story_penguin_2_2_princess", startTime: 1.1f, 590, 740, tailX: 470, tailY: 860),
            SoundWord("story_penguin_2_3_sfx", startTime: 2.1f, 590, 1120, 74, "#ff9ab0", degrees: -8),
            SmallPicture("comic-heart", startTime: 1.2f, 110, 950, 60, risePx: 40),
            SmallPicture("comic-heart", startTime: 1.5f, 490, 950, 44, risePx: 50)));

    protected override void DrawCut(int panelIndex, float dt)
    {
        switch (panelIndex)
        {
            case 0:
                // The boss drops a crown of ice. It flies to the hero's head after two seconds, and he begins to shiver.
                FloorBg();
                DrawBoss(boss, ref bossDown, BossX, BossY, size: 560, dieAt: 0.9f);
                const float CrownFlightTime = 2, ShiverTime = 2.5f;
                // DropItem shows the crown before two seconds and FlyTo from then on. Both
                // conditions use CrownFlightTime, so there is no moment with two crowns or none.
                if (SecondsInPanel < CrownFlightTime) DropItem(Reward, DropX, DropY, size: 140, startTime: 1.3f, emptyShareAtBottom: 0.06f, seed: 41);
                Flash(startTime: 0.9f);
                // The shivering starts at 2.5 seconds, just after the crown's flight ends at 2 +
                // 0.45 = 2.45.
                var isShivering = SecondsInPanel > ShiverTime;
                panic = isShivering; // The hero then looks frightened, not glad.
                // The hero trembles by up to 2.5 to each side. The crown's flight below ends at
                // this same x, so the crown shakes with his head.
                var x = isShivering ? HeroX + 2.5f * MathF.Sin(60 * SecondsInPanel) : HeroX;
                Hero(x, HeroY, HeroSize, mood: SecondsInPanel > 1.5f ? Mood.Glad : null);
                const float CrownOnGroundY = 1144.4f, CrownOnHeadY = 812;
                if (SecondsInPanel >= CrownFlightTime)
                    FlyTo(Reward, DropX, CrownOnGroundY, x, CrownOnHeadY, size: 150, CrownFlightTime, duration: 0.45f, rot: -0.06f);
                break;
            case 1:
                // The cats at home watch the hero, and get frightened.
                Hall();
                // At 1.5 seconds, when the second bubble starts, the cats change from staring with
                // small hops to fear with large ones.
                Viewers(y: 1206, size: 270, hop: SecondsInPanel > 1.5f ? 22 : 5, speed: 11, SecondsInPanel > 1.5f ? Mood.Fear : Mood.Stare);
                break;
            default:
                Hall();
                // She begins to tilt at 1.1 seconds, with her second bubble, and the share reaches
                // 1 a quarter of a second later. She has then sunk by 40 to y 1246 and is turned
                // by 0.2.
                var tilt = Ease(4 * (SecondsInPanel - 1.1f));
                Npc("princess", 328, 1206 + 40 * tilt, size: 360, flip: true, mood: Mood.Swoon, rot: 0.2f * tilt);
                break;
        }
    }
}
