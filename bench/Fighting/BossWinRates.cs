using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.World;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Bouts [ID [1|2]] [rounds=N] [OPTION …]" tells who wins against the bosses of the missions: a careful player, and one who walks up to
/// the boss, strikes and never steps aside. 1 is normal, 2 is hard. Both have what the missions gave them: gear, camp, companions, some training.
/// Each round has other luck at the forge. With ID it also prints in which states the boss hit the hero; "!" marks its enraged phase.
/// Options:
/// - "walls" plays four other players instead. Each of them stands still at one wall of the arena, and must lose;
/// - "people" adds three players who react after 0.25, 0.3 and 0.4 seconds and make mistakes;
/// - "taught" lets these three follow the hints of the missions;
/// - "again" plays a later try, when the blessing of the camp is over;
/// - "potion" adds a healing potion;
/// - "bare" removes the training;
/// - "king" adds the companion that the slime king may leave, which 3 of 10 players never get;
/// - "alone" removes all companions.
/// </summary>
[Command("Bouts")]
public static class BossWinRates
{
    private const float MaxFightSeconds = 400;

    private static readonly (string Id, int Diff)[] MissionBosses =
    [
        ("slime", 1), ("mine", 1), ("moss", 1), ("queen", 1), ("slime", 2), ("crystal", 1), ("penguin", 1), ("sanctuary", 1),
        ("hellbat", 1), ("helldragon", 1), ("twins", 1), ("mine", 2), ("crystal", 2), ("sanctuary", 2),
    ];

    private static readonly Fighter[] UsualFighters =
        [new("careful", static (_, _) => new CarefulHero().MoveHero), new("never dodges", static (_, _) => CarelessHero.MoveHero)];

    private static readonly Fighter[] FightersStandingAtWalls =
    [
        CreateFighterAtWall("north", Vector2.UnitY), CreateFighterAtWall("south", -Vector2.UnitY),
        CreateFighterAtWall("west", -Vector2.UnitX), CreateFighterAtWall("east", Vector2.UnitX),
    ];

    private static readonly Fighter[] HumanFighters = [.. ((float[])[0.25f, 0.3f, 0.4f]).Select(static reaction =>
        new Fighter($"after {reaction:0.00} s", (seed, learnedDodge) => new HumanHero(reaction, new Random(seed), learnedDodge).MoveHero))];

    public static void Run(string[] args)
    {
        var isSingle = args.Length > 0 && Array.Exists(MissionBosses, b => b.Id == args[0]);
        (string Id, int Diff)[] bosses = isSingle ? [(args[0], args.Contains("2") ? 2 : 1)] : MissionBosses;
        var rounds = int.Parse(Array.Find(args, static a => a.StartsWith("rounds=", StringComparison.Ordinal))?["rounds=".Length..] ?? "5");
        IEnumerable<Fighter> fighters = UsualFighters;
        if (args.Contains("people")) fighters = UsualFighters.Concat(HumanFighters);
        if (args.Contains("walls")) fighters = FightersStandingAtWalls;
        foreach (var (id, diff) in bosses)
        {
            foreach (var fighter in fighters)
            {
                var bouts = Enumerable.Range(0, rounds).Select(seed => PlayFight(id, diff, seed, fighter, options: args)).ToArray();
                if (isSingle) Console.WriteLine(string.Join('\n', bouts.Select(static b => b.Summary)));
                Console.WriteLine($"{id,-10} {diff}   {fighter.Name,-12}   "
                    + $"wins {bouts.Count(static b => b.BossHealthPercent <= 0),2} of {rounds}, {bouts.Average(static b => b.Seconds),3:0} s, "
                    + $"health left: boss {bouts.Average(static b => b.BossHealthPercent),3:0} %, hero {bouts.Average(static b => b.HeroHealthPercent),3:0} %");
            }
        }
    }

    private static Fighter CreateFighterAtWall(string name, Vector2 direction) => new(name + " wall", (_, _) => new HeroStandingAtWall(direction).MoveHero);

