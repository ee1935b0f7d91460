using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Story;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>Puts a hero before one boss after another and watches what comes of it.</summary>
internal sealed class FightRing
{
    private const float AtMost = 300;

    private readonly HeadlessGame game;
    private readonly GameField field;

    /// <param name="game">Runs it.</param>
    /// <param name="field">An open field; its own monsters stay away.</param>
    public FightRing(HeadlessGame game, GameField field)
    {
        (this.game, this.field) = (game, field);
        field.Spawner!.maxPerChunk = 0;
        game.RunFrames(2);
    }

    private static BossFight Fight => BossFight.Instance!;

    /// <summary>Puts the hero before a boss. Those of hell only wake for who walks up to them.</summary>
    public static void Meet(GameField field, string id, int diff)
    {
        if (Fight.Challenge(id, diff)) return;
        var lair = FieldLairs.Hell.First(l => l.Battle == id);
        field.Teleport(new Vector2(lair.X + 0.5f, lair.Y - 6.5f));
    }

    /// <summary>Wins against a boss, then breaks the fight off in every other way.</summary>
    /// <param name="id">The boss.</param>
    /// <param name="diff">1 normal, 2 hard.</param>
    /// <param name="faults">Takes what went wrong.</param>
    /// <param name="moments">When it is broken off, in seconds.</param>
    /// <returns>What happened, in a line.</returns>
    public string Play(string id, int diff, List<string> faults, params ReadOnlySpan<float> moments)
    {
        var seen = new FightLog();
        var untold = !BossStory.Seen(id == "twins" && diff == 2 ? BossStory.Deep : id);
        var before = Begin(id, diff);
        var time = Fighting(seen, AtMost);
        var won = Fight.Core is not { Over: true, Won: false } && time < AtMost;
        if (!won) faults.Add(time < AtMost ? $"the hero fainted in \"{seen.Last}\"" : "never won");
        game.RunSeconds(3);
        // In hell nobody has a story but the twins.
        var story = won && untold && BossStory.Has(id);
        if (game.RunUntil(static () => SceneTree.Scene.GetInSelfOrChildren<BossStory>() != null, story ? 10 : 0) != story) faults.Add("a story too many, or none");
        SceneTree.Scene.GetInSelfOrChildren<BossStory>()?.Over();
        game.RunSeconds(0.6f);
        faults.AddRange(before.Left(field).Select(static left => "won, but left behind: " + left));
        foreach (var moment in moments)
        {
            Break(id, diff, moment, "the hero left", faults, Walk);
            Break(id, diff, moment, "the hero fainted", faults, Faint);
            Break(id, diff, moment, "thrown away", faults, () => field.Teleport(field.HomeSpot));
        }
        faults.AddRange(seen.Faults);
        return $"{id,-10} {diff}  {(won ? "won in" : "LOST after")} {time,5:0.0} s  hit {seen.Hits,2} times{seen.HitBy}  patterns: {seen.Patterns}";
    }

    private Leftovers Begin(string id, int diff)
    {
        CheatFlags.God = true;
        field.Save!.Data.HellDoors.Clear();
        field.Teleport(field.HomeSpot);
        game.RunFrames(2);
        var lair = FieldLairs.Get(id) ?? FieldLairs.Hell.First(l => l.Battle == id);
        // Loads the ground before it is looked at.
        field.Teleport(new Vector2(lair.X + 0.5f, lair.Y - 20));
        game.RunFrames(30);
        var before = new Leftovers(field, lair);
        Meet(field, id, diff);
        game.RunUntil(static () => BossFight.Fighting);
        return before;
    }

    /// <summary>Until the fight is decided, or so long.</summary>
    private float Fighting(FightLog log, float atMost)
    {
        var hero = new FightingHero(field, log);
        CheatFlags.God = false;
        var began = Clock.Time;
        while (Fight.Core is { Over: false } boss && Clock.Time - began < atMost)
        {
            hero.Step(boss);
            game.RunFrames();
            log.Watch(boss);
        }
        hero.Stop();
        // What else is dangerous around a lair is none of its business.
        CheatFlags.God = true;
        return Clock.Time - began;
    }

    private void Break(string id, int diff, float moment, string how, List<string> faults, Action end)
    {
        var before = Begin(id, diff);
        var log = new FightLog();
        Fighting(log, moment);
        if (!BossFight.Fighting) return;
        end();
        game.RunSeconds(0.1f);
        game.RunUntil(static () => !BossFight.Fighting, 5);
        faults.AddRange(before.Left(field).Select(left => $"{how} in \"{log.Last}\", left behind: {left}"));
        field.Teleport(field.HomeSpot);
        game.RunSeconds(3);
        faults.AddRange(before.Left(field).Select(left => $"{how} in \"{log.Last}\", left behind for good: {left}"));
        faults.AddRange(log.Faults);
    }

    private void Walk()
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
