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
        Panel(
            SpeechBubble("story_mine_0_1_hero", startTime: 1.7f, 400, 560, tailX: 500, tailY: 640),
            SpeechBubble("story_mine_0_2_hero", startTime: 3.4f, 520, 710, tailX: 530, tailY: 806)),
        Panel(
            SpeechBubble("story_mine_1_1_sword", startTime: 0.3f, 570, 670, tailX: 520, tailY: 810),
            SmallPicture("comic-drop", startTime: 1.5f, 640, 880, 40)),
        Panel(
            SpeechBubble("story_mine_2_1_crowd", startTime: 0.3f, 420, 545, tailX: 380, tailY: 640),
            SpeechBubble("story_mine_2_2_crowd", startTime: 2, 575, 750, tailX: 580, tailY: 862)));

    private const float TakePickaxeAtSeconds = 3;

    private static bool IsKnightLookingLeft(float time) => time % 1.6f < 0.8f;

    protected override void DrawCut(int panelIndex, float dt)
    {
        switch (panelIndex)
        {
            case 0:
                // The foreman is beaten and drops a reward and his pickaxe. The hero takes the pickaxe and throws his stick away.
                FloorBg();
                DrawBoss(boss, ref bossDown, BossX, BossY, size: 540, dieAt: 0.8f);
                DropItem(Reward, 168, 1216, size: 120, startTime: 1.35f, emptyShareAtBottom: 0.06f, seed: 17);
                var hasPickaxe = SecondsInPanel >= TakePickaxeAtSeconds;
                if (!hasPickaxe) DropItem(FindSprite("comic-pick"), DropX, DropY, size: 190, startTime: 1.2f, emptyShareAtBottom: 0.04f, seed: 41);
                Flash(startTime: 0.8f);
                hero.Hold(hasPickaxe ? Pickaxe : Stick);
                if (hasPickaxe) Sparkles(count: 10, seed: 23, 438, 976, spread: 70, rise: 160, Hex("#ffe58a"));
                Hero(HeroX, HeroY, HeroSize, mood: SecondsInPanel > TakePickaxeAtSeconds ? Mood.Glad : null);
                break;
            case 1:
                // The knight at home is afraid, and looks to the left and to the right.
                Hall();
                Npc(Knight, 498, 1206, size: 380, flip: IsKnightLookingLeft(SecondsInPanel), mood: Mood.Fear);
                break;
            default:
                // Two cats whisper about the knight.
                Hall();
                Npc(Knight, 118, 1026, size: 190, flip: IsKnightLookingLeft(SecondsInPanel), dark: 0.45f, mood: Mood.Fear);
                Npc("crowd0", 348, 1176, size: 300, dark: 0.1f, bob: -4 * MathF.Abs(MathF.Sin(7 * SecondsInPanel + 1)), mood: Mood.Whisper);
                Npc("crowd2", 578, 1206, size: 330, bob: -4 * MathF.Abs(MathF.Sin(8 * SecondsInPanel)), mood: SecondsInPanel > 2 ? Mood.Proud : null);
                break;
        }
    }
}
