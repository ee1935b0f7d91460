using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story.Episodes;

/// <summary>The foreman drops his pickaxe. The knight promises to help as soon as he has tied his boots.</summary>
[Template(BossStory.AddressPrefix + "mine")]
public sealed class MineEpisode() : BossStoryStage("mine", "mine"), ITemplate
{
    public static SceneObject Build() => BuildComic(new BossStory(), new MineEpisode(),
        Cut(
            Say("story_mine_0_1_hero", 1.7f, 400, 560, 500, 640),
            Say("story_mine_0_2_hero", 3.4f, 520, 710, 530, 806)),
        Cut(
            Say("story_mine_1_1_sword", 0.3f, 570, 670, 520, 810),
            SmallPicture("comic-drop", 1.5f, 640, 880, 40)),
        Cut(
            Say("story_mine_2_1_crowd", 0.3f, 420, 545, 380, 640),
            Say("story_mine_2_2_crowd", 2, 575, 750, 580, 862)));

    private static bool LooksLeft(float time) => time % 1.6f < 0.8f;

    protected override void DrawCut(int cutIndex, float dt)
    {
        switch (cutIndex)
        {
            case 0:
                FloorBg();
                DrawBoss(boss, ref bossDown, BossX, BossY, 540, 0.8f);
                DropItem(Reward, 168, 1216, 120, 1.35f, 0.06f, 17);
                if (t < 3) DropItem(FindSprite("comic-pick"), DropX, DropY, 190, 1.2f, 0.04f, 41);
                Flash(0.8f);
                hero.Hold(t < 3 ? Stick : Pickaxe);
                if (t >= 3) Sparkles(10, 23, 438, 976, 70, 160, Hex("#ffe58a"));
                Hero(HeroX, HeroY, HeroS, mood: t > 3 ? Mood.Glad : null);
                break;
            case 1:
                Hall();
                Npc("sword", 498, 1206, 380, LooksLeft(t), mood: Mood.Fear);
                break;
            default:
                Hall();
                Npc("sword", 118, 1026, 190, LooksLeft(t), 0.45f, mood: Mood.Fear);
                Npc("crowd0", 348, 1176, 300, dark: 0.1f, bob: -4 * MathF.Abs(MathF.Sin(7 * t + 1)), mood: Mood.Whisper);
                Npc("crowd2", 578, 1206, 330, bob: -4 * MathF.Abs(MathF.Sin(8 * t)), mood: t > 2 ? Mood.Proud : null);
                break;
        }
    }
}
