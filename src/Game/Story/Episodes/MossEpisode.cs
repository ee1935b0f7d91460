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
        Cut(
            Say("story_moss_0_1_hero", 1.8f, 380, 560, 480, 640),
            Say("story_moss_0_2_hero", 3.9f, 530, 710, 530, 806)),
        Cut(
            Say("story_moss_1_1_crowd", 0.3f, 175, 545, 140, 920),
            Say("story_moss_1_2_crowd", 1.9f, 590, 650, 480, 930),
            Say("story_moss_1_3_crowd", 3, 600, 820, 655, 920)),
        Cut(
            Say("story_moss_2_1_princess", 0.1f, 570, 560, 585, 850),
            SoundWord("story_moss_2_2_sfx", 0.5f, 325, 850, 64, "#ff8fa8", 6),
            Say("story_moss_2_3_crowd", 1.3f, 230, 690, 135, 925),
            SmallPicture("comic-bang", 0.5f, 205, 915, 44)));

    protected override void DrawCut(int cutIndex, float dt)
    {
        if (cutIndex == 0)
        {
            FloorBg();
            DrawBoss(boss, ref bossDown, BossX, BossY, 560, 0.9f);
            DropItem(Reward, DropX, DropY, 150, 1.3f, 0.03f, 41);
            Flash(0.9f);
            Hero(HeroX, HeroY, HeroS, mood: t > 3.9f ? Mood.Glad : null);
            return;
        }
        if (cutIndex == 1)
        {
            Hall();
            Viewers(1206, 270, 5, 8, Mood.Wonder);
            return;
        }
        if (t is >= 0.5f and < 0.8f) Shake(10 * Pulse(0.5f, 0.3f));
        Hall();
        // At 0.5 seconds a crash startles the watching cats, and they jump.
        var isStartled = t >= 0.5f;
        var jump = isStartled ? 60 * MathF.Abs(MathF.Sin(9 * (t - 0.5f))) * MathF.Max(0, 1 - 1.4f * (t - 0.5f)) : 0;
        var mood = t < 2 ? Mood.Fear : Mood.Stare;
        Viewers(1206 - jump, 270, isStartled ? 0 : 5, 8, isStartled ? mood : null);
        Npc("princess", 808 - 235 * Ease(t / 0.4f), 1216, 360, mood: Mood.Wonder);
    }
}
