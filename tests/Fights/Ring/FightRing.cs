using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>Plays fights with bosses, and finds out whether the hero can win and what the fights leave behind.</summary>
internal sealed class FightRing
{
    private const float MaxFightSeconds = 300;

    private readonly HeadlessGame game;
    private readonly GameField field;

    /// <param name="field">An open field. Its own monsters are switched off.</param>
    public FightRing(HeadlessGame game, GameField field)
    {
        (this.game, this.field) = (game, field);
        field.Spawner!.maxPerChunk = 0;
        game.RunFrames(2);
    }

    private static BossFight Fight => BossFight.Instance!;

    /// <summary>Starts a fight. The bosses of hell only wake when the hero walks up to them.</summary>
    public static void ChallengeOrApproachBoss(GameField field, string id, int diff)
    {
        if (Fight.Challenge(id, diff)) return;
        var lair = FieldLairs.Hell.First(l => l.Battle == id);
        field.Teleport(new Vector2(lair.X + 0.5f, lair.Y - 6.5f));
    }

    /// <summary>Wins against a boss. Then fights it again, and ends these fights in every other way.</summary>
    /// <param name="diff">1 normal, 2 hard.</param>
    /// <param name="interruptionTimes">When the other fights are interrupted, in seconds after their start.</param>
    /// <returns>A summary of the first fight in one line.</returns>
    public string PlayFightsAndSummarizeFirst(string id, int diff, List<string> faults, params ReadOnlySpan<float> interruptionTimes)
    {
        var log = new FightLog();
        // The win over the twins on hard has a story of its own.
        var story = id == "twins" && diff == 2 ? BossStory.Deep : id;
        var isStoryNew = !BossStory.Seen(story);
        var fieldBefore = StartFight(id, diff);
        var time = PlayFightAndGetSeconds(log, MaxFightSeconds);
        var hasWon = WasFightWonInTime(time);
        if (!hasWon) faults.Add(time < MaxFightSeconds ? $"the hero fainted in \"{log.LastBossState}\"" : "never won");
        game.RunSeconds(3);
        // The bosses of hell have no story.
        CheckAndEndStory(isExpected: hasWon && isStoryNew && BossStory.Has(story), faults);
        faults.AddRange(fieldBefore.FindDifferences(field).Select(static leftover => "won, but left behind: " + leftover));
        // Interrupt further fights in three ways at each of these times.
        foreach (var moment in interruptionTimes)
        {
            PlayInterruptedFight(id, diff, moment, "the hero left", faults, WalkOut);
            PlayInterruptedFight(id, diff, moment, "the hero fainted", faults, Faint);
            PlayInterruptedFight(id, diff, moment, "the hero was teleported away", faults, () => field.Teleport(field.HomeSpot));
        }
        faults.AddRange(log.Faults);
        var result = hasWon ? "won in" : "LOST after";
        return $"{id,-10} {diff}  {result} {time,5:0.0} s  hit {log.HitsOnHero,2} times{log.HitSummary}  patterns: {log.SeenAttackStateSummary}";
    }

    /// <summary>Whether the fight that has just ended was won. If the boss is already gone, it was beaten, too.</summary>
    private static bool WasFightWonInTime(float fightSeconds)
    {
        var hasLost = Fight.Core is { Over: true, Won: false };
        return !hasLost && fightSeconds < MaxFightSeconds;
    }

    /// <summary>Ends the story if one begins.</summary>
    private void CheckAndEndStory(bool isExpected, List<string> faults)
    {
        var hasBegun = game.RunUntil(static () => SceneTree.SceneRoot.GetInSelfOrChildren<BossStory>() != null, isExpected ? 10 : 0);
        if (hasBegun != isExpected) faults.Add(isExpected ? "the story is missing" : "a story appears again");
        SceneTree.SceneRoot.GetInSelfOrChildren<BossStory>()?.Over();
        game.RunSeconds(0.6f);
    }

    private FieldBeforeFight StartFight(string id, int diff)
    {
        // Nothing may hurt the hero on his way to the boss.
        CheatFlags.God = true;
        // Close the doors of hell again: otherwise the bosses that guard them count as beaten.
        field.Save!.Data.HellDoors.Clear();
        field.Teleport(field.HomeSpot);
        game.RunFrames(2);
        var lair = FieldLairs.Get(id) ?? FieldLairs.Hell.First(l => l.Battle == id);
        // Load the ground around the lair before it is compared.
        field.Teleport(new Vector2(lair.X + 0.5f, lair.Y - 20));
        game.RunFrames(30);
        var fieldBefore = new FieldBeforeFight(field, lair);
        ChallengeOrApproachBoss(field, id, diff);
        game.RunUntil(static () => BossFight.Fighting);
        return fieldBefore;
    }

    /// <summary>Plays until the fight is decided or the time is over. Returns how many seconds that took.</summary>
    private float PlayFightAndGetSeconds(FightLog log, float maxSeconds)
    {
        var hero = new FightingHero(field, log);
        CheatFlags.God = false;
        var startTime = Clock.Time;
        while (Fight.Core is { Over: false } boss && Clock.Time - startTime < maxSeconds)
        {
            hero.PlayFrame(boss);
            game.RunFrames();
            log.RecordFrame(boss);
        }
        hero.Stop();
        // Protect the hero from other dangers around the lair, which are no part of this test.
        CheatFlags.God = true;
        return Clock.Time - startTime;
    }

    /// <summary>Plays a fight up to a moment and ends it. Adds what it leaves behind to the faults.</summary>
    /// <param name="moment">Seconds after the start of the fight.</param>
    /// <param name="reason">Describes in the faults how the fight ended.</param>
    private void PlayInterruptedFight(string id, int diff, float moment, string reason, List<string> faults, Action endFight)
    {
        var fieldBefore = StartFight(id, diff);
        var log = new FightLog();
        PlayFightAndGetSeconds(log, maxSeconds: moment);
        // The hero may already have fainted or won.
        if (!BossFight.Fighting) return;
        endFight();
        game.RunSeconds(0.1f);
        game.RunUntil(static () => !BossFight.Fighting, maxSeconds: 5);
        faults.AddRange(fieldBefore.FindDifferences(field).Select(leftover => $"{reason} in \"{log.LastBossState}\", left behind: {leftover}"));
        // What is still there when the hero is far away would stay in the cave for ever.
        field.Teleport(field.HomeSpot);
        game.RunSeconds(3);
        faults.AddRange(fieldBefore.FindDifferences(field).Select(leftover => $"{reason} in \"{log.LastBossState}\", left behind for good: {leftover}"));
        faults.AddRange(log.Faults);
    }

    private void WalkOut()
    {
        var lair = Fight.Lair!;
        field.Hero!.Object.WorldPosition = new Vector2(lair.X + 0.5f, lair.Y - 8.5f);
        game.RunFrames(2);
    }

    private void Faint()
    {
        CheatFlags.God = false;
        field.HeroHealth!.Smite(field.Hero!.Object.WorldPosition);
    }
}
