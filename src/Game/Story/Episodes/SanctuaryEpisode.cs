using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story.Episodes;

/// <summary>The knight finally comes to the rescue. He falls into the cave head first.</summary>
[Template(BossStory.AddressPrefix + "sanctuary")]
public sealed class SanctuaryEpisode() : BossStoryStage("sanctuary", "sanctuary"), ITemplate
{
    /// <summary>Times in the last panel, in seconds: the knight lands, the picture stops shaking, and the hero speaks to him.</summary>
    private const float LandingAtSeconds = 0.6f, ShakeEndsAtSeconds = 0.9f, HeroSpeaksAtSeconds = 4.9f;

    public static SceneObject Build() => BuildComic(new BossStory(), new SanctuaryEpisode(),
        Panel(
            SpeechBubble("story_sanctuary_0_1_sword", startTime: 0.2f, 575, 545, tailX: 580, tailY: 650),
            SpeechBubble("story_sanctuary_0_2_sword", startTime: 2.6f, 570, 730, tailX: 530, tailY: 825),
            SmallPicture("comic-drop", startTime: 0.6f, 660, 900, 40)),
        Panel(
            ShoutBubble("story_sanctuary_1_1_sword", startTime: 0.2f, 375, 400)),
        Panel(
            SoundWord("story_sanctuary_2_1_sfx", startTime: LandingAtSeconds, 190, 1130, 84, "#ffd95e"),
            ShoutBubble("story_sanctuary_2_2_hero", startTime: 1, 530, 520),
            SpeechBubble("story_sanctuary_2_3_sword", startTime: 2.6f, 200, 740, tailX: 370, tailY: 930),
            SpeechBubble("story_sanctuary_2_4_hero", startTime: HeroSpeaksAtSeconds, 560, 690, tailX: 600, tailY: 806)));

    protected override void DrawCut(int panelIndex, float dt)
    {
        switch (panelIndex)
        {
            case 0:
                // The knight prepares to come to the rescue. He trembles.
                Hall();
                Npc(Knight, 508 + 3 * MathF.Sin(50 * SecondsInPanel), 1206, size: 390, mood: SecondsInPanel < 2.6f ? Mood.Fear : Mood.Timid);
                break;
            case 1:
                DrawKnightFalling();
                break;
            default:
                DrawKnightLanding();
                break;
        }
    }

    private void DrawKnightFalling()
    {
        FillPicture(Hex("#120a20"), Hex("#2b2442"));
        // Lines rush upwards, so that the knight seems to fall.
        var random = Rnd(seed: 57);
        for (var i = 0; i < 16; i++)
        {
            float column = random.Next(), length = 120 + 220 * random.Next(), speed = 1400 + 900 * random.Next();
            float start = random.Next(), brightness = random.Next();
            // A line begins below the picture, rises until it is completely above it, and begins again. The picture's edges cut it off.
            var risen = (speed * SecondsInPanel + PictureHeight * start) % (length + PictureHeight);
            Rect(PictureLeft + PictureWidth * column, PictureTop + PictureHeight - risen, 3, length, Hex("#cfc3ff").WithAlpha(0.12f + 0.2f * brightness));
        }
        float knightX = 375 + 60 * MathF.Sin(2.4f * SecondsInPanel), knightY = 816 + 30 * MathF.Sin(3.3f * SecondsInPanel);
        Npc(Knight, knightX, knightY, size: 340, mood: Mood.Panic, rot: 4 * SecondsInPanel, waving: 1);
    }

    /// <summary>Draws the lair, where the knight falls from the ceiling and lands on his own head, between the beaten boss and the hero.</summary>
    private void DrawKnightLanding()
    {
        if (SecondsInPanel is >= LandingAtSeconds and < ShakeEndsAtSeconds) Shake(9 * Pulse(LandingAtSeconds, duration: 0.3f));
        FloorBg();
        const float BeforeThisPanel = -1;
        DrawBoss(boss, ref bossDown, 178, 1046, size: 560, dieAt: BeforeThisPanel);
        panic = SecondsInPanel is > ShakeEndsAtSeconds and < HeroSpeaksAtSeconds;
        Hero(603, HeroY, HeroSize, mood: SecondsInPanel > HeroSpeaksAtSeconds ? Mood.Glad : null);
        const float FallStartTime = 0.3f, FallSeconds = 0.3f, StartY = -204, FallDistance = 1450, UpsideDown = MathF.PI;
        if (SecondsInPanel < FallStartTime) return;
        var fallen = Clamp((SecondsInPanel - FallStartTime) / FallSeconds);
        var sinceLanding = SecondsInPanel - LandingAtSeconds;
        var sway = sinceLanding > 0 ? 0.08f * MathF.Sin(14 * sinceLanding) * MathF.Max(0, 1 - 1.2f * sinceLanding) : 0;
        var armWaveStrength = sinceLanding > 0 ? 0.35f : 1;
        Npc(Knight, 388, StartY + FallDistance * fallen * fallen, size: 330, mood: Mood.Fear, rot: UpsideDown + sway, waving: armWaveStrength);
        if (sinceLanding > 0) Ellipse(388, 1236, 96, 20, Hex("#2a2044")); // The hole in which his head is stuck
    }
}
