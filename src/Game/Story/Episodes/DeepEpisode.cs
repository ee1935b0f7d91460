using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using static Lampwarren.Game.Story.ComicPage;

namespace Lampwarren.Game.Story.Episodes;

/// <summary>The last story, after the win over the twins on hard difficulty. Whoever took the great lamp's light has waited for the hero.</summary>
[Template(BossStory.AddressPrefix + BossStory.Deep)]
public sealed class DeepEpisode() : BossStoryStage(BossStory.Deep, "dragon", "bat"), ITemplate
{
    private const float BatBurstsAtSeconds = 1, DragonBurstsAtSeconds = 1.6f;

    private Sprite? gearWeapon, gearPickaxe;

    public static SceneObject Build() => BuildComic(new BossStory(), new DeepEpisode(),
        Panel(
            ShoutBubble("story_b100_0_1_hero", startTime: 0.2f, 500, 560),
            SoundWord("story_b100_0_2_sfx", startTime: 1, 150, 1010, 66, "#b98af0", degrees: 8),
            SoundWord("story_b100_0_3_sfx", startTime: 1.6f, 230, 720, 96, "#ff9a4a", hasStar: true)),
        Panel(
            SoundWord("story_b100_1_1_sfx", startTime: 0.8f, 210, 300, 62, "#b99af0", degrees: 6),
            SoundWord("story_b100_1_2_sfx", startTime: 1.4f, 530, 400, 72, "#b99af0", degrees: -6),
            SoundWord("story_b100_1_3_sfx", startTime: 2, 375, 570, 104, "#d8b8ff", degrees: 4),
            SpeechBubble("story_b100_1_4_hero", startTime: 2.9f, 375, 735, tailX: 375, tailY: 832)),
        Panel(
            OffscreenVoiceBubble("story_b100_2_1_voice", startTime: 0.7f, 375, 480)),
        Panel(
            OffscreenVoiceBubble("story_b100_3_1_voice", startTime: 0.2f, 375, 480),
            ShoutBubble("story_b100_3_2_hero", startTime: 1.4f, 375, 680)),
        Panel(
            SoundWord("story_b100_4_1_sfx", startTime: 0.4f, 160, 520, 56, "#d8c8f0", degrees: 6),
            SoundWord("story_b100_4_2_sfx", startTime: 1, 500, 560, 96, "#b07af0", degrees: 8, hasStar: true),
            SpeechBubble("story_b100_4_3_hero", startTime: 2.3f, 400, 735, tailX: 405, tailY: 832)),
        Panel(
            OffscreenVoiceBubble("story_b100_5_1_voice", startTime: 1.4f, 375, 900, 420),
            OffscreenVoiceBubble("story_b100_5_2_voice", startTime: 4.6f, 375, 1080, 420)),
        Panel(
            SpeechBubble("story_b100_6_1_hero", startTime: 0.4f, 330, 600, tailX: 470, tailY: 690),
            SpeechBubble("story_b100_6_2_hero", startTime: 2.4f, 530, 760, tailX: 570, tailY: 846),
            Caption("story_b100_6_3_narr", startTime: 5.2f, 375, 152, 500)));

    protected override void OnInit()
    {
        base.OnInit();
        if (UserDataManager.Instance.IsLoaded) WearGear();
    }

    /// <summary>The hero holds his weapon in the first panel and his pickaxe later. If one is missing, he holds the other.</summary>
    protected override void OnGo(int panelIndex)
    {
        base.OnGo(panelIndex);
        hero.Hold(panelIndex == 0 ? gearWeapon ?? gearPickaxe : gearPickaxe ?? gearWeapon);
        panic = panelIndex == 0;
    }

    protected override void DrawCut(int panelIndex, float dt)
    {
        switch (panelIndex)
        {
            case 0: DrawBossesBursting(); break;
            case 1: DrawHeartbeat(); break;
            case 2: DrawGoldenLight(); break;
            case 3: DrawFrightenedHero(); break;
            case 4: DrawBreakingCeiling(); break;
            case 5: Hole(); break;
            default: DrawAllCompanions(); break;
        }
    }

    /// <summary>Returns the detailed comic sprite of a piece of gear, or its normal sprite if there is none.</summary>
    private static Sprite? FindComicSprite(string? art) => string.IsNullOrEmpty(art) ? null : FindSprite("comic-" + art) ?? GearDB.Sprite(art);

