/*
 * Stages a three-panel comic about a beaten boss and the cheering at home. Build fixes the speech
 * bubbles and small pictures of each panel with their start times, and DrawCut draws the scene
 * behind them from the panel index and SecondsInPanel. The two share no timing constants, so a
 * bubble and the pose that belongs to it must be moved together.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story.Episodes;

/// <summary>The beaten cactus wanted a hug. At home, nobody calls the hero small any more.</summary>
[Template(BossStory.AddressPrefix + "crystal")]
public sealed class CrystalEpisode() : BossStoryStage("crystal", "crystal"), ITemplate
{
    public static SceneObject Build() => BuildComic(new BossStory(), new CrystalEpisode(),
        Panel(
            SpeechBubble("story_crystal_0_1_hero", startTime: 1.9f, 500, 680, tailX: 525, tailY: 806)),
        Panel(
            SpeechBubble("story_crystal_1_1_crowd", startTime: 0.2f, 200, 545, tailX: 140, tailY: 910),
            SpeechBubble("story_crystal_1_2_crowd", startTime: 1.9f, 560, 790, tailX: 535, tailY: 905),
            SmallPicture("comic-note", startTime: 0.8f, 300, 890, 56),
            SmallPicture("comic-note", startTime: 1.3f, 440, 905, 44)),
        Panel(
            SpeechBubble("story_crystal_2_1_princess", startTime: 0.3f, 560, 545, tailX: 590, tailY: 635),
            SpeechBubble("story_crystal_2_2_princess", startTime: 2.5f, 580, 685, tailX: 620, tailY: 785)));

    protected override void DrawCut(int panelIndex, float dt)
    {
        if (panelIndex == 0)
        {
            FloorBg();
            DrawBoss(boss, ref bossDown, BossX, BossY, size: 560, dieAt: 0.9f);
            DropItem(Reward, DropX, DropY, size: 150, startTime: 1.3f, emptyShareAtBottom: 0.03f, seed: 41);
            Flash(startTime: 0.9f);
            // The hero turns glad at 1.9 seconds, the start time of his bubble in Build. Until
            // then null names no mood for him.
            Hero(HeroX, HeroY, HeroSize, mood: SecondsInPanel > 1.9f ? Mood.Glad : null);
            return;
        }
        // In the second and third panel, the cats at home cheer in the palace hall. In the third, the princess joins them.
        Hall();
        if (panelIndex > 1) Npc("princess", 628, 1056, size: 280, dark: 0.15f, mood: Mood.Proud);
        // The cats cheer with hops of 22 in the second panel, and calm down to hops of 10 once the
        // princess is there.
        if (panelIndex == 1) Viewers(y: 1206, size: 270, hop: 22, speed: 11, Mood.Cheer);
        else Viewers(y: 1206, size: 270, hop: 10, speed: 9, Mood.Glad);
    }
}
