using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.World;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Bouts [ID [1|2]] [rounds=N] [walls] [people] [taught] [again] [potion] [bare] [king] [alone]": who wins against a boss, a careful
/// player and one who walks up to it, strikes and never steps aside? "walls" plays four other players in their place. Each of them
/// stands still at one wall of the arena, and must lose. "people" adds three who react after 0.25, 0.3 and 0.4 seconds, and err;
/// "taught" lets these do what the missions' hints say. All have what the missions give until they send them there: gear, camp,
/// companions and some training, each time with other luck at the forge. "again" is a later try, when the camp's blessing is over;
/// "potion" adds one that heals, "bare" leaves out the training. Three of ten players never won the slime king's companion: "king"
/// adds it, "alone" leaves out all of them. Without a boss all fights of the missions; with one also which states of the boss cost
/// him what, where a "!" marks its rage.
/// </summary>
public static class Bouts
{
    private const float AtMost = 400;

    private static readonly (string Id, int Diff)[] All =
    [
        ("slime", 1), ("mine", 1), ("moss", 1), ("queen", 1), ("slime", 2), ("crystal", 1), ("penguin", 1), ("sanctuary", 1),
        ("hellbat", 1), ("helldragon", 1), ("twins", 1), ("mine", 2), ("crystal", 2), ("sanctuary", 2),
    ];

    private static readonly Fighter[] Usual = [new("careful", static (_, _) => new CarefulHero().Step), new("never dodges", static (_, _) => CarelessHero.Step)];

    private static readonly Fighter[] AtWalls =
        [AtWall("north", Vector2.UnitY), AtWall("south", -Vector2.UnitY), AtWall("west", -Vector2.UnitX), AtWall("east", Vector2.UnitX)];

    private static readonly Fighter[] People = [.. ((float[])[0.25f, 0.3f, 0.4f]).Select(static reaction =>
        new Fighter($"after {reaction:0.00} s", (seed, habit) => new HumanHero(reaction, new Random(seed), habit).Step))];

    public static void Run(string[] args)
    {
        var one = args.Length > 0 && Array.Exists(All, b => b.Id == args[0]);
        var rounds = int.Parse(Array.Find(args, static a => a.StartsWith("rounds=", StringComparison.Ordinal))?[7..] ?? "5");
        foreach (var (id, diff) in one ? [(args[0], args.Contains("2") ? 2 : 1)] : All)
        {
            var fighters = args.Contains("walls") ? AtWalls : args.Contains("people") ? Usual.Concat(People) : Usual;
            foreach (var fighter in fighters)
            {
                var bouts = Enumerable.Range(0, rounds).Select(seed => Fight(id, diff, seed, fighter, args)).ToArray();
                if (one) Console.WriteLine(string.Join('\n', bouts.Select(static b => b.Story)));
                Console.WriteLine($"{id,-10} {diff}   {fighter.Name,-12}   wins {bouts.Count(static b => b.BossLeft <= 0),2} of {rounds}, "
                    + $"{bouts.Average(static b => b.Took),3:0} s, boss {bouts.Average(static b => b.BossLeft),3:0} %, he {bouts.Average(static b => b.HeroLeft),3:0} %");
            }
        }
    }

    private static Fighter AtWall(string name, Vector2 way) => new(name + " wall", (_, _) => new HeroAtWall(way).Step);

    private static Bout Fight(string id, int diff, int seed, Fighter fighter, string[] args)
    {
        using var game = new HeadlessGame(seed);
        var field = CaveShots.OpenField(7);
        field.Spawner!.maxPerChunk = 0;
        game.RunFrames(2);
        var data = UserDataManager.Instance.Data;
        FairGear.Earn(id, diff, trained: !args.Contains("bare"));
        if (args.Contains("again")) data.Camp.BlessPending = false;
        if (args.Contains("king") && data.Camp.Cleared.TryGetValue("slime", out var beaten)) FairGear.TakePet("slime", beaten);
        if (args.Contains("alone")) (data.Inventory.AccOn, data.Inventory.AccOn2) = (-1, -1);
        TrainBalance.NotifyChanged();
        game.RunFrames(2);
        field.Teleport(WorldGenerator.CampCenter);
        game.RunFrames(2);
        field.Save!.Data.HellDoors.Clear();
        if (!BossFight.Instance!.TestFight(id, diff)) FightRing.Meet(field, id, diff);
        game.RunUntil(static () => BossFight.Fighting && BossFight.Instance!.Core is { WakeT: <= 0 });
        var (boss, health) = (BossFight.Instance!.Core!, field.HeroHealth!);
        health.Heal(1);
        var (began, hits, potion) = (Clock.Time, new List<string>(), args.Contains("potion") && data.Camp.Lv >= TrainBalance.PotionLv);
        health.Hurted += (amount, _) => hits.Add($"{boss.State}{(boss.Phase == 2 ? "!" : "")} {amount}");
        var step = fighter.Begin(seed, args.Contains("taught") ? Habits.Of(id) : null);
        while (!boss.Over && Clock.Time - began < AtMost)
        {
            if (potion && health.Hp < health.MaxHp * 0.6f)
            {
                TrainBalance.StartBuff("heal", TrainBalance.Pot("heal")!.Dur);
                potion = false;
            }
            step(boss);
            game.RunFrames();
        }
        CarefulHero.Press(default);
        var took = Clock.Time - began;
        var story = $"{fighter.Name}, {HeroStats.Instance}: {(boss.Won ? "won" : "LOST")} after {took:0} s, "
            + $"boss {boss.Hp:0} of {boss.Max:0}, hero {health.Hp} of {health.MaxHp}: {string.Join(", ", hits)}";
        return new Bout(took, boss.Won ? 0 : MathF.Max(100 * boss.Hp / boss.Max, 1), 100f * health.Hp / health.MaxHp, story);
    }

    /// <param name="Name">For the reader.</param>
    /// <param name="Begin">Takes a seed and what he has learned, and gives what he does in each frame.</param>
    private sealed record Fighter(string Name, Func<int, Habits.Habit?, Action<BossCore>> Begin);

    /// <param name="Took">Seconds.</param>
    /// <param name="BossLeft">Percent of its health; 0 when it was beaten.</param>
    /// <param name="HeroLeft">Percent of his.</param>
    /// <param name="Story">For the reader.</param>
    private readonly record struct Bout(float Took, float BossLeft, float HeroLeft, string Story);
}