    private static FightResult PlayFight(string bossId, int difficulty, int seed, Fighter fighter, string[] options)
    {
        using var game = new HeadlessGame(seed);
        var field = CavePictures.OpenField(seed: 7);
        var boss = StartFight(game, field, bossId, difficulty, options);
        var health = field.HeroHealth!;
        health.Heal(share: 1);
        var (began, hits) = (Clock.Time, new List<string>());
        health.Hurted += (amount, _) => hits.Add($"{boss.State}{(boss.Phase == 2 ? "!" : "")} {amount}");
        var hasPotion = options.Contains("potion") && UserDataManager.Instance.Data.Camp.Lv >= TrainBalance.PotionLv;
        var learnedDodge = options.Contains("taught") ? LearnedDodges.CreateDodge(bossId) : null;
        var moveHero = fighter.CreateHeroControl(seed, learnedDodge);
        while (!boss.Over && Clock.Time - began < MaxFightSeconds)
        {
            if (hasPotion && health.Hp < health.MaxHp * 0.6f)
            {
                TrainBalance.StartBuff("heal", TrainBalance.Pot("heal")!.Dur);
                hasPotion = false;
            }
            moveHero(boss);
            game.RunFrames();
        }
        CarefulHero.PressDirectionKeys(default);
        var seconds = Clock.Time - began;
        var summary = $"{fighter.Name}, {HeroStats.Instance}: {(boss.Won ? "won" : "LOST")} after {seconds:0} s, "
            + $"boss {boss.Hp:0} of {boss.Max:0}, hero {health.Hp} of {health.MaxHp}: {string.Join(", ", hits)}";
        // A boss that wasn't beaten counts with at least 1 %, because 0 means a victory.
        return new FightResult(seconds, BossHealthPercent: boss.Won ? 0 : MathF.Max(100 * boss.Hp / boss.Max, 1), 100f * health.Hp / health.MaxHp, summary);
    }

    /// <summary>Prepares the hero and takes him to the boss. Returns the boss when it is awake.</summary>
    private static BossCore StartFight(HeadlessGame game, GameField field, string bossId, int difficulty, string[] options)
    {
        field.Spawner!.maxPerChunk = 0;
        game.RunFrames(2);
        PrepareHero(bossId, difficulty, options);
        game.RunFrames(2);
        // Begin in the camp, because the hero gets its blessing when he leaves it.
        field.Teleport(WorldGenerator.CampCenter);
        game.RunFrames(2);
        // Close the doors of hell again: otherwise the bosses that guard them count as beaten.
        field.Save!.Data.HellDoors.Clear();
        // TestFight can't start the bosses of hell, so take the hero to them.
        if (!BossFight.Instance!.TestFight(bossId, difficulty)) FightRing.ChallengeOrApproachBoss(field, bossId, difficulty);
        game.RunUntil(static () => BossFight.Fighting && BossFight.Instance!.Core is { IsWakingUp: false });
        return BossFight.Instance!.Core!;
    }

    private static void PrepareHero(string bossId, int difficulty, string[] options)
    {
        var data = UserDataManager.Instance.Data;
        MissionGear.GiveGearForBoss(bossId, difficulty, withSkills: !options.Contains("bare"));
        // The blessing lasts only for the first fight.
        if (options.Contains("again")) data.Camp.BlessPending = false;
        // A player who has beaten the slime king may have won its companion.
        var hasBeatenKing = data.Camp.Cleared.TryGetValue("slime", out var beatenDiff);
        if (hasBeatenKing && options.Contains("king")) MissionGear.GiveAccessoryWonFromBoss("slime", beatenDiff);
        // Each companion comes with an accessory, so take both accessories off.
        if (options.Contains("alone")) (data.Inventory.AccOn, data.Inventory.AccOn2) = (-1, -1);
        TrainBalance.NotifyChanged();
    }

    /// <summary>Returns the method that moves the hero in each frame. With a learned dodge, he avoids attacks as the missions' hints teach.</summary>
    private delegate Action<BossCore> HeroControlFactory(int seed, LearnedDodges.Dodge? learnedDodge);
    private sealed record Fighter(string Name, HeroControlFactory CreateHeroControl);

    /// <summary>Result of a fight, with the health that is left. If the boss has 0 %, it was beaten.</summary>
    private readonly record struct FightResult(float Seconds, float BossHealthPercent, float HeroHealthPercent, string Summary);
}
