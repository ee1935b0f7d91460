/*
 * Builds a comic of four panels and draws the picture behind the texts of each one. Build hands
 * the panels to BuildComic together with a BossStory and this stage. OnGo then sets the lamp for a
 * panel, and DrawCut picks the scene by the same index, so the order of the panels in Build must
 * match the cases there. Movements and moods are calculated from SecondsInPanel, and several of
 * their times repeat the start times of the bubbles.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story.Episodes;

/// <summary>The great lamp burns again, and the way home is open. But the hero stays, because somebody has to look after the campfire.</summary>
[Template(BossStory.AddressPrefix + "twins")]
public sealed class TwinsEpisode() : BossStoryStage("twins", "dragon", "bat"), ITemplate
{
    private static readonly string[] BackRowCats = ["crowd0", "crowd1", "crowd3"], FrontRowCats = ["crowd2", "crowd4", "crowd5"];

    public static SceneObject Build() => BuildComic(new BossStory(), new TwinsEpisode(),
        Panel(
            SpeechBubble("story_twins_0_1_sword", startTime: 1.6f, 560, 530, tailX: 640, tailY: 850),
            ShoutBubble("story_twins_0_2_hero", startTime: 3.3f, 300, 700)),
        Panel(
            SpeechBubble("story_twins_1_1_crowd", startTime: 0.3f, 560, 640, tailX: 560, tailY: 800),
            SpeechBubble("story_twins_1_2_princess", startTime: 2.4f, 190, 845, tailX: 160, tailY: 918)),
        Panel(
            SpeechBubble("story_twins_2_1_princess", startTime: 0.4f, 210, 520, tailX: 290, tailY: 670),
            SpeechBubble("story_twins_2_2_princess", startTime: 2.3f, 560, 620, tailX: 450, tailY: 700)),
        Panel(
            SpeechBubble("story_twins_3_1_hero", startTime: 0.4f, 550, 650, tailX: 570, tailY: 806),
            SpeechBubble("story_twins_3_2_sword", startTime: 4, 190, 760, tailX: 160, tailY: 862),
            Caption("story_twins_3_3_narr", startTime: 7, 375, 150, 500)));

    protected override void OnGo(int panelIndex)
    {
        // The lamp is dark in panel 0, where the twins fall, and lit in the later ones. Setting
        // both values here puts it out again if panel 0 is entered a second time.
        base.OnGo(panelIndex);
        IsLampLit = panelIndex > 0;
    }

    protected override void DrawCut(int panelIndex, float dt)
    {
        switch (panelIndex)
        {
            case 0:
                // The twins are beaten and drop the reward. The knight stands by proudly.
                FloorBg();
                // The smaller twin falls at 0.7 seconds and the larger one at 1.1, each with a
                // flash at the same moment. The reward follows at 1.5, so these times must move
                // together.
                DrawBoss(boss, ref bossDown, 198, 996, size: 600, dieAt: 1.1f);
                DrawBoss(boss2, ref boss2Down, 138, 1196, size: 340, dieAt: 0.7f);
                DropItem(Reward, 288, 1216, size: 140, startTime: 1.5f, emptyShareAtBottom: 0.03f, seed: 41);
                Flash(startTime: 0.7f);
                Flash(startTime: 1.1f);
                Npc(Knight, 640, 1196, size: 350, mood: Mood.Proud, rot: -0.1f);
                panic = SecondsInPanel < 1.6f; // The hero is frightened at first.
                // The absolute sine gives hops of up to 6 pixels, and the minus lifts the hero
                // because Y grows downwards. His mood changes at 3.3 seconds, when his shout
                // appears.
                Hero(430, HeroY - 6 * MathF.Abs(MathF.Sin(7 * SecondsInPanel)), HeroSize, mood: SecondsInPanel > 3.3f ? Mood.Timid : Mood.Glad);
                break;
            case 1:
                DrawCheers();
                break;
            case 2:
                // The way home is open: the light that summons heroes shines again.
                Temple(glow: 1);
                LightPillar(opacity: 0.8f + 0.1f * MathF.Sin(3 * SecondsInPanel));
                // She begins to weep at 2.3 seconds, together with her second bubble.
                Npc("princess", 375, 1066, size: 380, flip: true, mood: SecondsInPanel > 2.3f ? Mood.Weep : Mood.Glad);
                Sparkles(count: 24, seed: 61, 375, CY, spread: 220, rise: 700, Hex("#e8fbff"));
                break;
            default:
                CampNight();
                break;
        }
    }

    /// <summary>Draws the hall under the burning lamp, where two rows of cats hop for joy and the princess weeps.</summary>
    private void DrawCheers()
    {
        Hall();
        // The back row is drawn first, so that the mage and the front row cover it. Adding j
        // inside the sine shifts each cat's hop, so the row doesn't jump as one.
        for (var j = 0; j < 3; j++)
            Npc(BackRowCats[j], 328 + 150 * j, 1086, size: 250, dark: 0.15f, bob: -18 * MathF.Abs(MathF.Sin(11 * SecondsInPanel + j)), mood: Mood.Cheer);
        Npc("mage", 668, 1116, size: 300, dark: 0.05f, bob: -16 * MathF.Abs(MathF.Sin(10 * SecondsInPanel + 2)), mood: Mood.Glad);
        for (var j = 0; j < 3; j++)
            Npc(FrontRowCats[j], 358 + 150 * j, 1216, size: 290, bob: -22 * MathF.Abs(MathF.Sin(1.7f * j + 12 * SecondsInPanel)), mood: Mood.Cheer);
        // The fast sine moves her 2 pixels to either side about six times per second, which looks
        // like sobbing.
        Npc("princess", 158 + 2 * MathF.Sin(40 * SecondsInPanel), 1226, size: 330, flip: true, mood: Mood.Weep);
    }
}
