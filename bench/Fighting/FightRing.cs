/*
 * Plays boss fights in a headless game and collects what goes wrong in them. Play first lets a
 * fight run to its decision, then starts it anew for each of the Moments and ends it in three
 * ways: by walking off, fainting or teleporting home. Begin prepares each of these fights and
 * returns a Leftovers made before the challenge, against which the field is checked afterwards.
 * The fights share one game and field, so each starts from what the one before has left.
 */
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Fighting;

/// <summary>Puts a hero before one boss after another and watches what comes of it.</summary>
internal sealed class FightRing : IDisposable
{
    private const float AtMost = 300;

    /// <summary>When a fight is broken off, in seconds: early, late, and in its rage.</summary>
    private static readonly float[] Moments = [4.2f, 7.1f, 10.4f, 14.3f, 19.6f, 47.9f, 52.2f, 58.7f];

    /// <summary>
    /// Made before the constructor's body runs, so the game exists when OpenField is called.
    /// </summary>
    private readonly HeadlessGame game = new();
    private readonly GameField field;

    public FightRing()
    {
        field = CaveShots.OpenField(7);
        field.Spawner!.maxPerChunk = 0;
        game.Frames(2);
    }

    public int Faults { get; private set; }

    private static BossFight Fight => BossFight.Instance!;

    /// <summary>One line for a boss and difficulty; more when something is wrong.</summary>
    public void Play(string id, int diff)
    {
        var seen = new FightLog();
        var faults = new List<string>();
        Rand.Seed(diff);
        var before = Begin(id, diff);
        var time = Fighting(seen, AtMost);
        // A missing Core counts as won too. If it is over without Won after 80 s, the hero
        // fainted; at 300 s it is "never won".
        var won = Fight.Core is not { Over: true, Won: false } && time < AtMost;
        if (!won) faults.Add(time < AtMost ? $"the hero fainted in \"{seen.Last}\"" : "never won");
        game.Seconds(3);
        faults.AddRange(before.Left(field).Select(static left => "won, but left behind: " + left));
        foreach (var moment in Moments)
        {
            Break(id, diff, moment, "the hero left", faults, Walk);
            Break(id, diff, moment, "the hero fainted", faults, Faint);
            Break(id, diff, moment, "thrown away", faults, () => field.Teleport(field.HomeSpot));
        }
        faults.AddRange(seen.Faults);
        Console.WriteLine($"{id,-10} {diff}  {(won ? "won in" : "LOST after")} {time,5:0.0} s  hit {seen.Hits,2} times{seen.HitBy}  patterns: {seen.Patterns}");
        foreach (var fault in faults.Distinct()) Console.WriteLine("    FAULT: " + fault);
        // Repeats count as well: three equal faults print one line but add 3.
        Faults += faults.Count;
    }

    public void Dispose() => game.Dispose();

    private Leftovers Begin(string id, int diff)
    {
        Fight.Challenge("", 0);
        field.Save!.Data.HellDoors.Clear();
        field.Teleport(field.HomeSpot);
        game.Frames(2);
        var lair = FieldLairs.Get(id) ?? FieldLairs.Hell.First(l => l.Battle == id);
        // Loads the ground before it is looked at.
        field.Teleport(new Vector2(lair.X + 0.5f, lair.Y - 20));
        game.Frames(30);
        var before = new Leftovers(field, lair);
        // If Challenge returns false, the hero is put 6.5 below the lair instead, and the game
        // runs until the fight is on.
        if (!Fight.Challenge(id, diff))
        {
            field.Teleport(new Vector2(lair.X + 0.5f, lair.Y - 6.5f));
            game.Until(static () => BossFight.Fighting);
        }
        return before;
    }

    /// <summary>Until the fight is decided, or so long.</summary>
    private float Fighting(FightLog log, float atMost)
    {
        var hero = new FightingHero(field, log);
        var began = Clock.Time;
        while (Fight.Core is { Over: false } boss && Clock.Time - began < atMost)
        {
            hero.Step(boss);
            game.Frames();
            // Takes the boss read before the frame, so the log also sees the frame that ends the
            // fight.
            log.Watch(boss);
        }
        hero.Stop();
        return Clock.Time - began;
    }

    private void Break(string id, int diff, float moment, string how, List<string> faults, Action end)
    {
        var before = Begin(id, diff);
        var log = new FightLog();
        Fighting(log, moment);
        if (Fight.Core == null) return;
        end();
        game.Seconds(0.1f);
        game.Until(static () => !BossFight.Fighting, 5);
        // Checked twice: here soon after the end, and again after going home and 3 more seconds.
        // What stays is reported both times.
        faults.AddRange(before.Left(field).Select(left => $"{how} in \"{log.Last}\", left behind: {left}"));
        field.Teleport(field.HomeSpot);
        game.Seconds(3);
        faults.AddRange(before.Left(field).Select(left => $"{how} in \"{log.Last}\", left behind for good: {left}"));
        faults.AddRange(log.Faults);
    }

    private void Walk()
    {
        var lair = Fight.Lair!;
        field.Hero!.Object.WorldPosition = new Vector2(lair.X + 0.5f, lair.Y - 8.5f);
        game.Frames(2);
        // Adds to Faults directly, so this one is not among the lines that Play prints.
        if (Fight.Core is { HeroOff: false }) Faults++;
    }

    private void Faint() => field.HeroHealth!.Smite(field.Hero!.Object.WorldPosition);
}
