using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Twins;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>Writes pictures of a boss fight. Other commands use it to begin a fight.</summary>
internal static class BossFightFilm
{
    private const int PicturesPerRow = 8, PictureShrinkFactor = 3, FramesBetweenPictures = 30;

    /// <summary>Frames from the start of a state to its picture, if its text appears late. Keys: <see cref="GetFightMomentName"/>.</summary>
    private static readonly Dictionary<string, int> FramesUntilPictureByFightMoment = new() { ["card"] = 60, ["gale2"] = 98 };

    /// <summary>Gives the hero the gear for this boss. The two bosses of hell come right before the twins, so he gets the same gear.</summary>
    public static void GiveGearForBoss(string bossId, int difficulty) =>
        MissionGear.GiveGearForBoss(bossId.StartsWith("hell", StringComparison.Ordinal) ? "twins" : bossId, difficulty, withSkills: true);

    /// <summary>Takes the hero to the boss, and waits until the boss is awake.</summary>
    public static BossCore StartFight(FilmStage stage, string bossId, int difficulty)
    {
        FightRing.ChallengeOrApproachBoss(stage.Field, bossId, difficulty);
        stage.FastForward(30);
        while (BossFight.Instance!.Core is not { IsWakingUp: false, IsIgnoringHero: false }) stage.FastForward(1);
        return BossFight.Instance.Core;
    }

    /// <summary>Writes a sheet with one picture for each half second. If both times are the same, it writes one large picture of that moment.</summary>
    /// <param name="fromSeconds">Seconds after the boss began to wake.</param>
    public static void WritePictureSheet(string bossId, int difficulty, string path, float fromSeconds, float toSeconds)
    {
        using var stage = new FilmStage();
        stage.Field.Spawner!.maxPerChunk = 0;
        FightRing.ChallengeOrApproachBoss(stage.Field, bossId, difficulty);
        var pictures = new List<Texture>();
        var isSinglePicture = fromSeconds >= toSeconds;
        var hero = new FightingHero(stage.Field, new FightLog());
        for (var frame = 0; frame <= toSeconds * 60; frame++)
        {
            if (BossFight.Instance!.Core is { Over: false } boss) hero.PlayFrame(boss);
            stage.PlayFrames(1);
            if (frame < (int)(fromSeconds * 60)) continue;
            if (!isSinglePicture && frame % FramesBetweenPictures != 0) continue;
            Console.WriteLine($"{frame / 60f,5:0.0} s  {BossFight.Instance.Core?.State}");
            pictures.Add(stage.TakePicture());
            if (isSinglePicture) break;
        }
        PictureFile.WritePng(pictures.Count == 1 ? pictures[0] : MakePictureSheet(pictures), path);
    }

    /// <summary>Writes a picture of each state of the boss, from its name card until the word of victory has disappeared.</summary>
    /// <param name="shrinkFactor">Divides width and height of the pictures.</param>
    public static void WritePictureOfEachState(string bossId, int difficulty, string folder, int shrinkFactor = 1)
    {
        // Wait until the text of a new state is visible.
        const int UsualFramesUntilPicture = 22;
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage(shrink: shrinkFactor);
        stage.Field.Spawner!.maxPerChunk = 0;
        FightRing.ChallengeOrApproachBoss(stage.Field, bossId, difficulty);
        var hero = new FightingHero(stage.Field, new FightLog());
        var filmedMoments = new HashSet<string>();
        var (lastMoment, framesInMoment) = ("", 0);
        // The film ends after this many frames without a fight. Some pass before the boss appears, the others after the hero's victory.
        for (var idleFramesLeft = 120; idleFramesLeft > 0;)
        {
            var boss = BossFight.Instance!.Core;
            if (boss is { Over: false }) hero.PlayFrame(boss);
            // If the hero has lost, the film goes on at least until the boss has disappeared.
            else if (boss is null or { Won: true }) idleFramesLeft--;
            stage.PlayFrameWithoutDrawing();
            var moment = GetFightMomentName(boss);
            if (moment != lastMoment) (lastMoment, framesInMoment) = (moment, 0);
            framesInMoment++;
            var framesUntilPicture = FramesUntilPictureByFightMoment.GetValueOrDefault(moment, UsualFramesUntilPicture);
            if (framesInMoment != framesUntilPicture || !filmedMoments.Add(moment)) continue;
            stage.PlayFrames(2);
            PictureFile.WritePng(stage.TakePicture(), Path.Combine(folder, $"{bossId}-{filmedMoments.Count:00}-{moment}.png"));
        }
    }

    /// <summary>Returns a name for how the fight looks now, such as "charge2" for a charge in the second phase. It is part of the file names.</summary>
    private static string GetFightMomentName(BossCore? boss)
    {
        if (boss == null) return "";
        if (boss.Won) return "won";
        if (boss.IsWakingUp) return "card";
        return (boss.Banner > 0 ? "banner-" : "") + GetBossStateName(boss) + boss.Phase;
    }

    /// <summary>Returns what the boss does. The twins act at the same time, so both their states are named.</summary>
    internal static string GetBossStateName(BossCore boss) => boss.Brain is TwinsBrain twins ? $"{twins.Bat.St}-{twins.Dragon.St}" : boss.State;

    private static Texture MakePictureSheet(List<Texture> pictures)
    {
        var (w, h) = (Offscreen.WidthPx / PictureShrinkFactor, Offscreen.HeightPx / PictureShrinkFactor);
        var rows = (pictures.Count + PicturesPerRow - 1) / PicturesPerRow;
        var sheet = new Texture(w * PicturesPerRow, h * rows, "fight");
        // Take the middle pixel of each 3 × 3. Leave out the first row and column of each picture, so that lines separate them.
        foreach (var (i, picture) in pictures.Index())
        {
            var (left, bottom) = (i % PicturesPerRow * w, (rows - 1 - i / PicturesPerRow) * h);
            for (var y = 1; y < h; y++)
                for (var x = 1; x < w; x++) sheet[left + x, bottom + y] = picture[x * PictureShrinkFactor + 1, y * PictureShrinkFactor + 1];
        }
        return sheet;
    }
}
