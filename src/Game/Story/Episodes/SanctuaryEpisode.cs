using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story.Episodes;

/// <summary>The knight finally comes to the rescue. He falls into the cave head first.</summary>
[Template(BossStory.AddressPrefix + "sanctuary")]
public sealed class SanctuaryEpisode() : BossStoryStage("sanctuary", "sanctuary"), ITemplate
{
    /// <summary>Name of the cat that plays the knight.</summary>
    private const string KnightCatName = "sword";

    public static SceneObject Build() => BuildComic(new BossStory(), new SanctuaryEpisode(),
        Panel(
            Say("story_sanctuary_0_1_sword", startTime: 0.2f, 575, 545, tailX: 580, tailY: 650),
            Say("story_sanctuary_0_2_sword", startTime: 2.6f, 570, 730, tailX: 530, tailY: 825),
            SmallPicture("comic-drop", startTime: 0.6f, 660, 900, 40)),
        Panel(
            Shout("story_sanctuary_1_1_sword", startTime: 0.2f, 375, 400)),
        Panel(
            SoundWord("story_sanctuary_2_1_sfx", startTime: 0.6f, 190, 1130, 84, "#ffd95e"),
            Shout("story_sanctuary_2_2_hero", startTime: 1, 530, 520),
            Say("story_sanctuary_2_3_sword", startTime: 2.6f, 200, 740, tailX: 370, tailY: 930),
            Say("story_sanctuary_2_4_hero", startTime: 4.9f, 560, 690, tailX: 600, tailY: 806)));

    protected override void DrawCut(int panelIndex, float dt)
    {
        switch (panelIndex)
        {
            case 0:
                // The knight prepares to come to the rescue. He trembles.
                Hall();
                Npc(KnightCatName, 508 + 3 * MathF.Sin(50 * t), 1206, 390, mood: t < 2.6f ? Mood.Fear : Mood.Timid);
                break;
            case 1:
                DrawKnightFalling();
                break;
            default:
                DrawKnightLanding();
                break;
        }
    }

    /// <summary>Draws the knight, who falls and turns over and over.</summary>
    private void DrawKnightFalling()
    {
        VGrad(PX, PY, PW, PH, Hex("#120a20"), Hex("#2b2442"));
        // Lines rush upwards, so that the knight seems to fall.
        var random = Rnd(57);
        for (var i = 0; i < 16; i++)
        {
            float column = random.Next(), length = 120 + 220 * random.Next(), speed = 1400 + 900 * random.Next();
            float start = random.Next(), brightness = random.Next();
            // A line begins below the picture, rises until it is completely above it, and begins again. The picture's edges cut it off.
            var risen = (speed * t + PH * start) % (length + PH);
            Rect(PX + PW * column, PY + PH - risen, 3, length, Hex("#cfc3ff").WithAlpha(0.12f + 0.2f * brightness));
        }
        Npc(KnightCatName, 375 + 60 * MathF.Sin(2.4f * t), 816 + 30 * MathF.Sin(3.3f * t), 340, mood: Mood.Panic, rot: 4 * t, waving: 1);
    }

    /// <summary>Draws how the knight lands on his head beside the hero.</summary>
    private void DrawKnightLanding()
    {
        // The knight falls from the ceiling and lands upside down, on his own head, beside the hero. t is the time since the panel appeared.
        const float FallStartTime = 0.3f, FallSeconds = 0.3f, LandingTime = 0.6f;
        if (t is >= LandingTime and < 0.9f) Shake(9 * Pulse(LandingTime, duration: 0.3f));
        FloorBg();
        // The boss already lies on the ground: it was beaten before this panel began.
        const float BeforeThisPanel = -1;
        DrawBoss(boss, ref bossDown, 178, 1046, size: 560, dieAt: BeforeThisPanel);
        // The hero is frightened until he speaks to the knight.
        panic = t is > 0.9f and < 4.9f;
        Hero(603, HeroY, HeroS, mood: t > 4.9f ? Mood.Glad : null);
        if (t < FallStartTime) return;
        // The knight falls. Then he stands on his head and sways.
        const float StartY = -204, FallDistance = 1450, UpsideDown = MathF.PI;
        var fallen = Clamp((t - FallStartTime) / FallSeconds);
        var sinceLanding = t - LandingTime;
        var sway = sinceLanding > 0 ? 0.08f * MathF.Sin(14 * sinceLanding) * MathF.Max(0, 1 - 1.2f * sinceLanding) : 0;
        Npc(KnightCatName, 388, StartY + FallDistance * fallen * fallen, 330, mood: Mood.Fear, rot: UpsideDown + sway, waving: sinceLanding > 0 ? 0.35f : 1);
        if (sinceLanding > 0) Ellipse(388, 1236, 96, 20, Hex("#2a2044"));
    }
}
