/*
 * Stages a three-panel comic in which the slime king bursts and a cat then cleans the crystal ball
 * at home. Build holds the texts and DrawCut picks the scene by panel index. Unlike a stage that
 * calls DrawBoss, this one draws the king itself: DrawTremblingKing until BurstAtSeconds, then the
 * burst in DrawBurstOfSlimeKing, with DrawKingCrown used by both.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story.Episodes;

/// <summary>The slime king bursts. At home, a cat wipes the dust off the crystal ball.</summary>
[Template(BossStory.AddressPrefix + "slime")]
public sealed class SlimeEpisode() : BossStoryStage("slime"), ITemplate
{
    /// <summary>
    /// The sound word in the first panel of Build repeats the 1.6 as a plain number, so change both
    /// together.
    /// </summary>
    private const float BurstAtSeconds = 1.6f, KingX = 258;

    public static SceneObject Build() => BuildComic(new BossStory(), new SlimeEpisode(),
        Panel(
            ShoutBubble("story_slime_0_1_hero", startTime: 0.3f, 500, 560),
            SoundWord("story_slime_0_2_sfx", startTime: 1.6f, 220, 700, 92, "#ff9a4a", hasStar: true),
            SpeechBubble("story_slime_0_3_hero", startTime: 2.7f, 560, 730, tailX: 540, tailY: 812)),
        Panel(
            SpeechBubble("story_slime_1_1_crowd", startTime: 0.3f, 580, 560, tailX: 600, tailY: 650),
            SpeechBubble("story_slime_1_2_crowd", startTime: 2.4f, 560, 770, tailX: 550, tailY: 870)),
        Panel(
            SpeechBubble("story_slime_2_1_princess", startTime: 0.3f, 260, 530, tailX: 250, tailY: 590),
            SpeechBubble("story_slime_2_2_crowd", startTime: 1.8f, 570, 760, tailX: 565, tailY: 860),
            SmallPicture("comic-heart", startTime: 1, 110, 830, 52)));

    protected override void OnGo(int panelIndex)
    {
        base.OnGo(panelIndex);
        hero.Hold(Stick);
    }

    protected override void DrawCut(int panelIndex, float dt)
    {
        const string WipingCat = "crowd2";
        var hop = -4 * MathF.Abs(MathF.Sin(8 * SecondsInPanel));
        switch (panelIndex)
        {
            case 0:
                DrawBurstOfSlimeKing();
                break;
            // The dust goes from 1 at 0.5 seconds to 0 at 1.6, and is 0.5 at 1.05. The cat's look
            // of wonder at 1.8 comes after the ball is clean.
            case 1:
                // In the palace hall, a cat wipes the dust off the crystal ball.
                Hall(dust: 1 - Clamp((SecondsInPanel - 0.5f) / 1.1f));
                Npc(WipingCat, 558, 1196, size: 330, bob: hop, mood: SecondsInPanel < 1.8f ? Mood.Shy : Mood.Wonder);
                break;
            default:
                // Now the ball shows the hero, and the princess weeps.
                Hall(dust: 0);
                Npc(WipingCat, 558, 1196, size: 330, bob: hop, mood: Mood.Wonder);
                Npc("princess", 248, 1206, size: 360, flip: true, mood: Mood.Weep);
                break;
        }
    }

    private void DrawBurstOfSlimeKing()
    {
        FloorBg();
        if (SecondsInPanel < BurstAtSeconds) DrawTremblingKing();
        else
        {
            // The slime king becomes larger and fades out, and a chest falls to the ground.
            var burst = Clamp((SecondsInPanel - BurstAtSeconds) / 0.2f);
            // The burst lasts 0.2 seconds. Halfway, at 1.7 seconds, the king is 480 wide, 341 high
            // and half transparent.
            float w = 400 * (1 + 0.4f * burst), h = 310 * (1 + 0.2f * burst);
            if (burst < 1)
            {
                Quad(FindSprite("comic-king"), KingX, 900, w, h, Color.White.WithAlpha(1 - burst));
                DrawKingCrown(KingX, 900, w, h, alpha: 1 - burst, rot: 0);
            }
            // The chest starts at 1.75 seconds, while the king is still fading, and stays after he
            // is gone at 1.8.
            DropItem(FindSprite("comic-chest"), KingX, 1056, size: 200, startTime: 1.75f, emptyShareAtBottom: 0.03f, seed: 41);
            Flash(startTime: BurstAtSeconds);
        }
        panic = SecondsInPanel <= 2.5f; // The hero is frightened at first.
        Hero(HeroX, SecondsInPanel < BurstAtSeconds ? HeroY : HeroY - 6 * MathF.Abs(MathF.Sin(7 * SecondsInPanel)), HeroSize, mood: Mood.Timid);
    }

    /// <summary>Draws the slime king before the burst. He wobbles, swells and trembles.</summary>
    private void DrawTremblingKing()
    {
        // The wobble is added to the width and taken from the height, so he gets flatter as he
        // gets wider.
        var wobble = 0.06f * MathF.Sin(7 * SecondsInPanel);
        var swell = 0.18f * Clamp((SecondsInPanel - 0.8f) / 0.7f);
        // The trembling starts at 1.15 seconds with a reach of 2 and grows to 6 by 1.6, the moment
        // of the burst.
        var x = SecondsInPanel < 1.15f ? KingX : KingX + MathF.Sin(70 * SecondsInPanel) * (2 + 4 * Clamp((SecondsInPanel - 1.15f) / 0.45f));
        float w = 300 * (1 + wobble + swell), h = 240 * (1 - wobble + 0.6f * swell);
        // The shadow uses KingX and not the trembling x, so it stays in place under him.
        Ellipse(KingX, 1062, 0.45f * w, 26, Color.Black.WithAlpha(0.25f));
        // The centre lies half the height above 1066, which keeps his lower edge on the ground
        // while his height changes.
        Quad(FindSprite("comic-king"), x, 1066 - h / 2, w, h, Color.White);
        DrawKingCrown(x, 1066 - h / 2, w, h, alpha: 1, rot: 1.5f * wobble);
    }

    private void DrawKingCrown(float cx, float cy, float w, float h, float alpha, float rot)
    {
        // The crown scales with the king's width and overlaps his upper edge. For a king 300 wide
        // and 240 high with his centre at 946, his upper edge is at 826. The crown is 111 wide and
        // 66.6 high with its centre at about 812.7, so it reaches about 20 below that edge.
        var crownWidth = 0.37f * w;
        Quad(FindSprite("comic-king-crown"), cx, cy - 0.5f * h - 0.12f * crownWidth, crownWidth, 0.6f * crownWidth, Color.White.WithAlpha(alpha), rot: rot);
    }
}