    private void DrawBossesBursting()
    {
        // The small bat bursts first, then the large dragon, and a reward falls to the ground. The hero hops with joy.
        FloorBg();
        var (dragon, bat) = (boss, boss2);
        DrawBossPop(dragon, 218, 996, size: 600, popAt: DragonBurstsAtSeconds);
        DrawBossPop(bat, 138, 1196, size: 340, popAt: BatBurstsAtSeconds);
        DropItem(Reward, 258, 1216, size: 140, startTime: 1.75f, emptyShareAtBottom: 0.03f, seed: 41);
        Flash(BatBurstsAtSeconds);
        Flash(DragonBurstsAtSeconds);
        var quake = MathF.Max(0.5f * Pulse(BatBurstsAtSeconds, duration: 0.25f), Pulse(DragonBurstsAtSeconds, duration: 0.35f));
        if (quake > 0) Shake(10 * quake);
        Hero(548, HeroY - 6 * MathF.Abs(MathF.Sin(7 * SecondsInPanel)), HeroSize);
    }

    private void DrawHeartbeat()
    {
        FloorBg();
        Shade(Hex("#0a0614"), 0.55f);
        // The picture shakes and glows with each of three heartbeats. The last one is the strongest.
        var (first, second, third) = (Pulse(startTime: 0.8f, duration: 0.35f), Pulse(startTime: 1.4f, duration: 0.35f), Pulse(startTime: 2, duration: 0.5f));
        var heartbeat = MathF.Max(MathF.Max(first, second), 1.6f * third);
        if (heartbeat > 0) Shake(6 * heartbeat);
        Glow(375, 516, 440, 320, Purple, 0.22f + 0.3f * MathF.Min(1, heartbeat) + 0.04f * MathF.Sin(5 * SecondsInPanel));
        Hero(375, 1206, HeroSize, mood: Mood.Timid);
        if (heartbeat > 0) Shade(Purple, 0.18f * MathF.Min(1, heartbeat));
    }

    /// <summary>Draws the dark lair with a golden light, from which a voice speaks.</summary>
    private void DrawGoldenLight()
    {
        FloorBg();
        Shade(Hex("#0a0614"), 0.5f);
        Glow(375, 476, 480, 360, Hex("#ffd25a"), 0.3f + 0.05f * MathF.Sin(3 * SecondsInPanel));
        Sparkles(count: 24, seed: 71, 375, 476, spread: 320, rise: 240, Hex("#ffe58a"));
        Hero(375, 1206, HeroSize, mood: Mood.Timid);
    }

    private void DrawFrightenedHero()
    {
        const float FrightTime = 1.3f;
        FloorBg();
        Shade(Hex("#0a0614"), 0.45f);
        panic = SecondsInPanel > FrightTime; // This changes the hero's face.
        // The frightened hero hops for 0.7 seconds, lower each time.
        var frightSeconds = SecondsInPanel - FrightTime;
        var hop = panic ? 46 * MathF.Abs(MathF.Sin(9 * frightSeconds)) * MathF.Max(0, 1 - 1.5f * frightSeconds) : 0;
        Hero(375, 1206 - hop, HeroSize);
    }

    private void DrawBreakingCeiling()
    {
        // After two quakes, a crack opens in the ceiling. Purple light and sparks fall from it.
        var quake = MathF.Max(0.4f * Pulse(startTime: 0.4f, duration: 0.2f), Pulse(startTime: 1, duration: 0.4f));
        if (quake > 0) Shake(9 * quake);
        FloorBg(hasBackWall: false);
        Shade(Hex("#0a0614"), 0.55f);
        var opening = Ease(2 * (SecondsInPanel - 1));
        Ceiling(opening);
        if (opening > 0)
        {
            Glow(375, 856, rx: 230 * opening, ry: 560 * opening, Purple, opacity: 0.22f * opening);
            Falling(count: 18, seed: 83, opacity: opening);
        }
        Hero(405, 1206, HeroSize, mood: SecondsInPanel > 1 ? Mood.Wonder : Mood.Timid);
    }

    private void DrawAllCompanions()
    {
        // Specks of light fall through the broken ceiling.
        FloorBg(hasBackWall: false);
        Shade(Hex("#0a0614"), 0.3f);
        Ceiling(crackOpenShare: 1);
        Glow(375, 856, rx: 230, ry: 560, Purple, opacity: 0.18f);
        Falling(count: 14, seed: 97, opacity: 1);
        Companions(y: 1106, pixelSize: 5);
        Hero(573, 1216, HeroSize, mood: SecondsInPanel > 2.4f ? Mood.Glad : Mood.Timid);
    }

    private void WearGear()
    {
        GearData? Row(GearItem? worn) => worn == null ? null : GearDB.Get(worn.Idx);
        gearWeapon = FindComicSprite(Row(Inventory.EquippedWeapon)?.art);
        gearPickaxe = FindComicSprite(Row(Inventory.EquippedPick)?.art);
        var cape = Row(Inventory.EquippedArmor);
        hero.WearCape(FindComicSprite(cape?.art_front), FindComicSprite(cape?.art_back));
    }
}
