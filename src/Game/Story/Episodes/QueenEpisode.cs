using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story.Episodes;

/// <summary>The queen's honey is good, but the mage still hears bees everywhere.</summary>
[Template(BossStory.AddressPrefix + "queen")]
public sealed class QueenEpisode() : BossStoryStage("queen", "queen"), ITemplate
{
    private const float GrabRewardAtSeconds = 2.2f;

    public static SceneObject Build() => BuildComic(new BossStory(), new QueenEpisode(),
        Panel(
            SpeechBubble("story_queen_0_1_hero", startTime: 1.2f, 210, 560, tailX: 380, tailY: 660),
            ShoutBubble("story_queen_0_2_hero", startTime: 2.9f, 545, 570)),
        Panel(
            SpeechBubble("story_queen_1_1_mage", startTime: 0.2f, 565, 540, tailX: 530, tailY: 645),
            SoundWord("story_queen_1_2_sfx", startTime: 1, 150, 940, 50, "#ffd95e", degrees: 8),
            SoundWord("story_queen_1_3_sfx", startTime: 2, 200, 1100, 66, "#ffb45a", degrees: 8),
            ShoutBubble("story_queen_1_4_mage", startTime: 2.7f, 540, 735)),
        Panel(
            SpeechBubble("story_queen_2_1_crowd", startTime: 0.3f, 420, 545, tailX: 360, tailY: 640),
            SpeechBubble("story_queen_2_2_crowd", startTime: 2.2f, 585, 770, tailX: 580, tailY: 862)));

    protected override void DrawCut(int panelIndex, float dt)
    {
        switch (panelIndex)
        {
            case 0:
                // The queen is beaten and drops her honey. The hero raises his paws to grab the honey.
                var hasGrabbed = SecondsInPanel >= GrabRewardAtSeconds;
                FloorBg();
                DrawBoss(boss, ref bossDown, 158, 1066, size: 580, dieAt: 0.9f);
                if (!hasGrabbed) DropItem(Reward, DropX, DropY, size: 150, startTime: 1.3f, emptyShareAtBottom: 0.06f, seed: 41);
                Flash(startTime: 0.9f);
                flail = Clamp((SecondsInPanel - GrabRewardAtSeconds) / 0.3f); // How far the hero has raised his paws, 0 to 1.
                Hero(HeroX, HeroY, HeroSize, mood: SecondsInPanel > GrabRewardAtSeconds ? Mood.Glad : null);
                if (hasGrabbed) DrawHoneyInPaws();
                break;
            case 1:
                // Sound words appear after one and two seconds. The mage flinches at each of them.
                var flinch = MathF.Max(Pulse(startTime: 1, duration: 0.35f), Pulse(startTime: 2, duration: 0.35f));
                if (flinch > 0) Shake(8 * flinch);
                Hall();
                Npc("mage", 478, 1206, size: 380, mood: SecondsInPanel < 1 ? Mood.Timid : Mood.Fear, rot: -0.25f * flinch);
                break;
            default:
                Hall();
                // The mage still flinches every 1.3 seconds.
                var sinceFlinch = SecondsInPanel % 1.3f - 0.6f;
                var mageRotation = sinceFlinch is >= 0 and < 0.35f ? -0.25f * (1 - sinceFlinch / 0.35f) : 0;
                Npc("mage", 118, 1026, size: 190, dark: 0.4f, mood: Mood.Fear, rot: mageRotation);
                Npc("crowd0", 348, 1176, size: 300, dark: 0.1f, bob: -4 * MathF.Abs(MathF.Sin(7 * SecondsInPanel + 1)), mood: Mood.Shy);
                Npc("crowd2", 578, 1206, size: 330, bob: -4 * MathF.Abs(MathF.Sin(8 * SecondsInPanel)), mood: SecondsInPanel > 2.2f ? Mood.Shy : null);
                break;
        }
    }

    /// <summary>Draws the honey, which flies to the hero's raised paws and shines as soon as he has it.</summary>
    private void DrawHoneyInPaws()
    {
        const float FlightSeconds = 0.45f, FlightEndTime = 2.65f, PawsX = 518;
        var pawsY = 726 + 6 * MathF.Sin(5 * SecondsInPanel);
        if (SecondsInPanel > FlightEndTime)
        {
            Glow(PawsX, pawsY, 150, 150, Hex("#ffe58a"), 0.4f);
            Sparkles(count: 12, seed: 29, PawsX, pawsY + 40, spread: 90, rise: 160, Hex("#ffe58a"));
        }
        FlyTo(Reward, DropX, 1140, PawsX, pawsY, size: 150, GrabRewardAtSeconds, FlightSeconds);
    }
}
