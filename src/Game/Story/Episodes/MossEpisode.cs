/*
 * Stages a three-panel comic: a boss falls and leaves a reward, cats at home watch, and the
 * princess crashes in among them. Build sets the texts and their start times, while DrawCut works
 * out positions and moods from SecondsInPanel. The times are written separately in both methods,
 * so they must be kept equal by hand.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story.Episodes;

/// <summary>The guardian of the moss was guarding a seed. The hero makes a promise, and the princess slides into the picture.</summary>
[Template(BossStory.AddressPrefix + "moss")]
public sealed class MossEpisode() : BossStoryStage("moss", "moss"), ITemplate
{
    public static SceneObject Build() => BuildComic(new BossStory(), new MossEpisode(),
        Panel(
            SpeechBubble("story_moss_0_1_hero", startTime: 1.8f, 380, 560, tailX: 480, tailY: 640),
            SpeechBubble("story_moss_0_2_hero", startTime: 3.9f, 530, 710, tailX: 530, tailY: 806)),
        Panel(
            SpeechBubble("story_moss_1_1_crowd", startTime: 0.3f, 175, 545, tailX: 140, tailY: 920),
            SpeechBubble("story_moss_1_2_crowd", startTime: 1.9f, 590, 650, tailX: 480, tailY: 930),
            SpeechBubble("story_moss_1_3_crowd", startTime: 3, 600, 820, tailX: 655, tailY: 920)),
        Panel(
            SpeechBubble("story_moss_2_1_princess", startTime: 0.1f, 570, 560, tailX: 585, tailY: 850),
            SoundWord("story_moss_2_2_sfx", startTime: 0.5f, 325, 850, 64, "#ff8fa8", degrees: 6),
            SpeechBubble("story_moss_2_3_crowd", startTime: 1.3f, 230, 690, tailX: 135, tailY: 925),
            SmallPicture("comic-bang", startTime: 0.5f, 205, 915, 44)));

    protected override void DrawCut(int panelIndex, float dt)
    {
        if (panelIndex == 0)
        {
            FloorBg();
            DrawBoss(boss, ref bossDown, BossX, BossY, size: 560, dieAt: 0.9f);
            DropItem(Reward, DropX, DropY, size: 150, startTime: 1.3f, emptyShareAtBottom: 0.03f, seed: 41);
            Flash(startTime: 0.9f);
            Hero(HeroX, HeroY, HeroSize, mood: SecondsInPanel > 3.9f ? Mood.Glad : null);
            return;
        }
        if (panelIndex == 1)
        {
            Hall();
            Viewers(y: 1206, size: 270, hop: 5, speed: 8, Mood.Wonder);
            return;
        }
        // The princess slides into the picture with a crash. The picture shakes, and the watching cats are startled and jump.
        const float CrashTime = 0.5f;
        // The shaking window lasts 0.3 seconds, as long as the pulse that sets its strength.
        if (SecondsInPanel is >= CrashTime and < 0.8f) Shake(10 * Pulse(CrashTime, duration: 0.3f));
        Hall();
        var isStartled = SecondsInPanel >= CrashTime;
        // The jump is a bouncing sine that fades out. At 0.6 seconds, 0.1 after the crash, it is
        // 60 * 0.78 * 0.86, or about 40. The factor reaches 0 about 0.71 seconds after the crash,
        // and MathF.Max keeps it from turning negative and pushing the cats down.
        var jump = isStartled ? 60 * MathF.Abs(MathF.Sin(9 * (SecondsInPanel - CrashTime))) * MathF.Max(0, 1 - 1.4f * (SecondsInPanel - CrashTime)) : 0;
        var mood = SecondsInPanel < 2 ? Mood.Fear : Mood.Stare;
        // The normal hop is off from the crash on, so that only the jump moves the cats. The mood
        // chosen above counts only from then on too.
        Viewers(y: 1206 - jump, size: 270, hop: isStartled ? 0 : 5, speed: 8, isStartled ? mood : null);
        // The slide's share reaches 1 at 0.4 seconds, just before the crash at 0.5. Her x goes
        // from 808 to 808 - 235 = 573.
        Npc("princess", 808 - 235 * Ease(SecondsInPanel / 0.4f), 1216, size: 360, mood: Mood.Wonder);
    }
}
